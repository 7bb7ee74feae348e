#pragma once

#include <string>
#include <vector>

#include "stage/Geometry.h"

struct objItem;
struct objMovieCharacter;
struct objTask;

struct WalkingState {
    // Those who are walking now, in the order in which they set out.
    std::vector<objMovieCharacter*> WalkingMovieCharacters;
    // Everybody walks everywhere.
    bool SkipTerrain = false;
    // Walks to exit arrows put the character there at once.
    bool DirectArrowWalk = true;
    // Characters change their size with the distance.
    bool CheckProximity = true;
};

// True when the character is put at the place at once: nobody is watched walking off to an exit,
// unless something is taken there, or the task says so. Named flows are played in full.
bool IsDirectWalk(const objTask& task);
// Gives the character its next walk task. One that it still had ends as interrupted.
void TakeWalkTask(objMovieCharacter* who, objTask* task);
// Starts the walk for the character's task to a point of the current room. True when it walks or is
// there at once; otherwise the task has ended.
bool ProcessTerrainClick(stage::Point target, objMovieCharacter* who);
// Ends a walk task that has no way to go: its flow stops, or goes on with the action "NOT_WALKABLE"
// when the task says so.
void EndUnreachableWalk(objMovieCharacter* who);

// One frame of everybody who walks.
void ProcessWalkers();
// Walks go on after a stored game was restored.
void ResumeWalkers();
// The character's clip has come to the end of a walk cycle: "Front", "Back" or "Lateral".
void PlayWalkCycle(objItem* character, const std::string& direction);

#pragma once

#include <string>

namespace stage {
class Clip;
}

struct objItem;
struct objScene;

struct DepthSortState {
    // To run at the end of this frame, and switched off altogether.
    bool CheckVisibilityEnterFrame = false;
    bool VisibilityDisabled = false;
    // Several characters stand in a room with a depth rule.
    bool MultiCharacterMode = false;
    // Every character is in front of, or behind, all things.
    bool CharacterAlwaysForward = false;
    bool CharacterAlwaysBackward = false;
};

// Orders the things and characters of the current room, so that the nearer ones are drawn later.
void CheckVisibility();

// Orders the characters of a room that has rules but is not to sort by the first of them: each one
// goes between two things of every rule.
void SortCharactersIntoSlots(objScene* scene);
// The part of a character that is compared with things.
const stage::Clip* SortBlock(const objItem* item);

// For testers: what a sort did, and the things around the character after it.
void TraceSort(const std::string& message);
void TraceDepths(const std::string& title, const stage::Clip* walker);

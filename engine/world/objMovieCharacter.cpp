/*
 * Holds the part of a character that its copies in all rooms share: walk labels, path and the end
 * of a walk. LeaveWalk only takes it off the walkers' list; StopWalking builds on it, ends the
 * task and puts the current room's copy into a standing pose. The path exists as points and as two
 * number lists, which SplitPath and JoinPath must keep in step.
 */
#include "engine/world/objMovieCharacter.h"

#include <algorithm>
#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Value.h"
#include "engine/tasks/objTask.h"
#include "engine/world/Registry.h"
#include "engine/world/objScene.h"
#include "stage/Clip.h"

objMovieCharacter::objMovieCharacter(std::string movieName, objScene* scene)
    : MovieName(std::move(movieName)) {
    if (scene) scene->nVisibleChars++;
}

std::string objMovieCharacter::Label(const std::string& label) const {
    return WalkAlias.empty() ? label : label + "@" + WalkAlias;
}

void objMovieCharacter::ProbeWalks(const stage::Clip* clip) {
    int front = clip->LabelFrame(Label("Walk_Front"));
    NoFrontWalk = !front || front == clip->LabelFrame(Label("Walk_Lateral"));
    SingleLateralWalk = !clip->HasLabel(Label("Walk_Lateral_D"));
}

void objMovieCharacter::SplitPath() {
    fPath1.clear();
    fPath2.clear();
    for (stage::Point point : fPath) {
        fPath1.push_back(point.X);
        fPath2.push_back(point.Y);
    }
}

void objMovieCharacter::JoinPath() {
    fPath.clear();
    // The shorter list decides: three X values and two Y values give two points.
    for (size_t i = 0; i < std::min(fPath1.size(), fPath2.size()); i++)
        fPath.push_back({fPath1[i], fPath2[i]});
}

void objMovieCharacter::LeaveWalk() {
    swWalking = false;
    curWalking = -1;
    RemoveWalkingMovieCharacter(this);
    if (curWalkMode.empty()) curWalkMode = LastWalkMode;
}

void objMovieCharacter::StopWalking() {
    if (!swWalking) return;
    LeaveWalk();
    // WalkTask is already null while Finish runs, so nothing called from there finds the ended
    // task on the character.
    if (objTask* task = std::exchange(WalkTask, nullptr)) task->Finish(true);
    if (curWalkMode.empty()) curWalkMode = "FRONT";
    LastWalkMode = ToUpper(curWalkMode);
    if (objItem* copy = engine->curScene->GetItemByMovieName(MovieName))
        engine->curScene->StandCharacter(curWalkMode, copy);
}

void objMovieCharacter::ResetLocks(bool blocked) { Locks = AllBlocked(blocked); }

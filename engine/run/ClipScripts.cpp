/*
 * Ties the engine to the stage's clips through two callbacks. Each clip made gets a fresh record
 * and then the script of its class, if there is one; each marker reached is looked up by its word
 * and handed to an action. The actions find the driving task or the item through the clip's
 * record.
 */
#include "engine/run/ClipScripts.h"

#include <map>

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Sounds.h"
#include "engine/tasks/objTask.h"
#include "engine/text/Screens.h"
#include "engine/world/Walking.h"
#include "stage/Stage.h"

namespace {

// Both a null task and NullTask mean that nothing drives the clip.
bool IsDriven(const stage::Clip& clip) {
    return clip.Data->Task && clip.Data->Task != engine->NullTask;
}

void Rest(stage::Clip& clip, const std::string&) {
    if (!IsDriven(clip)) clip.Stop();
}

void FinishTask(stage::Clip& clip, const std::string&) {
    if (IsDriven(clip)) clip.Data->Task->Finish();
}

void EndWalkCycle(stage::Clip& clip, const std::string& direction) {
    if (clip.Data->ParentObject) PlayWalkCycle(clip.Data->ParentObject, direction);
}

bool IsSeen(const stage::Clip* clip) {
    const stage::Clip* screen = engine->Screens->curMovieScreen;
    bool isCovered = screen && screen->Visible;
    // Climbs from the clip to the root. One hidden ancestor is enough for silence. Meeting the
    // open screen on the way means that the clip is part of it, so the screen does not cover it.
    for (; clip; clip = clip->Parent()) {
        if (!clip->Visible) return false;
        if (clip == screen) isCovered = false;
    }
    return !isCovered;
}

// Rooms that are not shown, or lie behind a screen, go on playing, but silently.
void Sound(stage::Clip& clip, const std::string& name) {
    if (engine->Sound->ClipVolume > 0 && IsSeen(&clip)) PlayEffect(name);
}

}  // namespace

const std::map<std::string, MarkerAction>& MarkerActions() {
    static const std::map<std::string, MarkerAction> kActions = {
        {"rest", Rest}, {"finish", FinishTask}, {"walk", EndWalkCycle}, {"sound", Sound}};
    return kActions;
}

void ServeClips(stage::Stage& stage) {
    stage.OnMade = [](stage::Clip& clip) {
        // The record must exist before the script runs, since scripts and actions may read it.
        clip.Data = std::make_shared<ClipData>();
        if (!clip.Class()) return;
        const auto& scripts = engine->Game->ClipScripts;
        auto script = scripts.find(clip.Class()->Name);
        if (script != scripts.end()) script->second(clip);
    };
    stage.OnMarker = [](stage::Clip& clip, const stage::Marker& marker) {
        auto action = MarkerActions().find(marker.Word);
        if (action != MarkerActions().end()) action->second(clip, marker.Argument);
    };
    // The root exists before OnMade is set, so it gets its record by hand.
    stage.Root().Data = std::make_shared<ClipData>();
}

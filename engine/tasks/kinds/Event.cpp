// EVENT: watchers that queue a flow when their condition holds. Actions of the game arm, pause and
// disarm them.

#include "engine/tasks/kinds/Event.h"

#include <cmath>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/TaskClips.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/tasks/objFriend.h"
#include "engine/world/Registry.h"
#include "engine/world/objScene.h"

namespace {

bool IsTimer(const objTask& watcher) { return watcher.SubKind == "TIMER"; }

// Countdowns

std::string TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

// Minutes and seconds: "01:15".
std::string FormatTimer(int seconds) {
    // 75 seconds give 75 / 60 = 1 and 75 % 60 = 15. There are no hours: 3600 seconds are "60:00".
    return TwoDigits(seconds / 60) + ":" + TwoDigits(seconds % 60);
}

// The clip and its text are both optional. A countdown without them runs unseen.
void ShowCount(const objTask& watcher) {
    stage::Clip* text = watcher.mcTimer ? watcher.mcTimer->Child("txtTimer") : nullptr;
    if (text && text->Text) text->Text->Text = FormatTimer(watcher.TimerCounter);
    // From 3 down to 0 the clip stands on "LastSeconds".
    constexpr int kHurry = 3;
    if (watcher.mcTimer)
        watcher.mcTimer->GotoAndStop(watcher.TimerCounter <= kHurry ? "LastSeconds" : "Normal");
}

// TimerState is "E" while the countdown runs, "P" while it is paused and "S" once it was disarmed.
// Only "E" lets TickTimer count.
void StartTimer(objTask& watcher) {
    watcher.TimerState = "E";
    watcher.TimerCounter = watcher.TimerSeconds;
    watcher.TimerFrameCounter = 0;
    engine->Watchers->TimerTask = &watcher;
    // Testers also see the countdowns that players do not.
    if (!watcher.mcTimer && engine->Game->TestVersion) {
        watcher.mcTimer = engine->Root->Child("mcTimer");
        if (watcher.mcTimer) watcher.mcTimer->Alpha = 0.35;
    }
    if (watcher.mcTimer) watcher.mcTimer->Visible = true;
    ShowCount(watcher);
}

void HideTimer(objTask& watcher) {
    if (watcher.mcTimer) watcher.mcTimer->Visible = false;
    // An Alpha below 1 marks the clip that StartTimer lent to a countdown without its own. It is
    // made opaque again and given back, so the watcher is once more without a clip.
    if (watcher.mcTimer && watcher.mcTimer->Alpha < 1) {
        watcher.mcTimer->Alpha = 1;
        watcher.mcTimer = nullptr;
    }
    engine->Watchers->TimerTask = nullptr;
}

// The count and the started second are kept and the clip stays visible, so EnableEvent can go on
// from the same place.
void PauseTimer(objTask& watcher) {
    watcher.TimerState = "P";
    engine->Watchers->TimerTask = &watcher;
}

// A second takes one pass more than the 25 that are counted.
void TickTimer(objTask& watcher) {
    if (watcher.TimerState != "E" || watcher.TimerCounter <= 0) return;
    // The frame counter climbs from 0 to 25 in 25 passes and the next pass takes the second off,
    // so 10 seconds last 260 passes. At 0 the countdown stays put, and its test keeps holding
    // until the watcher may fire.
    if (watcher.TimerFrameCounter < 25) {
        watcher.TimerFrameCounter++;
        return;
    }
    watcher.TimerFrameCounter = 0;
    watcher.TimerCounter--;
    ShowCount(watcher);
}

// What watchers wait for

// The character's feet, on the drawn zone.
bool HitsCharacter(const objTask& watcher) {
    const stage::Clip* character = engine->curScene->Personaje;
    if (!character) return false;
    const stage::Clip* zone = FindMovie(watcher.HitMovie);
    if (!zone) {
        WriteLog("EL MOVIE :" + watcher.HitMovie + " no existe", false, true);
        return false;
    }
    const stage::Clip* base = character->Child("mcBase");
    // Characters without an mcBase are tested by their own point.
    return zone->ShapeHolds((base ? base : character)->StagePoint());
}

// Tests one point of the source against the drawn shape of the target, so swapping the two changes
// the result.
bool HitsMovie(const objTask& watcher) {
    const stage::Clip* source = FindMovie(watcher.HitSource);
    const stage::Clip* target = FindMovie(watcher.HitTarget);
    return source && target && target->ShapeHolds(source->StagePoint());
}

bool MatchesFrame(const objTask& watcher) {
    const stage::Clip* clip = FindMovie(watcher.FrameMovie);
    // Both ends belong to the range; equal ends match a single frame.
    return clip && clip->Frame() >= watcher.FrameFrom && clip->Frame() <= watcher.FrameTo;
}

bool HitsMovieAtFrame(const objTask& watcher) {
    if (!MatchesFrame(watcher)) return false;
    // HitByPoint chooses the exact test of HitsMovie. Otherwise it is enough that the boxes of the
    // two clips meet.
    if (watcher.HitByPoint) return HitsMovie(watcher);
    const stage::Clip* source = FindMovie(watcher.HitSource);
    const stage::Clip* target = FindMovie(watcher.HitTarget);
    return source && target && target->BoxMeets(*source);
}

bool HasCompleteFamily(const objTask& watcher) {
    const objFamily* family = FindFamily(watcher.CounterGroup);
    return family && family->IsComplete();
}

bool IsNearX(const objTask& watcher) {
    const stage::Clip* clip = FindMovie(watcher.XMovie);
    // The limit itself is outside: for an XValue of 300 the clip must be between 250 and 350, and
    // at 250 it is not near.
    return clip && std::abs(clip->X - watcher.XValue) < 50;
}

struct WatcherTest {
    std::string_view SubKind;
    bool (*Holds)(const objTask&);
    // The watcher's action and scale conditions must hold too.
    bool HasConditions = true;
};

// HAVE_ACTION tests nothing of its own, because MeetsConditions already checks RequiredAction.
// HIT_MOVIE_FRAME skips those conditions. A SubKind without a row never fires.
constexpr WatcherTest kTests[] = {
    {"TIMER", [](const objTask& watcher) { return watcher.TimerCounter == 0; }},
    {"HIT_CHAR", HitsCharacter},
    {"HIT_MOVIE", HitsMovie},
    {"MATCH_FRAME", MatchesFrame},
    {"HIT_MOVIE_FRAME", HitsMovieAtFrame, false},
    {"FAMILY_COMPLETE", HasCompleteFamily},
    {"X_VALUE", IsNearX},
    {"HAVE_ACTION", [](const objTask&) { return true; }},
};

bool MeetsScale(const objTask& watcher) {
    if (watcher.ScaleMovie.empty()) return true;
    const stage::Clip* clip = FindMovie(watcher.ScaleMovie);
    // A scale of 0 counts as positive, and any required sign other than "POSITIVE" asks for a
    // negative scale.
    return clip && (clip->ScaleX >= 0) == (watcher.ScaleSignRequired == "POSITIVE");
}

// An empty RequiredAction asks for nothing. ForbiddenAction is looked up even when empty, as
// PauseAction is in Poll, so an empty name must never count as a present action.
bool MeetsConditions(const objTask& watcher) {
    if (!watcher.RequiredAction.empty() && !HasAction(watcher.RequiredAction)) return false;
    return !HasAction(watcher.ForbiddenAction) && MeetsScale(watcher);
}

bool TestEvent(const objTask& watcher) {
    for (const WatcherTest& test : kTests)
        if (test.SubKind == watcher.SubKind)
            return (!test.HasConditions || MeetsConditions(watcher)) && test.Holds(watcher);
    return false;
}

// Polling

bool IsBlocked(const objTask& watcher) {
    // A blocked watcher stays armed and is tried again on the next pass.
    if (engine->Flows->SceneChangeTask) return true;
    const objFriend* main = engine->curFlowFriend;
    return main && (ListContains(watcher.BlockingFlows, main->Name) ||
                    ListContains(watcher.BlockingItems, main->Item->ID));
}

// A watcher fires once and then rests until EnableEvent arms it again. A TimerCallback replaces
// the flow and the stopping of tasks, but the fire actions are added either way.
void Fire(objTask& watcher) {
    watcher.Waiting = false;
    if (IsTimer(watcher)) {
        HideTimer(watcher);
        WriteLog("***************TIMER ALCANZADO :" + watcher.OwnerFriend->Name);
    }
    if (watcher.TimerCallback) {
        watcher.TimerCallback();
    } else {
        engine->Watchers->LastCheckEventDelayFrame = engine->NewVersion;
        // LaunchAsFree stops nothing, StopOnlyMainFlow stops just the main flow, and with neither
        // of them all tasks stop.
        LaunchFlow(watcher);
        // The queued flow takes the place of the one that runs.
        if (!watcher.LaunchAsFree && !watcher.StopOnlyMainFlow) StopAllTasks();
        if (!watcher.LaunchAsFree && watcher.StopOnlyMainFlow && engine->curFlowFriend)
            StopAllTasks(engine->curFlowFriend);
    }
    AddActions(watcher.FireAction);
    AddActions(watcher.FireActions);
}

// True when the watcher fired.
bool Poll(objTask& watcher, bool mayFire) {
    // The pause action is used up and costs the watcher this pass: it neither counts nor fires.
    // Watchers that are not countdowns skip just this one pass.
    if (HasAction(watcher.PauseAction)) {
        RemoveAction(watcher.PauseAction);
        if (watcher.TimerState == "E") PauseTimer(watcher);
        return false;
    }
    // Counts before the checks below, so a blocked countdown still runs down.
    TickTimer(watcher);
    if (!mayFire || IsBlocked(watcher) || !TestEvent(watcher)) return false;
    Fire(watcher);
    return true;
}

// True when the watcher fired.
bool Visit(objTask& watcher) {
    if (watcher.OnlyInOwnScene && watcher.ParentScene != engine->curScene) return false;
    // Arming sets Waiting, so a watcher armed here is already polled in this same pass.
    if (watcher.HasEnableAction) EnableEvent(watcher);
    if (!watcher.Waiting) return false;

    const objFriend* main = engine->curFlowFriend;
    // OnlyWhenIdle allows firing when no main flow runs or when the running one is in
    // AllowedFlows.
    bool mayFire = !watcher.OnlyWhenIdle || !main || ListContains(watcher.AllowedFlows, main->Name);
    if (IsTimer(watcher) && mayFire) engine->Watchers->TimerRunning = true;
    // A countdown that may not fire counts on.
    return (mayFire || IsTimer(watcher)) && Poll(watcher, mayFire);
}

// The watcher belongs to the room that is current while it is built. PollWatchers reaches it only
// if that room is in EventScenes.
void Build(objTask& watcher) {
    watcher.ParentScene = engine->curScene;
    engine->curScene->EventTasks.push_back(&watcher);
}

void Prepare(objTask& watcher) {
    if (watcher.ItemName.empty() || watcher.ItemName == "CURRENT_DELAY")
        watcher.ItemName = watcher.OwnerFriend->Item->ID;
    // AutoStart uses the same flag as an enable action, so Visit arms the watcher on its first
    // visit.
    watcher.HasEnableAction = watcher.AutoStart;
}

}  // namespace

// The order of the scenes and of their watchers decides which one fires when several could.
bool PollWatchers() {
    for (objScene* scene : engine->Watchers->EventScenes)
        for (objTask* watcher : scene->EventTasks)
            if (Visit(*watcher)) return true;
    return false;
}

// Only the first match reacts. A watcher whose enable and disable actions are the same is armed,
// because that is compared first.
bool SignalTimers(const std::string& action) {
    if (action.empty()) return false;
    for (objScene* scene : engine->Watchers->EventScenes) {
        for (objTask* watcher : scene->EventTasks) {
            // Arming waits for the next poll, disarming takes effect at once.
            if (watcher->EnableAction == action)
                watcher->HasEnableAction = true;
            else if (watcher->DisableAction == action)
                DisableEvent(*watcher);
            else
                continue;
            return true;
        }
    }
    return false;
}

// Takes back the watcher's own actions, so that those left from an earlier round are not mistaken
// for new ones.
void EnableEvent(objTask& watcher) {
    watcher.HasEnableAction = false;
    for (const std::string* names :
         {&watcher.FireAction, &watcher.FireActions, &watcher.DisableAction, &watcher.EnableAction})
        RemoveActions(*names);
    watcher.Waiting = true;
    if (!IsTimer(watcher)) return;
    // A paused countdown goes on; every other one begins anew.
    if (watcher.TimerState == "P")
        watcher.TimerState = "E";
    else
        StartTimer(watcher);
}

void DisableEvent(objTask& watcher) {
    watcher.HasEnableAction = false;
    watcher.Waiting = false;
    if (IsTimer(watcher)) {
        // Leaving here also protects another countdown: HideTimer clears TimerTask without asking
        // whose it is.
        if (watcher.TimerState == "S")
            return WriteLog(
                "No está corriendo el timer ... no se tiene que deshabilitar nada, se invoco de "
                "Engine!!!!");
        watcher.TimerState = "S";
        HideTimer(watcher);
    }
    // The watcher may have fired already with its flow still queued. That flow is withdrawn, found
    // by its name with variables put in.
    const objFriend* queued = engine->Flows->FriendToLunch;
    if (queued && queued->Name == ResolveVars(watcher.FriendToLunch).ToText())
        engine->Flows->FriendToLunch = nullptr;
}

// There is no Process step: countdowns advance only through PollWatchers.
std::vector<TaskKind> EventKinds() {
    return {
        {.Code = "EVENT",
         .Build = Build,
         .Prepare = Prepare,
         // A flow that holds a watcher passes over it.
         .Perform = [](objTask& watcher) { watcher.Finish(); }},
    };
}

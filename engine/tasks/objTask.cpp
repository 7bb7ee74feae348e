/*
 * Carries a task from the settings derived when it is built to the effects of its end. What
 * differs by kind is called through KindRow, whose functions may be absent and are tested first.
 * Perform finds the character, lets the kind start and marks the task as running; Process steps it
 * according to State; Finish ends it, in two calls when EndWaitFrames is set. The kind's functions
 * may change State, and the code after them goes by what they left.
 */
#include "engine/tasks/objTask.h"

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/core/Stop.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/tasks/objFriend.h"
#include "engine/world/DepthSort.h"
#include "engine/world/Registry.h"
#include "engine/world/objScene.h"

namespace {

// Kinds whose ItemName is not a character that they concern.
bool ItemIsNoCharacter(const objTask& task) {
    return task.Kind == "WALK" || task.Kind == "WATCH" || task.Kind == "EVENT";
}

void LogStart(const objTask& task) {
    std::string what =
        "Empieza la tarea:  " + task.ID + " de Tipo: " + task.Kind + " y Subtipo:" + task.SubKind;
    if (task.OwnerFriend->FreeFlow)
        WriteLog("######" + what);
    else
        WriteLog("---" + what + " State=" + std::to_string(task.State));
}

void LogEnd(const objTask& task) {
    std::string mark = task.OwnerFriend->FreeFlow ? "######" : "---";
    WriteLog(mark + "Finaliza la Tarea : " + task.ID);
}

void StartAgain(const objTask& asking, const std::string& name) {
    if (objTask* task = name.empty() ? nullptr : asking.OwnerFriend->FindTask(name))
        task->State = kTaskWaiting;
}

// An animation that reports its marker frame rests there. Calls from within the main loop's pass
// come from elsewhere and leave the clip alone, and so does the marker of the frame on which an
// animation has only begun.
void RestAtMarker(objTask& task) {
    bool animates = task.SubKind == "GOTOANDPLAY" || task.SubKind == "GOTOANDPLAYMC";
    if (!animates || !task.AniMovieTarget || engine->ProcessingExitFrame) return;
    bool waits = task.WaitMode == "WAIT";
    // Started on frame 100, a CONTINUE animation ignores markers up to and including 100 and rests
    // from 101 on; a WAIT one rests at any.
    if (!waits && engine->NewVersion <= task.StartFrame) return;
    task.AniMovieTarget->Stop();
    ClipData& data = *task.AniMovieTarget->Data;
    data.IsPlaying = false;
    // Later markers of the clip must not end the task again.
    if (waits && data.Task == &task) data.Task = engine->NullTask;
}

void Stand(const objTask& task) {
    objScene* scene = task.ItemCharacter ? task.ItemCharacter->Scene : engine->curScene;
    scene->StandCharacter(task.Position, task.ItemCharacter, true);
    if (task.CheckVisibility) engine->DepthSort->CheckVisibilityEnterFrame = true;
}

// The drawing that only measures the controlled character must not show. False when the clip has
// lost it.
bool HideControlledGraph() {
    stage::Clip* character = engine->curScene ? engine->curScene->Personaje : nullptr;
    if (!character) return true;
    if (stage::Clip* graph = character->Child("mcGraph")) {
        graph->Visible = false;
        return true;
    }
    Fatal("FATAL ERROR .... El personaje:" + character->Name +
          " ha perdido el graph. En algún frame se ha nombrado algún movie con : mcGraph, "
          "ejecute el comando: clips check");
    return false;
}

void SwitchMouseAtEnd(const objTask& task) {
    if (task.SkipMouseAtEnd) return;
    // BlockMouse comes last, so it has the final word when both flags are set.
    if (task.UnblockMouseAtEnd) UnblockMouse();
    if (task.BlockMouseAtEnd) BlockMouse();
}

}  // namespace

objTask::objTask(std::string id, std::string kind, std::string subKind, ::Value value,
                 objFriend* flow, const std::string& parent)
    : ID(std::move(id)),
      Kind(std::move(kind)),
      SubKind(std::move(subKind)),
      val(std::move(value)),
      KindRow(FindTaskKind(Kind)),
      OwnerFriend(flow) {
    AttachedToStart = parent == "START" || parent == "START_INV";
    // The two start names are not tasks, so as parents they would be looked up in vain.
    if (!AttachedToStart && !parent.empty()) AddParent(parent);

    std::string text = val.ToText();
    if (text == "POSITIVE" || text == "NEGATIVE") ScaleSign = text;
    // The one parameter goes to each name under which a kind may read it. Build runs afterwards
    // and can replace these; the script's own settings follow once AddTask has returned.
    SceneName = ActionName = FriendName = InventoryOp = text;
    VisibleValue = val;
    if (KindRow && KindRow->Build) KindRow->Build(*this);
}

objCondition* objTask::AddCondition(const std::string& text, const std::string& targetTask) {
    // The caller may hold on to this pointer while adding more: a deque leaves its elements in
    // place when it grows at the end, which a vector would not.
    return &Conditions.emplace_back(objCondition{text, targetTask});
}

objMenuItem* objTask::AddMenuItem(const std::string& caption, const std::string& targetTask) {
    return &MenuItems.emplace_back(objMenuItem{{{caption}}, targetTask});
}

std::string objTask::Text() const { return Messages.Pick(engine->LanguageNumber).value_or(""); }

std::string objMenuItem::Text() const { return Messages.Pick(engine->LanguageNumber).value_or(""); }

void objTask::Perform() {
    if (engine->GameOver) return;

    std::string text = val.ToText();
    // val itself stays unchanged, so "*ROOM" reads the variable ROOM anew at each start.
    if (text.starts_with('*')) SceneName = GetVar(text.substr(1), this).ToText();
    LogStart(*this);
    StartFrame = engine->NewVersion;
    StartAgain(*this, ResetOnStart);
    // This must come before the kind's Perform. Afterwards only a task still waiting becomes a
    // running one, so a state that the kind sets, such as kTaskStepped, is kept.
    if (State == kTaskFinished) State = kTaskWaiting;
    if (RefreshTerrain) pRefreshTerrain = *RefreshTerrain;

    if (Item && ItemName.empty()) ItemName = Item->ID;
    if (CharacterName.empty() && !ItemIsNoCharacter(*this)) CharacterName = ItemName;
    if (!CharacterName.empty()) {
        ItemCharacter = FindItem(CharacterName, this);
        if (!ItemCharacter) WriteLog("1..El Item xxxx " + CharacterName + " NO EXISTE!!!");
    }

    if (KindRow && KindRow->Perform) KindRow->Perform(*this);
    if (State == kTaskWaiting) State = kTaskRunning;

    if (ReleaseFlowBlock && OwnerFriend->BlockInput) SetInputBlocked(false);
    if (SkipMouseAtStart) return;
    if (UnblockMouseAtStart) UnblockMouse();
    if (BlockMouseAtStart) BlockMouse();
}

void objTask::Process() {
    if (!KindRow) return;
    if (State == kTaskStepped && KindRow->Process)
        KindRow->Process(*this);
    else if (State == kTaskRunning && KindRow->ProcessRunning)
        KindRow->ProcessRunning(*this);
}

void objTask::Finish(bool interrupted) {
    // Clips that RestAtMarker has released point to this task, so their later markers end here.
    if (this == engine->NullTask) return;
    // When the kind returns false, nothing further happens, not even the change of state.
    if (KindRow && KindRow->EndEarly && !KindRow->EndEarly(*this)) return;
    RestAtMarker(*this);

    bool hasWaited = State == kTaskWaitsAtEnd;
    // With EndWaitFrames at 30 the first call sets kTaskWaitsAtEnd and goes on to the end effects;
    // the second finds that state, marks the task finished and switches the mouse without
    // repeating them. With 0 one call does it all.
    if (EndWaitFrames > 0 && !hasWaited) {
        curWaitFramesAtEnd = 0;
        State = kTaskWaitsAtEnd;
    } else {
        State = kTaskFinished;
        LogEnd(*this);
        StartAgain(*this, ResetOnFinish);
    }
    // The effects took place when the wait began.
    if (hasWaited) return SwitchMouseAtEnd(*this);

    if (KindRow && KindRow->EndEffects && !KindRow->EndEffects(*this)) return;
    bool stands = !KindRow || KindRow->StandsAtEnd;
    if (stands && !interrupted && !Position.empty()) Stand(*this);
    // Replaces the state set above, finished or waiting, so the mouse is not switched in this
    // call.
    if (pRefreshTerrain) State = WaitTerrainUntilFinish ? kTaskMovedBase : kTaskRunning;
    // The drawing must be hidden even when the task is not finished yet, so this call stands
    // before the test of the state.
    if (HideControlledGraph() && State == kTaskFinished) SwitchMouseAtEnd(*this);
}

void objTask::StartTask(const std::string& name) { OwnerFriend->StartTask(name); }

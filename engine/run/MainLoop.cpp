/*
 * Runs the game one pass a frame. The start of a frame raises a flag and its end lowers it and
 * runs the pass: back key, pause, loading and then play, where an earlier step can end the pass
 * for the later ones. Presses and keys arrive between passes. Their handlers close panels, push a
 * spoken line to its end or leave a mark such as BackPressed for the next pass to act on.
 */
#include "engine/run/MainLoop.h"

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/PauseRequest.h"
#include "engine/core/RootFrames.h"
#include "engine/core/Stop.h"
#include "engine/core/TesterTools.h"
#include "engine/items/Inventario.h"
#include "engine/items/objDisfraz.h"
#include "engine/items/objItem.h"
#include "engine/run/DetectAudio.h"
#include "engine/run/Loader.h"
#include "engine/run/Pause.h"
#include "engine/run/Tester.h"
#include "engine/tasks/EndOfGame.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/kinds/Speech.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/text/Bubble.h"
#include "engine/text/DialogWindow.h"
#include "engine/text/Heads.h"
#include "engine/text/HoverCaptions.h"
#include "engine/text/Panels.h"
#include "engine/text/PopUp.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/text/objHintManager.h"
#include "engine/text/objVoice.h"
#include "engine/world/DepthSort.h"
#include "engine/world/Registry.h"
#include "engine/world/Walking.h"
#include "stage/Stage.h"

namespace {

// Counts the time of a text in a bubble, up to its end.
void CountReading(Bubble& bubble) {
    // The count stands still while the bubble is hidden or has no panel, and stops at curDelay:
    // with a delay of 50 it stays at 50.
    bool isRead = bubble.Clip && bubble.Clip->Visible && bubble.PanelTask;
    if (isRead && bubble.curDelayTexto < bubble.curDelay) bubble.curDelayTexto++;
}

void Play() {
    if (engine->Stage->IsKeyDown(stage::key::kEscape)) QuitDialog();
    // During a dialog its manager keeps the time, and the reading counters of both bubbles wait.
    if (engine->DialogTask) {
        engine->DialogManager->TimerTick();
    } else {
        CountReading(engine->Bubbles->PopUp);
        CountReading(engine->Bubbles->PopUp2);
    }
    // True means that a save has just been asked for. The rest of the pass is dropped, so walkers
    // and tasks don't move on before the pause.
    if (CheckAutoSave()) return;
    KeepDetectingAudio();

    // Counts the passes of play. CheckAutoSave turns the difference since the last save into
    // seconds.
    engine->NewVersion++;
    if (engine->Score->ProcessScoreTimer) engine->Score->NewVersion2++;
    if (engine->Loop->JustProcessMiniGames) return ProcessMinigames();

    ProcessWalkers();
    if (engine->Game->OnBeforePerform) engine->Game->OnBeforePerform();
    engine->Inventory->ProcessInventory();
    ProcessTasks();
    // A task may have ended the game, and the steps below must not run after that.
    if (engine->GameOver) return;
    ProcessDialog();
    ProcessPopUpTimers();
    ProcessHints();
    RefreshHeads();
    MoveMouth(engine->Bubbles->PopUp);
    MoveMouth(engine->Bubbles->PopUp2);
    UpdatePlayingDisfraces();
    if (engine->DepthSort->CheckVisibilityEnterFrame) CheckVisibility();
    // The check is done once per request; the mark is cleared here until somebody sets it again.
    engine->DepthSort->CheckVisibilityEnterFrame = false;
    ProcessMinigames();
    if (engine->Game->OnAfterPerform) engine->Game->OnAfterPerform();
    RefreshSetupButton();
}

void RunPass() {
    if (engine->GameState == Engine::StateNotStarted && IsShown("mcExit")) return;
    CheckBackPressed();
    // While a stored game is being brought back, neither a missing dialog window nor a request to
    // pause holds up the pass.
    if (!engine->Loading->ContinueSavedGame) {
        if (!engine->Dialog->DialogWindow) return;
        // True when the pause has used up this pass; neither loading nor play goes on then.
        if (engine->GameState != Engine::StateNotStarted && ControlBackPressedMobile()) return;
        // Counted ahead of Load, so this delay also runs while the world is being built. It stops
        // at TotalFramesDelay.
        if (engine->Flows->FriendToLunch &&
            engine->Flows->curFramesDelay < engine->Flows->TotalFramesDelay)
            engine->Flows->curFramesDelay++;
    }
    if (Load()) return;
    Play();
}

// A press ends the line that is being said, when line and task allow it.
void SkipDialogLine(const Bubble& bubble, bool free) {
    objBlock* block = engine->DialogManager->curBlock;
    const objTask* task = engine->DialogTask;
    // The two bubbles are told apart by flow: a press passes false for PopUp and true for PopUp2,
    // and the task's owner must match. The caller has made sure that there is a DialogTask.
    if (!block || !bubble.Clip || !bubble.Clip->Visible || task->OwnerFriend->FreeFlow != free)
        return;
    bool isAllowed = (block->ClickCloses && task->ClickCloses) || engine->Tester->FastPanel ||
                     engine->Game->FastTesting;
    if (block->BlockType != "B" || block->NoClickClose || !isAllowed) return;
    // The line isn't closed here. Its counters are set to their limits, so the delays count as
    // over, and a voice still speaking is cut off.
    block->curTalkDelay = block->TalkDelay;
    block->curAditionalDelay = block->AditionalDelay;
    if (block->Voice && block->Voice->CurDialog) block->Voice->QuitDialog();
}

// The first frames of a flow are safe from the press that started it.
bool ClosesOnPress(const objTask* panel, const objFriend* flow) {
    return panel && flow && flow->PassedFrames > 2 && !panel->NoClickClose &&
           (panel->ClickCloses || engine->Tester->FastPanel || engine->Game->FastTesting);
}

}  // namespace

void OnEnterFrame() { engine->Loop->CanProcessExitFrame = true; }

void OnExitFrame() {
    // An end of frame without a new start since the last pass does nothing, so a frame gets one
    // pass at most.
    if (!engine->Loop->CanProcessExitFrame) return;
    engine->Loop->CanProcessExitFrame = false;
    engine->ProcessingExitFrame = true;
    RunPass();
    engine->ProcessingExitFrame = false;
    RefreshTesterButtons();
}

void OnRootMouseDown(stage::Event&) {
    if (IsShown("mcExit")) return;
    if (engine->DialogTask) {
        SkipDialogLine(engine->Bubbles->PopUp, false);
        SkipDialogLine(engine->Bubbles->PopUp2, true);
    }
    if (objTask* panel = engine->Bubbles->PopUp.PanelTask;
        ClosesOnPress(panel, engine->curFlowFriend))
        ClosePanelTask(panel->EndFlowOnClose);
    // The panel is tested before the call because its owner is read to make the argument. The test
    // inside ClosesOnPress would come too late.
    if (objTask* panel = engine->Bubbles->PopUp2.PanelTask;
        panel && ClosesOnPress(panel, panel->OwnerFriend))
        ClosePanelTaskFreeFlow(panel->EndFlowOnClose);
    engine->Inventory->ProcessDrop();
}

void OnKeyDown(stage::Event& event) {
    WriteLog("Presiona la tecla: " + std::to_string(event.Key));
    // A phone has no such key; its back key comes in its place.
    if (engine->Game->IsMobileApp && event.Key == stage::key::kEscape)
        engine->Pause->BackPressed = true;
}

// StepPause takes the mouse listeners away during a pause, and RestartGame calls this to put them
// back.
void AddMouseListeners() {
    stage::Clip& everything = engine->Stage->Root();
    everything.Listen(stage::EventKind::Down, kEngineListener, OnRootMouseDown);
    everything.Listen(stage::EventKind::Up, kEngineListener, [](stage::Event&) {
        if (!IsShown("mcExit")) HideDragLabels();
    });
}

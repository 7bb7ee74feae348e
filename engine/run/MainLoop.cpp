#include "engine/run/MainLoop.h"

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Music.h"
#include "engine/items/objDisfraz.h"
#include "engine/items/objItem.h"
#include "engine/run/Loader.h"
#include "engine/run/Pause.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/kinds/Speech.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/text/Heads.h"
#include "engine/text/HoverCaptions.h"
#include "engine/text/Panels.h"
#include "engine/text/PopUp.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/text/objHintManager.h"
#include "engine/text/objVoice.h"
#include "engine/world/DepthSort.h"
#include "engine/world/Walking.h"
#include "stage/Stage.h"

namespace {

constexpr char kEngine[] = "engine";

stage::Clip* Shown(const char* name) {
    stage::Clip* clip = engine->Root->Child(name);
    return clip && clip->Visible ? clip : nullptr;
}

// Counts the time of a text in a bubble, up to its end.
void CountReading(Bubble& bubble) {
    bool isRead = bubble.Clip && bubble.Clip->Visible && bubble.PanelTask;
    if (isRead && bubble.curDelayTexto < bubble.curDelay) bubble.curDelayTexto++;
}

void Play() {
    if (engine->Stage->IsKeyDown(stage::key::kEscape)) QuitDialog();
    if (engine->DialogTask) {
        engine->DialogManager->TimerTick();
    } else {
        CountReading(engine->PopUp);
        CountReading(engine->PopUp2);
    }
    if (CheckAutoSave()) return;
    KeepDetectingAudio();

    engine->NewVersion++;
    if (engine->ProcessScoreTimer) engine->NewVersion2++;
    if (engine->JustProcessMiniGames) return ProcessMinigames();

    ProcessWalkers();
    if (engine->Game->OnBeforePerform) engine->Game->OnBeforePerform();
    engine->Inventory.ProcessInventory();
    ProcessTasks();
    if (engine->GameOver) return;
    ProcessDialog();
    ProcessPopUpTimers();
    ProcessHints();
    RefreshHeads();
    UpdatePlayingDisfraces();
    if (engine->CheckVisibilityEnterFrame) CheckVisibility();
    engine->CheckVisibilityEnterFrame = false;
    ProcessMinigames();
    if (engine->Game->OnAfterPerform) engine->Game->OnAfterPerform();
    RefreshSetupButton();
}

void RunPass() {
    if (engine->GameState == Engine::StateNotStarted && Shown("mcExit")) return;
    CheckBackPressed();
    if (!engine->ContinueSavedGame) {
        if (!engine->DialogWindow) return;
        if (engine->GameState != Engine::StateNotStarted && ControlBackPressedMobile()) return;
        if (engine->FriendToLunch && engine->curFramesDelay < engine->TotalFramesDelay)
            engine->curFramesDelay++;
    }
    if (Load()) return;
    Play();
}

// A press ends the line that is being said, when line and task allow it.
void SkipDialogLine(const Bubble& bubble, bool free) {
    objBlock* block = engine->DialogManager->curBlock;
    const objTask* task = engine->DialogTask;
    if (!block || !bubble.Clip || !bubble.Clip->Visible || task->OwnerFriend->FreeFlow != free)
        return;
    bool isAllowed =
        (block->ClickCloses && task->ClickCloses) || engine->FastPanel || engine->Game->FastTesting;
    if (block->BlockType != "B" || block->NoClickClose || !isAllowed) return;
    block->curTalkDelay = block->TalkDelay;
    block->curAditionalDelay = block->AditionalDelay;
    if (block->Voice && block->Voice->CurDialog) block->Voice->QuitDialog();
}

// The first frames of a flow are safe from the press that started it.
bool ClosesOnPress(const objTask* panel, const objFriend* flow) {
    return panel && flow && flow->PassedFrames > 2 && !panel->NoClickClose &&
           (panel->ClickCloses || engine->FastPanel || engine->Game->FastTesting);
}

}  // namespace

bool ShowRootFrame(const std::string& label) {
    if (!engine->Root->GotoAndStop(label)) return false;
    const auto& frames = engine->Game->RootFrames;
    if (auto frame = frames.find(label); frame != frames.end()) frame->second();
    return true;
}

bool IsOnGameFrame() {
    return engine->Root && engine->Root->HasLabel("BeginGame") &&
           engine->Root->LabelFrame("BeginGame") == engine->Root->Frame();
}

void OnEnterFrame() { engine->CanProcessExitFrame = true; }

void OnExitFrame() {
    if (!engine->CanProcessExitFrame) return;
    engine->CanProcessExitFrame = false;
    engine->ProcessingExitFrame = true;
    RunPass();
    engine->ProcessingExitFrame = false;
}

void OnRootMouseDown(stage::Event&) {
    if (Shown("mcExit")) return;
    if (engine->DialogTask) {
        SkipDialogLine(engine->PopUp, false);
        SkipDialogLine(engine->PopUp2, true);
    }
    if (objTask* panel = engine->PopUp.PanelTask; ClosesOnPress(panel, engine->curFlowFriend))
        ClosePanelTask(panel->EndFlowOnClose);
    if (objTask* panel = engine->PopUp2.PanelTask;
        panel && ClosesOnPress(panel, panel->OwnerFriend))
        ClosePanelTaskFreeFlow(panel->EndFlowOnClose);
    engine->Inventory.ProcessDrop();
}

void OnKeyDown(stage::Event& event) {
    WriteLog("Presiona la tecla: " + std::to_string(event.Key));
    // A phone has no such key; its back key comes in its place.
    if (engine->Game->IsMobileApp && event.Key == stage::key::kEscape) engine->BackPressed = true;
}

void AddMouseListeners() {
    stage::Clip& everything = engine->Stage->Root();
    everything.Listen(stage::EventKind::Down, kEngine, OnRootMouseDown);
    everything.Listen(stage::EventKind::Up, kEngine, [](stage::Event&) {
        if (!Shown("mcExit")) HideDragLabels();
    });
}

void RemoveMouseListeners() {
    engine->Stage->Root().Unlisten(stage::EventKind::Down, kEngine);
    engine->Stage->Root().Unlisten(stage::EventKind::Up, kEngine);
}

void RemoveAllListeners(bool gameEnded) {
    if (!gameEnded && !engine->GameOver) WriteStopReason();
    stage::Clip& everything = engine->Stage->Root();
    everything.Unlisten(stage::EventKind::EnterFrame, kEngine);
    everything.Unlisten(stage::EventKind::ExitFrame, kEngine);
    everything.Unlisten(stage::EventKind::KeyDown, kEngine);
    RemoveMouseListeners();
    engine->GameOver = true;
    SetAllBlocked(true);
}

void Fatal(const std::string& reason) {
    WriteLog("FATAL ERROR: " + reason);
    RemoveAllListeners();
}

void SetAllBlocked(bool blocked) { engine->Locks = AllBlocked(blocked); }

void SetGameFrameRate(double rate) {
    engine->GameFrameRate = rate;
    WriteLog("2.Cambiamos frameRate a " + NumberToText(rate));
    engine->Stage->SetFrameRate(rate);
}

void SetDialogWindow(stage::Clip* window) {
    for (const char* name : {"btnQuitDialogEnglish", "btnQuitDialogSpanish"})
        if (stage::Clip* button = window->Child(name))
            button->Listen(stage::EventKind::Click, kEngine, [](stage::Event&) { QuitDialog(); });
    engine->DialogWindow = window;
}

void QuitDialog() {
    if (!engine->DialogsLocked && engine->DialogTask) engine->DialogManager->QuitDialog();
}

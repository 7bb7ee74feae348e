/*
 * Builds a column of test buttons and a log window inside one panel clip, and only when
 * TestVersion is set. The table kButtons drives it: InitTesterButtons makes a clip for each row,
 * Press runs the row's action, and RefreshTesterButtons takes the paleness from the row's Applies.
 * Clips are found again by name, so each row needs a name of its own within the panel.
 */
#include "engine/run/Tester.h"

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/RootFrames.h"
#include "engine/core/TesterTools.h"
#include "engine/run/Pause.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/kinds/Event.h"
#include "engine/tasks/objTask.h"
#include "engine/world/DepthSort.h"
#include "engine/world/Registry.h"
#include "engine/world/ShowMap.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

namespace {

constexpr char kPanel[] = "mcTester";
constexpr stage::Rect kFace = {0, 0, 78, 16};
constexpr stage::Rect kSmallFace = {0, 0, 30, 16};
constexpr double kRow = 18;

stage::Color Dark() { return stage::Color::FromRgb(0x17102a, 0.85); }
stage::Color Light() { return stage::Color::FromRgb(0xfff3dc); }

bool IsPaused() { return engine->GameState == Engine::StatePaused; }

void SetFastPanel(bool fast) {
    WriteLog(fast ? "Cambiamos a Fast Panel" : "Cambiamos a Normal Panel");
    engine->Tester->FastPanel = fast;
}

void SetFastTesting(bool fast) {
    WriteLog(fast ? "Cambiamos a Fast Testing Mode" : "Cambiamos a Normal Testing Mode");
    engine->Game->FastTesting = fast;
    if (fast) engine->Tester->FastTestingUsed = true;
}

// The overlay clip itself is the state. No flag is kept here that could get out of step when the
// map is shown from elsewhere, as at the end of loading.
void ToggleMap() {
    if (engine->curScene->Movie->Child("MapOverlay"))
        HideMap();
    else
        ShowMap(true);
}

void ListActions() {
    std::string list;
    // Grows only for facts that are listed: LOCAL_MODE, A, B gives 1.A and 2.B, with no gap for
    // the one left out.
    int number = 1;
    for (const std::string& action : engine->Facts->Actions)
        if (action != "LOCAL_MODE" && action != "ENGINE_SHOW_FACEBOOK_SHARE")
            list += "\r\n" + std::to_string(number++) + "." + action;
    // The codes of this game, among others.
    for (const objCustomData* data : engine->Registry->CustomData)
        if (data->Save) list += "\r\n" + data->Name + ": " + data->Save();
    WriteLog("Acciones:" + list);
}

void TraceDepths() {
    // Both flags are on for this one CheckVisibility call, so later sorting runs untraced.
    engine->Tester->TraceSortSlots = engine->Tester->TraceSortDepths = true;
    CheckVisibility();
    engine->Tester->TraceSortSlots = engine->Tester->TraceSortDepths = false;
}

bool HasTimer(const char* state) {
    return engine->Watchers->TimerTask && engine->Watchers->TimerTask->TimerState == state;
}

void EndTimer() {
    engine->Watchers->TimerTask->TimerState = "E";
    engine->Watchers->TimerTask->TimerCounter = 0;
}

// One row of the table. Press and Applies are plain function pointers, so the lambdas given for
// them may capture nothing. A row without an Applies of its own can be pressed whenever the game
// has started.
struct TesterButton {
    const char* Name;
    const char* Caption;
    void (*Press)();
    // Whether pressing it changes anything now.
    bool (*Applies)() = [] { return true; };
};

// The rate is a template parameter because a lambda that captured it could not become a function
// pointer. FrameRateButton<25> sets 25 and applies while GameFrameRate is anything else.
template <int rate>
constexpr TesterButton FrameRateButton(const char* name, const char* caption) {
    return {name, caption, [] { SetGameFrameRate(rate); },
            [] { return engine->GameFrameRate != rate; }};
}

// The order here is the order on screen, from top to bottom. In the panel and testing pairs the
// name tells the present state and the caption what a press leads to: btnNormalPanel reads "quick
// texts" and turns FastPanel on. Pause and go on share one handler and differ only in Applies.
constexpr TesterButton kButtons[] = {
    {"btnPauseGame", "pause", OnPauseGameClick, [] { return !IsPaused(); }},
    {"btnContinueGame", "go on", OnPauseGameClick, IsPaused},
    FrameRateButton<1>("btn1FPS", "1 frame/s"),
    FrameRateButton<5>("btn5FPS", "5 frames/s"),
    FrameRateButton<10>("btn10FPS", "10 frames/s"),
    FrameRateButton<25>("btn25FPS", "25 frames/s"),
    FrameRateButton<50>("btn50FPS", "50 frames/s"),
    FrameRateButton<150>("btn150FPS", "150 frames/s"),
    {"btnNormalPanel", "quick texts", [] { SetFastPanel(true); },
     [] { return !engine->Tester->FastPanel; }},
    {"btnFastPanel", "normal texts", [] { SetFastPanel(false); },
     [] { return engine->Tester->FastPanel; }},
    {"btnFastTesting", "quick test", [] { SetFastTesting(true); },
     [] { return !engine->Game->FastTesting; }},
    {"btnNormalTesting", "normal test", [] { SetFastTesting(false); },
     [] { return engine->Game->FastTesting; }},
    {"btnTimerAlcanzar", "end countdown", EndTimer,
     [] { return engine->Watchers->TimerTask != nullptr; }},
    {"btnTimerPausar", "hold countdown",
     [] { AddAction(engine->Watchers->TimerTask->PauseAction); }, [] { return HasTimer("E"); }},
    {"btnTimerContinuar", "run countdown",
     [] { AddAction(engine->Watchers->TimerTask->EnableAction); }, [] { return HasTimer("P"); }},
    {"btnAbortFlow", "abort flow", [] { engine->Tester->AbortFlowRequested = true; }},
    {"btnShowMap", "walk grid", ToggleMap},
    {"btnShowVis", "depths to log", TraceDepths},
    {"btnShowActions", "facts to log", ListActions},
    {"btnShowLog", "log", ToggleLogWindow},
    {"btnSaveLog", "store log", SaveLog},
    {"btnRestartGame", "restart", [] { engine->Game->Restart(); }},
};

void Press(const TesterButton& button) {
    // Pale buttons still receive clicks, so Applies is asked again here. The timer rows rely on
    // it, as they use TimerTask without a check.
    if (engine->GameState == Engine::StateNotStarted || !button.Applies()) return;
    button.Press();
    RefreshTesterButtons();
}

// The buttons lie over things and arrows of the rooms, so one small button shows and hides them.
void ToggleButtons() {
    const stage::Clip* panel = engine->Root->Child(kPanel);
    // Each clip flips by itself; they keep in step because InitTesterButtons hides them all at
    // first. The log window and btnTools are not in the table and stay as they are.
    for (const TesterButton& button : kButtons) {
        stage::Clip* clip = panel->Child(button.Name);
        clip->Visible = !clip->Visible;
    }
}

// At the right edge.
stage::Clip* AddButton(stage::Clip& panel, const std::string& name, const std::string& caption,
                       stage::Rect face, std::function<void()> press) {
    stage::Clip* clip = engine->Stage->MakeEmpty(name);
    clip->X = stage::kWidth - face.Width - 4;
    clip->HandCursor = true;
    stage::Shape ground;
    ground.Outline = stage::RectPath(face, 4);
    ground.Fill = stage::Paint::Solid(Dark());
    clip->Draw(ground);
    clip->Add(engine->Stage->MakeText("txtCaption", {.Text = caption,
                                                     .Size = 10,
                                                     .Color = Light(),
                                                     .Width = face.Width,
                                                     .Align = stage::TextAlign::Centre}));
    clip->Listen(stage::EventKind::Click, "tester",
                 [press = std::move(press)](stage::Event&) { press(); });
    panel.Add(clip);
    return clip;
}

stage::Clip* MakeLogWindow() {
    stage::Clip* window = engine->Stage->MakeText(
        "txtLog", {.Size = 10, .Color = Light(), .Width = 690, .Wraps = false});
    stage::Shape ground;
    ground.Outline = stage::RectPath({0, 0, 690, 480});
    ground.Fill = stage::Paint::Solid(Dark());
    window->Draw(ground);
    window->X = 10;
    window->Y = 30;
    window->Visible = false;
    return window;
}

}  // namespace

void InitTesterButtons() {
    if (!engine->Game->TestVersion) return;
    stage::Clip* panel = engine->Stage->MakeEmpty(kPanel);
    panel->Add(MakeLogWindow());
    double y = 60;
    AddButton(*panel, "btnTools", "tools", kSmallFace, ToggleButtons)->Y = y;
    for (const TesterButton& button : kButtons) {
        // The reference points into kButtons, which lives as long as the program, so the stored
        // lambda may keep it.
        stage::Clip* clip =
            AddButton(*panel, button.Name, button.Caption, kFace, [&button] { Press(button); });
        // The step is added before use: btnTools sits at 60, the first row at 78, the second at
        // 96.
        clip->Y = y += kRow;
        clip->Visible = false;
    }
    // The game hears nothing of these presses.
    panel->Listen(stage::EventKind::Down, "tester",
                  [](stage::Event& press) { press.Stopped = true; });
    // RefreshTesterButtons looks the panel up under Root, so it has to be added before that call.
    engine->Root->Add(panel);
    RefreshTesterButtons();
}

void RefreshTesterButtons() {
    const stage::Clip* panel = engine->Root->Child(kPanel);
    if (!panel) return;
    for (const TesterButton& button : kButtons)
        panel->Child(button.Name)->Alpha = button.Applies() ? 1 : 0.4;
}

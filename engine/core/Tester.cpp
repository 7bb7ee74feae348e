/*
 * Connects the buttons of a test build, found by name among the children of the root, with actions
 * on the engine's state, the frame rate and the log. One table gives each button its action and
 * whether it shows at the start; the set-up and the hit test both walk through it. Two-state
 * switches are pairs of buttons of which one is shown. The visible border around a rate button is
 * also the memory of the chosen rate, which is read back after a pause.
 */
#include "engine/core/Tester.h"

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/MainLoop.h"
#include "engine/core/Pause.h"
#include "engine/storage/Settings.h"
#include "engine/world/DepthSort.h"
#include "engine/world/ShowMap.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

namespace {

constexpr int kFrameRates[] = {1, 5, 10, 25, 50, 150};

// Null when the root has no such child. The helpers below then do nothing, so a game may leave
// buttons out.
stage::Clip* Part(const std::string& name) { return engine->Root->Child(name); }

void Show(const std::string& name, bool shown) {
    if (stage::Clip* clip = Part(name)) clip->Visible = shown;
}

void ShowOneOf(const char* first, const char* second, bool showFirst) {
    Show(first, showFirst);
    Show(second, !showFirst);
}

void OnClick(const std::string& name, const std::function<void()>& action) {
    // The listener holds its own copy of the action, which therefore outlives this call.
    if (stage::Clip* button = Part(name))
        button->Listen(stage::EventKind::Click, "tester", [action](stage::Event&) { action(); });
}

std::string Border(int rate) { return "mcFastTestingBorder" + std::to_string(rate); }

void ChooseFrameRate(int rate) {
    // Leaves only the border of this rate visible. SyncTestButtons relies on that to find the rate
    // again.
    for (int each : kFrameRates) Show(Border(each), each == rate);
    WriteLog("Se cambia frame de " + NumberToText(engine->Stage->FrameRate()) + " a " +
             std::to_string(rate));
    SetGameFrameRate(rate);
}

void SetFastPanel(bool fast) {
    WriteLog(fast ? "Cambiamos a Fast Panel" : "Cambiamos a Normal Panel");
    engine->FastPanel = fast;
    // The panel button that shows names the present mode, while the testing button that shows
    // names the mode a press leads to.
    ShowOneOf("btnFastPanel", "btnNormalPanel", fast);
}

void SetFastTesting(bool fast) {
    WriteLog(fast ? "Cambiamos a Fast Testing Mode" : "Cambiamos a Normal Testing Mode");
    engine->Game->FastTesting = fast;
    // Stays set when the mode is switched off again: it tells that fast testing was used at some
    // time.
    if (fast) engine->FastTestingUsed = true;
    ShowOneOf("btnNormalTesting", "btnFastTesting", fast);
}

void ToggleMap() {
    engine->MapShown = !engine->MapShown;
    if (engine->MapShown)
        ShowMap(true);
    else
        HideMap();
}

void ListActions() {
    std::string list;
    int number = 1;
    // Entries that are left out take no number either: from A, LOCAL_MODE, B come "1.A" and "2.B".
    for (const std::string& action : engine->Actions)
        if (action != "LOCAL_MODE" && action != "ENGINE_SHOW_FACEBOOK_SHARE")
            list += "\r" + std::to_string(number++) + "." + action;
    WriteLog("Acciones:" + list);
}

void TraceDepths() {
    // The traces are on for a single visibility check, run right here, so the log is not flooded
    // on later passes. Both are off afterwards, whatever they were before.
    engine->TraceSortSlots = engine->TraceSortDepths = true;
    CheckVisibility();
    engine->TraceSortSlots = engine->TraceSortDepths = false;
}

struct TesterButton {
    const char* Name;
    void (*Press)();
    // Shown when a test build starts.
    bool Shown = true;
};

// The lambdas capture nothing, so they turn into plain function pointers and the table can be a
// constant.
constexpr TesterButton kButtons[] = {
    {"btnShowLog", ToggleLogWindow},
    {"btnSaveLog", SaveLog},
    {"btnPauseGame", OnPauseGameClick},
    {"btnContinueGame", OnPauseGameClick, false},
    {"btnFastPanel", [] { SetFastPanel(false); }, false},
    {"btnNormalPanel", [] { SetFastPanel(true); }},
    {"btnFastTesting", [] { SetFastTesting(true); }},
    {"btnNormalTesting", [] { SetFastTesting(false); }, false},
    {"btnAbortFlow", [] { engine->AbortFlowRequested = true; }},
    {"btn1FPS", [] { ChooseFrameRate(1); }},
    {"btn5FPS", [] { ChooseFrameRate(5); }},
    {"btn10FPS", [] { ChooseFrameRate(10); }},
    {"btn25FPS", [] { ChooseFrameRate(25); }},
    {"btn50FPS", [] { ChooseFrameRate(50); }},
    {"btn150FPS", [] { ChooseFrameRate(150); }},
    {"btnShowMap", ToggleMap},
    {"btnShowActions", ListActions},
    {"btnShowVis", TraceDepths},
};

}  // namespace

void InitTesterButtons() {
    bool isTest = engine->Game->TestVersion;
    for (const TesterButton& button : kButtons) {
        Show(button.Name, isTest && button.Shown);
        // Outside a test build the buttons are hidden and also get no listener.
        if (isTest) OnClick(button.Name, button.Press);
    }
    if (isTest && engine->Game->FastTesting) Show("btnFastTesting", false);
    for (int rate : kFrameRates) Show(Border(rate), isTest && rate == 25);
}

// A hidden button does not count, so of a pair only the one on view can be hit. The point is
// tested against the drawn shape.
bool IsOnTesterButton(stage::Point onStage) {
    if (!engine->Game->TestVersion) return false;
    for (const TesterButton& button : kButtons) {
        const stage::Clip* clip = Part(button.Name);
        if (clip && clip->Visible && clip->ShapeHolds(onStage)) return true;
    }
    return false;
}

void SyncTestButtons() {
    if (!engine->Game->TestVersion) return;
    // Sets the rate whose border is visible once more, without the log line of a new choice. With
    // no border visible the rate stays as it is.
    for (int rate : kFrameRates)
        if (stage::Clip* border = Part(Border(rate)); border && border->Visible)
            SetGameFrameRate(rate);
    ShowOneOf("btnPauseGame", "btnContinueGame", engine->GameState != Engine::StatePaused);
}

void SetDebugMode(bool on) {
    engine->DebugMode = on;
    Show("mcFondoNegro", !on);
    Show("mcCortina", !on);
}

void HideMap() {
    stage::Clip* room = engine->curScene->Movie;
    stage::Clip* overlay = room->Child("MapOverlay");
    // Without an overlay no map is drawn, and the walk range is left alone too. MapShown is not
    // touched here; ToggleMap flips it before it calls.
    if (!overlay) return;
    overlay->ClearDrawing();
    room->Child("mcWalkRange")->Alpha = 0;
    room->Remove(overlay);
}

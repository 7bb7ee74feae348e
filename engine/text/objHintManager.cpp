/*
 * Offers tips through a button that fills up over a number of frames and then starts the game's
 * hint flow. UpdateTipButton runs the wait and shows the button's parts, Init picks the tip and
 * the window's first frame, and ShowTip counts the tip as given and restarts the wait. Both clips
 * are looked up once, by the constructor, and the methods check for them before use.
 */
#include "engine/text/objHintManager.h"

#include <cmath>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "stage/Clip.h"

using stage::Clip;

namespace {

constexpr const char* kNoMoreTips = "NO_MORE_TIPS";

Clip* FindOrLog(const std::string& name) {
    Clip* clip = engine->Root->Child(name);
    if (!clip) WriteLog("NO SE HA ENCONTRADO EL MOVIE: " + name);
    return clip;
}

}  // namespace

objHintManager::objHintManager()
    : TipsMovie(FindOrLog("mcTips")), TipButtonMovie(FindOrLog("mcTipButton")) {
    if (!TipsMovie || !TipButtonMovie) return;
    TipsMovie->GotoAndStop(1);
    TipsMovie->Visible = false;
    if (const Clip* bar = TipButtonMovie->Child("mcProgressTip")) ProgressFullWidth = bar->Width();
    for (Clip* part : TipButtonMovie->Children()) {
        part->Visible = false;
        if (!part->Name.starts_with("btnShowTip")) continue;
        part->HandCursor = true;
        // The listener keeps this pointer, so the manager must not move; AddHint holds it in a
        // unique_ptr.
        part->Listen(stage::EventKind::Click, "hint", [this](stage::Event&) { StartHintFlow(); });
    }
}

void objHintManager::UpdateTipButton() {
    // The wait stands still while the tip window is open.
    if (!TipsMovie || !TipButtonMovie || TipsMovie->Visible) return;
    const std::string& language = engine->Game->Language;
    bool isOver = TipsDisabled || TipsShown >= MaxTips;
    // The count starts out full, so the first tip is ready at once; only after ShowTip must the
    // player wait.
    if (!isOver && curTipWaitFrames < TipWaitFrames) curTipWaitFrames++;

    bool isReady = !isOver && curTipWaitFrames == TipWaitFrames;
    // A running flow hides the button without losing the readiness.
    TipButtonShown = isReady && !engine->curFlowFriend;
    // Parts for a language end with its name.
    TipButtonMovie->ShowChild("btnShowTip" + language, TipButtonShown);
    TipButtonMovie->ShowChild("mcShowTipDisabled" + language, !isOver);
    TipButtonMovie->ShowChild("mcProgressTip", !isOver && !isReady);
    TipButtonMovie->ShowChild("mcProgressTipBorder", !isOver && !isReady);
    // At 1500 of 3000 frames a bar 200 wide is drawn 100 wide.
    if (Clip* bar = TipButtonMovie->Child("mcProgressTip"))
        bar->SetWidth(std::floor(ProgressFullWidth * curTipWaitFrames / TipWaitFrames));
}

std::string objHintManager::GetNextHintText() {
    for (size_t i = 0; i < Hints.size(); i++) {
        const objHint& hint = Hints[i];
        // Hints are tried in the order they were added, and either action is enough to drop one.
        if (HasAction(hint.Action) || HasAction(hint.SecondAction)) continue;
        CurHintIndex = int(i) + 1;
        return engine->Game->Language == "Spanish" ? hint.SpanishText : hint.EnglishText;
    }
    return kNoMoreTips;
}

void objHintManager::Init() {
    if (!TipsMovie) return;
    CurTipText = GetNextHintText();
    std::string frame = TipsShown == 0 ? "TipIntro" : "ConfirmTip";
    // A tip already given, or the notice that none are left, skips the question and isn't counted
    // again here.
    if (CurTipText == LastTipText || CurTipText == kNoMoreTips) frame = "ShowTip";
    TipsMovie->GotoAndStop(frame);
    TipsMovie->Visible = true;
}

void objHintManager::ShowTip() {
    // Init compares the next tip with this text to recognise one that was already given.
    LastTipText = CurTipText;
    TipsShown++;
    curTipWaitFrames = 0;
    if (TipsMovie) TipsMovie->GotoAndStop("ShowTip");
}

void objHintManager::StartHintFlow() {
    if (!engine->curFlowFriend && engine->Game->HintFlow) InitTasks(engine->Game->HintFlow);
}

void objHintManager::DisableTips() { TipsDisabled = true; }

void objHintManager::HideTipButtonMovie() {
    if (TipButtonMovie) TipButtonMovie->Visible = false;
}

void objHintManager::ShowTipButtonMovie() {
    if (TipButtonMovie) TipButtonMovie->Visible = true;
}

void AddHint(const std::string& name, const std::string& spanish, const std::string& english,
             const std::string& action, const std::string& secondAction) {
    if (!engine->HintManager) engine->HintManager = std::make_unique<objHintManager>();
    // A missing second action repeats the first, so GetNextHintText doesn't ask about an empty
    // name.
    engine->HintManager->Hints.push_back(
        {name, spanish, english, action, secondAction.empty() ? action : secondAction});
}

void ProcessHints() {
    if (engine->HintManager) engine->HintManager->UpdateTipButton();
}

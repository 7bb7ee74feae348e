#pragma once

#include <string>
#include <vector>

namespace stage {
class Clip;
}

// A tip that is offered until one of its actions has been done.
struct objHint {
    std::string HintName;
    std::string SpanishText;
    std::string EnglishText;
    std::string Action;
    std::string SecondAction;
};

// A button that offers a tip after a while, a few times in a game, and the window that shows it.
// It does nothing in a game without the two clips.
struct objHintManager {
    stage::Clip* TipsMovie = nullptr;
    stage::Clip* TipButtonMovie = nullptr;
    double ProgressFullWidth = 0;
    int MaxTips = 3;
    int TipWaitFrames = 3000;
    int curTipWaitFrames = 3000;
    int TipsShown = 0;
    bool TipButtonShown = false;
    bool TipsDisabled = false;
    std::string LastTipText;
    std::string CurTipText;
    // The hint shown last, from 1.
    int CurHintIndex = 0;
    std::vector<objHint> Hints;

    // Finds the clips on the root and hides them.
    objHintManager();

    // Once a frame.
    void UpdateTipButton();
    // Opens the window: it asks first, unless the tip was given before.
    void Init();
    // The player wants the tip.
    void ShowTip();
    // "NO_MORE_TIPS" when all are done.
    std::string GetNextHintText();
    void StartHintFlow();
    void DisableTips();
    void HideTipButtonMovie();
    void ShowTipButtonMovie();
};

void AddHint(const std::string& name, const std::string& spanish, const std::string& english,
             const std::string& action, const std::string& secondAction = "");
void ProcessHints();

/*
 * Shows the message of a task in one of two bubbles and ends the task when its time is up.
 * ShowPanel stores the task and the delay in the bubble and hands the text to ShowPopUp;
 * ProcessPopUpTimers later compares the counter with the delay, hides the text and finishes the
 * task.
 */
#include "engine/text/Panels.h"

#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Settings.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/text/HoverCaptions.h"
#include "engine/text/PopUp.h"
#include "engine/world/Registry.h"
#include "engine/world/objScene.h"

namespace {

struct Speaker {
    stage::Clip* Anchor = nullptr;
    std::string Style;
    // Set while the text hangs on something else.
    const stage::Clip* Body = nullptr;
};

// The scene is searched before the root, so a clip of the scene wins over one with the same name
// there.
stage::Clip* SpeakingClip(const objTask& task) {
    Value path = ResolveVars(task.MovieName, &task);
    stage::Clip* clip = eval(engine->curScene->Movie, path).ToClip();
    return clip ? clip : eval(engine->Root, path).ToClip();
}

Speaker FindSpeaker(const objTask& task) {
    const objItem* player = engine->curScene->CurCharacterItem;
    const objItem* item = task.ItemCharacter;
    if (!item) item = task.ItemName.empty() ? player : FindItem(task.ItemName, &task);
    // With a named clip the text hangs on that clip, and the item's own clip goes along as the
    // body that speaks.
    if (!task.MovieName.empty()) return {SpeakingClip(task), "", item ? item->mc : nullptr};
    return {SpeakingPart(item), item && item == player ? "A" : ""};
}

// Ends the task whose text the bubble shows. Its end may show the next text in this bubble.
void FinishPanelTask(Bubble& bubble) {
    // The pointer is cleared first, because Finish may store the next task here, and clearing
    // afterwards would lose it.
    if (objTask* task = std::exchange(bubble.PanelTask, nullptr)) task->Finish();
}

// False while the text of the bubble still has time left.
bool CheckTime(bool second) {
    Bubble& bubble = BubbleOf(second);
    if (!bubble.Clip->Visible && !bubble.PanelTask) return true;
    // Below the delay the text is running, at the delay it is closed, and above it nothing is left
    // to do. Hiding a panel text sets the counter to the delay plus one, so the closing happens
    // once.
    if (bubble.curDelayTexto < bubble.curDelay) return false;
    if (bubble.curDelayTexto > bubble.curDelay) return true;

    // Hidden before the task finishes, or a following text shown by that finish would be hidden at
    // once.
    HidePopUp("PANEL", second);
    if (bubble.PanelTask) {
        FinishPanelTask(bubble);
    } else if (!second) {
        RefreshMouseOver();
    }
    return true;
}

}  // namespace

void ShowPanel(objTask* task) {
    bool second = task->OwnerFriend->FreeFlow;
    Bubble& bubble = BubbleOf(second);
    FinishPanelTask(bubble);
    bubble.PanelTask = task;

    std::string text = ResolveVars(task->Text()).ToText();
    // An empty text gets no time, and a number of frames given by the task goes before the
    // estimate.
    bubble.curDelay = text.empty()        ? 0
                      : task->PanelFrames ? task->PanelFrames
                                          : GetReadingFrames(text);
    bubble.curDelayTexto = 0;

    Speaker speaker = FindSpeaker(*task);
    if (!speaker.Anchor) {
        WriteLog("NO HAY SPEAKER, SE USARA LA MISMA ESCENA COMO SPEAKER!!!!!");
        speaker.Anchor = engine->curScene->Movie;
    }
    PopUpText shown{text, speaker.Anchor, "PANEL", speaker.Style, task};
    if (!task->PopUpStyle.empty()) shown.Style = task->PopUpStyle;
    if (shown.Style == "A") shown.Rounded = true;
    shown.Second = second;
    shown.Speaker = speaker.Body;
    shown.Alignment = task->PanelAligment;
    ShowPopUp(shown);
}

void ProcessPopUpTimers() {
    if (CheckTime(false)) CheckTime(true);
}

// Twenty letters in mode 1 take 50 + 20 * 1.4 = 78 frames. The mode is used as an index and must
// be 0, 1 or 2.
int GetReadingFrames(const std::string& text) {
    constexpr double kPerLetter[] = {0.9, 1.4, 2.2};
    size_t letters = TextLength(ResolveVars(text).ToText());
    return 50 + int(Round(letters * kPerLetter[engine->Settings->TextDurationMode]));
}

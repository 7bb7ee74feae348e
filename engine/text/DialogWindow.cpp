/*
 * Runs the window in which the player picks an option of a conversation. SetDialogWindow has to
 * come first, because the other functions reach the clips through the window it stores;
 * SetupDialogOptions then attaches the listeners. FillDialogWindow records which menu option
 * stands in which place, and the click listeners read that record to choose.
 */
#include "engine/text/DialogWindow.h"

#include <string>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/tasks/Actions.h"
#include "engine/text/FitText.h"
#include "engine/text/objBlockAdmin.h"
#include "stage/Clip.h"

using stage::Clip;
using stage::EventKind;

namespace {

// The window needs a pair of clips for each place, and PlaceOptions needs an entry for each.
constexpr int kPlaces = 3;
constexpr double kTextSize = 17;

// One option of the window and the button that lies over it.
struct Place {
    Clip* Option = nullptr;
    Clip* Button = nullptr;

    void Show(bool visible) const {
        Option->Visible = visible;
        Button->Visible = visible;
    }
};

// Places count from 1: number 2 finds mcOption2 and mcOption2Button. Callers use both clips
// without a test, so the window must contain them.
Place PlaceOf(int number) {
    std::string name = "mcOption" + std::to_string(number);
    return {engine->Dialog->DialogWindow->Child(name),
            engine->Dialog->DialogWindow->Child(name + "Button")};
}

void FillPlace(int number, const objOption& option) {
    Place place = PlaceOf(number);
    bool isOpen = !(option.OnlyOnce && option.Used);
    place.Show(true);
    // A used option stays listed but its button is switched off, as the hover listeners would
    // otherwise replace the "Used" look.
    place.Button->TakesInput = isOpen;
    place.Option->GotoAndStop(isOpen ? "Normal" : "Used");

    Clip* text = place.Option->Child("txtOpcion");
    text->Text->Text = std::to_string(number) + ". " + option.OptionText;
    FitText(text, kTextSize, text->Text->Width);
}

}  // namespace

void SetDialogWindow(stage::Clip* window) {
    for (const char* name : {"btnQuitDialogEnglish", "btnQuitDialogSpanish"})
        if (Clip* button = window->Child(name))
            button->Listen(EventKind::Click, "quit", [](stage::Event&) { QuitDialog(); });
    engine->Dialog->DialogWindow = window;
}

// Does nothing while dialogs are locked or no conversation runs, so the buttons may call it at any
// time.
void QuitDialog() {
    if (!engine->Dialog->DialogsLocked && engine->DialogTask) engine->DialogManager->QuitDialog();
}

void SetupDialogOptions() {
    for (int number = 1; number <= kPlaces; number++) {
        Place place = PlaceOf(number);
        Clip* option = place.Option;
        option->TakesInput = false;
        option->ChildrenTakeInput = false;
        // The button is there to catch the pointer and is itself transparent; the option below it
        // shows the look.
        place.Button->Alpha = 0;
        place.Button->HandCursor = true;
        place.Show(false);

        auto look = [option](const char* label) {
            return [option, label](stage::Event&) { option->GotoAndStop(label); };
        };
        place.Button->Listen(EventKind::Over, "look", look("Over"));
        place.Button->Listen(EventKind::Out, "look", look("Normal"));
        place.Button->Listen(EventKind::Click, "choose", [number](stage::Event&) {
            // The record is read at the moment of the click, so one listener serves whichever menu
            // was filled in last.
            ChooseOption(engine->DialogManager->PlaceOptions[number - 1]);
        });
    }
    ShowDialogWindow(false);
}

// Places and menu options are counted apart. If the second of four options fails its condition,
// places 1, 2 and 3 hold options 1, 3 and 4, and a click on place 2 chooses option 3. Places
// beyond the last listed one are left as they were, so a shorter menu relies on EmptyDialogWindow
// having run before.
void FillDialogWindow(objBlock& menu) {
    int listed = 0;
    for (int number = 1; number <= int(menu.Options.size()); number++) {
        const objOption& option = *menu.Option(number);
        if (!CheckCondition(option.ShowCondition)) continue;
        listed++;
        if (listed > kPlaces) {
            WriteLog(
                "SE INTENTO COLOCAR MAS DE 3 OPCIONES EN EL PANEL DE DIALOGO, SOLO PUEDEN HABER 3 "
                ".. REVISE EL SHOWCONDITION");
            break;
        }
        engine->DialogManager->PlaceOptions[listed - 1] = number;
        FillPlace(listed, option);
    }
    ShowDialogWindow(true);
}

void EmptyDialogWindow() {
    ShowDialogWindow(false);
    for (int number = 1; number <= kPlaces; number++) PlaceOf(number).Show(false);
}

// Sets the clip and the manager's flag together so that they cannot disagree.
void ShowDialogWindow(bool visible) {
    engine->Dialog->DialogWindow->Visible = visible;
    engine->DialogManager->DialogWindowVisible = visible;
}

void LockDialogs(bool lock) {
    engine->Dialog->DialogsLocked = lock;
    Clip* window = engine->Dialog->DialogWindow;
    // Only some languages have a button of their own.
    for (std::string language : {"Spanish", "English"})
        window->ShowChild("btnQuitDialog" + language, !lock && engine->Game->Language == language);
    window->ShowChild("mcDialogHelp", !lock);
}

/*
 * Turns clips into buttons by listeners that change their look, and shows or fills parts of a
 * screen by path. The three operations look a part up through Find, which logs a missing one and
 * gives null; for that part they then do nothing.
 */
#include "game/shell/Buttons.h"

#include "engine/core/DoubleClick.h"
#include "engine/core/Log.h"
#include "engine/core/Sounds.h"
#include "stage/Clip.h"

using stage::Clip;
using stage::EventKind;

namespace {

constexpr char kPressed[] = "Pressed";
constexpr double kDepth = 5;

Clip* Find(Clip* screen, const std::string& part) {
    Clip* found = screen->Find(part);
    if (!found) WriteLog("ERROR!!!: " + screen->Name + " no tiene " + part);
    return found;
}

// Icon and text stand on the button's face and sink with it.
void ShowLook(Clip* button, const char* look) {
    Clip* face = button->Child("mcFace");
    if (!face) {
        // A look that is there already would play on into the next one.
        if (button->Frame() != button->LabelFrame(look)) button->GotoAndPlay(look);
        return;
    }
    // Children move by the difference between the new depth and the old: Normal to Pressed adds 5,
    // Pressed to Over adds -5, and a look that repeats adds 0, so repeated events do not let them
    // drift.
    auto depth = [face] { return face->Frame() == face->LabelFrame(kPressed) ? kDepth : 0; };
    double before = depth();
    face->GotoAndStop(look);
    for (Clip* child : button->Children())
        if (child != face) child->Y += depth() - before;
}

}  // namespace

void MakeButton(Clip* screen, const std::string& part, std::function<void()> press) {
    Clip* button = Find(screen, part);
    if (!button) return;
    button->HandCursor = true;
    button->ChildrenTakeInput = false;
    auto look = [button](const char* label) {
        return [button, label](stage::Event&) { ShowLook(button, label); };
    };
    button->Listen(EventKind::Over, "look", look("Over"));
    button->Listen(EventKind::Out, "look", look("Normal"));
    button->Listen(EventKind::Down, "look", look(kPressed));
    // The pointer is still over the button when it is let go, hence not back to Normal.
    button->Listen(EventKind::Up, "look", look("Over"));
    // Without a press the looks are all it gets: no sound, and the action is left to the caller's
    // own listener, as for mcSetupGame.
    if (!press) return;
    button->Listen(EventKind::Down, "sound", [](stage::Event&) { PlayEffect("tecla"); });
    button->Listen(EventKind::Click, "press", [press = std::move(press)](stage::Event&) {
        RememberPress(nullptr);
        press();
    });
}

void Show(Clip* screen, const std::string& part, bool shown) {
    if (Clip* clip = Find(screen, part)) clip->Visible = shown;
}

void Write(Clip* screen, const std::string& part, const std::string& text) {
    if (Clip* clip = Find(screen, part)) clip->Text->Text = text;
}

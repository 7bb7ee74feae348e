/*
 * Lets the player type a number into the device's text field, which is where the digits are kept
 * until they are accepted. Init empties it for each new showing, the digit buttons append to it,
 * and accepting copies it to the variable before the board is pulled up.
 */
#include "game/shell/Keypad.h"

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/objTask.h"
#include "game/shell/Boards.h"
#include "game/shell/Buttons.h"
#include "game/shell/CloseUp.h"

namespace {

constexpr char kVariable[] = "CLAVE_INGRESADA";

stage::Clip* Device() { return engine->Root->Child("mcIngresoCodigo"); }

std::string& Typed() { return Device()->Child("txtCodigo")->Text->Text; }

// Frame by frame, as the digits may also come back with a stored game.
void ShowLamp(stage::Event& frame) {
    const stage::Clip& device = *frame.Current;
    const objTask* task = device.Data->Task;
    if (!task) return;
    bool isFull = int(device.Child("txtCodigo")->Text->Text.size()) == task->CodeLength;
    device.Child("mcLamp")->GotoAndStop(isFull ? "Full" : "Off");
}

void Type(char digit) {
    // With a CodeLength of 4, a fifth digit is dropped.
    if (int(Typed().size()) < Device()->Data->Task->CodeLength) Typed() += digit;
}

void Accept() {
    // Set before closing, as the end of the task is what lets the room go on and look at the
    // variable.
    SetVar(kVariable, Typed());
    CloseScreen(Device());
}

}  // namespace

void SetUpKeypad() {
    Device()->Data->Init = [](const std::string&) {
        Typed().clear();
        // Stays so when the player closes the device without accepting, which tells that apart
        // from a number.
        SetVar(kVariable, "UNDEFINED");
        DropBoard(Device());
    };
    Device()->Listen(stage::EventKind::EnterFrame, "lamp", ShowLamp);
    for (char digit = '0'; digit <= '9'; digit++)
        MakeButton(Device(), std::string("btnNum") + digit, [digit] { Type(digit); });
    MakeButton(Device(), "btnLimpiarTablero", [] { Typed().clear(); });
    MakeButton(Device(), "btnAceptarTablero", Accept);
    MakeButton(Device(), "mcCloseScreen", [] { CloseScreen(Device()); });
}

#include "game/shell/Keypad.h"

#include "engine/core/Actions.h"
#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/tasks/objTask.h"
#include "game/shell/Buttons.h"
#include "game/shell/CloseUp.h"

namespace {

constexpr char kVariable[] = "CLAVE_INGRESADA";

stage::Clip* Device() { return engine->Root->Child("mcIngresoCodigo"); }

std::string& Typed() { return Device()->Child("txtCodigo")->Text->Text; }

void ShowLamp(bool isFull) { Device()->Child("mcLamp")->GotoAndStop(isFull ? "Full" : "Off"); }

void Clear() {
    Typed().clear();
    ShowLamp(false);
}

void Type(char digit) {
    int length = Device()->Data->Task->CodeLength;
    if (int(Typed().size()) < length) Typed() += digit;
    ShowLamp(int(Typed().size()) == length);
}

void Accept() {
    SetVar(kVariable, Typed());
    CloseScreen(Device());
}

}  // namespace

void SetUpKeypad() {
    Device()->Data->Init = [](const std::string&) {
        Clear();
        SetVar(kVariable, "UNDEFINED");
    };
    for (char digit = '0'; digit <= '9'; digit++)
        MakeButton(Device(), std::string("btnNum") + digit, [digit] { Type(digit); });
    MakeButton(Device(), "btnLimpiarTablero", Clear);
    MakeButton(Device(), "btnAceptarTablero", Accept);
    MakeButton(Device(), "mcCloseScreen", [] { CloseScreen(Device()); });
}

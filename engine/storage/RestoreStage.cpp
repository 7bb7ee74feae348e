/*
 * Brings the visible stage into line with the engine's values: inventory, pop-ups, intro skipping,
 * dialog options, timers and the screen on top. It stores nothing itself, so those values must be
 * in place before RestoreStage is called. The code typed by the player goes in last, once its
 * screen is up.
 */
#include "engine/storage/RestoreStage.h"

#include "engine/core/Engine.h"
#include "engine/tasks/SkipIntro.h"
#include "engine/text/DialogWindow.h"
#include "engine/text/PopUp.h"
#include "engine/text/Screens.h"
#include "engine/text/objBlockAdmin.h"

namespace {

void Show(const char* name, bool shown) {
    // A clip that is not on the stage is passed over, so callers need not check.
    if (stage::Clip* clip = engine->Root->Child(name)) clip->Visible = shown;
}

void Write(const char* path, const std::string& words) {
    stage::Clip* clip = engine->Root->Find(path);
    if (clip && clip->Text) clip->Text->Text = words;
}

void RestoreInventory() {
    Inventario& inventory = engine->Inventory;
    inventory.RefreshBoxes();
    inventory.ShowInventory(inventory.Visible);
}

void RestoreSkipIntro() {
    // It decides about the counting of the score, too.
    bool counts = engine->ProcessScoreTimer;
    if (engine->SkipIntroVisible) ShowSkipIntro();
    engine->ProcessScoreTimer = counts;
}

void RestoreDialogOptions() {
    const objBlockAdmin& manager = *engine->DialogManager;
    // Worked out before EmptyDialogWindow, so nothing that call changes can alter the answer.
    // Without a current block there are no options to show.
    bool isOpen = manager.DialogWindowVisible && manager.curBlock;
    EmptyDialogWindow();
    if (isOpen) manager.curBlock->ShowBlockOptions();
    // The lock is applied after the options are back, and only while a DialogTask is set.
    if (engine->DialogTask) LockDialogs(engine->DialogsLocked);
}

void RestoreTimers() {
    Show("mcTimer", engine->mcTimerVisible);
    Show("mcTimer2", engine->mcTimerVisible2);
    Write("mcTimer.txtTimer", engine->mcTimerText);
    Write("mcTimer2.txtTimer", engine->mcTimerText2);
    Show("btnTimerAlcanzar", engine->btnAlcanzarVisible);
    Show("btnTimerPausar", engine->btnPausarVisible);
    Show("btnTimerContinuar", engine->btnContinuarVisible);
}

}  // namespace

void RestoreStage() {
    RestoreInventory();
    RestorePopUp(engine->PopUp);
    RestorePopUp(engine->PopUp2);
    RestoreSkipIntro();
    RestoreDialogOptions();
    RestoreTimers();
    if (engine->ScreenTask) ShowScreen(engine->ScreenTask);
    // A screen begins empty.
    Write("mcIngresoCodigo.txtCodigo", engine->TextoIngresoCodigo);
}

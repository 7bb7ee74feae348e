#pragma once

namespace stage {
struct Event;
}

// Pausing and going on, step by step over several passes.

// Served at the head of every pass. True when the game does not play in this pass.
bool ControlBackPressedMobile();
// Takes up the back key of a phone.
void CheckBackPressed();
// Opens and closes the same menu before the game has started.
void ProcessBackPressed();

void PauseGame();
void RestartGame();
// True when a save is due: its pause has been asked for, and the pass ends.
bool CheckAutoSave();
// The program is about to end: pauses and saves, whatever goes on, unless the player has switched
// autosave off. False when the game could not be saved; the menu tells so.
bool SaveBeforeEnd();

void OnSetupGameClick(stage::Event& event);
// The tester's buttons: at once, and without the menu.
void OnPauseGameClick();

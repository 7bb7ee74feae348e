#pragma once

#include <string>

#include "stage/Event.h"

namespace stage {
class Clip;
}

// The pass that runs the game once a frame, and what the player does between passes.

// Brings the root to one of its frames: "BeginGame2" the title, "BeginGame" the game, "Ganaste" the
// end. False when it has no such frame.
bool ShowRootFrame(const std::string& label);
// The root shows the game, not the title or the end.
bool IsOnGameFrame();

void OnEnterFrame();
void OnExitFrame();

void AddMouseListeners();
void RemoveMouseListeners();
// Stops the engine for good: no pass, no press and no key reaches it any more. The message logged
// last goes to the error output as the reason, unless the game simply came to its end.
void RemoveAllListeners(bool gameEnded = false);
// A mistake in the game's data that nothing can go on with: says so and stops the engine.
void Fatal(const std::string& reason);
void SetAllBlocked(bool blocked);
void SetGameFrameRate(double rate);

void SetDialogWindow(stage::Clip* window);
void QuitDialog();

void OnRootMouseDown(stage::Event& event);
void OnKeyDown(stage::Event& event);

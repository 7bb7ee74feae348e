#pragma once

#include "stage/Event.h"

// The pass that runs the game once a frame, and what the player does between passes.

struct LoopState {
    // A new frame has begun and waits for its pass.
    bool CanProcessExitFrame = false;
    bool JustProcessMiniGames = false;
};

void OnEnterFrame();
void OnExitFrame();

void AddMouseListeners();
void OnRootMouseDown(stage::Event& event);
void OnKeyDown(stage::Event& event);

#pragma once

#include "stage/Geometry.h"

// The buttons of a test build. In any other build they are hidden.

void InitTesterButtons();
bool IsOnTesterButton(stage::Point onStage);
// After a pause: the frame rate that was chosen, and the button that fits the state.
void SyncTestButtons();

// Shows what is hidden in play: the black ground and the curtain go.
void SetDebugMode(bool on);
// Takes the drawing of the walk grid away.
void HideMap();

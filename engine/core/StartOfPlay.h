#pragma once

namespace stage {
class Clip;
}

// From the loaded world to the first frame of play.

// One step: a walk grid, or the stored game. False once there is nothing left to do.
bool PrepareWalkGrids();
void StartPlaying();
// A button that lets the player begin by hand; hidden unless the game shows it.
void SetStartButton(stage::Clip* button);

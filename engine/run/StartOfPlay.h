#pragma once

// From the loaded world to the first frame of play.

// One step: a walk grid, or the stored game. False once there is nothing left to do.
bool PrepareWalkGrids();
void StartPlaying();

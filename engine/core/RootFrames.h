#pragma once

#include <string>

// The frames of the root, which are the pages of the program, and how fast they pass.

// Until play starts the stage runs as fast as it can.
constexpr double kLoadingFrameRate = 250;

// Brings the root to one of its frames: "BeginGame2" the title, "BeginGame" the game, "Ganaste" the
// end. False when it has no such frame.
bool ShowRootFrame(const std::string& label);
// The root shows the game, not the title or the end.
bool IsOnGameFrame();
// A part of the root is there and visible.
bool IsShown(const char* part);

void SetGameFrameRate(double rate);

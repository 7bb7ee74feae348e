#pragma once

#include "stage/Window.h"

// Reads all clips, and shows the player how far it is. False when the window was closed meanwhile.
bool LoadClips(stage::Library& clips, stage::Window& window, stage::SoundPlayer& sounds,
               stage::TextStore& store);

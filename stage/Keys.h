#pragma once

#include <SDL_keycode.h>

namespace stage {

// The stage's code for a key of the keyboard, 0 for keys without one.
int KeyCode(SDL_Keycode key);

}  // namespace stage

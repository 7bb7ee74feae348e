/*
 * Turns SDL key codes into the stage's numbers: by arithmetic where the codes run in a row, by a
 * search through a table for the rest.
 */
#include "stage/Keys.h"

#include <algorithm>
#include <iterator>

#include "stage/Stage.h"

namespace stage {
namespace {

struct Pair {
    SDL_Keycode Key;
    int Code;
};

// Left and right keys share a code, and the back key counts as Escape.
constexpr Pair kKeys[] = {
    {SDLK_BACKSPACE, key::kBackspace},
    {SDLK_TAB, key::kTab},
    {SDLK_RETURN, key::kEnter},
    {SDLK_KP_ENTER, key::kEnter},
    {SDLK_LSHIFT, key::kShift},
    {SDLK_RSHIFT, key::kShift},
    {SDLK_LCTRL, key::kControl},
    {SDLK_RCTRL, key::kControl},
    {SDLK_ESCAPE, key::kEscape},
    {SDLK_AC_BACK, key::kEscape},
    {SDLK_SPACE, key::kSpace},
    {SDLK_LEFT, key::kLeft},
    {SDLK_UP, key::kUp},
    {SDLK_RIGHT, key::kRight},
    {SDLK_DOWN, key::kDown},
    {SDLK_DELETE, key::kDelete},
};

}  // namespace

int KeyCode(SDL_Keycode key) {
    // SDL names letter keys by their small letters, the stage by the capitals: 'c', 99, gives 67.
    if (key >= 'a' && key <= 'z') return key - 'a' + 'A';
    if (key >= '0' && key <= '9') return key;
    if (key >= SDLK_F1 && key <= SDLK_F12) return int(key - SDLK_F1) + key::kF1;
    auto found = std::find_if(std::begin(kKeys), std::end(kKeys),
                              [key](const Pair& pair) { return pair.Key == key; });
    return found == std::end(kKeys) ? 0 : found->Code;
}

}  // namespace stage

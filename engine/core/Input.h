#pragma once

#include "engine/core/DoubleClick.h"
#include "engine/core/InputLocks.h"

struct objItem;

struct InputState {
    // What the player may do at present.
    InputLocks Locks;
    // Each character has input locks of its own.
    bool MouseStateCharacterMode = false;
    // Presses start nothing, because a main flow runs.
    bool MouseBlocked = false;
    // Neither captions nor presses on boxes.
    bool MouseDisabled = false;
    // Finger or pen: choosing a thing and using it are two presses.
    bool TouchMode = true;
    // Where the root's pointer was at the last click or press in the room.
    double ReleaseXMouse = 0;
    double ReleaseYMouse = 0;
    // The last press, also on a screen.
    PressRecord LastPress;
    // The character that the pointer is over.
    objItem* OverCharacterItem = nullptr;
};

// While blocked, presses in the room start nothing.
void BlockMouse();
void UnblockMouse();
// Floor, things, bar and captions at once.
void SetInputBlocked(bool blocked);
// No captions show while the pointer can do nothing at all.
bool IsPointerLocked();

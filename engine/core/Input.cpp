/*
 * Sets and reads the engine's shared input locks.
 */
#include "engine/core/Input.h"

#include "engine/core/Engine.h"

void BlockMouse() { engine->Input->MouseBlocked = true; }

void UnblockMouse() { engine->Input->MouseBlocked = false; }

// Overwrites all four flags, so locks set earlier are lost on unblocking; the drag locks and the
// name lists stay as they are.
void SetInputBlocked(bool blocked) {
    InputState& input = *engine->Input;
    input.MouseDisabled = blocked;
    input.Locks.MenuSceneBlocked = blocked;
    input.Locks.InventoryBlocked = blocked;
    input.Locks.WalkBlocked = blocked;
}

bool IsPointerLocked() {
    const InputState& input = *engine->Input;
    return input.MouseDisabled && input.Locks.MenuSceneBlocked && input.Locks.WalkBlocked;
}

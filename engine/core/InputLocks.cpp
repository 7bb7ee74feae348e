/*
 * Builds a fresh lock set with five equal flags; the name lists start empty.
 */
#include "engine/core/InputLocks.h"

InputLocks AllBlocked(bool blocked) {
    return {.WalkBlocked = blocked,
            .MenuSceneBlocked = blocked,
            .InventoryBlocked = blocked,
            .SceneDragBlocked = blocked,
            .InventoryDragBlocked = blocked};
}

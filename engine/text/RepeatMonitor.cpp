/*
 * Counts the tries since the last reset and, apart from them, how often the same pair followed
 * itself.
 */
#include "engine/text/RepeatMonitor.h"

#include "engine/items/objItem.h"

namespace {

bool IsSame(const objItem* one, const objItem* other) {
    return one && other && one->ID == other->ID;
}

}  // namespace

void RepeatMonitor::Process(objItem* dragged, objItem* target, bool counted) {
    if (counted) {
        bool isRepeated = IsSame(dragged, LastDragged) && IsSame(target, LastTarget);
        // The same pair three times gives 0, 1, 2; a missing partner never counts as the same.
        RepeatCount = isRepeated ? RepeatCount + 1 : 0;
        AttemptCount++;
    } else {
        Reset();
    }
    LastDragged = dragged;
    LastTarget = target;
}

void RepeatMonitor::Reset() {
    AttemptCount = 0;
    RepeatCount = 0;
}

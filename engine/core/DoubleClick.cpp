#include "engine/core/DoubleClick.h"

#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "stage/Stage.h"

namespace {

// A third of a second. Whoever presses later has seen what is there.
constexpr int kMostFrames = 8;
// Fingers do not come down twice on the same spot.
constexpr double kMostDistance = 20;

}  // namespace

void RememberPress(const objScene* room) {
    engine->Input->LastPress = {engine->Stage->Pointer(), room, engine->NewVersion};
}

bool IsSecondPress() {
    const PressRecord& last = engine->Input->LastPress;
    stage::Point now = engine->Stage->Pointer();
    return last.Room != engine->curScene && engine->NewVersion - last.Frame <= kMostFrames &&
           std::hypot(now.X - last.At.X, now.Y - last.At.Y) <= kMostDistance;
}

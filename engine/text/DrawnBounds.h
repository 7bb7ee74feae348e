#pragma once

#include "stage/Geometry.h"

namespace stage {
class Clip;
}

// The box around what a clip really shows, in the space that the clip stands in. Hidden parts and
// empty margins do not count, which costs painting the clip. Empty for a clip that shows nothing.
stage::Rect DrawnBounds(const stage::Clip* clip);

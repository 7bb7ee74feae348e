#pragma once

namespace stage {
class Clip;
}

// Sets a text that should stand on one line smaller until it is no wider than `width`, but never
// too small to read.
void FitText(stage::Clip* text, double size, double width);

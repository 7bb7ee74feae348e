#pragma once

#include <cairo.h>

#include "stage/Drawing.h"
#include "stage/Text.h"

// Draws onto a Cairo context in the context's present units.
namespace stage {

void Transform(cairo_t* to, const Matrix& at);
void DrawShapes(cairo_t* to, const Drawing& drawing);
// All that it covers in opaque black, whatever its paints.
void DrawSilhouette(cairo_t* to, const Drawing& drawing);
void DrawLetters(cairo_t* to, const TextBox& text);

}  // namespace stage

#pragma once

#include <cairo.h>

#include <memory>
#include <optional>
#include <vector>

#include "stage/Painter.h"

// What a clip shows, from back to front, as a list that can be compared with the last one.
namespace stage {

// A drawing, a text, or other pieces that become pale or are masked together.
struct Piece {
    // The part of the clip that shows it, the same from one painting to the next.
    const void* Source = nullptr;
    // From its own units to pixels.
    Matrix At;
    PixelBox Box;
    std::shared_ptr<const stage::Drawing> Drawing;
    std::optional<TextBox> Text;

    bool IsGroup = false;
    double Alpha = 1;
    std::vector<Piece> Parts;
    // The group is shown only where these are.
    const Clip* MaskedBy = nullptr;
    std::vector<Piece> Mask;

    // Unchanged since the last painting: its pixels are worth keeping.
    bool IsStill = false;
    std::shared_ptr<cairo_surface_t> Kept;
};

// Boxes that do not overlap.
struct Areas {
    std::vector<PixelBox> Boxes;

    void Add(PixelBox box);
};

// `at` leads from the space that the clip stands in to pixels.
std::vector<Piece> FindPieces(const Clip& clip, const Matrix& at, const PixelBox& picture);

// Adds the areas in which two lists differ, and hands the kept pixels on.
void Compare(std::vector<Piece>& before, std::vector<Piece>& now, Areas& changed);

}  // namespace stage

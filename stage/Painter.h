#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <vector>

#include "stage/Clip.h"

namespace stage {

// An area of whole pixels.
struct PixelBox {
    int Left = 0;
    int Top = 0;
    int Right = 0;
    int Bottom = 0;

    int Width() const { return Right - Left; }
    int Height() const { return Bottom - Top; }
    long Size() const { return long(Width()) * Height(); }
    bool IsEmpty() const { return Right <= Left || Bottom <= Top; }
    bool Overlaps(const PixelBox& other) const;
    PixelBox Joined(const PixelBox& other) const;
    PixelBox Within(const PixelBox& other) const;
};

// 32-bit pixels from the upper left: alpha, red, green, blue; the colours are multiplied by alpha.
struct Picture {
    int Width = 0;
    int Height = 0;
    std::vector<uint32_t> Pixels;
    // What the last painting changed.
    std::vector<PixelBox> Changed;

    uint32_t At(int x, int y) const { return Pixels[size_t(y) * Width + x]; }
};

bool WritePng(const Picture& picture, const std::filesystem::path& file);

// Paints a clip and all that it shows, again and again. What stands still is kept as pixels, and
// only the areas where something changed are painted anew.
class Painter {
public:
    Painter();
    ~Painter();

    // `view` is the area to show, in the space that the clip stands in (for the root: the stage).
    // `scale` is the number of pixels for a unit.
    const Picture& Paint(const Clip& clip, const Rect& view, double scale);

private:
    struct Canvas;
    std::unique_ptr<Canvas> _canvas;
};

}  // namespace stage

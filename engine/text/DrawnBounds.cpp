/*
 * Paints the clip at scale 1 and scans the pixels for the outermost ones that are not zero.
 */
#include "engine/text/DrawnBounds.h"

#include <algorithm>

#include "stage/Painter.h"

stage::Rect DrawnBounds(const stage::Clip* clip) {
    stage::Rect view = clip->Bounds(clip->Parent());
    if (view.IsEmpty()) return view;
    stage::Painter painter;
    const stage::Picture& picture = painter.Paint(*clip, view, 1);

    int left = picture.Width, top = picture.Height, right = 0, bottom = 0;
    for (int y = 0; y < picture.Height; y++) {
        for (int x = 0; x < picture.Width; x++) {
            if (picture.At(x, y) == 0) continue;
            left = std::min(left, x);
            top = std::min(top, y);
            // The right and bottom edges are exclusive: columns 3 to 7 give 3 and 8, a width of 5.
            // A right edge of 0 therefore means no pixel was found.
            right = std::max(right, x + 1);
            bottom = std::max(bottom, y + 1);
        }
    }
    if (right == 0) return {};
    return {view.X + left, view.Y + top, double(right - left), double(bottom - top)};
}

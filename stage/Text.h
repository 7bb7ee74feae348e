#pragma once

#include <string>

#include "stage/Drawing.h"

namespace stage {

enum class TextAlign { Left, Centre, Right };

// A text as a clip shows it: its upper left corner lies on the clip's origin.
struct TextBox {
    std::string Text;
    double Size = 15;
    stage::Color Color;
    double Width = 100;
    // Broken at Width, or one line that may run on beyond it.
    bool Wraps = true;
    bool Bold = false;
    TextAlign Align = TextAlign::Left;
    // A broken text that needs more lines than this is set smaller, as long as it can be read; 0
    // lets it have as many as it needs.
    int Lines = 0;
    // From baseline to baseline; 0 leaves it to the font.
    double LineHeight = 0;
    // A dark outline around the letters, as wide as this on each side; 0 is none.
    double Halo = 0;
    stage::Color HaloColor;

    bool operator==(const TextBox&) const = default;
};

struct TextSize {
    double Width = 0;
    double Height = 0;
    int Lines = 0;
    // From the top to the foot of the first line's letters.
    double Baseline = 0;
};

// Whether the letters of the game are installed.
bool HasFont();
// The size of the letters as they will be drawn, the same with and without a window.
TextSize MeasureText(const TextBox& text);
// The text's own box; a line that is longer than it grows out of it on the side that is not
// aligned.
Rect TextBounds(const TextBox& text, const TextSize& letters);

}  // namespace stage

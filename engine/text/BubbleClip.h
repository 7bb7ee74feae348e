#pragma once

#include "engine/text/Bubble.h"
#include "stage/Geometry.h"
#include "stage/Text.h"

// How large a bubble is around its text, in the clip's own units.
stage::Rect BubbleBox(const BubbleLook& look);
// Shows the bubble as the look says: one line with a halo, or a text in a box.
void DrawBubble(stage::Clip* bubble, const BubbleLook& look);

// The smallest width from the text's own on at which it is `ratio` times as wide as it is high.
double FittingWidth(stage::TextBox text, double ratio);
// The smallest width at which it needs no more lines: none of them is left with a single word, and
// no word is broken.
double EvenWidth(stage::TextBox text);

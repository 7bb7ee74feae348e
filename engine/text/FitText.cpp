/*
 * Lowers the font size by one until the text fits or 14 is reached.
 */
#include "engine/text/FitText.h"

#include "stage/Clip.h"

void FitText(stage::Clip* text, double size, double width) {
    constexpr double kSmallest = 14;
    text->Text->Size = size;
    while (text->TextSize().Width > width && text->Text->Size > kSmallest) text->Text->Size -= 1;
}

#include "engine/text/BubbleClip.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "stage/Stage.h"

using stage::Color;
using stage::Rect;

namespace {

// Between the text and the edge of the bubble.
constexpr double kMargin = 10;
constexpr double kCorner = 20;
constexpr double kHalo = 2.5;
constexpr unsigned kPaleYellow = 0xFFFFCC;
constexpr unsigned kWhite = 0xFFFFFF;
constexpr unsigned kBlack = 0x000000;

// The first whole step from `narrow` on at which the text fits; it fits at `wide`.
double SmallestWidth(double narrow, double wide, const std::function<bool(double)>& fits) {
    narrow--;
    while (wide - narrow > 1) {
        double middle = std::floor((narrow + wide) / 2);
        (fits(middle) ? wide : narrow) = middle;
    }
    return wide;
}

double WidestWord(stage::TextBox text) {
    std::ranges::replace(text.Text, ' ', '\n');
    text.Wraps = false;
    return std::ceil(stage::MeasureText(text).Width);
}

}  // namespace

Rect BubbleBox(const BubbleLook& look) {
    double width = look.Width + 2 * kMargin;
    double height = look.Height + 2 * kMargin;
    if (look.SingleLine) return {0, 0, width, height};
    if (!look.Rounded) return {-3, -5, width, height};
    // Round corners need some room at the sides.
    return {-2, -2.4, width + 4, (height + 4) * 0.95};
}

void DrawBubble(stage::Clip* bubble, const BubbleLook& look) {
    Rect box = BubbleBox(look);
    bubble->ClearDrawing();
    if (!look.SingleLine) {
        stage::Shape shape;
        shape.Outline = stage::RectPath(box, look.Rounded ? kCorner : 0);
        shape.Fill = stage::Paint::Solid(Color::FromRgb(look.Style == "A" ? kPaleYellow : kWhite));
        shape.Line = stage::Paint::Solid(Color::FromRgb(kBlack));
        shape.LineWidth = 2;
        bubble->Draw(shape);
    }

    if (stage::Clip* field = bubble->Child("txtPopUp")) {
        stage::TextBox& text = *field->Text;
        text.Text = look.Text;
        text.Size = look.FontSize;
        text.Width = look.Width;
        text.Wraps = !look.SingleLine;
        text.Bold = look.SingleLine;
        text.Color = Color::FromRgb(look.SingleLine ? kWhite : kBlack);
        text.Halo = look.SingleLine ? kHalo : 0;
        text.HaloColor = Color::FromRgb(kBlack);
        field->X = box.Centre().X - look.Width / 2;
        field->Y = box.Centre().Y - look.Height / 2;
    }
    bubble->X = look.X;
    bubble->Y = look.Y;
    bubble->Visible = look.Visible;
}

double FittingWidth(stage::TextBox text, double ratio) {
    // Wider texts are never higher, and the stage sets the limit.
    return SmallestWidth(text.Width, stage::kWidth - 4 * kMargin, [&](double width) {
        text.Width = width;
        return width >= ratio * stage::MeasureText(text).Height;
    });
}

double EvenWidth(stage::TextBox text) {
    double word = WidestWord(text);
    text.Width = std::max(text.Width, word);
    double height = stage::MeasureText(text).Height;
    return SmallestWidth(word, text.Width, [&](double width) {
        text.Width = width;
        return stage::MeasureText(text).Height <= height;
    });
}

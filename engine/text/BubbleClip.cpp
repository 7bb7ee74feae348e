/*
 * Draws a bubble from its BubbleLook and searches for the text width that suits it. DrawBubble
 * takes its box from BubbleBox, adds a tail if one is wanted, then centres the text field in that
 * box, so outline and text stay in step. The two width functions share one bisection and measure a
 * copy of the text, so they change nothing on the stage.
 */
#include "engine/text/BubbleClip.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "stage/Stage.h"

using stage::Color;
using stage::Point;
using stage::Rect;

namespace {

// Between the text and the edge of the bubble.
constexpr double kMargin = 10;
constexpr double kCorner = 20;
constexpr double kHalo = 2.5;
// Half of where the tail leaves the bubble, its length, and how far from a head it may end.
constexpr double kTailFoot = 7;
constexpr double kShortestTail = 9;
constexpr double kFromHead = 60;
constexpr unsigned kPaleYellow = 0xFFFFCC;
constexpr unsigned kWhite = 0xFFFFFF;
constexpr unsigned kBlack = 0x000000;

// The first whole step from `narrow` on at which the text fits; it fits at `wide`.
double SmallestWidth(double narrow, double wide, const std::function<bool(double)>& fits) {
    // Keeps `narrow` just below the range and `wide` at a width that fits, so the loop closes in
    // on the border between them. From 100 to 104 it starts with 99 and tries 101; if that fits it
    // tries 100, otherwise 102. This needs `fits` to stay true once it has become true.
    narrow--;
    while (wide - narrow > 1) {
        double middle = std::floor((narrow + wide) / 2);
        (fits(middle) ? wide : narrow) = middle;
    }
    return wide;
}

double WidestWord(stage::TextBox text) {
    // With a line break for each space and no wrapping, the widest line is the widest word.
    std::ranges::replace(text.Text, ' ', '\n');
    text.Wraps = false;
    return std::ceil(stage::MeasureText(text).Width);
}

double Distance(Point from, Point to) { return std::hypot(to.X - from.X, to.Y - from.Y); }

Point Towards(Point from, Point to, double way) {
    // The points must not coincide, or this divides by zero. Going 5 from (0,0) towards (30,40)
    // takes a tenth of the way and gives (3,4).
    double part = way / Distance(from, to);
    return {from.X + (to.X - from.X) * part, from.Y + (to.Y - from.Y) * part};
}

// Where a tail to the head leaves a straight edge.
Point FootOn(Point from, Point to, Point head) {
    double length = Distance(from, to);
    // The dot product over the length is how far along the edge the head lies. For an edge from
    // (0,0) to (100,0) and a head at (130,50) that is 130, clamped to 93 so that both feet stay on
    // the edge. The edge must be at least two feet long.
    double at = (head.X - from.X) * (to.X - from.X) + (head.Y - from.Y) * (to.Y - from.Y);
    return Towards(from, to, std::clamp(at / length, kTailFoot, length - kTailFoot));
}

// Pulls the nearest edge out towards the head.
void AddTail(stage::Path& outline, Point head) {
    stage::Path tail;
    size_t edge = 0;
    double nearest = stage::kWidth + stage::kHeight;
    for (size_t i = 1; i < outline.size(); i++) {
        using Kind = stage::PathStep::Kind;
        Point from = outline[i - 1].End;
        // A closing step runs back to the first point of the outline.
        Point to = outline[outline[i].Type == Kind::Close ? 0 : i].End;
        if (outline[i].Type == Kind::Curve || Distance(from, to) < 2 * kTailFoot) continue;
        Point foot = FootOn(from, to, head);
        double distance = Distance(foot, head);
        if (distance < 1 || distance >= nearest) continue;
        nearest = distance;
        edge = i;
        tail.clear();
        LineTo(tail, Towards(foot, from, kTailFoot));
        // The largest rule wins: a head 20 away gets a tail of 9, one 80 away gets 32, one 200
        // away gets 140.
        double length = std::max({kShortestTail, distance * 0.4, distance - kFromHead});
        LineTo(tail, Towards(foot, head, length));
        LineTo(tail, Towards(foot, to, kTailFoot));
    }
    // The three points go in before the end of the chosen edge, so the outline keeps its
    // direction. If no edge qualified, the tail is empty and nothing changes.
    outline.insert(outline.begin() + long(edge), tail.begin(), tail.end());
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
        // The box is in the bubble's own coordinates, so the head has to be moved there before the
        // two are compared.
        Point head = {look.Head.X - look.X, look.Head.Y - look.Y};
        if (look.HasTail && !box.Contains(head)) AddTail(shape.Outline, head);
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

// The upper limit is returned untested, so a text that never reaches the ratio, or starts out
// wider, gets the limit.
double FittingWidth(stage::TextBox text, double ratio) {
    // Wider texts are never higher, and the stage sets the limit.
    return SmallestWidth(text.Width, stage::kWidth - 4 * kMargin, [&](double width) {
        text.Width = width;
        return width >= ratio * stage::MeasureText(text).Height;
    });
}

double EvenWidth(stage::TextBox text) {
    double word = WidestWord(text);
    // A word wider than the text would otherwise turn the search range upside down. The height is
    // then taken at this width, which is why the upper end is known to fit.
    text.Width = std::max(text.Width, word);
    double height = stage::MeasureText(text).Height;
    return SmallestWidth(word, text.Width, [&](double width) {
        text.Width = width;
        return stage::MeasureText(text).Height <= height;
    });
}

/*
 * Works out the position of a bubble from boxes and words alone. PlaceBubble begins with a box on
 * or above the anchor, lets at most one of three adjusting steps move it away from the speaker,
 * then applies the inventory row and the offset. Y grows downwards, and the result is limited to
 * the stage at the end, whatever the steps before have done.
 */
#include "engine/text/PopUpPlacement.h"

#include <algorithm>

#include "stage/Stage.h"

using stage::Rect;

namespace {

constexpr double kEdge = 10;
constexpr double kGap = 20;
// Kept free around a speaker's drawing.
constexpr double kGuardSide = 25;
constexpr double kGuardTop = 10;

// Each word sets one coordinate, and an unknown word leaves that coordinate where the bubble was
// last. With "CENTER", an anchor from 100 to 160 and a bubble 100 wide give X 80.
Rect OnAnchor(const PopUpPlacement& its) {
    Rect box = its.Bubble;
    const Rect& anchor = its.Anchor;
    if (its.Vertical == "BOTTOM") box.Y = anchor.Bottom() - box.Height + 1.1;
    if (its.Vertical == "TOP") box.Y = anchor.Y + 1.1;
    if (its.Vertical == "MID") box.Y = anchor.Centre().Y - box.Height / 2;
    if (its.Horizontal == "CENTER") box.X = anchor.Centre().X - box.Width / 2;
    if (its.Horizontal == "LEFT") box.X = anchor.X;
    if (its.Horizontal == "RIGHT") box.X = anchor.Right() - box.Width;
    return ClampedToStage(box);
}

Rect AboveAnchor(const PopUpPlacement& its) {
    Rect box = its.Bubble;
    bool isCaption = its.Source == "DRAG" || its.Source == "INV";
    box.X = its.Anchor.Centre().X - box.Width / 2;
    // Captions reach 10 into the anchor and other texts stay 10 above it: for an anchor at 200 and
    // a height of 40, Y is 170 or 150.
    box.Y = its.Anchor.Y - box.Height + (isCaption ? 10 : -10);
    return ClampedToStage(box);
}

// A line of a conversation. Two who look at each other have their bubbles behind their backs.
Rect BesideTalker(const PopUpPlacement& its, Rect box) {
    const Rect& anchor = its.Anchor;
    bool isPlayer = its.Style == "A";
    if (its.Side != "AUTO") {
        // A given side moves the box by two thirds of its width, so 90 wide moves 60. Any word but
        // "RIGHT" and "AUTO" means left.
        box.X += its.Side == "RIGHT" ? box.Width / 1.5 : -box.Width / 1.5;
        box.Y += 40;
        return ClampedToStage(box);
    }
    if (its.Facing == "RIGHT" || its.Facing == "LEFT") {
        // Half of both widths brings a centred box just past the anchor: 120 and 80 give 100. A
        // box that does not overlap moves only 48.
        double distance = anchor.Overlaps(box) ? box.Width / 2 + anchor.Width / 2 : box.Width / 2.5;
        // Facing is that of the controlled character. If it looks right, its own bubble goes left
        // and the other's goes right; if it looks left, both are swapped.
        bool goesLeft = isPlayer == (its.Facing == "RIGHT");
        box.X += goesLeft ? -distance : distance;
        return ClampedToStage(box);
    }
    std::string who = isPlayer ? "CHAR" : "OTHER";
    bool left = its.FrontPlacement == who + "_LEFT";
    bool right = its.FrontPlacement == who + "_RIGHT";
    if (!left && !right) return box;
    box.X = left ? anchor.X - box.Width - kGap : anchor.Right() + kGap;
    box.Y = anchor.Centre().Y - box.Height / 2;
    return ClampedToStage(box);
}

Rect BesidePanelSpeaker(const PopUpPlacement& its, Rect box) {
    const Rect& anchor = its.Anchor;
    if (its.Side != "AUTO") {
        box.X = its.Side == "RIGHT" ? anchor.Right() + kGap : anchor.X - box.Width - kGap;
        box.Y += 40;
        return ClampedToStage(box);
    }
    // A box that ends above the speaker hides nothing and can stay.
    if (box.Bottom() <= anchor.Y) return box;

    bool right;
    // The controlled character gets the bubble behind its back. When it looks neither way, and for
    // other speakers, the half of the stage with more room decides.
    if (its.Style == "A" && its.SpeaksForItself) {
        right = its.Facing == "LEFT" ||
                (its.Facing != "RIGHT" && anchor.Centre().X < stage::kWidth / 2);
    } else {
        right = anchor.X < stage::kWidth / 2;
    }
    box.X = right ? anchor.Right() : anchor.X - box.Width;
    return ClampedToStage(box);
}

// How much of the speaker's width the bubble hides.
double CoveredWidth(const Rect& box, const Rect& speaker, const Rect& guard) {
    // The guard decides which case holds, but the width is measured on the speaker itself: for a
    // speaker from 100 to 200, a box beginning at 150 covers 50.
    if (box.X > guard.X && box.X < guard.Right()) return speaker.Right() - box.X;
    if (box.Right() > guard.X && box.Right() < guard.Right()) return box.Right() - speaker.X;
    if (box.X <= guard.X && box.Right() >= guard.Right()) return speaker.Width;
    return box.Width;
}

// Takes the shorter way out, up or sideways. If there is no room above, the box stops at the top
// edge and is moved sideways as well.
Rect OffSpeaker(const PopUpPlacement& its, Rect box) {
    const Rect& speaker = *its.Speaker;
    Rect guard{speaker.X - kGuardSide, speaker.Y - kGuardTop, speaker.Width + 2 * kGuardSide,
               speaker.Height + kGuardTop};
    if (!box.Overlaps(guard)) return box;

    double reach = box.Bottom() - speaker.Y;
    if (reach <= CoveredWidth(box, speaker, guard)) {
        double above = speaker.Y - box.Height - kGuardTop;
        box.Y = std::max(kEdge, above);
        if (above >= kEdge) return box;
    }
    // Goes to the side on which the anchor extends beyond the speaker. The limits only push the
    // box away, so one that is already clear keeps its X.
    if (its.Anchor.Right() > speaker.Right()) {
        box.X = std::max(box.X, guard.Right());
    } else {
        box.X = std::min(box.X, guard.X - box.Width);
    }
    return box;
}

}  // namespace

Rect ClampedToStage(Rect box) {
    if (box.Right() > stage::kWidth) box.X = stage::kWidth - box.Width - kEdge;
    box.X = std::max(box.X, kEdge);
    box.Y = std::max(box.Y, kEdge);
    // Checked after the top, so a box too high for the stage keeps its lower end in sight.
    if (box.Bottom() > stage::kHeight) box.Y = stage::kHeight - box.Height - kEdge;
    return box;
}

Rect PlaceBubble(const PopUpPlacement& its) {
    Rect box = its.Centred ? OnAnchor(its) : AboveAnchor(its);
    if (its.Adjusted && its.Centred && its.Speaker) box = OffSpeaker(its, box);
    if (its.Adjusted && !its.Centred && its.Source == "TALK") box = BesideTalker(its, box);
    if (its.Adjusted && !its.Centred && its.Source == "PANEL") box = BesidePanelSpeaker(its, box);
    // Replaces the height found so far: an anchor at 400 gives 365 for "UP" and 375 for "DOWN".
    if (its.BoxRow == "UP") box.Y = its.Anchor.Y - 35;
    if (its.BoxRow == "DOWN") box.Y = its.Anchor.Y - 25;
    box.X += its.Offset.X;
    box.Y += its.Offset.Y;
    return ClampedToStage(box);
}

/*
 * Checks where speech bubbles and menus land on the stage. A table of placements goes through
 * PlaceBubble one by one, and the corner that comes back is compared with the one in the table.
 * The other tests cover the size of a bubble around its text and the limits that keep a menu near
 * the stage.
 */
#include "engine/text/PopUpPlacement.h"

#include <gtest/gtest.h>

#include "engine/text/BubbleClip.h"
#include "engine/text/Menus.h"

using stage::Rect;

namespace {

struct Case {
    const char* Name;
    PopUpPlacement Given;
    double X;
    double Y;
};

// A bubble of 200 x 60; speakers are 40 x 100.
const Rect kBubble{0, 0, 200, 60};
const Rect kMiddle{380, 300, 40, 100};
const Rect kLeft{100, 300, 40, 100};

// Over kMiddle the centre is 400, so a bubble 200 wide starts at 400 - 100 = 300. Spoken lines end
// 10 above the speaker (300 - 60 - 10 = 230), while a DRAG caption reaches 10 into the thing
// (250). TooWide would start at -50 and is held at 10. TooHigh ends at -110 + 700 = 590, so the
// lower limit wins over the upper one. PanelGoesBeside would need a Y of 40 - 60 - 10 = -30 and
// moves to the right edge, 140.
const Case kCases[] = {
    {"CaptionAboveThing", {.Source = "DRAG", .Bubble = kBubble, .Anchor = kMiddle}, 300, 250},
    {"LineAboveSpeaker", {.Source = "TALK", .Bubble = kBubble, .Anchor = kMiddle}, 300, 230},
    {"UpperBoxes",
     {.Source = "INV", .Bubble = kBubble, .Anchor = {300, 500, 40, 40}, .BoxRow = "UP"},
     220,
     465},
    {"LowerBoxes",
     {.Source = "INV", .Bubble = kBubble, .Anchor = {300, 500, 40, 40}, .BoxRow = "DOWN"},
     220,
     475},
    {"OnPanel",
     {.Source = "PANEL", .Bubble = kBubble, .Anchor = {100, 100, 300, 80}, .Centred = true},
     150,
     121.1},
    {"TopRightOfPanel",
     {.Source = "PANEL",
      .Bubble = kBubble,
      .Anchor = {100, 100, 300, 80},
      .Centred = true,
      .Vertical = "TOP",
      .Horizontal = "RIGHT"},
     200,
     101.1},
    {"TooWide", {.Source = "PANEL", .Bubble = {0, 0, 900, 60}, .Anchor = kMiddle}, 10, 230},
    {"TooHigh", {.Source = "PANEL", .Bubble = {0, 0, 200, 700}, .Anchor = kMiddle}, 300, -110},
    {"PlayerLookingRightSpeaksAtItsLeft",
     {.Source = "TALK",
      .Style = "A",
      .Bubble = kBubble,
      .Anchor = kMiddle,
      .Adjusted = true,
      .Facing = "RIGHT"},
     220,
     230},
    {"OthersThenSpeakAtTheirRight",
     {.Source = "TALK", .Bubble = kBubble, .Anchor = kMiddle, .Adjusted = true, .Facing = "RIGHT"},
     380,
     230},
    {"FrontPlacement",
     {.Source = "TALK",
      .Style = "A",
      .Bubble = kBubble,
      .Anchor = kMiddle,
      .Adjusted = true,
      .Facing = "FRONT",
      .FrontPlacement = "CHAR_LEFT"},
     160,
     320},
    {"PanelStaysAboveWhenThereIsRoom",
     {.Source = "PANEL", .Bubble = kBubble, .Anchor = kLeft, .Adjusted = true},
     20,
     230},
    {"PanelGoesBesideWhenThereIsNone",
     {.Source = "PANEL", .Bubble = kBubble, .Anchor = {100, 40, 40, 100}, .Adjusted = true},
     140,
     10},
    // The panel lies over the head: the bubble rises above the drawing.
    {"RisesOffTheSpeaker",
     {.Source = "TALK",
      .Bubble = kBubble,
      .Anchor = {300, 280, 200, 40},
      .Speaker = kMiddle,
      .Centred = true,
      .Adjusted = true},
     300,
     230},
    // It would have to rise too far, so it gives way to the side on which the panel reaches out.
    {"StepsAsideOfTheSpeaker",
     {.Source = "TALK",
      .Bubble = kBubble,
      .Anchor = {300, 340, 200, 60},
      .Speaker = kMiddle,
      .Centred = true,
      .Adjusted = true},
     445,
     341.1},
    {"Offset",
     {.Source = "PANEL", .Bubble = kBubble, .Anchor = kMiddle, .Offset = {-15, 7}},
     285,
     237},
};

TEST(PopUpPlacement, Cases) {
    for (const Case& its : kCases) {
        Rect placed = PlaceBubble(its.Given);
        EXPECT_NEAR(placed.X, its.X, 0.001) << its.Name;
        EXPECT_NEAR(placed.Y, its.Y, 0.001) << its.Name;
    }
}

TEST(PopUpPlacement, BoxesAroundTexts) {
    BubbleLook look{.Width = 100, .Height = 20, .Rounded = true};
    Rect round = BubbleBox(look);
    // Rounded adds 24 to the width and 21.8 to the height of the text; without it the width grows
    // by 20.
    EXPECT_DOUBLE_EQ(round.Width, 124);
    EXPECT_DOUBLE_EQ(round.Height, 41.8);
    look.Rounded = false;
    EXPECT_DOUBLE_EQ(BubbleBox(look).Width, 120);
}

TEST(PopUpPlacement, NarrowBubblesKeepTheirWordsWhole) {
    // Measured without wrapping, the longest word sets the least width, whatever width the text
    // asks for.
    stage::TextBox word{.Text = "Derrotamos", .Wraps = false};
    for (double width : {60, 140}) {
        stage::TextBox text{.Text = "Derrotamos a Bendy", .Width = width};
        EXPECT_GE(EvenWidth(text), stage::MeasureText(word).Width);
    }
}

TEST(MenuPlacement, KeepsMenusOnStage) {
    struct MenuCase {
        Rect Box;
        double X, Y;
    };
    // 750 + 100 passes the right limit of 795, so X becomes 695, and 580 + 90 passes 595, so Y
    // becomes 505. The left limit is 5, but a top of -20 stays.
    for (const MenuCase& its :
         {MenuCase{{750, 580, 100, 90}, 695, 505}, {{2, -20, 100, 90}, 5, -20}}) {
        Rect placed = MenuInvOnStage(its.Box);
        EXPECT_EQ(placed.X, its.X);
        EXPECT_EQ(placed.Y, its.Y);
    }
    // Here the limits are 805 on the right, 590 below, -5 on the left and 10 at the top, so a top
    // of -20 does move.
    for (const MenuCase& its :
         {MenuCase{{750, 580, 100, 90}, 705, 500}, {{-20, -20, 100, 90}, -5, 10}}) {
        Rect placed = MenuSceneOnStage(its.Box);
        EXPECT_EQ(placed.X, its.X);
        EXPECT_EQ(placed.Y, its.Y);
    }
}

}  // namespace

/*
 * Checks the sizes, boxes and hit tests of clips, and the measuring of texts. The clips are simple
 * shapes with known measures, scaled, turned or hidden on a test stage, so the expected numbers
 * can be worked out by hand. Nothing is painted: sizes have to be right as soon as a property
 * changes.
 */
#include <gtest/gtest.h>

#include "tests/stage/TestStage.h"

namespace stage {
namespace {

// 40 x 20 around its origin.
Clip& ShowPlate(TestStage& test, double x, double y) {
    test.Classes.Make("plate").Layers = {DrawingLayer(Filled(EllipsePath({0, 0}, 20, 10)))};
    return test.Show("plate", x, y);
}

// The width is set by way of the scale, whose sign says which way the clip faces. A width of 0
// must not lose that sign: 80 over the plain 40 gives -2 here, not 2.
TEST(Bounds, SizesKeepTheFacingAndComeBackFromNothing) {
    TestStage test;
    Clip& plate = ShowPlate(test, 100, 100);
    plate.ScaleX = -1;
    EXPECT_NEAR(plate.Width(), 40, 0.01);
    plate.SetWidth(0);
    EXPECT_EQ(plate.Width(), 0);
    EXPECT_FALSE(plate.ShapeHolds({100, 100}));
    plate.SetWidth(80);
    EXPECT_NEAR(plate.Width(), 80, 0.01);
    EXPECT_NEAR(plate.ScaleX, -2, 0.01);

    // No scale can give width to a clip without content, so the scale stays at 1.
    Clip* empty = test.Stage.MakeEmpty("empty");
    empty->SetWidth(50);
    EXPECT_EQ(empty->ScaleX, 1);
    EXPECT_EQ(empty->Width(), 0);
}

TEST(Bounds, CountHiddenPartsAndLinesUnlessLeftOut) {
    TestStage test;
    Clip* frame = test.Stage.MakeEmpty("frame");
    Shape line = Filled(RectPath({0, 0, 100, 50}));
    line.Line = Paint::Solid({});
    // Half of the line lies outside the outline, 2 on each side, which makes the frame 104 wide.
    line.LineWidth = 4;
    frame->Draw(line);
    frame->Visible = false;
    Clip* outer = test.Stage.MakeEmpty("outer");
    outer->Add(frame);
    test.Stage.Root().Add(outer);
    outer->X = 10;
    outer->ScaleX = 3;
    // 104 times 3 with the line, 100 times 3 without it. The left edge is at 10 - 3 * 2 = 4 on the
    // root.
    EXPECT_DOUBLE_EQ(outer->Width(), 312);
    EXPECT_DOUBLE_EQ(outer->Bounds(nullptr, false).Width, 300);
    EXPECT_DOUBLE_EQ(frame->Bounds(&test.Stage.Root()).X, 4);
    outer->Rotation = 90;
    EXPECT_NEAR(outer->Height(), 312, 0.01);
}

TEST(Bounds, HitsByShapeAndByBox) {
    TestStage test;
    Clip& plate = ShowPlate(test, 100, 100);
    struct {
        Point At;
        bool Shape, Box;
    } cases[] = {
        {{100, 100}, true, true},   {{119, 100}, true, true},   {{118, 92}, false, true},
        {{121, 100}, false, false}, {{100, 111}, false, false},
    };
    for (bool isVisible : {true, false}) {
        plate.Visible = isVisible;
        for (const auto& each : cases) {
            EXPECT_EQ(plate.ShapeHolds(each.At), each.Shape) << each.At.X << " " << each.At.Y;
            EXPECT_EQ(plate.BoxHolds(each.At), each.Box) << each.At.X << " " << each.At.Y;
        }
    }

    // Both are 40 wide, so one ends at 120 where the other begins. Half a unit to the left makes
    // them overlap.
    Clip& other = test.Show("plate", 140, 100);
    other.SetWidth(40);
    plate.SetWidth(40);
    EXPECT_FALSE(plate.BoxMeets(other)) << "a common edge is no overlap";
    other.X -= 0.5;
    EXPECT_TRUE(plate.BoxMeets(other));
}

TEST(Text, IsMeasuredAtOnceAndInTheFontOfTheGame) {
    TestStage test;
    Clip* text = test.Stage.MakeText("txt", {.Text = "Größer, привет", .Size = 20, .Wraps = false});
    // The width of these letters in Andika; any other font is off by several units.
    EXPECT_NEAR(text->TextSize().Width, 143.9, 0.3);
    EXPECT_EQ(text->TextSize().Lines, 1);
    text->Text->Wraps = true;
    text->Text->LineHeight = 25;
    // Almost 144 units do not fit into a width of 100, so the text breaks into two lines of 25
    // each.
    EXPECT_EQ(text->TextSize().Lines, 2);
    EXPECT_DOUBLE_EQ(text->Height(), 50);
    EXPECT_DOUBLE_EQ(text->Width(), 100) << "the width that the text was given";
}

}  // namespace
}  // namespace stage

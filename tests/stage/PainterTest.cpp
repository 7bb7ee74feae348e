/*
 * Paints small stages into pictures and compares single pixels. A painter keeps its last picture
 * between calls and reports the areas it painted anew, so the tests change a clip, paint again
 * with the same painter and look at both the pixels and the reported changes. Positions are chosen
 * around the known edges of the shapes.
 */
#include "stage/Painter.h"

#include <gtest/gtest.h>

#include "tests/stage/TestStage.h"

namespace stage {
namespace {

// Pixels hold alpha in the highest byte, then red, green and blue.
constexpr uint32_t kRed = 0xffff0000;
constexpr uint32_t kGreen = 0xff00ff00;
constexpr uint32_t kNothing = 0;

// A red and a green square, side by side with a gap.
struct Squares : TestStage {
    stage::Painter Painter;
    Clip* Red;
    Clip* Green;

    Squares() {
        Red = AddSquare("red", 0xff0000, 10);
        Green = AddSquare("green", 0x00ff00, 50);
    }

    Clip* AddSquare(const std::string& name, unsigned rgb, double x) {
        Clip* clip = Stage.MakeEmpty(name);
        clip->Draw(Filled(RectPath({0, 0, 30, 30}), rgb));
        clip->X = x;
        clip->Y = 10;
        Stage.Root().Add(clip);
        return clip;
    }

    const Picture& Paint(double scale = 1) {
        return Painter.Paint(Stage.Root(), {0, 0, 100, 50}, scale);
    }
};

TEST(Painter, PaintsAtEveryScaleAndOnlyWhatChanged) {
    Squares test;
    EXPECT_EQ(test.Paint().At(20, 20), kRed);
    EXPECT_EQ(test.Paint().At(45, 20), kNothing);
    // The same stage was painted just before, so there is nothing to do again.
    EXPECT_TRUE(test.Paint().Changed.empty());

    test.Red->X += 4;
    const Picture& moved = test.Paint();
    EXPECT_EQ(moved.At(12, 20), kNothing);
    EXPECT_EQ(moved.At(42, 20), kRed);
    ASSERT_EQ(moved.Changed.size(), 1u);
    // Green begins at 50, so an area that ends before that cannot have touched it.
    EXPECT_LT(moved.Changed[0].Right, 50) << "the other square was left alone";

    const Picture& large = test.Paint(3);
    EXPECT_EQ(large.Width, 300);
    EXPECT_EQ(large.At(85, 60), kRed);
    EXPECT_EQ(large.At(135, 60), kNothing);
    // At scale 3 green ends at 240 and 120, so this is its last pixel in the corner.
    EXPECT_EQ(large.At(239, 119), kGreen);
}

// A hundred steps of a tenth move red by 10 in all. Painting at each step would be wasteful, but
// the steps put off must add up, so that red finally covers 20 to 50.
TEST(Painter, TinyMovesWaitUntilTheyCanBeSeen) {
    Squares test;
    test.Paint();
    int paintings = 0;
    for (int i = 0; i < 100; i++) {
        test.Red->X += 0.1;
        paintings += !test.Paint().Changed.empty();
    }
    EXPECT_LE(paintings, 20);
    EXPECT_EQ(test.Paint().At(18, 20), kNothing);
    EXPECT_EQ(test.Paint().At(48, 20), kRed);
}

TEST(Painter, FollowsTheOrderOfTheClips) {
    Squares test;
    Clip& root = test.Stage.Root();
    // Green now covers 20 to 50, and the point at 30 lies in both squares.
    test.Green->X = 20;
    EXPECT_EQ(test.Paint().At(30, 20), kGreen);
    root.Swap(test.Red, test.Green);
    EXPECT_EQ(test.Paint().At(30, 20), kRed);
    test.Red->Visible = false;
    EXPECT_EQ(test.Paint().At(30, 20), kGreen);
    root.Remove(test.Green);
    EXPECT_EQ(test.Paint().At(30, 20), kNothing);
}

TEST(Painter, MakesClipsPaleAsOnePiece) {
    Squares test;
    Clip* pair = test.Stage.MakeEmpty("pair");
    pair->Add(test.Red);
    pair->Add(test.Green);
    test.Stage.Root().Add(pair);
    test.Green->X = 20;
    pair->Alpha = 0.5;
    // The pair is painted whole and then made half clear. Colours are stored multiplied by their
    // alpha, so full green becomes 0x80 with alpha 0x80. Paling each square by itself would let
    // red through.
    EXPECT_EQ(test.Paint().At(30, 20), 0x80008000) << "no red shines through";
    pair->Alpha = 1;
    EXPECT_EQ(test.Paint().At(30, 20), kGreen);
}

// The mask is a circle with radius 10, hidden itself but still in force. It limits only the clip
// that names it, so green stays whole.
TEST(Painter, ShowsMaskedClipsOnlyInsideAHiddenMask) {
    Squares test;
    Clip* mask = test.Stage.MakeEmpty("mask");
    mask->Draw(Filled(EllipsePath({0, 0}, 10, 10)));
    mask->Visible = false;
    mask->X = 25;
    mask->Y = 25;
    test.Stage.Root().Add(mask);
    test.Red->Mask = mask;
    EXPECT_EQ(test.Paint().At(25, 25), kRed);
    EXPECT_EQ(test.Paint().At(12, 12), kNothing);
    EXPECT_EQ(test.Paint().At(60, 20), kGreen);

    // The circle now reaches from 2 to 22, so the middle of red drops out. Moving the mask alone
    // must repaint the clip behind it.
    mask->X = 12;
    EXPECT_EQ(test.Paint().At(12, 25), kRed);
    EXPECT_EQ(test.Paint().At(25, 25), kNothing);
    test.Red->Mask = nullptr;
    EXPECT_EQ(test.Paint().At(12, 12), kRed);
}

TEST(Painter, WritesTextsAgainWhenTheyChange) {
    TestStage test;
    Clip* text = test.Stage.MakeText("txt", {.Text = "HHH", .Size = 30, .Wraps = false});
    test.Stage.Root().Add(text);
    Painter painter;
    // Counts only fully black pixels, so the soft edges of the letters are left out.
    auto countInk = [&] {
        const Picture& picture = painter.Paint(test.Stage.Root(), {0, 0, 100, 50}, 1);
        return std::count(picture.Pixels.begin(), picture.Pixels.end(), 0xff000000);
    };
    long whole = countInk();
    EXPECT_GT(whole, 100);
    EXPECT_EQ(countInk(), whole);
    text->Text->Text = "H";
    // One H has a third of the ink of three. The tolerance allows for edges that fall differently
    // on the pixels.
    EXPECT_NEAR(countInk(), whole / 3, 20);
}

}  // namespace
}  // namespace stage

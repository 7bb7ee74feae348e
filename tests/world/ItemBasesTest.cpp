/*
 * Checks how the footprints of things are taken out of the grid of walkable cells and given back.
 * Start blocks what the things cover, and BlockItemBase then frees or blocks one of them. Since
 * footprints may share cells, its neighbours are involved too, either restored in the same call or
 * left free until RestoreCheckedBases. The last tests ask about single points and print the grid
 * as text.
 */
#include "engine/world/ItemBases.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "tests/World.h"

namespace {

int Walkable(const objScene* scene) {
    const std::vector<char>& cells = scene->Grid.TerrenoMap.Cells;
    // In Cells a true value stands for a walkable cell, so this falls as more is blocked.
    return int(std::count(cells.begin(), cells.end(), true));
}

struct Bases : testing::Test {
    World w;
    objScene* scene = w.Scene("CUARTO_A");
    int All() const { return scene->Grid.nCols * scene->Grid.nRows; }
    // PointCellWalkable gives true for a blocked cell, hence the negation.
    bool IsFree(double x, double y) { return !scene->PointCellWalkable({x, y}); }
};

TEST_F(Bases, ThingsThatTouchKeepWhatTheyCover) {
    // Footprints of 40 by 10, each overlapping the next one, the last one apart.
    objItem* left = w.Thing("mcUno", 200, 400);
    objItem* middle = w.Thing("mcDos", 230, 400);
    objItem* right = w.Thing("mcTres", 260, 400);
    objItem* apart = w.Thing("mcCuatro", 500, 400);
    w.Start();
    const int before = Walkable(scene);
    EXPECT_LT(before, All());

    // The third argument blocks or frees, and the fourth tells whether neighbours are blocked
    // again in the same call. 185 lies under the left thing alone, 215 under the left and middle
    // ones.
    BlockItemBase(scene, left, false, true);
    EXPECT_FALSE(left->BaseBlocked);
    EXPECT_TRUE(middle->BaseBlocked);
    EXPECT_TRUE(IsFree(185, 415));
    EXPECT_FALSE(IsFree(215, 415)) << "shared with the middle one";
    BlockItemBase(scene, left, true, true);
    EXPECT_EQ(Walkable(scene), before);

    // A walk needs them all out of the way for a moment.
    BlockItemBase(scene, left, false, false);
    EXPECT_TRUE(IsFree(215, 415));
    EXPECT_TRUE(IsFree(270, 415)) << "touches what touches the left one";
    EXPECT_FALSE(IsFree(500, 415));
    // Brings back the neighbours, but not the left thing, which was freed on request.
    RestoreCheckedBases();
    EXPECT_TRUE(middle->BaseBlocked && right->BaseBlocked && apart->BaseBlocked);
    EXPECT_FALSE(IsFree(215, 415));
    EXPECT_TRUE(IsFree(185, 415));
}

TEST_F(Bases, RoomsThatAreNotShownAreRestoredToo) {
    objItem* left = w.Thing("mcUno", 200, 400);
    objItem* right = w.Thing("mcDos", 230, 400);
    w.Scene("CUARTO_B");
    w.Person("mcAna", 400, 400, true);
    w.Start();
    ASSERT_NE(engine->curScene, scene);
    BlockItemBase(scene, left, false, true);
    EXPECT_TRUE(right->BaseBlocked);
    EXPECT_FALSE(IsFree(215, 415));
}

TEST_F(Bases, OnlyTheFloorIsFreed) {
    // Half of the footprint lies behind the floor, which begins at 300.
    objItem* item = w.Thing("mcUno", 200, 285);
    w.Start();
    BlockItemBase(scene, item, false, true);
    EXPECT_EQ(Walkable(scene), All());
    EXPECT_EQ(scene->Grid.TerrenoMap, scene->Grid.TerrenoMapExtra);
}

TEST_F(Bases, AMovedThingIsMeasuredAgainWhenAskedTo) {
    objItem* item = w.Thing("mcUno", 200, 400);
    w.Start();
    const int before = Walkable(scene);
    // By whole cells, so that it covers as many.
    item->mc->X = 200 + 30 * scene->Grid.CellWidth;
    // Without ReScanBase a thing that is blocked already is left as it is, so its old cells stay
    // taken.
    BlockItemBase(scene, item, true, true);
    EXPECT_FALSE(IsFree(200, 415)) << "blocked already";
    item->ReScanBase = true;
    BlockItemBase(scene, item, true, true);
    EXPECT_TRUE(IsFree(200, 415));
    EXPECT_FALSE(IsFree(410, 415));
    EXPECT_EQ(Walkable(scene), before);
}

TEST_F(Bases, BusyAndPassableThingsDoNotBlock) {
    objItem* item = w.Thing("mcUno", 200, 400);
    objItem* arrow = w.Thing("mcFlecha", 400, 400, "FLECHA");
    arrow->AlwaysWalkable = true;
    w.Start();
    EXPECT_TRUE(IsFree(400, 415));
    // Freed first, so that a refusal to block can be seen.
    BlockItemBase(scene, item, false, true);
    for (bool* busy : {&item->mc->Data->IsMoving, &item->mc->Data->IsPlaying}) {
        *busy = true;
        BlockItemBase(scene, item, true, true);
        EXPECT_FALSE(item->BaseBlocked);
        *busy = false;
    }
}

TEST_F(Bases, APointIsWalkableWhenNothingIsThere) {
    w.Thing("mcUno", 200, 400);
    w.Mark(scene->Movie, "mcBlockWalk", {500, 400, 50, 50})->Visible = true;
    w.Mark(scene->Movie, "mcBlockWalk1", {600, 400, 50, 50});
    // There is no mcBlockWalk2, and the search ends at the first missing number, so this zone has
    // no effect.
    w.Mark(scene->Movie, "mcBlockWalk3", {700, 400, 50, 50})->Visible = true;
    w.Start();
    struct Case {
        const char* What;
        stage::Point At;
        bool WithZones;
        bool Walkable;
    };
    for (const Case& c : {
             Case{"free floor", {300, 400}, true, true},
             Case{"no floor", {300, 290}, true, false},
             Case{"a footprint", {200, 415}, true, false},
             Case{"a zone", {520, 420}, true, false},
             Case{"a zone that does not count", {520, 420}, false, true},
             Case{"a hidden zone", {620, 420}, true, true},
             Case{"a zone behind a missing number", {720, 420}, true, true},
         })
        EXPECT_EQ(scene->PointIsWalkable(c.At, c.WithZones, false), c.Walkable) << c.What;
    engine->Game->FastTesting = true;
    // The point that failed above for want of a floor passes under FastTesting.
    EXPECT_TRUE(scene->PointIsWalkable({300, 290}, true));
    engine->Game->FastTesting = false;
}

TEST_F(Bases, TheLogShowsTheGrid) {
    scene->Grid.BoundsTerreno = stage::Rect{0, 300, 20, 9};
    w.Start();
    scene->Grid.TerrenoMap.Set({0, 0}, false);
    // Set takes the row first: {1, 2} is the last cell of the second line. In the text X is a
    // blocked cell and 1 a free one.
    scene->Grid.TerrenoMap.Set({1, 2}, false);
    EXPECT_EQ(scene->MapToText(), "X11\r11X\r");
    // A mark goes in front of the point's cell and lengthens the line: Ø if the cell is blocked, O
    // if it is free.
    EXPECT_EQ(scene->MapToText(stage::Point{1, 301}), "ØX11\r11X\r");
    EXPECT_EQ(scene->MapToText(stage::Point{8, 301}), "XO11\r11X\r");
}

}  // namespace

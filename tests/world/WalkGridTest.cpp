/*
 * Checks the grid that lays walkable cells over a room's floor, and the lists of toggles in which
 * such maps are written. Maps are drawn as rows of 0 and 1 and go through MapOf; GridOf adds a
 * floor at a known place, so that points can be worked out by hand. A grid holds two maps:
 * TerrenoMapExtra is the bare floor, and TerrenoMap is what can be walked on now.
 */
#include "engine/world/WalkGrid.h"

#include <gtest/gtest.h>

namespace {

CellMap MapOf(const std::vector<std::string>& rows) {
    CellMap map;
    map.Resize(int(rows.size()), int(rows[0].size()));
    for (int row = 0; row < map.nRows; row++)
        for (int col = 0; col < map.nCols; col++) map.Set({row, col}, rows[row][col] == '1');
    return map;
}

WalkGrid GridOf(const std::vector<std::string>& floor, const std::vector<std::string>& now) {
    WalkGrid grid;
    // A cell is 7 wide and 5 high. Bounds are one less than the cells cover, and Resize adds that
    // one again: 3 columns give a width of 20, and (20 + 1) / 7 is 3.
    grid.BoundsTerreno = stage::Rect{100, 50, floor[0].size() * 7.0 - 1, floor.size() * 5.0 - 1};
    grid.Resize();
    grid.TerrenoMapExtra = MapOf(floor);
    grid.TerrenoMap = MapOf(now);
    return grid;
}

TEST(Toggles, StandForAMapInBothDirections) {
    struct Case {
        Toggles List;
        std::vector<std::string> Map;
    };
    // Cells are counted from 1, row by row, and begin as blocked; an entry turns the state over
    // from its cell on, and -1 ends the list. In a map of 2 by 3, {3, 5, -1} opens cells 3 and 4,
    // the last of the first row and the first of the second. A state left open lasts to the end of
    // the map, as in {1, 2, 6, -1}.
    for (const Case& c : std::vector<Case>{
             {{-1}, {"000", "000"}},
             {{1, -1}, {"111", "111"}},
             {{3, 5, -1}, {"001", "100"}},
             {{1, 2, 6, -1}, {"100", "001"}},
         }) {
        CellMap map = MapOf(c.Map);
        EXPECT_EQ(EncodeToggles(map), c.List);
        CellMap decoded;
        decoded.Resize(map.nRows, map.nCols);
        DecodeToggles(c.List, decoded);
        EXPECT_EQ(decoded, map) << TogglesToText(c.List);
    }
}

TEST(Toggles, EntriesOutOfOrderOrBeyondTheMapChangeNothing) {
    CellMap map;
    map.Resize(1, 6);
    // 2 opens and 4 shuts. The 3 behind them is already passed and is never met, and it holds up
    // the 5 as well, so cells 5 and 6 stay blocked.
    DecodeToggles({2, 4, 3, 5, -1}, map);
    EXPECT_EQ(map, MapOf({"011000"}));
    map.Resize(1, 3);
    DecodeToggles({3, 400, -1}, map);
    EXPECT_EQ(map, MapOf({"001"}));
}

TEST(Toggles, TextsAreReadOnlyWhenTheyHoldNothingButNumbers) {
    EXPECT_EQ(TogglesFromText("3,17,-1"), (Toggles{3, 17, -1}));
    // The last text is made of digits alone, but the number is too large.
    for (const char* text : {"", "3,,4", "3;4", "3,x", "99999999999999"})
        EXPECT_FALSE(TogglesFromText(text)) << text;
}

// The title room: its floor, and the floor less the footprint of who stands there.
TEST(Toggles, DecodeTheTitleRoom) {
    const Toggles floor = {109,  115,  274,  282,  438,  449,  604,  616,  769,  783,
                           933,  950,  1098, 1117, 1264, 1284, 1428, 1451, 1593, 1618,
                           1759, 1785, 1923, 1952, 2088, 2119, 2253, 2286, 2419, 2453,
                           2585, 2618, 2751, 2785, 2916, 2951, 3082, 3118, 3155, -1};
    // The new pairs go in before the closing -1. The floor is open from entry 3155 to the end, so
    // the first number of a pair shuts and the second opens again.
    Toggles now = floor;
    now.insert(now.end() - 1,
               {5682, 5687, 5847, 5855, 6012, 6021, 6178, 6187, 6345, 6352, 6512, 6517});
    CellMap bare;
    CellMap walkable;
    bare.Resize(60, 166);
    walkable.Resize(60, 166);
    DecodeToggles(floor, bare);
    DecodeToggles(now, walkable);

    // Entry 109 is column 108 of row 0, as entries count from 1 and columns from 0; 115 shuts from
    // column 114 on. In the same way 5682 is 34 * 166 + 37 + 1, the cell {34, 37}.
    EXPECT_FALSE(bare.At({0, 107}));
    EXPECT_TRUE(bare.At({0, 108}));
    EXPECT_TRUE(bare.At({0, 113}));
    EXPECT_FALSE(bare.At({0, 114}));
    EXPECT_TRUE(bare.At({59, 165}));
    EXPECT_TRUE(bare.At({34, 37}));
    EXPECT_FALSE(walkable.At({34, 37}));
    int different = 0;
    for (size_t i = 0; i < bare.Cells.size(); i++) different += bare.Cells[i] != walkable.Cells[i];
    // The six gaps are 5, 8, 9, 9, 7 and 5 cells long, 43 together.
    EXPECT_EQ(different, 43);
}

TEST(WalkGrid, HasTheSizeOfTheFloorRoundedToWholeCells) {
    struct Case {
        double Width;
        int Columns;
    };
    // Columns are (width + 1) / 7, rounded: 73.4 / 7 is 10.49 and gives 10, while 73.5 / 7 is 10.5
    // and gives 11.
    for (const Case& c : {Case{69, 10}, Case{72.4, 10}, Case{72.5, 11}, Case{76, 11}}) {
        WalkGrid grid;
        grid.BoundsTerreno = stage::Rect{0, 0, c.Width, 49};
        grid.Resize();
        EXPECT_EQ(grid.nCols, c.Columns) << c.Width;
        EXPECT_EQ(grid.nRows, 10);
    }
    // Without a floor the grid can still be asked, and it answers that nothing is walkable.
    WalkGrid none;
    none.Resize();
    EXPECT_FALSE(none.Mapped);
    EXPECT_FALSE(none.TerrenoMap.At(none.PointToCell({0, 0})));
}

TEST(WalkGrid, PointsAndCellsMeetAtTheCorners) {
    WalkGrid grid = GridOf({"111", "111"}, {"111", "111"});
    EXPECT_EQ(grid.PointToCell({100, 50}), (Cell{0, 0}));
    EXPECT_EQ(grid.PointToCell({106.9, 54.9}), (Cell{0, 0}));
    EXPECT_EQ(grid.PointToCell({107, 55}), (Cell{1, 1}));
    // Rounded down and not towards zero, or a point just left of the floor would fall into column
    // 0.
    EXPECT_EQ(grid.PointToCell({99.9, 49.9}), (Cell{-1, -1}));
    EXPECT_FALSE(grid.TerrenoMap.At({-1, 0}));
    // CellToPoint gives the middle of a cell, and takes fractions: X is 100 + (1 + 0.5) * 7 =
    // 110.5 and Y is 50 + (0.5 + 0.5) * 5 = 55.
    stage::Point between = grid.CellToPoint(0.5, 1);
    EXPECT_DOUBLE_EQ(between.X, 110.5);
    EXPECT_DOUBLE_EQ(between.Y, 55);
}

TEST(WalkGrid, ABlockedTargetOpensItsRowAndColumnForAWhile) {
    const std::vector<std::string> now = {"10001", "10001", "00001"};
    WalkGrid grid = GridOf({"11111", "11111", "10111"}, now);
    EXPECT_FALSE(grid.OpenPathToPoint(grid.CellToPoint(0, 0))) << "walkable already";
    EXPECT_FALSE(grid.OpenPathToPoint(grid.CellToPoint(0, 5))) << "outside";

    EXPECT_TRUE(grid.OpenPathToPoint(grid.CellToPoint(1, 2)));
    // Row 1 and column 2 are opened wherever the bare floor has a cell; the other blocked cells
    // stay as they were.
    EXPECT_EQ(grid.TerrenoMap, MapOf({"10101", "11111", "00101"}));
    grid.ClosePath();
    EXPECT_EQ(grid.TerrenoMap, MapOf(now));

    // True tells that a way was opened, not that the target can be stood on: where the bare floor
    // has a hole, the cell stays blocked.
    EXPECT_TRUE(grid.OpenPathToPoint(grid.CellToPoint(2, 1)));
    EXPECT_FALSE(grid.TerrenoMap.At({2, 1})) << "no floor there";
}

}  // namespace

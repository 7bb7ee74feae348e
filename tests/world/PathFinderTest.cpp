/*
 * Tries the search for a way on small rooms drawn as text. Walk turns a drawing into a CellMap,
 * runs FindPath and draws the cells it returns back as digits, so that a case compares two
 * pictures. Places outside of the map are tried apart, on maps filled by hand.
 */
#include "engine/world/PathFinder.h"

#include <gtest/gtest.h>

#include <string>

namespace {

struct Case {
    const char* What;
    // S the start, E the end, # blocked. Lower case: the cell itself is blocked.
    std::vector<std::string> Room;
    // The way drawn in the order of the steps; empty for none.
    std::vector<std::string> Way;
};

std::vector<std::string> Walk(const std::vector<std::string>& room) {
    CellMap map;
    map.Resize(int(room.size()), int(room[0].size()));
    Cell start;
    Cell end;
    for (int row = 0; row < map.nRows; row++) {
        for (int col = 0; col < map.nCols; col++) {
            char cell = room[row][col];
            map.Set({row, col}, cell != '#' && cell != 's' && cell != 'e');
            // X sets both start and end, for a way of a single cell.
            if (cell == 'S' || cell == 's' || cell == 'X') start = {row, col};
            if (cell == 'E' || cell == 'e' || cell == 'X') end = {row, col};
        }
    }
    std::vector<Cell> path = FindPath(map, start, end);
    std::vector<std::string> drawn;
    if (path.empty()) return drawn;
    EXPECT_EQ(path.front(), end);
    EXPECT_EQ(path.back(), start);
    drawn.assign(room.size(), std::string(room[0].size(), '.'));
    // Counts down, because the path begins at the end: of 4 cells, i = 0 draws 3 and i = 3 draws
    // 0. More than ten cells would run past the digit 9.
    for (size_t i = 0; i < path.size(); i++)
        drawn[path[i].Row][path[i].Col] = char('0' + path.size() - 1 - i);
    return drawn;
}

TEST(FindPath, TakesTheWayThatItsOrderOfSearchGives) {
    for (const Case& c : std::vector<Case>{
             {"straight", {"S..E"}, {"0123"}},
             {"the same cell", {".X."}, {".0."}},
             {"between two blocked corners", {"S#", "#E"}, {"0.", ".1"}},
             {"around a wall", {"S#.", ".#.", "..E"}, {"0..", "1..", ".23"}},
             {"of two equal ways the one reached first",
              {".....", "S.#.E", "....."},
              {"..2..", "01.34", "....."}},
             {"blocked end", {"S.e"}, {}},
             {"blocked start", {"s.E"}, {"012"}},
             {"no way", {"S.#E"}, {}},
         })
        EXPECT_EQ(Walk(c.Room), c.Way) << c.What;
}

TEST(FindPath, TargetsOutsideAreNotReached) {
    CellMap map;
    map.Resize(2, 2);
    // With the whole map walkable, the place outside is what leaves the path empty.
    map.Cells.assign(4, true);
    EXPECT_TRUE(FindPath(map, {0, 0}, {0, 2}).empty());
    EXPECT_TRUE(FindPath(map, {-1, 0}, {0, 1}).empty());
    EXPECT_TRUE(FindPath({}, {0, 0}, {0, 0}).empty());
}

}  // namespace

/*
 * Measures the floors of the drawn rooms and fails for each difference from the stored tables and
 * for each place that cannot be reached.
 */
#include "game/world/Floors.h"

#include <gtest/gtest.h>

#include "tests/shell/Program.h"

namespace {

TEST(Floors, AreStoredAsTheRoomsAreDrawn) {
    Program program;
    program.SkipsMenus = true;
    program.Start();
    std::optional<GridTables> measured = MeasureFloors();
    ASSERT_TRUE(measured);
    // Without a table the game measures by itself.
    GridTables stored = ReadFloors().value_or(*measured);
    for (const std::string& difference : CompareGrids(stored, *measured))
        ADD_FAILURE() << difference << "; run build/grids";
    for (const std::string& place : FindUnreachablePlaces()) ADD_FAILURE() << place;
}

}  // namespace

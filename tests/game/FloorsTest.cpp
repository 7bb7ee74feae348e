#include "game/world/Floors.h"

#include <gtest/gtest.h>

#include "game/shell/Main.h"
#include "stage/clips/ClipFiles.h"

namespace {

// When this fails after a change to a room: run the program "grids".
TEST(Floors, AreStoredAsTheRoomsAreDrawn) {
    stage::Library classes;
    stage::ReadClipFiles(ASSETS "/clips", classes);
    stage::SoundPlayer sounds(ASSETS "/sounds");
    auto scratch = std::filesystem::temp_directory_path() / "vexlings-floors";
    stage::TextStore store(scratch);
    Main game(classes, sounds, store);
    game.Game.SkipPresentation = true;
    game.Start();
    std::optional<GridTables> measured = MeasureFloors();
    std::filesystem::remove_all(scratch);
    ASSERT_TRUE(measured);
    // Without a table the game measures by itself.
    GridTables stored = ReadFloors().value_or(*measured);
    for (const std::string& difference : CompareGrids(stored, *measured))
        ADD_FAILURE() << difference;
    for (const std::string& place : FindUnreachablePlaces()) ADD_FAILURE() << place;
}

}  // namespace

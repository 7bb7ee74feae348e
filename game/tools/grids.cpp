#include <fstream>
#include <iostream>

#include "game/shell/Main.h"
#include "game/world/Floors.h"
#include "stage/clips/ClipFiles.h"

// Measures the floors of all rooms and what stands on them, and stores them for the game. To be run
// whenever a room's drawing or its things have changed. Names every place that a flow sends
// somebody to and that nobody can reach.
int main() {
    stage::Library classes;
    for (const std::string& fault : stage::ReadClipFiles(ASSETS "/clips", classes))
        std::cerr << fault << "\n";
    stage::SoundPlayer sounds(ASSETS "/sounds");
    // No player's settings are read or changed.
    auto scratch = std::filesystem::temp_directory_path() / "vexlings-grids";
    stage::TextStore store(scratch);
    Main game(classes, sounds, store);
    game.Game.SkipPresentation = true;
    game.Start();
    std::optional<GridTables> tables = MeasureFloors();
    std::error_code ignored;
    std::filesystem::remove_all(scratch, ignored);
    if (!tables) {
        std::cerr << "The game does not load: nothing was stored.\n";
        return 1;
    }

    std::ofstream file(FloorsFile());
    file << GridTablesToText(*tables);
    if (!file.flush()) {
        std::cerr << FloorsFile() << " cannot be written.\n";
        return 1;
    }
    std::vector<std::string> unreachable = FindUnreachablePlaces();
    for (const std::string& place : unreachable) std::cerr << place << "\n";
    return unreachable.empty() ? 0 : 1;
}

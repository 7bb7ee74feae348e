/*
 * Feeds the game the measured floors from a text file, and can measure them anew. The two Init
 * functions read the file separately, so neither relies on the other having run.
 */
#include "game/world/Floors.h"

#include <fstream>
#include <sstream>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/run/Loader.h"
#include "stage/Stage.h"

std::filesystem::path FloorsFile() { return ASSETS "/floors.txt"; }

std::optional<GridTables> ReadFloors() {
    std::ifstream file(FloorsFile());
    std::stringstream text;
    text << file.rdbuf();
    auto tables = GridTablesFromText(text.str());
    // A file that cannot be opened and one that cannot be parsed both give nothing, but only the
    // second is logged.
    if (file && !tables) WriteLog("ERROR!!!: " + FloorsFile().string() + " is damaged");
    return file ? tables : std::nullopt;
}

void InitTerrainMaps() {
    std::optional<GridTables> tables = ReadFloors();
    engine->Loading->UseTerrainMaps = tables.has_value();
    if (!tables) return;
    for (const GridTables::Grid& grid : tables->Grids)
        AddTerrainMap(grid.Scene, grid.Walkable, grid.Floor);
}

void InitItemBaseCache() {
    std::optional<GridTables> tables = ReadFloors();
    if (!tables) return;
    for (const GridTables::Base& base : tables->Bases) AddItemBaseCache(base.Item, base.Cells);
}

// Ticks the stage by hand until LoadStage has passed kLoadStages. GameOver ends the loop too, or a
// load that fails could tick on forever.
std::optional<GridTables> MeasureFloors() {
    while (engine->Loading->LoadStage <= kLoadStages && !engine->GameOver) engine->Stage->Tick();
    if (engine->GameOver) return std::nullopt;
    return MeasureGrids();
}

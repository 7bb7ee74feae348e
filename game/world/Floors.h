#pragma once

#include <filesystem>
#include <optional>

#include "engine/world/GridTables.h"

// Where one can walk in each room, and the cells that things stand on, as the grids command has
// measured them. Without its file the floors are measured while the game loads.
void InitTerrainMaps();
void InitItemBaseCache();

std::filesystem::path FloorsFile();
// Nothing without the file.
std::optional<GridTables> ReadFloors();
// Loads the started game up to where play would begin. Nothing when it does not load.
std::optional<GridTables> MeasureFloors();

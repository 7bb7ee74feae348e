#pragma once

#include <vector>

#include "engine/world/WalkGrid.h"

// The cells from the target back to the start, both included. Empty when there is no way. The start
// itself may be blocked.
std::vector<Cell> FindPath(const CellMap& map, Cell start, Cell end);

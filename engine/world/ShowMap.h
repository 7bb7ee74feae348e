#pragma once

#include <vector>

#include "engine/world/WalkGrid.h"

// For testers: draws the walk grid over the current room, in a child clip named "MapOverlay". Only
// in debug mode unless forced.
void ShowMap(bool force = false);
void HideMap();
// Marks the cells of a way.
void ShowWay(const std::vector<Cell>& way);

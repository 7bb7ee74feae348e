#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/world/WalkGrid.h"

// The walk grids and footprints of all rooms, found from the drawings once and stored with the
// game.
struct GridTables {
    struct Grid {
        std::string Scene;
        // With the things that stand there when the game begins, and without.
        Toggles Walkable;
        Toggles Floor;

        bool operator==(const Grid&) const = default;
    };
    struct Base {
        std::string Item;
        // As objItem::ZipBaseCache writes them.
        std::string Cells;

        bool operator==(const Base&) const = default;
    };

    std::vector<Grid> Grids;
    std::vector<Base> Bases;
};

// Measures every room. To be called when all are built and play has not begun.
GridTables MeasureGrids();

std::string GridTablesToText(const GridTables& tables);
// Nothing when the text is not such a table.
std::optional<GridTables> GridTablesFromText(const std::string& text);

// A line for each room and thing whose stored row is not the measured one.
std::vector<std::string> CompareGrids(const GridTables& stored, const GridTables& measured);
// A line for each place that a walk of some flow leads to and that cannot be reached from the floor
// of its room. The grids must have been measured or read.
std::vector<std::string> FindUnreachablePlaces();

#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "stage/Geometry.h"

// The floor of a room as a raster of small cells. Nothing here knows of clips; points are in the
// room clip's own coordinates.

// Counted from 0. Halves of rows and columns lie between cells, so points use doubles.
struct Cell {
    int Row = 0;
    int Col = 0;

    bool operator==(const Cell&) const = default;
};

// Which cells are walkable. Everything outside counts as blocked.
struct CellMap {
    int nRows = 0;
    int nCols = 0;
    std::vector<char> Cells;

    // Every cell is blocked afterwards.
    void Resize(int rows, int cols);
    bool Holds(Cell cell) const {
        return cell.Row >= 0 && cell.Row < nRows && cell.Col >= 0 && cell.Col < nCols;
    }
    bool At(Cell cell) const { return Holds(cell) && Cells[size_t(cell.Row) * nCols + cell.Col]; }
    // A cell outside is ignored.
    void Set(Cell cell, bool walkable) {
        if (Holds(cell)) Cells[size_t(cell.Row) * nCols + cell.Col] = walkable;
    }

    bool operator==(const CellMap&) const = default;
};

// A map as a list: the numbers of the cells at which it changes between blocked and walkable, rows
// from the top, the first cell being 1, blocked before it. -1 closes the list.
using Toggles = std::vector<int>;

Toggles EncodeToggles(const CellMap& map);
// The map keeps its size. An entry that never comes up changes nothing.
void DecodeToggles(const Toggles& toggles, CellMap& map);
// "12,40,-1"
std::string TogglesToText(const Toggles& toggles);
// Nothing when the text holds anything but numbers.
std::optional<Toggles> TogglesFromText(std::string_view text);

struct WalkGrid {
    // The box of the floor; its corner is the corner of the first cell. A room without a floor has
    // none, and no cells.
    std::optional<stage::Rect> BoundsTerreno;
    double CellWidth = 7;
    double CellHeight = 5;
    int nCols = 0;
    int nRows = 0;
    // Sized. No cell is walkable before.
    bool Mapped = false;

    // Where one can walk now.
    CellMap TerrenoMap;
    // The bare floor, without the things that stand on it.
    CellMap TerrenoMapExtra;

    // Both maps in the size of the floor, all blocked.
    void Resize();
    Cell PointToCell(stage::Point point) const;
    stage::Point CellToPoint(double row, double col) const;
    // True when the point lies in the box of the floor, edges included.
    bool BoundsHold(stage::Point point) const;

    // Makes the floor of a blocked target's whole row and column walkable, so that a path can reach
    // it. False when nothing was to open. ClosePath blocks the same cells again.
    bool OpenPathToPoint(stage::Point point);
    void ClosePath();

private:
    std::vector<Cell> _opened;
};

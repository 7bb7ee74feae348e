/*
 * Converts between points and cells, packs cell maps into lists of toggles, and opens a path to a
 * blocked cell for a while. Cells are stored row after row, and the toggle numbers follow that
 * same order. The cells that OpenPathToPoint opens are remembered in `_opened`, from which
 * ClosePath blocks them again.
 */
#include "engine/world/WalkGrid.h"

#include <charconv>
#include <cmath>

#include "engine/core/Value.h"

void CellMap::Resize(int rows, int cols) {
    nRows = rows;
    nCols = cols;
    Cells.assign(size_t(rows) * cols, false);
}

// The cells blocked, walkable, walkable, blocked give 2, 4, -1. A map without a walkable cell
// gives just -1.
Toggles EncodeToggles(const CellMap& map) {
    Toggles toggles;
    bool walkable = false;
    for (size_t i = 0; i < map.Cells.size(); i++) {
        if (bool(map.Cells[i]) == walkable) continue;
        walkable = !walkable;
        toggles.push_back(int(i) + 1);
    }
    toggles.push_back(-1);
    return toggles;
}

void DecodeToggles(const Toggles& toggles, CellMap& map) {
    bool walkable = false;
    size_t next = 0;
    for (size_t i = 0; i < map.Cells.size(); i++) {
        // Entries are taken strictly in order. One that does not rise is never matched, and those
        // after it are not reached; the closing -1 fits no cell, so the last state runs on to the
        // end of the map.
        if (next < toggles.size() && toggles[next] == int(i) + 1) {
            walkable = !walkable;
            next++;
        }
        if (walkable) map.Cells[i] = true;
    }
}

std::string TogglesToText(const Toggles& toggles) {
    std::string text;
    for (int toggle : toggles) {
        if (!text.empty()) text += ',';
        text += std::to_string(toggle);
    }
    return text;
}

std::optional<Toggles> TogglesFromText(std::string_view text) {
    Toggles toggles;
    for (const std::string& entry : Split(text, ',')) {
        int toggle = 0;
        const char* end = entry.data() + entry.size();
        auto [rest, error] = std::from_chars(entry.data(), end, toggle);
        // The whole entry must be a number: "12a" leaves a rest, and " 12" fails because
        // from_chars skips no blanks.
        if (error != std::errc() || rest != end) return std::nullopt;
        toggles.push_back(toggle);
    }
    return toggles;
}

void WalkGrid::Resize() {
    // The maps, the counts and Mapped all keep what they had.
    if (!BoundsTerreno) return;
    nCols = int(Round((BoundsTerreno->Width + 1) / CellWidth));
    nRows = int(Round((BoundsTerreno->Height + 1) / CellHeight));
    TerrenoMap.Resize(nRows, nCols);
    TerrenoMapExtra.Resize(nRows, nCols);
    Mapped = true;
}

Cell WalkGrid::PointToCell(stage::Point point) const {
    stage::Point corner =
        BoundsTerreno ? stage::Point{BoundsTerreno->X, BoundsTerreno->Y} : stage::Point{};
    // Rounded down, not towards zero, and not clamped. With the corner at 10 and cells 7 wide, X 8
    // gives column -1, which the maps take as blocked; cutting off the fraction would give column
    // 0.
    return {int(std::floor((point.Y - corner.Y) / CellHeight)),
            int(std::floor((point.X - corner.X) / CellWidth))};
}

stage::Point WalkGrid::CellToPoint(double row, double col) const {
    stage::Point corner =
        BoundsTerreno ? stage::Point{BoundsTerreno->X, BoundsTerreno->Y} : stage::Point{};
    // The half leads to the middle of the cell. Row 1.5 thus gives the point halfway between the
    // middles of rows 1 and 2.
    return {corner.X + (col + 0.5) * CellWidth, corner.Y + (row + 0.5) * CellHeight};
}

bool WalkGrid::BoundsHold(stage::Point point) const {
    return BoundsTerreno && point.X >= BoundsTerreno->X && point.X <= BoundsTerreno->Right() &&
           point.Y >= BoundsTerreno->Y && point.Y <= BoundsTerreno->Bottom();
}

bool WalkGrid::OpenPathToPoint(stage::Point point) {
    Cell target = PointToCell(point);
    if (!TerrenoMap.Holds(target) || TerrenoMap.At(target)) return false;
    auto open = [this](Cell cell) {
        // Cells that are blocked in the bare floor stay blocked. Those already walkable are not
        // recorded, or ClosePath would block cells that this call never opened.
        if (TerrenoMap.At(cell) || !TerrenoMapExtra.At(cell)) return;
        TerrenoMap.Set(cell, true);
        _opened.push_back(cell);
    };
    // Forgets the earlier cells without blocking them, so ClosePath has to come between two calls
    // that open something.
    _opened.clear();
    for (int row = 0; row < nRows; row++) open({row, target.Col});
    for (int col = 0; col < nCols; col++) open({target.Row, col});
    return true;
}

void WalkGrid::ClosePath() {
    for (Cell cell : _opened) TerrenoMap.Set(cell, false);
    _opened.clear();
}

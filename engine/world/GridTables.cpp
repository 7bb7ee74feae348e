/*
 * Turns the walk grids and footprints of the rooms into rows, writes the rows as text, reads them
 * back and compares two sets. MeasureGrids collects the rows from the live scenes; the other
 * functions work on tables alone. The text has one row a line, beginning with "floor" or "base",
 * and writer and reader must agree on the number of words. CompareGrids then shows whether a
 * stored table still matches the drawings.
 */
#include "engine/world/GridTables.h"

#include <algorithm>
#include <sstream>

#include "engine/core/Engine.h"
#include "engine/items/objItem.h"
#include "engine/world/ItemBases.h"
#include "engine/world/Registry.h"
#include "engine/world/objScene.h"

namespace {

// The pointer to member says which field names a row, so one function serves floors and
// footprints. The first pass finds new and changed rows, the second those that have gone.
template <typename Row>
void CompareRows(const std::vector<Row>& stored, const std::vector<Row>& measured,
                 std::string Row::*name, const std::string& what,
                 std::vector<std::string>& differences) {
    auto find = [name](const std::vector<Row>& rows, const std::string& wanted) {
        return std::find_if(rows.begin(), rows.end(),
                            [&](const Row& row) { return row.*name == wanted; });
    };
    for (const Row& row : measured) {
        auto found = find(stored, row.*name);
        if (found == stored.end())
            differences.push_back(what + row.*name + " is not in the table");
        else if (*found != row)
            differences.push_back(what + row.*name + " has changed");
    }
    for (const Row& row : stored)
        if (find(measured, row.*name) == measured.end())
            differences.push_back(what + row.*name + " is no longer drawn");
}

}  // namespace

GridTables MeasureGrids() {
    GridTables tables;
    for (objScene* scene : engine->Scenes) {
        // Fills the scene's grid, so it has to run before the two maps are encoded.
        ScanSceneGrid(scene);
        tables.Grids.push_back({scene->Name, EncodeToggles(scene->Grid.TerrenoMap),
                                EncodeToggles(scene->Grid.TerrenoMapExtra)});
        for (objItem* item : scene->Items) {
            // Rows are found by name, and a name finds the first item that has it.
            std::string cells = item->ZipBaseCache();
            // An item without a footprint gets no row.
            if (!cells.empty() && FindItem(item->ID) == item)
                tables.Bases.push_back({item->ID, cells});
        }
    }
    return tables;
}

// Spaces separate the words, so a name must not contain one: a floor row for "Big Hall" would have
// five words instead of four, and the reader would refuse the whole text.
std::string GridTablesToText(const GridTables& tables) {
    std::string text;
    for (const GridTables::Grid& grid : tables.Grids)
        text += "floor " + grid.Scene + " " + TogglesToText(grid.Walkable) + " " +
                TogglesToText(grid.Floor) + "\n";
    for (const GridTables::Base& base : tables.Bases)
        text += "base " + base.Item + " " + base.Cells + "\n";
    return text;
}

std::optional<GridTables> GridTablesFromText(const std::string& text) {
    GridTables tables;
    std::istringstream lines(text);
    // One bad line, even a blank one, rejects everything, so no half-read table comes out. Empty
    // text is accepted and gives an empty table.
    for (std::string line; std::getline(lines, line);) {
        std::vector<std::string> words = Split(line, ' ');
        if (words.size() == 4 && words[0] == "floor") {
            std::optional<Toggles> walkable = TogglesFromText(words[2]);
            std::optional<Toggles> floor = TogglesFromText(words[3]);
            // Both maps must be readable before the row is added.
            if (!walkable || !floor) return std::nullopt;
            tables.Grids.push_back({words[1], *walkable, *floor});
        } else if (words.size() == 3 && words[0] == "base") {
            tables.Bases.push_back({words[1], words[2]});
        } else {
            return std::nullopt;
        }
    }
    return tables;
}

// Floors are reported before footprints; an empty result means that the two tables agree by name
// and content, whatever the order of their rows.
std::vector<std::string> CompareGrids(const GridTables& stored, const GridTables& measured) {
    std::vector<std::string> differences;
    CompareRows(stored.Grids, measured.Grids, &GridTables::Grid::Scene, "The floor of ",
                differences);
    CompareRows(stored.Bases, measured.Bases, &GridTables::Base::Item, "The footprint of ",
                differences);
    return differences;
}

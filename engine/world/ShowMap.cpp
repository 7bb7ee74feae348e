/*
 * Draws the walk grid, or a way through it, as coloured boxes in one overlay clip of the current
 * room. ShowMap empties the overlay and fills it anew, ShowWay adds to what is drawn there, and
 * HideMap empties it and takes it out of the room. They share no variable: each finds the overlay
 * by its name among the room's children.
 */
#include "engine/world/ShowMap.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/TesterTools.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

namespace {

constexpr unsigned kBlocked = 0xCC0000;
constexpr unsigned kWalkable = 0x99FF99;

void AddCell(stage::Path& path, const WalkGrid& grid, Cell cell) {
    // CellToPoint gives the middle of the cell, so half a cell is taken off to get the corner:
    // with cells of 7 by 5 at the origin, the middle (3.5, 2.5) leads back to (0, 0).
    stage::Point centre = grid.CellToPoint(cell.Row, cell.Col);
    stage::Path box =
        stage::RectPath({centre.X - grid.CellWidth / 2, centre.Y - grid.CellHeight / 2,
                         grid.CellWidth, grid.CellHeight});
    path.insert(path.end(), box.begin(), box.end());
}

// Gathers all cells of one kind in a single outline, so the whole map takes two drawings and not
// one for each cell.
stage::Shape CellShape(const WalkGrid& grid, bool walkable) {
    stage::Shape shape;
    for (int row = 0; row < grid.nRows; row++)
        for (int col = 0; col < grid.nCols; col++)
            if (grid.TerrenoMap.At({row, col}) == walkable)
                AddCell(shape.Outline, grid, {row, col});
    shape.Fill = stage::Paint::Solid(stage::Color::FromRgb(walkable ? kWalkable : kBlocked, 0.3));
    shape.Line = stage::Paint::Solid({});
    shape.LineWidth = 0.2;
    return shape;
}

// On top of all that the room holds.
stage::Clip* Overlay() {
    stage::Clip* room = engine->curScene->Movie;
    stage::Clip* overlay = room->Child("MapOverlay");
    if (!overlay) {
        overlay = engine->Stage->MakeEmpty("MapOverlay");
        // Without this the overlay would catch the presses meant for the room below.
        overlay->TakesInput = overlay->ChildrenTakeInput = false;
    }
    // Done for an overlay found as well as for a new one, since other clips may have come above it
    // in the meantime.
    room->Add(overlay);
    return overlay;
}

}  // namespace

void ShowMap(bool force) {
    const objScene* scene = engine->curScene;
    stage::Clip* floor = scene->Movie->Child("mcWalkRange");
    if (!floor) {
        WriteLog("Sale de SHOWMAP");
        return;
    }
    stage::Clip* overlay = Overlay();
    // The boxes are translucent, so drawing over an earlier map would darken it with each call.
    overlay->ClearDrawing();
    floor->Alpha = 0.7;
    if (!force && !engine->Tester->DebugMode) {
        WriteLog("Para mostrar el mapa debe usar el parámetro Force en true");
        return;
    }
    overlay->Draw(CellShape(scene->Grid, false));
    overlay->Draw(CellShape(scene->Grid, true));
}

void HideMap() {
    stage::Clip* room = engine->curScene->Movie;
    stage::Clip* overlay = room->Child("MapOverlay");
    // No overlay means that there is nothing to undo, and the floor keeps its alpha.
    if (!overlay) return;
    overlay->ClearDrawing();
    room->Child("mcWalkRange")->Alpha = 0;
    room->Remove(overlay);
}

// Clears nothing, so the ways of several walks pile up until ShowMap or HideMap empties the
// overlay.
void ShowWay(const std::vector<Cell>& way) {
    const objScene* scene = engine->curScene;
    stage::Shape shape;
    for (Cell cell : way) AddCell(shape.Outline, scene->Grid, cell);
    shape.Fill = stage::Paint::Solid(stage::Color::FromRgb(kBlocked));
    Overlay()->Draw(shape);
}

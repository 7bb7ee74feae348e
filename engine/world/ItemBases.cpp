/*
 * Keeps a room's walking grid in step with the things that stand on it. The drawing of a thing's
 * mcBase clip is turned into cells, which are closed in TerrenoMap while the thing blocks and
 * given back when it stops; TerrenoMapExtra keeps the bare floor that freeing reads from.
 * BlockItemBase frees touching footprints together and RestoreCheckedBases closes the neighbours
 * again, with CheckingWalkItemBases and WalkItemBases carrying the state between them.
 * ScanSceneGrid fills the maps from the clips, while MarkStartBases only sets flags on the items.
 */
#include "engine/world/ItemBases.h"

#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/items/objItem.h"
#include "engine/world/Walking.h"
#include "engine/world/objScene.h"
#include "stage/Clip.h"

namespace {

stage::Clip* BaseOf(const objItem* item) { return item->mc ? item->mc->Child("mcBase") : nullptr; }

// The cells whose centres lie on the drawing of the clip, row by row.
std::vector<Cell> CellsUnder(const objScene* scene, const stage::Clip* clip) {
    std::vector<Cell> cells;
    const WalkGrid& grid = scene->Grid;
    stage::Rect box = clip->Bounds(scene->Movie);
    // The box only narrows the search and is cut to the grid: columns -2 to 3 become 0 to 3. A
    // drawing that covers no cell's centre yields no cells.
    Cell first = grid.PointToCell({box.X, box.Y});
    Cell last = grid.PointToCell({box.Right(), box.Bottom()});
    for (int row = std::max(first.Row, 0); row <= std::min(last.Row, grid.nRows - 1); row++)
        for (int col = std::max(first.Col, 0); col <= std::min(last.Col, grid.nCols - 1); col++)
            if (clip->ShapeHolds(scene->Movie->StagePoint(grid.CellToPoint(row, col))))
                cells.push_back({row, col});
    return cells;
}

std::vector<Cell> RememberedCells(const objItem* item) {
    std::vector<Cell> cells;
    for (size_t i = 0; i < item->BaseRows.size(); i++)
        cells.push_back({item->BaseRows[i], item->BaseCols[i]});
    return cells;
}

// Rows and columns go into two lists of equal length that RememberedCells reads side by side, so
// they must change together.
void Remember(objItem* item, const std::vector<Cell>& cells) {
    item->BaseRows.clear();
    item->BaseCols.clear();
    for (Cell cell : cells) {
        item->BaseRows.push_back(cell.Row);
        item->BaseCols.push_back(cell.Col);
    }
    item->BaseCached = true;
    item->ReScanBase = false;
}

// Where the footprint is, or where it was when it was blocked.
std::vector<Cell> BaseCells(const objScene* scene, objItem* item, bool block) {
    // Characters have moved since they were last measured.
    bool outdated = block && (item->ReScanBase || item->IsCharacter);
    // Freeing goes by the remembered cells even when the clip has moved since, because those are
    // the cells that were closed.
    if (item->PerformBaseCache && item->BaseCached && !outdated) return RememberedCells(item);
    std::vector<Cell> cells = CellsUnder(scene, BaseOf(item));
    if (block && item->PerformBaseCache) Remember(item, cells);
    return cells;
}

bool Touches(const objItem* item, const stage::Clip* base, const objItem* other) {
    const stage::Clip* otherBase = BaseOf(other);
    if (!otherBase || !other->BaseBlocked || !other->mc->Visible || !other->BlockWalkOnBase ||
        other->AlwaysWalkable)
        return false;
    // Meeting boxes are enough, so two footprints may count as touching without sharing a cell.
    return (item->IsCharacter && otherBase->ShapeHolds(item->mc->StagePoint())) ||
           base->BoxMeets(*otherBase);
}

// Footprints share cells, so what touches this one must go too, and what touches that.
void FreeTouchingBases(objItem* item) {
    item->WalkItemBases.clear();
    for (objItem* other : item->Scene->Items) {
        if (other == item || other->CheckingWalkItemBases || !Touches(item, BaseOf(item), other))
            continue;
        // The nested call first frees the neighbours of this neighbour. Its last argument keeps it
        // from restoring anything while the outer call is still freeing.
        BlockItemBase(other->Scene, other, false, false, true);
        item->WalkItemBases.insert(item->WalkItemBases.begin(), other);
    }
}

bool BlocksAtStart(const objScene* scene, const objItem* item) {
    // Floor clips of kind 'T' count even when hidden; other things must be visible. The room's
    // current character is left out, so it does not stand on closed cells.
    return item->mc && item->BlockBaseAtStart && !item->AlwaysWalkable &&
           (item->Tipo == 'T' || item->mc->Visible) && item->ID != scene->CurCharacter;
}

}  // namespace

bool IsWalkableCell(const CellMap& map, Cell cell) {
    return engine->Walking->SkipTerrain || engine->Game->FastTesting || map.At(cell);
}

void BlockItemBase(objScene* scene, objItem* item, bool block, bool blockNearBases,
                   bool noRecheck) {
    // Past this test the item's clip and its mcBase exist, which the steps below rely on.
    if (engine->Game->FastTesting || item->AlwaysWalkable || !BaseOf(item) ||
        !scene->Movie->Child("mcWalkRange"))
        return;
    if (block ? item->BaseBlocked && !item->ReScanBase : !item->BaseBlocked) return;
    if (block && (item->mc->Data->IsMoving || item->mc->Data->IsPlaying)) {
        std::string doing = item->mc->Data->IsMoving ? "MOVE" : "PLAY";
        WriteLog("WARNING: Se quiso bloquear la base de un item en " + doing +
                 ", se omite porque al finalizar el " + doing + " se bloqueara!!!!!!!!!!!!!!");
        return;
    }
    // Measured anew, it must not stay blocked where it was.
    if (block && item->BaseBlocked) BlockItemBase(scene, item, false, true);

    // The flag goes up before the spreading, or two touching things would free each other without
    // end. If A touches B and B touches C, freeing A flags A, then B, then C; the cells come back
    // in the order C, B, A, and A's list holds B while B's holds C.
    if (!block && !item->CheckingWalkItemBases) {
        item->CheckingWalkItemBases = true;
        FreeTouchingBases(item);
    }
    WalkGrid& grid = scene->Grid;
    for (Cell cell : BaseCells(scene, item, block))
        grid.TerrenoMap.Set(cell, !block && grid.TerrenoMapExtra.At(cell));
    item->BaseBlocked = block;
    if (!block && blockNearBases && !noRecheck) RestoreCheckedBases(scene);
}

void RestoreCheckedBases(objScene* scene) {
    if (!scene) scene = engine->curScene;
    for (objItem* item : scene->Items) {
        if (!item->CheckingWalkItemBases) continue;
        for (objItem* near : item->WalkItemBases) BlockItemBase(scene, near, true, true);
        item->WalkItemBases.clear();
    }
    // The flags fall only after all lists are worked off. An item that kept its flag would not
    // free its neighbours the next time.
    for (objItem* item : scene->Items) item->CheckingWalkItemBases = false;
}

void ScanSceneGrid(objScene* scene) {
    scene->InitMap();
    WalkGrid& grid = scene->Grid;
    // Items are taken in their order: a floor clip opens its cells even if an earlier thing has
    // just closed them.
    for (objItem* item : scene->Items) {
        if (!grid.Mapped || !BlocksAtStart(scene, item)) continue;
        if (item->Tipo == 'T') {
            for (Cell cell : CellsUnder(scene, item->mc)) {
                // Floor goes into both maps but footprints into TerrenoMap alone, which is how
                // BlockItemBase can later tell what lies under a thing.
                grid.TerrenoMap.Set(cell, true);
                grid.TerrenoMapExtra.Set(cell, true);
            }
        } else if (const stage::Clip* base = BaseOf(item)) {
            std::vector<Cell> cells = CellsUnder(scene, base);
            for (Cell cell : cells) grid.TerrenoMap.Set(cell, false);
            if (item->PerformBaseCache && !cells.empty()) Remember(item, cells);
        }
        item->BaseBlocked = true;
    }
}

void MarkStartBases(objScene* scene) {
    for (objItem* item : scene->Items) {
        if (!BlocksAtStart(scene, item)) continue;
        item->BaseBlocked = true;
        // The rows and columns are already filled here, so the first freeing can use them without
        // measuring the clip.
        if (item->PerformBaseCache && !item->BaseRows.empty()) item->BaseCached = true;
    }
}

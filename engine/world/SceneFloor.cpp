/*
 * Sizes a room's walk grid and decides whether a point of its floor may be walked to. InitMap
 * picks the cell size and has both maps made, all blocked; only then can DecodeTerrenoExtra fill
 * the extra map from its toggles. The walk test asks the blocking zones first, then the bases of
 * items, then the raster, and the first that objects settles it. The remaining methods hide the
 * zones, open a path to a blocked point and print the raster as text.
 */
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/TesterTools.h"
#include "engine/items/objItem.h"
#include "engine/world/ItemBases.h"
#include "engine/world/objScene.h"
#include "stage/Clip.h"

namespace {

// The parts of the floor where a press does not walk: mcBlockWalk, and those numbered from 1 on
// without a gap.
std::vector<stage::Clip*> BlockWalks(const stage::Clip* room) {
    constexpr int kMostZones = 50;
    std::vector<stage::Clip*> zones;
    if (stage::Clip* zone = room->Child("mcBlockWalk")) zones.push_back(zone);
    // The unnumbered clip is optional and does not count as a gap. With mcBlockWalk1, mcBlockWalk2
    // and mcBlockWalk4 in the room, the search ends at 3 and the last zone blocks nothing.
    for (int i = 1; i <= kMostZones; i++) {
        stage::Clip* zone = room->Child("mcBlockWalk" + std::to_string(i));
        if (!zone) break;
        zones.push_back(zone);
    }
    return zones;
}

// Tests the drawn shape of "mcBase" and not the grid, so the answer is finer than a cell. A hidden
// item, or one without that clip, never objects.
bool HasBaseAt(const objItem& item, stage::Point onStage) {
    if (!item.mc || !item.mc->Visible || !item.BaseBlocked || !item.BlockWalkOnBase ||
        item.AlwaysWalkable)
        return false;
    const stage::Clip* base = item.mc->Child("mcBase");
    return base && base->ShapeHolds(onStage);
}

}  // namespace

void objScene::InitMap() {
    // A room without bounds is only logged: Resize returns at once then, and the grid keeps what
    // it had.
    if (!Grid.BoundsTerreno)
        WriteLog("WARNING!!! Entro a InitMap de la escena: " + Name +
                 " BoundsTerreno=undefined .... la unica posiblidad es que WalkRange no existe");
    // Must be set before Resize, which divides by it. A floor of 699 by 299 gets 100 columns and
    // 60 rows, or 175 and 100 when FineGrid is set.
    Grid.CellWidth = FineGrid ? 4 : 7;
    Grid.CellHeight = FineGrid ? 3 : 5;
    Grid.Resize();
}

// Decoding opens cells and never blocks one, so the extra map must come fresh from InitMap.
void objScene::DecodeTerrenoExtra() { DecodeToggles(TerrenoExtraToggles, Grid.TerrenoMapExtra); }

void objScene::HideBlockWalks() {
    if (engine->Tester->DebugMode) return;
    for (stage::Clip* zone : BlockWalks(Movie)) {
        // Hidden by Alpha and not by Visible, because PointIsWalkable passes over zones that are
        // not Visible: these would stop blocking.
        zone->Alpha = 0;
        zone->TakesInput = false;
        zone->ChildrenTakeInput = false;
    }
}

// `warn` decides only whether a refusal is logged, not the answer. Without `useBlockWalk` the
// zones are left out, but items and raster still count.
bool objScene::PointIsWalkable(stage::Point onStage, bool useBlockWalk, bool warn) const {
    if (engine->Game->FastTesting) return true;

    if (useBlockWalk) {
        for (const stage::Clip* zone : BlockWalks(Movie)) {
            if (!zone->Visible || !zone->ShapeHolds(onStage)) continue;
            std::string which = zone->Name == "mcBlockWalk" ? "" : "=" + zone->Name;
            if (warn)
                WriteLog("¡¡¡WARNING!!! El BlockWalk" + which +
                         " contiene el punto deseado, no es caminable");
            return false;
        }
    }
    for (const objItem* item : Items) {
        // The current character's own base is left out, or he would block the place where he
        // stands.
        if (item->ID == CurCharacter || !HasBaseAt(*item, onStage)) continue;
        if (warn)
            WriteLog("¡¡¡WARNING!!! El item =" + item->ID +
                         " tiene su base en el punto deseado, no es caminable",
                     false, true);
        return false;
    }
    // Shapes are asked with the stage point, but the grid counts in the room's own coordinates.
    // The negation belongs to the reversed answer of PointCellWalkable.
    if (!PointCellWalkable(Movie->OwnPoint(onStage))) return true;
    if (warn) WriteLog("¡¡¡WARNING!!! El punto no es caminable según el arreglo de terreno");
    return false;
}

// True when IsWalkableCell says no. PointIsWalkable negates it back, so the two must change
// together.
bool objScene::PointCellWalkable(stage::Point point) const {
    return !IsWalkableCell(Grid.TerrenoMap, Grid.PointToCell(point));
}

// Under FastTesting walks go straight to the target without a path, so the grid is left alone and
// the answer is false.
bool objScene::OpenPathToPoint(stage::Point point) {
    return !engine->Game->FastTesting && Grid.OpenPathToPoint(point);
}

std::string objScene::MapToText(std::optional<stage::Point> target) const {
    std::optional<Cell> targetCell;
    std::optional<Cell> characterCell;
    if (target) targetCell = Grid.PointToCell(*target);
    if (Personaje) characterCell = Grid.PointToCell({Personaje->X, Personaje->Y});

    std::string text;
    for (int row = 0; row < Grid.nRows; row++) {
        for (int col = 0; col < Grid.nCols; col++) {
            Cell cell{row, col};
            bool walkable = Grid.TerrenoMap.At(cell);
            // A marker goes before the cell's own sign and does not replace it, so a marked row is
            // longer: the character on a walkable cell gives "▒1", on a blocked one "■X".
            if (cell == characterCell) text += walkable ? "▒" : "■";
            if (cell == targetCell && !walkable) text += "Ø";
            if (cell == targetCell && walkable && !characterCell) text += "O";
            text += walkable ? '1' : 'X';
        }
        text += '\r';
    }
    return text;
}

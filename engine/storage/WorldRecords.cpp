/*
 * Lists the fields of rooms, items, walking characters, sort rules and input locks for stored
 * games. Each function serves to write and to read with the same calls, and Reads() guards the
 * steps that only reading needs. The order of the calls is the format: a field that is moved,
 * added or taken out no longer fits the games stored before. Require names what must hold between
 * fields, so that a record that contradicts itself is refused.
 */
#include "engine/core/Engine.h"
#include "engine/items/objItem.h"
#include "engine/storage/Fields.h"
#include "engine/storage/Records.h"
#include "engine/tasks/objTask.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "engine/world/objSceneGroup.h"
#include "engine/world/objSortRule.h"

namespace {

// While reading, the encoded toggles are only a start value, which the stored ones replace before
// they are decoded into the map.
void GridFields(Fields& fields, CellMap& map) {
    Toggles toggles = EncodeToggles(map);
    fields(toggles);
    if (fields.Reads()) DecodeToggles(toggles, map);
}

// The pointer's listeners are put on and taken off with all that belongs to them.
void MouseEventFields(Fields& fields, objItem& item) {
    bool hasEvents = item.HasMouseEvents;
    fields(hasEvents);
    // An item without a clip has nothing to put listeners on, so a record that claims some is
    // refused.
    fields.Require(item.mc || !hasEvents);
    if (!item.mc) return;
    // When writing, hasEvents is the item's own flag and neither line acts. When reading, they act
    // only on a difference, so listeners are not put on twice.
    if (hasEvents && !item.HasMouseEvents) item.AddMouseEvents();
    if (!hasEvents && item.HasMouseEvents) item.RemoveMouseEvents();
}

void BaseCellFields(Fields& fields, objItem& item) {
    std::string cells = item.ZipBaseCache();
    fields(item.BaseCached, cells);
    // BaseCached already has its stored value here, so the cells are unpacked only for an item
    // that had them when the game was stored.
    if (fields.Reads() && item.BaseCached) item.UnzipBaseCache(cells);
}

void FrontFields(Fields& fields, objItem& item) {
    fields(item.FrontBlocks);
    // The line follows from the blocks; how high they were when it was last drawn does not.
    if (fields.Reads()) item.ComputeFrontLine();
    fields(item.Front_yMin);
}

}  // namespace

void TerrainFields(Fields& fields) {
    for (objScene* scene : engine->Scenes) {
        // Has to come before the grids are read, so that it cannot undo what they bring back.
        if (fields.Reads()) scene->InitMap();
        GridFields(fields, scene->Grid.TerrenoMap);
        GridFields(fields, scene->Grid.TerrenoMapExtra);
    }
}

void SceneGroupFields(Fields& fields) {
    for (objSceneGroup* group : engine->SceneGroups)
        fields(group->CurrentScene, group->PreviousScene);
}

void ItemFields(Fields& fields) {
    // Neither names nor a count are stored, so the items must stand in the same order as before.
    // The sum of the world covers their IDs in this order and is compared before this record is
    // read.
    for (objItem* item : engine->Items) {
        fields(item->WalkItemBases, item->CheckingWalkItemBases, item->InvMultipleCount,
               item->Messages, item->AlwaysWalkable, item->ActiveCharacter, item->MouseBlocked,
               item->Frozen);
        MouseEventFields(fields, *item);
        fields(item->curGraphFrame, item->InInventory, item->Used, item->HaveRule, item->RuleName,
               item->SortRule);
        FrontFields(fields, *item);
        fields(item->NormalExpresion, item->LockedExpresion, item->AlwaysBackward,
               item->AlwaysForward);
        BaseCellFields(fields, *item);
        fields(item->ReScanBase, item->Owner, item->ForceOwner, item->BaseBlocked,
               item->FaceToFaceAction);
    }
}

void MovieCharacterFields(Fields& fields) {
    for (objMovieCharacter* who : engine->MovieCharacters) {
        fields(who->WalkAlias, who->NoFrontWalk, who->SingleLateralWalk, who->CurrentScene,
               who->swWalking, who->WalkTask, who->curWalking, who->LastWalkMode, who->curWalkMode,
               who->VWalkCounter, who->HWalkCounter, who->MouseX, who->MouseY, who->fPath1,
               who->fPath2, who->CurItem, who->CurMovie);
        // curWalking is a place in both paths, which run in step: a walk of five points allows 0
        // to 4, an empty path nothing. For a character who does not walk these fields are not
        // checked.
        if (who->swWalking)
            fields.Require(who->CurItem && who->CurMovie &&
                           who->fPath1.size() == who->fPath2.size() && who->curWalking >= 0 &&
                           who->curWalking < int(who->fPath1.size()));
        LockFields(fields, who->Locks);
        fields(who->ProcessProximity);
    }
}

void SceneFields(Fields& fields) {
    for (objScene* scene : engine->Scenes) {
        fields(scene->nVisibleChars, scene->AmbientalSound, scene->CurrentY, scene->CurrentX,
               scene->CurrentXScale, scene->CurrentYScale, scene->InZoom, scene->MovieStartXScale,
               scene->MovieStartYScale, scene->CurCharacterItem, scene->Personaje,
               scene->CurCharacter, scene->NewVersionSube);
        // Taken after the fields, so that while reading it is the restored item. The item comes
        // back by its number and the clip by its path, and both must meet on the same clip;
        // without an item there must be no clip either. A path that leads nowhere gives a new
        // empty clip, which is not the item's, and so fails here.
        const objItem* who = scene->CurCharacterItem;
        fields.Require(who ? who->MovieCharacter && who->mc == scene->Personaje
                           : !scene->Personaje);
    }
}

void SortRuleFields(Fields& fields) {
    for (objSortRule* rule : engine->SortRules) fields(rule->Activated, rule->Enabled);
}

// Works inside another record, as MovieCharacterFields uses it in the middle of its own list. A
// lock added here therefore changes the format of each record that includes it.
void LockFields(Fields& fields, InputLocks& locks) {
    fields(locks.WalkBlocked, locks.MenuSceneBlocked, locks.EnabledMenuItems,
           locks.DisabledMenuItems, locks.InventoryBlocked, locks.DraggableItems,
           locks.NotDraggableItems, locks.SceneDragBlocked, locks.EnabledSceneDragItems,
           locks.DisabledSceneDragItems, locks.InventoryDragBlocked,
           locks.EnabledInventoryDragItems, locks.DisabledInventoryDragItems);
}

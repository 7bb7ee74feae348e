/*
 * Decides which caption to show for the thing under the pointer and when to take it away. With
 * nothing selected the pointer itself is tested; once a thing is selected, its use area is tested
 * against the areas of the others. Captions for inventory boxes go out under the source "INV" and
 * those for items under "DRAG", which HideLabel relies on to tell a hover caption from a flow's
 * text. ItemRolled remembers the item last rolled over.
 */
#include "engine/text/HoverCaptions.h"

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/text/PopUp.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

using stage::Clip;

namespace {

// The box must hold an item; callers check this first.
void ShowBoxCaption(const InventoryBox& box) {
    ShowPopUp({box.Item->Caption().value_or(""), box.Fondo, "INV", "A"});
}

// The box of the selected thing, null while nothing is selected.
const InventoryBox* SelectedBox() {
    const Inventario& inventory = *engine->Inventory;
    // The index is checked as well as the flag, so a selection without a valid box counts as none.
    // The result points into the list of boxes and lasts only as long as that list is unchanged.
    bool isOne = inventory.Dragging && inventory.BoxDragged >= 0 &&
                 inventory.BoxDragged < int(inventory.Boxes.size());
    return isOne ? &inventory.Boxes[inventory.BoxDragged] : nullptr;
}

// The area by which a thing is used: that of its copy in the inventory, or of its clip.
const Clip* UseArea(const Clip* clip) { return clip ? clip->Child("mcDrag") : nullptr; }

// Prefers the use area of the inventory copy and falls back to its picture; null if nothing is
// selected or there is no copy.
const Clip* SelectedArea() {
    const InventoryBox* box = SelectedBox();
    const Clip* copy = box && box->Item ? box->Item->InventoryDragMovie : nullptr;
    if (const Clip* area = UseArea(copy)) return area;
    return copy ? copy->Child("mcGraph") : nullptr;
}

// A finger that was lifted points at nothing any more.
bool IsPointing() { return engine->Stage->UnderPointer(); }

const InventoryBox* BoxUnderPointer() {
    stage::Point pointer = engine->Stage->Pointer();
    for (const InventoryBox& box : engine->Inventory->Boxes)
        if (box.Item && box.mc->Visible && box.Fondo->ShapeHolds(pointer)) return &box;
    return nullptr;
}

bool IsUnderPointer(const objItem& item) {
    if (!item.RefreshPanel || !item.HasMouseEvents || !item.mc || !item.mc->Visible) return false;
    if (engine->Inventory->Dragging) {
        const Clip* area = UseArea(item.mc);
        const Clip* selected = SelectedArea();
        // While something is selected the pointer plays no part: the two use areas have to
        // overlap, and items of type 'T' never match.
        return area && selected && item.Tipo != 'T' && area->BoxMeets(*selected);
    }
    stage::Point pointer = engine->Stage->Pointer();
    if (item.IsCharacter)
        return engine->Input->OverCharacterItem == &item && item.mc->ShapeHolds(pointer);
    const Clip* graph = item.mc->Child("mcGraph");
    return graph && graph->ShapeHolds(pointer);
}

// The place among the parent's children serves as depth, and a later child wins. Starting at -1
// lets a child at index 0 count too.
objItem* TopItemUnderPointer() {
    objItem* top = nullptr;
    int depth = -1;
    for (objItem* item : engine->curScene->Items) {
        if (!IsUnderPointer(*item)) continue;
        int its = item->mc->Parent()->IndexOf(item->mc);
        if (its <= depth) continue;
        top = item;
        depth = its;
    }
    return top;
}

// What to write for a carried thing on which the selected one can be used.
std::string CarriedCaption(const objItem& item, const objFriend* flow) {
    std::string text = flow ? flow->UseCaption2().value_or("") : "";
    if (text.empty() && item.MouseFriend) text = item.MouseFriend->UseCaption().value_or("");
    return text.empty() ? item.Caption().value_or("") : text;
}

void HideLabel(bool second, bool flowRuns) {
    bool isSelected = engine->Inventory->Dragging;
    // While a flow runs, its text must survive a press. Only a "DRAG" caption may be closed then,
    // and only if nothing is selected.
    if (flowRuns && (isSelected || BubbleOf(second).LastSource != "DRAG")) return;
    if (!second) engine->Inventory->ItemRolled = nullptr;
    // With a finger, the caption of a use stays until the thing is used.
    if (!isSelected || !engine->Input->TouchMode) HidePopUp("HIDE_CAPTION", second);
}

}  // namespace

void RollOverItem(objItem* item, objFriend* flow, bool fromSearch) {
    Inventario& inventory = *engine->Inventory;
    // While something is selected, captions tell where it can be used.
    if (inventory.Dragging && flow == item->MouseFriend) return;
    if (engine->Input->MouseBlocked || engine->Input->MouseDisabled || engine->curFlowFriend)
        return;
    const Clip* verbs = engine->Root->Child("mcMenuScene");
    if (verbs && verbs->Visible) return;
    // Set after the checks above, so a blocked mouse or an open verb menu leaves the earlier item
    // in place. It is set even if no caption follows.
    inventory.ItemRolled = item;

    if (item->InInventory) {
        if (flow && !flow->ShowCaption2) return;
        ShowPopUp({CarriedCaption(*item, flow), item->InventoryMovie, "DRAG", "A"});
        if (fromSearch) inventory.LabelFromDragHit = true;
        return;
    }
    if (!flow) {
        WriteLog(
            "WARNING: No se encontró a Mouse como amigo o no se destruyeron los eventos para el "
            "item: " +
            item->ID);
        return;
    }
    std::string text = flow->UseCaption().value_or("");
    if (text.empty()) text = item->Caption().value_or("");
    // Things without a text of their own bear their name as one, which is not for players.
    if (flow->ShowCaption && text != item->ID)
        ShowPopUp({text, item->mc->Child("mcGraph"), "DRAG", "A"});
}

// The item is forgotten even while the mouse is blocked, but the caption then stays.
void RollOutItem() {
    engine->Inventory->ItemRolled = nullptr;
    if (!engine->Input->MouseBlocked && !engine->Input->MouseDisabled) HidePopUp("HIDE_CAPTION");
}

void BoxOnRollOver(const InventoryBox& box) {
    const objTask* talk = engine->DialogTask;
    // A conversation in a free flow does not stop box captions; one in another flow does.
    if (engine->curFlowFriend || (talk && !talk->OwnerFriend->FreeFlow)) return;
    if (!engine->Inventory->Dragging && box.Item) ShowBoxCaption(box);
}

void BoxOnRollOut() {
    if (!engine->DialogTask && !engine->Inventory->Dragging) HidePopUp("ROLLOUT_BOX");
}

void ShowBoxLabel() {
    if (IsPointerLocked()) return;
    if (!engine->Inventory->Dragging) {
        const InventoryBox* box = IsPointing() ? BoxUnderPointer() : nullptr;
        if (!box) return;
        ShowBoxCaption(*box);
        return engine->Stage->PointerRests();
    }
    const Clip* selected = SelectedArea();
    // The loop does not stop at the first overlap: if the selected thing touches several boxes,
    // each caption is shown in turn and the last box has the final word.
    for (const InventoryBox& box : engine->Inventory->Boxes) {
        const Clip* area = box.Item ? UseArea(box.Item->InventoryMovie) : nullptr;
        if (selected && area && box.mc->Visible && selected->BoxMeets(*area)) ShowBoxCaption(box);
    }
}

void RefreshMouseOver() {
    if (engine->curFlowFriend || IsPointerLocked() || !IsPointing()) return;
    stage::Point pointer = engine->Stage->Pointer();
    engine->Stage->PointerRests();
    const Clip* bar = engine->Root->Child("mcFondoInventario");
    const InventoryBox* box = BoxUnderPointer();
    // The inventory comes before the room, so an item behind a filled box gets no caption. This
    // holds while something is selected too, although no box caption is shown then.
    if (box && bar && bar->Visible && bar->ShapeHolds(pointer)) {
        if (!engine->Inventory->Dragging) ShowBoxCaption(*box);
        return;
    }
    objItem* item = engine->curScene->Movie->ShapeHolds(pointer) ? TopItemUnderPointer() : nullptr;
    engine->Inventory->ItemRolled = item;
    // Passing the item's own mouse flow means that RollOverItem returns at once while something is
    // selected; ItemRolled is still up to date, as it was set before.
    if (item) RollOverItem(item, item->MouseFriend);
}

// Each bubble is judged by the flows that speak in it: the current flow for the first, the free
// flows for the second.
void HideDragLabels() {
    HideLabel(false, engine->curFlowFriend);
    HideLabel(true, !engine->FreeFlows.empty());
}

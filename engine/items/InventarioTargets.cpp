#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

using stage::Clip;

// What the selected thing would be used on where the pointer is.
namespace {

// Whoever means a thing of the room need not hit it.
constexpr double kNearEnough = 16;

// What the selected thing must touch to be used there: with a finger a small clip at the pointer,
// with a mouse the copy that is dragged.
stage::Rect ProbeBox(const objItem& selected) {
    if (!engine->Input->TouchMode && engine->Inventory->BoxDragged >= 0)
        if (const Clip* area = selected.InventoryDragMovie->Child("mcDrag"))
            return area->StageBounds();
    Clip* probe = engine->Root->Child("mcGlobalDrag");
    stage::Point at = engine->Root->OwnPoint(engine->Stage->Pointer());
    probe->X = at.X;
    probe->Y = at.Y;
    return probe->StageBounds();
}

// The area of a thing on which others are used; null for a thing that is not seen.
const Clip* UseArea(const objItem& item) {
    const Inventario& inventory = *engine->Inventory;
    if (inventory.FindBoxOfItem(&item) >= 0) {
        const Clip* area = item.InventoryMovie->Child("mcDrag");
        if (!inventory.Visible) return nullptr;
        return area ? area : item.InventoryMovie;
    }
    bool isSeen = !item.InInventory && item.mc->Visible && item.mc->Parent()->Visible;
    return isSeen && item.Tipo != 'T' ? item.mc->Child("mcDrag") : nullptr;
}

bool Touches(const stage::Rect& probe, const objItem& item) {
    const Clip* area = UseArea(item);
    return area && area->StageBounds().Overlaps(probe);
}

stage::Rect Around(const stage::Rect& box, double margin) {
    return {box.X - margin, box.Y - margin, box.Width + 2 * margin, box.Height + 2 * margin};
}

// How far the pointer is from an area, and from its middle: of several areas around the pointer the
// one whose middle is nearest counts.
std::pair<double, double> DistanceToPointer(const Clip& area) {
    stage::Point pointer = engine->Stage->Pointer();
    stage::Rect box = area.StageBounds();
    auto distance = [pointer](stage::Point to) {
        return std::hypot(to.X - pointer.X, to.Y - pointer.Y);
    };
    return {distance({std::clamp(pointer.X, box.X, box.Right()),
                      std::clamp(pointer.Y, box.Y, box.Bottom())}),
            distance(area.StagePoint())};
}

// Everything that takes the selected thing.
std::vector<objBackFriend> TargetsOf(objItem* selected) {
    std::vector<objBackFriend> targets = selected->BackFriends;
    for (objItem* item : engine->Items)
        if (item->HasAnyFriend && item != selected)
            targets.push_back({item, selected, item->FindFriend("ANY")});
    return targets;
}

bool TakesDirectly(const objItem* target, const objItem* selected) {
    auto& links = selected->BackFriends;
    return std::ranges::find(links, target, &objBackFriend::TargetItem) != links.end();
}

// The selected thing's own flow for something else that is carried.
objFriend* CarriedFlow(const objItem& owner, const objItem& used) {
    for (objFriend* flow : owner.Friends)
        if ((flow->Name == used.ID || flow->Name == "ANY") && flow->EntryInvTask &&
            flow->AllowInInventory)
            return flow;
    return nullptr;
}

}  // namespace

bool Inventario::IsOverBar() const {
    const Clip* bar = engine->Root->Child("mcFondoInventario");
    return bar && bar->Visible && bar->BoxHolds(engine->Stage->Pointer());
}

Inventario::Use Inventario::FindUse() const {
    Use found;
    if (engine->DialogTask && !engine->DialogTask->OwnerFriend->FreeFlow) return found;
    stage::Rect probe = ProbeBox(*ItemDragged);
    for (const InventoryBox& box : Boxes) {
        if (!box.Item || box.Item == ItemDragged || !Touches(probe, *box.Item)) continue;
        found.Box = int(&box - Boxes.data());
        if (TakesDirectly(box.Item, ItemDragged)) continue;
        // Only the selected thing knows what the two do together: the roles are exchanged.
        if (objFriend* flow = CarriedFlow(*ItemDragged, *box.Item))
            return {box.Item, ItemDragged, flow, found.Box};
    }

    stage::Rect roomProbe = IsOverBar() ? probe : Around(probe, kNearEnough);
    std::pair nearest(std::numeric_limits<double>::infinity(), 0.0);
    for (const objBackFriend& link : TargetsOf(ItemDragged)) {
        const objItem& target = *link.TargetItem;
        if (!target.mc) {
            WriteLog("FATAL ERROR El item :" + target.ID + " amigo de " + ItemDragged->ID +
                     "  no tiene asociado un movie");
            continue;
        }
        if (!Touches(target.InInventory ? probe : roomProbe, target)) continue;
        // Some things have to be carried before anything can be used on them.
        if (!target.InInventory && !link.Friend->EntryTask) continue;
        if (target.InInventory) {
            // What lies in the room comes before what is carried.
            if (!found.Friend) found = {ItemDragged, link.TargetItem, link.Friend, found.Box};
            break;
        }
        std::pair distance = DistanceToPointer(*UseArea(target));
        if (distance >= nearest) continue;
        nearest = distance;
        found = {ItemDragged, link.TargetItem, link.Friend, found.Box};
    }
    return found;
}

// What the selected thing was tried on although nothing comes of it: the foremost thing of the
// room, or else a carried one.
objItem* Inventario::FindWrongTarget() const {
    stage::Rect probe = ProbeBox(*ItemDragged);
    objItem* foremost = nullptr;
    int depth = -1;
    for (objItem* item : engine->curScene->Items) {
        if (!item->mc || item->mc == engine->curScene->Personaje || !Touches(probe, *item))
            continue;
        int its = item->mc->Parent()->IndexOf(item->mc);
        if (its <= depth) continue;
        foremost = item;
        depth = its;
    }
    if (foremost) return foremost;
    for (const InventoryBox& box : Boxes)
        if (box.Item && box.Item != ItemDragged && Touches(probe, *box.Item)) return box.Item;
    return nullptr;
}

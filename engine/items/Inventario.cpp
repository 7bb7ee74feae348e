/*
 * Keeps the list of things that were carried and, on each item, the flags that tell whether it is
 * held now: InInventory set and Used not. A used up item keeps its entry, so getting it again
 * revives that entry instead of adding a second one. Adding, dropping and inserting refresh the
 * boxes themselves; MoveToFront and RemoveUsedItem leave that to the caller.
 */
#include "engine/items/Inventario.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/items/objItem.h"
#include "engine/world/ItemBases.h"
#include "engine/world/Registry.h"
#include "engine/world/objScene.h"

static constexpr int kMaxMultipleCount = 99;

static bool CanBeCarried(const objItem& item) {
    bool can = item.mc && item.mc->HasLabel("Inventory");
    if (!can)
        WriteLog("FATAL ERROR: El movie:" + (item.mc ? item.mc->Name : item.ID) +
                 "no tiene el frame 'Inventory'");
    return can;
}

void Inventario::AddItem(objItem* item, bool moveToFront, const std::string& owner) {
    if (!CanBeCarried(*item)) return;
    // Must be read before the flags change below, as it decides between a new thing and one more
    // piece.
    bool isCarried = item->InInventory && !item->Used;
    bool isListed = std::ranges::find(Items, item) != Items.end();
    // Each call adds one piece of a multiple item, up to 99, even while it is already held.
    if (item->IsMultiple)
        item->InvMultipleCount = std::min(item->InvMultipleCount + 1, kMaxMultipleCount);
    // A new item goes to the front whatever moveToFront says. A multiple item that is still held
    // keeps its place when another piece comes.
    if (!isListed)
        Items.insert(Items.begin(), item);
    else if (moveToFront && !(item->IsMultiple && isCarried))
        MoveToFront(item);

    if (!isCarried) {
        const stage::Clip* character = engine->curScene->Personaje;
        // A given owner wins over the controlled character. With neither of them the former owner
        // stays.
        if (!owner.empty() || character) item->Owner = owner.empty() ? character->Name : owner;
        item->InInventory = true;
        item->Used = false;
        item->mc->Visible = false;
        BlockItemBase(item->Scene, item, false, true);
        FirstIndex = 0;
    }
    RefreshBoxes();
}

void Inventario::DropItem(objItem* item) {
    if (!item->InInventory)
        return WriteLog("WARNING!!!!!! DROP TIEM : El item " + item->ID +
                        " no esta en el Inventario");
    if (item->Used)
        return WriteLog(item->IsMultiple
                            ? "WARNING!!!!!! El item (multiple) esta en el Inventario pero ya se"
                              " agoto el stock"
                            : "WARNING!!!!!! El item esta en el Inventario pero ya se utilizo");

    // Of 3 pieces 2 are left and the item stays held; from 1 or 0 it comes to 0 and is used up.
    // AddItem does not count single items.
    item->InvMultipleCount = std::max(item->InvMultipleCount - 1, 0);
    if (item->InvMultipleCount == 0) {
        // A single thing that belongs to somebody else counts as carried on.
        std::vector<objItem*> shown = ShownItems();
        bool isForeign = std::ranges::find(shown, item) == shown.end();
        item->InInventory = isForeign && !item->IsMultiple;
        // From here on IsOwnedBy denies the item and another drop is refused, even where
        // InInventory has stayed true.
        item->Used = true;
    }
    RefreshBoxes();
}

void Inventario::InsertItemBefore(objItem* item, const std::string& carried) {
    objItem* place = FindItem(carried);
    if (!place || !place->InInventory) return AddItem(item);
    // An item cannot go before itself: once erased, it would no longer mark a place.
    if (place == item || !CanBeCarried(*item)) return;
    // Erasing first avoids a double entry, and the place is looked up afterwards because erasing
    // shifts positions. In A, B, C, putting C before B gives A, C, B.
    std::erase(Items, item);
    Items.insert(std::ranges::find(Items, place), item);
    item->InInventory = true;
    item->Used = false;
    RefreshBoxes();
}

void Inventario::RemoveUsedItem(objItem* item) {
    // An item that is still held stays untouched.
    if (!item->Used) return;
    std::erase(Items, item);
    item->Used = false;
    item->InInventory = false;
}

void Inventario::MoveToFront(objItem* item) {
    auto place = std::ranges::find(Items, item);
    // Only the items in front of it shift by one: moving C in A, B, C, D gives C, A, B, D. An
    // unlisted item changes nothing.
    if (place != Items.end()) std::rotate(Items.begin(), place, place + 1);
}

bool Inventario::IsOwnedBy(const std::string& character, const objItem* item) const {
    return item->InInventory && !item->Used && item->Owner == character;
}

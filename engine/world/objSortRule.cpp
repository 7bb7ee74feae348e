/*
 * Holds the depth order that a room wants for some of its things and applies it to the clip's
 * children. AddItem builds the list from front to back, Process swaps the children into that
 * order, and Reset empties the slots for characters while keeping the things. Marks on the items
 * tell which rule they belong to.
 */
#include "engine/world/objSortRule.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/items/objItem.h"
#include "engine/world/DepthSort.h"
#include "engine/world/objScene.h"
#include "stage/Clip.h"

// There is one slot more than there are things, as a character can stand before the first or
// behind the last. Three things have four slots.
objSortRule::objSortRule(std::string name, objScene* scene)
    : Name(std::move(name)), Scene(scene), Slots(1) {}

void objSortRule::AddItem(const std::string& itemName) {
    objItem* item = Scene->FindItem(itemName);
    if (!item || !item->mc) {
        WriteLog("SORTRULE WARNING!!!: EL ITEM: " + itemName +
                 (item ? " NO tiene un movie en la escena:" : " NO PERTENECE A LA ESCENA:") +
                 Scene->Name);
        return;
    }
    // The table is looked up at once, so it must already be in the room.
    if (!item->ItemTable.empty()) item->ItemTableObject = Scene->FindItem(item->ItemTable);
    Items.push_back(item);
    Slots.emplace_back();
    if (Enabled) Mark(item);
}

void objSortRule::Process() {
    stage::Clip* room = Scene->Movie;
    bool sameSide = Strict || engine->DepthSort->MultiCharacterMode;
    for (size_t i = 0; i < Items.size(); i++) {
        for (size_t j = i + 1; j < Items.size(); j++) {
            const objItem* front = Items[i];
            const objItem* back = Items[j];
            if (!front->mc->Visible || !back->mc->Visible) continue;
            if (sameSide && front->SortType != back->SortType) continue;
            // A higher index is drawn nearer. For A, B, C at 2, 5, 3, A swaps with B (5, 2, 3),
            // then B with C (5, 3, 2). The three places stay the same, so other clips are not
            // moved.
            if (room->IndexOf(front->mc) < room->IndexOf(back->mc)) room->Swap(front->mc, back->mc);
        }
    }
}

void objSortRule::Reset() {
    for (objSlot& slot : Slots) slot.Characters.clear();
    Activated = false;
}

void objSortRule::Mark(objItem* item) {
    item->HaveRule = true;
    item->RuleName = Name;
    item->SortRule = this;
}

void objSortRule::MarkRuleItems() {
    for (objItem* item : Items) Mark(item);
}

void objSortRule::UnmarkRuleItems() {
    for (objItem* item : Items) {
        item->HaveRule = false;
        item->RuleName.clear();
        item->SortRule = nullptr;
    }
}

objSortRule* objScene::AddSortRule(const std::string& name) {
    objSortRule* rule = engine->SortRules.Add(std::make_unique<objSortRule>(name, this));
    SortRules.push_back(rule);
    // The first rule added becomes the default one; later rules leave it alone.
    if (!DefaultSortRule) DefaultSortRule = rule;
    return rule;
}

objSortRule* objScene::GetSortRule(const std::string& name) const {
    for (objSortRule* rule : SortRules)
        if (rule->Name == name) return rule;
    return nullptr;
}

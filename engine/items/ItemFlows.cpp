/*
 * Creates the flows of a thing and ties them to their partners. AddFriend makes a flow under its
 * partner's name; LinkFriends later turns that name into a thing, so the partners must exist by
 * then. The links it leaves in BackFriends lead from a selected thing to its targets.
 */
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/tasks/SkipIntro.h"
#include "engine/tasks/objFriend.h"
#include "engine/world/Registry.h"
#include "engine/world/objScene.h"

objFriend* objItem::AddFriend(const std::string& name) {
    objScene* scene = engine->curScene;
    std::string partner = ToUpper(name);
    const objItem* role = name == "MOUSE"       ? scene->MouseItem
                          : name == "INVENTORY" ? scene->InventoryItem
                                                : nullptr;
    // The two role names are replaced by the ID of the scene's own item, under which LinkFriends
    // looks it up.
    if (role) {
        partner = role->ID;
    } else if (name == "MOUSE" || name == "INVENTORY") {
        WriteLog("FATAL ERROR: Se intentó agregar como amigo al item :" + ID + " " + name +
                 " ... y el item " + ToCamelCase(name) + " aun no está definido");
        engine->AbortLoad = true;
    }

    // The engine owns the flow; the item keeps a plain pointer.
    objFriend* flow = engine->Friends.Add(std::make_unique<objFriend>(partner));
    flow->Item = this;
    Friends.push_back(flow);
    if (name == "ANY") HasAnyFriend = true;
    if (name == "SKIP_INTRO") engine->SkipIntro->SkipIntroFriend = flow;
    if (name == "NOFRIEND_HANDLE") engine->Inventory->NoFriendHandle = flow;
    if (Tipo == 'S') {
        scene->HasStartFriend = true;
        scene->StartFriend = flow;
    }
    return flow;
}

// The first match wins, and null means none.
objFriend* objItem::FindFriend(const std::string& name) const {
    for (objFriend* flow : Friends)
        if (flow->Name == name) return flow;
    return nullptr;
}

void objItem::InitFriends() {
    for (objFriend* flow : Friends) {
        if (flow->IsSkipIntro) engine->SkipIntro->SkipIntroFriend = flow;
        if (flow->NoFriendHandle) engine->Inventory->NoFriendHandle = flow;
    }
}

void objItem::LinkFriends() {
    for (objFriend* flow : Friends) {
        objItem* partner = FindItem(flow->Name);
        if (!partner) continue;
        if (partner->Tipo == 'M') MouseFriend = flow;
        if (partner->Tipo == 'I') InventoryFriend = flow;
        partner->BackFriends.push_back({this, partner, flow});
        flow->DragItem = partner;
        flow->TargetItem = this;
    }
}

// Stops at the first flow that fails, leaving later ones unresolved.
bool objItem::CheckFriends() {
    for (objFriend* flow : Friends)
        if (!flow->ResolveTasks()) return false;
    return true;
}

#include "engine/check/TaskRooms.h"

#include <algorithm>
#include <set>

#include "engine/core/Engine.h"
#include "engine/core/Registry.h"
#include "engine/items/objItem.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/world/objScene.h"
#include "engine/world/objSceneGroup.h"

namespace {

using Rooms = std::set<objScene*>;

Rooms AllRooms() { return {engine->Scenes.begin(), engine->Scenes.end()}; }

bool HasName(const std::vector<objParent>& parents, const std::string& name) {
    return std::ranges::any_of(parents, [&](const objParent& each) { return each.Name == name; });
}

// Whether one task starts the other: as its parent, as a decision, as a menu or by a conversation.
bool Leads(const objTask& from, const objTask& to) {
    auto aims = [&](const auto& choice) { return choice.TargetTask == to.ID; };
    return HasName(to.Parents, from.ID) || HasName(to.FinishParents, from.ID) ||
           std::ranges::any_of(from.Conditions, aims) ||
           std::ranges::any_of(from.MenuItems, aims) || from.LookTask == to.ID ||
           from.GrabTask == to.ID || from.TalkTask == to.ID ||
           (from.Kind == "TALK" && to.Parents.empty() && !to.AttachedToStart);
}

// Things that can be carried are used everywhere.
Rooms StartRooms(const objFriend& flow) {
    const objItem* owner = flow.Item;
    bool isCarried = owner->mc && owner->mc->HasLabel("Inventory") && owner->MouseFriend != &flow;
    return isCarried ? AllRooms() : Rooms{owner->Scene};
}

bool ChangesRoom(const objTask& task) {
    return task.Kind == "SCENE" && task.SubKind.starts_with("CHANGE") &&
           task.SubKind != "CHANGE_MUSIC";
}

Rooms RoomsAfter(const objTask& change) {
    Rooms rooms;
    if (objScene* scene = FindScene(change.SceneName)) return {scene};
    if (const objSceneGroup* wing = FindSceneGroup(change.SceneFamily))
        for (const objSceneGroup::Pair& pair : wing->Scenes)
            if (objScene* scene = FindScene(pair.Scene)) rooms.insert(scene);
    return rooms.empty() ? AllRooms() : rooms;
}

void Collect(const objTask& task, std::set<const objTask*>& seen, Rooms& rooms) {
    if (!seen.insert(&task).second) return;
    bool isFirst = true;
    for (const objTask* before : task.OwnerFriend->Tasks) {
        if (!Leads(*before, task)) continue;
        isFirst = false;
        if (ChangesRoom(*before))
            rooms.merge(RoomsAfter(*before));
        else
            Collect(*before, seen, rooms);
    }
    if (isFirst || task.AttachedToStart) rooms.merge(StartRooms(*task.OwnerFriend));
}

}  // namespace

std::vector<objScene*> RoomsOf(const objTask& task) {
    Rooms rooms;
    std::set<const objTask*> seen;
    Collect(task, seen, rooms);
    return {rooms.begin(), rooms.end()};
}

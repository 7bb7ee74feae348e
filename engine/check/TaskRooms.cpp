#include "engine/check/TaskRooms.h"

#include <algorithm>
#include <map>
#include <optional>
#include <set>

#include "engine/core/Engine.h"
#include "engine/items/objItem.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/world/Registry.h"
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

using Terms = std::vector<std::string>;

// What is left to ask in this room. Nothing when the room alone rules the branch out.
std::optional<Terms> TermsIn(const objScene& room, const objCondition& branch) {
    Terms open;
    for (const std::string& term : Split(branch.CondText, ';')) {
        size_t at = term.find('@');
        std::string test = term.substr(0, at);
        bool isAboutRoom = test == "IN_SCENE" || test == "NOT_IN_SCENE";
        if (!isAboutRoom)
            open.push_back(term);
        else if ((term.substr(at + 1) == room.Name) != (test == "IN_SCENE"))
            return std::nullopt;
    }
    return open;
}

// Whether a decision can take the way to the task in this room: one of its branches does, and no
// earlier one holds whenever that does.
bool MayChoose(const objTask& decision, const objTask& to, const objScene& room) {
    std::vector<Terms> earlier;
    for (const objCondition& branch : decision.Conditions) {
        std::optional<Terms> terms = TermsIn(room, branch);
        if (!terms) continue;
        auto isAsked = [&](const std::string& term) {
            return std::ranges::count(*terms, term) > 0;
        };
        bool isTaken = std::ranges::any_of(
            earlier, [&](const Terms& each) { return std::ranges::all_of(each, isAsked); });
        if (branch.TargetTask == to.ID && !isTaken) return true;
        earlier.push_back(*terms);
    }
    return false;
}

// `known` holds the tasks that were looked at before, so that loops come to an end.
Rooms Collect(const objTask& task, std::map<const objTask*, Rooms>& known) {
    if (auto found = known.find(&task); found != known.end()) return found->second;
    known[&task] = {};
    Rooms rooms;
    bool isFirst = true;
    for (const objTask* before : task.OwnerFriend->Tasks) {
        if (!Leads(*before, task)) continue;
        isFirst = false;
        Rooms from = ChangesRoom(*before) ? RoomsAfter(*before) : Collect(*before, known);
        if (before->Kind == "DECIDE")
            std::erase_if(from, [&](objScene* room) { return !MayChoose(*before, task, *room); });
        rooms.merge(from);
    }
    if (isFirst || task.AttachedToStart) rooms.merge(StartRooms(*task.OwnerFriend));
    return known[&task] = rooms;
}

}  // namespace

std::vector<objScene*> RoomsOf(const objTask& task) {
    std::map<const objTask*, Rooms> known;
    Rooms rooms = Collect(task, known);
    return {rooms.begin(), rooms.end()};
}

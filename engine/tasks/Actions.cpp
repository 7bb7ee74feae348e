/*
 * Keeps the facts of play, a list of action names and a list of text variables, and follows paths
 * to clips. CheckCondition reads the actions. ResolveVars puts variables into a text and, when the
 * outcome is a path from the root, hands it to eval. eval and the operation functions share
 * FollowPath, which finds the clip and leaves the last name for them to look up.
 */
#include "engine/tasks/Actions.h"

#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/items/Inventario.h"
#include "engine/items/objDisfraz.h"
#include "engine/items/objItem.h"
#include "engine/tasks/kinds/Event.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/world/objScene.h"

namespace {

constexpr std::string_view kRootPath = "Main.Root.";

DynamicVar* FindVar(const std::string& name) {
    for (DynamicVar& var : engine->Facts->DynamicVars)
        if (var.Name == name) return &var;
    return nullptr;
}

std::string ItemName(const objItem* item) { return item ? item->ID : ""; }

// What a finished text means: the path of a clip, or itself.
Value FollowRootPath(const Value& value) {
    // "Main.Root.mcA.mcB" becomes the clip mcB inside mcA. A path that leads nowhere gives
    // nothing, not the text.
    std::string text = value.IsText() ? value.ToText() : "";
    return text.starts_with(kRootPath) ? eval(engine->Root, text.substr(kRootPath.size())) : value;
}

// Puts the values of all "<NAME>" into a text, the inner ones first.
std::string FillIn(const std::string& text, const objTask* task) {
    // One text for each "<" that is still open, above the one for the result.
    std::vector<std::string> open = {""};
    // With C = 1, "a<B<C>>" opens the texts "a", "B" and "C". The first ">" leaves "a" and "B1",
    // and the second adds the value of B1 to "a". A ">" with nothing open is kept as a letter.
    for (char letter : text) {
        if (letter == '<') {
            open.push_back("");
        } else if (letter == '>' && open.size() > 1) {
            Value value = GetVar(open.back(), task, false);
            open.pop_back();
            open.back() += value.IsNothing() ? "undefined" : value.ToText();
        } else {
            open.back() += letter;
        }
    }
    std::string result = open[0];
    // A "<" that was never closed is put back, so "x<y" comes out unchanged.
    for (size_t i = 1; i < open.size(); i++) result += "<" + open[i];
    return result;
}

// Where a path ends: on a clip that is asked for the last name, or on the clip itself when there is
// no name left.
struct PathEnd {
    // Null when the path leads nowhere.
    stage::Clip* Owner = nullptr;
    std::string Name;
};

bool Offers(stage::Clip* clip, const std::string& name) {
    return clip->Child(name) || clip->Data->Values.contains(name) ||
           clip->Data->Operations.contains(name);
}

// One "/" anywhere makes "/" the separator of the whole path, and dots then belong to the names.
// "_root.mcA.x" starts at the root, goes down to mcA and leaves "x" as the name.
PathEnd FollowPath(stage::Clip* base, const std::string& path) {
    std::vector<std::string> names = Split(path, path.find('/') == std::string::npos ? '.' : '/');
    stage::Clip* at = base;
    size_t next = 0;
    if (names[0] == "_root") {
        at = engine->Root;
        next = 1;
    } else if (names.size() > 1 && names[0] == "Main" && names[1] == "Root") {
        at = engine->Root;
        next = 2;
    } else if (base && !Offers(base, names[0])) {
        // When the base knows nothing of the first name, the path is taken to start at the root.
        at = engine->Root;
    }
    while (at && next + 1 < names.size()) at = at->Child(names[next++]);
    // The last name is not checked, since it may be a child, a value or an operation. So only a
    // missing clip on the way, or a missing base, leads on to the room below.
    if (at) return {at, next < names.size() ? names[next] : ""};

    stage::Clip* room = engine->curScene ? engine->curScene->Movie : nullptr;
    // The second try starts at the room itself, where the names are equal, so the function calls
    // itself once at most.
    bool isLastTry = !base || !room || base->Name == room->Name;
    return isLastTry ? PathEnd{} : FollowPath(room, path);
}

const std::function<void(const std::string&)>* FindOperation(stage::Clip* base,
                                                             const std::string& path) {
    PathEnd end = FollowPath(base, path);
    if (!end.Owner) return nullptr;
    const auto& operations = end.Owner->Data->Operations;
    auto found = operations.find(end.Name);
    return found == operations.end() ? nullptr : &found->second;
}

}  // namespace

// SignalTimers is asked only about a name that is not listed yet. A name that it takes is not
// listed, so HasAction will not find it afterwards.
void AddAction(const std::string& name) {
    if (name.empty()) return;
    auto& actions = engine->Facts->Actions;
    bool isSet = std::find(actions.begin(), actions.end(), name) != actions.end();
    if (!isSet && !SignalTimers(name)) actions.push_back(name);
    UpdateSceneDisfraces();
}

void RemoveAction(const std::string& name) {
    std::erase(engine->Facts->Actions, name);
    UpdateSceneDisfraces();
}

bool HasAction(const std::string& name) {
    const auto& actions = engine->Facts->Actions;
    return !name.empty() && std::find(actions.begin(), actions.end(), name) != actions.end();
}

void AddActions(const std::string& names) {
    for (const std::string& name : Split(names, ';')) AddAction(name);
}

void RemoveActions(const std::string& names) {
    for (const std::string& name : Split(names, ';')) RemoveAction(name);
}

// All terms must hold. "KEY;DONTHAVE@door" needs KEY set and DOOR not set: a term without "@"
// means HAVE, and the name is put into capitals, so a condition finds only actions that were added
// in capitals. An empty term fails, as HasAction denies an empty name. A word other than HAVE or
// DONTHAVE before the "@" tests nothing.
bool CheckCondition(const std::string& condition) {
    if (condition.empty()) return true;
    for (const std::string& term : Split(condition, ';')) {
        size_t at = term.find('@');
        std::string test = at == std::string::npos ? "HAVE" : term.substr(0, at);
        std::string action = ToUpper(at == std::string::npos ? term : term.substr(at + 1));
        if (test == "HAVE" && !HasAction(action)) return false;
        if (test == "DONTHAVE" && HasAction(action)) return false;
    }
    return true;
}

// The name may itself be a reference: if X holds COLOR, "<X>" sets COLOR. The value is kept as
// text, so a number or a clip is stored as what ToText makes of it.
void SetVar(const std::string& name, const Value& value) {
    std::string meant = ResolveVars(name).ToText();
    if (DynamicVar* var = FindVar(meant))
        var->Value = value.ToText();
    else
        engine->Facts->DynamicVars.push_back({meant, value.ToText()});
}

// DRAGGED_ITEM and TARGET are answered before the list is searched, so a variable set under one of
// these names is not seen. Without an item they give an empty text, while an unknown name gives an
// empty Value. Only DRAGGED_ITEM falls back on the inventory when the task has no item to offer.
Value GetVar(const std::string& name, const objTask* task, bool warn) {
    const objFriend* flow = task ? task->OwnerFriend : nullptr;
    if (name == "DRAGGED_ITEM")
        return ItemName(flow && flow->DragItem ? flow->DragItem
                                               : engine->Inventory->LastItemDragged);
    if (name == "TARGET") return ItemName(flow ? flow->TargetItem : nullptr);
    if (DynamicVar* var = FindVar(name)) return var->Value;
    if (warn && !name.empty())
        WriteLog("WARNING!!!!!!!!!! La variable dinamica: " + name + " no existe");
    return {};
}

Value ResolveVars(const Value& value, const objTask* task) {
    if (!value.IsText()) return value;
    std::string text = value.ToText();
    bool isReference =
        text.starts_with('<') && text.ends_with('>') && text.find('<', 1) == std::string::npos;
    // A lone reference to an unknown variable gives nothing, whereas FillIn writes "undefined"
    // into a longer text.
    if (isReference) return FollowRootPath(GetVar(text.substr(1, text.size() - 2), task, false));
    if (text.find('<') != std::string::npos && text.find('>') != std::string::npos)
        return FollowRootPath(FillIn(text, task));
    if (text.starts_with('*')) return FollowRootPath(GetVar(text.substr(1), task));
    return FollowRootPath(value);
}

Value eval(stage::Clip* base, const Value& path) {
    if (!path.IsText()) return path;
    if (path.ToText().empty()) return {};
    PathEnd end = FollowPath(base, path.ToText());
    if (!end.Owner) return {};
    if (end.Name.empty()) return end.Owner;
    // A child hides a value of the same name. The values are functions and are called only on
    // request, so the result is that of this moment.
    if (stage::Clip* child = end.Owner->Child(end.Name)) return child;
    const auto& values = end.Owner->Data->Values;
    auto found = values.find(end.Name);
    return found == values.end() ? Value() : found->second();
}

bool HasOperation(stage::Clip* base, const std::string& path) {
    return FindOperation(base, path) != nullptr;
}

// False means that no operation was found; how a found one fared is not told.
bool CallOperation(stage::Clip* base, const std::string& path, const std::string& argument) {
    const auto* operation = FindOperation(base, path);
    if (operation) (*operation)(argument);
    return operation;
}

std::string DotsToSlashes(std::string path) {
    std::replace(path.begin(), path.end(), '.', '/');
    return path;
}

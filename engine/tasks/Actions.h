#pragma once

#include <string>
#include <vector>

#include "engine/core/Value.h"

// The state of the story: facts that hold ("PUSO_TRAJE"), variables, and the references to them in
// the parameters of tasks.

namespace stage {
class Clip;
}

struct objTask;

// A variable and its value, always a text.
struct DynamicVar {
    std::string Name;
    std::string Value;
};

struct FactState {
    // The names of the facts that hold.
    std::vector<std::string> Actions;
    std::vector<DynamicVar> DynamicVars;
};

// A name that a watcher waits for switches the watcher and is not kept.
void AddAction(const std::string& name);
void RemoveAction(const std::string& name);
bool HasAction(const std::string& name);
// Several names joined by ";".
void AddActions(const std::string& names);
void RemoveActions(const std::string& names);

// Terms joined by ";" that must all hold: "HAVE@FACT", "DONTHAVE@FACT" or just "FACT". Other
// operators hold. Decisions of flows have a larger language of their own.
bool CheckCondition(const std::string& condition);

void SetVar(const std::string& name, const Value& value);
// Nothing when there is no such variable. "DRAGGED_ITEM" and "TARGET" name the items of the task's
// flow.
Value GetVar(const std::string& name, const objTask* task = nullptr, bool warn = true);

// What a parameter means now: "<NAME>" and "*NAME" stand for a variable, also within a text, and
// "Main.Root." begins the path of a clip or of a value that a clip offers.
Value ResolveVars(const Value& value, const objTask* task = nullptr);

// The clip at the end of a path of names joined by "/" (or by "." when there is no "/"), or the
// value that a clip offers there. Nothing when the path leads nowhere. Paths that lead nowhere from
// `base` are tried again from the current scene. A clip is its own result.
Value eval(stage::Clip* base, const Value& path);
// Calls an operation that a clip offers. False when there is none at the end of the path.
bool HasOperation(stage::Clip* base, const std::string& path);
bool CallOperation(stage::Clip* base, const std::string& path, const std::string& argument = "");
std::string DotsToSlashes(std::string path);

#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/core/Value.h"
#include "stage/Clip.h"

struct objItem;
struct objScene;
struct objTask;

// What the engine knows about a clip: `clip->Data`, there for every clip.
struct ClipData {
    // The task that the clip's marker frames finish.
    objTask* Task = nullptr;
    // A task or the engine has the clip playing.
    bool IsPlaying = false;
    // A task moves the clip.
    bool IsMoving = false;
    // Part of a room that handles its own presses, without being an item.
    bool Interactive = false;

    objItem* OwnerItem = nullptr;
    objItem* ParentObject = nullptr;
    // The item whose pointer listeners the clip carries.
    objItem* ListenerItem = nullptr;

    // A character's facing and face.
    std::optional<std::string> Facing;
    std::optional<std::string> Expresion;
    std::optional<double> OriginalScaleX;
    std::optional<double> OriginalScaleY;

    // What tasks may reach by a path: only what the clip's own code put here.
    std::map<std::string, std::function<void(const std::string& argument)>> Operations;
    std::map<std::string, std::function<Value()>> Values;
    // Called when the clip is shown as a screen, with the label that it shows.
    std::function<void(const std::string& label)> Init;
};

#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/LangText.h"
#include "engine/core/Value.h"
#include "engine/tasks/objTask.h"

// A flow: the steps that run when an item is clicked, used, or named by another flow. It is named
// after the item whose use on the owner runs it; rooms also keep freely named ones.
struct objFriend {
    explicit objFriend(std::string name) : Name(std::move(name)) {}

    int Index = 0;
    std::string Name;
    // The owner.
    objItem* Item = nullptr;
    // The item that the flow acts on, and the one that is used on it.
    objItem* TargetItem = nullptr;
    objItem* DragItem = nullptr;
    // The inventory box of the item in use.
    stage::Clip* DragMovie = nullptr;

    // Building. The parent is another task's name, "START", "START_INV", or empty for a task that
    // starts only on demand.
    objTask* AddTask(const std::string& name, std::string kind, const Value& subKind,
                     const Value& val, const std::string& parent);
    // The captions shown while the friend item is held over the owner, and over its own box. The
    // first call gives the second language.
    void AddMessage(const std::string& caption, const std::string& caption2);
    // Finds every task's parents. False when a task has a parent that may not be one, such as a
    // decision; the engine has then been stopped.
    bool ResolveTasks();

    std::vector<objTask*> Tasks;
    objTask* EntryTask = nullptr;
    // The entry when TargetItem is carried.
    objTask* EntryInvTask = nullptr;

    // The first one of that name, or null.
    objTask* FindTask(const std::string& name) const;
    bool HasTaskOfKind(const std::string& kind, const std::string& subKind = "") const;
    void StartTask(const std::string& name);
    // Stops, or lets run again, the clips that the flow's tasks have playing.
    void PauseAnimations(bool pause);

    LangText Messages{{std::nullopt}};
    LangText Messages2{{std::nullopt}};
    std::optional<std::string> UseCaption() const;
    std::optional<std::string> UseCaption2() const;
    bool ShowCaption = true;
    bool ShowCaption2 = true;

    // The START_INV entry may run when one carried item is used on another.
    bool AllowInInventory = true;
    // Locks all input while this is the main flow.
    bool BlockInput = false;
    // The flow for uses that the target has no flow for.
    bool NoFriendHandle = false;
    // The flow that runs when the player skips the opening.
    bool IsSkipIntro = false;

    // While it runs; State is 1 then.
    int State = 0;
    bool FreeFlow = false;
    int PassedFrames = 0;
    // Passes in a row without a busy task. An idle flow stands at 2.
    int conFinalizado = 2;
    // A walk that the player may interrupt has ended.
    bool LastWalkTask = false;
};

#pragma once

#include <string>
#include <vector>

struct objFriend;
struct objItem;
struct objTask;

// Flows run here. One of them at most is the main flow, which the player's click or a queued flow
// starts and which keeps the pointer blocked; free flows run beside it.

struct FlowState {
    // The flow that starts next, once no main flow runs and its frames have passed.
    objFriend* FriendToLunch = nullptr;
    int curFramesDelay = 0;
    int TotalFramesDelay = 0;
    // While set, only allowed items start flows.
    objTask* RestrictionTask = nullptr;
    std::vector<std::string> AllowedItems;
    objTask* SceneChangeTask = nullptr;
};

// One step of everything: watchers, the queued flow, the main flow, the free flows.
void ProcessTasks();

// Starts a flow at its entry, or at `startTask`. Refused while another main flow runs. `usedOn` is
// only for the log.
void InitTasks(objFriend* flow, const std::string& startTask = "", objItem* usedOn = nullptr,
               bool free = false);
void StartQueuedFlow();
// Starts the flow that the task names by ItemName and FriendToLunch: as the next main flow, or at
// once as a free flow when the task says so.
void LaunchFlow(const objTask& task);

// Ends a flow; null stands for the main flow. `stopFirst` also ends what its tasks have open.
void FinishFlow(objFriend* flow = nullptr, bool stopFirst = false);
// Ends what tasks have open (scene change, screen, bubbles, dialogue, menus) and all walks, then
// the flow; null stands for all flows.
void StopAllTasks(objFriend* flow = nullptr, bool keepWalkers = false);
bool IsFreeFlowRunning(const objFriend* flow);

// Items whose flows may start during an item restriction. "NAME%" allows all that begin so.
void AllowItem(const std::string& name);
void DisallowItem(const std::string& name);
bool MatchAllowedItem(const std::string& name);

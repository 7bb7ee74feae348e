#pragma once

#include <string_view>
#include <vector>

struct objTask;

// What one kind of task does at each turn of its life. An empty step does nothing.
struct TaskKind {
    std::string_view Code;
    // Right after the task was made, before the room script writes its settings: takes `val` into
    // the kind's own fields and says whether the walk grid is refreshed at the end.
    void (*Build)(objTask&) = nullptr;
    // Once, when all rooms are built.
    void (*Prepare)(objTask&) = nullptr;
    void (*Perform)(objTask&) = nullptr;
    // On every pass while the task is in state kTaskStepped, or in state kTaskRunning.
    void (*Process)(objTask&) = nullptr;
    void (*ProcessRunning)(objTask&) = nullptr;
    // At its end, before and after the task's state changes. False ends `Finish` there.
    bool (*EndEarly)(objTask&) = nullptr;
    bool (*EndEffects)(objTask&) = nullptr;
    // The character takes the task's Position at the end.
    bool StandsAtEnd = true;
    // Other tasks may wait for its end. False where the kind itself starts what comes next.
    bool CanBeParent = true;
};

// Null for an unknown code.
const TaskKind* FindTaskKind(std::string_view code);

// One list for each file in engine/tasks/kinds.
std::vector<TaskKind> FlowKinds();
std::vector<TaskKind> AdKinds();
std::vector<TaskKind> DecideKinds();
std::vector<TaskKind> ItemMovieKinds();
std::vector<TaskKind> WalkKinds();
std::vector<TaskKind> SceneCharacterKinds();
std::vector<TaskKind> EventKinds();
std::vector<TaskKind> SpeechKinds();
std::vector<TaskKind> ScreenSoundKinds();
std::vector<TaskKind> InputKinds();
std::vector<TaskKind> MoveKinds();
std::vector<TaskKind> WorldKinds();

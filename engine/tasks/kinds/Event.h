#pragma once

#include <string>
#include <vector>

struct objScene;
struct objTask;

// Watchers are EVENT tasks. No flow runs them: the scheduler polls them on every pass while they
// are armed, and one whose condition holds queues a flow.

struct WatcherState {
    // The scenes that have watchers.
    std::vector<objScene*> EventScenes;
    // A countdown that may fire was polled in this pass.
    bool TimerRunning = false;
    // The countdown that the tester buttons act on.
    objTask* TimerTask = nullptr;
    // The frame in which a watcher last queued its flow.
    int LastCheckEventDelayFrame = 0;
};

// One pass of all watchers. True when one fired; nothing else runs in that pass.
bool PollWatchers();
// Arms or disarms the first watcher that waits for this action. False when none does.
bool SignalTimers(const std::string& action);

void EnableEvent(objTask& watcher);
void DisableEvent(objTask& watcher);

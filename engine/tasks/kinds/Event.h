#pragma once

#include <string>

struct objTask;

// Watchers are EVENT tasks. No flow runs them: the scheduler polls them on every pass while they
// are armed, and one whose condition holds queues a flow.

// One pass of all watchers. True when one fired; nothing else runs in that pass.
bool PollWatchers();
// Arms or disarms the first watcher that waits for this action. False when none does.
bool SignalTimers(const std::string& action);

void EnableEvent(objTask& watcher);
void DisableEvent(objTask& watcher);

#pragma once

struct objTask;

// One pass of a SCENE task that has changed the room: the old room fades into the new one, or has
// gone already.
void ProcessSceneFade(objTask& change);
// Cuts a fade short.
void EndSceneFade();

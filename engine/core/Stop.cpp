/*
 * Cuts the engine off from the stage by removing its listeners from the root, then marks the game
 * as over and blocks the input. A fatal message must be logged before the stop, which reports the
 * last one.
 */
#include "engine/core/Stop.h"

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/InputLocks.h"
#include "engine/core/Log.h"
#include "stage/Stage.h"

void RemoveMouseListeners() {
    engine->Stage->Root().Unlisten(stage::EventKind::Down, kEngineListener);
    engine->Stage->Root().Unlisten(stage::EventKind::Up, kEngineListener);
}

void RemoveAllListeners(bool gameEnded) {
    // GameOver is set further down, so a second stop gives no reason again.
    if (!gameEnded && !engine->GameOver) WriteStopReason();
    stage::Clip& everything = engine->Stage->Root();
    everything.Unlisten(stage::EventKind::EnterFrame, kEngineListener);
    everything.Unlisten(stage::EventKind::ExitFrame, kEngineListener);
    everything.Unlisten(stage::EventKind::KeyDown, kEngineListener);
    RemoveMouseListeners();
    engine->GameOver = true;
    engine->Input->Locks = AllBlocked(true);
}

void Fatal(const std::string& message) {
    WriteLog(message);
    RemoveAllListeners();
}

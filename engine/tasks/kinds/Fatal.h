#pragma once

#include <string>

#include "engine/core/Log.h"
#include "engine/core/MainLoop.h"

// A mistake in the rooms that no flow can go on with: says so and stops the engine.
inline void Fatal(const std::string& reason) {
    WriteLog("FATAL ERROR: " + reason);
    RemoveAllListeners();
}

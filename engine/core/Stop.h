#pragma once

#include <string>

// Stopping the engine.

// The name under which the engine listens to the stage.
constexpr char kEngineListener[] = "engine";

void RemoveMouseListeners();
// For good: no pass, no press and no key reaches the engine any more. The message logged last goes
// to the error output as the reason, unless the game simply came to its end.
void RemoveAllListeners(bool gameEnded = false);
// A mistake in the game's data that nothing can go on with: says so and stops the engine.
void Fatal(const std::string& message);

#pragma once

#include <vector>

struct objScene;
struct objTask;

// Where the player may be when the task starts: in the room of its flow, or where an earlier step
// has led.
std::vector<objScene*> RoomsOf(const objTask& task);

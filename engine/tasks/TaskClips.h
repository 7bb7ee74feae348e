#pragma once

#include <string>

#include "engine/core/Value.h"

struct objItem;
struct objTask;

// A clip by its path from the root, or else from the current room. Null when there is none.
stage::Clip* FindMovie(const Value& path);
// The same for a path that may hold variables. An empty one names no clip.
stage::Clip* FindMovieFor(const objTask& task, const std::string& path);

// The way a character must turn to face a thing or a clip: "FRONT", "BACK", "LEFT" or "RIGHT".
std::string GetDirectionTo(const stage::Clip* character, const stage::Clip* target);
std::string GetDirectionTo(const stage::Clip* character, const objItem* target);

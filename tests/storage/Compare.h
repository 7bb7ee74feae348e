#pragma once

#include <string>

namespace stage {
class Clip;
}

// All that can be seen of a clip and its parts, and in which order they lie, as text.
std::string Look(const stage::Clip& clip);
// The lines in which two stored games differ, with the records that they belong to.
std::string Differences(const std::string& one, const std::string& other);

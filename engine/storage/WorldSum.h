#pragma once

#include <cstdint>

// Stored games refer to records by their numbers, to clips by their names and to poses by their
// frames, so they fit only the world that they come from. This tells worlds apart. Texts and
// drawings do not count, nor does anything outside of the rooms.
std::uint64_t SumOfWorld();

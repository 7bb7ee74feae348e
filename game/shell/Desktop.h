#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/shell/Main.h"

// The game as a program of the desktop, from its start to the end of its window. Answers what the
// program is to end with. Who watches hears of every run right after its start.
int RunOnDesktop(const std::vector<std::string>& words,
                 const std::function<void(Main& program)>& watch = {});

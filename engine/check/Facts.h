#pragma once

#include <set>
#include <string>

// Every fact that something in the loaded game sets at some time, in capitals: a task, a watcher, a
// conversation or the engine itself.
std::set<std::string> FactsEverSet();

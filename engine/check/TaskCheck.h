#pragma once

#include <functional>
#include <set>
#include <string>

struct objTask;

// Everything that the task names must be there when it runs, and the facts that it asks for must be
// among those that something sets. Each fault is told once.
void CheckTask(const objTask& task, const std::set<std::string>& facts,
               const std::function<void(const std::string&)>& tell);

#pragma once

#include <functional>
#include <string>

struct objTask;

// Everything that the task names must be there when it runs. Each fault is told once.
void CheckTask(const objTask& task, const std::function<void(const std::string&)>& tell);

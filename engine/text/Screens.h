#pragma once

struct objTask;

// Shows the clip of a SCREEN task over the whole stage, until it finishes its task.
void ShowScreen(objTask* task);

#pragma once

struct objTask;

// Shows the clip of a SCREEN task over the whole stage, until it finishes its task.
void ShowScreen(objTask* task);
// Takes the screen away, unless its task leaves it there.
void HideCurrentScreen();

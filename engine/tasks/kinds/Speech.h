#pragma once

#include <string>

struct objItem;
struct objTask;

// Shows a face on a character: the one given, or else the task's, or else the one that it has. A
// locked face wins over all. `remember` keeps a given face for later.
void ApplyExpresion(objTask& task, const std::string& expression = "", bool remember = false,
                    objItem* character = nullptr);

// Ends the text in the first bubble, or in the one of the free flows, and with it, when asked to,
// the flow that showed it.
void ClosePanelTask(bool endFlow = false);
void ClosePanelTaskFreeFlow(bool endFlow = false);

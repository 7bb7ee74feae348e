#pragma once

#include <string>

struct objTask;

// Shows the message of a PANEL task over its speaker and starts its time.
void ShowPanel(objTask* task);
// Closes the panel texts whose time is up, once a frame.
void ProcessPopUpTimers();
// How long a text stays to be read, in frames.
int GetReadingFrames(const std::string& text);

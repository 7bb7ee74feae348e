#pragma once

#include <functional>
#include <string>

namespace stage {
class Clip;
}

// Makes a part of a screen a button: the hand over it, its looks "Normal", "Over" and "Pressed",
// and what a click does. A path leads to parts of parts: "mcOptions.mcMusic".
void MakeButton(stage::Clip* screen, const std::string& part, std::function<void()> press = {});

void Show(stage::Clip* screen, const std::string& part, bool shown = true);
void Write(stage::Clip* screen, const std::string& part, const std::string& text);

#pragma once

#include <string>

namespace stage {
class Clip;
}

// A button that mutes everything, and brings it back.
void MakeSoundButton(stage::Clip* screen, const std::string& part);
// All of them look as the volume is.
void ShowSoundButtons();

#pragma once

#include <string>

namespace stage {
class Clip;
}

// The buttons of the two menus: verbs for things of the room, texts for carried items.

// Options are numbered from 1.
void SetupMenuOption(stage::Clip* option, int number);
// The button's name tells the verb.
void SetupVerbButton(stage::Clip* button);

#pragma once

namespace stage {
class Clip;
}

// Something large to look at, until the player closes it ("mcScreen").
void SetUpCloseUp();
// Ends the task that shows a screen, and with it the screen.
void CloseScreen(stage::Clip* screen);

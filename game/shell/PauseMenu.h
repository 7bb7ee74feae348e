#pragma once

// The menu over the halted game ("mcExit"): go on, save, how to play, and the player's settings.
// The engine opens and closes it.
void SetUpPauseMenu();

#pragma once

// The one stored game.

// False when it could not be written; the old one is still there then.
bool SaveGame();
// Goes on where the stored game stood, in a world that has just been built. False when the text is
// damaged or belongs to another world.
bool LoadGame();

// Stops the engine and goes back to the title, which says that the game cannot go on.
void AbortLoadAndExit();

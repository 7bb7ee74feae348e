#pragma once

// The one stored game.

// False when it could not be written; the old one is still there then.
bool SaveGame();
// Goes on where the stored game stood, in a world that has just been built. False when the text is
// damaged or belongs to another world.
bool LoadGame();

// Finds out at start-up whether there is a stored game, and how the player likes it.
void InitSavePath();
// Stops the engine and goes back to the title, which says that the game cannot go on.
void AbortLoadAndExit();
void DeleteSavedGame();
// Empties the place of a game that cannot go on here. Its text is kept under another name.
void SetSavedGameAside();
// After the end of the game there is nothing to go on with.
void GlobalSaveFinishGame();

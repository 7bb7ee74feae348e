#pragma once

// The place of the one stored game.

constexpr char kSavedGameFile[] = "slot1.txt";
// The release that has written the stored game.
constexpr char kSavedReleaseFile[] = "game_version.txt";

// Finds out at start-up whether there is a stored game, and how the player likes it.
void InitSavePath();
void DeleteSavedGame();
// Empties the place of a game that cannot go on here. Its text is kept under another name.
void SetSavedGameAside();
// After the end of the game there is nothing to go on with.
void GlobalSaveFinishGame();

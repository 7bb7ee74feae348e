#pragma once

struct Document;
struct GameTexts;

// Tells the engine what the world consists of: the rooms and their scripts, where the characters
// start, the walk grids, the footprints of things and what is written on clips.
void BringWorld(Document& game, GameTexts& texts);

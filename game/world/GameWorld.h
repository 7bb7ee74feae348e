#pragma once

#include <string>
#include <vector>

struct Document;
struct GameTexts;

// Tells the engine what the world consists of: the rooms and their scripts, where the characters
// start, the walk grids, the footprints of things and what is written on clips.
void BringWorld(Document& game, GameTexts& texts);

// For whoever works on a room: a new game begins there, with what its script gives to one.
void BeginIn(const std::string& room, Document& game);
// Those that somebody lives in.
std::vector<std::string> RoomsToBeginIn();

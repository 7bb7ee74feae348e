#pragma once

#include <string>

struct objScene;

// The character of that clip name stands in this room now. Its wing, when it has the room, follows.
void SetCharacterScene(const std::string& movieName, objScene* scene);
// Brings a character, by its clip's name, into a room that has a copy of it, and shows that copy.
// The one in the room that it leaves is hidden when asked.
void MoveCharacterToScene(const std::string& movieName, objScene* target,
                          bool hideInOldScene = true);

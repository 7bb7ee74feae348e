#pragma once

#include <string>
#include <vector>

// Walks all tables of the loaded game and names everything that leads nowhere: items, clips, frame
// labels, flows, tasks, scenes, sounds, decisions without a last branch, texts that lack a
// language. Such mistakes would otherwise freeze the game without a word. Names that hold variables
// are known only in play and are passed over.
std::vector<std::string> CheckContent();

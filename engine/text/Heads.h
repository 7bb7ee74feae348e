#pragma once

#include <string>

struct objItem;

// Puts a character's head on its locked face, or else on the one that it has.
void RefreshHead(const objItem* character);
// The heads of all who are seen, once a frame.
void RefreshHeads();

// The frame where an animation ends, for testers who skip animations; -1 when it is not known.
void AddAnimationEndFrame(const std::string& parent, const std::string& clip,
                          const std::string& label, int frame);
int GetAnimationEndFrame(const std::string& parent, const std::string& clip,
                         const std::string& label);

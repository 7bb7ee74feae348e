#pragma once

#include <string>

// Keeps every character's head on the face that it is to show.
void RefreshHeads();

// The frame where an animation ends, for testers who skip animations; -1 when it is not known.
void AddAnimationEndFrame(const std::string& parent, const std::string& clip,
                          const std::string& label, int frame);
int GetAnimationEndFrame(const std::string& parent, const std::string& clip,
                         const std::string& label);

#pragma once

#include <map>
#include <optional>
#include <string>

#include "stage/Geometry.h"

namespace stage {
class Clip;
}

struct Bubble;
struct objItem;

struct HeadState {
    // By "parent|clip|label".
    std::map<std::string, int> AnimationEndFrames;
};

// Puts a character's head on its locked face, or else on the one that it has.
void RefreshHead(const objItem* character);
// The heads of all who are seen, once a frame.
void RefreshHeads();

// Moves the mouth of whoever speaks in the bubble, for as long as it takes to say the text.
void MoveMouth(Bubble& bubble);

// Where the speaker's head is, in the root's coordinates. None while it cannot be seen.
std::optional<stage::Point> HeadPlace(const stage::Clip* speaker);

// The frame where an animation ends, for testers who skip animations; -1 when it is not known.
void AddAnimationEndFrame(const std::string& parent, const std::string& clip,
                          const std::string& label, int frame);
int GetAnimationEndFrame(const std::string& parent, const std::string& clip,
                         const std::string& label);

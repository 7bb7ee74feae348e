#pragma once

#include <map>
#include <optional>
#include <string>

#include "stage/Geometry.h"

namespace stage {
class Clip;
}

struct objItem;

struct HeadState {
    // By "parent|clip|label".
    std::map<std::string, int> AnimationEndFrames;
};

// Puts a character's head on its locked face, or else on the one that it has.
void RefreshHead(const objItem* character);
// The heads of all who are seen, once a frame.
void RefreshHeads();

// Where the head of a drawn speaker is, in the root's coordinates. None while it cannot be seen.
std::optional<stage::Point> HeadPlace(const stage::Clip* graph);

// The frame where an animation ends, for testers who skip animations; -1 when it is not known.
void AddAnimationEndFrame(const std::string& parent, const std::string& clip,
                          const std::string& label, int frame);
int GetAnimationEndFrame(const std::string& parent, const std::string& clip,
                         const std::string& label);

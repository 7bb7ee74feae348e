#pragma once

#include <optional>
#include <string>

struct objMovieCharacter;

// How a standing character is drawn.
struct StandPose {
    std::string Label;
    // Unset: the clip keeps its mirror, or its facing.
    std::optional<bool> Mirrored;
    std::optional<std::string> Facing;
};

// `mode` is "FRONT", "BACK", "LEFT", "RIGHT", "LATERAL" (the side to which the clip is turned now),
// or the label of a pose; empty for the lateral drawing as it is.
StandPose FindStandPose(const objMovieCharacter& who, const std::string& mode, bool mirrored);

#pragma once

#include <map>
#include <string>
#include <vector>

#include "stage/clips/Joints.h"

namespace stage {

// data-poses: "stand-lateral 5 crouch-lateral 10 . 5 stand-lateral". The numbers are frames from
// one pose to the next; without them the poses are spread evenly.
struct PoseRun {
    struct Step {
        std::string Pose;
        // Frames since the pose before it.
        int After = 0;
    };

    std::vector<Step> Steps;
    bool Timed = false;

    // `known` are runs with a name of their own. False when the text is no run of poses.
    bool Read(const std::string& text,
              const std::map<std::string, std::vector<std::string>>& known);
    // The frames that the numbers ask for.
    int Frames() const;
    // The posture on a frame of `count`; `postures` belong to the steps.
    Posture At(int frame, int count, const std::vector<Posture>& postures) const;
};

}  // namespace stage

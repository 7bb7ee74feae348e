/*
 * Turns a requested mode into the label, mirror and facing of a standing character, changing
 * nothing on the character itself. The chosen label passes through the character's own Label at
 * the end.
 */
#include "engine/world/StandPose.h"

#include "engine/core/Value.h"
#include "engine/world/objMovieCharacter.h"

StandPose FindStandPose(const objMovieCharacter& who, const std::string& mode, bool mirrored) {
    std::string facing = ToUpper(mode);
    StandPose pose;
    if (mode.empty()) {
        pose.Label = "Stand_Lateral";
    } else if (facing == "FRONT" || facing == "BACK") {
        pose.Label = facing == "FRONT" ? "Stand_Front" : "Stand_Back";
        pose.Facing = facing;
        if (!who.NoFrontWalk) pose.Mirrored = false;
    } else if (facing == "LEFT" || facing == "RIGHT" || facing == "LATERAL") {
        std::string otherSide = who.LateralSide == "LEFT" ? "RIGHT" : "LEFT";
        // "LATERAL" reads the present mirror and leaves it unset; a named side sets it. With
        // LateralSide "LEFT", a mirrored clip faces "RIGHT", and asking for "RIGHT" gives Mirrored
        // true.
        if (facing == "LATERAL")
            facing = mirrored ? otherSide : who.LateralSide;
        else
            pose.Mirrored = facing != who.LateralSide;
        pose.Label = who.SingleLateralWalk ? "Stand_Lateral"
                     : facing == "LEFT"    ? "Stand_Lateral_I"
                                           : "Stand_Lateral_D";
        pose.Facing = facing;
    } else {
        // Taken as written: the capitals in `facing` serve only the comparisons.
        pose.Label = mode;
    }
    pose.Label = who.Label(pose.Label);
    return pose;
}

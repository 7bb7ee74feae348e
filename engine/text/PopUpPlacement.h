#pragma once

#include <optional>
#include <string>

#include "stage/Geometry.h"

// What decides where a bubble goes. All boxes are in the root's coordinates.
struct PopUpPlacement {
    std::string Source;
    // "A" for the controlled character and for captions.
    std::string Style;
    // The bubble as large as it will be, where it was last.
    stage::Rect Bubble;
    // The clip that the bubble belongs to, and the drawing that should stay in sight.
    stage::Rect Anchor;
    std::optional<stage::Rect> Speaker;

    // Placed on the anchor by the two words, else above it.
    bool Centred = false;
    std::string Vertical = "BOTTOM";
    std::string Horizontal = "CENTER";

    // Beside the speaker instead of over it.
    bool Adjusted = false;
    // "AUTO", "LEFT" or "RIGHT".
    std::string Side = "AUTO";
    // Where the controlled character looks; empty when there is none.
    std::string Facing;
    // "CHAR_LEFT", "OTHER_RIGHT" and so on: the side for characters who look front or back.
    std::string FrontPlacement;
    // A panel text that names no speaking clip.
    bool SpeaksForItself = false;

    // "UP" or "DOWN" over a box of the inventory.
    std::string BoxRow;
    stage::Point Offset;
};

stage::Rect PlaceBubble(const PopUpPlacement& bubble);
// Ten units from the edges; a box that is too wide begins at the left one.
stage::Rect ClampedToStage(stage::Rect box);

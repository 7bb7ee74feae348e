#pragma once

#include "stage/Geometry.h"

struct objScene;

struct PressRecord {
    stage::Point At;
    // None when it was on the button of a screen.
    const objScene* Room = nullptr;
    // When it was, or when the next room came to light.
    int Frame = 0;
};

// To be called for each press on a room or on a button.
void RememberPress(const objScene* room);
// Whether the pointer has pressed in the same place before, and so led here or closed a screen just
// now. The second press of a double click is not meant for what has come to light under it.
bool IsSecondPress();

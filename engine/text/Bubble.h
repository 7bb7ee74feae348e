#pragma once

#include <string>

#include "stage/Geometry.h"

namespace stage {
class Clip;
}

struct objTask;

// How a bubble was drawn last, so that a saved game can show it again.
struct BubbleLook {
    bool Visible = false;
    double X = 0;
    double Y = 0;
    // Of the text, without the box.
    double Width = 0;
    double Height = 0;
    // "A" for the controlled character and for captions.
    std::string Style;
    bool Rounded = false;
    // A caption: one line without a box.
    bool SingleLine = false;
    std::string Text;
    double FontSize = 15;
    // A tail towards the speaker's head. Captions and voices have none.
    bool HasTail = false;
    stage::Point Head;
};

// One of the two bubbles in which every text over a room is shown.
struct Bubble {
    stage::Clip* Clip = nullptr;
    // Where texts of several lines break.
    double TextWidth = 0;
    // "TALK", "PANEL", "INV" or "DRAG"; empty while the bubble is closed.
    std::string LastSource;
    // The task whose text is shown and which ends with it.
    objTask* PanelTask = nullptr;
    // How long the panel text stays and how long it has been there, in frames. Beyond its duration
    // the count is at rest.
    int curDelay = 0;
    int curDelayTexto = 1;
    BubbleLook Look;
    // The clip of whoever speaks, and for how many frames the mouth still moves.
    const stage::Clip* Speaker = nullptr;
    int FramesToSay = 0;
};

struct BubbleState {
    // The main flow and everything outside flows speak in the first bubble, free flows in the
    // second.
    Bubble PopUp;
    Bubble PopUp2;
};

#pragma once

#include <string>

#include "engine/text/PopUp.h"

// How one text is to be shown, gathered from its task, the line of the conversation, the item that
// speaks and the game's own defaults.
struct PopUpSettings {
    // The task whose settings count; captions and lines of a conversation have none.
    const objTask* Task = nullptr;
    // The drawing of whoever speaks or is pointed at; null when there is none.
    const stage::Clip* Graph = nullptr;
    stage::Clip* Anchor = nullptr;
    // The bubble lies on the anchor, not above it.
    bool Centred = false;
    // It stands beside its speaker.
    bool Adjusted = false;
    // A vertical and a horizontal word; empty for the usual ones.
    std::string Alignment;
    stage::Point Offset;

    bool SingleLine = false;
    // It may grow wider so as not to be high.
    bool Widened = false;
    double ExtraWidth = 0;
    double FontSize = 15;
    bool Rounded = false;
};

PopUpSettings SettingsOf(const PopUpText& shown);

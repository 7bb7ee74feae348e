#pragma once

#include <optional>
#include <string>

#include "engine/text/Bubble.h"
#include "stage/Geometry.h"

struct objItem;

// A text for a bubble.
struct PopUpText {
    std::string Text;
    // The clip that speaks or is pointed at.
    stage::Clip* Anchor = nullptr;
    // "TALK" a line of a conversation, "PANEL" a task's message, "INV" the name of a carried item,
    // "DRAG" the name of what lies under the pointer.
    std::string Source;
    // "A" for the controlled character and for captions.
    std::string Style;
    objTask* Task = nullptr;
    std::optional<bool> Rounded;
    // The bubble of the free flows.
    bool Second = false;
    // A vertical and a horizontal word: "TOP;LEFT".
    std::string Alignment;
    // Whoever speaks, if the text hangs on something else.
    const stage::Clip* Speaker = nullptr;
};

// Finds the two bubbles on the root.
void SetupPopUps();
Bubble& BubbleOf(bool second);

// A bubble that shows a panel text takes nothing but another panel text until it closes.
void ShowPopUp(const PopUpText& shown);
// Any code but "PANEL" leaves a panel text where it is.
void HidePopUp(const std::string& code, bool second = false);
void ClosePopUp(bool second = false);
// Shows a bubble again as a saved game describes it.
void RestorePopUp(Bubble& bubble);

// In the root's coordinates.
stage::Rect GetVisibleBounds(const stage::Clip* clip);
// Hides the options button while a bubble covers it.
void RefreshSetupButton();

// The drawing to which an item's texts belong; null for an item without a clip.
stage::Clip* SpeakingPart(const objItem* item);

#pragma once

struct objFriend;

struct SkipIntroState {
    bool SkipIntroVisible = false;
    objFriend* SkipIntroFriend = nullptr;
};

// The button that lets the player skip the opening. While it shows, the score does not count.
void ShowSkipIntro();
void HideSkipIntro();
// Ends all that runs and starts the flow that stands for the rest of the opening.
void OnSkipIntroClick();

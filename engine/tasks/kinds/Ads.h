#pragma once

struct objTask;

// Video ads between rooms. The game's document asks for them and shows them, and answers here.

struct AdState {
    objTask* RequestAdTask = nullptr;
    // On the stage's clock.
    double AdRequestedAt = 0;
    objTask* ShowAdTask = nullptr;
    bool ShowingAd = false;
};

// The ad that a task asked for is there. One that comes too late is not wanted any more.
void AdArrived();
// The ad was closed, or there is none.
void AdBreak_ResumeGame();

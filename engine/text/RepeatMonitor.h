#pragma once

struct objItem;

// Counts how often the player uses things in vain, so that nobody comments on every try.
struct RepeatMonitor {
    objItem* LastDragged = nullptr;
    objItem* LastTarget = nullptr;
    int AttemptCount = 0;
    int AttemptThreshold = 4;
    // The same pair again.
    int RepeatCount = 0;
    int RepeatThreshold = 1;

    void Process(objItem* dragged, objItem* target, bool counted);
    void Reset();
};

struct WrongUseState {
    RepeatMonitor WrongUseTracker;
    bool TrackWrongUses = false;
    bool WrongUseCounterOn = false;
};

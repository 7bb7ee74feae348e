#pragma once

// What testers and developers have switched on.
struct TesterState {
    bool DebugMode = false;
    bool ShowMapAtFlowEnd = false;
    // A press closes texts that would not close on a press.
    bool FastPanel = false;
    bool FastTestingUsed = false;
    // Asks for the main flow's end.
    bool AbortFlowRequested = false;
    // The sorts write what they do to the log.
    bool TraceSortDepths = false;
    bool TraceSortSlots = false;
};

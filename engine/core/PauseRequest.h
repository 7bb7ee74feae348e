#pragma once

#include <vector>

namespace stage {
class Clip;
}

struct PausedMovie {
    stage::Clip* Movie = nullptr;
    int Frame = 1;
};

// Pause and autosave.
struct PauseState {
    bool PauseRequested = false;
    int PauseStep = 0;
    bool BackPausing = false;
    bool ClosingExitMenu = false;
    int BackStep = 0;
    bool BackPressed = false;
    bool PauseClickInProgress = false;
    // Clips that play on their own, with the frames on which the pause holds them.
    std::vector<PausedMovie> PlayingMovies;
    // All that could, parents first: they bring their children back.
    std::vector<PausedMovie> FramesAtPause;

    // The game offers to save by itself.
    bool AutoSaveAvailable = true;
    bool SavePending = false;
    int SaveWaitFrames = 0;
    bool AutoSaving = false;
    double SecondsSinceSave = 0;
    double SecondsAutoSave = 5 * 60;
    // How long a save that is due waits for the end of a flow.
    double AutoSaveToleranciaSeconds = 60;
    int NewVersionSaved = 0;
};

// Asks for a pause, or for its end; the main loop serves it over the next passes. Refused while a
// pause is being entered or a save is under way.
void HandleBackPressed();

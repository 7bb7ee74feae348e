#pragma once

#include <vector>

namespace stage {
class Clip;
}

struct objTask;

struct ScreenState {
    objTask* ScreenTask = nullptr;
    stage::Clip* curMovieScreen = nullptr;
    stage::Clip* LastMovieScreen = nullptr;
    // Clips that MASK tasks have masked.
    std::vector<stage::Clip*> MaskedMovies;
    // The panel for sharing the game can be shown; the task has it open.
    bool FacebookShareReady = false;
    objTask* FacebookShareTask = nullptr;
};

// Shows the clip of a SCREEN task over the whole stage, until it finishes its task.
void ShowScreen(objTask* task);
// Takes the screen away, unless its task leaves it there.
void HideCurrentScreen();

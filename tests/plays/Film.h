#pragma once

#include <filesystem>
#include <string>

#include "stage/Painter.h"

// Pictures of a play, for whoever draws. They are taken when VEXLINGS_FILM names a folder, of the
// frames in VEXLINGS_FRAMES: "12" is every 12th, "270-330" all from one to the other, "270-330/2"
// every second of them. Each picture is named by its frame, the room and the player's step.
class Film {
public:
    Film();
    // One frame more has been played.
    void Expose(const stage::Clip& root, const std::string& room, const std::string& step);

private:
    std::filesystem::path _folder;
    int _first = 0;
    int _last = 1'000'000;
    int _every = 12;
    int _frame = 0;
    stage::Painter _painter;
};

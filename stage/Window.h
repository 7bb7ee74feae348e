#pragma once

#include <memory>
#include <string>

#include "stage/Stage.h"

namespace stage {

// The window that shows a stage and hands the player's input to it.
class Window {
public:
    Window();
    ~Window();

    // False, with a line on the error output, when there is no display.
    bool Open(const std::string& title);
    // The clock, the links and the texts that a stage in this window uses.
    stage::Outside Outside();

    // Runs until the player closes the window (false) or Leave is called (true). Nothing moves and
    // nothing is heard while the window is minimised.
    bool Run(Stage& stage);
    void Leave();

private:
    struct Screen;
    std::unique_ptr<Screen> _screen;
};

}  // namespace stage

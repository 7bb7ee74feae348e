#include "stage/LostDisplay.h"

#include <X11/Xlib.h>

#include <cstdlib>

namespace stage {

void WhenDisplayIsLost(void (*act)()) {
    static void (*lastAct)() = nullptr;
    lastAct = act;
    XSetIOErrorHandler([](Display*) -> int {
        lastAct();
        std::_Exit(1);
    });
    // Some desktops take the window away a moment before the display. The handler so far tells of
    // the error and ends the program.
    static const XErrorHandler before = XSetErrorHandler([](Display* display, XErrorEvent* error) {
        lastAct();
        return before(display, error);
    });
}

}  // namespace stage

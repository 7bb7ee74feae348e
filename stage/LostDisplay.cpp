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
}

}  // namespace stage

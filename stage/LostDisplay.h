#pragma once

namespace stage {

// Runs when the desktop goes away under the program, as it may on a logout. The program ends right
// after it; no window can be used any more.
void WhenDisplayIsLost(void (*act)());

}  // namespace stage

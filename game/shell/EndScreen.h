#pragma once

// All are free ("mcGanaste"): the score, and what one may do next.
void ShowEndScreen();

/*
 * Passes the command line on, without the program's own name.
 */
#include "game/shell/Desktop.h"

int main(int count, char** words) { return RunOnDesktop({words + 1, words + count}); }

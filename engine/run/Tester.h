#pragma once

// A column of buttons over everything else, in a test build only.

void InitTesterButtons();
// Makes those pale that would change nothing now.
void RefreshTesterButtons();

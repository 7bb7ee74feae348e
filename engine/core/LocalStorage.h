#pragma once

#include <string>

// Named texts that outlive the program.

struct StorageState {
    bool LocalStorageEnabled = false;
    // 1 when a stored game was found at start-up, and the release that has written it.
    int nSavedGames = 0;
    int SavedVersion = -1;
};

// False when the text could not be kept; the old one is then still there.
bool WriteStorage(const std::string& file, const std::string& text);
// Empty when there is none.
std::string ReadStorage(const std::string& file);
// Whether a text as long as a stored game can be kept.
bool TestLocalStorage();

#pragma once

#include <string>

// Named texts that outlive the program.

// False when the text could not be kept; the old one is then still there.
bool WriteStorage(const std::string& file, const std::string& text);
// Empty when there is none.
std::string ReadStorage(const std::string& file);
// Whether a text as long as a stored game can be kept.
bool TestLocalStorage();

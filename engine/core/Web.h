#pragma once

#include <string>

// Shows a web page in the player's browser. Only http and https addresses; everything else, also an
// empty address, does nothing.
void getURL(const std::string& address);

// The game's page on the maker's site, "http" or "https". Empty while no site is configured.
std::string LanguagePageUrl(const std::string& language, bool secure = false);

// ":" and "/" percent-encoded, to carry an address within another one.
std::string EscapeUrlChars(const std::string& text);

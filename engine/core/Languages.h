#pragma once

#include <string>

namespace stage {
class Clip;
}

struct objLanguage {
    std::string Name;
    int Index = 0;
    std::string IsoCode;
};

// The languages of all texts, numbered in this order.
void InitLanguages();
objLanguage* FindLanguage(const std::string& name);
// Takes over the game's language; one that nobody knows counts as English.
void SetLanguage();

// Names, joined by ";": Spanish, English and whatever the game has besides.
std::string OfferedLanguages();

// "en" for a language that nobody knows.
std::string LanguageIsoCode(const std::string& name);
// Shows the frame of the current language, or the English one.
void GotoLanguageFrame(stage::Clip* clip, const std::string& source = "");

// Settles the language once, at start-up: the page around the game may name it, else the start
// parameter, else the address that the program came from tells it.
void ChooseLanguage(const std::string& startParameter, const std::string& programAddress);
std::string LanguageFromUrl(const std::string& address);

#pragma once

#include <optional>
#include <string>
#include <vector>

// One text in all languages, numbered like the language table from 1 (Spanish). A language without
// its own text shows the first.
struct LangText {
    std::vector<std::optional<std::string>> Slots;

    int Count() const { return int(Slots.size()); }

    void Add(std::string text) { Slots.push_back(std::move(text)); }

    void Set(int language, std::string text) {
        if (Count() < language) Slots.resize(language);
        Slots[language - 1] = std::move(text);
    }

    // Absent when there is no text at all, which differs from an empty one.
    std::optional<std::string> Pick(int language) const {
        if (Slots.empty()) return std::nullopt;
        bool has = language >= 1 && language <= Count() && Slots[language - 1];
        return has ? Slots[language - 1] : Slots[0];
    }
};

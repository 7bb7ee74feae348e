#pragma once

#include <array>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

// One text of the game in its seven languages: es, en, pt, fr, de, it, ru.
struct TextRow {
    // The item or speaker that says it, the flow, and the task, dialogue line or "caption".
    std::string Owner;
    std::string Flow;
    std::string Name;
    std::array<std::string, 7> Texts;
    bool Used = false;
};

// A table of texts, as translators edit it (assets/texts).
struct TextTable {
    std::vector<TextRow> Rows;
    // What is wrong with lines that were left out: "cuarto_mapa.csv:12: a quote is not closed".
    std::vector<std::string> Faults;
    // What a script asked for and the table does not have.
    std::vector<std::string> Missing;

    // Rows of the same key come one after the other, in the order of the table. Null when there is
    // none.
    const TextRow* Find(const std::string& owner, const std::string& flow, const std::string& name);
    // The same, noted as missing when there is none; then its texts are empty.
    const TextRow& Take(const std::string& owner, const std::string& flow, const std::string& name);
};

TextTable LoadTexts(const std::filesystem::path& file);

// Every text of the game.
struct GameTexts {
    // By file name without its ending: "cuarto_mapa".
    std::map<std::string, TextTable> Tables;

    explicit GameTexts(const std::filesystem::path& folder);

    // What a text that is drawn in a clip file, in Spanish, reads in the player's language. One
    // that the table "screens" does not have stays as it is.
    std::string Translate(const std::string& spanish);
    // A text by its name alone ("GAME_OVER_RYUK1"), in the player's language. Empty when there is
    // none.
    std::string Named(const std::string& name);
};

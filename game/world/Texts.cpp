/*
 * Reads the text tables and hands out their rows. LoadTexts checks each line of a CSV file and
 * keeps either a row or a fault. The room scripts then ask by owner, flow and name through Find or
 * Take, which mark rows as used, while GameTexts searches its tables for a single text in the
 * player's language. Faults and missing rows are collected in the table, and loading goes on.
 */
#include "game/world/Texts.h"

#include <fstream>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Languages.h"

namespace {

// Three keys, then the languages. A row's texts count from kFirstText, so Spanish is text 0,
// English 1 and French 3.
constexpr std::array kColumns = {"owner", "flow", "name", "es", "en", "pt", "fr", "de", "it", "ru"};
constexpr size_t kFirstText = 3;

// The cells of a line, or what is wrong with it. A quoted cell may hold commas and, doubled,
// quotes.
std::string ReadCells(const std::string& line, std::vector<std::string>& cells) {
    cells = {""};
    bool isQuoted = false;
    for (size_t i = 0; i < line.size(); i++) {
        std::string& cell = cells.back();
        // The cell "b, ""c""" is read as b, "c": the comma is kept because the quote is open, each
        // doubled quote adds one, and the last quote closes the cell.
        if (line[i] == ',' && !isQuoted) {
            cells.emplace_back();
        } else if (line[i] != '"') {
            cell += line[i];
        } else if (isQuoted && i + 1 < line.size() && line[i + 1] == '"') {
            cell += line[++i];
        } else {
            // A quote may open only at the start of a cell. A closing one gets past this check
            // because isQuoted is still true.
            if (!isQuoted && !cell.empty())
                return "quotes stand around a whole text; double those within";
            isQuoted = !isQuoted;
        }
    }
    if (isQuoted) return "a quote is not closed";
    if (cells.size() > kColumns.size()) return "too many columns; a text with a comma needs quotes";
    // The cell count is also the index of the first absent column: nine cells report "ru".
    if (cells.size() < kColumns.size())
        return std::string("the column ") + kColumns[cells.size()] + " is missing";
    // The three keys may be empty, a text may not, in any language.
    for (size_t i = kFirstText; i < cells.size(); i++) {
        if (cells[i].empty()) return std::string("there is no text in the column ") + kColumns[i];
        // Bubbles take these for the name of a variable.
        if (cells[i][0] == '*' || cells[i].find('<') != std::string::npos)
            return std::string("a text must not begin with * nor hold <: column ") + kColumns[i];
    }
    return "";
}

constexpr size_t kFrench = 3;

// French keeps ! ? : ; and quotes on the line of their word. Nobody sees the difference between the
// two kinds of space in an editor, so the tables have plain ones.
void BindFrenchSpaces(std::string& text) {
    // Two bytes in UTF-8, put in place of a one-byte space, so each search goes on two bytes
    // further.
    constexpr std::string_view kBound = "\u00A0";
    for (std::string_view after : {" !", " ?", " :", " ;", " »"})
        for (size_t at = 0; (at = text.find(after, at)) != text.npos; at += kBound.size())
            text.replace(at, 1, kBound);
    for (size_t at = 0; (at = text.find("« ", at)) != text.npos; at += kBound.size())
        text.replace(at + 2, 1, kBound);
}

const std::string& InPlayersLanguage(TextRow& row) {
    row.Used = true;
    const objLanguage* language = FindLanguage(engine->Game->Language);
    // Index counts from 1: index 4 gives text 3, French. An unknown language falls back to
    // English, an index beyond the texts to Spanish.
    size_t column = language ? language->Index - 1 : 1;
    return row.Texts[column < row.Texts.size() ? column : 0];
}

}  // namespace

// Rows with the same keys are handed out in file order. With three of them, the first three calls
// give rows 1, 2 and 3, and later calls row 3 again. The order of the calls therefore decides who
// gets which text.
const TextRow* TextTable::Find(const std::string& owner, const std::string& flow,
                               const std::string& name) {
    TextRow* found = nullptr;
    for (TextRow& row : Rows) {
        if (row.Owner != owner || row.Flow != flow || row.Name != name) continue;
        found = &row;
        if (!row.Used) break;
    }
    if (found) found->Used = true;
    return found;
}

const TextRow& TextTable::Take(const std::string& owner, const std::string& flow,
                               const std::string& name) {
    static const TextRow kNone;
    if (const TextRow* row = Find(owner, flow, name)) return *row;
    Missing.push_back(owner + ", " + flow + ", " + name);
    return kNone;
}

TextTable LoadTexts(const std::filesystem::path& file) {
    TextTable table;
    std::ifstream stream(file, std::ios::binary);
    std::string line;
    std::vector<std::string> cells;
    for (int number = 1; std::getline(stream, line); number++) {
        // The file is opened as binary, so a Windows line end leaves its \r here.
        if (line.ends_with('\r')) line.pop_back();
        // The first line holds the headings. Skipped lines still count, so a fault names the line
        // that an editor shows.
        if (line.empty() || number == 1) continue;
        std::string fault = ReadCells(line, cells);
        if (!fault.empty()) {
            table.Faults.push_back(file.filename().string() + ":" + std::to_string(number) + ": " +
                                   fault);
            continue;
        }
        TextRow& row = table.Rows.emplace_back(TextRow{cells[0], cells[1], cells[2]});
        // The cells are empty shells after this; ReadCells starts afresh with the next line.
        std::move(cells.begin() + kFirstText, cells.end(), row.Texts.begin());
        BindFrenchSpaces(row.Texts[kFrench]);
    }
    return table;
}

GameTexts::GameTexts(const std::filesystem::path& folder) {
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().extension() == ".csv")
            Tables[file.path().stem().string()] = LoadTexts(file.path());
}

// Matches the whole Spanish text, letter for letter, in the table of screens.csv. A text without a
// row comes back as it is.
std::string GameTexts::Translate(const std::string& spanish) {
    for (TextRow& row : Tables["screens"].Rows)
        if (row.Texts[0] == spanish) return InPlayersLanguage(row);
    return spanish;
}

// Ignores owner and flow, so the first row of that name in any table wins; without one the result
// is empty.
std::string GameTexts::Named(const std::string& name) {
    for (auto& [file, table] : Tables)
        for (TextRow& row : table.Rows)
            if (row.Name == name) return InPlayersLanguage(row);
    return "";
}

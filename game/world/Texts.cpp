#include "game/world/Texts.h"

#include <fstream>
#include <sstream>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Languages.h"

namespace {

// The cells of all rows. A quoted cell may hold commas and, doubled, quotes.
std::vector<std::vector<std::string>> ReadCells(const std::string& text) {
    std::vector<std::vector<std::string>> rows(1, {""});
    bool quoted = false;
    for (size_t i = 0; i < text.size(); i++) {
        char letter = text[i];
        std::string& cell = rows.back().back();
        if (letter == '"') {
            bool doubled = quoted && i + 1 < text.size() && text[i + 1] == '"';
            if (doubled)
                cell += text[++i];
            else
                quoted = !quoted;
        } else if (quoted) {
            cell += letter;
        } else if (letter == ',') {
            rows.back().emplace_back();
        } else if (letter == '\n') {
            rows.push_back({""});
        } else if (letter != '\r') {
            cell += letter;
        }
    }
    return rows;
}

constexpr size_t kFrench = 3;

// French keeps ! ? : ; and quotes on the line of their word. Nobody sees the difference between the
// two kinds of space in an editor, so the tables have plain ones.
void BindFrenchSpaces(std::string& text) {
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
    size_t column = language ? language->Index - 1 : 1;
    return row.Texts[column < row.Texts.size() ? column : 0];
}

}  // namespace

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
    std::ifstream stream(file, std::ios::binary);
    std::stringstream text;
    text << stream.rdbuf();
    TextTable table;
    bool isHeading = true;
    for (std::vector<std::string>& cells : ReadCells(text.str())) {
        if (!isHeading && cells.size() == 10) {
            TextRow row{cells[0], cells[1], cells[2], {}, false};
            std::move(cells.begin() + 3, cells.end(), row.Texts.begin());
            BindFrenchSpaces(row.Texts[kFrench]);
            table.Rows.push_back(std::move(row));
        }
        isHeading = false;
    }
    return table;
}

GameTexts::GameTexts(const std::filesystem::path& folder) {
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().extension() == ".csv")
            Tables[file.path().stem().string()] = LoadTexts(file.path());
}

std::string GameTexts::Translate(const std::string& spanish) {
    for (TextRow& row : Tables["screens"].Rows)
        if (row.Texts[0] == spanish) return InPlayersLanguage(row);
    return spanish;
}

std::string GameTexts::Named(const std::string& name) {
    for (auto& [file, table] : Tables)
        for (TextRow& row : table.Rows)
            if (row.Name == name) return InPlayersLanguage(row);
    return "";
}

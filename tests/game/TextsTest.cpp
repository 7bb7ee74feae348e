/*
 * Compares the text tables with the clips and the running game in both directions: what is drawn
 * must be in a table, and what is in a table must be drawn or used. The tests of LoadTexts write
 * small tables through TableOf and look at the rows and faults that come back.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <fstream>
#include <set>

#include "engine/core/Value.h"
#include "tests/FreshPath.h"
#include "tests/shell/Program.h"

namespace {

// What is written on clips, and where.
std::map<std::string, std::string> DrawnTexts() {
    // Keyed by the text, so of a text drawn in several places the last one found is named.
    std::map<std::string, std::string> texts;
    for (const auto& [name, drawn] : GameClips().Classes())
        for (const stage::Layer& layer : drawn->Layers)
            if (layer.Text) texts[layer.Text->Text] = drawn->Source + ", " + layer.Name;
    return texts;
}

bool HasWords(const std::string& text) {
    // Numbers and signs alone need no translation. The argument is an unsigned char because
    // isalpha must not be given a negative value, which a UTF-8 byte above 127 would be where char
    // is signed.
    return std::any_of(text.begin(), text.end(), [](unsigned char c) { return std::isalpha(c); });
}

// Bubbles and lists of options hold a sample.
bool IsFilled(const std::string& place) {
    // A place reads "source, layer", so its end is the name of the layer.
    return place.ends_with("txtPopUp") || place.ends_with("txtOpcion");
}

TEST(Texts, HaveNoBrokenLines) {
    for (const auto& [name, table] : GameTexts(ASSETS "/texts").Tables)
        for (const std::string& fault : table.Faults) ADD_FAILURE() << fault;
}

TextTable TableOf(const std::string& lines) {
    std::filesystem::path folder = FreshPath();
    std::filesystem::create_directory(folder);
    std::filesystem::path file = folder / "table.csv";
    std::ofstream(file) << "owner,flow,name,es,en,pt,fr,de,it,ru\n" << lines;
    TextTable table = LoadTexts(file);
    std::filesystem::remove_all(folder);
    return table;
}

TEST(Texts, EveryDrawnTextIsTranslated) {
    std::set<std::string> known;
    // Clips are drawn with the text of the first column, es, so that one is looked up.
    for (const TextRow& row : LoadTexts(ASSETS "/texts/screens.csv").Rows)
        known.insert(row.Texts[0]);
    for (const auto& [text, place] : DrawnTexts())
        EXPECT_TRUE(!HasWords(text) || known.contains(text) || IsFilled(place))
            << place << ": " << text;
}

TEST(Texts, EveryTextIsSaidOrDrawn) {
    Program program;
    program.SkipsMenus = true;
    program.Start();
    program.Load();
    // The lose screen's hints are looked up by its labels.
    for (const auto& [label, frame] : GameClips().Find("mcPerdiste")->Labels)
        program.Run->Texts.Named("GAME_OVER_" + ToUpper(label));
    auto drawn = DrawnTexts();
    for (const auto& [name, table] : program.Run->Texts.Tables) {
        for (const std::string& text : table.Missing) ADD_FAILURE() << name << " lacks " << text;
        for (const TextRow& row : table.Rows)
            // What a store says about the game is nowhere in it.
            if (!row.Used && !drawn.contains(row.Texts[0]) && !row.Name.starts_with("GOOGLE_PLAY_"))
                ADD_FAILURE() << "nothing uses the text in " << name << ": " << row.Owner << ", "
                              << row.Flow << ", " << row.Name;
    }
}

TEST(LoadTexts, BindsFrenchMarksToTheirWords) {
    TextRow row = TableOf("QUENNA,,A,¿Qué ?,en,pt,Quoi ? « Oui » : non !,de,it,ru\n").Rows.at(0);
    // The Spanish text keeps its plain space; in the French one the spaces before ? : ! and » and
    // after « become no-break spaces.
    EXPECT_EQ(row.Texts[0], "¿Qué ?");
    EXPECT_EQ(row.Texts[3], "Quoi\u00A0? «\u00A0Oui\u00A0»\u00A0: non\u00A0!");
}

TEST(LoadTexts, RefusesABrokenLineWithItsPlace) {
    struct Case {
        const char* Texts;
        const char* Fault;
    };
    // A line needs seven texts: "e,s" makes eight and is refused, while quotes around a text let
    // it hold a comma and doubled quotes. A carriage return at the end is accepted.
    for (const Case& c : std::vector<Case>{
             {"es,en,pt,fr,de,it,ru", ""},
             {"\"es, \"\"es\"\"\",en,pt,fr,de,it,ru\r", ""},
             {"e,s,en,pt,fr,de,it,ru", "too many columns; a text with a comma needs quotes"},
             {"es,en,pt,fr,de,it", "the column ru is missing"},
             {"es,en,,fr,de,it,ru", "there is no text in the column pt"},
             {"\"es,en,pt,fr,de,it,ru", "a quote is not closed"},
             {"\"es, \"es\"\",en,pt,fr,de,it,ru",
              "quotes stand around a whole text; double those within"},
         }) {
        TextTable table = TableOf(std::string("BOX,,A,") + c.Texts + "\nBOX,,B,1,2,3,4,5,6,7");
        using Faults = std::vector<std::string>;
        Faults wanted;
        if (*c.Fault) wanted.push_back(std::string("table.csv:2: ") + c.Fault);
        EXPECT_EQ(table.Faults, wanted);
        // A broken line loses its own row alone; even an open quote does not swallow the line
        // after it.
        EXPECT_EQ(table.Rows.size(), *c.Fault ? 1u : 2u) << "the next line counts";
    }
}

}  // namespace

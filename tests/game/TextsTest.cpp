#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <fstream>
#include <set>

#include "game/shell/Main.h"
#include "stage/clips/ClipFiles.h"

namespace {

struct TextsTest : testing::Test {
    TextsTest() { stage::ReadClipFiles(ASSETS "/clips", Classes); }

    // What is written on clips, and where.
    std::map<std::string, std::string> DrawnTexts() const {
        std::map<std::string, std::string> texts;
        for (const auto& [name, drawn] : Classes.Classes())
            for (const stage::Layer& layer : drawn->Layers)
                if (layer.Text) texts[layer.Text->Text] = drawn->Source + ", " + layer.Name;
        return texts;
    }

    stage::Library Classes;
};

bool HasWords(const std::string& text) {
    return std::any_of(text.begin(), text.end(), [](unsigned char c) { return std::isalpha(c); });
}

// Bubbles and lists of options hold a sample.
bool IsFilled(const std::string& place) {
    return place.ends_with("txtPopUp") || place.ends_with("txtOpcion");
}

TEST_F(TextsTest, EveryDrawnTextIsTranslated) {
    std::set<std::string> known;
    for (const TextRow& row : LoadTexts(ASSETS "/texts/screens.csv").Rows)
        known.insert(row.Texts[0]);
    for (const auto& [text, place] : DrawnTexts())
        EXPECT_TRUE(!HasWords(text) || known.contains(text) || IsFilled(place))
            << place << ": " << text;
}

TEST_F(TextsTest, EveryTextIsSaidOrDrawn) {
    stage::SoundPlayer sounds(ASSETS "/sounds");
    stage::TextStore store(std::filesystem::temp_directory_path() / "vexlings-texts");
    Main game(Classes, sounds, store);
    game.Game.SkipPresentation = true;
    game.Start();
    for (int i = 0; i < 1000 && !game.Playing.LoadingDone && !game.Playing.GameOver; i++)
        game.Stage.Tick();
    auto drawn = DrawnTexts();
    for (const auto& [name, table] : game.Texts.Tables)
        for (const TextRow& row : table.Rows)
            EXPECT_TRUE(row.Used || drawn.contains(row.Texts[0]) ||
                        // The lose screen's hints, and what a store says about the game.
                        row.Name.starts_with("GAME_OVER_") || row.Name.starts_with("GOOGLE_PLAY_"))
                << name << ": " << row.Owner << ", " << row.Flow << ", " << row.Name;
}

TEST(LoadTexts, BindsFrenchMarksToTheirWords) {
    std::filesystem::path file = std::filesystem::temp_directory_path() / "vexlings-french.csv";
    std::ofstream(file) << "owner,flow,name,es,en,pt,fr,de,it,ru\n"
                        << "QUENNA,,A,¿Qué ?,,,Quoi ? « Oui » : non !,,,\n";
    TextRow row = LoadTexts(file).Rows.at(0);
    EXPECT_EQ(row.Texts[0], "¿Qué ?");
    EXPECT_EQ(row.Texts[3], "Quoi\u00A0? «\u00A0Oui\u00A0»\u00A0: non\u00A0!");
    std::filesystem::remove(file);
}

}  // namespace

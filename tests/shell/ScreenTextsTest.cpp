/*
 * Looks up each screen text that has a line limit in the game's text tables and measures its
 * translations in a copy of the same text box.
 */
#include <gtest/gtest.h>

#include "game/world/Texts.h"
#include "stage/Text.h"
#include "tests/shell/Program.h"

namespace {

// Every text that has a number of lines to fit into does so, in all languages.
TEST(ScreenTexts, FitEverywhere) {
    GameTexts texts(ASSETS "/texts");
    int checked = 0;
    for (const auto& [name, made] : GameClips().Classes()) {
        for (const stage::Layer& layer : made->Layers) {
            if (!layer.Text || layer.Text->Lines == 0 || layer.Text->Text.empty()) continue;
            for (const auto& [file, table] : texts.Tables) {
                for (const TextRow& row : table.Rows) {
                    // The first text of a row is the one drawn on the screen, so it serves as the
                    // key to its translations.
                    if (row.Texts[0] != layer.Text->Text) continue;
                    for (const std::string& words : row.Texts) {
                        stage::TextBox box = *layer.Text;
                        box.Text = words;
                        EXPECT_LE(MeasureText(box).Lines, box.Lines) << name << ": " << words;
                        checked++;
                    }
                }
            }
        }
    }
    // Without matches the loops would pass without testing anything.
    EXPECT_GT(checked, 200);
}

}  // namespace

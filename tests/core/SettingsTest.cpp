/*
 * Checks that the settings survive from one start to the next as one line of six fields divided by
 * semicolons, and that the storage below them can be tried out quickly. Settings turns the state
 * into a short text, so that a single comparison covers all six.
 */
#include "engine/core/Settings.h"

#include <gtest/gtest.h>

#include <chrono>

#include "engine/core/LocalStorage.h"
#include "engine/core/Sounds.h"
#include "tests/World.h"

namespace {

// What the six fields stand for, as one text.
std::string Settings(const World& w) {
    const Engine& play = w.Playing;
    std::string switches;
    // The signs stand for ambient sound, effects and saving, in this order.
    for (bool on :
         {play.Settings->AmbientSoundOn, play.Settings->SoundEffectsOn, play.Settings->AutoSave})
        switches += on ? '+' : '-';
    return w.Game.Language + " " + NumberToText(w.Sounds.Volume()) + " " + switches + " " +
           std::to_string(play.Settings->TextDurationMode);
}

}  // namespace

TEST(Settings, AreReadBackAtTheNextStart) {
    struct Case {
        const char* Stored;
        const char* Read;
    };
    // A field that cannot be used falls back to its default: loud and -3 give volume 1, and FALSE
    // leaves a switch on because it is not written in small letters. The last field is cut to a
    // whole number and held within 0 to 2, so 2.7 and 99 both give 2.
    for (Case its : {Case{"", "Spanish 1 +++ 1"},
                     {"Ruso;0.5;false;false;false;2", "Ruso 0.5 --- 2"},
                     {"English;0;true;true;true;0", "English 0 +++ 0"},
                     {"English;1;FALSE;no;;", "English 1 +++ 1"},
                     {"English;1;true;true;true", "English 1 +++ 1"},
                     {"English;1;true;true;true;2.7", "English 1 +++ 2"},
                     {"Klingon;loud;false;true;true;99", "Spanish 1 -++ 2"},
                     {"English;-3;true;true;true;-1", "English 1 +++ 0"}}) {
        World w;
        WriteStorage("settings.txt", its.Stored);
        LoadSettings();
        EXPECT_EQ(Settings(w), its.Read) << its.Stored;
        if (!*its.Stored) continue;
        std::string read = Settings(w);
        // Saving what was repaired and loading it again must change nothing.
        EXPECT_TRUE(SaveSettings());
        LoadSettings();
        EXPECT_EQ(Settings(w), read);
    }
}

TEST(Settings, ThePageAroundTheGameChoosesTheLanguage) {
    World w;
    w.Game.Language = "Frances";
    w.Game.LanguageFromHost = true;
    WriteStorage("settings.txt", "Ruso;1;true;true;true;1");
    LoadSettings();
    EXPECT_EQ(w.Game.Language, "Frances");
}

TEST(Settings, APauseDoesNotMuteTheNextStart) {
    World w;
    w.Sounds.SetVolume(0);
    // In a pause the real volume is 0, and the one to be stored is in PrevVolume.
    w.Playing.Sound->PrevVolume = 0.7;
    w.Playing.GameState = Engine::StatePaused;
    SaveSettings();
    EXPECT_EQ(ReadStorage("settings.txt"), "Spanish;0.7;true;true;true;1");
}

TEST(LocalStorage, IsTestedWithoutBeingFelt) {
    World w;
    double best = 1e9;
    for (int i = 0; i < 5; i++) {
        auto start = std::chrono::steady_clock::now();
        EXPECT_TRUE(TestLocalStorage());
        std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;
        // The best of five counts, so that one slow moment of the machine does not fail the test.
        best = std::min(best, passed.count());
    }
    EXPECT_LT(best, 10) << "A frame lasts 40 ms";
    EXPECT_TRUE(std::filesystem::is_empty(w.Folder));

    // Nothing can be created below /dev/null, as it is not a folder.
    w.Store = stage::TextStore("/dev/null/folder");
    EXPECT_FALSE(TestLocalStorage());
}

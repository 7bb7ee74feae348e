/*
 * Runs the program from its words to its exit code: options are checked first, then the files, the
 * store is claimed, the window opened and the clips loaded, and only then a Main is built. Each
 * pass of the last loop is one run with a Main of its own, while store, window, sounds and clips
 * serve them all. The answer is 2 for words it cannot use, 1 when something needed cannot be had
 * or the game already runs, and 0 otherwise.
 */
#include "game/shell/Desktop.h"

#include <algorithm>
#include <iostream>
#include <optional>
#include <random>
#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Value.h"
#include "engine/run/Pause.h"
#include "game/shell/Preloader.h"
#include "game/world/GameWorld.h"
#include "stage/LostDisplay.h"
#include "stage/Text.h"

namespace {

constexpr char kUsage[] =
    "--language CODE  es, en, pt, fr, de, it or ru\n"
    "--test           with a tester's buttons and log\n"
    "--room NAME      a new game that begins there, for whoever works on it: PREVIO_RYUK\n";

struct Options {
    std::string Language;
    std::string Room;
    bool IsTest = false;
    bool AsksForHelp = false;
};

// Gives nothing for an unknown word, and also for --language or --room as the last word, since
// their value is missing. Of an option given twice, the last value counts.
std::optional<Options> ReadOptions(const std::vector<std::string>& words) {
    Options options;
    for (size_t i = 0; i < words.size(); i++) {
        if (words[i] == "--help")
            options.AsksForHelp = true;
        else if (words[i] == "--test")
            options.IsTest = true;
        else if (words[i] == "--language" && i + 1 < words.size())
            options.Language = words[++i];
        else if (words[i] == "--room" && i + 1 < words.size())
            options.Room = ToUpper(words[++i]);
        else
            return std::nullopt;
    }
    return options;
}

bool CanBeginIn(const std::string& room) {
    std::vector<std::string> rooms = RoomsToBeginIn();
    if (std::ranges::count(rooms, room) > 0) return true;
    std::cerr << "There is no room " << room << " to begin in, but";
    for (const std::string& each : rooms) std::cerr << " " << each;
    std::cerr << ".\n";
    return false;
}

// False when the game cannot do without what is missing.
bool HasAssets() {
    // Only a warning: a missing font does not end the program, a missing folder does.
    if (!stage::HasFont())
        std::cerr << "The font Andika is missing: texts look different, or cannot be read.\n";
    for (const char* folder : {ASSETS "/clips", ASSETS "/texts", ASSETS "/sounds"}) {
        if (std::filesystem::is_directory(folder)) continue;
        std::cerr << "A part of the game is missing: " << folder << "\n";
        return false;
    }
    return true;
}

// Until the player has closed the window (false) or wants to begin anew (true). Who closes it and
// cannot save finds the game again, and leaves it by closing the window once more before going on.
bool Play(Main& program, stage::Window& window) {
    // Holds NewVersion as it was at the last failed save. If it is still the same at the next
    // closing, the program ends unsaved; if it has changed, the player finds the game again once
    // more. An empty value equals no number, so the first failure does not end the program.
    std::optional<int> toldIn;
    while (!window.Run(program.Stage)) {
        if (SaveBeforeEnd()) return false;
        if (toldIn == engine->NewVersion) {
            std::cerr << "The game could not be saved.\n";
            return false;
        }
        toldIn = engine->NewVersion;
    }
    return true;
}

}  // namespace

int RunOnDesktop(const std::vector<std::string>& words,
                 const std::function<void(Main& program)>& watch) {
    std::optional<Options> options = ReadOptions(words);
    if (!options || options->AsksForHelp) {
        (options ? std::cout : std::cerr) << kUsage;
        return options ? 0 : 2;
    }
    bool isTryingOut = !options->Room.empty();
    if (isTryingOut && !CanBeginIn(options->Room)) return 2;
    if (!HasAssets()) return 1;
    // The player's own game and settings stay as they are.
    stage::TextStore store(
        stage::TextStore::UserFolder(isTryingOut ? "vexlings-rooms" : "vexlings"));
    if (!store.Claim()) {
        std::cerr << "Vexlings is running already.\n";
        return 1;
    }
    stage::Window window;
    if (!window.Open("Vexlings")) return 1;
    stage::SoundPlayer sounds(ASSETS "/sounds");
    if (!sounds.OpenDevice()) std::cerr << "There is no sound device: the game is silent.\n";

    stage::Library clips;
    // False means that the window was closed during loading, which is no error.
    if (!LoadClips(clips, window, sounds, store)) return 0;
    if (!clips.Find("mcRoot")) {
        std::cerr << "The game's pictures are missing: " ASSETS "/clips\n";
        return 1;
    }

    // May be called before the first Main or between two of them, when `engine` is null.
    stage::WhenDisplayIsLost([] {
        if (engine) SaveBeforeEnd();
    });
    bool isRestarting = true;
    while (isRestarting) {
        Main program(clips, sounds, store, window.Outside());
        program.Stage.Random.seed(std::random_device()());
        // Only makes window.Run return, so that Play gives true; this Main is gone before the next
        // pass builds another.
        program.Game.Restart = [&window] { window.Leave(); };
        program.Game.TestVersion = program.Game.IsLocal = options->IsTest;
        program.Game.LogEnabled = program.Game.SaveLog = options->IsTest;
        if (isTryingOut) BeginIn(options->Room, program.Game);
        // The option counts for the first run alone: later ones get an empty string, and Start
        // then leaves the language as it is.
        program.Start(std::exchange(options->Language, ""));
        if (watch) watch(program);
        isRestarting = Play(program, window);
    }
    return 0;
}

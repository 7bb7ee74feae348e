#include <algorithm>
#include <iostream>
#include <optional>
#include <random>
#include <string>
#include <utility>
#include <vector>

#include "game/shell/Main.h"
#include "game/shell/Preloader.h"
#include "game/world/GameWorld.h"

namespace {

constexpr char kUsage[] =
    "--language CODE  es, en, pt, fr, de, it or ru\n"
    "--test           with a tester's buttons and log\n"
    "--room NAME      a new game that begins there, for whoever works on it: PREVIO_RYUK\n";

struct Options {
    std::string Language;
    std::string Room;
    bool IsTest = false;
};

std::optional<Options> ReadOptions(const std::vector<std::string>& words) {
    Options options;
    for (size_t i = 0; i < words.size(); i++) {
        if (words[i] == "--test")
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

}  // namespace

int main(int count, char** words) {
    std::optional<Options> options = ReadOptions({words + 1, words + count});
    if (!options) {
        std::cerr << kUsage;
        return 2;
    }
    bool isTryingOut = !options->Room.empty();
    std::vector<std::string> rooms = RoomsToBeginIn();
    if (isTryingOut && std::ranges::count(rooms, options->Room) == 0) {
        std::cerr << "There is no room " << options->Room << " to begin in, but";
        for (const std::string& room : rooms) std::cerr << " " << room;
        std::cerr << ".\n";
        return 2;
    }

    stage::SoundPlayer sounds(ASSETS "/sounds");
    // The player's own game and settings stay as they are.
    stage::TextStore store(
        stage::TextStore::UserFolder(isTryingOut ? "vexlings-rooms" : "vexlings"));
    stage::Window window;
    if (!window.Open("Vexlings")) return 1;
    if (!sounds.OpenDevice()) std::cerr << "There is no sound device: the game is silent.\n";

    stage::Library clips;
    if (!LoadClips(clips, window, sounds, store)) return 0;
    if (!clips.Find("mcRoot")) {
        std::cerr << "The game's pictures are missing: " ASSETS "/clips\n";
        return 1;
    }

    bool isRestarting = true;
    while (isRestarting) {
        Main program(clips, sounds, store, window.Outside());
        program.Stage.Random.seed(std::random_device()());
        program.Game.Restart = [&window] { window.Leave(); };
        program.Game.TestVersion = program.Game.IsLocal = options->IsTest;
        program.Game.LogEnabled = program.Game.SaveLog = options->IsTest;
        if (isTryingOut) BeginIn(options->Room, program.Game);
        program.Start(std::exchange(options->Language, ""));
        isRestarting = window.Run(program.Stage);
    }
}

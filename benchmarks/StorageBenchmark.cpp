/*
 * Measures saving, loading and testing the local storage against the complete game. Each benchmark
 * first builds a PausedGame, which ticks the real program until loading is done and then pauses
 * it. That setup lies outside the timed loops, which call only the storage functions.
 */
#include <benchmark/benchmark.h>

#include "engine/core/LocalStorage.h"
#include "engine/core/PauseRequest.h"
#include "engine/run/Loader.h"
#include "engine/storage/SavedGame.h"
#include "game/shell/Main.h"
#include "stage/clips/ClipFiles.h"

namespace {

// The whole game, paused in front of its opening.
struct PausedGame {
    // A folder of its own under the temporary directory, removed again by the destructor.
    std::filesystem::path Folder = std::filesystem::temp_directory_path() / "vexlings-benchmark";
    stage::Library Clips;
    stage::SoundPlayer Sounds{ASSETS "/sounds"};
    stage::TextStore Store{Folder};
    std::unique_ptr<Main> Program;

    PausedGame() {
        stage::ReadClipFiles(ASSETS "/clips", Clips);
        Program = std::make_unique<Main>(Clips, Sounds, Store);
        Program->Game.SkipPresentation = true;
        Program->Start();
        while (!engine->Loading->LoadingDone && !engine->GameOver) Program->Stage.Tick();
        // The game is asked to pause only after loading has finished, and the five ticks let the
        // request take effect before anything is timed.
        HandleBackPressed();
        for (int i = 0; i < 5; i++) Program->Stage.Tick();
    }
    ~PausedGame() { std::filesystem::remove_all(Folder); }
};

void Save(benchmark::State& state) {
    PausedGame game;
    for (auto _ : state)
        if (!SaveGame()) state.SkipWithError("the game cannot be saved");
}
BENCHMARK(Save)->Unit(benchmark::kMillisecond);

void Load(benchmark::State& state) {
    PausedGame game;
    // Puts a stored game in place first, as the loop has nothing to load otherwise.
    SaveGame();
    for (auto _ : state)
        if (!LoadGame()) state.SkipWithError("the stored game is refused");
}
BENCHMARK(Load)->Unit(benchmark::kMillisecond);

// Between two frames, whenever the player opens the menu.
void TestStorage(benchmark::State& state) {
    PausedGame game;
    for (auto _ : state) benchmark::DoNotOptimize(TestLocalStorage());
}
BENCHMARK(TestStorage)->Unit(benchmark::kMillisecond);

}  // namespace

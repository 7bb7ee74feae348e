#include <benchmark/benchmark.h>

#include "engine/core/Pause.h"
#include "engine/storage/SavedGame.h"
#include "tests/World.h"

namespace {

// As many rooms, things and tasks as the real game has, and more.
struct FullWorld : World {
    FullWorld() {
        Game.LogEnabled = false;
        for (int room = 0; room < 32; room++) {
            Scene("CUARTO_R" + std::to_string(room));
            if (room == 0) Person("mcAna", 400, 450, true);
            for (int i = 0; i < 40; i++) {
                objFriend* flow = Thing("mcT" + std::to_string(i), 20 * i, 400)->AddFriend("MOUSE");
                for (int task = 0; task < 8; task++)
                    flow->AddTask("T" + std::to_string(task), "DUMMY", "", "", "");
            }
        }
        Start();
        HandleBackPressed();
        Run(5);
    }
};

void Save(benchmark::State& state) {
    FullWorld w;
    for (auto _ : state)
        if (!SaveGame()) state.SkipWithError("The disk is full");
}
BENCHMARK(Save)->Unit(benchmark::kMillisecond);

void Load(benchmark::State& state) {
    FullWorld w;
    SaveGame();
    for (auto _ : state)
        if (!LoadGame()) state.SkipWithError("The stored game is refused");
}
BENCHMARK(Load)->Unit(benchmark::kMillisecond);

}  // namespace

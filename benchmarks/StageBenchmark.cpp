/*
 * Measures the clip stage without the game above it: painting a crowded room, advancing a stage
 * full of clips, and reading the clip folder. A Theatre joins a clip library to a stage, and its
 * Show puts new clips under the root, which the timed loops then tick or paint. The painting uses
 * the real clips, while the ticking builds its own small classes and so needs no assets.
 */
#include <benchmark/benchmark.h>

#include "stage/Painter.h"
#include "stage/Stage.h"
#include "stage/clips/ClipFiles.h"

namespace stage {
namespace {

// Read on the first call and then shared. PaintRoom calls this before its loop, so the reading is
// not timed.
const Library& Clips() {
    static const Library library = [] {
        Library read;
        ReadClipFiles(ASSETS "/clips", read);
        return read;
    }();
    return library;
}

// Sounds and Store must stay declared above Stage, because members are built in that order and
// Stage is handed both.
struct Theatre {
    SoundPlayer Sounds{""};
    TextStore Store{""};
    stage::Stage Stage;

    explicit Theatre(const Library& library) : Stage(library, Sounds, Store) {}

    Clip* Show(const std::string& className) {
        Clip* clip = Stage.Make(className);
        if (clip) Stage.Root().Add(clip);
        return clip;
    }
};

// The busiest room with four people walking through it; the argument is the size in percent.
void PaintRoom(benchmark::State& state) {
    Theatre theatre(Clips());
    if (!theatre.Show("mcCuartoMaquina")) return state.SkipWithError("the room is missing");
    std::vector<Clip*> walkers;
    for (int i = 0; i < 4; i++) {
        Clip* walker = theatre.Show("mcQuennaDorn_955");
        if (!walker) return state.SkipWithError("the figure is missing");
        walker->X = 100 + 180 * i;
        walker->Y = 470;
        walker->GotoAndPlay("Walk_Lateral");
        walkers.push_back(walker);
    }
    Painter painter;
    double scale = double(state.range(0)) / 100;
    double step = 3;
    for (auto _ : state) {
        // Ticking and moving the walkers is kept off the clock, so that painting alone is
        // measured.
        state.PauseTiming();
        theatre.Stage.Tick();
        for (Clip* walker : walkers) {
            walker->X += step;
            if (walker->Frame() >= 50) walker->GotoAndPlay("Walk_Lateral");
        }
        // The first walker starts at 100 and turns at 133 and at 97, so the walkers swing in place
        // and stay in the picture however long the run is.
        if (walkers[0]->X > 130 || walkers[0]->X < 100) step = -step;
        state.ResumeTiming();
        benchmark::DoNotOptimize(
            &painter.Paint(theatre.Stage.Root(), {0, 0, kWidth, kHeight}, scale));
    }
}
BENCHMARK(PaintRoom)->Arg(100)->Arg(200)->Unit(benchmark::kMillisecond);

void TickFullGame(benchmark::State& state) {
    Library library;
    library.Make("still");
    // The reference is used again after "room" is made, so Make must leave earlier classes where
    // they are.
    ClipClass& playing = library.Make("playing");
    playing.Frames = 25;
    playing.Layers = {{.Name = "part", .Child = library.Find("still")}};
    playing.Layers[0].Keys = {{1, {}, Key::Way::Eased}, {25, {.X = 100}}};
    ClipClass& room = library.Make("room");
    // 155 still parts and 2 playing ones make 157 a room, or 5,024 in the 32 rooms.
    room.Layers.assign(155, {.Child = library.Find("still")});
    room.Layers.insert(room.Layers.end(), 2, {.Child = &playing});
    Theatre theatre(library);
    for (int i = 0; i < 32; i++) theatre.Show("room");
    for (auto _ : state) theatre.Stage.Tick();
}
BENCHMARK(TickFullGame)->Unit(benchmark::kMicrosecond);

void ReadAllClips(benchmark::State& state) {
    for (auto _ : state) {
        Library library;
        ReadClipFiles(ASSETS "/clips", library);
        state.counters["clips"] = double(library.Classes().size());
    }
}
BENCHMARK(ReadAllClips)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace stage

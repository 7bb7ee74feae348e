/*
 * Measures the path search and the depth sorting on made-up rooms. The two path benchmarks share
 * one crowded floor and the same two end cells, and differ only in whether a wall parts them. The
 * sorting benchmark fills a room with things and people and moves the people a little before each
 * pass.
 */
#include <benchmark/benchmark.h>

#include "engine/world/DepthSort.h"
#include "engine/world/PathFinder.h"
#include "tests/World.h"

namespace {

// The largest floor, 800 by 300, with pillars at every turn.
CellMap CrowdedFloor() {
    CellMap map;
    map.Resize(60, 114);
    map.Cells.assign(map.Cells.size(), true);
    // Pillars are 3 columns wide and 7 rows high, with gaps of 5 columns and 3 rows. They begin at
    // column 8, since columns 4 to 7 fail the test, so the start in column 0 stays free, as does
    // the goal in column 111 (111 % 8 is 7).
    for (int row = 0; row < map.nRows; row++)
        for (int col = 4; col < map.nCols; col++)
            if (col % 8 < 3 && row % 10 < 7) map.Set({row, col}, false);
    return map;
}

void PathAcrossTheFloor(benchmark::State& state) {
    CellMap map = CrowdedFloor();
    for (auto _ : state) benchmark::DoNotOptimize(FindPath(map, {59, 0}, {0, 111}));
}
BENCHMARK(PathAcrossTheFloor)->Unit(benchmark::kMicrosecond);

// The whole floor is searched in vain.
void NoPath(benchmark::State& state) {
    CellMap map = CrowdedFloor();
    // A wall without a gap at column 109, between the start in column 0 and the goal in column
    // 111.
    for (int row = 0; row < map.nRows; row++) map.Set({row, 109}, false);
    for (auto _ : state) benchmark::DoNotOptimize(FindPath(map, {59, 0}, {0, 111}));
}
BENCHMARK(NoPath)->Unit(benchmark::kMicrosecond);

void DepthSort(benchmark::State& state) {
    World w;
    w.Scene("CUARTO_A");
    for (int i = 0; i < 40; i++)
        w.Thing("mcCosa" + std::to_string(i), 60 + i % 10 * 75, 320 + i / 10 * 50);
    for (int i = 0; i < 8; i++)
        w.Person("mcPaseante" + std::to_string(i), 90 + i * 85, 350 + i % 3 * 60, i == 0);
    w.Start();
    for (objMovieCharacter* who : engine->MovieCharacters) AddWalkingMovieCharacter(who);
    double step = 1;
    for (auto _ : state) {
        // Everyone moves down by one and back up by one in turn, so positions change before each
        // pass but never drift.
        for (objMovieCharacter* who : engine->MovieCharacters) who->CurMovie->Y += step;
        step = -step;
        CheckVisibility();
    }
}
BENCHMARK(DepthSort)->Unit(benchmark::kMicrosecond);

}  // namespace

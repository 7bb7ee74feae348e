#include <benchmark/benchmark.h>

#include "tests/World.h"

namespace {

// One frame of a game of full size: stage and engine, with a flow that never ends. Whole
// playthroughs are quick tests as long as this stays above 5,000 a second.
void PlayFrame(benchmark::State& state) {
    World w;
    w.Game.LogEnabled = false;
    objItem* box = nullptr;
    for (int room = 0; room < 32; room++) {
        w.Scene("CUARTO_R" + std::to_string(room));
        if (room == 0) w.Person("mcAna", 400, 450, true);
        for (int i = 0; i < 20; i++) {
            objItem* thing = w.Thing("mcT" + std::to_string(i), 30 + 35 * i, 400);
            w.Animate(thing->mc->Child("mcGraph"), "Gira", 10, "");
            if (i < 2) thing->mc->Child("mcGraph")->GotoAndPlay("Gira");
            if (!box) box = thing;
        }
    }
    objFriend* flow = box->AddFriend("MOUSE");
    flow->AddTask("HABLA", "PANEL", "0", "Hola", "START")->PanelFrames = 1 << 30;
    for (int i = 0; i < 40; i++) flow->AddTask("T" + std::to_string(i), "DUMMY", "", "", "HABLA");
    w.Press(box);
    int before = w.Playing.NewVersion;
    for (auto _ : state) w.Tick();
    if (!w.Playing.curFlowFriend || w.Playing.NewVersion - before != state.iterations())
        state.SkipWithError("The game stands still");
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(PlayFrame);

}  // namespace

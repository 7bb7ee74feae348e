/*
 * Checks how the game is loaded: the passes and the progress bar, the room and character it begins
 * with, the mistakes that stop it, and the helpers for script names, walks and walk grids. A test
 * builds a small World, changes what it needs before the first frame, then lets frames pass and
 * looks at the loader and the rooms. The order counts, because rooms, scripts and settings are
 * read while loading runs.
 */
#include "engine/run/Loader.h"

#include <gtest/gtest.h>

#include "engine/tasks/Actions.h"
#include "tests/World.h"

namespace {

double BarWidth(World& w) { return w.Root("mcStageLoader.mcBar")->Width(); }

}  // namespace

TEST(Loader, DoesOneStepAPassWhileTheBarGrows) {
    World w;
    constexpr int kScenes = 7;
    // Seven rooms, CUARTO_A to CUARTO_G, do not fit into one batch of five: they take passes of 5
    // and 2.
    for (int i = 0; i < kScenes; i++) w.Scene("CUARTO_" + std::string(1, char('A' + i)));
    // Stops at 81 items, one more than a batch of eighty holds, so that a second pass is needed.
    for (int i = 0; w.Playing.Items.Count() <= 80; i++) AddItem({}, "X" + std::to_string(i), 'W');
    double full = w.Playing.Loading->LoadingBarWidth;

    // Rooms in fives twice, items in eighties, and ten stages of one pass.
    constexpr int kPasses = 2 + 2 + 2 + 10;
    w.Tick();
    // With seven rooms the bar has 20 steps. The first pass already shows two of them, and after
    // 16 passes it stands at 14 of 20, or 70 percent.
    double step = full / (kScenes + 13);
    EXPECT_NEAR(BarWidth(w), 2 * step, 0.01);
    // Starts at 1 because one pass has been made above.
    for (int i = 1; i < kPasses; i++) w.Tick();
    EXPECT_EQ(w.Playing.Loading->LoadStage, 14);
    EXPECT_NEAR(BarWidth(w), 14 * step, 0.01);
    // One pass prepares, then one a room.
    for (int i = 0; i < kScenes; i++) w.Tick();
    EXPECT_FALSE(w.Playing.Loading->LoadingDone);
    // The eighth pass after the bar check: one to prepare and seven for the rooms.
    w.Tick();
    EXPECT_TRUE(w.Playing.Loading->LoadingDone);
    EXPECT_EQ(w.Playing.GameState, Engine::StatePlaying);
    EXPECT_EQ(w.Stage.FrameRate(), 25);
    // Loading passes are not counted as passes of the game, so the count is still zero.
    EXPECT_EQ(w.Playing.NewVersion, 0);
}

TEST(Loader, BeginsWhereTheLastStartCharacterStands) {
    World w;
    w.Scene("CUARTO_A");
    w.Person("mcAna", 100, 400, true);
    objScene* second = w.Scene("CUARTO_B");
    // Ana and Ben are both marked as start characters, and the later one decides the room as well
    // as who is played.
    objItem* ben = w.Person("mcBen", 100, 400, true);
    // A flow named START on an item without a clip runs by itself when the game begins, which
    // STARTED proves below.
    objTask* task = AddItem({}, "START", 'S')
                        ->AddFriend("START")
                        ->AddTask("T", "ACTION", "ADD", "STARTED", "START");
    ASSERT_TRUE(task);
    w.Run(3);
    EXPECT_EQ(w.Playing.curScene, second);
    EXPECT_EQ(second->Personaje, ben->mc);
    EXPECT_TRUE(HasAction("STARTED"));
    // The other rooms wait outside.
    EXPECT_EQ(w.Playing.Scenes.At(1)->Movie->Y, -3000);
    EXPECT_EQ(second->Movie->Y, 0);
}

TEST(Loader, StopsWithAReason) {
    struct Case {
        const char* Mistake;
        std::function<void(World&)> Make;
    };
    // Each case spoils one thing in a World that would otherwise load. Only the stop and some
    // logged error are checked, not the wording.
    for (const Case& c : std::vector<Case>{
             {"script", [](World& w) { w.Game.RoomScripts.clear(); }},
             {"start scene", [](World& w) { w.Playing.Loading->StartSceneName = "CUARTO_X"; }},
             {"no scenes", [](World& w) { w.Playing.Scenes = {}; }},
             {"two entries",
              [](World& w) {
                  // The script replaces the one for CUARTO_A and runs during loading. Both tasks
                  // hang on START, so the flow would have two beginnings.
                  w.Game.RoomScripts["SF_CuartoATasks"] = [&w] {
                      objFriend* flow = w.RoomFlow("DOS");
                      flow->AddTask("A", "DUMMY", "", "", "START");
                      flow->AddTask("B", "DUMMY", "", "", "START");
                  };
              }},
             {"decision as parent", [](World& w) {
                  objFriend* flow = w.RoomFlow("DECIDE");
                  flow->AddTask("A", "DECIDE", "", "", "START");
                  flow->AddTask("B", "DUMMY", "", "", "A");
              }}}) {
        World w;
        w.Scene("CUARTO_A");
        c.Make(w);
        // Far more than one room needs, so an unfinished load here means that it stopped, not that
        // it ran out of passes.
        for (int i = 0; i < 40; i++) w.Tick();
        EXPECT_TRUE(w.Playing.GameOver) << c.Mistake;
        EXPECT_FALSE(w.Playing.Loading->LoadingDone) << c.Mistake;
        EXPECT_FALSE(w.Errors.empty()) << c.Mistake;
        // These errors were wanted, so they are removed before the World goes.
        w.Errors.clear();
    }
}

TEST(Loader, NamesOfRoomScripts) {
    // Rooms that begin with CUARTO lose their underscores and get a capital for each word. Others
    // only keep their first capital: GREEN_ROOM becomes Green_room.
    for (auto [scene, script] : {std::pair{"CUARTO_PREVIO_JABALI", "SF_CuartoPrevioJabaliTasks"},
                                 {"CUARTO_MAPA", "SF_CuartoMapaTasks"},
                                 {"GREEN_ROOM", "SF_Green_roomTasks"},
                                 {"SALON", "SF_SalonTasks"}})
        EXPECT_EQ(RoomScriptName(scene), script);
}

TEST(Loader, FindsOutHowACharacterWalks) {
    struct Case {
        std::vector<const char*> Labels;
        const char* Alias;
        bool NoFront;
        bool SingleLateral;
    };
    // A missing front label means no front walk, and a missing Walk_Lateral_D means one side view
    // for both directions. With an alias only labels ending in "@Traje" count, so the plain ones
    // do not help in the fifth case.
    for (const Case& c : std::vector<Case>{
             {{"Walk_Lateral", "Walk_Front"}, "", false, true},
             {{"Walk_Lateral"}, "", true, true},
             {{}, "", true, true},
             {{"Walk_Lateral", "Walk_Front", "Walk_Lateral_D"}, "", false, false},
             {{"Walk_Lateral", "Walk_Front"}, "Traje", true, true},
             {{"Walk_Lateral@Traje", "Walk_Front@Traje"}, "Traje", false, true},
         }) {
        World w;
        w.Scene("CUARTO_A");
        stage::Clip* clip = w.Mark(w.Playing.Root, "mcAna", {});
        for (const char* label : c.Labels) w.Animate(clip, label, 1);
        objMovieCharacter who("mcAna", w.Playing.curScene);
        // Set before the probe, because the alias decides which labels are looked for.
        who.WalkAlias = c.Alias;
        who.ProbeWalks(clip);
        EXPECT_EQ(who.NoFrontWalk, c.NoFront);
        EXPECT_EQ(who.SingleLateralWalk, c.SingleLateral);
    }
}

TEST(Loader, ReadsStoredWalkGrids) {
    struct Case {
        std::vector<int> Toggles;
        std::vector<bool> Cells;
    };
    // A stored row lists the cells, counted from 1, at which the value flips, starting from false
    // and ending with -1. {3, 5, -1} turns on at the third cell and off at the fifth: 0 0 1 1 0.
    for (const Case& c : std::vector<Case>{
             {{-1}, {0, 0, 0, 0, 0}}, {{1, -1}, {1, 1, 1, 1, 1}}, {{3, 5, -1}, {0, 0, 1, 1, 0}}}) {
        World w;
        objScene* scene = w.Scene("CUARTO_A");
        w.Playing.Loading->UseTerrainMaps = true;
        // Called during loading, so it has to be in place before Start.
        w.Game.InitTerrainMaps = [&] { AddTerrainMap("CUARTO_A", c.Toggles, c.Toggles); };
        w.Start();
        for (int i = 0; i < int(c.Cells.size()); i++)
            EXPECT_EQ(scene->Grid.TerrenoMap.At({0, i}), c.Cells[i]) << i;
    }
}

/*
 * Drives a small game world through pausing, resuming and saving, and checks the state left after
 * a given number of passes. A press at 780, 20 opens the pause or ends it, and the pause is built
 * up over several passes counted by PauseStep. Autosaving takes the same road, timed by the
 * distance between NewVersion, which counts played frames, and NewVersionSaved. The tests
 * therefore move NewVersionSaved back to make a save due at once, and read slot1.txt or the log to
 * learn whether it was written.
 */
#include "engine/run/Pause.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/core/LocalStorage.h"
#include "engine/core/PauseRequest.h"
#include "engine/core/Settings.h"
#include "engine/core/Sounds.h"
#include "engine/tasks/kinds/Event.h"
#include "tests/World.h"

namespace {

// Loop is a clip that turns by itself, which lets a test see that a pause holds animations and
// lets them go again. The scene has to be there first, because Loop is placed into its clip.
struct PauseWorld : World {
    PauseWorld() {
        Scene("CUARTO_A");
        Loop = Mark(Playing.curScene->Movie, "mcReloj", {});
        Loop->Visible = true;
        Animate(Loop, "Gira", 9, "");
        Run(10);
        Menu = Root("mcExit");
    }
    stage::Clip* Loop;
    stage::Clip* Menu;
};

}  // namespace

TEST(Pause, StepByStep) {
    PauseWorld w;
    int frame = w.Playing.NewVersion;
    stage::Clip* room = w.Playing.curScene->Movie;
    w.Press(780, 20);
    EXPECT_EQ(w.Playing.GameState, Engine::StatePaused);
    EXPECT_TRUE(w.Menu->Visible);
    EXPECT_FALSE(w.Menu->TakesInput);
    EXPECT_FALSE(room->TakesInput);
    int paused = w.Loop->Frame();
    // PauseStep moves on by one with each press, so a press also lets a pass go by. Presses made
    // before step 3 neither end the pause nor skip a step; only from there does the menu take
    // input.
    for (int step : {1, 2, 3}) {
        w.Press(780, 20);
        EXPECT_EQ(w.Playing.Pause->PauseStep, step);
    }
    EXPECT_TRUE(w.Menu->TakesInput);
    EXPECT_EQ(w.Stage.FrameRate(), 1);
    w.Run(5);
    EXPECT_EQ(w.Playing.NewVersion, frame);
    // What turns by itself is held where it was.
    EXPECT_EQ(w.Loop->Frame(), paused);

    w.Press(780, 20);
    EXPECT_EQ(w.Playing.GameState, Engine::StatePlaying);
    EXPECT_EQ(w.Stage.FrameRate(), 25);
    EXPECT_FALSE(w.Menu->Visible);
    EXPECT_TRUE(room->TakesInput);
    // Neither the pause nor the press that ends it may count as play: three passes later
    // NewVersion is exactly three above the value noted before the first press.
    w.Run(3);
    EXPECT_EQ(w.Playing.NewVersion, frame + 3);
    EXPECT_NE(w.Loop->Frame(), paused);
}

TEST(Pause, AClipThatStopsMeanwhileIsNotPlayedOn) {
    PauseWorld w;
    stage::Clip* still = w.Mark(w.Playing.curScene->Movie, "mcQuieto", {});
    w.Animate(still, "A", 5, "");
    // The clip stands still before the pause begins. Five passes after the pause it must still be
    // on frame 3, so resuming may start only the clips that were playing.
    still->GotoAndStop(3);
    w.Press(780, 20);
    w.Run(3);
    w.Press(780, 20);
    w.Run(5);
    EXPECT_EQ(still->Frame(), 3);
}

TEST(Pause, AutoSaveWaitsForAQuietMoment) {
    struct Case {
        const char* Name;
        std::function<void(World&)> Make;
        bool Saves;
    };
    // Places the last save 300 seconds plus the given number back, at 25 frames a second. With 0
    // that is 7500 frames, just enough to be due; with -1 it is 7475, one second too few.
    auto overdueBy = [](World& w, int seconds) {
        w.Playing.Pause->NewVersionSaved = w.Playing.NewVersion - (300 + seconds) * 25;
    };
    // Puts a running flow either among the free ones or in the place of the main one. The table
    // shows the difference: a free flow holds the autosave back even 500 seconds overdue, while
    // the main flow does so at 60 seconds but no longer at 61, which is 9025 frames after the last
    // save.
    auto runFlow = [](World& w, bool free) {
        objFriend* flow = w.RoomFlow("ESPERA");
        flow->State = 1;
        if (free)
            w.Playing.FreeFlows.push_back(flow);
        else
            w.Playing.curFlowFriend = flow;
    };
    for (const Case& c : std::vector<Case>{
             {"due", [&](World& w) { overdueBy(w, 0); }, true},
             {"not yet", [&](World& w) { overdueBy(w, -1); }, false},
             {"switched off",
              [&](World& w) {
                  overdueBy(w, 0);
                  w.Playing.Settings->AutoSave = false;
              },
              false},
             {"no storage",
              [&](World& w) {
                  overdueBy(w, 0);
                  w.Playing.Storage->LocalStorageEnabled = false;
              },
              false},
             {"countdown",
              [&](World& w) {
                  overdueBy(w, 500);
                  w.Playing.Watchers->TimerRunning = true;
              },
              false},
             {"free flow",
              [&](World& w) {
                  overdueBy(w, 500);
                  runFlow(w, true);
              },
              false},
             {"main flow",
              [&](World& w) {
                  overdueBy(w, 60);
                  runFlow(w, false);
              },
              false},
             {"long main flow",
              [&](World& w) {
                  overdueBy(w, 61);
                  runFlow(w, false);
              },
              true},
         }) {
        PauseWorld w;
        // Storage is enabled before Make runs, so that the case without storage can switch it off
        // again.
        w.Playing.Storage->LocalStorageEnabled = true;
        c.Make(w);
        EXPECT_EQ(CheckAutoSave(), c.Saves) << c.Name;
        EXPECT_EQ(w.Playing.Pause->PauseRequested, c.Saves) << c.Name;
    }
}

TEST(Pause, ALookIntoTheMenuDelaysNoAutoSave) {
    PauseWorld w;
    w.Playing.Storage->LocalStorageEnabled = true;
    // The save is due exactly when the menu is opened. Pausing by hand must not count as a save,
    // so the autosave starts within three passes of the return to play.
    w.Playing.Pause->NewVersionSaved = w.Playing.NewVersion - 300 * 25;
    w.Press(780, 20);
    w.Run(5);
    w.Press(780, 20);
    w.Run(3);
    EXPECT_TRUE(w.Playing.Pause->AutoSaving);
    w.Run(10);
    EXPECT_EQ(w.Playing.GameState, Engine::StatePlaying);
    // NewVersionSaved has been brought up to date by the autosave; fewer than 25 frames, one
    // second of play, lie between.
    EXPECT_LT(w.Playing.NewVersion - w.Playing.Pause->NewVersionSaved, 25)
        << "the five minutes begin anew";
}

TEST(Pause, AutoSaveTriesAgainWhenTheDiskWasFull) {
    PauseWorld w;
    w.Playing.Storage->LocalStorageEnabled = true;
    w.Playing.Pause->NewVersionSaved = w.Playing.NewVersion - 1000 * 25;
    // A plain file at the folder's path makes every write below it fail, without touching
    // permissions.
    std::filesystem::remove_all(w.Folder);
    std::ofstream(w.Folder) << "in the place of the folder";
    w.Run(50 * 25);
    EXPECT_TRUE(w.HasLogged("no se pudo guardar el juego"));
    EXPECT_FALSE(w.Playing.Pause->AutoSaving) << "not in every frame";
    std::filesystem::remove(w.Folder);
    // The write can only succeed once the file is gone, so the next try has to fall within these
    // 300 passes.
    w.Run(12 * 25);
    EXPECT_FALSE(ReadStorage("slot1.txt").empty());
}

TEST(Pause, SavesBeforeTheEndWhateverGoesOn) {
    struct Case {
        const char* Name;
        std::function<void(PauseWorld&)> Reach;
        // Whether slot1.txt is expected to hold something afterwards. The cases that leave it
        // empty are those with autosave off and with the engine stopped.
        bool Saves = true;
    };
    auto press = [](PauseWorld& w) { w.Press(780, 20); };
    for (const Case& c : std::vector<Case>{
             {"play", [](PauseWorld&) {}},
             {"a pause that begins", press},
             {"a pause",
              [&](PauseWorld& w) {
                  press(w);
                  w.Run(9);
              }},
             {"a pause that ends",
              [&](PauseWorld& w) {
                  press(w);
                  w.Run(9);
                  HandleBackPressed();
              }},
             {"an autosave",
              [](PauseWorld& w) {
                  w.Playing.Pause->NewVersionSaved = w.Playing.NewVersion - 300 * 25;
                  w.Run(3);
              }},
             {"autosave is off", [](PauseWorld& w) { w.Playing.Settings->AutoSave = false; },
              false},
             {"the engine has stopped", [](PauseWorld& w) { w.Playing.GameOver = true; }, false},
         }) {
        PauseWorld w;
        w.Playing.Storage->LocalStorageEnabled = true;
        c.Reach(w);
        // True is expected in every case, also where nothing is written. The result therefore says
        // that the program may end, not that a game was stored.
        EXPECT_TRUE(SaveBeforeEnd()) << c.Name;
        EXPECT_EQ(ReadStorage("slot1.txt").empty(), !c.Saves) << c.Name;
    }
}

TEST(Pause, AutoSaveTakesSixPasses) {
    for (bool diskWorks : {true, false}) {
        PauseWorld w;
        w.Playing.Storage->LocalStorageEnabled = true;
        w.Playing.Pause->NewVersionSaved = w.Playing.NewVersion - 300 * 25;
        int frame = w.Playing.NewVersion;
        // Without audio there might be no ambient channel to compare, and the later checks rest on
        // having one.
        w.Playing.Sound->AudioDetected = true;
        w.Playing.curScene->ChangeAmbientalSound("fondo_celda");
        auto music = w.Playing.Sound->AmbSoundChannel;
        ASSERT_TRUE(music);
        w.Run(1);
        if (!diskWorks) {
            // A file where the folder should be.
            std::filesystem::remove_all(w.Folder);
            std::ofstream(w.Folder) << "x";
        }
        w.Run(4);
        EXPECT_TRUE(w.Root("mcExit.mcSaving")->Visible);
        w.Run(2);
        EXPECT_FALSE(w.Menu->Visible);
        EXPECT_FALSE(w.Root("mcExit.mcSaving")->Visible);
        // Seven passes have gone by and none of them counted as play. From here on each pass
        // counts again, which gives frame + 2 after the next two.
        EXPECT_EQ(w.Playing.NewVersion, frame);
        w.Run(2);
        EXPECT_EQ(w.Playing.NewVersion, frame + 2) << "Play goes on, saved or not";
        EXPECT_FALSE(w.Playing.Pause->SavePending);
        EXPECT_FALSE(w.Playing.Pause->AutoSaving);
        EXPECT_EQ(w.HasLogged("no se pudo guardar el juego"), !diskWorks);
        // The same channel, not yet ended, means that the sound was neither stopped nor started
        // afresh for the save.
        EXPECT_EQ(w.Playing.Sound->AmbSoundChannel, music) << "Nobody hears that the game is saved";
        EXPECT_FALSE(music->Ended);
    }
}

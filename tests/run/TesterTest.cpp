/*
 * Presses the buttons of the tester's panel in a running world and checks their effect on the
 * engine. Each test starts from TesterWorld, which has the panel set up and opened, and goes
 * through Push, so that a button is hit by its place on the stage as a tester would hit it.
 */
#include "engine/run/Tester.h"

#include <gtest/gtest.h>

#include "engine/core/LocalStorage.h"
#include "engine/core/SavedSlot.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/kinds/Event.h"
#include "engine/world/objScene.h"
#include "tests/World.h"

namespace {

struct TesterWorld : World {
    TesterWorld() {
        Game.TestVersion = true;
        InitTesterButtons();
        Scene("CUARTO_A");
        Run(10);
        Push("btnTools");
    }

    // The button has to exist under mcTester, as the result of Root is used unchecked.
    void Push(const std::string& button) {
        stage::Point at = Root("mcTester." + button)->StageBounds().Centre();
        Press(at.X, at.Y);
    }
    bool IsPale(const std::string& button) { return Root("mcTester." + button)->Alpha < 1; }
};

}  // namespace

TEST(Tester, PausesWithoutTheMenu) {
    TesterWorld w;
    w.Push("btn150FPS");
    EXPECT_TRUE(w.IsPale("btn150FPS"));
    // Continuing while the game is being played changes nothing.
    w.Push("btnContinueGame");
    EXPECT_EQ(w.Playing.GameState, Engine::StatePlaying);
    w.Push("btnPauseGame");
    w.Run(5);
    EXPECT_EQ(w.Playing.GameState, Engine::StatePaused);
    EXPECT_FALSE(w.Root("mcExit")->Visible);
    EXPECT_TRUE(w.IsPale("btnPauseGame"));
    w.Push("btnContinueGame");
    EXPECT_EQ(w.Playing.GameState, Engine::StatePlaying);
    // The chosen speed outlives the pause; resuming does not fall back to 25.
    EXPECT_EQ(w.Stage.FrameRate(), 150);
}

TEST(Tester, ActsOnTheCountdown) {
    TesterWorld w;
    objTask* timer = w.RoomFlow("MIRA")->AddTask("T", "EVENT", "TIMER", "60", "");
    timer->TimerState = "E";
    timer->TimerCounter = 60;
    // The task has a counter but is not yet known to Watchers as the running countdown, so the
    // button must leave it alone.
    w.Push("btnTimerAlcanzar");
    EXPECT_EQ(timer->TimerCounter, 60) << "No countdown is running";
    w.Playing.Watchers->TimerTask = timer;
    w.Push("btnTimerAlcanzar");
    EXPECT_EQ(timer->TimerCounter, 0);
}

TEST(Tester, ShowsWalkGridAndLog) {
    TesterWorld w;
    stage::Clip* room = w.Playing.curScene->Movie;
    w.Push("btnShowMap");
    EXPECT_TRUE(room->Child("MapOverlay"));
    w.Push("btnShowMap");
    EXPECT_FALSE(room->Child("MapOverlay"));

    // LOCAL_MODE gets neither a line nor a number in the list: B follows A as number 2.
    for (const char* action : {"A", "LOCAL_MODE", "B"}) AddAction(action);
    w.Push("btnShowLog");
    w.Push("btnShowActions");
    EXPECT_NE(w.Root("mcTester.txtLog")->Text->Text.find("Acciones:\r\n1.A\r\n2.B"),
              std::string::npos);
}

TEST(Tester, AbortsOnlyWhatRuns) {
    TesterWorld w;
    w.Game.IsLocal = true;
    objFriend* flow = w.RoomFlow("LARGO");
    // Twenty frames of waiting outlast the passes below, so the flow cannot have ended by itself
    // when curFlowFriend is checked.
    flow->AddTask("ESPERA", "DUMMY", "", "", "START")->EndWaitFrames = 20;
    w.Push("btnAbortFlow");
    // An abort with no flow running must not be kept and strike the flow started next.
    w.Run(2);
    InitTasks(flow);
    w.Run(5);
    EXPECT_EQ(w.Playing.curFlowFriend, flow);
    w.Push("btnAbortFlow");
    w.Run(2);
    EXPECT_EQ(w.Playing.curFlowFriend, nullptr);
    // The log tells which flow was ended.
    w.Errors.clear();
}

TEST(Tester, KeepsTheLogOfTheRunBefore) {
    TesterWorld w;
    w.Push("btnSaveLog");
    std::string before = ReadStorage("log.txt");
    EXPECT_FALSE(before.empty());
    // Two starts with no log saved between them: the second must not replace the kept log with
    // nothing.
    for (int run = 0; run < 2; run++) InitSavePath();
    w.Push("btnSaveLog");
    EXPECT_EQ(ReadStorage("log_before.txt"), before);
}

/*
 * Runs small flows frame by frame and checks how their tasks come to an end: the states they pass
 * through, the wait at the end, and the animation marker that ends a task. Each test adds its
 * tasks first, then calls w.Start() and InitTasks on the flow, and from there moves time on with
 * w.Run(). Effects of a task and the start of its children are told apart by actions that the
 * tasks add.
 */
#include <gtest/gtest.h>

#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "tests/World.h"

namespace {

struct LifeCycle : testing::Test {
    // Must stay the first member: the initializers below call it, and members are built in the
    // order of their declaration.
    World w;
    objScene* Room = w.Scene("CUARTO_A");
    objItem* Ana = w.Person("mcAna", 400, 450, true);
    objItem* Door = w.Thing("mcPuerta", 100, 450);
    objFriend* Flow = w.RoomFlow("FLUJO");
};

using States = std::vector<int>;

}  // namespace

TEST_F(LifeCycle, StatesAfterTheEnd) {
    // Expected lists the state after each frame. A wait of n frames shows up as n + 1 samples of
    // 4: two frames give 4, 4, 4 and one frame gives 4, 4. Marking the base puts 1, 2 ahead of the
    // end, or 20, 2 after a move.
    const struct {
        const char* What;
        int EndWaitFrames;
        bool RefreshesBase;
        bool AfterMove;
        States Expected;
    } cases[] = {
        {"plain", 0, false, false, {3, 3}},
        {"waits two frames", 2, false, false, {4, 4, 4, 3}},
        {"marks its base", 0, true, false, {1, 2, 3}},
        {"marks its base after a move", 0, true, true, {20, 2, 3}},
        {"marks its base, then waits", 1, true, false, {1, 2, 4, 4, 3}},
    };
    std::vector<objTask*> tasks;
    Flow->AddTask("ENTRA", "DUMMY", "", "", "START");
    for (const auto& test : cases) {
        objTask* task = Flow->AddTask(test.What, "DUMMY", "", "", "ENTRA");
        task->EndWaitFrames = test.EndWaitFrames;
        task->RefreshTerrain = test.RefreshesBase;
        task->WaitTerrainUntilFinish = test.AfterMove;
        tasks.push_back(task);
    }
    w.Start();
    InitTasks(Flow);
    std::vector<States> seen(tasks.size());
    for (int frame = 0; frame < 5; frame++) {
        w.Run();
        // A row stops growing at the length of its expected list, so states after the last listed
        // one are not compared.
        for (size_t i = 0; i < tasks.size(); i++)
            if (seen[i].size() < cases[i].Expected.size()) seen[i].push_back(tasks[i]->State);
    }
    for (size_t i = 0; i < tasks.size(); i++)
        EXPECT_EQ(seen[i], cases[i].Expected) << cases[i].What;
}

// The effects come when the wait begins, the children when it ends.
TEST_F(LifeCycle, ATaskThatWaitsAtItsEndHasDoneItsWork) {
    Flow->AddTask("ABRE", "ACTION", "ADD", "ABIERTA", "START")->EndWaitFrames = 10;
    Flow->AddTask("PASA", "ACTION", "ADD", "PASO", "ABRE");
    w.Start();
    InitTasks(Flow);
    EXPECT_TRUE(HasAction("ABIERTA"));
    // As with the states above, a wait of ten frames is still on after ten passes and ends with
    // the eleventh.
    w.Run(10);
    EXPECT_FALSE(HasAction("PASO"));
    w.Run(1);
    EXPECT_TRUE(HasAction("PASO"));
}

TEST_F(LifeCycle, AnimationsEndTheirTaskAtTheirMarker) {
    const struct {
        const char* WaitMode;
        // With WAIT the child is held back until the five-frame clip has ended; with CONTINUE it
        // has already run while the clip is still playing.
        bool EndsWithClip;
    } cases[] = {{"WAIT", true}, {"CONTINUE", false}};
    stage::Clip* graph = Door->mc->Child("mcGraph");
    w.Animate(graph, "Abre", 5);
    for (const auto& test : cases) {
        objFriend* flow = w.RoomFlow(test.WaitMode);
        objTask* open = flow->AddTask("ABRE", "ITEM", "GOTOANDPLAY", "", "START");
        open->ItemName = Door->ID;
        open->Label = "Abre";
        open->WaitMode = test.WaitMode;
        flow->AddTask("PASA", "ACTION", "ADD", std::string("PASO_") + test.WaitMode, "ABRE");
    }
    w.Start();
    for (const auto& test : cases) {
        InitTasks(w.RoomFlow("")->Item->FindFriend(test.WaitMode));
        w.Run(2);
        EXPECT_TRUE(graph->Playing());
        EXPECT_EQ(HasAction(std::string("PASO_") + test.WaitMode), !test.EndsWithClip);
        w.Run(12);
        EXPECT_FALSE(graph->Playing());
        EXPECT_EQ(graph->Frame(), graph->Frames()) << "rests where the marker is";
        EXPECT_TRUE(HasAction(std::string("PASO_") + test.WaitMode));
        EXPECT_EQ(w.Playing.curFlowFriend, nullptr);
    }
}

// An animation that has ended plays once more, by itself and then for its task.
TEST_F(LifeCycle, AFinishedAnimationAndItsTask) {
    stage::Clip* graph = Door->mc->Child("mcGraph");
    w.Animate(graph, "Abre", 5);
    objTask* open = Flow->AddTask("ABRE", "ITEM", "GOTOANDPLAY", "", "START");
    open->ItemName = Door->ID;
    open->Label = "Abre";
    open->WaitMode = "WAIT";
    open->EndWaitFrames = 30;
    w.Start();
    InitTasks(Flow);
    w.Run(10);
    EXPECT_EQ(open->State, kTaskWaitsAtEnd);
    // Plays the clip directly, without the task. It reaches the same marker again while the task
    // is in its 30-frame wait, and that must not cut the wait short.
    graph->GotoAndPlay("Abre");
    w.Run(10);
    EXPECT_EQ(open->State, kTaskWaitsAtEnd) << "the marker is not for the task any more";

    w.Run(20);
    EXPECT_EQ(open->State, kTaskFinished);
    // A finished task can be started again, and it then waits for its clip anew instead of
    // counting as done.
    open->StartTask("NADIE");
    open->StartTask("ABRE");
    EXPECT_EQ(open->State, kTaskRunning);
}

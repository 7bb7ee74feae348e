/*
 * Runs whole flows and checks when their tasks start, when the flow ends and what it does to
 * others. InitTasks starts a flow, as the main one or, with its last argument true, as a free one
 * beside it. The world is then run for an exact number of passes, and the tests read the current
 * flow, the list of free flows and the actions that tasks have added. At most one main flow runs
 * at a time, and one more can be queued behind it.
 */
#include <gtest/gtest.h>

#include "engine/core/Input.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/SkipIntro.h"
#include "tests/World.h"

namespace {

// One task to try, with the parents it waits for. All the Parents together let it start, or a
// single one of the FinishParents.
struct StartCase {
    const char* What;
    std::vector<const char*> Parents;
    std::vector<const char*> FinishParents;
    // Passes after SOON has started; -1 for never.
    int StartsAfter;
    // The task stands before its parents in the list.
    bool Early = false;
};

struct Flows : testing::Test {
    World w;
    objScene* Room = w.Scene("CUARTO_A");
    objItem* Ana = w.Person("mcAna", 400, 450, true);

    // A flow of the room whose first task adds the action of the flow's name and takes some passes.
    objFriend* Flow(const std::string& name, int frames = 0) {
        objFriend* flow = w.RoomFlow(name);
        // Without frames the action is there as soon as InitTasks returns, so a test can tell at
        // once whether a flow was started.
        flow->AddTask("HECHO", "ACTION", "ADD", "HIZO_" + name, "START")->EndWaitFrames = frames;
        return flow;
    }
};

}  // namespace

TEST_F(Flows, TasksStartWhenTheirParentsAllow) {
    const StartCase cases[] = {
        {"one parent", {"SOON"}, {}, 0},
        {"a parent further down in the list", {"SOON"}, {}, 1, true},
        {"all parents", {"SOON", "LATE"}, {}, 6},
        {"any finish parent", {}, {"LATE", "SOON"}, 0},
        {"a finish parent before all parents", {"LATE"}, {"SOON"}, 0},
        {"all parents before a finish parent", {"SOON"}, {"LATE"}, 0},
        {"a parent that does not exist", {"SOON", "NONE"}, {}, -1},
        {"nobody", {}, {}, -1},
    };
    std::vector<objFriend*> flows;
    for (const StartCase& test : cases) {
        objFriend* flow = w.RoomFlow("FLOW_" + std::to_string(flows.size()));
        flow->AddTask("FIRST", "DUMMY", "", "", "START");
        // Placed here, the task is looked at before SOON has started in the same pass, which costs
        // it one pass: 1 instead of 0.
        objTask* tried = test.Early ? flow->AddTask("TRIED", "DUMMY", "", "", "") : nullptr;
        flow->AddTask("SOON", "DUMMY", "", "", "FIRST");
        // LATE hangs on FIRST like SOON but takes 5 frames more, so a task that needs both starts
        // 6 passes after SOON.
        flow->AddTask("LATE", "DUMMY", "", "", "FIRST")->EndWaitFrames = 5;
        if (!tried) tried = flow->AddTask("TRIED", "DUMMY", "", "", "");
        for (const char* name : test.Parents) tried->AddParent(name);
        for (const char* name : test.FinishParents) tried->AddFinishParent(name);
        flows.push_back(flow);
    }
    w.Start();
    // They run as free flows, since a second main flow would be turned away while the first one
    // runs.
    for (objFriend* flow : flows) InitTasks(flow, "", nullptr, true);
    w.Run(20);
    for (size_t i = 0; i < flows.size(); i++) {
        int started = flows[i]->FindTask("TRIED")->StartFrame;
        // Counting from the start of SOON keeps the passes spent on FIRST out of the result. A
        // negative StartFrame means the task never started.
        int after = started < 0 ? -1 : started - flows[i]->FindTask("SOON")->StartFrame;
        EXPECT_EQ(after, cases[i].StartsAfter) << cases[i].What;
    }
}

TEST_F(Flows, EndAfterTwoIdlePassesAndReleaseThePointer) {
    objFriend* flow = Flow("CORTO");
    w.Start();
    InitTasks(flow);
    EXPECT_TRUE(w.Playing.Input->MouseBlocked);
    // The task is done, yet the flow is still current after one pass; the second pass ends it and
    // gives the pointer back.
    w.Run(1);
    EXPECT_EQ(w.Playing.curFlowFriend, flow);
    w.Run(1);
    EXPECT_EQ(w.Playing.curFlowFriend, nullptr);
    EXPECT_FALSE(w.Playing.Input->MouseBlocked);
}

TEST_F(Flows, OnlyOneMainFlowRuns) {
    objFriend* first = Flow("PRIMERO", 5);
    objFriend* second = Flow("SEGUNDO");
    w.Start();
    InitTasks(first);
    // The first flow is still running, so this start is dropped and not kept for later.
    InitTasks(second);
    EXPECT_FALSE(HasAction("HIZO_SEGUNDO"));
    InitTasks(second, "", nullptr, true);
    EXPECT_TRUE(HasAction("HIZO_SEGUNDO"));
    EXPECT_EQ(w.Playing.curFlowFriend, first);
}

TEST_F(Flows, AFlowWithoutTasksStartsNothing) {
    objItem* stone = w.Thing("mcPiedra", 100, 450);
    // The flow exists but has no task, so a press must neither make it current nor block the
    // pointer.
    stone->AddFriend("MOUSE");
    w.Press(stone);
    EXPECT_EQ(w.Playing.curFlowFriend, nullptr);
    EXPECT_FALSE(w.Playing.Input->MouseBlocked);
}

TEST_F(Flows, TheQueuedFlowStartsWhenTheMainFlowEnds) {
    objFriend* first = Flow("PRIMERO", 3);
    for (const char* next : {"OTRO", "SEGUNDO"}) {
        // Both tasks follow HECHO and each queues a flow. There is a single place in the queue, so
        // SEGUNDO, queued after OTRO, pushes it out.
        objTask* queue = first->AddTask("A_" + std::string(next), "DELAY", "", "0", "HECHO");
        queue->ItemName = first->Item->ID;
        queue->FriendToLunch = next;
        Flow(next);
    }
    w.Start();
    InitTasks(first);
    // After these passes the main flow has not made way yet, so the queued flow must not have
    // begun.
    w.Run(4);
    EXPECT_FALSE(HasAction("HIZO_SEGUNDO"));
    EXPECT_TRUE(w.RunUntilIdle(10));
    EXPECT_TRUE(HasAction("HIZO_SEGUNDO"));
    EXPECT_FALSE(HasAction("HIZO_OTRO")) << "the last one queued takes the place";
}

TEST_F(Flows, AFreeFlowStartedTwiceRunsOnceAnew) {
    objFriend* flow = Flow("LIBRE", 10);
    w.Start();
    InitTasks(flow, "", nullptr, true);
    w.Run(5);
    // Starting again begins the 10 frames anew. Eight passes later 13 have gone by since the first
    // start, so the flow would be over without the restart. Another eight end it, and the empty
    // list shows that no second copy was left.
    InitTasks(flow, "", nullptr, true);
    w.Run(8);
    EXPECT_TRUE(IsFreeFlowRunning(flow));
    w.Run(8);
    EXPECT_TRUE(w.Playing.FreeFlows.empty());
}

TEST_F(Flows, StoppingOneFlowLeavesTheOthers) {
    objFriend* main = Flow("PRINCIPAL", 50);
    objFriend* free = Flow("LIBRE", 50);
    objTask* text = free->AddTask("HABLA", "PANEL", 100, "Hola", "");
    w.Start();
    InitTasks(main);
    InitTasks(free, "", nullptr, true);
    // The text has no parent, so it is brought up by hand. Stopping its flow must take it off the
    // screen too.
    text->Perform();
    EXPECT_TRUE(w.Root("mcPopUp2")->Visible);
    StopAllTasks(free);
    EXPECT_FALSE(w.Root("mcPopUp2")->Visible);
    EXPECT_TRUE(w.Playing.FreeFlows.empty());
    EXPECT_EQ(w.Playing.curFlowFriend, main);
}

TEST_F(Flows, AFreeFlowWithoutItsEntryEndsAlone) {
    objFriend* main = Flow("PRINCIPAL", 50);
    objFriend* broken = w.RoomFlow("ROTO");
    // No task of this flow hangs on START, so there is nothing to begin with. That costs one error
    // and this flow, while the main flow goes on.
    broken->AddTask("SUELTA", "DUMMY", "", "", "");
    w.Start();
    InitTasks(main);
    InitTasks(broken, "", nullptr, true);
    EXPECT_TRUE(w.Playing.FreeFlows.empty());
    EXPECT_EQ(w.Playing.curFlowFriend, main);
    EXPECT_EQ(w.Errors.size(), 1u);
    w.Errors.clear();
}

TEST_F(Flows, SkippingTheOpeningWinsOverAQueuedFlow) {
    objFriend* opening = Flow("APERTURA", 100);
    objTask* queue = opening->AddTask("SIGUE", "DELAY", "", "0", "");
    queue->ItemName = opening->Item->ID;
    queue->FriendToLunch = "SIGUIENTE";
    Flow("SIGUIENTE");
    objFriend* skip = Flow("SKIP_INTRO");
    w.Start();
    InitTasks(opening);
    // Puts SIGUIENTE in the queue while the opening still has most of its frames to go.
    queue->Perform();
    OnSkipIntroClick();
    EXPECT_EQ(w.Playing.curFlowFriend, skip);
    // Gives the queued flow its chance to start after the skip; it must have been dropped.
    w.RunUntilIdle();
    EXPECT_TRUE(HasAction("HIZO_SKIP_INTRO"));
    EXPECT_FALSE(HasAction("HIZO_SIGUIENTE"));
}

TEST_F(Flows, ARestrictionSendsOtherItemsToItsOwnFlow) {
    objItem* door = w.Thing("mcPuerta", 100, 450);
    objItem* key = w.Thing("mcLlave_1", 200, 450);
    objItem* stone = w.Thing("mcPiedra", 300, 450);
    for (objItem* item : {door, key, stone})
        item->AddFriend("MOUSE")->AddTask("TOCA", "ACTION", "ADD", "TOCO_" + item->ID, "START");
    objFriend* refuse = door->AddFriend("NIEGA");
    refuse->AddTask("NIEGA", "ACTION", "ADD", "NEGO", "START");
    objTask* restriction = refuse->AddTask("RESTRINGE", "DUMMY", "", "", "");
    restriction->ItemName = door->ID;
    restriction->FriendToLunch = "NIEGA";
    w.Start();
    w.Playing.Flows->RestrictionTask = restriction;
    // The percent sign stands for the rest of the name, so this lets mcLlave_1 through. The door
    // passes as the item the restriction names, and the stone is sent to the door's NIEGA.
    AllowItem("Llave%");
    for (objItem* item : {door, key, stone}) {
        InitTasks(item->FindFriend(Room->MouseItem->ID));
        w.RunUntilIdle();
    }
    EXPECT_TRUE(HasAction("TOCO_" + door->ID));
    EXPECT_TRUE(HasAction("TOCO_" + key->ID));
    EXPECT_FALSE(HasAction("TOCO_" + stone->ID));
    EXPECT_TRUE(HasAction("NEGO"));

    // Whoever is controlled refuses.
    RemoveAction("NEGO");
    // CURRENT_CHARACTER stands for the item being controlled, and the door takes that part because
    // it is the one with a NIEGA flow.
    Room->CurCharacterItem = door;
    restriction->ItemName = "CURRENT_CHARACTER";
    InitTasks(stone->FindFriend(Room->MouseItem->ID));
    EXPECT_TRUE(HasAction("NEGO"));
}

TEST_F(Flows, DevelopersSeeHangingAnimationsEnd) {
    objItem* wheel = w.Thing("mcRueda", 100, 450);
    w.Animate(wheel->mc->Child("mcGraph"), "Gira", 5, "");
    objFriend* flow = w.RoomFlow("GIRA");
    objTask* turn = flow->AddTask("GIRA", "ITEM", "GOTOANDPLAY", "", "START");
    turn->ItemName = wheel->ID;
    turn->Label = "Gira";
    turn->WaitMode = "WAIT";
    w.Run(1);
    InitTasks(flow);
    // Without IsLocal the flow goes on waiting however long the animation hangs. Once it is set, a
    // single pass is enough to end the flow.
    w.Run(1100);
    EXPECT_EQ(w.Playing.curFlowFriend, flow);
    w.Game.IsLocal = true;
    w.Run(1);
    EXPECT_EQ(w.Playing.curFlowFriend, nullptr);
}

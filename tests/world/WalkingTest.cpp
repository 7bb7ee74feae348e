/*
 * Lets characters walk through a started room and checks their steps, their drawings and what
 * becomes of the task that sent them. A walk takes two calls: TakeWalkTask ties the task to the
 * character, and ProcessTerrainClick then looks for a way to the target. After that ProcessWalkers
 * moves the walkers on, called directly where steps are counted, or w.Run lets the whole engine go
 * on where flows matter. Tests add their own clips and flows before Start.
 */
#include "engine/world/Walking.h"

#include <gtest/gtest.h>

#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "tests/World.h"

namespace {

// The room, its player and one flow with a walk task, made anew for each test. The members are
// initialised in the order in which they stand, and the later ones use the earlier ones, so they
// can't change places. The world isn't started here, which leaves the test room to add to it.
struct Walking : testing::Test {
    World w;
    objScene* scene = w.Scene("CUARTO_A");
    objItem* person = w.Person("mcAna", 0, 0, true);
    objMovieCharacter* who = person->MovieCharacter;
    objFriend* flow = w.RoomFlow("CAMINA");
    objTask* task = flow->AddTask("CAMINA", "WALK", "MOUSE", "", "START");

    void Place(int row, int col) {
        stage::Point at = scene->Grid.CellToPoint(row, col);
        person->mc->X = at.X;
        person->mc->Y = at.Y;
    }
    // Returns whether the target was accepted. True doesn't mean that the character is on its way:
    // it may have arrived at once.
    bool WalkTo(stage::Point target) {
        TakeWalkTask(who, task);
        return ProcessTerrainClick(target, who);
    }
    // Gives the label that begins on the very frame shown, or an empty text when the clip is
    // further on in an animation.
    std::string Shown() const {
        for (const auto& [label, frame] : person->mc->Class()->Labels)
            if (frame == person->mc->Frame()) return label;
        return "";
    }
};

TEST_F(Walking, StepsAreShownTheWayTheyGo) {
    struct Case {
        const char* What;
        int Down;
        int Right;
        const char* Speed;
        const char* LateralSide;
        int Frames;
        // The drawing of each step, while it changes, and whether it is mirrored.
        std::string Modes;
        bool Mirrored;
        const char* Stands;
        const char* Forced = "";
    };
    w.Start();
    // At normal speed a step leads one cell on and one more call ends the walk, so 5 cells take 6
    // frames and 4 cells take 5. Slowly, a cell takes two calls: 2 * 5 + 1 = 11. LateralSide is
    // the side to which the drawing looks, so a way to the right mirrors a LEFT drawing. A forced
    // direction wins over the way itself, and so the last case goes right unmirrored.
    for (const Case& c : {
             Case{"right", 0, 5, "NORMAL", "LEFT", 6, "Lateral ", true, "Stand_Lateral"},
             Case{"right, drawn to the right", 0, 5, "NORMAL", "RIGHT", 6, "Lateral ", false,
                  "Stand_Lateral"},
             Case{"left", 0, -5, "NORMAL", "LEFT", 6, "Lateral ", false, "Stand_Lateral"},
             Case{"down", 4, 0, "NORMAL", "LEFT", 5, "Front ", false, "Stand_Front"},
             Case{"up", -4, 0, "NORMAL", "LEFT", 5, "Back ", false, "Stand_Back"},
             Case{"slowly", 0, 5, "SLOW", "LEFT", 11, "Lateral ", true, "Stand_Lateral"},
             Case{"a slanted end of a way down", 6, 1, "NORMAL", "LEFT", 7, "Front ", false,
                  "Stand_Front"},
             Case{"backwards", 0, 5, "NORMAL", "LEFT", 6, "Lateral ", false, "Stand_Lateral",
                  "LEFT"},
         }) {
        // The case before left the person at its own target, and perhaps mirrored, so place and
        // scale are set anew.
        Place(20, 50);
        who->LateralSide = c.LateralSide;
        task->WalkSpeed = c.Speed;
        task->WalkDirection = c.Forced;
        person->mc->ScaleX = 1;
        stage::Point target = scene->Grid.CellToPoint(20 + c.Down, 50 + c.Right);
        // Off the middle of the cell, so that the checks below can tell the point asked for from
        // the middle of its last cell.
        target.X += 2;
        target.Y -= 1;
        ASSERT_TRUE(WalkTo(target)) << c.What;

        std::string modes;
        std::string last;
        int frames = 0;
        bool mirrored = false;
        // The limit of 100 turns a walk that never ends into a failed check instead of a hang.
        while (who->swWalking && frames < 100) {
            ProcessWalkers();
            frames++;
            // The call that ends the walk already shows the standing drawing, which must not count
            // as a step.
            if (!who->swWalking) break;
            mirrored = person->mc->ScaleX < 0;
            if (who->curWalkMode != last) modes += who->curWalkMode + " ";
            last = who->curWalkMode;
        }
        EXPECT_EQ(frames, c.Frames) << c.What;
        EXPECT_EQ(modes, c.Modes) << c.What;
        EXPECT_EQ(mirrored, c.Mirrored) << c.What;
        EXPECT_EQ(Shown(), c.Stands) << c.What;
        EXPECT_EQ(person->mc->X, target.X) << c.What;
        EXPECT_EQ(person->mc->Y, target.Y) << c.What;
        EXPECT_EQ(who->WalkTask, nullptr);
        EXPECT_TRUE(engine->Walking->WalkingMovieCharacters.empty());
    }
}

TEST_F(Walking, APressBesideTheFeetMovesNobody) {
    w.Start();
    Place(20, 50);
    stage::Point before{person->mc->X, person->mc->Y};
    // From the middle of a cell of 7 by 5, a shift of 2 and 1 stays within the cell. The target is
    // accepted and the task ends, but the feet don't move even that little.
    ASSERT_TRUE(WalkTo({before.X + 2, before.Y + 1}));
    ProcessWalkers();
    EXPECT_FALSE(who->swWalking);
    EXPECT_EQ(person->mc->X, before.X);
    EXPECT_NE(task->State, kTaskRunning);
}

TEST_F(Walking, TheCycleBeginsAgainOnlyWhileWalking) {
    w.Start();
    Place(20, 50);
    ASSERT_TRUE(WalkTo(scene->Grid.CellToPoint(20, 60)));
    ProcessWalkers();
    int start = person->mc->Frame();
    w.Run(3);
    EXPECT_GT(person->mc->Frame(), start);
    // While walking, the call goes back to the first frame of the cycle. After StopWalking the
    // same call changes nothing, and the standing drawing stays.
    PlayWalkCycle(person, "Lateral");
    EXPECT_EQ(Shown(), "Walk_Lateral");
    who->StopWalking();
    PlayWalkCycle(person, "Lateral");
    EXPECT_EQ(Shown(), "Stand_Lateral");
}

TEST_F(Walking, OnlyWaysToExitsAreNotWalked) {
    objItem* arrow = w.Thing("mcFlecha", 700, 400, "FLECHA_IZQUIERDA");
    struct Case {
        const char* What;
        std::string FlowName;
        objItem* Target;
        std::optional<bool> DirectWalk;
        bool HasInventoryTask;
        bool AtOnce;
    };
    w.Start();
    // With DirectWalk unset, the character is put at its target at once when a MOUSE flow leads to
    // an exit. A value in DirectWalk decides by itself, whatever the target is. A task that adds
    // to the inventory brings the walk back.
    for (const Case& c : {
             Case{"an exit", "MOUSE_A", arrow, {}, false, true},
             Case{"a thing", "MOUSE_A", person, {}, false, false},
             Case{"a named flow", "DELAY_A", arrow, {}, false, false},
             Case{"an exit that is to be walked to", "MOUSE_A", arrow, false, false, false},
             Case{"a thing that is not", "MOUSE_A", person, true, false, true},
             Case{"an exit where something is taken", "MOUSE_A", arrow, {}, true, false},
         }) {
        Place(20, 50);
        flow->Name = c.FlowName;
        flow->TargetItem = c.Target;
        task->DirectWalk = c.DirectWalk;
        // The added task stays in the flow, so this case has to be the last.
        if (c.HasInventoryTask) flow->AddTask("TOMA", "INVENTORY", "TARGET", "ADD", "CAMINA");
        ASSERT_TRUE(WalkTo({500, 500}));
        EXPECT_EQ(who->swWalking, !c.AtOnce) << c.What;
        EXPECT_EQ(person->mc->X == 500, c.AtOnce) << c.What;
        // Ends the walk, or the next case would find the character still on its way.
        who->StopWalking();
    }
}

TEST_F(Walking, AWalkWithoutAWayEndsItsOwnFlow) {
    objItem* other = w.Person("mcEva", 200, 400);
    w.Mark(scene->Movie, "mcGuia", {400, 100, 1, 1});
    objFriend* free = w.RoomFlow("SE_VA");
    objTask* leave = free->AddTask("SE_VA", "WALK", "MOVIE", "", "START");
    leave->MovieName = "mcGuia";
    leave->CharacterMovieName = "mcEva";
    objFriend* main = w.RoomFlow("ESPERA");
    // Waits far longer than the 5 frames run below, so that ESPERA must still be the current flow
    // when the other one has ended.
    main->AddTask("ESPERA", "DUMMY", "", "", "START")->EndWaitFrames = 50;
    w.Start();

    InitTasks(main);
    // Started as a free flow beside the current one. The guide clip lies off the floor, so the
    // walk fails, and that may end this flow but not ESPERA.
    InitTasks(free, "", nullptr, true);
    w.Run(5);
    EXPECT_TRUE(w.HasLogged("Punto destino no cae dentro del Terreno!!!!"));
    EXPECT_TRUE(engine->FreeFlows.empty());
    EXPECT_EQ(engine->curFlowFriend, main);
    EXPECT_EQ(other->MovieCharacter->WalkTask, nullptr);

    // The same walk, when the flow is to go on without it.
    leave->StopIfUnreachable = false;
    objTask* next = free->AddTask("SIGUE", "ACTION", "ADD", "SIGUE", "SE_VA");
    next->Parents[0].Task = leave;
    InitTasks(free, "", nullptr, true);
    w.Run(5);
    // The failed walk leaves this action behind, and the task after it still runs and adds SIGUE.
    EXPECT_TRUE(HasAction("NOT_WALKABLE"));
    EXPECT_TRUE(HasAction("SIGUE"));
}

TEST_F(Walking, AnotherWalkEndsTheOneBefore) {
    w.Start();
    Place(20, 50);
    ASSERT_TRUE(WalkTo(scene->Grid.CellToPoint(20, 60)));
    // Set by hand, as WalkTo doesn't start the task through the flow; the check below can then see
    // it end.
    task->State = kTaskRunning;
    objTask* second = flow->AddTask("OTRA", "WALK", "MOUSE", "", "");
    TakeWalkTask(who, second);
    EXPECT_NE(task->State, kTaskRunning);
    EXPECT_EQ(who->WalkTask, second);
    // The walk under way keeps its path and now belongs to the second task, so a new target is
    // turned down.
    EXPECT_FALSE(ProcessTerrainClick({100, 400}, who)) << "the walk goes on to where it led";
    // Ten cells need fewer than these 20 calls, and arriving releases the second task.
    for (int i = 0; i < 20; i++) ProcessWalkers();
    EXPECT_EQ(who->WalkTask, nullptr);
}

TEST_F(Walking, OthersGoAroundThePlayer) {
    objItem* other = w.Person("mcEva", 200, 400);
    w.Start();
    stage::Point start = scene->Grid.CellToPoint(20, 20);
    other->mc->X = start.X;
    other->mc->Y = start.Y;
    Place(20, 40);
    // The same task serves another character, with the player standing right on the straight line
    // between columns 20 and 60.
    TakeWalkTask(other->MovieCharacter, task);
    ASSERT_TRUE(ProcessTerrainClick(scene->Grid.CellToPoint(20, 60), other->MovieCharacter));
    for (stage::Point point : other->MovieCharacter->fPath)
        EXPECT_FALSE(person->mc->Child("mcBase")->ShapeHolds(point));
    // The player's place is blocked for the search alone: afterwards the mark and the map are as
    // before, or the player would stand on blocked ground.
    EXPECT_FALSE(person->BaseBlocked);
    EXPECT_TRUE(scene->Grid.TerrenoMap.At({20, 40}));
    other->MovieCharacter->StopWalking();

    // Through the player, when there is no other way.
    for (int row = 0; row < scene->Grid.nRows; row++)
        if (row != 19) scene->Grid.TerrenoMap.Set({row, 40}, false);
    TakeWalkTask(other->MovieCharacter, task);
    EXPECT_TRUE(ProcessTerrainClick(scene->Grid.CellToPoint(20, 60), other->MovieCharacter));
}

}  // namespace

/*
 * Checks where a MOVE task puts an item and what it does to the walkable grid on the way. The
 * fixture adds a box and two marks to the room, and Move() builds a task that goes to the guide,
 * which a test may alter before it runs. Running it is left to Perform and PassesUntilFinished of
 * the base fixture.
 */
#include "tests/tasks/TaskTest.h"

namespace {

struct MoveKind : TaskTest {
    objItem* Box = w.Thing("mcCaja", 100, 450);

    MoveKind() {
        w.Mark(Room->Movie, "mcGuia", {300, 400, 4, 4});
        // The target lies inside the table's clip, so its place in the room is 500 + 10 and 400 +
        // 50, the 510, 450 expected below.
        w.Mark(w.Mark(Room->Movie, "mcMesa", {500, 400, 40, 40}), "mcTarget", {10, 50, 4, 4});
    }

    objTask* Move(int frames = 0) {
        objTask* task = Task("MOVE", "ITEM");
        task->ItemName = "CAJA";
        task->TargetMoviePath = "mcGuia";
        task->Frames = frames;
        if (frames) task->MoveMode = "TWEEN";
        return task;
    }
};

}  // namespace

TEST_F(MoveKind, GoesToItsGuide) {
    struct {
        const char* What;
        // Called after Move() has filled in the task, so a case states only how it differs from a
        // plain move to the guide.
        std::function<void(objTask&)> Set;
        double X;
        double Y;
    } cases[] = {
        {"the guide", [](objTask&) {}, 300, 400},
        {"with an offset", [](objTask& task) { task.OffsetX = 5; }, 305, 400},
        {"keeping its height", [](objTask& task) { task.LockY = true; }, 300, 450},
        {"the target of a thing", [](objTask& task) { task.TargetMoviePath = "mcMesa"; }, 510, 450},
        {"the thing itself",
         [](objTask& task) {
             task.TargetMoviePath = "mcMesa";
             task.UseTarget = false;
         },
         500, 400},
        {"a distance",
         [](objTask& task) {
             // Both distances count from the box's own place: 100 + 20 = 120 and 450 - 10 = 440.
             task.TargetMoviePath = "";
             task.DeltaX = 20;
             task.DistanceY = -10;
         },
         120, 440},
        {"a guide that is missing", [](objTask& task) { task.TargetMoviePath = "mcNada"; }, 100,
         450},
    };
    // Each case runs at once and as a glide of eight frames. The comparison is exact, so a glide
    // has to land on its goal without leftover rounding.
    for (int frames : {0, 8}) {
        for (const auto& test : cases) {
            // All cases move the same box, so it goes back to its start each time.
            Box->mc->X = 100;
            Box->mc->Y = 450;
            objTask* task = Move(frames);
            test.Set(*task);
            EXPECT_GE(PassesUntilFinished(task), 0) << test.What;
            EXPECT_EQ(Box->mc->X, test.X) << test.What << " in " << frames;
            EXPECT_EQ(Box->mc->Y, test.Y) << test.What << " in " << frames;
        }
    }
    w.Errors.clear();
}

TEST_F(MoveKind, AGlideTakesItsFramesAndItsBaseAlong) {
    w.Start();
    // These points lie 15 below the box's place before and after the glide. A false cell in the
    // map is one where nobody can stand.
    Cell before = Room->Grid.PointToCell({100, 465});
    Cell after = Room->Grid.PointToCell({300, 415});
    ASSERT_FALSE(Room->Grid.TerrenoMap.At(before));
    objTask* glide = Move(40);
    Perform(glide);
    EXPECT_EQ(Box->mc->X, 105) << "the first step is taken at once";
    EXPECT_TRUE(Room->Grid.TerrenoMap.At(before));
    // From 100 to 300 in 40 frames is 5 a step. The first step came with the start, so 38 more
    // make 39 steps and 100 + 195 = 295; the fortieth reaches 300.
    w.Run(38);
    EXPECT_EQ(glide->State, kTaskStepped);
    EXPECT_NEAR(Box->mc->X, 295, 1e-6);
    w.Run(3);
    EXPECT_EQ(glide->State, kTaskFinished);
    EXPECT_EQ(Box->mc->X, 300);
    EXPECT_FALSE(Room->Grid.TerrenoMap.At(after));
}

/*
 * Checks how WALK tasks choose a goal, what happens to a flow when there is no way, and how a
 * press on the floor starts a walk. Wall() closes cells of the room's grid and Stands() tells
 * whether a walker has arrived. Walls are not taken away again by the helpers, so tests with
 * several cases copy the grid after w.Start() and put the copy back before each case.
 */
#include "tests/tasks/TaskTest.h"

namespace {

struct WalkKind : TaskTest {
    objItem* Beto = w.Person("mcBeto", 600, 450);

    // Nobody can stand within these borders.
    void Wall(double left, double right, double top = 300, double bottom = 540) {
        WalkGrid& grid = Room->Grid;
        for (int row = 0; row < grid.nRows; row++)
            for (int col = 0; col < grid.nCols; col++) {
                stage::Point at = grid.CellToPoint(row, col);
                // A cell counts by its point and the borders themselves stay open. With both sides
                // at 0 no cell can be inside, so such a wall closes nothing.
                bool inside = at.X > left && at.X < right && at.Y > top && at.Y < bottom;
                if (inside) grid.TerrenoMap.Set({row, col}, false);
            }
    }

    // Leaves 7 to either side and 5 up or down: for a goal of 520, any X from 513 to 527 will do.
    bool Stands(const objItem* who, double x, double y) {
        return std::abs(who->mc->X - x) <= 7 && std::abs(who->mc->Y - y) <= 5;
    }
};

}  // namespace

TEST_F(WalkKind, GoesUpToAnotherCharacterWhereThereIsRoom) {
    // The guide stands 80 to the side of Beto; a wall may leave no room beyond that.
    w.Mark(Beto->mc, "mcCerca", {80, 0, 4, 4});
    const double y = 450;
    // With Beto at 600 the sides are 520 and 680. From 400 they are 120 and 280 away, so the left
    // one wins; at equal distance the right one does. The wall from 500 to 530 closes the left
    // goal itself, while the one from 495 to 512 leaves 520 free and closes only the strip beyond
    // it. That is enough to prefer the other side, unless that side is just as cramped.
    struct {
        const char* What;
        double From;
        std::vector<std::array<double, 4>> Walls;
        bool TryVertical;
        double X;
        double Y;
        const char* Action;
    } cases[] = {
        {"the nearer side", 400, {}, false, 520, y, "WALK_CHARACTER_LEFT"},
        {"the nearer side", 750, {}, false, 680, y, "WALK_CHARACTER_RIGHT"},
        {"equally near", 600, {}, false, 680, y, "WALK_CHARACTER_RIGHT"},
        {"a wall on the near side",
         400,
         {{500, 530, 440, 460}},
         false,
         680,
         y,
         "WALK_CHARACTER_RIGHT"},
        {"no room beyond the near side",
         400,
         {{495, 512, 440, 460}},
         false,
         680,
         y,
         "WALK_CHARACTER_RIGHT"},
        {"no room beyond either side",
         400,
         {{495, 512, 440, 460}, {690, 705, 440, 460}},
         false,
         520,
         y,
         "WALK_CHARACTER_LEFT"},
        {"above or below",
         400,
         {{500, 530, 440, 460}, {670, 710, 440, 460}},
         true,
         600,
         y + 20,
         "WALK_CHARACTER_DOWN"},
    };
    w.Start();
    const CellMap floor = Room->Grid.TerrenoMap;
    for (const auto& test : cases) {
        Room->Grid.TerrenoMap = floor;
        Ana->mc->X = test.From;
        // From 600 Ana would start on top of Beto, so she starts 60 below him, which keeps both
        // sides equally near.
        Ana->mc->Y = test.From == 600 ? y + 60 : y;
        for (const auto& wall : test.Walls) Wall(wall[0], wall[1], wall[2], wall[3]);
        objTask* walk = Task("WALK", "CHARACTER");
        walk->TargetMovieCharacter = "mcBeto";
        walk->MovieName = "mcCerca";
        walk->TryVertical = test.TryVertical;
        EXPECT_GE(PassesUntilFinished(walk), 0) << test.What;
        EXPECT_TRUE(Stands(Ana, test.X, test.Y))
            << test.What << ": " << Ana->mc->X << ", " << Ana->mc->Y;
        EXPECT_TRUE(HasAction(test.Action)) << test.What;
        // A goal at the side is 80 away and one above or below is 0 away, so 40 tells them apart.
        // Only at the side must the two face each other.
        bool besides = std::abs(Ana->mc->X - Beto->mc->X) > 40;
        bool isLeft = Ana->mc->X < Beto->mc->X;
        if (besides) {
            EXPECT_EQ(Ana->mc->Data->Facing, isLeft ? "RIGHT" : "LEFT") << test.What;
            EXPECT_EQ(Beto->mc->Data->Facing, isLeft ? "LEFT" : "RIGHT") << test.What;
        }
    }
}

TEST_F(WalkKind, WalksThatCannotBeginEndTheirOwnFlowOnly) {
    objFriend* main = w.RoomFlow("PRINCIPAL");
    // Keeps the main flow busy for the whole test: eight walks of six passes each are far fewer
    // than 1000.
    main->AddTask("ESPERA", "DUMMY", "", "", "START")->EndWaitFrames = 1000;
    w.Mark(Room->Movie, "mcLejos", {100, 450, 4, 4});
    w.Mark(Room->Movie, "mcFuera", {100, 100, 4, 4});
    w.Start();
    // The first wall stands between Beto at 600 and the guide at 100, and the second encloses Beto
    // himself. The last two cases need no wall.
    struct {
        const char* What;
        const char* Guide;
        double WallFrom;
        double WallTo;
    } cases[] = {
        {"no way", "mcLejos", 300, 320},
        {"a walker within a wall", "mcLejos", 590, 610},
        {"outside the floor", "mcFuera", 0, 0},
        {"no such guide", "mcNada", 0, 0},
    };
    InitTasks(main);
    const CellMap floor = Room->Grid.TerrenoMap;
    for (const auto& test : cases) {
        for (bool stops : {true, false}) {
            Room->Grid.TerrenoMap = floor;
            Wall(test.WallFrom, test.WallTo);
            objTask* walk = Task("WALK", "MOVIE");
            walk->CharacterMovieName = "mcBeto";
            walk->MovieName = test.Guide;
            walk->StopIfUnreachable = stops;
            objTask* next = walk->OwnerFriend->AddTask("SIGUE", "ACTION", "ADD", "SIGUIO", "");
            // TAREA is the name that Task() gives to the walk. The child is added after the world
            // has started, so the flow's tasks are resolved again before it runs.
            next->AddParent("TAREA");
            walk->OwnerFriend->ResolveTasks();
            // An action left from the case before would pass for one added by this walk.
            RemoveAction("SIGUIO");
            Perform(walk);
            w.Run(6);
            // Either way the flow ends within six passes; StopIfUnreachable decides only whether
            // the walk's children still run.
            EXPECT_EQ(HasAction("SIGUIO"), !stops) << test.What;
            EXPECT_FALSE(IsFreeFlowRunning(walk->OwnerFriend)) << test.What;
        }
    }
    EXPECT_EQ(w.Playing.curFlowFriend, main);
    w.Errors.clear();
}

TEST_F(WalkKind, APressOnTheFloorSendsTheCharacterThere) {
    objItem* floor = nullptr;
    // The test did not add the floor itself, so it is picked from the room's items by its Tipo.
    for (objItem* item : Room->Items)
        if (item->Tipo == 'T') floor = item;
    floor->AddFriend("MOUSE")->AddTask("CAMINA", "WALK", "MOUSE", "", "START");
    w.Press(200, 500);
    // Read straight after the press, before any further pass: the walk begins with the press
    // itself.
    EXPECT_TRUE(Ana->MovieCharacter->swWalking);
    EXPECT_TRUE(w.RunUntilIdle(200));
    EXPECT_TRUE(Stands(Ana, 200, 500));
}

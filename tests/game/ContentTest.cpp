#include <gtest/gtest.h>

#include <algorithm>

#include "engine/check/ContentCheck.h"
#include "engine/world/objScene.h"
#include "game/world/GameWorld.h"
#include "tests/shell/Program.h"

// Rules that ask for these always go the same way.
constexpr const char* kNeverSet[] = {"DERROTO_JEFF", "INICIO_FICHAS"};

// Every name in the room scripts leads somewhere.
TEST(Content, HasNoDeadEnds) {
    Program program;
    program.SkipsMenus = true;
    program.Start();
    program.Load();
    for (const std::string& fault : CheckContent())
        if (std::ranges::none_of(kNeverSet,
                                 [&](const char* fact) { return fault.ends_with(fact); }))
            ADD_FAILURE() << fault;
}

// With everything that its script gives to a new game.
TEST(Content, EveryRoomCanBeTriedOut) {
    for (const std::string& room : RoomsToBeginIn()) {
        Program program;
        program.Room = room;
        program.Start();
        program.Load();
        program.Tick(100);
        EXPECT_EQ(program.Run->Playing.curScene->Name, "CUARTO_" + room);
        EXPECT_FALSE(program.Run->Playing.GameOver) << room;
    }
}

#include <gtest/gtest.h>

#include "engine/check/ContentCheck.h"
#include "tests/shell/Program.h"

// Every name in the room scripts leads somewhere.
TEST(Content, HasNoDeadEnds) {
    Program program;
    program.SkipsMenus = true;
    program.Start();
    program.Load();
    for (const std::string& fault : CheckContent()) ADD_FAILURE() << fault;
}

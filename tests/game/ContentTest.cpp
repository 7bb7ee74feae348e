#include <gtest/gtest.h>

#include "engine/check/ContentCheck.h"
#include "game/shell/Main.h"
#include "stage/clips/ClipFiles.h"

// Every name in the room scripts leads somewhere.
TEST(Content, HasNoDeadEnds) {
    stage::Library classes;
    stage::ReadClipFiles(ASSETS "/clips", classes);
    stage::SoundPlayer sounds(ASSETS "/sounds");
    stage::TextStore store(std::filesystem::temp_directory_path() / "vexlings-content");
    Main game(classes, sounds, store);
    game.Game.SkipPresentation = true;
    game.Start();
    for (int i = 0; i < 1000 && !game.Playing.LoadingDone && !game.Playing.GameOver; i++)
        game.Stage.Tick();
    ASSERT_TRUE(game.Playing.LoadingDone);
    for (const std::string& fault : CheckContent()) ADD_FAILURE() << fault;
}

/*
 * Starts the whole program, goes through its menus into the game and performs one sharing task
 * twice, first declining and then sharing.
 */
#include <gtest/gtest.h>

#include "engine/tasks/Actions.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "tests/shell/Program.h"

namespace {

TEST(SharePanel, TellsFriendsWhenThePlayerWants) {
    Program program;
    program.Start();
    program.Run->Game.ShareUrl = "https://example.org/share?page=";
    program.Run->Game.MakerSiteUrl = "example.com/";
    program.Press("mcPresentation.btnMainJugar");
    program.Press("mcPresentation.btnMainContinuar");
    program.Load();
    objTask* asks = engine->Friends.At(1)->AddTask("COMPARTE", "FACEBOOK_SHARE", "", "", "");

    // Declining comes first, since links and actions pile up: the number of links has to be 0
    // after the first round and 1 after the second.
    for (bool shares : {false, true}) {
        asks->Perform();
        program.Tick();
        EXPECT_TRUE(
            program.Press(shares ? "mcFacebookShare.btnShare" : "mcFacebookShare.mcCloseShare"));
        EXPECT_EQ(asks->State, kTaskFinished);
        EXPECT_FALSE(program.Shows("mcFacebookShare"));
        EXPECT_EQ(HasAction("PLAYER_SHARED_GAME"), shares);
        EXPECT_EQ(program.OpenedLinks.size(), shares);
    }
    // The page's address travels as a parameter, so its colon and slashes are escaped, as in
    // https%3A%2F%2F.
    EXPECT_EQ(program.OpenedLinks[0],
              "https://example.org/share?page=https%3A%2F%2Fexample.com%2Fjuegos_flash%2F"
              "vexlings_kelvarin_2_es.html");
    program.Tick(5);
    // Closing the panel must not set the paused game going again.
    EXPECT_EQ(engine->GameState, Engine::StatePaused);
}

}  // namespace

/*
 * Runs the desktop program from its start to its exit code, with SDL drivers that need neither
 * screen nor sound device. Play hooks a listener into the root clip, which clicks through the
 * menus in every frame and hands the engine to the test's own function. That function decides when
 * to close the window, and what was stored under Folder carries over to the next run in the same
 * test.
 */
#include "game/shell/Desktop.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <functional>

#include "engine/core/PauseRequest.h"
#include "engine/world/objScene.h"
#include "tests/FreshPath.h"
#include "tests/stage/WindowPlayer.h"

namespace {

// Whoever plays the program itself, in a window that nobody sees.
struct Desktop : testing::Test {
    std::filesystem::path Folder = FreshPath();

    // These must be set before RunOnDesktop is called. XDG_DATA_HOME leads all stored files into
    // Folder, so a test meets neither the games of the user nor those of another test.
    void SetUp() override {
        setenv("XDG_DATA_HOME", Folder.c_str(), 1);
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
    }
    void TearDown() override { std::filesystem::remove_all(Folder); }

    // Double clicks on whatever leads into the game, also while it loads; `look` sees every frame.
    static void Play(const std::function<void(const Engine& play)>& look) {
        // Counts frames, not time. When it runs out the window is closed, again in each further
        // frame, since a single close may only lead into the pause; the check below then fails
        // instead of the test hanging.
        int patience = 2000;
        auto watch = [&](Main& program) {
            program.Stage.Root().Listen(stage::EventKind::EnterFrame, "player", [&](stage::Event&) {
                for (const char* button : {"btnMainJugar", "btnMainContinuar"})
                    for (int i = 0; i < 2; i++) Click(program.Playing, "mcPresentation", button);
                if (--patience <= 0) Close();
                look(program.Playing);
            });
        };
        EXPECT_EQ(RunOnDesktop({"--language", "en"}, watch), 0);
        EXPECT_GT(patience, 0);
    }
    // Does nothing while the screen or the button is missing, which lets Play call it in every
    // frame without knowing the page.
    static void Click(const Engine& play, const char* screen, const std::string& button) {
        const stage::Clip* shown = play.Root->Child(screen);
        const stage::Clip* face = shown ? shown->Find(button + ".mcFace") : nullptr;
        if (face) stage::ClickInWindow(face->StageBounds().Centre());
    }
    static void Close() { stage::PushWindowEvent(SDL_WINDOWEVENT_CLOSE); }

    // Where the game was, and in which of its frames, when the window was closed.
    struct Moment {
        std::string Scene;
        int Frame = 0;
    };
    static Moment PlayTenFrames() {
        Moment first, last;
        Play([&](const Engine& play) {
            if (play.GameState != Engine::StatePlaying) return;
            // Goes on being noted until the window has really closed, so the result can lie more
            // than ten frames after the first.
            last = {play.curScene->Name, play.NewVersion};
            if (first.Scene.empty()) first = last;
            if (last.Frame >= first.Frame + 10) Close();
        });
        return last;
    }
};

TEST_F(Desktop, GoesOnWhereTheWindowWasClosed) {
    Moment left = PlayTenFrames();
    EXPECT_EQ(left.Scene, "CUARTO_FACHADA");
    Moment back = PlayTenFrames();
    EXPECT_EQ(back.Scene, left.Scene);
    // Holds only if the frame count is stored too. Were the first run left at frame 12, the second
    // would go on from there and end at 22 or later; a new game would end near 12 again.
    EXPECT_GE(back.Frame, left.Frame + 10);
}

// The window stays open once for each time that somebody has played, and says what is wrong.
TEST_F(Desktop, ClosesWithoutSavingOnlyWhenTold) {
    // A folder with something in it, in the place of the save file, can be neither written nor
    // replaced as a file.
    std::filesystem::create_directories(Folder /
                                        "vexlings/vexlings_kelvarin_2_slot1.txt/in the way");
    int closed = 0;
    int leavesAt = 0;
    testing::internal::CaptureStderr();
    Play([&](const Engine& play) {
        bool isPaused = play.GameState == Engine::StatePaused && play.Pause->PauseStep == 3;
        // The first close, during play, fails to save and leads into the pause, where mcContinue
        // is clicked. The second comes more than ten frames later and fails too. The third is made
        // from within that pause and ends the program.
        bool leaves = isPaused ? closed == 2 : play.NewVersion > leavesAt;
        if (isPaused && closed == 1) Click(play, "mcExit", "mcContinue");
        if (!leaves) return;
        Close();
        closed++;
        leavesAt = play.NewVersion + 10;
    });
    EXPECT_EQ(closed, 3);
    EXPECT_NE(testing::internal::GetCapturedStderr().find("could not be saved"), std::string::npos);
}

TEST_F(Desktop, RunsOnce) {
    stage::TextStore first(Folder / "vexlings");
    // The claim lasts while first is in use, so the program finds its own folder taken and gives
    // up with 1.
    ASSERT_TRUE(first.Claim());
    testing::internal::CaptureStderr();
    EXPECT_EQ(RunOnDesktop({}), 1);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "Vexlings is running already.\n");
}

}  // namespace

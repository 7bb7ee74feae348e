#include "game/shell/Desktop.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "engine/world/objScene.h"
#include "tests/stage/WindowPlayer.h"

namespace {

// Whoever plays the program itself, in a window that nobody sees.
struct Desktop : testing::Test {
    std::filesystem::path Folder =
        std::filesystem::temp_directory_path() / ("vexlings-desktop-" + std::to_string(getpid()));

    void SetUp() override {
        std::filesystem::remove_all(Folder);
        setenv("XDG_DATA_HOME", Folder.c_str(), 1);
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
    }
    void TearDown() override { std::filesystem::remove_all(Folder); }

    // Where the game was, and in which of its frames, when the window was closed.
    struct Moment {
        std::string Scene;
        int Frame = 0;
    };

    // Double clicks on whatever leads into the game, also while it loads, and closes the window
    // after some frames of play.
    static Moment Play() {
        Moment first, last;
        int patience = 2000;
        auto look = [&](const Engine& play) {
            stage::Clip* page = play.Root->Child("mcPresentation");
            for (const char* button : {"btnMainJugar.mcFace", "btnMainContinuar.mcFace"})
                if (const stage::Clip* face = page ? page->Find(button) : nullptr) {
                    stage::ClickInWindow(face->StageBounds().Centre());
                    stage::ClickInWindow(face->StageBounds().Centre());
                }
            if (--patience == 0) stage::PushWindowEvent(SDL_WINDOWEVENT_CLOSE);
            if (play.GameState != Engine::StatePlaying) return;
            last = {play.curScene->Name, play.NewVersion};
            if (first.Scene.empty()) first = last;
            if (last.Frame >= first.Frame + 10) stage::PushWindowEvent(SDL_WINDOWEVENT_CLOSE);
        };
        auto watch = [&](Main& program) {
            program.Stage.Root().Listen(stage::EventKind::EnterFrame, "player",
                                        [&](stage::Event&) { look(program.Playing); });
        };
        EXPECT_EQ(RunOnDesktop({"--language", "en"}, watch), 0);
        return last;
    }
};

TEST_F(Desktop, GoesOnWhereTheWindowWasClosed) {
    Moment left = Play();
    EXPECT_EQ(left.Scene, "CUARTO_FACHADA");
    Moment back = Play();
    EXPECT_EQ(back.Scene, left.Scene);
    EXPECT_GE(back.Frame, left.Frame + 10);
}

TEST_F(Desktop, RunsOnce) {
    stage::TextStore first(Folder / "vexlings");
    ASSERT_TRUE(first.Claim());
    testing::internal::CaptureStderr();
    EXPECT_EQ(RunOnDesktop({}), 1);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "Vexlings is running already.\n");
}

}  // namespace

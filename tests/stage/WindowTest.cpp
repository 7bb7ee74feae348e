/*
 * Opens a real SDL window on the offscreen driver and watches its main loop from outside: frame
 * timing, input, lost focus and minimising. The fixture counts frames in Ticks, and a listener on
 * the stage calls Window.Leave() to end the blocking Run(), whose length in milliseconds the tests
 * then judge. The player's events wait in SDL's queue until the loop takes them.
 */
#include "stage/Window.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "tests/stage/TestStage.h"
#include "tests/stage/WindowPlayer.h"

namespace stage {
namespace {

// A window that nobody sees, with the events of a player who is not there.
struct WindowTest : testing::Test {
    TestStage Test;
    stage::Window Window;
    int Ticks = 0;

    void SetUp() override {
        // SDL reads this when its video starts, so it has to be set before the window opens.
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        ASSERT_TRUE(Window.Open("Test"));
        Test.Stage.Outside = Window.Outside();
        Test.Stage.Root().Listen(EventKind::EnterFrame, "count", [this](Event&) { Ticks++; });
    }

    // Runs until the window is left, and tells how many milliseconds that took.
    double Run() {
        double start = Test.Stage.Clock();
        EXPECT_TRUE(Window.Run(Test.Stage));
        return Test.Stage.Clock() - start;
    }
};

TEST_F(WindowTest, KeepsTheFrameRateAndTakesANewOneAtOnce) {
    Test.Stage.SetFrameRate(100);
    Test.Stage.Root().Listen(EventKind::ExitFrame, "test", [this](Event&) {
        if (Ticks == 20) Test.Stage.SetFrameRate(10);
        if (Ticks == 22) Window.Leave();
    });
    double time = Run();
    // Twenty frames at 100 a second take 200 ms and two at 10 a second another 200, less 20 for
    // slack. Had the old rate stayed, the run would end after about 220 ms.
    EXPECT_GE(time, 20 * 10 + 2 * 100 - 20);
    EXPECT_LT(time, 2000);
}

TEST_F(WindowTest, ServesInputAtOnceWhenFramesAreSlow) {
    Test.Stage.SetFrameRate(0.1);
    Clip* button = Test.Stage.MakeEmpty("button");
    button->Draw(Filled(RectPath({700, 500, 100, 100})));
    Test.Stage.Root().Add(button);
    button->Listen(EventKind::Click, "test", [this](Event&) { Window.Leave(); });
    Test.Stage.Root().Listen(EventKind::ExitFrame, "late", [this](Event&) { Window.Leave(); });
    ClickInWindow({790, 590});
    // A frame lasts ten seconds here, so a short run with no tick counted means that the click was
    // served between frames.
    EXPECT_LT(Run(), 5000);
    EXPECT_EQ(Ticks, 0);
}

TEST_F(WindowTest, LetsKeysGoWithTheFocus) {
    Push(SDL_KEYDOWN, [](SDL_Event& event) {
        event.key.keysym.sym = SDLK_a;
        event.key.state = SDL_PRESSED;
    });
    // The loss of focus is queued while the key is down, and no SDL_KEYUP ever follows.
    Test.Stage.Root().Listen(EventKind::KeyDown, "test",
                             [](Event&) { PushWindowEvent(SDL_WINDOWEVENT_FOCUS_LOST); });
    bool wasDown = false;
    Test.Stage.Root().Listen(EventKind::ExitFrame, "test", [&](Event&) {
        wasDown |= Test.Stage.IsKeyDown('A');
        if (Ticks == 3) Window.Leave();
    });
    Run();
    EXPECT_FALSE(Test.Stage.IsKeyDown('A'));
}

TEST_F(WindowTest, StandsStillWhileItIsMinimised) {
    Test.Stage.SetFrameRate(100);
    auto music = Test.Sounds.Play("grunthax_music");
    std::thread player;
    Test.Stage.Root().Listen(EventKind::ExitFrame, "test", [&](Event&) {
        if (Ticks == 3) Window.Leave();
        if (Ticks != 1) return;
        PushWindowEvent(SDL_WINDOWEVENT_MINIMIZED);
        // What follows when it was maximised before.
        PushWindowEvent(SDL_WINDOWEVENT_MAXIMIZED);
        // No frame runs while the window is minimised, so another thread has to bring it back.
        player = std::thread([] {
            std::this_thread::sleep_for(std::chrono::milliseconds(400));
            PushWindowEvent(SDL_WINDOWEVENT_RESTORED);
        });
    });
    double time = Run();
    player.join();
    EXPECT_GE(time, 400);
    // The music has to stand still too: of the 400 ms pause at least 200 must be lacking from its
    // position.
    EXPECT_LT(music->Position(), time - 200);
}

}  // namespace
}  // namespace stage

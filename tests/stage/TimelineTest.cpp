/*
 * Runs clips frame by frame and checks their frames, markers, parts and listeners. The classes are
 * made in the tests, and the test stage notes every reported marker as the clip's name and the
 * marker's word. Ticks drive all of it: the first one only shows the frame that a new clip starts
 * with, so after n ticks a playing clip stands on frame n. Markers of a frame reached by a jump
 * wait until events are served.
 */
#include <gtest/gtest.h>

#include "tests/stage/TestStage.h"

namespace stage {
namespace {

using Names = std::vector<std::string>;

TEST(Timeline, PlaysRoundAndStopsAtMarkers) {
    TestStage test;
    ClipClass& walk = test.Classes.Make("walk");
    walk.Frames = 4;
    // The stop is obeyed by the clip itself and is not reported. It does not keep the other marker
    // of its frame from running.
    walk.Markers = {{3, "step"}, {4, "stop"}, {4, "finish"}};
    Clip& clip = test.Show("walk");
    EXPECT_EQ(clip.Frame(), 1);

    test.Tick(4);
    EXPECT_EQ(clip.Frame(), 4) << "the frame that it was made with is shown for one tick";
    test.Tick(2);
    EXPECT_EQ(clip.Frame(), 4);
    EXPECT_EQ(test.Heard, (Names{"walk:step", "walk:finish"}));

    clip.Play();
    test.Tick(2);
    EXPECT_EQ(clip.Frame(), 2) << "on from frame 1 after the last";
}

TEST(Timeline, GotoShowsTheFrameAtOnceAndRunsItsMarkersLater) {
    TestStage test;
    ClipClass& door = test.Classes.Make("door");
    door.Frames = 6;
    door.Labels = {{"Open", 3}, {"Closed", 5}};
    door.Markers = {{3, "open"}, {5, "closed"}};
    door.Layers = {{.Name = "mcHandle", .Child = &test.Classes.Make("handle"), .Spans = {{3, 4}}}};
    Clip& clip = test.Show("door");
    clip.Stop();
    test.Tick();

    bool isLate = false;
    clip.Listen(EventKind::ExitFrame, "pass", [&](Event&) {
        // The handle is there only in frames 3 and 4. It has to go and come within the call, while
        // the markers must not have run by then.
        clip.GotoAndStop("Closed");
        EXPECT_EQ(clip.Child("mcHandle"), nullptr);
        clip.GotoAndStop("Open");
        EXPECT_NE(clip.Child("mcHandle"), nullptr);
        isLate = test.Heard.empty();
    });
    test.Tick();
    EXPECT_TRUE(isLate);
    EXPECT_EQ(test.Heard, Names{"door:open"}) << "a frame that was left at once has no say";

    clip.Unlisten(EventKind::ExitFrame, "pass");
    clip.GotoAndStop("Open");
    test.Tick();
    EXPECT_EQ(test.Heard.size(), 1u) << "the frame already shown is not entered again";

    clip.GotoAndStop(1);
    clip.GotoAndStop("Open");
    // What counts is whether markers are off at the moment of the jump. They are on again when the
    // tick comes, yet the one of "Closed" stays silent, and "Open" was left before its turn.
    test.Stage.MarkersOff = true;
    clip.GotoAndStop("Closed");
    test.Stage.MarkersOff = false;
    test.Tick();
    EXPECT_EQ(test.Heard.size(), 1u);
}

TEST(Timeline, MissingFramesAndLabelsChangeNothing) {
    TestStage test;
    ClipClass& lamp = test.Classes.Make("lamp");
    lamp.Frames = 3;
    lamp.Labels = {{"On", 2}};
    Clip& clip = test.Show("lamp");
    // Labels are told apart by case, and frames run from 1 to 3. A failed jump does not even stop
    // the clip.
    EXPECT_FALSE(clip.GotoAndStop("on"));
    EXPECT_FALSE(clip.GotoAndStop("Off"));
    EXPECT_FALSE(clip.GotoAndStop(4));
    EXPECT_FALSE(clip.GotoAndStop(0));
    EXPECT_EQ(clip.Frame(), 1);
    EXPECT_TRUE(clip.Playing());
    EXPECT_TRUE(clip.GotoAndStop("On"));
    EXPECT_FALSE(clip.Playing());
}

TEST(Timeline, PartsStartAfreshWhenTheyComeBack) {
    TestStage test;
    ClipClass& wheel = test.Classes.Make("wheel");
    wheel.Frames = 100;
    ClipClass& cart = test.Classes.Make("cart");
    cart.Layers = {{.Name = "mcWheel", .Child = &wheel}};
    ClipClass& road = test.Classes.Make("road");
    road.Frames = 20;
    road.Layers = {{.Name = "mcCart", .Child = &cart, .Spans = {{1, 5}, {10, 20}}}};
    Clip& clip = test.Show("road");
    Clip* inner = clip.Find("mcCart.mcWheel");
    ASSERT_NE(inner, nullptr);
    // Put elsewhere by hand, to see that coming back also undoes this.
    clip.Child("mcCart")->X = 50;

    test.Tick(4);
    EXPECT_EQ(inner->Frame(), 4);
    test.Tick(2);
    EXPECT_EQ(clip.Frame(), 6);
    EXPECT_EQ(clip.Child("mcCart"), nullptr);

    // This leads to frame 10, where the cart's second span begins. The clips are used again, so
    // pointers to them stay good, but the wheel starts at frame 1 and the cart returns to its
    // place in the timeline.
    test.Tick(4);
    EXPECT_EQ(clip.Find("mcCart.mcWheel"), inner) << "still the same clip";
    EXPECT_EQ(inner->Frame(), 1);
    EXPECT_EQ(clip.Child("mcCart")->X, 0);
    test.Tick(3);
    EXPECT_EQ(inner->Frame(), 4);
}

TEST(Timeline, MovesPartsUntilCodePutsThemElsewhere) {
    TestStage test;
    ClipClass& sky = test.Classes.Make("sky");
    sky.Frames = 11;
    Layer moon = {.Name = "mcMoon", .Child = &test.Classes.Make("moon")};
    moon.Keys = {{1, {.X = 0}, Key::Way::Even}, {11, {.X = 100, .Alpha = 0}}};
    sky.Layers = {moon};
    Clip& clip = test.Show("sky");
    Clip* child = clip.Child("mcMoon");
    test.Tick(6);
    // Frame 6 is 5 of the 10 steps between the keys, so both values are halfway.
    EXPECT_DOUBLE_EQ(child->X, 50);
    EXPECT_DOUBLE_EQ(child->Alpha, 0.5);
    child->X = 7;
    test.Tick(2);
    EXPECT_DOUBLE_EQ(child->X, 7);
    // Only the property that code has set leaves the timeline. At frame 8 alpha goes on to 1 - 7 /
    // 10.
    EXPECT_DOUBLE_EQ(child->Alpha, 0.3);
}

TEST(Events, ListenersMayChangeWhileTheyAreCalled) {
    TestStage test;
    Clip& root = test.Stage.Root();
    Names calls;
    root.Listen(EventKind::EnterFrame, "first", [&](Event&) {
        calls.push_back("first");
        // Removed before its turn, the second must not be called any more, while the third, added
        // during the round, waits for the next one.
        root.Unlisten(EventKind::EnterFrame, "second");
        root.Listen(EventKind::EnterFrame, "third", [&](Event&) { calls.push_back("third"); });
    });
    root.Listen(EventKind::EnterFrame, "second", [&](Event&) { calls.push_back("second"); });
    // The name is already taken for this event, so this listener is ignored and the first stays.
    root.Listen(EventKind::EnterFrame, "first", [&](Event&) { calls.push_back("twice"); });
    test.Tick();
    EXPECT_EQ(calls, Names{"first"});
    test.Tick();
    EXPECT_EQ(calls, (Names{"first", "first", "third"}));
}

TEST(Events, WhatWaitsIsServedWithoutAFrame) {
    TestStage test;
    ClipClass& menu = test.Classes.Make("menu");
    menu.Frames = 2;
    menu.Markers = {{1, "stop"}, {2, "shown"}};
    Clip& clip = test.Show("menu");
    // Runs the stop of frame 1, so the clip reaches frame 2 only through the posted call.
    test.Tick();
    test.Stage.Post([&] { clip.GotoAndStop(2); });
    // Runs the posted jump and also the marker that the jump left waiting, all without a tick.
    test.Stage.ServeEvents();
    EXPECT_EQ(test.Heard, Names{"menu:shown"});
}

}  // namespace
}  // namespace stage

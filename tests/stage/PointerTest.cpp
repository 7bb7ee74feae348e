/*
 * Sends pointer and key input to a stage and checks which clips hear of it, and in what order. The
 * fixture builds a room with a button of two parts. Listeners write their name and the event into
 * a shared list, which each check takes and empties, so an expectation covers only what happened
 * since the last one. Other tests ask the stage directly which clip lies under the pointer, or
 * look at a key during the frames.
 */
#include <gtest/gtest.h>

#include "tests/stage/TestStage.h"

namespace stage {
namespace {

using Names = std::vector<std::string>;

// A button of two parts on a wall.
struct Wall : TestStage {
    Clip* Room;
    Clip* Button;
    Names Calls;

    Wall() {
        // Layers keep the addresses of their child classes, so a class has to stay in place while
        // more are made.
        ClipClass& part = Classes.Make("part");
        part.Layers = {DrawingLayer(Filled(EllipsePath({0, 0}, 10, 10)))};
        ClipClass& button = Classes.Make("button");
        button.Layers = {
            {.Name = "left", .Child = &part, .Keys = {{1, {.X = 0}}}},
            {.Name = "right", .Child = &part, .Keys = {{1, {.X = 20}}}},
        };
        ClipClass& room = Classes.Make("room");
        room.Layers = {DrawingLayer(Filled(RectPath({0, 0, 200, 100}))),
                       {.Name = "button", .Child = &button, .Keys = {{1, {.X = 50, .Y = 50}}}}};
        Room = &Show("room");
        Button = Room->Child("button");
    }

    void Record(Clip& clip, const std::string& name, std::initializer_list<EventKind> kinds) {
        static const std::map<EventKind, std::string> words = {
            {EventKind::Down, "down"}, {EventKind::Up, "up"},   {EventKind::Click, "click"},
            {EventKind::Over, "over"}, {EventKind::Out, "out"},
        };
        // The kinds must be among the words above, since at() throws for any other when the event
        // comes.
        for (EventKind kind : kinds)
            clip.Listen(kind, name,
                        [=, this](Event&) { Calls.push_back(name + " " + words.at(kind)); });
    }

    Names TakeCalls() { return std::exchange(Calls, {}); }
    // The events are served at once, so the calls are in the list when this returns. The same
    // holds for the two below.
    void Move(Point at) { Stage.PointerMove(at), Stage.ServeEvents(); }
    void Press(Point at) { Stage.PointerDown(at), Stage.ServeEvents(); }
    void Release(Point at) { Stage.PointerUp(at), Stage.ServeEvents(); }
};

constexpr Point kLeft = {50, 50};
constexpr Point kRight = {70, 50};
constexpr Point kWall = {150, 50};
constexpr Point kNothing = {500, 500};

// A click goes to the innermost clip that holds both the press and the release, and then to its
// parents. From the left part to the right one that is the button; from the button to the wall it
// is the room, which is not recorded.
TEST(Pointer, ClicksBelongToWhatBothEndsShare) {
    Wall test;
    test.Record(*test.Button, "button", {EventKind::Click});
    test.Record(*test.Button->Child("left"), "left", {EventKind::Click});
    struct {
        Point Down, Up;
        Names Expected;
    } cases[] = {
        {kLeft, kLeft, {"left click", "button click"}},
        {kLeft, kRight, {"button click"}},
        {kLeft, kWall, {}},
        {kNothing, kLeft, {}},
    };
    for (const auto& each : cases) {
        test.Press(each.Down);
        test.Release(each.Up);
        EXPECT_EQ(test.TakeCalls(), each.Expected);
    }
}

// Events climb from the part under the pointer to the root. A press beside everything still
// reaches the root, but one stopped at the button gets neither to the room nor to the root.
TEST(Pointer, RootHearsEveryPressLastUnlessItWasStopped) {
    Wall test;
    test.Record(test.Stage.Root(), "root", {EventKind::Down});
    test.Record(*test.Room, "room", {EventKind::Down});
    test.Press(kLeft);
    EXPECT_EQ(test.TakeCalls(), (Names{"room down", "root down"}));
    test.Press(kNothing);
    EXPECT_EQ(test.TakeCalls(), Names{"root down"});
    test.Button->Listen(EventKind::Down, "stop", [](Event& event) { event.Stopped = true; });
    test.Press(kLeft);
    EXPECT_EQ(test.TakeCalls(), Names{});
}

TEST(Pointer, LeavesOneClipBeforeItEntersTheNext) {
    Wall test;
    for (const char* name : {"left", "right"})
        test.Record(*test.Button->Child(name), name, {EventKind::Over, EventKind::Out});
    test.Record(*test.Button, "button", {EventKind::Over, EventKind::Out});
    test.Move(kLeft);
    EXPECT_EQ(test.TakeCalls(), (Names{"left over", "button over"}));
    // The button holds both parts, so moving between them neither leaves nor enters it.
    test.Move(kRight);
    EXPECT_EQ(test.TakeCalls(), (Names{"left out", "right over"}));
    test.Stage.PointerGone();
    test.Stage.ServeEvents();
    EXPECT_EQ(test.TakeCalls(), (Names{"right out", "button out"}));
}

TEST(Pointer, LeavesAlsoWhatHasLostThePartUnderIt) {
    Wall test;
    test.Record(*test.Button, "button", {EventKind::Over, EventKind::Out});
    test.Move(kLeft);
    // The part goes away while the pointer is on it. The button must still hear that it was left,
    // or it would look touched for good.
    test.Button->Remove(test.Button->Child("left"));
    test.Move(kWall);
    EXPECT_EQ(test.TakeCalls(), (Names{"button over", "button out"}));
}

TEST(Pointer, FindsTheTopmostClipThatTakesInput) {
    Wall test;
    Clip* left = test.Button->Child("left");
    struct {
        const char* What;
        std::function<void()> Change;
        // The changes add up from case to case, so their order matters. In "the parts alone", for
        // example, the button still takes no input itself.
        Clip* Expected;
    } cases[] = {
        {"a part", [] {}, left},
        {"one piece", [&] { test.Button->ChildrenTakeInput = false; }, test.Button},
        {"neither", [&] { test.Button->TakesInput = false; }, test.Room},
        {"the parts alone", [&] { test.Button->ChildrenTakeInput = true; }, left},
        {"unseen", [&] { left->Alpha = 0; }, left},
        {"hidden", [&] { left->Visible = false; }, test.Room},
        {"flat", [&] { left->Visible = true, left->ScaleX = 0; }, test.Room},
    };
    for (const auto& each : cases) {
        each.Change();
        test.Move(kLeft);
        EXPECT_EQ(test.Stage.UnderPointer(), each.Expected) << each.What;
    }
}

TEST(Pointer, MeetsMaskedClipsOnlyInsideTheirMask) {
    Wall test;
    Clip* mask = test.Stage.MakeEmpty("mask");
    // The mask ends at 60, between the middles of the two parts. Where it cuts the button off, the
    // pointer meets the room behind it.
    mask->Draw(Filled(RectPath({0, 0, 60, 100})));
    mask->Visible = false;
    test.Stage.Root().Add(mask);
    test.Button->Mask = mask;
    test.Move(kLeft);
    EXPECT_EQ(test.Stage.UnderPointer(), test.Button->Child("left"));
    test.Move(kRight);
    EXPECT_EQ(test.Stage.UnderPointer(), test.Room);
}

// A key pressed and released between two frames would be missed by code that polls once a frame,
// so it counts as held for the next one. A key that stays down is held until ReleaseKeys lets go
// of it.
TEST(Keys, AreHeldUntilReleasedButAtLeastForOneFrame) {
    TestStage test;
    std::vector<bool> seen;
    test.Stage.Root().Listen(EventKind::ExitFrame, "poll",
                             [&](Event&) { seen.push_back(test.Stage.IsKeyDown(key::kEscape)); });
    test.Stage.KeyDown(key::kEscape);
    test.Stage.KeyUp(key::kEscape);
    test.Tick(2);
    test.Stage.KeyDown(key::kEscape);
    test.Tick(2);
    test.Stage.ReleaseKeys();
    test.Tick();
    EXPECT_EQ(seen, (std::vector<bool>{true, false, true, true, false}));
}

}  // namespace
}  // namespace stage

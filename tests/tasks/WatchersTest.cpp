/*
 * Checks EVENT tasks that watch the room and start a flow when their condition is met.
 * DangerousRoom builds one room, a flow that adds one to a counter each time it runs, and helpers
 * that make watchers and read the counter and the clock on show. Tests add their watchers before
 * Start(), switch them with actions afterwards and let passes go by, so the counter tells how
 * often a watcher has fired.
 */
#include <gtest/gtest.h>

#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "tests/World.h"

namespace {

// Passes that a countdown takes for a second.
constexpr int kSecond = 26;

// A room where watchers start the flow "CAIDO", which counts how often it ran.
struct DangerousRoom {
    // The members below and the flow made in the constructor all live in this world, so it has to
    // be built first.
    World w;
    objScene* Room = w.Scene("CUARTO_A");
    objItem* Ana = w.Person("mcAna", 400, 450, true);

    DangerousRoom() { w.RoomFlow("CAIDO")->AddTask("CAE", "VAR", "INC", "CAIDAS", "START"); }

    objTask* Watcher(const std::string& subKind, const std::string& name = "VIGILA") {
        objTask* watcher = w.RoomFlow(name)->AddTask(name, "EVENT", subKind, "", "START");
        // The actions that switch a watcher come from its name: VIGILA is armed by VIGILA_SI,
        // disarmed by VIGILA_NO and paused by VIGILA_PAUSA. Two watchers in one room therefore
        // need different names.
        watcher->EnableAction = name + "_SI";
        watcher->DisableAction = name + "_NO";
        watcher->PauseAction = name + "_PAUSA";
        watcher->FriendToLunch = "CAIDO";
        return watcher;
    }
    objTask* Countdown(int seconds) {
        objTask* timer = Watcher("TIMER");
        timer->TimerSeconds = seconds;
        timer->mcTimer = w.Root("mcTimer");
        return timer;
    }
    void Start() {
        w.Start();
        // Set after the world has started and before any watcher can fire, so the count begins at
        // 0.
        SetVar("CAIDAS", 0);
    }
    std::string Falls() { return GetVar("CAIDAS").ToText(); }
    std::string Shown() {
        // A hidden clock reads as blank, whatever its text field still holds.
        return w.Root("mcTimer")->Visible ? w.Root("mcTimer.txtTimer")->Text->Text : "";
    }
};

}  // namespace

TEST(Watchers, ACountdownShowsItsSecondsAndFires) {
    DangerousRoom room;
    room.Countdown(75)->FireActions = "SONO;TARDE";
    room.Start();
    AddAction("VIGILA_SI");
    EXPECT_FALSE(HasAction("VIGILA_SI")) << "the watcher takes it";
    room.w.Run(1);
    EXPECT_EQ(room.Shown(), "01:15");
    room.w.Run(kSecond - 1);
    EXPECT_EQ(room.Shown(), "01:14");
    // Together with the 26 passes before, this makes 75 * 26 - 1 = 1949, one short of the full
    // time.
    room.w.Run(74 * kSecond - 1);
    EXPECT_EQ(room.Falls(), "0");
    room.w.Run(3);
    EXPECT_EQ(room.Falls(), "1");
    EXPECT_EQ(room.Shown(), "");
    EXPECT_TRUE(HasAction("SONO"));
    EXPECT_TRUE(HasAction("TARDE"));
    // Longer than the whole countdown, so one that had started over by itself would have fired a
    // second time.
    room.w.Run(80 * kSecond);
    EXPECT_EQ(room.Falls(), "1") << "once, until it is armed again";
}

TEST(Watchers, ActionsSwitchACountdown) {
    // Every case starts from five seconds and reads the clock after three. Armed, it is at 5 - 3 =
    // 2. A pause in the middle second leaves 4, and resuming for the last one gives 3. Arming a
    // running countdown starts it over, so only the last second counts and it shows 4. When two
    // actions come together, the later one in the list decides.
    const struct {
        const char* What;
        // One second passes after each.
        std::vector<const char*> Actions;
        const char* Shown;
        const char* Falls;
    } cases[] = {
        {"armed", {"VIGILA_SI", "", ""}, "00:02", "1"},
        {"paused", {"VIGILA_SI", "VIGILA_PAUSA", ""}, "00:04", "0"},
        {"resumed", {"VIGILA_SI", "VIGILA_PAUSA", "VIGILA_SI"}, "00:03", "1"},
        {"armed anew", {"VIGILA_SI", "", "VIGILA_SI"}, "00:04", "1"},
        {"disarmed", {"VIGILA_SI", "", "VIGILA_NO"}, "", "0"},
        {"disarmed before it began", {"VIGILA_SI;VIGILA_NO", "", ""}, "", "0"},
        {"disarmed, then armed", {"VIGILA_NO;VIGILA_SI", "", ""}, "00:02", "1"},
    };
    for (const auto& test : cases) {
        DangerousRoom room;
        room.Countdown(5);
        room.Start();
        for (const char* actions : test.Actions) {
            AddActions(actions);
            room.w.Run(kSecond);
        }
        EXPECT_EQ(room.Shown(), test.Shown) << test.What;
        // Six seconds are more than a full countdown, so whatever is still armed has fired by now.
        room.w.Run(6 * kSecond);
        EXPECT_EQ(room.Falls(), test.Falls) << test.What;
    }
}

TEST(Watchers, ADangerZoneIsAsLargeAsItsDrawing) {
    DangerousRoom room;
    stage::Clip* zone = room.w.Stage.MakeEmpty("mcZona");
    // Two corners of a box.
    for (stage::Rect corner : {stage::Rect{100, 350, 50, 50}, stage::Rect{600, 480, 50, 50}}) {
        stage::Shape shape;
        shape.Outline = stage::RectPath(corner);
        shape.Fill = stage::Paint::Solid({});
        zone->Draw(shape);
    }
    // A hidden zone still has to be watched.
    zone->Visible = false;
    room.Room->Movie->Add(zone);
    objTask* watcher = room.Watcher("HIT_CHAR");
    watcher->HitMovie = "mcZona";
    // No enabling action is added in this test, so the watcher has to arm itself.
    watcher->AutoStart = true;
    room.Start();
    room.w.Run(10);
    EXPECT_EQ(room.Falls(), "0");
    // Within the first square.
    room.Ana->mc->X = 120;
    room.Ana->mc->Y = 380;
    room.w.Run(10);
    EXPECT_EQ(room.Falls(), "1");
}

// What a watcher that fires does to the flow that the player has started.
TEST(Watchers, FiringAndTheRunningFlow) {
    // Both flows wait 100 frames and are looked at after 10 passes, so one that is gone was
    // stopped by the watcher. A watcher held back leaves both alone, and so does one that runs its
    // flow beside them. A flow named in AllowedFlows lifts OnlyWhenIdle but is still stopped.
    // Lists are separated by semicolons, and the match stands second in two of them.
    const struct {
        const char* What;
        void (*Set)(objTask&);
        const char* Falls;
        bool MainGoesOn;
        bool FreeGoesOn;
    } cases[] = {
        {"takes its place", [](objTask&) {}, "1", false, false},
        {"spares free flows", [](objTask& t) { t.StopOnlyMainFlow = true; }, "1", false, true},
        {"runs beside", [](objTask& t) { t.LaunchAsFree = true; }, "1", true, true},
        {"waits for its end", [](objTask& t) { t.OnlyWhenIdle = true; }, "0", true, true},
        {"may fire during this flow",
         [](objTask& t) {
             t.OnlyWhenIdle = true;
             t.AllowedFlows = "OTRO;LARGO";
         },
         "1", false, false},
        {"blocked by this flow", [](objTask& t) { t.BlockingFlows = "LARGO"; }, "0", true, true},
        {"blocked by its item", [](objTask& t) { t.BlockingItems = "X;DELAY_CUARTO_A"; }, "0", true,
         true},
        {"lacks an action", [](objTask& t) { t.RequiredAction = "NADA"; }, "0", true, true},
        {"has an action too many", [](objTask& t) { t.ForbiddenAction = "ALGO"; }, "0", true, true},
    };
    for (const auto& test : cases) {
        DangerousRoom room;
        test.Set(*room.Watcher("HAVE_ACTION"));
        objFriend* main = room.w.RoomFlow("LARGO");
        objFriend* free = room.w.RoomFlow("GOTEA");
        for (objFriend* flow : {main, free})
            flow->AddTask("ESPERA", "DUMMY", "", "", "START")->EndWaitFrames = 100;
        room.Start();
        // Present in every case, but only the one that forbids it is held back by it.
        AddAction("ALGO");
        InitTasks(main);
        // The last argument makes this a free flow, so it does not take the place of the main one.
        InitTasks(free, "", nullptr, true);
        AddAction("VIGILA_SI");
        room.w.Run(10);
        EXPECT_EQ(room.Falls(), test.Falls) << test.What;
        EXPECT_EQ(room.w.Playing.curFlowFriend == main, test.MainGoesOn) << test.What;
        EXPECT_EQ(IsFreeFlowRunning(free), test.FreeGoesOn) << test.What;
    }
}

TEST(Watchers, OneFiresAtATime) {
    DangerousRoom room;
    room.Watcher("HAVE_ACTION", "UNO");
    room.Watcher("HAVE_ACTION", "DOS");
    room.Start();
    AddActions("UNO_SI;DOS_SI");
    // Both are enabled in the same pass, but the first to fire ends the polling. The second keeps
    // its enabling action and fires later, which brings the count to 2.
    room.w.Run(1);
    EXPECT_FALSE(room.Room->EventTasks[0]->Waiting);
    EXPECT_FALSE(room.Room->EventTasks[1]->Waiting) << "not even polled";
    EXPECT_TRUE(room.Room->EventTasks[1]->HasEnableAction);
    room.w.Run(10);
    EXPECT_EQ(room.Falls(), "2");
}

TEST(Watchers, StandStillWhileTheirRoomIsLeftOrAFlowWaits) {
    DangerousRoom room;
    room.Countdown(5);
    objFriend* flow = room.w.RoomFlow("ESPERA");
    // Two units are thirty frames.
    objTask* queue = flow->AddTask("ESPERA", "DELAY", "", 2, "START");
    queue->ItemName = flow->Item->ID;
    queue->FriendToLunch = "NADA";
    room.w.RoomFlow("NADA")->AddTask("NADA", "DUMMY", "", "", "START");
    objScene* other = room.w.Scene("CUARTO_B");
    room.Start();
    AddAction("VIGILA_SI");
    room.w.Run(kSecond);

    // Set directly instead of through a room change, so nothing but the current scene differs
    // while the countdown stands still.
    room.w.Playing.curScene = other;
    room.w.Run(3 * kSecond);
    EXPECT_EQ(room.Shown(), "00:04");
    room.w.Playing.curScene = room.Room;
    room.w.Run(kSecond);
    EXPECT_EQ(room.Shown(), "00:03");

    InitTasks(flow);
    // The delay of thirty frames outlasts these 26 passes, so the countdown stands still for the
    // whole second.
    room.w.Run(kSecond);
    EXPECT_EQ(room.Shown(), "00:03");
    // Lets the rest of the delay and the flow it starts run out before the countdown is measured
    // again.
    room.w.RunUntilIdle();
    room.w.Run(kSecond);
    EXPECT_EQ(room.Shown(), "00:02");
}

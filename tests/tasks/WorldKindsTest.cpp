/*
 * Runs single tasks of many kinds against a prepared room and checks what they leave behind: the
 * place and scale of the room's clip, the links opened, the flags, facings and drawing order in
 * the world. PassesUntilFinished counts the passes a task takes, and Perform is used where that
 * count does not matter. State carries over within a test: a zoom starts from the view that the
 * step before it left, and the cases in the table share one world, so their order counts.
 */
#include "tests/tasks/TaskTest.h"

#include "engine/tasks/EndOfGame.h"
#include "engine/text/RepeatMonitor.h"
#include "engine/world/DepthSort.h"
#include "engine/world/Walking.h"
namespace {

struct WorldKinds : TaskTest {
    // The target is the clip mcCerca, which the test has to mark in the room first. With frames
    // left at 0 the view jumps at once, even for the TWEEN kinds.
    objTask* Zoom(const std::string& subKind, int frames = 0) {
        objTask* task = Task("ZOOM", subKind);
        task->MovieName = "mcCerca";
        task->ZoomFrames = frames;
        return task;
    }

    // Both axes are held to the same scale, so a distorted view fails. The tolerance allows for
    // rounding in the floating-point steps.
    void ExpectView(double x, double y, double scale) {
        EXPECT_NEAR(Room->Movie->X, x, 1e-9);
        EXPECT_NEAR(Room->Movie->Y, y, 1e-9);
        EXPECT_NEAR(Room->Movie->ScaleX, scale, 1e-9);
        EXPECT_NEAR(Room->Movie->ScaleY, scale, 1e-9);
    }
};

}  // namespace

TEST_F(WorldKinds, AZoomFillsTheStageAndGoesBackToTheStart) {
    // The marked area of 400 by 300 fills 800 by 600 at scale 2. Its corner at 100, 200 then lies
    // at 200, 400, so the room moves by -200, -400 to bring it to the origin.
    w.Mark(Room->Movie, "mcCerca", {100, 200, 400, 300});
    EXPECT_EQ(PassesUntilFinished(Zoom("TWEEN", 50)), 50);
    ExpectView(-200, -400, 2);
    // A zoomed view has to outlast a pause of the room.
    Room->Suspend();
    Room->Resume();
    ExpectView(-200, -400, 2);
    EXPECT_EQ(PassesUntilFinished(Zoom("DIRECT")), 0);
    ExpectView(-200, -400, 2);
    EXPECT_EQ(PassesUntilFinished(Zoom("RESET_TWEEN", 10)), 10);
    ExpectView(0, 0, 1);
    Perform(Zoom("TWEEN"));
    ExpectView(-200, -400, 2);
    Perform(Zoom("RESET"));
    ExpectView(0, 0, 1);
}

TEST_F(WorldKinds, WaitingForAnActionHasItsLimit) {
    objTask* waits = Task("WAIT_FOR_ACTION", "", "LISTO");
    // With no limit set the wait gives up after one pass. A limit of 10 gives 11 passes, the limit
    // and one more.
    EXPECT_EQ(PassesUntilFinished(waits), 1);
    waits->WaitForActionLimit = 10;
    EXPECT_EQ(PassesUntilFinished(waits), 11);
    AddAction("LISTO");
    // The limit is still 10, but with the action present the wait is over after one pass.
    EXPECT_EQ(PassesUntilFinished(waits), 1);
}

TEST_F(WorldKinds, OnlyWebPagesOpen) {
    // With no channel address set there is nothing to put before the name, so no link is opened.
    Perform(Task("LINK_YOUTUBE", 0, "creadora"));
    EXPECT_TRUE(w.OpenedLinks.empty());
    w.Game.VideoChannelsUrl = "https://videos.example/user/";
    Perform(Task("LINK_YOUTUBE", 0, "creadora"));
    Perform(Task("LINK_YOUTUBE", "URL", "http://example.org/a"));
    Perform(Task("LINK_YOUTUBE", "URL", "file:///etc/passwd"));
    // The name is appended to the address as it stands, which is why the address ends in a slash.
    // A URL value is opened whole, but the one that begins with file: is left out.
    EXPECT_EQ(w.OpenedLinks, (std::vector<std::string>{"https://videos.example/user/creadora",
                                                       "http://example.org/a"}));
}

TEST_F(WorldKinds, EveryOtherKindDoesItsWorkAndEnds) {
    objItem* beto = w.Person("mcBeto", 600, 300);
    objItem* box = w.Thing("mcCaja", 100, 450);
    w.Start();
    // Entries that switch something back, such as ENABLED or FREEZE END, come right after the one
    // that switched it, as they would prove little on their own.
    struct {
        const char* Kind;
        const char* SubKind;
        const char* Value;
        // Fills in the fields that Task does not take as arguments. It stays empty for kinds that
        // need none.
        std::function<void(objTask&)> Set;
        // Asked once the task has finished. Where it just returns true, the entry only checks that
        // the task ends at once.
        std::function<bool()> Holds;
    } cases[] = {
        {"VISIBILITY", "DISABLED", "", {}, [&] { return w.Playing.DepthSort->VisibilityDisabled; }},
        {"VISIBILITY", "ENABLED", "", {}, [&] { return !w.Playing.DepthSort->VisibilityDisabled; }},
        {"SCORE_TIMER", "STOP", "", {}, [&] { return !w.Playing.Score->ProcessScoreTimer; }},
        {"PROXIMITY", "DISABLED", "", {}, [&] { return !w.Playing.Walking->CheckProximity; }},
        {"PROXIMITY", "CHARACTER_DISABLED", "",
         [](objTask& task) { task.CharacterMovieName = "mcBeto"; },
         [&] { return !beto->MovieCharacter->ProcessProximity; }},
        {"FREEZE", "START", "", {}, [&] { return Ana->Frozen; }},
        {"FREEZE", "END", "", {}, [&] { return !Ana->Frozen; }},
        {"WATCH", "ITEM", "", [](objTask& task) { task.ItemName = "CAJA"; },
         [&] { return Ana->mc->Data->Facing == "LEFT"; }},
        {"WATCH", "CHARACTER", "", [](objTask& task) { task.TargetCharacterMovieName = "mcBeto"; },
         [&] { return Ana->mc->Data->Facing == "RIGHT"; }},
        {"CHARACTER_POSITION", "BACK", "", [](objTask& task) { task.MovieName = "mcCaja"; },
         [&] { return Room->Movie->IndexOf(Ana->mc) < Room->Movie->IndexOf(box->mc); }},
        {"CHARACTER_POSITION", "FRONT", "", [](objTask& task) { task.MovieName = "mcCaja"; },
         [&] { return Room->Movie->IndexOf(Ana->mc) > Room->Movie->IndexOf(box->mc); }},
        {"ALIGN", "POSITION_ITEM", "",
         [&](objTask& task) {
             task.ItemName = Ana->ID;
             task.OtherItemName = beto->ID;
         },
         [&] { return beto->mc->Data->Facing == "RIGHT"; }},
        {"ALIGN", "Y", "",
         [](objTask& task) {
             // The movie gives the height and the target takes it over: Beto goes from 300 to the
             // box's 450 and keeps his X of 600.
             task.MovieName = "mcCaja";
             task.TargetMoviePath = "mcBeto";
         },
         [&] { return beto->mc->Y == 450 && beto->mc->X == 600; }},
        {"FRAME_RATE", "", "30", {}, [&] { return w.Stage.FrameRate() == 30; }},
        {"POOL", "STATE", "true", {}, [&] { return w.Playing.WrongUses->TrackWrongUses; }},
        {"DISFRAZ", "", "", {}, [] { return true; }},
        {"MAP", "SHOW", "CUARTO_A", {}, [] { return true; }},
        {"DATA", "REMOVE", "", {}, [] { return true; }},
        {"FACEBOOK_SHARE", "", "", {}, [] { return true; }},
    };
    for (const auto& test : cases) {
        objTask* task = Task(test.Kind, test.SubKind, test.Value);
        // Calling an empty std::function throws, so entries without a setter must be passed over.
        if (test.Set) test.Set(*task);
        EXPECT_EQ(PassesUntilFinished(task), 0) << test.Kind << " " << test.SubKind;
        EXPECT_TRUE(test.Holds()) << test.Kind << " " << test.SubKind;
    }
}

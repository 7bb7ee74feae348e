/*
 * Checks spoken texts from two sides: how long a panel stays and what may close or replace it, and
 * how its bubble is shaped and where its tail points. A press on the door starts a flow that
 * speaks and then adds OIDO, so that action shows the flow went on after the text. The bubble in
 * PopUp serves the main flow and PopUp2 a free one. Tests of shape either go through a press or
 * draw the bubble directly from a look.
 */
#include "engine/text/Panels.h"

#include <gtest/gtest.h>

#include "engine/core/Settings.h"
#include "engine/core/TesterTools.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/text/Bubble.h"
#include "engine/text/BubbleClip.h"
#include "engine/text/PopUp.h"
#include "tests/World.h"

namespace {

// A hero and a door whose click speaks a text, and then notes that it was heard.
struct Talk : World {
    // A panel of 0 frames stays for the reading time of its text. OYE waits for HABLA, so OIDO is
    // not set while the text is up.
    Talk() {
        Scene("CUARTO_A");
        Hero = Person("mcHeroe", 300, 450, true);
        Door = Thing("mcPuerta", 600, 420);
        Flow = Door->AddFriend("MOUSE");
        Panel = Flow->AddTask("HABLA", "PANEL", 0, kText, "START");
        Flow->AddTask("OYE", "ACTION", "ADD", "OIDO", "HABLA");
    }

    // A caption may follow the text in the same bubble.
    bool IsSpeaking() const { return Playing.Bubbles->PopUp.LastSource == "PANEL"; }
    // How many frames a text stays after the one that serves the press.
    int FramesShown() {
        // The press uses up one frame itself, so the count is one less than the full time. The
        // bound of 500 ends the loop if a text does not go away.
        Press(Door);
        int frames = 0;
        for (; IsSpeaking() && frames < 500; frames++) Run();
        return frames;
    }

    static constexpr const char* kText = "Una puerta cerrada con llave.";
    objItem* Hero;
    objItem* Door;
    objFriend* Flow;
    objTask* Panel;
};

TEST(Panels, StayForTheirReadingTime) {
    Talk w;
    w.Start();
    struct Case {
        int Letters, Mode, Frames;
    };
    // Fifteen more letters add 13, 21 or 33 frames, depending on the mode.
    for (Case its :
         {Case{15, 0, 64}, {15, 1, 71}, {15, 2, 83}, {30, 0, 77}, {30, 1, 92}, {30, 2, 116}}) {
        w.Playing.Settings->TextDurationMode = its.Mode;
        std::string text;
        // This letter takes two bytes in UTF-8, so counting bytes instead of letters would give
        // longer times than those expected.
        for (int i = 0; i < its.Letters; i++) text += "ж";
        EXPECT_EQ(GetReadingFrames(text), its.Frames) << its.Letters << " letters, " << its.Mode;
    }
    w.Playing.Settings->TextDurationMode = 1;
    EXPECT_EQ(w.FramesShown() + 1, GetReadingFrames(Talk::kText));
    w.Run(2);
    EXPECT_TRUE(HasAction("OIDO"));
}

TEST(Panels, EmptyTextEndsAtOnce) {
    // The second one is a variable that nobody has set.
    for (const char* text : {"", "*NADA"}) {
        Talk w;
        w.Panel->Messages = {{text}};
        // No frame may be lost on an empty text, and the flow still has to go on to its next task.
        EXPECT_EQ(w.FramesShown(), 0) << text;
        EXPECT_TRUE(w.RunUntilIdle(10)) << text;
        EXPECT_TRUE(HasAction("OIDO")) << text;
    }
}

TEST(Panels, RefuseOtherTexts) {
    Talk w;
    w.Press(w.Door);
    // A caption for a thing is turned away while the main flow speaks.
    ShowPopUp({"La puerta", w.Door->mc, "DRAG", "A"});
    EXPECT_EQ(w.Playing.Bubbles->PopUp.Look.Text, Talk::kText);
    // Hiding captions leaves a panel's text alone as well.
    HidePopUp("HIDE_CAPTION");
    EXPECT_TRUE(w.Playing.Bubbles->PopUp.Clip->Visible);
    // A text of a free flow closes captions, but not the main flow's text.
    ShowPopUp({"Ruido", w.Door->mc, "PANEL", "", nullptr, {}, true});
    EXPECT_TRUE(w.Playing.Bubbles->PopUp.Clip->Visible);
    // The free flow's text gets the second bubble, so both can be read at once.
    EXPECT_TRUE(w.Playing.Bubbles->PopUp2.Clip->Visible);
}

TEST(Panels, PressClosesOnceTheFlowRuns) {
    struct Case {
        const char* Name;
        int Wait;
        // Ranked by strength: NoClickClose forbids closing whatever else is set, then FastPanel
        // allows it, and only then ClickCloses decides.
        bool ClickCloses, NoClickClose, FastPanel;
        bool Closes;
    };
    for (const Case& its : {Case{"too early", 0, true, false, false, false},
                            {"later", 4, true, false, false, true},
                            {"not by a click", 4, false, false, false, false},
                            {"testers always", 4, false, false, true, true},
                            {"never", 4, true, true, true, false}}) {
        Talk w;
        w.Panel->ClickCloses = its.ClickCloses;
        w.Panel->NoClickClose = its.NoClickClose;
        w.Press(w.Door);
        w.Playing.Tester->FastPanel = its.FastPanel;
        // With a wait of 0 the second press follows the first directly, and the text stays.
        w.Run(its.Wait);
        // A point away from the hero and the door, so the press does not start anything of theirs.
        w.Press(400, 250);
        EXPECT_EQ(!w.IsSpeaking(), its.Closes) << its.Name;
    }
}

TEST(Panels, FreeFlowWaitsForTheMainOne) {
    Talk w;
    objFriend* noise = w.RoomFlow("RUIDO");
    noise->AddTask("SUENA", "PANEL", 20, "¡Pum!", "START");
    w.Panel->PanelFrames = 60;
    w.Press(w.Door);
    // Started as a free flow, beside the one that the press began.
    InitTasks(noise, "", nullptr, true);
    w.Run(50);
    // The noise was to last 20 frames, but after 50 it is still there because the main text, set
    // to 60, has not ended.
    EXPECT_TRUE(w.Playing.Bubbles->PopUp2.Clip->Visible);
    w.Run(15);
    EXPECT_FALSE(w.IsSpeaking());
    // Both are gone once the main text is over.
    EXPECT_FALSE(w.Playing.Bubbles->PopUp2.Clip->Visible);
}

TEST(Panels, SpeakerDecidesTheStyle) {
    Talk w;
    objItem* friendly = w.Person("mcAmigo", 500, 450);
    w.Press(w.Door);
    // The hero speaks when the panel names nobody, and his style is A. Another person's is empty.
    EXPECT_EQ(w.Playing.Bubbles->PopUp.Look.Style, "A");
    w.RunUntilIdle();
    w.Panel->ItemName = friendly->ID;
    w.Press(w.Door);
    EXPECT_EQ(w.Playing.Bubbles->PopUp.Look.Style, "");
    w.RunUntilIdle();
    SetVar("QUIEN", "mcAmigo");
    // The star makes it a variable, so the speaker is looked up as mcAmigo when the panel runs.
    w.Panel->MovieName = "*QUIEN";
    w.Press(w.Door);
    EXPECT_FALSE(w.HasLogged("NO HAY SPEAKER"));
}

TEST(Bubble, GrowsWideRatherThanHigh) {
    Talk w;
    w.Panel->Messages = {
        {"Una pared de ladrillos muy alta, sin ventanas, sin puertas y sin nadie que "
         "pueda contarme qué hay al otro lado de ella, aunque se oyen unos pasos y "
         "una risa que no me gusta nada."}};
    w.Press(w.Door);
    const BubbleLook& look = w.Playing.Bubbles->PopUp.Look;
    // The width must lie between 1.8 and 3 times the height, which rules out both a tall column
    // and one long strip.
    EXPECT_GT(look.Width, 1.8 * look.Height);
    EXPECT_LT(look.Width, 3 * look.Height);
}

TEST(Bubble, PullsOutATailTowardsTheHead) {
    Talk w;
    w.Start();
    stage::Clip* bubble = w.Playing.Bubbles->PopUp.Clip;
    for (bool rounded : {false, true}) {
        BubbleLook look = {.Width = 100, .Height = 50, .Rounded = rounded, .HasTail = true};
        stage::Rect box = BubbleBox(look);
        // One head below the bubble, one above, one to the left and one to the right, so that the
        // tail is tried on each side.
        for (stage::Point head : {stage::Point{40, 300}, {60, -300}, {-300, 30}, {300, 35}}) {
            look.Head = head;
            DrawBubble(bubble, look);
            stage::Rect drawn = bubble->Bounds(bubble, false);
            // The drawing may stick out by more than 5 units only on the side where the head is.
            // For the head at 40, 300 that is the bottom alone.
            EXPECT_EQ(drawn.X < box.X - 5, head.X < 0);
            EXPECT_EQ(drawn.Right() > box.Right() + 5, head.X > 100);
            EXPECT_EQ(drawn.Y < box.Y - 5, head.Y < 0);
            EXPECT_EQ(drawn.Bottom() > box.Bottom() + 5, head.Y > 100);
        }
    }
}

TEST(Bubble, HasATailOnlyForSpeakersWhoAreSeen) {
    Talk w;
    w.Press(w.Door);
    // A reference to the live look, so the later checks see what the next texts put there.
    const BubbleLook& look = w.Playing.Bubbles->PopUp.Look;
    EXPECT_TRUE(look.HasTail);
    EXPECT_NEAR(look.Head.X, w.Hero->mc->X, 15);
    w.RunUntilIdle();
    w.Hero->mc->Visible = false;
    w.Press(w.Door);
    // The hidden hero still speaks, but there is nothing on the stage to point at.
    EXPECT_FALSE(look.HasTail);
    w.RunUntilIdle();
    // Captions name a thing and do not come from its mouth, so they have no tail even though the
    // clip is visible.
    ShowPopUp({"La puerta", w.Door->mc->Child("mcGraph"), "DRAG", "A"});
    EXPECT_FALSE(look.HasTail);
}

TEST(Bubble, PointsAtTheSpeakerAlsoWhereAnotherClipDrawsHim) {
    Talk w;
    // Giving both classes the same body makes the door's clip count as a drawing of the hero.
    for (const objItem* item : {w.Hero, w.Door})
        w.Classes.Make(item->mc->Class()->Name).Body = "hero";
    w.Mark(w.Door->mc, "mcCabeza", {0, -40, 10, 10});
    w.Hero->mc->Visible = false;
    w.Press(w.Door);
    const BubbleLook& look = w.Playing.Bubbles->PopUp.Look;
    EXPECT_TRUE(look.HasTail);
    // The hero's own clip is hidden, so the tail goes to the head in the door's clip.
    EXPECT_NEAR(look.Head.X, w.Door->mc->X, 15);
}

TEST(Bubble, CanMeasureWhatIsReallySeen) {
    Talk w;
    w.Start();
    stage::Clip* graph = w.Door->mc->Child("mcGraph");
    w.Mark(graph, "mcAux", {0, 0, 200, 10});
    // The graph reaches from -20 to 20 and the added clip from 0 to 200, which together makes 220.
    EXPECT_EQ(GetVisibleBounds(graph).Width, 220);
    w.Game.UsePixelBounds = true;
    stage::Rect seen = GetVisibleBounds(graph);
    // Measured by pixels, the added clip no longer counts, and the graph's own 40 remain, starting
    // 20 to the left of the door.
    EXPECT_EQ(seen.Width, 40);
    EXPECT_EQ(seen.X, w.Door->mc->X - 20);
}

TEST(Bubble, HidesTheOptionsButtonBelowIt) {
    Talk w;
    w.Start();
    stage::Clip* button = w.Root("mcSetupGame");
    ShowPopUp({"Ajustes", button, "DRAG", "A"});
    // The bubble is laid on the button by hand, since where it would place itself does not matter
    // here.
    w.Playing.Bubbles->PopUp.Clip->X = button->X;
    w.Playing.Bubbles->PopUp.Clip->Y = button->Y;
    w.Run();
    EXPECT_FALSE(button->Visible);
    ClosePopUp();
    // The button comes back by itself in the next frame after the bubble has closed.
    w.Run();
    EXPECT_TRUE(button->Visible);
}

}  // namespace

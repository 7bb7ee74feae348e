/*
 * Checks tasks that make characters speak, show a face, turn or hold a conversation. The fixture
 * gives the box a click flow of two texts, the second following the first, and keeps the clips of
 * the bubble and of Ana's head to look at. Tests start flows in two ways: InitTasks alone makes
 * the main flow, while Perform runs a task beside it, and texts from the two must not end each
 * other.
 */
#include "engine/text/objBlockAdmin.h"
#include "tests/tasks/TaskTest.h"

namespace {

struct SpeechKinds : TaskTest {
    // A click on the box makes Ana say two things.
    objItem* Box = w.Thing("mcCaja", 100, 450);
    objFriend* Click = Box->AddFriend("MOUSE");
    // The number is how long the text stays: about 30 passes here, while the 0 of the next one
    // leaves it up until a press.
    objTask* First = Click->AddTask("UNO", "PANEL", 30, "Una caja", "START");
    objTask* Second = Click->AddTask("DOS", "PANEL", 0, "Cerrada", "UNO");

    stage::Clip* Bubble = w.Root("mcPopUp");
    stage::Clip* Head = Ana->mc->Child("mcCabeza");
};

}  // namespace

TEST_F(SpeechKinds, TextsEndByTimeOrByAPress) {
    w.Press(Box);
    EXPECT_TRUE(Bubble->Visible);
    EXPECT_EQ(First->Text(), "Una caja");
    w.Run(28);
    EXPECT_EQ(First->State, kTaskRunning);
    w.Run(4);
    EXPECT_EQ(First->State, kTaskFinished);
    EXPECT_EQ(Second->State, kTaskRunning);
    w.Press(400, 100);
    EXPECT_EQ(Second->State, kTaskFinished);
    EXPECT_FALSE(Bubble->Visible);
    EXPECT_TRUE(w.RunUntilIdle(5));

    // The press comes after five passes, well within the 30, so only the press could have ended
    // the text.
    First->ClickCloses = false;
    w.Press(Box);
    w.Run(5);
    w.Press(400, 100);
    EXPECT_EQ(First->State, kTaskRunning);
}

TEST_F(SpeechKinds, ATextEndsTheOneBeforeInItsBubbleOnly) {
    objTask* main = Task("PANEL", 0, "Principal");
    objTask* free = Task("PANEL", 0, "Libre");
    objTask* freeNext = Task("PANEL", 0, "Libre otra vez");
    // Perform starts the world when needed, but InitTasks does not, so it is started by hand here.
    w.Start();
    InitTasks(main->OwnerFriend);
    Perform(free);
    EXPECT_EQ(main->State, kTaskRunning);
    EXPECT_EQ(free->State, kTaskRunning);
    // The second free text takes the place of the first free one, while the main flow's text goes
    // on.
    Perform(freeNext);
    EXPECT_EQ(main->State, kTaskRunning);
    EXPECT_EQ(free->State, kTaskFinished);
}

TEST_F(SpeechKinds, ABubbleThatOutlivesItsTaskLeavesTheNextRunAlone) {
    objFriend* flow = w.RoomFlow("AVISA");
    flow->AddTask("ANTES", "PANEL", 10, "Antes", "START");
    // With NOWAIT the task is finished while its bubble is still up, so the flow can be started
    // again under that bubble.
    objTask* last = flow->AddTask("AL_PASO", "PANEL", "NOWAIT", "Al paso", "ANTES");
    w.Start();
    InitTasks(flow);
    ASSERT_TRUE(w.RunUntilIdle(20));
    ASSERT_EQ(last->State, kTaskFinished);
    // On this second run the first text replaces the bubble left over from the last task. That
    // task is waiting for its turn again, and closing its old bubble must not mark it finished.
    InitTasks(flow);
    EXPECT_EQ(last->State, kTaskWaiting) << "the first text must not end what is still to come";
}

TEST_F(SpeechKinds, ALockedFaceStays) {
    auto expectFace = [&](const char* label) {
        EXPECT_EQ(Head->Frame(), Head->LabelFrame(label)) << label;
    };
    Perform(Task("EXPRESION", "", "Alegre"));
    expectFace("Alegre");
    Perform(Task("EXPRESION", "LOCK", "Asustado"));
    // Asks for another face while the lock holds; the request is dropped, and the release leads to
    // the normal face instead.
    Perform(Task("EXPRESION", "", "Alegre"));
    w.Run(1);
    expectFace("Asustado");
    Perform(Task("EXPRESION", "RELEASE"));
    w.Run(1);
    expectFace("Normal");
}

TEST_F(SpeechKinds, TurningReachesFrozenCharactersToo) {
    objItem* beto = w.Person("mcBeto", 600, 450);
    w.Start();
    beto->Frozen = true;
    objTask* says = Task("PANEL", 0, "No");
    says->ItemName = beto->ID;
    says->Position = "LEFT";
    Perform(says);
    // Speaking with a position does not turn a frozen character, but the ORIENTATION task below
    // does, and it leaves the base blocked as before.
    EXPECT_NE(beto->mc->Data->Facing, "LEFT");
    objTask* turns = Task("ORIENTATION", "", "LEFT");
    turns->ItemName = beto->ID;
    EXPECT_GE(PassesUntilFinished(turns), 0);
    EXPECT_EQ(beto->mc->Data->Facing, "LEFT");
    EXPECT_TRUE(beto->BaseBlocked);
}

TEST_F(SpeechKinds, TurningNobodyByNameTurnsWhoeverIsControlled) {
    objItem* beto = w.Person("mcBeto", 600, 450);
    objTask* turns = Task("ORIENTATION", "", "LEFT");
    Perform(turns);
    EXPECT_EQ(Ana->mc->Data->Facing, "LEFT");
    EXPECT_NE(beto->mc->Data->Facing, "LEFT");
    Perform(Task("CHARACTER", "ACTIVATE", "mcBeto"));
    // The same task again: whom it turns is looked up at each run, not kept from the first.
    Perform(turns);
    EXPECT_EQ(beto->mc->Data->Facing, "LEFT");
}

TEST_F(SpeechKinds, AConversationHoldsItsFlow) {
    w.Start();
    w.Playing.DialogManager->AddBlock("HOLA", "CURCHAR", "")->Message = "Hola";
    objTask* talk = Task("TALK", "", "HOLA");
    InitTasks(talk->OwnerFriend);
    w.Run(3);
    EXPECT_EQ(w.Playing.DialogTask, talk);
    EXPECT_TRUE(Bubble->Visible);
    EXPECT_TRUE(w.RunUntilIdle(300));
    EXPECT_EQ(talk->State, kTaskFinished);
    // Cleared at the end, so that no finished task is still taken for the one that holds the
    // conversation.
    EXPECT_EQ(w.Playing.DialogTask, nullptr);
}

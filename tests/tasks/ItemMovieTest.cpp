/*
 * Tries the tasks that act on an item or on a clip by its path: playing animations, showing and
 * hiding, fading, resizing, and changing drawings or texts. Most tests count the passes until a
 * task is finished and then look at the clip. Others start whole flows, to see what an animation
 * does to tasks that are still waiting. The state checked often lies beyond the clip itself: the
 * floor map of the room, the scene a character is in, or the copies shown in the inventory.
 */
#include "tests/tasks/TaskTest.h"

#include "engine/items/Inventario.h"
namespace {

// Graph is looked up inside the clip of Box, so it has to be declared after it.
struct ItemKinds : TaskTest {
    objItem* Box = w.Thing("mcCaja", 100, 450);
    stage::Clip* Graph = Box->mc->Child("mcGraph");

    objTask* ItemTask(const std::string& subKind, const Value& val = "") {
        objTask* task = Task("ITEM", subKind, val);
        task->ItemName = "CAJA";
        return task;
    }
};

}  // namespace

TEST_F(ItemKinds, AnAnimationRestsAtItsMarker) {
    w.Animate(Graph, "Abre", 6);
    w.Animate(Graph, "Cierra", 3);
    // The segment has 6 frames and the label is on its first, so the last one is 5 further on.
    int last = Graph->LabelFrame("Abre") + 5;

    objTask* waits = ItemTask("GOTOANDPLAY");
    waits->Label = "Abre";
    waits->WaitMode = "WAIT";
    EXPECT_GE(PassesUntilFinished(waits), 5);
    EXPECT_EQ(Graph->Frame(), last);
    EXPECT_FALSE(Graph->Playing());

    objTask* goesOn = ItemTask("GOTOANDPLAY");
    goesOn->Label = "Abre";
    // Without a wait mode the task is over at once while the clip plays on. It must still stop at
    // the end of its own segment, with Cierra coming right after it.
    EXPECT_EQ(PassesUntilFinished(goesOn), 0);
    EXPECT_TRUE(Graph->Playing());
    w.Run(20);
    EXPECT_EQ(Graph->Frame(), last) << "it must not run on into the next segment";
    EXPECT_EQ(goesOn->State, kTaskFinished);
}

// It plays on after the end of its task, or its flow was interrupted.
TEST_F(ItemKinds, AnAnimationOfTheLastRunEndsNothingOfThisOne) {
    w.Animate(Graph, "Abre", 20);
    std::vector<objTask*> tasks;
    for (std::string mode : {"CONTINUE", "WAIT"}) {
        objFriend* flow = w.RoomFlow("ABRE_CAJA_" + mode);
        // The wait before ABRE is longer than the animation's 20 frames, so an animation left over
        // from one run ends while ABRE of the next is still waiting.
        flow->AddTask("ESPERA", "DUMMY", "", "", "START")->EndWaitFrames = 30;
        objTask* opens = flow->AddTask("ABRE", "ITEM", "GOTOANDPLAY", "", "ESPERA");
        opens->ItemName = "CAJA";
        opens->Label = "Abre";
        opens->WaitMode = mode;
        tasks.push_back(opens);
    }
    w.Start();
    for (objTask* opens : tasks) {
        objFriend* flow = opens->OwnerFriend;
        InitTasks(flow);
        w.Run(35);
        ASSERT_TRUE(Graph->Playing()) << opens->WaitMode;
        // The WAIT task still holds its flow here, so that flow is interrupted; in CONTINUE mode
        // the flow may already have ended by itself.
        if (w.Playing.curFlowFriend) StopAllTasks(flow);
        InitTasks(flow);
        // Of the 30 frames of ESPERA 25 are gone. The old animation has ended by now, and its end
        // must not count for ABRE, which has yet to start.
        w.Run(25);
        EXPECT_FALSE(Graph->Playing()) << opens->WaitMode;
        EXPECT_EQ(opens->State, kTaskWaiting) << opens->WaitMode;
        // This makes 35 passes since the restart, so ABRE has started the animation again.
        w.Run(10);
        EXPECT_TRUE(Graph->Playing()) << opens->WaitMode;
        EXPECT_TRUE(w.RunUntilIdle()) << opens->WaitMode;
    }
}

TEST_F(ItemKinds, AMissingLabelDoesNotHoldTheFlowUp) {
    for (const char* kind : {"GOTOANDPLAY", "GOTOANDSTOP"}) {
        objTask* task = ItemTask(kind);
        task->Label = "NoExiste";
        // Waiting for an animation that cannot start would hold the flow for good, so the task has
        // to end, leave the clip on frame 1 and log the label.
        task->WaitMode = "WAIT";
        EXPECT_GE(PassesUntilFinished(task), 0) << kind;
        EXPECT_EQ(Graph->Frame(), 1);
    }
    EXPECT_TRUE(w.HasLogged("NoExiste"));
}

// A task whose item or clip cannot be found is finished without a single pass.
TEST_F(ItemKinds, MissingThingsEndTheTask) {
    objTask* nobody = Task("ITEM", "VISIBLE", true);
    nobody->ItemName = "NADIE";
    objTask* nothing = Task("MOVIE", "VISIBLE", true);
    nothing->MovieName = "mcNada";
    EXPECT_EQ(PassesUntilFinished(nobody), 0);
    EXPECT_EQ(PassesUntilFinished(nothing), 0);
}

TEST_F(ItemKinds, ShowingAndHidingKeepsTheFloorInStep) {
    w.Start();
    // A point just below the box, in a cell its base covers. The map holds false there while the
    // box stands on it, and true once the floor is free.
    Cell under = Room->Grid.PointToCell({100, 465});
    ASSERT_FALSE(Room->Grid.TerrenoMap.At(under));
    PassesUntilFinished(ItemTask("VISIBLE", false));
    EXPECT_FALSE(Box->mc->Visible);
    EXPECT_TRUE(Room->Grid.TerrenoMap.At(under));
    PassesUntilFinished(ItemTask("VISIBLE", true));
    EXPECT_TRUE(Box->mc->Visible);
    EXPECT_FALSE(Room->Grid.TerrenoMap.At(under));
    PassesUntilFinished(ItemTask("FREE_BASE"));
    EXPECT_TRUE(Room->Grid.TerrenoMap.At(under));
}

TEST_F(ItemKinds, ShowingACharacterBringsItIntoTheRoom) {
    objItem* here = w.Person("mcBeto", 200, 450);
    objScene* other = w.Scene("CUARTO_B");
    objItem* there = w.Person("mcBeto", 300, 450);
    // Set before the start, which places the character: he begins in CUARTO_B, and his clip in
    // this room is hidden.
    here->MovieCharacter->StartScene = "CUARTO_B";
    w.Start();
    ASSERT_FALSE(here->mc->Visible);
    ASSERT_EQ(here->MovieCharacter->CurrentScene, other);
    // Showing his item in this room moves the character here, so his clip in the other room must
    // go.
    objTask* shows = Task("ITEM", "VISIBLE", true);
    shows->ItemName = here->ID;
    Perform(shows);
    EXPECT_TRUE(here->mc->Visible);
    EXPECT_FALSE(there->mc->Visible);
    EXPECT_EQ(here->MovieCharacter->CurrentScene, Room);
}

TEST_F(ItemKinds, FadesAndResizesEndExactlyOnTheirLastStep) {
    objTask* fade = ItemTask("ALPHA");
    fade->AlphaMode = "TWEEN";
    fade->AlphaFrom = 100;
    fade->AlphaTo = 0;
    fade->Frames = 10;
    // Ten frames take ten passes and land on the target exactly, with nothing left over from the
    // single steps.
    EXPECT_EQ(PassesUntilFinished(fade), 10);
    EXPECT_EQ(Box->mc->Alpha, 0);

    w.Game.FastTesting = true;
    fade->WaitMode = "WAIT";
    EXPECT_EQ(PassesUntilFinished(fade), 0) << "testers do not wait";
    w.Game.FastTesting = false;

    objTask* resize = ItemTask("RESIZE");
    resize->ScaleFactorX = 2;
    resize->Frames = 7;
    resize->RefreshTerrain = false;
    double height = Box->mc->Height();
    // Only the width has a factor. It is measured against the width the box started with, and the
    // height must stay as it was.
    EXPECT_EQ(PassesUntilFinished(resize), 7);
    EXPECT_DOUBLE_EQ(Box->mc->Width(), 2 * Box->StartWidth);
    EXPECT_DOUBLE_EQ(Box->mc->Height(), height);

    objTask* movie = Task("MOVIE", "ALPHA_TWEEN");
    movie->MovieName = "mcCaja";
    movie->Frames = 4;
    EXPECT_EQ(PassesUntilFinished(movie), 4);
    // No start or end is given here, and the tween leaves the clip at 1, although the fade above
    // had taken it to 0.
    EXPECT_EQ(Box->mc->Alpha, 1);
}

TEST_F(ItemKinds, OtherTasksOnAClipLeaveItsAnimationAlone) {
    w.Animate(Graph, "Abre", 6);
    objTask* plays = Task("MOVIE", "GOTOANDPLAY");
    plays->MovieName = "mcCaja.mcGraph";
    plays->Label = "Abre";
    plays->WaitMode = "WAIT";
    objTask* shows = Task("MOVIE", "VISIBLE", true);
    shows->MovieName = plays->MovieName;
    Perform(plays);
    // Comes while the first task waits on the same clip. It must not take away that animation's
    // end, or the first task would never finish.
    Perform(shows);
    w.Run(10);
    EXPECT_EQ(plays->State, kTaskFinished);
}

TEST_F(ItemKinds, TextsAndDrawingsChangeInTheInventoryToo) {
    w.Animate(Graph, "Rota", 1, "");
    w.Start();
    w.Playing.Inventory->AddItem(Box);
    objTask* graph = ItemTask("CHANGE_GRAPH", "Rota");
    Perform(graph);
    // The inventory shows clips of its own, one in the list and one for dragging, and both have to
    // follow the change.
    for (stage::Clip* copy : {Box->InventoryMovie, Box->InventoryDragMovie})
        EXPECT_EQ(copy->Child("mcGraph")->Frame(), Graph->LabelFrame("Rota"));

    objTask* info = ItemTask("CHANGE_INFO", "Caja rota");
    info->AddMessage("Broken box");
    w.Playing.LanguageNumber = 2;
    Perform(info);
    EXPECT_EQ(Box->Caption(), "Broken box");
    // The caption is picked when it is asked for, so a later change of language still counts.
    // Language 5 has no text here and falls back to the first one.
    w.Playing.LanguageNumber = 5;
    EXPECT_EQ(Box->Caption(), "Caja rota");
}

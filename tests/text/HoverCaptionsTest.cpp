/*
 * Moves the pointer over things in a room and over boxes of the inventory and reads the caption in
 * the bubble. A pointer move takes effect with the next frame, so the tests run one before they
 * look; where RefreshMouseOver or InitTasks is called directly, the caption must be right at once.
 * The room's door has a click flow, and its name and the flow's own caption compete for the text.
 */
#include "engine/text/HoverCaptions.h"

#include <gtest/gtest.h>

#include "engine/core/Input.h"
#include "engine/items/Inventario.h"
#include "engine/tasks/Scheduler.h"
#include "engine/text/Bubble.h"
#include "engine/text/PopUp.h"
#include "tests/World.h"

namespace {

struct Room : World {
    Room() {
        Scene("CUARTO_A");
        Person("mcHeroe", 100, 450, true);
        Door = Thing("mcPuerta", 600, 420);
        Flow = Door->AddFriend("MOUSE");
        Flow->AddTask("NADA", "DUMMY", "", "", "START");
    }

    // The frame before the move brings the clips up to date, so that the middle is measured where
    // the thing really stands; the one after it lets the engine notice the pointer.
    void PointAt(const objItem* item) {
        Run();
        stage::Point middle = item->mc->Child("mcGraph")->StageBounds().Centre();
        Stage.PointerMove(middle);
        Run();
    }
    // The look keeps its last text after the bubble is hidden, so visibility decides.
    std::string Caption() {
        return Playing.Bubbles->PopUp.Clip->Visible ? Playing.Bubbles->PopUp.Look.Text : "";
    }

    objItem* Door;
    objFriend* Flow;
};

TEST(HoverCaptions, NameOfWhatLiesUnderThePointer) {
    struct Case {
        const char* Name;
        const char* Text;
        // What a click does. If it is not empty it is shown in place of the thing's name.
        const char* UseCaption;
        bool ShowCaption;
        const char* Shown;
    };
    for (const Case& its : {Case{"the thing's name", "Una puerta", "", true, "Una puerta"},
                            {"what a click does", "Una puerta", "Abrir", true, "Abrir"},
                            {"no name but the ID", "PUERTA", "", true, ""},
                            {"silent flow", "Una puerta", "", false, ""}}) {
        Room w;
        // A name equal to the ID, as PUERTA is for mcPuerta, counts as no name and gives no
        // caption.
        w.Door->Messages = {{its.Text}};
        w.Flow->Messages = {{its.UseCaption}};
        w.Flow->ShowCaption = its.ShowCaption;
        w.PointAt(w.Door);
        EXPECT_EQ(w.Caption(), its.Shown) << its.Name;
        // Nothing lies at this point, so the caption has to go.
        w.Stage.PointerMove({300, 100});
        w.Run();
        EXPECT_EQ(w.Caption(), "") << its.Name;
    }
}

TEST(HoverCaptions, StayAwayWhileTheGameActs) {
    Room w;
    w.Flow->AddTask("ESPERA", "PANEL", 30, "Hm.", "NADA");
    w.Start();
    InitTasks(w.Flow);
    w.Run(3);
    w.PointAt(w.Door);
    // The pointer lies on the door, but the panel's text holds the bubble for its 30 frames.
    EXPECT_EQ(w.Caption(), "Hm.");
    // When all is over, the pointer still lies on the door.
    w.Door->RefreshPanel = true;
    w.Door->Messages = {{"Una puerta"}};
    // The pointer is not moved again: the caption has to come from the end of the flow alone.
    w.RunUntilIdle();
    EXPECT_EQ(w.Caption(), "Una puerta");
}

TEST(HoverCaptions, GoWhenTheGameActsByItself) {
    Room w;
    w.Door->Messages = {{"Una puerta"}};
    w.Start();
    w.PointAt(w.Door);
    EXPECT_EQ(w.Caption(), "Una puerta");
    InitTasks(w.Flow);
    // No frame has run since the flow started, so starting it is what takes the caption away.
    EXPECT_EQ(w.Caption(), "");
}

TEST(HoverCaptions, TopThingWins) {
    Room w;
    // Only 5 units away from the door and added after it, so it lies on top at the door's middle.
    objItem* handle = w.Thing("mcManija", 605, 425);
    handle->AddFriend("MOUSE")->AddTask("NADA", "DUMMY", "", "", "START");
    for (objItem* item : {w.Door, handle}) item->RefreshPanel = true;
    w.Door->Messages = {{"Una puerta"}};
    handle->Messages = {{"La manija"}};
    w.PointAt(w.Door);
    HidePopUp("");
    // Looks again at what is under the resting pointer, after the bubble was emptied by hand.
    RefreshMouseOver();
    EXPECT_EQ(w.Caption(), "La manija");
}

TEST(HoverCaptions, CarriedThings) {
    Room w;
    objItem* torch = w.Thing("mcLinterna", 300, 420);
    torch->Messages = {{"Una linterna"}};
    w.Start();
    w.Playing.Inventory->AddItem(torch);
    const InventoryBox& box = w.Playing.Inventory->Boxes[0];
    stage::Point middle = box.Fondo->StageBounds().Centre();
    w.Stage.PointerMove(middle);
    w.Run();
    EXPECT_EQ(w.Caption(), "Una linterna");
    // The inventory shows its captions under a source of its own, apart from those of things in
    // the room.
    EXPECT_EQ(w.Playing.Bubbles->PopUp.LastSource, "INV");
    w.Stage.PointerGone();
    w.Run(2);
    EXPECT_EQ(w.Caption(), "") << "a finger was lifted";
    // A screen that lay over the bar closes under the pointer.
    stage::Clip* screen =
        w.Mark(w.Playing.Root, "mcPantalla", {middle.X - 20, middle.Y - 20, 40, 40});
    screen->Visible = true;
    w.Stage.PointerMove(middle);
    w.Run();
    screen->Visible = false;
    // Hiding a clip moves no pointer, so the box below is found only by asking again.
    RefreshMouseOver();
    EXPECT_EQ(w.Caption(), "Una linterna");
    w.Run();
    w.Stage.PointerMove({300, 100});
    w.Run();
    EXPECT_EQ(w.Caption(), "");
    // Once it is selected, things no longer tell what a click would do.
    w.Playing.Inventory->DragBoxOnPress(box.DragBox, true);
    w.Door->Messages = {{"Una puerta"}};
    // Called directly, as though the pointer had come over the door while the torch is selected.
    // The torch's caption must survive it.
    RollOverItem(w.Door, w.Door->MouseFriend);
    EXPECT_EQ(w.Caption(), "Una linterna");
    // Ending the selection gives the bubble back, so that leaving the things clears it as usual.
    w.Playing.Inventory->CancelDrag();
    w.Stage.PointerMove({300, 100});
    w.Run();
    EXPECT_EQ(w.Caption(), "");

    w.Playing.Input->MouseDisabled = true;
    // With the mouse disabled and both menu and walking locked, the box must not show its label
    // even when asked to.
    w.Playing.Input->Locks.MenuSceneBlocked = w.Playing.Input->Locks.WalkBlocked = true;
    w.Stage.PointerMove(middle);
    ShowBoxLabel();
    EXPECT_EQ(w.Caption(), "");
}

}  // namespace

/*
 * Plays the inventory mostly through presses on boxes and on the room: order and pages, who may
 * see a thing, selecting it and using it on something else. Bar sets up a room with a character;
 * things made with Carried lie in the room until StartCarrying starts the world and puts them into
 * the inventory. Flows made with AddMarkFlow leave an action behind, and by these marks the tests
 * see which flow ran. A flow may go on after the press, so RunUntilIdle comes before the next
 * step.
 */
#include <gtest/gtest.h>

#include "engine/core/Input.h"
#include "engine/items/Inventario.h"
#include "engine/tasks/Actions.h"
#include "engine/text/RepeatMonitor.h"
#include "tests/World.h"

namespace {

// A room with somebody in it and things to carry.
struct Bar : World {
    Bar() {
        Scene("CUARTO_A");
        Person("mcAna", 400, 500, true);
    }

    objItem* Carried(const std::string& clip) {
        objItem* item = Thing(clip, 700, 350);
        _carried.push_back(item);
        return item;
    }

    // The last one declared is gained last.
    void StartCarrying() {
        Start();
        for (objItem* item : _carried) engine->Inventory->AddItem(item);
    }

    void PressBox(const objItem* item) {
        // The index is -1 for a thing that is in no box, for example one on another page. The
        // assertion then leaves this method before Boxes is read, but the test itself goes on.
        int box = engine->Inventory->FindBoxOfItem(item);
        ASSERT_GE(box, 0) << item->ID << " is in no box";
        stage::Point middle = engine->Inventory->Boxes[box].Fondo->StageBounds().Centre();
        Press(middle.X, middle.Y);
    }

    // The names in the boxes, with the counters that show.
    std::string Boxes() {
        // Gives for example "MONEDAS98 C A B": the boxes in their order, with the number directly
        // behind the name when its counter shows.
        std::string names;
        for (const InventoryBox& box : engine->Inventory->Boxes) {
            // Checked in passing: a background shows exactly when its box holds a thing.
            EXPECT_EQ(box.Fondo->Visible, box.Item != nullptr);
            if (!box.Item) continue;
            if (!names.empty()) names += ' ';
            names += box.Item->ID;
            const stage::Clip* counter = box.mc->Child("txtCounter");
            if (counter->Visible) names += counter->Text->Text;
        }
        return names;
    }

private:
    std::vector<objItem*> _carried;
};

// Gives owner a flow for partner with one task that adds mark as an action. The parent is START
// for a use in the room and START_INV for a use among the boxes.
void AddMarkFlow(objItem* owner, const std::string& partner, const std::string& mark,
                 const std::string& parent = "START") {
    owner->AddFriend(partner)->AddTask("MARCA", "ACTION", "ADD", mark, parent);
}

}  // namespace

TEST(Inventory, OrderAndCounters) {
    Bar w;
    for (const char* clip : {"mcA", "mcB", "mcC", "mcPrimero", "mcMonedas"})
        w.Thing(clip, 100, 400);
    w.Start();
    FindItem("PRIMERO")->AlwaysFirstInInventory = true;
    FindItem("MONEDAS")->IsMultiple = true;
    struct Step {
        const char* What;
        const char* Item;
        int Times;
        const char* Expected;
    };
    // What is gained goes to the front, behind a thing that is always first, and a thing gained
    // again moves there: A added to "PRIMERO C B A" gives "PRIMERO A C B". Forgetting leaves the
    // boxes as they are. A stack stops at 99: 1 + 119 coins show 99, one dropped leaves 98, and 97
    // more leave a single coin without a counter.
    for (const Step& step :
         {Step{"add", "A", 1, "A"}, Step{"add", "B", 1, "B A"},
          Step{"add", "PRIMERO", 1, "PRIMERO B A"}, Step{"add", "C", 1, "PRIMERO C B A"},
          Step{"add", "A", 1, "PRIMERO A C B"}, Step{"drop", "PRIMERO", 1, "A C B"},
          Step{"drop", "C", 1, "A B"}, Step{"drop", "C", 1, "A B"}, Step{"add", "C", 1, "C A B"},
          Step{"forget", "C", 1, "C A B"}, Step{"drop", "A", 1, "C B"},
          Step{"forget", "A", 1, "C B"}, Step{"insert before B", "A", 1, "C A B"},
          Step{"add", "MONEDAS", 1, "MONEDAS C A B"},
          Step{"add", "MONEDAS", 119, "MONEDAS99 C A B"},
          Step{"drop", "MONEDAS", 1, "MONEDAS98 C A B"},
          Step{"drop", "MONEDAS", 97, "MONEDAS C A B"}, Step{"drop", "MONEDAS", 1, "C A B"},
          Step{"add", "MONEDAS", 2, "MONEDAS2 C A B"}}) {
        std::string what = step.What;
        objItem* item = FindItem(step.Item);
        for (int i = 0; i < step.Times; i++) {
            if (what == "add") engine->Inventory->AddItem(item);
            if (what == "drop") engine->Inventory->DropItem(item);
            if (what == "forget") engine->Inventory->RemoveUsedItem(item);
            if (what == "insert before B") engine->Inventory->InsertItemBefore(item, "B");
        }
        EXPECT_EQ(w.Boxes(), step.Expected) << what << " " << step.Item;
    }
    EXPECT_FALSE(FindItem("A")->mc->Visible);
}

TEST(Inventory, ShowsOnlyWhatTheCharacterMayHave) {
    Bar w;
    for (const char* clip : {"mcSuyo", "mcAjeno", "mcForzado"}) w.Thing(clip, 100, 400);
    w.Start();
    FindItem("FORZADO")->ForceOwner = true;
    Inventario& inventory = *engine->Inventory;
    inventory.AddItem(FindItem("SUYO"));
    // The third argument names the owner. AJENO shows although it belongs to mcLuis, because the
    // owner matters just for a thing with ForceOwner or, further down, once DisplayOwner is on.
    inventory.AddItem(FindItem("AJENO"), true, "mcLuis");
    inventory.AddItem(FindItem("FORZADO"), true, "mcLuis");
    EXPECT_EQ(w.Boxes(), "AJENO SUYO");
    EXPECT_TRUE(inventory.IsOwnedBy("mcAna", FindItem("SUYO")));
    EXPECT_FALSE(inventory.IsOwnedBy("mcAna", FindItem("AJENO")));
    inventory.DisplayOwner = true;
    inventory.RefreshBoxes();
    EXPECT_EQ(w.Boxes(), "SUYO");
    // Without a character there is nobody to compare the owner with, so even FORZADO shows.
    engine->curScene->Personaje = nullptr;
    inventory.RefreshBoxes();
    EXPECT_EQ(w.Boxes(), "FORZADO AJENO SUYO");
}

TEST(Inventory, TakesOnlyWhatHasALookForTheBoxes) {
    Bar w;
    objItem* stone = w.Thing("mcPiedra", 100, 400);
    // Made by hand instead of through Thing, so it has no look for a box. AddItem and
    // InsertItemBefore each refuse it with an error, which makes the two below.
    objItem* wall = AddItem(w.Mark(engine->curScene->Movie, "mcMuro", {0, 0, 9, 9}), "MURO", 'W');
    w.Start();
    engine->Inventory->AddItem(stone);
    engine->Inventory->AddItem(wall);
    engine->Inventory->InsertItemBefore(wall, "PIEDRA");
    EXPECT_EQ(w.Boxes(), "PIEDRA");
    EXPECT_EQ(w.Errors.size(), 2u);
    w.Errors.clear();
}

// Of a stack that nobody sees just now, one piece goes and the others stay.
TEST(Inventory, DropsFromAHiddenStackPieceByPiece) {
    Bar w;
    objItem* coins = w.Thing("mcMonedas", 100, 400);
    w.Start();
    coins->IsMultiple = coins->ForceOwner = true;
    // The owner is mcLuis while mcAna is in the room, so the stack of two shows in no box.
    for (int i = 0; i < 2; i++) engine->Inventory->AddItem(coins, true, "mcLuis");
    engine->Inventory->DropItem(coins);
    EXPECT_EQ(coins->InvMultipleCount, 1);
    EXPECT_TRUE(engine->Inventory->IsOwnedBy("mcLuis", coins));
    engine->Inventory->DropItem(coins);
    EXPECT_FALSE(engine->Inventory->IsOwnedBy("mcLuis", coins));
    // The count begins anew: one coin and no counter.
    engine->Inventory->AddItem(coins, true, "mcAna");
    EXPECT_EQ(w.Boxes(), "MONEDAS");
}

// What does not fit into the boxes lies on further pages, and can be used from there.
TEST(Inventory, EverythingIsWithinReach) {
    Bar w;
    objItem* door = w.Thing("mcPuerta", 100, 400);
    std::vector<objItem*> things;
    // The newest thing lies in the first box, so the first ones made end up on the second page.
    for (int i = 0; i < 33; i++) things.push_back(w.Carried("mcCosa" + std::to_string(i)));
    objItem* oldest = things.front();
    AddMarkFlow(door, oldest->ID, "ABRE");
    // The oldest thing knows what to do with the newest, but they lie on different pages, so the
    // selection has to outlast the turn of the page.
    AddMarkFlow(oldest, things.back()->ID, "ATA", "START_INV");
    w.StartCarrying();
    auto press = [&](const char* arrow) {
        stage::Point middle = w.Root(arrow)->StageBounds().Centre();
        w.Press(middle.X, middle.Y);
    };

    EXPECT_EQ(engine->Inventory->FindBoxOfItem(oldest), -1);
    EXPECT_FALSE(w.Root("mcInvPrev")->Visible);
    w.PressBox(things.back());
    press("mcInvNext");
    EXPECT_EQ(engine->Inventory->ItemDragged, things.back()) << "still selected";
    EXPECT_FALSE(w.Root("mcInvNext")->Visible);
    w.PressBox(oldest);
    EXPECT_TRUE(HasAction("ATA"));
    w.RunUntilIdle();
    w.PressBox(oldest);
    w.Press(door);
    EXPECT_TRUE(HasAction("ABRE"));
    w.RunUntilIdle();
    press("mcInvPrev");
    EXPECT_EQ(engine->Inventory->FindBoxOfItem(things.back()), 0);

    // The last page goes away with its last thing.
    press("mcInvNext");
    // These seven are the oldest: 33 - 7 leaves 26 things, which fit on the page before.
    for (int i = 0; i < 7; i++) engine->Inventory->DropItem(things[i]);
    EXPECT_EQ(engine->Inventory->nBoxesVisible, 26);
}

// One press on a box selects; what the next one does depends on what lies there. Where the thing is
// of no use, its box says so.
TEST(Inventory, TheSecondPress) {
    enum Place {
        kDoor,
        kBesideDoor,
        kNearDoor,
        kNearWindow,
        kWall,
        kRope,
        kOil,
        kStone,
        kOwnBox,
        kFloor
    };
    // Before runs between the two presses. Action is everything the flows have added, Selected is
    // the thing still selected afterwards, and IsRefused tells whether mcMsgInvBorde shows.
    struct Case {
        const char* Name;
        Place Second;
        void (*Before)();
        const char* Action;
        const char* Selected;
        bool IsRefused = false;
    };
    auto nothing = [] {};
    // With the rope both things have a flow for the other, and that of the thing pressed wins:
    // ATA, not DESATA. With the oil the key alone has one, so the key's flow runs. Where the other
    // thing may not be taken, the press ends the old selection without a new one and without a
    // refusal.
    for (const Case& c : {
             Case{"uses it on a thing of the room", kDoor, nothing, "ABRE_PUERTA", ""},
             Case{"near is near enough", kBesideDoor, nothing, "ABRE_PUERTA", ""},
             Case{"the nearer of two", kNearDoor, nothing, "ABRE_PUERTA", ""},
             Case{"the other one", kNearWindow, nothing, "ABRE_VENTANA", ""},
             Case{"it only turns out to be of no use", kWall, nothing, "", "", true},
             Case{"uses it on a carried thing", kRope, nothing, "ATA", ""},
             Case{"only the selected thing knows both", kOil, nothing, "ENGRASA", ""},
             Case{"selects another one", kStone, nothing, "", "PIEDRA"},
             Case{"its own box drops it", kOwnBox, nothing, "", ""},
             Case{"the floor drops it", kFloor, nothing, "", "", true},
             Case{"the room is locked", kDoor, [] { engine->Input->Locks.SceneDragBlocked = true; },
                  "", "", true},
             Case{"but for the door", kDoor,
                  [] {
                      engine->Input->Locks.SceneDragBlocked = true;
                      engine->Input->Locks.EnabledSceneDragItems = "VENTANA;PUERTA";
                  },
                  "ABRE_PUERTA", ""},
             Case{"the door is disabled", kDoor,
                  [] { engine->Input->Locks.DisabledSceneDragItems = "PUERTA"; }, "", "", true},
             Case{"carried things are locked", kRope,
                  [] { engine->Input->Locks.InventoryDragBlocked = true; }, "", "", true},
             Case{"the other one may not be taken", kStone,
                  [] { engine->Input->Locks.NotDraggableItems = "PIEDRA"; }, "", ""},
         }) {
        Bar w;
        objItem* door = w.Thing("mcPuerta", 100, 400);
        // Door and window stand 30 apart with the middle at 115, so a press at 112 belongs to the
        // door and one at 116 to the window.
        objItem* window = w.Thing("mcVentana", 130, 400);
        objItem* wall = w.Thing("mcMuro", 300, 400);
        objItem* rope = w.Carried("mcCuerda");
        objItem* oil = w.Carried("mcAceite");
        objItem* stone = w.Carried("mcPiedra");
        objItem* key = w.Carried("mcLlave");
        AddMarkFlow(door, "LLAVE", "ABRE_PUERTA");
        AddMarkFlow(door, "MOUSE", "MIRA_PUERTA");
        AddMarkFlow(window, "LLAVE", "ABRE_VENTANA");
        objFriend* scratch = wall->AddFriend("LLAVE");
        // The wall does have a flow for the key, but its one branch leads to NADA, which is no
        // task. The use is accepted at first, comes to nothing and so counts as refused.
        scratch->AddTask("DECIDE", "DECIDE", "", "", "START")->AddCondition("ELSE", "NADA");
        AddMarkFlow(rope, "LLAVE", "ATA", "START_INV");
        AddMarkFlow(key, "ACEITE", "ENGRASA", "START_INV");
        AddMarkFlow(key, "CUERDA", "DESATA", "START_INV");
        w.StartCarrying();
        w.PressBox(key);
        ASSERT_EQ(engine->Inventory->ItemDragged, key);
        EXPECT_TRUE(engine->Inventory->Boxes[0].Borde->Visible);
        // The locks come after the first press, so they bear on the second alone.
        c.Before();

        switch (c.Second) {
            case kDoor:
                w.Press(door);
                break;
            case kBesideDoor:
                w.Press(66, 400);
                break;
            case kNearDoor:
                w.Press(112, 400);
                break;
            case kNearWindow:
                w.Press(116, 400);
                break;
            case kWall:
                w.Press(wall);
                break;
            case kRope:
                w.PressBox(rope);
                break;
            case kOil:
                w.PressBox(oil);
                break;
            case kStone:
                w.PressBox(stone);
                break;
            case kOwnBox:
                w.PressBox(key);
                break;
            case kFloor:
                w.Press(600, 500);
                break;
        }
        EXPECT_EQ(w.Root("mcMsgInvBorde")->Visible, c.IsRefused) << c.Name;
        w.RunUntilIdle();
        std::string actions;
        // Joined together, a second action would show: ABRE_PUERTA alone means that MIRA_PUERTA,
        // from the door's MOUSE flow, stayed out.
        for (const std::string& action : engine->Facts->Actions) actions += action;
        EXPECT_EQ(actions, c.Action) << c.Name;
        const objItem* selected = engine->Inventory->ItemDragged;
        EXPECT_EQ(selected ? selected->ID : "", c.Selected) << c.Name;
        EXPECT_EQ(engine->curScene->Personaje->X, 400) << c.Name << ": nobody walks";
        if (c.Second == kOil) {
            // The key's flow ran, so the roles are exchanged: the oil counts as the thing dragged
            // and the key as its target, though the key was selected first.
            EXPECT_EQ(engine->Inventory->LastItemDragged, oil);
            EXPECT_EQ(engine->Inventory->LastItemTargeted, key);
        }
    }
}

TEST(Inventory, SelectingIsGuarded) {
    struct Case {
        const char* Name;
        void (*Before)(objItem* key);
        bool Selects;
    };
    // DraggableItems makes an exception to InventoryBlocked, while MouseBlocked on the thing and
    // MouseDisabled for the pointer stop the press by themselves.
    for (const Case& c :
         {Case{"free", [](objItem*) {}, true},
          Case{"locked", [](objItem*) { engine->Input->Locks.InventoryBlocked = true; }, false},
          Case{"locked but for the key",
               [](objItem*) {
                   engine->Input->Locks.InventoryBlocked = true;
                   engine->Input->Locks.DraggableItems = "LLAVE";
               },
               true},
          Case{"blocked itself", [](objItem* key) { key->MouseBlocked = true; }, false},
          Case{"no pointer at all", [](objItem*) { engine->Input->MouseDisabled = true; },
               false}}) {
        Bar w;
        objItem* key = w.Carried("mcLlave");
        w.StartCarrying();
        c.Before(key);
        w.PressBox(key);
        EXPECT_EQ(engine->Inventory->Dragging, c.Selects) << c.Name;
    }
}

TEST(Inventory, ABoxWithAFlowRunsItAndTheFlowMaySelect) {
    Bar w;
    objItem* key = w.Carried("mcLlave");
    objItem* rope = w.Carried("mcCuerda");
    // A flow for INVENTORY takes over the press on the box, and the selection then comes from its
    // START_DRAG task.
    objFriend* flow = key->AddFriend("INVENTORY");
    flow->AddTask("PALPA", "ACTION", "ADD", "PALPADA", "START_INV");
    // What is gained meanwhile moves the key into another box.
    w.Thing("mcPiedra", 500, 350);
    // The parents set the order PALPA, GANA, TOMA. The key lies in the second box behind the rope
    // and moves to the third when the stone is gained, so the selection must follow the thing and
    // not the box.
    flow->AddTask("GANA", "INVENTORY", "ITEM", "ADD", "PALPA")->ItemName = "PIEDRA";
    flow->AddTask("TOMA", "START_DRAG", "", "", "GANA");
    w.StartCarrying();
    w.PressBox(key);
    EXPECT_TRUE(HasAction("PALPADA"));
    w.RunUntilIdle();
    EXPECT_EQ(engine->Inventory->ItemDragged, key);

    // Also as the second press, with another thing selected.
    engine->Inventory->CancelDrag();
    // Taken away so that the mark found below comes from the second run.
    RemoveAction("PALPADA");
    w.PressBox(rope);
    w.PressBox(key);
    EXPECT_TRUE(HasAction("PALPADA"));
    w.RunUntilIdle();
    EXPECT_EQ(engine->Inventory->ItemDragged, key);
}

TEST(Inventory, APressInterruptsAWalkToTheFloor) {
    Bar w;
    objItem* key = w.Carried("mcLlave");
    objItem* floor = FindItem("TERRENOCUARTOA");
    for (objItem* item : engine->curScene->Items)
        if (item->Tipo == 'T') floor = item;
    floor->AddFriend("MOUSE")->AddTask("CAMINA", "WALK", "MOUSE", "", "START");
    w.StartCarrying();
    w.Press(100, 450);
    w.Run(5);
    // The walk must be under way, or the press would have nothing to interrupt.
    ASSERT_TRUE(engine->curFlowFriend);
    double x = engine->curScene->Personaje->X;
    EXPECT_LT(x, 400);
    w.PressBox(key);
    EXPECT_EQ(engine->Inventory->ItemDragged, key);
    w.Run(5);
    EXPECT_FALSE(engine->curFlowFriend);
    // Close to where the press came and far from the goal at 100: the walk was broken off, not
    // finished.
    EXPECT_NEAR(engine->curScene->Personaje->X, x, 8);
}

TEST(Inventory, ASelectionEndsWhenTheThingIsGone) {
    Bar w;
    objItem* key = w.Carried("mcLlave");
    objItem* rope = w.Carried("mcCuerda");
    w.StartCarrying();
    Inventario& inventory = *engine->Inventory;
    // The key lies in the second box, as the rope was gained last.
    w.PressBox(key);
    // The border goes along when the boxes change.
    inventory.DropItem(rope);
    EXPECT_TRUE(inventory.Boxes[0].Borde->Visible);
    EXPECT_FALSE(inventory.Boxes[1].Borde->Visible);
    inventory.DropItem(key);
    EXPECT_FALSE(inventory.Dragging);

    inventory.AddItem(key);
    w.PressBox(key);
    inventory.ShowInventory(false);
    EXPECT_FALSE(inventory.Dragging);
    EXPECT_FALSE(inventory.Boxes[0].mc->Visible);
}

TEST(Inventory, WithAMouseTheThingHangsOnThePointer) {
    Bar w;
    objItem* door = w.Thing("mcPuerta", 100, 400);
    objItem* key = w.Carried("mcLlave");
    AddMarkFlow(door, "LLAVE", "ABRE");
    engine->Input->TouchMode = false;
    w.StartCarrying();
    w.PressBox(key);
    // Moves the pointer and lets the world run a little, so that the clip can follow before its
    // centre is compared with the pointer.
    auto dragTo = [&](stage::Point at) {
        w.Stage.PointerMove(at);
        w.Run(2);
        stage::Point middle = key->InventoryDragMovie->StageBounds().Centre();
        EXPECT_NEAR(middle.X, at.X, 1);
        EXPECT_NEAR(middle.Y, at.Y, 1);
    };
    dragTo({600, 500});
    w.Press(600, 500);
    EXPECT_TRUE(w.Root("mcMsgInvBorde")->Visible) << "of no use there";
    // The press on the floor ended the selection, so the key has to be taken again.
    w.PressBox(key);
    dragTo({100, 400});
    EXPECT_TRUE(w.Root("mcPopUp")->Visible) << "tells what the key would do";
    w.Press(door);
    EXPECT_TRUE(HasAction("ABRE"));
}

TEST(Inventory, WrongUsesAreCountedAndAnswered) {
    Bar w;
    objItem* door = w.Thing("mcPuerta", 100, 400);
    objItem* key = w.Carried("mcLlave");
    // The door has no flow for the key, so NOFRIEND_HANDLE answers in its place.
    AddMarkFlow(door, "NOFRIEND_HANDLE", "NO_SIRVE");
    w.StartCarrying();
    engine->WrongUses->TrackWrongUses = true;
    for (int tries = 1; tries <= 2; tries++) {
        // The key is selected anew for the second try, and the count goes from 1 to 2.
        w.PressBox(key);
        w.Press(door);
        EXPECT_TRUE(HasAction("NO_SIRVE"));
        EXPECT_EQ(engine->WrongUses->WrongUseTracker.AttemptCount, tries);
        EXPECT_TRUE(w.RunUntilIdle());
    }
}

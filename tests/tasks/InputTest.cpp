/*
 * Covers tasks that change what the player may do, and the presses that follow from them: locks on
 * the pointer, carried things, a thing selected for use, and the menus of verbs and options. Lock
 * tests perform a task and read the locks back as a short text. Menu tests press a thing or start
 * a flow, let a few passes go by, press a clip in the menu and check which task it set off. One
 * test works out which way a character has to face.
 */
#include "engine/core/Input.h"
#include "engine/core/InputLocks.h"
#include "engine/items/Inventario.h"
#include "engine/tasks/TaskClips.h"
#include "tests/tasks/TaskTest.h"

namespace {

struct InputKinds : TaskTest {
    objItem* Box = w.Thing("mcCaja", 100, 450);

    // Taken from the bounds on the stage, because a press is given in stage coordinates and not in
    // those of the parent clip.
    stage::Point Middle(const std::string& path) { return w.Root(path)->StageBounds().Centre(); }
    void PressOn(const std::string& path) { w.Press(Middle(path).X, Middle(path).Y); }
};

// The locks that are on, and the items that may be selected all the same.
std::string Describe(const Engine& engine) {
    const InputLocks& locks = engine.Input->Locks;
    std::string text;
    if (locks.WalkBlocked) text += "walk ";
    if (locks.MenuSceneBlocked) text += "room ";
    if (locks.InventoryBlocked) text += "carried ";
    if (locks.SceneDragBlocked) text += "use ";
    if (locks.InventoryDragBlocked) text += "combine ";
    if (engine.Input->MouseDisabled) text += "captions ";
    // The two lists follow each other without a gap, so CAJA and LLAVE read as CAJALLAVE.
    return text + locks.EnabledMenuItems + locks.DraggableItems;
}

}  // namespace

TEST_F(InputKinds, LocksFollowTheTasks) {
    // The steps build on each other: the walk lock of the first is still there in the next three.
    // MENUSCENE and INVENTORY bring only their own list of exceptions, DISABLED takes over the
    // locks and lists of the task, and DISABLED_TOTAL locks everything without exceptions.
    struct {
        const char* SubKind;
        const char* Value;
        const char* Expected;
        bool OfCharacter = false;
    } steps[] = {
        {"WALK", "DISABLED", "walk "},
        {"MENUSCENE", "DISABLED", "walk room CAJA"},
        {"MENUSCENE", "ENABLED", "walk "},
        {"INVENTORY", "DISABLED", "walk carried LLAVE"},
        {"ALL", "DISABLED", "walk room carried captions "},
        {"ALL", "ENABLED", ""},
        {"DISABLED", "", "walk CAJALLAVE"},
        {"DISABLED_TOTAL", "", "walk room carried use combine "},
        {"ENABLED", "", ""},
        {"CHARACTER_DISABLED", "", "walk CAJALLAVE", true},
        {"CHARACTER_DISABLED_TOTAL", "", "walk room carried use combine ", true},
        {"CHARACTER_ENABLED", "", "", true},
    };
    for (const auto& step : steps) {
        objTask* task = Task("MOUSE_STATE", step.SubKind, step.Value);
        task->CharacterMovieName = "mcAna";
        // The tasks all carry the same lock and lists, so any difference in the result comes from
        // the sub kind and its value.
        task->Locks.WalkBlocked = true;
        task->Locks.EnabledMenuItems = "CAJA";
        task->Locks.DraggableItems = "LLAVE";
        Perform(task);
        EXPECT_EQ(Describe(w.Playing), step.Expected) << step.SubKind;
        EXPECT_EQ(w.Playing.Input->MouseStateCharacterMode, step.OfCharacter) << step.SubKind;
    }
}

TEST_F(InputKinds, LocksOfAnotherCharacterWaitForIt) {
    objItem* beto = w.Person("mcBeto", 600, 450);
    objTask* task = Task("MOUSE_STATE", "CHARACTER_DISABLED_TOTAL");
    task->CharacterMovieName = "mcBeto";
    Perform(task);
    // The locks belong to mcBeto, who is not being controlled yet. They take hold when he is
    // activated.
    EXPECT_FALSE(w.Playing.Input->Locks.WalkBlocked);
    Perform(Task("CHARACTER", "ACTIVATE", "mcBeto"));
    EXPECT_EQ(Room->CurCharacterItem, beto);
    EXPECT_TRUE(w.Playing.Input->Locks.WalkBlocked);
}

TEST_F(InputKinds, PiecesAreCounted) {
    Box->IsMultiple = true;
    SetVar("PIEZAS", 3);
    struct {
        // This member hides the type of the same name inside the struct, hence the colons in front
        // of the next one.
        const char* Value;
        ::Value Pieces;
        int Expected;
        bool Carried = true;
    } steps[] = {
        {"ADD", {}, 1},          {"ADD", 6, 7},         {"DROP", {}, 6},
        {"DROP", "<PIEZAS>", 3}, {"DROP", 8, 0, false}, {"ADD", 2, 2},
    };
    // The count carries over from step to step: 1, then 7, 6 and 3, where PIEZAS gives the 3
    // pieces dropped. No number means one piece. Dropping 8 of 3 stops at 0 and takes the box out
    // of the inventory; adding 2 brings it back.
    for (const auto& step : steps) {
        objTask* task = Task("INVENTORY", "ITEM", step.Value);
        task->ItemName = "CAJA";
        task->InvMultipleCount = step.Pieces;
        Perform(task);
        EXPECT_EQ(Box->InvMultipleCount, step.Expected) << step.Value;
        EXPECT_EQ(Box->InInventory, step.Carried) << step.Value;
    }
}

TEST_F(InputKinds, AThingSelectedByATaskIsUsedByTheNextPress) {
    objItem* key = w.Thing("mcLlave", 200, 450);
    // The flow on the box that bears the key's name is the one to run when the key is used on the
    // box.
    Box->AddFriend("LLAVE")->AddTask("ABRE", "ACTION", "ADD", "ABIERTA", "START");
    w.Start();
    w.Playing.Inventory->AddItem(key);
    objTask* takes = Task("START_DRAG", "ITEM");
    takes->ItemName = "LLAVE";
    Perform(takes);
    EXPECT_EQ(w.Playing.Inventory->ItemDragged, key);
    // The selection has to outlast a few passes until the player presses something.
    w.Run(3);
    w.Press(Box);
    EXPECT_TRUE(HasAction("ABIERTA"));
}

TEST_F(InputKinds, AVerbStartsItsTask) {
    objFriend* click = Box->AddFriend("MOUSE");
    objTask* menu = click->AddTask("MENU", "MENUSCENE", "", "", "START");
    // The menu task names the tasks its verbs start. These have no parent, so only a choice can
    // set them off.
    menu->LookTask = "MIRA";
    menu->GrabTask = "TOMA";
    click->AddTask("MIRA", "ACTION", "ADD", "MIRO", "");
    click->AddTask("TOMA", "ACTION", "ADD", "TOMO", "");

    w.Press(Box);
    w.Run(3);
    EXPECT_TRUE(w.Root("mcMenuScene")->Visible);
    // The flow stays current while the menu waits for a choice.
    EXPECT_EQ(w.Playing.curFlowFriend, click);
    PressOn("mcMenuScene.mcTouchHand");
    EXPECT_TRUE(HasAction("TOMO"));
    EXPECT_FALSE(HasAction("MIRO"));
    EXPECT_FALSE(w.Root("mcMenuScene")->Visible);
    EXPECT_EQ(Ana->mc->Data->Facing, "LEFT") << "Ana looks at the box";
    EXPECT_TRUE(w.RunUntilIdle(5));

    RemoveAction("TOMO");
    w.Press(Box);
    w.Run(3);
    // A press away from the menu closes it and lets the flow end without a verb. TOMO was removed
    // before, so it would show up here if the verb had run.
    w.Press(700, 100);
    EXPECT_FALSE(w.Root("mcMenuScene")->Visible);
    EXPECT_TRUE(w.RunUntilIdle(5));
    EXPECT_FALSE(HasAction("TOMO") || HasAction("MIRO"));
}

TEST_F(InputKinds, AnOptionStartsItsTask) {
    objTask* menu = Task("MENUINV", "");
    objFriend* flow = menu->OwnerFriend;
    menu->AddMenuItem("Mirar", "MIRA");
    menu->AddMenuItem("Romper", "ROMPE");
    flow->AddTask("ROMPE", "ACTION", "ADD", "ROMPIO", "");
    w.Start();
    InitTasks(flow);
    w.Run(2);
    // Options fill the clips in the order they were added; with two of them the third clip stays
    // hidden.
    EXPECT_TRUE(w.Root("mcMenuInv.mcOpcion2")->Visible);
    EXPECT_FALSE(w.Root("mcMenuInv.mcOpcion3")->Visible);
    PressOn("mcMenuInv.mcOpcion2");
    EXPECT_TRUE(HasAction("ROMPIO"));
    EXPECT_FALSE(w.Root("mcMenuInv")->Visible);
}

TEST_F(InputKinds, CharactersTurnTowardsTheirTarget) {
    // The target is 40 wide and high, around the middle of the stage.
    stage::Clip* target = w.Mark(Room->Movie, "mcMeta", {380, 280, 40, 40});
    // In these rows the longer way to the middle of the target, at 400, 300, decides. From 300,
    // 250 it is 100 across and 50 down, so RIGHT. From 360, 340 it is 40 both ways and up or down
    // wins, so BACK. FRONT is for a target further down the stage.
    struct {
        double X;
        double Y;
        const char* Expected;
    } cases[] = {
        {300, 300, "RIGHT"}, {500, 300, "LEFT"},  {400, 200, "FRONT"}, {400, 400, "BACK"},
        {400, 290, "FRONT"}, {400, 310, "BACK"},  {300, 250, "RIGHT"}, {360, 200, "FRONT"},
        {500, 250, "LEFT"},  {440, 200, "FRONT"}, {300, 350, "RIGHT"}, {360, 400, "BACK"},
        {500, 350, "LEFT"},  {440, 400, "BACK"},  {360, 340, "BACK"},
    };
    for (const auto& test : cases) {
        Ana->mc->X = test.X;
        Ana->mc->Y = test.Y;
        EXPECT_EQ(GetDirectionTo(Ana->mc, target), test.Expected) << test.X << ", " << test.Y;
    }
}

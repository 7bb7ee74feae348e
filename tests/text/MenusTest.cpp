/*
 * Opens the item menu and full screens in a small world and checks their size, their place and how
 * they close. The menus come up through real presses on a thing or an inventory box, and a choice
 * runs the task that the menu item names. The screens are performed and finished by hand, so that
 * the state of one task can be seen while the next takes over.
 */
#include <gtest/gtest.h>

#include "engine/items/Inventario.h"
#include "engine/tasks/Actions.h"
#include "tests/World.h"

namespace {

TEST(MenuInv, IsAsLargeAsItsTexts) {
    World w;
    w.Scene("CUARTO_A");
    w.Person("mcHeroe", 100, 450, true);
    objItem* hat = w.Thing("mcGorro", 400, 400);
    objFriend* flow = hat->AddFriend("MOUSE");
    objTask* ask = flow->AddTask("QUE_HACER", "MENUINV", "", "", "START");
    ask->AddMenuItem("Mirar", "MIRA");
    // The longer of the two texts, which the background has to be wide enough for.
    ask->AddMenuItem("Ponérmelo en la cabeza", "PONE");
    flow->AddTask("PONE", "ACTION", "ADD", "PUESTO", "");
    w.Press(hat);
    w.Run();

    stage::Clip* menu = w.Root("mcMenuInv");
    ASSERT_TRUE(menu->Visible);
    const stage::Clip* last = menu->Child("mcOpcion2");
    stage::Rect box = menu->Child("mcFondo")->OwnDrawing()->Bounds(false);
    EXPECT_GE(box.Width, last->Child("txtOpcion")->TextSize().Width);
    // The background may end from 0 to 6 units below the last option in use.
    EXPECT_NEAR(box.Bottom(), last->Bounds(menu).Bottom() + 3, 3);
    // Places without an item are hidden and do not add to the height.
    EXPECT_FALSE(menu->Child("mcOpcion3")->Visible);

    stage::Point option = last->StageBounds().Centre();
    w.Press(option.X, option.Y);
    w.Run(2);
    EXPECT_TRUE(HasAction("PUESTO"));
    EXPECT_FALSE(menu->Visible);
}

// So that no box lies below it, and a press on the next one is a press beside the menu.
TEST(MenuInv, OpensAboveTheBar) {
    World w;
    w.Scene("CUARTO_A");
    w.Person("mcHeroe", 100, 450, true);
    objItem* book = w.Thing("mcLibro", 400, 400);
    book->AddFriend("INVENTORY")
        ->AddTask("QUE_HACER", "MENUINV", "", "", "START_INV")
        ->AddMenuItem("Mirar", "GRAB_ITEM");
    w.Start();
    w.Playing.Inventory->AddItem(book);
    auto pressBox = [&w](int box) {
        // Boxes count from 0. The point is read anew for each press.
        stage::Point at = w.Playing.Inventory->Boxes[box].mc->StageBounds().Centre();
        w.Press(at.X, at.Y);
        w.Run();
    };
    pressBox(0);
    stage::Clip* menu = w.Root("mcMenuInv");
    ASSERT_TRUE(menu->Visible);
    // Y grows downwards, so the menu's lower edge must not be greater than the bar's upper one.
    EXPECT_LE(menu->Child("mcFondo")->StageBounds().Bottom(),
              w.Root("mcFondoInventario")->StageBounds().Y);
    // The second box is empty; pressing it only has to close the menu.
    pressBox(1);
    EXPECT_FALSE(menu->Visible);
}

TEST(Screens, ReplaceEachOther) {
    World w;
    w.Scene("CUARTO_A");
    w.Person("mcHeroe", 100, 450, true);
    objFriend* flow = w.RoomFlow("PANTALLAS");
    // The tasks get no predecessor, as the test performs them itself in the order it needs.
    auto screen = [&](const std::string& name, const std::string& clip) {
        objTask* task = flow->AddTask(name, "SCREEN", "", "", "");
        task->MovieName = clip;
        return task;
    };
    objTask* first = screen("UNA", "mcScreen");
    objTask* second = screen("OTRA", "mcExit");
    objTask* missing = screen("NINGUNA", "mcNoExiste");
    w.Start();

    // A dash, so that a call with an empty label can be told from no call.
    std::string shownAt = "-";
    // The lambda writes to the local variable by reference, so it must not be called after the
    // test has returned.
    w.Root("mcScreen")->Data->Init = [&](const std::string& label) { shownAt = label; };
    first->Perform();
    EXPECT_EQ(shownAt, "");
    EXPECT_TRUE(w.Root("mcFondo")->Visible);
    second->Perform();
    // Opening the second screen finishes the task of the first, while the background they share
    // stays.
    EXPECT_EQ(first->State, kTaskFinished);
    EXPECT_FALSE(w.Root("mcScreen")->Visible);
    EXPECT_TRUE(w.Root("mcFondo")->Visible);
    // Now no screen is left that needs the background, so it goes too.
    second->Finish();
    EXPECT_FALSE(w.Root("mcExit")->Visible);
    EXPECT_FALSE(w.Root("mcFondo")->Visible);

    missing->Perform();
    // With no clip to show, the task reports one error and finishes, so a flow is not left waiting
    // for a screen that nobody can close.
    EXPECT_EQ(missing->State, kTaskFinished);
    EXPECT_EQ(w.Errors.size(), 1u);
    w.Errors.clear();
}

}  // namespace

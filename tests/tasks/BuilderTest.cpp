/*
 * Builds flows task by task and checks what the engine makes of them. Two tests look at the built
 * objects directly: the kind names a task ends up with, and the text it gives in a language. The
 * third lets the world tick over a badly built flow and expects loading to stay unfinished, with
 * an error that says why. A scene is made before its room flow is asked for, and tasks hang on
 * that flow.
 */
#include <gtest/gtest.h>

#include "engine/run/Loader.h"
#include "tests/World.h"

// The left pair is what a script writes, the right pair what the task must carry. An empty sub
// kind may be filled in, as SCENE becomes SCENE with CHANGE, and a sub kind may move up, as DIALOG
// with TALK becomes TALK alone.
TEST(Builder, KindsHaveOtherNames) {
    const struct {
        const char* Kind;
        const char* SubKind;
        const char* RealKind;
        const char* RealSubKind;
    } cases[] = {
        {"INV", "SLOTS_VISIBLE", "INVENTORY", "VISIBLE"},
        {"INV", "ITEM", "INVENTORY", "ITEM"},
        {"INVMENU", "", "MENUINV", ""},
        {"MOVIE_ITEM", "VISIBLE", "ITEM", "VISIBLE"},
        {"ITEM_MOVIE", "VISIBLE", "ITEM", "VISIBLE"},
        {"SCENE", "", "SCENE", "CHANGE"},
        {"SCENE", "CHANGE_PREVIOUS", "SCENE", "CHANGE_PREVIOUS"},
        {"CHANGE_SCENE_SOUND", "", "SCENE", "CHANGE_MUSIC"},
        {"RESUME_SCENE_SOUND", "", "SCENE", "RESUME_MUSIC"},
        {"DIALOG", "TALK", "TALK", ""},
        {"ORIENTA", "", "ORIENTATION", ""},
        {"CHANGE_SCENE", "", "FINISH_GAME", ""},
    };
    World w;
    w.Scene("CUARTO_A");
    objFriend* flow = w.RoomFlow("FLUJO");
    for (const auto& test : cases) {
        // The tasks share the name T, so the checks go through the returned pointer and not
        // through a search by name.
        const objTask* task = flow->AddTask("T", test.Kind, test.SubKind, "", "");
        EXPECT_EQ(task->Kind, test.RealKind) << test.Kind << " " << test.SubKind;
        EXPECT_EQ(task->SubKind, test.RealSubKind) << test.Kind << " " << test.SubKind;
        EXPECT_NE(task->KindRow, nullptr) << test.Kind;
    }
}

TEST(Builder, TextsFollowTheLanguage) {
    World w;
    w.Scene("CUARTO_A");
    objFriend* flow = w.RoomFlow("FLUJO");
    objTask* panel = flow->AddTask("HABLA", "PANEL", 0, "es", "START");
    objMenuItem* option = flow->AddTask("ELIGE", "MENUINV", "", "", "")->AddMenuItem("es", "HABLA");
    for (const char* text : {"en", "pt", "fr", "de", "it", "ru"}) {
        panel->AddMessage(text);
        option->AddMessage(text);
    }
    EXPECT_EQ(flow->UseCaption(), std::nullopt);
    flow->AddMessage("caption", "over the box");

    const char* expected[] = {"es", "en", "pt", "fr", "de", "it", "ru", "es", "es"};
    // Languages count from 1. The text given at creation is number 1 and added messages follow in
    // order, so 3 gives "pt"; 8 and 9 have no text and fall back to "es".
    for (int language = 1; language <= 9; language++) {
        w.Playing.LanguageNumber = language;
        EXPECT_EQ(panel->Text(), expected[language - 1]);
        EXPECT_EQ(option->Text(), expected[language - 1]);
    }
    w.Playing.LanguageNumber = 2;
    EXPECT_EQ(flow->UseCaption(), "caption");
    EXPECT_EQ(flow->UseCaption2(), "over the box");
}

// Mistakes in a room script that must not get into play.
TEST(Builder, WrongFlowsStopTheGameFromLoading) {
    const struct {
        const char* What;
        void (*Build)(objFriend&);
        const char* Message;
    } cases[] = {
        {"a second entry",
         [](objFriend& flow) {
             flow.AddTask("A", "DUMMY", "", "", "START");
             flow.AddTask("B", "DUMMY", "", "", "START");
         },
         "tiene mas de una tarea START"},
        {"a decision as a parent",
         [](objFriend& flow) {
             // A reaches B through its ELSE branch, so B must not name A as its parent as well.
             flow.AddTask("A", "DECIDE", "", "", "START")->AddCondition("ELSE", "B");
             flow.AddTask("B", "DUMMY", "", "", "A");
         },
         "no puede ser padre"},
        {"a menu as a parent",
         [](objFriend& flow) {
             flow.AddTask("A", "MENUINV", "", "", "START")->AddMenuItem("Si", "B");
             flow.AddTask("B", "DUMMY", "", "", "A");
         },
         "no puede ser padre"},
    };
    for (const auto& test : cases) {
        // A new world for each case keeps the errors and the loading state of the last one out.
        World w;
        w.Scene("CUARTO_A");
        w.Person("mcAna", 400, 450, true);
        test.Build(*w.RoomFlow("FLUJO"));
        for (int i = 0; i < 200; i++) w.Tick();
        EXPECT_FALSE(w.Playing.Loading->LoadingDone) << test.What;
        // An assertion, because the next line reads the first error.
        ASSERT_FALSE(w.Errors.empty()) << test.What;
        EXPECT_NE(w.Errors[0].find(test.Message), std::string::npos) << w.Errors[0];
        w.Errors.clear();
    }
}

/*
 * Fills small worlds and checks what is taken in, what is refused and what is found again by name,
 * for scenes, items, characters and minigames. Where items are looked up, the World is filled
 * first and then started, as their names are resolved from then on. A refusal shows as a null or
 * an unchanged count together with a log line; graver mistakes add to Errors, which the test
 * clears once it has counted them.
 */
#include "engine/world/Registry.h"

#include <gtest/gtest.h>

#include "tests/World.h"

TEST(Registry, NamesOfClipsAndScripts) {
    EXPECT_EQ(SceneMovieName("CUARTO_PREVIO_JABALI"), "mcCuartoPrevioJabali");
}

// A scene without a clip or with a taken name is refused with a log line, while the current scene
// and the count stay as they were. In the last case, with the clip animated as Otro, the game ends
// as well.
TEST(Registry, RefusesScenes) {
    World w;
    objScene* first = w.Scene("CUARTO_A");
    objScene* second = w.Scene("CUARTO_B");
    stage::Clip* clip = w.Mark(w.Playing.Root, "mcCuartoC", {});

    EXPECT_EQ(AddScene("CUARTO_C", nullptr, ""), nullptr);
    EXPECT_TRUE(w.HasLogged("no se encontro el movie :mcCuartoC para  LA ESCENA :CUARTO_C"));
    EXPECT_EQ(AddScene("CUARTO_A", clip, ""), nullptr);
    EXPECT_TRUE(w.HasLogged("La escena: CUARTO_A ya existe"));
    EXPECT_EQ(w.Playing.curScene, second);
    EXPECT_EQ(w.Playing.Scenes.Count(), 2);
    EXPECT_FALSE(w.Playing.GameOver);

    w.Animate(clip, "Otro", 1);
    EXPECT_EQ(AddScene("CUARTO_C", clip, ""), nullptr);
    EXPECT_TRUE(w.Playing.GameOver);
    EXPECT_EQ(w.Errors.size(), 1u);
    w.Errors.clear();

    // The one item that stands for any belongs to the first room.
    EXPECT_EQ(w.Playing.Items.At(1)->ID, "ANY");
    EXPECT_EQ(w.Playing.Items.At(1)->Scene, first);
}

TEST(Registry, RefusesAClipOrNameThatTheRoomHolds) {
    World w;
    w.Scene("CUARTO_A");
    objItem* box = w.Thing("mcCaja", 100, 400);
    int count = w.Playing.Items.Count();

    // The script can go on with what it gets.
    objItem* again = AddItem("mcCaja", "OTRA", 'W');
    ASSERT_NE(again, nullptr);
    again->AddFriend("MOUSE");
    // Here the clip is new and the name is taken: names are stored in capitals, so caja meets the
    // CAJA of the first box.
    w.Thing("mcOtra", 200, 400, "caja");
    EXPECT_EQ(w.Playing.Items.Count(), count);
    EXPECT_TRUE(w.HasLogged("!!! WARNING !!!!  El item : (mcCaja,OTRA) ya se agregó a la escena"));

    // Without a clip nothing is refused.
    AddItem({}, "CAJA", 'D');
    EXPECT_EQ(w.Playing.Items.Count(), count + 1);
    w.Start();
    // The second CAJA, the one without a clip, is counted, but the name still leads to the first.
    EXPECT_EQ(FindItem("CAJA"), box);
    EXPECT_EQ(FindItem("OTRA"), nullptr);
}

TEST(Registry, FindsItems) {
    World w;
    w.Scene("CUARTO_A");
    objItem* ana = w.Person("mcAna", 400, 450, true);
    objItem* box = w.Thing("mcCaja", 100, 400, "caja");
    objItem* absent = AddItem("mcNada", "NADA", 'W');
    w.Scene("CUARTO_B");
    // The same name in another room. The world starts in the first room, so CAJA must lead to the
    // box there and not to this one.
    w.Thing("mcCaja", 100, 400, "CAJA");
    objFriend* flow = box->AddFriend("MOUSE");
    objTask* task = flow->AddTask("T", "DUMMY", "", "", "START");
    flow->TargetItem = box;

    EXPECT_EQ(FindItem("CAJA"), nullptr);
    w.Start();
    // The item is kept in spite of the error, and NADA finds it below.
    EXPECT_EQ(w.Errors.size(), 1u) << "A thing without its clip is an author's mistake";
    w.Errors.clear();

    struct Case {
        const char* Name;
        const objTask* Task;
        objItem* Found;
    };
    flow->DragItem = nullptr;
    // Names are compared as given with the stored capitals, so caja finds nothing. TARGET goes
    // through the task to the TargetItem of its flow and gives null without a task;
    // CURRENT_CHARACTER needs none.
    for (const Case& c : std::vector<Case>{{"CAJA", nullptr, box},
                                           {"caja", nullptr, nullptr},
                                           {"NADA", nullptr, absent},
                                           {"SCENE_START", nullptr, nullptr},
                                           {"CURRENT_CHARACTER", nullptr, ana},
                                           {"CURCHAR", task, ana},
                                           {"TARGET", task, box},
                                           {"TARGET", nullptr, nullptr},
                                           {"DRAGGED_ITEM", task, nullptr}})
        EXPECT_EQ(FindItem(c.Name, c.Task), c.Found) << c.Name;
}

// Both rooms hold a clip of mcAna, but there is one record behind them. It says in which room she
// is, and after the start the copy in the other room is hidden.
TEST(Registry, CopiesOfACharacterShareItsRecord) {
    World w;
    w.Scene("CUARTO_A");
    objItem* here = w.Person("mcAna", 400, 450);
    w.Scene("CUARTO_B");
    objItem* there = w.Person("mcAna", 100, 450);
    EXPECT_EQ(here->MovieCharacter, there->MovieCharacter);
    w.Start();
    EXPECT_EQ(GetCharacterScene("mcAna"), FindScene("CUARTO_A"));
    EXPECT_TRUE(here->mc->Visible);
    EXPECT_FALSE(there->mc->Visible);
}

TEST(Registry, PartsFollowTheDrawing) {
    World w;
    w.Scene("CUARTO_A");
    stage::Clip* source = w.Mark(w.Playing.Root, "mcGraph", {});
    stage::Clip* part = w.Mark(w.Playing.Root, "mcFront", {});
    stage::Clip* still = w.Mark(w.Playing.Root, "mcBase", {});
    w.Animate(source, "A", 5);
    w.Animate(part, "A", 2);
    // The part keeps step with its source up to frame 3 and stays there when the source goes on to
    // 4. A clip without the animation does not move at all.
    for (auto [frame, follows] : {std::pair{2, 2}, {3, 3}, {4, 3}}) {
        source->GotoAndStop(frame);
        SyncFrame(part, source);
        SyncFrame(still, source);
        EXPECT_EQ(part->Frame(), follows);
        EXPECT_EQ(still->Frame(), 1);
    }
}

TEST(Registry, Minigames) {
    World w;
    stage::Clip* clip = w.Mark(w.Playing.Root, "mcJuego", {});
    std::string calls;
    // Writes down the operations in the order in which they are called.
    for (std::string name : {"Pause", "Process", "Restart"})
        clip->Data->Operations[name] = [&calls, name](const std::string&) { calls += name + " "; };
    objMinigame* game = AddMinigame("JUEGO", clip);
    ProcessMinigames();
    game->State = objMinigame::RUNNING;
    ProcessMinigames();
    PauseMinigames();
    ProcessMinigames();
    // The game itself says when it goes on.
    RestartMinigames();
    EXPECT_EQ(game->State, objMinigame::PAUSED);
    ResetMinigames();
    EXPECT_EQ(game->State, objMinigame::STOPPED);
    // Of three calls of ProcessMinigames one reaches the game: before it the game does not run
    // yet, and after it the game is paused. ResetMinigames changes the state without calling an
    // operation.
    EXPECT_EQ(calls, "Process Pause Restart ");
}

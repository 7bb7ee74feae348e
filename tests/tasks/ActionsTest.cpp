/*
 * Checks the small language in which tasks name things: variables inside texts, paths to clips,
 * and conditions on the actions done so far. VarWorld supplies a room with a box, a value and an
 * operation, and variables that refer to each other. The functions under test work on the current
 * game, so each test builds its world first.
 */
#include "engine/tasks/Actions.h"

#include <gtest/gtest.h>

#include "engine/items/Inventario.h"
#include "tests/World.h"

namespace {

// A room with a clip "mcCaja.mcGraph" and a code on its clip.
struct VarWorld : World {
    VarWorld() {
        objScene* scene = Scene("CUARTO_A");
        Box = Thing("mcCaja", 100, 400);
        // Values can only be read and Operations only be called; ClipPaths tries both names with
        // CallOperation to tell them apart.
        scene->Movie->Data->Values["Clave"] = [] { return Value(4711); };
        scene->Movie->Data->Operations["Abre"] = [this](const std::string&) { Opened++; };
        SetVar("Q", "RS");
        SetVar("PRS", "nested");
        SetVar("N", 5);
        SetVar("CLIP", "Main.Root.mcCuartoA.mcCaja");
    }
    objItem* Box;
    int Opened = 0;
};

}  // namespace

TEST(Actions, ResolveVars) {
    VarWorld w;
    Value box = w.Box->mc;
    struct Case {
        Value Given;
        Value Meant;
    };
    // Brackets are resolved from the inside: in <P<Q>> the inner part gives RS, and <PRS> then
    // gives nested. A variable's number comes out as text, while a plain 7 stays a number. An
    // unknown name alone gives nothing, but within other text it leaves the word undefined.
    for (const Case& c : std::vector<Case>{
             {"plain", "plain"},
             {7, 7},
             {"<N>", "5"},
             {"F<N>", "F5"},
             {"<N><N>", "55"},
             {"<P<Q>>", "nested"},
             {"*N", "5"},
             {"<MISSING>", {}},
             {"*MISSING", {}},
             {"a<MISSING>b", "aundefinedb"},
             {"a<b", "a<b"},
             {"a>b<N>", "a>b5"},
             {"<N>><", "5><"},
             {"<CLIP>", box},
             {"*CLIP", box},
             {"Main.Root.mcCuartoA.mcCaja", box},
             {"Main.Root.mcCuartoA.Clave", 4711},
             {"Main.Root.mcCuartoA.Other", {}},
         })
        EXPECT_EQ(ResolveVars(c.Given), c.Meant) << c.Given.ToText();
}

TEST(Actions, ClipPaths) {
    VarWorld w;
    stage::Clip* root = w.Playing.Root;
    stage::Clip* room = w.Playing.curScene->Movie;
    stage::Clip* box = w.Box->mc;
    struct Case {
        stage::Clip* Base;
        const char* Path;
        stage::Clip* End;
    };
    // A path from Main.Root or _root ignores where the base lies. The detour over the current room
    // is open only to paths with a slash, so a bare mcCaja is not found from the root.
    for (const Case& c : std::vector<Case>{
             {root, "Main.Root", root},
             {root, "_root/mcCuartoA/mcCaja", box},
             {box, "Main.Root.mcCuartoA", room},
             {room, "mcCaja/mcGraph", box->Child("mcGraph")},
             // A path that begins elsewhere is found from the current room.
             {root, "mcCaja/mcGraph", box->Child("mcGraph")},
             {root, "mcCaja", nullptr},
             {room, "mcNada/mcGraph", nullptr},
             // Dots are part of the names where there are slashes.
             {root, "mcCuartoA/mcCaja.mcGraph", nullptr},
             {nullptr, "mcCaja", nullptr},
             {root, "", nullptr},
         })
        EXPECT_EQ(eval(c.Base, c.Path).ToClip(), c.End) << c.Path;
    EXPECT_EQ(eval(root, box).ToClip(), box);

    EXPECT_TRUE(CallOperation(root, "Main.Root.mcCuartoA.Abre"));
    EXPECT_FALSE(CallOperation(root, "Main.Root.mcCuartoA.Clave"));
    EXPECT_EQ(w.Opened, 1);
}

TEST(Actions, Conditions) {
    World w;
    w.Scene("CUARTO_A");
    AddAction("A");
    AddAction("B");
    AddAction("lower");
    AddAction("A");
    AddAction("");
    // Actions keep their order and spelling; a second A and an empty name add nothing.
    EXPECT_EQ(w.Playing.Facts->Actions, (std::vector<std::string>{"A", "B", "lower"}));
    // The names asked for are put in capitals first, so a finds A, but lower misses the action
    // stored in small letters. An empty condition holds, yet the empty part after "A;" asks for an
    // action that cannot exist.
    for (auto [text, holds] : {std::pair{"", true},
                               {"A", true},
                               {"a", true},
                               {"lower", false},
                               {"HAVE@A;HAVE@B", true},
                               {"A;C", false},
                               {"DONTHAVE@C;A", true},
                               {"DONTHAVE@A", false},
                               {"have@C", true},
                               {"A;", false}})
        EXPECT_EQ(CheckCondition(text), holds) << text;
    RemoveAction("B");
    RemoveAction("B");
    EXPECT_EQ(w.Playing.Facts->Actions, (std::vector<std::string>{"A", "lower"}));
    EXPECT_FALSE(HasAction(""));
}

TEST(Actions, Variables) {
    VarWorld w;
    // The name is resolved as well: <Q> is RS, so that variable is set, and true is read back as
    // text.
    SetVar("<Q>", true);
    EXPECT_EQ(GetVar("RS"), "true");
    EXPECT_EQ(GetVar("DRAGGED_ITEM"), "");
    // The quiet lookup has to come first, since a logged line would stay and spoil the check
    // below.
    EXPECT_TRUE(GetVar("NONE", nullptr, false).IsNothing());
    EXPECT_FALSE(w.HasLogged("La variable dinamica: NONE no existe"));
    GetVar("NONE");
    EXPECT_TRUE(w.HasLogged("La variable dinamica: NONE no existe"));

    objFriend* flow = w.Box->AddFriend("MOUSE");
    objTask* task = flow->AddTask("T", "DUMMY", "", "", "START");
    flow->TargetItem = w.Box;
    w.Playing.Inventory->LastItemDragged = w.Playing.Items.At(1);
    EXPECT_EQ(GetVar("TARGET", task), "CAJA");
    // With nothing in the flow's DragItem the last dragged item is named, here the one called ANY.
    // Once DragItem is set, it goes first.
    EXPECT_EQ(GetVar("DRAGGED_ITEM", task), "ANY");
    flow->DragItem = w.Box;
    EXPECT_EQ(GetVar("DRAGGED_ITEM", task), "CAJA");
}

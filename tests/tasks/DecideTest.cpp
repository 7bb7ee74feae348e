/*
 * Tries the conditions of a DECIDE task one at a time and checks which branch the decision takes.
 * The fixture sets up a room with a character, two things and a flow; a test brings the world into
 * a known state and hands condition texts to a helper, which reads the answer back from a
 * variable. The tests cover operators that hold or fail, comparisons of variables, names that do
 * not exist, and a decision left without a branch.
 */
#include <gtest/gtest.h>

#include "engine/core/Input.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/kinds/Event.h"
#include "tests/World.h"

namespace {

// The members are built in the order they stand, so the world has to come first and the room
// before the people, things and flow put into it.
struct Decide : testing::Test {
    World w;
    objScene* Room = w.Scene("CUARTO_A");
    objItem* Ana = w.Person("mcAna", 400, 450, true);
    objItem* Key = w.Thing("mcLlave", 100, 450);
    objItem* Door = w.Thing("mcPuerta", 200, 450);
    objFriend* Flow = w.RoomFlow("FLUJO");
    int Decisions = 0;

    // Turns the branch taken into a bool. The first call makes SI0, NO0 and DECIDE0: the condition
    // leads to SI0, which sets RAMA to "si", and ELSE leads to NO0, which sets "no". Neither has a
    // parent, so only the decision starts them, and it must do so before Perform returns.
    bool Holds(const std::string& condition) {
        // The tasks of earlier calls stay in the flow, so the counter keeps the names apart.
        std::string name = std::to_string(Decisions++);
        Flow->AddTask("SI" + name, "VAR", "SET", "RAMA", "")->Value = "si";
        Flow->AddTask("NO" + name, "VAR", "SET", "RAMA", "")->Value = "no";
        objTask* decide = Flow->AddTask("DECIDE" + name, "DECIDE", "", "", "");
        decide->AddCondition(condition, "SI" + name);
        decide->AddCondition("ELSE", "NO" + name);
        decide->Perform();
        EXPECT_EQ(decide->State, 3);
        return GetVar("RAMA") == Value("si");
    }
};

}  // namespace

TEST_F(Decide, OperatorsHoldOrFail) {
    // Marks are x, y, width and height. Ana stands at 400, 450: inside the first, which spans 350
    // to 450 and 400 to 500, and outside the second.
    w.Mark(Room->Movie, "mcZonaCerca", {350, 400, 100, 100});
    w.Mark(Room->Movie, "mcZonaLejos", {0, 0, 50, 50});
    w.Scene("CUARTO_B");
    w.Start();
    AddAction("ABIERTA");
    SetVar("LUGAR", "CUARTO_A");
    SetVar("COLOR", "azul");
    Flow->TargetItem = Door;
    Flow->DragItem = Key;
    Key->Frozen = true;
    Door->mc->ScaleX = -1;

    // Parts joined by a semicolon must hold together, and a part without an operator, as CERRADA,
    // does not spoil the list. A name in angle brackets is replaced by the variable's value, and
    // case does not count. An unknown character fails even the NOTIN test.
    const struct {
        const char* Condition;
        bool Holds;
    } cases[] = {
        {"", true},
        {"HAVE@ABIERTA", true},
        {"HAVE@abierta", true},
        {"HAVE@CERRADA", false},
        {"DONTHAVE@ABIERTA", false},
        {"DONTHAVE@CERRADA", true},
        {"HAVE@ABIERTA;DONTHAVE@ABIERTA", false},
        {"HAVE@ABIERTA;CERRADA", true},
        {"IN_SCENE@CUARTO_A", true},
        {"IN_SCENE@<LUGAR>", true},
        {"IN_SCENE@CUARTO_B", false},
        {"DYNVAR_IS@lugar=cuarto_a", true},
        {"DYNVAR_IS@color=<color>", true},
        {"DYNVAR_IS@LUGAR=CUARTO_B", false},
        {"DYNVAR_ISNOT@LUGAR=CUARTO_A", false},
        {"DYNVAR_ISNOT@LUGAR=CUARTO_B", true},
        {"NOT_IN_SCENE@CUARTO_A", false},
        {"NOT_IN_SCENE@CUARTO_B", true},
        {"CURCHAR_IS@mcAna", true},
        {"CURCHAR_IS@mcEva", false},
        {"CURCHAR_ISNOT@mcAna", false},
        {"CURCHAR_ISNOT@mcEva", true},
        {"CHARACTER_IN_CURSCENE@mcAna", true},
        {"CHARACTER_NOTIN_CURSCENE@mcAna", false},
        {"CHARACTER_NOTIN_CURSCENE@mcNadie", false},
        {"TARGET_ITEM@PUERTA", true},
        {"TARGET_ITEM@LLAVE", false},
        {"DRAGGED_ITEM@LLAVE", true},
        {"DRAGGED_ITEM@PUERTA", false},
        {"IS_FROZEN@LLAVE", true},
        {"IS_FROZEN@PUERTA", false},
        {"ORIENTATION_DESIGN@LLAVE", true},
        {"ORIENTATION_DESIGN@PUERTA", false},
        {"NOT_ORIENTATION_DESIGN@PUERTA", true},
        {"HIT_CHAR@mcZonaCerca", true},
        {"HIT_CHAR@mcZonaLejos", false},
        {"DONTHIT_CHAR@mcZonaLejos", true},
        {"TIMER_RUNNING", false},
        {"FREE_FLOW_RUNNING", false},
        {"MOUSE_IS_BLOCKED", false},
        {"HAVE_MOBILE_DEVICE", false},
        {"LANGUAGE_IS@SPANISH", true},
    };
    for (const auto& test : cases) EXPECT_EQ(Holds(test.Condition), test.Holds) << test.Condition;

    // The table above expected these conditions to fail, so what changes here is what makes them
    // hold.
    w.Playing.Input->Locks.WalkBlocked = w.Playing.Watchers->TimerRunning = w.Game.IsMobileApp =
        true;
    InitTasks(Door->AddFriend("GOTEA"), "", nullptr, true);
    EXPECT_TRUE(Holds("MOUSE_IS_BLOCKED;TIMER_RUNNING;HAVE_MOBILE_DEVICE"));
}

TEST_F(Decide, VariablesCompare) {
    w.Start();
    SetVar("N", 10);
    SetVar("T", "abc");
    // The right side of a comparison may be a path to a value on a clip. This one gives 10, which
    // equals N but not T.
    Room->Movie->Data->Values["clave"] = [] { return Value(10); };
    // A single equals sign compares as text, so 10 is not 10.0. Greater and less need numbers, so
    // "abc" fails both T>=3 and T<3. An unset variable does not equal an empty text, and a name
    // without a comparison fails.
    const struct {
        const char* Comparison;
        bool Holds;
    } cases[] = {
        {"N=10", true},
        {"N==10", true},
        {"N=10.0", false},
        {"N>=3", true},
        {"N>3", true},
        {"N<=3", false},
        {"N<10", false},
        {"N!=10", false},
        {"N!=11", true},
        {"T>=3", false},
        {"T<3", false},
        {"T=abc", true},
        {"T!=abc", true},
        {"N=Main.Root.mcCuartoA.clave", true},
        {"T=Main.Root.mcCuartoA.clave", false},
        {"NADA=", false},
        {"N", false},
    };
    for (const auto& test : cases)
        EXPECT_EQ(Holds(std::string("DYNVAR@") + test.Comparison), test.Holds) << test.Comparison;
}

// Neither a test nor its opposite holds for what is not there.
TEST_F(Decide, MissingThingsFail) {
    w.Start();
    for (const char* condition :
         {"IS_FROZEN@NADIE", "ORIENTATION_DESIGN@NADIE", "NOT_ORIENTATION_DESIGN@NADIE",
          "HIT_CHAR@mcNada", "DONTHIT_CHAR@mcNada", "MOVIE_IS_WALKABLE@mcNada",
          "MOVIE_ISNOT_WALKABLE@mcNada", "TARGETITEM_ISNOT_WALKABLE@NADIE", "MATCHXY_CHAR@mcNada",
          "CHAR_ORIENTATION@mcNada=LEFT", "DEPTH_ITEM_LESS_THAN_CHAR"})
        EXPECT_FALSE(Holds(condition)) << condition;
    // A missing thing only sends the decision to ELSE; it must not end the game as a decision
    // without a branch does.
    EXPECT_FALSE(w.Playing.GameOver);
}

TEST_F(Decide, WithoutABranchTheEngineStops) {
    objTask* decide = Flow->AddTask("DECIDE", "DECIDE", "", "", "START");
    // HAVE@NADA fails and there is no ELSE, so the decision has nowhere to go.
    decide->AddCondition("HAVE@NADA", "DECIDE");
    w.Start();
    InitTasks(Flow);
    EXPECT_TRUE(w.Playing.GameOver);
    EXPECT_FALSE(w.Errors.empty());
    w.Errors.clear();
}

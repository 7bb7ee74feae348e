/*
 * Performs tasks that steer a game rather than show something: variables, actions, launchers, free
 * flows, calls, the end of the game and ads. Where the effect is immediate, a test performs the
 * task by hand after the world has started and looks at the result at once. Where the order of
 * tasks or the passing of time matters, it starts the flow with InitTasks and lets the world run.
 */
#include <gtest/gtest.h>

#include "engine/core/Input.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/kinds/Ads.h"
#include "tests/World.h"

namespace {

struct FlowKinds : testing::Test {
    World w;
    objScene* Room = w.Scene("CUARTO_A");
    objItem* Ana = w.Person("mcAna", 400, 450, true);
    objFriend* Flow = w.RoomFlow("FLUJO");

    // The tasks must be in the flow before this is called, as it starts the world and the flow and
    // then runs until nothing is left to do.
    void Play() {
        w.Start();
        InitTasks(Flow);
        w.RunUntilIdle();
    }
};

}  // namespace

TEST_F(FlowKinds, VariablesChange) {
    // X is set to Before ahead of each change. Operands in angle brackets are read from a
    // variable: SUMA is 3, so ADD turns 7 into 10. Counting leaves "rojo" and an empty text as
    // they are. SET_RANDOM is tried with 1 and with nothing, where the result must be 1 and chance
    // plays no part. With nothing dragged, SAVE_DRAGGED_ITEM empties the variable.
    const struct {
        const char* Before;
        const char* Change;
        Value Operand;
        Value After;
    } cases[] = {
        {"7", "INC", "", "8"},
        {"7", "DEC", "", "6"},
        {"7", "ADD", 2.5, "9.5"},
        {"7", "ADD", "<SUMA>", "10"},
        {"rojo", "INC", "", "rojo"},
        {"", "INC", "", ""},
        {"7", "SET", "azul", "azul"},
        {"7", "SET", "<SUMA>", "3"},
        {"7", "SET", true, "true"},
        {"7", "SET_RANDOM", 1, "1"},
        {"7", "SET_RANDOM", "", "1"},
        {"7", "SAVE_CURRENT_SCENE", "", "CUARTO_A"},
        {"7", "SAVE_DRAGGED_ITEM", "", ""},
    };
    w.Start();
    SetVar("SUMA", 3);
    for (const auto& test : cases) {
        SetVar("X", test.Before);
        objTask* task = Flow->AddTask("CAMBIA", "VAR", test.Change, "X", "");
        task->Value = test.Operand;
        task->Perform();
        EXPECT_EQ(GetVar("X"), test.After) << test.Before << " " << test.Change;
        EXPECT_EQ(task->State, 3);
    }
    Flow->AddTask("CUENTA", "VAR", "INC", "NUEVA", "")->Perform();
    EXPECT_TRUE(GetVar("NUEVA").IsNothing()) << "counting makes no variable";
    // COLOR is no known change, so the arguments swap roles: the sub kind is the variable and the
    // next argument its new value.
    Flow->AddTask("PONE", "VAR", "COLOR", "verde", "")->Perform();
    EXPECT_EQ(GetVar("COLOR"), Value("verde"));
}

TEST_F(FlowKinds, ActionsComeInLists) {
    w.Start();
    // The empty parts left by the trailing semicolons must not become actions.
    Flow->AddTask("PONE", "ACTION", "ADD", "UNO;DOS;;", "")->Perform();
    EXPECT_EQ(w.Playing.Facts->Actions, (std::vector<std::string>{"UNO", "DOS"}));
    Flow->AddTask("QUITA", "ACTION", "DROP", "DOS;UNO", "")->Perform();
    EXPECT_TRUE(w.Playing.Facts->Actions.empty());
}

TEST_F(FlowKinds, ALauncherStartsItsChildrenWhateverElseTheyWaitFor) {
    Flow->AddTask("LANZA", "LUNCHER", "", "", "START");
    // UNO also waits for NUNCA, which has no parent and so never starts, and DOS names the
    // launcher only as a finish parent. The launcher starts both regardless.
    Flow->AddTask("UNO", "ACTION", "ADD", "UNO", "LANZA")->AddParent("NUNCA");
    Flow->AddTask("DOS", "ACTION", "ADD", "DOS", "")->AddFinishParent("LANZA");
    Flow->AddTask("NUNCA", "ACTION", "ADD", "TRES", "");
    w.Start();
    InitTasks(Flow);
    // Comparing the whole list also shows that TRES was not added, and that no pass is needed for
    // the rest.
    EXPECT_EQ(w.Playing.Facts->Actions, (std::vector<std::string>{"UNO", "DOS"}));
}

TEST_F(FlowKinds, FreeFlowsStartAndEndByName) {
    objFriend* drip = w.RoomFlow("GOTEA");
    // The long wait keeps the free flow alive until the END task stops it.
    drip->AddTask("ESPERA", "DUMMY", "", "", "START")->EndWaitFrames = 500;
    objTask* tasks[2];
    int count = 0;
    for (const char* what : {"START", "END"}) {
        objTask*& task = tasks[count++];
        task = Flow->AddTask(what, "FREE_FLOW", what, "", "");
        // A flow is found by the item it belongs to together with its own name.
        task->ItemName = Flow->Item->ID;
        task->FriendToLunch = "GOTEA";
    }
    w.Start();
    tasks[0]->Perform();
    EXPECT_TRUE(IsFreeFlowRunning(drip));
    // A free flow leaves the pointer to the player, whereas a main flow blocks it.
    EXPECT_FALSE(w.Playing.Input->MouseBlocked);
    tasks[1]->Perform();
    EXPECT_FALSE(IsFreeFlowRunning(drip));
}

TEST_F(FlowKinds, CallsReachOnlyWhatAClipOffers) {
    stage::Clip* lever = w.Mark(Room->Movie, "mcPalanca", {0, 0, 10, 10});
    int pulled = 0;
    lever->Data->Operations["Tira"] = [&](const std::string&) { pulled++; };
    w.Start();
    // The clip offers Tira but not X. The unknown call is reported as one error and its task still
    // ends, so it cannot hold up a flow.
    for (const char* path :
         {"Main.Root.mcCuartoA.mcPalanca.Tira", "Main.Root.mcCuartoA.mcPalanca.X"}) {
        objTask* call = Flow->AddTask("LLAMA", "FUNCTION", "CALL", "", "");
        call->FunctionPath = path;
        call->Perform();
        EXPECT_EQ(call->State, 3);
    }
    EXPECT_EQ(pulled, 1);
    EXPECT_EQ(w.Errors.size(), 1u);
    w.Errors.clear();
}

// SIGUE queues OTRO and FIN then ends the game. The queued flow would start once this one is over,
// so the missing HIZO shows that the end of the game comes first.
TEST_F(FlowKinds, TheGameEndsEvenWithAFlowInTheQueue) {
    objTask* queue = Flow->AddTask("SIGUE", "DELAY", "", "0", "START");
    queue->ItemName = Flow->Item->ID;
    queue->FriendToLunch = "OTRO";
    w.RoomFlow("OTRO")->AddTask("HAZ", "ACTION", "ADD", "HIZO", "START");
    Flow->AddTask("FIN", "FINISH_GAME", "", "Ganaste", "SIGUE");
    Play();
    EXPECT_TRUE(w.Playing.GameOver);
    EXPECT_FALSE(HasAction("HIZO"));
    EXPECT_EQ(w.Playing.Root->Frame(), w.Playing.Root->LabelFrame("Ganaste"));
}

TEST_F(FlowKinds, AdsHoldTheFlowOnlyWhereThereAreAds) {
    const struct {
        const char* What;
        bool HasAds;
        // 0 arrives, 1 fails, 2 never answers.
        int Answer;
        bool Returned;
    } cases[] = {
        {"no ads", false, 0, false},
        {"arrives", true, 0, true},
        {"fails", true, 1, false},
        {"never answers", true, 2, false},
    };
    objTask* request = Flow->AddTask("PIDE", "REQUEST_AD", "", "", "START");
    w.Start();
    // The request itself does nothing, so the test decides how it is answered.
    w.Game.RequestAd = [] {};
    for (const auto& test : cases) {
        w.Game.IsMobileApp = w.Game.ShowAds = test.HasAds;
        InitTasks(Flow);
        // Without ads the request is over at once; with ads it must still be waiting when
        // InitTasks returns.
        EXPECT_EQ(request->State == 3, !test.HasAds) << test.What;
        w.Run(5);
        if (test.HasAds && test.Answer == 0) AdArrived();
        if (test.HasAds && test.Answer == 1) AdBreak_ResumeGame();
        // Nobody answers in this case, so the clock is moved on far enough for the request to give
        // up by itself.
        if (test.Answer == 2) w.Now += 16000;
        w.Run(5);
        EXPECT_EQ(w.Playing.curFlowFriend, nullptr) << test.What;
        // Nothing here removes the action, so the row after "arrives" also shows that a new
        // request drops the old answer.
        EXPECT_EQ(HasAction("ADS_RETURNED"), test.Returned) << test.What;
    }
}

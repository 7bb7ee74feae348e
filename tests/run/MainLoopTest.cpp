/*
 * Checks what a frame of the running game does: when a pass is made, where the game's own hooks
 * are called, how a press or Escape ends a panel or a conversation, and what is left after a stop.
 * The tests hang small flows on a box, press it, and look at known actions and the pass count.
 * Frames are driven by World, or by calling the enter and exit handlers directly.
 */
#include "engine/run/MainLoop.h"

#include <gtest/gtest.h>

#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/core/Stop.h"
#include "engine/core/TesterTools.h"
#include "engine/tasks/Actions.h"
#include "engine/text/Bubble.h"
#include "engine/text/DialogWindow.h"
#include "engine/text/objBlockAdmin.h"
#include "tests/World.h"

TEST(MainLoop, RunsOncePerFrame) {
    World w;
    w.Scene("CUARTO_A");
    w.Run(3);
    EXPECT_EQ(w.Playing.NewVersion, 3);
    // An exit without an enter before it makes no pass. Below, one enter followed by two exits
    // makes just one, so the count goes from 3 to 4.
    OnExitFrame();
    EXPECT_EQ(w.Playing.NewVersion, 3);
    OnEnterFrame();
    OnExitFrame();
    OnExitFrame();
    EXPECT_EQ(w.Playing.NewVersion, 4);
}

TEST(MainLoop, CallsTheGameAroundTheTasks) {
    World w;
    w.Scene("CUARTO_A");
    objItem* box = w.Thing("mcCaja", 100, 400);
    objFriend* flow = box->AddFriend("MOUSE");
    flow->AddTask("INICIO", "DUMMY", "", "", "START");
    flow->AddTask("ABRE", "ACTION", "ADD", "ABIERTA", "INICIO");
    w.Start();
    std::string seen;
    // Set after Start, so that only the frame of the press is recorded. Two words in the result
    // mean a single pass, in which both tasks of the flow ran between the hooks.
    w.Game.OnBeforePerform = [&] { seen += HasAction("ABIERTA") ? "open " : "closed "; };
    w.Game.OnAfterPerform = w.Game.OnBeforePerform;
    w.Press(box);
    EXPECT_EQ(seen, "closed open ");
}

TEST(MainLoop, APressClosesAPanelThatAllowsIt) {
    struct Case {
        const char* Name;
        int FramesBefore;
        bool ClickCloses;
        bool NoClickClose;
        bool FastPanel;
        bool Closes;
    };
    // FastPanel stands in for a missing ClickCloses, while NoClickClose beats both. A panel that
    // has only just opened ignores the press even if it may be closed.
    for (const Case& c : std::vector<Case>{{"open", 5, true, false, false, true},
                                           {"just started", 0, true, false, false, false},
                                           {"must be read", 5, false, false, false, false},
                                           {"tester in a hurry", 5, false, false, true, true},
                                           {"never", 5, true, true, true, false}}) {
        World w;
        w.Scene("CUARTO_A");
        objItem* box = w.Thing("mcCaja", 100, 400);
        objTask* panel = box->AddFriend("MOUSE")->AddTask("DICE", "PANEL", "0", "Hola", "START");
        // Long enough that the panel cannot run out by itself within the few frames of a case.
        panel->PanelFrames = 1000;
        panel->ClickCloses = c.ClickCloses;
        panel->NoClickClose = c.NoClickClose;
        w.Playing.Tester->FastPanel = c.FastPanel;
        w.Press(box);
        ASSERT_EQ(w.Playing.Bubbles->PopUp.PanelTask, panel);
        w.Run(c.FramesBefore);
        // Away from the box, so that the press does not start its flow again.
        w.Press(400, 100);
        EXPECT_EQ(w.Playing.Bubbles->PopUp.PanelTask == nullptr, c.Closes) << c.Name;
    }
}

TEST(MainLoop, AStopIsForGood) {
    World w;
    w.Scene("CUARTO_A");
    objItem* box = w.Thing("mcCaja", 100, 400);
    box->AddFriend("MOUSE")->AddTask("ABRE", "ACTION", "ADD", "ABIERTA", "START");
    w.Run(2);
    // Filled first, so that the empty value at the end shows that the stop has cleared it.
    w.Playing.Input->Locks.EnabledMenuItems = "CAJA";
    WriteLog("something went wrong");
    RemoveAllListeners();
    // Exactly one entry: the stop adds no error of its own.
    EXPECT_EQ(w.Errors, std::vector<std::string>{"something went wrong"});
    w.Errors.clear();

    w.Press(box);
    w.Run(3);
    // Still the two passes from before the stop, in spite of the press and three more frames.
    EXPECT_EQ(w.Playing.NewVersion, 2);
    EXPECT_FALSE(HasAction("ABIERTA"));
    EXPECT_TRUE(w.Playing.Input->Locks.WalkBlocked && w.Playing.Input->Locks.InventoryDragBlocked);
    EXPECT_EQ(w.Playing.Input->Locks.EnabledMenuItems, "");
}

TEST(MainLoop, EscapeLeavesAConversationUnlessItIsLocked) {
    for (bool locked : {false, true}) {
        World w;
        w.Scene("CUARTO_A");
        w.Person("mcAna", 400, 450, true);
        objItem* box = w.Thing("mcCaja", 100, 400);
        // The TALK task finds this block by its name, HOLA, so it is added before the press.
        w.Playing.DialogManager->AddBlock("HOLA", "CURCHAR", "")->AddMessage("Hola");
        box->AddFriend("MOUSE")->AddTask("HABLA", "TALK", "", "HOLA", "START");
        w.Press(box);
        w.Run(2);
        ASSERT_TRUE(w.Playing.DialogTask);
        // Locked only once the conversation is open, so both rounds start it in the same way.
        w.Playing.Dialog->DialogsLocked = locked;
        w.Stage.KeyDown(stage::key::kEscape);
        w.Run(1);
        EXPECT_EQ(w.Playing.DialogTask != nullptr, locked);
        // DIALOG_CANCELED tells the flows that the player left early, so it must not appear when
        // the lock has kept the conversation open.
        EXPECT_EQ(HasAction("DIALOG_CANCELED"), !locked);
    }
}

/*
 * Plants one task in an otherwise complete pair of rooms and compares what CheckContent reports
 * with the fault that the task should cause. FaultOf builds the rooms, lets the case add its task
 * to the MOUSE flow of the box, starts the world and joins the reports into one text. The rooms
 * themselves must stay free of faults, because the cases with an empty expectation demand that
 * nothing at all is reported.
 */
#include "engine/check/ContentCheck.h"

#include <gtest/gtest.h>

#include "tests/World.h"

namespace {

// A room in which everything is there, and one task to add.
std::string FaultOf(const std::function<void(World& w, objFriend* flow)>& add) {
    World w;
    w.Scene("CUARTO_B");
    // The clip is put into CUARTO_B alone, which is what sets the last two cases of the table
    // apart.
    w.Mark(w.Playing.curScene->Movie, "mcGuiaB", {10, 10, 4, 4});
    w.Scene("CUARTO_A");
    w.Person("mcAna", 400, 450, true);
    objItem* box = w.Thing("mcCaja", 100, 400);
    stage::Clip* graph = box->mc->Child("mcGraph");
    w.Animate(graph, "Abre", 5);
    w.Animate(graph, "Gira", 5, "");
    w.Animate(graph, "Para", 5, "stop");
    for (objItem* item : w.Playing.Items)
        if (item->Messages.Pick(1)) item->Messages.Add("text");
    add(w, box->AddFriend("MOUSE"));
    w.Start();
    std::string all;
    // Keeps what follows the last ": " of a report, so a report has to contain that mark. Two
    // reports come out as "a;b;".
    for (const std::string& fault : CheckContent())
        all += fault.substr(fault.rfind(": ") + 2) + ";";
    // Following a flow into CUARTO_B must not leave the game standing there.
    EXPECT_EQ(w.Playing.curScene->Name, "CUARTO_A");
    return all;
}

// Returns the task so that a case can still spoil one field, as the one with COJA does.
objTask* Animation(objFriend* flow, const std::string& label, const std::string& mode) {
    objTask* task = flow->AddTask("T", "ITEM", "GOTOANDPLAY", "", "START");
    task->ItemName = "CAJA";
    task->Label = label;
    task->WaitMode = mode;
    return task;
}

}  // namespace

TEST(ContentCheck, NamesWhatLeadsNowhere) {
    struct Case {
        std::function<void(World&, objFriend*)> Add;
        const char* Fault;
    };
    // Abre and Gira may be played, but the script stop holds Para, so a task that waits for its
    // end would never go on.
    for (const Case& c : std::vector<Case>{
             {[](World&, objFriend* flow) { Animation(flow, "Abre", "WAIT"); }, ""},
             {[](World&, objFriend* flow) { Animation(flow, "<LABEL>", "WAIT"); }, ""},
             {[](World&, objFriend* flow) { Animation(flow, "Gira", "CONTINUE"); }, ""},
             {[](World&, objFriend* flow) { Animation(flow, "Para", "WAIT"); },
              "nothing ends the label Para"},
             {[](World&, objFriend* flow) { Animation(flow, "Cierra", "CONTINUE"); },
              "has no label Cierra"},
             {[](World&, objFriend* flow) { Animation(flow, "Abre", "WAIT")->ItemName = "COJA"; },
              "there is no item COJA"},
             {[](World&, objFriend* flow) {
                  flow->AddTask("T", "SOUND", "", "", "START")->Sound = "x";
              },
              "there is no sound x"},
             {[](World&, objFriend* flow) {
                  flow->AddTask("T", "DELAY", "", "", "START")->FriendToLunch = "NADA";
                  flow->Tasks[0]->ItemName = "CAJA";
              },
              "CAJA has no flow NADA"},
             {[](World&, objFriend* flow) {
                  // One task gives two reports: its single branch is not ELSE, and OTRA names no
                  // task of the flow.
                  flow->AddTask("T", "DECIDE", "", "", "START")->AddCondition("HAVE@X", "OTRA");
              },
              "the decision has no last branch ELSE;the flow has no task OTRA"},
             {[](World&, objFriend* flow) { flow->AddTask("T", "PANEL", "0", "Hola", "START"); },
              "\"Hola\" has no text in English"},
             // The guide is looked up in the room to which the flow has led by then.
             {[](World&, objFriend* flow) {
                  flow->AddTask("VA", "SCENE", "CHANGE", "CUARTO_B", "START");
                  flow->AddTask("T", "MOVE", "CHARACTER", "", "VA")->TargetMoviePath = "mcGuiaB";
              },
              ""},
             {[](World&, objFriend* flow) {
                  flow->AddTask("T", "MOVE", "CHARACTER", "", "START")->TargetMoviePath = "mcGuiaB";
              },
              "there is no clip mcGuiaB"},
         }) {
        std::string found = FaultOf(c.Add);
        // A named fault may stand among others, but an empty one means complete silence.
        if (*c.Fault)
            EXPECT_NE(found.find(c.Fault), found.npos) << found << " instead of " << c.Fault;
        else
            EXPECT_EQ(found, "");
    }
}

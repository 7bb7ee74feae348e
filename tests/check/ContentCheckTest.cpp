/*
 * Builds a small two-room game for each case, adds one piece of content to it and compares what
 * CheckContent reports with what the case expects. FaultOf makes the game, hands it to the case
 * before loading, then starts it and joins the faults into one string. The cases are functions in
 * a table. Some add sound content and expect silence, others differ from a sound one in a single
 * detail. Animation and LetBeaDance build the tasks that several cases share.
 */
#include "engine/check/ContentCheck.h"

#include <gtest/gtest.h>

#include "engine/world/objSceneGroup.h"
#include "tests/World.h"

namespace {

// A room in which everything is there, and one task to add.
std::string FaultOf(const std::function<void(World& w, objFriend* flow)>& add) {
    // The rooms are named in this order because people and things go into the room named last. The
    // guide mcGuiaB therefore exists in CUARTO_B, while Ana and the box are in CUARTO_A.
    World w;
    w.Scene("CUARTO_B");
    w.Mark(w.Playing.curScene->Movie, "mcGuiaB", {10, 10, 4, 4});
    w.Scene("CUARTO_A");
    // Sets the facts X and Y, so conditions on them are sound, while Z stays a fact that nothing
    // sets.
    w.RoomFlow("STORY")->AddTask("T", "ACTION", "ADD", "X;Y", "START");
    w.Person("mcAna", 400, 450, true);
    objItem* box = w.Thing("mcCaja", 100, 400);
    stage::Clip* graph = box->mc->Child("mcGraph");
    // The three animations differ in how they end: Abre with the default marker finish, Gira with
    // none and Para with stop. Waiting is accepted for Abre and reported for Para.
    w.Animate(graph, "Abre", 5);
    w.Animate(graph, "Gira", 5, "");
    w.Animate(graph, "Para", 5, "stop");
    // Gives a text to each item that has none to pick, before the case runs. An item that a case
    // adds later is not reached, so LetBeaDance adds Bea's text itself.
    for (objItem* item : w.Playing.Items)
        if (item->Messages.Pick(1)) item->Messages.Add("text");
    add(w, box->AddFriend("MOUSE"));
    w.Start();
    std::string all;
    // Drops everything up to the last ": " of a fault and ends the rest with ";". Two faults thus
    // read "a;b;", and a case can expect neighbours in their order.
    for (const std::string& fault : CheckContent())
        all += fault.substr(fault.rfind(": ") + 2) + ";";
    // The check follows flows into other rooms, yet the room in play must be the same afterwards.
    EXPECT_EQ(w.Playing.curScene->Name, "CUARTO_A");
    return all;
}

// Returns the task so that a case can still change one field, such as the item's name.
objTask* Animation(objFriend* flow, const std::string& label, const std::string& mode) {
    objTask* task = flow->AddTask("T", "ITEM", "GOTOANDPLAY", "", "START");
    task->ItemName = "CAJA";
    task->Label = label;
    task->WaitMode = mode;
    return task;
}

// Gives the box a flow that makes the current character dance, which mcBea can do and mcAna
// cannot. T is reached when the first condition fails and X is held. With
// "HAVE@X;NOT_IN_SCENE@CUARTO_B" that leaves CUARTO_B, so Bea alone dances. With HAVE@Y in its
// place, a missing Y also leads to T in CUARTO_A, where Ana has no label Baila.
void LetBeaDance(World& w, objFriend* flow, const std::string& condition) {
    objFriend* use = flow->Item->AddFriend("INVENTORY");
    objTask* decide = use->AddTask("D", "DECIDE", "", "", "START_INV");
    decide->AddCondition(condition, "NADA");
    decide->AddCondition("HAVE@X", "T");
    decide->AddCondition("ELSE", "NADA");
    objTask* dance = use->AddTask("T", "ITEM", "GOTOANDPLAY", "", "");
    dance->ItemName = "CURRENT_CHARACTER";
    dance->Label = "Baila";

    // Makes CUARTO_B the current room first, so that Bea is put there and not beside Ana.
    w.Playing.curScene = FindScene("CUARTO_B");
    objItem* bea = w.Person("mcBea", 400, 450);
    bea->Messages.Add("text");
    w.Animate(bea->mc, "Baila", 5);
    AddSceneToGroup("ANA", "CUARTO_A", "mcAna");
    AddSceneToGroup("BEA", "CUARTO_B", "mcBea");
}

}  // namespace

TEST(ContentCheck, NamesWhatLeadsNowhere) {
    struct Case {
        std::function<void(World&, objFriend*)> Add;
        const char* Fault;
    };
    for (const Case& c : std::vector<Case>{
             {[](World&, objFriend*flow) { Animation(flow, "Abre", "WAIT"); }, ""},
             {[](World&, objFriend*flow) { Animation(flow, "<LABEL>", "WAIT"); }, ""},
             {[](World&, objFriend*flow) { Animation(flow, "Gira", "CONTINUE"); }, ""},
             {[](World&, objFriend*flow) { Animation(flow, "Para", "WAIT"); },
              "nothing ends the label Para"},
             {[](World&, objFriend*flow) { Animation(flow, "Cierra", "CONTINUE"); },
              "has no label Cierra"},
             {[](World&, objFriend*flow) { Animation(flow, "Abre", "WAIT")->ItemName = "COJA"; },
              "there is no item COJA"},
             {[](World&, objFriend*flow) {
                  flow->AddTask("T", "SOUND", "", "", "START")->Sound = "x";
              },
              "there is no sound x"},
             {[](World&, objFriend*flow) {
                  // FriendToLunch names a flow of the item in ItemName, so both are set: the box
                  // exists, its flow NADA does not.
                  flow->AddTask("T", "DELAY", "", "", "START")->FriendToLunch = "NADA";
                  flow->Tasks[0]->ItemName = "CAJA";
              },
              "CAJA has no flow NADA"},
             {[](World&, objFriend*flow) {
                  flow->AddTask("T", "DECIDE", "", "", "START")->AddCondition("HAVE@X", "OTRA");
              },
              "the decision has no last branch ELSE;the flow has no task OTRA"},
             {[](World&, objFriend*flow) {
                  flow->AddTask("T", "DECIDE", "", "", "START")->AddCondition("HAVE@Z", "T");
              },
              "nothing sets the fact Z"},
             {[](World&, objFriend*flow) {
                  objTask* countdown = flow->AddTask("T", "EVENT", "TIMER", "", "START");
                  countdown->AutoStart = false;
                  countdown->EnableAction = "Z";
                  countdown->TimerCallback = [] {};
              },
              "nothing sets the fact Z"},
             {[](World&, objFriend*flow) {
                  flow->AddTask("T", "DECIDE", "", "", "START")->AddCondition("HAV@X", "T");
              },
              "there is no condition HAV@X"},
             {[](World&, objFriend*flow) { flow->Item->AddDisfraz("mcGraph", "X;DONTHAVE@Z"); },
              "nothing sets the fact Z"},
             {[](World&w, objFriend*) {
                  // A second box clip is put into the room without an item of its own.
                  w.Playing.curScene->Movie->Add(
                      w.Stage.Make(w.Root("mcCuartoA.mcCaja")->Class()->Name, "mcMesa"));
              },
              "people walk through mcMesa"},
             {[](World&, objFriend*) { AddItem({}, "NADA", 'W'); }, "its clip is missing"},
             {[](World&w, objFriend*) {
                  objItem* arrow =
                      AddItem(w.Mark(w.Playing.curScene->Movie, "mcFlecha", {}), "F", 'W');
                  arrow->AddFriend("MOUSE")->AddTask("T", "WALK", "TARGET", "", "START");
              },
              "F has no mcTarget"},
             {[](World&w, objFriend*) {
                  w.Person("mcBea", 400, 450)->MovieCharacter->StartScene.clear();
              },
              "puts it in no room"},
             {[](World&, objFriend*flow) { flow->AddTask("T", "PANEL", "0", "Hola", "START"); },
              "\"Hola\" has no text in English"},
             // The guide is looked up in the room to which the flow has led by then.
             {[](World&, objFriend*flow) {
                  // VA changes the room before it starts T, and CUARTO_B has the guide. The next
                  // case starts the same move from START, still in CUARTO_A, and is reported.
                  flow->AddTask("VA", "SCENE", "CHANGE", "CUARTO_B", "START");
                  flow->AddTask("T", "MOVE", "CHARACTER", "", "VA")->TargetMoviePath = "mcGuiaB";
              },
              ""},
             {[](World&, objFriend*flow) {
                  flow->AddTask("T", "MOVE", "CHARACTER", "", "START")->TargetMoviePath = "mcGuiaB";
              },
              "there is no clip mcGuiaB"},
             // Carried things are used everywhere, but only Bea's room lets her come to dancing.
             {[](World&w, objFriend*flow) { LetBeaDance(w, flow, "HAVE@X;NOT_IN_SCENE@CUARTO_B"); },
              ""},
             {[](World&w, objFriend*flow) { LetBeaDance(w, flow, "HAVE@Y;NOT_IN_SCENE@CUARTO_B"); },
              "mcAna_Person has no label Baila"},
         }) {
        std::string found = FaultOf(c.Add);
        // An empty Fault demands no faults at all. Any other text has to occur somewhere in the
        // result, so further faults do not fail the case.
        if (*c.Fault)
            EXPECT_NE(found.find(c.Fault), found.npos) << found << " instead of " << c.Fault;
        else
            EXPECT_EQ(found, "");
    }
}

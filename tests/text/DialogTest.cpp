/*
 * Plays whole conversations in a small world and follows them by what the bubble says, which
 * options the window shows and which actions are set. A press on the guard starts his flow, whose
 * TALK task opens the block SALUDO; blocks then lead on by name until one finishes the dialog. The
 * task after the talk adds HABLARON, so that action tells whether the flow went on or was stopped.
 * Each test writes its own blocks, and SALUDO has to exist before the press.
 */
#include <gtest/gtest.h>

#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/text/Bubble.h"
#include "engine/text/Panels.h"
#include "engine/text/objBlockAdmin.h"
#include "tests/World.h"

namespace {

// A guard with whom a click begins a conversation.
struct Conversation : World {
    // FIN waits for CONVERSA, so HABLARON is added only after the talk has ended normally. A talk
    // that is cancelled or stops the flow leaves it unset.
    Conversation() {
        Scene("CUARTO_A");
        Person("mcHeroe", 300, 450, true);
        Guard = Person("mcGuardia", 500, 450);
        objFriend* flow = Guard->AddFriend("MOUSE");
        Talk = flow->AddTask("CONVERSA", "TALK", "", "SALUDO", "START");
        flow->AddTask("FIN", "ACTION", "ADD", "HABLARON", "CONVERSA");
    }

    // A line without a next block is marked as the end of the dialog. Tests that want another
    // ending change the returned block afterwards.
    objBlock* Line(const std::string& name, const std::string& speaker, const std::string& next,
                   const std::string& text) {
        objBlock* line = Playing.DialogManager->AddBlock(name, speaker, next);
        line->Message = text;
        line->FinishDialog = next.empty();
        return line;
    }

    // Gives the text only if the talk was the last to use the bubble, so a caption is not mistaken
    // for a spoken line.
    std::string Said() {
        return Playing.Bubbles->PopUp.LastSource == "TALK" ? Playing.Bubbles->PopUp.Look.Text : "";
    }
    // Places count from 1. The press goes to the middle of the button on the stage, as a player's
    // would, so a covered or closed option is not chosen behind the window's back.
    void Choose(int place) {
        stage::Point middle = Root("mcDialogWindow.mcOption" + std::to_string(place) + "Button")
                                  ->StageBounds()
                                  .Centre();
        Press(middle.X, middle.Y);
    }
    // An unused place keeps its clip but hides it, and counts as empty here.
    std::string OptionText(int place) {
        stage::Clip* option = Root("mcDialogWindow.mcOption" + std::to_string(place));
        return option->Visible ? option->Child("txtOpcion")->Text->Text : "";
    }

    objItem* Guard;
    objTask* Talk;
};

TEST(Dialog, PlaysLineAfterLine) {
    Conversation w;
    w.Start();
    objBlock* hello = w.Line("SALUDO", "CURCHAR", "PREGUNTA", "Hola, soy yo.");
    hello->Action = "SALUDO_DICHO";
    w.Line("PREGUNTA", w.Guard->ID, "RESPUESTA", "¿Y la contraseña?");
    // With the fact set by the first line, the second answer is given.
    objBlock* answer = w.Line("RESPUESTA", "CURCHAR", "", "No la sé.");
    // The part before the @ is the action to look for, the part after it the block to play
    // instead. As SALUDO_DICHO is set by then, RESPUESTA gives way to SECRETO and its own text is
    // not heard.
    answer->EntryCondition = "SALUDO_DICHO@SECRETO";
    w.Line("SECRETO", "CURCHAR", "", "¡Salchicha!");

    w.Press(w.Guard);
    EXPECT_EQ(w.Said(), "Hola, soy yo.");
    EXPECT_EQ(w.Playing.Bubbles->PopUp.Look.Style, "A");
    // The line stays to be read; a short silence follows.
    w.Run(GetReadingFrames(hello->Message) - 1);
    EXPECT_EQ(w.Said(), "Hola, soy yo.");
    w.Run();
    EXPECT_EQ(w.Said(), "");
    // The silence lasts for the line's own extra delay, and the next speaker begins in the frame
    // after that.
    w.Run(hello->AditionalDelay + 1);
    EXPECT_EQ(w.Said(), "¿Y la contraseña?");
    EXPECT_EQ(w.Playing.Bubbles->PopUp.Look.Style, "");

    // A press cuts a line short, unless the line forbids it.
    hello->ClickCloses = false;
    // The guard's line is up now. The press ends it long before its reading time, and two frames
    // later the answer can be read.
    w.Press(400, 250);
    w.Run(2);
    EXPECT_EQ(w.Said(), "¡Salchicha!");
    EXPECT_TRUE(w.RunUntilIdle(200));
    EXPECT_TRUE(HasAction("HABLARON"));
    // Lines cut short by a press still count as a finished talk, not as a cancelled one.
    EXPECT_FALSE(HasAction("DIALOG_CANCELED"));
}

TEST(Dialog, OptionsLeadOnAndAreSaidAgain) {
    Conversation w;
    w.Start();
    w.Line("SALUDO", w.Guard->ID, "MENU", "¿Qué quieres?");
    objBlock* menu = w.Playing.DialogManager->AddBlock("MENU", "", "", "O");
    // TIENE_LLAVE is not set, so this option is left out and the others move up: the second one
    // added gets place and number 1.
    menu->AddOption("Abre la reja.", "ABRE").ShowCondition = "HAVE@TIENE_LLAVE";
    // The last argument makes it an option for one use only.
    objOption& ask = menu->AddOption("¿Quién eres?", "QUIEN", true);
    ask.Action = "PREGUNTO";
    menu->AddOption("Nada.", "ADIOS");
    // Without a text of its own, the line repeats the choice; then back to the menu.
    w.Line("QUIEN", "CURCHAR", "SOY", "");
    // LAST_OPTION is no block of this test but a way back to the menu from which the choice was
    // made.
    w.Line("SOY", w.Guard->ID, "LAST_OPTION", "El guardia.");
    w.Line("ADIOS", "CURCHAR", "", "");

    w.Press(w.Guard);
    // Long enough for the guard's question to run out and the menu to open.
    w.Run(150);
    EXPECT_EQ(w.OptionText(1), "1. ¿Quién eres?");
    EXPECT_EQ(w.OptionText(2), "2. Nada.");
    EXPECT_EQ(w.OptionText(3), "");
    w.Choose(1);
    // The option's action is set by the choice itself, with no further frame needed.
    EXPECT_TRUE(HasAction("PREGUNTO"));
    EXPECT_EQ(w.Said(), "¿Quién eres?");
    w.Run(100);
    EXPECT_EQ(w.Said(), "El guardia.");
    w.Run(100);

    // Asked once, the question stays in the list, but cannot be chosen again.
    ASSERT_TRUE(w.Playing.DialogManager->DialogWindowVisible);
    EXPECT_EQ(w.OptionText(1), "1. ¿Quién eres?");
    // The window staying open for three frames shows that the used option did not lead on.
    w.Choose(1);
    w.Run(3);
    EXPECT_TRUE(w.Playing.DialogManager->DialogWindowVisible);
    w.Choose(2);
    EXPECT_EQ(w.Said(), "Nada.");
    EXPECT_TRUE(w.RunUntilIdle(200));
    EXPECT_FALSE(w.Playing.DialogManager->DialogWindowVisible);
}

TEST(Dialog, UsedPlaceOpensAgainForAnotherMenu) {
    Conversation w;
    w.Start();
    objBlock* menu = w.Playing.DialogManager->AddBlock("SALUDO", "", "", "O");
    // Marked as used from the start, so place 1 is closed in the first menu without having to play
    // through it.
    menu->AddOption("Una vez.", "OTRO", true).Used = true;
    menu->AddOption("Otro menú.", "OTRO");
    objBlock* other = w.Playing.DialogManager->AddBlock("OTRO", "", "", "O");
    other->AddOption("Adiós.", "").FinishDialog = true;
    w.Press(w.Guard);
    w.Choose(2);
    w.Run(2);
    // The new menu puts a fresh option in the place that was closed a moment ago. The test stops
    // here if it did not open, as the next press would then mean nothing.
    ASSERT_EQ(w.OptionText(1), "1. Adiós.");
    w.Choose(1);
    EXPECT_TRUE(w.RunUntilIdle(10));
}

TEST(Dialog, CanBeLeftUnlessLocked) {
    // A fresh world for each lock, since a cancelled talk leaves its action behind.
    for (std::string lockedBy : {"", "task", "line"}) {
        Conversation w;
        w.Start();
        w.Talk->LockDialog = lockedBy == "task";
        objBlock* hello = w.Line("SALUDO", "CURCHAR", "", "Hola.");
        hello->LockQuitAtStart = lockedBy == "line";
        // The delay makes Escape arrive before the first word. Five frames later the line is up if
        // the talk goes on.
        hello->InitialDelay = 4;
        w.Press(w.Guard);
        w.Stage.KeyDown(stage::key::kEscape);
        w.Run(5);
        // Either lock alone, on the task or on the line, is enough to keep the talk going.
        EXPECT_EQ(HasAction("DIALOG_CANCELED"), lockedBy.empty()) << lockedBy;
        EXPECT_EQ(w.Said(), lockedBy.empty() ? "" : "Hola.") << lockedBy;
    }
}

TEST(Dialog, LinesStartTasksAndPoses) {
    Conversation w;
    objFriend* flow = w.Talk->OwnerFriend;
    // These two follow no other task, so they run only when a line calls them by name.
    flow->AddTask("ABRE_OJOS", "ACTION", "ADD", "DESPIERTO", "");
    flow->AddTask("CIERRA_OJOS", "ACTION", "DROP", "DESPIERTO", "");
    w.Start();
    // NADIE does not exist. The talk gets on only because the condition below sends it to FIN.
    objBlock* hello = w.Line("SALUDO", w.Guard->ID, "NADIE", "¿Eh?");
    hello->TaskAtStart = "ABRE_OJOS";
    hello->TaskAtEnd = "NINGUNA";
    // Takes the place of TaskAtEnd, whose name NINGUNA belongs to no task.
    hello->TaskAtEndOverride = "CIERRA_OJOS";
    hello->SpeakerStartPose = "LEFT";
    hello->SpeakerEndPose = "BACK";
    hello->StartPose = "RIGHT";
    // Judged while DESPIERTO still stands: the end task drops that action, and yet FIN is the
    // block that follows.
    hello->NextCondition = "HAVE@DESPIERTO";
    hello->NextConditionBlock = "FIN";
    w.Line("FIN", w.Guard->ID, "", "Buenas noches.");

    w.Press(w.Guard);
    EXPECT_TRUE(HasAction("DESPIERTO"));
    EXPECT_EQ(w.Guard->mc->Data->Facing, "LEFT");
    // SpeakerStartPose turns the guard who speaks, StartPose the hero.
    EXPECT_EQ(w.Playing.curScene->Personaje->Data->Facing, "RIGHT");
    w.Run(100);
    EXPECT_EQ(w.Said(), "Buenas noches.");
    EXPECT_FALSE(HasAction("DESPIERTO"));
    // The end pose of the first line stays on while the guard says the next one, which sets no
    // pose.
    EXPECT_EQ(w.Guard->mc->Data->Facing, "BACK");
}

TEST(Dialog, AlwaysEnds) {
    struct Case {
        const char* Name;
        const char* Next;
        // What follows the talk is done, unless the talk stopped everything.
        bool GoesOn;
    };
    for (const Case& its : {Case{"missing block", "NADIE", false},
                            {"no menu to go back to", "LAST_OPTION", false},
                            {"no next block", "", true},
                            {"over a jump", "SALTO", true}}) {
        Conversation w;
        w.Start();
        // Line marks a block without a successor as the end, so the mark is taken off to leave the
        // talk with nowhere to go.
        w.Line("SALUDO", "CURCHAR", its.Next, "Hola.")->FinishDialog = false;
        // A block of kind A says nothing here and passes straight on to FIN.
        w.Playing.DialogManager->AddBlock("SALTO", "", "FIN", "A");
        w.Line("FIN", "CURCHAR", "", "Adiós.");
        w.Press(w.Guard);
        EXPECT_TRUE(w.RunUntilIdle(300)) << its.Name;
        EXPECT_EQ(HasAction("HABLARON"), its.GoesOn) << its.Name;
        // A task left behind here would look like a talk still going on.
        EXPECT_FALSE(w.Playing.DialogTask) << its.Name;
    }
}

TEST(Dialog, OnlyOneRuns) {
    Conversation w;
    objFriend* chat = w.RoomFlow("CHARLA");
    chat->AddTask("CHARLA", "TALK", "", "RUMOR", "START");
    w.Talk->OwnerFriend->AddTask("SIGUE", "TALK", "", "DESPEDIDA", "");
    w.Talk->OwnerFriend->AddTask("CALLA", "FINISH_MAIN_FLOW", "", "", "");
    w.Start();
    w.Line("RUMOR", w.Guard->ID, "", "¿Has oído?");
    w.Line("DESPEDIDA", w.Guard->ID, "", "Adiós.");
    objBlock* hello = w.Line("SALUDO", "CURCHAR", "", "Hola.");
    hello->TaskAtEnd = "SIGUE";

    // The last argument starts the room's chat as a free flow, beside the main one.
    InitTasks(chat, "", nullptr, true);
    w.Run(2);
    // The guard's talk belongs to the main flow and pushes the chat out: two frames later no free
    // flow is left.
    w.Press(w.Guard);
    EXPECT_EQ(w.Said(), "Hola.");
    w.Run(2);
    EXPECT_TRUE(w.Playing.FreeFlows.empty());
    // The last task of a conversation may begin the next one.
    for (int i = 0; i < 200 && w.Said() != "Adiós."; i++) w.Run();
    EXPECT_EQ(w.Said(), "Adiós.");
    EXPECT_TRUE(w.RunUntilIdle(200));

    // None runs once the first task has stopped its flow.
    hello->TaskAtStart = "CALLA";
    w.Press(w.Guard);
    w.Run(2);
    // The start task ends the main flow before the line is spoken, so neither the text nor the
    // talk task may remain.
    EXPECT_FALSE(w.Playing.DialogTask);
    EXPECT_EQ(w.Said(), "");
}

}  // namespace

/*
 * Opens the game's screens through SCREEN tasks and plays them with real clicks. The fixture puts
 * the drawn screens into the root of a test room. Each test sets up the code of its screen, opens
 * it with a task, clicks on its parts and then looks at the task's state and at the variables,
 * actions or sounds left behind. A screen has to be opened before its parts are pressed, because
 * the clicks go to where the parts stand at that moment.
 */
#include "engine/core/Sounds.h"
#include "game/shell/CloseUp.h"
#include "game/shell/Keypad.h"
#include "game/shell/LoseScreen.h"
#include "game/world/Texts.h"
#include "stage/clips/ClipFiles.h"
#include "tests/tasks/TaskTest.h"

namespace {

// The screens as they are drawn, over a room.
struct GameScreens : TaskTest {
    GameScreens() {
        stage::ReadClipFiles(ASSETS "/clips", w.Classes);
        stage::Clip* root = w.Playing.Root;
        // The root already has a clip of this name. It has to go first, so that a lookup by name
        // finds the drawn screen.
        root->Remove(root->Child("mcScreen"));
        for (const char* name : {"mcScreen", "mcIngresoCodigo", "mcPerdiste"}) {
            stage::Clip* screen = w.Stage.Make(name, name);
            screen->Visible = false;
            root->Add(screen);
        }
    }

    // Returns the task so that a test can see it finish when the screen closes. The label picks
    // the frame of the screen.
    objTask* Open(const std::string& screen, const std::string& label) {
        objTask* task = Task("SCREEN", "");
        task->MovieName = screen;
        task->Label = label;
        Perform(task);
        // It drops from above.
        w.Run(25);
        return task;
    }

    // Clicks through the stage at the middle of the part, so whatever lies on top there gets the
    // click. The frames afterwards give the screen time to react.
    void Press(const std::string& part) {
        stage::Point at = w.Root(part)->StageBounds().Centre();
        w.Press(at.X, at.Y);
        w.Run(5);
    }
};

TEST_F(GameScreens, TheKeypadTellsWhatWasTyped) {
    SetUpKeypad();
    // A reference, so it shows the current text after every key without another lookup.
    const std::string& typed = w.Root("mcIngresoCodigo.txtCodigo")->Text->Text;
    objTask* task = Open("mcIngresoCodigo", "Teclado");
    EXPECT_EQ(GetVar("CLAVE_INGRESADA").ToText(), "UNDEFINED");
    // The 2 is wiped by the clearing key, then 7, 0, 3 and 9 fill the four places and the 5 is
    // ignored.
    for (const char* key :
         {"btnNum2", "btnLimpiarTablero", "btnNum7", "btnNum0", "btnNum3", "btnNum9", "btnNum5"})
        Press(std::string("mcIngresoCodigo.") + key);
    EXPECT_EQ(typed, "7039");
    const stage::Clip* lamp = w.Root("mcIngresoCodigo.mcLamp");
    EXPECT_EQ(lamp->Frame(), lamp->LabelFrame("Full"));
    Press("mcIngresoCodigo.btnAceptarTablero");
    EXPECT_EQ(GetVar("CLAVE_INGRESADA").ToText(), "7039");
    EXPECT_EQ(task->State, kTaskFinished);

    task = Open("mcIngresoCodigo", "Teclado");
    EXPECT_EQ(typed, "");
    Press("mcIngresoCodigo.btnNum1");
    Press("mcIngresoCodigo.mcCloseScreen");
    // Closing without accepting drops the typed 1 and leaves the variable as it was on opening.
    EXPECT_EQ(GetVar("CLAVE_INGRESADA").ToText(), "UNDEFINED");
    EXPECT_EQ(task->State, kTaskFinished);
}

TEST_F(GameScreens, ThereIsAPictureForEveryLookFromNear) {
    SetUpCloseUp();
    for (const char* label : {"Celular", "CelularSinJason", "LibroAbierto"}) {
        objTask* task = Open("mcScreen", label);
        EXPECT_EQ(w.Root("mcScreen")->Frame(), w.Root("mcScreen")->LabelFrame(label)) << label;
        Press("mcScreen.mcCloseScreen");
        EXPECT_EQ(task->State, kTaskFinished);
    }
}

TEST_F(GameScreens, ADoubleClickThatClosesOneMeansNothingInTheRoom) {
    SetUpCloseUp();
    objFriend* click = w.Thing("mcCuadro", 724, 64)->AddFriend("MOUSE");
    click->AddTask("MARCA", "ACTION", "ADD", "TOCO", "START");
    objTask* task = Open("mcScreen", "Celular");
    Press("mcScreen.mcCloseScreen");
    EXPECT_EQ(task->State, kTaskFinished);
    // Clicks the same point five frames after the first click, now with the screen closed. The
    // picture on the wall must not take this one, but does take the click ten frames later.
    Press("mcScreen.mcCloseScreen");
    EXPECT_FALSE(HasAction("TOCO"));
    w.Run(5);
    Press("mcScreen.mcCloseScreen");
    EXPECT_TRUE(HasAction("TOCO"));
}

TEST_F(GameScreens, EveryWayToLoseHasAHintAndACatcher) {
    GameTexts texts(ASSETS "/texts");
    LoseScreen lose(texts);
    lose.SetUp();
    w.Start();
    w.Playing.Sound->AudioDetected = true;
    auto music = PlaySound("grunthax_music", 9999);
    // The labels come from the drawn screen itself, so a new way to lose is tested as soon as it
    // is drawn.
    for (const auto& [label, frame] : w.Root("mcPerdiste")->Class()->Labels) {
        if (label == "Nada") continue;
        objTask* task = Open("mcPerdiste", label);
        const stage::Clip* hint = w.Root("mcPerdiste.txtHint");
        EXPECT_FALSE(hint->Text->Text.empty()) << "there is no text GAME_OVER_" << ToUpper(label);
        const stage::Clip* catcher = w.Root("mcPerdiste.mcCatcher.mcHead");
        EXPECT_EQ(catcher->Frame(), catcher->LabelFrame(label)) << label;
        Press("mcPerdiste.mcVolverJuegoGameOver.mcFace");
        EXPECT_EQ(task->State, kTaskFinished);
    }
    EXPECT_TRUE(music->Ended);

    // A label that the screen does not have must still leave a screen that can be closed, or the
    // player would be stuck.
    objTask* misspelt = Open("mcPerdiste", "Jabali1");
    Press("mcPerdiste.mcVolverJuegoGameOver.mcFace");
    EXPECT_EQ(misspelt->State, kTaskFinished);
}

}  // namespace

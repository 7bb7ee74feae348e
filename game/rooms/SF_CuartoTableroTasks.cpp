/*
 * Sets up a board with a button for each Vexling, and lets the player go on once they have all
 * been pressed. A new game starts the intro, which resets the counter PRESIONADOS and goes to the
 * board. Each press shows a message or calls a video function, disables its button and starts the
 * shared check. The check counts the press and, at seven, swaps the buttons for the rules, whose
 * button starts the next room's intro.
 */
#include "engine/core/ClipData.h"
#include "engine/core/Web.h"
#include "game/rooms/RoomScripts.h"
#include "game/world/Channels.h"
#include "game/world/Room.h"

namespace {

constexpr char HOLDER[] = "DELAY_CUARTO_TABLERO";

// Both ends of the fade are given, so the clip does not depend on the alpha it happens to have:
// 100 to 0 over 30 frames puts the names out.
Step FadeClip(Flow& flow, const std::string& task, const std::string& clip, int from, int to,
              int frames) {
    Step step = flow.Add(task, "MOVIE", "ALPHA_TWEEN", from).Over(frames);
    step->MovieName = clip;
    step->AlphaFrom = from;
    step->AlphaTo = to;
    return step;
}

// Looks pressed, is dead from now on, and counts.
void EndPress(Flow& press, const std::string& button) {
    press.As(button + "_GSTOP_APRETADO").Stop(button, "Apretado");
    // A button that could be pressed again would be counted twice, and the check would reach seven
    // before every Vexling had been seen.
    press.As("DISABLE_EVENTS_" + button).Add("", "DISABLE_EVENTS").Of(button);
}

void TellAbout(Flow& press, const std::string& vexling) {
    press.Show("MENSAJE_TABLERO");
    press.Stop("MENSAJE_TABLERO", vexling);
}

void MessageButton(Room& room, const std::string& vexling) {
    // The mixed-case name matters: "Hollis" gives the item BOTON_HOLLIS, the clip mcBotonHollis
    // and the message label "Hollis".
    std::string button = "BOTON_" + ToUpper(vexling);
    Flow press = room.Item(button, "mcBoton" + vexling).OnClick();
    press.Junction();
    press.Then();
    TellAbout(press, vexling);
    EndPress(press, button);
    press.As("DELAY_CHECK").Start("DELAY_CUARTO_TABLERO_CHECK", HOLDER);
}

// Opens a page with a video of the Vexling, or tells what the camera shows when there is none.
void VideoButton(Room& room, const std::string& vexling) {
    std::string name = ToUpper(vexling);
    std::string video = ChannelOf(name).VideoUrl;
    std::string function = "mcLoad" + vexling;
    // The address is captured by value because the function is called on a click, long after this
    // one has returned.
    room.Scene->Movie->Data->Operations[function] = [video](const std::string&) { getURL(video); };

    std::string button = "BOTON_" + name;
    Flow press = room.Item(button, "mcBoton" + vexling).OnClick();
    // The path must end in the same name under which the function was stored above.
    press.Add("CALL_LOAD_" + name, "FUNCTION", "CALL")->FunctionPath =
        "Main.Root.mcCuartoTablero." + function;
    press.Then();
    EndPress(press, button);
    if (video.empty())
        TellAbout(press, vexling);
    else
        press.Hide("MENSAJE_TABLERO");
    press.As("DELAY_CHECK").Start("DELAY_CUARTO_TABLERO_CHECK", HOLDER);
}

// Seven buttons, one for each of the seven; all pressed, the board shows the rules.
void CountPresses(Room& room) {
    Flow check = room.Named("DELAY_CUARTO_TABLERO_CHECK");
    check.Junction();
    check.Then();
    // Counts before deciding, so the seventh press itself finds 7; after the sixth the empty Else
    // is taken and the board stays.
    check.Add("INC_PRESIONADOS", "VAR", "INC", "PRESIONADOS");
    check.Decide("DECIDE_PRESIONADOS").When("DYNVAR@PRESIONADOS=7", "DUMMY_2").Else();
    check.Branch("DUMMY_2").Junction();
    // These names must match the buttons made below, three with messages and four with videos.
    // Change one list and the other must follow, with the 7 above.
    for (const char* name : {"HOLLIS", "QUENNA", "YSELDE", "DUSTO", "QUORRIN", "TAMBLO", "KETTARO"})
        check.FadeOut(std::string("BOTON_") + name, 30);
    FadeClip(check, "APAGA_TABLERO_NOMBRES", "mcTableroNombres", 100, 0, 30);
    check.Then();
    check.Show("BOTON_REGLAS");
    check.FadeIn("BOTON_REGLAS", 30);
    check.ShowClip("mcTextoReglas");
    FadeClip(check, "ENCIENDE_TEXTO_REGLAS", "mcTextoReglas", 0, 100, 10);
}

}  // namespace

void SF_CuartoTableroTasks(Room& room) {
    Flow newGame = room.OnNewGame();
    newGame.Junction();
    newGame.Then().As("DELAY_INTRO").Start("DELAY_CUARTO_TABLERO_INTRO", HOLDER);

    Flow intro = room.Named("DELAY_CUARTO_TABLERO_INTRO");
    intro.Junction();
    intro.Then();
    intro.ShowBar(false);
    // Without this a second game would go on counting from the presses of the last one.
    intro.Add("SET_PRESIONADOS", "VAR", "SET", "PRESIONADOS")->Value = "0";
    intro.GoTo("CUARTO_TABLERO");
    intro.Show("MENSAJE_TABLERO");
    intro.Add("STOPALLSOUNDS", "FUNCTION", "STOPALLSOUNDS");
    intro.Decide("MOBILE").When("HAVE_MOBILE_DEVICE", "LUNCHER").Else();
    // A phone shows the videos in place of the game: first a word on how to come back.
    intro.Branch("LUNCHER").Add("", "LUNCHER");
    intro.ShowClip("mcFinalizar").Holds(50);
    // Everything but the continue button stays locked until its click releases the input.
    intro.BlockInput()->Locks.EnabledMenuItems = "TABLERO_CONTINUAR";
    intro.After("MUESTRA_FINALIZAR").Show("TABLERO_CONTINUAR");

    CountPresses(room);

    MessageButton(room, "Hollis");
    VideoButton(room, "Tamblo");
    MessageButton(room, "Kettaro");
    VideoButton(room, "Dusto");
    MessageButton(room, "Quorrin");
    VideoButton(room, "Yselde");
    VideoButton(room, "Quenna");
    room.Item("BOTON_REGLAS", "mcBotonReglas")
        .OnClick()
        .As("DELAY_INTRO")
        .Start("DELAY_CUARTO_INICIO_INTRO", "DELAY_CUARTO_INICIO");
    // The message must not take the clicks meant for the buttons.
    room.Item("MENSAJE_TABLERO", "mcMensajeTablero").IgnoresPointer();

    Flow goOn = room.Item("TABLERO_CONTINUAR", "mcTableroContinuar").OnClick();
    goOn.Junction();
    goOn.Then();
    goOn.ReleaseInput();
    goOn.HideClip("mcFinalizar");
    goOn.Hide("TABLERO_CONTINUAR");

    // Each of these starts hidden and is shown later by the intro or by the count.
    room.Hide({"mcBotonReglas", "mcMensajeTablero", "mcTextoReglas", "mcTableroContinuar",
               "mcFinalizar"});
}

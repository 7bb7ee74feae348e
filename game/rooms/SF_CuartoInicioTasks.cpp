/*
 * Builds the tasks of the room where the story opens and closes. Greeting brings in seven
 * characters, lets the villain speak and fades them out, then starts the flow of HandOut, which
 * moves each of them to a first room and sets up music, map and a starting variable. Finale plays
 * the closing scene in the same room and ends the game. Both scenes share the steps in Appear and
 * Vanish, and Lines chains the panels that their Talk steps open. Flows, panels and characters
 * find each other by string ids, so an id must be changed wherever it is used.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char HOLDER[] = "DELAY_CUARTO_INICIO";
// The one of the seven whom the flows wait for.
constexpr char LAST[] = "QUORRIN_CUARTO_INICIO";
// They jump as soon as he says that they are free.
constexpr char JOY[] = "FESTEJAN";
constexpr int kFadeFrames = 20;

// The id is the upper-cased name plus this room's suffix: "Quorrin" gives QUORRIN_CUARTO_INICIO,
// which is the very text of LAST. For other rooms SendHome builds the ids itself.
std::string ItemOf(const std::string& vexling) { return ToUpper(vexling) + "_CUARTO_INICIO"; }

// The villain comes into view, to his own music.
void Appear(Flow& flow) {
    flow.Add("STOP_FONDO_CELDA", "SOUND", "STOP")->Sound = "fondo_celda";
    flow.Play("GRUNTHAX", "Aparece").Waits();
    flow.Then();
    flow.Stop("GRUNTHAX", "Grunthax");
    flow.Add("START_GRUNTHAX_MUSIC", "SCENE", "CHANGE_MUSIC").Holds(8)->Sound = "grunthax_music";
    flow.Then();
}

// Fades all seven out and takes the flow past it. Six fade without a wait of their own; LAST comes
// at the end and carries the hold, so the closing Then follows him and the caller's next step
// finds the room empty. He must stay out of the loop.
void Vanish(Flow& flow, const std::string& sound) {
    flow.As("START_LASER_TRANSFORMA").Sound(sound);
    for (const char* vexling : {"Kettaro", "Hollis", "Tamblo", "Dusto", "Quenna", "Yselde"})
        flow.FadeOut(ItemOf(vexling), kFadeFrames);
    flow.FadeOut(LAST, kFadeFrames).Holds(20);
    flow.Then();
}

// All that was won is over: the villain keeps his word, and the game ends.
void Finale(Room& room) {
    Flow finale = room.Named("DELAY_CUARTO_INICIO_FIN");
    finale.Junction();
    finale.Then();
    finale.Stop("GRUNTHAX", "Normal");
    finale.GoTo("CUARTO_INICIO").Holds(20);
    finale.ShowBar(false);
    // The names are std::string because "mc" + vexling has to join two texts; with const char* it
    // would add two pointers and not compile. "Tamblo" gives the clip mcTamblo and, through
    // ItemOf, the item TAMBLO_CUARTO_INICIO.
    for (std::string vexling :
         {"Kettaro", "Hollis", "Tamblo", "Dusto", "Quenna", "Yselde", "Quorrin"}) {
        finale.Relocate("mc" + vexling, "CUARTO_INICIO");
        finale.Turn(LEFT, ItemOf(vexling));
        finale.LockFace("Normal", ItemOf(vexling));
    }
    finale.Add("DUMMY_4", "LUNCHER");
    finale.Then();
    finale.Sound("laser_dissolve2");
    for (const char* vexling : {"Kettaro", "Hollis", "Tamblo", "Dusto", "Quenna", "Yselde"})
        finale.FadeIn(ItemOf(vexling), kFadeFrames);
    finale.FadeIn(LAST, kFadeFrames).Holds(20);
    finale.Then().Junction("DUMMY_2").Holds(6);
    finale.Then();
    Appear(finale);

    // Opens a whole chain: Lines links this panel to GRUNTHAX_FINAL_2 and GRUNTHAX_FINAL_3. The
    // Talk with GRUNTHAX_FINAL_4 further down opens the second chain, of eight panels.
    finale.Talk("GRUNTHAX_FINAL_1").Holds(10);
    finale.Then().Junction("DUMMY_3");
    finale.Then();
    // Behind it they are out in the open.
    Step wall = finale.Add("PARED_GPLAY_SUBE", "MOVIE", "GOTOANDPLAY");
    wall->MovieName = "mcPared";
    wall->Label = "Sube";
    finale.ShowClip("mcSol");
    finale.FadeInClip("mcSol", 40);
    Vanish(finale, "laser_dissolve2");
    finale.Talk("GRUNTHAX_FINAL_4").Holds(30)->ClickCloses = false;
    finale.Then().Add("FIN_JUEGO", "FINISH_GAME", "", "Ganaste");

    // The main line of this flow does not lead here. The panel GRUNTHAX_FINAL_3 has JOY as its
    // TaskAtStart, so the cheering begins with that panel.
    finale.Branch(JOY).Junction();
    finale.Then();
    for (const char* vexling :
         {"Kettaro", "Hollis", "Tamblo", "Dusto", "Quenna", "Yselde", "Quorrin"})
        finale.Stop(ItemOf(vexling), "Festeja");
}

void Greeting(Room& room) {
    Flow intro = room.Named("DELAY_CUARTO_INICIO_INTRO");
    intro.Junction();
    intro.Then();
    intro.GoTo("CUARTO_INICIO");
    intro.ResumeMusic();
    intro.Sound("laser_disolucion_futurista");
    for (std::string vexling :
         {"Kettaro", "Hollis", "Yselde", "Dusto", "Quorrin", "Quenna", "Tamblo"}) {
        intro.Relocate("mc" + vexling, "CUARTO_INICIO");
        intro.ReleaseFace(ItemOf(vexling));
        intro.Turn(LEFT, ItemOf(vexling)).WithFace("Asustado");
        intro.FadeIn(ItemOf(vexling), 30);
    }
    intro.ShowBar();
    // Goes back to the step that fades Kettaro in, whose id is ENCIENDE_ plus his item id. The
    // villain's entry thus waits for a fade-in and not for the bar, which was added last.
    intro.After("ENCIENDE_KETTARO_CUARTO_INICIO").Junction("DUMMY_2").Holds(6);
    intro.Then();
    Appear(intro);

    intro.Talk("SALUDO_GRUNTHAX_1").Holds(5);
    // Appear has already played this label on this item, so the second time needs an id of its
    // own; otherwise both steps would go by the derived id GRUNTHAX_GPLAY_APARECE.
    intro.Then().As("GRUNTHAX_GPLAY_APARECE_2").Play("GRUNTHAX", "Aparece").Waits();
    intro.Then().Stop("GRUNTHAX", "Normal").Holds(20);
    intro.Then().Junction("DUMMY_3");
    intro.Then();
    Vanish(intro, "laser_transforma");
    // Joins the path of a player who skips the opening: both go on in the flow that HandOut
    // builds.
    intro.Start("DELAY_SKIP_INTRO", HOLDER);
}

void SendHome(Flow& handOut, const std::string& vexling, const std::string& room,
              const std::string& guide = "") {
    // A character is a different item in each room, while the clip keeps its name: "Yselde" and
    // "CUARTO_BRUNAL" give YSELDE_CUARTO_BRUNAL, and the clip stays mcYselde. Without a guide the
    // position is left alone.
    std::string item = ToUpper(vexling) + "_" + room;
    handOut.Relocate("mc" + vexling, room);
    handOut.ReleaseFace(item);
    if (!guide.empty()) handOut.Place(item, guide);
}

// Each of the seven goes into the first room of their wing. Also runs when the player skips all
// that comes before.
void HandOut(Room& room) {
    Flow handOut = room.Named("DELAY_SKIP_INTRO");
    // Whatever the later game relies on has to be set in this flow and not in Greeting, which the
    // player may cut short.
    handOut.Record->IsSkipIntro = true;
    handOut.Add("DUMMY", "LUNCHER");
    handOut.Then();
    handOut.Add("HIDESKIP", "FUNCTION", "HIDESKIP");
    handOut.ShowBar(false);
    SendHome(handOut, "Yselde", "CUARTO_BRUNAL", "mcGuiaStart");
    SendHome(handOut, "Quenna", "CUARTO_PREVIO_RYUK", "mcGuiaInicioQuenna");
    SendHome(handOut, "Hollis", "CUARTO_PREVIO_FANTASMA");
    SendHome(handOut, "Kettaro", "CUARTO_ISLA");
    SendHome(handOut, "Quorrin", "CUARTO_JASON");
    SendHome(handOut, "Dusto", "CUARTO_PREVIO_BENDY");
    SendHome(handOut, "Tamblo", "CUARTO_PREVIO_JABALI");
    handOut.Gain("MAPA");
    handOut.Add("ACTIVA_VISIBILIDAD", "VISIBILITY", "ENABLED");
    handOut.Add("STOPALLSOUNDS", "FUNCTION", "STOPALLSOUNDS");
    handOut.Add("CHANGE_MUSIC_FONDO_CELDA", "SCENE", "CHANGE_MUSIC")->Sound = "fondo_celda";
    // The value is set to 0 only while INICIO_FICHAS is not held; otherwise FICHAS_COLOCADAS stays
    // as it is.
    handOut.Decide("DECIDE_INICIO_FICHAS")
        .When("HAVE@INICIO_FICHAS", "NADA")
        .Else("SET_FICHAS_COLOCADAS");
    handOut.Start("DELAY_MUESTRA_MAPA", "DELAY_CUARTO_MAPA");
    handOut.Branch("SET_FICHAS_COLOCADAS").Add("", "VAR", "SET", "FICHAS_COLOCADAS")->Value = "0";
}

// The lines of a conversation, one after the other.
void Lines(Room& room, const std::vector<std::string>& names, const std::string& face) {
    // Each panel names its successor, and the last one gets an empty name. With three names, i = 0
    // leads to the second, and i = 2 to none, since 3 < 3 fails. The order in the list decides,
    // not the numbers in the ids: GRUNTHAX_FINAL_8 is followed by GRUNTHAX_FINAL_10.
    for (size_t i = 0; i < names.size(); i++) {
        bool byDusto = names[i] == "SALUDO_GRUNTHAX_9";
        std::string next = i + 1 < names.size() ? names[i + 1] : "";
        objBlock* line =
            room.Line(names[i], byDusto ? ItemOf("Dusto") : "GRUNTHAX", next, face, face);
        if (names[i].starts_with("SALUDO") && !byDusto) line->DeltaX = -25;
        // Above the heads of those who stand behind him.
        if (byDusto) line->DeltaY = -75;
        if (names[i] == "GRUNTHAX_FINAL_2") line->DeltaX = -50;
        if (names[i] == "GRUNTHAX_FINAL_3") {
            line->FontSize = 18;
            line->TaskAtStart = JOY;
        }
        if (names[i] == "SALUDO_GRUNTHAX_14") line->FontSize = 20;
    }
}

}  // namespace

// The cell of the seven: here the villain greets them, and here he lets them go.
void SF_CuartoInicioTasks(Room& room) {
    room.Scene->UseSortRules = true;
    // For whoever works on the finale.
    Flow newGame = room.OnNewGame();
    newGame.Junction();
    newGame.Then();
    for (const char* item :
         {"MASO", "CANASTA", "SOGA_INV", "ANZUELO", "TIJERA_INV", "HONDA_INV", "ACEITE"})
        newGame.Gain(item);
    newGame.As("DELAY_FIN").Start("DELAY_CUARTO_INICIO_FIN", HOLDER);

    Finale(room);
    Greeting(room);
    HandOut(room);

    for (const char* vexling :
         {"Hollis", "Kettaro", "Yselde", "Tamblo", "Quenna", "Quorrin", "Dusto"})
        NoClick(room.Character(ItemOf(vexling), std::string("mc") + vexling));
    // His words hang over the roof of his booth, not above it: there the opening is skipped.
    room.Item("GRUNTHAX", "mcGrunthax").IgnoresPointer()->AdjustPanelPosition = false;
    room.Hide({"mcZoom"});

    // The first id of each list is the one that a Talk step opens, in Finale for two of them and
    // in Greeting for the third. A panel put ahead of it would be passed over.
    Lines(room, {"GRUNTHAX_FINAL_1", "GRUNTHAX_FINAL_2", "GRUNTHAX_FINAL_3"}, "Normal");
    Lines(room,
          {"GRUNTHAX_FINAL_4", "GRUNTHAX_FINAL_5", "GRUNTHAX_FINAL_6", "GRUNTHAX_FINAL_6b",
           "GRUNTHAX_FINAL_7", "GRUNTHAX_FINAL_8", "GRUNTHAX_FINAL_10", "GRUNTHAX_FINAL_11"},
          "Normal");
    Lines(room,
          {"SALUDO_GRUNTHAX_1", "SALUDO_GRUNTHAX_2", "SALUDO_GRUNTHAX_2b", "SALUDO_GRUNTHAX_3",
           "SALUDO_GRUNTHAX_4", "SALUDO_GRUNTHAX_5", "SALUDO_GRUNTHAX_6", "SALUDO_GRUNTHAX_7",
           "SALUDO_GRUNTHAX_8", "SALUDO_GRUNTHAX_9", "SALUDO_GRUNTHAX_10", "SALUDO_GRUNTHAX_11",
           "SALUDO_GRUNTHAX_12", "SALUDO_GRUNTHAX_12b", "SALUDO_GRUNTHAX_13", "SALUDO_GRUNTHAX_14"},
          "Asustado");
}

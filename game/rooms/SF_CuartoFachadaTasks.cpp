/*
 * Plays the opening scene with two flows: the new-game flow hides the bar and starts a delay, and
 * the flow registered under that delay's name walks the seven in, lets them speak in turn and
 * starts the delay for the next room. Only the string DELAY_CUARTO_FACHADA_INTRO joins the two, so
 * it must read the same in both.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

// Names the walk so that later steps can wait for it: Quenna gives the step CAMINAR_QUENNA, the
// guide mcGuiaHablaQuenna and the clip mcQuenna.
void Arrive(Flow& arrival, const std::string& name, const std::string& side) {
    arrival.As("CAMINAR_" + ToUpper(name)).WalkTo("mcGuiaHabla" + name, side).By("mc" + name);
}

// Whoever speaks turns to us and lifts a hand, then looks at the others again.
Step Tell(Flow& arrival, const std::string& line, const std::string& name,
          const std::string& side) {
    // Must equal the key registered with room.Character below: Quorrin becomes
    // QUORRIN_CUARTO_FACHADA.
    std::string item = ToUpper(name) + "_CUARTO_FACHADA";
    arrival.Stop(item, "Cuenta");
    Step said = arrival.Say(line, item);
    arrival.Then().Turn(side, item);
    // Hands back the speech, not the turn after it, so that Offset at the call moves the panel.
    return said;
}

}  // namespace

// The story begins in front of a games convention: the seven arrive and talk.
void SF_CuartoFachadaTasks(Room& room) {
    Flow newGame = room.OnNewGame();
    newGame.ShowBar(false);
    newGame.Then().Junction();
    newGame.Then();
    newGame.Add("SHOWSKIP", "FUNCTION", "SHOWSKIP");
    newGame.As("DELAY_INTRO").Start("DELAY_CUARTO_FACHADA_INTRO");

    Flow arrival = room.Named("DELAY_CUARTO_FACHADA_INTRO");
    arrival.Junction();
    arrival.Then();
    Arrive(arrival, "Hollis", RIGHT);
    Arrive(arrival, "Kettaro", RIGHT);
    Arrive(arrival, "Yselde", LEFT);
    Arrive(arrival, "Quorrin", LEFT);
    Arrive(arrival, "Quenna", LEFT);
    Arrive(arrival, "Tamblo", RIGHT);
    Arrive(arrival, "Dusto", RIGHT);
    // The talk waits for Quenna's walk by name, not for the walk written last, which is Dusto's.
    arrival.After("CAMINAR_QUENNA");
    Tell(arrival, "PANEL_1", "Quorrin", LEFT).Offset(50, 10);
    Tell(arrival, "PANEL_2", "Dusto", RIGHT).Offset(0, -30);
    Tell(arrival, "PANEL_3", "Yselde", LEFT).Offset(0, 10);
    Tell(arrival, "PANEL_4", "Kettaro", RIGHT).Offset(0, 10);
    Tell(arrival, "PANEL_5", "Hollis", RIGHT).Offset(0, 10);
    Tell(arrival, "PANEL_6", "Tamblo", RIGHT).Offset(0, 10);
    Tell(arrival, "PANEL_7", "Quenna", LEFT).Offset(0, 10);
    arrival.As("DELAY_INTRO").Start("DELAY_CUARTO_MODULOS_INTRO", "DELAY_CUARTO_MODULOS");

    NoClick(room.Character("KETTARO_CUARTO_FACHADA", "mcKettaro"));
    NoClick(room.Character("HOLLIS_CUARTO_FACHADA", "mcHollis"));
    NoClick(room.Character("QUENNA_CUARTO_FACHADA", "mcQuenna"));
    NoClick(room.Character("QUORRIN_CUARTO_FACHADA", "mcQuorrin"));
    NoClick(room.Character("DUSTO_CUARTO_FACHADA", "mcDusto"));
    NoClick(room.Character("TAMBLO_CUARTO_FACHADA", "mcTamblo"));
    NoClick(room.Character("YSELDE_CUARTO_FACHADA", "mcYselde"));
    NoClick(room.Character("CHANCHO_CUARTO_FACHADA", "mcChancho"));
}

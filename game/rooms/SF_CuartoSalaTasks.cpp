/*
 * Plays one scripted scene: a henchman reports to the villain and walks out, and the villain then
 * speaks to the player and leaves too. It is a single flow, from DELAY_CUARTO_SALA_INTRO to the
 * start of DELAY_CUARTO_TABLERO_INTRO; the rest sets up the actors and the chair.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char HENCHMAN[] = "CHANCHO_CUARTO_SALA";
constexpr char VILLAIN[] = "GRUNTHAX_SALA_CUARTO_SALA";

}  // namespace

// The henchman reports to his master, who then turns to the player.
void SF_CuartoSalaTasks(Room& room) {
    Flow newGame = room.OnNewGame();
    newGame.Junction().Holds(40);
    newGame.Then().Add("SHOW_AD", "SHOW_AD", "NORMAL");

    Flow intro = room.Named("DELAY_CUARTO_SALA_INTRO");
    intro.Junction();
    intro.Then();
    intro.ShowBar(false);
    intro.GoTo("CUARTO_SALA");
    intro.WalkTo("mcGuiaEntraChancho", LEFT).By("mcChancho");
    intro.Then();
    intro.Say("COMENTA_MISION", HENCHMAN);
    intro.Stop(VILLAIN, "MiraChancho");
    // The answer is tied to the report by name, because the step added last is the villain's
    // MiraChancho pose.
    intro.After("COMENTA_MISION").Say("COMENTA_TODOS", VILLAIN);
    intro.Then();
    intro.Say("COMENTA_CELDAS", HENCHMAN);
    intro.LockFace("Malevolo", VILLAIN);
    intro.After("COMENTA_CELDAS").Say("COMENTA_TRABAJO", VILLAIN);
    intro.Then().WalkTo("mcGuiaSalePigface", LEFT).By("mcChancho");

    intro.Then().Play(VILLAIN, "BajaSillon").Waits();
    intro.Then();
    intro.Snap(VILLAIN);
    intro.Turn(FRONT, VILLAIN).Holds(15);
    intro.Say("COMENTA_VERAN", VILLAIN);
    intro.Then().Say("COMENTA_ANTES", VILLAIN);
    intro.Then().Say("COMENTA_VERLOS", VILLAIN);
    intro.Then().Say("COMENTA_SUERTE", VILLAIN);
    intro.Then().Say("COMENTA_IGUAL", VILLAIN).Stays();
    intro.Then();
    // The mask is set before he starts walking, so that it already applies on his way out.
    intro.Mask("mcGrunthaxSala", "mcMaskSala");
    intro.WalkTo("mcGuiaSaleGrunthax", LEFT).By("mcGrunthaxSala");
    intro.Then().As("DELAY_INTRO").Start("DELAY_CUARTO_TABLERO_INTRO", "DELAY_CUARTO_TABLERO");

    NoClick(room.Character(VILLAIN, "mcGrunthaxSala"));
    NoClick(room.Character(HENCHMAN, "mcChancho"));
    room.Item("SILLON_SALA", "mcSillonSala").IgnoresPointer();
    room.Hide({"mcMaskSala"});
}

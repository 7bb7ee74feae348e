/*
 * Sets up a junction room where a mouse can be set loose and the way left hands the game to
 * another character. Using the mouse item shows a second, walking mouse, sends it off behind a
 * mask and then starts a flow in the clown's room. The walking mouse and its mask are hidden at
 * setup until that happens.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

// It runs out of sight, and scares the clown in the next room.
void SetMouseDown(Thing place) {
    Flow mouse = place.OnUse("RATON_INV");
    ReachAt(mouse, "mcGuiaPoneRaton", RIGHT, "AgachaPerfil");
    mouse.Show("RATON_HARLEY_CUARTO_PREVIO_HARLEY").Holds(15);
    mouse.Lose("RATON_INV");
    mouse.Hide("AUX_RATON");
    mouse.Turn(RIGHT).Holds(15);

    // Goes back to the moment the mouse appeared, so its run does not wait for the character to
    // turn. The mask must be on before the walk and comes off after it.
    mouse.After("MUESTRA_RATON_HARLEY_CUARTO_PREVIO_HARLEY");
    mouse.Mask("mcRatonHarley", "mcMaskRaton");
    mouse.WalkTo("mcGuiaSaleRaton", LEFT).By("mcRatonHarley")->WalkSpeed = "SLOW";
    mouse.Then().Unmask("mcRatonHarley");
    mouse.Then().Start("DELAY_CUARTO_HARLEY_RATON", "DELAY_CUARTO_HARLEY");
}

}  // namespace

// A hollow tree with four ways out. One of them leads to a clown who is afraid of mice.
void SF_CuartoPrevioHarleyTasks(Room& room) {
    Flow newGame = TryOut(room, {"GUANTES_HARLEY_INV", "PESCERA_INV", "RED_METALICA_INV",
                                 "RATON_INV", "DRON_INV", "CONTROL_DRON_INV"});
    // The drone control is handed out above without being picked up, so its flag is set by hand.
    newGame.Remember("AGARRO_CONTROL_DRON");
    for (const char* item : {"CELULAR_INV", "LAPICERO_LIBRO_INV", "PERRITO_INV", "MANZANA_RYUK_INV",
                             "TERMITA_RYUK_INV", "LINTERNA_INV", "PASTILLA_RYUK_INV",
                             "SERRUCHO_INV", "LIBRO_RYUK_INV", "GANADOR1_INV"})
        newGame.Gain(item);

    room.Named("DELAY_CUARTO_PREVIO_HARLEY_INTRO").Junction();

    NoClick(room.Character("RATON_HARLEY_CUARTO_PREVIO_HARLEY", "mcRatonHarley"));
    NoClick(room.Character("QUORRIN_CUARTO_PREVIO_HARLEY", "mcQuorrin"));
    SetMouseDown(room.Item("AUX_RATON", "mcAuxRaton").IgnoresPointer());
    TakeOver(room.Item("MADERA_GRANDE", "mcMaderaGrande"), LEFT, "EstiraManoPerfil",
             "TABLA_BRUNAL_INV");

    LinkButton(room, "BOTON_QUORRIN_MADERA", "mcBotonQuorrinMadera", "QUORRIN");
    IntroArrow(room, "DERECHA", "HARLEY");
    // The two ways to this room arrive at different arrows, left from here and up from ABAJO. The
    // exits on the other side lead back to the matching arrows, so change them in pairs.
    ExitArrow(room, "ARRIBA", "CUARTO_PREVIO_JASON", RIGHT, "mcFlechaIzquierda.mcTarget");
    // Into Quenna's wing, where she goes on.
    Flow left =
        ExitArrow(room, "IZQUIERDA", "CUARTO_PREVIO_RYUK", LEFT, "mcFlechaDerecha.mcTarget");
    left.Relocate("mcQuenna", "CUARTO_PREVIO_RYUK");
    left.Control("mcQuenna");
    ExitArrow(room, "ABAJO", "CUARTO_PREVIO_JASON", FRONT, "mcFlechaArriba.mcTarget");

    room.Hide({"mcRatonHarley", "mcMaskRaton"});
}

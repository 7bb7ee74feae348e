/*
 * Sets up a room of things to take and three exits, where the phone behaves differently according
 * to who holds it. Its box flow first asks who is being played, then, for the winner, whether the
 * errand in the sleeper's room has begun. The note about the link button is hidden when no video
 * channel address is configured.
 */
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

// Quenna's first room: four things to take, three ways out, no danger.
void SF_CuartoPrevioRyukTasks(Room& room) {
    TryOut(room, {"MANZANA_RYUK_INV", "PERRITO_INV"});

    room.Named("DELAY_CUARTO_PREVIO_RYUK_INTRO").Junction();

    NoClick(room.Character("QUENNA_CUARTO_PREVIO_RYUK", "mcQuenna"));

    PickUp(room.Item("LINTERNA_INV", "mcLinternaInv"), RIGHT, "AgachaPerfil");

    Thing phone = room.Item("CELULAR_INV", "mcCelularInv");
    PickUp(phone, BACK, "AgachaEspalda");

    // Only the contest winner looks at the phone; everybody else takes it in hand.
    Flow box = phone.OnBox();
    // The winner gets a menu with two entries, to look at the phone or to take it in hand. Anybody
    // else goes straight to the second.
    box.Decide("DECIDE_GANADOR1").When("CURCHAR_IS@mcGanador1", "MENU1").Else("DELIVER");
    box.Branch("MENU1").Menu({"DECIDE_ACTIVO_TIEMPO_1_JASON", "DELIVER"});
    box.Branch("DECIDE_ACTIVO_TIEMPO_1_JASON")
        .Decide()
        .When("HAVE@ACTIVO_TIEMPO_1_JASON", "GANADOR1_CUARTO_PREVIO_JASON_GPLAY_VE_CELULAR")
        .Else("SCREEN_CELULAR_SIN_JASON");
    box.Branch("GANADOR1_CUARTO_PREVIO_JASON_GPLAY_VE_CELULAR")
        .Play("GANADOR1_CUARTO_PREVIO_JASON", "VeCelular")
        .Waits();
    box.Screen("mcScreen", "Celular");
    box.Stop("GANADOR1_CUARTO_PREVIO_JASON", "VeCelular2");
    // Looking counts only here, after the screen with the picture. The screen without the sleeper
    // leaves GANADOR_VIO_JASON unset, so looking too early gains nothing.
    box.After("SCREEN_CELULAR").Remember("GANADOR_VIO_JASON");
    box.Branch("SCREEN_CELULAR_SIN_JASON").Screen("mcScreen", "CelularSinJason");
    box.Branch("DELIVER").TakeInHand();

    TakeOver(room.Item("MADERA_JABALI_ESC", "mcMaderaJabaliEsc"), BACK, "EstiraManoEspalda",
             "MADERA_INV");
    PickUp(room.Item("PASTILLA_RYUK_INV", "mcPastillaRyukInv"), RIGHT, "AgachaPerfil");

    LinkButton(room, "BOTON_QUENNA_PREVIO_RYUK", "mcBotonQuennaPrevioRyuk", "QUENNA");
    // The note that explains the button.
    if (engine->Game->VideoChannelsUrl.empty()) room.Hide({"mcNotaBoton"});
    IntroArrow(room, "DERECHA", "RYUK");
    ExitArrow(room, "ARRIBA", "CUARTO_ARANA", RIGHT, "mcFlechaIzquierda.mcTarget");
    IntroArrow(room, "IZQUIERDA", "GANADOR");
}

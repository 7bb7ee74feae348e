/*
 * Sets up a room with one thing to take and two ways on: the right arrow, and a planet that is
 * clicked like any other item but works as a door.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

// Tamblo's first room, without danger: the planet on its beam is a door.
void SF_CuartoPrevioJabaliTasks(Room& room) {
    TryOut(room,
           {"MASCARA_OXIGENO_ALIEN_INV", "ANTENA_INV", "BATERIA_INV", "MADERA_INV", "PERCHERO_INV",
            "MONIGOTE_INV", "CONTROL_JABALI_INV", "MANO_MECANICA_INV", "TIJERA_INV"});

    room.Named("DELAY_CUARTO_PREVIO_JABALI_INTRO").Junction();

    NoClick(room.Character("TAMBLO_CUARTO_PREVIO_JABALI", "mcTamblo"));

    Flow touch = room.Item("PLANET", "mcPlanet").OnClick();
    touch.WalkToTarget(LEFT);
    touch.Then().Stop(CURRENT, "EstiraManoPerfil").Holds(10);
    // Starts the other room's intro by name after the reach has been held for 10, with no GoTo
    // here.
    touch.Then().As("DELAY_INTRO").Start("DELAY_CUARTO_ALIEN_INTRO", "DELAY_CUARTO_ALIEN");

    PickUp(room.Item("SERRUCHO_INV", "mcSerruchoInv"), LEFT, "AgachaPerfil");

    LinkButton(room, "BOTON_TAMBLO_PREVIO_JABALI", "mcBotonTambloPrevioJabali", "TAMBLO");
    IntroArrow(room, "DERECHA", "JABALI");
}

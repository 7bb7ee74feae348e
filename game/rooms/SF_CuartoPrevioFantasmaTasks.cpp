/*
 * Sets up a quiet room with two things to pick up, a link button and two exits, with no state of
 * its own to keep.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

// Hollis's first room: a little dog and a drone to take.
void SF_CuartoPrevioFantasmaTasks(Room& room) {
    TryOut(room, {"MOISES_INV", "SKATE_INV", "CONTROL_INV"});

    room.Named("DELAY_CUARTO_PREVIO_FANTASMA_INTRO").Junction();

    NoClick(room.Character("HOLLIS_CUARTO_PREVIO_FANTASMA", "mcHollis"));
    PickUp(room.Item("PERRITO_INV", "mcPerritoInv"), LEFT, "EstiraManoPerfil");
    PickUp(room.Item("DRON_INV", "mcDronInv"), RIGHT, "AgachaPerfil");

    LinkButton(room, "BOTON_HOLLIS_PREVIO_FANTASMA", "mcBotonHollisPrevioFantasma", "HOLLIS");
    // Both exits lead in at the left arrow of the room beyond, facing right.
    ExitArrow(room, "ABAJO", "CUARTO_TUMBA_ZOMBIES", RIGHT, "mcFlechaIzquierda.mcTarget");
    ExitArrow(room, "DERECHA", "CUARTO_FANTASMA", RIGHT, "mcFlechaIzquierda.mcTarget");
}

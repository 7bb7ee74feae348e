/*
 * Shows the caption room twice for a fixed time, with the bar hidden, and each time passes on to a
 * flow kept by another room.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Room.h"

// A caption while the story jumps in time: once in the opening, once in the ink studio.
void SF_CuartoLeyendaTasks(Room& room) {
    Flow newGame = room.OnNewGame();
    newGame.Junction();
    newGame.Then().Add("FIN_JUEGO", "FINISH_GAME", "", "Ganaste");

    Flow ink = room.Named("DELAY_CUARTO_LEYENDA_BENDY_INTRO");
    ink.Junction();
    ink.Then();
    ink.GoTo("CUARTO_LEYENDA");
    ink.ShowBar(false);
    // This visit picks its own caption; the opening leaves the text as it is drawn.
    ink.Stop("LEYENDA_TEXTO", "2Minutos");
    ink.Junction("DUMMY_2").Holds(60);
    ink.Then()
        .As("DELAY_BENDY_DESNUDO")
        .Start("DELAY_CUARTO_BENDY_BENDY_DESNUDO", "DELAY_CUARTO_BENDY");

    Flow opening = room.Named("DELAY_CUARTO_LEYENDA_INTRO");
    opening.Junction();
    opening.Then();
    opening.GoTo("CUARTO_LEYENDA");
    opening.ShowBar(false);
    // Tied to the room change by name, so the hold counts from the arrival.
    opening.After("A_CUARTO_LEYENDA").Junction("DUMMY_2").Holds(60);
    opening.Then().As("DELAY_INTRO").Start("DELAY_CUARTO_SALA_INTRO", "DELAY_CUARTO_SALA");

    room.Item("LEYENDA_TEXTO", "mcLeyendaTexto").IgnoresPointer();
}

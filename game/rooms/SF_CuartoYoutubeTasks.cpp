#include "game/rooms/RoomScripts.h"
#include "game/world/Room.h"

// A screen with one button, back to the map.
void SF_CuartoYoutubeTasks(Room& room) {
    room.OnNewGame().Junction();
    room.Named("DELAY_CUARTO_YOUTUBE_INTRO").Junction();
    room.Item("CERRAR_MAPA_YOUTUBE", "mcCerrarMapaYoutube")
        .OnClick()
        .Start("DELAY_MUESTRA_MAPA", "DELAY_CUARTO_MAPA");
}

/*
 * Declares the function that builds each room's script, and the table through which a room's name
 * and sound are tied to it. A new room needs its function here and a row in kRooms. The row
 * belongs at the end, because inserting it between others would shift the places that saved games
 * count on.
 */
#pragma once

#include <vector>

// Only references to Room are used here, so the sources that include this need its full definition
// only when they work with one.
struct Room;

// One script a room, in a source of its own.
void SF_CuartoMapaTasks(Room& room);
void SF_CuartoLeyendaTasks(Room& room);
void SF_CuartoSalaTasks(Room& room);
void SF_CuartoFachadaTasks(Room& room);
void SF_CuartoModulosTasks(Room& room);
void SF_CuartoInicioTasks(Room& room);
void SF_CuartoTableroTasks(Room& room);
void SF_CuartoPrevioRyukTasks(Room& room);
void SF_CuartoRyukTasks(Room& room);
void SF_CuartoHarleyTasks(Room& room);
void SF_CuartoPrevioHarleyTasks(Room& room);
void SF_CuartoAlienTasks(Room& room);
void SF_CuartoFantasmaTasks(Room& room);
void SF_CuartoGanadorTasks(Room& room);
void SF_CuartoPrevioJasonTasks(Room& room);
void SF_CuartoJasonTasks(Room& room);
void SF_CuartoAranaTasks(Room& room);
void SF_CuartoPrevioJabaliTasks(Room& room);
void SF_CuartoJabaliTasks(Room& room);
void SF_CuartoIslaTasks(Room& room);
void SF_CuartoTumbaZombiesTasks(Room& room);
void SF_CuartoBendyTasks(Room& room);
void SF_CuartoMaquinaTasks(Room& room);
void SF_CuartoConejoTasks(Room& room);
void SF_CuartoRogerTasks(Room& room);
void SF_CuartoPrevioSlenderTasks(Room& room);
void SF_CuartoSlenderTasks(Room& room);
void SF_CuartoBrunalTasks(Room& room);
void SF_CuartoClaveBendyTasks(Room& room);
void SF_CuartoPrevioBendyTasks(Room& room);
void SF_CuartoPrevioFantasmaTasks(Room& room);
void SF_CuartoYoutubeTasks(Room& room);

struct RoomRow {
    // Without "CUARTO_".
    const char* Name;
    const char* AmbientSound;
    // All the functions above have this signature, so a row can point to its script directly.
    void (*Build)(Room& room);
};

// All rooms. Saved games count on their order.
extern const std::vector<RoomRow> kRooms;

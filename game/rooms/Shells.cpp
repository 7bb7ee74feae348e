#include "engine/world/objScene.h"
#include "engine/world/objSceneGroup.h"
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"
#include "stage/Clip.h"

namespace {

// A room that has its drawing but no script yet: whoever is drawn in it stands there, and its
// arrows lead to the wing's first room.
void Shell(Room& room) {
    const std::string& scene = room.Scene->Name;
    room.Named("DELAY_" + scene + "_INTRO").GoTo(scene, FRONT);
    for (std::string name : {"Quenna", "Yselde", "Dusto", "Quorrin", "Tamblo", "Hollis", "Kettaro"})
        if (room.Scene->Movie->Child("mc" + name))
            NoClick(room.Character(ToUpper(name) + "_" + scene, "mc" + name));
    const std::string& first = FindGroupWithScene(scene)->Scenes.front().Scene;
    for (std::string way : {"Izquierda", "Derecha", "Arriba", "Abajo"})
        if (room.Scene->Movie->Child("mcFlecha" + way))
            ExitArrow(room, ToUpper(way), first, FRONT, "");
}

}  // namespace

// Delete a room's line once its script is there.
void SF_CuartoIslaTasks(Room& room) { Shell(room); }
void SF_CuartoMaquinaTasks(Room& room) { Shell(room); }

/*
 * Connects rooms, characters, floors and texts to the engine. BringWorld sets up the scene groups
 * and the translation at once, but otherwise stores functions in the Document that run later,
 * while the game loads. BeginIn replaces one of these functions to start in a chosen room, so it
 * has to be called after BringWorld, which would overwrite it.
 */
#include "game/world/GameWorld.h"

#include <algorithm>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/run/Loader.h"
#include "engine/world/Registry.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objSceneGroup.h"
#include "game/rooms/RoomScripts.h"
#include "game/world/Characters.h"
#include "game/world/Floors.h"
#include "game/world/Room.h"
#include "game/world/SecretCodes.h"
#include "stage/Stage.h"

namespace {

struct Wing {
    const char* Name;
    const char* Character;
    // The first one is where the character stands when the player first comes.
    std::vector<std::string> Rooms;
};

const std::vector<Wing> kWings = {
    {"KETTARO", "mcKettaro", {"ISLA", "PREVIO_SLENDER", "SLENDER", "CLAVE_BENDY"}},
    {"QUORRIN", "mcQuorrin", {"JASON", "PREVIO_HARLEY", "HARLEY", "PREVIO_JASON"}},
    {"QUENNA", "mcQuenna", {"PREVIO_RYUK", "GANADOR", "RYUK", "ARANA"}},
    {"YSELDE", "mcYselde", {"BRUNAL", "CONEJO", "ROGER"}},
    {"TAMBLO", "mcTamblo", {"PREVIO_JABALI", "ALIEN", "JABALI"}},
    {"DUSTO", "mcDusto", {"PREVIO_BENDY", "BENDY", "MAQUINA"}},
    {"HOLLIS", "mcHollis", {"PREVIO_FANTASMA", "TUMBA_ZOMBIES", "FANTASMA"}},
};

std::string SceneName(const std::string& room) { return "CUARTO_" + room; }

// Rooms lie below everything else on the root.
void AddScenes() {
    for (const RoomRow& row : kRooms) {
        std::string scene = SceneName(row.Name);
        stage::Clip* clip = engine->Stage->Make(SceneMovieName(scene), SceneMovieName(scene));
        if (clip) {
            engine->Root->Add(clip);
            // Done for each room in turn, so a later row of kRooms ends up below the earlier ones.
            engine->Root->Move(clip, 0);
        }
        // Reached without a drawing too; the scene is then added with a null clip.
        AddScene(scene, clip, row.AmbientSound);
    }
}

void BuildRoom(const RoomRow& row, GameTexts& texts) {
    // PREVIO_RYUK has its texts under "cuarto_previo_ryuk". Where there is no such table, an empty
    // one is made here.
    TextTable& table = texts.Tables["cuarto_" + ToLower(row.Name)];
    Room room(row.Name, table);
    row.Build(room);
    // Looked at after Build, when the room has asked for its texts.
    for (const std::string& text : table.Missing)
        WriteLog("ERROR!!!: " + room.Scene->Name + " no tiene el texto: " + text);
}

}  // namespace

void BringWorld(Document& game, GameTexts& texts) {
    for (const auto& [name, table] : texts.Tables)
        for (const std::string& fault : table.Faults) WriteError(fault);
    // Holds texts by reference, as the room scripts below do, so it must outlive the stage and the
    // document.
    engine->Stage->Translate = [&texts](const std::string& text) { return texts.Translate(text); };
    for (const Wing& wing : kWings)
        for (const std::string& room : wing.Rooms)
            AddSceneToGroup(wing.Name, SceneName(room), wing.Character);

    game.InitScenes = [] {
        AddScenes();
        DrawSecretCodes();
    };
    game.OnAfterPerform = ShowSecretCodes;
    for (const RoomRow& row : kRooms)
        game.RoomScripts[RoomScriptName(SceneName(row.Name))] = [&row, &texts] {
            BuildRoom(row, texts);
        };
    game.InitCharacters = InitCharacters;
    game.InitTerrainMaps = InitTerrainMaps;
    game.InitItemBaseCache = InitItemBaseCache;
}

void BeginIn(const std::string& room, Document& game) {
    game.SkipPresentation = true;
    // The room is copied, because this runs after BeginIn has returned. The usual start is set
    // first and then overridden: for "ALIEN", mcTamblo moves from CUARTO_JABALI to CUARTO_ALIEN
    // and becomes the one under control.
    game.InitCharacters = [room] {
        InitCharacters();
        for (const Wing& wing : kWings) {
            // A room that is in no wing, such as FACHADA, leaves the usual start as it is.
            if (std::ranges::count(wing.Rooms, room) == 0) continue;
            for (objMovieCharacter* who : engine->MovieCharacters)
                who->StartCharacter = who->MovieName == wing.Character;
            FindMovieCharacter(wing.Character)->StartScene = SceneName(room);
        }
    };
}

// Gives the 24 rooms of kWings in their order there, without "CUARTO_", which is the form that
// BeginIn takes.
std::vector<std::string> RoomsToBeginIn() {
    std::vector<std::string> rooms;
    for (const Wing& wing : kWings) rooms.insert(rooms.end(), wing.Rooms.begin(), wing.Rooms.end());
    return rooms;
}

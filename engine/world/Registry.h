#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Table.h"
#include "engine/core/Value.h"

// The tables of the world: how scenes, items and the smaller records are declared and found again.
// Whatever is looked for and not there is null, without a message, unless it says otherwise.

namespace stage {
class Clip;
}

struct objItem;
struct objMovieCharacter;
struct objScene;
struct objTask;

// A record that a clip of the game adds to the saved game.
struct objCustomData {
    std::string Name;
    int Index = 0;
    std::function<std::string()> Save;
    std::function<void(const std::string& text)> Load;
};

// A game within the game. Its clip may offer the operations "Pause", "Process", "Restart" and
// "Reset".
struct objMinigame {
    static constexpr int STOPPED = 101;
    static constexpr int RUNNING = 102;
    static constexpr int PAUSED = 103;

    std::string Name;
    int Index = 0;
    stage::Clip* Movie = nullptr;
    int State = STOPPED;
};

// Items that are collected as a set.
struct objFamily {
    std::string Name;
    int Index = 0;
    int nItems = 0;
    int nCollected = 0;

    bool IsComplete() const { return nCollected == nItems; }
};

struct RegistryState {
    // The first item of each name. Filled once all rooms are built; nothing is found before.
    std::map<std::string, objItem*> ItemIndex;
    // Declared twice in a room; kept so that the room script can go on with them.
    std::vector<std::unique_ptr<objItem>> RefusedItems;
    Table<objCustomData> CustomData;
    Table<objMinigame> Minigames;
    // Items that are counted together.
    Table<objFamily> ItemCounters;
};

// Null when it was refused: no clip, a clip of several frames, or a name that is taken.
objScene* AddScene(const std::string& name, stage::Clip* clip, const std::string& ambientalSound);
// "mcCuartoIsla" for "CUARTO_ISLA".
std::string SceneMovieName(const std::string& sceneName);
std::string ToCamelCase(const std::string& name);
// "CURRENT_SCENE" is the current one.
objScene* FindScene(const std::string& name);
objScene* FindSceneByMovie(const std::string& movieName);

// Adds an item to the current scene; objItem tells the kinds. `clip` is a clip, the name of a child
// of the scene's clip, or nothing. A clip or name that the scene already holds is refused: the item
// then takes no part.
objItem* AddItem(const Value& clip, const std::string& name, char kind, const Value& text = {},
                 bool hideShadow = false);
// Brings the parts of an item's clip (base, front, target and so on) to the frame of its drawing.
void SyncItemParts(stage::Clip* clip);
void SyncFrame(stage::Clip* part, const stage::Clip* source);
// By name, or "CURRENT_CHARACTER" and "CURCHAR"; with a task also "TARGET" and "DRAGGED_ITEM" of
// its flow. Names are found once all rooms are built.
objItem* FindItem(const std::string& name, const objTask* task = nullptr);
void BuildItemIndex();

// Gives a character's item the record that all copies of this character share.
void EnsureMovieCharacter(objItem* item);
objMovieCharacter* FindMovieCharacter(const std::string& movieName);
objScene* GetCharacterScene(const std::string& movieName);
void AddWalkingMovieCharacter(objMovieCharacter* who);
void RemoveWalkingMovieCharacter(objMovieCharacter* who);
// Who walks to a clicked point.
objMovieCharacter* FindTaskWalker();

objCustomData* AddCustomData(const std::string& name);
objCustomData* FindCustomData(const std::string& name);

objMinigame* AddMinigame(const std::string& name, stage::Clip* clip);
objMinigame* FindMinigame(const std::string& name);
void PauseMinigames();
void ProcessMinigames();
void RestartMinigames();
void ResetMinigames();

objFamily* AddFamily(const std::string& name);
objFamily* FindFamily(const std::string& name);

/*
 * Declares the rooms, items, characters and smaller records of the game and finds them again.
 * AddScene makes its room the current one, and AddItem then puts items into that room, so a room
 * must be added before its items. The tables own the records and hand out plain pointers. Once all
 * rooms are built, BuildItemIndex makes items available to FindItem by name. Characters are shared
 * across rooms by clip name, and mini-games are driven through named operations on their clips.
 */
#include "engine/world/Registry.h"

#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Stop.h"
#include "engine/core/TesterTools.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/world/Walking.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"

namespace {

template <typename Record>
Record* FindByName(const Table<Record>& table, const std::string& name) {
    for (Record* record : table)
        if (record->Name == name) return record;
    return nullptr;
}

// A name that is already taken is not refused here; callers that need unique names must check
// first.
template <typename Record>
Record* AddNamed(Table<Record>& table, const std::string& name) {
    auto record = std::make_unique<Record>();
    record->Name = name;
    return table.Add(std::move(record));
}

void HideParts(stage::Clip* clip, bool hideShadow) {
    HideHelperParts(*clip);
    if (stage::Clip* ground = clip->Child("mcFondo")) ground->Alpha = 0;
    if (hideShadow) clip->ShowChild("mcSombra", false);
}

// The clip that an item is declared with: given itself, or by its name in the current room.
stage::Clip* ItemClip(const Value& clip, char kind) {
    // Anything but text is taken as the clip itself. A missing child is reported for kind 'W'
    // alone; for other kinds the item simply has no clip.
    if (!clip.IsText()) return clip.ToClip();
    stage::Clip* room = engine->curScene->Movie;
    stage::Clip* found = room->Child(clip.ToText());
    if (!found && kind == 'W')
        WriteLog("FATAL ERROR: NO EXISTE EL MOVIE:" + clip.ToText() +
                 " en la escena = " + room->Name);
    return found;
}

// Lets a mini-game's clip do something, if it can.
void Offer(const objMinigame& game, const std::string& operation) {
    // An operation that the clip does not have is passed over without a message. The game must
    // have a clip, as it is not tested here.
    const auto& operations = game.Movie->Data->Operations;
    if (auto found = operations.find(operation); found != operations.end()) found->second("");
}

}  // namespace

// Scenes

std::string ToCamelCase(const std::string& name) {
    std::string joined;
    // Empty parts are dropped, so "A__b" becomes "AB".
    for (const std::string& part : Split(name, '_'))
        if (!part.empty()) joined += ToUpper(part.substr(0, 1)) + ToLower(part.substr(1));
    return joined;
}

std::string SceneMovieName(const std::string& sceneName) { return "mc" + ToCamelCase(sceneName); }

objScene* AddScene(const std::string& name, stage::Clip* clip, const std::string& ambientalSound) {
    if (!clip) {
        WriteLog("ERROR!!!: no se encontro el movie :" + SceneMovieName(name) +
                 " para  LA ESCENA :" + name);
        return nullptr;
    }
    if (clip->Frames() > 1) {
        Fatal("ERROR!!!: La escena: " + SceneMovieName(name) + " tiene mas de un frame!!!!!");
        return nullptr;
    }
    // Tested before anything on the clip is changed, so a refused room leaves its clip and the
    // current room untouched.
    if (FindScene(name)) {
        WriteLog("La escena: " + name + " ya existe");
        return nullptr;
    }

    clip->Visible = false;
    if (stage::Clip* floor = clip->Child("mcWalkRange"); floor && !engine->Tester->DebugMode)
        floor->Alpha = 0;
    clip->ShowChild("mcProximityLine1", false);
    clip->ShowChild("mcProximityLine2", false);

    // Read before the room is added, when the count is still 0 for the first one.
    bool isFirst = engine->Scenes.Count() == 0;
    engine->curScene = engine->Scenes.Add(std::make_unique<objScene>(name, clip, ambientalSound));
    // The item "ANY" exists once, in the first room, and has no clip. AddItem works on
    // engine->curScene, so this must come after the new room has become the current one.
    if (isFirst) AddItem({}, "ANY", 'A');
    engine->curScene->HideBlockWalks();
    return engine->curScene;
}

objScene* FindScene(const std::string& name) {
    return name == "CURRENT_SCENE" ? engine->curScene : FindByName(engine->Scenes, name);
}

objScene* FindSceneByMovie(const std::string& movieName) {
    for (objScene* scene : engine->Scenes)
        if (scene->Movie->Name == movieName) return scene;
    return nullptr;
}

// Items

objItem* AddItem(const Value& clip, const std::string& name, char kind, const Value& text,
                 bool hideShadow) {
    objScene* scene = engine->curScene;
    // Names are raised to upper case before the test for duplicates, so "Key" and "KEY" are the
    // same item.
    std::string id = ToUpper(name);
    stage::Clip* movie = ItemClip(clip, kind);
    // Only an item with a clip can be refused.
    bool isRefused = movie && scene->ItemAlreadyAdded(movie, id);

    // A refused item is made without the clip, which stays with the item that already holds it.
    auto made = std::make_unique<objItem>(isRefused ? nullptr : movie, id, kind);
    objItem* item = made.get();
    item->Scene = scene;
    if (!text.IsNothing()) item->Messages.Set(1, text.ToText());
    if (isRefused) {
        // The registry owns it from here on, so the returned pointer stays valid although neither
        // the room nor engine->Items lists the item.
        engine->Registry->RefusedItems.push_back(std::move(made));
        return item;
    }

    scene->AddItem(item);
    engine->Items.Add(std::move(made));
    if (kind == 'M') scene->MouseItem = item;
    if (kind == 'I') scene->InventoryItem = item;
    if (movie && kind != 'T') {
        HideParts(movie, hideShadow || engine->Tester->DebugMode);
        // Must be set before SyncItemParts, which does nothing for a clip without an owner. Floor
        // clips of kind 'T' skip this block and get no owner here.
        movie->Data->OwnerItem = item;
        SyncItemParts(movie);
    }
    return item;
}

// With the source on frame 3, a part of five frames goes to frame 3 and a part of two stays where
// it is. Null on either side is allowed.
void SyncFrame(stage::Clip* part, const stage::Clip* source) {
    if (part && source && part->Frames() > 1 && part->Frames() >= source->Frame())
        part->GotoAndStop(source->Frame());
}

void SyncItemParts(stage::Clip* clip) {
    objItem* item = clip->Data->OwnerItem;
    if (!item) return;
    // A character's clip holds its poses itself, while other items are drawn by their child
    // mcGraph. Without that child no part changes its frame.
    const stage::Clip* source = item->IsCharacter ? clip : clip->Child("mcGraph");
    for (const char* part :
         {"mcDrag", "mcFront", "mcBase", "mcTarget", "mcPanel", "mcRoll", "mcSombra"})
        SyncFrame(clip->Child(part), source);
    // Comes last, once the parts show their new frames.
    item->CollectFrontBlocks();
}

// emplace keeps an entry that is already there, so the order of engine->Items decides between
// items of the same name in different rooms.
void BuildItemIndex() {
    // Every room has a SCENE_START of its own; nobody asks for them by name.
    for (objItem* item : engine->Items)
        if (item->ID != "SCENE_START") engine->Registry->ItemIndex.emplace(item->ID, item);
}

objItem* FindItem(const std::string& name, const objTask* task) {
    // The reserved names are answered before the index is asked, so they hide any item that is
    // called the same.
    if (name == "CURRENT_CHARACTER" || name == "CURCHAR")
        return engine->curScene ? engine->curScene->CurCharacterItem : nullptr;
    if (task && task->OwnerFriend) {
        if (name == "TARGET") return task->OwnerFriend->TargetItem;
        if (name == "DRAGGED_ITEM") return task->OwnerFriend->DragItem;
    }
    // Variables in the name are resolved first, so a task can name its item through one.
    auto found = engine->Registry->ItemIndex.find(ResolveVars(name).ToText());
    return found == engine->Registry->ItemIndex.end() ? nullptr : found->second;
}

// Characters

void EnsureMovieCharacter(objItem* item) {
    // The clip's name is the key: copies in other rooms must carry the same name to share the
    // record. The item must have a clip.
    const std::string& movieName = item->mc->Name;
    item->MovieCharacter = FindMovieCharacter(movieName);
    if (!item->MovieCharacter)
        item->MovieCharacter = engine->MovieCharacters.Add(
            std::make_unique<objMovieCharacter>(movieName, engine->curScene));
}

objMovieCharacter* FindMovieCharacter(const std::string& movieName) {
    for (objMovieCharacter* who : engine->MovieCharacters)
        if (who->MovieName == movieName) return who;
    return nullptr;
}

objScene* GetCharacterScene(const std::string& movieName) {
    objMovieCharacter* who = FindMovieCharacter(movieName);
    return who ? who->CurrentScene : nullptr;
}

void AddWalkingMovieCharacter(objMovieCharacter* who) {
    auto& walking = engine->Walking->WalkingMovieCharacters;
    // A character is listed once, however often its walk is started, so one removal is enough.
    if (std::find(walking.begin(), walking.end(), who) == walking.end()) walking.push_back(who);
}

void RemoveWalkingMovieCharacter(objMovieCharacter* who) {
    std::erase(engine->Walking->WalkingMovieCharacters, who);
}

objMovieCharacter* FindTaskWalker() {
    for (objMovieCharacter* who : engine->MovieCharacters)
        if (who->swWalking && who->WalkTask && who->WalkTask->SubKind == "MOUSE") return who;
    return nullptr;
}

// Smaller registries

objCustomData* AddCustomData(const std::string& name) {
    return AddNamed(engine->Registry->CustomData, name);
}

objCustomData* FindCustomData(const std::string& name) {
    objCustomData* found = FindByName(engine->Registry->CustomData, name);
    if (!found) WriteLog("No se encontró el elemento Data : " + name);
    return found;
}

objMinigame* AddMinigame(const std::string& name, stage::Clip* clip) {
    objMinigame* game = AddNamed(engine->Registry->Minigames, name);
    game->Movie = clip;
    return game;
}

objMinigame* FindMinigame(const std::string& name) {
    return FindByName(engine->Registry->Minigames, name);
}

void PauseMinigames() {
    for (objMinigame* game : engine->Registry->Minigames) {
        if (game->State != objMinigame::RUNNING) continue;
        // The clip is told first and the state set afterwards, so a state that the operation
        // itself sets is overwritten.
        Offer(*game, "Pause");
        game->State = objMinigame::PAUSED;
    }
}

void ProcessMinigames() {
    for (objMinigame* game : engine->Registry->Minigames)
        if (game->State == objMinigame::RUNNING) Offer(*game, "Process");
}

void RestartMinigames() {
    // The game itself tells when it runs again.
    for (objMinigame* game : engine->Registry->Minigames)
        if (game->State == objMinigame::PAUSED) Offer(*game, "Restart");
}

void ResetMinigames() {
    // Unlike pausing, this reaches games in every state, stopped ones included.
    for (objMinigame* game : engine->Registry->Minigames) {
        Offer(*game, "Reset");
        game->State = objMinigame::STOPPED;
    }
}

objFamily* AddFamily(const std::string& name) {
    return AddNamed(engine->Registry->ItemCounters, name);
}

objFamily* FindFamily(const std::string& name) {
    return FindByName(engine->Registry->ItemCounters, name);
}

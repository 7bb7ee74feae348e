/*
 * Keeps the wings and answers which wing a room or a character belongs to. AddSceneToGroup fills
 * them, making a wing when its name first turns up, and SetCurrentScene then moves a wing's
 * current room and notes the wing as the last one used. FindGroupOfScene relies on that note when
 * nobody is controlled. The searches go by name through the engine's list and take the first
 * match.
 */
#include "engine/world/objSceneGroup.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/world/Registry.h"
#include "engine/world/objScene.h"
#include "stage/Clip.h"

namespace {

template <typename Test>
objSceneGroup* FindPair(Test test) {
    // Wings are tried in the order of the list, so a room or character that stands in several is
    // found in the first of them.
    for (objSceneGroup* group : engine->SceneGroups)
        if (std::any_of(group->Scenes.begin(), group->Scenes.end(), test)) return group;
    return nullptr;
}

}  // namespace

void objSceneGroup::AddScene(const std::string& scene, const std::string& character) {
    // Tested before the push: of rooms A, B and C, added in that order, A stays current until
    // SetCurrentScene is called.
    if (Scenes.empty()) CurrentScene = scene;
    Scenes.push_back({scene, character});
}

bool objSceneGroup::HasScene(const std::string& scene) const {
    return std::any_of(Scenes.begin(), Scenes.end(),
                       [&scene](const Pair& pair) { return pair.Scene == scene; });
}

void objSceneGroup::SetCurrentScene(const std::string& scene) {
    // Setting the room that is already current makes PreviousScene equal to it, and the earlier
    // one is lost.
    PreviousScene = CurrentScene;
    CurrentScene = scene;
    engine->LastSceneGroupUsed = ID;
}

void objSceneGroup::StampGroupName() {
    // A room has space for one wing's name, so one listed in two wings keeps the name stamped
    // last. Names without a room are skipped.
    for (const Pair& pair : Scenes)
        if (objScene* scene = FindScene(pair.Scene)) scene->SceneFamily = ID;
}

void AddSceneToGroup(const std::string& wing, const std::string& scene,
                     const std::string& character) {
    objSceneGroup* group = FindSceneGroup(wing);
    if (!group) {
        group = engine->SceneGroups.Add(std::make_unique<objSceneGroup>());
        group->ID = wing;
    }
    group->AddScene(scene, character);
}

objSceneGroup* FindSceneGroup(const std::string& wing) {
    for (objSceneGroup* group : engine->SceneGroups)
        if (group->ID == wing) return group;
    return nullptr;
}

objSceneGroup* FindGroupOfScene(const std::string& scene) {
    // With a controlled character the pair of character and room must match. The last used wing is
    // no fallback here, so the result may be null even if that wing has the room.
    if (const stage::Clip* character = engine->curScene->Personaje)
        return FindCharacterGroup(character->Name, scene);
    objSceneGroup* last = FindSceneGroup(engine->LastSceneGroupUsed);
    return last && last->HasScene(scene) ? last : nullptr;
}

objSceneGroup* FindCharacterGroup(const std::string& character, const std::string& scene) {
    return FindPair([&](const objSceneGroup::Pair& pair) {
        return pair.Character == character && pair.Scene == scene;
    });
}

objSceneGroup* FindGroupOfCharacter(const std::string& character) {
    return FindPair(
        [&character](const objSceneGroup::Pair& pair) { return pair.Character == character; });
}

objSceneGroup* FindGroupWithScene(const std::string& scene) {
    return FindPair([&scene](const objSceneGroup::Pair& pair) { return pair.Scene == scene; });
}

std::string GetGroupScene(const std::string& wing) {
    if (const objSceneGroup* group = FindSceneGroup(wing)) return group->CurrentScene;
    WriteLog("No existe la familia:" + wing);
    return "";
}

void TagScenesWithGroups() {
    for (objSceneGroup* group : engine->SceneGroups) group->StampGroupName();
}

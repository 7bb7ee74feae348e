#pragma once

#include <string>
#include <vector>

// A wing: the rooms of one playable character, and the one where the map takes the player.
struct objSceneGroup {
    struct Pair {
        std::string Scene;
        std::string Character;
    };

    int Index = 0;
    std::string ID;
    std::vector<Pair> Scenes;
    std::string CurrentScene;
    std::string PreviousScene;

    // The first room becomes the current one.
    void AddScene(const std::string& scene, const std::string& character);
    bool HasScene(const std::string& scene) const;
    void SetCurrentScene(const std::string& scene);
    // Writes the wing's name into its rooms.
    void StampGroupName();
};

void AddSceneToGroup(const std::string& wing, const std::string& scene,
                     const std::string& character);
// All null when there is none.
objSceneGroup* FindSceneGroup(const std::string& wing);
// The wing of the controlled character with that room.
objSceneGroup* FindGroupOfScene(const std::string& scene);
objSceneGroup* FindCharacterGroup(const std::string& character, const std::string& scene);
objSceneGroup* FindGroupOfCharacter(const std::string& character);
objSceneGroup* FindGroupWithScene(const std::string& scene);
// The wing's current room; empty, and logged, when there is no such wing.
std::string GetGroupScene(const std::string& wing);
void TagScenesWithGroups();

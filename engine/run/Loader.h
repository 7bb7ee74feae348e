#pragma once

#include <string>
#include <vector>

namespace stage {
class Clip;
}

// Builds the world in small steps, one a pass, while a bar grows.

struct LoadState {
    int LoadStage = 1;
    int SceneBatch = 0;
    int ItemBatch = 0;
    // The scene whose walk grid is built next; beyond the last one when all are.
    int GridScene = 1;
    stage::Clip* LoadingBarClip = nullptr;
    double LoadingBarWidth = 0;
    double LoadingBarStep = 0;
    // The player goes on with the stored game.
    bool ContinueSavedGame = false;
    bool LoadingDone = false;
    std::string StartSceneName;
    std::string StartCharacterMovieName;
    // Walk grids come from the stored lists; off, they are computed from the drawings.
    bool UseTerrainMaps = true;
};

constexpr int kLoadStages = 13;

// The game frame hands over here; from now on the engine runs by itself.
void InitEngine();
void SetLoadingBar(stage::Clip* bar);
void GrowLoadingBar(int steps = 1);

// One step of loading. False once play has started: then the pass goes on.
bool Load();

// The name under which a room's build function is registered: "SF_CuartoIslaTasks".
std::string RoomScriptName(const std::string& sceneName);

// The cells at which a scene's walk grid changes between blocked and free, with and without the
// footprints of things, each list ended by -1.
void AddTerrainMap(const std::string& scene, std::vector<int> toggles,
                   std::vector<int> extraToggles);
void AddItemBaseCache(const std::string& item, const std::string& cells);

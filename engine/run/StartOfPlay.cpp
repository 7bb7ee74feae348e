/*
 * Takes the program from loaded rooms to running play, one step for each call of PrepareWalkGrids.
 * GridScene counts the rooms from 1, and a value above Scenes.Count() means that no grid is left
 * to build. A new game normally builds one grid a call, while a continued one loads its record in
 * one call and finishes in the next. Both then reach EndLoading, which sets LoadingDone and calls
 * StartPlaying; there StartGame or ResumeStoredGame runs before GameState becomes StatePlaying.
 */
#include "engine/run/StartOfPlay.h"

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/core/Music.h"
#include "engine/core/Settings.h"
#include "engine/core/Sounds.h"
#include "engine/core/TesterTools.h"
#include "engine/items/objDisfraz.h"
#include "engine/items/objItem.h"
#include "engine/run/Loader.h"
#include "engine/run/MainLoop.h"
#include "engine/run/Pause.h"
#include "engine/storage/SavedGame.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/text/HoverCaptions.h"
#include "engine/text/Screens.h"
#include "engine/world/DepthSort.h"
#include "engine/world/ItemBases.h"
#include "engine/world/ShowMap.h"
#include "engine/world/TerrainUpload.h"
#include "engine/world/Walking.h"
#include "engine/world/objScene.h"
#include "engine/world/objSceneGroup.h"
#include "stage/Stage.h"

namespace {

// Rooms that are not shown wait far above the stage.
constexpr double kHiddenSceneY = -3000;

void ParkOtherScenes() {
    for (objScene* scene : engine->Scenes) {
        if (scene == engine->curScene) continue;
        scene->Suspend();
        scene->Movie->Y = kHiddenSceneY;
    }
}

void EndLoading() {
    // One past the last room, as after the ordinary count: with 5 rooms this is 6. The quick test
    // paths arrive here without having counted.
    engine->Loading->GridScene = engine->Scenes.Count() + 1;
    if (engine->Loading->LoadingBarClip) engine->Loading->LoadingBarClip->Visible = false;
    engine->Loading->LoadingDone = true;
    if (engine->Tester->DebugMode && !engine->Tester->ShowMapAtFlowEnd) ShowMap();
    StartPlaying();
    engine->Root->ShowChild("btnAudio2", false);
}

void ContinueStoredGame() {
    // After a successful load GridScene lies past the last room, so the next call ends the loading
    // instead of reading the record twice.
    if (engine->Loading->GridScene > engine->Scenes.Count()) return EndLoading();
    if (!LoadGame()) return AbortLoadAndExit();
    engine->GameState = Engine::StatePaused;
    engine->Loading->GridScene = engine->Scenes.Count() + 1;
}

void OpenAllTerrain() {
    for (objScene* scene : engine->Scenes) {
        scene->InitMap();
        for (objItem* item : scene->Items) item->AlwaysWalkable = true;
    }
}

void BuildWalkGrid(objScene* scene) {
    if (!engine->Loading->UseTerrainMaps) return ScanSceneGrid(scene);
    // The decoding below needs a mapped grid; a room that has one already is not initialised
    // again.
    if (!scene->Grid.Mapped) scene->InitMap();
    DecodeToggles(scene->TerrenoToggles, scene->Grid.TerrenoMap);
    scene->DecodeTerrenoExtra();
    MarkStartBases(scene);
}

// A room with a Personaje looks for its group by character and room name, any other by room name
// alone. Without a group nothing is recorded.
void SetWing(const objScene* scene) {
    objSceneGroup* wing = scene->Personaje ? FindCharacterGroup(scene->Personaje->Name, scene->Name)
                                           : FindGroupWithScene(scene->Name);
    if (wing) wing->CurrentScene = scene->Name;
}

void StartGame() {
    AddMouseListeners();
    RefreshMouseOver();
    UpdateAllDisfraces();
    if (engine->curScene->SortOnStart) CheckVisibility();
    if (!engine->Game->IsMobileApp && engine->Screens->FacebookShareReady)
        AddAction("ENGINE_SHOW_FACEBOOK_SHARE");

    objScene* scene = engine->curScene;
    SetWing(scene);
    scene->Start(!scene->AmbientalSound.empty());
    if (scene->HasStartFriend)
        InitTasks(scene->StartFriend);
    else
        UnblockMouse();
    WriteLog("1.Cambiamos frameRate a Main.InitialFrameRate");
    engine->Stage->SetFrameRate(engine->Game->InitialFrameRate);
}

void ResumeStoredGame() {
    engine->Stage->Sounds.SetVolume(0);
    engine->Stage->Sounds.StopAll();
    RestartGame();
    // The pointer is elsewhere now.
    HideDragLabels();
    engine->Loading->ContinueSavedGame = false;
}

}  // namespace

bool PrepareWalkGrids() {
    if (engine->Loading->LoadingDone) return false;
    if (engine->Loading->ContinueSavedGame) {
        ContinueStoredGame();
        return true;
    }
    if (engine->Game->FastTesting || engine->Walking->SkipTerrain) {
        if (engine->Walking->SkipTerrain) OpenAllTerrain();
        ParkOtherScenes();
        EndLoading();
        return engine->Walking->SkipTerrain;
    }

    // Measured grids are still on their way to the developer's service.
    if (engine->Loading->GridScene > engine->Scenes.Count()) return true;
    objScene* scene = engine->Scenes.At(engine->Loading->GridScene);
    // The first room costs one extra call: MappingPrepared is set and no grid is built, and the
    // next call, finding it set, goes on. SkipMappingPreparation leaves this out.
    if (engine->Loading->GridScene == 1 && !scene->MappingPrepared &&
        !scene->SkipMappingPreparation) {
        scene->MappingPrepared = true;
        return true;
    }
    BuildWalkGrid(scene);
    GrowLoadingBar();
    engine->Loading->GridScene++;
    // With 3 rooms the third build raises GridScene to 4, so that same call goes on to the end of
    // loading.
    if (engine->Loading->GridScene <= engine->Scenes.Count()) return true;
    ParkOtherScenes();
    if (engine->Loading->UseTerrainMaps || engine->Game->TerrainToolAddress.empty())
        EndLoading();
    else
        UploadTerrain(EndLoading);
    return true;
}

void StartPlaying() {
    // Read before ResumeStoredGame sets the volume to 0; taken later, the old value would be lost.
    engine->Sound->PrevVolume = engine->Stage->Sounds.Volume();
    engine->Root->ShowChild("mcGameLoader", false);
    // A room that answers false ends the method here, before the sound, GameState or the ExitFrame
    // listener is touched.
    for (objScene* scene : engine->Scenes)
        if (!scene->UpdateGraphRects()) return;

    if (engine->Settings->SoundEffectsOn) SetMasterVolume(1);
    if (engine->Loading->ContinueSavedGame) {
        ResumeStoredGame();
    } else {
        engine->NewVersion = 0;
        StartGame();
    }
    engine->Stage->Root().Unlisten(stage::EventKind::ExitFrame, "menu before play");
    engine->GameState = Engine::StatePlaying;
}

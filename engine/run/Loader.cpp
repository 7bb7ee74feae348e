/*
 * Builds the world stage by stage and hooks the engine to the frame events. InitEngine comes
 * first: it prepares the dialog window, the null task and the language, then listens for frames.
 * After that, a call of Load runs one function of the kStages table and moves LoadStage on when
 * that function returns true. Stages over long tables keep a batch counter in engine->Loading and
 * go on from it at the next call. The order of the table matters, since later stages read what
 * earlier ones left, such as the name of the start scene. Past the last stage, Load hands over to
 * PrepareWalkGrids.
 */
#include "engine/run/Loader.h"

#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Languages.h"
#include "engine/core/LocalStorage.h"
#include "engine/core/Log.h"
#include "engine/core/Music.h"
#include "engine/core/PauseRequest.h"
#include "engine/core/Stop.h"
#include "engine/core/TesterTools.h"
#include "engine/items/Inventario.h"
#include "engine/items/objDisfraz.h"
#include "engine/items/objItem.h"
#include "engine/run/DetectAudio.h"
#include "engine/run/MainLoop.h"
#include "engine/run/StartOfPlay.h"
#include "engine/run/Tester.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/kinds/Event.h"
#include "engine/tasks/kinds/Input.h"
#include "engine/tasks/objTask.h"
#include "engine/text/DialogWindow.h"
#include "engine/text/PopUp.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/world/MoveCharacter.h"
#include "engine/world/Proximity.h"
#include "engine/world/Registry.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

namespace {

// The work of one pass: 12 scenes take three passes of RunRoomScripts, and 200 items take three
// passes of LinkFriends.
constexpr int kScenesPerBatch = 5;
constexpr int kItemsPerBatch = 80;

void Run(const std::function<void()>& hook) {
    if (hook) hook();
}

// Does the next few records of a table. True when these were the last.
template <typename Record, typename Work>
bool RunBatch(const Table<Record>& table, int& batch, int size, Work work) {
    // Records count from 1. With size 5, batch 0 covers 1 to 5 and batch 1 covers 6 to 10; of 12
    // records, batch 2 does 11 and 12. An empty table gives last = 0, so nothing runs and the
    // stage is complete.
    int first = batch++ * size + 1;
    int last = std::min(first + size - 1, table.Count());
    for (int i = first; i <= last && !engine->GameOver; i++) work(table.At(i));
    if (last < table.Count()) return false;
    // Back to 0 because the counter is shared: RunRoomScripts and InitSceneGrids both use
    // SceneBatch.
    batch = 0;
    return true;
}

// The script takes no arguments, so the scene is made the current one before it runs.
void RunRoomScript(objScene* scene) {
    engine->curScene = scene;
    std::string name = RoomScriptName(scene->Name);
    auto script = engine->Game->RoomScripts.find(name);
    if (script == engine->Game->RoomScripts.end())
        return Fatal("FATAL ERROR: No existe el script " + name + " de la escena " + scene->Name);
    script->second();
    // The script has logged what is wrong with it.
    if (engine->AbortLoad) return RemoveAllListeners();
    scene->EnableInteractiveClips();
}

// A character's first frame is read from its own clip, another item's from its mcGraph. Items
// without a clip or without mcGraph are passed over, and get no mouse events here.
void StoreInitialFrames(objScene* scene) {
    for (objItem* item : scene->Items) {
        stage::Clip* graph = item->mc ? item->mc->Child("mcGraph") : nullptr;
        if (!graph) continue;
        item->InitialFrame = item->IsCharacter ? item->mc->Frame() : graph->Frame();
        if (!item->MouseEventsRemoved) item->AddMouseEvents();
    }
    scene->CollectGraphItems();
}

// Runs before LinkCharacters, which compares scenes with the StartSceneName set here. If several
// characters are marked as the start character, the last one whose scene is found decides.
void SetStartScenes() {
    for (objMovieCharacter* who : engine->MovieCharacters) {
        objScene* scene = FindScene(who->StartScene);
        if (!scene) continue;
        if (who->StartCharacter) engine->Loading->StartSceneName = scene->Name;
        SetCharacterScene(who->MovieName, scene);
    }
}

// One copy of a character: where it stands when the game begins.
void LinkCharacter(objMovieCharacter* who, objScene* scene, objItem* item) {
    if (who->StartScene == scene->Name) {
        item->StartScene = true;
        who->CurrentScene = scene;
        who->CurMovie = item->mc;
        who->CurItem = item;
    }
    if (item->StartScene && who->StartCharacter) {
        item->StartCharacter = true;
        if (engine->Loading->StartSceneName == scene->Name)
            engine->Loading->StartCharacterMovieName = who->MovieName;
    }
    // The named position is a child of the scene's own movie, so it is looked up again for the
    // copy at hand, just before PlaceCharacter uses it.
    if (!who->StartPositionName.empty())
        who->StartPosition = scene->Movie->Child(who->StartPositionName);
    scene->PlaceCharacter(item, who->Expresion, who->Position, who->StartPosition,
                          who->StartScaleSign);
}

// Copies of a character are found by clip name, through the items of all scenes. The walks are
// probed on the first copy alone, while proximity is processed for each copy.
void LinkCharacters() {
    for (objMovieCharacter* who : engine->MovieCharacters) {
        bool isProbed = false;
        for (objScene* scene : engine->Scenes) {
            for (objItem* item : scene->Items) {
                if (!item->IsCharacter || item->mc->Name != who->MovieName) continue;
                if (!isProbed) who->ProbeWalks(item->mc);
                isProbed = true;
                ProcessProximity(item->mc);
                LinkCharacter(who, scene, item);
            }
        }
    }
}

// A width of 280 spans 70 fine cells or 40 coarse ones. The search ends at the first copy of the
// start character; its name was set by LinkCharacter, so SetupCharacters must be complete by now.
void InitSceneGrid(objScene* scene) {
    scene->Grid.CellWidth = scene->FineGrid ? 4 : 7;
    scene->Grid.CellHeight = scene->FineGrid ? 3 : 5;
    scene->CollectSortCharacters();
    for (objItem* item : scene->Items)
        if (item->IsCharacter && item->mc->Name == engine->Loading->StartCharacterMovieName)
            return scene->ChangeCharacter(item->ID, true, false);
}

void SetupItemMenu() {
    stage::Clip* menu = engine->Root->Child("mcMenuInv");
    if (!menu) return;
    // A menu may have fewer than four options; a missing number is skipped and the others keep
    // theirs.
    for (int i = 1; i <= 4; i++) {
        stage::Clip* option = menu->Child("mcOpcion" + std::to_string(i));
        if (!option) continue;
        SetupMenuOption(option, i);
        option->GotoAndStop(1);
    }
    if (engine->Input->TouchMode) menu->ScaleX = menu->ScaleY = 1.2;
    menu->ShowChild("mcTarget", false);
    menu->Visible = false;
}

void SetupVerbMenu() {
    stage::Clip* menu = engine->Root->Child("mcMenuScene");
    if (!menu) return;
    for (std::string verb : {"Eye", "Hand", "Mouth"}) {
        stage::Clip* icon = menu->Child("mc" + verb);
        stage::Clip* area = menu->Child("mcTouch" + verb);
        if (!icon || !area) continue;
        // In touch mode the area becomes the button and the icon lets presses through. The area is
        // made transparent instead of hidden, because it is the clip that has to take the press.
        // Without touch the roles are swapped and the area is hidden.
        if (engine->Input->TouchMode) {
            icon->TakesInput = icon->ChildrenTakeInput = false;
            area->Alpha = 0;
        } else {
            area->Visible = false;
        }
        SetupVerbButton(engine->Input->TouchMode ? area : icon);
    }
    menu->ShowChild("mcTarget", false);
    menu->Visible = false;
}

// The stages. Each does a piece of work and tells whether its stage is complete.

bool RegisterScenes() {
    Run(engine->Game->InitScenes);
    if (engine->Scenes.Count() == 0) {
        Fatal("FATAL ERROR: El juego no tiene escenas");
        return false;
    }
    // Going on with a stored game builds no walk grids.
    int steps = kLoadStages + (engine->Loading->ContinueSavedGame ? 1 : engine->Scenes.Count());
    // The extra growth below comes on top of the one Load adds when this stage completes. Going on
    // with a stored game there are 13 + 1 = 14 steps: a bar 280 wide grows by 20 at a time and is
    // full after the last stage. With 15 scenes there would be 28 steps of 10.
    engine->Loading->LoadingBarStep = engine->Loading->LoadingBarWidth / steps;
    GrowLoadingBar();
    SetMasterVolume(0);
    return true;
}

bool RunRoomScripts() {
    bool isLast =
        RunBatch(engine->Scenes, engine->Loading->SceneBatch, kScenesPerBatch, RunRoomScript);
    // The index waits for the last batch, so that the scripts of all rooms have run.
    if (isLast) BuildItemIndex();
    return isLast;
}

bool SetupCharacters() {
    for (objScene* scene : engine->Scenes) {
        StoreInitialFrames(scene);
        if (!scene->EventTasks.empty()) engine->Watchers->EventScenes.push_back(scene);
    }
    // The hook runs before the two steps that go through MovieCharacters, and SetStartScenes
    // before LinkCharacters, which needs the start scene's name.
    Run(engine->Game->InitCharacters);
    SetStartScenes();
    LinkCharacters();
    return true;
}

bool InitSceneGrids() {
    return RunBatch(engine->Scenes, engine->Loading->SceneBatch, kScenesPerBatch, InitSceneGrid);
}

bool ReadTerrainMaps() {
    Run(engine->Game->InitTerrainMaps);
    return true;
}

bool ReadItemBases() {
    // With UseTerrainMaps off the stage passes without work.
    if (engine->Loading->UseTerrainMaps) Run(engine->Game->InitItemBaseCache);
    return true;
}

bool ChooseStartScene() {
    // RunRoomScript left curScene at the last room it handled; from here on it is the room where
    // play begins. If the name isn't found the stage returns false, and Load does not move on.
    engine->curScene = FindScene(engine->Loading->StartSceneName);
    if (!engine->curScene)
        Fatal("FATAL ERROR: No existe la escena inicial: " + engine->Loading->StartSceneName);
    return engine->curScene;
}

bool InitDisfraces() {
    UpdateAllDisfraces();
    return true;
}

bool InitInventoryBoxes() {
    // Boxes 1 to 13 form the upper group and 14 to 26 the lower. Numbers without a clip are
    // skipped.
    for (int i = 1; i <= 26; i++)
        if (stage::Clip* box = engine->Root->Child("mcBox" + std::to_string(i)))
            engine->Inventory->AddBox(box, i <= 13 ? "UP" : "DOWN");
    engine->Inventory->SetScrollArrows(
        engine->Root->Child("mcInvPrev"), engine->Root->Child("mcInvNext"),
        engine->Root->Child("mcInvPrevOff"), engine->Root->Child("mcInvNextOff"));
    return true;
}

bool InitFriends() {
    // Done for all items in one pass, so that it is complete before LinkFriends handles its first
    // batch.
    for (objItem* item : engine->Items) item->InitFriends();
    return true;
}

bool LinkFriends() {
    return RunBatch(engine->Items, engine->Loading->ItemBatch, kItemsPerBatch, [](objItem* item) {
        item->LinkFriends();
        if (item->CounterGroup.empty()) return;
        // The first item of a counter group creates its family and later ones find it: three items
        // of one group add 3 to nItems.
        objFamily* family = FindFamily(item->CounterGroup);
        if (!family) family = AddFamily(item->CounterGroup);
        family->nItems++;
    });
}

bool CheckFriends() {
    // Stops at the first item that fails. Load then stays at this stage, and the next pass starts
    // again from the first item.
    return std::all_of(engine->Items.begin(), engine->Items.end(),
                       [](objItem* item) { return item->CheckFriends(); });
}

bool SetupMenus() {
    if (engine->Tester->DebugMode && !engine->Tester->ShowMapAtFlowEnd)
        WriteLog(
            "El Mapa solo se mostrará al finalizar ciertas tareas, no se mostrará al "
            "finalizar un flujo pues ShowMapAtFlowEnd=false");
    BlockMouse();
    SetupPopUps();
    SetupDialogOptions();
    SetupItemMenu();
    SetupVerbMenu();
    if (engine->Game->IsLocal) AddAction("LOCAL_MODE");
    return true;
}

// The order here is the order of loading. LoadStage counts from 1, so stage 1 is entry 0.
constexpr bool (*kStages[])() = {
    RegisterScenes, RunRoomScripts,   SetupCharacters, InitSceneGrids,     ReadTerrainMaps,
    ReadItemBases,  ChooseStartScene, InitDisfraces,   InitInventoryBoxes, InitFriends,
    LinkFriends,    CheckFriends,     SetupMenus,
};
// Load takes a LoadStage above kLoadStages as the end of the table, and the bar's step is derived
// from it too. A stage added here needs the constant raised in the header.
static_assert(std::size(kStages) == kLoadStages);

}  // namespace

void InitEngine() {
    const Document& game = *engine->Game;
    engine->GameFrameRate = game.InitialFrameRate;
    if (engine->Pause->AutoSaveAvailable && game.SkipPresentation)
        engine->Storage->LocalStorageEnabled = true;
    engine->Root->ShowChild("mcXFiles", false);
    engine->Root->ShowChild("mcGlobalDrag", false);
    InitTesterButtons();

    stage::Clip* window = engine->Root->Child("mcDialogWindow");
    SetDialogWindow(window);
    if (stage::Clip* help = window->Child("mcDialogHelp")) GotoLanguageFrame(help);
    engine->DialogManager = std::make_unique<objBlockAdmin>();
    // Left unset by the game, the manager keeps the value it was built with.
    if (game.DefaultAdjustPanelPosition)
        engine->DialogManager->AdjustPanelPosition = *game.DefaultAdjustPanelPosition;
    engine->NullTask =
        engine->Tasks.Add(std::make_unique<objTask>("NULL_TASK", "NULL_TASK", "", "", nullptr, ""));

    if (!game.NoSound) DetectAudio();
    SetLanguage();
    // The listeners come last: passes are started by ExitFrame, and they use the dialog manager
    // and the null task made above.
    stage::Clip& everything = engine->Stage->Root();
    everything.Listen(stage::EventKind::EnterFrame, kEngineListener,
                      [](stage::Event&) { OnEnterFrame(); });
    everything.Listen(stage::EventKind::ExitFrame, kEngineListener,
                      [](stage::Event&) { OnExitFrame(); });
}

void SetLoadingBar(stage::Clip* bar) {
    engine->Loading->LoadingBarClip = bar;
    // The full width is measured before the bar is emptied. This has to happen before
    // RegisterScenes, which divides that width into steps.
    engine->Loading->LoadingBarWidth = bar->Child("mcBar")->Width();
    bar->Child("mcBar")->SetWidth(0);
    bar->Visible = true;
}

void GrowLoadingBar(int steps) {
    if (!engine->Loading->LoadingBarClip) return;
    stage::Clip* bar = engine->Loading->LoadingBarClip->Child("mcBar");
    bar->SetWidth(bar->Width() + steps * engine->Loading->LoadingBarStep);
}

bool Load() {
    if (engine->Loading->LoadStage > kLoadStages) return PrepareWalkGrids();
    // A stage that returns false is called again at the next pass, which is how batches go on.
    // Once the game is over, the stage no longer advances.
    if (kStages[engine->Loading->LoadStage - 1]() && !engine->GameOver) {
        GrowLoadingBar();
        engine->Loading->LoadStage++;
    }
    return true;
}

// "CUARTO_ISLA" counts as a room and gives "SF_CuartoIslaTasks". Other names keep their first
// letter and have the rest lowered: "PLAYA" gives "SF_PlayaTasks", and "CUARTO_ROOM" gives
// "SF_Cuarto_roomTasks". The name must not be empty, as substr(1) would throw.
std::string RoomScriptName(const std::string& sceneName) {
    bool isRoom = sceneName.find("CUARTO_") != std::string::npos &&
                  sceneName.find("_ROOM", 1) == std::string::npos;
    std::string name =
        isRoom ? ToCamelCase(sceneName) : sceneName.substr(0, 1) + ToLower(sceneName.substr(1));
    return "SF_" + name + "Tasks";
}

// Replaces the lists the scene had. The scene must be registered already; an unknown name is
// ignored.
void AddTerrainMap(const std::string& scene, std::vector<int> toggles,
                   std::vector<int> extraToggles) {
    objScene* found = FindScene(scene);
    if (!found) return;
    found->TerrenoToggles = std::move(toggles);
    found->TerrenoExtraToggles = std::move(extraToggles);
}

void AddItemBaseCache(const std::string& item, const std::string& cells) {
    if (objItem* found = FindItem(item)) found->UnzipBaseCache(cells);
}

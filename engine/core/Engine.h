#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Table.h"

namespace stage {
class Clip;
class Stage;
}  // namespace stage

struct Document;
struct objDialog;
struct objFriend;
struct objGesture;
struct objItem;
struct objLanguage;
struct objMovieCharacter;
struct objScene;
struct objSceneGroup;
struct objSortRule;
struct objTask;
struct objVoice;

// The state of the running game: here what everybody needs, and one record for each subject, which
// stands in the header named beside it. `engine->Pause->PauseStep` needs both.
struct Engine {
    Engine();
    ~Engine();

    stage::Stage* Stage = nullptr;
    // The clip that everything on screen hangs on.
    stage::Clip* Root = nullptr;
    // What the game on this engine brings with it.
    Document* Game = nullptr;

    static constexpr int StateNotStarted = 100;
    static constexpr int StatePlaying = 101;
    static constexpr int StatePaused = 102;
    int GameState = StateNotStarted;
    // The engine has stopped for good.
    bool GameOver = false;
    // A room script declared something that cannot work.
    bool AbortLoad = false;
    // The number of passes played.
    int NewVersion = 0;
    bool ProcessingExitFrame = false;
    // Unset until the engine starts.
    std::optional<double> GameFrameRate;

    Table<objLanguage> Languages;
    int LanguageNumber = 1;

    // The world as the rooms declare it. Saved games refer to it by number.
    Table<objScene> Scenes;
    Table<objItem> Items;
    Table<objMovieCharacter> MovieCharacters;
    Table<objSceneGroup> SceneGroups;
    Table<objSortRule> SortRules;
    Table<objFriend> Friends;
    Table<objTask> Tasks;
    Table<objVoice> Voices;
    Table<objGesture> Gestures;
    Table<objDialog> Dialogs;

    // While loading, the scene whose room script runs; while playing, the one on screen.
    objScene* curScene = nullptr;
    // The wing whose current room was set last.
    std::string LastSceneGroupUsed;
    // The main flow, and those that run beside it.
    objFriend* curFlowFriend = nullptr;
    std::vector<objFriend*> FreeFlows;
    // The task whose conversation is open.
    objTask* DialogTask = nullptr;
    // Held by clips whose marker frames end nothing.
    objTask* NullTask = nullptr;

    // engine/core
    std::unique_ptr<struct EngineLog> Log;
    std::unique_ptr<struct PlayerSettings> Settings;
    std::unique_ptr<struct StorageState> Storage;  // LocalStorage.h
    std::unique_ptr<struct SoundState> Sound;      // Sounds.h
    std::unique_ptr<struct InputState> Input;
    std::unique_ptr<struct PauseState> Pause;    // PauseRequest.h
    std::unique_ptr<struct TesterState> Tester;  // TesterTools.h
    // engine/world
    std::unique_ptr<struct RegistryState> Registry;
    std::unique_ptr<struct WalkingState> Walking;
    std::unique_ptr<struct DepthSortState> DepthSort;
    // engine/items
    std::unique_ptr<struct Inventario> Inventory;
    std::unique_ptr<struct DisfrazState> Disfraces;  // objDisfraz.h
    // engine/tasks
    std::unique_ptr<struct FactState> Facts;        // Actions.h
    std::unique_ptr<struct FlowState> Flows;        // Scheduler.h
    std::unique_ptr<struct WatcherState> Watchers;  // kinds/Event.h
    std::unique_ptr<struct RoomChangeState> RoomChange;
    std::unique_ptr<struct AdState> Ads;  // kinds/Ads.h
    std::unique_ptr<struct SkipIntroState> SkipIntro;
    std::unique_ptr<struct ScoreState> Score;  // EndOfGame.h
    // engine/text
    std::unique_ptr<struct BubbleState> Bubbles;  // Bubble.h
    std::unique_ptr<struct objBlockAdmin> DialogManager;
    std::unique_ptr<struct DialogState> Dialog;  // DialogWindow.h
    std::unique_ptr<struct MenuState> Menus;
    std::unique_ptr<struct ScreenState> Screens;
    std::unique_ptr<struct FraseState> Frases;        // objFrasePool.h
    std::unique_ptr<struct WrongUseState> WrongUses;  // RepeatMonitor.h
    std::unique_ptr<struct HeadState> Heads;
    std::unique_ptr<struct objHintManager> HintManager;
    // engine/run
    std::unique_ptr<struct LoadState> Loading;  // Loader.h
    std::unique_ptr<struct LoopState> Loop;     // MainLoop.h
};

// The one engine of the running program; whoever owns it sets this.
extern Engine* engine;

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

    // Owns the records below. One owner for all, since this header is read with nearly every file.
    const std::unique_ptr<struct SubjectRecords> Subjects;
    // engine/core
    struct EngineLog* const Log;
    struct PlayerSettings* const Settings;
    struct StorageState* const Storage;  // LocalStorage.h
    struct SoundState* const Sound;      // Sounds.h
    struct InputState* const Input;
    struct PauseState* const Pause;    // PauseRequest.h
    struct TesterState* const Tester;  // TesterTools.h
    // engine/world
    struct RegistryState* const Registry;
    struct WalkingState* const Walking;
    struct DepthSortState* const DepthSort;
    // engine/items
    struct Inventario* const Inventory;
    struct DisfrazState* const Disfraces;  // objDisfraz.h
    // engine/tasks
    struct FactState* const Facts;        // Actions.h
    struct FlowState* const Flows;        // Scheduler.h
    struct WatcherState* const Watchers;  // kinds/Event.h
    struct RoomChangeState* const RoomChange;
    struct AdState* const Ads;  // kinds/Ads.h
    struct SkipIntroState* const SkipIntro;
    struct ScoreState* const Score;  // EndOfGame.h
    // engine/text
    struct BubbleState* const Bubbles;  // Bubble.h
    std::unique_ptr<struct objBlockAdmin> DialogManager;
    struct DialogState* const Dialog;  // DialogWindow.h
    struct MenuState* const Menus;
    struct ScreenState* const Screens;
    struct FraseState* const Frases;        // objFrasePool.h
    struct WrongUseState* const WrongUses;  // RepeatMonitor.h
    struct HeadState* const Heads;
    std::unique_ptr<struct objHintManager> HintManager;
    // engine/run
    struct LoadState* const Loading;  // Loader.h
    struct LoopState* const Loop;     // MainLoop.h
};

// The one engine of the running program; whoever owns it sets this.
extern Engine* engine;

#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/InputLocks.h"
#include "engine/core/Languages.h"
#include "engine/core/Log.h"
#include "engine/core/Table.h"
#include "engine/core/Value.h"
#include "engine/items/Inventario.h"
#include "engine/text/Bubble.h"
#include "engine/text/RepeatMonitor.h"
#include "engine/world/Registry.h"

namespace stage {
class Clip;
class Stage;
struct SoundChannel;
}  // namespace stage

struct Document;
struct objBlockAdmin;
struct objDialog;
struct objFrasePool;
struct objFriend;
struct objGesture;
struct objHintManager;
struct objItem;
struct objMovieCharacter;
struct objScene;
struct objSceneGroup;
struct objSortRule;
struct objTask;
struct objVoice;

// The state of the running game. The operations on it stand beside the subject that they serve:
// tasks in engine/tasks, rooms and walking in engine/world, and so on.
struct Engine {
    Engine();
    ~Engine();

    stage::Stage* Stage = nullptr;
    // The clip that everything on screen hangs on.
    stage::Clip* Root = nullptr;
    // What the game on this engine brings with it.
    Document* Game = nullptr;

    // Tables and registries
    Table<objScene> Scenes;
    Table<objItem> Items;
    // Declared twice in a room; kept so that the room script can go on with them.
    std::vector<std::unique_ptr<objItem>> RefusedItems;
    Table<objCustomData> CustomData;
    Table<objMinigame> Minigames;
    // Items that are counted together.
    Table<objFamily> ItemCounters;
    Table<objLanguage> Languages;
    // The first item of each name. Filled once all rooms are built; nothing is found before.
    std::map<std::string, objItem*> ItemIndex;

    // While loading, the scene whose room script runs; while playing, the one on screen.
    objScene* curScene = nullptr;
    int LanguageNumber = 1;

    // Facts that hold, by name, and variables.
    std::vector<std::string> Actions;
    std::vector<DynamicVar> DynamicVars;

    // Loading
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
    // A room script declared something that cannot work.
    bool AbortLoad = false;
    bool LoadingDone = false;
    std::string StartSceneName;
    std::string StartCharacterMovieName;
    // Walk grids come from the stored lists; off, they are computed from the drawings.
    bool UseTerrainMaps = true;
    // Everybody walks everywhere.
    bool SkipTerrain = false;

    // Main loop, pause and autosave
    static constexpr int StateNotStarted = 100;
    static constexpr int StatePlaying = 101;
    static constexpr int StatePaused = 102;
    int GameState = StateNotStarted;
    // A new frame has begun and waits for its pass.
    bool CanProcessExitFrame = false;
    bool ProcessingExitFrame = false;
    // Passes played, and those of them that count for the score.
    int NewVersion = 0;
    int NewVersion2 = 0;
    bool ProcessScoreTimer = true;
    bool JustProcessMiniGames = false;
    // The engine has stopped for good.
    bool GameOver = false;
    // Unset until the engine starts.
    std::optional<double> GameFrameRate;
    // Finger or pen: choosing a thing and using it are two presses.
    bool TouchMode = true;

    bool PauseRequested = false;
    int PauseStep = 0;
    bool BackPausing = false;
    bool ClosingExitMenu = false;
    int BackStep = 0;
    bool BackPressed = false;
    bool PauseClickInProgress = false;
    double PrevVolume = 1;
    // Clips that play on their own, with the frames on which the pause holds them.
    std::vector<PausedMovie> PlayingMovies;
    // All that could, parents first: they bring their children back.
    std::vector<PausedMovie> FramesAtPause;

    // The player's setting, and whether the game offers it at all.
    bool AutoSave = true;
    bool AutoSaveAvailable = true;
    bool LocalStorageEnabled = false;
    bool SavePending = false;
    int SaveWaitFrames = 0;
    bool AutoSaving = false;
    double SecondsSinceSave = 0;
    double SecondsAutoSave = 5 * 60;
    // How long a save that is due waits for the end of a flow.
    double AutoSaveToleranciaSeconds = 60;
    int NewVersionSaved = 0;

    // Sound and music
    bool AmbientSoundOn = true;
    bool SoundEffectsOn = true;
    // Of the sounds that clips make by themselves.
    double ClipVolume = 1;
    // Sound can be heard: the probe has played to its end.
    bool AudioDetected = false;
    std::shared_ptr<stage::SoundChannel> AudioProbe;
    // The title music is meant to play, also while it is held.
    bool MenuMusicPlaying = false;
    std::shared_ptr<stage::SoundChannel> MenuMusicChannel;
    // What was held last, and where.
    std::string HeldMusic;
    double HeldMusicMs = 0;
    // The last time that each short sound was played.
    std::map<std::string, std::weak_ptr<stage::SoundChannel>> Effects;

    // End of the game
    int Puntaje = 0;
    // The sum of the digits of the score.
    int pais = 0;
    std::string FinishLabel;

    // Log and tester tools
    EngineLog Log;
    bool DebugMode = false;
    bool ShowMapAtFlowEnd = false;
    // A press closes texts that would not close on a press.
    bool FastPanel = false;
    bool FastTestingUsed = false;

    // Flows and tasks
    Table<objFriend> Friends;
    Table<objTask> Tasks;
    // Held by clips whose marker frames end nothing.
    objTask* NullTask = nullptr;
    // The main flow, and those that run beside it.
    objFriend* curFlowFriend = nullptr;
    std::vector<objFriend*> FreeFlows;
    // The flow that starts next, once no main flow runs and its frames have passed.
    objFriend* FriendToLunch = nullptr;
    int curFramesDelay = 0;
    int TotalFramesDelay = 0;
    // The scenes that have watchers.
    std::vector<objScene*> EventScenes;
    // A countdown that may fire was polled in this pass.
    bool TimerRunning = false;
    // The countdown that the tester buttons act on.
    objTask* TimerTask = nullptr;
    // The frame in which a watcher last queued its flow.
    int LastCheckEventDelayFrame = 0;
    // While set, only allowed items start flows.
    objTask* RestrictionTask = nullptr;
    std::vector<std::string> AllowedItems;
    objTask* SceneChangeTask = nullptr;
    bool SceneFadeEnabled = true;
    objTask* RequestAdTask = nullptr;
    // On the stage's clock.
    double AdRequestedAt = 0;
    objTask* ShowAdTask = nullptr;
    bool ShowingAd = false;
    // A tester asks for the main flow's end.
    bool AbortFlowRequested = false;
    // Where the player was before.
    objScene* PrevScene = nullptr;
    // The room in which the character of the last CHARACTER task stood.
    objScene* ActivatedScene = nullptr;
    // Who was carried into a room last.
    objMovieCharacter* LastActiveMovieChar = nullptr;
    // Clips that MASK tasks have masked.
    std::vector<stage::Clip*> MaskedMovies;
    // The panel for sharing the game can be shown; the task has it open.
    bool FacebookShareReady = false;
    objTask* FacebookShareTask = nullptr;

    // Items and inventory
    Inventario Inventory;
    // What the player may do at present.
    InputLocks Locks;
    // Neither captions nor presses on boxes.
    bool MouseDisabled = false;
    // Where the root's pointer was at the last click or press in the room.
    double ReleaseXMouse = 0;
    double ReleaseYMouse = 0;
    // The character that the pointer is over.
    objItem* OverCharacterItem = nullptr;
    // Runs when the selected item is used on something that does not take it.
    objFriend* NoFriendHandle = nullptr;
    // Who has costume rules.
    std::vector<objItem*> DisfrazItems;
    std::vector<objMovieCharacter*> DisfrazCharacters;

    // Rooms, walking and depth
    Table<objMovieCharacter> MovieCharacters;
    Table<objSceneGroup> SceneGroups;
    Table<objSortRule> SortRules;
    // The wing whose current room was set last.
    std::string LastSceneGroupUsed;
    // Those who are walking now, in the order in which they set out.
    std::vector<objMovieCharacter*> WalkingMovieCharacters;
    // Each character has input locks of its own.
    bool MouseStateCharacterMode = false;
    // Characters change their size with the distance.
    bool CheckProximity = true;
    // Walks to exit arrows put the character there at once.
    bool DirectArrowWalk = true;
    // The depth sort: to run at the end of this frame, and switched off altogether.
    bool CheckVisibilityEnterFrame = false;
    bool VisibilityDisabled = false;
    // Several characters stand in a room with a depth rule.
    bool MultiCharacterMode = false;
    // Every character is in front of, or behind, all things.
    bool CharacterAlwaysForward = false;
    bool CharacterAlwaysBackward = false;
    // For testers: the sorts write what they do to the log.
    bool TraceSortDepths = false;
    bool TraceSortSlots = false;
    // The music of the rooms: the sound started last, whether it is meant to play, and where.
    std::string PrevAmbSound;
    bool PlayingSceneMusic = false;
    std::shared_ptr<stage::SoundChannel> AmbSoundChannel;

    // Bubbles, menus and dialogue
    // The main flow and everything outside flows speak in the first bubble, free flows in the
    // second.
    Bubble PopUp;
    Bubble PopUp2;
    // How long texts stay: 0 short, 1 normal, 2 long.
    int TextDurationMode = 1;
    // Presses start nothing, because a main flow runs.
    bool MouseBlocked = false;

    objTask* DialogTask = nullptr;
    std::unique_ptr<objBlockAdmin> DialogManager;
    stage::Clip* DialogWindow = nullptr;
    // The player cannot leave the conversation.
    bool DialogsLocked = false;

    objTask* MenuSceneTask = nullptr;
    objTask* MenuInvTask = nullptr;
    objTask* ScreenTask = nullptr;
    stage::Clip* curMovieScreen = nullptr;
    stage::Clip* LastMovieScreen = nullptr;
    bool SkipIntroVisible = false;
    objFriend* SkipIntroFriend = nullptr;

    Table<objVoice> Voices;
    Table<objGesture> Gestures;
    Table<objDialog> Dialogs;
    // By "parent|clip|label".
    std::map<std::string, int> AnimationEndFrames;

    std::unique_ptr<objHintManager> HintManager;
    std::vector<std::unique_ptr<objFrasePool>> FrasePools;
    RepeatMonitor WrongUseTracker;
    bool TrackWrongUses = false;
    bool WrongUseCounterOn = false;

    // Saved games
    // 1 when a stored game was found at start-up, and the release that has written it.
    int nSavedGames = 0;
    int SavedVersion = -1;
};

// The one engine of the running program; whoever owns it sets this.
extern Engine* engine;

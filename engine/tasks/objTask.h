#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/InputLocks.h"
#include "engine/core/LangText.h"
#include "engine/core/Value.h"
#include "engine/tasks/objCondition.h"
#include "engine/tasks/objMenuItem.h"
#include "stage/Geometry.h"

namespace stage {
class Clip;
struct SoundChannel;
}  // namespace stage

struct TaskKind;
struct objFriend;
struct objItem;
struct objScene;
struct objTask;

enum TaskState {
    kTaskWaiting = 0,
    kTaskRunning = 1,
    // The task's item is about to be marked on the walk grid again.
    kTaskMarksBase = 2,
    kTaskFinished = 3,
    // Ended, but its children wait until EndWaitFrames have passed.
    kTaskWaitsAtEnd = 4,
    // Stepped on every pass.
    kTaskStepped = 10,
    // Ended a walk or an animation; marks its item's base next.
    kTaskMovedBase = 20,
};

// Another task of the same flow that this one waits for. Task is null when the flow has none of
// that name.
struct objParent {
    std::string Name;
    objTask* Task = nullptr;
};

// One step of a flow. A room script gets it from `AddTask` and then writes its settings; which of
// them a kind reads stands in the kind's file under engine/tasks/kinds.
struct objTask {
    objTask(std::string id, std::string kind, std::string subKind, ::Value value, objFriend* flow,
            const std::string& parent);

    int Index = 0;
    std::string ID;
    std::string Kind;
    std::string SubKind;
    // The kind's parameter.
    ::Value val;
    // The row of `Kind` in the table of kinds; null for an unknown one.
    const TaskKind* KindRow = nullptr;
    objFriend* OwnerFriend = nullptr;

    // The graph: the task starts when any finish parent has finished, or all parents have. Without
    // either, or attached to the start of its flow, it starts only on demand.
    std::vector<objParent> Parents;
    std::vector<objParent> FinishParents;
    bool AttachedToStart = false;

    void AddParent(const std::string& name) { Parents.push_back({name}); }
    void AddFinishParent(const std::string& name) { FinishParents.push_back({name}); }
    void AddMessage(const std::string& text) { Messages.Add(text); }
    objCondition* AddCondition(const std::string& text, const std::string& targetTask);
    objMenuItem* AddMenuItem(const std::string& caption, const std::string& targetTask);

    // Life cycle
    void Perform();
    // One pass of a task in state kTaskStepped.
    void Process();
    // `interrupted`: the walk that the task stands for did not arrive.
    void Finish(bool interrupted = false);
    // Performs a task of the same flow; an unknown name is ignored.
    void StartTask(const std::string& name);

    // Frames to wait after the end before the task counts as finished.
    int EndWaitFrames = 0;
    std::string ResetOnStart;
    std::string ResetOnFinish;

    bool UnblockMouseAtStart = false;
    bool BlockMouseAtStart = false;
    bool UnblockMouseAtEnd = false;
    bool BlockMouseAtEnd = false;
    bool SkipMouseAtStart = false;
    bool SkipMouseAtEnd = false;
    // Lifts the input locks of a flow that blocks input.
    bool ReleaseFlowBlock = false;

    // What the task is about
    std::string ItemName;
    std::string CharacterName;
    std::string SceneName;
    // The facing that the character takes when the task ends.
    std::string Position;
    LangText Messages;
    // Messages in the current language.
    std::string Text() const;
    bool CheckVisibility = true;

    // Marking the item's base on the walk grid after the end. Unset: the kind decides.
    std::optional<bool> RefreshTerrain;

    // A clip by its path, a label of it, and a character by its clip's name.
    std::string MovieName;
    std::string Label;
    std::string CharacterMovieName;
    // The face that the character shows.
    std::string Expresion;
    // The character keeps its x or y, whatever the destination.
    bool LockX = false;
    bool LockY = false;

    // Clips that the task drives
    // "WAIT": until the clip's next marker frame. "CONTINUE": the clip plays on by itself.
    std::string WaitMode = "CONTINUE";
    // "POSITIVE" or "NEGATIVE": the side that the clip's horizontal scale takes.
    std::string ScaleSign;

    // Settings by kind. `val` is also found under the name that fits the kind.

    // ACTION, VAR, FUNCTION (kinds/Flow.cpp)
    std::string ActionName;
    std::string VarName;
    ::Value Value = "";
    std::string FunctionPath;
    std::string DepthMovie1;
    std::string DepthMovie2;
    // DELAY, FREE_FLOW and watchers: the flow of ItemName that they start
    std::string FriendToLunch;
    int DelayFrames = 0;
    bool LaunchAsFree = false;
    // JUMP_FLOW
    std::string OtherItemName;
    std::string OtherFlowName;
    std::string StartTaskName;
    // FINISH_GAME; unset StopAllSounds stops them
    std::string FinishLabel;
    std::optional<bool> StopAllSounds;

    // DECIDE (kinds/Decide.cpp)
    std::deque<objCondition> Conditions;

    // EVENT (kinds/Event.cpp)
    objScene* ParentScene = nullptr;
    std::string EnableAction;
    std::string DisableAction;
    std::string PauseAction;
    std::string FireAction;
    std::string FireActions;
    std::string RequiredAction;
    std::string ForbiddenAction;
    bool AutoStart = false;
    bool OnlyInOwnScene = true;
    bool OnlyWhenIdle = false;
    bool StopOnlyMainFlow = false;
    // Joined by ";": main flows during which an idle-only watcher fires all the same, main flows
    // during which a watcher never fires, and items whose flows keep it from firing.
    std::string AllowedFlows;
    std::string BlockingFlows;
    std::string BlockingItems;
    std::string ScaleMovie;
    std::string ScaleSignRequired;
    std::string HitMovie;
    std::string HitSource;
    std::string HitTarget;
    bool HitByPoint = false;
    std::string FrameMovie;
    int FrameFrom = 0;
    int FrameTo = 0;
    std::string CounterGroup;
    std::string XMovie;
    double XValue = 0;
    // Countdowns
    int TimerSeconds = 0;
    std::function<void()> TimerCallback;

    // Changes over time (ITEM, MOVIE, MOVE). Without a number of frames the delta given is the
    // step.
    int Frames = 0;
    // The clip whose place or size is the goal.
    std::string TargetMoviePath;
    // Of a position; of a RESIZE width and height. Texts take the deltas as the bubble's offset.
    double DeltaX = 0;
    double DeltaY = 0;
    // In percent; steps of 1 and less are parts of 1.
    std::string AlphaMode = "DIRECT";
    double AlphaFrom = 0;
    double AlphaTo = 100;
    double DeltaAlpha = 0;

    // ITEM, MOVIE (kinds/ItemMovie.cpp)
    ::Value VisibleValue;
    // A shown character comes into the item's room.
    bool AutoRelocate = true;
    // The shadow follows the drawing frame by frame.
    bool SyncShadow = false;
    double ScaleFactorX = 1;
    double ScaleFactorY = 1;
    std::string GraphMode = "STOP";
    // To the front of the carried things. Unset: new ones go there, others stay.
    std::optional<bool> MoveToFront;
    bool RefreshInventoryOnOwner = true;

    // WALK (kinds/Walk.cpp)
    // To the "mcTarget" of the destination, when it has one. Also for MOVE.
    bool UseTarget = true;
    // "SLOW" walks at half the speed.
    std::string WalkSpeed = "NORMAL";
    // Forces the drawing of all steps: "LEFT", "RIGHT", "FRONT" or "BACK".
    std::string WalkDirection;
    // Puts the character there at once. Unset: when it goes to an exit.
    std::optional<bool> DirectWalk;
    // The flow ends when there is no way; else the task does.
    bool StopIfUnreachable = true;
    // The player may interrupt the walk, or may not. Unset: the inventory decides.
    std::optional<bool> CanStop;
    // Unset: as the room says.
    std::optional<bool> ReleaseNearBases;
    std::optional<bool> FreeTargetPointIfBlocked;
    // May refuse the destination, a point of the room.
    std::function<bool(stage::Point)> ValidateFunction;
    // Up to another character, by its clip's name: which sides to try, and how both stand then.
    std::string TargetMovieCharacter;
    bool TrySides = true;
    bool TryVertical = false;
    bool CheckFarSide = true;
    bool FaceToFace = true;
    bool OrientTargetByScene = true;

    // SCENE, CHARACTER (kinds/SceneCharacter.cpp)
    // A variable with the room's name; a wing, for its current room.
    std::string SceneNameVar;
    std::string SceneFamily;
    bool CarryCharacter = true;
    bool KeepCharacterAlpha = true;
    bool ShowCharacterOnArrival = true;
    bool RunSceneStart = true;
    // The room starts with its music.
    bool StartArg = true;
    bool Fade = false;
    std::string FadeSpeed = "NORMAL";
    bool SetAsSceneMusic = true;
    bool SetPrevMusic = false;
    // All copies of the character, or only the one where it is.
    bool AllClips = true;
    bool HideInOldScene = true;

    // PANEL, TALK, EXPRESION, ORIENTATION, FRIEND_TEXT (kinds/Speech.cpp)
    // 0 leaves it to the length of the text.
    int PanelFrames = 0;
    std::string FrasePoolName;
    bool ClickCloses = true;
    bool NoClickClose = false;
    bool EndFlowOnClose = false;
    // The bubble. Style "A" is the controlled character's, "B" everybody else's.
    std::string PopUpStyle;
    std::string PanelSide = "AUTO";
    std::string PanelAligment;
    // The bubble's side while the controlled character looks front or back: "CHAR_LEFT" and
    // "CHAR_RIGHT" for its own lines, "OTHER_LEFT" and "OTHER_RIGHT" for others.
    std::string PanelPlacement;
    std::optional<double> PanelExtraWidth;
    std::optional<double> FontSize;
    std::optional<bool> AdjustPanelPosition;
    bool AdjustPanelWidth = true;
    bool CenterPanel = false;
    bool UsePanelMovie = true;
    bool PanelPointer = true;
    bool SingleLinePanel = false;
    // TALK
    std::string BlockName;
    bool LockDialog = false;
    bool UseVoice = true;
    bool UseSpeakerPanel = true;
    std::string SpeakerPanelMovie;
    // ORIENTATION
    std::string PositionType;
    // FRIEND_TEXT: the flow and its new caption
    std::string FriendName;
    std::string FriendText;

    // SCREEN, SOUND, MASK, XFILESTEXT (kinds/ScreenSound.cpp)
    // 0 frames stay until the screen is closed.
    int ScreenFrames = 0;
    bool PauseSceneOnScreen = true;
    bool HideInventoryOnScreen = true;
    bool ShowBackground = true;
    bool HideScreenAtEnd = true;
    int CodeLength = 4;
    // SOUND, and the music of SCENE
    std::string Sound;
    int Loops = 1;
    // How long the task takes where no sound can be heard.
    int NoSoundFrames = 0;
    // XFILESTEXT
    int XFilesHoldFrames = 40;
    int CharXFileDelay = 0;

    // MOUSE_STATE, INVENTORY, START_DRAG, menus, item events, ITEM_RESTRICTION (kinds/Input.cpp)
    // MOUSE_STATE
    InputLocks Locks;
    // INVENTORY. A number of pieces may come from a variable.
    std::string InventoryOp;
    std::string Owner;
    std::string ReplaceItemName;
    ::Value InvMultipleCount;
    bool ResetCountOnDrop = false;
    // MENUSCENE, MENUINV: the tasks of the verbs, and the options
    std::string LookTask;
    std::string GrabTask;
    std::string TalkTask;
    bool FaceTargetOnClick = true;
    std::deque<objMenuItem> MenuItems;

    // MOVE (kinds/Move.cpp)
    std::string MoveMode = "DIRECT";
    double OffsetX = 0;
    double OffsetY = 0;
    // The clip takes the size for its distance. Unset: characters do.
    std::optional<bool> ProcessProximity;

    // ZOOM and all others (kinds/World.cpp)
    int ZoomFrames = 0;
    std::string TargetCharacterMovieName;
    std::string SortRuleName;
    int WaitForActionLimit = 0;

    // What changes while the task runs. A stored game keeps it: see the list below.

    int State = kTaskWaiting;
    // The main loop's frame counter at the last start; -1 when the flow has only begun.
    int StartFrame = 0;
    int curWaitFramesAtEnd = 0;
    // What the started task has found for ItemName, CharacterName and SceneName; none before.
    objItem* Item = nullptr;
    objItem* ItemCharacter = nullptr;
    objScene* Scene = nullptr;
    bool pRefreshTerrain = false;
    // Only once the walk or animation has really ended.
    bool WaitTerrainUntilFinish = false;
    stage::Clip* mcTarget = nullptr;
    stage::Clip* CurrentMovie = nullptr;
    // The clip whose marker frames end the task.
    stage::Clip* AniMovieTarget = nullptr;
    stage::Clip* MovingClip = nullptr;
    // Changes over time
    double DistanceX = 0;
    double DistanceY = 0;
    double CurrentX = 0;
    double CurrentY = 0;
    double TargetX = 0;
    double TargetY = 0;
    stage::Clip* TargetMovie = nullptr;
    // WALK
    stage::Clip* TargetCharMovie = nullptr;
    // EVENT: armed; countdowns are "S" stopped, "E" running, "P" paused
    bool Waiting = false;
    bool HasEnableAction = false;
    std::string TimerState = "S";
    int TimerCounter = 0;
    int TimerFrameCounter = 0;
    stage::Clip* mcTimer = nullptr;
    // SCREEN, SOUND, XFILESTEXT
    int CurScreenDelay = 0;
    bool PlayingSound = false;
    std::string PlayingSoundID;
    double PlayingSoundPosition = 0;
    int TextoXFilesCurDelay = 0;
    int curCharXFiles = -1;
    int CharXFileCurDelay = 0;
    // ZOOM, WAIT_FOR_ACTION
    int CurZoomFrame = 0;
    double TargetXScale = 1;
    double TargetYScale = 1;
    double DeltaXScale = 0;
    double DeltaYScale = 0;
    int CurWaitForActionFrames = 0;

    // In the order of the stored game, together with the settings that some kinds change.
    template <typename Fields>
    void SavedFields(Fields& fields) {
        fields(SubKind, HasEnableAction, mcTarget, State, DeltaAlpha, curWaitFramesAtEnd,
               EndWaitFrames, CurrentMovie, Waiting, AniMovieTarget);
        fields(PlayingSound, PlayingSoundID, PlayingSoundPosition);
        fields(ItemName, Item, Position, SceneName, Scene, Messages);
        fields(TextoXFilesCurDelay, pRefreshTerrain, WaitTerrainUntilFinish);
        fields(MovingClip, DistanceX, DistanceY, TargetX, TargetY, DeltaX, DeltaY, CurrentX,
               CurrentY, TargetMovie);
        fields(Expresion, CurScreenDelay, curCharXFiles, CharXFileCurDelay);
        fields(mcTimer, TimerState, TimerCounter, TimerFrameCounter);
        fields(ItemCharacter, CharacterName, TargetCharMovie, StartFrame);
        fields(DeltaXScale, DeltaYScale, TargetXScale, TargetYScale, CurWaitForActionFrames,
               CurZoomFrame);
    }

    // Not stored: a sound that plays begins anew where it was.
    std::shared_ptr<stage::SoundChannel> PlayingChannel;
    double LastSoundPosition = -1;
    int StuckCounter = 0;
};

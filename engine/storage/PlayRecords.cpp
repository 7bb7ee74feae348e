#include <set>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/items/objItem.h"
#include "engine/storage/Fields.h"
#include "engine/storage/Records.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"

namespace {

void BubbleFields(Fields& fields, Bubble& bubble) {
    BubbleLook& look = bubble.Look;
    fields(bubble.curDelay, bubble.curDelayTexto, bubble.LastSource, bubble.PanelTask, look.Visible,
           look.X, look.Y, look.Height, look.Width, look.Style, look.Rounded, look.Text,
           look.FontSize, look.SingleLine, look.HasTail, look.Head.X, look.Head.Y);
}

// Tasks that clips hold: a marker frame may still end what they began.
void CollectHeldTasks(const stage::Clip& clip, std::set<const objTask*>& held) {
    if (clip.Data) held.insert(clip.Data->Task);
    for (const stage::Clip* child : clip.Children()) CollectHeldTasks(*child, held);
}

// Those that something can still come of. All others begin anew when their flow does.
std::vector<objTask*> LiveTasks() {
    std::set<const objTask*> held;
    for (const objScene* scene : engine->Scenes) CollectHeldTasks(*scene->Movie, held);
    std::vector<objTask*> live;
    for (objTask* task : engine->Tasks) {
        bool runs = task->OwnerFriend && task->OwnerFriend->State != 0;
        if (runs || task->Kind == "EVENT" || task->PlayingSound || held.contains(task))
            live.push_back(task);
    }
    return live;
}

void FieldsOf(objTask& task, Fields& fields) {
    fields(task.SubKind, task.HasEnableAction, task.mcTarget, task.State, task.DeltaAlpha,
           task.curWaitFramesAtEnd, task.EndWaitFrames, task.CurrentMovie, task.Waiting,
           task.AniMovieTarget);
    fields(task.PlayingSound, task.PlayingSoundID, task.PlayingSoundPosition);
    fields(task.ItemName, task.Item, task.Position, task.SceneName, task.Scene, task.Messages);
    fields(task.TextoXFilesCurDelay, task.pRefreshTerrain, task.WaitTerrainUntilFinish);
    fields(task.MovingClip, task.DistanceX, task.DistanceY, task.TargetX, task.TargetY, task.DeltaX,
           task.DeltaY, task.CurrentX, task.CurrentY, task.TargetMovie);
    fields(task.Expresion, task.CurScreenDelay, task.curCharXFiles, task.CharXFileCurDelay);
    fields(task.mcTimer, task.TimerState, task.TimerCounter, task.TimerFrameCounter);
    fields(task.ItemCharacter, task.CharacterName, task.TargetCharMovie, task.StartFrame);
    fields(task.DeltaXScale, task.DeltaYScale, task.TargetXScale, task.TargetYScale,
           task.CurWaitForActionFrames, task.CurZoomFrame);
}

}  // namespace

void EngineFields(Fields& fields) {
    Engine& play = *engine;
    fields(play.WalkingMovieCharacters, play.LastSceneGroupUsed, play.MouseStateCharacterMode);
    LockFields(fields, play.Locks);
    fields(play.PlayingSceneMusic, play.NewVersion, play.NewVersion2, play.PrevAmbSound,
           play.DialogsLocked, play.TimerRunning, play.ReleaseXMouse, play.ReleaseYMouse,
           play.VisibilityDisabled, play.curFramesDelay, play.TotalFramesDelay,
           play.LastCheckEventDelayFrame, play.ProcessScoreTimer, play.MouseBlocked,
           play.MouseDisabled, play.CheckProximity, play.MultiCharacterMode,
           play.CharacterAlwaysForward, play.CharacterAlwaysBackward,
           play.CheckVisibilityEnterFrame);
    objScene* scene = play.curScene;
    fields(scene);
    fields.Require(scene);
    if (scene) play.curScene = scene;
    fields(play.PrevScene, play.curFlowFriend, play.FriendToLunch, play.DialogTask, play.ScreenTask,
           play.SceneChangeTask, play.RestrictionTask, play.AllowedItems, play.ActivatedScene,
           play.TimerTask, play.LastMovieScreen);
    fields.Each(play.DynamicVars,
                [](Fields& fields, DynamicVar& var) { fields(var.Name, var.Value); });
    fields(play.FreeFlows, play.Actions, play.SkipIntroVisible);
    for (objFamily* family : play.ItemCounters) fields(family->nCollected);
    BubbleFields(fields, play.PopUp);
    BubbleFields(fields, play.PopUp2);
    fields(play.LastActiveMovieChar);
}

void InventoryFields(Fields& fields) {
    Inventario& inventory = engine->Inventory;
    fields(inventory.LabelFromDragHit, inventory.AuxRelease, inventory.ItemDragged,
           inventory.LastItemDragged, inventory.LastItemTargeted, inventory.FirstIndex,
           inventory.DisplayOwner, inventory.ItemRolled, inventory.Visible, inventory.Items);
    inventory.Dragging = inventory.ItemDragged;
}

void FriendFields(Fields& fields) {
    for (objFriend* flow : engine->Friends)
        fields(flow->TargetItem, flow->DragMovie, flow->DragItem, flow->Messages,
               flow->PassedFrames, flow->LastWalkTask, flow->FreeFlow, flow->State,
               flow->conFinalizado);
}

void TaskFields(Fields& fields) {
    std::vector<objTask*> live;
    if (!fields.Reads()) live = LiveTasks();
    fields(live);
    for (objTask* task : live) {
        fields.Require(task);
        if (task) FieldsOf(*task, fields);
    }
}

void MinigameFields(Fields& fields) {
    for (objMinigame* game : engine->Minigames) {
        // The clip may have a text of its own to store.
        std::string own = eval(game->Movie, "Save").ToText();
        fields(game->State, own);
        if (fields.Reads()) CallOperation(game->Movie, "Load", own);
    }
}

/*
 * Stores and restores what goes on in play: engine state, speech bubbles, inventory, flows, tasks
 * and minigames. Each function lists its fields once for both directions, so their order is the
 * format, and moving a line makes existing records unreadable or wrong. Flows are all stored, but
 * tasks are first sifted by LiveTasks. EngineFields also reads ScreenTask, which ScreenFields
 * needs in order to bring the screen up.
 */
#include <set>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Sounds.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/storage/Fields.h"
#include "engine/storage/Records.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/EndOfGame.h"
#include "engine/tasks/RoomChange.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/SkipIntro.h"
#include "engine/tasks/kinds/Event.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/text/Bubble.h"
#include "engine/text/DialogWindow.h"
#include "engine/text/Screens.h"
#include "engine/world/DepthSort.h"
#include "engine/world/Registry.h"
#include "engine/world/Walking.h"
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
    // Data without a task puts a null into the set, which does no harm: the set is only asked
    // about tasks from engine->Tasks.
    if (clip.Data) held.insert(clip.Data->Task);
    for (const stage::Clip* child : clip.Children()) CollectHeldTasks(*child, held);
}

// Those that something can still come of. All others begin anew when their flow does.
std::vector<objTask*> LiveTasks() {
    std::set<const objTask*> held;
    for (const objScene* scene : engine->Scenes) CollectHeldTasks(*scene->Movie, held);
    // Filled by walking engine->Tasks, so each entry is judged once and the order stays that of
    // the engine. The set serves for lookup alone, as its own order depends on addresses.
    std::vector<objTask*> live;
    for (objTask* task : engine->Tasks) {
        // A task whose flow has State 0, or which has no flow, is still stored if it is an EVENT,
        // has a PlayingSound or is held by a clip.
        bool runs = task->OwnerFriend && task->OwnerFriend->State != 0;
        if (runs || task->Kind == "EVENT" || task->PlayingSound || held.contains(task))
            live.push_back(task);
    }
    return live;
}

}  // namespace

void EngineFields(Fields& fields) {
    Engine& play = *engine;
    fields(play.Walking->WalkingMovieCharacters, play.LastSceneGroupUsed,
           play.Input->MouseStateCharacterMode);
    LockFields(fields, play.Input->Locks);
    fields(play.Sound->PlayingSceneMusic, play.NewVersion, play.Score->NewVersion2,
           play.Sound->PrevAmbSound, play.Dialog->DialogsLocked, play.Watchers->TimerRunning,
           play.Input->ReleaseXMouse, play.Input->ReleaseYMouse, play.DepthSort->VisibilityDisabled,
           play.Flows->curFramesDelay, play.Flows->TotalFramesDelay,
           play.Watchers->LastCheckEventDelayFrame, play.Score->ProcessScoreTimer,
           play.Input->MouseBlocked, play.Input->MouseDisabled, play.Walking->CheckProximity,
           play.DepthSort->MultiCharacterMode, play.DepthSort->CharacterAlwaysForward,
           play.DepthSort->CharacterAlwaysBackward, play.DepthSort->CheckVisibilityEnterFrame);
    // Read into a local first: a record without a room is refused and curScene keeps its old
    // value, since other code uses that pointer without a check.
    objScene* scene = play.curScene;
    fields(scene);
    fields.Require(scene);
    if (scene) play.curScene = scene;
    fields(play.RoomChange->PrevScene, play.curFlowFriend, play.Flows->FriendToLunch,
           play.DialogTask, play.Screens->ScreenTask, play.Flows->SceneChangeTask,
           play.Flows->RestrictionTask, play.Flows->AllowedItems, play.RoomChange->ActivatedScene,
           play.Watchers->TimerTask, play.Screens->LastMovieScreen);
    // The number of variables may differ from one record to the next, so Each writes the count
    // before the entries.
    fields.Each(play.Facts->DynamicVars,
                [](Fields& fields, DynamicVar& var) { fields(var.Name, var.Value); });
    fields(play.FreeFlows, play.Facts->Actions, play.SkipIntro->SkipIntroVisible);
    // Only the counts are stored, without names; they find their families again by the order of
    // ItemCounters.
    for (objFamily* family : play.Registry->ItemCounters) fields(family->nCollected);
    BubbleFields(fields, play.Bubbles->PopUp);
    BubbleFields(fields, play.Bubbles->PopUp2);
    fields(play.RoomChange->LastActiveMovieChar);
}

void InventoryFields(Fields& fields) {
    Inventario& inventory = *engine->Inventory;
    fields(inventory.LabelFromDragHit, inventory.AuxRelease, inventory.ItemDragged,
           inventory.LastItemDragged, inventory.LastItemTargeted, inventory.FirstIndex,
           inventory.DisplayOwner, inventory.ItemRolled, inventory.Visible, inventory.Items);
    // Not a field of the record: it follows from ItemDragged, and setting it here keeps the two in
    // agreement after reading.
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
    // Writing chooses the tasks now. Reading starts with an empty list, which the next line fills
    // from the record, so the sifting is not repeated on a stage that is only half restored.
    if (!fields.Reads()) live = LiveTasks();
    fields(live);
    for (objTask* task : live) {
        fields.Require(task);
        // SavedFields runs in the order of the list just stored, so each task meets its own lines
        // again.
        if (task) task->SavedFields(fields);
    }
}

void MinigameFields(Fields& fields) {
    for (objMinigame* game : engine->Registry->Minigames) {
        // The clip may have a text of its own to store.
        std::string own = eval(game->Movie, "Save").ToText();
        // On writing, own holds what the clip answered to Save. On reading, the stored line takes
        // its place and goes back to the clip through Load.
        fields(game->State, own);
        if (fields.Reads()) CallOperation(game->Movie, "Load", own);
    }
}

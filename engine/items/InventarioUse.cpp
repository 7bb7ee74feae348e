/*
 * Turns presses, pointer moves and releases into a selected thing or a started flow. A press
 * passes from BoxOnPress through DragBoxOnPress to PickUp, which selects the thing or runs its own
 * flow. While something is selected, ProcessInventory lets its copy follow the mouse. ProcessDrop
 * then finds the use, clears the selection and hands over to ProcessRelease, which starts the
 * flow. Select sets Dragging and ItemDragged, and MarkSelection derives BoxDragged from them.
 */
#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/InputLocks.h"
#include "engine/core/Log.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/objFriend.h"
#include "engine/text/Bubble.h"
#include "engine/text/HoverCaptions.h"
#include "engine/text/Menus.h"
#include "engine/text/PopUp.h"
#include "engine/text/RepeatMonitor.h"
#include "engine/world/Registry.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

using stage::Clip;

namespace {

// While blocked, only the enabled list counts, and even MouseBlocked is not asked. Otherwise a
// thing is allowed unless it is MouseBlocked or on the disabled list.
bool IsAllowed(bool blocked, const std::string& enabled, const std::string& disabled,
               const objItem& item, const char* use) {
    if (blocked) return ListContains(enabled, item.ID);
    if (item.MouseBlocked)
        WriteLog("El item :" + item.ID + " tiene el mouse bloqueado... no hacemos caso al " + use);
    return !item.MouseBlocked && !ListContains(disabled, item.ID);
}

// An open menu closes on every press beside it.
void CloseMenusBesidePointer() {
    auto closeBeside = [](const char* menu, objTask* task) {
        const Clip* clip = engine->Root->Find(menu);
        if (task && !clip->ShapeHolds(engine->Stage->Pointer())) task->Finish();
    };
    closeBeside("mcMenuScene", engine->Menus->MenuSceneTask);
    // Its hidden options reach further than what is seen of it.
    closeBeside("mcMenuInv.mcFondo", engine->Menus->MenuInvTask);
}

// The flow has only found out that there is nothing to do.
bool ComesToNothing(const objFriend& flow) {
    auto isOver = [](const objParent& parent) {
        return parent.Task && parent.Task->State == kTaskFinished;
    };
    // A finished DECIDE or DUMMY counts as nothing, and so does a waiting task that has no parents
    // or has one that is not finished. Any other running or finished task means that something
    // happened, and a waiting task whose parents are all finished may still start. A flow without
    // tasks comes to nothing.
    return std::ranges::all_of(flow.Tasks, [&](const objTask* task) {
        bool isJunction = task->Kind == "DECIDE" || task->Kind == "DUMMY";
        if (task->State != kTaskWaiting) return isJunction && task->State == kTaskFinished;
        return task->Parents.empty() || !std::ranges::all_of(task->Parents, isOver);
    });
}

// Nothing came of using what the box shows: where it was used, it shakes its head.
void ShakeHead(const InventoryBox& box) {
    Clip* message = engine->Root->Child("mcMsgInvBorde");
    if (!message || !box.Item) return;
    stage::Point at = message->Parent()->OwnPoint(engine->Stage->Pointer());
    message->X = at.X;
    message->Y = at.Y;
    message->Visible = true;
    message->TakesInput = message->ChildrenTakeInput = false;
    message->GotoAndPlay("No");
    Clip* shaking = message->Child("mcBox");
    if (!shaking) return;
    // The thing refused before; the box itself is a drawing, and has no name.
    for (Clip* last : std::vector(shaking->Children()))
        if (!last->Name.empty()) shaking->Remove(last);
    // The drag copy is borrowed, not duplicated. MarkSelection puts it back into its DragBox when
    // the thing is selected again.
    shaking->Add(box.Item->InventoryDragMovie);
}

// A walk to a clicked point may be interrupted as long as nothing has come of it, or when its task
// says so.
bool CanCancelWalk(const objFriend& flow) {
    bool isWalking = false;
    bool isStoppable = false;
    bool hasGoneOn = false;
    for (const objTask* task : flow.Tasks) {
        bool isFinished = task->State == kTaskFinished;
        bool isRunning = task->State != kTaskWaiting && !isFinished;
        bool isJunction = task->Kind == "DECIDE" || task->Kind == "DUMMY";
        if (task->Kind == "WALK") {
            isWalking |= isRunning;
            // CanStop has three cases. True lets a running walk be cancelled whatever else has
            // finished, false counts as having gone on, and unset leaves the decision to the other
            // tasks.
            isStoppable |= isRunning && task->CanStop.value_or(false);
            hasGoneOn |= isRunning && !task->CanStop.value_or(true);
        } else if (task->Kind != "EVENT") {
            // A junction counts only while it runs, since a finished one has done nothing to be
            // seen. Other tasks count once they are finished.
            hasGoneOn |= isJunction ? isRunning : isFinished;
        }
    }
    return isWalking && (isStoppable || !hasGoneOn);
}

// Stops the character on the spot, and the flow that sent it there.
void CancelWalk(objFriend* flow) {
    objMovieCharacter* walker = FindTaskWalker();
    if (walker) walker->StopWalking();
    // Compared again after the walker has halted, so that only a flow that is still the current
    // one is stopped.
    if (engine->curFlowFriend == flow) StopAllTasks(flow, true);
    if (walker) walker->RefreshDisfraces();
}

}  // namespace

void Inventario::ProcessInventory() {
    if (engine->curFlowFriend) return;
    if (Dragging && !engine->Input->TouchMode) FollowPointer();
    if (!Dragging && !engine->Bubbles->PopUp.Clip->Visible) ShowBoxLabel();
}

void Inventario::BoxOnPress(int box, stage::Event& press) {
    if (IsSecondPress()) return;
    // The root sees to the press when something else is going on or another thing is selected.
    if (!CancelCurrentMouseWalkIfPossible(false))
        return WriteLog("Sale de CancelCurrentMouseWalkIfPossible");
    if (Dragging) return;
    // Stopped only when the box deals with the press itself; after the returns above it goes on to
    // the root.
    press.Stopped = true;
    DragBoxOnPress(Boxes[box].DragBox, false);
}

// A call from a task passes over the general mouse locks, but the thing must still be draggable by
// CanDrag.
void Inventario::DragBoxOnPress(const Clip* dragBox, bool fromTask) {
    auto box = std::ranges::find(Boxes, dragBox, &InventoryBox::DragBox);
    if (box == Boxes.end() || !box->Item || Dragging || !CanDrag(box->Item)) return;
    if (!fromTask && (engine->Input->MouseBlocked || engine->Input->MouseDisabled)) return;
    PickUp(*box, fromTask);
}

// A thing without a flow of its own is simply selected. A call from a task also selects directly
// and does not start that flow.
void Inventario::PickUp(const InventoryBox& box, bool fromTask) {
    objFriend* flow = box.Item->InventoryFriend;
    if (!flow || fromTask) return Select(box.Item);
    flow->DragMovie = box.DragBox;
    flow->TargetItem = box.Item;
    flow->DragItem = box.Item->Scene->InventoryItem;
    // The flow may take the thing away, and no caption changes while it runs.
    HidePopUp("PRESS_BOX");
    InitTasks(flow, "", box.Item);
}

// Null clears the selection. ItemDragged must be set before MarkSelection, which looks up its box.
// With a mouse the pointer is hidden, because the copy takes its place.
void Inventario::Select(objItem* item) {
    Dragging = item;
    ItemDragged = item;
    ItemRolled = nullptr;
    engine->Stage->PointerVisible = !item || engine->Input->TouchMode;
    MarkSelection();
    HidePopUp("PRESS_BOX");
    if (item) ShowBoxLabel();
}

void Inventario::MarkSelection() {
    // This is -1 when nothing is selected or the thing is on another page; then no box is marked
    // and FollowPointer does nothing.
    BoxDragged = FindBoxOfItem(ItemDragged);
    for (const InventoryBox& box : Boxes) {
        bool isSelected = &box - Boxes.data() == BoxDragged;
        box.Borde->Visible = isSelected;
        box.DragBox->Visible = isSelected && !engine->Input->TouchMode;
        // FollowPointer has moved the holder away, so it is brought back over its box here.
        box.DragBox->X = box.ShowBox->X;
        box.DragBox->Y = box.ShowBox->Y;
        // The last refusal may still have it.
        if (isSelected) box.DragBox->Add(box.Item->InventoryDragMovie);
    }
}

// With a mouse the copy of the selected thing hangs on the pointer, and the caption tells what it
// would do there.
void Inventario::FollowPointer() {
    if (BoxDragged < 0) return;
    InventoryBox& box = Boxes[BoxDragged];
    // Raises the selected box above the others, so that they do not cover its copy. The indexes
    // are read again each time because a swap changes them: from 1, among others at 2 and 3, it
    // goes to 2 and then to 3.
    for (const InventoryBox& other : Boxes) {
        Clip* bar = box.mc->Parent();
        if (bar->IndexOf(other.mc) > bar->IndexOf(box.mc)) bar->Swap(other.mc, box.mc);
    }
    // Both points are in the coordinates of box.mc, so their difference can be added directly:
    // with the centre at 40 and the pointer at 55, X grows by 15.
    stage::Point from = box.mc->OwnPoint(box.DragBox->StageBounds().Centre());
    stage::Point to = box.mc->OwnPoint(engine->Stage->Pointer());
    box.DragBox->X += to.X - from.X;
    box.DragBox->Y += to.Y - from.Y;

    Use use = FindUse();
    if (use.Friend) return RollOverItem(use.Target, use.Friend, true);
    HidePopUp("DRAG");
    ShowBoxLabel();
}

void Inventario::ProcessDrop() {
    AuxRelease = Dragging;
    if (!Dragging) return CloseMenusBesidePointer();
    Use use = FindUse();
    // With tracking on, a use that fails becomes a use of NoFriendHandle on whatever was hit. If
    // nothing was hit the target stays null, and the cases further down decide.
    if (engine->WrongUses->TrackWrongUses) {
        bool isWrong = !use.Friend;
        if (isWrong)
            use = {ItemDragged, FindWrongTarget(), engine->Inventory->NoFriendHandle, use.Box};
        if (use.Target)
            engine->WrongUses->WrongUseTracker.Process(ItemDragged, use.Target, isWrong);
    }
    // Kept for ShakeHead, because clearing the selection sets BoxDragged to -1.
    int box = BoxDragged;
    Select(nullptr);
    bool isRefused = false;
    if (use.Target && use.Friend) {
        ProcessRelease(use.DragItem, use.Target, use.Friend, false);
        // It is a refusal when the flow did not become or stay the current one, or when it is
        // current but has nothing to do.
        isRefused = engine->curFlowFriend != use.Friend || ComesToNothing(*use.Friend);
    } else if (use.Box >= 0 && CanDrag(Boxes[use.Box].Item)) {
        // A release on another carried thing that has no use for this one picks that thing up
        // instead.
        PickUp(Boxes[use.Box], false);
    } else {
        // Over the bar the thing is only put back.
        isRefused = !IsOverBar();
    }
    if (isRefused && box >= 0) ShakeHead(Boxes[box]);
}

// A click skips the drop locks of CanDropOn. The last pair of things is remembered even when there
// is no flow to start.
void Inventario::ProcessRelease(objItem* dragItem, objItem* target, objFriend* flow, bool isClick) {
    engine->Stage->PointerVisible = true;
    if (!target || (target->Tipo == 'T' && engine->Input->Locks.WalkBlocked)) return;
    if (engine->curFlowFriend && (engine->Menus->MenuSceneTask || engine->Menus->MenuInvTask))
        return CloseMenusBesidePointer();
    bool isWalk = target->Tipo == 'T' && dragItem->Tipo == 'M';
    if (!CancelCurrentMouseWalkIfPossible(isWalk)) return;
    if (!isClick && !CanDropOn(target)) return;

    LastItemDragged = dragItem;
    LastItemTargeted = target;
    if (!flow) return;
    flow->DragItem = dragItem;
    flow->TargetItem = target;
    InitTasks(flow, "", target);
}

// True means that no flow stands in the way any more. Only a flow named after the scene's
// MouseItem, with a target of Tipo 'T', can be cancelled here; for any other the answer is false.
bool Inventario::CancelCurrentMouseWalkIfPossible(bool checkWalkable) {
    objFriend* flow = engine->curFlowFriend;
    if (!flow) return true;
    const objItem* mouse = engine->curScene->MouseItem;
    bool isMouseWalk =
        mouse && flow->Name == mouse->ID && flow->TargetItem && flow->TargetItem->Tipo == 'T';
    if (!isMouseWalk) return false;
    stage::Point released{engine->Input->ReleaseXMouse, engine->Input->ReleaseYMouse};
    // A new walk to a point that cannot be walked on must not end the present one.
    if (checkWalkable && !engine->curScene->PointIsWalkable(released, false)) {
        WriteLog("El punto no es caminable.... la caminata actual se mantendrá");
        return false;
    }
    if (CanCancelWalk(*flow)) CancelWalk(flow);
    return !engine->curFlowFriend;
}

bool Inventario::CanDrag(const objItem* item) const {
    const InputLocks& locks = engine->Input->Locks;
    return IsAllowed(locks.InventoryBlocked, locks.DraggableItems, locks.NotDraggableItems, *item,
                     "click en inventario");
}

bool Inventario::CanDropOn(const objItem* target) const {
    const InputLocks& locks = engine->Input->Locks;
    if (target->InInventory)
        return IsAllowed(locks.InventoryDragBlocked, locks.EnabledInventoryDragItems,
                         locks.DisabledInventoryDragItems, *target, "drop en inventario");
    return IsAllowed(locks.SceneDragBlocked, locks.EnabledSceneDragItems,
                     locks.DisabledSceneDragItems, *target, "drop en escena");
}

void Inventario::CancelDrag() {
    if (!Dragging) return;
    WriteLog("BoxDragged=" + std::to_string(BoxDragged));
    AuxRelease = false;
    Select(nullptr);
}

void Inventario::CheckDraggable() {
    if (Dragging && !ListContains(engine->Input->Locks.DraggableItems, ItemDragged->ID))
        CancelDrag();
}

// If the last thing is no longer carried, the present selection is dropped. If it is on another
// page or locked, nothing changes.
void Inventario::SelectLastDragged() {
    if (!LastItemDragged) return;
    bool isCarried = LastItemDragged->InInventory && !LastItemDragged->Used;
    if (!isCarried) return CancelDrag();
    if (FindBoxOfItem(LastItemDragged) >= 0 && CanDrag(LastItemDragged)) Select(LastItemDragged);
}

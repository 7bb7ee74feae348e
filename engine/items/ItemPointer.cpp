/*
 * Turns what the pointer does over an item's clip into captions and flows. AddMouseEvents puts
 * three listeners on one part of the clip, which lead to OnMouseOver, OnMouseOut and onRelease,
 * and RemoveMouseEvents takes them off again. A press on the floor comes in through OnTerrainPress
 * instead. Both kinds of press drop a second press, store the pointer's place and end in the
 * inventory's ProcessRelease. The handlers also read whether the inventory is dragging something,
 * so the same item answers differently then.
 */
#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/InputLocks.h"
#include "engine/core/Log.h"
#include "engine/core/TesterTools.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/kinds/Event.h"
#include "engine/tasks/objFriend.h"
#include "engine/text/HoverCaptions.h"
#include "engine/world/Registry.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

using stage::EventKind;

namespace {

// The part of an item's clip that hears the pointer; null for an object without a drawing.
stage::Clip* PointedPart(const objItem& item) {
    // AddMouseEvents and RemoveMouseEvents both ask here, so they reach the same part as long as
    // TouchMode and the clip's children stay the same.
    if (item.IsCharacter) return item.mc;
    stage::Clip* touch = engine->Input->TouchMode ? item.mc->Child("mcGraphTouch") : nullptr;
    return touch ? touch : item.mc->Child("mcGraph");
}

void SetInput(stage::Clip* clip, bool own, bool children) {
    clip->TakesInput = own;
    clip->ChildrenTakeInput = children;
}

void RememberPointer() {
    // Both callers ask IsSecondPress first, so a press that is dropped there leaves the stored
    // place and the remembered press as they were.
    stage::Point pointer = engine->Stage->Pointer();
    engine->Input->ReleaseXMouse = pointer.X;
    engine->Input->ReleaseYMouse = pointer.Y;
    RememberPress(engine->curScene);
}

// The flow whose text shows while the pointer is over an item: the click's, or the one that takes
// the selected thing, if it has a text of its own.
objFriend* HoverFlow(const objItem& item) {
    const Inventario& inventory = *engine->Inventory;
    if (!inventory.Dragging) return item.MouseFriend;
    objFriend* use = item.FindFriend(inventory.ItemDragged->ID);
    // An absent caption and an empty one count alike: both give null, and the hover handlers then
    // leave the item alone.
    return use && !use->UseCaption().value_or("").empty() ? use : nullptr;
}

bool Refuse(const std::string& reason) {
    WriteLog(reason);
    return false;
}

// DisabledMenuItems has the last word, even over an ID in EnabledMenuItems. With MenuSceneBlocked
// set and EnabledMenuItems holding only "A", item "A" goes on to that last test while "B" is
// refused without a log line.
bool TakesClick(const objItem& item) {
    const InputLocks& locks = engine->Input->Locks;
    if (engine->Inventory->Dragging) return Refuse("Sale item.onRelease porque esta en dragging");
    if (locks.MenuSceneBlocked && locks.EnabledMenuItems.empty())
        return Refuse("Sale del item click porque han bloqueado los menus de escena");
    if (item.MouseBlocked)
        return Refuse("El item :" + item.ID +
                      " tiene el mouse bloqueado no hacemos caso al click en escena");
    if (locks.MenuSceneBlocked && !ListContains(locks.EnabledMenuItems, item.ID)) return false;
    return !ListContains(locks.DisabledMenuItems, item.ID);
}

}  // namespace

// With force the listeners are attached even if the flag says that they are there. An item without
// a part to listen on still gets its flags set.
void objItem::AddMouseEvents(bool force) {
    if (HasMouseEvents && !force) return;
    if (stage::Clip* part = PointedPart(*this)) {
        part->Listen(EventKind::Over, "item", [this](stage::Event&) { OnMouseOver(); });
        part->Listen(EventKind::Out, "item", [this](stage::Event&) { OnMouseOut(); });
        part->Listen(EventKind::Click, "item", [this](stage::Event&) { onRelease(); });
        part->Data->ListenerItem = this;
        part->HandCursor = true;
        // The order matters: mcGraph is closed first and the chosen part opened last. Without
        // touch mode both are the same clip, and the other way round the object would end up deaf.
        // When mcGraphTouch is chosen, mcGraph stays closed.
        if (!IsCharacter) {
            SetInput(mc, true, true);
            if (stage::Clip* graph = mc->Child("mcGraph")) SetInput(graph, false, false);
        }
        SetInput(part, true, false);
    }
    HasMouseEvents = MouseEventsAttached = RefreshPanel = true;
}

void objItem::RemoveMouseEvents(bool force) {
    // Set before the early return, so the call is recorded even when there is nothing to take off.
    MouseEventsRemoved = true;
    if (!HasMouseEvents && !force) return;
    if (stage::Clip* part = PointedPart(*this)) {
        for (EventKind kind : {EventKind::Over, EventKind::Out, EventKind::Click})
            part->Unlisten(kind, "item");
        part->HandCursor = false;
    }
    SetInput(mc, false, false);
    HasMouseEvents = MouseEventsAttached = RefreshPanel = false;
}

void objItem::OnMouseOver() {
    // Recorded before the tests, so OverCharacterItem follows the pointer even during a dialog or
    // a flow.
    if (IsCharacter) engine->Input->OverCharacterItem = this;
    if (engine->curFlowFriend || engine->DialogTask || IsPointerLocked()) return;
    if (objFriend* flow = HoverFlow(*this)) RollOverItem(this, flow);
}

void objItem::OnMouseOut() {
    if (IsCharacter) engine->Input->OverCharacterItem = nullptr;
    // Unlike OnMouseOver, this does not stop for a current flow, so a caption shown before the
    // flow began can still go away.
    if (engine->DialogTask || IsPointerLocked()) return;
    if (!engine->Inventory->Dragging || HoverFlow(*this)) RollOutItem();
}

void objItem::onRelease() {
    // A walk stops the click in debug mode only.
    if (engine->Tester->DebugMode && FindTaskWalker())
        return WriteLog("Sale de onRrelease porque esta caminando");
    if (engine->Inventory->AuxRelease) {
        // The flag swallows one click: it is cleared here, so the next click passes this test.
        engine->Inventory->AuxRelease = false;
        return WriteLog("ABORTAMOS el click del item: " + ID +
                        " porque se está procesando un flujo por haber soltado un amigo sobre el"
                        " item");
    }
    // The flow that a watcher has just queued starts alone.
    if (engine->Flows->FriendToLunch &&
        engine->Watchers->LastCheckEventDelayFrame == engine->NewVersion) {
        WriteLog("Hizo click sobre: " + PointedPart(*this)->Name +
                 " en el mismo frame que se cumplia el check_event y se agendaba el"
                 " delay!!!!!!!!!!!!!!");
        return WriteLog("No iniciamos el flujo del click!!!!!!!!!!!!!!");
    }

    if (IsSecondPress()) return;
    RememberPointer();
    if (!TakesClick(*this)) return;
    // A plain click is handed over as the room's MouseItem used on this item, with the click's own
    // flow.
    engine->Inventory->ProcessRelease(engine->curScene->MouseItem, this, MouseFriend, true);
}

void objItem::OnTerrainPress() {
    const Inventario& inventory = *engine->Inventory;
    if (!mc->Parent()->Visible || inventory.Dragging || inventory.ItemRolled) return;
    if (IsSecondPress()) return;
    RememberPointer();
    // A press off the walkable ground ends here, but its place has already been stored.
    if (!Scene->PointIsWalkable(engine->Stage->Pointer(), true)) return;
    engine->Inventory->ProcessRelease(Scene->MouseItem, this, MouseFriend, true);
}

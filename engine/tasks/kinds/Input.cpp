// What the player may do and carries, and the two menus.

#include "engine/tasks/kinds/Input.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/InputLocks.h"
#include "engine/core/Log.h"
#include "engine/core/Sounds.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/TaskClips.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/tasks/kinds/Speech.h"
#include "engine/tasks/objFriend.h"
#include "engine/text/Menus.h"
#include "engine/text/PopUp.h"
#include "engine/world/Registry.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

namespace {

// MOUSE_STATE

void TakeLocks(const InputLocks& locks) {
    // The whole set is replaced, not merged, so exceptions left by an earlier task vanish. It must
    // be stored before CheckDraggable, which gets no arguments and can learn of the new locks only
    // from shared state.
    engine->Input->Locks = locks;
    if (locks.InventoryBlocked) engine->Inventory->CheckDraggable();
}

// One kind of input alone; with "ENABLED" nothing of it stays excepted.
void SwitchArea(const objTask& task, bool blocks) {
    // A reference to the shared locks, so each change below takes effect at once and areas that
    // the task doesn't name keep their state.
    InputLocks& locks = engine->Input->Locks;
    if (task.SubKind == "WALK") locks.WalkBlocked = blocks;
    if (task.SubKind == "MENUSCENE") {
        locks.MenuSceneBlocked = blocks;
        locks.EnabledMenuItems = blocks ? task.Locks.EnabledMenuItems : "";
    }
    if (task.SubKind == "INVENTORY") {
        locks.InventoryBlocked = blocks;
        locks.DraggableItems = blocks ? task.Locks.DraggableItems : "";
    }
    if (task.SubKind == "ALL") {
        locks.DraggableItems = "";
        SetInputBlocked(blocks);
    }
    // Tested after the branches: a block set just now counts, and one that was already on is
    // checked again.
    if (locks.InventoryBlocked) engine->Inventory->CheckDraggable();
}

// An empty result means that the text is none of the three general forms, and PerformMouseState
// then looks at `val`. DISABLED uses the exceptions written in the task, while DISABLED_TOTAL
// ignores them.
std::optional<InputLocks> AskedLocks(const objTask& task, const std::string& how) {
    if (how == "DISABLED_TOTAL") return AllBlocked(true);
    if (how == "DISABLED") return task.Locks;
    if (how == "ENABLED") return AllBlocked(false);
    return {};
}

// Locks belong to everybody, or to one character: then they come and go with it.
void PerformMouseState(objTask& task) {
    constexpr std::string_view kOfCharacter = "CHARACTER_";
    bool ofCharacter = task.SubKind.starts_with(kOfCharacter);
    // "CHARACTER_DISABLED" loses its ten-letter prefix and is read as "DISABLED", so both scopes
    // share the same three forms.
    auto locks =
        AskedLocks(task, ofCharacter ? task.SubKind.substr(kOfCharacter.size()) : task.SubKind);
    std::string value = task.val.ToText();
    // Each MOUSE_STATE task clears this mode, and it comes back only when the named character is
    // found.
    engine->Input->MouseStateCharacterMode = false;
    if (locks && ofCharacter) {
        std::string name = ResolveVars(task.CharacterMovieName, &task).ToText();
        if (objMovieCharacter* who = FindMovieCharacter(name)) {
            engine->Input->MouseStateCharacterMode = true;
            who->Locks = *locks;
            // The character keeps the locks in any case. They become the active ones now only if
            // the player controls that very character.
            const stage::Clip* controlled = engine->curScene->Personaje;
            if (controlled && controlled->Name == name) TakeLocks(*locks);
        }
    } else if (locks) {
        TakeLocks(*locks);
    } else if (value == "ENABLED" || value == "DISABLED") {
        // In this form SubKind names the area and `val` the state: WALK with "DISABLED" blocks
        // walking alone.
        SwitchArea(task, value == "DISABLED");
    }
    task.Finish();
}

// INVENTORY

// Null, and logged, when the operation has nothing to work on.
objItem* FindInventoryItem(const objTask& task) {
    objItem* item = nullptr;
    if (task.SubKind == "TARGET") item = task.OwnerFriend->TargetItem;
    if (task.SubKind == "DRAG") item = task.OwnerFriend->DragItem;
    if (task.SubKind == "ITEM") item = FindItem(task.ItemName, &task);
    // An item without a clip is refused as well, because PrepareForBoxes reads the clip without
    // testing it.
    if (item && item->mc) return item;
    WriteLog(item ? "FATAL ERROR No se encontró el movie del item : " + item->ID + " !!!!!!!!!"
                  : "ERROR  No se encontró el item: " + task.ItemName + " !!!!!");
    return nullptr;
}

// The boxes show the drawing that the item has in its room now.
void PrepareForBoxes(const objTask& task, objItem& item) {
    stage::Clip* graph = item.mc->Child("mcGraph");
    if (!graph) return;
    if (!task.Label.empty()) {
        graph->GotoAndStop(ResolveVars(task.Label, &task).ToText());
        graph->Data->IsPlaying = false;
    }
    // Read after the label was applied, so the new frame is the one recorded. A carried item keeps
    // the frame it already has in its boxes.
    if (!item.InInventory) item.curGraphFrame = graph->Frame();
}

void CountInGroup(const objItem& item) {
    // An item whose CounterGroup matches no family is counted nowhere.
    if (objFamily* group = FindFamily(item.CounterGroup)) group->nCollected++;
}

// How many pieces beyond the one that the inventory counts by itself.
int MorePieces(const objTask& task, const objItem& item) {
    if (!item.IsMultiple || task.InvMultipleCount.IsNothing()) return 0;
    // A count of 5 gives 4 and a count of 1 gives 0. Text that is no number gives 0 too, so it
    // acts like a single piece.
    double pieces = ResolveVars(task.InvMultipleCount, &task).ToNumber();
    return std::isnan(pieces) ? 0 : int(pieces) - 1;
}

void PlayIfNamed(const std::string& sound) {
    if (!sound.empty()) PlayEffect(sound);
}

void Carry(const objTask& task, objItem* item) {
    Inventario& inventory = *engine->Inventory;
    PrepareForBoxes(task, *item);
    // Must come before the item is added: InInventory still tells whether it is new, and adding a
    // carried item again doesn't count it twice.
    if (!item->InInventory) CountInGroup(*item);
    if (inventory.Visible) PlayIfNamed(engine->Game->PickUpSound);
    // REPLACE puts the item before the named one and returns, so piece counts, MoveToFront and
    // Owner play no part in it.
    if (task.InventoryOp == "REPLACE") {
        inventory.InsertItemBefore(item, task.ReplaceItemName);
        return;
    }
    // Holding 2 and adding 5 makes 6 here, with the last piece left to AddItem. The floor of 0
    // guards against a negative count.
    item->InvMultipleCount = std::max(item->InvMultipleCount + MorePieces(task, *item), 0);
    inventory.AddItem(item, task.MoveToFront.value_or(true), task.Owner);
}

void Drop(const objTask& task, objItem* item) {
    if (item->IsMultiple && task.ResetCountOnDrop) item->InvMultipleCount = 0;
    if (int more = MorePieces(task, *item))
        item->InvMultipleCount = std::max(item->InvMultipleCount - more, 1);
    // The sound belongs to putting down what this flow was started with, so dropping some other
    // item is silent.
    if (task.OwnerFriend->DragItem == item) PlayIfNamed(engine->Game->PutDownSound);
    engine->Inventory->DropItem(item);
}

// The first three sub-kinds act on the inventory as a whole. Everything else needs an item, and
// when none is found FindInventoryItem has logged it and the task simply ends.
void PerformInventory(objTask& task) {
    Inventario& inventory = *engine->Inventory;
    if (task.SubKind == "VISIBLE") {
        inventory.ShowInventory(task.val.ToFlag());
    } else if (task.SubKind == "DISPLAY_OWNER") {
        inventory.DisplayOwner = task.val.ToFlag();
        inventory.RefreshBoxes();
    } else if (task.SubKind == "SELECT_LAST_DRAGGED") {
        inventory.SelectLastDragged();
    } else if (objItem* item = FindInventoryItem(task)) {
        if (task.InventoryOp == "DROP") Drop(task, item);
        if (task.InventoryOp == "ADD" || task.InventoryOp == "REPLACE") Carry(task, item);
    }
    task.Finish();
}

// START_DRAG

// Selects an item as if the player had pressed its box, which may be another one by now.
void TakeInHand(const objItem* item) {
    int box = engine->Inventory->FindBoxOfItem(item);
    // A negative index means that no box shows the item, and then nothing is selected.
    if (box >= 0) engine->Inventory->DragBoxOnPress(engine->Inventory->Boxes[box].DragBox, true);
}

// The task ends first, since its flow must not keep the pointer blocked.
void PerformStartDrag(objTask& task) {
    task.Finish();
    UnblockMouse();
    const objFriend& flow = *task.OwnerFriend;
    // Without ITEM, the flow's target is taken in hand, but only if the flow has a DragMovie.
    if (task.SubKind == "ITEM")
        TakeInHand(FindItem(task.ItemName, &task));
    else if (flow.DragMovie)
        TakeInHand(flow.TargetItem);
}

// MENUSCENE, MENUINV. They last until the player chooses or presses elsewhere.

void OpenMenu(objTask& task) {
    // Shared by both menus before they appear: the pointer must be visible to choose, and the
    // current character goes back to its normal expression.
    engine->Stage->PointerVisible = true;
    HidePopUp("PANEL");
    if (objItem* character = engine->curScene->CurCharacterItem)
        ApplyExpresion(task, character->NormalExpresion, true, character);
}

void PerformMenuScene(objTask& task) {
    // Recorded before the menu is shown, since OpenMenuOf accepts clicks only for the recorded
    // task. Nothing here calls Finish: the task stays open and the click handlers end it.
    engine->Menus->MenuSceneTask = &task;
    OpenMenu(task);
    ShowMenuScene(&task);
}

void PerformMenuInv(objTask& task) {
    engine->Menus->MenuInvTask = &task;
    OpenMenu(task);
    ShowMenuInv(&task);
}

// Runs whenever the task ends, by a choice or otherwise. Clearing the pointer also makes
// OpenMenuOf reject any click that comes later.
bool EndMenuScene(objTask&) {
    engine->Menus->MenuSceneTask = nullptr;
    engine->Root->ShowChild("mcMenuScene", false);
    return true;
}

bool EndMenuInv(objTask&) {
    engine->Menus->MenuInvTask = nullptr;
    engine->Root->ShowChild("mcMenuInv", false);
    return true;
}

// The task whose menu the button belongs to, while that menu is open.
objTask* OpenMenuOf(const stage::Clip* button) {
    objTask* task = button->Parent()->Data->Task;
    // The null test comes first because the pointer of a closed menu is null too and would match a
    // button without a task.
    bool isOpen =
        task && (task == engine->Menus->MenuSceneTask || task == engine->Menus->MenuInvTask);
    return isOpen ? task : nullptr;
}

void OnMenuOptionClick(const stage::Clip* option, int number) {
    objTask* menu = OpenMenuOf(option);
    // Numbers start at 1, so option 3 of a menu with two entries is ignored and option 2 reads
    // index 1.
    if (!menu || number > int(menu->MenuItems.size())) return;
    const std::string& target = menu->MenuItems[number - 1].TargetTask;
    // "GRAB_ITEM" is a reserved target that takes the flow's item in hand; any other text is the
    // ID of a task to start.
    if (target == "GRAB_ITEM")
        TakeInHand(menu->OwnerFriend->TargetItem);
    else
        menu->StartTask(target);
    menu->Finish();
}

void OnVerbClick(const stage::Clip* button) {
    objTask* menu = OpenMenuOf(button);
    if (!menu) return;
    objScene* scene = engine->curScene;
    objItem* character = scene->CurCharacterItem;
    const objItem* target = menu->OwnerFriend->TargetItem;
    // The character turns only if there is a target with a clip to face, and before the verb's
    // task starts.
    if (character && target && target->mc && menu->FaceTargetOnClick)
        scene->StandCharacter(GetDirectionTo(character->mc, target), character);
    if (character) ApplyExpresion(*menu, character->NormalExpresion, true, character);

    const std::string& verb = button->Name;
    // Only the end of the button's name counts, so buttons may carry any prefix. A name with none
    // of these endings just closes the menu.
    if (verb.ends_with("Mouth")) menu->StartTask(menu->TalkTask);
    if (verb.ends_with("Hand")) menu->StartTask(menu->GrabTask);
    if (verb.ends_with("Eye")) menu->StartTask(menu->LookTask);
    menu->Finish();
}

// Item events

void BuildDestroyEvents(objTask& task) { task.ItemName = task.val.ToText(); }

// Serves two kinds: DISABLE_EVENTS names its item in ItemName, while BuildDestroyEvents copies it
// there from `val`.
void PerformDisableEvents(objTask& task) {
    if (objItem* item = FindItem(task.ItemName, &task))
        item->RemoveMouseEvents();
    else
        WriteLog("No existe el item:" + task.ItemName);
    task.Finish();
}

void PerformEnableEvents(objTask& task) {
    if (objItem* item = FindItem(task.ItemName, &task)) item->AddMouseEvents();
    task.Finish();
}

// ITEM_RESTRICTION

void PerformItemRestriction(objTask& task) {
    // The restriction outlasts its task: START stores the pointer and the task ends at once below.
    // It must therefore stay alive until an END task clears the pointer.
    if (task.SubKind == "START") engine->Flows->RestrictionTask = &task;
    if (task.SubKind == "END") engine->Flows->RestrictionTask = nullptr;
    if (task.SubKind == "ADD") AllowItem(task.val.ToText());
    if (task.SubKind == "DROP") DisallowItem(task.val.ToText());
    task.Finish();
}

}  // namespace

void SetupMenuOption(stage::Clip* option, int number) {
    option->HandCursor = true;
    // Clicks on the option's inner parts count as clicks on the option itself.
    option->ChildrenTakeInput = false;
    option->Listen(stage::EventKind::Click, "menu",
                   [option, number](stage::Event&) { OnMenuOptionClick(option, number); });
}

// The button is tied to no task. OnVerbClick looks up the open menu at the moment of the click, so
// one setup serves whichever task opens it.
void SetupVerbButton(stage::Clip* button) {
    button->HandCursor = true;
    button->Listen(stage::EventKind::Click, "menu",
                   [button](stage::Event&) { OnVerbClick(button); });
}

// Only the two menus stay open after Perform, and so only they need EndEffects to close what they
// opened. They can't be parents: what follows a menu is started by the click handlers according to
// the choice.
std::vector<TaskKind> InputKinds() {
    return {
        {.Code = "MOUSE_STATE", .Perform = PerformMouseState},
        {.Code = "INVENTORY", .Perform = PerformInventory},
        {.Code = "START_DRAG", .Perform = PerformStartDrag},
        {.Code = "MENUSCENE",
         .Perform = PerformMenuScene,
         .EndEffects = EndMenuScene,
         .CanBeParent = false},
        {.Code = "MENUINV",
         .Perform = PerformMenuInv,
         .EndEffects = EndMenuInv,
         .CanBeParent = false},
        {.Code = "DESTROY_EVENTS", .Build = BuildDestroyEvents, .Perform = PerformDisableEvents},
        {.Code = "DISABLE_EVENTS", .Perform = PerformDisableEvents},
        {.Code = "ENABLE_EVENTS", .Perform = PerformEnableEvents},
        {.Code = "ITEM_RESTRICTION", .Perform = PerformItemRestriction},
    };
}

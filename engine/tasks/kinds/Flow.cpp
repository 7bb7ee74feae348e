// Kinds that show nothing: they join branches, keep the story's facts and variables, and start and
// end flows.

#include <algorithm>
#include <cmath>
#include <random>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Sounds.h"
#include "engine/core/Stop.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/EndOfGame.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/SkipIntro.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/tasks/objFriend.h"
#include "engine/world/DepthSort.h"
#include "engine/world/Registry.h"
#include "engine/world/ShowMap.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

namespace {

// Delays are scripted in units of 15 frames: a value of 2 becomes 30 frames, and 0.5 becomes 7,
// because BuildDelay cuts the product to a whole number.
constexpr int kFramesPerDelayUnit = 15;

// Names are resolved when the task runs, so ActionName may hold variables. A sub-kind other than
// ADD or DROP changes no action but still ends the task.
void PerformAction(objTask& task) {
    std::string names = ResolveVars(task.ActionName).ToText();
    if (task.SubKind == "ADD") AddActions(names);
    if (task.SubKind == "DROP") RemoveActions(names);
    task.Finish();
}

// Runs as the EndEarly step of ACTION, once PerformAction has changed the list of actions. The
// visibility flag is only raised here, so a task without CheckVisibility leaves an earlier request
// standing.
bool RefreshCostumes(objTask& task) {
    UpdateAllDisfraces();
    if (task.CheckVisibility) engine->DepthSort->CheckVisibilityEnterFrame = true;
    return true;
}

// A variable that is missing or holds no number stays as it is.
void Count(const objTask& task, const std::string& name, double change) {
    double sum = GetVar(name, &task).ToNumber() + change;
    // NaN survives the addition, so this one test covers both an unreadable variable and an
    // unreadable change.
    if (!std::isnan(sum)) SetVar(name, sum);
}

int RandomUpTo(double highest) {
    // The range is 1 to `highest`, both included: 3.7 gives 1, 2 or 3. Zero, a negative number and
    // NaN all fail the comparison and give 1, which keeps the lower bound from passing the upper
    // one.
    int last = highest >= 1 ? int(highest) : 1;
    return std::uniform_int_distribution(1, last)(engine->Stage->Random);
}

void SaveStock(const objTask& task) {
    std::string name = ResolveVars(task.ItemName).ToText();
    // A missing item is only logged, and the variable keeps its former value.
    if (const objItem* item = FindItem(name))
        SetVar(task.VarName, item->InvMultipleCount);
    else
        WriteLog("2...El item: " + name + " NO EXISTE!!!!");
}

void PerformVar(objTask& task) {
    // A filled `val` replaces VarName in the task itself, and this must happen before `name` is
    // bound below. It does no harm to the last branch, which takes the variable's name from
    // SubKind and only the value from `val`.
    if (std::string name = task.val.ToText(); !name.empty()) task.VarName = name;
    const std::string& name = task.VarName;
    const std::string& change = task.SubKind;
    if (change == "SET") {
        SetVar(name, ResolveVars(task.Value));
    } else if (change == "SET_RANDOM") {
        SetVar(name, RandomUpTo(task.Value.ToNumber()));
    } else if (change == "SAVE_STOCK") {
        SaveStock(task);
    } else if (change == "SAVE_DRAGGED_ITEM") {
        const objItem* dragged = engine->Inventory->LastItemDragged;
        // With nothing dragged the variable is emptied, so it can't keep the ID of an earlier
        // item.
        SetVar(name, dragged ? dragged->ID : "");
    } else if (change == "SAVE_CURRENT_SCENE") {
        SetVar(name, engine->curScene->Name);
    } else if (change == "INC") {
        Count(task, name, 1);
    } else if (change == "DEC") {
        Count(task, name, -1);
    } else if (change == "ADD") {
        Count(task, name, ResolveVars(task.Value).ToNumber());
    } else {
        // The sub-kind is the variable, and `val` what it gets.
        SetVar(change, task.val);
    }
    task.Finish();
}

// Puts the first clip above the second, or swaps them whatever their order.
void OrderClips(const objTask& task, bool always) {
    // Both clips must be direct children of the scene's movie, where a higher index lies further
    // up. With the first at 2 and the second at 5 both forms swap them; with 5 and 2 only
    // SWAP_DEPTHS does. ORDER_DEPTHS can therefore be repeated without effect, while a second
    // SWAP_DEPTHS undoes the first.
    stage::Clip* scene = engine->curScene->Movie;
    stage::Clip* first = scene->Child(task.DepthMovie1);
    stage::Clip* second = scene->Child(task.DepthMovie2);
    if (!first || !second)
        WriteLog("ERROR!!! No existe " + (first ? task.DepthMovie2 : task.DepthMovie1));
    else if (always || scene->IndexOf(first) < scene->IndexOf(second))
        scene->Swap(first, second);
}

void PerformFunction(objTask& task) {
    const std::string& command = task.SubKind;
    if (command == "SHOWMAP") {
        ShowMap(true);
    } else if (command == "SHOWSKIP") {
        ShowSkipIntro();
    } else if (command == "HIDESKIP") {
        HideSkipIntro();
    } else if (command == "STOPALLSOUNDS") {
        StopAllSounds();
    } else if (command == "CALL") {
        // A function that can't be found is logged, and the flow goes on because the task still
        // ends below.
        if (!CallOperation(engine->Root, task.FunctionPath))
            WriteLog("FATAL ERROR: No se pudo encontrar la funcion:" + task.FunctionPath);
    } else if (command == "SWAP_DEPTHS") {
        OrderClips(task, true);
    } else if (command == "ORDER_DEPTHS") {
        OrderClips(task, false);
    } else if (command == "SWAPDEPTHS") {
        Fatal(
            "FATAL ERROR!!!! : ESTA TAREA SE DESCONTINUO A FAVOR DE : SUBTYPE:ORDER_DEPTHS ... POR "
            "FAVOR CAMBIAR");
        // Leaves before Finish, so this retired sub-kind never ends its task here.
        return;
    }
    task.Finish();
}

void BuildDelay(objTask& task) {
    double units = task.val.ToNumber();
    // Zero, negative values and NaN leave DelayFrames as it was.
    if (units > 0) task.DelayFrames = int(units * kFramesPerDelayUnit);
}

// Counts no frames itself: BuildDelay has stored them in the task beforehand.
void PerformDelay(objTask& task) {
    LaunchFlow(task);
    task.Finish();
}

// Starts its children at once, whatever else they wait for.
void PerformLuncher(objTask& task) {
    task.Finish();
    auto isThis = [&](const objParent& parent) { return parent.Name == task.ID; };
    // Both parent lists are searched, but a task that names this one in both is still started just
    // once.
    for (const objTask* other : task.OwnerFriend->Tasks)
        if (std::ranges::any_of(other->Parents, isThis) ||
            std::ranges::any_of(other->FinishParents, isThis))
            task.StartTask(other->ID);
}

void PerformFreeFlow(objTask& task) {
    objItem* item = FindItem(task.ItemName, &task);
    // Flow is null when either the item or its flow is missing; the message below tells the two
    // apart by testing the item.
    objFriend* flow = item ? item->FindFriend(task.FriendToLunch) : nullptr;
    if (!flow) {
        task.Finish();
        Fatal(
            "¡¡¡¡¡¡¡¡¡¡¡¡¡¡¡¡¡¡FATAL ERROR!!!!!!! .... " +
            (item ? "el nombre del flujo : " + task.FriendToLunch : "el item : " + task.ItemName) +
            " no está definido");
        return;
    }
    if (task.SubKind == "START") {
        // The started flow inherits the items of this one before InitTasks, so its tasks can refer
        // to the same target and dragged item.
        flow->TargetItem = task.OwnerFriend->TargetItem;
        flow->DragItem = task.OwnerFriend->DragItem;
        InitTasks(flow, "", nullptr, true);
    } else if (task.SubKind == "END" && IsFreeFlowRunning(flow)) {
        FinishFlow(flow, true);
    }
    task.Finish();
}

void PerformJumpFlow(objTask& task) {
    // Names are turned to upper case first, so a task may spell them in lower case and still match
    // upper-case names.
    objItem* item = FindItem(ToUpper(task.OtherItemName), &task);
    objFriend* flow = item ? item->FindFriend(ToUpper(task.OtherFlowName)) : nullptr;
    task.Finish();
    if (!flow) {
        WriteLog("FATAL ERROR: No existe el flujo: " + task.OtherFlowName +
                 " del item: " + task.OtherItemName);
        return;
    }
    objFriend* left = task.OwnerFriend;
    // The current flow ends before the other starts. A flow may jump to itself, and the reverse
    // order would then end the tasks just begun.
    FinishFlow(left);
    flow->DragItem = left->DragItem;
    flow->TargetItem = left->TargetItem;
    InitTasks(flow, task.StartTaskName);
}

void PerformFinishMainFlow(objTask& task) {
    task.Finish();
    // Without a main flow there is nothing to stop, so only a drag under way is cancelled.
    if (engine->curFlowFriend)
        StopAllTasks(engine->curFlowFriend);
    else
        engine->Inventory->CancelDrag();
}

void PerformFinishGame(objTask& task) {
    task.Finish();
    engine->Score->FinishLabel = task.FinishLabel.empty() ? "Ganaste" : task.FinishLabel;
    // The end of the main flow would start a queued one.
    engine->Flows->FriendToLunch = nullptr;
    StopAllTasks();
    // Sounds stop unless the task explicitly says false; a missing setting counts as true.
    FinishGame(task.StopAllSounds.value_or(true));
}

}  // namespace

// Build prepares a task's fields, Perform carries it out. Apart from the retired SWAPDEPTHS, these
// kinds end within their Perform call. FINISH_GAME always takes its label from `val`, and an empty
// one becomes "Ganaste" in PerformFinishGame.
std::vector<TaskKind> FlowKinds() {
    return {
        {.Code = "DUMMY", .Perform = [](objTask& task) { task.Finish(); }},
        {.Code = "ACTION", .Perform = PerformAction, .EndEarly = RefreshCostumes},
        {.Code = "VAR", .Perform = PerformVar},
        {.Code = "FUNCTION", .Perform = PerformFunction},
        {.Code = "DELAY", .Build = BuildDelay, .Perform = PerformDelay},
        {.Code = "LUNCHER", .Perform = PerformLuncher},
        {.Code = "FREE_FLOW", .Perform = PerformFreeFlow},
        {.Code = "JUMP_FLOW", .Perform = PerformJumpFlow},
        {.Code = "FINISH_MAIN_FLOW", .Perform = PerformFinishMainFlow},
        {.Code = "FINISH_GAME",
         .Build = [](objTask& task) { task.FinishLabel = task.val.ToText(); },
         .Perform = PerformFinishGame},
    };
}

// Starting and ending flows.

#include <algorithm>
#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/core/TesterTools.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/SceneFade.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/objFriend.h"
#include "engine/text/HoverCaptions.h"
#include "engine/text/Menus.h"
#include "engine/text/PopUp.h"
#include "engine/text/Screens.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/world/Registry.h"
#include "engine/world/ShowMap.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"

namespace {

void LogStart(const objFriend& flow, const objItem* usedOn) {
    std::string on = usedOn ? " sobre :" + usedOn->ID : "";
    if (flow.FreeFlow)
        WriteLog(std::string(26, '=') + "Se inicia el Flujo Libre: " + flow.Name + on);
    else
        WriteLog(std::string(26, '%') + "Se inicia el flujo: " + flow.Name + on);
}

void LogEnd(const objFriend& flow) {
    std::string on = flow.TargetItem ? " sobre " + flow.TargetItem->ID : "";
    if (flow.FreeFlow)
        WriteLog(std::string(26, '=') + "Termino el Flujo Libre: " + flow.Name + on);
    else
        WriteLog(std::string(26, '%') + "Termino el flujo: " + flow.Name + on);
}

bool IsRestricted(const objFriend& flow) {
    const objTask* restriction = engine->Flows->RestrictionTask;
    if (!restriction || MatchAllowedItem(flow.Item->ID)) return false;
    const objItem* refuses = FindItem(restriction->ItemName, restriction);
    return !refuses || flow.Item->ID != refuses->ID;
}

void StartEntry(objFriend& flow) {
    bool carried = flow.TargetItem && flow.TargetItem->InInventory && flow.Item->Tipo != 'D';
    objTask* entry = carried ? flow.EntryInvTask : flow.EntryTask;
    if (entry) {
        entry->Perform();
    } else if (!carried) {
        WriteLog("CRITICAL ERROR!!!!!! NO SE HA DEFINIDO NINGUNA TAREA <START> PARA EL FLUJO: " +
                 flow.Name);
        FinishFlow(&flow, true);
    }
}

// Flows of one name count as one here: all click flows of a room are named after its mouse item.
bool IsOf(const objTask* task, const objFriend* flow) {
    return task && (!flow || task->OwnerFriend->Name == flow->Name);
}

void FinishPanel(bool second) {
    Bubble& bubble = BubbleOf(second);
    bubble.PanelTask->Finish();
    bubble.PanelTask = nullptr;
    HidePopUp("PANEL", second);
}

void FinishAllFlows() {
    // A queued flow that starts meanwhile keeps running.
    std::vector<objFriend*> flows = engine->FreeFlows;
    if (engine->curFlowFriend) flows.insert(flows.begin(), engine->curFlowFriend);
    for (objFriend* flow : flows) FinishFlow(flow);
}

}  // namespace

void InitTasks(objFriend* flow, const std::string& startTask, objItem* usedOn, bool free) {
    if (!flow) {
        WriteLog("Se intentó invocar a InitTasks con Friend=undefined");
        return;
    }
    if (!free && engine->curFlowFriend) {
        WriteLog(
            "Hay un main flow en curso, salimos y dejamos que se cumplan las tareas del flow "
            "actual: " +
            engine->curFlowFriend->Name);
        return;
    }
    if (IsRestricted(*flow)) {
        WriteLog("Se lanza el flujo alternativo de Restricción porque el item: " + flow->Item->ID +
                 " está restringido");
        const objTask& restriction = *engine->Flows->RestrictionTask;
        objItem* item = FindItem(restriction.ItemName, &restriction);
        if (item) InitTasks(item->FindFriend(restriction.FriendToLunch));
        return;
    }
    // A thing that has nothing to say.
    if (flow->Tasks.empty()) return;

    if (engine->Flows->FriendToLunch && engine->Flows->FriendToLunch->Name == flow->Name)
        engine->Flows->FriendToLunch = nullptr;
    flow->FreeFlow = free;
    LogStart(*flow, usedOn);

    for (objTask* task : flow->Tasks) {
        task->State = kTaskWaiting;
        task->StartFrame = -1;
    }
    flow->State = 1;
    flow->PassedFrames = 0;
    flow->conFinalizado = 0;
    flow->LastWalkTask = false;
    if (!free) {
        engine->curFlowFriend = flow;
        BlockMouse();
        // A countdown starts its flow without a press, which would have taken the caption away.
        HideDragLabels();
        if (flow->BlockInput) SetInputBlocked(true);
    } else if (!IsFreeFlowRunning(flow)) {
        engine->FreeFlows.push_back(flow);
    }

    if (startTask.empty())
        StartEntry(*flow);
    else
        flow->StartTask(startTask);
    if (!free && !engine->curFlowFriend && !engine->GameOver) {
        WriteLog("El flujo se cancelo ni bien se inicio, pudo ser por un punto no caminable");
        HideDragLabels();
    }
}

void StartQueuedFlow() {
    if (!engine->Flows->FriendToLunch ||
        engine->Flows->curFramesDelay < engine->Flows->TotalFramesDelay)
        return;
    engine->Flows->curFramesDelay = 0;
    InitTasks(std::exchange(engine->Flows->FriendToLunch, nullptr));
}

void LaunchFlow(const objTask& task) {
    engine->Flows->curFramesDelay = 0;
    engine->Flows->TotalFramesDelay = task.DelayFrames;

    std::string itemName = ResolveVars(task.ItemName).ToText();
    std::string flowName = ResolveVars(task.FriendToLunch).ToText();
    objItem* item = FindItem(itemName, &task);
    objFriend* flow = item ? item->FindFriend(flowName) : nullptr;
    if (!flow) {
        WriteLog((item ? "FATAL ERROR .....No se encontró el Flujo: " + flowName +
                             " para el item: " + itemName
                       : "FATAL ERROR .....No se encontró el item: " + itemName) +
                 std::string(22, '!'));
        return;
    }
    const objFriend* main = engine->curFlowFriend;
    if (task.LaunchAsFree || (main && main->TargetItem)) {
        flow->TargetItem = task.OwnerFriend->TargetItem;
        flow->DragItem = task.OwnerFriend->DragItem;
    }
    if (task.LaunchAsFree)
        InitTasks(flow, "", nullptr, true);
    else
        engine->Flows->FriendToLunch = flow;
}

void FinishFlow(objFriend* flow, bool stopFirst) {
    if (!flow) flow = engine->curFlowFriend;
    if (!flow) return;
    if (stopFirst) StopAllTasks(flow);
    LogEnd(*flow);
    if (engine->Tester->DebugMode && engine->Tester->ShowMapAtFlowEnd) ShowMap();

    bool second = flow->FreeFlow;
    if (IsOf(BubbleOf(second).PanelTask, flow)) {
        WriteLog(std::string(second ? "2" : "1") +
                 ".El panel actual pertenece al flujo que se termina");
        HidePopUp("PANEL", second);
    }
    engine->Inventory->ItemRolled = nullptr;
    flow->LastWalkTask = false;
    if (flow->BlockInput) SetInputBlocked(false);
    flow->State = 0;
    flow->conFinalizado = 2;

    std::erase(engine->FreeFlows, flow);
    if (engine->curFlowFriend == flow) {
        engine->curFlowFriend = nullptr;
        UnblockMouse();
        StartQueuedFlow();
    }
    RefreshMouseOver();
}

void StopAllTasks(objFriend* flow, bool keepWalkers) {
    WriteLog(flow ? "....Detenemos el flujo: " + flow->Name + " con (StopAllTasks)!!!"
                  : "....Detenemos todos los flujos con (StopAllTasks)!!!");
    // The end of a task clears the engine's note of it.
    if (IsOf(engine->Flows->SceneChangeTask, flow)) {
        engine->Flows->SceneChangeTask->Finish();
        EndSceneFade();
    }
    if (IsOf(engine->Screens->ScreenTask, flow)) engine->Screens->ScreenTask->Finish();
    for (bool second : {false, true})
        if (IsOf(BubbleOf(second).PanelTask, flow)) FinishPanel(second);
    if (IsOf(engine->DialogTask, flow)) engine->DialogManager->QuitDialog();
    if (!keepWalkers)
        for (objMovieCharacter* character : engine->MovieCharacters) character->StopWalking();
    if (IsOf(engine->Menus->MenuSceneTask, flow)) engine->Menus->MenuSceneTask->Finish();
    if (IsOf(engine->Menus->MenuInvTask, flow)) engine->Menus->MenuInvTask->Finish();

    bool isMain = engine->curFlowFriend && flow && engine->curFlowFriend->Name == flow->Name;
    if (!flow || isMain) engine->Inventory->CancelDrag();
    if (flow)
        FinishFlow(flow);
    else
        FinishAllFlows();
}

bool IsFreeFlowRunning(const objFriend* flow) {
    return std::ranges::find(engine->FreeFlows, flow) != engine->FreeFlows.end();
}

void AllowItem(const std::string& name) {
    DisallowItem(name);
    engine->Flows->AllowedItems.push_back(ToUpper(name));
}

void DisallowItem(const std::string& name) {
    std::erase(engine->Flows->AllowedItems, ToUpper(name));
}

bool MatchAllowedItem(const std::string& name) {
    std::string upper = ToUpper(name);
    return std::ranges::any_of(engine->Flows->AllowedItems, [&](const std::string& allowed) {
        size_t length = allowed.find('%');
        return length == allowed.npos ? upper == allowed
                                      : upper.starts_with(allowed.substr(0, length));
    });
}

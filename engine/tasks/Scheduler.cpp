#include "engine/tasks/Scheduler.h"

#include <algorithm>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Sounds.h"
#include "engine/core/Stop.h"
#include "engine/core/TesterTools.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/tasks/kinds/Event.h"
#include "engine/tasks/objFriend.h"
#include "engine/text/HoverCaptions.h"
#include "engine/world/ItemBases.h"
#include "engine/world/Registry.h"
#include "engine/world/ShowMap.h"
#include "engine/world/Walking.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"

namespace {

bool IsBusy(const objTask& task) {
    return task.State == kTaskRunning || task.State == kTaskMarksBase ||
           task.State == kTaskWaitsAtEnd || task.State == kTaskStepped;
}

// For developers: gives up on flows that hang.
void CheckHangingTask(objFriend& flow, objTask& task) {
    if (task.StartFrame <= 0 || task.State == kTaskFinished) return;
    if (task.Kind == "WALK" && task.SubKind == "MOUSE" && task.State == kTaskWaiting &&
        engine->Walking->WalkingMovieCharacters.empty()) {
        Fatal("Falló el juego en la escena: " + engine->curScene->Name + std::string(48, '!'));
        engine->Inventory->ShowInventory(false);
        StopAllSounds();
        SaveLog();
        return;
    }
    bool animates = task.Kind == "ITEM" || task.Kind == "MOVIE";
    if (animates && engine->NewVersion - task.StartFrame > 1000) {
        WriteLog("*******La Tarea: " + task.ID + " no terminó se aborta el flujo");
        FinishFlow(&flow);
        task.StartFrame = -1;
    }
    if (engine->Tester->AbortFlowRequested) {
        WriteLog("Se aborto el flujo por el boton auxiliar");
        WriteLog("*******La Tarea: " + task.ID + " sigue ejecutandose");
        FinishFlow(&flow);
        task.StartFrame = -1;
        engine->Tester->AbortFlowRequested = false;
        RemoveAllListeners();
    }
}

// Whether the item's place on the floor is taken by its base: not while it is hidden or walks, and
// never under the controlled character.
bool StandsOnFloor(const objItem& item) {
    bool walks = item.MovieCharacter && item.MovieCharacter->swWalking;
    return item.mc && item.mc->Visible && !item.AlwaysWalkable && !walks &&
           &item != engine->curScene->CurCharacterItem;
}

// Marks the base of the task's item on the walk grid again. This takes two passes, so that the item
// stands as it will stay.
void RefreshBase(objTask& task) {
    if (task.State == kTaskMarksBase) {
        objItem* item = task.ItemName.empty() ? nullptr : FindItem(task.ItemName, &task);
        if (item && StandsOnFloor(*item)) BlockItemBase(item->Scene, item, true, true);
        if (engine->Tester->DebugMode && !engine->Tester->ShowMapAtFlowEnd) ShowMap();
        task.curWaitFramesAtEnd = 0;
        task.State = task.EndWaitFrames > 0 ? kTaskWaitsAtEnd : kTaskFinished;
    } else if (task.State == (task.WaitTerrainUntilFinish ? kTaskMovedBase : kTaskRunning)) {
        task.State = kTaskMarksBase;
    }
}

void AdvanceTask(objTask& task) {
    task.Process();
    if (task.State == kTaskWaitsAtEnd) {
        if (task.curWaitFramesAtEnd < task.EndWaitFrames) {
            task.curWaitFramesAtEnd++;
        } else {
            task.curWaitFramesAtEnd = 0;
            task.Finish();
        }
    }
    if (task.pRefreshTerrain) RefreshBase(task);
}

bool IsFinished(const objParent& parent) {
    return parent.Task && parent.Task->State == kTaskFinished;
}

// A finish parent suffices alone; other parents must all have finished.
bool MayStart(const objTask& task) {
    if (task.State != kTaskWaiting || task.AttachedToStart) return false;
    for (const objParent& parent : task.FinishParents) {
        if (IsFinished(parent)) return true;
        if (!parent.Task)
            WriteLog(
                "La tarea:" + task.ID +
                    " tiene declarado un Finish Parent que no ha sido definido: " + parent.Name,
                false, true);
    }
    return !task.Parents.empty() && std::ranges::all_of(task.Parents, IsFinished);
}

void AdvanceFlow(objFriend& flow) {
    flow.PassedFrames++;
    for (objTask* task : flow.Tasks) {
        if (engine->Game->IsLocal) CheckHangingTask(flow, *task);
        if (engine->GameOver) return;
        AdvanceTask(*task);
    }
    // In the order of the list: a chain of tasks that end at once runs through in one pass.
    for (objTask* task : flow.Tasks) {
        if (!MayStart(*task)) continue;
        if (flow.State == 1)
            task->Perform();
        else
            WriteLog("Se iba a lanzar la Tarea " + task->ID + " pero el flujo:" + flow.Name +
                     " no está activo");
    }
    // An idle flow stands at 2 already and counts past it.
    bool busy = std::ranges::any_of(flow.Tasks, [](objTask* task) { return IsBusy(*task); });
    flow.conFinalizado = busy ? 0 : flow.conFinalizado + 1;
    if (flow.conFinalizado == 2) {
        FinishFlow(&flow);
        ShowBoxLabel();
    }
}

}  // namespace

void ProcessTasks() {
    if (!engine->curScene) {
        Fatal(
            "Al parecer la escena de arranque no tiene definidos characters o ninguno está como "
            "character inicial, por favor revisar");
        return;
    }
    engine->curScene->ProcessVoices();
    // While a flow is queued no watcher is polled, so countdowns stand still.
    engine->Watchers->TimerRunning = false;
    if (!engine->Flows->FriendToLunch && PollWatchers()) return;
    if (!engine->curFlowFriend) StartQueuedFlow();

    // Tasks start and end flows; those of this moment are advanced.
    std::vector<objFriend*> flows = engine->FreeFlows;
    if (engine->curFlowFriend) flows.insert(flows.begin(), engine->curFlowFriend);
    for (objFriend* flow : flows) {
        AdvanceFlow(*flow);
        if (engine->GameOver) return;
    }
    // There was nothing to abort.
    engine->Tester->AbortFlowRequested = false;
}

/*
 * Builds a flow from the calls of a room script, links its tasks and finds them by name while the
 * game runs. AddTask translates other names of kinds, hands the task to engine->Tasks and keeps a
 * plain pointer in the flow's own list. Parents are mere names until ResolveTasks, which has to
 * follow the last AddTask so that a parent added after its child is found too.
 */
#include "engine/tasks/objFriend.h"

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Stop.h"
#include "engine/items/objItem.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/world/objScene.h"

namespace {

constexpr std::string_view kAny = "*";

// Other names of kinds that room scripts may use.
struct Alias {
    std::string_view Kind;
    std::string_view SubKind;
    std::string_view RealKind;
    std::string_view RealSubKind;
};

// The first matching row wins and its result is not looked up again, so a row for one subkind must
// stand above the kAny row of its kind. INV with SLOTS_VISIBLE becomes INVENTORY with VISIBLE; INV
// with another subkind falls to the second row and keeps it.
constexpr Alias kAliases[] = {
    {"INV", "SLOTS_VISIBLE", "INVENTORY", "VISIBLE"},
    {"INV", kAny, "INVENTORY", kAny},
    {"INVMENU", kAny, "MENUINV", kAny},
    {"MOVIE_ITEM", kAny, "ITEM", kAny},
    {"ITEM_MOVIE", kAny, "ITEM", kAny},
    {"SCENE", "", "SCENE", "CHANGE"},
    {"CHANGE_SCENE_SOUND", kAny, "SCENE", "CHANGE_MUSIC"},
    {"RESUME_SCENE_SOUND", "", "SCENE", "RESUME_MUSIC"},
    {"DIALOG", "TALK", "TALK", ""},
    {"ORIENTA", "", "ORIENTATION", kAny},
    {"CHANGE_SCENE", kAny, "FINISH_GAME", kAny},
};

void ResolveAlias(std::string& kind, std::string& subKind) {
    for (const Alias& alias : kAliases) {
        if (kind != alias.Kind || (alias.SubKind != kAny && subKind != alias.SubKind)) continue;
        kind = alias.RealKind;
        if (alias.RealSubKind != kAny) subKind = alias.RealSubKind;
        return;
    }
}

// For messages about a flow that was built wrongly.
std::string Place(const objFriend& flow) {
    return " del flujo: " + flow.Name + " sobre: " + flow.Item->ID;
}

void SetEntry(objFriend& flow, objTask*& entry, objTask* task, const std::string& role) {
    // The first task keeps the entry; a second one stays in the flow's list but makes the load
    // abort.
    if (!entry) {
        entry = task;
        return;
    }
    WriteLog("FATAL ERROR: EL FLUJO: " + flow.Name + " perteneciente al Item: " + flow.Item->ID +
             " de la escena: " + flow.Item->Scene->Name + " tiene mas de una tarea " + role);
    engine->AbortLoad = true;
}

bool ResolveParents(objTask& task) {
    for (objParent& parent : task.Parents) {
        parent.Task = task.OwnerFriend->FindTask(parent.Name);
        // A missing parent is only logged and its link stays null, while one whose kind may not be
        // a parent ends the whole check. A parent of unknown kind passes, as it has no row to ask.
        if (!parent.Task) {
            WriteLog("No se encontró la tarea padre : " + parent.Name +
                     " para la tarea: " + task.ID + Place(*task.OwnerFriend));
        } else if (parent.Task->KindRow && !parent.Task->KindRow->CanBeParent) {
            Fatal("CRITICAL ERROR!!!!! ESCENA: " + task.OwnerFriend->Item->Scene->Name +
                  " La tarea: " + task.ID + Place(*task.OwnerFriend) +
                  " tiene como padre a una tarea que no puede ser padre: " + parent.Name +
                  " por ser de tipo : " + parent.Task->Kind);
            return false;
        }
    }
    for (objParent& parent : task.FinishParents)
        parent.Task = task.OwnerFriend->FindTask(parent.Name);
    return true;
}

}  // namespace

objTask* objFriend::AddTask(const std::string& name, std::string kind, const Value& subKind,
                            const Value& val, const std::string& parent) {
    std::string subKindText = subKind.ToText();
    ResolveAlias(kind, subKindText);
    // Aliases must be resolved before this, because the constructor looks up the kind's row and
    // runs its Build. The task is not in Tasks yet, so Build cannot find it by name.
    objTask* task =
        engine->Tasks.Add(std::make_unique<objTask>(name, kind, subKindText, val, this, parent));
    Tasks.push_back(task);
    if (!task->KindRow)
        WriteLog("FATAL ERROR: La tarea " + name + Place(*this) +
                 " es de un tipo desconocido: " + kind);
    if (parent == "START") SetEntry(*this, EntryTask, task, "START");
    if (parent == "START_INV") SetEntry(*this, EntryInvTask, task, "START_INV");
    return task;
}

void objFriend::AddMessage(const std::string& caption, const std::string& caption2) {
    Messages.Add(caption);
    Messages2.Add(caption2);
}

bool objFriend::ResolveTasks() {
    for (objTask* task : Tasks) {
        if (!ResolveParents(*task)) return false;
        // Parents of tasks further down the list are still unlinked when this Prepare runs.
        if (task->KindRow && task->KindRow->Prepare) task->KindRow->Prepare(*task);
    }
    return true;
}

objTask* objFriend::FindTask(const std::string& name) const {
    for (objTask* task : Tasks)
        if (task->ID == name) return task;
    return nullptr;
}

bool objFriend::HasTaskOfKind(const std::string& kind, const std::string& subKind) const {
    // Tasks hold translated names, so the question must be for INVENTORY, not INV.
    for (const objTask* task : Tasks)
        if (task->Kind == kind && (subKind.empty() || task->SubKind == subKind)) return true;
    return false;
}

void objFriend::StartTask(const std::string& name) {
    if (objTask* task = FindTask(name)) task->Perform();
}

void objFriend::PauseAnimations(bool pause) {
    for (const objTask* task : Tasks) {
        bool busy = task->State != kTaskWaiting && task->State != kTaskFinished;
        bool plays = task->SubKind == "GOTOANDPLAY" || task->SubKind == "GOTOANDPLAYMC" ||
                     task->SubKind == "PLAY";
        stage::Clip* clip = task->AniMovieTarget;
        // Resuming makes the same test, so IsPlaying has to stay set through a pause, or the clip
        // would not be started again.
        if (!busy || !plays || !clip || !clip->Data->IsPlaying) continue;
        if (pause)
            clip->Stop();
        else
            clip->Play();
    }
}

std::optional<std::string> objFriend::UseCaption() const {
    return Messages.Pick(engine->LanguageNumber);
}

std::optional<std::string> objFriend::UseCaption2() const {
    return Messages2.Pick(engine->LanguageNumber);
}

/*
 * Gathers the names of facts into one set, which the content checks use to find conditions that
 * wait for something that never comes. It starts from a fixed list and adds what tasks and
 * conversation blocks name in their action fields. Tasks and blocks must be loaded before the
 * call.
 */
#include "engine/check/Facts.h"

#include "engine/core/Engine.h"
#include "engine/tasks/objTask.h"
#include "engine/text/objBlockAdmin.h"

std::set<std::string> FactsEverSet() {
    std::set<std::string> facts = {"ADS_RETURNED", "DIALOG_CANCELED", "ENGINE_SHOW_FACEBOOK_SHARE",
                                   "LOCAL_MODE",   "NOT_WALKABLE",    "PLAYER_SHARED_GAME"};
    auto add = [&](const std::string& names) {
        // One field can hold several facts: "BOX_OPEN;DOOR_OPEN" adds two.
        for (const std::string& name : Split(names, ';')) facts.insert(name);
    };
    for (const objTask* task : engine->Tasks) {
        // Other kinds and sub kinds use ActionName without setting it, so counting them would hide
        // a missing fact.
        if (task->Kind == "ACTION" && task->SubKind == "ADD") add(task->ActionName);
        add(task->FireAction);
        add(task->FireActions);
    }
    for (const objBlock* block : engine->DialogManager->Blocks) {
        add(block->Action);
        for (const objOption& option : block->Options) add(option.Action);
    }
    return facts;
}

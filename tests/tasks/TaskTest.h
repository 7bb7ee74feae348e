#pragma once

#include <gtest/gtest.h>

#include "engine/run/Loader.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "tests/World.h"

// A room with the controlled character, in which tasks run one by one, each in a flow of its own
// beside the main flow.
struct TaskTest : testing::Test {
    World w;
    objScene* Room = w.Scene("CUARTO_A");
    objItem* Ana = w.Person("mcAna", 400, 450, true);

    objTask* Task(const std::string& kind, const Value& subKind, const Value& val = "") {
        objFriend* flow = w.RoomFlow("FLUJO_" + std::to_string(_flows++));
        return flow->AddTask("TAREA", kind, subKind, val, "START");
    }

    void Perform(const objTask* task) {
        if (!w.Playing.Loading->LoadingDone) w.Start();
        InitTasks(task->OwnerFriend, "", nullptr, true);
    }

    // How many passes the task takes from its start until other tasks may follow; -1 when it takes
    // more than `limit`.
    int PassesUntilFinished(const objTask* task, int limit = 200) {
        Perform(task);
        for (int passes = 0; passes <= limit; passes++) {
            if (task->State == kTaskFinished) return passes;
            w.Run(1);
        }
        return -1;
    }

private:
    int _flows = 0;
};

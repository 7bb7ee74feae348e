/*
 * Hangs the close-up on a board that drops when the clip's Init is called and is pulled up on
 * closing; the task that showed it finishes only once the board is gone.
 */
#include "game/shell/CloseUp.h"

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/tasks/objTask.h"
#include "game/shell/Boards.h"
#include "game/shell/Buttons.h"

void SetUpCloseUp() {
    stage::Clip* screen = engine->Root->Child("mcScreen");
    screen->Data->Init = [screen](const std::string&) { DropBoard(screen); };
    MakeButton(screen, "mcCloseScreen", [screen] { CloseScreen(screen); });
}

void CloseScreen(stage::Clip* screen) {
    PullBoardUp(screen, [screen, task = screen->Data->Task] {
        // Another task may have taken it over meanwhile.
        if (task && screen->Data->Task == task) task->Finish();
    });
}

#include "game/shell/CloseUp.h"

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/tasks/objTask.h"
#include "game/shell/Buttons.h"

void SetUpCloseUp() {
    stage::Clip* screen = engine->Root->Child("mcScreen");
    MakeButton(screen, "mcCloseScreen", [screen] { CloseScreen(screen); });
}

void CloseScreen(stage::Clip* screen) {
    if (objTask* task = screen->Data->Task) task->Finish();
}

/*
 * Shows full screens one at a time, each tied to the task that opened it. ShowScreen first closes
 * the visible screen and finishes its task, then prepares and shows the new one. HideCurrentScreen
 * only detaches the task and does not finish it.
 */
#include "engine/text/Screens.h"

#include <utility>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/objTask.h"

namespace {

// The end of its task hides the background too, so this comes before anything is shown.
void HideShownScreen() {
    stage::Clip* screen = engine->Screens->curMovieScreen;
    if (!screen || !screen->Visible) return;
    // Screen and task are detached before Finish runs, so that nothing it sets off finds them
    // still in place.
    screen->Visible = false;
    engine->Screens->curMovieScreen = nullptr;
    if (objTask* task = std::exchange(screen->Data->Task, nullptr)) task->Finish();
}

}  // namespace

void ShowScreen(objTask* task) {
    HideShownScreen();
    stage::Clip* screen = engine->Root->Child(task->MovieName);
    if (!screen) {
        WriteLog("FATAL ERROR: No existe el Screen: " + task->MovieName);
        // Finished at once, as no screen will be there to end it.
        task->Finish();
        return;
    }
    engine->Root->ShowChild("mcFondo", task->ShowBackground);

    engine->Screens->curMovieScreen = screen;
    engine->Screens->LastMovieScreen = screen;
    screen->Data->Task = task;
    std::string label = ResolveVars(task->Label).ToText();
    // A label that is shown again begins again.
    if (!label.empty()) screen->GotoAndStop(1);
    if (!label.empty() && !screen->GotoAndStop(label))
        WriteLog("El Screen: " + screen->Name + " no tiene el label: " + label);
    // Runs before the screen is made visible, so that it appears prepared.
    if (screen->Data->Init) screen->Data->Init(label);
    screen->Visible = true;
}

void HideCurrentScreen() {
    stage::Clip* screen = engine->Screens->curMovieScreen;
    const objTask* task = screen ? std::exchange(screen->Data->Task, nullptr) : nullptr;
    // A screen that is to stay remains current without a task, so the next ShowScreen hides it and
    // has nothing to finish.
    if (!task || !task->HideScreenAtEnd) return;
    screen->Visible = false;
    engine->Root->ShowChild("mcFondo", false);
}

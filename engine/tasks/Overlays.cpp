#include "engine/tasks/Overlays.h"

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/tasks/objTask.h"

namespace {

void HideChild(stage::Clip* parent, const std::string& name) {
    if (stage::Clip* child = parent ? parent->Child(name) : nullptr) child->Visible = false;
}

}  // namespace

void HideMenuScene() { HideChild(engine->Root, "mcMenuScene"); }

void HideMenuInv() { HideChild(engine->Root, "mcMenuInv"); }

void HideCurrentScreen() {
    stage::Clip* screen = engine->curMovieScreen;
    if (!screen || !screen->Data->Task || !screen->Data->Task->HideScreenAtEnd) return;
    screen->Visible = false;
    HideChild(engine->Root, "mcFondo");
}

void HideDialogOptions() {
    for (const char* part : {"mcArrowUp", "mcArrowDown", "mcOption1", "mcOption2", "mcOption3"})
        HideChild(engine->DialogWindow, part);
}

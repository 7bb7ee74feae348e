#include "engine/tasks/SceneFade.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/tasks/RoomChange.h"
#include "engine/tasks/objTask.h"
#include "engine/world/objScene.h"
#include "stage/Clip.h"

namespace {

// How much of the old room goes in one pass.
double FadeStep(const std::string& speed) {
    if (speed == "ULTRA_SLOW") return 0.01;
    if (speed == "SUPER_SLOW") return 0.02;
    if (speed == "SLOW") return 0.05;
    if (speed == "FAST") return 0.15;
    if (speed == "SUPER_FAST") return 0.25;
    return 0.1;
}

}  // namespace

void ProcessSceneFade(objTask& change) {
    if (change.Fade && engine->RoomChange->SceneFadeEnabled && engine->RoomChange->PrevScene) {
        stage::Clip& before = *engine->RoomChange->PrevScene->Movie;
        stage::Clip& now = *engine->curScene->Movie;
        // Many small steps leave a trace above 0.
        if (before.Alpha > 1e-6) {
            double step = FadeStep(change.FadeSpeed);
            before.Alpha = std::max(0.0, before.Alpha - step);
            now.Alpha = std::min(1.0, now.Alpha + step);
            now.Visible = true;
            return;
        }
        EndSceneFade();
    }
    change.Finish();
}

void EndSceneFade() {
    if (engine->RoomChange->PrevScene && engine->RoomChange->PrevScene != engine->curScene) {
        engine->RoomChange->PrevScene->Suspend();
        engine->RoomChange->PrevScene->Movie->Visible = false;
        engine->RoomChange->PrevScene->Movie->Alpha = 0;
    }
    engine->curScene->Movie->Visible = true;
    engine->curScene->Movie->Alpha = 1;
}

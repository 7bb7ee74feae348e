#include "engine/core/PauseRequest.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/RootFrames.h"
#include "stage/Stage.h"

void HandleBackPressed() {
    if (engine->Pause->BackPausing || engine->Pause->ClosingExitMenu ||
        engine->Pause->SavePending) {
        WriteLog("sale de HandleBackPressed por  1");
        return;
    }
    if (!engine->Pause->PauseRequested) engine->Pause->BackStep = 0;
    engine->Pause->PauseRequested = true;
    // The passes that end the pause must not wait for the slow rate.
    if (IsShown("mcExit"))
        engine->Stage->SetFrameRate(engine->GameFrameRate.value_or(kLoadingFrameRate));
}

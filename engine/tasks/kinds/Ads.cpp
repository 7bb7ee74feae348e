// REQUEST_AD loads a video ad, SHOW_AD shows it. Both end at once in builds without ads.

#include "engine/tasks/kinds/Ads.h"

#include <algorithm>
#include <utility>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Music.h"
#include "engine/core/PauseRequest.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/tasks/objTask.h"
#include "stage/Stage.h"

namespace {

// Counted on the stage's clock from AdRequestedAt. A request is given up past 15000, not at it.
constexpr double kAdTimeoutMs = 15000;

void ShowAdBackground(bool shown) { engine->Root->ShowChild("mcAdBackground", shown); }

void PerformRequestAd(objTask& task) {
    RemoveAction("ADS_RETURNED");
    const Document& game = *engine->Game;
    if (!game.IsMobileApp || !game.ShowAds || !game.RequestAd) return task.Finish();
    task.State = kTaskStepped;
    // Noted before the call below, because an answer that comes from within RequestAd would
    // otherwise find no task to finish.
    engine->Ads->RequestAdTask = &task;
    engine->Ads->AdRequestedAt = engine->Stage->Clock();
    game.RequestAd();
}

// A late ad ends like a closed one, through AdBreak_ResumeGame. ADS_RETURNED is not added on this
// way, so a flow can tell a timeout from an ad that arrived.
void ProcessRequestAd(objTask&) {
    if (engine->Stage->Clock() - engine->Ads->AdRequestedAt <= kAdTimeoutMs) return;
    WriteLog("Se alcanzo el timeout para recibir anuncios");
    AdBreak_ResumeGame();
}

void PerformShowAd(objTask& task) {
    const Document& game = *engine->Game;
    if (!game.ShowAds || !game.ShowAd) {
        task.Finish();
        return WriteLog("Anuncio no mostrado porque no ShowAds=false");
    }
    // No step of the kind ends this task: it waits until AdBreak_ResumeGame is called.
    engine->Ads->ShowAdTask = &task;
    engine->Ads->ShowingAd = true;
    StopMusic();
    engine->Stage->Sounds.StopAll();
    ShowAdBackground(true);
    game.ShowAd();
}

// The pointer is cleared before Finish, so a task that Finish starts can note itself there without
// being wiped afterwards.
void FinishTask(objTask*& waiting) {
    if (objTask* task = std::exchange(waiting, nullptr)) task->Finish();
}

}  // namespace

void AdArrived() {
    if (!engine->Ads->RequestAdTask) return;
    AddAction("ADS_RETURNED");
    FinishTask(engine->Ads->RequestAdTask);
}

void AdBreak_ResumeGame() {
    ShowAdBackground(false);
    engine->Ads->ShowingAd = false;
    // No autosave right after the ad, unless it has been waiting for long.
    if (engine->Pause->SecondsSinceSave - engine->Pause->SecondsAutoSave <= 10) {
        // Moves the save mark on by 600 frames in the app or 750 elsewhere, but not past
        // NewVersion: 700 + 600 stops at 1000 if that is NewVersion.
        int frames = 30 * (engine->Game->IsMobileApp ? 20 : 25);
        engine->Pause->NewVersionSaved =
            std::min(engine->Pause->NewVersionSaved + frames, engine->NewVersion);
    }
    FinishTask(engine->Ads->ShowAdTask);
    FinishTask(engine->Ads->RequestAdTask);
    StartMusic();
    if (engine->GameState == Engine::StatePaused) HandleBackPressed();
}

std::vector<TaskKind> AdKinds() {
    return {
        {.Code = "REQUEST_AD", .Perform = PerformRequestAd, .Process = ProcessRequestAd},
        {.Code = "SHOW_AD", .Perform = PerformShowAd},
    };
}

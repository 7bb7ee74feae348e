#include "engine/run/Pause.h"

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/LocalStorage.h"
#include "engine/core/Log.h"
#include "engine/core/Music.h"
#include "engine/items/objDisfraz.h"
#include "engine/run/Loader.h"
#include "engine/run/MainLoop.h"
#include "engine/run/Tester.h"
#include "engine/storage/SavedGame.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/kinds/ScreenSound.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/text/objVoice.h"
#include "engine/world/ShowMap.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

namespace {

constexpr double kPausedFrameRate = 1;
// The pause is complete.
constexpr int kSettled = 3;

double FramesPerSecond() { return engine->Game->IsMobileApp ? 20 : 25; }

stage::Clip* Menu() { return engine->Root->Child("mcExit"); }

bool IsShown(const char* name) {
    const stage::Clip* clip = engine->Root->Child(name);
    return clip && clip->Visible;
}

void Show(stage::Clip* clip, bool shown) {
    if (clip) clip->Visible = shown;
}

void TakeInput(stage::Clip* clip, bool takes) {
    if (clip) clip->TakesInput = clip->ChildrenTakeInput = takes;
}

void ShowSaving(bool shown) {
    if (Menu()) Show(Menu()->Child("mcSaving"), shown);
}

// The menu is a clip with code of its own; without one, the game pauses all the same.
void TellMenu(const std::string& operation, const std::string& argument = "") {
    CallOperation(engine->Root, "mcExit/" + operation, argument);
}

void SetBubbleAlpha(double alpha, bool onlyShown) {
    for (const Bubble* bubble : {&engine->PopUp, &engine->PopUp2})
        if (bubble->Clip && (bubble->Clip->Visible || !onlyShown)) bubble->Clip->Alpha = alpha;
}

// What plays on its own in the rooms. Two passes after the pause began, whatever has moved goes
// back to where it was: by then clips that were about to stop have stopped.

void NoteFrames(stage::Clip* clip) {
    if (clip->Frames() > 1) engine->FramesAtPause.push_back({clip, clip->Frame()});
    for (stage::Clip* child : clip->Children()) NoteFrames(child);
}

void NoteAllFrames() {
    engine->FramesAtPause.clear();
    for (objScene* scene : engine->Scenes) NoteFrames(scene->Movie);
}

void PutMovedClipsBack() {
    engine->PlayingMovies.clear();
    engine->Stage->MarkersOff = true;
    for (auto& [clip, frame] : engine->FramesAtPause) {
        if (!clip->Playing() && clip->Frame() == frame) continue;
        clip->GotoAndStop(frame);
        engine->PlayingMovies.push_back({clip, frame});
    }
    engine->Stage->MarkersOff = false;
}

void RestorePlayingMovies() {
    for (const PausedMovie& paused : engine->PlayingMovies) paused.Movie->GotoAndPlay(paused.Frame);
    engine->PlayingMovies.clear();
}

void PauseWalkers(bool pause) {
    for (objMovieCharacter* who : engine->MovieCharacters) {
        if (!who->swWalking || !who->CurMovie) continue;
        if (pause) {
            who->CurMovie->Stop();
            who->SplitPath();
        } else {
            who->CurMovie->Play();
        }
    }
}

void PauseAnimations(bool pause) {
    if (engine->curFlowFriend) engine->curFlowFriend->PauseAnimations(pause);
    for (objFriend* flow : engine->FreeFlows) flow->PauseAnimations(pause);
}

void PauseSounds(bool pause) {
    for (objVoice* voice : engine->Voices)
        if (voice->PlayingSound) pause ? voice->Pause() : voice->Restart();
    for (objTask* task : engine->Tasks)
        if (task->PlayingSound) pause ? PauseSound(*task) : ResumeSound(*task);
}

void CloseMenus() {
    for (objTask* task : {engine->MenuSceneTask, engine->MenuInvTask})
        if (task) task->Finish();
}

// The player wants it, and there is a place for it.
bool SavesByItself() {
    return engine->LocalStorageEnabled && engine->AutoSave && engine->AutoSaveAvailable;
}

// There may be room on the disk again.
void TryAgainSoon() {
    constexpr double kSeconds = 60;
    double passed = engine->SecondsAutoSave - kSeconds;
    engine->NewVersionSaved = engine->NewVersion - int(passed * FramesPerSecond());
}

void EndSave(bool saved) {
    bool askedByPlayer = !engine->AutoSaving;
    engine->AutoSaving = false;
    ShowSaving(false);
    if (!saved) {
        WriteLog("ERROR!!!: no se pudo guardar el juego");
        engine->SavePending = false;
        if (!askedByPlayer) TryAgainSoon();
    }
    TellMenu(saved ? "Saved" : "SaveFailed");
    if (saved || !askedByPlayer) return RestartGame();
    // The player may try again.
    TellMenu("ShowGameMenuItems", "true");
}

void ServeRequest() {
    if (engine->GameState == Engine::StatePaused) {
        RestartGame();
    } else {
        WriteLog("1.BackPausing=true");
        engine->BackPausing = true;
        PauseGame();
    }
    engine->PauseRequested = false;
}

// The pause is complete: the menu answers, or the game is saved.
void SettlePause() {
    WriteLog("-----------JUEGO PAUSADO!!!!!!!!!!!!!!!!!!!!!!!!!!");
    if (engine->AutoSaving) {
        TellMenu("ShowGameMenuItems", "false");
        ShowSaving(true);
        engine->SaveWaitFrames = 0;
        engine->SavePending = true;
    } else {
        TakeInput(Menu(), true);
        engine->Stage->SetFrameRate(kPausedFrameRate);
    }
    engine->BackPausing = false;
}

void StepPause() {
    if (engine->PauseStep == 1) {
        PutMovedClipsBack();
        RemoveMouseListeners();
    }
    if (engine->PauseStep == 2) SettlePause();
    engine->PauseStep++;
}

}  // namespace

void HandleBackPressed() {
    if (engine->BackPausing || engine->ClosingExitMenu || engine->SavePending) {
        WriteLog("sale de HandleBackPressed por  1");
        return;
    }
    if (!engine->PauseRequested) engine->BackStep = 0;
    engine->PauseRequested = true;
    // The passes that end the pause must not wait for the slow rate.
    if (IsShown("mcExit"))
        engine->Stage->SetFrameRate(engine->GameFrameRate.value_or(kLoadingFrameRate));
}

bool ControlBackPressedMobile() {
    if (engine->SavePending && IsShown("mcExit")) {
        if (engine->SaveWaitFrames++ == 1) EndSave(SaveGame());
        return true;
    }
    if (engine->SavePending) {
        engine->SavePending = false;
        return false;
    }
    if (engine->PauseRequested) {
        ServeRequest();
        UpdateAllDisfraces();
        return true;
    }
    if (engine->GameState != Engine::StatePaused) return false;
    if (engine->PauseStep < kSettled) {
        StepPause();
        UpdateAllDisfraces();
    }
    return true;
}

void CheckBackPressed() {
    if (!engine->BackPressed || engine->BackPausing || engine->ClosingExitMenu ||
        engine->SavePending)
        return;
    engine->BackPressed = false;
    if (!IsShown("mcExit")) HandleBackPressed();
}

void ProcessBackPressed() {
    if (!engine->PauseRequested) return;
    if (engine->BackStep == 0) {
        engine->BackPausing = !IsShown("mcExit");
        engine->ClosingExitMenu = !engine->BackPausing;
    }
    if (engine->ClosingExitMenu) {
        Show(Menu(), false);
        StartMusic();
        engine->PauseRequested = engine->ClosingExitMenu = false;
    } else if (engine->BackStep == 0) {
        TellMenu("ShowGameMenu");
        StopMusic();
        engine->BackStep = 1;
    } else {
        engine->Stage->SetFrameRate(kPausedFrameRate);
        engine->PauseRequested = engine->BackPausing = false;
        engine->BackStep = 0;
    }
}

void PauseGame() {
    if (!engine->PauseClickInProgress) {
        Show(Menu(), true);
        SetBubbleAlpha(0, true);
    }
    if (Menu()) {
        Menu()->GotoAndStop(1);
        Menu()->Alpha = 1;
    }
    TakeInput(Menu(), false);
    TellMenu("ShowGameMenuItems", engine->AutoSaving ? "false" : "true");
    engine->GameState = Engine::StatePaused;
    engine->PauseStep = 0;
    TakeInput(engine->curScene->Movie, false);

    stage::SoundPlayer& sounds = engine->Stage->Sounds;
    engine->PrevVolume = sounds.Volume();
    WriteLog("PauseGame ... PrevVolume=" + NumberToText(engine->PrevVolume));
    // The game saves itself within a few frames, and nobody is to hear that.
    if (!engine->AutoSaving) {
        PauseSounds(true);
        StopMusic();
        sounds.SetVolume(0);
        sounds.StopAll();
    }

    PauseWalkers(true);
    PauseAnimations(true);
    PauseMinigames();
    NoteAllFrames();
    CloseMenus();
    // A game that is saved now must not hold the drawing.
    HideMap();
}

void RestartGame() {
    WriteLog("/////EMPIEZA RESTARTGAME*****");
    engine->GameState = Engine::StatePlaying;
    AddMouseListeners();
    // A screen over the room keeps the pointer for itself.
    if (!engine->ScreenTask) TakeInput(engine->curScene->Movie, true);
    engine->Stage->Sounds.SetVolume(engine->PrevVolume);
    StartMusic();
    PauseWalkers(false);
    PauseAnimations(false);
    RestorePlayingMovies();
    PauseSounds(false);
    RestartMinigames();

    double rate = engine->GameFrameRate.value_or(engine->Game->InitialFrameRate);
    WriteLog("Engine.GameFrameRate=" + NumberToText(rate));
    engine->Stage->SetFrameRate(rate);
    Show(Menu(), false);
    SetBubbleAlpha(1, false);
    RefreshTesterButtons();
    WriteLog("/////TERMINO RESTARTGAME*****");
}

void ResumeWalkers() {
    for (objMovieCharacter* who : engine->MovieCharacters)
        if (who->swWalking) who->JoinPath();
}

bool CheckAutoSave() {
    if (!SavesByItself() || engine->AutoSaving) return false;
    engine->SecondsSinceSave = (engine->NewVersion - engine->NewVersionSaved) / FramesPerSecond();
    double overdue = engine->SecondsSinceSave - engine->SecondsAutoSave;
    if (overdue < 0 || IsShown("mcFacebookShare")) return false;
    // Nobody wants to come back into the middle of a countdown.
    if (engine->TimerRunning || !engine->FreeFlows.empty()) return false;
    if (engine->curFlowFriend && overdue <= engine->AutoSaveToleranciaSeconds) return false;

    engine->AutoSaving = true;
    HandleBackPressed();
    return true;
}

bool SaveBeforeEnd() {
    bool isPlaying = engine->GameState != Engine::StateNotStarted && !engine->ContinueSavedGame;
    if (!isPlaying || engine->GameOver || !SavesByItself()) return true;
    while (engine->GameState != Engine::StatePaused || engine->PauseStep < kSettled) {
        if (engine->GameState == Engine::StatePlaying && !engine->PauseRequested)
            HandleBackPressed();
        engine->Stage->Tick();
        if (engine->GameOver) return true;
    }
    if (SaveGame()) return true;
    TellMenu("SaveFailed");
    return false;
}

void OnSetupGameClick(stage::Event& event) {
    event.Stopped = true;
    if (engine->ShowingAd) return;
    HandleBackPressed();
}

void OnPauseGameClick() {
    WriteLog("Entra a OnPauseGameClick");
    if (engine->GameOver) return;
    engine->PauseClickInProgress = true;
    if (engine->GameState == Engine::StatePlaying)
        PauseGame();
    else if (!IsShown("mcExit"))
        RestartGame();
    engine->PauseClickInProgress = false;
}

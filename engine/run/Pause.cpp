/*
 * Pauses and resumes the game, and saves it by itself from time to time. A request is picked up by
 * ControlBackPressedMobile at the next pass and leads to PauseGame, which stops sounds, walkers
 * and animations. Further passes then count PauseStep up to kSettled, when either the menu starts
 * to answer or the save is made. RestartGame undoes the pause. The steps share their state through
 * engine->Pause, where AutoSaving tells a pause made for saving from one the player asked for.
 */
#include "engine/run/Pause.h"

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/LocalStorage.h"
#include "engine/core/Log.h"
#include "engine/core/Music.h"
#include "engine/core/PauseRequest.h"
#include "engine/core/RootFrames.h"
#include "engine/core/Settings.h"
#include "engine/core/Sounds.h"
#include "engine/core/Stop.h"
#include "engine/items/objDisfraz.h"
#include "engine/run/Loader.h"
#include "engine/run/MainLoop.h"
#include "engine/storage/SavedGame.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/kinds/Ads.h"
#include "engine/tasks/kinds/Event.h"
#include "engine/tasks/kinds/ScreenSound.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/text/Bubble.h"
#include "engine/text/Menus.h"
#include "engine/text/Screens.h"
#include "engine/text/objVoice.h"
#include "engine/world/Registry.h"
#include "engine/world/ShowMap.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

namespace {

// Passes still run while the game is paused, since a request to resume is served by one of them.
constexpr double kPausedFrameRate = 1;
// The pause is complete.
constexpr int kSettled = 3;

// Turns counted passes into seconds at a fixed rate, whatever the stage really runs at: 500 passes
// count as 25 seconds in the mobile app and 20 elsewhere.
double FramesPerSecond() { return engine->Game->IsMobileApp ? 20 : 25; }

stage::Clip* Menu() { return engine->Root->Child("mcExit"); }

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

// A pause hides the bubbles that are visible; the restart gives both their full alpha back, shown
// or not.
void SetBubbleAlpha(double alpha, bool onlyShown) {
    for (const Bubble* bubble : {&engine->Bubbles->PopUp, &engine->Bubbles->PopUp2})
        if (bubble->Clip && (bubble->Clip->Visible || !onlyShown)) bubble->Clip->Alpha = alpha;
}

// What plays on its own in the rooms. Two passes after the pause began, whatever has moved goes
// back to where it was: by then clips that were about to stop have stopped.

void NoteFrames(stage::Clip* clip) {
    // A clip with a single frame can't move and isn't noted, but its children may, so the walk
    // goes on below it.
    if (clip->Frames() > 1) engine->Pause->FramesAtPause.push_back({clip, clip->Frame()});
    for (stage::Clip* child : clip->Children()) NoteFrames(child);
}

void NoteAllFrames() {
    engine->Pause->FramesAtPause.clear();
    for (objScene* scene : engine->Scenes) NoteFrames(scene->Movie);
}

void PutMovedClipsBack() {
    engine->Pause->PlayingMovies.clear();
    engine->Stage->MarkersOff = true;
    for (auto& [clip, frame] : engine->Pause->FramesAtPause) {
        // A clip that has come to rest on its noted frame is left alone. One noted at 12 and now
        // at 14 is put back to 12 and listed, so that RestorePlayingMovies plays it on from 12.
        if (!clip->Playing() && clip->Frame() == frame) continue;
        clip->GotoAndStop(frame);
        engine->Pause->PlayingMovies.push_back({clip, frame});
    }
    engine->Stage->MarkersOff = false;
}

void RestorePlayingMovies() {
    for (const PausedMovie& paused : engine->Pause->PlayingMovies)
        paused.Movie->GotoAndPlay(paused.Frame);
    engine->Pause->PlayingMovies.clear();
}

void PauseWalkers(bool pause) {
    for (objMovieCharacter* who : engine->MovieCharacters) {
        // Walkers are stopped and started here by themselves. Stopped before the frames are noted,
        // their clips count as resting and don't need the list of playing movies.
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
    for (objTask* task : {engine->Menus->MenuSceneTask, engine->Menus->MenuInvTask})
        if (task) task->Finish();
}

// The player wants it, and there is a place for it.
bool SavesByItself() {
    return engine->Storage->LocalStorageEnabled && engine->Settings->AutoSave &&
           engine->Pause->AutoSaveAvailable;
}

// There may be room on the disk again.
void TryAgainSoon() {
    constexpr double kSeconds = 60;
    // Moves the time of the last save so that the next one falls due in 60 seconds. With
    // SecondsAutoSave at 300, passed is 240: at 25 passes a second the mark goes 6000 passes back,
    // and CheckAutoSave finds 60 seconds missing.
    double passed = engine->Pause->SecondsAutoSave - kSeconds;
    engine->Pause->NewVersionSaved = engine->NewVersion - int(passed * FramesPerSecond());
}

void EndSave(bool saved) {
    // Read before AutoSaving is cleared, as the rest of the method depends on who asked.
    bool askedByPlayer = !engine->Pause->AutoSaving;
    engine->Pause->AutoSaving = false;
    ShowSaving(false);
    if (!saved) {
        WriteLog("ERROR!!!: no se pudo guardar el juego");
        engine->Pause->SavePending = false;
        if (!askedByPlayer) TryAgainSoon();
    }
    TellMenu(saved ? "Saved" : "SaveFailed");
    // A save the game made by itself returns to play even when it failed. After a failure the
    // player asked about, the pause stays and the menu items come back.
    if (saved || !askedByPlayer) return RestartGame();
    // The player may try again.
    TellMenu("ShowGameMenuItems", "true");
}

void ServeRequest() {
    // The same request works both ways: it ends a pause or begins one.
    if (engine->GameState == Engine::StatePaused) {
        RestartGame();
    } else {
        WriteLog("1.BackPausing=true");
        engine->Pause->BackPausing = true;
        PauseGame();
    }
    engine->Pause->PauseRequested = false;
}

// The pause is complete: the menu answers, or the game is saved.
void SettlePause() {
    WriteLog("-----------JUEGO PAUSADO!!!!!!!!!!!!!!!!!!!!!!!!!!");
    // For a save, the frame rate stays as it is, so that the few passes up to SaveGame go by
    // quickly. Otherwise the menu may now be used and the stage slows down.
    if (engine->Pause->AutoSaving) {
        TellMenu("ShowGameMenuItems", "false");
        ShowSaving(true);
        engine->Pause->SaveWaitFrames = 0;
        engine->Pause->SavePending = true;
    } else {
        TakeInput(Menu(), true);
        engine->Stage->SetFrameRate(kPausedFrameRate);
    }
    engine->Pause->BackPausing = false;
}

// Step 0 does nothing but let a pass go by. Step 1 puts the clips back and takes the mouse
// listeners away, step 2 settles the pause, and the count then rests at 3, which is kSettled.
void StepPause() {
    if (engine->Pause->PauseStep == 1) {
        PutMovedClipsBack();
        RemoveMouseListeners();
    }
    if (engine->Pause->PauseStep == 2) SettlePause();
    engine->Pause->PauseStep++;
}

}  // namespace

bool ControlBackPressedMobile() {
    if (engine->Pause->SavePending && IsShown("mcExit")) {
        // The first pass finds 0 and just counts, which leaves a frame for the saving message to
        // be drawn. The second finds 1 and saves.
        if (engine->Pause->SaveWaitFrames++ == 1) EndSave(SaveGame());
        return true;
    }
    // The menu is gone, as after a save that succeeded and went back to play. The mark is dropped
    // and the pass goes on as usual.
    if (engine->Pause->SavePending) {
        engine->Pause->SavePending = false;
        return false;
    }
    if (engine->Pause->PauseRequested) {
        ServeRequest();
        UpdateAllDisfraces();
        return true;
    }
    if (engine->GameState != Engine::StatePaused) return false;
    if (engine->Pause->PauseStep < kSettled) {
        StepPause();
        UpdateAllDisfraces();
    }
    return true;
}

void CheckBackPressed() {
    // A press that comes while a pause is being made or a save is waiting isn't lost: BackPressed
    // stays set for a later pass. If the menu is showing by then, the press is dropped.
    if (!engine->Pause->BackPressed || engine->Pause->BackPausing ||
        engine->Pause->ClosingExitMenu || engine->Pause->SavePending)
        return;
    engine->Pause->BackPressed = false;
    if (!IsShown("mcExit")) HandleBackPressed();
}

void ProcessBackPressed() {
    if (!engine->Pause->PauseRequested) return;
    // Opening or closing is decided at the first step and kept. By the second call the menu may be
    // showing because of the first, and would be taken for one to close.
    if (engine->Pause->BackStep == 0) {
        engine->Pause->BackPausing = !IsShown("mcExit");
        engine->Pause->ClosingExitMenu = !engine->Pause->BackPausing;
    }
    if (engine->Pause->ClosingExitMenu) {
        Show(Menu(), false);
        StartMusic();
        engine->Pause->PauseRequested = engine->Pause->ClosingExitMenu = false;
    } else if (engine->Pause->BackStep == 0) {
        TellMenu("ShowGameMenu");
        StopMusic();
        engine->Pause->BackStep = 1;
    } else {
        engine->Stage->SetFrameRate(kPausedFrameRate);
        engine->Pause->PauseRequested = engine->Pause->BackPausing = false;
        engine->Pause->BackStep = 0;
    }
}

void PauseGame() {
    // A pause through OnPauseGameClick leaves the menu hidden and the bubbles visible.
    if (!engine->Pause->PauseClickInProgress) {
        Show(Menu(), true);
        SetBubbleAlpha(0, true);
    }
    if (Menu()) {
        Menu()->GotoAndStop(1);
        Menu()->Alpha = 1;
    }
    TakeInput(Menu(), false);
    TellMenu("ShowGameMenuItems", engine->Pause->AutoSaving ? "false" : "true");
    engine->GameState = Engine::StatePaused;
    engine->Pause->PauseStep = 0;
    TakeInput(engine->curScene->Movie, false);

    stage::SoundPlayer& sounds = engine->Stage->Sounds;
    // Read before the volume goes to 0, and also in a pause for saving, since RestartGame sets
    // this value again in both cases.
    engine->Sound->PrevVolume = sounds.Volume();
    WriteLog("PauseGame ... PrevVolume=" + NumberToText(engine->Sound->PrevVolume));
    // The game saves itself within a few frames, and nobody is to hear that.
    if (!engine->Pause->AutoSaving) {
        PauseSounds(true);
        StopMusic();
        sounds.SetVolume(0);
        sounds.StopAll();
    }

    PauseWalkers(true);
    PauseAnimations(true);
    PauseMinigames();
    // Noted after walkers and animations have been told to pause. Whatever still moves from here
    // on is what PutMovedClipsBack finds at step 1.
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
    if (!engine->Screens->ScreenTask) TakeInput(engine->curScene->Movie, true);
    engine->Stage->Sounds.SetVolume(engine->Sound->PrevVolume);
    StartMusic();
    PauseWalkers(false);
    PauseAnimations(false);
    RestorePlayingMovies();
    PauseSounds(false);
    RestartMinigames();

    // The rate set during play, or the game's first one if there is none. It replaces the slow
    // rate of a settled pause.
    double rate = engine->GameFrameRate.value_or(engine->Game->InitialFrameRate);
    WriteLog("Engine.GameFrameRate=" + NumberToText(rate));
    engine->Stage->SetFrameRate(rate);
    Show(Menu(), false);
    SetBubbleAlpha(1, false);
    WriteLog("/////TERMINO RESTARTGAME*****");
}

bool CheckAutoSave() {
    if (!SavesByItself() || engine->Pause->AutoSaving) return false;
    engine->Pause->SecondsSinceSave =
        (engine->NewVersion - engine->Pause->NewVersionSaved) / FramesPerSecond();
    // With SecondsAutoSave at 300 and a tolerance of 60, a save falls due at 300 seconds. A
    // running flow puts it off until more than 360 have passed, whereas a countdown or a free flow
    // puts it off for as long as it lasts.
    double overdue = engine->Pause->SecondsSinceSave - engine->Pause->SecondsAutoSave;
    if (overdue < 0 || IsShown("mcFacebookShare")) return false;
    // Nobody wants to come back into the middle of a countdown.
    if (engine->Watchers->TimerRunning || !engine->FreeFlows.empty()) return false;
    if (engine->curFlowFriend && overdue <= engine->Pause->AutoSaveToleranciaSeconds) return false;

    // Set before the request, because PauseGame and SettlePause read it to keep the sound on and
    // to go on to the save.
    engine->Pause->AutoSaving = true;
    HandleBackPressed();
    return true;
}

// True when the program may end: the game is saved, or there is nothing to save. False after a
// failed save, which the menu then reports.
bool SaveBeforeEnd() {
    bool isPlaying =
        engine->GameState != Engine::StateNotStarted && !engine->Loading->ContinueSavedGame;
    if (!isPlaying || engine->GameOver || !SavesByItself()) return true;
    // The frames are driven from here until the pause has settled, so that the game is saved at
    // rest. The pause is asked for once; while the request waits, the loop just ticks on.
    while (engine->GameState != Engine::StatePaused || engine->Pause->PauseStep < kSettled) {
        if (engine->GameState == Engine::StatePlaying && !engine->Pause->PauseRequested)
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
    if (engine->Ads->ShowingAd) return;
    HandleBackPressed();
}

void OnPauseGameClick() {
    WriteLog("Entra a OnPauseGameClick");
    if (engine->GameOver) return;
    // Held up during the call so that PauseGame knows not to bring up the menu. While the menu is
    // shown in a pause, this click does nothing.
    engine->Pause->PauseClickInProgress = true;
    if (engine->GameState == Engine::StatePlaying)
        PauseGame();
    else if (!IsShown("mcExit"))
        RestartGame();
    engine->Pause->PauseClickInProgress = false;
}

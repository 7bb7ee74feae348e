#include "engine/core/Music.h"

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Sounds.h"
#include "engine/run/MainLoop.h"
#include "engine/storage/SavedGame.h"
#include "engine/storage/Settings.h"
#include "engine/tasks/kinds/ScreenSound.h"
#include "engine/tasks/objTask.h"
#include "stage/Stage.h"

namespace {

constexpr int kUntilStopped = 9999999;

bool IsShown(const char* name) {
    const stage::Clip* clip = engine->Root->Child(name);
    return clip && clip->Visible;
}

// The music that belongs to the present state of the game.
struct Playback {
    bool IsMeant;
    std::shared_ptr<stage::SoundChannel>& Channel;
    std::string Sound;
    bool Forced;
};

Playback CurrentMusic() {
    if (engine->GameState == Engine::StateNotStarted)
        return {engine->MenuMusicPlaying, engine->MenuMusicChannel, engine->Game->TitleMusicName,
                true};
    return {engine->PlayingSceneMusic, engine->AmbSoundChannel, engine->PrevAmbSound, false};
}

int SumOfDigits(int number) {
    int sum = 0;
    for (; number > 0; number /= 10) sum += number % 10;
    return sum;
}

int ComputeScore(int frames) {
    // A game without counted frames would be endlessly good.
    double score = Round(100 * (2000.0 * 25 * 60 / std::max(frames, 1) + 1000)) + 20000;
    return int(score);
}

}  // namespace

void SetSoundVolume(double volume) {
    engine->Stage->Sounds.SetVolume(volume);
    if (engine->GameOver) return;
    SaveSettings();
    if (volume == 0)
        StopMusic();
    else
        StartMusic();
}

void SetMasterVolume(double volume) { engine->ClipVolume = volume; }

void StartMusic() {
    Playback music = CurrentMusic();
    if (!music.IsMeant || !engine->AmbientSoundOn || music.Channel) return;
    double from = engine->HeldMusic == music.Sound ? engine->HeldMusicMs : 0;
    music.Channel = PlaySound(music.Sound, kUntilStopped, music.Forced, from);
}

void StopMusic() {
    Playback music = CurrentMusic();
    if (!music.IsMeant || !engine->AmbientSoundOn || !music.Channel) return;
    engine->HeldMusic = music.Sound;
    engine->HeldMusicMs = music.Channel->Position();
    music.Channel->Stop();
    music.Channel = nullptr;
}

void PlayMenuMusic() {
    if (engine->Game->TitleMusicStarted) return;
    engine->Game->TitleMusicStarted = true;
    StopAllSounds();
    if (engine->AmbientSoundOn)
        engine->MenuMusicChannel = PlaySound(engine->Game->TitleMusicName, kUntilStopped, true);
    engine->MenuMusicPlaying = true;
}

void DetectAudio() {
    engine->AudioProbe = PlaySound("detect_audio", 1);
    if (!engine->AudioProbe) return;
    engine->AudioProbe->OnComplete = [] {
        engine->AudioDetected = true;
        engine->AudioProbe = nullptr;
        if (engine->GameState != Engine::StatePlaying) return;
        // What was to be heard before it could be.
        StartMusic();
        for (objTask* task : engine->Tasks)
            if (task->PlayingSound) ResumeSound(*task);
    };
}

void KeepDetectingAudio() {
    if (engine->AudioProbe && engine->AudioProbe->Ended) DetectAudio();
}

void FinishGame(bool stopSounds) {
    if (IsShown("mcSkipIntroText")) {
        WriteLog("NO SE HA OCULTADO EL BOTON DE SALTAR INTRO!!!!!!!!!!!!!!!!!");
        engine->Root->Alpha = 0;
        return;
    }
    GlobalSaveFinishGame();
    WriteLog("Despues de GlobalSaveFinishGame");
    if (engine->NewVersion2 <= 1) engine->NewVersion2 = engine->NewVersion;
    engine->Puntaje = ComputeScore(engine->NewVersion2);
    engine->pais = SumOfDigits(engine->Puntaje);

    WriteLog("Eliminamos todos los listeners");
    RemoveAllListeners(true);
    engine->Inventory.ShowInventory(false);
    if (stopSounds) StopAllSounds();
    WriteLog("Mandamos a :" + engine->FinishLabel);
    if (!ShowRootFrame(engine->FinishLabel))
        WriteLog("No se encontró el label: " + engine->FinishLabel);
}

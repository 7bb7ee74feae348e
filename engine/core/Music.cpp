/*
 * Starts and stops the music that fits the game state: the title music until play starts, the
 * scene's after that. Sound and position of the stopped music are held in engine->Sound, so that
 * StartMusic can resume there.
 */
#include "engine/core/Music.h"

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Settings.h"
#include "engine/core/Sounds.h"
#include "stage/Stage.h"

namespace {

constexpr int kUntilStopped = 9999999;

// The music that belongs to the present state of the game.
struct Playback {
    bool IsMeant;
    // A reference into engine->Sound, so that setting it through a Playback changes the shared
    // channel.
    std::shared_ptr<stage::SoundChannel>& Channel;
    std::string Sound;
    bool Forced;
};

Playback CurrentMusic() {
    if (engine->GameState == Engine::StateNotStarted)
        return {engine->Sound->MenuMusicPlaying, engine->Sound->MenuMusicChannel,
                engine->Game->TitleMusicName, true};
    return {engine->Sound->PlayingSceneMusic, engine->Sound->AmbSoundChannel,
            engine->Sound->PrevAmbSound, false};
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

void SetMasterVolume(double volume) { engine->Sound->ClipVolume = volume; }

void StartMusic() {
    Playback music = CurrentMusic();
    if (!music.IsMeant || !engine->Settings->AmbientSoundOn || music.Channel) return;
    // Music held at 12000 ms goes on from there if it is the same sound; any other begins at 0.
    double from = engine->Sound->HeldMusic == music.Sound ? engine->Sound->HeldMusicMs : 0;
    music.Channel = PlaySound(music.Sound, kUntilStopped, music.Forced, from);
}

void StopMusic() {
    Playback music = CurrentMusic();
    // Does nothing once AmbientSoundOn is off, so the music has to be stopped before that is
    // switched off.
    if (!music.IsMeant || !engine->Settings->AmbientSoundOn || !music.Channel) return;
    engine->Sound->HeldMusic = music.Sound;
    engine->Sound->HeldMusicMs = music.Channel->Position();
    music.Channel->Stop();
    music.Channel = nullptr;
}

void PlayMenuMusic() {
    if (engine->Game->TitleMusicStarted) return;
    engine->Game->TitleMusicStarted = true;
    StopAllSounds();
    if (engine->Settings->AmbientSoundOn)
        engine->Sound->MenuMusicChannel =
            PlaySound(engine->Game->TitleMusicName, kUntilStopped, true);
    // Set even when no sound was started, so that StartMusic can start it later.
    engine->Sound->MenuMusicPlaying = true;
}

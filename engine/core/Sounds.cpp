/*
 * Starts sounds of the stage's library by name, and holds back unforced ones until sound is known
 * to work. Short effects take the same path, but their channels are remembered weakly, so a repeat
 * is noticed without keeping a finished sound alive.
 */
#include "engine/core/Sounds.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Settings.h"
#include "stage/Stage.h"

std::shared_ptr<stage::SoundChannel> PlaySound(const std::string& name, std::optional<int> times,
                                               bool forced, double startMs, bool effect) {
    if (!forced && !engine->Sound->AudioDetected && name != "detect_audio") return nullptr;
    stage::SoundPlayer& sounds = engine->Stage->Sounds;
    if (!sounds.Has(name)) {
        WriteLog("No se ha definido el sonido: " + name + " debe incluirlo en assets/sounds");
        return nullptr;
    }
    double volume = effect && !engine->Settings->SoundEffectsOn ? 0 : 1;
    // Without a number of times the start position is ignored as well.
    return sounds.Play(name, times.value_or(1), times ? startMs : 0, volume);
}

void PlayEffect(const std::string& name) {
    constexpr double kSameMomentMs = 100;
    std::weak_ptr<stage::SoundChannel>& effect = engine->Sound->Effects[name];
    auto last = effect.lock();
    // An effect still at 60 ms swallows the repeat; from 100 ms on a new one starts.
    if (last && !last->Ended && last->Position() < kSameMomentMs) return;
    effect = PlaySound(name, {}, true, 0, true);
}

void StopAllSounds() {
    engine->Stage->Sounds.StopAll();
    engine->Sound->PlayingSceneMusic = false;
    engine->Sound->MenuMusicPlaying = false;
}

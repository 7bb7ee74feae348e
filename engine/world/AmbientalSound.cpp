/*
 * Switches the background sound that scenes share. The channel, the last name and the playing flag
 * live in engine->Sound, so they outlast a change of scene, while each scene holds its own name
 * for when none is given.
 */
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Settings.h"
#include "engine/core/Sounds.h"
#include "engine/world/objScene.h"

namespace {

void StopChannel() {
    if (engine->Sound->AmbSoundChannel) engine->Sound->AmbSoundChannel->Stop();
    engine->Sound->AmbSoundChannel = nullptr;
}

}  // namespace

void objScene::ChangeAmbientalSound(const std::string& sound, bool remember, bool force) {
    // A copy: the caller's text may be the field that changes.
    const std::string name = sound.empty() ? AmbientalSound : sound;
    // A sound that is already the current one goes on unbroken unless forced.
    if (name.empty() || (name == engine->Sound->PrevAmbSound && !force)) return;

    bool firstOfGame = engine->Sound->PrevAmbSound.empty();
    if (firstOfGame) StopAllSounds();
    engine->Sound->PrevAmbSound = name;
    if (remember) AmbientalSound = name;
    // The names are recorded even when the game is silent.
    if (engine->Game->NoSound) return;

    StopChannel();
    if (engine->Settings->AmbientSoundOn) engine->Sound->AmbSoundChannel = PlaySound(name, 9999);
    engine->Sound->PlayingSceneMusic = true;
}

void objScene::StopAmbientalSound() {
    if (this != engine->curScene) {
        WriteLog("La escena :" + Name + " no es la actual, no puede detener su sonido ambiental");
        return;
    }
    if (!engine->Sound->PlayingSceneMusic) return;
    StopChannel();
    // PrevAmbSound stays, so the same sound needs force to start again.
    engine->Sound->PlayingSceneMusic = false;
}

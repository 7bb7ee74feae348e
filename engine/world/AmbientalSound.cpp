#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Sounds.h"
#include "engine/world/objScene.h"

namespace {

void StopChannel() {
    if (engine->AmbSoundChannel) engine->AmbSoundChannel->Stop();
    engine->AmbSoundChannel = nullptr;
}

}  // namespace

void objScene::ChangeAmbientalSound(const std::string& sound, bool remember, bool force) {
    // A copy: the caller's text may be the field that changes.
    const std::string name = sound.empty() ? AmbientalSound : sound;
    if (name.empty() || (name == engine->PrevAmbSound && !force)) return;

    bool firstOfGame = engine->PrevAmbSound.empty();
    if (firstOfGame) StopAllSounds();
    engine->PrevAmbSound = name;
    if (remember) AmbientalSound = name;
    if (engine->Game->NoSound) return;

    StopChannel();
    if (engine->AmbientSoundOn) engine->AmbSoundChannel = PlaySound(name, 9999);
    engine->PlayingSceneMusic = true;
}

void objScene::StopAmbientalSound() {
    if (this != engine->curScene) {
        WriteLog("La escena :" + Name + " no es la actual, no puede detener su sonido ambiental");
        return;
    }
    if (!engine->PlayingSceneMusic) return;
    StopChannel();
    engine->PlayingSceneMusic = false;
}

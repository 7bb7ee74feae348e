/*
 * Switches the sound between mute and full volume, and keeps the look of the buttons in step with
 * it.
 */
#include "game/shell/SoundButton.h"

#include "engine/core/Engine.h"
#include "engine/core/Music.h"
#include "engine/core/Settings.h"
#include "engine/core/Sounds.h"
#include "game/shell/Buttons.h"
#include "stage/Stage.h"

namespace {

// A pause is silent anyway; the volume after it counts.
bool IsPaused() { return engine->GameState == Engine::StatePaused; }

double Volume() { return IsPaused() ? engine->Sound->PrevVolume : engine->Stage->Sounds.Volume(); }

void ToggleMute() {
    // Only exactly 1 counts as on: 1 becomes 0, while 0 or 0.5 becomes 1.
    double volume = Volume() == 1 ? 0 : 1;
    if (IsPaused()) {
        engine->Sound->PrevVolume = volume;
        SaveSettings();
    } else {
        SetSoundVolume(volume);
    }
    ShowSoundButtons();
}

}  // namespace

void MakeSoundButton(stage::Clip* screen, const std::string& part) {
    MakeButton(screen, part, ToggleMute);
    ShowSoundButtons();
}

void ShowSoundButtons() {
    // A path without a clip is passed over. A button made at another path would switch the sound,
    // but not be set here.
    for (const char* path : {"btnAudio2", "mcExit.btnAudio"})
        if (stage::Clip* button = engine->Root->Find(path))
            button->GotoAndStop(Volume() == 1 ? "On" : "Off");
}

#pragma once

// What the player has chosen, besides the language and the volume.
struct PlayerSettings {
    bool AmbientSoundOn = true;
    bool SoundEffectsOn = true;
    bool AutoSave = true;
    // How long texts stay: 0 short, 1 normal, 2 long.
    int TextDurationMode = 1;

    // What is kept, in this order. A new setting comes last.
    template <typename Fields>
    void SavedFields(Fields& fields) {
        fields(AmbientSoundOn, SoundEffectsOn, AutoSave, TextDurationMode);
    }
};

// The settings outlive the program, and the language and the volume with them.
bool SaveSettings();
void LoadSettings();

#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "stage/Sound.h"

struct SoundState {
    // Sound can be heard: the probe has played to its end.
    bool AudioDetected = false;
    std::shared_ptr<stage::SoundChannel> AudioProbe;
    // Before the pause, which mutes everything.
    double PrevVolume = 1;
    // Of the sounds that clips make by themselves.
    double ClipVolume = 1;
    // The last time that each short sound was played.
    std::map<std::string, std::weak_ptr<stage::SoundChannel>> Effects;

    // The music of the rooms: the sound started last, whether it is meant to play, and where.
    std::string PrevAmbSound;
    bool PlayingSceneMusic = false;
    std::shared_ptr<stage::SoundChannel> AmbSoundChannel;
    // The title music is meant to play, also while it is held.
    bool MenuMusicPlaying = false;
    std::shared_ptr<stage::SoundChannel> MenuMusicChannel;
    // What was held last, and where.
    std::string HeldMusic;
    double HeldMusicMs = 0;
};

// Plays a sound of the library; no channel when it did not start. Without `times` it plays once
// from its beginning; 9999 and more means until it is stopped. `forced` plays before sound is known
// to work. An effect runs silently while the player has effects switched off.
std::shared_ptr<stage::SoundChannel> PlaySound(const std::string& name,
                                               std::optional<int> times = {}, bool forced = false,
                                               double startMs = 0, bool effect = false);
// A short sound of what is seen, once for all that happens in the same moment: seven people walk
// without drumming.
void PlayEffect(const std::string& name);
// Music that was meant to play does not come back either.
void StopAllSounds();

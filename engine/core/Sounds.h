#pragma once

#include <memory>
#include <optional>
#include <string>

#include "stage/Sound.h"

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

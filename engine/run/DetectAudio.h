#pragma once

// Plays a short sound: once it has ended, sound is known to work.
void DetectAudio();
// Plays it again when something has silenced it before its end.
void KeepDetectingAudio();

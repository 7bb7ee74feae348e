#pragma once

// The music of scenes and menus, the volume, and the end of the game.

// 0 to 1, for every sound.
void SetSoundVolume(double volume);
// For the sounds that clips make by themselves.
void SetMasterVolume(double volume);

// Holds the music that is meant to play, and starts it again.
void StopMusic();
void StartMusic();
// The title music, once a run.
void PlayMenuMusic();
// Plays a short sound: once it has ended, sound is known to work.
void DetectAudio();
// Plays it again when something has silenced it before its end.
void KeepDetectingAudio();

// Empties the stored game, counts the score, stops the engine and shows the end.
void FinishGame(bool stopSounds = true);

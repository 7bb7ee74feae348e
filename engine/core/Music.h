#pragma once

// The music of scenes and menus, and the volume.

// 0 to 1, for every sound.
void SetSoundVolume(double volume);
// For the sounds that clips make by themselves.
void SetMasterVolume(double volume);

// Holds the music that is meant to play, and starts it again.
void StopMusic();
void StartMusic();
// The title music, once a run.
void PlayMenuMusic();

#pragma once

// Language, volume, music, effects, autosave and reading time, kept between runs.
bool SaveSettings();
void LoadSettings();

// Puts the log into a file, for testers.
void SaveLog();

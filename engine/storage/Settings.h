#pragma once

// Language, volume, music, effects, autosave and reading time, kept between runs.
bool SaveSettings();
void LoadSettings();

// For testers: puts the log into a file. At the start the one of the run before is put aside.
void SaveLog();
void SetOldLogAside();

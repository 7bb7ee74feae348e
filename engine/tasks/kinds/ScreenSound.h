#pragma once

struct objTask;

// The sound of a SOUND task, while the game pauses.
void PauseSound(objTask& task);
void ResumeSound(objTask& task);

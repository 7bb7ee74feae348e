/*
 * Tests whether sound works by playing a probe to its end, then starts the music and the task
 * sounds that had to wait.
 */
#include "engine/run/DetectAudio.h"

#include "engine/core/Engine.h"
#include "engine/core/Music.h"
#include "engine/core/Sounds.h"
#include "engine/tasks/kinds/ScreenSound.h"
#include "engine/tasks/objTask.h"

void DetectAudio() {
    engine->Sound->AudioProbe = PlaySound("detect_audio", 1);
    if (!engine->Sound->AudioProbe) return;
    // Clearing AudioProbe on success also stops the retries: KeepDetectingAudio acts only on a
    // probe that has ended but is still set.
    engine->Sound->AudioProbe->OnComplete = [] {
        engine->Sound->AudioDetected = true;
        engine->Sound->AudioProbe = nullptr;
        if (engine->GameState != Engine::StatePlaying) return;
        // What was to be heard before it could be.
        StartMusic();
        for (objTask* task : engine->Tasks)
            if (task->PlayingSound) ResumeSound(*task);
    };
}

void KeepDetectingAudio() {
    if (engine->Sound->AudioProbe && engine->Sound->AudioProbe->Ended) DetectAudio();
}

#pragma once

#include <string>
#include <vector>

struct objVoice;

// The lip movements of one recorded line.
struct objDialog {
    enum States { DialogPlaying = 101, DialogEnding = 102, DialogDone = 103 };

    int Index = 0;
    objVoice* ParentObject = nullptr;
    // Also the name of the sound.
    std::string ID;
    // Times in the sound, in milliseconds, at which the mouth rests and moves again by turns.
    std::vector<double> Points;
    // The body moves along.
    bool Expression = true;
    int State = DialogDone;
    int PointIndex = 0;
    int MovieState = 1;
    int Delay = 0;
    int CurDelay = 0;

    void Start();
    void EndTrack();
    void Process();
};

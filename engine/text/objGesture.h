#pragma once

namespace stage {
class Clip;
}

struct objVoice;

// A part of a speaking character that moves now and then: eyes, arms.
struct objGesture {
    enum States { GestureRunning = 100, GestureStopped = 101 };

    int Index = 0;
    objVoice* ParentObject = nullptr;
    stage::Clip* mc = nullptr;
    bool IsBrazo = true;
    int State = GestureStopped;
    int CurFrames = 0;
    int WaitFrames = 0;
    int MinWaitFrames = 20;
    int MaxWaitFrames = 0;

    void Start(stage::Clip* clip, int minWait, int maxWait);
    void Stop();
    void Process();
    void MoveNow();

private:
    void DrawWait();
};

/*
 * Plays a clip once after each random wait, counted in calls of Process.
 */
#include "engine/text/objGesture.h"

#include "engine/core/Engine.h"
#include "engine/text/objVoice.h"
#include "stage/Stage.h"

void objGesture::Start(stage::Clip* clip, int minWait, int maxWait) {
    mc = clip;
    MinWaitFrames = minWait;
    MaxWaitFrames = maxWait;
    DrawWait();
    State = GestureRunning;
}

void objGesture::Stop() { State = GestureStopped; }

void objGesture::Process() {
    if (!mc || State != GestureRunning) return;
    if (CurFrames == WaitFrames) {
        mc->GotoAndPlay(1);
    } else if (CurFrames > WaitFrames && mc->Frame() == 1 && mc->Playing()) {
        mc->Stop();
        // The clip is stopped on returning to frame 1. An arm refused by ArmHasMoved gets no new
        // wait and rests until its count is reset, as MoveNow does.
        if (!IsBrazo || ParentObject->ArmHasMoved()) DrawWait();
    }
    CurFrames++;
}

void objGesture::MoveNow() {
    CurFrames = 0;
    WaitFrames = 0;
}

void objGesture::DrawWait() {
    std::uniform_int_distribution<int> extra(1, MaxWaitFrames > 1 ? MaxWaitFrames : 1);
    // Minimum 20 and maximum 30 give 21 to 50 frames; a maximum of 0 gives exactly 21.
    WaitFrames = MinWaitFrames + extra(engine->Stage->Random);
    CurFrames = 0;
}

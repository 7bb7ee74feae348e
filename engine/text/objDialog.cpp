/*
 * Moves a speaker's mouth in time with a recorded line. Start sets it going, Process compares the
 * sound position with the marks, and EndTrack begins a short delay, after which the voice is freed
 * and its task finished.
 */
#include "engine/text/objDialog.h"

#include <algorithm>
#include <utility>

#include "engine/tasks/objTask.h"
#include "engine/text/objVoice.h"
#include "stage/Clip.h"

void objDialog::Start() {
    State = DialogPlaying;
    PointIndex = 0;
    CurDelay = 0;
    if (ParentObject->movBoca) ParentObject->movBoca->GotoAndPlay(1);
}

void objDialog::EndTrack() {
    State = DialogEnding;
    if (ParentObject->movBoca) ParentObject->movBoca->GotoAndStop(1);
}

void objDialog::Process() {
    objVoice& voice = *ParentObject;
    // With a Delay of 2 the third call after EndTrack finishes the line.
    if (State == DialogEnding && CurDelay++ >= Delay) {
        State = DialogDone;
        voice.CurDialog = nullptr;
        if (voice.Task) voice.Task->Finish();
        return;
    }
    if (State != DialogPlaying || !voice.movBoca || !voice.objSound_Ready) return;

    // Between two marks the mouth rests and moves by turns; before the first one it moves.
    int passed = int(std::ranges::upper_bound(Points, voice.CurSoundPosition) - Points.begin());
    // With marks at 100 and 300, position 150 gives 1 and rests the mouth, 350 gives 2 and moves
    // it. The clip is touched only when a mark is crossed, or it would restart every frame.
    if (std::exchange(PointIndex, passed) == passed) return;
    MovieState = passed % 2 == 0;
    if (MovieState) {
        voice.movBoca->GotoAndPlay(1);
    } else {
        voice.movBoca->GotoAndStop(1);
    }
}

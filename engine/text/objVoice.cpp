/*
 * Carries a speaker through a line, from the start of its sound to the end. PlayDialog picks the
 * line and starts gestures and sound; Process then runs once a frame, reads the sound position and
 * steps the gestures and the line. When the sound completes, EndSound closes the track, but the
 * line stays current until QuitDialog clears it and finishes the task. The clips are looked up by
 * path while the voice runs, so it can be set up before they exist.
 */
#include "engine/text/objVoice.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Sounds.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/objTask.h"
#include "stage/Clip.h"

using stage::Clip;

namespace {

void Rest(Clip* part) {
    if (part) part->GotoAndStop(1);
}

objGesture* AddGesture(objVoice* voice, bool isArm) {
    // The engine's list takes ownership; the voice keeps plain pointers to its gestures.
    objGesture* gesture = engine->Gestures.Add(std::make_unique<objGesture>());
    gesture->ParentObject = voice;
    gesture->IsBrazo = isArm;
    return gesture;
}

}  // namespace

objVoice* AddVoice() {
    objVoice* voice = engine->Voices.Add(std::make_unique<objVoice>());
    voice->GestoOjo = AddGesture(voice, false);
    voice->GestoBDer = AddGesture(voice, true);
    voice->GestoBIzq = AddGesture(voice, true);
    voice->GestoAux = AddGesture(voice, false);
    return voice;
}

void objVoice::SetMovies(const std::string& eyes, const std::string& mouth,
                         const std::string& rightArm, const std::string& leftArm,
                         const std::string& extra) {
    movOjos_Target = eyes;
    movBoca_Target = mouth;
    movBDer_Target = rightArm;
    movBIzq_Target = leftArm;
    movAux_Target = extra;
    if (AutoStart) Start();
}

void objVoice::FindParts() {
    // The mouth marks the search as done. Until it is found each call tries again for the parts
    // still null; afterwards no part is looked for.
    if (movBoca) return;
    auto find = [](Clip*& part, const std::string& path) {
        if (!part && !path.empty()) part = eval(engine->Root, path).ToClip();
    };
    find(movOjos, movOjos_Target);
    find(movBoca, movBoca_Target);
    find(movBDer, movBDer_Target);
    find(movBIzq, movBIzq_Target);
    find(movAux, movAux_Target);
    // Parts that turn up in the middle of a line are not reset, which would disturb the speaking.
    if (!CurDialog) RestBody();
}

void objVoice::RestBody() {
    Rest(movBoca);
    Rest(movAux);
    if (!AnimateArms) return;
    Rest(movBDer);
    Rest(movBIzq);
}

objDialog* objVoice::AddDialog(const std::string& id, std::vector<double> marks, bool expression) {
    objDialog* line = engine->Dialogs.Add(std::make_unique<objDialog>());
    line->ParentObject = this;
    line->ID = id;
    line->Points = std::move(marks);
    line->Expression = expression;
    Dialogs.push_back(line);
    return line;
}

objDialog* objVoice::FindDialog(const std::string& id) const {
    auto found = std::ranges::find(Dialogs, id, &objDialog::ID);
    return found == Dialogs.end() ? nullptr : *found;
}

bool objVoice::DialogFinished(const std::string& id) const {
    const objDialog* line = FindDialog(id);
    // An unknown id counts as finished, so whoever waits for it is not held up.
    return !line || line->State == objDialog::DialogDone;
}

// Gestures and lines advance only after this has run: while the voice is stopped, Process does no
// more than read the sound position.
void objVoice::Start() {
    FindParts();
    State = VoiceRunning;
    GestoOjo->Start(movOjos, 10, 70);
}

void objVoice::Stop() {
    State = VoiceStopped;
    GestoOjo->Stop();
}

void objVoice::PlayDialog(const std::string& id) {
    CurDialog = FindDialog(id);
    if (!CurDialog) return;
    // The id of a line is also the name of its sound.
    CurSound = id;
    CurBrazoCounter = 0;
    CurSincroBrazoCounter = 0;
    InSincroBrazo = false;
    CurDialog->Start();
    if (CurDialog->Expression) {
        if (AnimateArms) {
            GestoBDer->Start(movBDer, 20, 80);
            GestoBIzq->Start(movBIzq, 25, 70);
        }
        GestoAux->Start(movAux, 40, 40);
    }
    objSound_Ready = true;
    // Makes the next running Process skip the line once, while the gestures already move.
    swFrameDelay = true;
    PlayFrom(0);
    // Without a channel no completion call will come, so the line's track is ended at once. This
    // has to follow the gesture starts, since EndSound stops them again.
    if (!PlayingChannel) EndSound();
}

void objVoice::PlayFrom(double position) {
    PlayingChannel = PlaySound(CurSound, 1, false, position, true);
    PlayingSound = PlayingChannel != nullptr;
    if (PlayingChannel) PlayingChannel->OnComplete = [this] { EndSound(); };
}

void objVoice::StopSound() {
    if (PlayingChannel) {
        // Kept for Restart. Only a live channel is read, so pausing twice does not lose the
        // position.
        SoundLastPosition = PlayingChannel->Position();
        PlayingChannel->Stop();
    }
    PlayingChannel = nullptr;
    PlayingSound = false;
}

void objVoice::StopGestures() {
    GestoBDer->Stop();
    GestoBIzq->Stop();
    GestoAux->Stop();
}

void objVoice::EndSound() {
    StopSound();
    if (CurDialog) CurDialog->EndTrack();
    StopGestures();
}

void objVoice::QuitDialog() {
    if (!CurDialog) return;
    // EndSound needs CurDialog to close its track, so the pointer is cleared after it. When the
    // task is told, no line is current any more.
    EndSound();
    CurDialog->State = objDialog::DialogDone;
    CurDialog = nullptr;
    if (Task) Task->Finish();
}

void objVoice::Pause() {
    if (!PlayingSound) return;
    StopSound();
    // It goes on with Restart.
    PlayingSound = true;
}

void objVoice::Restart() {
    // PlayingSound without a channel means paused. After EndSound both are unset, and a line that
    // has ended does not start again.
    if (PlayingSound && !PlayingChannel) PlayFrom(SoundLastPosition);
}

bool objVoice::ArmHasMoved() {
    CurBrazoCounter = 0;
    // With a SincroBrazoCounter of 2, the first move of a line counts 1 and returns true; the
    // second counts 2, begins the common rest and returns false.
    if (++CurSincroBrazoCounter >= SincroBrazoCounter) InSincroBrazo = true;
    return !InSincroBrazo;
}

void objVoice::RestArms() {
    Rest(movBDer);
    Rest(movBIzq);
    // Runs once a frame and counts by 2, so a WaitBrazoCounter of 50 gives a rest of 25 frames.
    CurBrazoCounter += 2;
    if (CurBrazoCounter < WaitBrazoCounter) return;
    InSincroBrazo = false;
    // Starting below zero allows more moves before the next rest: from -2 it takes four to reach
    // 2, where a new line takes two.
    CurSincroBrazoCounter = -2;
    CurBrazoCounter = 0;
    GestoBDer->MoveNow();
    GestoBIzq->MoveNow();
}

void objVoice::Process() {
    if (PlayingChannel) CurSoundPosition = PlayingChannel->Position();
    if (State != VoiceRunning) return;
    FindParts();
    bool isFirstFrame = swFrameDelay;
    swFrameDelay = false;
    // Comes before the arm gestures because it may end the rest, and then the arms move in this
    // same frame.
    if (CurDialog && InSincroBrazo) RestArms();
    GestoOjo->Process();
    if (AnimateArms && !InSincroBrazo) {
        GestoBDer->Process();
        GestoBIzq->Process();
    }
    GestoAux->Process();
    if (CurDialog && !isFirstFrame) CurDialog->Process();
}

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/text/objDialog.h"
#include "engine/text/objGesture.h"

namespace stage {
struct SoundChannel;
}

struct objTask;

// Speaks an item's recorded lines: the mouth follows the sound, eyes and arms move along.
struct objVoice {
    enum States { VoiceStopped = 100, VoiceRunning = 101 };

    int Index = 0;
    int State = VoiceStopped;
    bool AutoStart = true;
    bool CheckMovies = true;
    // Finished when a line ends.
    objTask* Task = nullptr;

    // Eyes, mouth, right and left arm, one more part; and their paths from the root.
    stage::Clip* movOjos = nullptr;
    stage::Clip* movBoca = nullptr;
    stage::Clip* movBDer = nullptr;
    stage::Clip* movBIzq = nullptr;
    stage::Clip* movAux = nullptr;
    std::string movOjos_Target;
    std::string movBoca_Target;
    std::string movBDer_Target;
    std::string movBIzq_Target;
    std::string movAux_Target;

    bool AnimateArms = true;
    objGesture* GestoOjo = nullptr;
    objGesture* GestoBDer = nullptr;
    objGesture* GestoBIzq = nullptr;
    objGesture* GestoAux = nullptr;

    std::vector<objDialog*> Dialogs;
    objDialog* CurDialog = nullptr;
    std::string CurSound;
    std::shared_ptr<stage::SoundChannel> PlayingChannel;
    bool PlayingSound = false;
    double CurSoundPosition = 0;
    double SoundLastPosition = 0;
    bool objSound_Ready = false;
    bool swFrameDelay = false;

    // The arms rest together after a few moves.
    int WaitBrazoCounter = 50;
    int CurBrazoCounter = 0;
    int CurSincroBrazoCounter = 0;
    int SincroBrazoCounter = 2;
    bool InSincroBrazo = false;

    void SetMovies(const std::string& eyes, const std::string& mouth, const std::string& rightArm,
                   const std::string& leftArm, const std::string& extra);
    objDialog* AddDialog(const std::string& id, std::vector<double> marks, bool expression = true);
    objDialog* FindDialog(const std::string& id) const;
    bool DialogFinished(const std::string& id) const;

    void Start();
    void Stop();
    void PlayDialog(const std::string& id);
    void QuitDialog();
    void Pause();
    void Restart();
    // Once a frame.
    void Process();
    // True when the arm may move again after its usual wait.
    bool ArmHasMoved();

private:
    void FindParts();
    void RestBody();
    void RestArms();
    void PlayFrom(double position);
    void StopSound();
    void EndSound();
    void StopGestures();
};

// A new voice with its four gestures.
objVoice* AddVoice();

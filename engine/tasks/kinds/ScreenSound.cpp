// SCREEN covers the stage with a clip, SOUND plays, MASK shows a clip only within another, and
// XFILESTEXT types a text letter by letter.

#include "engine/tasks/kinds/ScreenSound.h"

#include <algorithm>
#include <utility>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Sounds.h"
#include "engine/items/Inventario.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/tasks/kinds/Tween.h"
#include "engine/tasks/objFriend.h"
#include "engine/text/PopUp.h"
#include "engine/text/Screens.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

namespace {

// SCREEN

void PerformScreen(objTask& task) {
    if (task.SubKind == "END") {
        // END closes the screen of another task, whose own end effects put things back. With no
        // screen up it just finishes.
        if (engine->Screens->ScreenTask) engine->Screens->ScreenTask->Finish();
        task.Finish();
        return;
    }
    task.CurScreenDelay = 0;
    // With a number of frames ProcessScreen counts the screen down. Without one it stays up until
    // something else finishes the task, such as an END.
    task.State = task.ScreenFrames > 0 ? kTaskStepped : kTaskRunning;
    engine->Stage->PointerVisible = true;
    HidePopUp("PANEL");
    // The task is entered before ShowScreen, since the check after the call tells by this slot
    // whether the screen came up.
    engine->Screens->ScreenTask = &task;
    ShowScreen(&task);
    // A screen that does not exist has ended the task already.
    if (engine->Screens->ScreenTask != &task) return;
    // The room is paused and the inventory hidden only once the screen is up. EndScreen undoes
    // both by the same two flags.
    if (task.PauseSceneOnScreen) engine->curScene->Suspend();
    if (task.HideInventoryOnScreen) engine->Inventory->ShowInventory(false);
}

void ProcessScreen(objTask& task) {
    // The delay starts at 0, so with ScreenFrames 3 three passes count up and the fourth ends the
    // task.
    if (task.CurScreenDelay == task.ScreenFrames)
        task.Finish();
    else
        task.CurScreenDelay++;
}

bool EndScreen(objTask& task) {
    HideCurrentScreen();
    // This resumes the room that is current now, which may not be the one suspended if the room
    // changed behind the screen.
    if (task.PauseSceneOnScreen) engine->curScene->Resume();
    if (task.HideInventoryOnScreen) engine->Inventory->ShowInventory(true);
    // Another screen may have taken the slot meanwhile, and it must keep it.
    if (engine->Screens->ScreenTask == &task) engine->Screens->ScreenTask = nullptr;
    engine->Stage->PointerVisible = true;
    return true;
}

// SOUND

void ForgetSound(objTask& task) {
    if (task.PlayingChannel) task.PlayingChannel->Stop();
    task.PlayingChannel = nullptr;
    // Clearing this mark keeps StopSound from picking the task again.
    task.PlayingSound = false;
}

void OnSoundComplete(objTask& task) {
    ForgetSound(task);
    // Only a task that still waits for its sound is finished. The others were finished when the
    // sound began, and must not be ended twice.
    if (task.SubKind == "WAIT_END" && task.State == kTaskRunning) task.Finish();
}

bool StartSound(objTask& task, double fromMs) {
    task.PlayingChannel = PlaySound(task.Sound, task.Loops, false, fromMs, true);
    if (!task.PlayingChannel) return false;
    // The callback keeps a reference, so the task must stay in place as long as the channel can
    // report its end.
    task.PlayingChannel->OnComplete = [&task] { OnSoundComplete(task); };
    return true;
}

// Stops the sound in every task that plays it, or else as the music of the room.
void StopSound(const std::string& sound) {
    bool found = false;
    for (objTask* player : engine->Tasks) {
        if (!player->PlayingSound || player->Sound != sound) continue;
        found = true;
        // Going through OnSoundComplete also finishes a task that waits for this sound, which
        // would otherwise go on waiting.
        OnSoundComplete(*player);
    }
    if (!found && engine->Sound->PlayingSceneMusic && engine->curScene->AmbientalSound == sound)
        engine->curScene->StopAmbientalSound();
}

void PerformSound(objTask& task) {
    if (!engine->Sound->AudioDetected) {
        task.Finish();
        // Without audio the task can still wait, so that the flow keeps its pace: 30 frames set
        // the counter to -30. The state is set after Finish so that it stands over what Finish
        // leaves.
        if (task.NoSoundFrames > 0) {
            task.State = kTaskWaitsAtEnd;
            task.curWaitFramesAtEnd = -task.NoSoundFrames;
        }
        return;
    }
    // This comes before the task's own sound starts, or it would be cut off too.
    if (task.StopAllSounds.value_or(false)) StopAllSounds();
    if (task.SubKind == "STOP") {
        StopSound(task.Sound);
        task.Finish();
        return;
    }
    ForgetSound(task);
    task.StuckCounter = 0;
    // No real position is -1, so the first check counts as progress even at 0.
    task.LastSoundPosition = -1;
    task.PlayingSoundID = task.Sound;
    task.PlayingSound = StartSound(task, 0);
    if (!task.PlayingSound) WriteLog("CRITICAL ERROR: No se pudo lanzar el sonido: " + task.Sound);
    // Only WAIT_END holds the flow, and only if the sound did start; otherwise the wait would have
    // no end.
    if (!task.PlayingSound || task.SubKind != "WAIT_END") task.Finish();
}

// A device may lose a sound, which then never reports its end.
void CheckSoundProgress(objTask& task) {
    constexpr int kPatience = 50;
    // A paused sound has no channel either, so this check must not run between PauseSound and
    // ResumeSound, or it would end the task.
    if (task.PlayingChannel && !task.PlayingChannel->Ended) {
        double position = task.PlayingChannel->Position();
        bool moves = position != task.LastSoundPosition;
        task.StuckCounter = moves ? 0 : task.StuckCounter + 1;
        task.LastSoundPosition = position;
        // Fifty checks in a row at the same position are borne, and the 51st ends the task. Any
        // movement sets the count back to 0.
        if (task.StuckCounter <= kPatience) return;
    }
    WriteLog("Terminamos sonido asincrono: " + task.ID + "  a la fuerza");
    ForgetSound(task);
    task.Finish();
}

// MASK

void PerformMask(objTask& task) {
    objScene* scene = engine->curScene;
    stage::Clip* clip = scene->GetSceneClip(ResolveVars(task.val, &task).ToText());
    std::vector<stage::Clip*>& masked = engine->Screens->MaskedMovies;
    if (!clip) {
        WriteLog("ERROR!!!! .... No se encontró el movie: " + task.val.ToText() +
                 " !!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!");
    } else {
        clip->Mask = nullptr;
        // The clip leaves the list before it may enter again, so a repeated START leaves one
        // entry. Any other sub kind only unmasks, and a mask clip that is not found has the same
        // effect.
        std::erase(masked, clip);
        if (task.SubKind == "START")
            clip->Mask = scene->GetSceneClip(ResolveVars(task.MovieName, &task).ToText());
        if (clip->Mask) masked.push_back(clip);
    }
    task.Finish();
}

// XFILESTEXT

void BuildXFilesText(objTask& task) {
    task.AddMessage(task.val.ToText());
    // This is in hundredths: ProcessXFilesText lowers the alpha by 0.1 a pass, so the fade takes
    // about ten.
    task.DeltaAlpha = 10;
}

void SetXFilesText(stage::Clip* window, const std::string& text) {
    stage::Clip* field = window->Child("txtTexto1");
    if (field && field->Text) field->Text->Text = text;
}

void PerformXFilesText(objTask& task) {
    stage::Clip* window = engine->Root->Child("mcXFiles");
    if (!window) {
        task.Finish();
        return;
    }
    // The window is visible but transparent until the first pass of ProcessXFilesText makes it
    // opaque.
    window->Alpha = 0;
    window->Visible = true;
    SetXFilesText(window, "");
    task.TextoXFilesCurDelay = 0;
    // The count is raised before it is used, so typing starts with 0 letters: a text of three
    // shows 0, 1, 2 and then 3.
    task.curCharXFiles = -1;
    task.CharXFileCurDelay = 0;
    task.State = kTaskStepped;
}

std::string FirstLetters(const std::string& utf8, int count) {
    // The count is of letters, not bytes. The prefix grows until one more byte would pass the
    // limit, so bytes that add no letter come along with the one before them.
    size_t end = 0;
    while (end < utf8.size() && int(TextLength(utf8.substr(0, end + 1))) <= count) end++;
    return utf8.substr(0, end);
}

// Types the text, holds it and lets it fade.
void ProcessXFilesText(objTask& task) {
    stage::Clip* window = engine->Root->Child("mcXFiles");
    std::string text = task.Text();
    if (task.curCharXFiles < int(TextLength(text))) {
        window->Alpha = 1;
        // With a delay of 2, two passes return here and the third types a letter, so each letter
        // takes one pass more than the delay.
        if (task.CharXFileCurDelay++ < task.CharXFileDelay) return;
        task.CharXFileCurDelay = 0;
        SetXFilesText(window, FirstLetters(text, ++task.curCharXFiles));
    } else if (task.TextoXFilesCurDelay < task.XFilesHoldFrames) {
        task.TextoXFilesCurDelay++;
    } else if (StepTowards(window->Alpha, -task.DeltaAlpha / 100, 0)) {
        task.Finish();
    }
}

bool EndXFilesText(objTask&) {
    engine->Root->ShowChild("mcXFiles", false);
    return true;
}

}  // namespace

void PauseSound(objTask& task) {
    if (!task.PlayingChannel) return;
    // Cut off with all others, it does not come back.
    if (task.PlayingChannel->Ended) return ForgetSound(task);
    // The position has to be read before the channel is stopped and dropped. PlayingSound stays
    // true, so StopSound still finds a paused sound.
    task.PlayingSoundPosition = task.PlayingChannel->Position();
    task.PlayingChannel->Stop();
    task.PlayingChannel = nullptr;
}

void ResumeSound(objTask& task) {
    // A task that still has its channel was not paused, and a second start would play the sound
    // twice.
    if (task.PlayingChannel) return;
    // Only a sound with Loops 1 goes on from where it was cut; any other starts over from its
    // beginning.
    StartSound(task, task.Loops == 1 ? task.PlayingSoundPosition : 0);
}

std::vector<TaskKind> ScreenSoundKinds() {
    return {
        {.Code = "SCREEN",
         .Perform = PerformScreen,
         .Process = ProcessScreen,
         .EndEffects = EndScreen},
        {.Code = "SOUND", .Perform = PerformSound, .ProcessRunning = CheckSoundProgress},
        {.Code = "MASK", .Perform = PerformMask},
        {.Code = "XFILESTEXT",
         .Build = BuildXFilesText,
         .Perform = PerformXFilesText,
         .Process = ProcessXFilesText,
         .EndEffects = EndXFilesText},
    };
}

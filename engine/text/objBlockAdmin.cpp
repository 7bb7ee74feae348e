/*
 * Plays a conversation as a small state machine over blocks linked by name. Each frame TimerTick
 * advances the count of the current phase, then Perform looks up BlockName and acts once that
 * count is full: a line goes from before, through talking, to after, while menus and jumps act
 * straight from the first phase. GoToNextBlock only sets the next name and a flag, so the new
 * block begins in a later Perform. An empty BlockName means that nothing is running, which is how
 * both Finish and QuitDialog stop the machine.
 */
#include "engine/text/objBlockAdmin.h"

#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/text/DialogWindow.h"
#include "engine/text/PopUp.h"
#include "engine/text/objVoice.h"
#include "engine/world/Registry.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"

using stage::Clip;

namespace {

bool InFreeFlow() { return engine->DialogTask && engine->DialogTask->OwnerFriend->FreeFlow; }

objItem* Player() { return engine->curScene->CurCharacterItem; }

// Null when the speaker is a clip without an item.
objItem* SpeakerOf(const objBlock& line) { return FindItem(line.Speaker); }

void ShowFace(const objItem& character, const std::string& face) {
    Clip* head = character.mc->Child("mcCabeza");
    // A locked expression wins over any face that the conversation asks for.
    if (!head || !character.LockedExpresion.empty()) return;
    if (!head->GotoAndStop(face))
        WriteLog("El movie:" + character.mc->Name + " no tiene la expresion:" + face);
}

void RefreshCostumes(const objItem& character) {
    if (character.MovieCharacter) character.MovieCharacter->RefreshDisfraces();
}

void Stand(objItem& character, const std::string& pose) {
    if (!pose.empty()) engine->curScene->StandCharacter(pose, &character);
    RefreshCostumes(character);
}

// Things show the pose as a frame of their drawing.
void PoseSpeaker(objItem* speaker, const std::string& pose, const std::string& face) {
    if (!speaker || (pose.empty() && face.empty())) return;
    if (!speaker->IsCharacter) {
        SpeakingPart(speaker)->GotoAndStop(pose);
        return;
    }
    if (!face.empty()) ShowFace(*speaker, face);
    Stand(*speaker, pose);
}

// False when the task has ended the conversation, or begun another one.
bool StartOwnTask(const std::string& name, const std::string& instead) {
    // Starting a task can replace or clear engine->DialogTask, so the pointer is remembered and
    // compared afterwards. With both names empty nothing starts and the result is true.
    objTask* talk = engine->DialogTask;
    const std::string& chosen = instead.empty() ? name : instead;
    if (!chosen.empty()) talk->StartTask(chosen);
    return engine->DialogTask == talk;
}

const std::string& VoiceLineOf(const objBlock& line) {
    return line.VoiceLine.empty() ? line.Name : line.VoiceLine;
}

// A recorded line ends with its sound. A sound that got stuck, or never began, ends here.
bool HasSpokenOut(objBlock& line) {
    if (!line.Voice) return true;
    objVoice& voice = *line.Voice;
    if (!voice.DialogFinished(VoiceLineOf(line))) {
        constexpr int kStuckFrames = 25;
        // Counts the checks in a row at which the sound position stood still. Up to 25 are put up
        // with and the 26th quits the sound; any movement sets the count back to 0. Without a
        // playing channel there is no waiting at all.
        bool moves = voice.PlayingChannel && voice.CurSoundPosition != line.StuckSoundPosition;
        line.StuckSoundFrames = moves ? 0 : line.StuckSoundFrames + 1;
        line.StuckSoundPosition = voice.CurSoundPosition;
        if (voice.PlayingChannel && line.StuckSoundFrames <= kStuckFrames) return false;
        voice.QuitDialog();
    }
    voice.Stop();
    line.Voice = nullptr;
    // EndLine leaves the bubble of a voiced line open, so it has to be closed here.
    HidePopUp("TALK", InFreeFlow());
    return true;
}

}  // namespace

objBlock* objBlockAdmin::AddBlock(std::string name, std::string speaker, std::string nextBlock,
                                  std::string blockType, std::string startExpresion,
                                  std::string endExpresion, std::string startPose,
                                  std::string endPose) {
    return Blocks.Add(std::make_unique<objBlock>(std::move(name), std::move(speaker),
                                                 std::move(nextBlock), std::move(blockType),
                                                 std::move(startExpresion), std::move(endExpresion),
                                                 std::move(startPose), std::move(endPose)));
}

objBlock* objBlockAdmin::FindBlock(const std::string& name) const {
    for (objBlock* block : Blocks)
        if (block->Name == name) return block;
    return nullptr;
}

void objBlockAdmin::TimerTick() {
    if (!Started || BlockName.empty() || !curBlock) return;
    // Counts stop at their limit, so a full phase stays full until Perform gets to it.
    auto count = [](int& passed, int limit) { passed = std::min(passed + 1, limit); };
    objBlock& block = *curBlock;
    if (DialogTimerCurrentType == kBeforeLine) count(block.curInitialDelay, block.InitialDelay);
    if (DialogTimerCurrentType == kTalking) count(block.curTalkDelay, block.TalkDelay);
    if (DialogTimerCurrentType == kAfterLine) count(block.curAditionalDelay, block.AditionalDelay);
}

void objBlockAdmin::Perform() {
    if (BlockName.empty()) return;
    curBlock = FindBlock(BlockName);
    if (!curBlock) {
        // A name without a block can't be continued from, so the conversation is finished and all
        // tasks are stopped as well.
        WriteLog("No se encontro el bloque de dialogo: " + BlockName + " se cancelará la tarea");
        Finish();
        StopAllTasks();
        return;
    }
    objBlock& block = *curBlock;
    curBlockIndex = block.Index;
    // A redirect only changes the name; the target is looked up by the next Perform, which checks
    // the target's own entry condition too. swNextBlock is left alone, so a pending reset is
    // passed on to the target.
    std::string instead = CheckRedirect(block.EntryCondition, block.EntryBlock);
    if (!instead.empty()) {
        BlockName = instead;
        return;
    }
    // A block can be played more than once, so its counts start afresh on each entry. This runs
    // once per entry because swNextBlock is cleared just below.
    if (!Started || swNextBlock) {
        block.ResetDelays();
        DialogTimerCurrentType = kBeforeLine;
        if (block.LockQuitAtStart) LockDialogs(true);
    }
    Started = true;
    swNextBlock = false;

    if (DialogTimerCurrentType == kBeforeLine) {
        if (block.curInitialDelay >= block.InitialDelay) EnterBlock(block);
    } else if (block.curTalkDelay >= block.TalkDelay) {
        // EndLine moves on to the last phase, so it runs once per line. With an AditionalDelay of
        // 5 the line is left after five more ticks, or later if its voice is still sounding; with
        // 0 it can be left in this same step.
        if (DialogTimerCurrentType == kTalking) EndLine(block);
        if (block.curAditionalDelay >= block.AditionalDelay && HasSpokenOut(block))
            LeaveLine(block);
    }
}

void objBlockAdmin::EnterBlock(objBlock& block) {
    if (block.BlockType == "B") StartLine(block);
    // A menu stays in the first phase until an option is chosen, so this is reached at every step;
    // OptionsShowed keeps the window from being filled again each time.
    if (block.BlockType == "O" && !block.OptionsShowed) block.ShowBlockOptions();
    if (block.BlockType == "A") {
        GoToNextBlock();
        if (BlockName.empty()) Finish();
    }
}

void objBlockAdmin::StartLine(objBlock& line) {
    // If the task ended this conversation or began another, the line must not be spoken, and its
    // phase stays unchanged.
    if (!StartOwnTask(line.TaskAtStart, line.TaskAtStartOverride)) return;
    // Done only now because GoToNextBlock may have just put the chosen option's text into Message,
    // and the reading time depends on it.
    line.ComputeTalkDelay();
    Speak(line);
    PoseSpeaker(SpeakerOf(line), line.SpeakerStartPose, line.SpeakerStartExpresion);
    // This comes after the speaker's own pose and face, so when the controlled character is the
    // speaker, the line's StartExpresion, or the normal face, replaces SpeakerStartExpresion.
    if (objItem* player = Player()) {
        ShowFace(*player,
                 line.StartExpresion.empty() ? player->NormalExpresion : line.StartExpresion);
        Stand(*player, line.StartPose);
    }
    DialogTimerCurrentType = kTalking;
}

void objBlockAdmin::Speak(objBlock& line) {
    const objTask& talk = *engine->DialogTask;
    objItem* speaker = SpeakerOf(line);
    // Only speakers other than the controlled character are voiced, and only if the task wants
    // voices. Otherwise line.Voice stays null and the reading time alone sets the length.
    if (talk.UseVoice && speaker && speaker != Player() && speaker->Voice) {
        line.Voice = speaker->Voice;
        line.StuckSoundPosition = -1;
        line.StuckSoundFrames = 0;
        line.Voice->Start();
        line.Voice->PlayDialog(VoiceLineOf(line));
    }
    if (!talk.UseSpeakerPanel) return;

    PopUpText shown{line.Message, SpeakingPart(speaker), "TALK"};
    Clip* room = engine->curScene->Movie;
    // Without an item, Speaker is taken as a clip path: its variables are resolved and its dots
    // turned into slashes before it is looked up from the room.
    if (!speaker)
        shown.Anchor = eval(room, DotsToSlashes(ResolveVars(line.Speaker).ToText())).ToClip();
    if (speaker && speaker == Player()) {
        shown.Style = "A";
        if (!talk.SpeakerPanelMovie.empty())
            shown.Anchor = eval(room, talk.SpeakerPanelMovie).ToClip();
    }
    shown.Second = InFreeFlow();
    shown.Alignment = line.PanelAligment.empty() ? talk.PanelAligment : line.PanelAligment;
    ShowPopUp(shown);
}

void objBlockAdmin::EndLine(objBlock& line) {
    DialogTimerCurrentType = kAfterLine;
    // The bubble of a voiced line stays up until HasSpokenOut sees the sound end.
    if (!line.Voice) HidePopUp("TALK", InFreeFlow());

    objItem* speaker = SpeakerOf(line);
    PoseSpeaker(speaker, line.SpeakerEndPose, line.SpeakerEndExpresion);
    if (speaker && !line.EndPose.empty()) Stand(*speaker, line.EndPose);
    if (objItem* player = Player()) {
        if (!line.EndExpresion.empty()) player->mc->Data->Expresion = line.EndExpresion;
        ShowFace(*player, line.EndExpresion.empty() ? player->NormalExpresion : line.EndExpresion);
        RefreshCostumes(*player);
    }
}

void objBlockAdmin::LeaveLine(objBlock& line) {
    // Moving on comes before the end task, because that task may begin another conversation, whose
    // state a later move would disturb. For the same reason Finish is called only when the task
    // left this conversation in place.
    GoToNextBlock();
    if (line.UnlockQuitAtEnd) LockDialogs(false);
    bool goesOn = StartOwnTask(line.TaskAtEnd, line.TaskAtEndOverride);
    if (!line.Action.empty()) AddAction(line.Action);
    if (goesOn && (line.FinishDialog || line.EndDialog || BlockName.empty())) Finish();
}

void objBlockAdmin::GoToNextBlock(const std::string& target) {
    objBlock& left = *curBlock;
    left.Used = true;
    if (left.NextBlock == "FIN_JUEGO") return;
    prevBlock = left.Index;

    std::string next = target;
    // A line or jump tries its condition first, then its own next block, then the last menu. A
    // menu uses the target as given, since ChooseOption has already checked the option's
    // condition.
    if (left.BlockType != "O") {
        if (left.BlockType == "B") HidePopUp("TALK", InFreeFlow());
        next = CheckRedirect(left.NextCondition, left.NextConditionBlock);
        // Before any menu was shown, "LAST_OPTION" is a name like any other that has no block.
        std::string lastMenu = LastOptionBlock ? LastOptionBlock->Name : "LAST_OPTION";
        if (next.empty()) next = left.NextBlock.value_or(lastMenu);
    }
    BlockName = next;
    swNextBlock = true;
    objBlock* block = FindBlock(next);
    // An unknown name gives index 0 here; it is the next Perform that reports it and stops.
    curBlockIndex = block ? block->Index : 0;
    if (!block) return;

    // EmptyMessage records that the text was borrowed. A line first reached through "Yes" then has
    // a text, and without the flag it would still say "Yes" when reached later through "No".
    if (left.BlockType == "O" && (block->Message.empty() || block->EmptyMessage)) {
        block->EmptyMessage = true;
        block->Message = left.MessageSelected;
    }
}

void objBlockAdmin::Finish() {
    BlockName = "";
    ShowDialogWindow(false);
    if (engine->DialogTask) engine->DialogTask->Finish();
}

void objBlockAdmin::QuitDialog() {
    BlockName = "";
    // Leaving before any block was reached ends the flow as well.
    bool endsFlow = !curBlock || curBlock->EndFlowOnClose;
    if (curBlock) {
        if (curBlock->Voice) curBlock->Voice->QuitDialog();
        // EnterBlock skips a menu marked as shown, so a mark left behind would keep this menu from
        // opening in a later conversation.
        curBlock->OptionsShowed = false;
    }
    ShowDialogWindow(false);
    // InFreeFlow reads DialogTask, so the bubble is hidden before the task is finished.
    HidePopUp("TALK", InFreeFlow());
    if (objItem* player = Player()) {
        if (player->LockedExpresion.empty()) player->mc->Data->Expresion = player->NormalExpresion;
        ShowFace(*player, player->NormalExpresion);
    }
    objTask* talk = engine->DialogTask;
    if (!talk) return;
    AddAction("DIALOG_CANCELED");
    talk->Finish();
    if (endsFlow) FinishFlow(talk->OwnerFriend);
}

void ProcessDialog() { engine->DialogManager->Perform(); }

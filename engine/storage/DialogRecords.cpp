/*
 * Stores and restores how far conversations have come: voices with their gestures, dialog lines,
 * the dialog manager and its blocks with their options. These lists are walked as they stand and
 * their lengths are not stored, so the same objects must exist in the same order on reading.
 */
#include "engine/core/Engine.h"
#include "engine/storage/Fields.h"
#include "engine/storage/Records.h"
#include "engine/tasks/objTask.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/text/objVoice.h"

namespace {

void GestureFields(Fields& fields, objGesture& gesture) {
    fields(gesture.State, gesture.mc, gesture.CurFrames, gesture.WaitFrames, gesture.MinWaitFrames,
           gesture.MaxWaitFrames);
}

// A line without a text of its own says what the player has chosen.
void MessageFields(Fields& fields, objBlock& block) {
    // A block with a text of its own writes an empty line here, which keeps the number of lines
    // equal for all blocks. EmptyMessage is read first, so the test below already uses the stored
    // value and leaves a fixed text alone.
    std::string chosen = block.EmptyMessage ? block.Message : "";
    fields(block.EmptyMessage, chosen);
    if (block.EmptyMessage) block.Message = chosen;
}

}  // namespace

void VoiceFields(Fields& fields) {
    for (objVoice* voice : engine->Voices) {
        fields(voice->CheckMovies, voice->Task, voice->State, voice->SoundLastPosition,
               voice->objSound_Ready, voice->CurSound, voice->CurDialog, voice->swFrameDelay,
               voice->CurBrazoCounter, voice->CurSincroBrazoCounter, voice->InSincroBrazo);
        // The order of the four gestures is part of the record; swapping two would give each the
        // other's state.
        for (objGesture* gesture :
             {voice->GestoOjo, voice->GestoBDer, voice->GestoBIzq, voice->GestoAux})
            GestureFields(fields, *gesture);
        fields(voice->PlayingSound, voice->CurSoundPosition);
    }
    for (objDialog* line : engine->Dialogs)
        fields(line->State, line->PointIndex, line->MovieState, line->CurDelay);
}

void BlockAdminFields(Fields& fields) {
    objBlockAdmin& manager = *engine->DialogManager;
    fields(manager.DialogTimerCurrentType, manager.Started, manager.swNextBlock,
           manager.DialogWindowVisible, manager.MainMovie, manager.LastOptionBlock,
           manager.prevBlock, manager.BlockName, manager.curBlockIndex, manager.curBlock);
}

void BlockFields(Fields& fields) {
    for (objBlock* block : engine->DialogManager->Blocks) {
        fields(block->TalkDelay, block->OptionsShowed, block->curInitialDelay);
        MessageFields(fields, *block);
        fields(block->MessageSelected, block->curAditionalDelay, block->curTalkDelay, block->Used,
               block->Voice);
        for (objOption& option : block->Options) {
            fields(option.Used, option.curReply);
            // Zero is accepted; a negative value makes the whole record count as wrong.
            fields.Require(option.curReply >= 0);
        }
    }
}

// PANEL and TALK let characters speak, EXPRESION and ORIENTATION change their faces and facings,
// FRIEND_TEXT what a flow is called.

#include "engine/tasks/kinds/Speech.h"

#include <cmath>
#include <utility>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Stop.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/tasks/objFriend.h"
#include "engine/text/DialogWindow.h"
#include "engine/text/HoverCaptions.h"
#include "engine/text/Panels.h"
#include "engine/text/PopUp.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/text/objFrasePool.h"
#include "engine/world/DepthSort.h"
#include "engine/world/ItemBases.h"
#include "engine/world/Registry.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

namespace {

// Does nothing at all when the bubble holds no task, not even hide the pop-up. PerformTalk
// therefore hides it once more by itself.
void ClosePanel(bool second, bool endFlow) {
    // The pointer is emptied before anything else runs, so a call that comes back in here during
    // HidePopUp or Finish finds no task and cannot end the same one twice.
    objTask* task = std::exchange(BubbleOf(second).PanelTask, nullptr);
    if (!task) return;
    HidePopUp("PANEL", second);
    task->Finish();
    // The flow is finished after its task. Callers that pass false end the text alone and let the
    // flow go on.
    if (endFlow) FinishFlow(task->OwnerFriend);
}

// Null, and logged, when the task names somebody who is not there.
objItem* ConcernedCharacter(const objTask& task) {
    // A WALK to a CHARACTER counts as unnamed even when it carries a name, so the room's current
    // character is the one concerned.
    bool isNamed =
        !task.CharacterName.empty() && !(task.Kind == "WALK" && task.SubKind == "CHARACTER");
    // This may be null without a line in the log; callers have to check for it.
    if (!isNamed) return engine->curScene->CurCharacterItem;
    objItem* item = FindItem(task.CharacterName, &task);
    if (!item) WriteLog("3.El item : " + task.CharacterName + " NO EXISTE!!!!!!!!");
    return item;
}

// PANEL

void BuildPanel(objTask& task) {
    // The sub kind doubles as a number of frames: "40" gives 40, while a word that is no number
    // gives NaN and so 0. The test has to come before the cast, since turning NaN into an int is
    // undefined.
    double frames = TextToNumber(task.SubKind);
    task.PanelFrames = std::isnan(frames) ? 0 : int(frames);
    task.AddMessage(task.val.ToText());
    task.UnblockMouseAtStart = true;
}

// Each performance draws the next phrase, which replaces the task's own face, position and
// messages, even with empty ones. When the pool gives none, the task keeps what it had.
void TakePhrase(objTask& task) {
    const objFrase* phrase = GetFrasePool(task.FrasePoolName)->NextFrase();
    if (!phrase) return;
    task.Expresion = phrase->Expresion;
    task.Position = phrase->Position;
    task.Messages = {{phrase->Message}};
}

// The phrase has to be taken first, because it sets the position and the face that the following
// steps use.
void PerformPanel(objTask& task) {
    task.State = kTaskRunning;
    if (task.SubKind.starts_with("CANCEL")) {
        bool own = task.SubKind == "CANCEL";
        // CANCEL closes the bubble of the kind of flow it runs in, so within a free flow the
        // second one. CANCEL_FREE closes the second from any flow, and other endings close the
        // first. The flow that showed the text goes on.
        ClosePanel(own ? task.OwnerFriend->FreeFlow : task.SubKind == "CANCEL_FREE", false);
        task.Finish();
        return;
    }
    if (!task.FrasePoolName.empty()) TakePhrase(task);
    if (!task.Position.empty()) {
        objScene* scene = task.ItemCharacter ? task.ItemCharacter->Scene : engine->curScene;
        scene->StandCharacter(task.Position, task.ItemCharacter);
    }
    ApplyExpresion(task);
    if (!task.ItemCharacter && !task.Item) task.ItemName = "CURRENT_CHARACTER";
    // The bubble ends whatever it still shows, but not this very task.
    objTask*& shown = BubbleOf(task.OwnerFriend->FreeFlow).PanelTask;
    // Without this, a flow that performs the same PANEL again while its text is still up would
    // have the task ended by its own showing.
    if (shown == &task) shown = nullptr;
    ShowPanel(&task);
    // The text stays up although the task is over, so the flow need not wait for it.
    if (task.SubKind == "NOWAIT") task.Finish();
}

// A bubble may outlive its task, and its flow may have begun again since.
bool EndPanelEarly(objTask& task) {
    return task.State != kTaskWaiting && task.State != kTaskFinished;
}

// TALK

void BuildTalk(objTask& task) { task.BlockName = task.val.ToText(); }

// Only prepares the conversation and returns without finishing the task; EndTalk tidies up when it
// is over.
void PerformTalk(objTask& task) {
    bool second = task.OwnerFriend->FreeFlow;
    ClosePanel(second, false);
    HidePopUp("PANEL", second);
    // Another conversation, such as one of a free flow, would never come to its end.
    if (engine->DialogTask && engine->DialogTask != &task) engine->DialogManager->QuitDialog();
    // An action left by an earlier conversation would otherwise be taken for the cancelling of
    // this one.
    RemoveAction("DIALOG_CANCELED");
    LockDialogs(task.LockDialog);
    // Set only after the older conversation has quit, so that its ending cannot clear the new
    // entry.
    engine->DialogTask = &task;
    ApplyExpresion(task);
    engine->Stage->PointerVisible = true;
    engine->DialogManager->MainMovie = engine->curScene->Personaje;
    engine->DialogManager->BlockName = task.BlockName;
    engine->DialogManager->Started = false;
}

bool EndTalk(objTask& task) {
    ShowDialogWindow(false);
    EmptyDialogWindow();
    engine->Stage->PointerVisible = true;
    // A newer conversation may have taken this place already, and its entry must stay.
    if (engine->DialogTask == &task) engine->DialogTask = nullptr;
    return true;
}

// EXPRESION

void BuildExpresion(objTask& task) { task.Expresion = task.val.ToText(); }

// A lock follows the character into every room.
void LockFace(const std::string& movieName, const std::string& locked, const std::string& normal) {
    // All items are searched, not just those of this room, because each room may hold its own copy
    // of the character under the same movie name.
    for (objItem* item : engine->Items) {
        if (!item->mc || item->mc->Name != movieName) continue;
        item->LockedExpresion = locked;
        item->NormalExpresion = normal;
        item->mc->Data->Expresion = normal;
    }
}

// The character's copy in this room, or else the one where it stands.
objItem* FindCopy(const std::string& movieName) {
    if (objItem* item = engine->curScene->GetItemByMovieName(movieName)) return item;
    const objMovieCharacter* who = FindMovieCharacter(movieName);
    return who ? who->CurItem : nullptr;
}

// A movie name in the task wins over its character and over the current one. Without it, the name
// is read from the clip, since LockFace finds copies by name.
void PerformExpresion(objTask& task) {
    objItem* character =
        task.ItemCharacter ? task.ItemCharacter : engine->curScene->CurCharacterItem;
    std::string name = ResolveVars(task.CharacterMovieName, &task).ToText();
    if (!name.empty())
        character = FindCopy(name);
    else if (character && character->mc)
        name = character->mc->Name;

    // The lock is set before the face is shown, as ApplyExpresion looks at it first. After LOCK
    // with "Sad", a later "Happy" still shows "Sad" until RELEASE empties the lock and puts
    // "Normal" in its place.
    if (task.SubKind == "LOCK") LockFace(name, task.Expresion, task.Expresion);
    if (task.SubKind == "RELEASE") {
        task.Expresion = "Normal";
        LockFace(name, "", "Normal");
    }
    if (character) ApplyExpresion(task, "", false, character);
    task.Finish();
}

// ORIENTATION

void BuildOrientation(objTask& task) {
    task.Position = task.val.ToText();
    task.pRefreshTerrain = true;
}

// The side from which the other character looks back.
void TurnOpposite(objTask& task) {
    // Only the two sides have an opposite. With any other facing, or none, the position from the
    // task's value stays.
    const objItem* other = FindItem(task.ItemName, &task);
    if (!other || !other->mc) return;
    std::string facing = other->mc->Data->Facing.value_or("");
    if (facing == "RIGHT") task.Position = "LEFT";
    if (facing == "LEFT") task.Position = "RIGHT";
}

void PerformOrientation(objTask& task) {
    objItem* character = ConcernedCharacter(task);
    if (!character) {
        WriteLog(task.CharacterName.empty()
                     ? "FATAL ERROR: Engine.curScene.CurCharacterItem es undefined!!!!!"
                     : "FATAL ERROR: No se encontró al caracter: " + task.CharacterName +
                           " al parecer no existe!!!!!");
        task.Finish();
        return;
    }
    // A DYNAMIC task keeps ItemName, which names the one to look at; for the others it is free to
    // be overwritten.
    if (task.SubKind == "DYNAMIC") {
        if (task.PositionType == "LATERAL_OPPOSITE") TurnOpposite(task);
    } else {
        // Whose base comes back to the walk grid afterwards.
        task.ItemName = task.CharacterName;
    }
    if (task.pRefreshTerrain) {
        // The base leaves the walk grid while the character still stands in its old facing. It is
        // scanned anew later, since turning may change its shape.
        BlockItemBase(character->Scene, character, false, true);
        character->ReScanBase = true;
    }
    character->Scene->StandCharacter(task.Position, character, true);
    ApplyExpresion(task);
    task.Finish();
}

bool EndOrientation(objTask& task) {
    if (task.CheckVisibility) engine->DepthSort->CheckVisibilityEnterFrame = true;
    return true;
}

// FRIEND_TEXT

void PerformFriendText(objTask& task) {
    const objItem* target = task.OwnerFriend->TargetItem;
    objFriend* flow = target ? target->FindFriend(task.FriendName) : nullptr;
    if (flow && task.SubKind == "CHANGE_TEXT") {
        // Only the text of the current language changes; the other languages keep theirs.
        flow->Messages.Set(engine->LanguageNumber, task.FriendText);
        // The pointer may rest on the thing right now, with the old text as its caption.
        RefreshMouseOver();
    }
    task.Finish();
}

}  // namespace

// The face is chosen in a fixed order: locked, given, the task's, the remembered one, and last the
// item's normal one. With "Sad" in the task and "Happy" remembered, "Sad" is shown and remembered
// from then on.
void ApplyExpresion(objTask& task, const std::string& expression, bool remember,
                    objItem* character) {
    const objItem* item = character ? character : ConcernedCharacter(task);
    if (!item || !item->mc) return;
    const stage::Clip* holder = item->mc;
    // The head sits either directly in the character's clip or one level down in mcGraph.
    if (!holder->Child("mcCabeza")) holder = holder->Child("mcGraph");
    if (!holder) {
        Fatal(
            "FATAL ERROR !!!! EL mcGraph es UNDEFINED, seguro se ha creado un movie de nombre "
            "mcGraph en el character: " +
            item->mc->Name + " : clips check");
        return;
    }

    // A reference, so the assignment below writes into the clip that holds the head. The memory
    // belongs to that clip, not to the item.
    std::optional<std::string>& known = holder->Data->Expresion;
    bool hasKnown = known && !known->empty();
    std::string face = item->NormalExpresion;
    if (!item->LockedExpresion.empty())
        face = item->LockedExpresion;
    else if (!expression.empty())
        face = expression;
    else if (!task.Expresion.empty())
        face = task.Expresion;
    else if (hasKnown)
        face = *known;
    // A given face without `remember` is shown but not noted: with "Happy" known, a passing
    // "Angry" gives way to "Happy" at the next call that names no face.
    bool isPassing = !expression.empty() && !remember && item->LockedExpresion.empty();
    if (!isPassing) known = face;

    if (stage::Clip* head = holder->Child("mcCabeza")) head->GotoAndStop(face);
    if (item->IsCharacter) item->MovieCharacter->RefreshDisfraces();
}

void ClosePanelTask(bool endFlow) { ClosePanel(false, endFlow); }
void ClosePanelTaskFreeFlow(bool endFlow) { ClosePanel(true, endFlow); }

// PANEL and TALK may outlast their Perform, which is why they bring functions for their end. The
// other kinds finish within it.
std::vector<TaskKind> SpeechKinds() {
    return {
        {.Code = "PANEL",
         .Build = BuildPanel,
         .Perform = PerformPanel,
         .EndEarly = EndPanelEarly,
         .StandsAtEnd = false},
        {.Code = "TALK", .Build = BuildTalk, .Perform = PerformTalk, .EndEffects = EndTalk},
        {.Code = "EXPRESION", .Build = BuildExpresion, .Perform = PerformExpresion},
        {.Code = "ORIENTATION",
         .Build = BuildOrientation,
         .Perform = PerformOrientation,
         .EndEffects = EndOrientation,
         .StandsAtEnd = false},
        {.Code = "FRIEND_TEXT", .Perform = PerformFriendText},
    };
}

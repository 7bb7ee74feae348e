// SCENE changes the room or its music, CHARACTER says where a character is and whom the player
// controls.

#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/core/Sounds.h"
#include "engine/core/Stop.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/RoomChange.h"
#include "engine/tasks/SceneFade.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/TaskClips.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/tasks/kinds/Speech.h"
#include "engine/tasks/objFriend.h"
#include "engine/text/PopUp.h"
#include "engine/text/Screens.h"
#include "engine/world/DepthSort.h"
#include "engine/world/MoveCharacter.h"
#include "engine/world/Proximity.h"
#include "engine/world/Registry.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "engine/world/objSceneGroup.h"

namespace {

// The face that the clip has, or else the item's normal one, shows on the head.
void ShowFace(const objItem& item) {
    ClipData& data = *item.mc->Data;
    // The normal expression is stored in the clip's data, not just shown, so later calls find it
    // there. The item must have a clip.
    if (!data.Expresion) data.Expresion = item.NormalExpresion;
    stage::Clip* head = item.mc->Child("mcCabeza");
    if (head && !head->GotoAndStop(*data.Expresion))
        WriteLog("El movie: " + item.mc->Name +
                 " no tiene defindia la expresion: " + *data.Expresion);
}

// SCENE

// The room to go to. Null, with all flows stopped, when it does not exist.
objScene* FindTarget(const objTask& task, const std::string& wing) {
    objScene* target = nullptr;
    if (task.SubKind == "CHANGE_ACTIVATED") {
        target = engine->RoomChange->ActivatedScene;
        if (!target)
            WriteLog("SE QUISO CAMBIAR A LA ESCENA ACTIVADA.. Y ESTA NO EXISTE!!!!!!!!!!!!!!!!!!");
    } else if (task.SubKind == "CHANGE_PREVIOUS") {
        target = engine->RoomChange->PrevScene;
        // Without a previous room the current one is the target, which ChangeScene treats as
        // staying, so the flows go on.
        if (!target) {
            WriteLog("SE QUISO CAMBIAR A LA ESCENA PREVIA.. Y ESTA NO EXISTE");
            target = engine->curScene;
        }
    } else {
        // A wing decides the room before any name does, and SceneNameVar goes before SceneName.
        const std::string& asked = task.SceneNameVar.empty() ? task.SceneName : task.SceneNameVar;
        std::string name = wing.empty() ? ResolveVars(asked, &task).ToText() : GetGroupScene(wing);
        target = FindScene(name);
        if (!target) WriteLog("FATAL ERROR: La escena: " + name + " no está registrada");
    }
    if (!target) StopAllTasks();
    return target;
}

// The controlled character goes along as the copy of it that the new room has. False when that copy
// is nobody's; the engine has stopped then.
bool CarryCharacter(const objTask& task, const objScene& before, objScene& target) {
    const stage::Clip* old = before.Personaje;
    // SwitchScene sets this from the room being left, but only if somebody is controlled there.
    // Otherwise it still holds the character of an earlier room, who can thus come along now.
    const objMovieCharacter* who = engine->RoomChange->LastActiveMovieChar;
    stage::Clip* clip = who ? target.Movie->Child(who->MovieName) : nullptr;
    // Either nobody has been controlled yet or the new room has no copy. Both let the change go on
    // without a carried character; a warning is due only if the old room had one.
    if (!clip) {
        if (old)
            WriteLog("WARNING ... No existe el character actual de la escena anterior (" +
                     old->Name + ") en la nueva escena!!!");
        return true;
    }
    objItem* item = clip->Data->ParentObject;
    if (!item) {
        Fatal("FATAL ERROR: al parecer no se ha registrado al character: " + clip->Name +
              " en la escena: " + target.Movie->Name);
        return false;
    }
    // Control passes to the copy first, and then the character is recorded as being in the target
    // room, which IsIn checks later.
    target.ChangeCharacter(item->ID, false, true, true);
    SetCharacterScene(clip->Name, &target);
    // Coming out of a room without a controlled character, there is no old clip to take size or
    // alpha from.
    if (!old) return true;
    // The filter lists the rooms whose size is not to be carried over. From any other room the
    // copy takes the old clip's width and height.
    if (item->SincroSize && !ListContains(item->SincroSizeFilter, before.Name)) {
        clip->SetWidth(old->Width());
        clip->SetHeight(old->Height());
    }
    if (task.KeepCharacterAlpha) clip->Alpha = old->Alpha;
    return true;
}

// Every room may have its own copy of a character, so having the item is not enough: the
// character's CurrentScene must be this very room.
bool IsIn(const objItem* character, const objScene& scene) {
    return character && character->MovieCharacter->CurrentScene == &scene;
}

// False when the engine has stopped.
bool SwitchScene(const objTask& task, objScene& target) {
    objScene& before = *engine->curScene;
    // The old room starts opaque and the new one transparent, the state from which a fade can
    // begin. Without a fade, ChangeScene calls EndSceneFade in the same pass.
    before.Movie->Alpha = 1;
    target.Movie->Alpha = 0;
    // Whoever stays behind comes along later, out of a room where nobody is controlled.
    if (before.CurCharacterItem)
        engine->RoomChange->LastActiveMovieChar = before.CurCharacterItem->MovieCharacter;
    if (task.CarryCharacter) {
        if (!CarryCharacter(task, before, target)) return false;
    } else if (target.Personaje && !IsIn(target.CurCharacterItem, target)) {
        // When nobody is carried, the room's copy of a character who is elsewhere must not show,
        // or the character would seem to be in two rooms.
        target.Personaje->Visible = false;
    }
    target.Movie->Visible = true;
    // CarryCharacter has to run before this, as it compares the room being left with the new one.
    engine->curScene = &target;
    engine->Input->LastPress.Frame = engine->NewVersion;
    if (task.ShowCharacterOnArrival && IsIn(target.CurCharacterItem, target))
        target.Personaje->Visible = true;
    // While a screen covers the stage the new room is not resumed here. EndScreen resumes whatever
    // room is current by then, if its task paused the scene.
    if (!engine->Screens->ScreenTask) target.Resume();
    return true;
}

// The clip on which the character arrives, if the task names one.
const stage::Clip* FindArrival(const objTask& task) {
    // An ItemName goes before a MovieName. The item itself does not count as the place, only its
    // mcTarget, so an item without one gives no arrival.
    if (task.ItemName.empty()) return FindMovieFor(task, task.MovieName);
    const objItem* item = FindItem(task.ItemName, &task);
    return item && item->mc ? item->mc->Child("mcTarget") : nullptr;
}

void Arrive(const objTask& task, const objScene& scene) {
    const stage::Clip* arrival = FindArrival(task);
    // Without an arrival clip the character stays where its copy stands in the room.
    if (!arrival) return;
    stage::Rect box = arrival->Bounds(scene.Movie);
    // The place is the middle of the clip's box, in the coordinates of the room. A box at X 40
    // with width 30 gives 55.
    stage::Point place{box.X + Round(box.Width / 2), box.Y + Round(box.Height / 2)};
    // A room with a Personaje must have a CurCharacterItem too, since only the first is tested
    // here and in Pose.
    if (scene.Personaje) {
        scene.Personaje->X = place.X;
        scene.Personaje->Y = place.Y;
        scene.CurCharacterItem->ReScanBase = true;
    }
    const stage::Clip* floor = scene.Movie->Child("mcWalkRange");
    // ShapeHolds is asked with a stage point, so the place is converted first. A place outside the
    // floor is only logged; the character is put there all the same.
    if (floor && !floor->ShapeHolds(scene.Movie->StagePoint(place)))
        WriteLog("WARNING: El target destino (x,y) ..." + arrival->Parent()->Name +
                 " cae fuera del Terreno caminable: (WalkRange), Revisar");
}

void Pose(const objTask& task, objScene& scene) {
    objItem* item = scene.CurCharacterItem;
    stage::Clip* clip = scene.Personaje;
    if (!clip) return;
    // Arrive has run by now, so proximity is worked out for the new place.
    ProcessProximity(clip, true);
    if (!task.Position.empty()) scene.StandCharacter(task.Position, item);
    // The label comes after the stance, so a frame named by the task has the last word, and the
    // clip then stands still on it.
    if (!task.Label.empty()) {
        clip->GotoAndStop(ResolveVars(task.Label, &task).ToText());
        clip->Data->IsPlaying = false;
    }
    // Any sign but POSITIVE mirrors the clip, while an empty one leaves it as it is.
    if (!task.ScaleSign.empty()) clip->Mirror(task.ScaleSign != "POSITIVE");
    // Each of these can change the look of the clip, so its base has to be scanned again.
    if (!task.Position.empty() || !task.Label.empty() || !task.ScaleSign.empty())
        item->ReScanBase = true;
    // This must be set before ShowFace, which would otherwise show the face that the clip already
    // had, or the normal one.
    if (!task.Expresion.empty()) clip->Data->Expresion = task.Expresion;
    ShowFace(*item);
}

void ChangeScene(objTask& task) {
    std::string wing = ResolveVars(task.SceneFamily, &task).ToText();
    objScene* target = FindTarget(task, wing);
    // The task is not finished here, since FindTarget has already stopped all flows.
    if (!target) return;

    engine->Flows->SceneChangeTask = &task;
    HidePopUp("HIDE_CAPTION");
    bool stays = target == engine->curScene;
    // Staying in a room does not overwrite the previous one. After going from A to B, a change
    // from B to B still leaves A, so CHANGE_PREVIOUS leads back there. Only when none is recorded
    // does the current room fill the gap.
    if (!stays || !engine->RoomChange->PrevScene) engine->RoomChange->PrevScene = engine->curScene;
    if (!stays && !SwitchScene(task, *target)) return;

    Arrive(task, *target);
    Pose(task, *target);
    // The room's start runs once the character is placed and posed, and never when the room stays
    // the same.
    if (!stays && task.RunSceneStart) target->Start(task.StartArg);
    if (task.CheckVisibility) engine->DepthSort->CheckVisibilityEnterFrame = true;

    // A change of rooms ends on the next pass, or when the old room has faded.
    bool fades = task.Fade && engine->RoomChange->SceneFadeEnabled && !engine->Game->FastTesting;
    // Staying has nothing to fade, so the task ends at once. With a fade it is left running for
    // ProcessSceneFade.
    if (stays)
        task.Finish();
    else if (!fades)
        EndSceneFade();
    UpdateAllDisfraces();
    // A room reached through its wing was chosen by the group itself. One reached by name has to
    // be reported to its group, so that the group's current room matches.
    if (!wing.empty()) return;
    if (objSceneGroup* group = FindGroupOfScene(target->Name)) group->SetCurrentScene(target->Name);
}

void ChangeMusic(const objTask& task) {
    std::string sound = ResolveVars(task.Sound, &task).ToText();
    if (task.SetPrevMusic) engine->Sound->PrevAmbSound = sound;
    // No name means the room on the stage. Only there, and only with RunSceneStart, does the sound
    // change now; in all other cases it is merely assigned to the room.
    objScene* scene = task.SceneName.empty() ? engine->curScene : FindScene(task.SceneName);
    if (!scene)
        WriteLog("No se encontro la escena: " + task.SceneName);
    else if (scene == engine->curScene && task.RunSceneStart)
        scene->ChangeAmbientalSound(sound, task.SetAsSceneMusic, true);
    else
        scene->AssignAmbientalSound(sound);
}

void PerformScene(objTask& task) {
    // CHANGE_MUSIC shares the prefix but changes no room, so it is ruled out here. Room changes
    // see to their own end, while the other sub kinds finish below.
    if (task.SubKind.starts_with("CHANGE") && task.SubKind != "CHANGE_MUSIC") {
        ChangeScene(task);
        return;
    }
    if (task.SubKind == "CHANGE_MUSIC") ChangeMusic(task);
    if (task.SubKind == "RESUME_MUSIC") engine->curScene->ChangeAmbientalSound("", false, true);
    task.Finish();
}

bool EndScene(objTask& task) {
    UpdateAllDisfraces();
    if (task.CheckVisibility) engine->DepthSort->CheckVisibilityEnterFrame = true;
    // A later change may have taken the slot already, so the task clears it only if it is still
    // its own.
    if (engine->Flows->SceneChangeTask == &task) engine->Flows->SceneChangeTask = nullptr;
    return true;
}

// CHARACTER

void BuildCharacter(objTask& task) {
    task.pRefreshTerrain = true;
    // ACTIVATE gives the name in val. Copying it lets the rest of the code look in one place for
    // all sub kinds.
    if (task.SubKind == "ACTIVATE") task.CharacterMovieName = task.val.ToText();
}

bool PinsDepth(const objTask& task) {
    return task.SubKind == "ALWAYS_FORWARD" || task.SubKind == "ALWAYS_BACKWARD";
}

// Of a task that names no clip. Null when it is about nobody.
objItem* ConcernedCharacter(const objTask& task) {
    // Only pinning the depth falls back on the controlled character. Other sub kinds that name
    // nobody get null, and PerformCharacter then just finishes.
    if (task.ItemCharacter || !PinsDepth(task)) return task.ItemCharacter;
    return engine->curScene->CurCharacterItem;
}

// The copies of the character that the task is about. Empty, with the engine stopped, when the one
// that it needs is missing.
std::vector<objItem*> FindCopies(const objTask& task, const std::string& name) {
    std::vector<objItem*> copies;
    if (task.CharacterMovieName.empty()) {
        // This is the item whose clip gave PerformCharacter the name.
        copies.push_back(ConcernedCharacter(task));
    } else if (task.AllClips) {
        // All items of the game are compared by clip name. Finding none is no error here, and the
        // list stays empty.
        for (objItem* item : engine->Items)
            if (item->mc && item->mc->Name == name) copies.push_back(item);
    } else if (const objScene* scene = GetCharacterScene(name)) {
        // Without AllClips only one copy counts, the one in the room where the character is now.
        if (objItem* item = scene->GetItemByMovieName(name))
            copies.push_back(item);
        else
            Fatal("FATAL ERROR!!!!....La escena activada: " + scene->Name +
                  " no tiene el movie: " + name);
    } else {
        Fatal("FATAL ERROR!!!!....No se encontró el caracter: " + name +
              " en las escenas del juego");
    }
    return copies;
}

// Makes the character the controlled one, in every room that has a copy of it.
void Activate(const std::string& name, const std::vector<objItem*>& copies) {
    // The room on the stage must have a clip of that name, even if the character is recorded as
    // being in another room.
    if (!engine->curScene->Movie->Child(name)) {
        Fatal("FATAL ERROR!!!!!!! ...... No se puede activar al caracter :" + name +
              " porque no está en la escena, el juego se detendrá");
        return;
    }
    // PerformCharacter has just set this to the room of the named character.
    const objScene* scene = engine->RoomChange->ActivatedScene;
    if (!scene) {
        WriteLog("Se quiere activar un character que no existe: " + name);
        return;
    }
    // The old name has to be read before ChangeCharacter replaces the one in control. A room with
    // nobody in control gives the new name, so no other room is touched.
    std::string before = scene->Personaje ? scene->Personaje->Name : name;
    for (objItem* copy : copies) copy->Scene->ChangeCharacter(copy->ID, true);
    // Going from A to B, every other room still controlled by a copy of A is deactivated. Without
    // this A would remain in control there.
    if (before != name)
        for (objScene* other : engine->Scenes)
            if (other != scene && other->Personaje && other->Personaje->Name == before)
                other->DeactivateCharacter();
    engine->Inventory->RefreshBoxes();
}

void MoveToScene(objTask& task, const std::string& name) {
    std::string sceneName = ResolveVars(task.SceneName, &task).ToText();
    // No scene name means the room on the stage.
    objScene* target = sceneName.empty() ? engine->curScene : FindScene(sceneName);
    if (!target) {
        Fatal("FATAL ERROR: La escena : " + sceneName +
              " no está registrada NO SE PODRA CAMBIAR el caracter :" + name +
              " a la escena: " + sceneName);
        return;
    }
    MoveCharacterToScene(name, target, task.HideInOldScene);
    // The character is looked up after the move, so the face goes to the copy that is its current
    // one now.
    const objMovieCharacter* who = FindMovieCharacter(name);
    if (!who || !who->CurItem) return;
    // A face is shown here only if the copy has none yet; the task's own expression comes after it
    // and so prevails.
    if (!who->CurItem->mc->Data->Expresion) ShowFace(*who->CurItem);
    if (!task.Expresion.empty()) ApplyExpresion(task, "", false, who->CurItem);
}

void ChangeWalkAlias(const objTask& task, const std::string& name) {
    objMovieCharacter* who = FindMovieCharacter(name);
    if (!who) {
        WriteLog("No se encontró el caracter: " + name);
        return;
    }
    who->WalkAlias = task.val.ToText();
    // The alias must be set first, because the walks are probed again under it.
    if (who->CurMovie) who->ProbeWalks(who->CurMovie);
}

// In front of all things, or behind them, until the task is performed with another value.
void PinDepth(const objTask& task, const std::vector<objItem*>& copies) {
    // Only START pins; any other value releases.
    bool pins = task.val.ToText() == "START";
    bool forward = task.SubKind == "ALWAYS_FORWARD";
    (forward ? engine->DepthSort->CharacterAlwaysForward
             : engine->DepthSort->CharacterAlwaysBackward) = pins;
    for (objItem* copy : copies) {
        // Both marks are written each time, so a copy pinned forward loses an earlier backward
        // mark, and a release clears both.
        copy->AlwaysForward = pins && forward;
        copy->AlwaysBackward = pins && !forward;
    }
}

void PerformCharacter(objTask& task) {
    std::string name = ResolveVars(task.CharacterMovieName, &task).ToText();
    const objItem* concerned = name.empty() ? ConcernedCharacter(task) : nullptr;
    // With the name taken from the clip, the steps below work the same for a character that the
    // task did not name.
    if (concerned && concerned->mc) name = concerned->mc->Name;
    std::vector<objItem*> copies;
    if (!name.empty()) copies = FindCopies(task, name);
    // FindCopies may have stopped the engine. Nothing more is done then, and the task is not even
    // finished.
    if (engine->GameOver) return;

    if (!name.empty()) {
        // Activate reads this, so it has to be set first. It is set for every sub kind, and a
        // later SCENE with CHANGE_ACTIVATED goes to this room.
        engine->RoomChange->ActivatedScene = GetCharacterScene(name);
        if (PinsDepth(task)) PinDepth(task, copies);
        if (task.SubKind == "WALK_ALIAS") ChangeWalkAlias(task, name);
        if (task.SubKind == "ACTIVATE") Activate(name, copies);
        if (task.SubKind == "CHANGE_SCENE") MoveToScene(task, name);
    }
    if (task.CheckVisibility) engine->DepthSort->CheckVisibilityEnterFrame = true;
    task.Finish();
}

}  // namespace

std::vector<TaskKind> SceneCharacterKinds() {
    return {
        {.Code = "SCENE",
         .Perform = PerformScene,
         .ProcessRunning = ProcessSceneFade,
         .EndEffects = EndScene,
         .StandsAtEnd = false},
        {.Code = "CHARACTER", .Build = BuildCharacter, .Perform = PerformCharacter},
    };
}

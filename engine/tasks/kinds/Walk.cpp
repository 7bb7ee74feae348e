// WALK sends a character to the pointer, a thing, a guide clip or another character.

#include <cmath>

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/core/Stop.h"
#include "engine/core/TesterTools.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/tasks/kinds/Speech.h"
#include "engine/tasks/objFriend.h"
#include "engine/text/HoverCaptions.h"
#include "engine/world/ItemBases.h"
#include "engine/world/MoveCharacter.h"
#include "engine/world/Registry.h"
#include "engine/world/ShowMap.h"
#include "engine/world/Walking.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"

namespace {

// PlaceBeside sets at most one of these at a time, after removing all four. They tell on which
// side of the other character the walker comes to stand, not which way it goes.
constexpr const char* kRight = "WALK_CHARACTER_RIGHT";
constexpr const char* kLeft = "WALK_CHARACTER_LEFT";
constexpr const char* kUp = "WALK_CHARACTER_UP";
constexpr const char* kDown = "WALK_CHARACTER_DOWN";

void Build(objTask& task) {
    task.pRefreshTerrain = true;
    task.WaitTerrainUntilFinish = true;
}

void Prepare(objTask& task) {
    const objScene& scene = *task.OwnerFriend->Item->Scene;
    // Both settings are optional, so the test asks whether the task says anything, not whether it
    // says no. An explicit false in the task stays, and only a missing value is filled from the
    // room.
    if (!task.ReleaseNearBases) task.ReleaseNearBases = scene.ReleaseNearBases;
    if (!task.FreeTargetPointIfBlocked)
        task.FreeTargetPointIfBlocked = scene.FreeTargetPointIfBlocked;
}

// Clicks on the floor do not walk in the zones that block them.
bool StartedOnFloor(const objTask& task) { return task.OwnerFriend->Item->Tipo == 'T'; }

// Where the button was let go, in stage coordinates; the pointer itself may have moved on since.
stage::Point PointerReleased() {
    return {engine->Input->ReleaseXMouse, engine->Input->ReleaseYMouse};
}

// Who walks: the character of the task, or else the controlled one. Null when nobody can.
objItem* FindWalker(objTask& task) {
    // Having no controlled character ends only this flow's tasks, whereas a named walker that is
    // missing, or is no character, stops the engine.
    objScene* scene = engine->curScene;
    if (task.CharacterMovieName.empty()) {
        if (!scene->CurCharacterItem) {
            WriteLog("FATAL ERROR .....No hay caracter activo para efectuar la caminata!!!!!!!!");
            StopAllTasks(task.OwnerFriend);
        }
        return scene->CurCharacterItem;
    }
    std::string path = ResolveVars(task.CharacterMovieName, &task).ToText();
    stage::Clip* clip = scene->GetSceneClip(path);
    objItem* walker = clip ? clip->Data->ParentObject : nullptr;
    if (!clip)
        Fatal("No se encontró el movie:" + path + " se cancela el juego");
    else if (!walker || !walker->MovieCharacter)
        Fatal("FATAL ERROR ... El item: " + path + " NO EXISTE!!!!!!!!");
    else
        return walker;
    return nullptr;
}

// The walker's own base must not hold it where it stands. False when something else does.
bool FreeOrigin(const objTask& task, objItem* walker) {
    // Held by reference, so the second test below sees the cells that were freed in between.
    const WalkGrid& grid = walker->Scene->Grid;
    Cell feet = grid.PointToCell({walker->mc->X, walker->mc->Y});
    // The usual case: nothing is in the way and the grid stays untouched.
    if (IsWalkableCell(grid.TerrenoMap, feet)) return true;
    // What it remembers of its base is from another place then.
    if (!walker->BaseBlocked) walker->BaseCached = false;
    walker->BaseBlocked = true;
    // Neighbouring bases are released too unless the task or its room forbids it; an unset value
    // counts as yes. Go puts them back under the same condition, so the two must stay alike.
    BlockItemBase(walker->Scene, walker, false, !task.ReleaseNearBases.value_or(true));
    // The walker is about to leave, so its base has to be measured again where it ends up.
    walker->ReScanBase = true;
    return IsWalkableCell(grid.TerrenoMap, feet);
}

// Where a walk leads, in the room's own coordinates. Nothing when the destination is missing.
using Destination = std::optional<stage::Point>;

// The way over stage coordinates works for a clip at any depth, whose own X and Y would count from
// its parent.
Destination PlaceOf(const stage::Clip* clip) {
    if (!clip) return {};
    return engine->curScene->Movie->OwnPoint(clip->StagePoint());
}

// When the guide mcTarget is asked for but missing, the clip itself is not taken instead. The
// result is empty, and Go then ends the walk as unreachable.
Destination PlaceOfItem(const objItem* item, bool useTarget) {
    stage::Clip* clip = item ? item->mc : nullptr;
    if (clip && useTarget) clip = clip->Child("mcTarget");
    if (!clip)
        WriteLog("FATAL ERROR!!!!! No se pudo encontrar el Target del item: " +
                 (item ? item->ID : "") + " !!!!!");
    return PlaceOf(clip);
}

// One of two points on opposite sides of a character.
struct Side {
    const char* Action;
    // In stage coordinates, like all points that PlaceBeside works with until it returns.
    stage::Point At;
    // A little further: a wall there leaves no room for the walker.
    stage::Point Beyond;
};

// With the centre at X 200 and dx -50, the place is at 150 and the point beyond it at 140.
Side SideOf(const char* action, stage::Point centre, double dx, double dy) {
    constexpr double kBeyond = 1.2;
    return {
        action, {centre.X + dx, centre.Y + dy}, {centre.X + dx * kBeyond, centre.Y + dy * kBeyond}};
}

// The side that can be walked to; of two the nearer one, or else the second.
const Side* ChooseSide(const objTask& task, stage::Point walker, const Side& one, const Side& two) {
    auto isFree = [&](stage::Point point) {
        return engine->curScene->PointIsWalkable(point, StartedOnFloor(task), false);
    };
    auto distance = [&](const Side& side) {
        return std::hypot(side.At.X - walker.X, side.At.Y - walker.Y);
    };
    bool isFreeOne = isFree(one.At);
    bool isFreeTwo = isFree(two.At);
    // Room behind a place decides only when both places are free and just one of them has it. If
    // both have it or both lack it, the distance below decides.
    if (isFreeOne && isFreeTwo && task.CheckFarSide) {
        bool hasRoomOne = isFree(one.Beyond);
        bool hasRoomTwo = isFree(two.Beyond);
        if (hasRoomOne != hasRoomTwo) return hasRoomOne ? &one : &two;
    }
    // At equal distance the second one is taken.
    if (isFreeOne && isFreeTwo) return distance(one) < distance(two) ? &one : &two;
    return isFreeOne ? &one : isFreeTwo ? &two : nullptr;
}

// Beside the other character, as far from it as its guide clip is.
Destination PlaceBeside(objTask& task, objItem* walker, const stage::Clip* guide) {
    stage::Point from = walker->mc->StagePoint();
    stage::Point centre = task.TargetCharMovie->StagePoint();
    stage::Point guided = guide->StagePoint();
    // Only the horizontal distance of the guide counts. With the guide 80 to the side, the side
    // places lie 80 away and those above and below 20.
    double aside = std::abs(guided.X - centre.X);
    double above = aside / 4;

    // Y grows downwards, hence the negative value for the place above.
    Side left = SideOf(kLeft, centre, -aside, 0);
    Side right = SideOf(kRight, centre, aside, 0);
    Side up = SideOf(kUp, centre, 0, -above);
    Side down = SideOf(kDown, centre, 0, above);
    const Side* chosen = task.TrySides ? ChooseSide(task, from, left, right) : nullptr;
    // Above and below are tried only when the sides were not asked for or neither of them is free.
    if (!chosen && task.TryVertical) chosen = ChooseSide(task, from, up, down);

    // Removed before the choice is acted on, so that no side from an earlier walk remains, even
    // when none is chosen now.
    for (const char* action : {kRight, kLeft, kUp, kDown}) RemoveAction(action);
    if (!chosen) {
        // Without a free side the guide itself is the goal, walkable or not. No action is added,
        // but the side is still noted so that both can turn to each other at the end.
        walker->FaceToFaceAction = guided.X < centre.X ? kLeft : kRight;
        return PlaceOf(guide);
    }
    AddAction(chosen->Action);
    walker->FaceToFaceAction = chosen->Action;
    return engine->curScene->Movie->OwnPoint(chosen->At);
}

// Null, with the task ended or the engine stopped, when the other character has no such guide.
const stage::Clip* FindGuide(objTask& task) {
    std::string name = ResolveVars(task.TargetMovieCharacter, &task).ToText();
    // Kept in the task because PlaceBeside, the failure message in Go and the turning at the end
    // all need it.
    task.TargetCharMovie = engine->curScene->Movie->Child(name);
    if (!task.TargetCharMovie) {
        Fatal("No se encontró el character: " + name +
              " en la escena actual ... se cancela el juego");
        return nullptr;
    }
    std::string guideName =
        task.MovieName.empty() ? "mcTarget" : ResolveVars(task.MovieName, &task).ToText();
    const stage::Clip* guide = task.TargetCharMovie->Child(guideName);
    if (!guide) {
        WriteLog("No se encontró la guia: " + guideName + " en el character: " + name);
        // A missing guide ends just this task, while a missing character above stops the engine.
        task.Finish();
    }
    return guide;
}

// PerformWalk has sorted out unknown sub kinds and sends CHARACTER to PlaceBeside, so what is left
// at the end is MOVIE.
Destination FindDestination(objTask& task) {
    if (task.SubKind == "MOUSE") return engine->curScene->Movie->OwnPoint(PointerReleased());
    if (task.SubKind == "TARGET") return PlaceOfItem(task.OwnerFriend->TargetItem, true);
    if (task.SubKind == "ITEM") {
        std::string name = ResolveVars(task.ItemName, &task).ToText();
        return PlaceOfItem(FindItem(name, &task), task.UseTarget);
    }
    std::string path = ResolveVars(task.MovieName, &task).ToText();
    stage::Clip* clip = engine->curScene->GetSceneClip(path);
    if (!clip) WriteLog("FATAL ERROR!!!!! No se pudo encontrar el Movie: " + path + " !!!!!");
    return PlaceOf(clip);
}

void LogFailure(const std::string& what, Destination place) {
    // Checked first, so that the room's map is not turned into text for nobody.
    if (!engine->Game->LogEnabled) return;
    WriteLog(what);
    WriteLog(engine->curScene->MapToText(place));
    SaveLog();
}

// Sets out. A walk that cannot begin ends like one without a way.
void Go(objTask& task, objItem* walker, Destination place) {
    objMovieCharacter* who = walker->MovieCharacter;
    objScene* scene = engine->curScene;
    // The walker takes the task before anything can fail, since EndUnreachableWalk is given only
    // the walker.
    TakeWalkTask(who, &task);
    if (!FreeOrigin(task, walker)) {
        WriteLog("Item.ID=" + walker->ID);
        LogFailure("2.El origen está bloqueado, no puede empezar a caminar!!!!", place);
        EndUnreachableWalk(who);
    } else if (!place) {
        WriteLog("FATAL ERROR!!!!! No se pudo encontrar el punto destino para caminar!!!!!");
        EndUnreachableWalk(who);
    } else {
        // A thing's target may lie within its own base.
        bool isAsked =
            task.FreeTargetPointIfBlocked.value_or(true) || engine->Tester->FastTestingUsed;
        // A click or a place beside a character must be reachable as the grid stands. Only things
        // and guide clips may have a way opened to them.
        bool opens = isAsked && task.SubKind != "MOUSE" && task.SubKind != "CHARACTER";
        if (opens) scene->OpenPathToPoint(*place);
        if (!ProcessTerrainClick(*place, who))
            LogFailure(task.SubKind == "CHARACTER"
                           ? "No se pudo alcanzar el caracter:" + task.TargetCharMovie->Name
                           : "Task.PerformWalk ...No se pudo alcanzar el movie:" + task.MovieName,
                       place);
        // The opening lasts just for the search and is closed whether or not a way was found.
        if (opens) scene->ClosePath();
    }
    // Reached after success and failure alike, so bases released for the start never stay
    // released.
    if (task.ReleaseNearBases.value_or(true)) RestoreCheckedBases();
}

void PerformWalk(objTask& task) {
    // CHARACTER without a name counts as unknown, and an unknown sub kind finishes at once without
    // a step.
    const std::string& how = task.SubKind;
    bool isKnown = how == "MOUSE" || how == "TARGET" || how == "ITEM" || how == "MOVIE" ||
                   (how == "CHARACTER" && !task.TargetMovieCharacter.empty());
    if (!isKnown) {
        task.Finish();
        return;
    }
    if (!task.OwnerFriend->Item->Scene->Movie->Child("mcWalkRange")) {
        Fatal("FATAL ERROR: Está intentando caminar sin haber definido un WalkRange!!!!!");
        return;
    }
    objScene* scene = engine->curScene;
    // Decided before a walker is looked up or moved, so a click on blocked floor changes nothing
    // except that the flow's tasks stop.
    if (how == "MOUSE" && !scene->PointIsWalkable(PointerReleased(), StartedOnFloor(task))) {
        StopAllTasks(task.OwnerFriend);
        return;
    }
    objItem* walker = FindWalker(task);
    if (!walker) return;
    // EndWalk takes a missing Item as a sign that the walk never got this far.
    task.Item = task.ItemCharacter = walker;
    // For ITEM the name is still needed, as FindDestination reads the goal from it.
    if (how != "ITEM" && !task.ItemName.empty()) task.ItemName = walker->ID;

    objMovieCharacter* who = walker->MovieCharacter;
    if (task.AutoRelocate && who->CurrentScene != scene)
        MoveCharacterToScene(who->MovieName, scene);

    Destination place;
    if (how == "CHARACTER") {
        const stage::Clip* guide = FindGuide(task);
        if (!guide) return;
        if (engine->Tester->DebugMode) ShowMap();
        // Its own base must not make a place beside the other look taken.
        FreeOrigin(task, walker);
        place = PlaceBeside(task, walker, guide);
    } else {
        place = FindDestination(task);
    }
    // A lock keeps the walker's own coordinate: from (100, 300) to (250, 340) with LockY leads to
    // (250, 300). Clicks are not bent this way.
    if (place && how != "MOUSE") {
        if (task.LockX) place->X = walker->mc->X;
        if (task.LockY) place->Y = walker->mc->Y;
    }
    // The function judges the place after the locks. A missing place skips it and fails in Go
    // instead.
    if (place && task.ValidateFunction && !task.ValidateFunction(*place)) {
        WriteLog("StopAllTasks desde PerformWalk ValidateFunction " + how);
        StopAllTasks(task.OwnerFriend);
        return;
    }
    Go(task, walker, place);
    // The normal face is given and remembered, so it replaces the task's own; a locked face still
    // wins.
    ApplyExpresion(task, walker->NormalExpresion, true, walker);
    who->RefreshDisfraces();
}

// Both turn to each other; a walker on the right side looks left.
void FaceEachOther(objTask& task) {
    bool isRight = task.Item->FaceToFaceAction == kRight;
    // From above or below, nobody turns.
    if (!isRight && task.Item->FaceToFaceAction != kLeft) return;
    std::string side = isRight ? "RIGHT" : "LEFT";
    // A walker on the right looks LEFT and the other one RIGHT, which is `side`.
    engine->curScene->StandCharacter(isRight ? "LEFT" : "RIGHT", task.Item);

    stage::Clip& target = *task.TargetCharMovie;
    objItem* other = target.Data->ParentObject;
    if (!other || !other->MovieCharacter) return;
    // Either the room turns the other character like any other, or its clip is merely mirrored
    // when its lateral side is not the wanted one.
    if (task.OrientTargetByScene) {
        task.Item->Scene->StandCharacter(side, other);
    } else {
        target.Mirror(other->MovieCharacter->LateralSide != side);
    }
}

bool EndWalk(objTask& task) {
    if (task.CanStop.value_or(false)) task.OwnerFriend->LastWalkTask = true;
    RefreshMouseOver();
    if (!task.Item) return true;
    if (task.SubKind == "CHARACTER" && task.FaceToFace && task.TargetCharMovie) FaceEachOther(task);
    const objItem* controlled = engine->curScene->CurCharacterItem;
    // A walker that is not the controlled character becomes an obstacle again where it stopped.
    // The controlled one is left out, so that its base does not hold it at its next walk.
    if (controlled && controlled != task.Item)
        BlockItemBase(task.Item->Scene, task.Item, true, true);
    return true;
}

}  // namespace

// PerformWalk merely sets out; what follows from the arrival, or from a failure, is left to
// EndWalk.
std::vector<TaskKind> WalkKinds() {
    return {{.Code = "WALK",
             .Build = Build,
             .Prepare = Prepare,
             .Perform = PerformWalk,
             .EndEffects = EndWalk}};
}

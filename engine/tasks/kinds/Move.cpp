// MOVE puts a clip somewhere else in its room, at once or gliding.

#include <cmath>

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/TaskClips.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/tasks/kinds/Tween.h"
#include "engine/tasks/objFriend.h"
#include "engine/world/DepthSort.h"
#include "engine/world/ItemBases.h"
#include "engine/world/Proximity.h"
#include "engine/world/Registry.h"
#include "engine/world/objScene.h"

namespace {

// Null when there is nothing to move.
stage::Clip* FindMovingClip(const objTask& task) {
    // A MOVIE is found by its clip alone. The other sub kinds lead to an item, for which
    // PerformMove also handles the walk grid.
    if (task.SubKind == "MOVIE") {
        stage::Clip* clip = FindMovieFor(task, task.MovieName);
        if (!clip) WriteLog("EL MOVIE :" + task.MovieName + " NO EXISTE EN LA ESCENA ACTUAL");
        return clip;
    }
    if (task.SubKind == "CHARACTER") {
        std::string name = ResolveVars(task.CharacterMovieName, &task).ToText();
        const objScene* scene = engine->curScene;
        // An empty name means whoever is controlled in the room. A miss is not logged here; the
        // null just ends the task in PerformMove.
        return name.empty() ? scene->Personaje : scene->Movie->Child(name);
    }
    const objItem* item = FindItem(ResolveVars(task.ItemName, &task).ToText(), &task);
    if (!item)
        WriteLog("FATAL ERROR: NO SE ENCONTRO EL ITEM: " + task.ItemName + " " +
                 std::string(42, '!'));
    if (item && !item->mc)
        WriteLog("FATAL ERROR: El item:" + item->ID + " tiene como movie: undefined");
    return item ? item->mc : nullptr;
}

// The base of the thing leaves the walk grid, and comes back where the move ends.
void LiftBase(objTask& task, objItem* item) {
    bool isControlled = item->Scene->CurCharacter == item->ID;
    // By default everything but the controlled character refreshes the terrain, and a
    // RefreshTerrain given in the task overrides that either way.
    task.pRefreshTerrain = task.RefreshTerrain.value_or(!isControlled);
    if (task.pRefreshTerrain) BlockItemBase(item->Scene, item, false, true);
    item->ReScanBase = true;
}

// "TARGET" aims at the stand point of the flow's own item. Its name tells where an exit leads, and
// so the facing.
void AimAtFlowItem(objTask& task) {
    const objItem& owner = *task.OwnerFriend->Item;
    if (task.OtherItemName != "TARGET" || !task.TargetMoviePath.empty() || !owner.mc ||
        !owner.mc->Child("mcTarget"))
        return;
    // FindGoal evaluates this path from the parent of the moving clip. An owner clip named "door"
    // gives "door.mcTarget".
    task.TargetMoviePath = owner.mc->Name + ".mcTarget";
    // A Position given in the task wins over the name. The tests below do not exclude each other,
    // so an ID with both DERECHA and ABAJO ends as FRONT.
    if (!task.Position.empty()) return;
    if (owner.ID.find("DERECHA") != std::string::npos) task.Position = "RIGHT";
    if (owner.ID.find("IZQUIERDA") != std::string::npos) task.Position = "LEFT";
    if (owner.ID.find("ARRIBA") != std::string::npos) task.Position = "BACK";
    if (owner.ID.find("ABAJO") != std::string::npos) task.Position = "FRONT";
}

// False when the guide clip is missing.
bool FindGoal(objTask& task) {
    const stage::Clip& clip = *task.MovingClip;
    // Without a guide the move is relative: a clip at X 100 with DistanceX -30 goes to 70. Locks
    // and offsets count only with a guide.
    if (task.TargetMoviePath.empty()) {
        task.TargetX = clip.X + task.DistanceX;
        task.TargetY = clip.Y + task.DistanceY;
        return true;
    }
    stage::Clip* parent = clip.Parent();
    task.TargetMovie = eval(parent, ResolveVars(task.TargetMoviePath, &task)).ToClip();
    if (!task.TargetMovie) return false;
    stage::Clip* stand = task.UseTarget ? task.TargetMovie->Child("mcTarget") : nullptr;
    if (stand) task.TargetMovie = stand;
    // The guide may sit at another level of the clip tree, so its point goes through stage
    // coordinates into those of the parent, in which X and Y are measured.
    stage::Point there = parent->OwnPoint(task.TargetMovie->StagePoint());
    // A locked axis keeps the clip's present coordinate and ignores its offset.
    task.TargetX = task.LockX ? clip.X : there.X + task.OffsetX;
    task.TargetY = task.LockY ? clip.Y : there.Y + task.OffsetY;
    return true;
}

// Both the jump and each step of a glide set the position here, so proximity and the item's
// rectangle follow the clip all the way.
void Place(objTask& task, double x, double y) {
    stage::Clip& clip = *task.MovingClip;
    clip.X = x;
    clip.Y = y;
    objItem* item = clip.Data->ParentObject;
    if (task.ProcessProximity.value_or(item && item->IsCharacter)) ProcessProximity(&clip);
    if (item) item->UpdateGraphRect();
    if (task.CheckVisibility) engine->DepthSort->CheckVisibilityEnterFrame = true;
}

// The glide keeps its own position in the task and writes it over the clip's, so a position set by
// other code between two steps is lost. The task ends only in a pass where both axes report
// arrival.
void ProcessMove(objTask& task) {
    bool isThereX = StepTowards(task.CurrentX, task.DeltaX, task.TargetX);
    bool isThereY = StepTowards(task.CurrentY, task.DeltaY, task.TargetY);
    Place(task, task.CurrentX, task.CurrentY);
    if (isThereX && isThereY) task.Finish();
}

// The first step is taken at once.
void StartGlide(objTask& task) {
    task.CurrentX = task.MovingClip->X;
    task.CurrentY = task.MovingClip->Y;
    double x = task.TargetX - task.CurrentX;
    double y = task.TargetY - task.CurrentY;
    // With Frames the step is a share of the way: 120 over 10 frames gives 12. Without, DeltaX is
    // a speed that only takes its sign from the way, so 5 towards a goal 40 to the left becomes
    // -5.
    task.DeltaX = task.Frames > 0 ? x / task.Frames : std::copysign(task.DeltaX, x);
    task.DeltaY = task.Frames > 0 ? y / task.Frames : std::copysign(task.DeltaY, y);
    // The results are left unused: even when this step arrives, it is ProcessMove that ends the
    // task.
    StepTowards(task.CurrentX, task.DeltaX, task.TargetX);
    StepTowards(task.CurrentY, task.DeltaY, task.TargetY);
    Place(task, task.CurrentX, task.CurrentY);
    task.State = kTaskStepped;
}

void PerformMove(objTask& task) {
    task.pRefreshTerrain = false;
    // Some rooms give the distance as deltas.
    if (task.DistanceX == 0) task.DistanceX = task.DeltaX;
    // Zero counts as not given. With DeltaY 50, no guide and 10 Frames, the way is 50 and
    // StartGlide then turns DeltaY into 5 a step.
    if (task.DistanceY == 0) task.DistanceY = task.DeltaY;
    task.MovingClip = FindMovingClip(task);
    if (!task.MovingClip) {
        task.Finish();
        return;
    }
    objItem* item = task.SubKind == "MOVIE" ? nullptr : task.MovingClip->Data->ParentObject;
    if (item) {
        task.MovingClip->Data->IsMoving = true;
        if (task.SubKind == "CHARACTER") {
            // From here on the task names the character's item, as a move of an item would.
            task.ItemName = item->ID;
            task.ItemCharacter = item;
        }
        // This comes before the goal is sought and the clip placed, while the base is still at the
        // old spot.
        LiftBase(task, item);
    }

    bool glides = task.MoveMode == "TWEEN" && !engine->Game->FastTesting;
    // A TWEEN that jumps because of FastTesting is aimed here too; one that glides needs its own
    // path or distance.
    if (!glides) AimAtFlowItem(task);
    if (!FindGoal(task)) {
        WriteLog("FATAL ERROR: El TargetMovie es undefined: " + task.TargetMoviePath);
        task.Finish();
    } else if (glides) {
        StartGlide(task);
    } else {
        Place(task, task.TargetX, task.TargetY);
        task.Finish();
    }
}

bool EndMove(objTask& task) {
    // PerformMove finishes without a clip when it finds none, so there is nothing to undo.
    if (!task.MovingClip) return true;
    task.MovingClip->Data->IsMoving = false;
    // The sub kind is not asked here, so a MOVIE whose clip belongs to an item also has its front
    // line and rectangle brought up to date.
    if (objItem* item = task.MovingClip->Data->ParentObject) {
        item->ComputeFrontLine();
        item->UpdateGraphRect();
    }
    return true;
}

}  // namespace

std::vector<TaskKind> MoveKinds() {
    return {
        {.Code = "MOVE", .Perform = PerformMove, .Process = ProcessMove, .EndEffects = EndMove}};
}

/*
 * Takes characters across the current room's floor, from the press to the arrival.
 * ProcessTerrainClick finds a way and stores its points in fPath, the target first; ProcessWalkers
 * then moves each walker one point per call while curWalking counts down to 0, and Arrive ends the
 * walk. A WalkTask is taken off its character before it is finished, so whatever finishing sets
 * off finds the character free for a new one.
 */
#include "engine/world/Walking.h"

#include <utility>

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/TesterTools.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/objFriend.h"
#include "engine/world/DepthSort.h"
#include "engine/world/ItemBases.h"
#include "engine/world/PathFinder.h"
#include "engine/world/Proximity.h"
#include "engine/world/Registry.h"
#include "engine/world/ShowMap.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "stage/Clip.h"

namespace {

void EndTask(objMovieCharacter* who) {
    if (objTask* task = std::exchange(who->WalkTask, nullptr)) task->Finish();
}

// Puts the character on the target without a walk. The task must be there, and its Position has to
// be read before EndTask lets go of it.
void PlaceAtOnce(stage::Point target, objMovieCharacter* who) {
    stage::Clip* clip = who->CurMovie;
    clip->X = target.X;
    clip->Y = target.Y;
    if (!who->WalkTask->Position.empty())
        engine->curScene->StandCharacter(who->WalkTask->Position, who->CurItem);
    EndTask(who);
    CheckVisibility();
    ProcessProximity(clip, true);
}

// The controlled character stands in the way of everybody else.
bool StandsInTheWay(const objItem* controlled, const objMovieCharacter* walker) {
    // A controlled character whose base is already blocked does not count, since FindWay would
    // unblock it afterwards. Neither does one who overlaps the walker, as the way would then begin
    // inside the blocked base.
    const stage::Clip* floor = engine->curScene->Movie->Child("mcWalkRange");
    return controlled && controlled->MovieCharacter != walker && controlled->mc->Visible &&
           !controlled->BaseBlocked && floor && !controlled->mc->BoxMeets(*walker->CurMovie) &&
           controlled->mc->BoxMeets(*floor);
}

std::vector<Cell> FindWay(const objMovieCharacter* who, stage::Point target) {
    objScene* scene = engine->curScene;
    Cell start = scene->Grid.PointToCell({who->CurMovie->X, who->CurMovie->Y});
    Cell end = scene->Grid.PointToCell(target);
    if (engine->Walking->SkipTerrain) {
        // Works on a copy, so the room's own map is not opened.
        CellMap everywhere = scene->Grid.TerrenoMap;
        everywhere.Cells.assign(everywhere.Cells.size(), true);
        return FindPath(everywhere, start, end);
    }
    objItem* controlled = scene->CurCharacterItem;
    bool goesAround = StandsInTheWay(controlled, who);
    // The base goes into the room's real map only for this one search. It must come out again
    // before anything else reads the map, and before the second search below.
    if (goesAround) BlockItemBase(scene, controlled, true, true);
    std::vector<Cell> way = FindPath(scene->Grid.TerrenoMap, start, end);
    if (!goesAround) return way;
    BlockItemBase(scene, controlled, false, true);
    // Nobody is stopped by a player in a narrow place.
    return way.empty() ? FindPath(scene->Grid.TerrenoMap, start, end) : way;
}

// Slow walkers have a point between each two cells.
std::vector<stage::Point> WalkPoints(const std::vector<Cell>& way, bool slow) {
    const WalkGrid& grid = engine->curScene->Grid;
    std::vector<stage::Point> points;
    for (size_t i = 0; i < way.size(); i++) {
        // Five cells give nine points, so the same way takes almost twice as many steps. Cells (4,
        // 2) and (4, 3) get a point at column 2.5 between them; dividing by 2.0 keeps that half.
        if (slow && i > 0)
            points.push_back(grid.CellToPoint((way[i - 1].Row + way[i].Row) / 2.0,
                                              (way[i - 1].Col + way[i].Col) / 2.0));
        points.push_back(grid.CellToPoint(way[i].Row, way[i].Col));
    }
    return points;
}

void PlayLabel(stage::Clip* clip, const std::string& label) {
    if (!clip->GotoAndPlay(label))
        WriteLog("WARNING: el caracter: " + clip->Name + " no tiene el label: " + label, false,
                 true);
    clip->Data->IsPlaying = true;
}

void ShowWalk(objMovieCharacter* who, const std::string& mode, const std::string& label) {
    // The label is started only when the mode changes, or the animation would jump back to its
    // beginning at each step.
    if (who->curWalkMode == mode) return;
    PlayLabel(who->CurMovie, who->Label(label));
    who->curWalkMode = mode;
}

// Which way a step goes, for the eye: one slanted step within a vertical walk still looks vertical.
struct Step {
    // Positive is to the right, and for DeltaY downwards, which shows the character's front.
    double DeltaX = 0;
    double DeltaY = 0;
    bool Vertical = false;
};

// Changes the counters on the character, so it must run once for each step, after curWalking has
// moved on to the point ahead.
Step FindStep(objMovieCharacter* who) {
    stage::Point from{who->CurMovie->X, who->CurMovie->Y};
    stage::Point to = who->fPath[who->curWalking];
    Step step{Round(to.X - from.X), Round(to.Y - from.Y)};
    // The path runs towards index 0, so the entry before this one is the step after it.
    bool nextIsVertical =
        who->curWalking > 0 && Round(who->fPath[who->curWalking - 1].X - to.X) == 0;
    if (step.DeltaX == 0) {
        step.Vertical = true;
        who->HWalkCounter = 0;
        // After two vertical steps a sideways one still looks vertical and sets this counter to 1.
        // Another sideways step right after it turns the character, unless the one that follows is
        // vertical.
        who->VWalkCounter++;
    } else if (who->VWalkCounter >= 2 || nextIsVertical) {
        step.Vertical = true;
        who->HWalkCounter = 1;
        who->VWalkCounter = 1;
    } else {
        who->HWalkCounter++;
        who->VWalkCounter = 0;
    }

    // The direction asked by the task goes before the character's own. It replaces only the look
    // of the step: the clip still follows the path, and the counters have been kept up to date.
    bool isAsked = who->WalkTask && !who->WalkTask->WalkDirection.empty();
    const std::string& forced = isAsked ? who->WalkTask->WalkDirection : who->WalkDirection;
    if (forced == "LEFT" || forced == "RIGHT") return {forced == "RIGHT" ? 1.0 : -1.0, 0, false};
    if (forced == "FRONT" || forced == "BACK") return {0, forced == "FRONT" ? 1.0 : -1.0, true};
    return step;
}

void WalkStep(objMovieCharacter* who) {
    stage::Clip* clip = who->CurMovie;
    // Goes down first, so that fPath[curWalking] is the point to reach. It must be above 0 on
    // entry.
    who->curWalking--;
    Step step = FindStep(who);
    if (step.Vertical) {
        if (!who->NoFrontWalk) clip->Mirror(false);
        bool front = step.DeltaY > 0;
        ShowWalk(who, front ? "Front" : "Back", front ? "Walk_Front" : "Walk_Back");
    } else {
        bool right = step.DeltaX > 0;
        // LateralSide is the side to which the unmirrored drawing looks. A drawing to the "LEFT"
        // is mirrored to walk right, one to the "RIGHT" to walk left.
        bool mirrored = right == (who->LateralSide == "LEFT");
        clip->Mirror(mirrored);
        ShowWalk(who, "Lateral",
                 who->SingleLateralWalk ? "Walk_Lateral"
                 : right                ? "Walk_Lateral_D"
                                        : "Walk_Lateral_I");
    }
    // The path leads to the middle of the last cell, so its final point is replaced by the exact
    // target.
    bool last = who->curWalking == 0;
    clip->X = last ? who->MouseX : who->fPath[who->curWalking].X;
    clip->Y = last ? who->MouseY : who->fPath[who->curWalking].Y;
}

// Ends the walk in the pose that matches its last mode. ScaleSign comes after the pose, to have
// the last word on the mirror, and the task ends last, when the character already stands.
void Arrive(objMovieCharacter* who) {
    who->LeaveWalk();
    engine->curScene->StandCharacter(who->curWalkMode, who->CurItem);
    if (who->WalkTask && !who->WalkTask->ScaleSign.empty())
        who->CurMovie->Mirror(who->WalkTask->ScaleSign != "POSITIVE");
    EndTask(who);
}

}  // namespace

// FastTesting beats everything, and with DirectArrowWalk off even the task's own DirectWalk is
// ignored. Only a task that leaves DirectWalk unset is judged by its flow.
bool IsDirectWalk(const objTask& task) {
    if (engine->Game->FastTesting) return true;
    if (!engine->Walking->DirectArrowWalk) return false;
    if (task.DirectWalk) return *task.DirectWalk;
    const objFriend* flow = task.OwnerFriend;
    // Without a wish of its own, the task must belong to a flow whose target has an ID beginning
    // with "FLECHA" and whose name does not begin with "DELAY".
    if (!flow || !flow->TargetItem || !flow->TargetItem->ID.starts_with("FLECHA") ||
        flow->Name.starts_with("DELAY"))
        return false;
    if (!flow->HasTaskOfKind("INVENTORY")) return true;
    WriteLog("El flujo " + flow->Name +
             " tiene tareas de inventario .... por eso no se camina en forma directa ....");
    return false;
}

void TakeWalkTask(objMovieCharacter* who, objTask* task) {
    // The old task finishes while the character has none, and before the new one is set. Giving
    // the same task again does not finish it.
    objTask* displaced = std::exchange(who->WalkTask, nullptr);
    if (displaced && displaced != task) displaced->Finish(true);
    who->WalkTask = task;
}

void EndUnreachableWalk(objMovieCharacter* who) {
    objTask* task = std::exchange(who->WalkTask, nullptr);
    if (!task) return;
    // Such a task takes its whole flow down with it and is not finished here. Any other reports
    // "NOT_WALKABLE" and finishes, so that its flow can go on.
    if (task->StopIfUnreachable) {
        StopAllTasks(task->OwnerFriend);
    } else {
        AddAction("NOT_WALKABLE");
        task->Finish();
    }
}

// True when the character was placed or has begun to walk, false when he stays where he is.
// WalkTask must be set beforehand, as it is read without a check.
bool ProcessTerrainClick(stage::Point target, objMovieCharacter* who) {
    if (who->swWalking) {
        WriteLog("Esta Caminando ya no puede seguir caminando...otra vez!!!!!!");
        WriteLog("Esto deberia ser algo IMPOSIBLE!!!!!");
        return false;
    }
    if (IsDirectWalk(*who->WalkTask)) {
        PlaceAtOnce(target, who);
        return true;
    }
    objScene* scene = engine->curScene;
    // Kept for the last step, which ends here and not in the middle of a cell.
    who->MouseX = target.X;
    who->MouseY = target.Y;
    // Tested before the search, so a press beside the floor costs no path finding. A character
    // with a walk mode is put back into its standing pose.
    if (!scene->Grid.BoundsHold(target)) {
        WriteLog("Punto destino no cae dentro del Terreno!!!!");
        who->LeaveWalk();
        if (!who->curWalkMode.empty()) scene->StandCharacter(who->curWalkMode, who->CurItem);
        EndUnreachableWalk(who);
        return false;
    }

    std::vector<Cell> way = FindWay(who, target);
    if (way.empty()) {
        WriteLog(
            "1.  No hay forma de llegar a ese punto ... como si no hubiera hecho nada ... "
            "MovieCharacter.fPath==null");
        SaveLog();
        EndUnreachableWalk(who);
        return false;
    }
    // The first step begins a drawing anew.
    if (!who->curWalkMode.empty()) who->LastWalkMode = ToUpper(who->curWalkMode);
    // Empty matches no mode, so ShowWalk is sure to start a label at the first step.
    who->curWalkMode.clear();
    who->fPath = WalkPoints(way, who->WalkTask->WalkSpeed == "SLOW");
    who->VWalkCounter = 0;
    who->HWalkCounter = 0;
    who->swWalking = true;
    // The last entry is the cell where the character stands now, so the first step goes to the one
    // before it. A way of a single point starts at 0 and arrives without a step.
    who->curWalking = int(who->fPath.size()) - 1;
    AddWalkingMovieCharacter(who);
    if (engine->Tester->DebugMode) ShowWay(way);
    return true;
}

void ProcessWalkers() {
    // Who arrives leaves the list; the next one then waits for the next frame.
    std::vector<objMovieCharacter*>& walkers = engine->Walking->WalkingMovieCharacters;
    // By index, with the size read anew each time, because Arrive shortens the list during the
    // loop. If the first of three arrives, the second moves to index 0 and is passed over this
    // time.
    for (size_t i = 0; i < walkers.size(); i++) {
        objMovieCharacter* who = walkers[i];
        if (!who->swWalking) continue;
        if (who->curWalking > 0)
            WalkStep(who);
        else
            Arrive(who);
    }
    // A separate round, so that each proximity test sees all walkers at their new places. Those
    // who have just arrived are no longer in it.
    for (objMovieCharacter* who : walkers) {
        ProcessProximity(who->CurMovie);
        engine->DepthSort->CheckVisibilityEnterFrame = true;
    }
}

void ResumeWalkers() {
    // Goes by swWalking over all characters, not by the list of walkers, so one who is missing
    // from that list is reached too.
    for (objMovieCharacter* who : engine->MovieCharacters)
        if (who->swWalking) who->JoinPath();
}

void PlayWalkCycle(objItem* character, const std::string& direction) {
    objMovieCharacter* who = character->MovieCharacter;
    if (!who || !who->swWalking) return;
    // An empty direction plays "Walk_Lateral". curWalkMode stays as it is, so the next steps in
    // the same mode let this cycle run on.
    PlayLabel(character->mc, "Walk_" + (direction.empty() ? "Lateral" : direction));
    who->RefreshDisfraces();
}

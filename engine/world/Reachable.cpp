/*
 * Checks the places that walking tasks lead to and reports those that cannot be reached from the
 * largest connected part of the room's floor. For each task the room and the place are worked out,
 * then FindPath is tried on the room's grid. The current room is switched along the way, since
 * looking up clips and items depends on it.
 */
#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/objFriend.h"
#include "engine/world/GridTables.h"
#include "engine/world/PathFinder.h"
#include "engine/world/Registry.h"
#include "engine/world/Walking.h"
#include "engine/world/objScene.h"
#include "stage/Clip.h"

namespace {

// A cell of the largest part of the floor that hangs together.
std::optional<Cell> MainFloor(CellMap map) {
    // The map is a copy, so visited cells can be cleared in it without touching the room's grid.
    // `part` is both the list of found cells and the queue of those still to be looked at.
    std::optional<Cell> best;
    size_t largest = 0;
    for (int row = 0; row < map.nRows; row++) {
        for (int col = 0; col < map.nCols; col++) {
            if (!map.At({row, col})) continue;
            std::vector<Cell> part{{row, col}};
            map.Set(part[0], false);
            for (size_t i = 0; i < part.size(); i++) {
                for (int side = 0; side < 9; side++) {
                    // The nine sides run over a 3 by 3 block: side 5 gives row 0 and column +1,
                    // the right neighbour. Side 4 is the cell itself, which is already cleared.
                    // Diagonals count as connected, as they do in FindPath.
                    Cell near{part[i].Row + side / 3 - 1, part[i].Col + side % 3 - 1};
                    if (!map.At(near)) continue;
                    map.Set(near, false);
                    part.push_back(near);
                }
            }
            if (part.size() <= largest) continue;
            largest = part.size();
            best = part[0];
        }
    }
    return best;
}

// Where a walk leads: the clip, and the name that its task gives it.
struct Place {
    std::string Name;
    const stage::Clip* Clip = nullptr;
};

Place PlaceOf(const objTask& task) {
    if (task.SubKind == "MOVIE")
        return {task.MovieName, eval(engine->curScene->Movie, task.MovieName).ToClip()};
    bool isTarget = task.SubKind == "TARGET";
    const objItem* item = isTarget ? task.OwnerFriend->TargetItem : FindItem(task.ItemName, &task);
    // Without an item or its clip the place has only a name, and the report then says that there
    // is nowhere to stand.
    if (!item) return {task.ItemName};
    if (!item->mc) return {item->ID};
    return {item->ID, isTarget || task.UseTarget ? item->mc->Child("mcTarget") : item->mc};
}

// The room of the flow's item; what is carried may lead to a place of another one.
objScene* RoomOf(const objTask& task) {
    objScene* own = task.OwnerFriend->Item->Scene;
    bool isCarried = task.OwnerFriend->EntryInvTask && task.SubKind == "MOVIE";
    if (!isCarried || eval(own->Movie, task.MovieName).ToClip()) return own;
    for (objScene* scene : engine->Scenes)
        if (eval(scene->Movie, task.MovieName).ToClip()) return scene;
    return own;
}

bool IsReachable(objScene* scene, stage::Point place) {
    // Taken before the path to the place is opened, so that cells opened for it cannot change
    // which part is the largest. Any cell of that part will do as a start, as all of them are
    // connected.
    std::optional<Cell> start = MainFloor(scene->Grid.TerrenoMap);
    if (!start || !scene->Grid.BoundsHold(place)) return false;
    scene->OpenPathToPoint(place);
    bool found = !FindPath(scene->Grid.TerrenoMap, *start, scene->Grid.PointToCell(place)).empty();
    // Must follow every OpenPathToPoint, so the next check finds the grid without the opened way.
    scene->ClosePath();
    return found;
}

}  // namespace

std::vector<std::string> FindUnreachablePlaces() {
    std::vector<std::string> places;
    objScene* current = engine->curScene;
    for (objTask* task : engine->Tasks) {
        bool hasPlace =
            task->SubKind == "MOVIE" || task->SubKind == "TARGET" || task->SubKind == "ITEM";
        // Who keeps to a line does not go to the place itself.
        if (task->Kind != "WALK" || !hasPlace || task->LockX || task->LockY || IsDirectWalk(*task))
            continue;
        // Has to be set before PlaceOf, which looks up movies and the current character in
        // engine->curScene.
        objScene* scene = engine->curScene = RoomOf(*task);
        Place place = PlaceOf(*task);
        if (place.Clip && IsReachable(scene, scene->Movie->OwnPoint(place.Clip->StagePoint())))
            continue;
        places.push_back(
            scene->Name +
            (place.Clip ? ": nobody can walk to " : ": there is no place to stand at ") +
            place.Name + " (" + task->ID + " of " + task->OwnerFriend->Name + ")");
    }
    // The caller gets its own room back after the loop has gone through the others.
    engine->curScene = current;
    return places;
}

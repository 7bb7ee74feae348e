/*
 * Logs how the current room is stacked, as long as TraceSortDepths is set. TraceDepths writes the
 * depth of the walking clip and then the things on either side, grouped by their SortType. Depths
 * are read from the room's list of children at the moment of the call, so a call before sorting
 * shows the old order.
 */
#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/TesterTools.h"
#include "engine/items/objItem.h"
#include "engine/world/DepthSort.h"
#include "engine/world/objScene.h"
#include "stage/Clip.h"

namespace {

constexpr const char* kLine = "--------------------------------";

// The things on one side of the character, the foremost first.
void TraceSide(const std::string& type, const std::string& title) {
    const stage::Clip* room = engine->curScene->Movie;
    std::vector<const objItem*> items;
    // Items without a clip have no depth and are left out. A side without things writes nothing,
    // not even its title.
    for (const objItem* item : engine->curScene->Items)
        if (item->mc && item->SortType == type) items.push_back(item);
    if (items.empty()) return;
    // A higher index is drawn later and so lies further in front.
    std::stable_sort(items.begin(), items.end(), [room](const objItem* one, const objItem* other) {
        return room->IndexOf(one->mc) > room->IndexOf(other->mc);
    });
    WriteLog(title);
    WriteLog(kLine);
    for (const objItem* item : items)
        WriteLog(" IterItem.ID= " + item->ID + " Depth=" + std::to_string(room->IndexOf(item->mc)));
    WriteLog(kLine);
}

}  // namespace

void TraceSort(const std::string& message) {
    if (engine->Tester->TraceSortDepths) WriteLog(message);
}

void TraceDepths(const std::string& title, const stage::Clip* walker) {
    if (!engine->Tester->TraceSortDepths) return;
    WriteLog(kLine);
    WriteLog("---------------LOG DE VISIBILIDAD-----------------");
    WriteLog(title);
    WriteLog("CurWalkingMovie.getDepth()=" +
             std::to_string(engine->curScene->Movie->IndexOf(walker)));
    WriteLog(kLine);
    // Type and title run opposite ways: things of type "FRONT" are listed as behind, those of type
    // "BACK" as in front.
    TraceSide("FRONT", "DETRAS");
    TraceSide("BACK", "DELANTE");
}

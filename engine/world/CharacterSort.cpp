/*
 * Stacks the characters and things of a room by merging two lists, both walked from front to back:
 * the visible characters, and the items of the default rule. For each thing, the characters in
 * front of it are placed first, then the thing itself. Stack gives out places from the top down,
 * so whatever is placed earlier is drawn over what comes later. SortBlock supplies the part of a
 * character that is compared.
 */
#include <algorithm>

#include "engine/items/objItem.h"
#include "engine/world/DepthSort.h"
#include "engine/world/objScene.h"
#include "engine/world/objSortRule.h"
#include "stage/Clip.h"

namespace {

// Characters that are always in front come first, those always behind last, the others by how near
// they stand. Equal ones stay in the order of the room.
std::vector<objItem*> FromFrontToBack(const std::vector<objItem*>& characters) {
    std::vector<objItem*> ordered;
    for (objItem* character : characters)
        if (character->mc->Visible) ordered.push_back(character);
    auto band = [](const objItem* item) {
        return item->AlwaysForward ? 0 : item->AlwaysBackward ? 2 : 1;
    };
    std::stable_sort(ordered.begin(), ordered.end(),
                     [&band](const objItem* one, const objItem* other) {
                         if (band(one) != band(other)) return band(one) < band(other);
                         // A greater Y is lower on the screen and so nearer.
                         return one->mc->Y > other->mc->Y;
                     });
    return ordered;
}

bool StandsInFront(const objItem* character, const objItem* item) {
    // The flags of the thing count before those of the character: when both are always forward,
    // the thing wins.
    if (item->AlwaysForward || item->AlwaysBackward) return item->AlwaysBackward;
    if (character->AlwaysForward || character->AlwaysBackward) return character->AlwaysForward;
    return item->IsInFront(SortBlock(character), character->RectMovieRef);
}

// Stacks clips from the top of the room downwards.
struct Stack {
    stage::Clip* Room;
    // In a room of 5 clips the first one placed gets index 4, the next 3, so callers must go from
    // the nearest to the furthest.
    int Next = int(Room->Children().size()) - 1;

    void Place(const objItem* item) { Room->Move(item->mc, Next--); }
};

// A character that seems to stand in front of a thing may still stand behind one further back that
// it touches. The last of those; `from` when there is none.
size_t FindThingInFront(const std::vector<objItem*>& things, size_t from,
                        const objItem* character) {
    const stage::Clip* block = SortBlock(character);
    // Searches from the far end, so the first hit is the furthest thing. The list must not be
    // empty, or size() - 1 would wrap; the caller passes an index that lies in it.
    for (size_t i = things.size() - 1; i > from; i--) {
        const objItem* thing = things[i];
        if (!thing->mc->Visible || thing->AlwaysBackward) continue;
        const stage::Clip* graph = thing->mc->Child("mcGraph");
        if (!graph || !graph->BoxMeets(*block)) continue;
        if (!thing->IsInFront(block, character->RectMovieRef, true)) return i;
    }
    return from;
}

}  // namespace

const stage::Clip* SortBlock(const objItem* item) {
    const stage::Clip* block = item->mc->Child("mcBlock");
    return block ? block : item->mc->Child("mcGraph");
}

// Adds without clearing, so a second call would list each of them twice. The order of Items
// decides between characters that stand equally near.
void objScene::CollectSortCharacters() {
    for (objItem* item : Items)
        if (item->mc && (item->IsCharacter || item->SortAsCharacter))
            SortCharacters.push_back(item);
}

void objScene::OrderCharacters() {
    VisibleSortCharacters = FromFrontToBack(SortCharacters);
    TraceSort("El orden de los caracteres es:");
    int number = 1;
    for (objItem* character : VisibleSortCharacters) {
        // StandsInFront compares with this rectangle, so it has to be fresh before the merge.
        character->UpdateGraphRect();
        TraceSort("Visibles SortCharacters[" + std::to_string(number++) + "].ID=" + character->ID);
    }

    Stack stack{Movie};
    auto character = VisibleSortCharacters.begin();
    auto end = VisibleSortCharacters.end();
    const std::vector<objItem*> none;
    // Without a default rule the list is empty and only the characters are stacked.
    const std::vector<objItem*>& things = DefaultSortRule ? DefaultSortRule->Items : none;
    for (size_t i = 0; i < things.size(); i++) {
        if (!things[i]->mc->Visible) continue;
        // The iterator only goes forward, so each character is placed once. The first that is not
        // in front of this thing ends the loop, and those after it, being further back, wait for
        // the next thing.
        for (; character != end && StandsInFront(*character, things[i]); ++character) {
            size_t before =
                DefaultSortRule->LookAheadCorrection ? FindThingInFront(things, i, *character) : i;
            if (before != i) {
                TraceSort("El caracter " + (*character)->ID + " podria estar delante del item " +
                          things[i]->ID);
                TraceSort("Se corrige con este item que esta al frente del caracter:" +
                          things[before]->ID);
                // Places the things up to the one that covers the character, then leaves that one
                // to the Place below. With i at 1 and before at 3, things 1 and 2 go here and 3
                // after the break; the same character is then tried against thing 4.
                for (; i < before; i++)
                    if (things[i]->mc->Visible) stack.Place(things[i]);
                break;
            }
            TraceSort("1..." + things[i]->ID + " está detrás del caracter " + (*character)->ID);
            stack.Place(*character);
        }
        if (character != end)
            TraceSort(things[i]->ID + " está delante del caracter " + (*character)->ID);
        stack.Place(things[i]);
    }
    // Whoever is left stands behind all the things.
    for (; character != end; ++character) stack.Place(*character);
}

/*
 * Stacks the room's characters between its things. Each sort rule holds a row of things, the
 * foremost first, and one slot more than things: slot i lies just in front of thing i, and the
 * last slot behind them all. SortCharactersIntoSlots first enters each visible character into one
 * slot of each rule, then rebuilds the stack from back to front. It does so by moving clip after
 * clip to the top, so whatever is moved last ends up foremost.
 */
#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/TesterTools.h"
#include "engine/items/objItem.h"
#include "engine/world/DepthSort.h"
#include "engine/world/objScene.h"
#include "engine/world/objSortRule.h"
#include "stage/Clip.h"

namespace {

// The last child is drawn over the others. The rest keep their order among themselves, so a run of
// calls leaves the clips stacked in the order of the calls. The item needs a clip that has a
// parent.
void ToTop(const objItem* item) {
    stage::Clip* room = item->mc->Parent();
    room->Move(item->mc, int(room->Children().size()) - 1);
}

void Trace(const std::string& message) {
    if (engine->Tester->TraceSortSlots) WriteLog(message);
}

// Compares boxes, not drawn shapes. A thing that lacks the part is not touched.
bool TouchesThing(const objItem* character, const objItem* thing, const char* part) {
    const stage::Clip* drawing = thing->mc->Child(part);
    return drawing && drawing->BoxMeets(*SortBlock(character));
}

// Marks what the character touches, and what is touched by those whom it touches.
void MarkHits(const std::vector<objItem*>& characters, const objItem* who,
              const objSortRule& rule) {
    stage::Rect box = SortBlock(who)->Bounds(rule.Scene->Movie);
    for (objItem* thing : rule.Items) {
        // ProcessAllItems marks each thing as direct without a test. Otherwise "mcGraph" counts
        // only if the character also overlaps RectMovieRef, and "mcFront" only for things with
        // HitFrontVisibility.
        bool direct = rule.ProcessAllItems ||
                      (box.Overlaps(thing->RectMovieRef) && TouchesThing(who, thing, "mcGraph")) ||
                      (thing->HitFrontVisibility && TouchesThing(who, thing, "mcFront"));
        // If A touches B and B touches a table that A does not reach, the table is indirect for A.
        bool indirect =
            !direct && std::any_of(characters.begin(), characters.end(), [&](const objItem* other) {
                return other != who && SortBlock(other)->BoxMeets(*SortBlock(who)) &&
                       TouchesThing(other, thing, "mcGraph");
            });
        // The marks are kept on the thing and hold for one character at a time, so FindSlot has to
        // run before MarkHits is called for the next one.
        thing->HitCharacterSortRuleDirect = direct;
        thing->HitCharacterSortRuleIndirect = indirect;
        thing->HitCharacterSortRule = direct || indirect;
    }
}

// The slot behind the last things that the character stands behind.
size_t FindSlot(const objItem* who, const objSortRule& rule) {
    stage::Rect box = SortBlock(who)->Bounds(rule.Scene->Movie);
    bool hitsAny = std::any_of(rule.Items.begin(), rule.Items.end(),
                               [](const objItem* thing) { return thing->HitCharacterSortRule; });
    // Stays the last slot, behind everything, if the character is in front of none of the things
    // that count.
    size_t slot = rule.Items.size();
    bool found = false;
    for (size_t i = 0; i < rule.Items.size(); i++) {
        const objItem* thing = rule.Items[i];
        // Until a slot is found, all touched things count, or simply all things if none is
        // touched. After that only direct ones do, and they can annul the slot.
        bool takesPart =
            found ? thing->HitCharacterSortRuleDirect : !hitsAny || thing->HitCharacterSortRule;
        if (!takesPart) continue;
        bool inFront = thing->IsInFront(SortBlock(who), box);
        // With four directly touched things and the answers no, yes, no, yes, slot 1 is taken
        // first, the third thing annuls it, and the fourth gives slot 3.
        if (inFront && !found) {
            Trace("El caracter :" + who->ID + " esta delante de :" + thing->ID);
            slot = i;
            found = true;
        } else if (!inFront && found) {
            Trace(
                "Está detrás de un item de choque directo con front compuesto. volvemos a foja "
                "cero!!!!");
            found = false;
        }
    }
    if (slot == rule.Items.size())
        Trace("El caracter :" + who->ID +
              " esta detras de todos los items va al fondo (último slot)");
    return slot;
}

void EnterSlots(const std::vector<objItem*>& characters, objItem* who, objScene* scene) {
    for (objSortRule* rule : scene->SortRules) {
        // The last slot is the default, which AlwaysBackward simply keeps. AlwaysForward is asked
        // first and wins if both are set.
        size_t slot = rule->Slots.size() - 1;
        if (who->AlwaysForward) {
            Trace(who->ID + "....Lo mandamos al frente(Slot 0)porque AlwaysForward=true");
            slot = 0;
        } else if (who->AlwaysBackward) {
            Trace(who->ID + "....Lo mandamos al fondo(último slot)porque AlwaysBackward=true");
        } else {
            MarkHits(characters, who, *rule);
            slot = FindSlot(who, *rule);
        }
        rule->Slots[slot].Characters.push_back(who);
    }
}

// The flagged things of all rules, those of the front last.
void FlaggedToTop(const objScene* scene, bool objItem::*flag) {
    for (const objSortRule* rule : scene->SortRules)
        for (auto thing = rule->Items.rbegin(); thing != rule->Items.rend(); ++thing)
            if ((*thing)->mc->Visible && (*thing)->*flag) ToTop(*thing);
}

}  // namespace

// Stacks the characters of one slot by Y: of two at 200 and 300, the one at 300 covers the other,
// and equals keep the order in which they were entered. Those with AlwaysBackward are not moved at
// all, so they sink below everything that is.
void objSlot::Process() const {
    std::vector<objItem*> ordered = Characters;
    std::stable_sort(ordered.begin(), ordered.end(), [](const objItem* one, const objItem* other) {
        return one->mc->Y < other->mc->Y;
    });
    for (const objItem* character : ordered)
        if (!character->AlwaysBackward) ToTop(character);
    // A second round lifts these over the others of the slot, whatever their Y.
    for (const objItem* character : ordered)
        if (character->AlwaysForward) ToTop(character);
}

void SortCharactersIntoSlots(objScene* scene) {
    // EnterSlots only appends, so the slots of all rules must be reset before the first character
    // is entered.
    for (objSortRule* rule : scene->SortRules) rule->Reset();
    for (objItem* who : scene->SortCharacters)
        if (who->mc->Visible) EnterSlots(scene->SortCharacters, who, scene);

    // Moved before all else, so that every later move lands above them; the AlwaysForward things
    // come at the very end for the opposite reason.
    FlaggedToTop(scene, &objItem::AlwaysBackward);
    for (const objSortRule* rule : scene->SortRules) {
        // For two things the order is slot 2, thing 1, slot 1, thing 0, and slot 0 after the loop.
        // A character has a slot in each rule, so a later rule moves him again.
        for (size_t i = rule->Items.size(); i > 0; i--) {
            const objItem* thing = rule->Items[i - 1];
            rule->Slots[i].Process();
            if (!thing->AlwaysBackward && !thing->AlwaysForward) ToTop(thing);
        }
        rule->Slots[0].Process();
    }
    FlaggedToTop(scene, &objItem::AlwaysForward);
}

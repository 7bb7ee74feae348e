/*
 * Shows or hides parts of clips by rules about actions and about the way a clip is mirrored. The
 * constructor turns the text of a rule into conditions, CheckCondition wants all of them to hold,
 * and Show applies the answer to one or more copies of the part. AddDisfraz enters the owner in a
 * shared list with its first rule, and the update functions choose whose RefreshDisfraces to call.
 * No answer is kept, so a change in the actions shows only after the next refresh.
 */
#include "engine/items/objDisfraz.h"

#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/RoomChange.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"

namespace {

// A missing clip gives null, which Show skips, so callers need not test for copies that do not
// exist.
stage::Clip* FindPart(const stage::Clip* clip, const objDisfraz& rule) {
    return clip ? clip->Find(rule.MoviePath) : nullptr;
}

// The copy of a character in the room that is being left wears the same.
stage::Clip* PreviousCopy(const std::string& movieName) {
    return engine->RoomChange->PrevScene ? engine->RoomChange->PrevScene->Movie->Child(movieName)
                                         : nullptr;
}

bool IsPlaying(const stage::Clip* clip) { return clip && clip->Data->IsPlaying; }

bool Holds(const objDisfraz::Condition& term, const stage::Clip* clip) {
    if (term.Operator == "HAVE") return HasAction(term.Argument);
    if (term.Operator == "DONTHAVE") return !HasAction(term.Argument);
    // An operator other than these three counts as holding, so it puts no limit on the rule.
    if (term.Operator != "FLIP") return true;
    // POSITIVE fails at ScaleX -1 and holds at 1; NEGATIVE is the reverse. A scale of 0 satisfies
    // both.
    bool isOther = !clip || (term.Argument == "POSITIVE" && clip->ScaleX < 0) ||
                   (term.Argument == "NEGATIVE" && clip->ScaleX > 0);
    return !isOther;
}

}  // namespace

objDisfraz::objDisfraz(const std::string& path, const std::string& rule) : MoviePath(path) {
    // From here on the path has dots, the form that FindPart hands to Find: "a/b" becomes "a.b".
    std::replace(MoviePath.begin(), MoviePath.end(), '/', '.');
    // "key;FLIP@positive" gives {HAVE, KEY} and {FLIP, POSITIVE}. Only the argument is put in
    // capitals; the operator is compared as it was written.
    for (const std::string& term : Split(rule, ';')) {
        size_t at = term.find('@');
        if (at == term.npos)
            Conditions.push_back({"HAVE", ToUpper(term)});
        else
            Conditions.push_back({term.substr(0, at), ToUpper(term.substr(at + 1))});
    }
}

bool objDisfraz::CheckCondition(const stage::Clip* clip) const {
    return std::all_of(Conditions.begin(), Conditions.end(),
                       [clip](const Condition& term) { return Holds(term, clip); });
}

void objDisfraz::Show(bool shown, std::initializer_list<stage::Clip*> parts) const {
    for (stage::Clip* part : parts)
        if (part) part->Visible = shown;
}

void objItem::AddDisfraz(const std::string& path, const std::string& rule) {
    if (!mc)
        return WriteLog("FATAL ERROR: objItem.AddDisfraz El item: " + ID +
                        " de la escena: " + Scene->Name +
                        " no tiene un movie asociado o seguramente ya se elimino el movie y quedó"
                        " el código en vano!!!");
    // The test must come before the rule is added: it enters the item once, however many rules
    // follow.
    if (Disfraces.empty()) engine->Disfraces->DisfrazItems.push_back(this);
    Disfraces.emplace_back(path, rule);
}

void objItem::RefreshDisfraces() {
    for (const objDisfraz& rule : Disfraces) {
        // Items are tested without a clip, so a rule with a FLIP term hides its part here.
        bool shown = rule.CheckCondition(nullptr);
        // The room's clip goes first; the two inventory clips are touched only while it is hidden.
        // An item that is neither visible nor carried keeps its parts as they are.
        if (mc->Visible) {
            stage::Clip* before = IsCharacter ? PreviousCopy(mc->Name) : nullptr;
            rule.Show(shown, {FindPart(mc, rule), FindPart(before, rule)});
        } else if (InInventory) {
            rule.Show(shown, {FindPart(InventoryMovie, rule), FindPart(InventoryDragMovie, rule)});
        }
    }
}

void objMovieCharacter::AddDisfraz(const std::string& path, const std::string& rule) {
    if (Disfraces.empty()) engine->Disfraces->DisfrazCharacters.push_back(this);
    Disfraces.emplace_back(path, rule);
}

void objMovieCharacter::RefreshDisfraces() {
    if (!CurMovie || !CurMovie->Data->OwnerItem) return;
    for (const objDisfraz& rule : Disfraces)
        if (stage::Clip* part = FindPart(CurMovie, rule))
            rule.Show(rule.CheckCondition(CurMovie),
                      {part, FindPart(PreviousCopy(MovieName), rule)});
}

void UpdateAllDisfraces() {
    for (objItem* item : engine->Disfraces->DisfrazItems) item->RefreshDisfraces();
    for (objMovieCharacter* character : engine->Disfraces->DisfrazCharacters)
        character->RefreshDisfraces();
}

void UpdatePlayingDisfraces() {
    // An object's animation may run in its mcGraph instead of its own clip, so both are looked at.
    for (objItem* item : engine->Disfraces->DisfrazItems)
        if (IsPlaying(item->mc) || IsPlaying(item->mc->Child("mcGraph"))) item->RefreshDisfraces();
    for (objMovieCharacter* character : engine->Disfraces->DisfrazCharacters)
        if (IsPlaying(character->CurMovie) && character->CurMovie->Visible)
            character->RefreshDisfraces();
}

void UpdateSceneDisfraces() {
    const objScene* scene = engine->curScene;
    if (!scene) return;
    // Items without rules cost nothing here: their loop is empty and never touches mc, which may
    // be null.
    for (objItem* item : scene->Items) item->RefreshDisfraces();
    for (objMovieCharacter* character : engine->Disfraces->DisfrazCharacters) {
        const stage::Clip* clip = character->CurMovie;
        // The character's clip belongs to the item of one room, and that item's Scene tells which.
        const objItem* item = clip ? clip->Data->ParentObject : nullptr;
        if (item && clip->Visible && item->Scene == scene) character->RefreshDisfraces();
    }
}

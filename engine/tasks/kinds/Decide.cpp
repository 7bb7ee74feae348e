// DECIDE starts the task of its first condition that holds. A condition is a list of terms, each an
// operator and, after "@", its argument: "HAVE@KEY;IN_SCENE@CUARTO_ISLA".

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/InputLocks.h"
#include "engine/core/Log.h"
#include "engine/core/Sounds.h"
#include "engine/core/Stop.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/RoomChange.h"
#include "engine/tasks/TaskClips.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/tasks/kinds/Event.h"
#include "engine/tasks/objFriend.h"
#include "engine/world/Registry.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

namespace {

// One term, as its operator's test sees it.
struct Term {
    // Both are borrowed: a term lives only while Holds tests it.
    const objTask& Task;
    const objCondition& Condition;
    // What stands after "@", and what it means once variables were put in.
    std::string Written;
    // Kept beside Text because a variable may hold a clip, which MovieIsWalkable and ZoneOf take
    // from here directly.
    Value Argument;
    // Argument as text, in capitals where the operator's row asks for them.
    std::string Text;
};

// Unknown when something that the test needs is missing: such a term fails, and so does its
// opposite.
using Answer = std::optional<bool>;

// Tests return this instead of false when a clip, item or character is not there. The log gets the
// whole condition, not just the term that failed.
Answer Missing(const Term& term) {
    WriteLog("ERROR!!! La condición " + term.Condition.CondText + " nombra algo que no existe");
    return std::nullopt;
}

// Facts and variables

Answer Have(const Term& term) { return HasAction(term.Text); }

// A family that does not exist counts as incomplete, not as missing, so DONTHAVE_FAMILY holds for
// it.
Answer HaveFamily(const Term& term) {
    const objFamily* family = FindFamily(term.Text);
    return family && family->IsComplete();
}

// Equality compares texts, everything else compares numbers. So "=" and "!=" are not strict
// opposites: two different texts that stand for the same number fail both. A variable that is
// nothing equals no value, not even an empty one.
bool CompareValues(const Value& variable, std::string_view comparison, const Value& value) {
    double left = variable.ToNumber();
    double right = value.ToNumber();
    if (comparison == "=" || comparison == "==")
        return !variable.IsNothing() && variable.ToText() == value.ToText();
    if (comparison == "!=") return left != right;
    if (comparison == ">=") return left >= right;
    if (comparison == "<=") return left <= right;
    if (comparison == ">") return left > right;
    // Only "<" is left: Variable passes just the signs of its own list, and Equals passes "=".
    return left < right;
}

Answer Variable(const Term& term) {
    // The longer ones first: they contain the others.
    for (std::string_view comparison : {"!=", ">=", "<=", ">", "<", "==", "="}) {
        // The order of the list decides, not the place in the text. "COINS>=5" has no "!=", then
        // ">=" is found at 5, which gives the name "COINS" and the value "5". Were "=" tried
        // first, it would be found at 6 and the name would be "COINS>".
        size_t at = term.Text.find(comparison);
        if (at == term.Text.npos) continue;
        Value variable = GetVar(term.Text.substr(0, at), &term.Task);
        std::string value = term.Text.substr(at + comparison.size());
        return CompareValues(variable, comparison, ResolveVars(value));
    }
    WriteLog("No se detectó el operador de la condicional de variable: " + term.Text);
    return std::nullopt;
}

// NAME=VALUE
Answer Equals(const Term& term, const std::string& pair) {
    // The first "=" splits the pair, so the value may hold more of them: "A=B=C" compares A with
    // "B=C".
    size_t at = pair.find('=');
    if (at == pair.npos) return Missing(term);
    return CompareValues(GetVar(pair.substr(0, at), &term.Task), "=",
                         ResolveVars(pair.substr(at + 1)));
}

// Rooms

Answer InScene(const Term& term) { return engine->curScene->Name == term.Text; }

// Without a previous room this is a plain false, and nothing is logged.
Answer PreviousScene(const Term& term) {
    return engine->RoomChange->PrevScene && engine->RoomChange->PrevScene->Name == term.Text;
}

Answer InSceneFamily(const Term& term) { return engine->curScene->SceneFamily == term.Text; }

// One point of the clip is tested, not its whole area. Without a clip neither the term nor its
// opposite holds.
Answer IsWalkable(const Term& term, const stage::Clip* clip) {
    if (!clip) return Missing(term);
    return engine->curScene->PointIsWalkable(clip->StagePoint(), false);
}

// The argument may be a variable that holds the clip itself. Otherwise its text names a clip of
// the current room.
Answer MovieIsWalkable(const Term& term) {
    const stage::Clip* clip = term.Argument.ToClip();
    return IsWalkable(term, clip ? clip : engine->curScene->GetSceneClip(term.Text));
}

// Tests the place marked by the item's mcTarget, not the item's own point. An item that is unknown
// or has no clip is reported as missing.
Answer TargetItemIsWalkable(const Term& term) {
    const objItem* item = FindItem(term.Text, &term.Task);
    return IsWalkable(term, item && item->mc ? item->mc->Child("mcTarget") : nullptr);
}

// Items and characters

Answer IsFrozen(const Term& term) {
    const objItem* item = FindItem(term.Text);
    if (!item) return Missing(term);
    return item->Frozen;
}

// The clip is mirrored as when it was made.
Answer OrientationDesign(const Term& term) {
    const objItem* item = FindItem(term.Text);
    if (!item || !item->mc) return Missing(term);
    // The product is positive only when both scales have the same sign. With StartXScale -1, a
    // ScaleX of -0.8 gives 0.8 and holds, while 0.8 gives -0.8 and fails. The size of the scale
    // does not matter, but a scale of 0 fails.
    return item->mc->ScaleX * item->StartXScale > 0;
}

// CLIP=FACING
Answer CharacterFaces(const Term& term) {
    std::vector<std::string> parts = Split(term.Text, '=');
    // Anything but one name and one facing cannot be tested, so the term fails without a log
    // entry.
    if (parts.size() != 2) return std::nullopt;
    const objItem* item = engine->curScene->GetItemByMovieName(parts[0]);
    if (!item) return Missing(term);
    return item->mc->Data->Facing == parts[1];
}

// For a character that is in no known room the answer is unknown, so CHARACTER_IN_CURSCENE and
// CHARACTER_NOTIN_CURSCENE both fail.
Answer CharacterInScene(const Term& term) {
    const objScene* scene = GetCharacterScene(term.Text);
    if (!scene) return std::nullopt;
    return scene == engine->curScene;
}

// With no controlled character this is false, so CURCHAR_ISNOT holds. CurrentCharacterHas and
// CurrentCharacterShows treat the same case as missing, and there the opposite fails too.
Answer CurrentCharacterIs(const Term& term) {
    const stage::Clip* character = engine->curScene->Personaje;
    return character && character->Name == term.Text;
}

Answer CurrentCharacterHas(const Term& term) {
    const stage::Clip* character = engine->curScene->Personaje;
    const objItem* item = FindItem(term.Text);
    if (!character || !item) return Missing(term);
    return engine->Inventory->IsOwnedBy(character->Name, item);
}

Answer CurrentCharacterShows(const Term& term) {
    const stage::Clip* character = engine->curScene->Personaje;
    if (!character) return Missing(term);
    return character->Visible;
}

// A flow without a target or dragged item passes null here, which matches no ID.
Answer IsItem(const objItem* item, const Term& term) { return item && item->ID == term.Text; }

// Places of clips

// The condition's own character, or the controlled one.
const stage::Clip* CharacterOf(const Term& term) {
    // A named character may stand in another room; HitsCharacter checks for that itself.
    if (term.Condition.CharacterName.empty()) return engine->curScene->Personaje;
    const objItem* item = FindItem(term.Condition.CharacterName, &term.Task);
    return item ? item->mc : nullptr;
}

// Tries MovieName, then Movie1, then a clip held by the argument, and last the argument as a path.
// A path that leads to no clip does not end the search, so the result can come from a later source
// than the one the condition fills in.
const stage::Clip* ZoneOf(const Term& term) {
    for (const std::string& path : {term.Condition.MovieName, term.Condition.Movie1})
        if (const stage::Clip* zone = path.empty() ? nullptr : FindMovie(path)) return zone;
    const stage::Clip* zone = term.Argument.ToClip();
    return zone ? zone : FindMovie(term.Text);
}

// The limits form a box, not a circle, and belong to it: with DeltaX 10, clips at 100 and 110 are
// near, at 100 and 111 they are not. X and Y are used as each clip holds them, without conversion
// to the stage, so both clips should share the same coordinates.
Answer AreNear(const Term& term, const stage::Clip* one, const stage::Clip* other) {
    if (!one || !other) return Missing(term);
    return std::abs(one->X - other->X) <= term.Condition.DeltaX &&
           std::abs(one->Y - other->Y) <= term.Condition.DeltaY;
}

Answer CharacterIsNear(const Term& term) {
    // The argument is a direct child of the room's clip here, not a path as in MoviesAreNear.
    return AreNear(term, engine->curScene->Movie->Child(term.Text), CharacterOf(term));
}

Answer MoviesAreNear(const Term& term) {
    return AreNear(term, FindMovie(term.Condition.Movie1), FindMovie(term.Condition.Movie2));
}

Answer HitsCharacter(const Term& term) {
    const stage::Clip* zone = ZoneOf(term);
    const stage::Clip* character = CharacterOf(term);
    if (!zone || !character) return Missing(term);
    const std::string& named = term.Condition.CharacterName;
    // A named character in another room is no hit rather than missing, so DONTHIT_CHAR holds.
    // Without this its clip could still be found inside the zone by its coordinates.
    if (!named.empty() && GetCharacterScene(character->Name) != engine->curScene) return false;
    return zone->ShapeHolds(character->StagePoint());
}

Answer HitsPointer(const Term& term) {
    const stage::Clip* zone = ZoneOf(term);
    if (!zone) return Missing(term);
    // Where the button was last let go, in the root's coordinates. It is converted below because
    // ShapeHolds takes a point on the stage, as the live pointer already is.
    stage::Point released = {engine->Input->ReleaseXMouse, engine->Input->ReleaseYMouse};
    return zone->ShapeHolds(term.Condition.UseLiveMouse ? engine->Stage->Pointer()
                                                        : engine->Root->StagePoint(released));
}

// How many places the item is drawn above the character.
std::optional<int> PlacesAbove(const Term& term) {
    // Null when the item, its clip or the character is missing, which both depth tests turn into
    // Missing.
    const objItem* item = FindItem(term.Condition.ItemName, &term.Task);
    const stage::Clip* character = CharacterOf(term);
    if (!item || !item->mc || !character) return std::nullopt;
    // Indexes grow towards the front: an item at 7 and a character at 4 give 3, so the item is
    // above. The numbers can be compared only when both clips have the same parent.
    return item->mc->Parent()->IndexOf(item->mc) - character->Parent()->IndexOf(character);
}

// A difference of 0 counts as above here and as below in IsBelowCharacter, so these two are not
// exact opposites.
Answer IsAboveCharacter(const Term& term) {
    std::optional<int> above = PlacesAbove(term);
    return above ? Answer(*above >= 0) : Missing(term);
}

Answer IsBelowCharacter(const Term& term) {
    std::optional<int> above = PlacesAbove(term);
    return above ? Answer(*above <= 0) : Missing(term);
}

// Input

Answer MouseIsBlocked(const Term&) {
    // One lock is enough, even a single disabled item, so a true answer does not mean that the
    // mouse can do nothing.
    const InputLocks& locks = engine->Input->Locks;
    return locks.WalkBlocked || locks.MenuSceneBlocked || locks.InventoryBlocked ||
           locks.SceneDragBlocked || locks.InventoryDragBlocked ||
           !locks.DisabledMenuItems.empty() || !locks.NotDraggableItems.empty() ||
           !locks.DisabledSceneDragItems.empty() || !locks.DisabledInventoryDragItems.empty();
}

Answer MenuSceneState(const Term& term) {
    if (term.Text == "ENABLED") return !engine->Input->Locks.MenuSceneBlocked;
    if (term.Text == "DISABLED") return engine->Input->Locks.MenuSceneBlocked;
    // Any other argument holds, just as an unknown operator does. The row asks for no capitals, so
    // "enabled" ends up here too.
    return true;
}

// One row of the table. Test always answers the positive question, and an opposite reuses it with
// Negates set.
struct Operator {
    std::string_view Name;
    Answer (*Test)(const Term&);
    // The argument in capitals.
    bool Capitals = false;
    // Turns around a known answer only. An unknown one fails with or without it.
    bool Negates = false;
};

// Names for the two flags of Operator: the first pair is for Capitals, kNot is for Negates. The
// flags go by position, so a negated row without capitals must write kAsIs.
constexpr bool kAsIs = false;
constexpr bool kCapitals = true;
constexpr bool kNot = true;

// A new operator needs only a row here, since Holds and IsOperator both search this table. Names
// must be unique, because the first match is taken.
constexpr Operator kOperators[] = {
    {"HAVE", Have, kCapitals},
    {"DONTHAVE", Have, kCapitals, kNot},
    {"HAVE_FAMILY", HaveFamily, kCapitals},
    {"DONTHAVE_FAMILY", HaveFamily, kCapitals, kNot},
    {"DYNVAR", Variable},
    // Only the names are in capitals here, not what the variables hold.
    {"DYNVAR_IS", [](const Term& term) { return Equals(term, ToUpper(term.Written)); }},
    {"DYNVAR_ISNOT", [](const Term& term) { return Equals(term, term.Text); }, kCapitals, kNot},

    {"IN_SCENE", InScene, kCapitals},
    {"NOT_IN_SCENE", InScene, kCapitals, kNot},
    {"PREVIOUS_SCENE", PreviousScene, kCapitals},
    {"IN_SCENE_FAMILY", InSceneFamily, kCapitals},
    {"NOT_IN_SCENE_FAMILY", InSceneFamily, kCapitals, kNot},
    {"MOVIE_IS_WALKABLE", MovieIsWalkable},
    {"MOVIE_ISNOT_WALKABLE", MovieIsWalkable, kAsIs, kNot},
    {"TARGETITEM_IS_WALKABLE", TargetItemIsWalkable, kCapitals},
    {"TARGETITEM_ISNOT_WALKABLE", TargetItemIsWalkable, kCapitals, kNot},

    {"IS_FROZEN", IsFrozen, kCapitals},
    {"ORIENTATION_DESIGN", OrientationDesign, kCapitals},
    {"NOT_ORIENTATION_DESIGN", OrientationDesign, kCapitals, kNot},
    {"CHAR_ORIENTATION", CharacterFaces},
    {"CHAR_POSITION", CharacterFaces},
    {"CHARACTER_IN_CURSCENE", CharacterInScene},
    {"CHARACTER_NOTIN_CURSCENE", CharacterInScene, kAsIs, kNot},
    {"CURCHAR_IS", CurrentCharacterIs},
    {"CURCHAR_ISNOT", CurrentCharacterIs, kAsIs, kNot},
    {"CURCHAR_HAS_ITEM", CurrentCharacterHas},
    {"CURCHAR_IS_VISIBLE", CurrentCharacterShows},
    {"CURCHAR_IS_NOT_VISIBLE", CurrentCharacterShows, kAsIs, kNot},
    {"TARGET_ITEM",
     [](const Term& term) { return IsItem(term.Task.OwnerFriend->TargetItem, term); }},
    {"DRAGGED_ITEM",
     [](const Term& term) { return IsItem(term.Task.OwnerFriend->DragItem, term); }},

    {"MATCHXY_CHAR", CharacterIsNear},
    {"MATCHXY_MOVIES", MoviesAreNear},
    {"HIT_CHAR", HitsCharacter},
    {"DONTHIT_CHAR", HitsCharacter, kAsIs, kNot},
    {"MOUSE_OVER_MOVIE", HitsPointer},
    {"MOUSE_NOT_OVER_MOVIE", HitsPointer, kAsIs, kNot},
    {"DEPTH_ITEM_GREATER_THAN_CHAR", IsAboveCharacter},
    {"DEPTH_ITEM_LESS_THAN_CHAR", IsBelowCharacter},

    {"FREE_FLOW_RUNNING", [](const Term&) { return Answer(!engine->FreeFlows.empty()); }},
    {"TIMER_RUNNING", [](const Term&) { return Answer(engine->Watchers->TimerRunning); }},
    {"CURDELAY_IS",
     [](const Term& term) {
         return Answer(engine->curFlowFriend && engine->curFlowFriend->Name == term.Text);
     }},
    // No flow is ever noted as cancelled.
    {"CANCELED_DELAY_IS", [](const Term&) { return Answer(false); }},

    {"MOUSE_IS_BLOCKED", MouseIsBlocked},
    {"MOUSE_STATE_CHARACTER",
     [](const Term&) { return Answer(engine->Input->MouseStateCharacterMode); }},
    {"MOUSE_STATE_GLOBAL",
     [](const Term&) { return Answer(!engine->Input->MouseStateCharacterMode); }},
    {"MENUSCENE_STATE", MenuSceneState},
    {"LANGUAGE_IS",
     [](const Term& term) { return Answer(ToUpper(engine->Game->Language) == term.Text); }},
    {"HAVE_TOUCH_SCREEN", [](const Term&) { return Answer(engine->Input->TouchMode); }},
    {"HAVE_MOBILE_DEVICE", [](const Term&) { return Answer(engine->Game->IsMobileApp); }},
    {"HAVE_SOUND_ENABLED", [](const Term&) { return Answer(engine->Sound->AudioDetected); }},
    {"TEST_VERSION", [](const Term&) { return Answer(engine->Game->TestVersion); }},
};

// The name must match exactly, capitals included.
const Operator* FindOperator(std::string_view name) {
    const auto* found = std::ranges::find(kOperators, name, &Operator::Name);
    return found == std::end(kOperators) ? nullptr : found;
}

// Operators that nobody knows hold.
bool Holds(const objTask& task, const objCondition& condition, const std::string& text) {
    // Without an "@" the whole text is the name and the argument stays empty.
    size_t at = text.find('@');
    const Operator* known = FindOperator(text.substr(0, at));
    // This covers an empty term as well, so a stray ";" does not make a condition fail.
    if (!known) return true;
    Term term{task, condition, at == text.npos ? "" : text.substr(at + 1), {}, {}};
    // Variables are resolved before the capitals are applied, so for a kCapitals row their
    // contents are raised too. A test that must not have this reads Written instead.
    term.Argument = ResolveVars(term.Written);
    term.Text = term.Argument.ToText();
    if (known->Capitals) term.Text = ToUpper(term.Text);
    Answer answer = known->Test(term);
    // For "DONTHAVE@key" Have looks up "KEY". If that action is absent it answers false, which
    // differs from Negates (true), so the term holds.
    return answer && *answer != known->Negates;
}

// All terms must hold. Testing stops at the first that fails, so the later ones are neither
// evaluated nor logged. "ELSE" counts only as the whole condition.
bool Holds(const objTask& task, const objCondition& condition) {
    if (condition.CondText == "ELSE") return true;
    for (const std::string& text : Split(condition.CondText, ';'))
        if (!Holds(task, condition, text)) return false;
    return true;
}

// Conditions are tried in order and the first that holds wins, so an ELSE makes those after it
// unreachable and belongs at the end.
void PerformDecide(objTask& task) {
    for (size_t i = 0; i < task.Conditions.size(); i++) {
        const objCondition& condition = task.Conditions[i];
        if (!Holds(task, condition)) continue;
        const std::string& text = condition.CondText;
        WriteLog(text == "ELSE"
                     ? "Entra al ELSE"
                     : "Se cumplió la condición(" + std::to_string(i) + ")= <" + text + ">");
        // DECIDE starts its successor itself, which is why the kind has CanBeParent false: no
        // other task may wait for its end.
        task.StartTask(condition.TargetTask);
        task.Finish();
        return;
    }
    // Reached when no condition held or when the list is empty. There is no default branch, so
    // this counts as an error in the room and not as a way to do nothing.
    task.Finish();
    Fatal(
        "FATAL ERROR !!!! No se lanzo ninguna tarea!!! Tal vez no hay una condicion ELSE en el "
        "condicional!!!! " +
        task.ID);
}

}  // namespace

// Lets a caller find a misspelt operator, which Holds would silently take as true. The name is
// given without "@" and argument.
bool IsOperator(std::string_view name) { return FindOperator(name); }

std::vector<TaskKind> DecideKinds() {
    return {{.Code = "DECIDE", .Perform = PerformDecide, .CanBeParent = false}};
}

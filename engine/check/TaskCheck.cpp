/*
 * Checks one task for names that lead nowhere. CheckTask binds the task to the rooms in which it
 * may run, tests what all kinds share, and then picks a function for the task's kind from a table.
 * These functions lean on the methods of Check, which look a name up, tell a fault when it is
 * missing and pass over names that only play can resolve. Looking up clips changes the engine's
 * current scene and does not restore it, so the caller has to.
 */
#include "engine/check/TaskCheck.h"

#include <map>

#include "engine/check/TaskRooms.h"
#include "engine/core/Engine.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/TaskClips.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/tasks/objFriend.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/world/Registry.h"
#include "engine/world/StandPose.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "engine/world/objSceneGroup.h"
#include "stage/Stage.h"

using stage::Clip;

namespace {

// Only play can tell what a name with variables means.
bool IsOpen(const std::string& name) {
    // An empty name counts as open too, so fields that a task leaves blank cause no fault. "*who"
    // and "door<n>" are open as well.
    return name.empty() || name.starts_with('*') || name.find('<') != name.npos;
}

// Names that stand for whatever the flow is about.
bool IsRole(const std::string& name) {
    for (const char* role : {"CURRENT_CHARACTER", "CURCHAR", "TARGET", "DRAGGED_ITEM", "ANY"})
        if (name == role) return true;
    return false;
}

// One task, the rooms in which it may run, and what is wrong with it.
struct Check {
    // Task, Facts and Fault are references, so a Check may not outlive the call that made it.
    const objTask& Task;
    std::vector<objScene*> Rooms;
    const std::set<std::string>& Facts;
    const std::function<void(const std::string&)>& Fault;

    // Null also for names that only play can resolve.
    objItem* Item(const std::string& name) const {
        if (IsOpen(name) || IsRole(name)) return nullptr;
        objItem* item = FindItem(name, &Task);
        if (!item) Fault("there is no item " + name);
        return item;
    }

    void Flow(const std::string& itemName, const std::string& flowName) const {
        // A missing item has been told by Item already, so its flow is not reported on top.
        const objItem* item = Item(itemName);
        if (item && !IsOpen(flowName) && !item->FindFriend(flowName))
            Fault(itemName + " has no flow " + flowName);
    }

    // "NADA" is how room scripts say that nothing happens.
    void Step(const std::string& name) const {
        // GRAB_ITEM passes as well, even if the flow has no task of that name.
        bool isNone = name == "NADA" || name == "GRAB_ITEM";
        if (!IsOpen(name) && !isNone && !Task.OwnerFriend->FindTask(name))
            Fault("the flow has no task " + name);
    }

    objScene* Scene(const std::string& name) const {
        if (IsOpen(name)) return nullptr;
        objScene* scene = FindScene(name);
        if (!scene) Fault("there is no scene " + name);
        return scene;
    }

    void Fact(const std::string& name) const {
        if (!IsOpen(name) && !Facts.contains(ToUpper(name))) Fault("nothing sets the fact " + name);
    }

    void Sound(const std::string& name) const {
        if (!IsOpen(name) && !engine->Stage->Sounds.Has(name)) Fault("there is no sound " + name);
    }

    // The clip in every room that has it. A fault when none does.
    std::vector<Clip*> Clips(const std::string& path) const {
        std::vector<Clip*> clips;
        if (IsOpen(path)) return clips;
        for (objScene* room : Rooms) {
            // FindMovie searches from the current scene, so the scene is switched for each room.
            // It stays on the last room, and CheckContent puts the former one back at the end.
            engine->curScene = room;
            if (Clip* clip = FindMovie(path)) clips.push_back(clip);
        }
        // A clip in one room out of three is enough. If no room is known for the task, nothing can
        // be said about the path and no fault is told.
        if (clips.empty() && !Rooms.empty()) Fault("there is no clip " + path);
        return clips;
    }

    // Whoever may be the controlled character, or the one that an item or a clip name tells.
    std::vector<const objItem*> Characters(const std::string& name) const;

    // With waits, the label must also lead to a mark that ends the task. With plays, the clip runs
    // on from the label; otherwise it stands on that frame.
    void Label(const Clip* clip, const std::string& label, bool waits, bool plays) const;
    void Pose(const std::string& character) const;
};

std::vector<const objItem*> Check::Characters(const std::string& name) const {
    // A definite name gives the one item found, or an empty list without a fault; telling a
    // missing name is left to the caller.
    if (const objItem* item = IsOpen(name) || IsRole(name) ? nullptr : FindItem(name))
        return {item};
    std::vector<const objItem*> characters;
    if (!IsOpen(name) && !IsRole(name)) return characters;
    // For open names and roles, takes the character that each wing pairs with one of the task's
    // rooms. An item can appear twice when two wings pair it with the same room; the report drops
    // the repeated fault.
    for (const objScene* room : Rooms)
        for (const objSceneGroup* wing : engine->SceneGroups)
            for (const objSceneGroup::Pair& pair : wing->Scenes)
                if (pair.Scene == room->Name)
                    if (const objItem* item = room->GetItemByMovieName(pair.Character))
                        characters.push_back(item);
    return characters;
}

// The first mark from the label on that ends or stops the clip must end the task.
bool EndsAtMark(const Clip& clip, int from, bool plays) {
    // A clip that does not play stays on the label's frame, so only the marks of that frame count.
    int last = plays ? clip.Frames() : from;
    for (int frame = from; frame <= last; frame++) {
        bool stops = false;
        for (const stage::Marker& marker : clip.Class()->Markers) {
            if (marker.Frame != frame) continue;
            if (marker.Word == "finish") return true;
            stops |= marker.Word == "stop";
        }
        // Judged after all marks of the frame, so a finish beside a stop still counts, whichever
        // is listed first. With the label on frame 10 and a stop on 20, a finish on 25 is never
        // reached and the answer is false.
        if (stops) return false;
    }
    return false;
}

void Check::Label(const Clip* clip, const std::string& label, bool waits, bool plays) const {
    if (!clip || IsOpen(label)) return;
    // Frames count from 1, so 0 means that the label does not exist.
    int frame = clip->LabelFrame(label);
    std::string place = clip->Class() ? clip->Class()->Name : clip->Name;
    if (!frame)
        Fault(place + " has no label " + label);
    else if (waits && !EndsAtMark(*clip, frame, plays))
        Fault("nothing ends the label " + label + " of " + place);
}

void Check::Pose(const std::string& character) const {
    if (IsOpen(Task.Position)) return;
    for (const objItem* item : Characters(character)) {
        // Only characters have stand poses; other items that the name may give are passed over.
        if (!item->IsCharacter) continue;
        // The label is the one the game's own pose lookup picks for this position, so the check
        // follows the same choice.
        StandPose pose = FindStandPose(*item->MovieCharacter, Task.Position, false);
        Label(item->mc, pose.Label, false, false);
    }
}

// What the kinds name

bool Plays(const objTask& task) { return task.SubKind.starts_with("GOTOANDPLAY"); }
bool ShowsLabel(const objTask& task) { return Plays(task) || task.SubKind.starts_with("GOTOAND"); }

// The label stands on the item's drawing, or on its whole clip if that is what moves.
const Clip* AnimatedClip(const objItem& item, const std::string& subKind) {
    // The whole clip is meant for characters, for items without an mcGraph, for clips of more than
    // two frames and for sub kinds that end in MC. In the other cases it is the drawing inside.
    // The item must have a clip.
    const Clip* graph = item.mc->Child("mcGraph");
    bool isWhole = item.IsCharacter || !graph || item.mc->Frames() > 2 || subKind.ends_with("MC");
    return isWhole ? item.mc : graph;
}

void CheckItem(const Check& check) {
    const objTask& task = check.Task;
    std::vector<const objItem*> items;
    // CURRENT_CHARACTER and CURCHAR are looked up as whoever may be in control. The other roles
    // give null from Item without a fault, so no label is checked for them.
    if (IsRole(task.ItemName) && task.ItemName.starts_with("CUR"))
        items = check.Characters(task.ItemName);
    else if (const objItem* item = check.Item(task.ItemName))
        items = {item};
    for (const objItem* item : items) {
        if (!item->mc) {
            check.Fault("the item " + item->ID + " has no clip");
            continue;
        }
        if (ShowsLabel(task))
            check.Label(AnimatedClip(*item, task.SubKind), task.Label, task.WaitMode == "WAIT",
                        Plays(task));
        // A value that is not text names no label. An item without an mcGraph is passed over, as
        // Label accepts null.
        if (task.SubKind == "CHANGE_GRAPH" && task.val.IsText())
            check.Label(item->mc->Child("mcGraph"), task.val.ToText(), false, false);
    }
    // ORIGINAL is a word of its own here and names no clip.
    if (task.SubKind.starts_with("RESIZE") && task.TargetMoviePath != "ORIGINAL")
        check.Clips(task.TargetMoviePath);
}

void CheckMovie(const Check& check) {
    const objTask& task = check.Task;
    // The label is checked in each room that has the clip, since the copies may be drawn
    // differently.
    for (const Clip* clip : check.Clips(task.MovieName))
        if (ShowsLabel(task)) check.Label(clip, task.Label, task.WaitMode == "WAIT", Plays(task));
}

void CheckWalk(const Check& check) {
    const objTask& task = check.Task;
    if (!IsOpen(task.CharacterMovieName)) check.Clips(task.CharacterMovieName);
    if (task.SubKind == "MOVIE") check.Clips(task.MovieName);
    // Stays null for sub kinds that do not walk to an item's mcTarget: TARGET means the flow's own
    // item, and ITEM means the named one if UseTarget is set.
    const objItem* item = nullptr;
    if (task.SubKind == "TARGET") item = task.OwnerFriend->Item;
    if (task.SubKind == "ITEM" && task.UseTarget) item = check.Item(task.ItemName);
    if (item && item->mc && !item->mc->Child("mcTarget"))
        check.Fault(item->ID + " has no mcTarget");
    if (task.SubKind != "CHARACTER") return;
    for (const Clip* other : check.Clips(task.TargetMovieCharacter)) {
        // The point to walk to is a child of the other character's clip, mcTarget unless the task
        // names another.
        std::string guide = task.MovieName.empty() ? "mcTarget" : task.MovieName;
        if (!IsOpen(guide) && !other->Child(guide)) check.Fault(other->Name + " has no " + guide);
    }
}

void CheckMove(const Check& check) {
    const objTask& task = check.Task;
    if (task.SubKind == "MOVIE") check.Clips(task.MovieName);
    if (task.SubKind == "CHARACTER") check.Clips(task.CharacterMovieName);
    const objItem* item = task.SubKind == "ITEM" ? check.Item(task.ItemName) : nullptr;
    // The checks above do not depend on the target path, so they run even when it is open.
    if (IsOpen(task.TargetMoviePath)) return;
    // Guides stand beside the clip that moves.
    if (!item || !item->mc)
        check.Clips(task.TargetMoviePath);
    else if (!eval(item->mc->Parent(), task.TargetMoviePath).ToClip())
        check.Fault("there is no clip " + task.TargetMoviePath);
}

void CheckScene(const Check& check) {
    const objTask& task = check.Task;
    if (task.SubKind == "CHANGE_MUSIC") return check.Sound(task.Sound);
    if (task.SubKind != "CHANGE") return;
    if (!IsOpen(task.SceneFamily) && !FindSceneGroup(task.SceneFamily))
        check.Fault("there is no wing " + task.SceneFamily);
    // Only a room named outright can be checked; a wing or a variable settles it in play.
    if (task.SceneFamily.empty() && task.SceneNameVar.empty()) {
        objScene* scene = check.Scene(task.SceneName);
        // The clip belongs to the room that is entered, not to those in which the task runs, so it
        // is looked up with a Check for that room alone.
        if (scene) Check{task, {scene}, check.Facts, check.Fault}.Clips(task.MovieName);
    }
    check.Item(task.ItemName);
}

void CheckCharacter(const Check& check) {
    const objTask& task = check.Task;
    const std::string& name = task.CharacterMovieName;
    if (!IsOpen(name) && !FindMovieCharacter(name)) check.Fault("there is no character " + name);
    if (task.SubKind != "CHANGE_SCENE") return;
    const objScene* scene = check.Scene(task.SceneName);
    // The character must already have an item in the room it is sent to.
    if (scene && !IsOpen(name) && !scene->GetItemByMovieName(name))
        check.Fault(scene->Name + " has no character " + name);
}

void CheckTalk(const Check& check) {
    const std::string& block = check.Task.BlockName;
    if (!IsOpen(block) && !engine->DialogManager->FindBlock(block))
        check.Fault("there is no conversation " + block);
}

void CheckFace(const Check& check) {
    const objTask& task = check.Task;
    // RELEASE is passed over, and so is a task that gives its character by clip name.
    if (task.SubKind == "RELEASE" || !IsOpen(task.CharacterMovieName)) return;
    // The character's name goes before the item's. If both are empty, Characters takes whoever may
    // be in control.
    std::string who = task.CharacterName.empty() ? task.ItemName : task.CharacterName;
    for (const objItem* item : check.Characters(who))
        if (item->mc) check.Label(item->mc->Child("mcCabeza"), task.Expresion, false, false);
}

void CheckScreen(const Check& check) {
    const objTask& task = check.Task;
    if (task.SubKind == "END" || IsOpen(task.MovieName)) return;
    // Screens hang directly under the root, so the rooms play no part. Label accepts the null of a
    // missing screen.
    const Clip* screen = engine->Root->Child(task.MovieName);
    if (!screen) check.Fault("there is no screen " + task.MovieName);
    check.Label(screen, task.Label, false, false);
}

void CheckMask(const Check& check) {
    check.Clips(check.Task.val.ToText());
    // Only START needs a second clip besides the one in val.
    if (check.Task.SubKind == "START") check.Clips(check.Task.MovieName);
}

// The operator of a condition's term, and what its argument names.
void CheckTerm(const Check& check, const std::string& term) {
    if (term.empty()) return;
    size_t at = term.find('@');
    // "IN_SCENE@HALL" gives the operator IN_SCENE and the name HALL. Without an "@" the whole term
    // is the operator; unlike conditions outside of decisions, a bare fact is not accepted here.
    std::string test = term.substr(0, at);
    if (!IsOperator(test)) return check.Fault("there is no condition " + term);
    if (at == term.npos) return;
    std::string name = term.substr(at + 1);
    if (test == "HAVE" || test == "DONTHAVE") check.Fact(name);
    if (test == "IN_SCENE" || test == "NOT_IN_SCENE" || test == "PREVIOUS_SCENE") check.Scene(name);
    if (test == "CURCHAR_HAS_ITEM" || test == "IS_FROZEN" || test == "TARGET_ITEM" ||
        test == "DRAGGED_ITEM")
        check.Item(name);
    // These ask about a clip, apart from the operators that begin with TARGETITEM, whose argument
    // is an item.
    if (test == "HIT_CHAR" || test == "DONTHIT_CHAR" || test.ends_with("_WALKABLE"))
        test.starts_with("TARGETITEM") ? void(check.Item(name)) : void(check.Clips(name));
    bool isCharacter = test == "CURCHAR_IS" || test == "CURCHAR_ISNOT" ||
                       test.starts_with("CHARACTER_IN") || test.starts_with("CHARACTER_NOT");
    if (isCharacter && !IsOpen(name) && !FindMovieCharacter(name))
        check.Fault("there is no character " + name);
}

void CheckDecide(const Check& check) {
    const auto& conditions = check.Task.Conditions;
    // The list is tested for being empty first, because back() needs an element. An empty decision
    // gets the same fault.
    if (conditions.empty() || conditions.back().CondText != "ELSE")
        check.Fault("the decision has no last branch ELSE");
    for (const objCondition& condition : conditions) {
        check.Step(condition.TargetTask);
        // ELSE is no operator, so CheckTerm would report it. Its target has been checked above
        // like that of the other branches.
        if (condition.CondText == "ELSE") continue;
        for (const std::string& term : Split(condition.CondText, ';')) CheckTerm(check, term);
    }
}

void CheckLaunch(const Check& check) { check.Flow(check.Task.ItemName, check.Task.FriendToLunch); }

void CheckEvent(const Check& check) {
    const objTask& task = check.Task;
    // An event with a timer callback needs no flow to launch.
    if (!task.TimerCallback) CheckLaunch(check);
    // An event that starts by itself does not wait for EnableAction, so that fact may be unknown.
    if (!task.AutoStart) check.Fact(task.EnableAction);
    check.Fact(task.RequiredAction);
    check.Fact(task.ForbiddenAction);
    // Most events fill in few of these; Clips passes over the empty ones.
    for (const std::string* path : {&task.HitMovie, &task.HitSource, &task.HitTarget,
                                    &task.FrameMovie, &task.XMovie, &task.ScaleMovie})
        check.Clips(*path);
}

void CheckMenu(const Check& check) {
    for (const objMenuItem& option : check.Task.MenuItems) check.Step(option.TargetTask);
    // Blank entries pass, as Step takes an empty name for open.
    for (const std::string* step :
         {&check.Task.LookTask, &check.Task.GrabTask, &check.Task.TalkTask})
        check.Step(*step);
}

void CheckInventory(const Check& check) {
    if (check.Task.SubKind != "ITEM") return;
    const objItem* item = check.Item(check.Task.ItemName);
    if (!item) return;
    if (!item->mc)
        check.Fault("the item " + item->ID + " has no clip");
    else if (check.Task.InventoryOp != "DROP")
        check.Label(item->mc, "Inventory", false, false);
}

void CheckFunction(const Check& check) {
    if (check.Task.SubKind == "CALL" && !HasOperation(engine->Root, check.Task.FunctionPath))
        check.Fault("there is no operation " + check.Task.FunctionPath);
}

// Kinds that are not listed get only the general checks of CheckTask. The table is built on the
// first call and then kept.
const std::map<std::string, void (*)(const Check&)>& KindChecks() {
    static const std::map<std::string, void (*)(const Check&)> kChecks = {
        {"ITEM", CheckItem},
        {"MOVIE", CheckMovie},
        {"WALK", CheckWalk},
        {"MOVE", CheckMove},
        {"SCENE", CheckScene},
        {"CHARACTER", CheckCharacter},
        {"TALK", CheckTalk},
        {"EXPRESION", CheckFace},
        {"ORIENTATION", [](const Check& check) { check.Pose(check.Task.CharacterName); }},
        {"SCREEN", CheckScreen},
        {"ACTION",
         [](const Check& check) {
             // FactsEverSet takes these names from ADD tasks, so this matters for the other sub
             // kinds, which may name a fact that nothing adds.
             for (const std::string& name : Split(check.Task.ActionName, ';')) check.Fact(name);
         }},
        {"WAIT_FOR_ACTION", [](const Check& check) { check.Fact(check.Task.ActionName); }},
        {"SOUND", [](const Check& check) { check.Sound(check.Task.Sound); }},
        {"MASK", CheckMask},
        {"DECIDE", CheckDecide},
        {"DELAY", CheckLaunch},
        {"FREE_FLOW", CheckLaunch},
        {"EVENT", CheckEvent},
        {"MENUSCENE", CheckMenu},
        {"MENUINV", CheckMenu},
        {"INVENTORY", CheckInventory},
        {"FUNCTION", CheckFunction},
        {"FINISH_GAME",
         [](const Check& check) {
             check.Label(engine->Root, check.Task.FinishLabel, false, false);
         }},
        {"SORT_RULE",
         [](const Check& check) {
             const objScene* scene = check.Scene(check.Task.SceneName);
             if (scene && !scene->GetSortRule(check.Task.SortRuleName))
                 check.Fault(scene->Name + " has no sort rule " + check.Task.SortRuleName);
         }},
        {"ZOOM",
         [](const Check& check) {
             // Sub kinds that begin with RESET need no clip to zoom on.
             if (!check.Task.SubKind.starts_with("RESET")) check.Clips(check.Task.MovieName);
         }},
    };
    return kChecks;
}

}  // namespace

void CheckTask(const objTask& task, const std::set<std::string>& facts,
               const std::function<void(const std::string&)>& tell) {
    Check check{task, RoomsOf(task), facts, tell};
    // Must come before KindRow is used below. A task of unknown kind gets this one fault and no
    // others.
    if (!task.KindRow) return tell("the kind is unknown");
    // Both lists name tasks of the same flow, so a misspelt parent is told as a missing step.
    for (const objParent& parent : task.Parents) check.Step(parent.Name);
    for (const objParent& parent : task.FinishParents) check.Step(parent.Name);
    if (!task.CharacterName.empty()) check.Item(task.CharacterName);
    // Kinds that leave the character standing need a label for the pose, whatever else they do.
    if (task.KindRow->StandsAtEnd) check.Pose(task.CharacterName);
    auto kind = KindChecks().find(task.Kind);
    if (kind != KindChecks().end()) kind->second(check);
}

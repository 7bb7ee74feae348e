#pragma once

#include <initializer_list>
#include <string>

#include "engine/items/objItem.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/text/objBlock.h"
#include "engine/world/objScene.h"
#include "game/world/Texts.h"

// The words in which the scripts of the rooms are written. A script declares, once while the game
// loads, a room's things and what happens with them; the engine then plays it. The texts come from
// the room's table (assets/texts), found by the names of item, flow and task.

inline constexpr char START[] = "START";
// The first step when the flow's item is carried.
inline constexpr char START_INV[] = "START_INV";
inline constexpr char CURRENT[] = "CURRENT_CHARACTER";
inline constexpr char TARGET[] = "TARGET";
inline constexpr char LEFT[] = "LEFT";
inline constexpr char RIGHT[] = "RIGHT";
inline constexpr char FRONT[] = "FRONT";
inline constexpr char BACK[] = "BACK";

// One task of a flow. Its settings are chained behind it; `->` reaches those without a word here.
struct Step {
    objTask* Task;

    objTask* operator->() const { return Task; }

    Step& Of(const std::string& item);
    // The character by its clip's name.
    Step& By(const std::string& characterClip);
    Step& Facing(const std::string& side);
    Step& WithFace(const std::string& expression);
    // Until the animation's next marker.
    Step& Waits();
    // Frames before the next step.
    Step& Holds(int frames);
    Step& Over(int frames);
    Step& Offset(double x, double y);
    Step& Wider(double width);
    // A press does not close the text.
    Step& Stays();
    // A further step that must have finished, and one that suffices alone.
    Step& AndAfter(const std::string& task);
    Step& OrAfter(const std::string& task);
    // Branches of a decision, in order; the last is Else.
    Step& When(const std::string& condition, const std::string& task);
    Step& Else(const std::string& task = "NADA");
};

// A flow of tasks. `After` says what the following tasks wait for; the first ones wait for the
// start. Every word names its task as its kind is named everywhere ("GANA_" and the item), with a
// number when the flow has one of that name; `As` gives another name to the next one.
struct Flow {
    // `name` as the script gave it: the texts stand under it.
    Flow(objItem* item, const std::string& name, TextTable* texts)
        : Record(item->AddFriend(name)), Name(name), Texts(texts) {}

    objFriend* Record;
    std::string Name;
    TextTable* Texts;

    Flow& After(const std::string& task);
    // After the task added last.
    Flow& Then();
    // A step that only a decision or a menu starts by this name; the following tasks wait for it.
    Flow& Branch(const std::string& name);
    Flow& As(const std::string& name);

    Step Junction(const std::string& name = "DUMMY");
    // Any kind of task.
    Step Add(const std::string& name, const std::string& kind, const std::string& subKind = "",
             const Value& value = "");
    Step Decide(const std::string& name = "");
    // Queues one of the room's named flows, or of another room's holder, to run when this one has
    // ended.
    Step Start(const std::string& flow, const std::string& item = "");
    Step StartFree(const std::string& flow, const std::string& item = "");
    Step EndFree(const std::string& flow, const std::string& item = "");

    // Things and their clips
    Step Show(const std::string& item);
    Step Hide(const std::string& item);
    Step ShowClip(const std::string& path);
    Step HideClip(const std::string& path);
    Step FadeInClip(const std::string& path, int frames);
    Step Stop(const std::string& item, const std::string& label);
    Step Play(const std::string& item, const std::string& label);
    Step Look(const std::string& item, const std::string& graphLabel);
    Step FadeIn(const std::string& item, int frames);
    Step FadeOut(const std::string& item, int frames);
    Step Place(const std::string& item, const std::string& guide);
    Step Glide(const std::string& item, const std::string& guide, int frames);
    // To where the clip's own "mcSincro" lies, after an animation that leaves its place.
    Step Snap(const std::string& item);
    Step Forward(const std::string& item, bool always = true);
    Step Backward(const std::string& item, bool always = true);
    // The new caption stands in the table; Unname takes the old one away.
    Step Rename(const std::string& item = "");
    Step Unname(const std::string& item);
    Step Mask(const std::string& clip, const std::string& maskClip);
    Step Unmask(const std::string& clip);

    // A menu of the carried item: the tasks that its options start. The captions stand in the table
    // under the menu's name and a number.
    Step Menu(std::initializer_list<const char*> tasks);
    // The three verbs over a thing, and the tasks that they start.
    Step Verbs(const std::string& look, const std::string& grab, const std::string& talk);
    // As if the player had taken the flow's item in hand.
    Step TakeInHand();

    // What is carried, what is known
    Step Gain(const std::string& item);
    Step Lose(const std::string& item);
    Step ShowBar(bool shown = true);
    Step Remember(const std::string& action);
    Step Forget(const std::string& action);

    // Characters
    Step WalkToTarget(const std::string& side);
    Step WalkTo(const std::string& guide, const std::string& side = "");
    Step WalkToItem(const std::string& item, const std::string& side);
    // A character walks up to another one, to a point that this one's clip or the room names.
    Step WalkUpTo(const std::string& characterClip, const std::string& otherClip,
                  const std::string& guide);
    Step Turn(const std::string& side, const std::string& item = "");
    Step Face(const std::string& expression, const std::string& character = CURRENT);
    Step LockFace(const std::string& expression, const std::string& character = CURRENT);
    Step ReleaseFace(const std::string& character = CURRENT);
    Step Relocate(const std::string& characterClip, const std::string& scene);
    Step Control(const std::string& characterClip);

    // Words, sounds, screens, rooms
    // The text stands in the table under this name.
    Step Say(const std::string& name, const std::string& speaker = "");
    Step Talk(const std::string& block);
    Step Sound(const std::string& sound);
    Step Screen(const std::string& clip, const std::string& label);
    Step GoTo(const std::string& scene, const std::string& side = "",
              const std::string& guide = "");
    Step ResumeMusic();

    // The player's hands: floor, things and inventory at once.
    Step BlockInput(bool inventoryToo = true);
    Step ReleaseInput();

private:
    std::string _parent = START;
    std::string _name;
    std::string _last;

    void Translate(Step& step, const TextRow& row);
    std::string HolderOr(const std::string& item) const;
};

// A thing or character of a room.
struct Thing {
    objItem* Record;
    TextTable* Texts;

    objItem* operator->() const { return Record; }

    // What happens on a click, on a press on its box in the inventory, and when something is used
    // on it ("ANY": anything without a flow of its own).
    Flow OnClick();
    Flow OnBox();
    Flow OnUse(const std::string& item);
    Thing& IgnoresPointer();
    Thing& Costume(const std::string& path, const std::string& condition);
};

struct Room {
    // Without "CUARTO_": "PREVIO_RYUK". Declares the roles that every room has, and its floor.
    Room(const std::string& name, TextTable& texts);

    std::string Name;
    objScene* Scene;
    TextTable& Texts;

    // Runs when a new game starts in this room.
    Flow OnNewGame();
    // A flow that others start by its name.
    Flow Named(const std::string& name);

    Thing Character(const std::string& name, const std::string& clip);
    // Its caption, if it has one, stands in the table.
    Thing Item(const std::string& name, const std::string& clip);
    // Not to be seen at first.
    void Hide(std::initializer_list<const char*> clips);
    // What stands before what, the foremost first.
    void SortRule(std::initializer_list<const char*> items);

    // A line of a conversation; its text stands in the table. Without a next line it ends there.
    objBlock* Line(const std::string& name, const std::string& speaker, const std::string& next,
                   const std::string& startFace = "Normal", const std::string& endFace = "Normal");
};

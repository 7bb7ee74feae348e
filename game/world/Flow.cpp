/*
 * Builds the tasks of a flow through chained calls. A builder method makes its task with
 * Flow::Add, which names it and hangs it on the current parent, and gives back a Step whose
 * methods fill in the rest. The parent stays the same until After, Then or Branch moves it, so
 * steps added in a row without Then hang side by side. Task names are derived from what a step
 * does, and some texts are looked up by such names, so a renamed step can lose its text.
 */
#include <utility>

#include "game/world/Room.h"

namespace {

// "VeCelular2" as part of a task's name: "VE_CELULAR2".
std::string InCapitals(const std::string& name) {
    std::string capitals;
    for (char letter : name) {
        bool isCapital = letter >= 'A' && letter <= 'Z';
        // The look at the last letter keeps "A_B" from getting two underscores in a row. Runs of
        // capitals are split as well: "LEFT" becomes "L_E_F_T".
        if (isCapital && !capitals.empty() && capitals.back() != '_') capitals += '_';
        capitals += letter;
    }
    return ToUpper(capitals);
}

// "mcFlechaDerecha.mcTarget" and "mcGuiaStart" as part of a task's name.
std::string ClipInCapitals(const std::string& path) {
    // Without a dot find_last_of gives npos, and npos + 1 wraps to 0, so the whole path is taken.
    // "mcFlechaDerecha.mcTarget" gives "TARGET", "mcGuiaStart" gives "GUIA_START".
    std::string name = path.substr(path.find_last_of('.') + 1);
    return InCapitals(name.starts_with("mc") ? name.substr(2) : name);
}

// Counts from 2: when "SINCRO" is taken, "SINCRO_2" is tried, then "SINCRO_3", until the flow has
// no task of that name.
std::string FirstFree(const std::string& name, const objFriend& flow) {
    std::string free = name;
    for (int i = 2; flow.FindTask(free); i++) free = name + "_" + std::to_string(i);
    return free;
}

}  // namespace

// This and the setters down to Stays write straight into the task that Flow::Add has made, and
// give back the step for chaining. Calling one of them twice replaces the first value.
Step& Step::Of(const std::string& item) {
    Task->ItemName = item;
    return *this;
}

Step& Step::By(const std::string& characterClip) {
    Task->CharacterMovieName = characterClip;
    return *this;
}

Step& Step::Facing(const std::string& side) {
    Task->Position = side;
    return *this;
}

Step& Step::WithFace(const std::string& expression) {
    Task->Expresion = expression;
    return *this;
}

Step& Step::Waits() {
    Task->WaitMode = "WAIT";
    return *this;
}

Step& Step::Holds(int frames) {
    Task->EndWaitFrames = frames;
    return *this;
}

Step& Step::Over(int frames) {
    Task->Frames = frames;
    return *this;
}

Step& Step::Offset(double x, double y) {
    Task->DeltaX = x;
    Task->DeltaY = y;
    return *this;
}

Step& Step::Wider(double width) {
    Task->PanelExtraWidth = width;
    return *this;
}

Step& Step::Stays() {
    Task->ClickCloses = false;
    return *this;
}

// Comes on top of the parent that Flow::Add has given the task, and does not replace it.
Step& Step::AndAfter(const std::string& task) {
    Task->AddParent(task);
    return *this;
}

Step& Step::OrAfter(const std::string& task) {
    Task->AddFinishParent(task);
    return *this;
}

Step& Step::When(const std::string& condition, const std::string& task) {
    Task->AddCondition(condition, task);
    return *this;
}

// "ELSE" is stored by way of When, in the place where other calls pass a condition.
Step& Step::Else(const std::string& task) { return When("ELSE", task); }

Flow& Flow::After(const std::string& task) {
    _parent = task;
    return *this;
}

// Without it the next task hangs beside the last one, on the same parent, instead of behind it.
// Right after the first task of a branch it changes nothing, since Add has made that one the
// parent already.
Flow& Flow::Then() { return After(_last); }

// The empty parent tells Add that the next task begins a branch of its own; that task gets exactly
// this name.
Flow& Flow::Branch(const std::string& name) {
    _parent = "";
    return As(name);
}

Flow& Flow::As(const std::string& name) {
    _name = name;
    return *this;
}

// A name set by As or Branch serves for one task and is used as it stands, without a look whether
// it is taken; derived names pass through FirstFree. A task added without a parent becomes the
// parent itself: after Branch("A") the first step is called A, and the next two both hang on A
// unless Then comes between them.
Step Flow::Add(const std::string& name, const std::string& kind, const std::string& subKind,
               const Value& value) {
    bool isBranch = _parent.empty();
    _last = _name.empty() ? FirstFree(name, *Record) : std::exchange(_name, "");
    Step step{Record->AddTask(_last, kind, subKind, value, _parent)};
    if (isBranch) _parent = _last;
    return step;
}

// Starts at 1, because the callers have already handed Texts[0] to the task as its value.
void Flow::Translate(Step& step, const TextRow& row) {
    for (size_t i = 1; i < row.Texts.size(); i++) step->AddMessage(row.Texts[i]);
}

Step Flow::Junction(const std::string& name) { return Add(name, "DUMMY"); }

Step Flow::Decide(const std::string& name) { return Add(name, "DECIDE"); }

// Without an item the holder is derived from the scene: in CUARTO_RYUK it is "DELAY_CUARTO_RYUK".
std::string Flow::HolderOr(const std::string& item) const {
    return item.empty() ? "DELAY_" + Record->Item->Scene->Name : item;
}

// The flow's name serves twice, as the name of the task and as FriendToLunch. A second start of
// the same flow gets "_2" in the task's name only.
Step Flow::Start(const std::string& flow, const std::string& item) {
    Step step = Add(flow, "DELAY", "", "0").Of(HolderOr(item));
    step->FriendToLunch = flow;
    return step;
}

Step Flow::StartFree(const std::string& flow, const std::string& item) {
    Step step = Add("FREE_FLOW_START_" + flow, "FREE_FLOW", "START").Of(HolderOr(item));
    step->FriendToLunch = flow;
    return step;
}

Step Flow::EndFree(const std::string& flow, const std::string& item) {
    Step step = Add("FREE_FLOW_END_" + flow, "FREE_FLOW", "END").Of(HolderOr(item));
    step->FriendToLunch = flow;
    return step;
}

Step Flow::Show(const std::string& item) {
    return Add("MUESTRA_" + item, "ITEM", "VISIBLE", true).Of(item);
}

Step Flow::Hide(const std::string& item) {
    return Add("OCULTA_" + item, "ITEM", "VISIBLE", false).Of(item);
}

Step Flow::ShowClip(const std::string& path) {
    Step step = Add("MUESTRA_" + ClipInCapitals(path), "MOVIE", "VISIBLE", true);
    step->MovieName = path;
    return step;
}

Step Flow::HideClip(const std::string& path) {
    Step step = Add("OCULTA_" + ClipInCapitals(path), "MOVIE", "VISIBLE", false);
    step->MovieName = path;
    return step;
}

Step Flow::FadeInClip(const std::string& path, int frames) {
    Step step = Add("ENCIENDE_" + ClipInCapitals(path), "MOVIE", "ALPHA_TWEEN").Over(frames);
    step->MovieName = path;
    step->AlphaFrom = 0;
    step->AlphaTo = 100;
    return step;
}

// For CURRENT the pose alone makes the name: "VeCelular2" gives "VE_CELULAR2", while an item LIBRO
// gives "LIBRO_GSTOP_VE_CELULAR2".
Step Flow::Stop(const std::string& item, const std::string& label) {
    std::string pose = InCapitals(label);
    Step step =
        Add(item == CURRENT ? pose : item + "_GSTOP_" + pose, "ITEM", "GOTOANDSTOP").Of(item);
    step->Label = label;
    return step;
}

Step Flow::Play(const std::string& item, const std::string& label) {
    Step step = Add(item + "_GPLAY_" + InCapitals(label), "ITEM", "GOTOANDPLAY").Of(item);
    step->Label = label;
    return step;
}

Step Flow::Look(const std::string& item, const std::string& graphLabel) {
    return Add(item + "_GRAPH_" + InCapitals(graphLabel), "ITEM", "CHANGE_GRAPH", graphLabel)
        .Of(item);
}

// The value handed to Add is the alpha that the tween starts from, equal to AlphaFrom, and not the
// one it ends at. FadeOut passes 100 in the same way.
Step Flow::FadeIn(const std::string& item, int frames) {
    Step step = Add("ENCIENDE_" + item, "ITEM", "ALPHA", 0).Of(item).Over(frames);
    step->AlphaMode = "TWEEN";
    step->AlphaFrom = 0;
    step->AlphaTo = 100;
    return step;
}

Step Flow::FadeOut(const std::string& item, int frames) {
    Step step = Add("APAGA_" + item, "ITEM", "ALPHA", 100).Of(item).Over(frames);
    step->AlphaMode = "TWEEN";
    step->AlphaFrom = 100;
    step->AlphaTo = 0;
    return step;
}

Step Flow::Place(const std::string& item, const std::string& guide) {
    Step step = Add("MUEVE_" + item + "_" + ClipInCapitals(guide), "MOVE", "ITEM").Of(item);
    step->MoveMode = "DIRECT";
    step->TargetMoviePath = guide;
    return step;
}

// Takes the task that Place makes and replaces only its mode, so it carries a "MUEVE_" name too,
// and a change to Place reaches both.
Step Flow::Glide(const std::string& item, const std::string& guide, int frames) {
    Step step = Place(item, guide).Over(frames);
    step->MoveMode = "TWEEN";
    return step;
}

Step Flow::Snap(const std::string& item) { return Add("SINCRO", "ITEM", "SINCRO").Of(item); }

// The flag is not part of the name: switching it on and off again for X in one flow makes
// "ADELANTE_X" and "ADELANTE_X_2".
Step Flow::Forward(const std::string& item, bool always) {
    return Add("ADELANTE_" + item, "ITEM", "ALWAYS_FORWARD", always).Of(item);
}

Step Flow::Backward(const std::string& item, bool always) {
    return Add("ATRAS_" + item, "ITEM", "ALWAYS_BACKWARD", always).Of(item);
}

Step Flow::Rename(const std::string& item) {
    // Has to be read before Add, which empties _name. Without As the text is looked up as
    // "CAMBIA_INFO" even where the task becomes "CAMBIA_INFO_2", so several renames in one flow
    // need names of their own to have different texts.
    std::string name = _name.empty() ? "CAMBIA_INFO" : _name;
    const TextRow& row = Texts->Take(Record->Item->ID, Name, name);
    Step step =
        Add(name, "ITEM", "CHANGE_INFO", row.Texts[0]).Of(item.empty() ? Record->Item->ID : item);
    Translate(step, row);
    return step;
}

Step Flow::Unname(const std::string& item) {
    Step step = Add("CAMBIA_INFO_" + item, "ITEM", "CHANGE_INFO", "").Of(item);
    step->AddMessage("");
    return step;
}

Step Flow::Mask(const std::string& clip, const std::string& maskClip) {
    Step step = Add("ACTIVA_MASK_" + ClipInCapitals(clip), "MASK", "START", clip);
    step->MovieName = maskClip;
    return step;
}

// Wants the clip that was masked, which is the first argument of Mask, and not the clip that
// served as the mask.
Step Flow::Unmask(const std::string& clip) {
    return Add("DESACTIVA_MASK_" + ClipInCapitals(clip), "MASK", "END", clip);
}

Step Flow::Menu(std::initializer_list<const char*> tasks) {
    Step step = Add("MENU1", "MENUINV");
    int number = 0;
    for (const char* task : tasks) {
        // The place in the list decides which text an option gets: in a menu with the ID "MENU1"
        // the first is looked up as "MENU1_1", the second as "MENU1_2". A task put in between
        // shifts the keys of all options after it.
        std::string name = step->ID + "_" + std::to_string(++number);
        const TextRow& row = Texts->Take(Record->Item->ID, Name, name);
        objMenuItem* option = step->AddMenuItem(row.Texts[0], task);
        for (size_t i = 1; i < row.Texts.size(); i++) option->AddMessage(row.Texts[i]);
    }
    return step;
}

// Stores just the names of the three tasks; the tasks themselves have to be added on their own.
Step Flow::Verbs(const std::string& look, const std::string& grab, const std::string& talk) {
    Step step = Add("MENU_SCENE", "MENUSCENE");
    step->LookTask = look;
    step->GrabTask = grab;
    step->TalkTask = talk;
    return step;
}

Step Flow::TakeInHand() { return Add("DELIVER", "START_DRAG"); }

Step Flow::Gain(const std::string& item) {
    return Add("GANA_" + item, "INVENTORY", "ITEM", "ADD").Of(item);
}

Step Flow::Lose(const std::string& item) {
    return Add("PIERDE_" + item, "INVENTORY", "ITEM", "DROP").Of(item);
}

Step Flow::ShowBar(bool shown) {
    return Add(shown ? "MUESTRA_INVENTARIO" : "OCULTA_INVENTARIO", "INVENTORY", "VISIBLE", shown);
}

Step Flow::Remember(const std::string& action) {
    return Add("ADD_" + action, "ACTION", "ADD", action);
}

Step Flow::Forget(const std::string& action) {
    return Add("DROP_" + action, "ACTION", "DROP", action);
}

Step Flow::WalkToTarget(const std::string& side) {
    return Add("CAMINAR", "WALK", "TARGET").Facing(side);
}

Step Flow::WalkTo(const std::string& guide, const std::string& side) {
    Step step = Add("CAMINAR_" + ClipInCapitals(guide), "WALK", "MOVIE").Facing(side);
    step->MovieName = guide;
    return step;
}

Step Flow::WalkToItem(const std::string& item, const std::string& side) {
    return Add("CAMINAR_" + item, "WALK", "ITEM").Of(item).Facing(side);
}

// The walker goes in through By and the other character as the target, while the guide lands in
// MovieName, as it does in WalkTo.
Step Flow::WalkUpTo(const std::string& characterClip, const std::string& otherClip,
                    const std::string& guide) {
    Step step = Add("CAMINA_A_" + ClipInCapitals(otherClip), "WALK", "CHARACTER").By(characterClip);
    step->TargetMovieCharacter = otherClip;
    step->MovieName = guide;
    return step;
}

Step Flow::Turn(const std::string& side, const std::string& item) {
    // Without an item the name leaves that part out: "ORIENTA_LEFT", against "ORIENTA_LIBRO_LEFT"
    // for an item LIBRO.
    std::string who = item.empty() ? "" : "_" + item;
    return Add("ORIENTA" + who + "_" + side, "ORIENTATION", "", side).Of(item);
}

Step Flow::Face(const std::string& expression, const std::string& character) {
    Step step = Add("EXPRESION_" + InCapitals(expression), "EXPRESION", "", expression);
    step->CharacterName = character;
    return step;
}

// Named like Face, so both with the same expression in one flow differ by a "_2". ReleaseFace is
// the counterpart, for the same character.
Step Flow::LockFace(const std::string& expression, const std::string& character) {
    Step step = Add("EXPRESION_" + InCapitals(expression), "EXPRESION", "LOCK", expression);
    step->CharacterName = character;
    return step;
}

Step Flow::ReleaseFace(const std::string& character) {
    Step step = Add("LIBERA_EXPRESION", "EXPRESION", "RELEASE");
    step->CharacterName = character;
    return step;
}

Step Flow::Relocate(const std::string& characterClip, const std::string& scene) {
    Step step = Add("REUBICA_" + ClipInCapitals(characterClip), "CHARACTER", "CHANGE_SCENE")
                    .By(characterClip);
    step->SceneName = scene;
    return step;
}

Step Flow::Control(const std::string& characterClip) {
    return Add("ACTIVA_" + ClipInCapitals(characterClip), "CHARACTER", "ACTIVATE", characterClip);
}

Step Flow::Say(const std::string& name, const std::string& speaker) {
    // The text is looked up under the name passed here. A name set by As changes only what the
    // task is called.
    const TextRow& row = Texts->Take(Record->Item->ID, Name, name);
    Step step = Add(name, "PANEL", "0", row.Texts[0]).Of(speaker);
    Translate(step, row);
    return step;
}

Step Flow::Talk(const std::string& block) {
    // The value stays the plain block even where FirstFree adds a number to the task's name, so
    // one flow can use a block twice.
    Step step = Add(block, "TALK", "", block);
    step->LockDialog = true;
    step->UseVoice = false;
    return step;
}

Step Flow::Sound(const std::string& sound) {
    Step step = Add("START_" + ToUpper(sound), "SOUND", "NOWAIT");
    step->Sound = sound;
    step->StopAllSounds = false;
    step->Loops = 1;
    return step;
}

Step Flow::Screen(const std::string& clip, const std::string& label) {
    Step step = Add("SCREEN_" + InCapitals(label), "SCREEN");
    step->MovieName = clip;
    step->Label = label;
    return step;
}

Step Flow::GoTo(const std::string& scene, const std::string& side, const std::string& guide) {
    Step step = Add("A_" + scene, "SCENE", "CHANGE", scene).Facing(side);
    step->MovieName = guide;
    step->Fade = false;
    return step;
}

Step Flow::ResumeMusic() { return Add("REACTIVA_SONIDO", "SCENE", "RESUME_MUSIC"); }

// Walking and the scene menu are blocked in either case; the flag decides about the inventory
// alone. ReleaseInput is the counterpart and sets no locks itself.
Step Flow::BlockInput(bool inventoryToo) {
    Step step = Add("MOUSE_DISABLED", "MOUSE_STATE", "DISABLED");
    step->Locks.WalkBlocked = true;
    step->Locks.MenuSceneBlocked = true;
    step->Locks.InventoryBlocked = inventoryToo;
    return step;
}

Step Flow::ReleaseInput() { return Add("MOUSE_ENABLED", "MOUSE_STATE", "ENABLED"); }

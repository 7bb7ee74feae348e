/*
 * Drives the whole game as a person would: it runs the program frame by frame on its own clock,
 * finds clips by name, presses the middle of what is drawn and reads the engine's state back for
 * the tests. Most steps start with Begin, which waits in Settle until the game takes input, then
 * press and settle again. Time passes in Tick alone. The first failure sets _ended, after which
 * the waiting loops stop. ReadLog and ShowError turn the game's own errors into failures.
 */
#include "tests/plays/Player.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

#include "engine/core/ClipData.h"
#include "engine/core/LocalStorage.h"
#include "engine/core/Log.h"
#include "engine/core/PauseRequest.h"
#include "engine/core/RootFrames.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/run/Loader.h"
#include "engine/storage/SavedGame.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/SkipIntro.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objMenuItem.h"
#include "engine/text/DialogWindow.h"
#include "engine/text/Menus.h"
#include "engine/text/Screens.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/world/Registry.h"
#include "engine/world/objScene.h"
#include "game/shell/Main.h"
#include "tests/FreshPath.h"
#include "tests/shell/Program.h"

using stage::Clip;
using stage::Point;
using stage::Rect;

namespace {

bool IsPartOf(const Clip* clip, const Clip* whole) {
    while (clip && clip != whole) clip = clip->Parent();
    // Null if the walk went past the top, otherwise the clip it looked for. A clip counts as part
    // of itself.
    return clip;
}

bool IsShown(const Clip* clip) { return clip && clip->Visible; }

constexpr Rect kStage = {0, 0, stage::kWidth, stage::kHeight};

// The overlap of both. If they do not meet, a size comes out negative: 0 to 10 against 20 to 30
// gives x 20 and width -10.
Rect Common(const Rect& one, const Rect& other) {
    double x = std::max(one.X, other.X);
    double y = std::max(one.Y, other.Y);
    return {x, y, std::min(one.Right(), other.Right()) - x,
            std::min(one.Bottom(), other.Bottom()) - y};
}

// The box around what is seen of a clip, without its shadow.
Rect SeenBox(const Clip& clip) {
    Rect box;
    // Returning here leaves out the children too, so nothing inside a hidden clip or a shadow
    // widens the box.
    if (!clip.Visible || clip.Alpha <= 0 || clip.Name == "mcSombra") return box;
    for (const stage::Drawing* drawn : {clip.Art(), clip.OwnDrawing().get()})
        if (drawn) box = box.Joined(drawn->Bounds(clip.ToStage(), false));
    if (clip.Text) {
        // Measures the letters, not the field, which may be much wider than its text.
        stage::TextSize letters = clip.TextSize();
        box = box.Joined(clip.ToStage().MapBox({0, 0, letters.Width, letters.Height}));
    }
    for (const Clip* child : clip.Children()) box = box.Joined(SeenBox(*child));
    return box;
}

// Where somebody presses who means this: the middle of what is drawn, or of the zone that stands
// for what the room's drawing shows there.
Point MiddleOf(const Clip& clip) {
    Rect seen = SeenBox(clip);
    // Cutting at the stage keeps the point reachable: a clip from -100 to 300 is pressed at 150
    // across, not at 100.
    return Common(seen.IsEmpty() ? clip.StageBounds() : seen, kStage).Centre();
}

std::string WhatRuns(const objFriend* flow) {
    if (!flow) return "";
    std::string text = "\n  " + flow->Item->ID + ", " + flow->Name + ":";
    // Waiting and finished tasks are left out, so a failure message shows where the flow is stuck.
    for (const objTask* task : flow->Tasks)
        if (task->State != kTaskWaiting && task->State != kTaskFinished)
            text += " " + task->ID + " (" + task->Kind + " " + task->SubKind + ")";
    return text;
}

// Searches the clip and everything below it, whether visible or not. HasWon checks the screen's
// visibility first.
bool Reads(const Clip& clip, const std::string& words) {
    if (clip.Text && clip.Text->Text.find(words) != std::string::npos) return true;
    return std::ranges::any_of(clip.Children(),
                               [&](const Clip* child) { return Reads(*child, words); });
}

// The place in the menu or the conversation that bears the text.
Clip* FindOption(const std::string& option) {
    const Clip* menu = engine->Root->Child("mcMenuInv");
    // An open inventory menu goes before the conversation, and the clips of the two are named
    // differently.
    bool inMenu = engine->Menus->MenuInvTask;
    const Clip* list = inMenu ? menu : engine->Dialog->DialogWindow;
    for (int number = 1; number <= 4; number++) {
        std::string name = (inMenu ? "mcOpcion" : "mcOption") + std::to_string(number);
        Clip* place = list->Child(name);
        if (!IsShown(place)) continue;
        // Part of the text is enough and the first match wins, so an option must be given with
        // words that no earlier one contains.
        if (place->Child("txtOpcion")->Text->Text.find(option) == std::string::npos) continue;
        // A conversation has a separate clip for the press, such as mcOption2Button, while a menu
        // place is pressed itself.
        return inMenu ? place : list->Child(name + "Button");
    }
    return nullptr;
}

}  // namespace

// A new folder for each player keeps saved games of different tests apart.
Player::Player() : _folder(FreshPath()), _sounds(ASSETS "/sounds"), _store(_folder) {
    StartProgram();
}

void Player::StartProgram() {
    // The old program must be gone before the next is built, so that two never exist at once.
    _program.reset();
    // The game's clock shows _now, which Tick moves. The speed of the machine does not matter.
    stage::Outside outside = {.Clock = [this] { return _now; }};
    _program = std::make_unique<Main>(GameClips(), _sounds, _store, outside);
    // A fixed seed makes the game's random choices repeat from run to run.
    _program->Stage.Random.seed(1);
    Document& game = _program->Game;
    game.LogEnabled = game.SaveLog = game.SkipPresentation = true;
    // What the rooms lack is listed by the content test; here it counts only if nothing loads.
    std::string fault;
    game.ShowError = [&fault](const std::string& message) { fault = message; };
    _program->Start("es");
    // True after ComeBack, whose save is then continued. A new player's store is empty and starts
    // a new game.
    engine->Loading->ContinueSavedGame = engine->Storage->nSavedGames > 0;
    // Gives up after 2000 frames. The logs are emptied on the way, so complaints made while
    // loading do not fail the play.
    for (int i = 0; i < 2000 && !engine->Loading->LoadingDone && !engine->GameOver; i++) {
        Tick();
        engine->Log->StartupLog = engine->Log->GameLog = "";
    }
    if (!engine->Loading->LoadingDone) Fail("the game does not load: " + fault);
    // Must replace the first handler before this function returns, because that one refers to the
    // local variable fault. From here on an error message fails the play.
    game.ShowError = [this](const std::string& message) { Fail(message); };
}

void Player::ComeBack() {
    // A pause closes open menus.
    if (_ended || engine->GameOver || engine->Menus->MenuInvTask || engine->Menus->MenuSceneTask)
        return;
    // Pauses the game as the back button does and gives it five frames before saving.
    HandleBackPressed();
    Wait(5);
    if (!SaveGame()) return Fail("the game cannot be saved");
    // The store and _now are kept, so the new program finds the save and its clock does not jump
    // back.
    StartProgram();
}

Player::~Player() {
    std::error_code ignored;
    // The form with an error code is used because a destructor must not throw.
    std::filesystem::remove_all(_folder, ignored);
}

// Time

void Player::Fail(const std::string& reason) {
    // One report for each play: what fails afterwards is mostly a result of the first fault.
    if (!_ended) ADD_FAILURE() << _step << ": " << reason;
    _ended = true;
}

void Player::ReadLog() {
    for (std::string* log : {&engine->Log->StartupLog, &engine->Log->GameLog}) {
        size_t error = log->find("ERROR!!!");
        if (error != std::string::npos) {
            // If the error is on the first line, rfind finds nothing, and adding 1 to that result
            // wraps round to 0, the start of the log.
            size_t start = log->rfind('\n', error) + 1;
            Fail(log->substr(start, log->find('\r', error) - start));
        }
        // Emptied every time, so an error is met once and belongs to the step that caused it.
        log->clear();
    }
}

void Player::Tick() {
    // Milliseconds for one frame, 40 at a rate of 25. The clock and the sounds move on before the
    // stage does, so code run by the frame sees the new time.
    double passed = 1000 / _program->Stage.FrameRate();
    _now += passed;
    _sounds.Advance(passed);
    _program->Stage.Tick();
    // The log and the current room are left alone until the game has loaded.
    if (!engine->Loading->LoadingDone) return;
    ReadLog();
    _film.Expose(engine->Stage->Root(), engine->curScene->Name, _step);
}

// The game waits for an answer in the middle of a flow.
bool Player::IsAsked() const {
    return engine->Menus->MenuInvTask || engine->Menus->MenuSceneTask ||
           IsShown(engine->Screens->curMovieScreen) ||
           (engine->DialogManager && engine->DialogManager->DialogWindowVisible);
}

bool Player::MayAct() const {
    // Screens drop from above, and leave that way.
    const Clip* screen = engine->Screens->curMovieScreen;
    if (IsShown(screen) && (screen->Y != 0 || screen->Rotation != 0)) return false;
    // A question counts as free even though its flow is still running, since that flow waits for
    // the player. Otherwise no flow may be running or about to start.
    return IsAsked() || (!engine->curFlowFriend && !engine->Flows->FriendToLunch);
}

void Player::Settle() {
    for (int frames = 0; !_ended && !engine->GameOver; frames++) {
        if (MayAct()) return;
        // Checked before the frame is played, so exactly Patience frames may pass.
        if (frames == Patience)
            return Fail("does not end in " + engine->curScene->Name +
                        WhatRuns(engine->curFlowFriend));
        constexpr Point kNowhere = {2, 2};
        // Presses on passes 4, 9, 14 and so on, to hurry texts along. PressAt plays a frame too,
        // so each pass costs one frame either way.
        if (Hurries && frames % 5 == 4)
            PressAt(kNowhere);
        else
            Tick();
    }
}

void Player::Begin(const std::string& step) {
    // Comes before _step is set, so a wait that does not end is reported under the step that
    // caused it.
    Settle();
    // Set for a second run of all plays, in which the player leaves the game every few steps.
    const char* often = std::getenv("VEXLINGS_COME_BACK");
    // With 3, the game is left and resumed at steps 3, 6, 9. The value divides, so it must be at
    // least 1.
    if (often && ++_steps % std::atoi(often) == 0) {
        ComeBack();
        Settle();
    }
    _step = step;
}

void Player::Wait(int frames) {
    while (frames-- > 0 && !_ended) Tick();
}

void Player::WaitFor(const std::string& action) {
    _step = "WaitFor " + action;
    // Does not settle first, because the action is expected in the middle of a flow. If it is
    // already known, this returns at once.
    for (int frames = 0; !_ended && !HasAction(action); frames++) {
        if (frames == Patience) Fail("it never comes" + WhatRuns(engine->curFlowFriend));
        Tick();
    }
}

// Presses

void Player::PressAt(Point at) {
    // Down and up fall in the same frame, and the Tick after them lets the game react.
    _program->Stage.PointerDown(at);
    _program->Stage.PointerUp(at);
    Tick();
}

void Player::PressPart(Clip* part, const std::string& name) {
    if (_ended) return;
    if (!part) return Fail(name + " has nothing to press");
    Point at = MiddleOf(*part);
    // Moves the pointer first to learn what lies on top there. A button covered by something else
    // then fails, as it would for a person.
    _program->Stage.PointerMove(at);
    _program->Stage.ServeEvents();
    const Clip* met = _program->Stage.UnderPointer();
    if (!IsPartOf(met, part)) {
        // Many clips have a child of this name, so the parent's name says more.
        if (met && met->Name == "mcGraph") met = met->Parent();
        return Fail("at " + std::to_string(int(at.X)) + " " + std::to_string(int(at.Y)) +
                    " the pointer meets " + (met ? met->Name : "nothing"));
    }
    PressAt(at);
    Settle();
}

objItem* Player::Find(const std::string& name) {
    if (_ended) return nullptr;
    // Looks in the current room, unlike FindItem, which the inventory steps use.
    objItem* item = engine->curScene->FindItem(name);
    if (!item) Fail(engine->curScene->Name + " has no " + name);
    return item;
}

void Player::Press(const std::string& name) {
    Begin("Press " + name);
    objItem* item = Find(name);
    if (!item) return;
    if (!item->mc) return Fail("its clip is missing");
    // Characters are pressed on their whole clip. Other items have a touch zone in some cases, and
    // their drawing is used where there is none.
    Clip* touch = item->IsCharacter ? item->mc : item->mc->Child("mcGraphTouch");
    PressPart(touch ? touch : item->mc->Child("mcGraph"), name);
}

void Player::WalkTo(double x, double y) {
    Begin("WalkTo " + std::to_string(int(x)) + " " + std::to_string(int(y)));
    if (_ended) return;
    PressAt({x, y});
    Settle();
}

void Player::Leave(const std::string& way) {
    // Press settles too, but the room's name is read before that, and a change of room must be
    // over by then.
    Settle();
    // Arrows of different rooms lie in the same places, and a double click counts once.
    Wait(12);
    // In CUARTO_JASON, for example, DERECHA gives FLECHA_DERECHA_CUARTO_JASON.
    Press("FLECHA_" + way + "_" + engine->curScene->Name);
}

void Player::PressVerb(const std::string& item, const std::string& verb) {
    Press(item);
    if (!_ended && !engine->Menus->MenuSceneTask) return Fail("no verbs appear");
    // The item's press must have opened the verbs. "Eye" then becomes the path
    // mcMenuScene.mcTouchEye.
    PressPart(engine->Root->Find("mcMenuScene.mcTouch" + verb), verb);
}

void Player::Look(const std::string& item) { PressVerb(item, "Eye"); }
void Player::Grab(const std::string& item) { PressVerb(item, "Hand"); }
void Player::Talk(const std::string& item) { PressVerb(item, "Mouth"); }

void Player::TakeInHand(const std::string& name) {
    Begin("TakeInHand " + name);
    const Inventario& inventory = *engine->Inventory;
    int box = inventory.FindBoxOfItem(FindItem(name));
    // Negative when the item is not carried.
    if (box < 0) return Fail("no box shows it");
    PressPart(inventory.Boxes[box].mc, name);
}

void Player::UseHeldOn(const std::string& name) {
    Begin("UseHeldOn " + name);
    if (_ended) return;
    if (!engine->Inventory->Dragging) return Fail("there is nothing in hand");
    const objItem* item = FindItem(name);
    if (!item) return Fail("it does not exist");
    if (!item->mc) return Fail("its clip is missing");
    int box = engine->Inventory->FindBoxOfItem(item);
    // A carried target is pressed in its box, others where they are drawn in the room. This is how
    // two things in the inventory are combined.
    const Clip* drawn = box >= 0 ? engine->Inventory->Boxes[box].mc : item->mc->Child("mcGraph");
    if (!drawn) return Fail("there is nothing to see");
    // Unlike PressPart, this does not check what the pointer meets.
    PressAt(MiddleOf(*drawn));
    Settle();
}

void Player::Use(const std::string& item, const std::string& on) {
    TakeInHand(item);
    UseHeldOn(on);
}

// For spots without a name of their own. The point is in stage coordinates.
void Player::UseAt(const std::string& item, double x, double y) {
    TakeInHand(item);
    PressAt({x, y});
    Settle();
}

void Player::Choose(const std::string& option) {
    Begin("Choose " + option);
    if (!_ended) PressPart(FindOption(option), option);
}

std::string Player::Screen() {
    Settle();
    const Clip* screen = engine->Screens->curMovieScreen;
    // The label of the task that showed the screen, or an empty text if none is up. Settle has let
    // it come to rest first.
    return IsShown(screen) && screen->Data->Task ? screen->Data->Task->Label : "";
}

void Player::CloseScreen() {
    Begin("CloseScreen");
    if (_ended) return;
    const Clip* screen = engine->Screens->curMovieScreen;
    if (!IsShown(screen)) return Fail("there is none");
    // The way back after a loss is tried before the plain closing button.
    for (const char* name : {"mcVolverJuegoGameOver", "mcCloseScreen"})
        if (Clip* button = screen->Child(name)) return PressPart(button, name);
    Fail(screen->Name + " has no button to close it");
}

void Player::Type(const std::string& digits) {
    Begin("Type " + digits);
    const Clip* keys = engine->Root->Child("mcIngresoCodigo");
    // "12" presses btnNum1 and btnNum2, and the accepting key follows after the loop.
    for (char digit : digits)
        PressPart(keys->Child(std::string("btnNum") + digit), std::string("key ") + digit);
    PressPart(keys->Child("btnAceptarTablero"), "key to accept");
}

void Player::SkipOpening() {
    // Begin is not used here: its Settle would play the opening instead of skipping it.
    _step = "SkipOpening";
    while (!engine->SkipIntro->SkipIntroVisible && !_ended) Tick();
    PressPart(engine->Root->Child("mcSkipIntroText"), "mcSkipIntroText");
}

void Player::SwitchTo(const std::string& vexling) {
    // On the map itself there is nothing to open. Elsewhere the map must be in the inventory.
    if (!IsIn("CUARTO_MAPA")) TakeInHand("MAPA");
    // Quorrin's place on the map has a name of its own. The others follow the rule, such as
    // QUENNA_MAPA.
    Press(vexling == "Quorrin" ? "MIRABO_MAPA" : ToUpper(vexling) + "_MAPA");
    if (!_ended && !Plays(vexling)) Fail(vexling + " is not in the player's hands");
}

// What can be seen and known

bool Player::IsIn(const std::string& scene) const { return engine->curScene->Name == scene; }

bool Player::Plays(const std::string& vexling) const {
    const Clip* controlled = engine->curScene->Personaje;
    return controlled && controlled->Name == "mc" + vexling;
}

bool Player::Carries(const std::string& name) const {
    const objItem* item = FindItem(name);
    // An unknown name gives false as well, so a misspelt one would pass an EXPECT_FALSE.
    return item && engine->Inventory->FindBoxOfItem(item) >= 0;
}

bool Player::Knows(const std::string& action) const { return HasAction(action); }

bool Player::Sees(const std::string& name) const {
    const objItem* item = engine->curScene->FindItem(name);
    // Looks at the item's own clip in the current room, not at whether something covers it.
    return item && item->mc && item->mc->Visible && item->mc->Alpha > 0;
}

std::string Player::CaptionOf(const std::string& name) const {
    const objItem* item = FindItem(name);
    return item ? item->Caption().value_or("") : "";
}

std::string Player::Read(const std::string& picture, const std::vector<std::string>& texts) const {
    const Clip* clip = engine->Root->Find(picture);
    // Frames count from 1 and the list from 0. A frame past the end of the list gives an empty
    // text.
    return clip && clip->Frame() <= int(texts.size()) ? texts[clip->Frame() - 1] : "";
}

bool Player::HasWon(const std::string& words) const {
    const Clip* screen = engine->Root->Child("mcGanaste");
    return IsShown(screen) && Reads(*screen, words);
}

// Puts the item straight into the inventory, so a test need not play the rooms where it is found.
void Player::Receive(const std::string& name) {
    Begin("Receive " + name);
    objItem* item = _ended ? nullptr : FindItem(name);
    if (item)
        engine->Inventory->AddItem(item);
    else
        Fail("it does not exist");
}

// Takes effect at once, without settling, and so can also be used while a flow runs.
void Player::Learn(const std::string& action) { AddAction(action); }
void Player::Unlearn(const std::string& action) { RemoveAction(action); }

void Player::LetHappen(const std::string& flow, const std::string& name) {
    Begin("LetHappen " + flow);
    objItem* item = _ended ? nullptr : FindItem(name);
    // The flow must belong to the named item. It is started directly, whether or not the game
    // would have reached it by now.
    objFriend* found = item ? item->FindFriend(flow) : nullptr;
    if (!found) return Fail("it does not exist");
    InitTasks(found);
    Settle();
}

/*
 * Sets up a whole engine for a test, with plain boxes as clips that carry the names, labels and
 * marks of real ones. The constructor wires the stage to the engine, builds the root clip and
 * starts the engine. A test then makes a scene and fills it with Thing and Person, which need a
 * current scene to put their clips into. Time moves only in Tick, and Run, Press and RunUntilIdle
 * finish the loading first if it is still going on. Errors that the game shows are gathered and
 * fail the test at the end.
 */
#include "tests/World.h"

#include <gtest/gtest.h>

#include "engine/core/Languages.h"
#include "engine/core/Log.h"
#include "engine/core/RootFrames.h"
#include "engine/run/ClipScripts.h"
#include "engine/run/Loader.h"
#include "engine/run/Pause.h"
#include "engine/tasks/Scheduler.h"
#include "tests/FreshPath.h"

using stage::Clip;
using stage::ClipClass;
using stage::Rect;

namespace {

std::shared_ptr<stage::Drawing> BoxDrawing(const Rect& box) {
    stage::Shape shape;
    shape.Outline = stage::RectPath(box);
    shape.Fill = stage::Paint::Solid({});
    auto drawing = std::make_shared<stage::Drawing>();
    drawing->Add(shape);
    return drawing;
}

void AddFrames(ClipClass& made, const std::string& label, int frames, const std::string& marker,
               const std::string& argument = "") {
    // The label takes the first new frame, so it is set before Frames grows, and the marker sits
    // on the last one. On a class with 1 frame, 4 more put the label on 2 and the marker on 5.
    made.Labels[label] = made.Frames + 1;
    made.Frames += frames;
    if (!marker.empty()) made.Markers.push_back({made.Frames, marker, argument});
}

}  // namespace

World::World()
    : Folder(FreshPath()), Sounds(ASSETS "/sounds"), Store(Folder), Stage(Classes, Sounds, Store) {
    // The functions called below get no engine passed to them, so this pointer has to be set
    // first. The destructor clears it before Playing goes away.
    engine = &Playing;
    Playing.Stage = &Stage;
    Playing.Game = &Game;
    // Time comes from Now, which Tick moves, so a test doesn't depend on how fast it runs.
    Stage.Outside.Clock = [this] { return Now; };
    Stage.Outside.OpenLink = [this](const std::string& address) { OpenedLinks.push_back(address); };
    Stage.Random.seed(1);
    Game.LogEnabled = Game.SaveLog = true;
    Game.ShowError = [this](const std::string& message) { Errors.push_back(message); };
    // Floors are found from the clips.
    Playing.Loading->UseTerrainMaps = false;
    InitLanguages();
    ServeClips(Stage);
    BuildRoot();
    Stage.SetFrameRate(kLoadingFrameRate);
    // Looks up a clip that BuildRoot has made, so it can't come earlier.
    SetLoadingBar(Root("mcStageLoader"));
    InitEngine();
}

World::~World() {
    for (const std::string& error : Errors) ADD_FAILURE() << error;
    engine = nullptr;
    // With an error code, remove_all reports a failure instead of throwing out of the destructor.
    std::error_code ignored;
    std::filesystem::remove_all(Folder, ignored);
}

// Clips

ClipClass& World::DrawnClass(const std::string& name, const Rect& box) {
    // The running number gives each call a class of its own, such as mcFondo_1 and then mcFondo_2,
    // so frames that Animate adds to one clip don't turn up in others of the same name.
    ClipClass& made = Classes.Make(name + "_" + std::to_string(++_classes));
    stage::Layer layer;
    layer.Cels.push_back({1, BoxDrawing(box)});
    made.Layers.push_back(layer);
    return made;
}

Clip* World::AddDrawn(Clip* parent, const std::string& name, const Rect& box) {
    // The box is drawn from the origin and the clip is moved to its place: {100, 440, 600, 100}
    // becomes a drawing of 600 by 100 in a clip at 100, 440.
    Clip* clip = Stage.Make(DrawnClass(name, {0, 0, box.Width, box.Height}).Name, name);
    clip->X = box.X;
    clip->Y = box.Y;
    parent->Add(clip);
    return clip;
}

Clip* World::AddHidden(Clip* parent, const std::string& name, const Rect& box) {
    Clip* clip = AddDrawn(parent, name, box);
    clip->Visible = false;
    return clip;
}

Clip* World::AddText(Clip* parent, const std::string& name, double width) {
    Clip* clip = Stage.MakeText(name, {.Width = width});
    parent->Add(clip);
    return clip;
}

Clip* World::Mark(Clip* parent, const std::string& name, const Rect& box) {
    return AddHidden(parent, name, box);
}

void World::Animate(Clip* clip, const std::string& label, int frames, const std::string& marker) {
    // Relies on Make handing back the class that already has this name. The frames go to the
    // class, not to this one clip.
    AddFrames(Classes.Make(clip->Class()->Name), label, frames, marker);
}

void World::BuildRoot() {
    ClipClass& main = Classes.Make("Main");
    main.Frames = 13;
    main.Labels = {{"BeginGame2", 5}, {"BeginGame", 7}, {"Ganaste", 13}};
    Clip* root = Stage.Make("Main", "Main");
    Stage.Root().Add(root);
    root->GotoAndStop("BeginGame");
    // The Build methods below add their clips to Playing.Root, so it is set before they are
    // called.
    Playing.Root = root;

    AddDrawn(AddDrawn(root, "mcStageLoader", {}), "mcBar", {0, 0, 450, 10});
    BuildInventory();
    AddHidden(root, "mcFondo", {0, 0, 800, 600});
    AddHidden(root, "mcScreen", {100, 100, 600, 400});
    for (const char* timer : {"mcTimer", "mcTimer2"})
        AddText(AddHidden(root, timer, {700, 0, 60, 20}), "txtTimer", 60);
    AddText(AddHidden(root, "mcXFiles", {}), "txtTexto1", 400);
    AddHidden(root, "mcSkipIntroText", {700, 500, 90, 30});
    BuildMenus();
    BuildDialogWindow();
    for (const char* bubble : {"mcPopUp", "mcPopUp2"})
        AddText(AddHidden(root, bubble, {}), "txtPopUp", 220);
    AddDrawn(root, "mcSetupGame", {760, 0, 40, 40})
        ->Listen(stage::EventKind::Down, "button", OnSetupGameClick);
    AddHidden(AddHidden(root, "mcExit", {200, 100, 400, 400}), "mcSaving", {100, 100, 100, 30});
}

void World::BuildInventory() {
    AddDrawn(Playing.Root, "mcFondoInventario", {0, 540, 800, 60});
    for (int i = 0; i < 26; i++) {
        // Two rows of 13, with integer division picking the row: i = 14 gives x = 10 + 1 * 60 = 70
        // and y = 540 + 1 * 30 = 570, for the box named mcBox15.
        Rect place{10 + i % 13 * 60.0, 540 + i / 13 * 30.0, 50, 28};
        Clip* box = AddDrawn(Playing.Root, "mcBox" + std::to_string(i + 1), place);
        for (const char* part : {"mcShowBox", "mcDragBox", "mcFondo", "mcBorde"})
            AddDrawn(box, part, {0, 0, 50, 28});
        AddText(box, "txtCounter", 20);
    }
    AddHidden(Playing.Root, "mcGlobalDrag", {0, 0, 6, 6});
    Clip* refusal = AddHidden(Playing.Root, "mcMsgInvBorde", {0, 0, 50, 28});
    AddDrawn(refusal, "mcBox", {0, 0, 50, 28});
    Animate(refusal, "No", 5, "stop");
    AddDrawn(Playing.Root, "mcInvPrev", {0, 520, 20, 20});
    AddDrawn(Playing.Root, "mcInvNext", {780, 520, 20, 20});
}

void World::BuildMenus() {
    Clip* items = AddHidden(Playing.Root, "mcMenuInv", {});
    AddDrawn(items, "mcFondo", {0, 0, 100, 80});
    AddDrawn(items, "mcTarget", {0, 0, 4, 4});
    for (int i = 0; i < 4; i++) {
        Clip* option = AddDrawn(items, "mcOpcion" + std::to_string(i + 1), {0, i * 20.0, 0, 0});
        AddDrawn(option, "mcFondo", {0, 0, 100, 20});
        AddText(option, "txtOpcion", 100);
        Animate(option, "Over", 1, "");
    }
    Clip* verbs = AddHidden(Playing.Root, "mcMenuScene", {});
    AddDrawn(verbs, "mcTarget", {0, 0, 4, 4});
    double x = 0;
    for (std::string verb : {"Eye", "Hand", "Mouth"}) {
        AddDrawn(verbs, "mc" + verb, {x, 0, 30, 30});
        AddDrawn(verbs, "mcTouch" + verb, {x, 0, 30, 30});
        x += 30;
    }
}

void World::BuildDialogWindow() {
    Clip* window = AddDrawn(Playing.Root, "mcDialogWindow", {100, 440, 600, 100});
    for (int i = 1; i <= 3; i++) {
        std::string name = "mcOption" + std::to_string(i);
        Rect place{0, (i - 1) * 30.0, 600, 30};
        Clip* option = AddDrawn(window, name, place);
        for (const char* label : {"Normal", "Over", "Used"}) Animate(option, label, 1, "");
        AddText(option, "txtOpcion", 580);
        // The button is a sibling of the option, not its child, and covers the same 600 by 30.
        AddDrawn(window, name + "Button", place);
    }
    AddHidden(window, "btnQuitDialogSpanish", {560, -20, 40, 20});
    AddHidden(window, "btnQuitDialogEnglish", {560, -20, 40, 20});
}

// The world

objScene* World::Scene(const std::string& name) {
    Clip* room = AddDrawn(Playing.Root, SceneMovieName(name), {});
    // Rooms lie below everything else on the root.
    Playing.Root->Move(room, 0);
    AddDrawn(room, "mcWalkRange", {0, 300, 800, 240});
    objScene* scene = AddScene(name, room, "");
    // The first scene made becomes the one the game starts in, unless a name was set before.
    if (Playing.Loading->StartSceneName.empty()) Playing.Loading->StartSceneName = name;
    Game.RoomScripts[RoomScriptName(name)] = [] {};
    std::string suffix = ToCamelCase(name);
    AddItem({}, "SCENE_START", 'S');
    AddItem({}, "DELAY_" + name, 'D');
    AddItem({}, "Inventory" + suffix, 'I');
    AddItem({}, "Mouse" + suffix, 'M');
    AddItem("mcWalkRange", "Terreno" + suffix, 'T');
    return scene;
}

objFriend* World::RoomFlow(const std::string& name) {
    // Takes the first item of type 'D', which Scene makes for each room as "DELAY_" and its name.
    // Without one the result is null.
    for (objItem* item : Playing.curScene->Items)
        if (item->Tipo == 'D') return item->AddFriend(name);
    return nullptr;
}

objItem* World::Thing(const std::string& clip, double x, double y, const std::string& name) {
    // Two frames: as it lies in the room, and as it is carried.
    ClipClass& made = Classes.Make(clip + "_" + std::to_string(++_classes));
    made.Frames = 2;
    made.Labels = {{"Escenary", 1}, {"Inventory", 2}};
    auto part = [&](const char* part, const Rect& box) {
        // made stays in use while further classes are made, and its layers keep pointers to them,
        // so this needs a library that doesn't move its classes.
        ClipClass& child = DrawnClass(part, box);
        made.Layers.push_back({.Name = part, .Child = &child});
        return &child;
    };
    part("mcFondo", {-20, -20, 40, 40});
    ClipClass* graph = part("mcGraph", {-20, -20, 40, 40});
    graph->Labels["Normal"] = 1;
    graph->Markers.push_back({1, "rest", ""});
    part("mcBase", {-20, 10, 40, 10});
    part("mcFront", {-20, 10, 40, 2});
    part("mcDrag", {-20, -20, 40, 40});
    part("mcTarget", {-2, 30, 4, 4});

    Clip* thing = Stage.Make(made.Name, clip);
    thing->X = x;
    thing->Y = y;
    Playing.curScene->Movie->Add(thing);
    // The first two letters are dropped, so "mcBall" gives "Ball". With a clip name shorter than
    // two letters, substr throws.
    return AddItem(thing, name.empty() ? clip.substr(2) : name, 'W', clip.substr(2));
}

objItem* World::Person(const std::string& clip, double x, double y, bool controlled) {
    std::string className = clip + "_Person";
    // Unlike things, all copies of a person share one class, so the same clip can stand in several
    // scenes without its frames being added again.
    if (!Classes.Find(className)) {
        ClipClass& made = Classes.Make(className);
        made.Markers.push_back({1, "rest", ""});
        // If the class starts with 1 frame, the poses are 2, 3 and 4, and Walk_Front is 5 to 8
        // with its walk marker on 8.
        for (const char* pose : {"Stand_Front", "Stand_Lateral", "Stand_Back"})
            AddFrames(made, pose, 1, "");
        for (std::string way : {"Front", "Lateral", "Back"})
            AddFrames(made, "Walk_" + way, 4, "walk", way);
        auto part = [&](const char* part, const Rect& box) {
            ClipClass& child = DrawnClass(part, box);
            made.Layers.push_back({.Name = part, .Child = &child});
            return &child;
        };
        // The origin lies at the feet: the body reaches from -80 down to 0.
        for (const char* body : {"mcGraph", "mcBlock", "mcDrag"}) part(body, {-15, -80, 30, 80});
        part("mcBase", {-10, -5, 20, 6});
        part("mcFront", {-10, 0, 20, 2});
        part("mcTarget", {-2, 10, 4, 4});
        ClipClass* head = part("mcCabeza", {-10, -80, 20, 20});
        head->Markers.push_back({1, "rest", ""});
        for (const char* face : {"Normal", "Alegre", "Asustado"}) AddFrames(*head, face, 1, "");
    }
    Clip* figure = Stage.Make(className, clip);
    figure->X = x;
    figure->Y = y;
    Playing.curScene->Movie->Add(figure);
    objItem* item =
        AddItem(figure, clip.substr(2) + "_" + Playing.curScene->Name, 'W', clip.substr(2));
    // The first copy is the one that is there at the start.
    objMovieCharacter* who = item->MovieCharacter;
    if (who->StartScene.empty()) who->StartScene = Playing.curScene->Name;
    // One controlled copy is enough; later copies made with false don't take it back.
    who->StartCharacter |= controlled;
    return item;
}

// Time and the player

void World::Tick() {
    // At 25 frames a second a tick is 40 milliseconds. Now moves first, so that whatever the stage
    // runs in this tick reads the new time.
    double passed = 1000 / Stage.FrameRate();
    Now += passed;
    Sounds.Advance(passed);
    Stage.Tick();
}

void World::Start() {
    // The limit turns a world that doesn't get loaded into a failed test instead of an endless
    // one.
    for (int i = 0; i < 1000 && !Playing.Loading->LoadingDone && !Playing.GameOver; i++) Tick();
    EXPECT_TRUE(Playing.Loading->LoadingDone)
        << "The world does not load; stage " << Playing.Loading->LoadStage;
}

void World::Run(int frames) {
    // Ticks spent on loading don't count toward frames.
    if (!Playing.Loading->LoadingDone) Start();
    for (int i = 0; i < frames; i++) Tick();
}

void World::Press(double x, double y) {
    if (!Playing.Loading->LoadingDone) Start();
    // Down and up both come before the next tick, so no frame passes while the button is held.
    Stage.PointerDown({x, y});
    Stage.PointerUp({x, y});
    Tick();
}

void World::Press(const objItem* item) {
    if (!Playing.Loading->LoadingDone) Start();
    // Loading comes first, so that the bounds are those of the finished world. The item needs a
    // child mcGraph, which Thing and Person give it.
    stage::Point middle = item->mc->Child("mcGraph")->StageBounds().Centre();
    Press(middle.X, middle.Y);
}

bool World::RunUntilIdle(int frames) {
    if (!Playing.Loading->LoadingDone) Start();
    while (frames-- > 0 && (Playing.curFlowFriend || Playing.Flows->FriendToLunch)) Tick();
    // Asked again because the loop also ends when the frames are used up. With 0 frames nothing
    // runs, and the result tells how things stand now.
    return !Playing.curFlowFriend && !Playing.Flows->FriendToLunch;
}

bool World::HasLogged(const std::string& text) const {
    const EngineLog& log = *Playing.Log;
    return (log.StartupLog + log.GameLog).find(text) != std::string::npos;
}

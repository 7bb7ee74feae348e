#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/items/objItem.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/world/Registry.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

// A small game without a window, its clips made in code. It is declared line by line, then loads
// and plays as the real one does:
//
//     World w;
//     w.Scene("CUARTO_A");
//     objItem* box = w.Thing("mcCaja", 100, 400);
//     box->AddFriend("MOUSE")->AddTask("ABRE", "ACTION", "ADD", "ABIERTA", "START");
//     w.Press(box);
//     w.Run(2);
//     EXPECT_TRUE(HasAction("ABIERTA"));
//
// Fatal messages that a test does not take from Errors make it fail.
struct World {
    World();
    ~World();

    // A room of 800 x 600 whose floor begins at y = 300. What follows goes into it. The first one
    // is where the game starts, unless a character does otherwise.
    objScene* Scene(const std::string& name);
    // A box of 40 x 40 around its place, in the room last named. "mcCaja" becomes the item "CAJA"
    // unless another name is given.
    objItem* Thing(const std::string& clip, double x, double y, const std::string& name = "");
    // A figure, 30 wide and 80 high, that stands at its place. The player controls it when told so.
    objItem* Person(const std::string& clip, double x, double y, bool controlled = false);
    // A named flow of the room, that tasks and watchers start by its name.
    objFriend* RoomFlow(const std::string& name);

    // Adds frames to the end of a clip's class, under a label. The last one carries the marker.
    void Animate(stage::Clip* clip, const std::string& label, int frames,
                 const std::string& marker = "finish");
    // An invisible child of the clip, such as "mcGuia".
    stage::Clip* Mark(stage::Clip* parent, const std::string& name, const stage::Rect& box);

    // Loads up to the first frame of play. Run and Press do so by themselves.
    void Start();
    void Run(int frames = 1);
    // One frame of the stage, also while loading.
    void Tick();
    // Pointer down and up at a place, or in the middle of a thing, and the frame that serves them.
    void Press(double x, double y);
    void Press(const objItem* item);
    // Until no main flow runs or waits. False when that takes more frames than given.
    bool RunUntilIdle(int frames = 1000);

    stage::Clip* Root(const std::string& path) { return Playing.Root->Find(path); }
    bool HasLogged(const std::string& text) const;

    // Milliseconds; every frame adds its share.
    double Now = 0;
    std::vector<std::string> Errors;
    std::vector<std::string> OpenedLinks;

    std::filesystem::path Folder;
    stage::Library Classes;
    stage::SoundPlayer Sounds;
    stage::TextStore Store;
    Document Game;
    Engine Playing;
    stage::Stage Stage;

private:
    stage::ClipClass& DrawnClass(const std::string& name, const stage::Rect& box);
    stage::Clip* AddDrawn(stage::Clip* parent, const std::string& name, const stage::Rect& box);
    stage::Clip* AddText(stage::Clip* parent, const std::string& name, double width);
    stage::Clip* AddHidden(stage::Clip* parent, const std::string& name, const stage::Rect& box);
    void BuildRoot();
    void BuildDialogWindow();
    void BuildMenus();
    void BuildInventory();

    int _classes = 0;
};

/*
 * Checks how single things and people in a room behave: captions, walkability, looks, the flows
 * hung on them, clicks, costumes, stored base cells and depth. A test that needs a room builds a
 * `World` first, then a scene, then the things in it, and adds flows before the load links them.
 * Where a flow must be seen to run, its one task adds an action, and `HasAction` tells afterwards
 * whether it did. Tables whose rows change locks, actions or the outcome of the load build a new
 * `World` for each row, so that no row inherits the state of the one before.
 */
#include <gtest/gtest.h>

#include "engine/core/Input.h"
#include "engine/items/Inventario.h"
#include "engine/run/Loader.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/kinds/Event.h"
#include "tests/World.h"

namespace {

// A flow that leaves its mark.
objFriend* AddMarkFlow(objItem* owner, const std::string& partner, const std::string& mark) {
    // The single task hangs on START and adds `mark` as an action, so `HasAction(mark)` is the
    // proof that the flow ran. Give each flow in a test its own mark, or a check can't tell which
    // of them left it.
    objFriend* flow = owner->AddFriend(partner);
    flow->AddTask("MARCA", "ACTION", "ADD", mark, "START");
    return flow;
}

}  // namespace

// Language 1 is the thing's own Spanish caption, and the messages serve the languages from 2 on,
// in the order in which they were added. With six messages, language 2 gives the first, "en", and
// language 7 the sixth, "ru". Language 8 has no message and falls back to "Caja", just as a thing
// without messages does. With neither caption nor message there is no value at all, not an empty
// text.
TEST(Item, CaptionFollowsTheLanguage) {
    World w;
    w.Scene("CUARTO_A");
    objItem* spoken = w.Thing("mcCaja", 100, 400);
    for (const char* text : {"en", "pt", "fr", "de", "it", "ru"}) spoken->AddMessage(text);
    objItem* spanish = w.Thing("mcMesa", 200, 400);
    objItem* silent = AddItem({}, "MUDO", 'W');
    objItem* onlyTranslated = AddItem({}, "NUEVO", 'W');
    onlyTranslated->AddMessage("en");

    struct Case {
        objItem* Item;
        int Language;
        std::optional<std::string> Expected;
    };
    for (const Case& c : std::vector<Case>{{spoken, 1, "Caja"},
                                           {spoken, 2, "en"},
                                           {spoken, 7, "ru"},
                                           {spoken, 8, "Caja"},
                                           {spanish, 2, "Mesa"},
                                           {silent, 2, std::nullopt},
                                           {onlyTranslated, 1, std::nullopt},
                                           {onlyTranslated, 2, "en"}}) {
        engine->LanguageNumber = c.Language;
        EXPECT_EQ(c.Item->Caption(), c.Expected) << c.Item->ID << " in " << c.Language;
    }
    w.Errors.clear();
}

// The two walkable arrows carry the word in different places: the first in the clip's name with
// the plain ID ABAJO, the second in the ID FLECHA_SALIDA with a clip named mcSalida. Keep both, as
// together they cover both ways of naming an arrow.
TEST(Item, OnlyExitArrowsWithoutAnInventoryFrameAreAlwaysWalkable) {
    World w;
    w.Scene("CUARTO_A");
    EXPECT_FALSE(w.Thing("mcCaja", 100, 400)->AlwaysWalkable);
    // Things of the fixture can be carried: they have a second frame.
    EXPECT_FALSE(w.Thing("mcFlechaArriba", 200, 400)->AlwaysWalkable);
    // `Mark` is used instead of `Thing` because the clips of `Thing` have the second frame, which
    // makes even an arrow count as something to carry.
    stage::Clip* arrow = w.Mark(w.Playing.curScene->Movie, "mcFlechaAbajo", {300, 400, 40, 40});
    EXPECT_TRUE(AddItem(arrow, "ABAJO", 'W')->AlwaysWalkable);
    stage::Clip* exit = w.Mark(w.Playing.curScene->Movie, "mcSalida", {400, 400, 40, 40});
    EXPECT_TRUE(AddItem(exit, "FLECHA_SALIDA", 'W')->AlwaysWalkable);
}

TEST(Item, OnlyDevelopersSeeAuxiliaryThings) {
    for (bool isLocal : {false, true}) {
        World w;
        // This has to be set before the thing is made, since the transparency is read straight
        // after `Thing` with no frame run in between.
        w.Game.IsLocal = isLocal;
        w.Scene("CUARTO_A");
        EXPECT_EQ(w.Thing("mcAuxSuelo", 100, 400)->mc->Child("mcGraph")->Alpha, isLocal ? 0.2 : 0);
    }
}

// A change of transparency alone doesn't trigger a restore. Once position or scale differ from the
// start, everything goes back together, so the 0.5 left over from the first half also returns to
// 1.
TEST(Item, RestoresTheLookOfTheStart) {
    World w;
    w.Scene("CUARTO_A");
    objItem* box = w.Thing("mcCaja", 100, 400);
    w.Start();
    box->mc->Alpha = 0.5;
    box->RestoreStartState();
    EXPECT_EQ(box->mc->Alpha, 0.5) << "the clip is where it was: nothing to restore";

    box->mc->X = 300;
    box->mc->ScaleY = 2;
    box->RestoreStartState();
    EXPECT_EQ(box->mc->X, 100);
    EXPECT_EQ(box->mc->ScaleY, 1);
    EXPECT_EQ(box->mc->Alpha, 1);
}

// A flow is known from both sides: its owner finds it by partner name, and the partner lists it in
// `BackFriends` along with the owner as target. Names match whatever their case, so "llave" and
// "LLAVE" both reach the key. Both flows stay in the key's list in the order they were added,
// while `FindFriend` returns the first.
TEST(Item, FlowsAreLinkedToTheItemsTheyAreNamedAfter) {
    World w;
    objScene* room = w.Scene("CUARTO_A");
    objItem* key = w.Thing("mcLlave", 100, 400);
    objItem* door = w.Thing("mcPuerta", 300, 400);
    objFriend* click = AddMarkFlow(door, "MOUSE", "MIRA");
    objFriend* press = AddMarkFlow(key, "INVENTORY", "PALPA");
    objFriend* use = AddMarkFlow(door, "llave", "ABRE");
    objFriend* again = AddMarkFlow(door, "LLAVE", "CIERRA");
    AddMarkFlow(door, "ANY", "GOLPEA");
    AddMarkFlow(door, "CUALQUIERA", "NADA");
    w.Start();

    EXPECT_EQ(door->MouseFriend, click);
    EXPECT_EQ(key->InventoryFriend, press);
    EXPECT_EQ(door->FindFriend("LLAVE"), use);
    EXPECT_TRUE(door->HasAnyFriend);
    EXPECT_FALSE(key->HasAnyFriend);
    // This has to be an ASSERT: the lines below index the list and would read past its end if it
    // were shorter.
    ASSERT_EQ(key->BackFriends.size(), 2u);
    EXPECT_EQ(key->BackFriends[0].Friend, use);
    EXPECT_EQ(key->BackFriends[0].TargetItem, door);
    EXPECT_EQ(key->BackFriends[1].Friend, again);
    // The click flow is linked like the others, with the room's mouse item as its partner.
    EXPECT_EQ(room->MouseItem->BackFriends.size(), 1u);
    EXPECT_TRUE(door->BackFriends.empty());
}

TEST(Item, AFlowThatCannotWorkStopsTheLoad) {
    struct Case {
        const char* Name;
        // A plain function pointer, so the lambdas in the table can't capture anything and get the
        // world and the item as arguments.
        void (*Build)(World& w, objItem* item);
    };
    for (const Case& c : {Case{"a decision as parent",
                               [](World&, objItem*item) {
                                   objFriend* flow = AddMarkFlow(item, "MOUSE", "MIRA");
                                   flow->AddTask("DECIDE_ALGO", "DECIDE", "", "", "MARCA");
                                   // TARDE names DECIDE_ALGO as its parent, and that task is a
                                   // decision, which can't be followed this way. The two tasks
                                   // before it are in order, so this line alone makes the flow
                                   // fail.
                                   flow->AddTask("TARDE", "DUMMY", "", "", "DECIDE_ALGO");
                               }},
                          Case{"a click flow before there is a mouse", [](World&w, objItem*item) {
                                   // A flow with the partner MOUSE is linked to the room's mouse
                                   // item, so without one there is nothing to link it to.
                                   w.Playing.curScene->MouseItem = nullptr;
                                   AddMarkFlow(item, "MOUSE", "MIRA");
                               }}}) {
        World w;
        w.Scene("CUARTO_A");
        c.Build(w, w.Thing("mcCaja", 100, 400));
        // The load is ticked by hand because it must not finish. The loop ends as soon as the game
        // is over, and the limit of 1000 ticks keeps a load that hangs from blocking the test run.
        for (int i = 0; i < 1000 && !engine->GameOver; i++) w.Tick();
        EXPECT_FALSE(engine->Loading->LoadingDone) << c.Name;
        EXPECT_FALSE(w.Errors.empty()) << c.Name;
        w.Errors.clear();
    }
}

// Each row puts one obstacle in the way of the same click on the box and says whether its flow may
// still run.
TEST(Item, ClicksAreGuarded) {
    struct Case {
        const char* Name;
        void (*SetUp)(objItem* item);
        bool Runs;
    };
    const Case cases[] = {
        {"nothing in the way", [](objItem*) {}, true},
        {"the room's things blocked",
         [](objItem*) { engine->Input->Locks.MenuSceneBlocked = true; }, false},
        {"blocked, but for two",
         [](objItem*) {
             engine->Input->Locks.MenuSceneBlocked = true;
             engine->Input->Locks.EnabledMenuItems = "MESA;CAJA";
         },
         true},
        {"blocked, but for another",
         [](objItem*) {
             engine->Input->Locks.MenuSceneBlocked = true;
             // Entries of the list are compared whole: CAJA is the beginning of CAJA_FUERTE, yet
             // the box stays blocked.
             engine->Input->Locks.EnabledMenuItems = "CAJA_FUERTE";
         },
         false},
        {"disabled wins",
         [](objItem*) {
             engine->Input->Locks.MenuSceneBlocked = true;
             engine->Input->Locks.EnabledMenuItems = "MESA;CAJA";
             // The box is in both lists here, and being disabled outweighs being enabled.
             engine->Input->Locks.DisabledMenuItems = "CAJA";
         },
         false},
        {"the thing itself blocked", [](objItem* item) { item->MouseBlocked = true; }, false},
        {"its events removed", [](objItem* item) { item->RemoveMouseEvents(); }, false},
        {"removed and added again",
         [](objItem* item) {
             item->RemoveMouseEvents();
             item->AddMouseEvents();
         },
         true},
        {"a flow queued in this very frame",
         [](objItem* item) {
             // Puts the box's own flow in the queue by hand, with a long delay so that it doesn't
             // start by itself and leave the very mark that the row expects to be absent.
             engine->Flows->FriendToLunch = item->MouseFriend;
             engine->Flows->TotalFramesDelay = 1000;
             engine->Watchers->LastCheckEventDelayFrame = engine->NewVersion;
         },
         false},
    };
    for (const Case& c : cases) {
        World w;
        w.Scene("CUARTO_A");
        w.Person("mcAna", 400, 500, true);
        objItem* box = w.Thing("mcCaja", 100, 400);
        AddMarkFlow(box, "MOUSE", "ABIERTA");
        w.Start();
        // Has to come after `Start`: the last row reads `MouseFriend`, which is filled in when the
        // flows are linked.
        c.SetUp(box);
        w.Press(box);
        EXPECT_EQ(HasAction("ABIERTA"), c.Runs) << c.Name;
    }
}

// Ways out of different rooms lie in the same place, and the way there may take its time.
TEST(Item, ADoubleClickLeavesOneRoom) {
    World w;
    w.Scene("CUARTO_A");
    w.Person("mcAna", 100, 450, true);
    objFriend* leave = w.Thing("mcSalida", 700, 400)->AddFriend("MOUSE");
    // The walk is a dummy task that ends after 20 frames, and the change of room follows it. The
    // 26 frames run below therefore cover the walk and leave 6 for the change, which is made
    // without a fade.
    leave->AddTask("CAMINA", "DUMMY", "", "", "START")->EndWaitFrames = 20;
    leave->AddTask("SALE", "SCENE", "CHANGE", "CUARTO_B", "CAMINA")->Fade = false;
    w.Scene("CUARTO_B");
    w.Person("mcAna", 100, 450);
    AddMarkFlow(w.Thing("mcPortal", 700, 400), "MOUSE", "SIGUE");

    w.Press(700, 400);
    w.Run(26);
    ASSERT_EQ(w.Playing.curScene->Name, "CUARTO_B");
    // The second half of the double click: five pixels off the first, and now over the portal of
    // the new room. It must be swallowed.
    w.Press(705, 405);
    w.Run(6);
    EXPECT_FALSE(HasAction("SIGUE"));
    // This press is just as close to the one before it and has to work, so nearness alone must not
    // be what blocks a click.
    w.Press(700, 400);
    w.Run(6);
    EXPECT_TRUE(HasAction("SIGUE"));
}

TEST(Item, EventsRemovedWhileBuildingStayRemoved) {
    World w;
    w.Scene("CUARTO_A");
    objItem* box = w.Thing("mcCaja", 100, 400);
    AddMarkFlow(box, "MOUSE", "ABIERTA");
    // Unlike the rows of the click table, this happens before the load, so linking the click flow
    // must not bring the events back.
    box->RemoveMouseEvents();
    w.Press(box);
    EXPECT_FALSE(HasAction("ABIERTA"));
}

// Parts of a rule joined by a semicolon must all hold: with DONTHAVE fulfilled, FLIP@POSITIVE
// still hides the part at scale -1. FLIP looks at the sign of the character's horizontal scale and
// never holds for a thing. Key words count in capitals only, so "donthave@GUANTES" doesn't negate
// and shows the part when GUANTES is there.
TEST(Item, CostumesFollowTheActions) {
    struct Case {
        const char* Rule;
        const char* Action;
        double Scale;
        // On a character, and on a thing.
        bool Character;
        bool Thing;
    };
    for (const Case& c :
         {Case{"GUANTES", "GUANTES", 1, true, true}, Case{"guantes", "", 1, false, false},
          Case{"HAVE@GUANTES", "GUANTES", 1, true, true},
          Case{"DONTHAVE@GUANTES", "GUANTES", 1, false, false},
          Case{"donthave@GUANTES", "GUANTES", 1, true, true},
          Case{"DONTHAVE@GUANTES;FLIP@POSITIVE", "", 1, true, false},
          Case{"DONTHAVE@GUANTES;FLIP@POSITIVE", "", -1, false, false},
          Case{"FLIP@NEGATIVE", "", -1, true, false}}) {
        World w;
        w.Scene("CUARTO_A");
        objItem* ana = w.Person("mcAna", 400, 500, true);
        objItem* box = w.Thing("mcCaja", 100, 400);
        ana->MovieCharacter->AddDisfraz("mcCabeza", c.Rule);
        box->AddDisfraz("mcGraph", c.Rule);
        w.Start();
        ana->mc->ScaleX = box->mc->ScaleX = c.Scale;
        // Adding an action is what makes the costumes be worked out again, so rows that name none
        // add an unrelated one. The scale must be set before it, as no frame runs between here and
        // the checks.
        AddAction(*c.Action ? c.Action : "OTRA");
        EXPECT_EQ(ana->mc->Child("mcCabeza")->Visible, c.Character) << c.Rule << c.Scale;
        EXPECT_EQ(box->mc->Child("mcGraph")->Visible, c.Thing) << c.Rule << c.Scale;
    }
}

TEST(Item, ACarriedThingWearsItsCostumeInTheBox) {
    World w;
    w.Scene("CUARTO_A");
    objItem* box = w.Thing("mcCaja", 100, 400);
    box->AddDisfraz("mcGraph", "LLENA");
    w.Start();
    engine->Inventory->AddItem(box);
    // The order matters: the first pass adds the action and the second takes it away, so both
    // directions are seen. The clip in the box and the one being dragged must follow at once.
    for (bool full : {true, false}) {
        full ? AddAction("LLENA") : RemoveAction("LLENA");
        EXPECT_EQ(box->InventoryMovie->Child("mcGraph")->Visible, full);
        EXPECT_EQ(box->InventoryDragMovie->Child("mcGraph")->Visible, full);
    }
}

TEST(Item, BaseCellsAsText) {
    objItem item(nullptr, "CAJA", 'W');
    // Without this flag `ZipBaseCache` gives an empty text whatever cells the item holds, as the
    // last check shows.
    item.BaseCached = true;
    for (const char* text :
         {"9;58;18|10;53;28", "5;10;2|6;12;1", "7;3;1", "7;3;2|7;9;4", "0;0;1"}) {
        item.UnzipBaseCache(text);
        EXPECT_EQ(item.ZipBaseCache(), text);
    }
    item.UnzipBaseCache("");
    EXPECT_EQ(item.ZipBaseCache(), "0;0;1") << "an empty text changes nothing";
    // The third number is raised to at least 1, so 5;10;0 comes back as 5;10;1.
    item.UnzipBaseCache("5;10;0");
    EXPECT_EQ(item.ZipBaseCache(), "5;10;1");

    // What a damaged saved game may hold.
    item.UnzipBaseCache("-1;2;3|1;2;99999999999|1.5;2;3|a;b;c|1;2|;;|4;5;2|1;2;3;4");
    // Bad entries are dropped one by one without spoiling their neighbours: a negative number, one
    // too large for 32 bits, a fraction, letters, too few fields, empty fields and too many
    // fields. The one sound entry survives although it stands between bad ones.
    EXPECT_EQ(item.ZipBaseCache(), "4;5;2");

    item.BaseCached = false;
    EXPECT_EQ(item.ZipBaseCache(), "");
}

TEST(Item, TellsWhoStandsInFront) {
    World w;
    w.Scene("CUARTO_A");
    objItem* ana = w.Person("mcAna", 400, 450, true);
    // A wall that runs down to the right, from 300, 400 to 500, 500.
    auto makeWall = [&](const char* name, std::vector<stage::Rect> blocks) {
        stage::Clip* wall = w.Mark(w.Playing.curScene->Movie, name, {});
        w.Mark(wall, "mcGraph", {300, 300, 200, 200});
        stage::Clip* front = w.Stage.MakeEmpty("mcFront");
        // A wall without blocks gets no mcFront clip at all, which is the case that `none` stands
        // for.
        if (!blocks.empty()) wall->Add(front);
        int number = 0;
        for (const stage::Rect& block : blocks)
            w.Mark(front, "mcFront" + std::to_string(++number), block);
        objItem* item = AddItem(wall, ToUpper(name), 'W');
        item->UpdateGraphRect();
        return item;
    };
    objItem* none = makeWall("mcNada", {});
    objItem* one = makeWall("mcUno", {{300, 400, 200, 10}});
    objItem* slope = makeWall("mcMuro", {{300, 395, 5, 5}, {495, 495, 5, 5}});
    // Both blocks lie at x 300, so a line through them has no slope to calculate with. The answer
    // expected is simply no.
    objItem* upright = makeWall("mcPoste", {{300, 395, 5, 5}, {300, 495, 5, 5}});

    // For the slope, the line at x 400 passes through y 450: 440 is behind it and 470 in front.
    // The strict question refuses 470 and accepts 510, which is below the wall's lowest point at
    // 500. With a single block its upper edge decides, and y 400 itself already counts as in
    // front.
    struct Case {
        objItem* Item;
        double X;
        double Y;
        bool Strict;
        bool Expected;
    };
    for (const Case& c : std::vector<Case>{{none, 400, 590, false, false},
                                           {one, 400, 399, false, false},
                                           {one, 400, 400, false, true},
                                           {slope, 400, 440, false, false},
                                           {slope, 400, 470, false, true},
                                           {slope, 400, 470, true, false},
                                           {slope, 400, 510, true, true},
                                           {slope, 310, 400, true, true},
                                           {upright, 400, 490, false, false}}) {
        ana->mc->X = c.X;
        ana->mc->Y = c.Y;
        const stage::Clip* block = ana->mc->Child("mcBlock");
        // The bounds are taken in the coordinates of the room and only after the move, or they
        // would belong to the previous row.
        EXPECT_EQ(c.Item->IsInFront(block, block->Bounds(ana->mc->Parent()), c.Strict), c.Expected)
            << c.Item->ID << " " << c.X << ", " << c.Y;
    }
}

// A name in the list must exist as a clip and begin with mcProximity. The clip mcEspejo does exist
// and is refused for its name alone. A bad name ends the game with an error, but the good one
// before it is still accepted.
TEST(Item, MirrorsMustBearTheirName) {
    struct Case {
        const char* Names;
        size_t Accepted;
        const char* Error;
    };
    for (const Case& c : {Case{"mcProximity1;mcProximity2", 2, ""},
                          Case{"mcProximity1;mcProximity3", 1, "no existe"},
                          Case{"mcEspejo", 0, "deben empezar"}}) {
        World w;
        w.Scene("CUARTO_A");
        objItem* box = w.Thing("mcCaja", 100, 400);
        for (const char* name : {"mcProximity1", "mcProximity2", "mcEspejo"})
            w.Mark(engine->curScene->Movie, name, {0, 0, 10, 10});
        box->SetProximityMovies(c.Names);
        EXPECT_EQ(box->ProximityMovies.size(), c.Accepted) << c.Names;
        EXPECT_EQ(engine->GameOver, *c.Error != 0) << c.Names;
        EXPECT_TRUE(w.HasLogged(c.Error)) << c.Names;
        w.Errors.clear();
    }
}

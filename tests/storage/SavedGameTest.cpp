/*
 * Checks saving and loading by playing the same small world twice: on from a save without a break,
 * and again from the stored text. Both must look the same frame by frame and end in the same save.
 * Island builds that world, the entries of kMoments bring it into different situations, and PlayOn
 * then acts as the player. Further tests spoil a save or the game itself and look at how it is
 * refused. SaveGame and LoadGame take no world as an argument, so a world that only supplies a
 * text is closed in a block of its own before the next is built.
 */
#include "engine/storage/SavedGame.h"

#include <gtest/gtest.h>

#include "engine/core/LocalStorage.h"
#include "engine/core/PauseRequest.h"
#include "engine/core/SavedSlot.h"
#include "engine/core/Sounds.h"
#include "engine/items/Inventario.h"
#include "engine/run/Loader.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/kinds/Event.h"
#include "engine/text/Bubble.h"
#include "engine/text/Screens.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/text/objVoice.h"
#include "tests/World.h"
#include "tests/storage/Compare.h"

namespace {

// Begins with the SaveFilePrefix that Island sets; the two have to agree, or the tests read
// another file than the game writes.
constexpr char kSlot[] = "vexlings_slot1.txt";

// Two rooms in which a little of everything can be going on.
struct Island : World {
    // With a stored text the world begins like a game that is continued: the text lies in the slot
    // before the first frame runs. Apart from that, both kinds are built alike and in the same
    // order, so that a save of one fits the other.
    explicit Island(const std::string& stored = "") {
        Game.SaveFilePrefix = "vexlings";
        if (!stored.empty()) Store.Write(kSlot, stored);
        Playing.Loading->ContinueSavedGame = !stored.empty();
        BuildScreens();
        Scene("CUARTO_CUEVA");
        Mark(Playing.curScene->Movie, "mcSombra", {300, 300, 200, 200});
        Scene("CUARTO_PLAYA");
        Playing.Loading->StartSceneName = "CUARTO_PLAYA";
        Hero = Person("mcHeroe", 100, 450, true);
        Guard = Person("mcGuardia", 600, 400);
        Chest = Thing("mcCofre", 450, 480);
        Crab = Thing("mcCangrejo", 300, 350);
        Mark(Playing.curScene->Movie, "mcHueco", {200, 300, 200, 200});
        Animate(Mark(Playing.curScene->Movie, "mcOlas", {0, 500, 800, 40}), "Sube", 50);
        Animate(Crab->mc->Child("mcGraph"), "Baila", 20);
        BuildFlows();
        BuildTalk();
    }

    void BuildScreens() {
        stage::Clip* keypad = Mark(Playing.Root, "mcIngresoCodigo", {200, 100, 300, 300});
        keypad->Add(Stage.MakeText("txtCodigo", {}));
        // Wipes the code whenever it is called. A load that ran this after putting the text back
        // would lose the 47 of the keypad moment.
        keypad->Data->Init = [keypad](const std::string&) {
            keypad->Child("txtCodigo")->Text->Text = "";
        };
        Animate(Mark(Playing.Root, "mcPerdiste", {0, 0, 800, 600}), "Cangrejo", 1, "");
    }

    // A click on the chest goes there, takes it and speaks about it.
    void BuildFlows() {
        // The last argument of AddTask names the task to wait for, so these five run one after the
        // other.
        objFriend* take = Chest->AddFriend("MOUSE");
        take->AddTask("VA", "WALK", "TARGET", "", "START");
        // The percent sign, the hashes and the carriage return all have a meaning in the saved
        // text and must be escaped there.
        take->AddTask("MIRA", "PANEL", 20, "¡Un cofre! 100% de #oro#\r\npuro.", "VA");
        take->AddTask("COGE", "INVENTORY", "TARGET", "ADD", "MIRA");
        take->AddTask("SABE", "VAR", "SET", "COFRE", "COGE")->Value = "50%";
        take->AddTask("LISTO", "ACTION", "ADD", "TIENE_COFRE", "SABE");

        objFriend* dance = RoomFlow("BAILE");
        objTask* moves = dance->AddTask("BAILA", "ITEM", "GOTOANDPLAY", "", "START");
        moves->ItemName = "CANGREJO";
        moves->Label = "Baila";
        // Makes the fade wait until the 20 frames of the dance are over.
        moves->WaitMode = "WAIT";
        objTask* fades = dance->AddTask("PALIDECE", "ITEM", "ALPHA_TWEEN", "", "BAILA");
        fades->ItemName = "CANGREJO";
        fades->Frames = 30;
        fades->AlphaFrom = 100;
        fades->AlphaTo = 25;

        objFriend* caught = RoomFlow("CAIDO");
        objTask* lose = caught->AddTask("PIERDE", "SCREEN", "", "", "START");
        lose->MovieName = "mcPerdiste";
        lose->Label = "Cangrejo";
        caught->AddTask("OTRA_VEZ", "ACTION", "ADD", "PERDIO", "PIERDE");

        objTask* clock = RoomFlow("RELOJ")->AddTask("CUENTA", "EVENT", "TIMER", "", "START");
        clock->EnableAction = "EMPIEZA";
        clock->TimerSeconds = 4;
        clock->mcTimer = Root("mcTimer");
        clock->FriendToLunch = "CAIDO";

        objTask* code = RoomFlow("CLAVE")->AddTask("TECLEA", "SCREEN", "", "", "START");
        code->MovieName = "mcIngresoCodigo";

        objFriend* hide = RoomFlow("ESCONDITE");
        objTask* mask = hide->AddTask("TAPA", "MASK", "START", "mcHeroe", "START");
        // The hole reaches from 200 to 400 across. The hero sets out at 100 and walks to the crab
        // at 300, so he comes from outside the mask into it.
        mask->MovieName = "mcHueco";
        hide->AddTask("VA", "WALK", "ITEM", "", "TAPA")->ItemName = "CANGREJO";

        // The waves come in and stay, while the flow has long been over.
        objTask* tide = RoomFlow("MAREA")->AddTask("SUBE", "MOVIE", "GOTOANDPLAY", "", "START");
        tide->MovieName = "mcOlas";
        tide->Label = "Sube";

        objTask* later = RoomFlow("LUEGO")->AddTask("ESPERA", "DELAY", "", 2, "START");
        later->ItemName = "DELAY_CUARTO_PLAYA";
        // BAILE starts only when the delay is over. A save made before that has to keep a flow
        // that has not begun.
        later->FriendToLunch = "BAILE";

        RoomFlow("RUMOR")->AddTask("TEXTO", "XFILESTEXT", "", "Dicen que…", "START");

        BuildChanges();

        objTask* leave =
            RoomFlow("SALIDA")->AddTask("ENTRA", "SCENE", "CHANGE", "CUARTO_CUEVA", "START");
        leave->CarryCharacter = false;
    }

    // Fills one flow with changes that outlast it, so that the save has to carry them all. A row's
    // name is put together from its kind, subkind and item, and the next row waits for that name:
    // the first is ITEMCHANGE_INFOCANGREJO, and CHANGE_GRAPH follows it.
    void BuildChanges() {
        struct Change {
            const char* Kind;
            const char* SubKind;
            Value To;
            const char* Item = "";
        };
        objFriend* flow = RoomFlow("CAMBIOS");
        std::string previous = "START";
        for (const Change& its : std::initializer_list<Change>{
                 {"ITEM", "CHANGE_INFO", "El cangrejo de siempre", "CANGREJO"},
                 {"ITEM", "CHANGE_GRAPH", "Baila", "CANGREJO"},
                 {"INVENTORY", "ITEM", "ADD", "CANGREJO"},
                 {"INVENTORY", "ITEM", "ADD", "COFRE"},
                 {"INVENTORY", "ITEM", "DROP", "COFRE"},
                 {"ITEM", "CHANGE_OWNER", "mcGuardia", "CANGREJO"},
                 {"ITEM", "MOUSE_DISABLED", "", "GUARDIA_CUARTO_PLAYA"},
                 {"ITEM", "ALWAYS_FORWARD", true, "GUARDIA_CUARTO_PLAYA"},
                 {"EXPRESION", "LOCK", "Asustado"},
                 {"ORIENTATION", "", "BACK"},
                 {"FREEZE", "START", ""},
                 {"MOUSE_STATE", "WALK", "DISABLED"},
             }) {
            std::string name = its.Kind + std::string(its.SubKind) + its.Item;
            objTask* task = flow->AddTask(name, its.Kind, its.SubKind, its.To, previous);
            task->ItemName = its.Item;
            previous = name;
        }
    }

    void BuildTalk() {
        Guard->AddFriend("MOUSE")->AddTask("CONVERSA", "TALK", "", "MENU", "START");
        objBlockAdmin& talk = *Playing.DialogManager;
        objBlock* menu = talk.AddBlock("MENU", "", "", "O");
        // The first option leads to the block NOMBRE, the second ends the talk. PlayOn relies on
        // this order when it presses the second to get out.
        menu->AddOption("¿Quién eres?", "NOMBRE", true);
        menu->AddOption("Adiós.", "").FinishDialog = true;
        objBlock* answer = talk.AddBlock("NOMBRE", Guard->ID, "MENU");
        answer->Message = "El guardia, ¿quién si no?";
        answer->VoiceLine = "Pierde";
        // With lips that move along.
        stage::Clip* mouth = Mark(Playing.curScene->Movie, "mcBoca", {600, 340, 9, 9});
        mouth->Visible = true;
        Animate(mouth, "Habla", 7, "");
        objVoice* voice = Guard->AddVoice();
        voice->SetMovies("", "mcCuartoPlaya.mcBoca", "", "", "");
        // The name has to be the VoiceLine of the answer above, as it ties these times to the
        // spoken line.
        voice->AddDialog("Pierde", {200, 300, 900, 1000});
    }

    // The flows of the room hang on the second item in its list, not on a thing that can be
    // clicked. A free flow runs beside the main one and is kept in FreeFlows instead of
    // curFlowFriend.
    void StartFlow(const std::string& name, bool free = false) {
        InitTasks(Chest->Scene->Items[1]->FindFriend(name), "", nullptr, free);
    }

    // As the player would: over the menu.
    void Pause() {
        // The same call opens the menu here and closes it in Resume, so the two must take turns.
        HandleBackPressed();
        Run(5);
    }
    void Resume() {
        HandleBackPressed();
        Run(1);
    }
    // Saves from the menu and lets the game go on. This costs five frames in the menu and one
    // after it, which a second world has to match if it is to stay in step.
    std::string Save() {
        Pause();
        EXPECT_TRUE(SaveGame());
        std::string stored = Store.Read(kSlot);
        Resume();
        return stored;
    }

    objItem* Hero;
    objItem* Guard;
    objItem* Chest;
    objItem* Crab;
};

// A situation to save in. Reach gets a world that has just been started and plays it up to that
// point. Where it also checks something, it makes sure that the case does not quietly save an idle
// room.
struct Moment {
    const char* Name;
    std::function<void(Island&)> Reach;
};

const Moment kMoments[] = {
    {"idle", [](Island& w) { w.Run(5); }},
    {"mid-walk",
     [](Island& w) {
         // The way from 100 to 450 is long enough for the hero to be still walking after 20
         // frames.
         w.Press(w.Chest);
         w.Run(20);
         EXPECT_TRUE(w.Hero->MovieCharacter->swWalking);
     }},
    {"a text over the hero",
     [](Island& w) {
         w.Press(w.Chest);
         while (!w.Playing.Bubbles->PopUp.PanelTask) w.Run(1);
         w.Run(3);
     }},
    {"a thing carried and selected",
     [](Island& w) {
         w.Press(w.Chest);
         EXPECT_TRUE(w.RunUntilIdle());
         // The chest is the first thing taken, so it lies in the first place of the inventory.
         w.Press(35, 554);
         EXPECT_EQ(w.Playing.Inventory->ItemDragged, w.Chest);
     }},
    {"a countdown",
     [](Island& w) {
         // RELOJ needs no StartFlow: adding its EnableAction sets the clock going.
         AddAction("EMPIEZA");
         w.Run(40);
         EXPECT_TRUE(w.Playing.Watchers->TimerRunning);
     }},
    {"a free flow beside the main flow",
     [](Island& w) {
         w.StartFlow("BAILE", true);
         w.Press(w.Chest);
         w.Run(8);
         EXPECT_TRUE(w.Playing.curFlowFriend && !w.Playing.FreeFlows.empty());
     }},
    {"a thing that fades",
     [](Island& w) {
         w.StartFlow("BAILE");
         // After 20 frames of dancing, about 15 of the 30 frames of the fade are over. The crab is
         // then near 62, halfway from 100 to 25, which is about 0.62 on the clip.
         w.Run(35);
         EXPECT_LT(w.Crab->mc->Alpha, 1);
     }},
    {"the lose screen",
     [](Island& w) {
         w.StartFlow("CAIDO");
         w.Run(5);
     }},
    {"two digits on the keypad",
     [](Island& w) {
         w.StartFlow("CLAVE");
         w.Root("mcIngresoCodigo.txtCodigo")->Text->Text = "47";
         w.Run(2);
     }},
    {"a conversation with options",
     [](Island& w) {
         w.Press(w.Guard);
         w.Run(3);
         EXPECT_TRUE(w.Root("mcDialogWindow")->Visible);
     }},
    {"a line of a conversation",
     [](Island& w) {
         w.Press(w.Guard);
         w.Run(3);
         stage::Clip* first = w.Root("mcDialogWindow.mcOption1Button");
         // Asks who the guard is; his answer then stands in a bubble, whose source is the
         // conversation.
         w.Press(first->StageBounds().Centre().X, first->StageBounds().Centre().Y);
         w.Run(10);
         EXPECT_EQ(w.Playing.Bubbles->PopUp.LastSource, "TALK");
     }},
    {"an animation that has outlived its flow",
     [](Island& w) {
         w.StartFlow("MAREA");
         w.Run(20);
         // The waves take 50 frames, so they are still moving when the flow that set them off is
         // gone. The save has to find them without it.
         EXPECT_FALSE(w.Playing.curFlowFriend);
     }},
    {"a flow that starts later",
     [](Island& w) {
         w.StartFlow("LUEGO");
         w.Run(10);
         EXPECT_TRUE(w.Playing.Flows->FriendToLunch);
     }},
    {"a text that is being typed",
     [](Island& w) {
         w.StartFlow("RUMOR");
         w.Run(6);
         EXPECT_FALSE(w.Root("mcXFiles.txtTexto1")->Text->Text.empty());
     }},
    {"a masked walk",
     [](Island& w) {
         w.StartFlow("ESCONDITE");
         w.Run(20);
         EXPECT_TRUE(w.Hero->mc->Mask);
     }},
    {"a caption",
     [](Island& w) {
         w.Stage.PointerMove(w.Chest->mc->StagePoint());
         w.Run(2);
         EXPECT_TRUE(w.Root("mcPopUp")->Visible);
     }},
    {"many things changed",
     [](Island& w) {
         w.StartFlow("CAMBIOS");
         EXPECT_TRUE(w.RunUntilIdle());
     }},
    {"another room",
     [](Island& w) {
         w.StartFlow("SALIDA");
         w.Run(3);
         EXPECT_EQ(w.Playing.curScene->Name, "CUARTO_CUEVA");
     }},
};

// The player closes what is open, points at everything and presses it. Answers what there was to
// see, frame by frame.
std::vector<std::string> PlayOn(Island& w) {
    std::vector<std::string> frames;
    // Keeps one picture for each frame, so an index in the list is the number of frames since
    // PlayOn began.
    auto watch = [&](int count) {
        for (int i = 0; i < count; i++) {
            w.Tick();
            frames.push_back(Look(*w.Playing.Root));
        }
    };
    auto press = [&](stage::Point at) {
        w.Stage.PointerMove(at);
        // Gives what the pointer brings up, such as a caption, time to be seen before the press.
        watch(2);
        w.Stage.PointerDown(at);
        w.Stage.PointerUp(at);
        watch(100);
    };
    // The first world may still point at the chest, while a loaded one has seen no pointer yet.
    // From here on both point at the same place.
    w.Stage.PointerMove({5, 5});
    watch(60);
    // The 60 frames before this show an open conversation or screen as it was restored. Only then
    // is it closed, to make way for the presses below.
    if (w.Playing.DialogTask) w.Playing.DialogManager->QuitDialog();
    if (w.Playing.Screens->ScreenTask) w.Playing.Screens->ScreenTask->Finish();
    watch(100);
    for (const objItem* item : {w.Crab, w.Chest, w.Guard, w.Hero}) {
        // Asked for anew at each turn, since earlier presses may have moved the item.
        press(item->mc->StagePoint({0, -10}));
        // Says goodbye, so that the talk is over before the next item is pressed.
        if (w.Playing.DialogTask)
            press(w.Root("mcDialogWindow.mcOption2Button")->StagePoint({9, 9}));
    }
    // At 35 and 95 this presses the inventory row at 554, at 400 the room at 330.
    for (double x : {35.0, 95.0, 400.0}) press({x, x < 100 ? 554.0 : 330.0});
    return frames;
}

}  // namespace

TEST(SavedGame, GoesOnFromAnyMoment) {
    for (const Moment& moment : kMoments) {
        SCOPED_TRACE(moment.Name);
        std::string stored;
        std::string end;
        std::vector<std::string> seen;
        {
            Island w;
            w.Start();
            moment.Reach(w);
            stored = w.Save();
            seen = PlayOn(w);
            end = w.Save();
        }
        Island w(stored);
        while (w.Playing.GameState != Engine::StatePaused && !w.Playing.GameOver) w.Tick();
        // A refused save ends the loop above as well, but with the game over.
        ASSERT_FALSE(w.Playing.GameOver);
        // This world has loaded faster than the sound that tells whether sounds are heard.
        w.Playing.Sound->AudioDetected = true;
        // Nothing has been played since loading, so the new text must equal the old one. Whatever
        // the load has dropped or altered shows here, even if it cannot be seen on the stage.
        EXPECT_TRUE(SaveGame());
        EXPECT_EQ(Differences(stored, w.Store.Read(kSlot)), "");
        // Matches the one frame that Resume ran in the first world after its save. Without it all
        // pictures would be compared one frame apart.
        w.Tick();
        std::vector<std::string> seenAgain = PlayOn(w);
        for (size_t frame = 0; frame < seen.size(); frame++)
            ASSERT_EQ(Differences(seen[frame], seenAgain[frame]), "") << "Frame " << frame;
        // Finds what went another way during PlayOn without being seen.
        EXPECT_EQ(Differences(end, w.Save()), "");
    }
}

TEST(SavedGame, RefusesWhatIsDamagedOrForeign) {
    std::string foreign;
    {
        Island w;
        // One item more makes this another game: its save is whole, but does not fit a plain
        // Island.
        w.Thing("mcBotella", 200, 500);
        w.Start();
        foreign = w.Save();
    }
    Island w;
    w.Start();
    std::string good = w.Save();
    std::vector<std::string> refused = {"", "x", foreign, good + "x", good.substr(1)};
    for (size_t i = 0; i < 50; i++) {
        // Spreads 50 places evenly over the text: with 1000 characters they are 0, 20, 40 and so
        // on up to 980, so the place is always inside it.
        size_t place = i * good.size() / 50;
        refused.push_back(good.substr(0, place));
        refused.push_back(good);
        // Flips the lowest bit, which always gives another character, as A becomes @. The length
        // stays the same, so the damage must be noticed by the content alone.
        refused.back()[place] ^= 1;
    }
    w.Pause();
    ASSERT_TRUE(SaveGame());
    // No frame runs between this save and the last one, so a difference can only come from a load
    // that was refused too late.
    std::string before = w.Store.Read(kSlot);
    for (const std::string& text : refused) {
        w.Store.Write(kSlot, text);
        EXPECT_FALSE(LoadGame()) << text.size();
    }
    EXPECT_TRUE(SaveGame());
    EXPECT_EQ(Differences(before, w.Store.Read(kSlot)), "") << "The running game was touched";
}

// These saves are written without complaint and are not damaged as texts; it is their content that
// no game can go on from. The load has to find that out.
TEST(SavedGame, RefusesWhatPlayCannotGoOnFrom) {
    struct Case {
        const char* Name;
        std::function<void(Island&)> Spoil;
    };
    for (const Case& c : std::vector<Case>{
             {"no room", [](Island& w) { w.Playing.curScene = nullptr; }},
             {"no flow in a list of flows",
              [](Island& w) { w.Playing.FreeFlows.push_back(nullptr); }},
             {"nothing that plays",
              [](Island& w) { w.Playing.Pause->PlayingMovies.push_back({}); }},
         }) {
        SCOPED_TRACE(c.Name);
        std::string spoiled;
        {
            Island w;
            w.Start();
            w.Pause();
            // Comes after the pause and right before the save, so that no frame is played in the
            // spoiled state.
            c.Spoil(w);
            EXPECT_TRUE(SaveGame());
            spoiled = w.Store.Read(kSlot);
        }
        Island w(spoiled);
        while (w.Playing.GameState != Engine::StatePlaying && !w.Playing.GameOver) w.Tick();
        EXPECT_TRUE(w.Game.SaveIncompatible);
        // A refusal logs errors, which are expected here and must not count against the test.
        w.Errors.clear();
    }
}

TEST(SavedGame, StillFitsWhatWasOnlyDrawnAnew) {
    std::string stored;
    {
        Island w;
        w.Start();
        stored = w.Save();
    }
    Island w(stored);
    // One drawing more in a room, and a screen with more pictures.
    w.Chest->mc->Add(w.Stage.MakeEmpty(""));
    // Both additions come before the first Tick, so the load meets a world that already looks
    // different.
    w.Animate(w.Root("mcPerdiste"), "Pulpo", 3);
    while (w.Playing.GameState != Engine::StatePlaying && !w.Playing.GameOver) w.Tick();
    ASSERT_FALSE(w.Playing.GameOver);

    w.Pause();
    // For a room its own frames do count: three more under a new label are enough for a refusal,
    // though the lose screen above could gain as many.
    w.Animate(w.Playing.curScene->Movie, "Noche", 3);
    EXPECT_FALSE(LoadGame()) << "the frames of a room are others now";
}

TEST(SavedGame, OneThatCannotGoOnIsKeptAside) {
    Island w("an old text");
    while (!w.Playing.GameOver) w.Tick();
    EXPECT_TRUE(w.Game.SaveIncompatible);
    EXPECT_EQ(w.Playing.Root->Frame(), w.Playing.Root->LabelFrame("BeginGame2"));
    // The text is moved, not deleted: the slot is free for a new game, and the old words are still
    // there under another name.
    EXPECT_EQ(w.Store.Read(kSlot), "");
    EXPECT_EQ(w.Store.Read("vexlings_slot1_refused.txt"), "an old text");
    w.Errors.clear();
}

TEST(SavedGame, AFailedSaveLeavesTheOldOne) {
    Island w;
    w.Start();
    std::string old = w.Save();
    w.Run(10);
    w.Pause();
    // Stands where the new text is written first.
    std::filesystem::create_directories(w.Folder / ("." + std::string(kSlot)) / "x");
    // The folder in the way holds another one, so it can neither be written as a file nor be
    // removed like an empty folder.
    EXPECT_FALSE(SaveGame());
    EXPECT_EQ(w.Store.Read(kSlot), old);
    w.Resume();
    w.Run(1);
    // A failed save must not leave the game stuck in its menu.
    EXPECT_EQ(w.Playing.GameState, Engine::StatePlaying);
}

TEST(SavedGame, IsFoundWithItsRelease) {
    Island w;
    InitSavePath();
    EXPECT_EQ(w.Playing.Storage->nSavedGames, 0);
    EXPECT_EQ(w.Playing.Storage->SavedVersion, -1);
    EXPECT_FALSE(w.Playing.Storage->LocalStorageEnabled);

    // Has to be set before the save, which carries the number; InitSavePath reads it back from
    // there.
    w.Game.Release = 21;
    w.Start();
    w.Save();
    InitSavePath();
    EXPECT_EQ(w.Playing.Storage->nSavedGames, 1);
    EXPECT_EQ(w.Playing.Storage->SavedVersion, 21);
    EXPECT_TRUE(w.Playing.Storage->LocalStorageEnabled);

    // Without storage the end of the game has nothing to delete.
    w.Playing.Storage->LocalStorageEnabled = false;
    GlobalSaveFinishGame();
    EXPECT_NE(w.Store.Read(kSlot), "");
    w.Playing.Storage->LocalStorageEnabled = true;
    GlobalSaveFinishGame();
    EXPECT_EQ(w.Store.Read(kSlot), "");
}

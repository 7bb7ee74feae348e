/*
 * Builds one run and switches it between title, game and end. The constructor binds the global
 * `engine` to its own parts and enters the three screens in Game.RootFrames; Start then settles
 * the language, sets up what title and game share, and asks for the first screen by name. ShowGame
 * wires up the screens that lie over the rooms before it hands over to InitEngine. As `engine` is
 * global and the destructor clears it, one Main has to be gone before the next is built.
 */
#include "game/shell/Main.h"

#include "engine/core/Languages.h"
#include "engine/core/Log.h"
#include "engine/core/RootFrames.h"
#include "engine/core/SavedSlot.h"
#include "engine/core/Settings.h"
#include "engine/core/Stop.h"
#include "engine/core/Value.h"
#include "engine/run/ClipScripts.h"
#include "engine/run/Loader.h"
#include "engine/run/MainLoop.h"
#include "engine/run/Pause.h"
#include "engine/tasks/RoomChange.h"
#include "engine/tasks/SkipIntro.h"
#include "engine/world/objScene.h"
#include "game/shell/Buttons.h"
#include "game/shell/CloseUp.h"
#include "game/shell/EndScreen.h"
#include "game/shell/Keypad.h"
#include "game/shell/PauseMenu.h"
#include "game/shell/Presentation.h"
#include "game/shell/SharePanel.h"
#include "game/shell/SoundButton.h"
#include "game/world/GameWorld.h"

namespace {

void Configure(Document& game) {
    game.Release = 21;
    game.SaveFilePrefix = "vexlings_kelvarin_2";
    game.TitleMusicName = "grunthax_music";
    game.PickUpSound = "recoge";
    game.PutDownSound = "coloca";
    game.ExtraLanguages = "Portugues;Frances;Aleman;Italiano;Ruso";
    game.SpanishPageName = game.PageName = "vexlings_kelvarin_2";
    game.DefaultAdjustPanelPosition = true;
    game.PanelPopUpAlignment = false;
}

// The room and the bar below it get no presses while one of these is up.
void CoverRoom() {
    for (const char* name :
         {"mcFondo", "mcScreen", "mcIngresoCodigo", "mcPerdiste", "mcFacebookShare"})
        engine->Root->Child(name)->Listen(stage::EventKind::Down, "cover",
                                          [](stage::Event& press) { press.Stopped = true; });
}

// Rooms end where the inventory begins. While that is hidden, its board stays in sight.
void LayBoard(stage::Stage& stage) {
    stage::Clip* board = stage.Make("mcFondoInventario");
    // A mere picture: neither it nor its parts take presses.
    board->TakesInput = board->ChildrenTakeInput = false;
    stage.Root().Add(board);
}

void Speak(const std::string& code) {
    for (const objLanguage* language : engine->Languages) {
        // A code counts only if its language is offered as well; without a match the settings stay
        // as they are and an error is written.
        if (language->IsoCode != code || !ListContains(OfferedLanguages(), language->Name))
            continue;
        engine->Game->Language = language->Name;
        engine->Game->FirstLanguageCheck = false;
        SaveSettings();
        return;
    }
    WriteError("Vexlings does not speak \"" + code + "\".");
}

void HideRooms() {
    for (objScene* scene : engine->Scenes) scene->Movie->Visible = false;
}

}  // namespace

Main::Main(const stage::Library& classes, stage::SoundPlayer& sounds, stage::TextStore& store,
           const stage::Outside& outside)
    : Texts(ASSETS "/texts"), Stage(classes, sounds, store), Lose(Texts) {
    // Set first, as the shell's functions reach the run through this pointer and not through a
    // parameter.
    engine = &Playing;
    Playing.Stage = &Stage;
    Playing.Game = &Game;
    Stage.Outside = outside;
    Configure(Game);
    // An empty kit has no Start, so SetUp turns ShowAds off.
    Ads.SetUp(Game, {});
    Game.RootFrames = {{"BeginGame2", [this] { ShowTitle(); }},
                       {"BeginGame", [this] { ShowGame(); }},
                       {"Ganaste", [] {
                            HideRooms();
                            ShowEndScreen();
                        }}};
    BringWorld(Game, Texts);
    ServeClips(Stage);
    InitLanguages();
    ChooseLanguage("", "");
    // Kept because ShowGame sets another rate for loading; ShowTitle and the menu's Save return to
    // this one.
    Game.InitialFrameRate = Stage.FrameRate();
    Playing.GameFrameRate = Game.InitialFrameRate;

    LayBoard(Stage);
    Playing.Root = Stage.Make("mcRoot", "Root");
    Stage.Root().Add(Playing.Root);
    Playing.Root->Stop();
}

Main::~Main() {
    // Their ends would reach tasks that are gone.
    Stage.Sounds.StopAll();
    // Callbacks that outlive the run, such as the one for a lost display, test for this null.
    engine = nullptr;
}

void Main::Start(const std::string& language) {
    Stage.Root().Listen(stage::EventKind::KeyDown, kEngineListener, OnKeyDown);
    // Listens from the title on, before ShowGame has called InitEngine, so that back presses count
    // there too.
    Stage.Root().Listen(stage::EventKind::ExitFrame, "menu before play", [](stage::Event&) {
        ProcessBackPressed();
        CheckBackPressed();
    });
    InitSavePath();
    if (!language.empty()) Speak(language);
    // The player's language is known only now.
    Playing.Root->RenewTexts();
    SetUpPauseMenu();
    MakeSoundButton(Playing.Root, "btnAudio2");
    // Given no press, it gets looks only; the menu opens on Down and does not wait for a finished
    // click.
    MakeButton(Playing.Root, "mcSetupGame");
    Playing.Root->Child("mcSetupGame")->Listen(stage::EventKind::Down, "menu", OnSetupGameClick);
    // With SkipPresentation the title is left out and ShowGame comes at once.
    ShowRootFrame(Game.SkipPresentation ? "BeginGame" : "BeginGame2");
}

void Main::ShowTitle() {
    Stage.SetFrameRate(Game.InitialFrameRate);
    Show(Playing.Root, "btnAudio2");
    HideRooms();
    ShowPresentation();
}

void Main::ShowGame() {
    Stage.SetFrameRate(kLoadingFrameRate);
    SetLoadingBar(Playing.Root->Child("mcStageLoader"));
    Playing.RoomChange->SceneFadeEnabled = false;
    SetTimeMonitoring(false);
    MakeButton(Playing.Root, "mcSkipIntroText", OnSkipIntroClick);
    // mcBox1.mcFondo to mcBox26.mcFondo get the hand and their looks here, but no action.
    for (int i = 1; i <= 26; i++)
        MakeButton(Playing.Root, "mcBox" + std::to_string(i) + ".mcFondo");
    CoverRoom();
    Lose.SetUp();
    SetUpKeypad();
    SetUpCloseUp();
    SetUpSharePanel();
    // Comes last, as the screens set up above must have their Init in place before a task shows
    // them.
    InitEngine();
}

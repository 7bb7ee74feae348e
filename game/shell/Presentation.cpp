#include "game/shell/Presentation.h"

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Languages.h"
#include "engine/core/LocalStorage.h"
#include "engine/core/Log.h"
#include "engine/core/Music.h"
#include "engine/core/RootFrames.h"
#include "engine/core/SavedSlot.h"
#include "engine/core/Settings.h"
#include "engine/core/Value.h"
#include "engine/core/Web.h"
#include "engine/run/Loader.h"
#include "game/shell/Boards.h"
#include "game/shell/Buttons.h"
#include "stage/Stage.h"

namespace {

stage::Clip* Title() { return engine->Root->Child("mcPresentation"); }

bool HasForeignGame() {
    return engine->Storage->nSavedGames > 0 &&
           engine->Storage->SavedVersion != engine->Game->Release;
}

// Tells why the stored game cannot go on.
void LogReleases() {
    WriteLog("Engine.SavedVersion=XX" + std::to_string(engine->Storage->SavedVersion) + "XX");
    WriteLog("Main.Root.Release=XX" + std::to_string(engine->Game->Release) + "XX");
}

void ChooseGame() { engine->Loading->ContinueSavedGame = engine->Storage->nSavedGames > 0; }

bool CanStore() { return engine->Storage->LocalStorageEnabled = TestLocalStorage(); }

void TellThatNothingIsStored() { Show(Title(), "mcBoard.mcInstrucciones"); }

void DoWithoutStorage() { engine->Storage->LocalStorageEnabled = false; }

bool HasFailedToLoad() { return engine->Game->SaveIncompatible; }

// The world was built for the game that failed.
void BeginAnew() {
    if (engine->Game->Restart) engine->Game->Restart();
}

constexpr char kStays[] = "";
constexpr char kGame[] = "BeginGame";

// Where a button leads. Of several ways the first open one is taken.
struct Way {
    const char* From;
    const char* Button;
    const char* To;
    void (*Do)() = nullptr;
    bool (*IsOpen)() = nullptr;
};

constexpr Way kWays[] = {
    {"Intro", "btnMainJugar", "Incompatible", LogReleases, HasForeignGame},
    {"Intro", "btnMainJugar", "Instructions", ChooseGame},
    {"Intro", "btnMainNuevoJuego", "Confirmacion"},
    {"Intro", "mcIdiomas", "Language"},
    {"Confirmacion", "mcConfirmacionSI", "Instructions", DeleteSavedGame},
    {"Confirmacion", "mcConfirmacionNO", "Intro"},
    {"Instructions", "btnMainContinuar", kGame, nullptr, CanStore},
    {"Instructions", "btnMainContinuar", "Storage"},
    {"Storage", "mcBotonEnableStorage", kGame, nullptr, CanStore},
    {"Storage", "mcBotonEnableStorage", kStays, TellThatNothingIsStored},
    {"Storage", "mcBotonDisableStorage", kGame, DoWithoutStorage},
    {"Incompatible", "btnMainContinuar", kStays, BeginAnew, HasFailedToLoad},
    {"Incompatible", "btnMainContinuar", "Instructions", SetSavedGameAside},
};

void ShowPage(const std::string& label);

void Go(const Way& way) {
    if (way.Do) way.Do();
    if (way.To == std::string(kGame))
        ShowRootFrame(kGame);
    else if (way.To != std::string(kStays))
        ShowPage(way.To);
}

void Take(const Way& way) {
    stage::Clip* board = Title()->Child("mcBoard");
    if (board && way.To != std::string(kStays))
        PullBoardUp(board, [&way] { Go(way); });
    else
        Go(way);
}

void Press(const std::string& page, const std::string& button) {
    for (const Way& way : kWays) {
        if (way.From != page || way.Button != button) continue;
        if (!way.IsOpen || way.IsOpen()) return Take(way);
    }
}

// A page around the game keeps the time since its last page in another language was opened.
double AskHost(const std::string& function) {
    const auto& ask = engine->Stage->Outside.AskHost;
    return ask && engine->Game->HasBrowserScripts ? TextToNumber(ask(function)) : 0;
}

// Visitors of the English page may just not have found their own; one who has come from there has.
bool AsksForLanguageFirst() {
    constexpr double kRecentMs = 5 * 60 * 1000;
    Document& game = *engine->Game;
    bool isFirst = game.FirstLanguageCheck;
    game.FirstLanguageCheck = false;
    if (!isFirst || game.Language != "English") return false;
    double passed = AskHost("GetTimeEn");
    return !(passed > 0 && passed <= kRecentMs);
}

// The maker's site greets in Spanish.
void OpenMakerPage() {
    const Document& game = *engine->Game;
    std::string page = game.Language == "Spanish" ? "" : "idioma.php?lang=en";
    getURL("https://" + game.MakerSiteUrl + page);
}

void SetUpMenu() {
    bool hasGame = engine->Storage->nSavedGames > 0;
    Show(Title(), "btnMainJugar.mcTextoBotonJugar", !hasGame);
    Show(Title(), "btnMainJugar.mcTextoBotonContinuarJuego", hasGame);
    Show(Title(), "btnMainNuevoJuego", hasGame);
    // Three buttons fill the bar, two stand in its middle.
    Title()->Child("btnMainJugar")->X = hasGame ? 400 : 292;
    Title()->Child("mcIdiomas")->X = hasGame ? 650 : 532;
    Write(Title(), "txtVersion", std::to_string(engine->Game->Release));
    Show(Title(), "mcTollmarkLink", !engine->Game->MakerSiteUrl.empty());
    MakeButton(Title(), "mcTollmarkLink", OpenMakerPage);
    AskHost("SaveTimeEn");
    PlayMenuMusic();
}

void ChooseLanguage(const std::string& name) {
    Document& game = *engine->Game;
    std::string page = LanguagePageUrl(name);
    // The page around the game speaks one language; the other ones have pages of their own.
    if (game.LanguageFromHost && name != game.Language && !page.empty()) return getURL(page);
    game.Language = name;
    engine->Root->RenewTexts();
    SaveSettings();
    ShowPage("Intro");
}

void SetUpLanguages() {
    std::string offered = OfferedLanguages();
    for (const objLanguage* language : engine->Languages) {
        const std::string& name = language->Name;
        stage::Clip* sign = Title()->Child("btn" + name);
        if (!sign) continue;
        sign->Visible = ListContains(offered, name);
        MakeButton(Title(), sign->Name, [name] { ChooseLanguage(name); });
        // The one in use stays lit.
        auto light = [sign, name] {
            if (name == engine->Game->Language) sign->GotoAndStop("Over");
        };
        sign->Listen(stage::EventKind::Out, "in use", [light](stage::Event&) { light(); });
        light();
    }
}

// Longer than the two presses of a double click are apart.
constexpr int kDoubleClick = 10;

// The second press must not answer for the next page, whose buttons stand in the same place.
void AnswerAfter(int frames) {
    Title()->TakesInput = Title()->ChildrenTakeInput = false;
    auto wait = [frames](stage::Event&) mutable {
        if (--frames > 0) return;
        Title()->TakesInput = Title()->ChildrenTakeInput = true;
        Title()->Unlisten(stage::EventKind::EnterFrame, "answer");
    };
    Title()->Listen(stage::EventKind::EnterFrame, "answer", wait);
}

void ShowPage(const std::string& label) {
    Title()->GotoAndStop(label);
    for (const Way& way : kWays)
        if (way.From == label)
            MakeButton(Title(), way.Button, [&way] { Press(way.From, way.Button); });
    if (label == "Intro") SetUpMenu();
    if (label == "Language") SetUpLanguages();
    stage::Clip* board = Title()->Child("mcBoard");
    if (board) DropBoard(board);
    AnswerAfter(board ? kBoardLands : kDoubleClick);
    if (label == "Storage") Show(Title(), "mcBoard.mcInstrucciones", false);
}

}  // namespace

void ShowPresentation() {
    if (engine->Game->SaveIncompatible)
        ShowPage("Incompatible");
    else
        ShowPage(AsksForLanguageFirst() ? "Language" : "Intro");
}

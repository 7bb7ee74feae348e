/*
 * Walks through the menus before the game by pressing their buttons and compares the page that is
 * reached. What a menu offers depends on what is stored, so the tests lay save and version files
 * into the program's folder before Start, or call Start again to see what was kept. Page names the
 * place, and the engine's own fields tell whether a game will be continued.
 */
#include <gtest/gtest.h>

#include "engine/core/LocalStorage.h"
#include "engine/run/Loader.h"
#include "tests/shell/Program.h"

namespace {

constexpr char kPlay[] = "btnMainJugar";
constexpr char kNew[] = "btnMainNuevoJuego";
constexpr char kGoOn[] = "btnMainContinuar";

// Nothing means no save file. A Game lies beside version 21 and can be continued, a ForeignGame
// lies beside version 20 and is refused.
enum class Stored { Nothing, Game, ForeignGame };

TEST(Presentation, LeadsEverywhere) {
    struct Case {
        Stored Before;
        std::vector<const char*> Presses;
        const char* Page;
        Stored After;
        bool DiskIsFull = false;
    };
    using enum Stored;
    // Each row gives what is stored, the presses, the page they end on and what is left. In the
    // last row, playing leads to the page Incompatible, and going on from there clears the old
    // game away and shows the instructions as for a first game. Asking for storage again while the
    // disk is full stays on the same page; going without it begins the game.
    const Case cases[] = {
        {Nothing, {}, "Intro", Nothing},
        {Nothing, {"mcIdiomas"}, "Language", Nothing},
        {Nothing, {"mcIdiomas", "btnRuso"}, "Intro", Nothing},
        {Nothing, {kPlay}, "Instructions", Nothing},
        {Nothing, {kPlay, kGoOn}, "BeginGame", Nothing},
        {Nothing, {kPlay, kGoOn}, "Storage", Nothing, true},
        {Nothing, {kPlay, kGoOn, "mcBotonEnableStorage"}, "Storage", Nothing, true},
        {Nothing, {kPlay, kGoOn, "mcBotonDisableStorage"}, "BeginGame", Nothing, true},
        {Game, {kPlay, kGoOn}, "BeginGame", Game},
        {Game, {kNew}, "Confirmacion", Game},
        {Game, {kNew, "mcConfirmacionNO"}, "Intro", Game},
        {Game, {kNew, "mcConfirmacionSI"}, "Instructions", Nothing},
        {ForeignGame, {kPlay}, "Incompatible", ForeignGame},
        {ForeignGame, {kPlay, kGoOn}, "Instructions", Nothing},
    };
    for (const Case& its : cases) {
        std::string way = "from the start";
        for (const char* press : its.Presses) way += std::string(", ") + press;
        SCOPED_TRACE(way);
        Program program;
        // A second store on the same folder, which puts files there before the program starts and
        // reads them after its presses.
        stage::TextStore store(program.Folder);
        if (its.Before != Nothing) {
            store.Write("vexlings_kelvarin_2_slot1.txt", "a game");
            store.Write("vexlings_kelvarin_2_game_version.txt", its.Before == Game ? "21" : "20");
        }
        program.DiskIsFull = its.DiskIsFull;
        program.Start();
        for (const char* press : its.Presses) {
            EXPECT_TRUE(program.Press(std::string("mcPresentation.") + press)) << press;
            // Boards take a moment to leave.
            program.Tick(5);
        }
        EXPECT_EQ(program.Page(), its.Page);
        EXPECT_EQ(program.Run->Playing.Storage->nSavedGames, its.After != Nothing);
        // Only a stored game of the right version that has reached the beginning is continued;
        // after a confirmed new game this must be false.
        EXPECT_EQ(program.Run->Playing.Loading->ContinueSavedGame,
                  its.Before == Game && its.Page == std::string("BeginGame"));
        // A foreign game that had to make room is kept under another name, not deleted. A game
        // that the player gives up by confirming is not kept so.
        bool isKept = !store.Read("vexlings_kelvarin_2_slot1_refused.txt").empty();
        EXPECT_EQ(isKept, its.Before == ForeignGame && its.After == Nothing);
    }
}

TEST(Presentation, ADoubleClickTurnsOnePage) {
    Program program;
    program.Start();
    program.Press("mcPresentation.btnMainJugar");
    program.Tick(5);
    // Sent straight to the stage, since Press would first wait until the new page takes input and
    // so never click too early.
    stage::Point at = program.Run->Stage.Pointer();
    program.Run->Stage.PointerDown(at);
    program.Run->Stage.PointerUp(at);
    program.Tick(5);
    EXPECT_EQ(program.Page(), "Instructions");
}

TEST(Presentation, OffersWhatThereIs) {
    Program program;
    program.Start();
    EXPECT_TRUE(program.Shows("mcPresentation.btnMainJugar.mcTextoBotonJugar"));
    EXPECT_FALSE(program.Shows("mcPresentation.btnMainNuevoJuego"));
    EXPECT_FALSE(program.Shows("mcPresentation.mcTollmarkLink"));
    program.Run->Playing.Storage->nSavedGames = 1;
    program.Run->Game.MakerSiteUrl = "example.org/";
    // The fields were changed behind the menu's back; going to the languages and returning makes
    // the page look at them again.
    program.Press("mcPresentation.mcIdiomas");
    program.Press("mcPresentation.btnAleman");
    EXPECT_FALSE(program.Shows("mcPresentation.btnMainJugar.mcTextoBotonJugar"));
    EXPECT_TRUE(program.Shows("mcPresentation.btnMainNuevoJuego"));
    program.Press("mcPresentation.mcTollmarkLink");
    EXPECT_EQ(program.OpenedLinks,
              std::vector<std::string>{"https://example.org/idioma.php?lang=en"});
}

TEST(Presentation, KeepsTheLanguage) {
    Program program;
    // Nobody has chosen yet.
    program.Start("English");
    EXPECT_EQ(program.Page(), "Language");
    program.Press("mcPresentation.btnAleman");
    EXPECT_EQ(program.Root("mcPresentation.btnMainJugar.mcTextoBotonJugar")->Text->Text, "Spielen");

    // English is given as the default once more, but the stored choice wins and the question is
    // not asked again.
    program.Start("English");
    EXPECT_EQ(program.Page(), "Intro");
    EXPECT_EQ(program.Root("mcPresentation.btnMainJugar.mcTextoBotonJugar")->Text->Text, "Spielen");
}

TEST(Presentation, TakesALanguageFromTheCommandLineAsTheLastChoice) {
    Program program;
    // The order matters: fr is stored by the first start, and the empty and the unknown code then
    // leave that choice as it is.
    for (const char* given : {"fr", "", "xx"}) {
        program.Start("English", given);
        EXPECT_EQ(program.Page(), "Intro");
        EXPECT_EQ(program.Run->Game.Language, "Frances");
    }
    program.Start("English", "en");
    EXPECT_EQ(program.Page(), "Intro");
    EXPECT_EQ(program.Run->Game.Language, "English");
}

TEST(Presentation, BeginsAnewAfterAGameThatDoesNotLoad) {
    Program program;
    stage::TextStore store(program.Folder);
    store.Write("vexlings_kelvarin_2_slot1.txt", "a damaged game");
    // The version fits, so the menus accept the game and the damage comes to light only while
    // loading.
    store.Write("vexlings_kelvarin_2_game_version.txt", "21");
    program.Start();
    program.Press("mcPresentation.btnMainJugar");
    program.Press("mcPresentation.btnMainContinuar");
    for (int i = 0; i < 2000 && program.Page() != "Incompatible"; i++) program.Tick();
    EXPECT_EQ(program.Page(), "Incompatible");
    EXPECT_TRUE(program.Press("mcPresentation.btnMainContinuar"));
    // Restart only counts here; the Start below does what it asks for.
    EXPECT_EQ(program.Restarts, 1);

    program.Start();
    EXPECT_EQ(program.Page(), "Intro");
    // No offer of a new game means that the damaged one no longer counts as stored.
    EXPECT_FALSE(program.Shows("mcPresentation.btnMainNuevoJuego"));
}

}  // namespace

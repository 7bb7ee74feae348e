/*
 * Uses the pause menu through whole runs of the program: which parts it offers, which settings it
 * keeps, and how saving ends when it works and when it fails. Program keeps its folder between
 * calls of Start, so a second Start stands for closing the game and opening it again. Several
 * tests depend on that and check after the second Start what the first run has stored.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "engine/core/LocalStorage.h"
#include "engine/core/Settings.h"
#include "engine/run/Loader.h"
#include "engine/run/Pause.h"
#include "engine/tasks/Actions.h"
#include "engine/world/objScene.h"
#include "tests/shell/Program.h"

namespace {

TEST(PauseMenu, ShowsWhatTheMomentAllows) {
    struct Case {
        bool IsPlaying;
        bool CanStore;
        const char* Shown;
        std::vector<const char*> Parts;
        std::vector<const char*> Missing;
    };
    const char* title = "mcMenu.mcTextoJuegoPausa";
    const char* autosave = "mcOptions.mcAutoSaveOption";
    // Saving by hand needs both a game in play and storage, the autosave option needs storage
    // alone, and "false" hides everything whatever the rest says.
    const Case cases[] = {
        {false, true, "true", {"mcContinue", "mcOptions", autosave}, {"mcSave", title}},
        {true, true, "true", {"mcContinue", "mcSave", "btnMainComoJugar", autosave, title}, {}},
        {true, false, "true", {"mcContinue", "btnMainComoJugar", title}, {"mcSave", autosave}},
        {true, true, "false", {}, {"mcContinue", "mcSave", "btnMainComoJugar", "mcOptions", title}},
    };
    Program program;
    program.Start();
    // Shows also asks the parents, so nothing inside mcExit would count as shown while the menu
    // itself is hidden.
    program.Root("mcExit")->Visible = true;
    // The cases share one program, so the operation has to hide as well as show: mcSave is missing
    // in the first case, there in the second and missing again in the third.
    for (const Case& its : cases) {
        engine->GameState = its.IsPlaying ? Engine::StatePaused : Engine::StateNotStarted;
        engine->Storage->LocalStorageEnabled = its.CanStore;
        CallOperation(engine->Root, "mcExit/ShowGameMenuItems", its.Shown);
        for (const char* part : its.Parts)
            EXPECT_TRUE(program.Shows(std::string("mcExit.") + part)) << part;
        for (const char* part : its.Missing)
            EXPECT_FALSE(program.Shows(std::string("mcExit.") + part)) << part;
    }
}

TEST(PauseMenu, KeepsTheSettings) {
    Program program;
    program.Start();
    program.Press("mcSetupGame");
    program.Tick(3);
    for (const char* part : {"mcOptions.mcEfectoSonido", "mcOptions.mcSonidoAmbiental",
                             "mcOptions.mcLongTimeCheck", "btnAudio"})
        EXPECT_TRUE(program.Press(std::string("mcExit.") + part)) << part;
    EXPECT_TRUE(program.Press("mcExit.mcContinue"));
    program.Tick(3);
    EXPECT_FALSE(program.Shows("mcExit"));

    program.Start();
    EXPECT_FALSE(engine->Settings->SoundEffectsOn);
    EXPECT_FALSE(engine->Settings->AmbientSoundOn);
    // AutoSave was not pressed and must come back as it was, next to the settings that were
    // changed.
    EXPECT_TRUE(engine->Settings->AutoSave);
    EXPECT_EQ(engine->Settings->TextDurationMode, 2);
    EXPECT_EQ(program.Sounds.Volume(), 0);
    program.Press("btnAudio2");
    EXPECT_EQ(program.Sounds.Volume(), 1);
}

// A double click on the last page before the game goes on into the loading, as do a child's hands.
TEST(PauseMenu, APressWhileTheGameLoadsDoesNothing) {
    Program program;
    // The first round begins a new game. Its SaveBeforeEnd leaves the game that the second round
    // continues.
    for (bool isContinued : {false, true}) {
        program.Start();
        program.Press("mcPresentation.btnMainJugar");
        stage::Clip* button = program.Root("mcPresentation.btnMainContinuar");
        // The places are taken before the next press starts the loading, after which the button
        // need no longer be there.
        const stage::Point places[] = {button->StageBounds().Centre(), {400, 300}, {40, 570}};
        program.Press("mcPresentation.btnMainContinuar");
        for (int i = 0; engine->GameState == Engine::StateNotStarted; i++) {
            // Ends the test when the engine has stopped or loading takes over 2000 passes, as the
            // loop would otherwise not end.
            ASSERT_FALSE(engine->GameOver || i > 2000);
            program.Run->Stage.PointerDown(places[i % 3]);
            program.Run->Stage.PointerUp(places[i % 3]);
            program.Tick();
        }
        EXPECT_EQ(engine->Loading->ContinueSavedGame, isContinued);
        program.Load();
        program.Tick(20);
        EXPECT_EQ(engine->curScene->Name, "CUARTO_FACHADA");
        EXPECT_TRUE(SaveBeforeEnd());
    }
}

// Begins, saves, is closed, starts again and goes on.
TEST(PauseMenu, SavesTheGame) {
    Program program;
    program.Start();
    program.Press("mcPresentation.btnMainJugar");
    program.Press("mcPresentation.btnMainContinuar");
    program.Load();
    program.Tick(10);
    EXPECT_TRUE(program.Press("mcSkipIntroText"));
    program.Tick(100);
    std::string scene = engine->curScene->Name;
    // The skip must have led out of the first room. Otherwise the check at the end could not tell
    // a continued game from a new one.
    EXPECT_NE(scene, "CUARTO_FACHADA");
    program.Press("mcSetupGame");
    program.Tick(5);

    // With a file in the place of the folder nothing can be written.
    std::filesystem::remove_all(program.Folder);
    std::ofstream(program.Folder) << "";
    EXPECT_TRUE(program.Press("mcExit.mcSave"));
    program.Tick(5);
    const stage::Clip* result = engine->Root->Child("mcSaveResult");
    EXPECT_TRUE(result->Visible);
    EXPECT_GE(result->Frame(), result->LabelFrame("Failed"));
    // After a failure the menu stays open, so that the player can try again.
    EXPECT_TRUE(program.Shows("mcExit.mcSave"));
    // This leaves neither file nor folder, so the next save has to create the folder itself.
    std::filesystem::remove(program.Folder);

    EXPECT_TRUE(program.Press("mcExit.mcSave"));
    program.Tick(5);
    EXPECT_FALSE(program.Shows("mcExit"));
    // Frames before the label Failed belong to the good news. The clip is still playing there and
    // so moves on without a press.
    EXPECT_LT(result->Frame(), result->LabelFrame("Failed"));
    EXPECT_TRUE(result->Playing()) << "it does not stay";

    // Start destroys the run that result points into; it must not be used below this line.
    program.Start();
    program.Press("mcPresentation.btnMainJugar");
    program.Press("mcPresentation.btnMainContinuar");
    program.Load();
    EXPECT_EQ(engine->curScene->Name, scene);
}

}  // namespace

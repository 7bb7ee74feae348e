/*
 * Plays the alien's room as Tamblo: landing with the oxygen mask, calling for help with a code,
 * and the ways to lose. The fixture brings him past the opening and hands him the mask. `Land`
 * must come first in a test that needs time in the room, and `Enter` works only once the keypad
 * answers.
 */
#include <gtest/gtest.h>

#include "engine/core/Engine.h"
#include "engine/tasks/Actions.h"
#include "engine/world/Registry.h"
#include "stage/Clip.h"
#include "tests/plays/Player.h"

namespace {

// The code is read from the running game through this path, so the tests hold for whichever code
// the game has chosen.
constexpr char kCode[] = "Main.Root.mcCuartoAlien.mcCodigoSos2";

struct CuartoAlienPlay : testing::Test {
    Player player;

    CuartoAlienPlay() {
        player.SkipOpening();
        player.SwitchTo("Tamblo");
        player.Receive("MASCARA_OXIGENO_ALIEN_INV");
    }

    void Land() {
        // Pressing the planet starts the countdown that `ThreeSecondsWithoutAir` loses by, so
        // nothing slow may come between landing and taking the mask.
        player.Press("PLANET");
        player.TakeInHand("MASCARA_OXIGENO_ALIEN_INV");
        EXPECT_TRUE(player.Knows("PUSO_MASCARA_ALIEN"));
    }

    void Enter(const std::string& code) {
        player.Press("AUX_TECLADO");
        // If the keypad hasn't opened, this fails here instead of leaving a puzzling result after
        // the typing.
        EXPECT_EQ(player.Screen(), "Teclado");
        player.Type(code);
    }
};

TEST_F(CuartoAlienPlay, ThePoliceComeForTheBandit) {
    player.Hurries = true;
    player.Receive("ANTENA_INV");
    player.Receive("BATERIA_INV");
    Land();
    player.Use("ANTENA_INV", "AUX_CRATER");
    player.Press("AUX_TECLADO");
    EXPECT_EQ(player.Screen(), "") << "without the battery";
    player.Use("BATERIA_INV", "ANTENA_ALIEN");

    std::string code = ResolveVars(kCode).ToText();
    // The right code isn't enough. It counts only after OBTUVO_CLAVE_TAMBLO is known, so a player
    // can't win by guessing.
    Enter(code);
    EXPECT_FALSE(player.Knows("DERROTO_ALIEN")) << "nobody has seen the code yet";
    player.Learn("OBTUVO_CLAVE_TAMBLO");
    Enter("0000");
    EXPECT_FALSE(player.Knows("DERROTO_ALIEN"));
    Enter(code);
    EXPECT_TRUE(player.Knows("DERROTO_ALIEN"));

    player.Press("OBJETO_ALIEN");
    for (std::string thing : {"SKATE_INV", "CONTROL_INV", "ACEITE", "ANZUELO", "ENGRANAJE"})
        EXPECT_TRUE(player.Carries(thing)) << thing;

    player.Press("PLANET2");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_JABALI"));
    // Leaving takes the mask off again, so the next landing needs it anew.
    EXPECT_FALSE(player.Knows("PUSO_MASCARA_ALIEN"));
}

TEST_F(CuartoAlienPlay, ThreeSecondsWithoutAir) {
    player.Press("PLANET");
    player.WaitFor("PIERDE_ALIEN_1");
    EXPECT_EQ(player.Screen(), "alien1");
    player.CloseScreen();
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_JABALI"));

    player.Press("PLANET");
    player.TakeInHand("MAPA");
    player.TakeInHand("MASCARA_OXIGENO_ALIEN_INV");
    EXPECT_TRUE(player.Knows("PUSO_MASCARA_ALIEN")) << "the map costs no time";
    player.SwitchTo("Hollis");
}

TEST_F(CuartoAlienPlay, WhoCrossesTheLineIsShot) {
    Land();
    // Behind the hole, and in front of it.
    for (double y : {380, 480}) {
        player.WalkTo(560, y);
        EXPECT_EQ(player.Screen(), "alien2");
        player.CloseScreen();
        EXPECT_TRUE(player.IsIn("CUARTO_ALIEN"));
        EXPECT_TRUE(player.Sees("TAMBLO_CUARTO_ALIEN"));
        EXPECT_FALSE(player.Sees("ALIEN_CUARTO_ALIEN"));
    }
}

// The blackboard in Quenna's wing shows it in dots, one picture for each code.
TEST_F(CuartoAlienPlay, ASavedGameKeepsItsCode) {
    // The saved text holds the picture's number before the separator and the code after it: here 3
    // and 3142. The checks below find 3142 in the keypad's variable and frame 3 on the blackboard.
    FindCustomData("CLAVE_SOS")->Load("3#@&3142");
    player.ComeBack();
    EXPECT_EQ(ResolveVars(kCode).ToText(), "3142");
    stage::Clip* board = engine->Root->Find("mcCuartoArana.mcPizarraArana.mcGraph");
    board->GotoAndStop("Clave");
    // The label is reached first and two frames pass before the child clip is looked up.
    player.Wait(2);
    EXPECT_EQ(board->Child("mcClavePizarra")->Frame(), 3);
}

}  // namespace

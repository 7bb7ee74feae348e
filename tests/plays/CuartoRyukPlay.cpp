/*
 * Quenna meets Ryuk with a termite in her inventory, and each test changes what else she has or
 * knows. An apple wins the notebook, which later returns through LetNotebookReturn and can be
 * destroyed by a termite that was given the pill. The other tests lose in different ways and check
 * where the game goes on.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

struct CuartoRyukPlay : testing::Test {
    Player player;

    CuartoRyukPlay() {
        player.SkipOpening();
        player.SwitchTo("Quenna");
        player.Receive("TERMITA_RYUK_INV");
        player.Hurries = true;
    }

    // The winner has written a name, and so the notebook is back in its owner's hands.
    void LetNotebookReturn() {
        // The action is set and the flow started by hand, so no test has to play the winner's part
        // first. Hurrying is off for this flow, and a caller who wants it must set it again.
        player.Learn("USO_LIBRO_RYUK");
        player.Hurries = false;
        player.LetHappen("DELAY_CUARTO_RYUK_LIBRO", "DELAY_CUARTO_RYUK");
    }

    // Closing the screen is what lets the game go on, so a loss must be checked here before the
    // next step.
    void LoseBy(const std::string& screen) {
        EXPECT_EQ(player.Screen(), screen);
        player.CloseScreen();
    }
};

TEST_F(CuartoRyukPlay, AnAppleWinsTheNotebookAndATermiteEatsIt) {
    player.Receive("MANZANA_RYUK_INV");
    player.Leave("DERECHA");
    player.Use("MANZANA_RYUK_INV", "RYUK_CUARTO_RYUK");
    EXPECT_TRUE(player.Carries("LIBRO_RYUK_INV"));
    EXPECT_FALSE(player.Carries("MANZANA_RYUK_INV"));
    player.TakeInHand("LIBRO_RYUK_INV");
    player.Choose("Ver");
    EXPECT_EQ(player.Screen(), "LibroAbierto");
    player.CloseScreen();
    player.Leave("IZQUIERDA");
    player.Press("PASTILLA_RYUK_INV");
    // The pill makes the termite strong enough. Without this step the same use on the notebook
    // ends in ryuk3.
    player.Use("PASTILLA_RYUK_INV", "TERMITA_RYUK_INV");

    LetNotebookReturn();
    EXPECT_TRUE(player.IsIn("CUARTO_RYUK"));
    player.Hurries = true;
    player.Use("TERMITA_RYUK_INV", "AUX_LIBRO");
    EXPECT_TRUE(player.Knows("DERROTO_RYUK") && player.Knows("DERROTO_JASON"));
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_JASON"));
}

TEST_F(CuartoRyukPlay, HeTakesAwayWhoeverHasNoApple) {
    player.Receive("PASTILLA_RYUK_INV");
    player.Leave("DERECHA");
    player.WaitFor("PIERDE_RYUK_1");
    LoseBy("ryuk1");
    // The first pass also checks where the ryuk1 loss led. Each pass then loses with ryuk2 and
    // keeps the thing it offered.
    for (const char* thing : {"PASTILLA_RYUK_INV", "TERMITA_RYUK_INV"}) {
        EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_RYUK"));
        player.Leave("DERECHA");
        player.Use(thing, "RYUK_CUARTO_RYUK");
        LoseBy("ryuk2");
        EXPECT_TRUE(player.Carries(thing));
    }
}

TEST_F(CuartoRyukPlay, HisTypewriterInvitesToAnotherGame) {
    player.Learn("GANO_LIBRO_RYUK");
    player.Leave("DERECHA");
    // The first press does not stop the loss by ryuk1. After it she comes back, and the second
    // press brings up no screen.
    player.Press("TECLADO_RYUK");
    player.WaitFor("PIERDE_RYUK_1");
    LoseBy("ryuk1");
    player.Leave("DERECHA");
    player.Press("TECLADO_RYUK");
    EXPECT_EQ(player.Screen(), "");
}

TEST_F(CuartoRyukPlay, AWeakTermiteDoesNotSaveHer) {
    LetNotebookReturn();
    player.Use("TERMITA_RYUK_INV", "AUX_LIBRO");
    player.WaitFor("PIERDE_RYUK_3");
    // Wait plays its frames without presses, even with Hurries on.
    player.Wait(150);
    LoseBy("ryuk3");
    // Control goes back to Quorrin with the drone returned and USO_LIBRO_RYUK forgotten, so that
    // part of the story can be played again.
    EXPECT_TRUE(player.IsIn("CUARTO_JASON") && player.Plays("Quorrin"));
    EXPECT_TRUE(player.Carries("DRON_INV") && player.Carries("TERMITA_RYUK_INV"));
    EXPECT_FALSE(player.Knows("USO_LIBRO_RYUK"));
}

}  // namespace

/*
 * Plays Quorrin at the well in CUARTO_HARLEY, where an eel is caught with a metal net. Two things
 * are needed first: gloves joined to the net, and a bowl standing ready on AUX_PESCERA. Without
 * the gloves the eel bites and the screen harley2 appears; without the bowl the net is simply
 * kept.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

struct CuartoHarleyPlay : testing::Test {
    Player player;

    // The clown is gone.
    CuartoHarleyPlay() {
        player.SkipOpening();
        player.SwitchTo("Quorrin");
        player.LetHappen("DELAY_CUARTO_HARLEY_RATON", "DELAY_CUARTO_HARLEY");
        player.Leave("DERECHA");
        EXPECT_TRUE(player.IsIn("CUARTO_HARLEY"));
        player.Receive("RED_METALICA_INV");
    }
};

TEST_F(CuartoHarleyPlay, TheEelGoesIntoTheBowl) {
    player.Press("FONOGRAFO_INV");
    player.Press("PERCHERO_INV");
    EXPECT_TRUE(player.Carries("FONOGRAFO_INV"));
    EXPECT_TRUE(player.Carries("PERCHERO_INV"));

    player.Learn("COMBINO_GUANTES_RED");
    player.Use("RED_METALICA_INV", "AUX_POZO");
    EXPECT_TRUE(player.Carries("RED_METALICA_INV")) << "there is nothing to put the eel into";

    player.Receive("PESCERA_INV");
    // Set down by the well, the bowl leaves the inventory but can be taken back, so a wrong spot
    // does not lose it.
    player.UseAt("PESCERA_INV", 488, 420);
    EXPECT_FALSE(player.Carries("PESCERA_INV")) << "on the well";
    player.Press("PESCERA_ANGUILA_HARLEY");
    EXPECT_TRUE(player.Carries("PESCERA_INV"));
    player.Use("PESCERA_INV", "AUX_PESCERA");

    player.Use("RED_METALICA_INV", "AUX_POZO");
    EXPECT_FALSE(player.Carries("RED_METALICA_INV"));
    // The same object gave back the empty bowl above; now that the net has been used, it gives the
    // eel and the bowl is gone.
    player.Press("PESCERA_ANGUILA_HARLEY");
    EXPECT_TRUE(player.Carries("ANGUILA_INV"));
    EXPECT_FALSE(player.Carries("PESCERA_INV"));
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_HARLEY"));
}

TEST_F(CuartoHarleyPlay, TheEelBites) {
    for (const char* well : {"POZO1", "POZO2"}) {
        player.Press(well);
        EXPECT_EQ(player.Screen(), "harley2");
        player.CloseScreen();
    }
    // COMBINO_GUANTES_RED is not set in this test, so the net protects her no better than bare
    // hands, and she keeps it.
    player.Use("RED_METALICA_INV", "AUX_POZO");
    EXPECT_EQ(player.Screen(), "harley2") << "without gloves";
    player.CloseScreen();
    EXPECT_TRUE(player.IsIn("CUARTO_HARLEY"));
    EXPECT_TRUE(player.Carries("RED_METALICA_INV"));
}

}  // namespace

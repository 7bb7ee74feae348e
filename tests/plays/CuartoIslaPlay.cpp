/*
 * Plays Kettaro's escape from the island. He drives a stake into the ground, ties a rope to the
 * palm from above, and wakes the cloud with a cherry so that its wind bends the tree. He has to
 * duck at AUX_TIERRA in time, and the palm stays down only if the stake is in. Cutting the rope
 * from up in the palm then throws him to CUARTO_PREVIO_SLENDER.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

// Kettaro on his island, with what the other wings have for him.
struct CuartoIslaPlay : testing::Test {
    Player player;

    CuartoIslaPlay() {
        player.Hurries = true;
        player.SkipOpening();
        player.SwitchTo("Kettaro");
        for (std::string thing :
             {"ANZUELO", "SOGA_INV", "HONDA_INV", "CANASTA", "MASO", "TIJERA_INV"})
            player.Receive(thing);
    }

    void TieRopeToPalm() {
        // The hook goes onto the rope first, and the rope can be tied only from up in the palm,
        // hence the climb and the way down at the end.
        player.Use("ANZUELO", "SOGA_INV");
        player.Press("PALMERA_ISLA");
        player.Use("SOGA_INV", "PALMERA_ISLA");
        EXPECT_TRUE(player.Knows("DEJO_SOGA"));
        player.Press("FLECHA_ABAJO_CUARTO_ISLA");
    }

    void ShootCherry() {
        player.TakeInHand("CANASTA");
        player.Use("CEREZA", "HONDA_INV");
        EXPECT_TRUE(player.Knows("COLOCO_CEREZA"));
        player.Use("HONDA_INV", "NUBE_ISLA");
        // The shot uses up the loaded cherry, so each call has to fetch and load a new one.
        EXPECT_FALSE(player.Knows("COLOCO_CEREZA"));
    }
};

TEST_F(CuartoIslaPlay, ThePalmIsTheWayOut) {
    player.Press("ESTACA");
    player.Use("ESTACA", "AUX_SUELO_ISLA");
    EXPECT_FALSE(player.Knows("CLAVO_ESTACA")) << "not by hand";
    // The mallet is used on the stake first and the stake on the ground second; the stake alone
    // does not hold.
    player.Use("MASO", "ESTACA");
    player.Use("ESTACA", "AUX_SUELO_ISLA");
    EXPECT_TRUE(player.Knows("CLAVO_ESTACA"));

    player.Use("SOGA_INV", "PALMERA_ISLA");
    EXPECT_TRUE(player.Carries("SOGA_INV")) << "too high";
    TieRopeToPalm();

    player.TakeInHand("CANASTA");
    // Thrown by hand the cherry is just lost, so ShootCherry takes another from the basket.
    player.Use("CEREZA", "NUBE_ISLA");
    EXPECT_FALSE(player.Carries("CEREZA"));
    ShootCherry();
    player.Press("AUX_TIERRA");
    EXPECT_TRUE(player.Knows("ATO_ARBOL"));

    player.Use("TIJERA_INV", "AUX_SOGA_TIJERA");
    EXPECT_TRUE(player.IsIn("CUARTO_ISLA")) << "not from the ground";
    player.Press("PALMERA_ISLA");
    player.Press("FLECHA_ABAJO_CUARTO_ISLA02");
    // He climbs down and up again before cutting, to show that the bent palm can still be climbed.
    player.Press("PALMERA_ISLA");
    player.Use("TIJERA_INV", "AUX_SOGA_TIJERA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_SLENDER"));
    EXPECT_TRUE(player.Sees("KETTARO_CUARTO_PREVIO_SLENDER"));
    EXPECT_FALSE(player.Carries("HONDA_INV"));
}

TEST_F(CuartoIslaPlay, WithoutStakeThePalmSpringsBack) {
    TieRopeToPalm();
    ShootCherry();
    player.Press("AUX_TIERRA");
    EXPECT_FALSE(player.Knows("ATO_ARBOL"));

    // Only the stake and another shot are added; the rope from the first try is still tied.
    player.Press("ESTACA");
    player.Use("MASO", "ESTACA");
    player.Use("ESTACA", "AUX_SUELO_ISLA");
    ShootCherry();
    player.Press("AUX_TIERRA");
    EXPECT_TRUE(player.Knows("ATO_ARBOL"));
}

TEST_F(CuartoIslaPlay, WhoDoesNotDuckIsBlownAway) {
    for (int attempt = 0; attempt < 2; attempt++) {
        // The caption shows the state of the cloud: it has one while asleep and none once hit. The
        // second round expects it back, so the loss must put the cloud to sleep again.
        EXPECT_EQ(player.CaptionOf("NUBE_ISLA"), "Una nube durmiendo");
        ShootCherry();
        EXPECT_EQ(player.CaptionOf("NUBE_ISLA"), "") << "wide awake";
        player.Wait(90);
        EXPECT_EQ(player.Screen(), "Gorila");
        player.CloseScreen();
        EXPECT_TRUE(player.Sees("KETTARO_CUARTO_ISLA"));
        EXPECT_FALSE(player.Sees("AUX_TIERRA"));
    }
    player.WalkTo(520, 440);
}

TEST_F(CuartoIslaPlay, NobodySwimsAway) {
    player.WalkTo(770, 440);
    EXPECT_EQ(player.Screen(), "Pulpo");
    player.CloseScreen();
    EXPECT_TRUE(player.Sees("KETTARO_CUARTO_ISLA"));
    player.Press("ESTACA");
    EXPECT_TRUE(player.Carries("ESTACA"));
}

}  // namespace

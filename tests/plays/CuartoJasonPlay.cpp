/*
 * Plays Quorrin around the sleeper in CUARTO_JASON, whose waking always costs her the round.
 * Coming too near gives the screen jason1, the drone jason2 and talking to him jason3. LoseBy
 * closes the screen and expects her back in the same room, from where the loops try again.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

struct CuartoJasonPlay : testing::Test {
    Player player;

    CuartoJasonPlay() {
        player.SkipOpening();
        player.SwitchTo("Quorrin");
    }

    void LoseBy(const std::string& screen) {
        EXPECT_EQ(player.Screen(), screen);
        player.CloseScreen();
        EXPECT_TRUE(player.IsIn("CUARTO_JASON"));
        EXPECT_TRUE(player.Sees("QUORRIN_CUARTO_JASON"));
    }
};

TEST_F(CuartoJasonPlay, SevenThingsLieBehindHisBack) {
    // Switches off the zone that wakes him when she comes near; otherwise fetching the things
    // could end in jason1.
    player.Learn("DESACTIVA_CHECKZONE_JASON");
    for (std::string thing : {"MASCARA_OXIGENO_ALIEN_INV", "SEMILLA", "LENA_FANTASAM_INV",
                              "BATERIA_INV", "ZANAHORIA", "TUERCA"}) {
        player.Press(thing);
        EXPECT_TRUE(player.Carries(thing)) << thing;
    }
    // The seventh thing stands apart from the loop because it is called FOSFORO_JASON in the room
    // but FOSFORO in the inventory.
    player.Press("FOSFORO_JASON");
    EXPECT_TRUE(player.Carries("FOSFORO"));
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_JASON"));
    EXPECT_EQ(player.Screen(), "");
}

TEST_F(CuartoJasonPlay, HeWakesUpWhenSheComesNear) {
    // This spot is still far enough away; the one in the loop is not.
    player.WalkTo(300, 480);
    EXPECT_EQ(player.Screen(), "");
    for (int attempt = 0; attempt < 2; attempt++) {
        player.WalkTo(560, 440);
        LoseBy("jason1");
    }
}

TEST_F(CuartoJasonPlay, OnlyTalkingWakesHim) {
    player.Look("JASON_CUARTO_JASON");
    player.Grab("JASON_CUARTO_JASON");
    EXPECT_EQ(player.Screen(), "");
    player.Talk("JASON_CUARTO_JASON");
    LoseBy("jason3");
}

TEST_F(CuartoJasonPlay, TheDroneWakesHimBeforeAnybodyIsReady) {
    player.Receive("DRON_INV");
    player.Use("DRON_INV", "JASON_CUARTO_JASON");
    EXPECT_TRUE(player.Carries("DRON_INV")) << "not without the remote";
    player.Learn("AGARRO_CONTROL_DRON");
    for (int attempt = 0; attempt < 2; attempt++) {
        player.Use("DRON_INV", "JASON_CUARTO_JASON");
        LoseBy("jason2");
        // The drone has to come back with every loss, or the second round would have nothing to
        // send.
        EXPECT_TRUE(player.Carries("DRON_INV"));
        EXPECT_FALSE(player.Sees("DRON_JASON"));
        EXPECT_FALSE(player.Sees("CONTROL_DRON"));
    }
}

}  // namespace

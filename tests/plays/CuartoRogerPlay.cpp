/*
 * The fixture plays the intro and leaves Yselde in CUARTO_ROGER. One test collects what lies there
 * and arms the crossbow. The other talks to Roger, who is won over once the actions the story
 * needs are known and the right sentence is chosen.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

constexpr char ROGER[] = "ROGER_CUARTO_ROGER";

struct CuartoRogerPlay : testing::Test {
    Player player;

    // Past the plush rabbit.
    CuartoRogerPlay() {
        player.SkipOpening();
        player.SwitchTo("Yselde");
        player.LetHappen("DELAY_CUARTO_ROGER_INTRO", "DELAY_CUARTO_ROGER");
        EXPECT_TRUE(player.IsIn("CUARTO_ROGER"));
        // Set after the intro, which is therefore played without presses in between.
        player.Hurries = true;
    }
};

TEST_F(CuartoRogerPlay, FiveThingsLieAround) {
    player.Receive("CHUPON");
    // The target is the crossbow's clip in the room. Once it has been picked up, the same call
    // aims at its inventory box.
    player.Use("CHUPON", "BALLESTA");
    EXPECT_TRUE(player.Carries("CHUPON")) << "the crossbow still lies there";
    for (const char* thing :
         {"PELOTA", "BALLESTA", "MONIGOTE_INV", "CONTROL_JABALI_INV", "CAJA_REGALO"}) {
        player.Press(thing);
        EXPECT_TRUE(player.Carries(thing)) << thing;
    }
    player.TakeInHand("CONTROL_JABALI_INV");
    EXPECT_TRUE(player.Carries("CONTROL_JABALI_INV"));

    player.Use("CHUPON", "BALLESTA");
    EXPECT_TRUE(player.Carries("CHUPON")) << "it needs a rope";
    // Stands for tying the rope, the one condition that was still lacking.
    player.Learn("CHUPON_SOGA");
    player.Use("CHUPON", "BALLESTA");
    EXPECT_TRUE(player.Knows("BALLESTA_CHUPON"));
    EXPECT_FALSE(player.Carries("CHUPON"));
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_CONEJO"));
}

TEST_F(CuartoRogerPlay, HeTrustsNobodyButACarrot) {
    player.Press(ROGER);
    // No check follows, but Choose fails by itself if the option is not offered or the answer does
    // not end.
    player.Choose("¿Dónde está tu novia?");
    player.Press(ROGER);
    player.Choose("¿Eres fácil de engañar?");

    player.Receive("ZANAHORIA");
    player.Use("ZANAHORIA", ROGER);
    EXPECT_TRUE(player.Carries("ZANAHORIA"));
    player.Learn("PUSO_ZANAHORIA");
    // Told twice, because this lie changes nothing about Roger: he stays, and the conversation
    // must offer it again.
    for (int attempt = 0; attempt < 2; attempt++) {
        player.Press(ROGER);
        player.Choose("Hay una zanahoria en el otro cuarto.");
        EXPECT_TRUE(player.Knows("CONTO_SABOR"));
        EXPECT_TRUE(player.Plays("Yselde"));
        EXPECT_TRUE(player.Sees(ROGER));
    }

    // With this action known the carrot is "muy grande" in the offered sentence, and that one
    // works.
    player.Learn("LANZO_POCIMA");
    player.Press(ROGER);
    player.Choose("Hay una zanahoria muy grande en el otro cuarto.");
    EXPECT_TRUE(player.Knows("DERROTO_PELUCHE"));
    EXPECT_TRUE(player.IsIn("CUARTO_CONEJO"));
    EXPECT_TRUE(player.Plays("Yselde"));
    EXPECT_FALSE(player.Sees("PELUCHE"));
    player.Press("LAMPA");
    EXPECT_TRUE(player.Carries("LAMPA")) << "the way is free";
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_BRUNAL"));
}

}  // namespace

/*
 * Kettaro goes left after his intro and collects seven things, then combines some in the
 * inventory: helium with the balloon, a stone with the blowpipe.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

TEST(CuartoPrevioSlenderPlay, SevenThingsLieInTheShed) {
    Player player;
    player.Hurries = true;
    player.SkipOpening();
    player.SwitchTo("Kettaro");
    player.LetHappen("DELAY_CUARTO_SLENDER_INTRO", "DELAY_CUARTO_SLENDER");
    player.Leave("IZQUIERDA");

    for (std::string thing : {"SOGA02", "ARDILLA", "GLOBO", "BALDE", "HELIO", "CERBATANA"}) {
        player.Press(thing);
        EXPECT_TRUE(player.Carries(thing)) << thing;
    }
    // Kept out of the loop because it is carried under another name, FOSFORO.
    player.Press("FOSFORO_SLENDER");
    EXPECT_TRUE(player.Carries("FOSFORO"));

    player.Use("HELIO", "GLOBO");
    EXPECT_TRUE(player.Knows("INFLO_GLOBO"));
    EXPECT_FALSE(player.Carries("HELIO"));
    player.Receive("PIEDRA");
    player.Use("PIEDRA", "CERBATANA");
    EXPECT_TRUE(player.Knows("CARGO_CERBATANA"));

    player.Leave("DERECHA");
    EXPECT_TRUE(player.IsIn("CUARTO_SLENDER"));
}

}  // namespace

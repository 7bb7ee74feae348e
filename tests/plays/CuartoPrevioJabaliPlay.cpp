/*
 * Tamblo takes the saw in his first room, goes right and back, then presses PLANET, which serves
 * as the exit to CUARTO_ALIEN.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

TEST(CuartoPrevioJabaliPlay, ASawAndTwoWaysOut) {
    Player player;
    player.SkipOpening();
    player.SwitchTo("Tamblo");
    player.Press("SERRUCHO_INV");
    EXPECT_TRUE(player.Carries("SERRUCHO_INV"));

    player.Leave("DERECHA");
    EXPECT_TRUE(player.IsIn("CUARTO_JABALI"));
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_JABALI"));
    player.Press("PLANET");
    EXPECT_TRUE(player.IsIn("CUARTO_ALIEN"));
}

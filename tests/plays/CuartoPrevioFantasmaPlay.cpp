/*
 * Plays Hollis from his first room: two things are picked up, then one walk tries both exits and
 * comes back.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

TEST(CuartoPrevioFantasmaPlay, ADogAndADroneAndTwoWaysOut) {
    Player player;
    player.SkipOpening();
    player.SwitchTo("Hollis");
    player.Press("PERRITO_INV");
    player.Press("DRON_INV");
    EXPECT_TRUE(player.Carries("PERRITO_INV") && player.Carries("DRON_INV"));
    EXPECT_FALSE(player.Sees("PERRITO_INV"));

    player.Leave("ABAJO");
    EXPECT_TRUE(player.IsIn("CUARTO_TUMBA_ZOMBIES"));
    // Leave builds the arrow's name from the current room, so the unchecked stop between these
    // moves must have a DERECHA arrow.
    player.Leave("IZQUIERDA");
    player.Leave("DERECHA");
    EXPECT_TRUE(player.IsIn("CUARTO_FANTASMA"));
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_FANTASMA"));
}

}  // namespace

/*
 * Starts the final flow by name, without winning the rooms first, and looks for both texts on the
 * win screen.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

TEST(FinalePlay, EndsOnTheWinScreen) {
    Player player;
    player.SkipOpening();
    player.SwitchTo("Dusto");
    player.LetHappen("DELAY_CUARTO_INICIO_FIN", "DELAY_CUARTO_INICIO");
    EXPECT_TRUE(player.HasWon("¡Escaparon todos!"));
    EXPECT_TRUE(player.HasWon("Puntos: "));
}

}  // namespace

/*
 * Plays Quenna's visit to CUARTO_GANADOR, where a dog is traded for a companion, and checks who
 * stands in the room after a change of character. The trade works only after she has spoken to
 * him. Both tests build a Player of their own and share nothing.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

TEST(CuartoGanadorPlay, TheWinnerComesAlongOnceHeHasHisDog) {
    Player player;
    player.SkipOpening();
    player.SwitchTo("Quenna");
    player.Receive("PERRITO_INV");
    player.Leave("IZQUIERDA");
    player.Press("PESCERA_INV");
    player.Press("DISCO");
    EXPECT_TRUE(player.Carries("PESCERA_INV") && player.Carries("DISCO"));

    player.Use("PERRITO_INV", "GANADOR1_CUARTO_GANADOR");
    EXPECT_TRUE(player.Carries("PERRITO_INV")) << "they have not met yet";
    player.Press("GANADOR1_CUARTO_GANADOR");
    EXPECT_TRUE(player.Knows("HABLO_GANADOR_1"));
    player.Use("PERRITO_INV", "GANADOR1_CUARTO_GANADOR");
    EXPECT_FALSE(player.Carries("PERRITO_INV"));
    EXPECT_TRUE(player.Carries("GANADOR1_INV"));

    // Going out and in again shows that man and dog are gone for good, not just until the room is
    // next entered.
    player.Leave("DERECHA");
    player.Leave("IZQUIERDA");
    EXPECT_FALSE(player.Sees("GANADOR1_CUARTO_GANADOR"));
    EXPECT_FALSE(player.Sees("PERRITO_GANADOR_CUARTO_GANADOR"));
}

TEST(CuartoGanadorPlay, NobodyComesAlongToWhoeverWaitsThere) {
    Player player;
    player.SkipOpening();
    player.SwitchTo("Quenna");
    player.Leave("IZQUIERDA");
    // Quenna stays behind in the room while Quorrin is played; coming back must show her alone,
    // with Quorrin still in CUARTO_JASON.
    player.SwitchTo("Quorrin");
    player.SwitchTo("Quenna");
    EXPECT_TRUE(player.Sees("QUENNA_CUARTO_GANADOR"));
    EXPECT_FALSE(player.Sees("QUORRIN_CUARTO_GANADOR"));
    player.SwitchTo("Quorrin");
    EXPECT_TRUE(player.Sees("QUORRIN_CUARTO_JASON"));
}

}  // namespace

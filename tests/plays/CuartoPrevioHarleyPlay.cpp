/*
 * The fixture walks Quorrin to CUARTO_PREVIO_HARLEY, where both tests start. One takes a board and
 * tries the ways out, the last of which hands control to Quenna. The other goes right without the
 * mouse and loses, then uses the mouse and gets through.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

struct CuartoPrevioHarleyPlay : testing::Test {
    Player player;

    CuartoPrevioHarleyPlay() {
        player.SkipOpening();
        player.SwitchTo("Quorrin");
        player.Leave("IZQUIERDA");
        player.Leave("ARRIBA");
        EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_HARLEY"));
    }
};

TEST_F(CuartoPrevioHarleyPlay, ABoardAndTheWayToQuenna) {
    player.Press("MADERA_GRANDE");
    EXPECT_TRUE(player.Carries("TABLA_BRUNAL_INV"));
    EXPECT_FALSE(player.Sees("MADERA_GRANDE"));
    // Both doors lead to the same room, but the way back differs: ABAJO returns by ARRIBA, while
    // ARRIBA returns by IZQUIERDA.
    for (std::string door : {"ABAJO", "ARRIBA"}) {
        player.Leave(door);
        EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_JASON"));
        player.Leave(door == "ABAJO" ? "ARRIBA" : "IZQUIERDA");
        EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_HARLEY"));
    }

    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_RYUK"));
    EXPECT_TRUE(player.Plays("Quenna"));
    // Quorrin has stayed where he was when control passed to Quenna.
    player.SwitchTo("Quorrin");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_HARLEY"));
}

TEST_F(CuartoPrevioHarleyPlay, TheMouseClearsTheWay) {
    player.Leave("DERECHA");
    EXPECT_EQ(player.Screen(), "harley1");
    player.CloseScreen();
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_HARLEY"));
    EXPECT_TRUE(player.Sees("QUORRIN_CUARTO_PREVIO_HARLEY"));

    player.Receive("RATON_INV");
    player.UseAt("RATON_INV", 576, 340);
    EXPECT_FALSE(player.Carries("RATON_INV"));
    EXPECT_TRUE(player.Knows("DERROTO_HARLEY"));
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_HARLEY"));
    player.Leave("DERECHA");
    EXPECT_TRUE(player.IsIn("CUARTO_HARLEY"));
    EXPECT_FALSE(player.Sees("HARLEY_CUARTO_HARLEY"));
}

}  // namespace

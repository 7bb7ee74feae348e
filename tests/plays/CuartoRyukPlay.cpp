#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

void GoIn(Player& player, std::initializer_list<const char*> things) {
    player.SkipOpening();
    player.SwitchTo("Quenna");
    for (const char* thing : things) player.Receive(thing);
    player.Hurries = true;
    player.Leave("DERECHA");
}

TEST(CuartoRyukPlay, AnAppleWinsTheNotebook) {
    Player player;
    GoIn(player, {"MANZANA_RYUK_INV"});
    EXPECT_TRUE(player.IsIn("CUARTO_RYUK"));
    player.Use("MANZANA_RYUK_INV", "RYUK_CUARTO_RYUK");
    EXPECT_TRUE(player.Carries("LIBRO_RYUK_INV"));
    EXPECT_FALSE(player.Carries("MANZANA_RYUK_INV"));

    player.TakeInHand("LIBRO_RYUK_INV");
    player.Choose("Ver");
    EXPECT_EQ(player.Screen(), "LibroAbierto");
    player.CloseScreen();
    player.Leave("IZQUIERDA");
    player.Leave("DERECHA");
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_RYUK"));
}

TEST(CuartoRyukPlay, HeTakesAwayWhoeverHasNoApple) {
    Player player;
    GoIn(player, {"PASTILLA_RYUK_INV", "TERMITA_RYUK_INV"});
    EXPECT_EQ(player.Screen(), "ryuk1");
    player.CloseScreen();
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_RYUK"));
    for (const char* thing : {"PASTILLA_RYUK_INV", "TERMITA_RYUK_INV"}) {
        player.Leave("DERECHA");
        player.Use(thing, "RYUK_CUARTO_RYUK");
        EXPECT_EQ(player.Screen(), "ryuk2");
        player.CloseScreen();
        EXPECT_TRUE(player.Carries(thing));
    }
}

// The notebook has been used, and comes back to him.
void LetNotebookReturn(Player& player) {
    player.SkipOpening();
    player.SwitchTo("Quenna");
    player.Receive("TERMITA_RYUK_INV");
    player.Receive("PASTILLA_RYUK_INV");
    player.Learn("USO_LIBRO_RYUK");
}

}  // namespace

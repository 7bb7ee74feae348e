#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

// Quenna in the spider's room, with what the spider fears.
void GoIn(Player& player) {
    player.SkipOpening();
    player.SwitchTo("Quenna");
    player.Press("LINTERNA_INV");
    player.Leave("ARRIBA");
    player.Receive("SERRUCHO_INV");
    player.Receive("FOSFORO");
    player.Press("PERFUME_ARANA");
    EXPECT_TRUE(player.Carries("PERFUME_INV"));
}

TEST(CuartoAranaPlay, BedAndSpiderAreBeatenAndTheCodeIsRead) {
    Player player;
    GoIn(player);
    player.Press("CAMA_ARANA");
    EXPECT_FALSE(player.Knows("DERROTO_DUENDE"));
    player.Use("SERRUCHO_INV", "CAMA_ARANA");
    EXPECT_TRUE(player.Knows("SERRUCHO_ARANA"));
    player.Press("CAMA_ARANA");
    EXPECT_TRUE(player.Knows("DERROTO_DUENDE"));
    player.Press("GUANTES_HARLEY_INV");
    player.Press("ZAPATOS_INV");
    EXPECT_TRUE(player.Carries("GUANTES_HARLEY_INV") && player.Carries("ZAPATOS_INV"));

    player.Learn("PRENDIO_FOSFORO");
    player.Hurries = true;
    player.Use("LINTERNA_INV", "PIZARRA_ARANA");
    EXPECT_TRUE(player.Sees("ARANA_CUARTO_ARANA"));
    player.Use("FOSFORO", "ARANA_CUARTO_ARANA");
    EXPECT_TRUE(player.Carries("FOSFORO")) << "nothing burns without perfume";
    player.Use("PERFUME_INV", "ARANA_CUARTO_ARANA");
    player.Use("FOSFORO", "ARANA_CUARTO_ARANA");
    EXPECT_TRUE(player.Knows("DERROTO_ARANA"));
    EXPECT_FALSE(player.Sees("ARANA_CUARTO_ARANA"));

    player.Press("MOISES_INV");
    player.Press("CONTROL_DRON_INV");
    EXPECT_TRUE(player.Carries("MOISES_INV") && player.Knows("AGARRO_CONTROL_DRON"));
    player.Use("LINTERNA_INV", "PIZARRA_ARANA");
    EXPECT_TRUE(player.Knows("OBTUVO_CLAVE_TAMBLO"));
    EXPECT_FALSE(player.Carries("LINTERNA_INV"));
}

TEST(CuartoAranaPlay, TheSpiderIsFasterThanWhoeverDoesNothing) {
    Player player;
    GoIn(player);
    player.Use("LINTERNA_INV", "PIZARRA_ARANA");
    EXPECT_EQ(player.Screen(), "arana1");
    player.CloseScreen();
    EXPECT_FALSE(player.Sees("ARANA_CUARTO_ARANA"));

    player.Use("LINTERNA_INV", "PIZARRA_ARANA");
    player.Use("PERFUME_INV", "ARANA_CUARTO_ARANA");
    EXPECT_EQ(player.Screen(), "arana3");
    player.CloseScreen();
    EXPECT_TRUE(player.Carries("PERFUME_INV"));
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_RYUK"));
}

TEST(CuartoAranaPlay, TheGoblinGuardsTheGloves) {
    Player player;
    GoIn(player);
    player.Press("GUANTES_HARLEY_INV");
    EXPECT_EQ(player.Screen(), "arana2");
    player.CloseScreen();
    EXPECT_FALSE(player.Carries("GUANTES_HARLEY_INV"));
    EXPECT_TRUE(player.Sees("GUANTES_HARLEY_INV"));
}

}  // namespace

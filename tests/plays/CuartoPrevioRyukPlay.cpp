/*
 * Quenna collects four things in her first room, then walks through the rooms around it and ends
 * where she began.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

TEST(CuartoPrevioRyukPlay, FourThingsToTakeAndThreeWaysOut) {
    Player player;
    player.SkipOpening();
    player.SwitchTo("Quenna");
    player.Press("LINTERNA_INV");
    player.Press("CELULAR_INV");
    player.Press("MADERA_JABALI_ESC");
    player.Press("PASTILLA_RYUK_INV");
    // The names differ for one of them: MADERA_JABALI_ESC is what lies in the room, MADERA_INV is
    // what she then carries.
    for (const char* thing : {"LINTERNA_INV", "CELULAR_INV", "MADERA_INV", "PASTILLA_RYUK_INV"})
        EXPECT_TRUE(player.Carries(thing)) << thing;
    EXPECT_FALSE(player.Sees("MADERA_JABALI_ESC"));

    player.Leave("ARRIBA");
    EXPECT_TRUE(player.IsIn("CUARTO_ARANA"));
    player.Leave("IZQUIERDA");
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_GANADOR"));
    player.Leave("DERECHA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_RYUK"));
}

}  // namespace

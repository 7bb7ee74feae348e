/*
 * Brings Kettaro by the long way into CUARTO_CLAVE_BENDY, collects three things there, and then
 * tests when the remote works. The fixture plays the whole route, so each test starts with the
 * sword, the dynamite and the remote. Before the monster has come in, the remote does nothing but
 * draw a remark; afterwards one use wins the game.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

// Kettaro has found the store room and taken what lies there.
struct CuartoClaveBendyPlay : testing::Test {
    Player player;

    CuartoClaveBendyPlay() {
        player.Hurries = true;
        player.SkipOpening();
        player.SwitchTo("Kettaro");
        // The way up costs two monsters.
        player.LetHappen("DELAY_CUARTO_SLENDER_INTRO", "DELAY_CUARTO_SLENDER");
        // These two facts are set directly, which spares the fixture the scenes that would light
        // the bomb and load the blowgun.
        player.Learn("PRENDIO_BOMBA");
        player.Learn("CARGO_CERBATANA");
        for (std::string thing : {"ACEITE", "BOMBA_SLENDER", "CAJA_REGALO", "CERBATANA"})
            player.Receive(thing);
        player.Use("ACEITE", "SILLON_JEFF");
        player.Press("SILLON_JEFF");
        // The bomb has to go first, because the gift box is used on BOMBA_PUERTA, the bomb at the
        // door.
        player.Use("BOMBA_SLENDER", "AUX_PUERTA");
        player.Use("CAJA_REGALO", "BOMBA_PUERTA");
        player.Leave("IZQUIERDA");
        player.Use("CERBATANA", "SLENDER_CUARTO_SLENDER");
        player.Leave("ARRIBA");
        EXPECT_TRUE(player.IsIn("CUARTO_CLAVE_BENDY"));
        for (std::string thing : {"ESPADA", "DINAMITA_INV", "CONTROL"}) {
            player.Press(thing);
            EXPECT_TRUE(player.Carries(thing)) << thing;
        }
    }
};

TEST_F(CuartoClaveBendyPlay, TheRemoteWaitsForTheMonster) {
    player.TakeInHand("CONTROL");
    player.UseHeldOn("KETTARO_CUARTO_CLAVE_BENDY");
    player.Learn("DEJO_DINAMITA");
    player.TakeInHand("CONTROL");
    EXPECT_TRUE(player.IsIn("CUARTO_CLAVE_BENDY")) << "only a remark";

    player.Leave("ABAJO");
    EXPECT_TRUE(player.IsIn("CUARTO_SLENDER"));
}

TEST_F(CuartoClaveBendyPlay, OnePressWhileTheMonsterTalksEndsIt) {
    // Kettaro picked up the remote, yet Dusto uses it below, so the test relies on it being within
    // reach of both.
    player.SwitchTo("Dusto");
    player.Learn("DEJO_DINAMITA");
    player.LetHappen("DELAY_CUARTO_BENDY_ENTRA_MONSTRUO", "DELAY_CUARTO_BENDY");
    player.WaitFor("ENTRO_MONSTRUO");
    player.TakeInHand("CONTROL");
    EXPECT_TRUE(player.HasWon("¡Escaparon todos!"));
}

}  // namespace

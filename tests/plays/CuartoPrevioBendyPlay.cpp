/*
 * Plays Dusto before the guarded door and tries out the things lying in that room. The keypad
 * opens only when two conditions meet: the digits are right and OBTUVO_CLAVE_BENDY is known. The
 * second test collects five things and improves three of them, setting facts that other scenes
 * depend on.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

struct CuartoPrevioBendyPlay : testing::Test {
    Player player;

    CuartoPrevioBendyPlay() {
        player.SkipOpening();
        player.SwitchTo("Dusto");
    }

    void Type(const std::string& digits) {
        player.Press("TECLADO_PERRO");
        player.Type(digits);
    }
};

TEST_F(CuartoPrevioBendyPlay, TheWatchdogOpensForTheDigitsThatKettaroHasSeen) {
    // The code is one of four, so it is read from the scene and not fixed here. The wrong entry
    // 1234 is none of them and fails whichever was drawn.
    std::string code =
        player.Read("mcCuartoClaveBendy.mcClaveBendy", {"4172", "6935", "2804", "7519"});
    Type(code);
    EXPECT_FALSE(player.Sees("FLECHA_DERECHA_CUARTO_PREVIO_BENDY")) << "nobody has read them yet";
    player.Learn("OBTUVO_CLAVE_BENDY");
    Type("1234");
    EXPECT_FALSE(player.Sees("FLECHA_DERECHA_CUARTO_PREVIO_BENDY"));
    // A refused entry does not lock the keypad; the right digits still work after it.
    Type(code);
    player.Leave("DERECHA");
    EXPECT_TRUE(player.IsIn("CUARTO_BENDY"));
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_BENDY"));
}

TEST_F(CuartoPrevioBendyPlay, FiveThingsToTakeAndThreeToImprove) {
    for (std::string thing :
         {"RATON_INV", "CAJA_FOSFORO", "RED_METALICA_INV", "VESTIDO_GALA", "ANTENA_INV"}) {
        player.Press(thing);
        EXPECT_TRUE(player.Carries(thing)) << thing;
    }
    player.Receive("FOSFORO");
    player.Use("FOSFORO", "CAJA_FOSFORO");
    EXPECT_TRUE(player.Knows("PRENDIO_FOSFORO"));
    player.Receive("GUANTES_HARLEY_INV");
    player.Use("GUANTES_HARLEY_INV", "RED_METALICA_INV");
    EXPECT_TRUE(player.Knows("COMBINO_GUANTES_RED"));
    // The gloves become part of the net and leave the inventory.
    EXPECT_FALSE(player.Carries("GUANTES_HARLEY_INV"));

    player.Receive("ZAPATOS_INV");
    player.Learn("PIDIO_VESTIDO");
    // Even with PIDIO_VESTIDO set, the dress has no effect until the shoes are added to it.
    player.TakeInHand("VESTIDO_GALA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_BENDY")) << "not barefoot";
    player.Use("ZAPATOS_INV", "VESTIDO_GALA");
    EXPECT_TRUE(player.Knows("VESTIDO_COMPLETO"));
}

}  // namespace

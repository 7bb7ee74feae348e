/*
 * Plays Tamblo against the boar in CUARTO_JABALI. A mechanical hand on a board holds a hanger with
 * a doll on it, and the remote shows it to the boar while Tamblo hides behind the wall board. That
 * starts a countdown in which he must step out and use the scissors. Touching the bomb, running
 * out of time, or using the remote without the doll loses, each with its own screen.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

constexpr char BOAR[] = "JABALI_CUARTO_JABALI";

struct CuartoJabaliPlay : testing::Test {
    Player player;

    CuartoJabaliPlay() {
        player.SkipOpening();
        player.SwitchTo("Tamblo");
        for (const char* thing : {"MADERA_INV", "PERCHERO_INV", "MONIGOTE_INV",
                                  "CONTROL_JABALI_INV", "MANO_MECANICA_INV", "TIJERA_INV"})
            player.Receive(thing);
        player.Hurries = true;
        player.Leave("DERECHA");
    }

    void SetTrap() {
        // Each piece rests on the one before: board, hand, hanger. AUX_PERCHERO_MANO vanishes once
        // the hanger is in place.
        player.Use("MADERA_INV", "AUX_MADERA");
        player.UseAt("MANO_MECANICA_INV", 236, 466);
        player.Use("PERCHERO_INV", "AUX_PERCHERO_MANO");
        EXPECT_FALSE(player.Sees("AUX_PERCHERO_MANO"));
    }

    void ShowHimTheDoll() {
        player.Press("MADERA_PARED_JABALI");
        // He must be out of sight before the remote is used; ACTIVO_TIEMPO_JABALI then marks that
        // the countdown is running.
        EXPECT_FALSE(player.Sees("TAMBLO_CUARTO_JABALI"));
        player.TakeInHand("CONTROL_JABALI_INV");
        EXPECT_TRUE(player.Knows("ACTIVO_TIEMPO_JABALI"));
    }

    void LoseBy(const std::string& screen) {
        EXPECT_EQ(player.Screen(), screen);
        player.CloseScreen();
        EXPECT_TRUE(player.Sees("TAMBLO_CUARTO_JABALI"));
        EXPECT_TRUE(player.Sees("BOMBA_SLENDER"));
        EXPECT_FALSE(player.Carries("BOMBA_SLENDER"));
        EXPECT_FALSE(player.Sees(BOAR));
        // DIRECCIONAL_MADERA is his way out from behind the board, so its absence shows that the
        // loss has brought him back into the open.
        EXPECT_FALSE(player.Sees("DIRECCIONAL_MADERA"));
    }
};

TEST_F(CuartoJabaliPlay, WithoutHisCapeHeIsAPiglet) {
    SetTrap();
    player.Use("MONIGOTE_INV", "PERCHERO_JABALI");
    ShowHimTheDoll();
    // The scissors do nothing while he hides, so he has to step out before the countdown ends.
    player.Use("TIJERA_INV", BOAR);
    EXPECT_FALSE(player.Knows("DERROTO_JABALI")) << "from behind the board";
    player.Press("DIRECCIONAL_MADERA");
    player.Use("TIJERA_INV", BOAR);
    EXPECT_TRUE(player.Knows("DERROTO_JABALI"));
    EXPECT_FALSE(player.Carries("CONTROL_JABALI_INV"));

    player.Press("SKATE");
    player.Press("POLO");
    player.Press("AUX_MANO_OBJETO");
    EXPECT_TRUE(player.Carries("SKATE") && player.Carries("POLO"));
    player.Receive("FOSFORO");
    // An unlit match leaves the bomb as it is; PRENDIO_FOSFORO makes the same use light it.
    player.Use("FOSFORO", "BOMBA_SLENDER");
    EXPECT_FALSE(player.Knows("PRENDIO_BOMBA")) << "the match is not lit";
    player.Learn("PRENDIO_FOSFORO");
    player.Use("FOSFORO", "BOMBA_SLENDER");
    EXPECT_TRUE(player.Knows("PRENDIO_BOMBA"));

    player.Leave("IZQUIERDA");
    player.Leave("DERECHA");
    EXPECT_FALSE(player.Sees(BOAR));
}

TEST_F(CuartoJabaliPlay, TheBombIsHis) {
    player.Press("BOMBA_SLENDER");
    LoseBy("jabali1");
}

TEST_F(CuartoJabaliPlay, HeHoldsTheDollForFiveSeconds) {
    SetTrap();
    player.Use("MONIGOTE_INV", "PERCHERO_JABALI");
    ShowHimTheDoll();
    player.WaitFor("PIERDE_JABALI_2");
    LoseBy("jabali2");

    // Trap and doll are not set up again: they must survive each loss. This time he has stepped
    // out but does nothing, and loses all the same.
    ShowHimTheDoll();
    player.Press("DIRECCIONAL_MADERA");
    player.WaitFor("PIERDE_JABALI_2");
    LoseBy("jabali2");

    // On the way out from behind the board.
    ShowHimTheDoll();
    // Waits almost to the end, so that the time runs out while he is still stepping out. The last
    // call then proves that he can hide and start over after that.
    player.Wait(118);
    player.Press("DIRECCIONAL_MADERA");
    LoseBy("jabali2");
    ShowHimTheDoll();
}

TEST_F(CuartoJabaliPlay, TheRemoteNeedsDollAndHidingPlace) {
    SetTrap();
    player.Press("MADERA_PARED_JABALI");
    // The doll cannot be hung from behind the board, so the trap stays empty for both tries: the
    // first, from hiding, gives jabali3, the second, in the open, jabali4.
    player.Use("MONIGOTE_INV", "PERCHERO_JABALI");
    EXPECT_TRUE(player.Carries("MONIGOTE_INV")) << "out of reach";
    player.TakeInHand("CONTROL_JABALI_INV");
    LoseBy("jabali3");
    player.TakeInHand("CONTROL_JABALI_INV");
    LoseBy("jabali4");
}

}  // namespace

/*
 * Plays Hollis against the ghost who guards the far part of CUARTO_FANTASMA. The skateboard with
 * the cradle on it is the bait, crossing the line brings the ghost out, and the remote then draws
 * her away. While she is gone, wood has to be laid and lit with a burning match. Each loss test
 * stops one step earlier or later along this chain and expects its own screen, fantasma1 to
 * fantasma3.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

constexpr char GHOST[] = "FANTASMA_CUARTO_FANTASMA";

struct CuartoFantasmaPlay : testing::Test {
    Player player;

    CuartoFantasmaPlay() {
        player.SkipOpening();
        player.SwitchTo("Hollis");
        player.Leave("DERECHA");
        player.Hurries = true;
        for (const char* thing :
             {"SKATE_INV", "CONTROL_INV", "MOISES_INV", "LENA_FANTASAM_INV", "FOSFORO"})
            player.Receive(thing);
    }

    void CrossTheLine() { player.WalkTo(480, 450); }

    void LayTrap() {
        player.Use("SKATE_INV", "AUX_SKATE");
        // The cradle goes onto the skateboard, not the floor, so the skateboard must be laid
        // first.
        player.Use("MOISES_INV", "SKATE_FANTASMA");
        EXPECT_FALSE(player.Carries("SKATE_INV") || player.Carries("MOISES_INV"));
    }

    // A loss must hand the remote back, since using it takes it out of the inventory, and must
    // hide the ghost so that the line can be crossed again.
    void LoseBy(const std::string& screen) {
        EXPECT_EQ(player.Screen(), screen);
        player.CloseScreen();
        EXPECT_TRUE(player.Sees("HOLLIS_CUARTO_FANTASMA"));
        EXPECT_FALSE(player.Sees(GHOST));
        EXPECT_TRUE(player.Carries("CONTROL_INV"));
    }
};

TEST_F(CuartoFantasmaPlay, SheLeavesHerPaintingForACradleAndItBurns) {
    // Trying the remote before there is a trap must not use it up; it is needed after the line is
    // crossed.
    player.TakeInHand("CONTROL_INV");
    player.Use("MOISES_INV", "AUX_SKATE");
    EXPECT_TRUE(player.Carries("MOISES_INV")) << "it has no wheels";
    LayTrap();

    CrossTheLine();
    EXPECT_TRUE(player.Knows("PUSO_MUNECA_FANTASMA"));
    player.TakeInHand("CONTROL_INV");
    EXPECT_FALSE(player.Carries("CONTROL_INV"));
    // The wood must lie there before the match has a target, and an unlit match is refused without
    // being lost.
    player.Use("LENA_FANTASAM_INV", "AUX_LENA");
    player.Use("FOSFORO", "LENA_FANTASMA");
    EXPECT_TRUE(player.Carries("FOSFORO")) << "it is not lit";
    player.Learn("PRENDIO_FOSFORO");
    player.Use("FOSFORO", "LENA_FANTASMA");
    EXPECT_TRUE(player.Knows("DERROTO_FANTASMA"));
    EXPECT_FALSE(player.Sees(GHOST) || player.Sees("CUADRO_FANTASMA"));

    for (const char* prize : {"HONDA_INV", "CANASTA", "TIJERA_INV", "MASO", "POCIMA"}) {
        player.Press(prize);
        EXPECT_TRUE(player.Carries(prize)) << prize;
    }
    player.Press("SOGA_ISLA");
    EXPECT_TRUE(player.Carries("SOGA_INV"));

    player.TakeInHand("CANASTA");
    player.TakeInHand("CANASTA");
    player.Use("CEREZA", "HONDA_INV");
    EXPECT_TRUE(player.Knows("COLOCO_CEREZA"));
    // The basket still yields a cherry after the first one has been loaded into HONDA_INV.
    player.TakeInHand("CANASTA");
    EXPECT_TRUE(player.Carries("CEREZA")) << "one more";
    player.Leave("IZQUIERDA");
    EXPECT_EQ(player.Screen(), "");
}

TEST_F(CuartoFantasmaPlay, SheScaresWhoeverCrossesTheLine) {
    for (int attempt = 0; attempt < 2; attempt++) {
        CrossTheLine();
        LoseBy("fantasma1");
    }
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_FANTASMA"));
}

TEST_F(CuartoFantasmaPlay, TheRemoteCannotWait) {
    // The trap is laid once for both rounds, so a loss has to leave it standing.
    LayTrap();
    for (int attempt = 0; attempt < 2; attempt++) {
        CrossTheLine();
        player.WaitFor("PIERDE_FANTASMA_2");
        player.Settle();
        LoseBy("fantasma2");
    }
}

TEST_F(CuartoFantasmaPlay, SheCatchesTheSkateboardAndReturns) {
    LayTrap();
    for (int attempt = 0; attempt < 2; attempt++) {
        CrossTheLine();
        player.TakeInHand("CONTROL_INV");
        // Whatever she does while the ghost is away has to be undone by the loss: the wood returns
        // to the inventory and the scissors lie in the room again.
        player.Press("TIJERA_INV");
        player.Use("LENA_FANTASAM_INV", "AUX_LENA");
        player.WaitFor("PIERDE_FANTASMA_3");
        player.Settle();
        LoseBy("fantasma3");
        EXPECT_TRUE(player.Carries("LENA_FANTASAM_INV"));
        EXPECT_TRUE(player.Sees("TIJERA_INV") && !player.Carries("TIJERA_INV"));
    }
}

}  // namespace

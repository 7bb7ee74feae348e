/*
 * The fixture stands the winner in CUARTO_PREVIO_JASON, and GiveAll hands him the three things he
 * needs. From there one test throws the drone, which passes control to the winner for a limited
 * time, first letting that time run out and then using it. The other lets him say thanks and
 * checks that Quorrin can walk on.
 */
#include <gtest/gtest.h>

#include <utility>

#include "tests/plays/Player.h"

namespace {

constexpr char WINNER[] = "GANADOR1_CUARTO_PREVIO_JASON";

struct CuartoPrevioJasonPlay : testing::Test {
    Player player;

    // Quorrin comes with the winner and what he needs, but for the pen.
    CuartoPrevioJasonPlay() {
        player.SkipOpening();
        player.SwitchTo("Quorrin");
        player.Receive("GANADOR1_INV");
        player.Receive("LIBRO_RYUK_INV");
        player.Receive("CELULAR_INV");
        player.Leave("IZQUIERDA");
        player.Press("LAPICERO_LIBRO_INV");
        EXPECT_TRUE(player.Carries("LAPICERO_LIBRO_INV"));
        EXPECT_FALSE(player.Sees(WINNER));
        player.Use("GANADOR1_INV", "AUX_GANADOR_PERRO");
        EXPECT_TRUE(player.Sees(WINNER));
        EXPECT_TRUE(player.Sees("PERRITO_GANADOR_CUARTO_PREVIO_JASON"));
        EXPECT_FALSE(player.Carries("GANADOR1_INV"));
    }

    void Give(const std::string& thing) {
        player.TakeInHand(thing);
        // Pressing the notebook in the inventory opens a menu first, and this option puts it in
        // hand. The phone and the pen need no such answer here.
        if (thing == "LIBRO_RYUK_INV") player.Choose("Agarrar");
        player.UseHeldOn(WINNER);
        EXPECT_FALSE(player.Carries(thing)) << thing;
    }

    void GiveAll() {
        Give("LIBRO_RYUK_INV");
        Give("CELULAR_INV");
        Give("LAPICERO_LIBRO_INV");
    }

    // Needs Quorrin in CUARTO_JASON with the drone. Afterwards the winner is played with his own
    // inventory: the three things given to him, and no map.
    void ThrowDrone() {
        player.Use("DRON_INV", "JASON_CUARTO_JASON");
        EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_JASON"));
        EXPECT_TRUE(player.Plays("Ganador1"));
        for (const char* thing : {"CELULAR_INV", "LAPICERO_LIBRO_INV", "LIBRO_RYUK_INV"})
            EXPECT_TRUE(player.Carries(thing)) << thing;
        EXPECT_FALSE(player.Carries("MAPA"));
    }
};

TEST_F(CuartoPrevioJasonPlay, TheWinnerHasTenSeconds) {
    GiveAll();
    player.Receive("DRON_INV");
    player.Learn("AGARRO_CONTROL_DRON");
    player.Leave("DERECHA");

    ThrowDrone();
    // Nothing is pressed meanwhile, so his time runs out. The loss gives the drone back to
    // Quorrin, which makes the second throw possible.
    player.WaitFor("PIERDE_JASON_4");
    EXPECT_TRUE(player.Carries("MAPA")) << "Quorrin has everything again";
    EXPECT_EQ(player.Screen(), "jason4");
    player.CloseScreen();
    EXPECT_TRUE(player.IsIn("CUARTO_JASON"));
    EXPECT_TRUE(player.Plays("Quorrin"));
    EXPECT_TRUE(player.Carries("MAPA"));
    EXPECT_TRUE(player.Carries("DRON_INV"));
    EXPECT_FALSE(player.Carries("CELULAR_INV"));

    player.Hurries = true;
    ThrowDrone();
    // Settle fails after Patience frames, so with 10 the pen used on the winner himself must not
    // start anything long. The old value is put back for the next steps.
    int patience = std::exchange(player.Patience, 10);
    player.Use("LAPICERO_LIBRO_INV", WINNER);
    player.Patience = patience;
    player.Use("LAPICERO_LIBRO_INV", "LIBRO_RYUK_INV");
    EXPECT_FALSE(player.Knows("USO_LIBRO_RYUK")) << "he does not know the face yet";
    // Looking at the phone makes the difference: the same use of the pen on the notebook works
    // after it.
    player.TakeInHand("CELULAR_INV");
    player.Choose("Ver");
    EXPECT_EQ(player.Screen(), "Celular");
    player.CloseScreen();
    player.Use("LAPICERO_LIBRO_INV", "LIBRO_RYUK_INV");
    EXPECT_TRUE(player.Knows("USO_LIBRO_RYUK"));
}

TEST_F(CuartoPrevioJasonPlay, TheyPartAsFriends) {
    GiveAll();
    player.LetHappen("DELAY_CUARTO_PREVIO_JASON_AGRADECE", "DELAY_CUARTO_PREVIO_JASON");
    EXPECT_TRUE(player.Plays("Quorrin"));
    player.Leave("ARRIBA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_HARLEY"));
}

}  // namespace

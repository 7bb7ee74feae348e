/*
 * Kettaro must get rid of Slender and Jeff together, and the tests take the plan apart. The full
 * order is: oil and push the chair, lay the lit bomb at the door, put the present on it, hide to
 * the left, shoot. Each other test leaves something out and names the screen that follows. LoseBy
 * then checks that the things are back, so several losses fit in one test.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

// Kettaro comes in with everything that the plan needs, or nearly.
struct CuartoSlenderPlay : testing::Test {
    Player player;

    CuartoSlenderPlay() {
        player.Hurries = true;
        player.SkipOpening();
        player.SwitchTo("Kettaro");
        player.LetHappen("DELAY_CUARTO_SLENDER_INTRO", "DELAY_CUARTO_SLENDER");
        for (std::string thing : {"ACEITE", "BOMBA_SLENDER", "CAJA_REGALO", "CERBATANA"})
            player.Receive(thing);
        player.Learn("PRENDIO_BOMBA");
        player.Learn("CARGO_CERBATANA");
    }

    // The oil comes first, since a press on the dry chair does not move it. ACEITE is not among
    // the things LoseBy expects back.
    void PushChair() {
        player.Use("ACEITE", "SILLON_JEFF");
        player.Press("SILLON_JEFF");
        EXPECT_TRUE(player.Knows("EMPUJO_JEFF"));
    }

    // The room is a parameter because a loss while hiding goes on in CUARTO_PREVIO_SLENDER. It
    // also names his clip there, for example KETTARO_CUARTO_SLENDER.
    void LoseBy(const std::string& screen, const std::string& goesOnIn = "CUARTO_SLENDER") {
        EXPECT_EQ(player.Screen(), screen);
        player.CloseScreen();
        EXPECT_TRUE(player.IsIn(goesOnIn));
        EXPECT_TRUE(player.Plays("Kettaro"));
        EXPECT_TRUE(player.Sees("KETTARO_" + goesOnIn));
        for (std::string thing : {"BOMBA_SLENDER", "CAJA_REGALO", "CERBATANA"})
            EXPECT_TRUE(player.Carries(thing)) << thing;
        // A walk to one fixed point, so that the next attempt does not start from wherever the
        // loss put him.
        player.WalkTo(300, 480);
    }
};

TEST_F(CuartoSlenderPlay, OnePresentForBothOpensTheWayUp) {
    player.Press("SLENDER_CUARTO_SLENDER");
    player.Press("SILLON_JEFF");
    EXPECT_FALSE(player.Knows("EMPUJO_JEFF")) << "too heavy";
    PushChair();

    player.Use("CERBATANA", "SLENDER_CUARTO_SLENDER");
    // Forgets what the fixture set, to show that an unlit bomb is not laid.
    player.Unlearn("PRENDIO_BOMBA");
    player.Use("BOMBA_SLENDER", "AUX_PUERTA");
    EXPECT_FALSE(player.Knows("DEJO_BOMBA_PUERTA")) << "not lit";
    player.Learn("PRENDIO_BOMBA");
    player.Use("BOMBA_SLENDER", "AUX_PUERTA");
    player.Use("CAJA_REGALO", "BOMBA_PUERTA");
    // The shot is refused while he stands in the open. It counts after the IZQUIERDA arrow below
    // has been pressed.
    player.Use("CERBATANA", "SLENDER_CUARTO_SLENDER");
    EXPECT_TRUE(player.Carries("CERBATANA")) << "not before their eyes";
    player.Leave("IZQUIERDA");
    player.Use("CERBATANA", "SLENDER_CUARTO_SLENDER");
    EXPECT_TRUE(player.Knows("DERROTO_SLENDER"));
    EXPECT_FALSE(player.Sees("SLENDER_CUARTO_SLENDER"));

    // Out and in again: Slender must still be gone when the room is entered anew.
    player.Leave("IZQUIERDA");
    player.Leave("DERECHA");
    EXPECT_FALSE(player.Sees("SLENDER_CUARTO_SLENDER"));
    player.Leave("ARRIBA");
    EXPECT_TRUE(player.IsIn("CUARTO_CLAVE_BENDY") && player.Knows("OBTUVO_CLAVE_BENDY"));
}

TEST_F(CuartoSlenderPlay, TheBombAloneWakesThemBoth) {
    player.Use("BOMBA_SLENDER", "AUX_PUERTA");
    player.WaitFor("DEJO_BOMBA_PUERTA");
    player.Wait(270);
    LoseBy("SlenderJeff");

    PushChair();
    player.Use("BOMBA_SLENDER", "AUX_PUERTA");
    // The same 270 frames as above, but with the chair pushed beforehand the loss is Slender1
    // instead of SlenderJeff.
    player.Wait(270);
    LoseBy("Slender1");
}

TEST_F(CuartoSlenderPlay, WhoHidesWithoutShootingIsFetched) {
    player.Use("BOMBA_SLENDER", "AUX_PUERTA");
    player.Leave("IZQUIERDA");
    // Hiding alone gains nothing: without present and shot the bomb's time runs out as it does in
    // the room.
    player.Wait(270);
    LoseBy("SlenderJeff_Salio", "CUARTO_PREVIO_SLENDER");
    player.Leave("DERECHA");
    EXPECT_TRUE(player.Sees("SLENDER_CUARTO_SLENDER"));
}

// The plan is complete here but for PushChair, and so Jeff is the one who is left.
TEST_F(CuartoSlenderPlay, JeffSurvivesWhereHeSits) {
    player.Use("BOMBA_SLENDER", "AUX_PUERTA");
    player.Use("CAJA_REGALO", "BOMBA_PUERTA");
    player.Leave("IZQUIERDA");
    player.Use("CERBATANA", "SLENDER_CUARTO_SLENDER");
    LoseBy("Jeff_Salio", "CUARTO_PREVIO_SLENDER");
}

TEST_F(CuartoSlenderPlay, OneOfThemIsNotEnough) {
    player.Use("BOMBA_SLENDER", "SLENDER_CUARTO_SLENDER");
    LoseBy("Jeff1");
    player.Use("BOMBA_SLENDER", "SILLON_JEFF");
    LoseBy("Slender1");
    PushChair();
    // A point is pressed instead of SILLON_JEFF, because the chair has been pushed away from
    // there.
    player.UseAt("BOMBA_SLENDER", 404, 420);
    EXPECT_TRUE(player.Carries("BOMBA_SLENDER")) << "only butter is left there";
    player.Use("BOMBA_SLENDER", "SLENDER_CUARTO_SLENDER");
    LoseBy("Jeff1");
}

}  // namespace

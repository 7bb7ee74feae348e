/*
 * Plays Bendy's room as Dusto: trapping the guard, waking the wolf, and meeting the lady and the
 * monster. The fixture runs the room's intro and hands over the things for the trap. Tests about
 * the trap start with `LureGuardAway`, and those about what comes later skip it with `BeatGuard`.
 * Defeats put Dusto back in the room, which lets one test try several endings in a row.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

// The room's timed flows hang on this item, and `LetHappen` starts them by name without waiting
// for the game to reach them.
constexpr char HOLDER[] = "DELAY_CUARTO_BENDY";
constexpr char DUSTO[] = "DUSTO_CUARTO_BENDY";

struct CuartoBendyPlay : testing::Test {
    Player player;

    CuartoBendyPlay() {
        player.SkipOpening();
        player.SwitchTo("Dusto");
        player.LetHappen("DELAY_CUARTO_BENDY_INTRO", HOLDER);
        for (std::string thing : {"PELOTA", "SKATE", "TABLA_BRUNAL_INV", "ESPADA"})
            player.Receive(thing);
    }

    // The ball works only from the upper level, so this leaves Dusto up there. A caller that wants
    // to lay the trap on the ground has to go down first.
    void LureGuardAway() {
        player.Leave("SUBIR");
        player.Use("PELOTA", "AUX_SUELO_BENDY");
        EXPECT_TRUE(player.Knows("SALIO_BANDY"));
    }

    // A shortcut past the trap: the guard's watch is switched off first, then the flow that
    // follows his defeat is started directly.
    void BeatGuard() {
        player.Learn("DESACTIVA_CHECKZONE_BENDY");
        player.LetHappen("DELAY_CUARTO_BENDY_BENDY_DESNUDO", HOLDER);
    }

    void LoseBy(const std::string& screen) {
        EXPECT_EQ(player.Screen(), screen);
        player.CloseScreen();
        EXPECT_TRUE(player.IsIn("CUARTO_BENDY"));
    }

    // The guard is back after fourteen seconds.
    void LoseTrapBy(const std::string& screen) {
        // The game runs at 26 frames a second, so this waits 364 frames.
        player.Wait(14 * 26);
        LoseBy(screen);
        EXPECT_TRUE(player.Sees(DUSTO) && player.Sees("BANDY_CUARTO_BENDY"));
        // The things laid out come back after a defeat, which the next attempt in the same test
        // relies on.
        for (std::string thing : {"PELOTA", "SKATE", "TABLA_BRUNAL_INV"})
            EXPECT_TRUE(player.Carries(thing)) << thing;
    }
};

TEST_F(CuartoBendyPlay, ASkateboardAndABoardStopTheGuard) {
    player.Use("PELOTA", "AUX_SUELO_BENDY");
    player.Use("SKATE", "AUX_SUELO_BENDY");
    player.Use("ESPADA", "BANDY_CUARTO_BENDY");
    // With the guard still watching, neither the ball nor the skateboard can be laid out, so both
    // are still carried.
    EXPECT_TRUE(player.Carries("PELOTA") && player.Carries("SKATE")) << "he looks";
    LureGuardAway();
    player.Leave("BAJAR");
    player.UseAt("SKATE", 240, 470);
    player.UseAt("TABLA_BRUNAL_INV", 560, 240);
    player.WaitFor("DERROTO_BENDY");

    player.Press("MUNECO_BANDY_D");
    EXPECT_TRUE(player.Carries("DISFRAZ") && player.Knows("COLOCO_GUANTES"));
    player.Press("LLAVE_INGLESA");
    EXPECT_TRUE(player.Carries("LLAVE_INGLESA"));
    EXPECT_FALSE(player.Sees("FLECHA_DERECHA_CUARTO_BENDY"));
    player.Press("TABLERO_BANDY");
    EXPECT_TRUE(player.Sees("FLECHA_DERECHA_CUARTO_BENDY"));

    // Walks beyond x 500, where the guard would otherwise catch him, to show that the line no
    // longer matters once he is beaten.
    player.WalkTo(560, 430);
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_BENDY"));
}

TEST_F(CuartoBendyPlay, TheGuardSeesWhoeverCrossesHisLine) {
    // Three depths at the same x, so the line can't be passed along the back or the front of the
    // room.
    for (int y : {380, 430, 488}) {
        player.WalkTo(500, y);
        LoseBy("Bendy02");
        EXPECT_TRUE(player.Sees(DUSTO));
    }
}

// Each round leaves out part of the trap, and where Dusto stands when the guard returns picks the
// ending: Bendy03 on the upper level, Bendy04 below. The last round lays the skateboard and climbs
// back up, so it ends like the first one, in which nothing was laid.
TEST_F(CuartoBendyPlay, HalfATrapIsNone) {
    LureGuardAway();
    LoseTrapBy("Bendy03");

    LureGuardAway();
    player.Leave("BAJAR");
    player.Use("TABLA_BRUNAL_INV", "AUX_PARED_BENDY");
    LoseTrapBy("Bendy04");

    LureGuardAway();
    player.Leave("BAJAR");
    player.Use("SKATE", "AUX_SUELO_BENDY");
    LoseTrapBy("Bendy04");

    LureGuardAway();
    player.Leave("BAJAR");
    player.Use("SKATE", "AUX_SUELO_BENDY");
    player.Leave("SUBIR");
    LoseTrapBy("Bendy03");
}

TEST_F(CuartoBendyPlay, ColdWaterWakesTheWolf) {
    player.Look("SILUETA_LOBO");
    player.Talk("SILUETA_LOBO");
    BeatGuard();
    player.Talk("SILUETA_LOBO");
    player.Receive("VASO");
    player.Use("VASO", "SILUETA_LOBO");
    // The failed try from the ground must not use up the glass, as the same one is needed again
    // from above.
    EXPECT_FALSE(player.Knows("DESPERTO_LOBO")) << "not from below";
    player.Leave("SUBIR");
    player.Talk("SILUETA_LOBO");
    player.Use("VASO", "SILUETA_LOBO");
    player.Leave("BAJAR");
    EXPECT_TRUE(player.Carries("BORIS_INV"));
    EXPECT_TRUE(player.Sees(DUSTO) && player.Sees("PUERTA_JAULA"));
    // With the wolf awake and carried along as BORIS_INV, the way up is closed.
    EXPECT_FALSE(player.Sees("FLECHA_SUBIR_CUARTO_BENDY"));
}

// Even with the full costume ready, using it on the upper level must leave Dusto visible and able
// to climb down.
TEST_F(CuartoBendyPlay, NobodyDressesUpOnTopOfTheCage) {
    BeatGuard();
    player.Receive("DISFRAZ");
    player.Learn("TRAJE_COMPLETO");
    player.Leave("SUBIR");
    player.Use("DISFRAZ", "SILUETA_LOBO");
    player.Leave("BAJAR");
    EXPECT_TRUE(player.Sees(DUSTO));
}

TEST_F(CuartoBendyPlay, TheLadyTurnsHerBackForOneSentence) {
    BeatGuard();
    player.Learn("PUSO_TRAJE");
    player.LetHappen("DELAY_CUARTO_BENDY_ENTRA_ALICE_CUARTO", HOLDER);
    player.WaitFor("USAR_ESPADA");
    // At 26 frames a second this is about 23 seconds, enough for the chance to strike to pass
    // unused. In the second round the sword follows USAR_ESPADA at once and wins.
    player.Wait(600);
    LoseBy("Alice2");
    EXPECT_FALSE(player.Sees("ALICE_CUARTO_BENDY"));
    player.LetHappen("DELAY_CUARTO_BENDY_ENTRA_ALICE_CUARTO", HOLDER);
    player.WaitFor("USAR_ESPADA");
    player.Use("ESPADA", "ALICE_CUARTO_BENDY");
    EXPECT_TRUE(player.Knows("DERROTO_ALICE") && player.Carries("ALICE_INV"));
    EXPECT_TRUE(player.Sees(DUSTO) && player.Plays("Dusto"));
}

TEST_F(CuartoBendyPlay, TheMonsterTalksBeforeItAttacks) {
    BeatGuard();
    player.LetHappen("DELAY_CUARTO_BENDY_ENTRA_MONSTRUO", HOLDER);
    player.WaitFor("ENTRO_MONSTRUO");
    player.Wait(600);
    LoseBy("Bendy");
    // The defeat also forgets that the monster came in, so its entrance can happen again.
    EXPECT_FALSE(player.Knows("ENTRO_MONSTRUO"));
    EXPECT_TRUE(player.Sees(DUSTO));
}

}  // namespace

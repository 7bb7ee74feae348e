/*
 * Plays Yselde's attempts to get past the creature in CUARTO_CONEJO. Walking right, jumping off
 * the pile and using the balloon from the ground each lose with a screen of their own. Six bricks
 * make a pile she can climb, and only from the top does the inflated balloon carry her across. On
 * the far side the carrot can be laid down and treated with the potion, once she has learned why.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

struct CuartoConejoPlay : testing::Test {
    Player player;

    CuartoConejoPlay() {
        player.SkipOpening();
        player.SwitchTo("Yselde");
        player.Press("FICHAS_SCENE");
        player.Leave("DERECHA");
        EXPECT_TRUE(player.IsIn("CUARTO_CONEJO"));
        player.Hurries = true;
    }

    void BuildPile() {
        // All six bricks go under the one name FICHA_LEGO, which leaves the inventory only when
        // the last is laid.
        for (int brick = 0; brick < 6; brick++) player.Use("FICHA_LEGO", "AUX_FICHAS");
        EXPECT_FALSE(player.Carries("FICHA_LEGO"));
    }

    void CrossOver() {
        BuildPile();
        player.Receive("GLOBO");
        player.Learn("INFLO_GLOBO");
        // She has to be up on the pile before the balloon is taken in hand; from the ground the
        // same move ends in PelucheGlobo.
        player.Press("FICHAS_CONEJO");
        player.TakeInHand("GLOBO");
        EXPECT_TRUE(player.Knows("CRUZO_CONEJO"));
        EXPECT_FALSE(player.Sees("FICHAS_CONEJO"));
    }

    void LoseBy(const std::string& screen) {
        EXPECT_EQ(player.Screen(), screen);
        player.CloseScreen();
        EXPECT_TRUE(player.Sees("YSELDE_CUARTO_CONEJO"));
    }
};

TEST_F(CuartoConejoPlay, FourThingsLieOnThisSide) {
    // Picking things up on the near side must not bring the creature down on her.
    for (const char* thing : {"RESORTERA", "CHUPON", "PIEDRA", "LAMPA"}) {
        player.Press(thing);
        EXPECT_TRUE(player.Carries(thing)) << thing;
    }
    player.TakeInHand("RESORTERA");
    EXPECT_TRUE(player.Carries("RESORTERA")) << "there is no reason to jump";
    player.Receive("SOGA02");
    // The rope is used up here and lives on only as the fact CHUPON_SOGA.
    player.Use("SOGA02", "CHUPON");
    EXPECT_TRUE(player.Knows("CHUPON_SOGA"));
    EXPECT_FALSE(player.Carries("SOGA02"));
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_BRUNAL"));
}

TEST_F(CuartoConejoPlay, HeCatchesWhoeverComesNear) {
    for (int attempt = 0; attempt < 2; attempt++) {
        player.Leave("DERECHA");
        LoseBy("Peluche");
    }
}

TEST_F(CuartoConejoPlay, SheClimbsThePile) {
    player.Use("FICHA_LEGO", "AUX_FICHAS");
    // One brick is not enough to climb on. The loop below starts at 1, so it adds the five that
    // are missing.
    player.Press("FICHAS_CONEJO");
    EXPECT_FALSE(player.Knows("SUBIO_FICHAS"));
    for (int brick = 1; brick < 6; brick++) player.Use("FICHA_LEGO", "AUX_FICHAS");
    player.Press("FICHAS_CONEJO");
    EXPECT_TRUE(player.Knows("SUBIO_FICHAS"));
    player.Press("FLECHA_BAJA_FICHAS");
    EXPECT_FALSE(player.Knows("SUBIO_FICHAS"));
    player.Press("FICHAS_CONEJO");
    player.Press("FLECHA_SALTA_FICHAS");
    LoseBy("PelucheSalto");
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_BRUNAL"));
}

TEST_F(CuartoConejoPlay, TheBalloonAloneIsNotHighEnough) {
    player.Receive("GLOBO");
    player.Learn("INFLO_GLOBO");
    player.TakeInHand("GLOBO");
    LoseBy("PelucheGlobo");
    EXPECT_TRUE(player.Carries("GLOBO"));
}

TEST_F(CuartoConejoPlay, ACarrotGrowsOnTheFarSide) {
    player.Receive("ZANAHORIA");
    player.Receive("POCIMA");
    CrossOver();
    player.Use("ZANAHORIA", "AUX_FICHAS");
    EXPECT_TRUE(player.Carries("ZANAHORIA")) << "she has not seen a real rabbit";
    // Going back is as deadly as going over, but this loss leaves her on the far side: the next
    // step to the right reaches CUARTO_ROGER instead of ending in Peluche again.
    player.Leave("IZQUIERDA");
    LoseBy("PelucheCruzo");

    player.Leave("DERECHA");
    EXPECT_TRUE(player.IsIn("CUARTO_ROGER"));
    player.Leave("IZQUIERDA");
    // The visit next door has given her the reason to part with the carrot, so from here on only
    // the place matters: AUX2 is refused, AUX_FICHAS accepted.
    player.Use("ZANAHORIA", "AUX2");
    EXPECT_TRUE(player.Carries("ZANAHORIA")) << "the wrong side";
    player.Use("ZANAHORIA", "AUX_FICHAS");
    EXPECT_TRUE(player.Sees("ZANAHORIA_PISO"));
    player.Use("POCIMA", "ZANAHORIA_PISO");
    EXPECT_TRUE(player.Carries("POCIMA")) << "no reason to make it bigger";
    player.Learn("CONTO_SABOR");
    player.Use("POCIMA", "ZANAHORIA_PISO");
    EXPECT_TRUE(player.Knows("LANZO_POCIMA"));
}

}  // namespace

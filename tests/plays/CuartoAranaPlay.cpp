/*
 * Plays the spider's room as Quenna, with its two opponents, the goblin and the spider. The
 * fixture collects the lantern and the perfume on the way in. A defeat doesn't end the visit:
 * `LoseBy` closes the losing screen and checks that Quenna is back and the spider gone, so a test
 * can lose and carry on in the same room.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

constexpr char SPIDER[] = "ARANA_CUARTO_ARANA";

struct CuartoAranaPlay : testing::Test {
    Player player;

    CuartoAranaPlay() {
        player.SkipOpening();
        player.SwitchTo("Quenna");
        player.Press("LINTERNA_INV");
        player.Leave("ARRIBA");
        player.Press("PERFUME_ARANA");
        EXPECT_TRUE(player.Carries("PERFUME_INV"));
    }

    void LoseBy(const std::string& screen) {
        EXPECT_EQ(player.Screen(), screen);
        player.CloseScreen();
        EXPECT_TRUE(player.Sees("QUENNA_CUARTO_ARANA"));
        EXPECT_FALSE(player.Sees(SPIDER));
    }
};

// Reaching for the gloves while the goblin is unbeaten loses the round, and the gloves stay
// behind. The bed does nothing until it has been sawn, after which pressing it defeats the goblin
// and the things can be taken.
TEST_F(CuartoAranaPlay, TheBedFallsOnTheGoblin) {
    player.Press("GUANTES_HARLEY_INV");
    LoseBy("arana2");
    EXPECT_FALSE(player.Carries("GUANTES_HARLEY_INV"));
    player.Press("CAMA_ARANA");
    EXPECT_FALSE(player.Knows("DERROTO_DUENDE"));

    player.Receive("SERRUCHO_INV");
    player.Use("SERRUCHO_INV", "CAMA_ARANA");
    player.Press("CAMA_ARANA");
    EXPECT_TRUE(player.Knows("DERROTO_DUENDE"));
    player.Press("GUANTES_HARLEY_INV");
    player.Press("ZAPATOS_INV");
    EXPECT_TRUE(player.Carries("GUANTES_HARLEY_INV") && player.Carries("ZAPATOS_INV"));
}

TEST_F(CuartoAranaPlay, PerfumeAndAMatchBeatTheSpider) {
    player.Receive("FOSFORO");
    player.Hurries = true;
    // Shining the lantern on the blackboard brings the spider out as long as she is unbeaten. The
    // same line further down yields the code instead.
    player.Use("LINTERNA_INV", "PIZARRA_ARANA");
    player.Use("FOSFORO", SPIDER);
    player.Use("PERFUME_INV", SPIDER);
    // Perfume has been used by now, but the match counts only once PRENDIO_FOSFORO is known, and a
    // failed try doesn't use it up.
    player.Use("FOSFORO", SPIDER);
    EXPECT_TRUE(player.Carries("FOSFORO")) << "it is not lit";
    player.Learn("PRENDIO_FOSFORO");
    player.Use("FOSFORO", SPIDER);
    EXPECT_TRUE(player.Knows("DERROTO_ARANA"));
    EXPECT_FALSE(player.Sees(SPIDER));
    player.Press("GUANTES_HARLEY_INV");
    LoseBy("arana2");
    EXPECT_FALSE(player.Carries("PERFUME_INV")) << "it is used up";
    player.Press("MOISES_INV");
    player.Press("CONTROL_DRON_INV");
    EXPECT_TRUE(player.Carries("MOISES_INV") && player.Knows("AGARRO_CONTROL_DRON"));

    player.Use("LINTERNA_INV", "PIZARRA_ARANA");
    EXPECT_TRUE(player.Knows("OBTUVO_CLAVE_TAMBLO"));
    // Reading the code is the lantern's last use, so it leaves the inventory.
    EXPECT_FALSE(player.Carries("LINTERNA_INV"));
}

// Doing nothing loses by arana1, while perfume without a match to follow loses by arana3. The
// second defeat gives the perfume back, so the attempt can be repeated.
TEST_F(CuartoAranaPlay, TheSpiderCatchesWhoeverIsTooSlow) {
    player.Use("LINTERNA_INV", "PIZARRA_ARANA");
    player.WaitFor("PIERDE_ARANA_1");
    LoseBy("arana1");
    player.Use("LINTERNA_INV", "PIZARRA_ARANA");
    player.Use("PERFUME_INV", SPIDER);
    player.WaitFor("PIERDE_ARANA_3");
    LoseBy("arana3");
    EXPECT_TRUE(player.Carries("PERFUME_INV"));
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_RYUK"));
}

}  // namespace

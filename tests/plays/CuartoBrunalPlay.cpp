/*
 * Plays Yselde's scene in CUARTO_BRUNAL through the Player driver, with one winning run and three
 * ways to lose. Her inventory is set up afresh for each test. The music has to play before the
 * basket is touched, and pressing the basket then starts a wait in which she must take the dress
 * in hand. The board laid on AUX decides whether doing so wins or ends in Brunal3.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

constexpr char BASKET[] = "OBJETO_YSELDE";

struct CuartoBrunalPlay : testing::Test {
    Player player;

    CuartoBrunalPlay() {
        player.SkipOpening();
        player.SwitchTo("Yselde");
        player.Receive("FONOGRAFO_INV");
        player.Receive("DISCO");
        player.Receive("ANGUILA_INV");
        player.Receive("TABLA_BRUNAL_INV");
        player.Receive("VESTIDO_GALA");
        player.Learn("VESTIDO_COMPLETO");
    }

    // The eel is used twice on purpose: with no record in place it stays with her, and once DISCO
    // is in, the same use brings the music.
    void PlayTango() {
        player.UseAt("FONOGRAFO_INV", 560, 390);
        player.Use("ANGUILA_INV", "FONOGRAFO");
        EXPECT_TRUE(player.Carries("ANGUILA_INV")) << "there is no record on it";
        player.Use("DISCO", "FONOGRAFO");
        player.Use("ANGUILA_INV", "FONOGRAFO");
        EXPECT_TRUE(player.Knows("MUSICA_TANGO"));
    }

    void LoseBy(const std::string& screen) {
        EXPECT_EQ(player.Screen(), screen);
        player.CloseScreen();
        EXPECT_TRUE(player.IsIn("CUARTO_BRUNAL"));
        EXPECT_TRUE(player.Sees("YSELDE_CUARTO_BRUNAL"));
        EXPECT_FALSE(player.Knows("PIDIO_VESTIDO"));
    }
};

TEST_F(CuartoBrunalPlay, OneLastTangoSetsHimFree) {
    player.Press("FOSFORO");
    player.Press("FICHAS_SCENE");
    EXPECT_TRUE(player.Carries("FOSFORO") && player.Carries("FICHA_LEGO"));

    // Without this board the same steps end on the screen Brunal3, as the last test shows.
    player.Use("TABLA_BRUNAL_INV", "AUX");
    PlayTango();
    player.Press(BASKET);
    player.TakeInHand("VESTIDO_GALA");
    EXPECT_TRUE(player.Knows("DERROTO_BRUNAL"));
    EXPECT_FALSE(player.Carries("VESTIDO_GALA"));

    // Once he is beaten, the same basket gives up its contents and disappears.
    player.Press(BASKET);
    EXPECT_TRUE(player.Carries("MANZANA_RYUK_INV") && player.Carries("TERMITA_RYUK_INV"));
    EXPECT_FALSE(player.Sees(BASKET));
    player.Press("TABLA_BRUNAL");
    EXPECT_TRUE(player.Carries("TABLA_BRUNAL_INV"));
    player.Leave("DERECHA");
    EXPECT_TRUE(player.IsIn("CUARTO_CONEJO"));
}

TEST_F(CuartoBrunalPlay, NobodyTouchesHisTombWithoutMusic) {
    player.Press(BASKET);
    LoseBy("Brunal1");
}

TEST_F(CuartoBrunalPlay, HeWaitsFiveSecondsForTheDress) {
    PlayTango();
    // PlayTango stays outside the loop: the music has to outlast a loss, so the second round
    // starts at the basket.
    for (int attempt = 0; attempt < 2; attempt++) {
        player.Press(BASKET);
        player.WaitFor("PIERDE_BRUNAL_2");
        player.Settle();
        LoseBy("Brunal2");
    }
}

TEST_F(CuartoBrunalPlay, SheStumblesOverTheBrokenBoards) {
    PlayTango();
    player.Press(BASKET);
    player.TakeInHand("VESTIDO_GALA");
    LoseBy("Brunal3");
    EXPECT_TRUE(player.Carries("VESTIDO_GALA"));
}

}  // namespace

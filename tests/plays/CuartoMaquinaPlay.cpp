/*
 * Plays Dusto in the machine room, from freeing the lady to blowing up the machine. She must be
 * freed first, because she attacks him when he comes in undisguised and is needed afterwards for
 * one of the two buttons. Gear, nut and wrench complete the machine, both companions on their own
 * buttons open the hatch, and then the plug can be pulled. From that moment the monster is coming,
 * and he has to be out of the room and use the remote.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

namespace {

constexpr char LADY[] = "ALICE_CUARTO_MAQUINA";
constexpr char WOLF[] = "LOBO_CUARTO_MAQUINA";
constexpr char PLUG[] = "ENCHUFE_AUX";

struct CuartoMaquinaPlay : testing::Test {
    Player player;

    CuartoMaquinaPlay() {
        player.SkipOpening();
        player.SwitchTo("Dusto");
        player.Hurries = true;
        player.Learn("DERROTO_BENDY");
        player.LetHappen("DELAY_CUARTO_BENDY_INTRO", "DELAY_CUARTO_BENDY");
    }

    // Through the iron door of the guard's room.
    void Enter() { player.LetHappen("DELAY_CUARTO_MAQUINA_INTRO", "DELAY_CUARTO_MAQUINA"); }

    // Dressed as the guard he lures her out, and his sword breaks her spell.
    void FreeLady() {
        for (const char* thing : {"DISFRAZ", "POLO", "ESPADA"}) player.Receive(thing);
        player.Learn("COLOCO_PANTALON");
        player.Learn("COLOCO_GUANTES");
        // The disguise needs the trousers, the gloves and POLO before it is put on; the first two
        // are set as facts, the third is used on it here.
        player.Use("POLO", "DISFRAZ");
        player.TakeInHand("DISFRAZ");
        player.Choose("Usar");
        EXPECT_TRUE(player.Sees("BANDY_DISFRAZ_CUARTO_BENDY"));
        // The same entrance that ends on the screen Alice without the disguise now brings her into
        // CUARTO_BENDY, within reach of the sword. To get to the machine, the tests enter once
        // more afterwards.
        Enter();
        player.Use("ESPADA", "ALICE_CUARTO_BENDY");
        EXPECT_TRUE(player.Carries("ALICE_INV"));
    }

    void BuildMachine() {
        for (const char* part : {"ENGRANAJE", "TUERCA", "LLAVE_INGLESA"}) player.Receive(part);
        // Walks through the only order that works: the nut is refused before the gear is in, the
        // wrench has nothing to turn before the nut is, and it alone stays in the inventory.
        player.Use("TUERCA", "MAQUINA");
        EXPECT_TRUE(player.Carries("TUERCA")) << "the gear goes in first";
        player.Use("ENGRANAJE", "MAQUINA");
        player.Use("LLAVE_INGLESA", "MAQUINA");
        EXPECT_FALSE(player.Knows("DEJO_PERNO")) << "there is nothing to tighten yet";
        player.Use("TUERCA", "MAQUINA");
        player.Use("LLAVE_INGLESA", "MAQUINA");
        EXPECT_TRUE(player.Knows("DEJO_PERNO"));
        EXPECT_TRUE(player.Carries("LLAVE_INGLESA"));
    }

    void OpenHatch() {
        player.Receive("BORIS_INV");
        // Needs ALICE_INV, so FreeLady must have run. The wolf belongs on the first button and the
        // lady on the second; swapped, the hatch stays shut.
        player.Use("BORIS_INV", "BOTON_MAQUINA01");
        player.Use("ALICE_INV", "BOTON_MAQUINA02");
        EXPECT_TRUE(player.Knows("ABRIO_CAJAMAQUINA"));
    }

    void Flee() {
        player.Press(PLUG);
        player.Leave("IZQUIERDA");
        // He waits for the monster in the next room, because the remote wins only once
        // ENTRO_MONSTRUO has come.
        player.WaitFor("ENTRO_MONSTRUO");
        EXPECT_TRUE(player.IsIn("CUARTO_BENDY"));
    }
};

TEST_F(CuartoMaquinaPlay, TheMachineBlowsUpAndEverybodyIsFree) {
    FreeLady();
    Enter();
    player.Press("VASO");
    EXPECT_TRUE(player.Carries("VASO"));
    BuildMachine();
    player.Press(PLUG);
    EXPECT_TRUE(player.Sees(PLUG)) << "the hatch is shut";
    OpenHatch();
    player.Receive("DINAMITA_INV");
    // The dynamite must be in the machine before the plug is pulled, as there is no time for it
    // afterwards.
    player.Use("DINAMITA_INV", "MAQUINA");

    Flee();
    player.Receive("CONTROL");
    player.TakeInHand("CONTROL");
    EXPECT_TRUE(player.HasWon("¡Escaparon todos!"));
    EXPECT_TRUE(player.HasWon("Puntos: "));
}

TEST_F(CuartoMaquinaPlay, EachHasAButtonOfTheirOwn) {
    FreeLady();
    Enter();
    player.Receive("BORIS_INV");
    player.Use("ALICE_INV", "BOTON_MAQUINA01");
    player.Use("BORIS_INV", "BOTON_MAQUINA01");
    // A taken button refuses the second companion, who stays in the inventory.
    EXPECT_TRUE(player.Carries("BORIS_INV")) << "she stands there";
    player.Use("BORIS_INV", "BOTON_MAQUINA02");
    EXPECT_FALSE(player.Knows("ABRIO_CAJAMAQUINA"));

    // While the hatch is shut both can be picked up again, which is how a wrong pairing is put
    // right.
    player.Press(LADY);
    player.Press(WOLF);
    EXPECT_TRUE(player.Carries("ALICE_INV") && player.Carries("BORIS_INV"));
    OpenHatch();
    player.Press(LADY);
    EXPECT_TRUE(player.Sees(LADY)) << "now they stay";
}

TEST_F(CuartoMaquinaPlay, SheAttacksWhomeverSheKnows) {
    for (int attempt = 0; attempt < 2; attempt++) {
        Enter();
        EXPECT_EQ(player.Screen(), "Alice");
        player.CloseScreen();
        EXPECT_TRUE(player.IsIn("CUARTO_BENDY"));
        EXPECT_TRUE(player.Sees("DUSTO_CUARTO_BENDY"));
    }
}

TEST_F(CuartoMaquinaPlay, TheMonsterCatchesWhoeverStays) {
    FreeLady();
    Enter();
    BuildMachine();
    OpenHatch();
    player.Press(PLUG);
    player.Wait(400);
    EXPECT_EQ(player.Screen(), "Bendy2");
    player.CloseScreen();
    // The loss puts the plug back and keeps the hatch open, so Flee can pull it again without
    // building anything anew.
    EXPECT_TRUE(player.Sees(PLUG));
    EXPECT_TRUE(player.Sees("DUSTO_CUARTO_MAQUINA"));
    EXPECT_FALSE(player.Sees("BANDY_MONSTRUO_CUARTO_MAQUINA"));
    Flee();
}

}  // namespace

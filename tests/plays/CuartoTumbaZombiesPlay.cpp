/*
 * Hollis takes the mechanical hand, which wakes the zombies, and must have prepared the room
 * beforehand. The winning play grows a tree and readies a wall, then jumps with the slingshot and
 * shoots the crossbow in time. The losing play adds these preparations one after another and
 * checks which screen each state leads to. LoseBy confirms that the hand is back in its place, so
 * the next attempt can start.
 */
#include <gtest/gtest.h>

#include "engine/core/Engine.h"
#include "engine/world/objScene.h"
#include "tests/plays/Player.h"

namespace {

constexpr char HAND[] = "MANO_MECANICA_INV";

struct CuartoTumbaZombiesPlay : testing::Test {
    Player player;

    CuartoTumbaZombiesPlay() {
        player.SkipOpening();
        player.SwitchTo("Hollis");
        player.Leave("ABAJO");
        player.Hurries = true;
        player.Receive("RESORTERA");
        player.Receive("BALLESTA");
        player.Learn("BALLESTA_CHUPON");
    }

    // The slingshot works as soon as it is pressed in the inventory, with no target to choose.
    void TakeHandAndJump() {
        player.Press(HAND);
        player.TakeInHand("RESORTERA");
        EXPECT_TRUE(player.Knows("USO_RESORTERA"));
    }

    // The screen can come some time after the game has settled, so this waits ten frames at a
    // time. HasFailure must be in the condition: once a play has ended, Wait plays no more frames
    // and the loop would go on forever.
    void LoseBy(const std::string& screen) {
        while (player.Screen().empty() && !HasFailure()) player.Wait(10);
        EXPECT_EQ(player.Screen(), screen);
        player.CloseScreen();
        // The hand lies in the room again while both weapons are still carried. TakeHandAndJump
        // relies on that when it is called again.
        EXPECT_TRUE(player.Sees(HAND) && !player.Carries(HAND));
        EXPECT_TRUE(player.Sees("HOLLIS_CUARTO_TUMBA_ZOMBIES"));
        EXPECT_TRUE(player.Carries("RESORTERA") && player.Carries("BALLESTA"));
    }
};

TEST_F(CuartoTumbaZombiesPlay, ATreeForTwoAndAWallForTheOthers) {
    for (const char* thing : {"SEMILLA", "BALDE", "ARDILLA", "LAMPA"}) player.Receive(thing);
    // The order matters: seed, then water from the bucket, then the squirrel, which is refused
    // while the tree is a sprout.
    player.Use("SEMILLA", "AUX_SUELP_TUMBAS");
    player.Use("ARDILLA", "ARBOL_ZOMBIE");
    EXPECT_TRUE(player.Carries("ARDILLA")) << "not on a sprout";
    player.Use("BALDE", "AUX_SEMILLA");
    player.UseAt("ARDILLA", 340, 424);
    EXPECT_TRUE(player.Knows("CAE_ARBOL")) << "at its foot";
    player.UseAt("LAMPA", 634, 384);
    player.Use("BALLESTA", "PUERTA_ZOMBIE");
    EXPECT_TRUE(player.Carries("BALLESTA")) << "nobody is there yet";

    TakeHandAndJump();
    player.WaitFor("USAR_BALLESTA");
    // Asked of the room anew at each call, so the same point can be compared before and after the
    // shot.
    auto isFree = [] { return engine->curScene->PointIsWalkable({632, 412}, true); };
    EXPECT_FALSE(isFree());
    // USAR_BALLESTA marks the moment for the shot. Before it the crossbow was refused.
    player.UseAt("BALLESTA", 634, 420);
    EXPECT_TRUE(isFree()) << "where the wall stood";
    EXPECT_TRUE(player.Carries(HAND));
    EXPECT_FALSE(player.Carries("BALLESTA"));
    player.Wait(200);
    player.Leave("IZQUIERDA");
    EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_FANTASMA"));
}

TEST_F(CuartoTumbaZombiesPlay, WhoeverIsNotReadyIsBitten) {
    player.Press(HAND);
    // Nothing is done after taking the hand. The next attempt jumps in time, but there is no tree
    // yet.
    LoseBy("ZombiesTumba");
    TakeHandAndJump();
    LoseBy("ZombieTumba02");

    player.Learn("CAE_ARBOL");
    player.Press(HAND);
    LoseBy("TumbaZombie04");
    TakeHandAndJump();
    LoseBy("TumaDe02");
    TakeHandAndJump();
    player.WaitFor("USAR_BALLESTA");
    // The moment is right, but the LAMPA was not used on the wall, so the loss is the same as
    // without a shot.
    player.Use("BALLESTA", "PUERTA_ZOMBIE");
    LoseBy("TumaDe02");
}

}  // namespace

/*
 * Follows the opening from the street to the map, first in full and then skipped at various
 * frames. The last test uses the map itself: it chooses each vexling once, then checks when the
 * map can be opened and where closing it leads.
 */
#include <gtest/gtest.h>

#include <map>

#include "tests/plays/Player.h"

namespace {

TEST(OpeningPlay, LeadsFromTheStreetToTheMap) {
    Player player;
    EXPECT_TRUE(player.IsIn("CUARTO_FACHADA"));
    EXPECT_TRUE(player.Sees("CHANCHO_CUARTO_FACHADA"));
    EXPECT_TRUE(player.Sees("QUORRIN_CUARTO_FACHADA"));
    EXPECT_FALSE(player.Sees("YSELDE_CUARTO_FACHADA"));
    player.Hurries = true;
    // One Settle plays the opening up to the board, since the game takes no input before that.
    // Hurries presses it forward.
    player.Settle();

    // Ends the test on failure, because the buttons pressed below exist in this room.
    ASSERT_TRUE(player.IsIn("CUARTO_TABLERO"));
    player.Press("BOTON_QUENNA");
    player.Press("BOTON_HOLLIS");
    EXPECT_TRUE(player.Sees("MENSAJE_TABLERO"));
    player.Press("BOTON_TAMBLO");
    player.Press("BOTON_YSELDE");
    player.Press("BOTON_DUSTO");
    player.Press("BOTON_KETTARO");
    // Quorrin's button is still to be pressed, and the rules button appears after it.
    EXPECT_FALSE(player.Sees("BOTON_REGLAS"));
    player.Press("BOTON_QUORRIN");
    player.Press("BOTON_REGLAS");

    EXPECT_TRUE(player.IsIn("CUARTO_MAPA"));
    // Nobody has been chosen yet, so there is no room to close the map to.
    EXPECT_FALSE(player.Sees("CERRAR_MAPA_VEXLINGS"));
}

TEST(OpeningPlay, CanBeSkippedAtAnyMoment) {
    // Counted from the end of loading, with a new player for each frame, so that no skip is
    // affected by the one before.
    for (int frame : {1, 40, 150, 1140, 1760, 2050, 2100, 2400, 3170, 4130}) {
        Player player;
        player.Wait(frame);
        player.SkipOpening();
        player.SwitchTo("Quenna");
        EXPECT_TRUE(player.IsIn("CUARTO_PREVIO_RYUK")) << "skipped on frame " << frame;
    }
}

TEST(OpeningPlay, EverybodyIsChosenOnTheMap) {
    const std::map<std::string, std::string> firstRooms = {
        {"Quenna", "CUARTO_PREVIO_RYUK"},    {"Yselde", "CUARTO_BRUNAL"},
        {"Quorrin", "CUARTO_JASON"},         {"Dusto", "CUARTO_PREVIO_BENDY"},
        {"Tamblo", "CUARTO_PREVIO_JABALI"},  {"Kettaro", "CUARTO_ISLA"},
        {"Hollis", "CUARTO_PREVIO_FANTASMA"}};
    Player player;
    player.SkipOpening();
    EXPECT_TRUE(player.IsIn("CUARTO_MAPA"));
    EXPECT_FALSE(player.Sees("CERRAR_MAPA_VEXLINGS"));
    // The map is sorted by name, so Dusto comes first and Yselde last. The checks after the loop
    // rely on her being the one in play, in CUARTO_BRUNAL.
    for (const auto& [vexling, room] : firstRooms) {
        player.SwitchTo(vexling);
        EXPECT_TRUE(player.IsIn(room)) << vexling;
        EXPECT_TRUE(player.Carries("MAPA"));
    }

    player.Learn("PUSO_TRAJE");
    // With PUSO_TRAJE known, pressing the map in the inventory leaves her in the room.
    player.TakeInHand("MAPA");
    EXPECT_TRUE(player.IsIn("CUARTO_BRUNAL")) << "not in this costume";
    player.Unlearn("PUSO_TRAJE");
    player.TakeInHand("MAPA");
    EXPECT_TRUE(player.IsIn("CUARTO_MAPA"));
    player.Press("CERRAR_MAPA_VEXLINGS");
    EXPECT_TRUE(player.IsIn("CUARTO_BRUNAL"));
    EXPECT_TRUE(player.Plays("Yselde"));
}

}  // namespace

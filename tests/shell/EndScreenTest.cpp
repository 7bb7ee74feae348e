/*
 * Checks the winning screen with and without a maker's site: the score is shown in groups of three
 * digits, the button for more games is there and opens a link only when a site is set, and a new
 * game asks for one restart.
 */
#include <gtest/gtest.h>

#include "engine/core/RootFrames.h"
#include "engine/tasks/EndOfGame.h"
#include "tests/shell/Program.h"

TEST(EndScreen, TellsTheScoreAndLeadsOn) {
    for (std::string site : {"", "example.org/"}) {
        Program program;
        program.Start();
        program.Run->Game.MakerSiteUrl = site;
        program.Run->Playing.Score->Puntaje = 1128450;
        ShowRootFrame("Ganaste");
        EXPECT_EQ(program.Root("mcGanaste.txtPuntaje")->Text->Text, "Puntos: 1 128 450");
        EXPECT_EQ(program.Shows("mcGanaste.mcBotonMoreGames"), !site.empty());
        program.Press("mcGanaste.mcBotonMoreGames");
        EXPECT_EQ(program.OpenedLinks.size(), site.empty() ? 0 : 1);
        EXPECT_TRUE(program.Press("mcGanaste.btnMainNuevoJuego"));
        EXPECT_EQ(program.Restarts, 1);
    }
}

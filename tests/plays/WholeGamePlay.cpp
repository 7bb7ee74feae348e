/*
 * Plays the game from the opening to the win screen in a single test, as a row of chapters that
 * share one Player. The test walks through a table of function pointers and stops after the first
 * chapter with a failed step or a missing action. Chapters hand on carried items, known actions,
 * and the character and room the last one ended with. So several begin without SwitchTo, and
 * moving or dropping one can break another much further down.
 */
#include <gtest/gtest.h>

#include "tests/plays/Player.h"

// The whole game, by pointer, from the street to the win screen. Everybody carries everything, so
// what one wing gives opens the next one: a chapter needs what the earlier ones have brought.

namespace {

void TheSevenArrive(Player& player) {
    // The opening is waited out here, not skipped with SkipOpening, until it asks for a press.
    player.Settle();
    // The loop variable is a std::string because "BOTON_" + name would not compile with two bare
    // literals. "QUENNA" becomes the button "BOTON_QUENNA".
    for (std::string name : {"QUENNA", "HOLLIS", "TAMBLO", "YSELDE", "DUSTO", "KETTARO", "QUORRIN"})
        player.Press("BOTON_" + name);
    player.Press("BOTON_REGLAS");
}

// Things that lie around in rooms without danger, one wing after the other.
void TheyLookAround(Player& player) {
    // Much of this serves somebody else later: RATON_INV goes to Quorrin's clown, SERRUCHO_INV to
    // Quenna's goblin, DRON_INV to TheWinnerWritesAName.
    player.SwitchTo("Dusto");
    for (std::string thing :
         {"RATON_INV", "CAJA_FOSFORO", "RED_METALICA_INV", "VESTIDO_GALA", "ANTENA_INV"})
        player.Press(thing);
    player.SwitchTo("Tamblo");
    player.Press("SERRUCHO_INV");
    player.SwitchTo("Hollis");
    player.Press("PERRITO_INV");
    player.Press("DRON_INV");
    player.SwitchTo("Yselde");
    player.Press("FOSFORO");
    player.Press("FICHAS_SCENE");
    // Quenna has to come last, because the next chapter leaves through "ARRIBA" without a
    // SwitchTo.
    player.SwitchTo("Quenna");
    for (std::string thing :
         {"LINTERNA_INV", "CELULAR_INV", "MADERA_JABALI_ESC", "PASTILLA_RYUK_INV"})
        player.Press(thing);
}

// With the saw, and with perfume and a match.
void QuennaBeatsGoblinAndSpider(Player& player) {
    player.Leave("ARRIBA");
    player.Use("SERRUCHO_INV", "CAMA_ARANA");
    player.Press("CAMA_ARANA");
    player.Press("GUANTES_HARLEY_INV");
    player.Press("ZAPATOS_INV");
    player.Press("PERFUME_ARANA");

    // The match goes to its box before it is used on anything else. This happens three times in
    // the play, each after another pickup: FOSFORO, then FOSFORO_JASON, then FOSFORO_SLENDER.
    player.Use("FOSFORO", "CAJA_FOSFORO");
    player.Use("LINTERNA_INV", "PIZARRA_ARANA");
    player.Use("PERFUME_INV", "ARANA_CUARTO_ARANA");
    player.Use("FOSFORO", "ARANA_CUARTO_ARANA");
    player.Press("MOISES_INV");
    player.Press("CONTROL_DRON_INV");
    // The board is lit again after the spider. The chapter must end with OBTUVO_CLAVE_TAMBLO
    // known, and TambloCallsThePolice reads its code from a picture on this board.
    player.Use("LINTERNA_INV", "PIZARRA_ARANA");
    player.Leave("IZQUIERDA");
}

void QuennaFindsACompanion(Player& player) {
    player.Leave("IZQUIERDA");
    player.Press("PESCERA_INV");
    player.Press("DISCO");
    player.Press("GANADOR1_CUARTO_GANADOR");
    player.Use("PERRITO_INV", "GANADOR1_CUARTO_GANADOR");
    // Back through the opposite arrow, since QuennaWinsTheNotebook sets out through "DERECHA" from
    // here.
    player.Leave("DERECHA");
}

// The clown fears mice, and in her well there is power for a phonograph.
void QuorrinCatchesTheEel(Player& player) {
    player.SwitchTo("Quorrin");
    player.Leave("IZQUIERDA");
    player.Press("LAPICERO_LIBRO_INV");
    player.Leave("ARRIBA");
    player.Press("MADERA_GRANDE");
    player.Use("RATON_INV", "AUX_RATON");
    player.Leave("DERECHA");
    // The phonograph is for Yselde's dance, while the hanger waits until TambloCutsTheCape.
    player.Press("FONOGRAFO_INV");
    player.Press("PERCHERO_INV");
    // Gloves and net are joined and the tank is put down before the net goes into the well,
    // because the eel is then picked up from the tank, as PESCERA_ANGUILA_HARLEY.
    player.Use("GUANTES_HARLEY_INV", "RED_METALICA_INV");
    player.Use("PESCERA_INV", "AUX_PESCERA");
    player.Use("RED_METALICA_INV", "AUX_POZO");
    player.Press("PESCERA_ANGUILA_HARLEY");
    player.Leave("IZQUIERDA");
}

void YseldeDancesTheLastTango(Player& player) {
    player.SwitchTo("Yselde");
    player.Use("TABLA_BRUNAL_INV", "AUX");
    player.Use("FONOGRAFO_INV", "AUX");
    // The target is no longer AUX but FONOGRAFO, the phonograph that the step before has set up,
    // so disc and eel cannot come earlier.
    player.Use("DISCO", "FONOGRAFO");
    player.Use("ANGUILA_INV", "FONOGRAFO");
    player.Use("ZAPATOS_INV", "VESTIDO_GALA");
    player.Press("OBJETO_YSELDE");
    player.TakeInHand("VESTIDO_GALA");
    player.Press("OBJETO_YSELDE");
    // TABLA_BRUNAL_INV is used once more in DustoFellsTheGuard, so this press matters beyond the
    // dance.
    player.Press("TABLA_BRUNAL");
}

void QuennaWinsTheNotebook(Player& player) {
    player.SwitchTo("Quenna");
    player.Leave("DERECHA");
    player.Use("MANZANA_RYUK_INV", "RYUK_CUARTO_RYUK");
    player.Leave("IZQUIERDA");
}

// The winner writes the sleeper's name, and the termite saves Quenna from the notebook's owner.
void TheWinnerWritesAName(Player& player) {
    constexpr char winner[] = "GANADOR1_CUARTO_PREVIO_JASON";
    // This is still Quenna's step, so it stands before the switch. The termite is used on the book
    // at the end of the confrontation.
    player.Use("PASTILLA_RYUK_INV", "TERMITA_RYUK_INV");
    player.SwitchTo("Quorrin");
    player.Leave("ABAJO");
    player.Use("GANADOR1_INV", "AUX_GANADOR_PERRO");
    // A press on the book opens a menu, and only "Agarrar" leaves it in hand. That is why this
    // takes three calls where Use would do for other things.
    player.TakeInHand("LIBRO_RYUK_INV");
    player.Choose("Agarrar");
    player.UseHeldOn(winner);
    player.Use("CELULAR_INV", winner);
    player.Use("LAPICERO_LIBRO_INV", winner);
    player.Leave("DERECHA");
    player.Use("DRON_INV", "JASON_CUARTO_JASON");

    // Now the phone is only looked at: "Ver" lays a picture over the room, which has to be closed
    // before the pen can be used.
    player.TakeInHand("CELULAR_INV");
    player.Choose("Ver");
    player.CloseScreen();
    player.Use("LAPICERO_LIBRO_INV", "LIBRO_RYUK_INV");
    player.Use("TERMITA_RYUK_INV", "AUX_LIBRO");

    player.Leave("DERECHA");
    // Supplies for four later chapters and more: mask and battery for Tamblo, match and firewood
    // for Hollis's painting, the seed for the graves, the carrot for the rabbit, the nut for
    // Dusto's machine.
    for (std::string thing : {"MASCARA_OXIGENO_ALIEN_INV", "SEMILLA", "FOSFORO_JASON",
                              "LENA_FANTASAM_INV", "BATERIA_INV", "ZANAHORIA", "TUERCA"})
        player.Press(thing);
}

void TambloCallsThePolice(Player& player) {
    // The code is taken from the picture, so the play follows whichever of the four is shown: on
    // the frame for the third text it types "3142". Read goes by the path of the picture, and
    // Quorrin is still the one being played.
    std::string code = player.Read("mcCuartoArana.mcPizarraArana.mcGraph.mcClavePizarra",
                                   {"1324", "2413", "3142", "4231"});
    player.SwitchTo("Tamblo");
    player.Press("PLANET");
    player.TakeInHand("MASCARA_OXIGENO_ALIEN_INV");
    player.Use("ANTENA_INV", "AUX_CRATER");
    player.Use("BATERIA_INV", "ANTENA_ALIEN");
    player.Press("AUX_TECLADO");
    player.Type(code);
    player.Press("OBJETO_ALIEN");
    player.Press("PLANET2");
}

void HollisBurnsThePainting(Player& player) {
    player.SwitchTo("Hollis");
    player.Leave("DERECHA");
    player.Use("FOSFORO", "CAJA_FOSFORO");
    player.Use("SKATE_INV", "AUX_SKATE");
    player.Use("MOISES_INV", "SKATE_FANTASMA");
    player.WalkTo(480, 450);
    player.TakeInHand("CONTROL_INV");
    player.Use("LENA_FANTASAM_INV", "AUX_LENA");
    player.Use("FOSFORO", "LENA_FANTASMA");
    // Most of this is for Kettaro's island. The scissors serve again in TambloCutsTheCape, and
    // POCIMA makes the carrot grow in YseldeGetsPastTheRabbit.
    for (std::string thing : {"TIJERA_INV", "HONDA_INV", "CANASTA", "SOGA_ISLA", "MASO", "POCIMA"})
        player.Press(thing);
    player.Leave("IZQUIERDA");
}

// A palm tree, bent by an angry cloud, throws him off the island.
void KettaroLeavesTheIsland(Player& player) {
    player.SwitchTo("Kettaro");
    player.Press("ESTACA");
    player.Use("MASO", "ESTACA");
    player.Use("ESTACA", "AUX_SUELO_ISLA");
    player.Use("ANZUELO", "SOGA_INV");
    player.Press("PALMERA_ISLA");
    player.Use("SOGA_INV", "PALMERA_ISLA");
    player.Press("FLECHA_ABAJO_CUARTO_ISLA");
    player.TakeInHand("CANASTA");
    // The sling is loaded while both things are carried, and only then aimed at the cloud.
    player.Use("CEREZA", "HONDA_INV");
    player.Use("HONDA_INV", "NUBE_ISLA");
    player.Press("AUX_TIERRA");
    player.Press("PALMERA_ISLA");
    player.Use("TIJERA_INV", "AUX_SOGA_TIJERA");
    // GLOBO and HELIO go to Yselde next, SOGA02, ARDILLA and BALDE to Hollis among the graves, and
    // the match and the blowgun stay for Kettaro's own next chapter.
    for (std::string thing :
         {"SOGA02", "ARDILLA", "FOSFORO_SLENDER", "GLOBO", "BALDE", "HELIO", "CERBATANA"})
        player.Press(thing);
}

// Over him with a balloon, and then somebody else in her place.
void YseldeGetsPastTheRabbit(Player& player) {
    player.SwitchTo("Yselde");
    player.Leave("DERECHA");
    for (std::string thing : {"RESORTERA", "CHUPON", "PIEDRA", "LAMPA"}) player.Press(thing);
    // All six bricks go by the same item name, so the same step is repeated, and the finished pile
    // is pressed as FICHAS_CONEJO.
    for (int brick = 0; brick < 6; brick++) player.Use("FICHA_LEGO", "AUX_FICHAS");
    player.Use("HELIO", "GLOBO");
    player.Press("FICHAS_CONEJO");
    player.TakeInHand("GLOBO");
    player.Leave("DERECHA");
    // None of these is used in this chapter: the crossbow is for Hollis, the dummy and the remote
    // for Tamblo, the present for Kettaro, the ball for Dusto.
    for (std::string thing :
         {"PELOTA", "BALLESTA", "MONIGOTE_INV", "CONTROL_JABALI_INV", "CAJA_REGALO"})
        player.Press(thing);

    player.Leave("IZQUIERDA");
    player.Use("ZANAHORIA", "AUX_FICHAS");
    player.Leave("DERECHA");
    player.Press("ROGER_CUARTO_ROGER");
    // Given in full, because Choose also takes the beginning of an option and "Hay una zanahoria"
    // would fit the later line about the big carrot too.
    player.Choose("Hay una zanahoria en el otro cuarto.");
    player.Leave("IZQUIERDA");
    player.Use("POCIMA", "ZANAHORIA_PISO");
    player.Leave("DERECHA");
    player.Press("ROGER_CUARTO_ROGER");
    player.Choose("Hay una zanahoria muy grande en el otro cuarto.");
}

void HollisRobsTheGraves(Player& player) {
    player.SwitchTo("Hollis");
    player.Leave("ABAJO");
    // Seed, water and squirrel build on each other: the squirrel's target ARBOL_ZOMBIE is the
    // tree, not the ground that the seed went into.
    player.Use("SEMILLA", "AUX_SUELP_TUMBAS");
    player.Use("BALDE", "AUX_SEMILLA");
    player.Use("ARDILLA", "ARBOL_ZOMBIE");
    player.Use("LAMPA", "AUX_SUEL_PARED");
    player.Use("SOGA02", "CHUPON");
    player.Use("CHUPON", "BALLESTA");
    player.Press("MANO_MECANICA_INV");
    player.TakeInHand("RESORTERA");
    // Being free to act is not enough here. The crossbow is used once USAR_BALLESTA holds, which
    // comes some time after the press on RESORTERA.
    player.WaitFor("USAR_BALLESTA");
    player.Use("BALLESTA", "PUERTA_ZOMBIE");
    player.Leave("IZQUIERDA");
}

void TambloCutsTheCape(Player& player) {
    player.SwitchTo("Tamblo");
    player.Leave("DERECHA");
    player.Use("MADERA_INV", "AUX_MADERA");
    // The hand goes up first, then the hanger on the same spot, and the dummy hangs on the result,
    // PERCHERO_JABALI.
    player.Use("MANO_MECANICA_INV", "AUX_PERCHERO_MANO");
    player.Use("PERCHERO_INV", "AUX_PERCHERO_MANO");
    player.Use("MONIGOTE_INV", "PERCHERO_JABALI");
    player.Press("MADERA_PARED_JABALI");
    player.TakeInHand("CONTROL_JABALI_INV");
    player.Press("DIRECCIONAL_MADERA");
    player.Use("TIJERA_INV", "JABALI_CUARTO_JABALI");
    for (std::string thing : {"SKATE", "POLO", "AUX_MANO_OBJETO"}) player.Press(thing);
}

void KettaroLeavesAPresent(Player& player) {
    player.SwitchTo("Kettaro");
    player.Use("FOSFORO", "CAJA_FOSFORO");
    player.Use("FOSFORO", "BOMBA_SLENDER");
    // The blowgun is loaded here but fired only after the bomb is at the door with the present
    // over it.
    player.Use("PIEDRA", "CERBATANA");
    player.Leave("DERECHA");
    player.Use("ACEITE", "SILLON_JEFF");
    player.Press("SILLON_JEFF");
    player.Use("BOMBA_SLENDER", "AUX_PUERTA");
    player.Use("CAJA_REGALO", "BOMBA_PUERTA");
    player.Leave("IZQUIERDA");
    player.Use("CERBATANA", "SLENDER_CUARTO_SLENDER");
    player.Leave("ARRIBA");
    for (std::string thing : {"ESPADA", "DINAMITA_INV", "CONTROL"}) player.Press(thing);
}

// A ball lures him away, and a skateboard brings him back.
void DustoFellsTheGuard(Player& player) {
    // As with Tamblo's code, the picture decides which of the four is typed.
    std::string code =
        player.Read("mcCuartoClaveBendy.mcClaveBendy", {"4172", "6935", "2804", "7519"});
    player.SwitchTo("Dusto");
    player.Press("TECLADO_PERRO");
    player.Type(code);
    player.Leave("DERECHA");
    player.Press("FLECHA_SUBIR_CUARTO_BENDY");
    player.Use("PELOTA", "AUX_SUELO_BENDY");
    player.Press("FLECHA_BAJAR_CUARTO_BENDY");
    player.Use("SKATE", "AUX_SUELO_BENDY");
    player.Use("TABLA_BRUNAL_INV", "AUX_PARED_BENDY");
    // The fall is waited for by its action, because a step may also end when the player is asked
    // for something while other things still run.
    player.WaitFor("DERROTO_BENDY");
}

// In the guard's clothes he gets the lady to turn her back.
void DustoBreaksTheSpell(Player& player) {
    player.Press("MUNECO_BANDY_D");
    player.Press("LLAVE_INGLESA");
    player.Press("TABLERO_BANDY");
    // The shirt completes the disguise while it is carried. Pressing the disguise then opens a
    // menu, and "Usar" puts it on.
    player.Use("POLO", "DISFRAZ");
    player.TakeInHand("DISFRAZ");
    player.Choose("Usar");
    player.Leave("DERECHA");
    // The sword has to wait for USAR_ESPADA, not merely for a quiet room.
    player.WaitFor("USAR_ESPADA");
    player.Use("ESPADA", "ALICE_CUARTO_BENDY");
}

void DustoWakesTheWolf(Player& player) {
    player.Leave("DERECHA");
    player.Press("VASO");
    player.Leave("IZQUIERDA");
    player.Press("FLECHA_SUBIR_CUARTO_BENDY");
    player.Use("VASO", "SILUETA_LOBO");
    // Down again, so that the next chapter can leave through "DERECHA".
    player.Press("FLECHA_BAJAR_CUARTO_BENDY");
}

// It runs, lets the monster out, and blows up.
void DustoBlowsUpTheMachine(Player& player) {
    player.Leave("DERECHA");
    player.Use("BORIS_INV", "BOTON_MAQUINA01");
    player.Use("ALICE_INV", "BOTON_MAQUINA02");
    // Collected over three chapters: the nut in TheWinnerWritesAName, the dynamite in
    // KettaroLeavesAPresent, the wrench in DustoBreaksTheSpell.
    for (std::string part : {"ENGRANAJE", "TUERCA", "LLAVE_INGLESA", "DINAMITA_INV"})
        player.Use(part, "MAQUINA");
    player.Press("ENCHUFE_AUX");
    player.Leave("IZQUIERDA");
    // The remote comes last, from the room next door and after the monster has entered. Pressed
    // earlier, it would not meet ENTRO_MONSTRUO.
    player.WaitFor("ENTRO_MONSTRUO");
    player.TakeInHand("CONTROL");
}

struct Chapter {
    // A plain function pointer is enough, since the chapters keep no state of their own and work
    // on the Player alone.
    void (*Play)(Player& player);
    // What is known when it ends well.
    const char* Achieved;
};

// The order is part of the play. The first two have no action to check, so only a failed step can
// stop the test there.
constexpr Chapter kChapters[] = {
    {TheSevenArrive, nullptr},
    {TheyLookAround, nullptr},
    {QuennaBeatsGoblinAndSpider, "OBTUVO_CLAVE_TAMBLO"},
    {QuennaFindsACompanion, "AYUDO_GANADOR_1"},
    {QuorrinCatchesTheEel, "AGARRO_ANGUILA_HARLEY"},
    {YseldeDancesTheLastTango, "DERROTO_BRUNAL"},
    {QuennaWinsTheNotebook, "GANO_LIBRO_RYUK"},
    {TheWinnerWritesAName, "DERROTO_JASON"},
    {TambloCallsThePolice, "DERROTO_ALIEN"},
    {HollisBurnsThePainting, "DERROTO_FANTASMA"},
    {KettaroLeavesTheIsland, "ATO_ARBOL"},
    {YseldeGetsPastTheRabbit, "DERROTO_PELUCHE"},
    {HollisRobsTheGraves, "CAE_ARBOL"},
    {TambloCutsTheCape, "DERROTO_JABALI"},
    {KettaroLeavesAPresent, "DERROTO_SLENDER"},
    {DustoFellsTheGuard, "DERROTO_BENDY"},
    {DustoBreaksTheSpell, "DERROTO_ALICE"},
    {DustoWakesTheWolf, "DESPERTO_LOBO"},
    {DustoBlowsUpTheMachine, "DERROTO_MONSTRUO"},
};

TEST(WholeGamePlay, AllSevenEscape) {
    Player player;
    player.Hurries = true;
    for (const Chapter& chapter : kChapters) {
        chapter.Play(player);
        // Failed steps do not leave the chapter by themselves. Stopping here keeps the first
        // failure from being buried under those of the later chapters.
        ASSERT_FALSE(HasFailure());
        if (chapter.Achieved) {
            ASSERT_TRUE(player.Knows(chapter.Achieved)) << chapter.Achieved;
        }
    }
    EXPECT_TRUE(player.HasWon("¡Escaparon todos!"));
}

}  // namespace

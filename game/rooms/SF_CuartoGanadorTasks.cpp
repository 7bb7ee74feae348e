/*
 * Builds a short errand in which the winner is talked to, is given his dog and then joins the
 * inventory. Talk sets HABLO_GANADOR_1, which GiveDog requires before it accepts the dog; GiveDog
 * ends by setting AYUDO_GANADOR_1, which makes Entry leave him out on later visits. The spoken
 * lines are chains of keys that the two talks enter by name.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char WINNER[] = "GANADOR1_CUARTO_GANADOR";
constexpr char DOG[] = "PERRITO_GANADOR_CUARTO_GANADOR";

// Quenna comes in: the winner sits there, sad, until he has his dog back.
void Entry(Room& room) {
    Flow intro = room.Named("DELAY_CUARTO_GANADOR_INTRO");
    // Both branches enter the same room from the same side, but only DUMMY sets the winner up.
    // Once he is helped he is an inventory item, and showing him again would have him in two
    // places.
    intro.Decide("DECIDE_AYUDO_GANADOR_1")
        .When("HAVE@AYUDO_GANADOR_1", "A_CUARTO_GANADOR_2")
        .Else("DUMMY");
    intro.Branch("DUMMY").Junction();
    intro.GoTo("CUARTO_GANADOR", LEFT);
    intro.Place(WINNER, "mcGuiaInicioGanador");
    intro.Place(CURRENT, "mcGuiaInicioWenx");
    intro.Show(WINNER);
    // Puts the dog in place unseen: the room function hides it, and GiveDog is what shows it.
    intro.Place(DOG, "mcGuiaInicioPerrito");
    intro.Turn(RIGHT, WINNER);
    intro.Face("Triste", "").Of(WINNER);
    intro.Branch("A_CUARTO_GANADOR_2").GoTo("CUARTO_GANADOR", LEFT);
}

void Talk(Thing winner) {
    Flow talk = winner.OnClick();
    talk.Decide("DECIDE_HABLO_GANADOR_1")
        .When("HAVE@HABLO_GANADOR_1", "PANEL_HABLO")
        .Else("CAMINAR_HABLA_GANADOR");
    talk.Branch("CAMINAR_HABLA_GANADOR").WalkTo("mcGuiaHablaGanador", LEFT);
    talk.Talk("HABLA_1");
    // Set after the talk step, so later clicks get the short panel in place of the nine lines.
    talk.Then().Remember("HABLO_GANADOR_1");
    talk.Branch("PANEL_HABLO").Say("PANEL_HABLO");
}

void GiveDog(Thing winner) {
    Flow gift = winner.OnUse("PERRITO_INV");
    // Before the first talk only a panel answers, and the dog stays in the inventory.
    gift.Decide("DECIDE_HABLO_GANADOR_1")
        .When("HAVE@HABLO_GANADOR_1", "CAMINAR_PONE_PERRITO")
        .Else("PANEL_PERRITO");
    gift.Branch("PANEL_PERRITO").Say("PANEL_PERRITO");

    gift.Branch("CAMINAR_PONE_PERRITO");
    ReachAt(gift, "mcGuiaPonePerrito", LEFT, "AgachaPerfil");
    gift.As("ORIENTA_LEFT").Turn(LEFT);
    gift.Lose("PERRITO_INV");
    gift.Remember("DIO_PERRITO_GANADOR");
    gift.Show(DOG);
    gift.Sound("ladrido");
    gift.Turn(RIGHT, DOG);
    gift.After("ORIENTA_LEFT").As("CAMINAR_HABLA_GANADOR").WalkTo("mcGuiaHablaGanador", LEFT);
    gift.Then().Say("PANEL_PERRITO_2");
    gift.Then();
    gift.Turn(LEFT, DOG);
    gift.Stop(DOG, "Saluda");
    gift.LockFace("Alegre", WINNER);
    // Enters the chain at PERRO_2, so the winner speaks first.
    gift.Talk("PERRO_2");

    gift.Then();
    gift.Gain("GANADOR1_INV");
    // He is hidden only after the talk, since he speaks in it. From here on he is GANADOR1_INV,
    // with the look ConPerrito.
    gift.Hide(WINNER);
    gift.Hide(DOG);
    gift.Look("GANADOR1_INV", "ConPerrito");
    gift.As("CAMBIA_INFO_GANADOR1_INV").Rename("GANADOR1_INV");
    CalmDown(gift, WINNER);
    gift.Remember("AYUDO_GANADOR_1");
}

void Lines(Room& room) {
    // An entry names the one that follows it, so a renamed key must be changed there too. The
    // speakers take turns in both chains: odd numbers are CURCHAR, even ones the winner.
    room.Line("HABLA_1", "CURCHAR", "HABLA_2");
    room.Line("HABLA_2", WINNER, "HABLA_3")->ClickCloses = false;
    room.Line("HABLA_3", "CURCHAR", "HABLA_4");
    room.Line("HABLA_4", WINNER, "HABLA_5");
    room.Line("HABLA_5", "CURCHAR", "HABLA_6", "Alegre");
    room.Line("HABLA_6", WINNER, "HABLA_7");
    room.Line("HABLA_7", "CURCHAR", "HABLA_8");
    room.Line("HABLA_8", WINNER, "HABLA_9")->ClickCloses = false;
    room.Line("HABLA_9", "CURCHAR", "");
    room.Line("PERRO_1", "CURCHAR", "PERRO_2", "Alegre", "Alegre");
    room.Line("PERRO_2", WINNER, "PERRO_3", "Alegre", "Alegre");
    room.Line("PERRO_3", "CURCHAR", "PERRO_4", "Alegre", "Alegre");
    room.Line("PERRO_4", WINNER, "PERRO_5");
    room.Line("PERRO_5", "CURCHAR", "PERRO_6");
    room.Line("PERRO_6", WINNER, "", "Alegre", "Alegre");
}

}  // namespace

// A contest winner who has lost his little dog. Who brings it back has a companion.
void SF_CuartoGanadorTasks(Room& room) {
    Flow newGame = TryOut(room, {"PERRITO_INV", "LAPICERO_LIBRO_INV", "LIBRO_RYUK_INV",
                                 "CONTROL_DRON_INV", "DRON_INV", "CELULAR_INV"});
    newGame.As("DELAY_INTRO").Start("DELAY_CUARTO_GANADOR_INTRO");
    newGame.Remember("AGARRO_CONTROL_DRON");

    Entry(room);

    NoClick(room.Character(DOG, "mcPerritoGanador"));
    // An item without NoClick, unlike the characters around him, because Talk needs the click and
    // GiveDog the item used on him.
    Thing winner = room.Item(WINNER, "mcGanador1");
    Talk(winner);
    GiveDog(winner);
    NoClick(room.Character("QUORRIN_CUARTO_GANADOR", "mcQuorrin"));
    NoClick(room.Character("QUENNA_CUARTO_GANADOR", "mcQuenna"));
    room.Item("AUX_PERRITO_GANADOR", "mcAuxPerritoGanador").IgnoresPointer();
    NoClick(room.Item("GANADOR1_INV", "mcGanador1Inv"));
    PickUp(room.Item("PESCERA_INV", "mcPesceraInv"), LEFT, "AgachaPerfil");
    PickUp(room.Item("DISCO", "mcDisco"), LEFT, "AgachaPerfil");

    LinkButton(room, "BOTON_QUENNA_GANADOR", "mcBotonQuennaGanador", "QUENNA");
    ExitArrow(room, "DERECHA", "CUARTO_PREVIO_RYUK", RIGHT, "mcFlechaIzquierda.mcTarget");

    room.Hide({"mcPerritoGanador"});
    Lines(room);
}

/*
 * Runs a room in two stages, divided by the flag DERROTO_HARLEY. Before it is set, Entry plays a
 * beating that ends in loss 1; MouseScaresClown drives the clown out and sets it. After that the
 * well is the puzzle, and Fish needs net, gloves and a bowl set down nearby to bring the eel out.
 * A bare hand or a net without gloves is loss 2. Both losses start the same delay, and Lost uses
 * the same flag to choose where the game goes on.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char CLOWN[] = "HARLEY_CUARTO_HARLEY";
constexpr char MOUSE[] = "RATON_HARLEY2_CUARTO_HARLEY";
constexpr char BOWL[] = "PESCERA_ANGUILA_HARLEY";

// Whoever comes in gets the carpet beater, as long as she sits there.
void Entry(Room& room) {
    Flow intro = room.Named("DELAY_CUARTO_HARLEY_INTRO");
    // With the clown gone this is a plain entrance at the arrow. The other branch offers no way
    // out and runs straight through to loss 1.
    intro.Decide("DECIDE_DERROTO_HARLEY").When("HAVE@DERROTO_HARLEY", "DUMMY_2").Else("DUMMY");
    intro.Branch("DUMMY_2").GoTo("CUARTO_HARLEY", RIGHT, "mcFlechaIzquierda.mcTarget");

    intro.Branch("DUMMY").GoTo("CUARTO_HARLEY", RIGHT, "mcGuiaInicioWenx");
    intro.Stop(CLOWN, "Sentada").Holds(30);
    intro.LockFace("Asustado");
    // Names the Stop step above, from the clown's key, GSTOP and the pose, so the attack waits
    // until she has been seen sitting.
    intro.After("HARLEY_CUARTO_HARLEY_GSTOP_SENTADA");
    intro.Sound("cartoon_sorprende");
    intro.WalkTo("mcGuiaGolpeaHarley", LEFT).By("mcHarley");
    intro.Then().Play(CLOWN, "Golpea").Waits();
    intro.Then();
    // He is out of sight for the second blow; Lost shows him again.
    intro.Hide(CURRENT);
    intro.Play(CLOWN, "Golpea2").Waits();
    intro.Then().Remember("PIERDE_HARLEY_1");
    intro.Then().Start("DELAY_CUARTO_HARLEY_PIERDE");
}

// There is an electric eel in there.
void HandIntoWell(Room& room) {
    Flow hand = room.Named("DELAY_CUARTO_HARLEY_METE_MANO");
    hand.WalkTo("mcGuiaMeteMano", RIGHT);
    hand.Then().Play(CURRENT, "MeteManoPozo").Waits().Holds(20);
    hand.Then().Stop(CURRENT, "ElectrocutaMano").Holds(30);
    hand.Then().Stop(CURRENT, "CaeElectrocutaMano").Holds(10);
    // The same number as for fishing without gloves, so both accidents with the eel share one
    // ending.
    hand.Then().Remember("PIERDE_HARLEY_2");
    hand.Then().Start("DELAY_CUARTO_HARLEY_PIERDE");
}

// The mouse that was set down in the corridor meets her, and she is gone for good.
void MouseScaresClown(Room& room) {
    Flow mouse = room.Named("DELAY_CUARTO_HARLEY_RATON");
    mouse.Junction();
    mouse.Then();
    mouse.GoTo("CUARTO_HARLEY", RIGHT);
    mouse.Hide(CURRENT);
    mouse.Show(MOUSE);
    mouse.Stop(CLOWN, "Sentada");
    mouse.After("MUESTRA_RATON_HARLEY2_CUARTO_HARLEY");
    mouse.WalkTo("mcGuiaRaton", RIGHT).By("mcRatonHarley2")->WalkSpeed = "SLOW";
    // Ties her fright to a short hold of 10, while the mouse's own scare below waits for its walk,
    // CAMINAR_GUIA_RATON.
    mouse.Junction("DUMMY_2").Holds(10);
    mouse.Then();
    mouse.Face("Asustado", "").Of(CLOWN);
    mouse.Sound("cartoon_sorprende");

    mouse.After("CAMINAR_GUIA_RATON").Play(MOUSE, "Asusta").Waits();
    mouse.Then();
    mouse.Turn(RIGHT, MOUSE);
    // POZO1 is put forward for her fall and released before she climbs out, when she goes forward
    // herself. Each change is taken back with false, so neither stays in front afterwards.
    mouse.Forward("POZO1");
    mouse.Play(CLOWN, "CaePozo").Waits();
    mouse.Then().Play(CLOWN, "CaePozo3").Waits();
    mouse.Then().Play(CLOWN, "SalePozo0").Waits();
    mouse.Then();
    mouse.Forward("POZO1", false);
    mouse.Forward(CLOWN);
    mouse.Play(CLOWN, "SalePozo").Waits();
    mouse.Then();
    mouse.Forward(CLOWN, false);
    mouse.Play(CLOWN, "SalePozo2").Waits();
    mouse.Then().FadeOut(CLOWN, 10);
    mouse.Then().Hide(CLOWN);

    mouse.Then().WalkTo("mcGuiaSaleRaton2", LEFT).By("mcRatonHarley2")->WalkSpeed = "SLOW";
    mouse.Then().Hide(MOUSE);
    // Set before the change of room, so that coming back finds the plain entrance.
    mouse.Then().Remember("DERROTO_HARLEY").Holds(15);
    mouse.Then().GoTo("CUARTO_PREVIO_HARLEY", RIGHT);
    mouse.Then();
    // Opens the second stage: these two places, hidden by the room function, take the net and the
    // bowl.
    mouse.Show("AUX_POZO");
    mouse.Show("AUX_PESCERA");
    mouse.Face("Normal");
    mouse.Show("FLECHA_IZQUIERDA_CUARTO_HARLEY");
}

void Lost(Room& room) {
    Flow lose = LoseFlow(room, "HARLEY", 2, "harley", 30);
    lose.Turn(RIGHT);
    lose.Turn(LEFT, CLOWN);
    CalmDown(lose);
    lose.Stop(CLOWN, "Sentada");
    lose.Place(CLOWN, "mcGuiaParadaHarley");
    lose.Show(CURRENT);
    lose.Place("QUORRIN_CUARTO_PREVIO_HARLEY", "mcGuiaInicioQuorrin");
    // After a shock from the eel with the clown gone he stays here, as NADA has no branch in this
    // flow. Beaten by the clown, he is sent back to CUARTO_PREVIO_HARLEY.
    lose.Decide("DECIDE_DERROTO_HARLEY")
        .When("HAVE@DERROTO_HARLEY", "NADA")
        .Else("A_CUARTO_PREVIO_HARLEY");
    lose.Branch("A_CUARTO_PREVIO_HARLEY").GoTo("CUARTO_PREVIO_HARLEY", RIGHT);
    EndLoseFlow(lose, "HARLEY", 2);
}

void PutBowlDown(Thing place) {
    Flow bowl = place.OnUse("PESCERA_INV");
    ReachAt(bowl, "mcGuiaPescera", RIGHT, "AgachaPerfil");
    bowl.Turn(RIGHT);
    bowl.Remember("PUSO_PESCERA_HARLEY");
    bowl.Lose("PESCERA_INV");
    // Bowl and place change over, one shown as the other is hidden. The flag set above tells Fish
    // that the bowl is there.
    bowl.Show(BOWL);
    bowl.Hide("AUX_PESCERA");
}

// With the eel or without it.
void TakeBowlBack(Thing bowl) {
    Flow take = bowl.OnClick();
    ReachAt(take, "mcGuiaPescera", RIGHT, "AgachaPerfil");
    take.Turn(RIGHT);
    take.Hide(BOWL);
    take.Forget("PUSO_PESCERA_HARLEY");
    // With the eel caught he gets ANGUILA_INV and the place stays hidden. Without it PESCERA_INV
    // comes back and the place is shown, so the bowl can be set down again.
    take.Decide("DECIDE_AGARRO_ANGUILA_HARLEY")
        .When("HAVE@AGARRO_ANGUILA_HARLEY", "GANA_ANGUILA_INV")
        .Else("DUMMY_2");
    take.Branch("GANA_ANGUILA_INV").Gain("ANGUILA_INV");
    take.Hide("AUX_PESCERA");
    take.Branch("DUMMY_2").Junction();
    take.Gain("PESCERA_INV");
    take.Show("AUX_PESCERA");
}

// While he fishes, the net is between the far rim of the well and its wall.
void IntoWell(Flow& flow, bool fishes) {
    // One argument drives both pieces: true sets them for fishing, false restores them. The three
    // ways a cast can end in Fish all make the false call, and a new one must do so too.
    flow.Backward("POZO2", fishes);
    flow.Forward("POZO1", fishes);
}

void Fish(Thing well) {
    Flow net = well.OnUse("RED_METALICA_INV");
    // Both flags together are asked for first. With the cases swapped, a net with gloves would
    // match DERROTO_HARLEY alone and end in a shock. While the clown is there, neither case
    // applies.
    net.Decide("DECIDE_DERROTO_HARLEY")
        .When("HAVE@DERROTO_HARLEY;HAVE@COMBINO_GUANTES_RED", "DUMMY")
        .When("HAVE@DERROTO_HARLEY", "ADD_PIERDE_HARLEY_2")
        .Else();

    net.Branch("DUMMY").WalkTo("mcGuiaPozoWenx", RIGHT);
    IntoWell(net, true);
    net.As("USA_RED").Play(CURRENT, "UsaRed").Waits();
    net.Then().Play("QUORRIN_CUARTO_HARLEY", "SacaAnguila").Waits();
    net.Then()
        .Decide("DECIDE_PUSO_PESCERA_HARLEY")
        .When("HAVE@PUSO_PESCERA_HARLEY", "DUMMY_2")
        .Else("PANEL_PESCERA");

    net.Branch("DUMMY_2").Junction();
    net.Forward(CURRENT);
    net.As("METE_PESCERA").Play(CURRENT, "MetePescera").Waits();
    net.Then();
    net.Stop(CURRENT, "MetePescera2");
    net.Play(BOWL, "Cae").Waits();
    net.Then();
    net.Stop(BOWL, "ConAnguila");
    net.As("ORIENTA_RIGHT").Turn(RIGHT);
    // The net is used up only when the eel reaches the bowl. With no bowl the eel goes back and he
    // keeps the net for another try.
    net.Then().Lose("RED_METALICA_INV");
    net.After("PESCERA_ANGUILA_HARLEY_GSTOP_CON_ANGUILA");
    // With the eel out, both pieces of the well must lose their click, or a hand put in would
    // still bring the shock.
    net.Add("DESTROY_EVENTS_POZO1", "DESTROY_EVENTS", "", "POZO1");
    net.Add("DESTROY_EVENTS_POZO2", "DESTROY_EVENTS", "", "POZO2");
    net.Remember("AGARRO_ANGUILA_HARLEY");
    net.Then();
    net.Hide("AUX_POZO");
    IntoWell(net, false);
    net.Forward(CURRENT, false);

    // Nothing to put it into.
    net.Branch("PANEL_PESCERA").Say("PANEL_PESCERA");
    net.Then().Say("PANEL_PESCERA_2");
    net.Then().Play("QUORRIN_CUARTO_HARLEY", "RegresaAnguila").Waits();
    net.Then();
    IntoWell(net, false);
    net.Turn(RIGHT);

    // Without gloves.
    net.Branch("ADD_PIERDE_HARLEY_2").Remember("PIERDE_HARLEY_2");
    net.As("CAMINAR_POZO_2").WalkTo("mcGuiaPozoWenx", RIGHT);
    net.Then();
    IntoWell(net, true);
    net.As("USA_RED_2").Play(CURRENT, "UsaRed").Waits();
    net.Then().Stop(CURRENT, "Electrocuta").Holds(30);
    net.Then().As("CAE_ELECTROCUTADA").Play(CURRENT, "CaeElectrocutada").Waits();
    net.Then();
    IntoWell(net, false);
    net.Forward(CURRENT);
    net.As("ELECTROCUTA_2").Play(CURRENT, "Electrocuta2").Waits();
    net.Then();
    net.Forward(CURRENT, false);
    net.Start("DELAY_CUARTO_HARLEY_PIERDE");
}

void Phonograph(Thing phonograph) {
    PickUp(phonograph, BACK, "AgachaEspalda");
    phonograph.OnUse("DISCO").After(START_INV).Say("COMENTA_LUGAR");
}

// Used for POZO1 and POZO2 alike, so a click on either piece starts the same accident.
void Well(Thing well) { well.OnClick().Start("DELAY_CUARTO_HARLEY_METE_MANO"); }

}  // namespace

// A clown of rags guards a well, and an electric eel lives in it.
void SF_CuartoHarleyTasks(Room& room) {
    room.Scene->UseSortRules = true;
    Flow newGame = TryOut(room, {"GUANTES_HARLEY_INV", "PESCERA_INV", "RED_METALICA_INV"});
    // A new game here begins in the second stage: these steps repeat the end of MouseScaresClown,
    // and DERROTO_HARLEY below lets the well be fished at once.
    newGame.Hide(CLOWN);
    newGame.Show(CURRENT);
    newGame.Place(CURRENT, "mcGuiaInicioWenx");
    newGame.Show("AUX_POZO");
    newGame.Show("AUX_PESCERA");
    newGame.Face("Normal");
    newGame.Show("FLECHA_IZQUIERDA_CUARTO_HARLEY");
    newGame.Remember("DERROTO_HARLEY");

    Entry(room);
    HandIntoWell(room);
    MouseScaresClown(room);
    Lost(room);

    NoClick(room.Character("QUORRIN_CUARTO_HARLEY", "mcQuorrin"));
    NoClick(room.Character(CLOWN, "mcHarley"));
    NoClick(room.Character(MOUSE, "mcRatonHarley2"));
    TakeBowlBack(room.Item(BOWL, "mcPesceraAnguilaHarley"));
    Well(room.Item("POZO1", "mcPozo1"));
    Fish(room.Item("AUX_POZO", "mcAuxPozo").IgnoresPointer());
    PutBowlDown(room.Item("AUX_PESCERA", "mcAuxPescera").IgnoresPointer());
    // The sparks clip depends on AGARRO_ANGUILA_HARLEY being absent, so it goes when Fish brings
    // the eel out.
    Well(room.Item("POZO2", "mcPozo2")
             .Costume("mcGraph.mcChispas", "DONTHAVE@AGARRO_ANGUILA_HARLEY"));
    Phonograph(room.Item("FONOGRAFO_INV", "mcFonografoInv"));
    PickUp(room.Item("PERCHERO_INV", "mcPercheroInv"), LEFT, "EstiraManoPerfil");

    LinkButton(room, "BOTON_QUORRIN_HARLEY", "mcBotonQuorrinHarley", "QUORRIN");
    ExitArrow(room, "IZQUIERDA", "CUARTO_PREVIO_HARLEY", LEFT, "mcFlechaDerecha.mcTarget");

    room.Hide({"mcRatonHarley2", "mcAuxPozo", "mcPesceraAnguilaHarley", "mcAuxPescera"});
    room.SortRule({BOWL, "POZO1", "POZO2"});
}

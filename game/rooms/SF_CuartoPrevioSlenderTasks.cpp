/*
 * Sets up a shed of useful things, and the scene that plays here when the trap next door fails.
 * That scene reads two flags to choose who appears, and its three endings meet in one task that
 * starts the losing flow of the other room. The balloon is picked up here but does its work in the
 * rabbit's room, so its flow moves items that belong there. Items that are combined change their
 * look and set a flag for later checks.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char SLENDER[] = "SLENDER_CUARTO_PREVIO_SLENDER";
constexpr char JEFF[] = "JEFF_CUARTO_PREVIO_SLENDER";
// The only one who ever stands before the plush rabbit.
constexpr char YSELDE[] = "YSELDE_CUARTO_CONEJO";

// Who hides out here when the trap next door goes wrong is fetched: by the one, the other or both.
void Caught(Room& room) {
    Flow caught = room.Named("DELAY_CUARTO_PREVIO_SLENDER_PIERDE");
    caught.Junction();
    caught.Then();
    caught.Place(JEFF, "mcGuiaEntra");
    caught.Hide(SLENDER);
    caught.GoTo("CUARTO_PREVIO_SLENDER", RIGHT, "mcGuiaStart");
    Scare(caught);
    // The first match wins, so with both flags set Slender comes first and Jeff follows from the
    // end of his branch.
    caught.Decide("DECIDE_PIERDE_SLENDERMAN")
        .When("HAVE@PIERDE_SLENDERMAN", "DUMMY_SLENDER")
        .When("HAVE@PIERDE_JEFF", "DUMMY_JEFF")
        .Else();

    caught.Branch("DUMMY_SLENDER").Junction();
    caught.Place(SLENDER, "mcKettaro.mcGuiaSlender");
    caught.Turn(RIGHT, SLENDER);
    caught.Junction("DUMMY_APARECE");
    caught.Then();
    caught.Show(SLENDER);
    caught.Sound("laser_transforma");
    caught.FadeIn(SLENDER, 20);
    caught.Then().Play(SLENDER, "Atrapa").Waits();
    caught.Then();
    caught.Stop(SLENDER, "Atrapa2");
    caught.Hide(CURRENT).Holds(20);
    // With PIERDE_JEFF set as well, Slender does not lift Kettaro; the scene goes on to Jeff
    // instead.
    caught.Then()
        .Decide("DECIDE_PIERDE_JEFF")
        .When("DONTHAVE@PIERDE_JEFF", "SLENDER_CUARTO_PREVIO_SLENDER_GPLAY_LEVANTA_KETTARO")
        .Else("DUMMY_JEFF");
    caught.Branch("SLENDER_CUARTO_PREVIO_SLENDER_GPLAY_LEVANTA_KETTARO")
        .Play(SLENDER, "LevantaKettaro")
        .Waits()
        .Holds(20);

    caught.Branch("DUMMY_JEFF").Junction();
    caught.Relocate("mcJeff", "CUARTO_PREVIO_SLENDER");
    caught.Mask("mcJeff", "mcMask");
    // Jeff's branch is reached alone or after Slender. If Slender has been here, Kettaro is
    // already hidden, so Jeff only aims and is surprised; otherwise he jumps on him.
    caught.Then()
        .Decide("DECIDE_PIERDE_SLENDERMAN_2")
        .When("HAVE@PIERDE_SLENDERMAN", "CAMINAR_KETTARO_JEFF")
        .Else("CAMINAR_JEFF_KETTARO_2");

    caught.Branch("CAMINAR_KETTARO_JEFF").WalkUpTo("mcJeff", "mcKettaro", "mcGuiaJeff");
    caught.Stop(JEFF, "Apunta").Holds(20);
    caught.Then().Say("COMENTA_SORPRESA", JEFF);

    caught.Branch("CAMINAR_JEFF_KETTARO_2").WalkUpTo("mcJeff", "mcKettaro", "mcGuiaJeffSalta");
    caught.Hide(JEFF);
    // The jump is a clip of Kettaro's, so Jeff's own character is hidden as it starts.
    caught.Play(CURRENT, "SaltaJeff").Waits().Holds(10);
    caught.Then().Say("COMENTA_DORMIR", JEFF).Stays().Offset(-100, -10);

    // No Decide leads here; whichever ending comes starts it. Slender alone ends in
    // LEVANTA_KETTARO, Jeff alone in COMENTA_DORMIR, both in COMENTA_SORPRESA. A new ending needs
    // its own OrAfter, or the scene stops there.
    caught.Branch("DELAY_PIERDE")
        .Start("DELAY_CUARTO_SLENDER_PIERDE", "DELAY_CUARTO_SLENDER")
        .OrAfter("COMENTA_SORPRESA")
        .OrAfter("SLENDER_CUARTO_PREVIO_SLENDER_GPLAY_LEVANTA_KETTARO")
        .OrAfter("COMENTA_DORMIR");
}

// Blown up with helium, it carries her over the plush rabbit: from the floor not far enough, from
// the pile of bricks right to the other side.
void Balloon(Thing balloon) {
    PickUp(balloon, LEFT, "AgachaPerfil");
    Flow helium = balloon.OnUse("HELIO").After(START_INV);
    helium.Lose("HELIO");
    helium.Then();
    helium.Look("GLOBO", "Inflado");
    helium.Remember("INFLO_GLOBO");
    helium.Rename();

    Flow box = balloon.OnBox();
    // The order matters: in any other room the balloon is just taken in hand, inflated or not.
    // Beside the rabbit a flat one brings a remark, and only an inflated one gets as far as the
    // question of floor or bricks.
    box.Decide("DECIDE_MENU")
        .When("NOT_IN_SCENE@CUARTO_CONEJO", "DELIVER")
        .When("DONTHAVE@INFLO_GLOBO", "COMENTA_DESINFLADO")
        .When("HAVE@SUBIO_FICHAS", "DUMMY")
        .Else("DUMMY_PISO");
    box.Branch("DELIVER").TakeInHand();
    box.Branch("COMENTA_DESINFLADO").Say("COMENTA_DESINFLADO");

    box.Branch("DUMMY_PISO").Junction();
    box.WalkTo("mcGuiaSalta", BACK);
    box.Then().Play(YSELDE, "SaltaGlobo").Waits();
    box.Then();
    box.Snap(YSELDE);
    box.Turn(RIGHT);
    // The jump from the floor fails: the flag records the loss and the balloon flies off by
    // itself.
    box.Remember("PIERDE_PELUCHE_GLOBO");
    box.Show("GLOBO_VUELA");
    box.Then().Play("GLOBO_VUELA", "Vuela").Waits();

    box.Branch("DUMMY").Junction();
    box.ReleaseInput();
    box.Hide("FLECHA_BAJA_FICHAS");
    box.Hide("FLECHA_SALTA_FICHAS");
    // From the bricks the balloon is used up, and the two arrows of the pile go before the jump
    // begins.
    box.Lose("GLOBO");
    box.Play(YSELDE, "SaltaGloboFichas").Waits();
    box.Then();
    box.Snap(YSELDE);
    box.Turn(RIGHT);
    box.Forward(CURRENT, false);
    // The bricks fade first and are hidden in the next step. With CRUZO_CONEJO set, the room's
    // left and right arrows are shown.
    box.FadeOut("FICHAS_CONEJO", 10);
    box.Then();
    box.Hide("FICHAS_CONEJO");
    box.Remember("CRUZO_CONEJO");
    box.Show("FLECHA_IZQUIERDA_CUARTO_CONEJO");
    box.Show("FLECHA_DERECHA_CUARTO_CONEJO");
    box.ShowClip("Main.Root.mcCuartoConejo.mcEquisZanahoria");
}

}  // namespace

// The portal drops Kettaro into a shed full of useful things.
void SF_CuartoPrevioSlenderTasks(Room& room) {
    room.OnNewGame().Show("BOTON_KETTARO_PREVIO_SLENDER");
    room.Named("DELAY_CUARTO_PREVIO_SLENDER_INTRO").Junction();
    Caught(room);

    NoClick(room.Character(JEFF, "mcJeff"));
    NoClick(room.Character("KETTARO_CUARTO_PREVIO_SLENDER", "mcKettaro"));
    NoClick(room.Character(SLENDER, "mcSlender"));

    PickUp(room.Item("SOGA02", "mcSoga02"), LEFT, "AgachaPerfil");
    PickUp(room.Item("ARDILLA", "mcArdilla"), LEFT, "AgachaPerfil");
    TakeMatch(room.Item("FOSFORO_SLENDER", "mcFosforoSlender"), RIGHT, "AgachaPerfil");
    Balloon(room.Item("GLOBO", "mcGlobo"));
    PickUp(room.Item("BALDE", "mcBalde"), LEFT, "AgachaPerfil");
    PickUp(room.Item("HELIO", "mcHelio"), BACK, "AgachaEspalda");

    Thing blowpipe = room.Item("CERBATANA", "mcCerbatana");
    PickUp(blowpipe, RIGHT, "AgachaPerfil");
    // A pebble used on the blowpipe is spent and loads it; CARGO_CERBATANA records that for later
    // checks.
    Flow pebble = blowpipe.OnUse("PIEDRA").After(START_INV);
    pebble.Lose("PIEDRA");
    pebble.Then();
    pebble.Look("CERBATANA", "Cargada");
    pebble.Remember("CARGO_CERBATANA");
    pebble.Rename();

    LinkButton(room, "BOTON_KETTARO_PREVIO_SLENDER", "mcBotonKettaroPrevioSlender", "KETTARO");
    IntroArrow(room, "DERECHA", "SLENDER");
    // The mask is needed only for Jeff's entrance in Caught.
    room.Hide({"mcMask"});
}

/*
 * Runs a haunted room as named flows that share remembered flags. Crossing the line starts Caught:
 * without the cradle in place it leads to the scare and the loss, with it she lays down her doll
 * and a first countdown begins. Remote stops that countdown, sends board and ghost away and starts
 * a second one, which BurnPainting must stop to win. A countdown that runs out goes through its
 * TooSlow flow to Scared and on to the loss, where Lost puts the room back for another try. Flags,
 * delays and steps are plain strings, so a name must match wherever it is used.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char GHOST[] = "FANTASMA_CUARTO_FANTASMA";
constexpr char HOLLIS[] = "HOLLIS_CUARTO_FANTASMA";
constexpr char PAINTING[] = "CUADRO_FANTASMA";
constexpr char SKATEBOARD[] = "SKATE_FANTASMA";
constexpr char FIREWOOD[] = "LENA_FANTASMA";

// Three losing flows start this delay and Scared is registered under it, so they share one ending.
constexpr char SCARE[] = "DELAY_CUARTO_FANTASMA_ASUSTA";

void Entry(Room& room) {
    Flow intro = room.Named("DELAY_CUARTO_FANTASMA_INTRO");
    intro.Junction();
    intro.Then();
    intro.Remember("ACTIVA_CHECKZONE_FANTASMA");
    intro.Place(CURRENT, "mcGuiaInicioHollis");
    intro.Place(GHOST, "mcGuiaInicioFantasma");
    intro.Backward(PAINTING);
}

// She comes up to him, wherever he stands.
void Scared(Room& room) {
    Flow scare = room.Named(SCARE);
    // Cases are tried from the top. A hit on a zone clip first walks to that zone's guide; a hit
    // on neither goes straight to CAMINAR_FANTASMA_HOLLIS, her own walk.
    scare.Decide("DECIDE_ZONA")
        .When("HIT_CHAR@mcZonaFantasma1", "CAMINAR_CAMINA_ZONA1")
        .When("HIT_CHAR@mcZonaFantasma2", "CAMINAR_CAMINA_ZONA2")
        .Else("CAMINAR_FANTASMA_HOLLIS");
    scare.Branch("CAMINAR_CAMINA_ZONA1").WalkTo("mcGuiaCaminaZona1", RIGHT);
    scare.Branch("CAMINAR_CAMINA_ZONA2").WalkTo("mcGuiaCaminaZona2", LEFT);
    // Joins the two detours. OrAfter lets either walk open the junction, since only one of them is
    // run and waiting for both would never end.
    scare.Branch("DUMMY")
        .Junction()
        .OrAfter("CAMINAR_CAMINA_ZONA1")
        .OrAfter("CAMINAR_CAMINA_ZONA2");
    scare.As("CAMINAR_FANTASMA_HOLLIS")
        .WalkUpTo("mcFantasma", "mcHollis", "mcGuiaInternaFantasma")
        ->FaceToFace = true;
    // Losses 2 and 3, the two countdowns, add the sound here. Loss 1 comes from Caught, which
    // calls Scare itself before it starts this delay.
    scare.Decide("DECIDE_PIERDE_FANTASMA_3")
        .When("HAVE@PIERDE_FANTASMA_2", "START_CARTOON_SORPRENDE")
        .When("HAVE@PIERDE_FANTASMA_3", "START_CARTOON_SORPRENDE")
        .Else();
    scare.Branch("START_CARTOON_SORPRENDE").Sound("cartoon_sorprende");
    scare.LockFace("Asustado");

    scare.After("CAMINAR_FANTASMA_HOLLIS").Play(GHOST, "Asusta").Waits();
    scare.Then();
    scare.Play(GHOST, "Asusta2").Waits();
    scare.As("CHAR_GPLAY_SE_ASUSTA").Play(CURRENT, "SeAsusta").Waits();
    scare.Then().As("DELAY_PIERDE").Start("DELAY_CUARTO_FANTASMA_PIERDE");
}

// Whoever crosses the line brings her out of her painting. An empty cradle is all that she wants.
void Caught(Room& room) {
    Flow caught = room.Named("DELAY_ATRAPA_FANTASMA");
    caught.Junction();
    caught.Then();
    caught.Show(GHOST);
    caught.Stop(PAINTING, "SinFantasma");
    // The choice rests on the cradle flag, not on the skateboard: with PUSO_MOISES_FANTASMA set
    // she comes out to use the cradle, otherwise the crossing is loss 1.
    caught.Then()
        .Decide("DECIDE_PUSO_SKATE_FANTASMA")
        .When("HAVE@PUSO_MOISES_FANTASMA", "DUMMY_3")
        .Else("DUMMY_2");

    caught.Branch("DUMMY_3").Junction();
    caught.LockFace("Alegre", GHOST);
    caught.Glide(GHOST, "mcGuiaSaleFantasma", 20);
    caught.Then().WalkTo("mcGuiaPoneMoises", LEFT).By("mcFantasma");
    caught.Then();
    caught.Turn(LEFT);
    caught.Hide(GHOST);
    caught.Stop(SKATEBOARD, "PoneMuneca").Holds(40);
    caught.Then().Stop(SKATEBOARD, "Voltea");
    caught.Then();
    // Input is blocked with CONTROL_INV named as draggable, as the remote has to be used next. The
    // block lasts until ReleaseInput, in Remote when it is pressed in time or in Lost when it is
    // not.
    caught.BlockInput()->Locks.DraggableItems = "CONTROL_INV";
    caught.Remember("PUSO_MUNECA_FANTASMA");
    // Starts the countdown of 3 registered as FANTASMA_MOISES. The flag after it is what makes
    // Remote accept a press.
    caught.Remember("ACTIVA_TIMER_FANTASMA_MOISES");
    caught.Remember("ACTIVO_TIEMPO_FANTASMA_1");

    caught.Branch("DUMMY_2").Junction();
    // Set before the scare starts, as PIERDE_FANTASMA_2 and 3 are in the other flows, because
    // Scared and Lost choose steps by these flags.
    caught.Remember("PIERDE_FANTASMA_1");
    Scare(caught);
    caught.Turn(RIGHT);
    caught.Glide(GHOST, "mcGuiaSaleFantasma", 20).Holds(20);
    caught.Then();
    caught.Say("PANEL_ASUSTADO", GHOST);
    caught.As("DELAY_ASUSTA").Start(SCARE);
}

// She has noticed that nobody rocks the cradle.
void TooSlowWithRemote(Room& room) {
    Flow late = room.Named("DELAY_ATRAPA_FANTASMA_MOISES");
    late.Junction();
    late.Then();
    late.ReleaseFace(GHOST);
    late.Face("Normal");
    late.Remember("DESACTIVA_TIMER_FANTASMA_MOISES");
    late.Remember("PIERDE_FANTASMA_2");
    late.Stop(SKATEBOARD, "ConMoisesYMuneca");
    late.Show(GHOST);
    late.Stop(GHOST, "MiraHollis1");
    // Lost answers this with BLOCK_BASE, and does so just when PIERDE_FANTASMA_2, set above, is
    // remembered.
    late.Add("LIBERA_BASE_SKATE", "ITEM", "FREE_BASE").Of(SKATEBOARD);
    late.As("DELAY_ASUSTA").Start(SCARE);
}

// She has caught up with the skateboard and comes back with her doll.
void TooSlowWithFire(Room& room) {
    Flow late = room.Named("DELAY_ATRAPA_FUEGO_FANTASMA");
    late.Junction();
    late.Then();
    late.Forget("PUSO_MUNECA_FANTASMA");
    late.Remember("PIERDE_FANTASMA_3");
    late.Remember("DESACTIVA_TIMER_FUEGO_FANTASMA");
    late.LockFace("Amargo", GHOST);
    late.Stop(GHOST, "CorreConMuneca");
    // The mask stays on through the scare; Lost takes it off when PIERDE_FANTASMA_3 is set.
    late.Mask("mcFantasma", "mcMaskMoisesFantasma");
    // LayFirewood ends with him facing right, so once the wood has been laid he is turned back to
    // the left.
    late.Decide("DECIDE_PUSO_LENA_FANTASMA").When("HAVE@PUSO_LENA_FANTASMA", "ORIENTA_LEFT").Else();
    late.As("DELAY_ASUSTA").Start(SCARE);
    late.Branch("ORIENTA_LEFT").Turn(LEFT);
}

// Sets the flag of the zone check and shows the line clip, which BurnPainting hides again once she
// is beaten.
void GuardPainting(Flow& flow) {
    flow.Remember("ACTIVA_CHECKZONE_FANTASMA");
    flow.ShowClip("mcLineaDangerZone");
}

void Lost(Room& room) {
    // The 3 matches the numbered flags PIERDE_FANTASMA_1 to 3, and EndLoseFlow is given the same
    // count, so another way to lose has to change both.
    Flow lose = LoseFlow(room, "FANTASMA", 3, "fantasma", 30);
    lose.Decide("DECIDE_AGARRO_TIJERA").When("HAVE@AGARRO_TIJERA", "DUMMY").Else();
    lose.ReleaseInput();
    lose.Place(CURRENT, "mcGuiaInicioHollis");
    lose.Place(GHOST, "mcGuiaInicioFantasma");
    lose.Turn(RIGHT);
    lose.Turn(LEFT, GHOST);
    lose.Stop(PAINTING, "Normal");
    lose.Hide(GHOST);
    lose.ReleaseFace();
    lose.ReleaseFace(GHOST);
    lose.Face("Normal");
    lose.Face("Normal", GHOST);
    lose.Decide("DECIDE_PIERDE_FANTASMA_2").When("HAVE@PIERDE_FANTASMA_2", "BLOQUEA_BASE").Else();
    // The cradle flag survives a loss, so the board goes back to mcGuiaSkate with the cradle on
    // it. The next crossing then takes DUMMY_3 again instead of costing loss 1.
    lose.Decide("DECIDE_PUSO_MOISES_FANTASMA")
        .When("HAVE@PUSO_MOISES_FANTASMA", "SKATE_FANTASMA_GSTOP_CON_MOISES")
        .Else();
    lose.Decide("DECIDE_PIERDE_FANTASMA_3")
        .When("HAVE@PIERDE_FANTASMA_3", "DESACTIVA_MASK_FANTASMA")
        .Else();
    lose.Place(SKATEBOARD, "mcGuiaSkate");
    GuardPainting(lose);
    lose.Forget("APRETO_CONTROL_FANTASMA");
    // If this stayed set, Remote would accept a press before the doll had been laid down again.
    lose.Forget("ACTIVO_TIEMPO_FANTASMA_1");
    lose.Show("FLECHA_IZQUIERDA_CUARTO_FANTASMA");
    lose.Decide("DECIDE_PUSO_LENA_FANTASMA")
        .When("HAVE@PUSO_LENA_FANTASMA", "OCULTA_LENA_FANTASMA")
        .Else();

    // The scissors lie where they lay.
    lose.Branch("DUMMY").Junction();
    // Undoes the pickup registered in the room function, which sets this flag; without the reset
    // the scissors would count as taken while they lie in the room.
    lose.Forget("AGARRO_TIJERA");
    lose.Unname("TIJERA_INV");
    lose.Lose("TIJERA_INV");
    lose.Show("TIJERA_INV");

    lose.Branch("BLOQUEA_BASE").Add("", "ITEM", "BLOCK_BASE").Of(SKATEBOARD);
    lose.Branch("SKATE_FANTASMA_GSTOP_CON_MOISES").Stop(SKATEBOARD, "ConMoises");
    lose.Branch("DESACTIVA_MASK_FANTASMA").Unmask("mcFantasma");
    // Loss 3 can come only after Remote has run, and Remote takes CONTROL_INV away, so this branch
    // hands it back. In loss 2 it was not pressed in time and is still held.
    lose.Gain("CONTROL_INV");

    lose.Branch("OCULTA_LENA_FANTASMA").Hide(FIREWOOD);
    lose.Forget("PUSO_LENA_FANTASMA");
    // The wood comes back under the same spelling that LayFirewood and the TryOut list use;
    // changing one of them alone would cut the link.
    lose.Gain("LENA_FANTASAM_INV");

    lose.After("REINICIA_JUEGO").Forget("PUSO_MUNECA_FANTASMA");
    EndLoseFlow(lose, "FANTASMA", 3);
}

// He kneels where he stands, to lay something down.
void Kneel(Flow& flow) {
    // The first Then lets the caller's walk finish, and the last one makes the caller's next steps
    // follow the pose, which is held for 10.
    flow.Then().Stop(CURRENT, "AgachaPerfil").Holds(10);
    flow.Then();
}

void LaySkateboard(Thing place) {
    Flow skate = place.OnUse("SKATE_INV");
    skate.WalkTo("mcGuiaHollisPoneSkate", LEFT);
    Kneel(skate);
    skate.Turn(LEFT);
    skate.Lose("SKATE_INV");
    skate.Show(SKATEBOARD);
    skate.Remember("PUSO_SKATE_FANTASMA");
    // The place gives way to the board itself, which the room function had hidden. From here the
    // cradle goes on the board; on this place it only brings a remark.
    skate.Hide("AUX_SKATE");
    skate.Add("DISABLE_EVENTS", "DISABLE_EVENTS").Of(SKATEBOARD);

    place.OnUse("MOISES_INV").Say("COMENTA_RUEDAS");
}

void LayCradle(Thing skateboard) {
    Flow cradle = skateboard.OnUse("MOISES_INV");
    cradle.WalkToTarget(LEFT);
    Kneel(cradle);
    cradle.Turn(LEFT);
    cradle.Lose("MOISES_INV");
    // From here on a crossing is no longer a loss by itself, as Caught goes to DUMMY_3.
    cradle.Remember("PUSO_MOISES_FANTASMA");
    cradle.Stop(SKATEBOARD, "ConMoises");
}

// Once the doll lies in the cradle, the remote sends both away, and her after them.
void Remote(Thing remote) {
    Flow press = remote.OnBox();
    // The order of the cases matters. When the doll lies in the cradle both flags are set, and the
    // skateboard case would win if it stood first.
    press.Decide("DECIDE_MENU")
        .When("HAVE@ACTIVO_TIEMPO_FANTASMA_1", "DUMMY")
        .When("HAVE@PUSO_SKATE_FANTASMA", "PANEL_ANTES_2")
        .Else("PANEL_ANTES");
    press.Branch("PANEL_ANTES").Say("PANEL_ANTES");
    press.Branch("PANEL_ANTES_2").Say("PANEL_ANTES_2");

    press.Branch("DUMMY").Junction();
    press.Hide("FLECHA_IZQUIERDA_CUARTO_FANTASMA");
    // The countdown is stopped before the animation starts, so that TooSlowWithRemote cannot cut
    // in while he presses.
    press.Remember("DESACTIVA_TIMER_FANTASMA_MOISES");
    press.Remember("APRETO_CONTROL_FANTASMA");
    press.Turn(RIGHT);
    press.As("APRIETA_CONTROL").Play(HOLLIS, "AprietaControlFantasma").Waits();
    press.Lose("CONTROL_INV");
    press.After("APRIETA_CONTROL").As("ORIENTA_LEFT_2").Turn(LEFT);

    press.Then();
    press.Stop(SKATEBOARD, "ConMoisesYMuneca");
    press.Show(GHOST);
    press.Mask("mcSkateFantasma", "mcMaskMoisesFantasma");
    press.As("SALE_SKATE").Glide(SKATEBOARD, "mcGuiaSaleSkate", 40);
    // Splits the scene by name: unmasking the board waits for SALE_SKATE, while her own part hangs
    // on DUMMY_2.
    press.Junction("DUMMY_2");
    press.After("SALE_SKATE").Unmask("mcSkateFantasma");

    press.After("DUMMY_2");
    press.ReleaseFace(GHOST);
    press.Face("Normal");
    press.Stop(GHOST, "VolteaCabeza").Holds(45);
    press.Then();
    press.Stop(GHOST, "Corre");
    press.Mask("mcFantasma", "mcMaskMoisesFantasma");
    press.As("SALE_FANTASMA").Glide(GHOST, "mcGuiaSaleSkate", 40);
    press.Then();
    press.Unmask("mcFantasma");
    // The second countdown, of 10, starts once she has glided away, and the wood has to be lit
    // before it ends.
    press.Remember("ACTIVA_TIMER_FUEGO_FANTASMA");
    press.Remember("ACTIVO_TIEMPO_FANTASMA_2");
    press.Show("AUX_LENA");
    // Laying and lighting the wood need input, so the block set in Caught ends here.
    press.ReleaseInput();
}

void LayFirewood(Thing fireplace) {
    Flow wood = fireplace.OnUse("LENA_FANTASAM_INV");
    wood.WalkTo("mcGuiaPoneLena", RIGHT);
    Kneel(wood);
    wood.Turn(RIGHT);
    wood.Lose("LENA_FANTASAM_INV");
    wood.Remember("PUSO_LENA_FANTASMA");
    wood.Hide("AUX_LENA");
    wood.Show(FIREWOOD);
}

// Without her painting she melts, and leaves what she had collected.
void BurnPainting(Thing firewood) {
    Flow fire = firewood.OnUse("FOSFORO");
    // An unlit match brings just a remark and stays in the inventory. With PRENDIO_FOSFORO set the
    // scene runs and uses the match up.
    fire.Decide("DECIDE_PRENDIO_FOSFORO")
        .When("HAVE@PRENDIO_FOSFORO", "ADD_DESACTIVA_TIMER_FUEGO_FANTASMA")
        .Else("COMENTA_CERILLO");
    fire.Branch("COMENTA_CERILLO").Say("COMENTA_CERILLO");

    // Comes before the walk, so that the countdown cannot end the room in the middle of the
    // winning scene.
    fire.Branch("ADD_DESACTIVA_TIMER_FUEGO_FANTASMA").Remember("DESACTIVA_TIMER_FUEGO_FANTASMA");
    fire.Lose("FOSFORO");
    fire.Forget("PRENDIO_FOSFORO");
    fire.WalkTo("mcGuiaPrendeLena", RIGHT);
    fire.Then();
    fire.Remember("PRENDIO_LENA_FANTASMA");
    fire.Turn(LEFT);
    fire.As("PRENDE_LENA").Play(CURRENT, "PrendeLena").Waits();
    fire.Forward(FIREWOOD);
    fire.After("PRENDE_LENA");
    fire.Turn(RIGHT);
    fire.Stop(FIREWOOD, "ConFuego").Holds(20);
    // Two chains start from the fire: the painting waits on the fire pose, which holds 20, and her
    // run waits on DUMMY_2, which holds 60.
    fire.Junction("DUMMY_2").Holds(60);

    // This is the name of the Stop step above: the key LENA_FANTASMA, then GSTOP, then the pose
    // ConFuego written CON_FUEGO.
    fire.After("LENA_FANTASMA_GSTOP_CON_FUEGO");
    fire.Backward(PAINTING);
    fire.Play(PAINTING, "Derrite").Waits();

    fire.After("DUMMY_2");
    fire.Mask("mcFantasma", "mcMaskMoisesFantasma");
    fire.As("ORIENTA_RIGHT_2").Turn(RIGHT);
    fire.Stop(GHOST, "Corre2");
    fire.Glide(GHOST, "mcGuiaSeDerrite", 40);
    fire.Then();
    fire.Unmask("mcFantasma");
    fire.Play(GHOST, "SeDerrite").Waits().Holds(20);

    fire.Then().FadeOut(FIREWOOD, 10);
    fire.Then().Hide(FIREWOOD).Holds(20);
    fire.Then();
    fire.FadeOut(GHOST, 10);
    fire.FadeOut(PAINTING, 10);
    // Each Hide waits for its own fade, named APAGA_ plus the key; hiding sooner would cut the
    // fade off.
    fire.After("APAGA_FANTASMA_CUARTO_FANTASMA").Hide(GHOST);
    fire.After("APAGA_CUADRO_FANTASMA").Hide(PAINTING).Holds(20);
    fire.Then();
    fire.Backward(PAINTING, false);
    fire.Say("PANEL_DERROTAMOS");
    fire.HideClip("mcLineaDangerZone");
    fire.Show("FLECHA_IZQUIERDA_CUARTO_FANTASMA");
    fire.Remember("DERROTO_FANTASMA");
    fire.Then().ReleaseInput();

    fire.Then();
    // The room function hides these five until she is beaten. Show goes with the fade, as a hidden
    // item could not be seen fading in.
    for (const char* prize : {"HONDA_INV", "CANASTA", "SOGA_ISLA", "MASO", "POCIMA"}) {
        fire.Show(prize);
        fire.FadeIn(prize, 10);
    }

    fire.Then().Junction("DUMMY_ANUNCIO");
    fire.Then().Add("REQUEST_AD", "REQUEST_AD");
    fire.Then().Decide("DECIDE_ADS_RETURNED").When("HAVE@ADS_RETURNED", "MUESTRA_ANUNCIO").Else();
    fire.Branch("MUESTRA_ANUNCIO").Add("", "SHOW_AD");
}

void Slingshot(Thing slingshot) {
    PickUp(slingshot, LEFT, "AgachaPerfil");
    Flow load = slingshot.OnUse("CEREZA").After(START_INV);
    // The slingshot holds one cherry: with COLOCO_CEREZA set the choice is NADA, which has no
    // branch here, so a second cherry is not used up.
    load.Decide("DECIDE_COLOCO_CEREZA").When("HAVE@COLOCO_CEREZA", "NADA").Else("DUMMY");
    load.Branch("DUMMY").Junction();
    // Lets the basket give again, as Cherries refuses while SACO_CEREZA is set: take one, load it,
    // and the next can be taken.
    load.Forget("SACO_CEREZA");
    load.Remember("COLOCO_CEREZA");
    load.Lose("CEREZA");
    load.As("CAMBIA_INFO_HONDA_INV").Rename();
}

// One cherry at a time. Somebody up a palm tree says so from there.
void Cherries(Thing basket) {
    PickUp(basket, RIGHT, "AgachaPerfil");
    Flow take = basket.OnBox();
    take.Decide("DECIDE_MENU").When("HAVE@SACO_CEREZA", "DECIDE_SUBIO_PALMERA").Else("DUMMY");
    take.Branch("DUMMY").Junction();
    take.Remember("SACO_CEREZA");
    take.Gain("CEREZA");

    // SUBIO_PALMERA02 is asked before SUBIO_PALMERA, so it wins when both are set.
    take.Branch("DECIDE_SUBIO_PALMERA")
        .Decide()
        .When("HAVE@SUBIO_PALMERA02", "MSJ_PANEL03")
        .When("HAVE@SUBIO_PALMERA", "MSJ_PANEL02")
        .Else("MSJ_PANEL");
    take.Branch("MSJ_PANEL").Say("MSJ_PANEL");
    take.Branch("MSJ_PANEL02").Say("MSJ_PANEL02")->MovieName = "mcGuiaPanel";
    take.Branch("MSJ_PANEL03").Say("MSJ_PANEL03").Offset(-100, 0)->MovieName = "mcGuiaPanel";
}

}  // namespace

// A girl who haunts her own painting. All she wants is a cradle for her doll.
void SF_CuartoFantasmaTasks(Room& room) {
    room.Scene->UseSortRules = true;
    Flow newGame = TryOut(room, {"LENA_FANTASAM_INV", "MOISES_INV", "SKATE_INV", "CONTROL_INV",
                                 "FOSFORO", "CAJA_FOSFORO"});
    newGame.As("DELAY_INTRO").Start("DELAY_CUARTO_FANTASMA_INTRO");

    Entry(room);
    Scared(room);
    Caught(room);
    // The last name is the delay under which Caught is registered; the two countdowns below name
    // their TooSlow flows in the same way.
    DangerZone(room, "FANTASMA", "mcDangerZoneFantasma", "DELAY_ATRAPA_FANTASMA");
    TooSlowWithRemote(room);
    Countdown(room, "FANTASMA_MOISES", 3, "DELAY_ATRAPA_FANTASMA_MOISES");
    TooSlowWithFire(room);
    Countdown(room, "FUEGO_FANTASMA", 10, "DELAY_ATRAPA_FUEGO_FANTASMA");
    Lost(room);

    NoClick(room.Character(GHOST, "mcFantasma"));
    NoClick(room.Character(HOLLIS, "mcHollis"));
    LaySkateboard(room.Item("AUX_SKATE", "mcAuxSkate").IgnoresPointer());
    Thing painting = room.Item(PAINTING, "mcCuadroFantasma").IgnoresPointer();
    painting->AlwaysWalkable = true;
    painting->AlwaysBackward = true;
    LayCradle(NoClick(room.Item(SKATEBOARD, "mcSkateFantasma")));
    BurnPainting(NoClick(room.Item(FIREWOOD, "mcLenaFantasma")));
    Remote(NoClick(room.Item("CONTROL_INV", "mcControlInv")));
    NoClick(room.Item("SKATE_INV", "mcSkateInv"));
    LayFirewood(room.Item("AUX_LENA", "mcAuxLena").IgnoresPointer());

    // The cherry clip is tied to COLOCO_CEREZA, the flag that Slingshot sets on loading.
    Slingshot(room.Item("HONDA_INV", "mcHondaInv").Costume("mcGraph.mcCeresa", "COLOCO_CEREZA"));
    Cherries(room.Item("CANASTA", "mcCanasta"));
    TakeOver(room.Item("SOGA_ISLA", "mcSogaIsla"), LEFT, "AgachaPerfil", "SOGA_INV");
    PickUp(room.Item("TIJERA_INV", "mcTijeraInv"), RIGHT, "AgachaPerfil").Remember("AGARRO_TIJERA");
    PickUp(room.Item("MASO", "mcMaso"), BACK, "AgachaEspalda");
    PickUp(room.Item("POCIMA", "mcPocima"), LEFT, "AgachaPerfil");

    LinkButton(room, "BOTON_HOLLIS_FANTASMA", "mcBotonHollisFantasma", "HOLLIS");
    ExitArrow(room, "IZQUIERDA", "CUARTO_PREVIO_FANTASMA", LEFT, "mcFlechaDerecha.mcTarget");

    // Takes clip names, while SortRule below takes item keys. The flows show much of this later,
    // such as the prizes in BurnPainting.
    room.Hide({"mcFantasma", "mcMaskMoisesFantasma", "mcZonaFantasma2", "mcZonaFantasma1",
               "mcDangerZoneFantasma", "mcSkateFantasma", "mcLenaFantasma", "mcHondaInv",
               "mcCanasta", "mcSogaIsla", "mcMaso", "mcPocima"});
    room.SortRule({"TIJERA_INV", "HONDA_INV", "POCIMA", "SOGA_ISLA", FIREWOOD,
                   "FLECHA_IZQUIERDA_CUARTO_FANTASMA", SKATEBOARD, "CANASTA", "MASO", PAINTING});
}

/*
 * Builds the puzzle of a desert island that is left through a portal. Flags set with Remember and
 * tested as HAVE@ decide what each later click or use does. Hook, rope, palm and stake are
 * prepared first; then ShootCherry wakes the cloud and starts a countdown, which ends in Duck or
 * in the loss of BlownAway. If the rope was fixed to the stake, Duck leaves the palm tied down,
 * and from its top CutRope leads to the next room.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char CLOUD[] = "NUBE_ISLA";
constexpr char PALM[] = "PALMERA_ISLA";
constexpr char GORILLA[] = "GORILA";
constexpr char OCTOPUS[] = "SALTA_PULPO";
constexpr char HIDEOUT[] = "SALTA_ATRAS";

// What he says from the top of the palm.
void SayUpThere(Flow& flow, const std::string& name) {
    flow.Branch(name).Say(name)->MovieName = "mcGuiaPanel";
}

// Blocks the input except for the listed items, which are parted by semicolons. Climb passes the
// arrow alone for the upright palm, and arrow and cutting spot for the tied one.
void AllowOnly(Flow& flow, const std::string& items) {
    flow.BlockInput(false)->Locks.EnabledMenuItems = items;
}

void CloseIn(Flow& flow, const std::string& frame) {
    Step zoom = flow.Add("ZOOM", "ZOOM", "TWEEN");
    zoom->MovieName = frame;
    zoom->ZoomFrames = 50;
}

// The cloud blows him right into somebody's arms.
void BlownAway(Room& room) {
    Flow gust = room.Named("DELAY_ATRAPA_NUBE");
    gust.Junction();
    gust.Then();
    // The time is up, so the spot for ducking goes first; a click on it now would start Duck in
    // the middle of the loss.
    gust.Hide("AUX_TIERRA");
    gust.Play(CLOUD, "Sopla").Waits();
    gust.Then();
    gust.Stop(CLOUD, "SoloSopla");
    CloseIn(gust, "mcZoom");
    gust.Hide("ARBUSTO_ISLA");
    gust.Play(PALM, "SoplaLanza").Waits().Holds(10);
    gust.Then();
    gust.Stop(PALM, "Normal");
    gust.Stop(CLOUD, "Normal");
    // Gives back the name that ShootCherry took from the cloud. Duck does the same when he gets
    // away.
    gust.Rename(CLOUD);
    gust.Play(GORILLA, "Levanta").Waits().Holds(20);
    gust.Then().Play(GORILLA, "Alza").Waits().Holds(30);
    gust.Then().Junction("REINICIA_JUEGO");
    gust.Then();
    gust.As("SCREEN_PERDISTE").Screen("mcPerdiste", "Gorila");
    gust.Stop(GORILLA, "Normal");
    gust.Add("ZOOM_RESET", "ZOOM", "RESET");
    gust.Show(CURRENT);
    gust.ReleaseInput();
    gust.As("ORIENTA_RIGHT").Turn(RIGHT);
    gust.Show("ARBUSTO_ISLA");
    gust.After("SCREEN_PERDISTE").ResumeMusic();
}

void ThrowCherry(Thing cloud) {
    Flow toss = cloud.OnUse("CEREZA");
    // The first case that holds is taken. Once ATO_ARBOL is set the palm is down already, and the
    // throw leads to nothing.
    toss.Decide("DECIDE_ATO_ARBOL")
        .When("HAVE@SUBIO_PALMERA", "COMENTA_BAJAR")
        .When("HAVE@ATO_ARBOL", "NADA")
        .Else("CAMINAR_TIRA_FRUTA");
    SayUpThere(toss, "COMENTA_BAJAR");
    toss.Branch("CAMINAR_TIRA_FRUTA").WalkTo("mcGuiaTiraFruta", RIGHT);
    toss.Forget("SACO_CEREZA");
    // Thrown by hand the cherry is spent as well, but no countdown starts: ACTIVA_TIMER_NUBE is
    // set in ShootCherry.
    toss.Lose("CEREZA");
    toss.Hide(CURRENT);
    toss.Play(CLOUD, "LanzaFruta").Waits();
    toss.Then();
    toss.Stop(CLOUD, "Normal");
    toss.Show(CURRENT);
    toss.Say("COMENTA_FUERZA");
}

// That wakes it. Three seconds are left to duck.
void ShootCherry(Thing cloud) {
    Flow shot = cloud.OnUse("HONDA_INV");
    // A semicolon joins conditions that must hold together. The case with SUBIO_PALMERA has to
    // stand before the plain COLOCO_CEREZA, which matches up in the palm too and would send him
    // walking. Without COLOCO_CEREZA no shot follows.
    shot.Decide("DECIDE_ATO_ARBOL")
        .When("HAVE@ATO_ARBOL", "NADA")
        .When("HAVE@SUBIO_PALMERA;HAVE@COLOCO_CEREZA", "COMENTA_BAJAR")
        .When("HAVE@COLOCO_CEREZA", "CAMINAR_TIRA_FRUTA")
        .Else();
    SayUpThere(shot, "COMENTA_BAJAR");
    shot.Branch("CAMINAR_TIRA_FRUTA").WalkTo("mcGuiaTiraFruta", RIGHT);
    shot.Forget("COLOCO_CEREZA");
    shot.Rename("HONDA_INV");
    // He is still hidden when this flow is over. Duck or BlownAway shows him again, whichever
    // comes to pass.
    shot.Hide(CURRENT);
    shot.Play(CLOUD, "LanzaFruta02").Waits().Holds(5);
    shot.Then();
    shot.Unname(CLOUD);
    // Starts the countdown registered under NUBE. Until it ends the ground spot is the one item
    // left enabled, so it has to be shown along with the block.
    shot.Remember("ACTIVA_TIMER_NUBE");
    shot.Show("AUX_TIERRA");
    shot.BlockInput()->Locks.EnabledMenuItems = "AUX_TIERRA";
    // With the stake in the ground, the rope in the palm (DEJO_SOGA) turns into the rope that
    // holds it down (DEJO_SOGA02). BlownAway leaves DEJO_SOGA02 set, so after a loss the next shot
    // skips this branch and Duck still finds the palm held.
    shot.Decide("DECIDE_DEJO_SOGA")
        .When("HAVE@DEJO_SOGA;HAVE@CLAVO_ESTACA", "DROP_DEJO_SOGA")
        .Else();
    shot.Branch("DROP_DEJO_SOGA").Forget("DEJO_SOGA");
    shot.Remember("DEJO_SOGA02");
}

// The gust goes over him and bends the palm down. A rope to the stake keeps it there.
void Duck(Thing spot) {
    Flow duck = spot.OnClick();
    duck.Junction();
    duck.Then();
    duck.ReleaseInput();
    duck.Hide("AUX_TIERRA");
    // The countdown is stopped before the first animation; if it ran on, BlownAway could start
    // while he is in cover.
    duck.Remember("DESACTIVA_TIMER_NUBE");
    duck.Stop(CLOUD, "Amargo");
    duck.Show(HIDEOUT);
    duck.Play(HIDEOUT, "Baja").Waits().Holds(5);
    duck.Then().Play(CLOUD, "Sopla02").Waits();
    duck.Then();
    duck.Hide("ARBUSTO_ISLA");
    duck.Play(PALM, "SoplaLanza02").Waits();
    duck.Then();
    duck.Show("ARBUSTO_ISLA");
    duck.Play(CLOUD, "Desenfada").Waits();
    duck.Then();
    duck.Rename(CLOUD);
    // Without DEJO_SOGA02 the palm plays Regresa2, and the last decision of this flow then sets
    // nothing: he has survived, but the palm is not tied.
    duck.Decide("DECIDE_DEJO_SOGA02")
        .When("HAVE@DEJO_SOGA02", "PALMERA_ISLA_GPLAY_REGRESA")
        .Else("PALMERA_ISLA_GPLAY_REGRESA2");
    duck.Branch("PALMERA_ISLA_GPLAY_REGRESA").Play(PALM, "Regresa").Waits();
    duck.Branch("PALMERA_ISLA_GPLAY_REGRESA2").Play(PALM, "Regresa2").Waits();

    // Only one of the two animations runs, so the paths meet with OrAfter. A join that waited for
    // both would not go on.
    duck.Branch("DUMMY_2")
        .Junction()
        .OrAfter("PALMERA_ISLA_GPLAY_REGRESA")
        .OrAfter("PALMERA_ISLA_GPLAY_REGRESA2");
    duck.Play(HIDEOUT, "Sube").Waits();
    duck.Then();
    duck.Hide(HIDEOUT);
    duck.Show(CURRENT);
    duck.Place(CURRENT, "mcGuiaSaltaPrecipicio");
    duck.Turn(LEFT);
    duck.ReleaseInput();
    // ATO_ARBOL makes Climb take the tied palm from now on. The palm's events are enabled here
    // because ClimbDown leaves them off once the rope hangs up there.
    duck.Decide("DECIDE_DEJO_SOGA02_2").When("HAVE@DEJO_SOGA02", "ADD_ATO_ARBOL").Else();
    duck.Branch("ADD_ATO_ARBOL").Remember("ATO_ARBOL");
    duck.Show("AUX_SOGA_TIJERA");
    duck.Add("ENABLE_EVENTS", "ENABLE_EVENTS").Of(PALM);
}

// Upright or tied down. The palm draws who climbs it.
void Climb(Thing palm) {
    Flow climb = palm.OnClick();
    climb.WalkToTarget(LEFT);
    climb.Then();
    // The palm takes no events while he is in it. ClimbDown gives them back, from the upright palm
    // only if DEJO_SOGA is not set.
    climb.Add("DESTROY_EVENTS", "DESTROY_EVENTS", "", PALM);
    climb.Hide(CURRENT);
    climb.Decide("DECIDE_ATO_ARBOL")
        .When("HAVE@ATO_ARBOL", "PALMERA_ISLA_GPLAY_SUBE_ARBOL2")
        .Else("PALMERA_ISLA_GPLAY_SUBE");

    // Two flags keep the climbs apart: SUBIO_PALMERA for the upright palm, where TieRope can
    // succeed, and SUBIO_PALMERA02 for the tied one, where CutRope can. Each has its own arrow
    // down, and that arrow's flow forgets the flag.
    climb.Branch("PALMERA_ISLA_GPLAY_SUBE").Play(PALM, "Sube").Waits();
    climb.Remember("SUBIO_PALMERA");
    climb.Show("FLECHA_ABAJO_CUARTO_ISLA");
    AllowOnly(climb, "FLECHA_ABAJO_CUARTO_ISLA");

    climb.Branch("PALMERA_ISLA_GPLAY_SUBE_ARBOL2").Play(PALM, "SubeArbol2").Waits();
    climb.Stop(PALM, "Arriba2");
    climb.Show("FLECHA_ABAJO_CUARTO_ISLA02");
    climb.Remember("SUBIO_PALMERA02");
    AllowOnly(climb, "FLECHA_ABAJO_CUARTO_ISLA02;AUX_SOGA_TIJERA");
}

void ClimbDown(Room& room) {
    Flow down = room.Item("FLECHA_ABAJO_CUARTO_ISLA", "mcFlechaAbajo").OnClick();
    down.Hide("FLECHA_ABAJO_CUARTO_ISLA");
    down.Then();
    down.Forget("SUBIO_PALMERA");
    down.Play(PALM, "Baja").Waits();
    down.Then();
    down.Stop(PALM, "Normal");
    down.Show(CURRENT);
    down.ReleaseInput();
    // With the rope up there he has no more business in the palm.
    down.Decide("DECIDE_DEJO_SOGA").When("HAVE@DEJO_SOGA", "NADA").Else("ENABLE_EVENTS");
    down.Branch("ENABLE_EVENTS").Add("", "ENABLE_EVENTS").Of(PALM);

    Flow down2 = room.Item("FLECHA_ABAJO_CUARTO_ISLA02", "mcFlechaAbajo02").OnClick();
    down2.Hide("FLECHA_ABAJO_CUARTO_ISLA02");
    down2.Then();
    down2.Forget("SUBIO_PALMERA02");
    down2.Add("ENABLE_EVENTS", "ENABLE_EVENTS").Of(PALM);
    down2.Play(PALM, "BajaArbol2").Waits();
    down2.Then();
    // The palm is still tied down, so it comes to rest at Atado and not at Normal.
    down2.Stop(PALM, "Atado");
    down2.Show(CURRENT);
    down2.Place(CURRENT, "mcGuiaBajaArbol");
    down2.Turn(RIGHT);
    down2.ReleaseInput();
}

void TieRope(Thing palm) {
    Flow rope = palm.OnUse("SOGA_INV");
    // Two flags give four cases: up there with the hook on the rope he ties it, and each of the
    // other three has its own remark. The double condition must come first, because the single
    // ones match too when both flags hold.
    rope.Decide("DECIDE_SUBIO_PALMERA")
        .When("HAVE@SUBIO_PALMERA;HAVE@COLOCO_ANZUELO", "PIERDE_SOGA_INV")
        .When("HAVE@SUBIO_PALMERA", "COMENTA_FALTA")
        .When("HAVE@COLOCO_ANZUELO", "COMENTA_ALCANZO")
        .Else("COMENTA_FALTA_2");
    SayUpThere(rope, "COMENTA_FALTA");
    rope.Branch("COMENTA_ALCANZO").Say("COMENTA_ALCANZO");
    rope.Branch("COMENTA_FALTA_2").Say("COMENTA_FALTA_2");
    rope.Branch("PIERDE_SOGA_INV").Lose("SOGA_INV");
    rope.Play(PALM, "Ata").Waits();
    rope.Then().Stop(PALM, "Arriba");
    // Comes after the tying has played, when the palm stands at Arriba, because the costume
    // mcSoga01 is bound to this flag.
    rope.Then().Remember("DEJO_SOGA");
}

void DriveStake(Thing ground) {
    Flow stake = ground.OnUse("ESTACA");
    // SUBIO_PALMERA is tested first, as he cannot walk to the guide from the palm. The stake can
    // be driven only with COLOCO_MASO, which is set when MASO is used on ESTACA.
    stake.Decide("DECIDE_CLAVO_ESTACA")
        .When("HAVE@SUBIO_PALMERA", "COMENTA_BAJAR")
        .When("HAVE@CLAVO_ESTACA", "NADA")
        .When("HAVE@COLOCO_MASO", "CAMINAR_ESTACA")
        .Else("COMENTA_FALTA");
    SayUpThere(stake, "COMENTA_BAJAR");
    stake.Branch("COMENTA_FALTA").Say("COMENTA_FALTA");
    stake.Branch("CAMINAR_ESTACA").WalkTo("mcGuiaEstaca", LEFT);
    stake.Lose("ESTACA");
    // He goes once the drawing that shows him at work lies in front of the palm.
    stake.Show("ESTACA_ISLA").Holds(1);
    stake.Hide(CURRENT).AndAfter("MUESTRA_ESTACA_ISLA");
    stake.Play("ESTACA_ISLA", "Clava").Waits();
    stake.Then();
    stake.Stop("ESTACA_ISLA", "Clavado");
    stake.Show(CURRENT);
    stake.Remember("CLAVO_ESTACA");
}

// The palm springs up and shoots him through the portal.
void CutRope(Thing rope) {
    Flow cut = rope.OnUse("TIJERA_INV");
    // SUBIO_PALMERA02 is set on the tied branch of Climb, so a cut that goes through finds the
    // palm bent.
    cut.Decide("DECIDE_SUBIO_PALMERA02")
        .When("HAVE@SUBIO_PALMERA02", "DUMMY")
        .Else("COMENTA_FALTA");
    cut.Branch("COMENTA_FALTA").Say("COMENTA_FALTA");

    cut.Branch("DUMMY").Junction();
    cut.Hide("FLECHA_ABAJO_CUARTO_ISLA02");
    // Puts the palm in front of the cloud before it springs up.
    cut.Backward(CLOUD);
    cut.Forward(PALM);
    cut.Junction("DUMMY_2").Holds(15);
    cut.Play(PALM, "CortaSoga").Waits().Holds(10);
    cut.Then().Play(PALM, "Levanta").Waits().Holds(5);
    cut.Then().Play(PALM, "EntraPortal").Waits().Holds(10);
    cut.Then();
    // HONDA_INV, CANASTA and CEREZA do not come along to the next room. The scissors are kept;
    // CutCape in the boar's room uses them.
    cut.Lose("HONDA_INV");
    cut.GoTo("CUARTO_PREVIO_SLENDER", FRONT, "mcGuiaStart2");
    cut.Sound("laser_transforma");
    cut.Lose("CANASTA");
    cut.Lose("CEREZA");
    cut.ReleaseInput();
    // Climb has hidden him and no step since then has shown him, so this fade brings him back.
    cut.FadeIn(CURRENT, 10);
    cut.Then().Say("COMENTA_AQUI");
    // Returns to the junction with the hold of 15, so that the zoom runs beside the palm's
    // animations and not after the last remark.
    cut.After("DUMMY_2");
    CloseIn(cut, "mcZoom02");
}

void JumpIn(Thing water) {
    Flow swim = water.OnClick();
    swim.Decide("DECIDE_SUBIO_PALMERA")
        .When("HAVE@SUBIO_PALMERA", "COMENTA_BAJAR")
        .Else("CAMINAR_SALTA_AGUA");
    SayUpThere(swim, "COMENTA_BAJAR");
    swim.Branch("CAMINAR_SALTA_AGUA").WalkTo("mcGuiaSaltaAgua", RIGHT);
    swim.Hide(CURRENT);
    swim.Show(OCTOPUS);
    swim.Play(OCTOPUS, "Nada").Waits().Holds(30);
    swim.Then().Junction("REINICIA_JUEGO");
    swim.Then();
    // This loss costs no progress: the flow changes no flag and takes no item, and he is set down
    // at the guide from which he jumped.
    swim.As("SCREEN_PERDISTE").Screen("mcPerdiste", "Pulpo");
    swim.Stop(OCTOPUS, "Normal");
    swim.Show(CURRENT);
    swim.GoTo("CUARTO_ISLA", RIGHT, "mcGuiaSaltaAgua");
    swim.After("SCREEN_PERDISTE").ResumeMusic();
}

}  // namespace

// A desert island under a sleeping cloud. The only way off it is to wake the cloud.
void SF_CuartoIslaTasks(Room& room) {
    TryOut(room, {"ANZUELO", "CANASTA", "SOGA_INV", "HONDA_INV", "MASO", "TIJERA_INV"});

    room.Named("DELAY_CUARTO_ISLA_INTRO").Junction();
    BlownAway(room);
    // NUBE is the ending of ACTIVA_TIMER_NUBE and DESACTIVA_TIMER_NUBE, and the last name has to
    // match the flow in BlownAway.
    Countdown(room, "NUBE", 3, "DELAY_ATRAPA_NUBE")->OnlyInOwnScene = false;

    NoClick(room.Character("KETTARO_CUARTO_ISLA", "mcKettaro"));
    Thing cloud = NoClick(room.Item(CLOUD, "mcNubeIsla"));
    ThrowCherry(cloud);
    ShootCherry(cloud);
    room.Item(GORILLA, "mcGorila").IgnoresPointer();
    room.Item("ESTACA_ISLA", "mcEstacaIsla").IgnoresPointer();
    room.Item(OCTOPUS, "mcSaltaPulpo").IgnoresPointer();
    room.Item(HIDEOUT, "mcSaltaAtras").IgnoresPointer();
    room.Item("ARBUSTO_ISLA", "mcArbustoIsla").IgnoresPointer();
    Thing palm = room.Item(PALM, "mcPalmeraIsla")
                     .Costume("mcGraph.mcSoga02", "DEJO_SOGA02")
                     .Costume("mcGraph.mcSoga01", "DEJO_SOGA");
    Climb(palm);
    TieRope(palm);
    JumpIn(room.Item("AUX_AGUA_ISLA", "mcAuxAguaIsla"));

    NoClick(room.Item("ANZUELO", "mcAnzuelo"));
    Thing rope =
        NoClick(room.Item("SOGA_INV", "mcSogaInv")).Costume("mcGraph.mcAnzuelo", "COLOCO_ANZUELO");
    // The hook is used up and COLOCO_ANZUELO takes its place: the flag puts mcAnzuelo on the rope
    // and is what TieRope asks for. MASO on ESTACA works the same way with COLOCO_MASO.
    Flow hook = rope.OnUse("ANZUELO").After(START_INV);
    hook.Lose("ANZUELO");
    hook.Then();
    hook.Remember("COLOCO_ANZUELO");
    hook.Rename();
    NoClick(room.Item("CEREZA", "mcCereza"));

    DriveStake(room.Item("AUX_SUELO_ISLA", "mcAuxSueloIsla").IgnoresPointer());
    Duck(room.Item("AUX_TIERRA", "mcAuxTierra"));
    CutRope(room.Item("AUX_SOGA_TIJERA", "mcAuxSogaTijera").IgnoresPointer());

    Thing ring = room.Item("ESTACA", "mcEstaca").Costume("mcGraph.mcMaso", "COLOCO_MASO");
    PickUp(ring, RIGHT, "AgachaPerfil");
    Flow mallet = ring.OnUse("MASO").After(START_INV);
    mallet.Lose("MASO");
    mallet.Then();
    mallet.Remember("COLOCO_MASO");
    mallet.Rename();

    LinkButton(room, "BOTON_KETTARO_ISLA", "mcBotonKettaroIsla", "KETTARO");
    room.Item("LETRERO_ISLA", "mcLetreroIsla").IgnoresPointer();
    ClimbDown(room);

    // These start out of sight because a flow brings each of them out: DriveStake the stake,
    // ShootCherry the ground spot, Climb the two arrows, and Duck the hideout and the cutting
    // spot.
    room.Hide({"mcEstacaIsla", "mcSaltaAtras", "mcAuxTierra", "mcFlechaAbajo", "mcFlechaAbajo02",
               "mcAuxSogaTijera"});
    room.SortRule({CLOUD, OCTOPUS, HIDEOUT, "ESTACA_ISLA", PALM, GORILLA, "ARBUSTO_ISLA",
                   "AUX_SUELO_ISLA", "AUX_AGUA_ISLA", "FLECHA_ABAJO_CUARTO_ISLA02",
                   "FLECHA_ABAJO_CUARTO_ISLA"});
}

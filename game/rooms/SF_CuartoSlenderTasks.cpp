/*
 * Builds a room with two sleepers, Slender and Jeff in his chair, and one bomb that has to catch
 * both. Bombing either one alone, or letting the door bomb's countdown run out, leads to defeat;
 * winning goes through Shoot, with the chair pushed to the door, the present over the bomb and
 * Kettaro outside. What has been done is kept in remembered marks, which the flows ask for at each
 * fork, EMPUJO_JEFF and SALIO_CUARTO_SLENDERMAN above all. Lost picks its screen from those marks,
 * gives back what was used and clears them.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char KETTARO[] = "KETTARO_CUARTO_SLENDER";
constexpr char SLENDER[] = "SLENDER_CUARTO_SLENDER";
constexpr char JEFF[] = "JEFF_CUARTO_SLENDER";
constexpr char CHAIR[] = "SILLON_JEFF";

// The captain's portrait, or the hole behind it.
void ShowWall(Flow& flow, const std::string& label) {
    // The step name is built from the label, so "Hueco" gives PARED_HUECO. The wall is a clip
    // inside the background, not an item, and so is reached by its full path.
    Step step = flow.Add("PARED_" + ToUpper(label), "MOVIE", "GOTOANDSTOP");
    step->MovieName = "Main.Root.mcCuartoSlender.mcFondoSlender.mcParedFrontalSlender";
    step->Label = label;
}

void Entry(Room& room) {
    Flow intro = room.Named("DELAY_CUARTO_SLENDER_INTRO");
    intro.Junction();
    intro.Then();
    intro.Decide("DECIDE_DERROTO_SLENDER").When("DONTHAVE@DERROTO_SLENDER", "LUNCHER").Else();
    intro.GoTo("CUARTO_SLENDER", RIGHT, "mcFlechaIzquierda.mcTarget");
    intro.Decide("DECIDE_COMENTO_SLENDERMAN")
        .When("DONTHAVE@COMENTO_SLENDERMAN", "COMENTA_DUERMEN")
        .Else();

    intro.Branch("LUNCHER").Add("", "LUNCHER");
    intro.Place(JEFF, "mcGuiaStartJeff");
    intro.Relocate("mcSlender", "CUARTO_SLENDER");
    intro.Place(SLENDER, "mcGuiaDespiertaSlender");
    intro.Stop(SLENDER, "Duerme");

    intro.Branch("COMENTA_DUERMEN").Say("COMENTA_DUERMEN");
    intro.Remember("COMENTO_SLENDERMAN");
}

// The one who sleeps on his feet. He is gone, and stands where `guide` is.
void Teleport(Flow& flow, const std::string& guide) {
    // Each caller fades him in again itself; without that he would stay invisible at the new
    // place.
    flow.Sound("laser_transforma");
    flow.FadeOut(SLENDER, 10);
    flow.Then();
    flow.Place(SLENDER, guide);
}

// The one who sleeps in the chair stands beside it, wherever it is.
void GetUp(Flow& flow, bool atDoor) {
    // There are two sets of frames and guides: for the chair at the door LevantaPuerta and
    // mcGuiaLevantaJeff2, otherwise Levanta and mcGuiaLevantaJeff. The chair draws him while he
    // rises, so JEFF himself is placed and turned before he is shown.
    flow.Play(CHAIR, atDoor ? "LevantaPuerta" : "Levanta").Waits();
    flow.Then();
    flow.Place(JEFF, atDoor ? "mcGuiaLevantaJeff2" : "mcGuiaLevantaJeff");
    flow.Turn(RIGHT, JEFF);
    flow.Stop(CHAIR, atDoor ? "LevantaPuerta2" : "Levanta2").Holds(10);
    flow.Show(JEFF);
}

// The bomb at the door has burnt down. Whoever is still here gets a visit.
void DoorBlowsUp(Room& room) {
    Flow blast = room.Named("DELAY_ATRAPA_BOMBA_PUERTA");
    blast.Add("LUNCHER", "LUNCHER");
    // If Kettaro is outside, the walk is skipped and the flow goes straight to the explosion,
    // whose generated name is BOMBA_PUERTA_GPLAY_EXPLOTA. If he stayed inside, he first steps back
    // and then reaches the same step.
    blast.Then()
        .Decide("DECIDE_SALIO_CUARTO_SLENDERMAN")
        .When("HAVE@SALIO_CUARTO_SLENDERMAN", "BOMBA_PUERTA_GPLAY_EXPLOTA")
        .Else("CAMINAR_ALEJA_BOMBA_PUERTA");
    blast.Branch("CAMINAR_ALEJA_BOMBA_PUERTA").WalkTo("mcGuiaAlejaBombaPuerta", RIGHT);
    blast.Play("BOMBA_PUERTA", "Explota").Waits();
    blast.Then();
    blast.Decide("DECIDE_EMPUJO_JEFF")
        .When("HAVE@EMPUJO_JEFF", "SILLON_JEFF_GSTOP_EXPLOTADO_PUERTA")
        .Else();
    blast.Show("EXPLOSION_PUERTA");
    blast.Hide("CAJA_REGALO_PISO");
    blast.Hide("BOMBA_PUERTA");
    blast.Stop("EXPLOSION_PUERTA", "Explota");
    blast.Then();
    ShowWall(blast, "Hueco");
    blast.Play("EXPLOSION_PUERTA", "Explota2").Waits();
    blast.Then().Hide("EXPLOSION_PUERTA").Holds(20);
    blast.Then();
    // From here two threads run side by side: Slender gets up, and so does Jeff, unless the chair
    // was at the door, in which case his thread goes straight to DUMMY_ESPERA_JEFF.
    blast.Decide("DECIDE_EMPUJO_JEFF_2")
        .When("DONTHAVE@EMPUJO_JEFF", "DUMMY_PARA_JEFF")
        .Else("DUMMY_ESPERA_JEFF");
    blast.Stop(SLENDER, "Despierta");
    blast.Then().Play(SLENDER, "Levanta").Waits();
    blast.Then().As("ORIENTA_SLENDER").Turn(LEFT, SLENDER);

    blast.Branch("SILLON_JEFF_GSTOP_EXPLOTADO_PUERTA").Stop(CHAIR, "ExplotadoPuerta");
    blast.Remember("EXPLOTO_JEFF");

    blast.Branch("DUMMY_PARA_JEFF").Junction();
    blast.Relocate("mcJeff", "CUARTO_SLENDER");
    blast.Hide(JEFF);
    GetUp(blast, false);
    // Jeff's thread ends in this junction whether he rose or was blown up, so the AndAfter below
    // can wait for it in both cases. Without the direct way in, the scene would never go on once
    // EMPUJO_JEFF is set.
    blast.Then().Junction("DUMMY_ESPERA_JEFF");

    // Both must be on their feet.
    blast.After("ORIENTA_SLENDER")
        .Decide("DECIDE_SALIO_CUARTO_SLENDERMAN_2")
        .When("HAVE@SALIO_CUARTO_SLENDERMAN", "DUMMY_PIERDE_OTRO_CUARTO")
        .Else("DUMMY_TELETRANSPORTA")
        .AndAfter("DUMMY_ESPERA_JEFF");

    // He hides next door, and they know it.
    blast.Branch("DUMMY_PIERDE_OTRO_CUARTO").Junction().Holds(30);
    // The marks tell who comes after him. With the chair left in its place both PIERDE_JEFF and
    // PIERDE_SLENDERMAN are set; with the chair at the door only the second.
    blast.Decide("DECIDE_EMPUJO_JEFF_4").When("DONTHAVE@EMPUJO_JEFF", "ADD_PIERDE_JEFF").Else();
    blast.Remember("PIERDE_SLENDERMAN");
    blast.As("DELAY_ATRAPA")
        .Start("DELAY_CUARTO_PREVIO_SLENDER_PIERDE", "DELAY_CUARTO_PREVIO_SLENDER");
    blast.Branch("ADD_PIERDE_JEFF").Remember("PIERDE_JEFF");

    blast.Branch("DUMMY_TELETRANSPORTA").Junction();
    Teleport(blast, "mcKettaro.mcGuiaSlender");
    blast.Turn(RIGHT, SLENDER);
    blast.FadeIn(SLENDER, 10);
    blast.Then().Play(SLENDER, "Atrapa").Waits();
    blast.Then();
    blast.Hide(CURRENT);
    blast.Stop(SLENDER, "Atrapa2");
    blast.Then()
        .Decide("DECIDE_EMPUJO_JEFF_3")
        .When("HAVE@EMPUJO_JEFF", "SLENDER_CUARTO_SLENDER_GPLAY_LEVANTA_KETTARO")
        .Else("ACTIVA_JEFF");
    blast.Branch("SLENDER_CUARTO_SLENDER_GPLAY_LEVANTA_KETTARO")
        .Play(SLENDER, "LevantaKettaro")
        .Waits()
        .Holds(20);
    blast.Branch("ACTIVA_JEFF").Control("mcJeff");
    blast.Then().WalkUpTo("mcJeff", "mcKettaro", "mcGuiaJeff");
    blast.Then().Stop(JEFF, "Apunta");
    blast.Then().Say("COMENTA_SORPRESA", JEFF)->PopUpStyle = "B";

    blast.Branch("DUMMY_PIERDE")
        .Junction()
        .Holds(20)
        .OrAfter("COMENTA_SORPRESA")
        .OrAfter("SLENDER_CUARTO_SLENDER_GPLAY_LEVANTA_KETTARO");
    // Control may have gone to mcJeff for his walk, so it is given back before Lost, which places
    // and shows CURRENT again.
    blast.Control("mcKettaro");
    blast.As("DELAY_PIERDE").Start("DELAY_CUARTO_SLENDER_PIERDE");
}

// One way to lose. Screen is both the name of a step and the target of the decision, Label the
// frame of mcPerdiste to show, and Condition the marks that must hold.
struct Cause {
    const char* Screen;
    const char* Label;
    const char* Condition;
};

// A condition that contains another has to stand above it. With Kettaro outside, neither sleeper
// blown up, and both PIERDE_JEFF and PIERDE_SLENDERMAN set, the third, fourth and fifth rows all
// fit; the third comes first and gives SlenderJeff_Salio. The numbers in the screen names do not
// give the order.
constexpr Cause kCauses[] = {
    {"SCREEN_PERDISTE_1", "Slender1", "HAVE@EXPLOTO_JEFF"},
    {"SCREEN_PERDISTE_2", "Jeff1", "HAVE@EXPLOTO_SLENDER"},
    {"SCREEN_PERDISTE_5", "SlenderJeff_Salio",
     "HAVE@SALIO_CUARTO_SLENDERMAN;HAVE@PIERDE_JEFF;HAVE@PIERDE_SLENDERMAN"},
    {"SCREEN_PERDISTE_6", "Jeff_Salio", "HAVE@SALIO_CUARTO_SLENDERMAN;HAVE@PIERDE_JEFF"},
    {"SCREEN_PERDISTE_7", "Slender_Salio", "HAVE@SALIO_CUARTO_SLENDERMAN;HAVE@PIERDE_SLENDERMAN"},
    {"SCREEN_PERDISTE_3", "Slender2", "HAVE@DEJO_BOMBA_PUERTA;HAVE@EMPUJO_JEFF"},
    {"SCREEN_PERDISTE_4", "SlenderJeff", "HAVE@DEJO_BOMBA_PUERTA"},
};

void Lost(Room& room) {
    Flow lose = room.Named("DELAY_CUARTO_SLENDER_PIERDE");
    lose.Junction("REINICIA_JUEGO");
    Step cause = lose.Then().Decide("DECIDE_EXPLOTO_JEFF");
    for (const Cause& each : kCauses) {
        cause.When(each.Condition, each.Screen);
        lose.Branch(each.Screen).Screen("mcPerdiste", each.Label);
    }
    cause.Else();

    // Whatever was used up comes back.
    lose.After("REINICIA_JUEGO");
    lose.Decide("DECIDE_DEJO_BOMBA_PUERTA")
        .When("HAVE@DEJO_BOMBA_PUERTA", "GANA_BOMBA_SLENDER")
        .When("HAVE@PUSO_BOMBA_JEFF", "GANA_BOMBA_SLENDER")
        .When("HAVE@PUSO_BOMBA_SLENDER", "GANA_BOMBA_SLENDER")
        .Else();
    lose.Decide("DECIDE_USO_CERBATANA").When("HAVE@USO_CERBATANA", "GANA_CERBATANA").Else();
    lose.Decide("DECIDE_PUSO_CAJA_REGALO").When("HAVE@PUSO_CAJA_REGALO", "GANA_CAJA_REGALO").Else();
    lose.HideClip("Main.Root.mcCuartoSlender.mcRestoSlenderPuerta");
    lose.HideClip("Main.Root.mcCuartoSlender.mcManchaPisoPuerta");
    lose.Decide("DECIDE_SALIO_CUARTO_SLENDERMAN")
        .When("HAVE@SALIO_CUARTO_SLENDERMAN", "DUMMY_CUARTO_PREVIO")
        .Else("MUEVE_CURRENT_CHARACTER_START");
    ShowWall(lose, "Normal");
    lose.Show(CURRENT);
    lose.Turn(FRONT);
    lose.Place(JEFF, "mcGuiaStartJeff");
    lose.ReleaseFace();
    lose.Stop(CHAIR, "Normal");
    // Takes back what PushChair did to the chair: its events were switched off and its base freed
    // when it reached the door. Without this it could not be clicked and pushed on the next try.
    lose.Add("ENABLE_EVENTS", "ENABLE_EVENTS").Of(CHAIR);
    lose.Add("BLOQUEA_BASE", "ITEM", "BLOCK_BASE").Of(CHAIR);
    lose.Hide("CAJA_REGALO_PISO");
    lose.Hide("BOMBA_PUERTA");
    lose.Place(SLENDER, "mcGuiaDespiertaSlender");
    lose.Turn(LEFT, SLENDER);
    lose.Stop(SLENDER, "Duerme");
    lose.ReleaseInput();
    lose.Show("FLECHA_IZQUIERDA_CUARTO_SLENDER");
    // These marks are cleared after the decisions above have been added, since those decisions
    // read them. A new mark for a single try belongs in this list too. ECHO_ACEITE is not in it
    // and ACEITE is not given back, so the floor stays slippery.
    for (const char* action :
         {"DEJO_BOMBA_PUERTA", "EMPUJO_JEFF", "EXPLOTO_JEFF", "EXPLOTO_SLENDER", "PIERDE_JEFF",
          "PIERDE_SLENDERMAN", "PUSO_BOMBA_JEFF", "PUSO_BOMBA_SLENDER", "PUSO_CAJA_REGALO",
          "SALIO_CUARTO_SLENDERMAN", "USO_CERBATANA"})
        lose.Forget(action);

    lose.Branch("GANA_BOMBA_SLENDER").Gain("BOMBA_SLENDER");
    lose.Branch("GANA_CERBATANA").Gain("CERBATANA");
    lose.Branch("GANA_CAJA_REGALO").Gain("CAJA_REGALO");
    lose.Branch("MUEVE_CURRENT_CHARACTER_START").Place(CURRENT, "mcGuiaStart");
    // He was caught next door, and goes on there.
    lose.Branch("DUMMY_CUARTO_PREVIO").Junction();
    lose.GoTo("CUARTO_PREVIO_SLENDER", FRONT, "mcGuiaStart");
    lose.Hide("SLENDER_CUARTO_PREVIO_SLENDER");
    lose.Relocate("mcSlender", "CUARTO_SLENDER");
    lose.Hide("JEFF_CUARTO_PREVIO_SLENDER");
    lose.Relocate("mcJeff", "CUARTO_SLENDER");

    // The music comes back after whichever screen was shown. Only one of them plays, so each is
    // added as an alternative and not with AndAfter.
    Step music = lose.After("").ResumeMusic();
    for (const Cause& each : kCauses) music.OrAfter(each.Screen);
}

// Down with the bomb, and away from it.
void LayBomb(Flow& flow, const std::string& guide, const std::string& side,
             const std::string& action) {
    // The closing Then lets the caller's next step wait until the bomb lies there. The action is
    // the mark that tells Lost that a bomb has to be given back.
    flow.WalkTo(guide, side);
    flow.Then();
    flow.Lose("BOMBA_SLENDER");
    flow.Stop(CURRENT, "AgachaPerfil").Holds(10);
    flow.Then();
    flow.Remember(action);
    flow.Turn(side);
    flow.Then();
}

// He does not survive it. But his friend wakes up.
void BombOnSlender(Thing slender) {
    Flow bomb = slender.OnUse("BOMBA_SLENDER");
    bomb.Decide("DECIDE_PRENDIO_BOMBA")
        .When("HAVE@PRENDIO_BOMBA", "CAMINAR_DEJA_BOMBA")
        .Else("COMENTA_ENCENDER");
    bomb.Branch("COMENTA_ENCENDER").Say("COMENTA_ENCENDER");

    // The label goes to the first step that LayBomb adds, its walk, which is where the decision
    // jumps to.
    bomb.Branch("CAMINAR_DEJA_BOMBA");
    LayBomb(bomb, "mcGuiaDejaBombaSlender", RIGHT, "PUSO_BOMBA_SLENDER");
    bomb.WalkTo("mcGuiaStart", RIGHT).Holds(20);
    bomb.Then().Play(SLENDER, "Explota").Waits();
    bomb.Then()
        .Decide("DECIDE_EMPUJO_JEFF")
        .When("HAVE@EMPUJO_JEFF", "SILLON_JEFF_GPLAY_LEVANTA_PUERTA")
        .Else("SILLON_JEFF_GPLAY_LEVANTA");
    bomb.Branch("SILLON_JEFF_GPLAY_LEVANTA_PUERTA");
    GetUp(bomb, true);
    bomb.Branch("SILLON_JEFF_GPLAY_LEVANTA");
    GetUp(bomb, false);

    // Only one GetUp runs, but each adds a step that shows JEFF. The first is named
    // MUESTRA_JEFF_CUARTO_SLENDER and the second gets _2, so the scene goes on after either one.
    bomb.Branch("DUMMY_ASUSTA")
        .Junction()
        .OrAfter("MUESTRA_JEFF_CUARTO_SLENDER")
        .OrAfter("MUESTRA_JEFF_CUARTO_SLENDER_2");
    Scare(bomb);
    bomb.Turn(LEFT, KETTARO);
    bomb.Then().Say("COMENTA_SONABA", JEFF).Wider(100).Stays();
    bomb.Then().WalkUpTo("mcJeff", "mcKettaro", "mcGuiaJeffSalta");
    bomb.Then();
    bomb.Hide(JEFF);
    bomb.Play(CURRENT, "SaltaJeff").Waits().Holds(30);
    bomb.Then();
    bomb.Remember("EXPLOTO_SLENDER");
    // He is drawn with Kettaro now, and his words hang over both.
    bomb.Say("COMENTA_DORMIR", JEFF).Stays().Offset(50, -14)->MovieName = "mcKettaro.mcGraph";
    bomb.Then().As("DELAY_PIERDE").Start("DELAY_CUARTO_SLENDER_PIERDE");
}

// The other way round.
void BombOnChair(Thing chair) {
    Flow bomb = chair.OnUse("BOMBA_SLENDER");
    // The chair at the door is asked for first: there the bomb can no longer be laid on it. Being
    // outside comes next, since he can't reach the chair from there, and only then does it matter
    // whether the bomb is lit.
    bomb.Decide("DECIDE_PRENDIO_BOMBA")
        .When("HAVE@EMPUJO_JEFF", "NADA")
        .When("HAVE@SALIO_CUARTO_SLENDERMAN", "COMENTA_SALIO")
        .When("HAVE@PRENDIO_BOMBA", "CAMINAR_DEJA_BOMBA")
        .Else("COMENTA_ENCENDER");
    bomb.Branch("COMENTA_SALIO").Say("COMENTA_SALIO");
    bomb.Branch("COMENTA_ENCENDER").Say("COMENTA_ENCENDER");

    bomb.Branch("CAMINAR_DEJA_BOMBA");
    LayBomb(bomb, "mcGuiaDejaBombaJeff", LEFT, "PUSO_BOMBA_JEFF");
    bomb.WalkTo("mcGuiaAlejaBombaJeff", LEFT).Holds(20);
    bomb.Then().Play(CHAIR, "Explota").Waits().Holds(20);
    bomb.Then().Stop(SLENDER, "Despierta");
    bomb.Then().Play(SLENDER, "Levanta").Waits();
    bomb.Then().Turn(LEFT, SLENDER);
    bomb.Then();
    Teleport(bomb, "mcKettaro.mcGuiaSlender");
    bomb.FadeIn(SLENDER, 10);
    bomb.Then().Play(SLENDER, "Atrapa").Waits();
    bomb.Then();
    bomb.Hide(CURRENT);
    bomb.Play(SLENDER, "LevantaKettaro").Waits();
    bomb.Then().Remember("EXPLOTO_JEFF").Holds(20);
    bomb.Then().As("DELAY_PIERDE").Start("DELAY_CUARTO_SLENDER_PIERDE");
}

// From behind the door. The tall one wakes up, finds the present, and opens it.
void Shoot(Thing slender) {
    Flow shot = slender.OnUse("CERBATANA");
    // Without the running countdown the answer is always COMENTA_TRAMPA. With it, the lines ask
    // for one missing thing each, in this order: loaded, present in place, Kettaro outside. Loaded
    // and with the present down but still inside, the third line gives COMENTA_DESCUBRIRIA. When
    // nothing is missing the fourth goes on to the shot.
    shot.Decide("DECIDE_CARGO_CERBATANA")
        .When("TIMER_RUNNING;DONTHAVE@CARGO_CERBATANA", "COMENTA_CARGADA")
        .When("TIMER_RUNNING;DONTHAVE@PUSO_CAJA_REGALO", "COMENTA_TRAMPA")
        .When("TIMER_RUNNING;DONTHAVE@SALIO_CUARTO_SLENDERMAN", "COMENTA_DESCUBRIRIA")
        .When("TIMER_RUNNING", "ADD_DESACTIVA_TIMER_BOMBA_PUERTA")
        .Else("COMENTA_TRAMPA");
    shot.Branch("COMENTA_CARGADA").Say("COMENTA_CARGADA");
    shot.Branch("COMENTA_TRAMPA").Say("COMENTA_TRAMPA");
    shot.Branch("COMENTA_DESCUBRIRIA").Say("COMENTA_DESCUBRIRIA").Offset(90, 0);

    // The clock is stopped before anything else. If it went on, DoorBlowsUp could break into this
    // scene and blow up the same bomb.
    shot.Branch("ADD_DESACTIVA_TIMER_BOMBA_PUERTA").Remember("DESACTIVA_TIMER_BOMBA_PUERTA");
    shot.Mask("mcCerbatanaSlender", "mcMask");
    shot.Lose("CERBATANA");
    shot.Remember("USO_CERBATANA");
    shot.Show("CERBATANA_SLENDER");
    shot.Play("CERBATANA_SLENDER", "SaleSlender").Waits();
    shot.Then().Play("CERBATANA_SLENDER", "DisparaSlender").Waits();
    shot.Then().Play("CERBATANA_SLENDER", "DisparaSlender2").Waits();
    shot.Then().Stop(SLENDER, "Despierta").Holds(10);
    shot.Then().Play(SLENDER, "Levanta").Waits();
    shot.Then().Turn(LEFT, SLENDER);
    shot.Then().Say("COMENTA_REGALO", SLENDER);
    shot.Then();
    Teleport(shot, "mcGuiaRegaloSlender");
    shot.Sound("laser_transforma");
    shot.FadeIn(SLENDER, 10).Holds(10);
    // With the chair at the door Jeff wakes up and stands beside it first. Otherwise Slender turns
    // to the present at once, and Jeff sleeps on until after the bang.
    shot.Then()
        .Decide("DECIDE_EMPUJO_JEFF")
        .When("HAVE@EMPUJO_JEFF", "DUMMY_DESPIERTA")
        .Else("SLENDER_CUARTO_SLENDER_GPLAY_RECOGE_REGALO");

    shot.Branch("DUMMY_DESPIERTA").Junction();
    shot.Say("COMENTA_DESPIERTA", SLENDER).Stays().Offset(100, 0);
    GetUp(shot, true);
    shot.Turn(LEFT, JEFF);
    shot.Remember("CUCHILLO_ABAJO");
    // The name comes from the Stop of LevantaPuerta2 inside GetUp. Slender takes the present only
    // when Jeff is up and his own words are over, hence the AndAfter.
    shot.After("SILLON_JEFF_GSTOP_LEVANTA_PUERTA2")
        .Junction("DUMMY_LOS_DOS")
        .AndAfter("COMENTA_DESPIERTA");

    shot.Branch("SLENDER_CUARTO_SLENDER_GPLAY_RECOGE_REGALO")
        .Play(SLENDER, "RecogeRegalo")
        .Waits()
        .OrAfter("DUMMY_LOS_DOS");
    shot.Decide("DECIDE_EMPUJO_JEFF_2")
        .When("HAVE@EMPUJO_JEFF", "JEFF_CUARTO_SLENDER_GSTOP_ASUSTA")
        .Else();
    shot.Hide("CAJA_REGALO_PISO");
    shot.Play(SLENDER, "RecogeRegalo2").Waits().Holds(10);
    shot.Then().Stop(SLENDER, "MueveRegalo").Holds(20);
    shot.Then().Say("COMENTA_DENTRO", SLENDER).Stays();
    shot.Then();
    shot.Show("EXPLOSION_PUERTA");
    shot.Stop("EXPLOSION_PUERTA", "Explota");
    shot.Then();
    shot.Turn(LEFT, SLENDER);
    shot.Hide(SLENDER);
    shot.Hide("BOMBA_PUERTA");
    shot.As("OCULTA_CAJA_REGALO_PISO_2").Hide("CAJA_REGALO_PISO");
    ShowWall(shot, "Hueco");
    shot.ShowClip("Main.Root.mcCuartoSlender.mcRestoSlenderPuerta");
    shot.ShowClip("Main.Root.mcCuartoSlender.mcManchaPisoPuerta");
    shot.Decide("DECIDE_EMPUJO_JEFF_3").When("HAVE@EMPUJO_JEFF", "LUNCHER").Else();
    shot.Play("EXPLOSION_PUERTA", "Explota2").Waits();
    shot.Then();
    shot.Hide("EXPLOSION_PUERTA");
    // The result of the whole plan. With the chair at the door both are gone and Kettaro comes in;
    // without it Jeff gets up unharmed and the try is lost.
    shot.Decide("DECIDE_EMPUJO_JEFF_4")
        .When("HAVE@EMPUJO_JEFF", "CAMINAR_ENTRA_KETTARO")
        .Else("SILLON_JEFF_GPLAY_LEVANTA");

    shot.Branch("JEFF_CUARTO_SLENDER_GSTOP_ASUSTA").Stop(JEFF, "Asusta");
    shot.Sound("cartoon_sorprende");
    shot.Branch("LUNCHER").Add("", "LUNCHER");
    shot.Stop(CHAIR, "ExplotadoPuerta");
    shot.Hide(JEFF);

    shot.Branch("CAMINAR_ENTRA_KETTARO").WalkTo("mcGuiaEntraKettaro", RIGHT);
    shot.Say("COMENTA_PLAN");
    shot.Then();
    shot.ReleaseInput();
    // DERROTO_SLENDER keeps Entry from putting the two sleepers back, and the upper arrow, hidden
    // when the room is set up, opens the way on.
    shot.Remember("DERROTO_SLENDER");
    shot.Show("FLECHA_IZQUIERDA_CUARTO_SLENDER");
    shot.Show("FLECHA_ARRIBA_CUARTO_SLENDER");

    // The chair was not at the door.
    shot.Branch("SILLON_JEFF_GPLAY_LEVANTA");
    GetUp(shot, false);
    shot.Then().Say("COMENTA_AMIGO", JEFF).Wider(80);
    shot.Then();
    // Kettaro is outside at this point, or the shot would have been refused, so for Lost this mark
    // fits the fourth row, Jeff_Salio.
    shot.Remember("PIERDE_JEFF");
    shot.As("DELAY_ATRAPA")
        .Start("DELAY_CUARTO_PREVIO_SLENDER_PIERDE", "DELAY_CUARTO_PREVIO_SLENDER");
}

// Too heavy, unless the floor is slippery. The chair draws who pushes it.
void PushChair(Thing chair) {
    Flow push = chair.OnClick();
    push.WalkTo("mcGuiaEmpuja", RIGHT);
    push.Then();
    // While he holds the chair its own frames show him, so CURRENT is hidden here and both ways of
    // the decision must show him again.
    push.Stop(CHAIR, "AgarraSillon");
    push.Hide(CURRENT);
    push.Decide("DECIDE_ECHO_ACEITE")
        .When("HAVE@ECHO_ACEITE", "SILLON_JEFF_GPLAY_EMPUJA")
        .Else("SILLON_JEFF_GPLAY_INTENTA_EMPUJAR");

    push.Branch("SILLON_JEFF_GPLAY_EMPUJA").Play(CHAIR, "Empuja").Waits();
    push.Stop(CHAIR, "Empuja2");
    push.Show(CURRENT);
    push.Then().Remember("EMPUJO_JEFF");
    push.Then();
    // At the door the chair takes no more clicks, and BombOnChair sends a bomb offered there to
    // NADA, until Lost puts it back.
    push.Add("DISABLE_EVENTS", "DISABLE_EVENTS").Of(CHAIR);
    push.Add("LIBERA_BASE", "ITEM", "FREE_BASE").Of(CHAIR);

    push.Branch("SILLON_JEFF_GPLAY_INTENTA_EMPUJAR").Play(CHAIR, "IntentaEmpujar").Waits();
    push.Show(CURRENT);
    push.Stop(CHAIR, "Normal");
    push.Then().Say("COMENTA_PESADO");
}

void PourButter(Thing chair) {
    Flow butter = chair.OnUse("ACEITE");
    butter.Decide("DECIDE_SALIO_CUARTO_SLENDERMAN")
        .When("HAVE@SALIO_CUARTO_SLENDERMAN", "COMENTA_SALIO")
        .Else("CAMINAR_ACEITE");
    butter.Branch("COMENTA_SALIO").Say("COMENTA_SALIO");
    butter.Branch("CAMINAR_ACEITE").WalkTo("mcGuiaAceite", RIGHT).Holds(10);
    butter.Lose("ACEITE");
    butter.Play(CURRENT, "Aceite").Waits();
    butter.Then().Play(CHAIR, "EchaAceite").Waits().Holds(10);
    butter.Then();
    butter.Remember("ECHO_ACEITE");
    butter.Turn(RIGHT);
}

void BombAtDoor(Thing door) {
    Flow bomb = door.OnUse("BOMBA_SLENDER");
    bomb.Decide("DECIDE_PRENDIO_BOMBA")
        .When("HAVE@SALIO_CUARTO_SLENDERMAN", "COMENTA_SALIO")
        .When("HAVE@PRENDIO_BOMBA", "CAMINAR_DEJA_BOMBA_PUERTA")
        .Else("COMENTA_ENCENDER");
    bomb.Branch("COMENTA_SALIO").Say("COMENTA_SALIO");
    bomb.Branch("COMENTA_ENCENDER").Say("COMENTA_ENCENDER");
    bomb.Branch("CAMINAR_DEJA_BOMBA_PUERTA");
    ReachAt(bomb, "mcGuiaDejaBombaPuerta", LEFT, "AgachaPerfil");
    bomb.Show("BOMBA_PUERTA");
    bomb.Stop("BOMBA_PUERTA", "Normal");
    bomb.Turn(LEFT);
    bomb.Remember("DEJO_BOMBA_PUERTA");
    bomb.Lose("BOMBA_SLENDER");
    // Starts the countdown of 10 that SF_CuartoSlenderTasks sets up under the name BOMBA_PUERTA;
    // at its end DoorBlowsUp begins. The name within the mark has to match.
    bomb.Remember("ACTIVA_TIMER_BOMBA_PUERTA");
}

void HideBomb(Thing bomb) {
    Flow box = bomb.OnUse("CAJA_REGALO");
    box.Decide("DECIDE_SALIO_CUARTO_SLENDERMAN")
        .When("HAVE@SALIO_CUARTO_SLENDERMAN", "COMENTA_SALIO")
        .Else("CAMINAR_DEJA_BOMBA_PUERTA");
    box.Branch("COMENTA_SALIO").Say("COMENTA_SALIO");
    box.Branch("CAMINAR_DEJA_BOMBA_PUERTA");
    ReachAt(box, "mcGuiaDejaBombaPuerta", LEFT, "AgachaPerfil");
    box.Show("CAJA_REGALO_PISO");
    box.Turn(LEFT);
    box.Remember("PUSO_CAJA_REGALO");
    box.Lose("CAJA_REGALO");
}

// While the fuse burns he only steps out of the door, and waits there with his blowpipe.
void LeaveOrHide(Room& room) {
    Flow leave = room.Item("FLECHA_IZQUIERDA_CUARTO_SLENDER", "mcFlechaIzquierda").OnClick();
    // The same arrow does two things. Without a countdown it is an ordinary exit; while one runs,
    // Kettaro stays in this room's scene, walks to mcGuiaSale under a mask and from then on counts
    // as outside.
    leave.Decide("DECIDE_DERROTO_SLENDERMAN").When("TIMER_RUNNING", "LUNCHER").Else("CAMINAR");
    leave.Branch("CAMINAR").WalkToTarget(LEFT);
    leave.GoTo("CUARTO_PREVIO_SLENDER", LEFT, "mcFlechaDerecha.mcTarget");

    leave.Branch("LUNCHER").Add("", "LUNCHER");
    leave.Hide("FLECHA_IZQUIERDA_CUARTO_SLENDER");
    leave.Mask("mcKettaro", "mcMask");
    leave.WalkTo("mcGuiaSale", LEFT)->DirectWalk = false;
    leave.Remember("SALIO_CUARTO_SLENDERMAN");
    leave.BlockInput(false);
}

}  // namespace

// Two who sleep in one room, and one present for both.
void SF_CuartoSlenderTasks(Room& room) {
    room.Scene->UseSortRules = true;
    Flow newGame = TryOut(room, {"CERBATANA", "CAJA_REGALO", "PIEDRA", "ACEITE", "BOMBA_SLENDER",
                                 "FOSFORO", "CAJA_FOSFORO"});
    newGame.As("DELAY_INTRO").Start("DELAY_CUARTO_SLENDER_INTRO");

    Lost(room);
    DoorBlowsUp(room);
    Countdown(room, "BOMBA_PUERTA", 10, "DELAY_ATRAPA_BOMBA_PUERTA")->BlockingItems =
        "SILLON_JEFF;FLECHA_IZQUIERDA_CUARTO_SLENDER;BOMBA_PUERTA";
    Entry(room);

    NoClick(room.Character(JEFF, "mcJeff"));
    NoClick(room.Character(KETTARO, "mcKettaro"));
    Thing slender = room.Item(SLENDER, "mcSlender");
    slender.OnClick().Say("AGARRAR");
    BombOnSlender(slender);
    Shoot(slender);

    room.Item("ACEITE", "mcAceite").IgnoresPointer();
    Thing chair = room.Item(CHAIR, "mcSillonJeff")
                      .Costume("mcGraph.mcAceite", "ECHO_ACEITE")
                      .Costume("mcGraph.mcBomba", "PUSO_BOMBA_JEFF");
    PushChair(chair);
    PourButter(chair);
    BombOnChair(chair);

    Thing blast = room.Item("EXPLOSION_PUERTA", "mcExplosionPuerta").IgnoresPointer();
    blast->AlwaysWalkable = true;
    blast->AlwaysForward = true;
    HideBomb(room.Item("BOMBA_PUERTA", "mcBombaPuerta").IgnoresPointer());
    room.Item("CERBATANA_SLENDER", "mcCerbatanaSlender").IgnoresPointer();
    BombAtDoor(room.Item("AUX_PUERTA", "mcAuxPuerta").IgnoresPointer());
    room.Item("CAJA_REGALO_PISO", "mcCajaRegaloPiso").IgnoresPointer();

    LinkButton(room, "BOTON_KETTARO_SLENDER", "mcBotonKettaroSlender", "KETTARO");
    LeaveOrHide(room);
    ExitArrow(room, "ARRIBA", "CUARTO_CLAVE_BENDY", BACK, "mcFlechaAbajo.mcTarget")
        .Remember("OBTUVO_CLAVE_BENDY");

    // What the plan brings out later starts hidden: Shoot shows the remains, the blowpipe and the
    // upper arrow, BombAtDoor the bomb and HideBomb the present.
    room.Hide({"mcRestoSlenderPuerta", "mcManchaPisoPuerta", "mcExplosionPuerta", "mcMask",
               "mcBombaPuerta", "mcCerbatanaSlender", "mcCajaRegaloPiso", "mcFlechaArriba"});
    room.SortRule({"CERBATANA_SLENDER", "EXPLOSION_PUERTA", "FLECHA_IZQUIERDA_CUARTO_SLENDER",
                   "SILLON_JEFF", "CAJA_REGALO_PISO", "BOMBA_PUERTA",
                   "FLECHA_ARRIBA_CUARTO_SLENDER"});
}

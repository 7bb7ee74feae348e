/*
 * Scripts a room with two opponents as named flows, chains of steps that pass control by starting
 * each other by name and share their state through remembered facts. Sawing the bed sets
 * SERRUCHO_ARANA, which a later click on the bed needs to beat the goblin. Lighting the blackboard
 * brings the spider down and starts a countdown, in which first the perfume and then the match has
 * to be used on her. Both ways of losing record a PIERDE_ARANA_ fact and start the same losing
 * flow, and Lost() puts the room back for another try.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char SPIDER[] = "ARANA_CUARTO_ARANA";
// The goblin's, under the bed.
constexpr char EYES[] = "mcCamaArana.mcGraph.mcOjos";

// One leg of the bed after the other.
void SawBed(Room& room) {
    // Started by name when the saw is used on the bed. The same walk, turn and cut run at three
    // guides, and the suffixes _2 and _3 keep the repeated steps apart, because steps are
    // addressed by name.
    Flow saw = room.Named("DELAY_CUARTO_ARANA_CAMA");
    saw.Junction();
    saw.Then().WalkTo("mcGuiaSerrucha1", LEFT);
    saw.Then();
    saw.As("ORIENTA_RIGHT").Turn(RIGHT);
    // The saw goes with the first leg, not the last: using it is what starts this flow.
    saw.Lose("SERRUCHO_INV");
    saw.As("CHAR_GPLAY_SERRUCHA_1").Play(CURRENT, "SerruchaCama").Waits();
    saw.Then();
    saw.Stop("CAMA_ARANA", "Serruchado1");
    saw.As("ORIENTA_LEFT").Turn(LEFT);
    saw.Then().WalkTo("mcGuiaSerrucha2", LEFT);
    saw.Then().As("ORIENTA_RIGHT_2").Turn(RIGHT);
    saw.Then().As("CHAR_GPLAY_SERRUCHA_2").Play(CURRENT, "SerruchaCama").Waits();
    saw.Then().As("ORIENTA_LEFT_2").Turn(LEFT);
    saw.Then().WalkTo("mcGuiaSerrucha3", LEFT);
    saw.Then().As("ORIENTA_RIGHT_3").Turn(RIGHT);
    saw.Then().As("CHAR_GPLAY_SERRUCHA_3").Play(CURRENT, "SerruchaCama").Waits();
    saw.Then();
    saw.Stop("CAMA_ARANA", "Serruchado");
    saw.As("ORIENTA_LEFT_3").Turn(LEFT);
    // Set after the third cut. Until then a click on the bed ends in one of the panels of
    // JumpOnBed().
    saw.Then().Remember("SERRUCHO_ARANA");
    saw.Then().Forward(CURRENT);
}

// Once its legs are gone, a jump brings the bed down on the goblin below.
void JumpOnBed(Thing bed) {
    Flow jump = bed.OnClick();
    // After the jump both DERROTO_DUENDE and SERRUCHO_ARANA are held, so the beaten goblin has to
    // be asked about first, or the jump could be repeated. NADA names no branch here, so that
    // click leads nowhere.
    jump.Decide("DECIDE_SERRUCHO_ARANA")
        .When("HAVE@DERROTO_DUENDE", "NADA")
        .When("HAVE@SERRUCHO_ARANA", "CAMINAR_SALTA_CAMA")
        .When("HAVE@PERDIO_DUENDE", "PANEL_CAMA_3")
        .Else("PANEL_CAMA_2");
    jump.Branch("PANEL_CAMA_2").Say("PANEL_CAMA_2");
    jump.Branch("PANEL_CAMA_3").Say("PANEL_CAMA_3");

    jump.Branch("CAMINAR_SALTA_CAMA").WalkTo("mcGuiaSaltaCama", LEFT);
    jump.As("ORIENTA_RIGHT").Turn(RIGHT);
    jump.Then().Play(CURRENT, "SaltaEncimaCama").Waits();
    jump.Then().Stop("CAMA_ARANA", "Cae").Holds(15);
    jump.Then();
    jump.As("ORIENTA_RIGHT_2").Turn(RIGHT);
    jump.Play(CURRENT, "BajaCama").Waits();
    jump.Then();
    // Takes back the Forward() that SawBed() ended with.
    jump.Forward(CURRENT, false);
    jump.As("ORIENTA_RIGHT_3").Turn(RIGHT);
    jump.Then().Play("CAMA_ARANA", "Desaparece").Waits();
    jump.Then();
    // From here on TakeGloves() skips the goblin's attack as well.
    jump.Remember("DERROTO_DUENDE");
    jump.Say("PANEL_DERROTO_DUENDE");
}

// Light makes the chalk glow, and brings the spider down until she is beaten.
void LightBlackboard(Thing board) {
    Flow light = board.OnUse("LINTERNA_INV");
    // While the timer runs the spider is already down, so the lamp must not bring her down again.
    light.Decide("DECIDE_TIMER").When("TIMER_RUNNING", "NADA").Else("CAMINAR_ALUMBRA");
    light.Branch("CAMINAR_ALUMBRA").WalkTo("mcGuiaAlumbra", BACK);
    light.Play(CURRENT, "Alumbra").Waits();
    // The lamp is given up only in the branch with the clue. As long as the spider is unbeaten it
    // stays in hand, so that she can be lured down again after a loss.
    light.Then().Decide("DECIDE_DERROTO_ARANA").When("HAVE@DERROTO_ARANA", "DUMMY_2").Else("DUMMY");

    light.Branch("DUMMY_2").Junction().Holds(100);
    light.Lose("LINTERNA_INV");
    light.Stop("PIZARRA_ARANA", "Clave");
    light.Remember("OBTUVO_CLAVE_TAMBLO");
    // Hangs on the Stop() above by its default name: thing, GSTOP and label, here PIZARRA_ARANA,
    // GSTOP and CLAVE.
    light.After("PIZARRA_ARANA_GSTOP_CLAVE")
        .As("CHAR_GSTOP_DEJA_ALUMBRAR_2")
        .Stop(CURRENT, "DejaAlumbrar")
        .Holds(30);
    light.Then().As("ORIENTA_LEFT").Turn(LEFT);

    light.Branch("DUMMY").Junction();
    light.Mask("mcArana", "mcMaskArana");
    light.Show(SPIDER);
    light.Play(SPIDER, "Baja").Waits();
    light.Then().As("CHAR_GSTOP_DEJA_ALUMBRAR").Stop(CURRENT, "DejaAlumbrar");
    light.Then();
    light.As("ORIENTA_RIGHT").Turn(RIGHT);
    Scare(light);
    // Tied to the turn by name, so it does not depend on what Scare() has added in between.
    light.After("ORIENTA_RIGHT").Stop(SPIDER, "IntentaSalir");
    light.Then();
    // The countdown starts only when she has come down. The input lock set next lasts until
    // ThrowMatch() or Lost() releases it.
    light.Remember("ACTIVA_TIMER_ARANA");
    light.BlockInput(false);
}

// Back to a calm face, and to where things are thrown from.
void TakeAim(Flow& flow) {
    CalmDown(flow);
    flow.WalkTo("mcGuiaTiraPerfume", RIGHT);
    // Leaves the flow on Then(), so that the throw added by the caller waits for the end of the
    // walk.
    flow.Then();
}

// First half of beating the spider: it harms nobody, but remembers ECHO_PERFUME_ARANA, which
// ThrowMatch() asks for. The perfume is spent here, and Lost() hands it back.
void ThrowPerfume(Thing spider) {
    Flow perfume = spider.OnUse("PERFUME_INV");
    perfume.Junction();
    perfume.Then();
    TakeAim(perfume);
    perfume.Play(CURRENT, "TiraPerfume").Waits();
    perfume.Then();
    perfume.Remember("ECHO_PERFUME_ARANA");
    perfume.Lose("PERFUME_INV");
    perfume.As("ORIENTA_RIGHT").Turn(RIGHT);
}

void ThrowMatch(Thing spider) {
    Flow match = spider.OnUse("FOSFORO");
    // With perfume and PRENDIO_FOSFORO she burns; with perfume alone there is a remark. Without
    // perfume PANEL_FOSFORO follows, whether PRENDIO_FOSFORO is held or not.
    match.Decide("DECIDE_ECHO_PERFUME_ARANA")
        .When("HAVE@ECHO_PERFUME_ARANA;HAVE@PRENDIO_FOSFORO", "ADD_DESACTIVA_TIMER_ARANA")
        .When("HAVE@ECHO_PERFUME_ARANA;DONTHAVE@PRENDIO_FOSFORO", "COMENTA_CERILLO")
        .Else("PANEL_FOSFORO");
    match.Branch("COMENTA_CERILLO").Say("COMENTA_CERILLO");
    match.Branch("PANEL_FOSFORO").Say("PANEL_FOSFORO");

    // Comes before the walk and the throw, since both take time and the countdown could otherwise
    // run out in the middle of them.
    match.Branch("ADD_DESACTIVA_TIMER_ARANA").Remember("DESACTIVA_TIMER_ARANA");
    TakeAim(match);
    match.Lose("FOSFORO");
    match.Forget("PRENDIO_FOSFORO");
    match.Play(CURRENT, "TiraFosforo").Waits();
    match.Then();
    match.As("ORIENTA_RIGHT").Turn(RIGHT);
    match.Play(SPIDER, "SeQuema").Waits().Holds(15);
    match.Then().FadeOut(SPIDER, 30);
    match.Then();
    match.Sound("laser_transforma");
    match.Hide(SPIDER);
    match.Then();
    // Used up: the goblin's victims do not get it back.
    match.Forget("ECHO_PERFUME_ARANA");
    match.Remember("DERROTO_ARANA");
    match.Then();
    match.Say("PANEL_DERROTO_ARANA");
    match.ReleaseInput();
    match.After("PANEL_DERROTO_ARANA");
    match.As("START_LASER_TRANSFORMA_2").Sound("laser_transforma");
    // Both were hidden at setup. Each fade hangs on its own Show().
    match.Show("MOISES_INV");
    match.Show("CONTROL_DRON_INV");
    match.After("MUESTRA_MOISES_INV").FadeIn("MOISES_INV", 10);
    match.After("MUESTRA_CONTROL_DRON_INV").FadeIn("CONTROL_DRON_INV", 10);
}

void Caught(Room& room) {
    Flow caught = room.Named("DELAY_ATRAPA_ARANA");
    caught.Junction();
    caught.Then().Play(SPIDER, "SaleArana").Waits().Holds(10);
    caught.Then();
    caught.Unmask("mcArana");
    caught.Stop(SPIDER, "Atrapa");
    caught.Hide(CURRENT);
    // One defeat, two facts: PIERDE_ARANA_3 if the perfume had been thrown, PIERDE_ARANA_1 if not.
    // PIERDE_ARANA_2 belongs to the goblin in TakeGloves().
    caught.Then()
        .Decide("DECIDE_ECHO_PERFUME_ARANA")
        .When("HAVE@ECHO_PERFUME_ARANA", "ADD_PIERDE_ARANA_3")
        .Else("ADD_PIERDE_ARANA_1");
    caught.Branch("ADD_PIERDE_ARANA_3").Remember("PIERDE_ARANA_3");
    caught.Branch("ADD_PIERDE_ARANA_1").Remember("PIERDE_ARANA_1");
    // Only one of the two branches runs, so this must wait for either; waiting for both would
    // never end.
    caught.Branch("DELAY_PIERDE")
        .Start("DELAY_CUARTO_ARANA_PIERDE")
        .OrAfter("ADD_PIERDE_ARANA_1")
        .OrAfter("ADD_PIERDE_ARANA_3");
}

// The gloves lie in front of the bed, and somebody lives below it.
void TakeGloves(Thing gloves) {
    Flow take = gloves.OnClick();
    ReachAt(take, "mcGuiaAtacadaDuende", LEFT, "AgachaPerfil");
    take.Hide("GUANTES_HARLEY_INV");
    take.Gain("GUANTES_HARLEY_INV");
    take.Rename();
    take.As("CHAR_LEFT").Turn(LEFT);
    take.Then()
        .Decide("DECIDE_DERROTO_DUENDE")
        .When("HAVE@DERROTO_DUENDE", "ADD_DERROTO_DUENDE")
        .Else("MUESTRA_DUENDE_ARANA");
    take.Branch("ADD_DERROTO_DUENDE").Remember("DERROTO_DUENDE");

    take.Branch("MUESTRA_DUENDE_ARANA").Show("DUENDE_ARANA");
    take.HideClip(EYES);
    // Makes JumpOnBed() show PANEL_CAMA_3 instead of PANEL_CAMA_2 while the legs are still whole.
    take.Remember("PERDIO_DUENDE");
    take.Play("DUENDE_ARANA", "Sale").Waits().Holds(15);
    take.Face("Asustado");
    take.Sound("cartoon_sorprende");
    take.After("DUENDE_ARANA_GPLAY_SALE").As("ORIENTA_RIGHT").Turn(RIGHT);
    take.Then().Stop(CURRENT, "AtacadaDuende");
    take.Then().Remember("PIERDE_ARANA_2");
    take.Then().As("DELAY_PIERDE").Start("DELAY_CUARTO_ARANA_PIERDE");
}

void Lost(Room& room) {
    // The 3 given here and to EndLoseFlow() matches the facts PIERDE_ARANA_1 to PIERDE_ARANA_3.
    Flow lose = LoseFlow(room, "ARANA", 3, "arana", 40);
    lose.ReleaseInput();
    lose.Place(CURRENT, "mcGuiaInicioQuenna");
    lose.Place(SPIDER, "mcGuiaInicioArana");
    lose.ReleaseFace();
    lose.Face("Normal", SPIDER);
    lose.Face("Normal");
    lose.As("ORIENTA_RIGHT").Turn(RIGHT);
    lose.Turn(LEFT, SPIDER);
    lose.Hide(SPIDER);
    lose.Show(CURRENT);
    // Two independent questions, both put before the first branch. An Else() without a name simply
    // leaves its part out.
    lose.Decide("DECIDE_ECHO_PERFUME_ARANA")
        .When("HAVE@ECHO_PERFUME_ARANA", "GANA_PERFUME_INV")
        .Else();
    lose.Decide("DECIDE_DUENDE").When("HAVE@PIERDE_ARANA_2", "PIERDE_GUANTES_HARLEY_INV").Else();

    lose.Branch("GANA_PERFUME_INV").Gain("PERFUME_INV");
    lose.Stop("PERFUME_ARANA", "Normal");
    lose.Hide("PERFUME_ARANA");
    // Has to go together with the return of the perfume, or the match alone would beat her on the
    // next try.
    lose.Forget("ECHO_PERFUME_ARANA");

    // Undoes TakeGloves(): the gloves lie in the room under their old name, the goblin is out of
    // sight and his eyes are back.
    lose.Branch("PIERDE_GUANTES_HARLEY_INV").Lose("GUANTES_HARLEY_INV");
    lose.Show("GUANTES_HARLEY_INV");
    lose.Unname("GUANTES_HARLEY_INV");
    lose.Stop("DUENDE_ARANA", "Normal");
    lose.Hide("DUENDE_ARANA");
    lose.ShowClip(EYES);
    EndLoseFlow(lose, "ARANA", 3);
}

}  // namespace

// A spider who comes down when her blackboard is lit, and a goblin under the bed.
void SF_CuartoAranaTasks(Room& room) {
    room.Scene->UseSortRules = true;
    TryOut(room, {"LINTERNA_INV", "SERRUCHO_INV", "FOSFORO", "CAJA_FOSFORO"});

    room.Named("DELAY_CUARTO_ARANA_INTRO").Junction();
    SawBed(room);
    Caught(room);
    // Leads to Caught(), which defines the flow of that name.
    Countdown(room, "ARANA", 8, "DELAY_ATRAPA_ARANA");
    Lost(room);

    NoClick(room.Character("QUENNA_CUARTO_ARANA", "mcQuenna"));
    Thing spider = NoClick(room.Character(SPIDER, "mcArana"));
    ThrowPerfume(spider);
    ThrowMatch(spider);
    NoClick(room.Item("PERFUME_INV", "mcPerfumeInv"));

    // One bottle, two things: PERFUME_ARANA stands in the room, PERFUME_INV is carried. After a
    // loss only the carried one comes back.
    Flow bottle = room.Item("PERFUME_ARANA", "mcPerfumeArana").OnClick();
    ReachAt(bottle, "mcGuiaAgarraPerfume", BACK, "EstiraManoEspalda");
    bottle.Hide("PERFUME_ARANA");
    bottle.Gain("PERFUME_INV");
    bottle.As("CHAR_LEFT").Turn(LEFT);

    Thing bed = room.Item("CAMA_ARANA", "mcCamaArana");
    JumpOnBed(bed);
    Flow saw = bed.OnUse("SERRUCHO_INV");
    saw.Decide("DECIDE_TIMER").When("TIMER_RUNNING", "NADA").Else("DELAY_CAMA");
    saw.Branch("DELAY_CAMA").Start("DELAY_CUARTO_ARANA_CAMA");

    room.Item("DUENDE_ARANA", "mcDuendeArana").IgnoresPointer();
    LightBlackboard(room.Item("PIZARRA_ARANA", "mcPizarraArana").IgnoresPointer());
    room.Item("PUERTA_CLOSET", "mcPuertaCloset").IgnoresPointer();
    TakeGloves(room.Item("GUANTES_HARLEY_INV", "mcGuantesHarleyInv"));
    PickUp(room.Item("ZAPATOS_INV", "mcZapatosInv"), BACK, "AgachaEspalda");
    LinkButton(room, "BOTON_QUENNA_ARANA", "mcBotonQuennaArana", "QUENNA");
    PickUp(room.Item("MOISES_INV", "mcMoisesInv"), BACK, "AgachaEspalda");
    PickUp(room.Item("CONTROL_DRON_INV", "mcControlDronInv"), RIGHT, "AgachaPerfil")
        .Remember("AGARRO_CONTROL_DRON");
    ExitArrow(room, "IZQUIERDA", "CUARTO_PREVIO_RYUK", FRONT, "mcFlechaArriba.mcTarget");

    room.Hide({"mcDuendeArana", "mcArana", "mcMaskArana", "mcMoisesInv", "mcControlDronInv"});
    room.SortRule({"PUERTA_CLOSET", "GUANTES_HARLEY_INV", "DUENDE_ARANA",
                   "FLECHA_IZQUIERDA_CUARTO_ARANA", "CAMA_ARANA", "PERFUME_ARANA",
                   "PIZARRA_ARANA"});
}

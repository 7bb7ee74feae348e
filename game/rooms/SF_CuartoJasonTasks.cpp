/*
 * Builds the flows of the sleeper's room: what wakes him, how he catches her, and how the room is
 * put back after a defeat. Three routes lead there: the danger zone, talking to him, and a drone
 * thrown too early. Each leaves its own PIERDE_JASON flag. The first two share the waking flow,
 * while the drone wakes him within its own; both end in Grab, which starts the flow of the defeat.
 * Flows find one another by name, so a string changed in one place must change in the others.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char SLEEPER[] = "JASON_CUARTO_JASON";

// He has her in his hands; the game is lost.
void Grab(Flow& flow) {
    // Shared ending of WakeUp and Drone. She stays visible while he takes hold and is hidden as
    // the second animation starts; Lost shows her again.
    flow.Then().Play(SLEEPER, "Agarra1").Waits();
    flow.Then();
    flow.Hide(CURRENT);
    flow.Play(SLEEPER, "Agarra2").Waits();
    flow.Then().As("DELAY_PIERDE").Start("DELAY_CUARTO_JASON_PIERDE");
}

// Started by name from Caught and from the talk branch of Verbs.
void WakeUp(Room& room) {
    Flow wakes = room.Named("DELAY_CUARTO_JASON_DESPIERTA");
    wakes.Junction();
    wakes.Then();
    wakes.Play(SLEEPER, "Despierta").Waits().Holds(15);
    Scare(wakes);
    // Step names are built from item, action and label: playing Despierta on JASON_CUARTO_JASON
    // gives JASON_CUARTO_JASON_GPLAY_DESPIERTA. Change either string and this link has to follow.
    wakes.After("JASON_CUARTO_JASON_GPLAY_DESPIERTA");
    wakes.Stop(SLEEPER, "Voltea").Holds(10);
    wakes.As("CHAR_GSTOP_SE_ASUSTA").Stop(CURRENT, "SeAsusta");
    wakes.After("JASON_CUARTO_JASON_GSTOP_VOLTEA")
        .As("CAMINA_A_WENX")
        .WalkUpTo("mcJason", "mcQuorrin", "mcGuiaAtrapaJason")
        ->FaceToFace = false;
    Grab(wakes);
}

void Caught(Room& room) {
    Flow caught = room.Named("DELAY_ATRAPA_JASON");
    caught.Junction();
    // Records the cause before the shared waking flow takes over.
    caught.Then().Remember("PIERDE_JASON_1");
    caught.Then().As("DELAY_DESPIERTA").Start("DELAY_CUARTO_JASON_DESPIERTA");
}

void Lost(Room& room) {
    Flow lose = LoseFlow(room, "JASON", 4, "jason", 40);
    CalmDown(lose);
    lose.As("EXPRESION_NORMAL_2").Face("Normal", "").Of(SLEEPER);
    lose.Show(CURRENT);
    lose.ReleaseInput();
    lose.Place(CURRENT, "mcGuiaInicioWenx");
    lose.Place(SLEEPER, "mcGuiaInicioJason");
    lose.As("ORIENTA_RIGHT").Turn(RIGHT);
    // Separate questions, of which several may hold at once. After a failed throw both
    // TIRA_DRON_JASON and PIERDE_JASON_2 are remembered, so the drone and the phone are both put
    // right.
    lose.Decide("DECIDE_TIRA_DRON_JASON").When("HAVE@TIRA_DRON_JASON", "GANA_DRON_INV_2").Else();
    lose.Decide("DECIDE_PIERDE_JASON_2").When("HAVE@PIERDE_JASON_2", "DUMMY_2").Else();
    lose.Decide("DECIDE_ACTIVO_TIEMPO_1_JASON")
        .When("HAVE@ACTIVO_TIEMPO_1_JASON", "DUMMY_3")
        .Else();
    lose.Decide("DECIDE_DERROTO_JASON").When("DONTHAVE@DERROTO_JASON", "DUMMY").Else();
    lose.Decide("DECIDE_PIERDE_JASON_3").When("HAVE@PIERDE_JASON_2", "CELULAR_INV_NORMAL_2").Else();

    // The drone that was thrown comes back.
    lose.Branch("GANA_DRON_INV_2").Gain("DRON_INV");
    // Otherwise a later defeat from another cause would hand out the drone again.
    lose.Forget("TIRA_DRON_JASON");

    lose.Branch("DUMMY_2").Junction();
    lose.Hide("CONTROL_DRON");
    lose.Hide("DRON_JASON");
    lose.Stop("DRON_JASON", "Normal");
    lose.Place("DRON_JASON", "mcGuiaInicioDron");
    lose.Gain("DRON_INV");

    lose.Branch("DUMMY_3").Junction();
    TakeErrandBack(lose);

    // Unless he is already beaten he goes back to sleep, and the zone that Drone switched off is
    // armed again.
    lose.Branch("DUMMY").Junction();
    lose.Stop(SLEEPER, "Durmiendo");
    lose.ShowClip("mcLineaDangerZoneJason");
    lose.Remember("ACTIVA_CHECKZONE_JASON");

    lose.Branch("CELULAR_INV_NORMAL_2").Look("CELULAR_INV", "Normal");

    // Dropped after the restart step and not in the DUMMY_3 branch, because the decision above
    // still has to read it.
    lose.After("REINICIA_JUEGO").Forget("ACTIVO_TIEMPO_1_JASON");
    EndLoseFlow(lose, "JASON", 4);
}

void Verbs(Thing sleeper) {
    Flow verbs = sleeper.OnClick();
    verbs.Verbs("MIRAR", "AGARRAR", "HABLAR");
    verbs.Branch("MIRAR").Say("MIRAR");
    verbs.Branch("AGARRAR").Say("AGARRAR");
    // The one verb with consequences: after the line it records the cause and wakes him, just as
    // the danger zone does.
    verbs.Branch("HABLAR").Say("HABLAR");
    verbs.Remember("PIERDE_JASON_3");
    verbs.As("DELAY_DESPIERTA").Start("DELAY_CUARTO_JASON_DESPIERTA");
}

// The drone takes his picture, which wakes him. The winner must be ready by then.
void Drone(Thing sleeper) {
    Flow drone = sleeper.OnUse("DRON_INV");
    drone.Decide("DECIDE_ENTREGO_CELULAR_GANADOR")
        .When("HAVE@AGARRO_CONTROL_DRON", "DUMMY")
        .Else("PANEL_CONTROL");
    drone.Branch("PANEL_CONTROL").Say("PANEL_CONTROL");

    drone.Branch("DUMMY").Junction();
    drone.Remember("TIRA_DRON_JASON");
    drone.As("CAMINAR_INICIO_WENX").WalkTo("mcGuiaInicioWenx", RIGHT);
    drone.BlockInput();
    drone.Lose("DRON_INV");
    // The danger zone is switched off because this flow brings on the waking itself.
    drone.Remember("DESACTIVA_CHECKZONE_JASON");
    drone.After("CAMINAR_INICIO_WENX").As("CHAR_GPLAY_TIRA_DRON").Play(CURRENT, "TiraDron").Waits();
    drone.Then();
    drone.As("CELULAR_INV_CON_FOTO").Look("CELULAR_INV", "ConFoto");
    drone.Play(SLEEPER, "Despierta").Waits();
    // All three gifts must have been handed over. With the phone and the pencil but not the book
    // the answer is DUMMY_2, and the throw ends in Grab.
    drone.Then()
        .Decide("DECIDE_ENTREGO_CELULAR_GANADOR_2")
        .When(
            "HAVE@ENTREGO_CELULAR_GANADOR;HAVE@ENTREGO_LAPICERO_GANADOR;"
            "HAVE@ENTREGO_LIBRO_GANADOR",
            "DUMMY_3")
        .Else("DUMMY_2");

    drone.Branch("DUMMY_3").Junction();
    drone.As("MOUSE_DISABLED_2").BlockInput(false);
    drone.As("DELAY_OBJETOS")
        .Start("DELAY_CUARTO_PREVIO_JASON_OBJETOS", "DELAY_CUARTO_PREVIO_JASON");

    drone.Branch("DUMMY_2").Junction();
    drone.Remember("PIERDE_JASON_2");
    Scare(drone);
    drone.Show("DRON_JASON");
    drone.As("CHAR_GSTOP_CON_CONTROL").Stop(CURRENT, "ConControl");
    drone.Glide("DRON_JASON", "mcGuiaRegresaDron", 40);
    drone.Then();
    drone.Stop(SLEEPER, "Voltea");
    drone.As("CHAR_GPLAY_CAE_CONTROL_2").Play(CURRENT, "CaeControl").Waits();
    drone.Play("DRON_JASON", "CaeDron").Waits();
    // Two falls play side by side, so each is followed up by its own step name: the control
    // appears after hers, and he walks up to her after the drone's.
    drone.After("CHAR_GPLAY_CAE_CONTROL_2").Show("CONTROL_DRON");
    drone.After("DRON_JASON_GPLAY_CAE_DRON");
    drone.Stop("DRON_JASON", "EnPiso");
    drone.As("CHAR_GSTOP_SE_ASUSTA").Stop(CURRENT, "SeAsusta");
    drone.Then().As("CAMINA_A_WENX").WalkUpTo("mcJason", "mcQuorrin", "mcGuiaAtrapaJason");
    Grab(drone);
}

// Against the air of the strange planet.
void Mask(Thing mask) {
    PickUp(mask, RIGHT, "AgachaPerfil");
    Flow box = mask.OnBox();
    // Once worn, the mask does nothing more. While ACTIVO_TIEMPO_ALIEN is remembered, putting it
    // on ends that countdown and gives the input back.
    box.Decide("DECIDE_MENU")
        .When("HAVE@PUSO_MASCARA_ALIEN", "NADA")
        .When("HAVE@ACTIVO_TIEMPO_ALIEN", "DUMMY")
        .Else();
    box.Branch("DUMMY").Junction();
    box.Remember("DESACTIVA_TIMER_ALIEN");
    box.Forget("ACTIVO_TIEMPO_ALIEN");
    box.Remember("PUSO_MASCARA_ALIEN");
    box.Show("AUX_CRATER");
    box.ReleaseInput();
}

void Carrot(Thing carrot) {
    PickUp(carrot, RIGHT, "AgachaPerfil");
    Flow potion = carrot.OnUse("POCIMA").After(START_INV);
    potion.Decide("DECIDE_CONTO_SABOR")
        .When("HAVE@CONTO_SABOR", "COMENTA_IDEA")
        .Else("COMENTA_GRANDE_2");
    potion.Branch("COMENTA_IDEA").Say("COMENTA_IDEA");
    potion.Branch("COMENTA_GRANDE_2").Say("COMENTA_GRANDE_2");
}

}  // namespace

// Somebody big sleeps here, with seven things behind his back. Stay out of his reach.
void SF_CuartoJasonTasks(Room& room) {
    room.Scene->UseSortRules = true;
    Flow newGame = room.OnNewGame();
    newGame.Junction();
    newGame.Then().Remember("ACTIVA_CHECKZONE_JASON");

    room.Named("DELAY_CUARTO_JASON_INTRO");
    // The last name must match the flow that Caught fills.
    DangerZone(room, "JASON", "mcDangerZoneJason", "DELAY_ATRAPA_JASON");
    Caught(room);
    WakeUp(room);
    Lost(room);

    Thing sleeper = room.Character(SLEEPER, "mcJason");
    Verbs(sleeper);
    Drone(sleeper);
    NoClick(room.Character("QUORRIN_CUARTO_JASON", "mcQuorrin"));
    room.Item("CONTROL_DRON", "mcControlDron").IgnoresPointer();
    room.Item("DRON_JASON", "mcDronJason").IgnoresPointer();

    Mask(room.Item("MASCARA_OXIGENO_ALIEN_INV", "mcMascaraOxigenoAlienInv"));
    PickUp(room.Item("SEMILLA", "mcSemilla"), RIGHT, "AgachaPerfil");
    TakeMatch(room.Item("FOSFORO_JASON", "mcFosforoJason"), RIGHT, "AgachaPerfil");
    PickUp(room.Item("LENA_FANTASAM_INV", "mcLenaFantasamInv"), RIGHT, "AgachaPerfil");
    PickUp(room.Item("BATERIA_INV", "mcBateriaInv"), RIGHT, "AgachaPerfil");
    Carrot(room.Item("ZANAHORIA", "mcZanahoria"));
    PickUp(room.Item("TUERCA", "mcTuerca"), RIGHT, "AgachaPerfil");

    LinkButton(room, "BOTON_QUORRIN_JASON", "mcBotonQuorrinJason", "QUORRIN");
    ExitArrow(room, "IZQUIERDA", "CUARTO_PREVIO_JASON", LEFT, "mcFlechaDerecha.mcTarget");

    // These are clip names, unlike the item names used in flows. Drone brings the drone and its
    // control into view when the throw fails.
    room.Hide({"mcDronJason", "mcControlDron", "mcDangerZoneJason"});
    room.SortRule({"CONTROL_DRON", "FLECHA_IZQUIERDA_CUARTO_JASON", "DRON_JASON"});
}

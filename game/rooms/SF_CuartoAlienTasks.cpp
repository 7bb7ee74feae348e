/*
 * Builds one room as a set of named flows that start one another and share remembered marks.
 * Arrival sets the marks for the timer and the danger zone; Countdown leads to Suffocates and
 * DangerZone to Shot. Both of these record how the player lost and start Lost, which either keeps
 * him here or sends him away. The way to win runs over the crater, the antenna, its battery and
 * the keypad, which starts Police. Flows find each other by their names alone, so a name must be
 * changed everywhere at once.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char BANDIT[] = "ALIEN_CUARTO_ALIEN";
constexpr char OFFICER[] = "POLICIA_ALIEN_CUARTO_ALIEN";
constexpr char ANTENNA[] = "ANTENA_ALIEN";
constexpr char CRATER[] = "AUX_CRATER";
constexpr char KEYPAD[] = "AUX_TECLADO";

// The antenna has called, and the bandit is taken away.
void Police(Room& room) {
    Flow police = room.Named("DELAY_CUARTO_ALIEN_POLICIA");
    police.Junction();
    police.Then().Play(ANTENNA, "MandaSenal").Waits().Holds(10);
    police.Then();
    police.Show(OFFICER);
    police.Turn(RIGHT);
    police.Forward(OFFICER);
    police.Play(OFFICER, "Llega").Waits().Holds(15);
    police.Then().Play(OFFICER, "Apunta").Waits().Holds(10);
    police.Then().Talk("LLEGA_1");
    police.Then();
    police.Stop("AGUJERO_ALIEN", "Vacio");
    police.Play(OFFICER, "SacaAlien").Waits();
    police.Then().Play(OFFICER, "SeVaPolicia").Waits();
    police.Then().Play(OFFICER, "SeVaPolicia2").Waits();
    police.Then();
    police.Forward(OFFICER, false);
    police.Hide(OFFICER);
    police.Then().Say("PANEL_DERROTAMOS");
    police.Then();
    // Arrival asks for this mark at each visit and, once it is there, no longer sets
    // ACTIVA_CHECKZONE_TAMBLO.
    police.Remember("DERROTO_ALIEN");
    police.Remember("DESACTIVA_CHECKZONE_TAMBLO");
    // With the keypad gone the police cannot be called a second time.
    police.Hide(KEYPAD);
    police.Stop(ANTENNA, "SinTeclado");
    police.HideClip("mcLineaDangerZone");
}

// There is no air here: three seconds to put the mask on, at every visit.
void Arrival(Room& room) {
    Flow intro = room.Named("DELAY_CUARTO_ALIEN_INTRO");
    intro.Junction();
    intro.Then()
        .Decide("DECIDE_DERROTO_ALIEN")
        .When("HAVE@DERROTO_ALIEN", "NADA")
        .Else("ADD_ACTIVA_CHECKZONE_TAMBLO");
    intro.BlockInput(false)->Locks.NotDraggableItems = "MAPA";
    intro.GoTo("CUARTO_ALIEN", FRONT, "mcGuiaInicioTamblo");
    intro.FadeIn(CURRENT, 10);
    // The mask's mark is dropped before the timer's mark is set, so a mask put on during an
    // earlier visit does not count.
    intro.Forget("PUSO_MASCARA_ALIEN");
    intro.Sound("laser_dissolve2");
    intro.After("ENCIENDE_CURRENT_CHARACTER");
    intro.Remember("ACTIVA_TIMER_ALIEN");
    intro.Remember("ACTIVO_TIEMPO_ALIEN");

    intro.Branch("ADD_ACTIVA_CHECKZONE_TAMBLO").Remember("ACTIVA_CHECKZONE_TAMBLO");
}

void Suffocates(Room& room) {
    Flow choke = room.Named("DELAY_ATRAPA_ALIEN");
    choke.BlockInput();
    choke.Then();
    choke.Remember("DESACTIVA_TIMER_ALIEN");
    Scare(choke);
    choke.Stop(CURRENT, "Ahoga").Holds(20);
    choke.Then().Play(CURRENT, "Ahoga2").Waits();
    // Recorded before the losing flow starts, because Lost decides by this mark where the player
    // goes.
    choke.Then().Remember("PIERDE_ALIEN_1");
    choke.Then().As("DELAY_PIERDE").Start("DELAY_CUARTO_ALIEN_PIERDE");
}

// Beyond the line the bandit shoots: up at whoever stands behind his hole, else down.
void Shot(Room& room) {
    Flow shot = room.Named("DELAY_ATRAPA_TAMBLO");
    shot.Junction();
    shot.Then();
    shot.BlockInput();
    shot.Face("Asustado");
    shot.Sound("cartoon_sorprende");
    shot.Show(BANDIT);
    shot.Play(BANDIT, "SaleAlien").Waits().Holds(10);
    // Just one of the two branches runs, depending on whether the character touches mcZona1.
    shot.Then().Decide("DECIDE_ZONA1").When("HIT_CHAR@mcZona1", "DUMMY_1").Else("DUMMY_2");

    shot.Branch("DUMMY_1").Junction();
    shot.Play(BANDIT, "DisparaArriba1").Waits();
    shot.Then();
    shot.Play(BANDIT, "DisparaArriba2").Waits();
    shot.Stop(CURRENT, "Polvo");

    shot.Branch("DUMMY_2").Junction();
    shot.Forward(BANDIT);
    shot.Play(BANDIT, "DisparaAbajo1").Waits();
    shot.Then();
    shot.Play(BANDIT, "DisparaAbajo2").Waits();
    shot.Stop(CURRENT, "Polvo");

    // The loss may follow either of the two Polvo poses. Waiting for both would never end, since
    // one branch is left out.
    shot.After("").Remember("PIERDE_ALIEN_2").OrAfter("POLVO").OrAfter("POLVO_2");
    shot.Then().As("DELAY_PIERDE").Start("DELAY_CUARTO_ALIEN_PIERDE");
}

void Lost(Room& room) {
    // The 2 stands for the two marks PIERDE_ALIEN_1 and PIERDE_ALIEN_2, and EndLoseFlow below gets
    // the same number. A further way to lose needs both calls changed.
    Flow lose = LoseFlow(room, "ALIEN", 2, "alien", 30);
    lose.Turn(RIGHT);
    lose.Place(CURRENT, "mcGuiaInicioTamblo");
    lose.ReleaseInput();
    CalmDown(lose);
    lose.Hide(BANDIT);
    lose.Turn(LEFT, BANDIT);
    // After choking, PIERDE_ALIEN_1 is there and he is moved to CUARTO_PREVIO_JABALI. After a shot
    // it is not, so he stays and the danger zone is set again.
    lose.Decide("DECIDE_PIERDE_ALIEN_1")
        .When("HAVE@PIERDE_ALIEN_1", "DUMMY_JABALI")
        .Else("ADD_ACTIVA_CHECKZONE_TAMBLO");
    // Takes back the Forward of the downward shot. The upward shot has none, but the same line
    // serves both.
    lose.Forward(BANDIT, false);

    lose.Branch("ADD_ACTIVA_CHECKZONE_TAMBLO").Remember("ACTIVA_CHECKZONE_TAMBLO");

    // Without air he cannot stay.
    lose.Branch("DUMMY_JABALI").Junction();
    lose.GoTo("CUARTO_PREVIO_JABALI", FRONT, "mcGuiaStart");
    lose.Forget("ACTIVO_TIEMPO_ALIEN");
    EndLoseFlow(lose, "ALIEN", 2);
}

void PlantAntenna(Thing crater) {
    Flow plant = crater.OnUse("ANTENA_INV");
    ReachAt(plant, "mcGuiaInicioTamblo", RIGHT, "EstiraManoPerfil2");
    plant.Turn(RIGHT);
    plant.Lose("ANTENA_INV");
    plant.Remember("PUSO_ANTENA_ALIEN");
    plant.Show(ANTENNA);
    // The keypad appears before there is a battery, so that a click on it can say that something
    // is missing.
    plant.Show(KEYPAD);
    plant.Hide(CRATER);
    plant.Add("DESTROY_EVENTS", "DESTROY_EVENTS", "", ANTENNA);
}

void PutBatteryIn(Thing antenna) {
    Flow battery = antenna.OnUse("BATERIA_INV");
    ReachAt(battery, "mcGuiaPoneBateria", RIGHT, "AgachaPerfil");
    battery.Turn(RIGHT);
    battery.Lose("BATERIA_INV");
    battery.Remember("PUSO_BATERIA_ALIEN");
    battery.Stop(ANTENNA, "ConBateria");
    battery.Show(KEYPAD);
}

// The right digits count only once the blackboard in Quenna's wing has shown them.
void CallPolice(Thing keypad) {
    Flow call = keypad.OnClick();
    // The battery's mark is tested before he walks: without it he stays where he is and only the
    // message PANEL_FALTA comes.
    call.Decide("DECIDE_PUSO_BATERIA_ALIEN")
        .When("HAVE@PUSO_BATERIA_ALIEN", "CAMINAR_TECLADO")
        .Else("PANEL_FALTA");
    call.Branch("CAMINAR_TECLADO").WalkTo("mcGuiaTeclado", BACK).Holds(10);
    call.Screen("mcIngresoCodigo", "Teclado")->CodeLength = 4;
    call.Then()
        .Decide("DECIDE_CLAVE_INGRESADA")
        .When(
            "DYNVAR@CLAVE_INGRESADA=Main.Root.mcCuartoAlien.mcCodigoSos2;"
            "HAVE@OBTUVO_CLAVE_TAMBLO",
            "DELAY_POLICIA")
        .Else("START_CODIGO_MAL");
    call.Branch("DELAY_POLICIA").Start("DELAY_CUARTO_ALIEN_POLICIA");
    call.Branch("START_CODIGO_MAL").Sound("codigo_mal");
    call.Say("PANEL_FALLO");
    call.Branch("PANEL_FALTA").Say("PANEL_FALTA");
}

// What the bandit has stolen in the other wings.
void TakeLoot(Thing loot) {
    Flow take = loot.OnClick();
    take.WalkToTarget(RIGHT);
    take.Then().Stop(CURRENT, "AgachaPerfil").Holds(10);
    take.Then();
    // The bag goes in the same step that hands over its five things, so it cannot be emptied
    // twice.
    take.Hide(loot->ID);
    for (const char* item : {"SKATE_INV", "CONTROL_INV", "ACEITE", "ANZUELO", "ENGRANAJE"})
        take.Gain(item);
    take.Turn(RIGHT);
}

void Leave(Thing planet) {
    Flow leave = planet.OnClick();
    leave.WalkToTarget(LEFT);
    leave.Then().Stop(CURRENT, "EstiraManoPerfil").Holds(10);
    leave.Then();
    leave.GoTo("CUARTO_PREVIO_JABALI", FRONT, "mcGuiaStart");
    leave.FadeIn(CURRENT, 10);
    // Both marks of this visit are dropped on the way out. Arrival sets the time's mark again on
    // the next one.
    leave.Forget("ACTIVO_TIEMPO_ALIEN");
    leave.Sound("laser_dissolve2");
    leave.Forget("PUSO_MASCARA_ALIEN");
}

void Lines(Room& room) {
    // Each line names the one that follows, and the empty name in the sixth ends the talk. Police
    // starts the chain with LLEGA_1, so the officer speaks first and the two take turns.
    room.Line("LLEGA_1", OFFICER, "LLEGA_2", "Normal", "Alegre");
    room.Line("LLEGA_2", "CURCHAR", "LLEGA_3", "Alegre", "Alegre");
    room.Line("LLEGA_3", OFFICER, "LLEGA_4");
    room.Line("LLEGA_4", "CURCHAR", "LLEGA_5");
    room.Line("LLEGA_5", OFFICER, "LLEGA_6");
    room.Line("LLEGA_6", "CURCHAR", "", "Alegre");
}

}  // namespace

// A planet without air, and a bandit in a hole with a bag full of loot beside him.
void SF_CuartoAlienTasks(Room& room) {
    room.Scene->UseSortRules = true;
    Flow newGame = room.OnNewGame();
    newGame.Junction();
    newGame.Then();
    newGame.Remember("ACTIVA_CHECKZONE_TAMBLO");
    newGame.Gain("MASCARA_OXIGENO_ALIEN_INV");
    newGame.Gain("ANTENA_INV");
    newGame.Gain("BATERIA_INV");
    // A new game goes through the same arrival as a later visit, which sets up the mask and the
    // timer.
    newGame.As("DELAY_INTRO").Start("DELAY_CUARTO_ALIEN_INTRO");

    Police(room);
    Arrival(room);
    Suffocates(room);
    // The last word is the name of the flow in Suffocates, and the one given to DangerZone is that
    // of Shot. A different spelling would leave the flow without its trigger.
    Countdown(room, "ALIEN", 3, "DELAY_ATRAPA_ALIEN");
    Shot(room);
    DangerZone(room, "TAMBLO", "mcDangerZone", "DELAY_ATRAPA_TAMBLO");
    Lost(room);

    NoClick(room.Character(OFFICER, "mcPoliciaAlien"));
    NoClick(room.Character(BANDIT, "mcAlien"));
    NoClick(room.Character("TAMBLO_CUARTO_ALIEN", "mcTamblo"));
    PutBatteryIn(NoClick(room.Item(ANTENNA, "mcAntenaAlien")));
    TakeLoot(room.Item("OBJETO_ALIEN", "mcObjetoAlien"));
    PlantAntenna(room.Item(CRATER, "mcAuxCrater").IgnoresPointer());
    CallPolice(room.Item(KEYPAD, "mcAuxTeclado"));
    room.Item("AGUJERO_ALIEN", "mcAgujeroAlien").IgnoresPointer();
    room.Item("CRATER_BACK", "mcCraterBack").IgnoresPointer();
    Leave(room.Item("PLANET2", "mcPlanet2"));

    LinkButton(room, "BOTON_TAMBLO_PLANETA", "mcBotonTambloPlaneta", "TAMBLO");

    // The officer, the bandit, the antenna and the keypad start out of sight; the flows show them
    // when their turn comes.
    room.Hide({"mcPoliciaAlien", "mcAlien", "mcAntenaAlien", "mcDangerZone", "mcAuxCrater",
               "mcAuxTeclado", "mcZona1"});
    // From front to back. The officer and the bandit are not listed, as their flows bring them
    // forward and let them go again.
    room.SortRule({"OBJETO_ALIEN", ANTENNA, "AGUJERO_ALIEN", "CRATER_BACK"});
    Lines(room);
}

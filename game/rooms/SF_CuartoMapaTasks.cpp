/*
 * Runs the map on which the player picks a Vexling to play. A press on a portrait stores the
 * choice in two variables and starts DELAY_TRASLADA, which reads them back, changes the scene and
 * hands over control. The same DELAY_MUESTRA_MAPA flow opens the map at a new game and from the
 * inventory. Closing it returns to the previous scene with nobody exchanged.
 */
#include "engine/core/Engine.h"
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"
#include "stage/Clip.h"

namespace {

constexpr char HOLDER[] = "DELAY_CUARTO_MAPA";

// The map in the inventory. It refuses while something runs that the player may not leave.
void OpenMap(Thing map) {
    Flow open = map.OnBox();
    // Four kinds of interruption share one refusal, while the disguise has its own line. The map
    // opens when none of the five holds.
    open.Decide("DECIDE_XX")
        .When("TIMER_RUNNING", "COMENTA_USAR")
        .When("IS_FROZEN@CURRENT_CHARACTER", "COMENTA_USAR")
        .When("MOUSE_IS_BLOCKED", "COMENTA_USAR")
        .When("FREE_FLOW_RUNNING", "COMENTA_USAR")
        .When("HAVE@PUSO_TRAJE", "COMENTA_DISFRAZ")
        .Else("DELAY_MUESTRA_MAPA");
    open.Branch("COMENTA_USAR").Say("COMENTA_USAR");
    open.Branch("COMENTA_DISFRAZ").Say("COMENTA_DISFRAZ");
    open.Branch("DELAY_MUESTRA_MAPA").Start("DELAY_MUESTRA_MAPA", HOLDER);
}

// The portrait of whoever opened the map has a bright ring.
void MarkPlayed(stage::Clip* ring, const std::string& character) {
    // Asked again on each frame, so the ring follows a change of character without being told. The
    // string is captured by copy because the argument is a temporary that is gone before the first
    // frame. With no character in the scene the ring stays dark.
    ring->Listen(stage::EventKind::EnterFrame, "played", [ring, character](stage::Event&) {
        const stage::Clip* played = engine->curScene->Personaje;
        ring->Visible = played && played->Name == character;
    });
}

void Portrait(Room& room, const std::string& item, const std::string& vexling) {
    // For "Dusto" the ring is mcDustoMapa.mcGraph.mcAqui, the character mcDusto and the family
    // DUSTO. The item name is passed separately because it need not follow the pattern:
    // MIRABO_MAPA belongs to Quorrin.
    MarkPlayed(room.Scene->Movie->Find("mc" + vexling + "Mapa.mcGraph.mcAqui"), "mc" + vexling);
    Flow choose = room.Item(item, "mc" + vexling + "Mapa").OnClick();
    choose.Junction();
    choose.Then();
    choose.Add("SET_FAMILIA_ESCENA", "VAR", "SET", "FAMILIA_ESCENA")->Value = ToUpper(vexling);
    choose.Add("SET_CUR_CHAR", "VAR", "SET", "CHARACTER_TO_ACTIVATE")->Value = "mc" + vexling;
    // Comes last, as that flow reads both variables set above.
    choose.As("DELAY_TRASLADA_2").Start("DELAY_TRASLADA", HOLDER);
}

// To where the chosen Vexling was left. Two of them have something to say the first time.
void GoToVexling(Room& room) {
    Flow go = room.Named("DELAY_TRASLADA");
    go.Junction();
    go.Then();
    Step change = go.Add("A_CUARTO_FAMILIA", "SCENE", "CHANGE_FAMILY");
    change->SceneFamily = "*FAMILIA_ESCENA";
    change->Fade = false;
    // Whoever opened the map stays behind, also where the chosen one's room has a copy of him.
    change->CarryCharacter = false;
    // Hidden when the room is set up and first shown here, so the opening map cannot be closed
    // before somebody has been chosen.
    go.Show("CERRAR_MAPA_VEXLINGS");
    go.As("REUBICA_CARACTER").Relocate("<CHARACTER_TO_ACTIVATE>", "CURRENT_SCENE");
    go.As("ACTIVA_CHARACTER").Control("<CHARACTER_TO_ACTIVATE>");
    go.Face("Normal", "").Of(CURRENT);
    go.ShowBar();
    go.Decide("DECIDE_KETTARO_2")
        .When("CURCHAR_IS@mcKettaro;DONTHAVE@DERROTO_JEFF", "LUNCHER")
        .When("CURCHAR_IS@mcQuorrin;DONTHAVE@HABLO_QUORRIN", "LUNCHER_QUORRIN")
        .Else();

    go.Branch("LUNCHER").Add("", "LUNCHER");
    // The LUNCHER step comes with each switch to Kettaro until DERROTO_JEFF is remembered, but the
    // remark only once.
    go.Decide("DECIDE_HABLO_KETTARO").When("HAVE@HABLO_KETTARO", "NADA").Else("COMENTA_SITUACION");
    go.Branch("COMENTA_SITUACION").Say("COMENTA_SITUACION").Stays();
    go.Remember("HABLO_KETTARO");

    go.Branch("LUNCHER_QUORRIN").Add("", "LUNCHER");
    go.As("ORIENTA_RIGHT").Turn(RIGHT);
    go.Decide("DECIDE_HABLO_QUORRIN").When("HAVE@HABLO_QUORRIN", "NADA").Else("LUNCHER_2");
    go.Branch("LUNCHER_2").Add("", "LUNCHER");
    go.Place("QUORRIN_CUARTO_JASON", "mcGuiaInicioWenx");
    go.Say("COMENTA_VILLANO").Wider(50).Stays();
    go.Remember("HABLO_QUORRIN");
}

}  // namespace

// The map: one portrait for each of the seven.
void SF_CuartoMapaTasks(Room& room) {
    Flow newGame = room.OnNewGame();
    newGame.Junction();
    newGame.Then().Start("DELAY_MUESTRA_MAPA", HOLDER);

    room.Named("DELAY_CUARTO_MAPA_INTRO").Junction();
    Flow show = room.Named("DELAY_MUESTRA_MAPA");
    show.Junction();
    show.Then();
    // Both ways out of the map, DELAY_TRASLADA and the closing button, have to bring the bar back.
    show.ShowBar(false);
    show.GoTo("CUARTO_MAPA");
    GoToVexling(room);

    // Whoever the player controls comes along into the map and back.
    for (std::string who :
         {"Ganador1", "Quorrin", "Hollis", "Kettaro", "Quenna", "Tamblo", "Dusto", "Yselde"})
        NoClick(room.Character(ToUpper(who) + "_CUARTO_MAPA", "mc" + who));

    Thing map = room.Item("MAPA", "mcMapa");
    map->AlwaysFirstInInventory = true;
    OpenMap(map);

    Portrait(room, "QUENNA_MAPA", "Quenna");
    Portrait(room, "YSELDE_MAPA", "Yselde");
    Portrait(room, "MIRABO_MAPA", "Quorrin");
    Portrait(room, "DUSTO_MAPA", "Dusto");
    Portrait(room, "TAMBLO_MAPA", "Tamblo");
    Portrait(room, "KETTARO_MAPA", "Kettaro");
    Portrait(room, "HOLLIS_MAPA", "Hollis");

    Flow close = room.Item("CERRAR_MAPA_VEXLINGS", "mcCerrarMapaVexlings").OnClick();
    close.Junction();
    close.Then();
    close.Add("A_ESCENA_PREVIA", "SCENE", "CHANGE_PREVIOUS")->Fade = false;
    close.ShowBar();
    room.Hide({"mcCerrarMapaVexlings"});
}

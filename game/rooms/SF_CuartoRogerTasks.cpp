/*
 * Builds the behaviour of Roger's room as event flows: his introduction, the talk with him, the
 * pick-ups, and what the crossbow and the boar's remote do. The flows speak to each other through
 * remembered marks such as SALUDO_ROGER, which one step sets and a later decision asks for.
 * Talking sets off a chain: some dialogue lines in Lines carry an action, Talk asks for that
 * action as a mark once the dialogue is over, and one of two carrot branches plays. The remote is
 * picked up here but does its main work in the boar's ring.
 */
#include "engine/core/Engine.h"
#include "engine/text/objBlockAdmin.h"
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char ROGER[] = "ROGER_CUARTO_ROGER";
constexpr char REMOTE[] = "CONTROL_JABALI_INV";
constexpr char HAND[] = "MANO_MECANICA_JABALI";
constexpr char BOAR[] = "JABALI_CUARTO_JABALI";

void Entry(Room& room) {
    Flow intro = room.Named("DELAY_CUARTO_ROGER_INTRO");
    intro.Junction();
    intro.Then();
    intro.Remember("VIO_ROGER");
    intro.GoTo("CUARTO_ROGER", RIGHT, "mcFlechaIzquierda.mcTarget");
}

// He looks at the carrot next door and comes back disappointed.
void SeesSmallCarrot(Flow& talk) {
    talk.Branch("DUMMY_2").Junction();
    talk.Mask("mcRoger", "mcMaskRoger");
    talk.Control("mcRoger");
    talk.As("CAMINAR_ROGER_SALE").WalkTo("mcGuiaSale", LEFT).By("mcRoger").Holds(40);
    // The mark is dropped as soon as it has been acted on. If it stayed, the decision in Talk
    // would find it after the next conversation and send him out again, whatever was said.
    talk.Forget("SALE_ZANAHORIA");
    talk.After("CAMINAR_ROGER_SALE")
        .As("CAMINAR_ROGER_ROGER")
        .WalkTo("mcGuiaRoger", LEFT)
        .By("mcRoger")
        .Holds(10);
    talk.Then();
    talk.Control("mcYselde");
    // ZANAHORIA_6 ends the first dialogue, so the second half of the story, from ZANAHORIA_7 on,
    // has to be started separately, once he is back and mcYselde is in control again.
    talk.Talk("ZANAHORIA_7");
}

// He goes for the giant one, and somebody else waits there for him.
void GoesForGiantCarrot(Flow& talk) {
    talk.Branch("DUMMY_3").Junction();
    talk.Control("mcRoger");
    talk.Mask("mcRoger", "mcMaskRoger");
    talk.As("CAMINAR_ROGER_SALE_2").WalkTo("mcGuiaSale", LEFT).By("mcRoger");
    talk.Forget("SALE_ZANAHORIA_GIGANTE");
    talk.After("CAMINAR_ROGER_SALE_2")
        .As("DELAY_ENTRA_ROGER")
        .Start("DELAY_CUARTO_CONEJO_ENTRA_ROGER", "DELAY_CUARTO_CONEJO");
}

// The first click plays the greeting, later ones open the menu at once, because SALUDO_ROGER is
// remembered along with the greeting. The greeting's last line leads into the same menu, so both
// ways meet at DECIDE_SALE_ZANAHORIA.
void Talk(Thing roger) {
    Flow talk = roger.OnClick();
    talk.WalkToItem(ROGER, RIGHT);
    talk.Then()
        .Decide("DECIDE_SALUDO_ROGER")
        .When("HAVE@SALUDO_ROGER", "DECISION_ROGER")
        .Else("DUMMY");
    talk.Branch("DUMMY").Junction();
    talk.Remember("SALUDO_ROGER");
    talk.Talk("SALUDA_ROGER_1");
    talk.Branch("DECISION_ROGER").Talk("DECISION_ROGER");

    // Waits for whichever of the two talks was played, and then asks which action the dialogue
    // left behind. With neither mark, as after the NOVIA or FACIL lines, the bare Else names no
    // branch and the talk is over.
    talk.Branch("DECIDE_SALE_ZANAHORIA")
        .Decide()
        .OrAfter("DECISION_ROGER")
        .OrAfter("SALUDA_ROGER_1")
        .When("HAVE@SALE_ZANAHORIA", "DUMMY_2")
        .When("HAVE@SALE_ZANAHORIA_GIGANTE", "DUMMY_3")
        .Else();
    SeesSmallCarrot(talk);
    GoesForGiantCarrot(talk);
}

// The plunger needs a rope, to come back after the shot.
void LoadCrossbow(Thing crossbow) {
    Flow load = crossbow.OnUse("CHUPON").After(START_INV);
    load.Decide("DECIDE_CHUPON_SOGA").When("HAVE@CHUPON_SOGA", "DUMMY").Else("COMENTA_COMBINAR");
    load.Branch("COMENTA_COMBINAR").Say("COMENTA_COMBINAR");
    load.Branch("DUMMY").Junction();
    load.Lose("CHUPON");
    load.Look("BALLESTA", "Chupon");
    load.As("CAMBIA_INFO_BALLESTA").Rename("BALLESTA");
    load.Remember("BALLESTA_CHUPON");
}

// What the boar finds when he has dropped into his ring.
void BoarComes(Flow& press) {
    press.Branch("DUMMY").Junction();
    press.Show(BOAR);
    press.Play(BOAR, "Baja").Waits();
    press.Then()
        .As("CAMINAR_JABALI_AGARRA_MONIGOTE")
        .WalkTo("mcGuiaAgarraMonigote", LEFT)
        .By("mcJabali");
    press.Then();
    press.Stop(BOAR, "AtrapaMonigote").Holds(15);
    press.Stop("PERCHERO_JABALI", "Normal");
    // The name is put together from the item, GSTOP and the label of the boar's Stop step above,
    // so changing BOAR or "AtrapaMonigote" means changing it here too. Going back to it makes the
    // lock wait for the boar's pose and not for PERCHERO_JABALI.
    press.After("JABALI_CUARTO_JABALI_GSTOP_ATRAPA_MONIGOTE");
    Step block = press.BlockInput();
    block->Locks.EnabledMenuItems = "DIRECCIONAL_MADERA";
    block->Locks.DraggableItems = "TIJERA_INV";
    press.Remember("ACTIVA_TIMER_JABALI");
    press.Remember("ACTIVO_TIEMPO_JABALI");

    press.Branch("DUMMY_2").Junction();
    press.Remember("PIERDE_JABALI_3");
    press.Show(BOAR);
    press.Play(BOAR, "Baja").Waits();
    press.Then().Say("PANEL_RARO", BOAR);
    press.Then()
        .As("DELAY_PATEA_MADERA")
        .Start("DELAY_CUARTO_JABALI_PATEA_MADERA", "DELAY_CUARTO_JABALI");

    press.Branch("ADD_PIERDE_JABALI_4").Remember("PIERDE_JABALI_4");
    press.As("DELAY_NO_ESCONDIO").Start("DELAY_CUARTO_JABALI_NO_ESCONDIO", "DELAY_CUARTO_JABALI");
}

// In the boar's ring the mechanical hand takes the bomb, which brings him down.
void PressRemote(Thing remote) {
    Flow press = remote.OnBox();
    // The broad condition comes after the narrow one. With the hand placed but the player
    // elsewhere, the second line answers PANEL_CERCA; if the plain HAVE@PUSO_MANO_JABALI stood
    // above it, the hand would be set going from any room.
    press.Decide("DECIDE_PUSO_MANO_JABALI")
        .When("HAVE@DERROTO_JABALI", "NADA")
        .When("HAVE@PUSO_MANO_JABALI;NOT_IN_SCENE@CUARTO_JABALI", "PANEL_CERCA")
        .When("HAVE@PUSO_MANO_JABALI", "DECIDE_ESCONDIO_MADERA_JABALI")
        .Else("PANEL_MANO");
    press.Branch("PANEL_CERCA").Say("PANEL_CERCA");
    press.Branch("PANEL_MANO").Say("PANEL_MANO");
    press.Branch("DECIDE_ESCONDIO_MADERA_JABALI")
        .Decide()
        .When("HAVE@ESCONDIO_MADERA_JABALI", "DUMMY_3")
        .Else("CAMINAR_CONTROL");
    press.Branch("CAMINAR_CONTROL").WalkTo("mcGuiaControl", LEFT);
    press.Branch("DUMMY_3").Junction();

    // With the wood hidden the remote is pressed on the spot, otherwise after a walk to
    // mcGuiaControl; both ways join in this step.
    press.Branch("CHAR_GPLAY_APRIETA_CONTROL")
        .Play(CURRENT, "AprietaControl")
        .Waits()
        .Holds(10)
        .OrAfter("CAMINAR_CONTROL")
        .OrAfter("DUMMY_3");
    press.Turn(LEFT);
    press.Play(HAND, "Agarra").Waits();
    press.Then();
    press.Play(HAND, "Agarra2").Waits().Holds(15);
    press.Hide("BOMBA_SLENDER");
    press.Remember("AGARRO_BOMBA_SLENDER");
    // Here the outcome is chosen. In the ring with wood and doll in place the first line gives
    // DUMMY and the clock starts; with the wood alone it is DUMMY_2 and PIERDE_JABALI_3; without
    // the wood, PIERDE_JABALI_4. The first condition contains the second, so it has to stay above
    // it.
    press.After("MANO_MECANICA_JABALI_GPLAY_AGARRA2")
        .Decide("DECIDE_CONTROL")
        .When("IN_SCENE@CUARTO_JABALI;HAVE@ESCONDIO_MADERA_JABALI;HAVE@PUSO_MONIGOTE_JABALI",
              "DUMMY")
        .When("IN_SCENE@CUARTO_JABALI;HAVE@ESCONDIO_MADERA_JABALI", "DUMMY_2")
        .When("IN_SCENE@CUARTO_JABALI;DONTHAVE@ESCONDIO_MADERA_JABALI", "ADD_PIERDE_JABALI_4")
        .Else();
    BoarComes(press);
}

// She says the option that was chosen.
void SayChoice(const std::string& name, const std::string& next) {
    engine->DialogManager->AddBlock(name, "CURCHAR", next, "B", "Normal", "Normal");
}

objOption& AddOption(Room& room, objBlock& menu, const std::string& next) {
    // Counts before adding, so the first option is OPTION_1 and the second OPTION_2. The numbers
    // follow the order of the calls in Lines, and reordering those would pair captions with the
    // wrong answers.
    std::string name = "OPTION_" + std::to_string(menu.Options.size() + 1);
    // The row needs at least one text: the first is the caption, any others become messages of the
    // option.
    const TextRow& row = room.Texts.Take(menu.Name, "", name);
    objOption& option = menu.AddOption(row.Texts[0], next);
    for (size_t i = 1; i < row.Texts.size(); i++) option.AddMessage(row.Texts[i]);
    return option;
}

void Lines(Room& room) {
    room.Line("SALUDA_ROGER_1", "CURCHAR", "SALUDA_ROGER_2");
    room.Line("SALUDA_ROGER_2", ROGER, "SALUDA_ROGER_3");
    room.Line("SALUDA_ROGER_3", "CURCHAR", "SALUDA_ROGER_4");
    room.Line("SALUDA_ROGER_4", ROGER, "SALUDA_ROGER_5");
    room.Line("SALUDA_ROGER_5", "CURCHAR", "SALUDA_ROGER_6");
    room.Line("SALUDA_ROGER_6", ROGER, "DECISION_ROGER");

    objBlock& menu = *engine->DialogManager->AddBlock("DECISION_ROGER", "", "", "O");
    AddOption(room, menu, "NOVIA_1");
    AddOption(room, menu, "FACIL_1");
    // LANZO_POCIMA hides this option and shows the next, so the two carrots are never offered
    // together.
    AddOption(room, menu, "ZANAHORIA_1").ShowCondition =
        "HAVE@PUSO_ZANAHORIA;DONTHAVE@LANZO_POCIMA";
    AddOption(room, menu, "ZANAHORIA_GIGANTE_1").ShowCondition = "HAVE@LANZO_POCIMA";

    SayChoice("NOVIA_1", "NOVIA_2");
    room.Line("NOVIA_2", ROGER, "NOVIA_3");
    room.Line("NOVIA_3", "CURCHAR", "NOVIA_4");
    room.Line("NOVIA_4", ROGER, "NOVIA_5");
    room.Line("NOVIA_5", "CURCHAR", "NOVIA_6");
    room.Line("NOVIA_6", ROGER, "NOVIA_7");
    room.Line("NOVIA_7", "CURCHAR", "");

    SayChoice("FACIL_1", "FACIL_2");
    room.Line("FACIL_2", ROGER, "FACIL_3");
    room.Line("FACIL_3", "CURCHAR", "");

    SayChoice("ZANAHORIA_1", "ZANAHORIA_2");
    room.Line("ZANAHORIA_2", ROGER, "ZANAHORIA_3");
    room.Line("ZANAHORIA_3", "CURCHAR", "ZANAHORIA_4");
    room.Line("ZANAHORIA_4", ROGER, "ZANAHORIA_5");
    room.Line("ZANAHORIA_5", "CURCHAR", "ZANAHORIA_6");
    room.Line("ZANAHORIA_6", ROGER, "")->Action = "SALE_ZANAHORIA";
    room.Line("ZANAHORIA_7", "CURCHAR", "ZANAHORIA_8");
    room.Line("ZANAHORIA_8", ROGER, "ZANAHORIA_9")->ClickCloses = false;
    room.Line("ZANAHORIA_9", "CURCHAR", "")->Action = "CONTO_SABOR";

    SayChoice("ZANAHORIA_GIGANTE_1", "ZANAHORIA_GIGANTE_2");
    room.Line("ZANAHORIA_GIGANTE_2", ROGER, "ZANAHORIA_GIGANTE_3");
    room.Line("ZANAHORIA_GIGANTE_3", "CURCHAR", "ZANAHORIA_GIGANTE_4");
    room.Line("ZANAHORIA_GIGANTE_4", ROGER, "ZANAHORIA_GIGANTE_5");
    room.Line("ZANAHORIA_GIGANTE_5", "CURCHAR", "")->Action = "SALE_ZANAHORIA_GIGANTE";
}

}  // namespace

// The most distrustful rabbit in the universe. Only a carrot gets him out of here.
void SF_CuartoRogerTasks(Room& room) {
    room.OnNewGame().Junction();
    Entry(room);

    Thing roger = room.Item(ROGER, "mcRoger");
    Talk(roger);
    roger.OnUse("ZANAHORIA").Say("COMENTA_PROBLEMA");
    NoClick(room.Character("YSELDE_CUARTO_ROGER", "mcYselde"));

    PickUp(room.Item("PELOTA", "mcPelota"), RIGHT, "AgachaPerfil");
    Thing crossbow = room.Item("BALLESTA", "mcBallesta");
    PickUp(crossbow, RIGHT, "AgachaPerfil");
    LoadCrossbow(crossbow);
    PickUp(room.Item("MONIGOTE_INV", "mcMonigoteInv"), RIGHT, "AgachaPerfil");
    Thing remote = room.Item(REMOTE, "mcControlJabaliInv");
    PickUp(remote, LEFT, "AgachaPerfil");
    PressRemote(remote);
    PickUp(room.Item("CAJA_REGALO", "mcCajaRegalo"), RIGHT, "EstiraManoPerfil");

    LinkButton(room, "BOTON_YSELDE_ROGER", "mcBotonYseldeRoger", "YSELDE");
    ExitArrow(room, "IZQUIERDA", "CUARTO_CONEJO", LEFT, "mcFlechaDerecha.mcTarget");

    room.Hide({"mcMaskRoger"});
    Lines(room);
}

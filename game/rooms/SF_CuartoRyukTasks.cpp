/*
 * Builds the game with Ryuk around his notebook as a set of named flows. Entry or the typewriter
 * leads into the welcome and StartGame; from then on an offered item or the end of the countdown
 * decides. The second half starts when the winner has written in the notebook: it comes back to
 * Ryuk, and the termite has to reach it before he writes her name. The flows start one another by
 * name and share remembered marks; ACTIVO_TIEMPO_RYUK opens the moment for offers, and
 * PIERDE_RYUK_1 to PIERDE_RYUK_3 record how she lost, which Lost then repairs.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char RYUK[] = "RYUK_CUARTO_RYUK";
constexpr char HOLDER[] = "DELAY_CUARTO_RYUK";
constexpr char WINNER[] = "GANADOR1_CUARTO_PREVIO_JASON";
constexpr char SLEEPER[] = "JASON_CUARTO_JASON";

// She has three seconds to offer him something.
void StartGame(Flow& flow) {
    // ACTIVO_TIEMPO_RYUK is what Refuses and LikesApple ask for; without it an offer has no
    // effect. ACTIVA_TIMER_RYUK is the mark for the countdown that ends in Caught.
    flow.Remember("ACTIVO_TIEMPO_RYUK");
    flow.Remember("ACTIVA_TIMER_RYUK");
}

// He welcomes whoever comes in with a game, until she has won his notebook.
void Entry(Room& room) {
    Flow intro = room.Named("DELAY_CUARTO_RYUK_INTRO");
    intro.Junction("DUMMY2");
    intro.Then()
        .Decide("DECIDE_GANO_LIBRO_RYUK")
        .When("HAVE@GANO_LIBRO_RYUK", "A_CUARTO_RYUK_2")
        .Else("DUMMY");
    intro.Branch("A_CUARTO_RYUK_2").GoTo("CUARTO_RYUK", RIGHT, "mcFlechaIzquierda.mcTarget");

    intro.Branch("DUMMY").Junction();
    intro.GoTo("CUARTO_RYUK", RIGHT, "mcGuiaInicioQuenna");
    Scare(intro);
    intro.Show(RYUK);
    intro.Talk("ENTRA_1");
    intro.BlockInput(false);
    // Goes back to the talk, because the last step added only concerns the input. The clock must
    // not start while he is still explaining the game.
    intro.After("ENTRA_1");
    StartGame(intro);
}

// The winner has used the notebook, and so it comes back to its owner, who has to write her name.
// While he speaks, the notebook is within the termite's reach.
void NotebookReturns(Room& room) {
    Flow book = room.Named("DELAY_CUARTO_RYUK_LIBRO");
    book.Junction();
    book.Then();
    book.GoTo("CUARTO_RYUK", RIGHT);
    book.Relocate("mcQuenna", "CUARTO_RYUK");
    book.Control("mcQuenna");
    book.Place("QUENNA_CUARTO_RYUK", "mcGuiaInicioQuenna");
    book.Hide("QUENNA_CUARTO_PREVIO_RYUK");
    book.Show("AUX_LIBRO");
    book.Add("DESTROY_EVENTS_RYUK", "DESTROY_EVENTS", "", RYUK);

    book.After("A_CUARTO_RYUK");
    book.Turn(RIGHT, "QUENNA_CUARTO_RYUK");
    book.Turn(LEFT, RYUK);
    book.FadeIn("QUENNA_CUARTO_PREVIO_RYUK", 20);
    book.Show(CURRENT);
    book.Show(RYUK);
    book.FadeInClip("mcRyuk.mcBrazoLibroRyuk", 20);
    // LikesApple dropped this mark when he gave the notebook away; now he holds it again.
    book.Remember("TIENE_LIBRO_RYUK");
    book.BlockInput(false);
    // Runs free, apart from this flow, so that TermiteEatsNotebook can end it by name while it is
    // still waiting.
    book.Then().StartFree("DELAY_CUARTO_RYUK_TERMITA");
}

void HeWritesHerName(Room& room) {
    Flow writes = room.Named("DELAY_CUARTO_RYUK_TERMITA");
    writes.Junction();
    writes.Then();
    // This panel is the time limit. While it stands the termite can still be used, and a click
    // can't close it, so she can't cut her own time short. When it is gone, input is blocked and
    // PIERDE_RYUK_3 is set.
    writes.Say("PANEL_TERMITA", RYUK).Wider(150).Stays()->NoClickClose = true;
    Scare(writes);
    writes.After("PANEL_TERMITA");
    writes.BlockInput();
    writes.Remember("PIERDE_RYUK_3");
    writes.Then().Play(RYUK, "Escribe").Waits();
    writes.Then().Play(CURRENT, "Muere").Waits();
    writes.Then().As("DELAY_PIERDE").Start("DELAY_CUARTO_RYUK_PIERDE");
}

// He seizes her and is off through the window.
void FlyOff(Flow& flow) {
    // CURRENT disappears once the grab has been played, and from there RYUK's own frames carry the
    // scene. The closing Then makes the caller's next step wait for the end of the glide.
    flow.Play(RYUK, "AgarraQuenna").Waits();
    flow.Then();
    flow.Hide(CURRENT);
    flow.Play(RYUK, "AgarraQuenna2").Waits().Holds(10);
    flow.Then().Stop(RYUK, "VuelaConQuenna");
    flow.Then().Glide(RYUK, "mcGuiaVuela", 40);
    flow.Then();
}

void TakesHerAway(Room& room) {
    Flow flight = room.Named("DELAY_CUARTO_RYUK_VUELA");
    flight.Junction();
    flight.Then().LockFace("Asustado").Holds(10);
    flight.Then();
    FlyOff(flight);
    flight.As("DELAY_PIERDE").Start("DELAY_CUARTO_RYUK_PIERDE");
}

void Caught(Room& room) {
    Flow caught = room.Named("DELAY_ATRAPA_RYUK");
    caught.Junction();
    caught.Then().Remember("PIERDE_RYUK_1");
    caught.BlockInput();
    caught.Face("Asustado");
    caught.Sound("cartoon_sorprende");
    caught.WalkTo("mcGuiaDaManzana", LEFT).By("mcRyuk");
    caught.Then();
    FlyOff(caught);
    caught.As("DELAY_PIERDE").Start("DELAY_CUARTO_RYUK_PIERDE");
}

// Who touches his typewriter plays once more, for the notebook in his hand.
void PlayAgain(Room& room) {
    Flow again = room.Named("DELAY_CUARTO_RYUK_ENTRA");
    // CLAVE_TECLADO_RYUK is set a few steps below, so with that mark in place another touch starts
    // no second game. Nor does it once DERROTO_RYUK is set.
    again.Decide("DECIDE_DERROTO_RYUK")
        .When("HAVE@DERROTO_RYUK", "NADA")
        .When("HAVE@CLAVE_TECLADO_RYUK", "NADA")
        .Else("DUMMY");
    again.Branch("DUMMY").Junction();
    again.Remember("CLAVE_TECLADO_RYUK");
    again.Remember("TIENE_LIBRO_RYUK");
    again.Place(RYUK, "mcGuiaInicioRyuk");
    again.WalkTo("mcGuiaInicioQuenna", RIGHT);
    again.Then().Turn(RIGHT);
    again.Then();
    again.Face("Asombrado");
    again.Sound("cartoon_sorprende");
    again.Show(RYUK);
    again.Then().Talk("ENTRA_1");
    again.Then();
    again.BlockInput(false);
    StartGame(again);
}

void Lost(Room& room) {
    // The 3 goes with the three ways to lose: PIERDE_RYUK_1 when time ran out, PIERDE_RYUK_2 after
    // a wrong offer, PIERDE_RYUK_3 when he wrote her name. The same count goes to EndLoseFlow at
    // the end, so the two calls must agree.
    Flow lose = LoseFlow(room, "RYUK", 3, "ryuk", 25);
    lose.ReleaseFace();
    lose.GoTo("CUARTO_PREVIO_RYUK", RIGHT);
    lose.ReleaseInput();
    lose.Forget("TIENE_LIBRO_RYUK");
    lose.As("LIBERA_EXPRESION_2").ReleaseFace();
    lose.Face("Normal");
    lose.Place(RYUK, "mcGuiaInicioRyuk");
    lose.Turn(LEFT, RYUK);
    lose.Show(RYUK);
    lose.Place(CURRENT, "mcGuiaInicioQuenna");
    lose.Turn(RIGHT);
    lose.Show(CURRENT);
    // The three decisions are independent of one another, and each may add its own repair to the
    // common reset. If she lost while he wrote and the termite had its pill, both DUMMY_2 and
    // TERMITA_RYUK_INV_FUERTE run.
    lose.Decide("DECIDE_PIERDE_RYUK_3").When("HAVE@PIERDE_RYUK_3", "DUMMY_2").Else();
    lose.Decide("DECIDE_DIO_PASTILLA_TERMITA")
        .When("HAVE@DIO_PASTILLA_TERMITA", "TERMITA_RYUK_INV_FUERTE")
        .Else();
    lose.Decide("DECIDE_ACTIVO_TIEMPO_1_JASON")
        .When("HAVE@ACTIVO_TIEMPO_1_JASON", "DUMMY_3")
        .Else();

    // The winner's errand begins anew: the sleeper sleeps, and Quorrin has her drone back.
    lose.Branch("DUMMY_2").Junction();
    lose.GoTo("CUARTO_JASON", RIGHT);
    lose.Place("QUORRIN_CUARTO_JASON", "mcGuiaInicioWenx");
    lose.As("MUESTRA_QUORRIN").Show(CURRENT);
    lose.Control("mcQuorrin");
    lose.Relocate("mcQuorrin", "CUARTO_JASON");
    lose.Stop(SLEEPER, "Durmiendo");
    lose.Show(SLEEPER);
    lose.Add("ENCIENDE_JASON", "ITEM", "ALPHA", 100).Of(SLEEPER)->AlphaMode = "DIRECT";
    lose.Place(SLEEPER, "mcGuiaInicioJason");
    lose.Remember("ACTIVA_CHECKZONE_JASON");
    lose.ShowClip("Main.Root.mcCuartoJason.mcLineaDangerZoneJason");
    lose.Turn(RIGHT, WINNER);
    // The pencil, the notebook and the phone were taken away in WriteName and are needed for the
    // second try.
    lose.Gain("LAPICERO_LIBRO_INV");
    lose.Gain("LIBRO_RYUK_INV");
    lose.Gain("CELULAR_INV");
    lose.Gain("DRON_INV");
    lose.Forget("USO_LIBRO_RYUK");
    // WriteName asks for this mark, so the winner has to see the sleeper's face again before he
    // can write.
    lose.Forget("GANADOR_VIO_JASON");

    lose.Branch("TERMITA_RYUK_INV_FUERTE").Look("TERMITA_RYUK_INV", "Fuerte");
    lose.As("CAMBIA_INFO_TERMITA_RYUK_INV").Rename("TERMITA_RYUK_INV");

    lose.Branch("DUMMY_3").Junction();
    TakeErrandBack(lose);

    lose.After("REINICIA_JUEGO");
    lose.Forget("ACTIVO_TIEMPO_1_JASON");
    lose.Forget("ACTIVO_TIEMPO_RYUK");
    EndLoseFlow(lose, "RYUK", 3);
}

// Anything but an apple.
void Refuses(Thing ryuk, const std::string& offer, const std::string& remark) {
    Flow flow = ryuk.OnUse(offer);
    // Outside the game the bare Else names no branch, so offering him something before the welcome
    // is over has no effect. LikesApple has the same gate.
    flow.Decide("DECIDE_ACTIVO_TIEMPO_RYUK").When("HAVE@ACTIVO_TIEMPO_RYUK", "DUMMY").Else();
    flow.Branch("DUMMY").Junction();
    // Stops the countdown first; otherwise it could run out during the scene and start Caught,
    // with PIERDE_RYUK_1, on top of this one.
    flow.Remember("DESACTIVA_TIMER_RYUK");
    flow.BlockInput();
    flow.WalkTo("mcGuiaDaManzana", RIGHT);
    flow.Then().Stop(CURRENT, "EstiraManoPerfil").Holds(10);
    flow.Then().Turn(RIGHT);
    flow.Then();
    Scare(flow);
    flow.Say(remark, RYUK);
    flow.Then().Remember("PIERDE_RYUK_2");
    flow.Then().WalkTo("mcGuiaAtrapaQuenna", LEFT).By("mcRyuk");
    flow.Then().As("DELAY_VUELA").Start("DELAY_CUARTO_RYUK_VUELA", HOLDER);
}

void LikesApple(Thing ryuk) {
    Flow apple = ryuk.OnUse("MANZANA_RYUK_INV");
    apple.Decide("DECIDE_ACTIVO_TIEMPO_RYUK").When("HAVE@ACTIVO_TIEMPO_RYUK", "DUMMY").Else();
    apple.Branch("DUMMY").Junction();
    apple.ReleaseFace();
    // Closes the moment for offers at once, so a second item offered during this long scene finds
    // no game running.
    apple.Forget("ACTIVO_TIEMPO_RYUK");
    apple.Remember("DESACTIVA_TIMER_RYUK");
    apple.BlockInput();
    apple.WalkTo("mcGuiaDaManzana", RIGHT);
    apple.Then().Stop(CURRENT, "DaManzana");
    apple.Then();
    apple.Lose("MANZANA_RYUK_INV");
    apple.Face("Alegre", RYUK);
    apple.Say("PANEL_MANZANA", RYUK).Wider(100);
    apple.Then().Play(RYUK, "RecibeManzana").Waits();
    apple.Then();
    apple.Turn(RIGHT);
    apple.Stop(RYUK, "RecibeManzana2");
    apple.Then();
    apple.Face("Normal", RYUK);
    apple.Play(RYUK, "ComeManzana").Waits();
    apple.Then().Talk("MANZANA_1");

    // The notebook changes hands.
    apple.Then();
    apple.As("ESTIRA_PERFIL").Stop(CURRENT, "EstiraManoPerfil").Holds(10);
    apple.Play(RYUK, "DaLibro").Waits();
    apple.Then().Play(RYUK, "DaLibro2").Waits();
    apple.Then();
    apple.Forget("TIENE_LIBRO_RYUK");
    apple.Turn(LEFT, RYUK);
    // Her hand and his DaLibro were started together above. Going back to ESTIRA_PERFIL lets her
    // take the notebook after her own hold, without waiting for the end of his frames.
    apple.After("ESTIRA_PERFIL");
    apple.As("ORIENTA_RIGHT_2").Turn(RIGHT);
    apple.Gain("LIBRO_RYUK_INV");
    apple.Then().Remember("GANO_LIBRO_RYUK");
    apple.Then();
    apple.ReleaseInput();
    apple.Show("FLECHA_IZQUIERDA_CUARTO_RYUK");
}

// Only the winner may write in the notebook, and he has to know the sleeper's face.
void WriteName(Thing notebook) {
    Flow pen = notebook.OnUse("LAPICERO_LIBRO_INV").After(START_INV);
    // The order matters. COMENTA_MANO is a special case of the next line, since mcQuorrin is not
    // mcGanador1 either. Only when both have failed is it certain that mcGanador1 holds the pen,
    // and then GANADOR_VIO_JASON decides between writing and PANEL_VILLANO.
    pen.Decide("DECIDE_GANADOR_VIO_JASON")
        .When("CURCHAR_IS@mcQuorrin;DONTHAVE@DERROTO_JASON", "COMENTA_MANO")
        .When("CURCHAR_ISNOT@mcGanador1", "COMENTA_OTRA")
        .When("HAVE@GANADOR_VIO_JASON", "ADD_DESACTIVA_TIMER_JASON")
        .Else("PANEL_VILLANO");
    pen.Branch("COMENTA_MANO").Say("COMENTA_MANO");
    pen.Branch("COMENTA_OTRA").Say("COMENTA_OTRA");
    pen.Branch("PANEL_VILLANO").Say("PANEL_VILLANO", WINNER);

    pen.Branch("ADD_DESACTIVA_TIMER_JASON").Remember("DESACTIVA_TIMER_JASON").Holds(20);
    pen.Play(WINNER, "GuardaCelular").Waits().Holds(10);
    pen.Then().Play(WINNER, "Escribe").Waits().Holds(20);

    // Meanwhile in the cabin.
    pen.Then();
    // mcQuorrin is moved and takes control before the change of room, so that the remark
    // COMENTA_ERA is hers, spoken in the cabin.
    pen.Relocate("mcQuorrin", "CUARTO_JASON");
    pen.Control("mcQuorrin");
    pen.Add("DISPLAY_ALL", "INVENTORY", "DISPLAY_OWNER", false);
    pen.GoTo("CUARTO_JASON", RIGHT).Holds(20);
    pen.Stop(SLEEPER, "Voltea");
    pen.After("A_CUARTO_JASON");
    CalmDown(pen);
    pen.Play(SLEEPER, "Muere").Waits().Holds(20);
    pen.Then().Say("COMENTA_ERA").Holds(10);

    pen.Then();
    pen.GoTo("CUARTO_PREVIO_JASON", LEFT).Holds(30);
    pen.Stop(WINNER, "Escribe2");
    pen.Hide(CURRENT);
    pen.Lose("CELULAR_INV");
    pen.Lose("LIBRO_RYUK_INV");
    pen.Lose("LAPICERO_LIBRO_INV");
    pen.After("A_CUARTO_PREVIO_JASON").Play(WINNER, "DesapareceLibro").Waits();
    pen.Then().Say("PANEL_DESAPARECIO", WINNER);
    pen.Then();
    pen.Remember("USO_LIBRO_RYUK");
    pen.As("DELAY_LIBRO").Start("DELAY_CUARTO_RYUK_LIBRO", HOLDER);
}

void Notebook(Thing notebook) {
    Flow box = notebook.OnBox();
    box.Menu({"SCREEN_LIBRO_ABIERTO", "DELIVER"});
    box.Branch("SCREEN_LIBRO_ABIERTO").Screen("mcScreen", "LibroAbierto");
    box.Branch("DELIVER").TakeInHand();
    WriteName(notebook);
}

void CloseUp(Thing closeUp) {
    Flow flow = closeUp.OnClick();
    flow.Junction();
    flow.Then();
    flow.Hide("LIBRO_RYUK_SCREEN");
    flow.Stop("LIBRO_RYUK_SCREEN", "Normal");
    flow.Forward("LIBRO_RYUK_SCREEN", false);
    flow.ShowBar();
    flow.Show("FLECHA_IZQUIERDA_CUARTO_RYUK");
}

// Without his notebook there is nothing to keep him here.
void TermiteEatsNotebook(Thing returnedNotebook) {
    Flow eats = returnedNotebook.OnUse("TERMITA_RYUK_INV");
    // With the pill given but the notebook not yet used, neither line fits and nothing happens.
    // Without the pill the answer is PANEL_DEBIL, whether or not the notebook has been used.
    eats.Decide("DECIDE_USO_LIBRO_RYUK")
        .When("HAVE@USO_LIBRO_RYUK;HAVE@DIO_PASTILLA_TERMITA", "FREE_FLOW_END_TERMITA")
        .When("DONTHAVE@DIO_PASTILLA_TERMITA", "PANEL_DEBIL")
        .Else();
    eats.Branch("PANEL_DEBIL").Say("PANEL_DEBIL").Offset(-80, 0);

    // Ends the waiting HeWritesHerName flow first. If it went on, its panel would run out and set
    // PIERDE_RYUK_3 in the middle of the victory.
    eats.Branch("FREE_FLOW_END_TERMITA").EndFree("DELAY_CUARTO_RYUK_TERMITA", HOLDER);
    eats.ReleaseFace();
    eats.BlockInput();
    eats.Then().Face("Normal");
    eats.Then();
    eats.Hide("AUX_LIBRO");
    eats.Lose("TERMITA_RYUK_INV");
    // The throw and his writing run side by side, and each is given a name so that its sequel
    // below hangs on the right one.
    eats.As("CHAR_GPLAY_TIRA_TERMITA").Play(CURRENT, "TiraTermita").Waits();
    eats.Face("Amargo", RYUK);
    eats.As("ESCRIBE_CON_TEMITA").Play(RYUK, "EscribeConTemita").Waits();
    eats.After("CHAR_GPLAY_TIRA_TERMITA").Turn(RIGHT);
    eats.After("ESCRIBE_CON_TEMITA").Play(RYUK, "EscribeConTemita2").Waits();
    eats.Then();
    eats.LockFace("Amargo", RYUK);
    eats.Say("PANEL_CUADERNO", RYUK);
    eats.Then().Say("PANEL_REGLA", RYUK).Wider(200).Stays();
    eats.Then().Say("PANEL_SUERTE", RYUK).Wider(200);

    eats.Then();
    eats.As("EXPRESION_NORMAL_2").Face("Normal");
    eats.Stop(RYUK, "Vuela");
    eats.Then().Glide(RYUK, "mcGuiaVuela", 40);
    eats.Then();
    eats.Remember("DERROTO_RYUK");
    eats.HideClip("Main.Root.mcCuartoJason.mcVillanoHorror");
    eats.Remember("DERROTO_JASON");
    eats.Then();
    eats.Hide(SLEEPER);
    eats.As("DELAY_AGRADECE")
        .Start("DELAY_CUARTO_PREVIO_JASON_AGRADECE", "DELAY_CUARTO_PREVIO_JASON");
}

void FeedTermite(Thing termite) {
    Flow pill = termite.OnUse("PASTILLA_RYUK_INV").After(START_INV);
    pill.Junction();
    pill.Then();
    // This mark, not the look, is what TermiteEatsNotebook asks for. Lost uses it too, to make the
    // termite look strong again.
    pill.Remember("DIO_PASTILLA_TERMITA");
    pill.Lose("PASTILLA_RYUK_INV");
    pill.Look("TERMITA_RYUK_INV", "Fuerte");
    pill.Rename();
}

void Lines(Room& room) {
    room.Line("ENTRA_1", RYUK, "ENTRA_2", "Asustado", "Asustado")->DeltaX = -50;
    objBlock* famous = room.Line("ENTRA_2", "CURCHAR", "ENTRA_3", "Asustado", "Asustado");
    famous->DeltaX = 50;
    famous->DeltaY = 10;
    objBlock* knows = room.Line("ENTRA_3", RYUK, "ENTRA_4", "Asustado", "Asustado");
    knows->DeltaX = -30;
    knows->PanelExtraWidth = 150;
    room.Line("ENTRA_4", RYUK, "ENTRA_5", "Asustado", "Asustado");
    room.Line("ENTRA_5", "CURCHAR", "ENTRA_6", "Asustado", "Asustado")->DeltaX = 50;
    room.Line("ENTRA_6", RYUK, "ENTRA_7", "Asustado", "Asustado")->PanelExtraWidth = 300;
    room.Line("ENTRA_7", RYUK, "", "Asustado", "Asustado")->DeltaX = -100;

    room.Line("MANZANA_1", RYUK, "MANZANA_2", "Alegre", "Alegre")->DeltaX = -30;
    room.Line("MANZANA_2", RYUK, "MANZANA_3", "Alegre", "Alegre")->DeltaX = -50;
    // Makes the three rules as a chain: MANZANA_3 leads to MANZANA_4, that to MANZANA_5, and that
    // to MANZANA_6, where she answers. A click does not close them.
    for (int rule = 3; rule <= 5; rule++) {
        objBlock* warning =
            room.Line("MANZANA_" + std::to_string(rule), RYUK,
                      "MANZANA_" + std::to_string(rule + 1), "Asustado", "Asustado");
        warning->PanelExtraWidth = 400;
        warning->ClickCloses = false;
    }
    room.Line("MANZANA_6", "CURCHAR", "MANZANA_7")->DeltaX = 70;
    room.Line("MANZANA_7", RYUK, "")->DeltaX = -20;
}

}  // namespace

// A bored god of death who plays for his notebook. Better to come with an apple.
void SF_CuartoRyukTasks(Room& room) {
    TryOut(room, {"PASTILLA_RYUK_INV", "TERMITA_RYUK_INV", "MANZANA_RYUK_INV"});

    Entry(room);
    NotebookReturns(room);
    HeWritesHerName(room);
    TakesHerAway(room);
    Caught(room);
    Countdown(room, "RYUK", 3, "DELAY_ATRAPA_RYUK");
    PlayAgain(room);
    Lost(room);

    NoClick(room.Character("QUENNA_CUARTO_RYUK", "mcQuenna"));
    Thing ryuk = NoClick(room.Character(RYUK, "mcRyuk"));
    Refuses(ryuk, "ANY", "PANEL_NO_GUSTA");
    Refuses(ryuk, "TERMITA_RYUK_INV", "PANEL_NO_GUSTA_TERMITA");
    LikesApple(ryuk);

    NoClick(room.Item("MANZANA_RYUK_INV", "mcManzanaRyukInv"));
    Notebook(room.Item("LIBRO_RYUK_INV", "mcLibroRyukInv"));
    CloseUp(room.Item("LIBRO_RYUK_SCREEN", "mcLibroRyukScreen"));
    // Not a thing to click: it is there for the termite to be used on, and stays hidden until
    // NotebookReturns shows it.
    TermiteEatsNotebook(room.Item("AUX_LIBRO", "mcAuxLibro").IgnoresPointer());
    room.Item("TECLADO_RYUK", "mcTecladoRyuk")
        .OnClick()
        .As("DELAY_ENTRA")
        .Start("DELAY_CUARTO_RYUK_ENTRA", HOLDER);
    FeedTermite(NoClick(room.Item("TERMITA_RYUK_INV", "mcTermitaRyukInv")));

    LinkButton(room, "BOTON_QUENNA_RYUK", "mcBotonQuennaRyuk", "QUENNA");
    ExitArrow(room, "IZQUIERDA", "CUARTO_PREVIO_RYUK", LEFT, "mcFlechaDerecha.mcTarget")
        .ReleaseInput();

    room.Hide({"mcFlechaIzquierda", "mcAuxLibro"});
    Lines(room);
}

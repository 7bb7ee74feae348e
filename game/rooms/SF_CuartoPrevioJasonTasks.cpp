/*
 * Runs the contest winner's story: he is set down, receives three gifts, explains a plan, goes on
 * a timed errand and says thanks, or the sleeper catches Quorrin. Each stage is a flow under its
 * own name, started by another flow, by the countdown or from outside this room. Progress is kept
 * in flags: the gifts set one each, and the third opens the plan. Control passes to the winner for
 * the errand and back to Quorrin in both endings, so the order of Hide, Control and Relocate
 * matters.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char WINNER[] = "GANADOR1_CUARTO_PREVIO_JASON";
constexpr char DOG[] = "PERRITO_GANADOR_CUARTO_PREVIO_JASON";
constexpr char SLEEPER[] = "JASON_CUARTO_JASON";

void Farewell(Room& room) {
    Flow thanks = room.Named("DELAY_CUARTO_PREVIO_JASON_AGRADECE");
    thanks.Junction();
    thanks.Then();
    thanks.Lose("CONTROL_DRON_INV");
    thanks.HideClip("Main.Root.mcCuartoJason.mcLineaDangerZoneJason");
    thanks.GoTo("CUARTO_PREVIO_JASON", LEFT);
    // With this flag gone, HandOver no longer counts the book as given.
    thanks.Forget("ENTREGO_LIBRO_GANADOR");
    thanks.Turn(RIGHT, WINNER);
    thanks.Control("mcQuorrin");
    thanks.Relocate("mcQuorrin", "CUARTO_PREVIO_JASON");
    thanks.Place("QUORRIN_CUARTO_PREVIO_JASON", "mcGuiaPoneGanador");
    thanks.Talk("AGRADECE_1");
    thanks.Then();
    thanks.WalkTo("mcGuiaSaleGanador", LEFT).By("mcGanador1");
    // Man and dog walk to the same guide in the same step; the dog's walk carries a name of its
    // own to tell the two apart.
    thanks.As("CAMINAR_PERRITO_GANADOR_SALE_GANADOR")
        .WalkTo("mcGuiaSaleGanador", LEFT)
        .By("mcPerritoGanador");
    thanks.Then().ReleaseInput();
}

// The time is up, and the sleeper has her.
void Caught(Room& room) {
    Flow caught = room.Named("DELAY_ATRAPA_JASON");
    caught.Junction();
    caught.Then();
    caught.Control("mcQuorrin");
    Scare(caught);
    caught.GoTo("CUARTO_JASON", RIGHT);
    caught.Relocate("mcQuorrin", "CUARTO_JASON");
    // Control is taken twice, once before the change of room and once after Quorrin has been moved
    // there. The second task needs a different name.
    caught.As("ACTIVA_QUORRIN_2").Control("mcQuorrin");
    // Switches off the inventory display that Errand turned on for the winner.
    caught.Add("DISPLAY_ALL", "INVENTORY", "DISPLAY_OWNER", false);
    // The sleeper sets out only after the change of room, which GoTo names A_ plus the room.
    caught.After("A_CUARTO_JASON")
        .As("CAMINA_A_WENX")
        .WalkUpTo("mcJason", "mcQuorrin", "mcGuiaAtrapaJason");
    caught.Then().Play(SLEEPER, "Agarra1").Waits();
    caught.Then();
    caught.Hide(CURRENT);
    caught.Play(SLEEPER, "Agarra2").Waits();
    caught.Then();
    // Set before the other room's losing flow is started, so the flag is already there when that
    // flow runs.
    caught.Remember("PIERDE_JASON_4");
    caught.Start("DELAY_CUARTO_JASON_PIERDE", "DELAY_CUARTO_JASON");
}

// The phone rings. The winner has ten seconds to look at the picture and to write the name.
void Errand(Room& room) {
    Flow errand = room.Named("DELAY_CUARTO_PREVIO_JASON_OBJETOS");
    errand.Junction();
    errand.Then();
    errand.GoTo("CUARTO_PREVIO_JASON", LEFT);
    errand.Look("CELULAR_INV", "ConFoto");
    errand.BlockInput(false);
    // Must come before Control: CURRENT is whoever is being played, and after the next line that
    // would be the winner himself.
    errand.Hide(CURRENT);
    errand.Control("mcGanador1");
    errand.Add("DISPLAY_OWNER", "INVENTORY", "DISPLAY_OWNER", true);
    // These are the three gifts that HandOver took away. They come back under the winner's
    // ownership, so he can use them during the errand.
    for (std::string item : {"CELULAR_INV", "LAPICERO_LIBRO_INV", "LIBRO_RYUK_INV"}) {
        errand.Add("CAMBIA_OWNER_" + item, "ITEM", "CHANGE_OWNER", "mcGanador1").Of(item);
        errand.Gain(item);
    }
    errand.After("A_CUARTO_PREVIO_JASON");
    errand.Sound("celular").Holds(45);
    errand.Remember("ACTIVA_TIMER_JASON");
    // The phone's menu in Quenna's first room reads this flag to decide whether the picture of the
    // sleeper is shown.
    errand.Remember("ACTIVO_TIEMPO_1_JASON");
}

void SetWinnerDown(Thing place) {
    Flow flow = place.OnUse("GANADOR1_INV");
    flow.Junction();
    flow.Then();
    flow.Remember("PUSO_GANADOR");
    ReachAt(flow, "mcGuiaPoneGanador", LEFT, "EstiraManoPerfil");
    flow.Lose("GANADOR1_INV");
    flow.Turn(LEFT);
    flow.Show(WINNER);
    flow.HideClip("mcEquisGanador");
    flow.Show(DOG);
    flow.Hide("AUX_GANADOR_PERRO");
    flow.Turn(RIGHT, DOG);
    flow.As("ORIENTA_GANADOR").Turn(RIGHT, WINNER);
    flow.Then().Say("PANEL_ESPERA");
    flow.Then().Say("PANEL_ESPERA_2", WINNER);
    // Waits until the dog has been shown, then removes its events. The winner keeps his, since the
    // gifts are used on him.
    flow.After("MUESTRA_PERRITO_GANADOR_CUARTO_PREVIO_JASON")
        .Add("DESTROY_EVENTS_PERRITO", "DESTROY_EVENTS", "", DOG);
}

// What the winner needs for his errand, in any order.
struct Gift {
    const char* Item;
    const char* Name;
    const char* Receives;
    const char* HasItAlready;
    // Ends the names of the tasks that every gift has.
    const char* Number;
};

// Number keeps the task names apart, since the three flows hang on the same winner. The pencil
// gets CAMINAR_PONE_GANADOR_2 and DELAY_INTRUCCIONES_2, the phone the same names with _3.
constexpr Gift kGifts[] = {
    {"LIBRO_RYUK_INV", "LIBRO", "RecibeLibro", "PANEL_YA_3", ""},
    {"LAPICERO_LIBRO_INV", "LAPICERO", "RecibeLapicero", "PANEL_YA_2", "_2"},
    {"CELULAR_INV", "CELULAR", "RecibeCelular", "PANEL_YA", "_3"},
};

void HandOver(Thing winner, const Gift& gift) {
    std::string name = gift.Name;
    std::string given = "ENTREGO_" + name + "_GANADOR";
    std::string walk = std::string("CAMINAR_PONE_GANADOR") + gift.Number;
    std::string remark = "PANEL_" + name;
    Flow flow = winner.OnUse(gift.Item);
    // During his errand the player uses them as the winner himself.
    flow.Decide("DECIDE_" + given)
        .When("CURCHAR_IS@mcGanador1", "NADA")
        .When("HAVE@" + given, gift.HasItAlready)
        .Else(walk);
    // HasItAlready serves as both the branch name and the id of the line spoken.
    flow.Branch(gift.HasItAlready).Say(gift.HasItAlready);

    flow.Branch(walk).WalkTo("mcGuiaPoneGanador", LEFT);
    flow.Stop(CURRENT, "EstiraManoPerfil").Holds(10);
    flow.Then();
    flow.Turn(LEFT);
    flow.Lose(gift.Item);
    // Back to the end of the walk: the winner's side starts along with the giver's reach, not
    // after it.
    flow.After(walk);
    // The book is remembered after its clip, the other two before theirs. Either way the flag is
    // set ahead of the Decide below, which has to count the gift just given.
    if (name == "LIBRO") {
        flow.Play(WINNER, gift.Receives).Waits();
        flow.Then().Remember(given);
    } else {
        flow.Stop(WINNER, "EstiraMano").Holds(10);
        flow.Then();
        flow.Remember(given);
        flow.Play(WINNER, gift.Receives).Waits();
    }

    // The last gift comes with the plan.
    flow.Then()
        .Decide("DECIDE_ENTREGO_" + name)
        .When(
            "HAVE@ENTREGO_CELULAR_GANADOR;HAVE@ENTREGO_LAPICERO_GANADOR;"
            "HAVE@ENTREGO_LIBRO_GANADOR",
            remark + "_3")
        .Else(remark + "_1");
    // With phone and pencil already given, the book brings PANEL_LIBRO_3 and then the plan. As the
    // first or second gift it brings PANEL_LIBRO_1 and the winner's answer PANEL_LIBRO_2.
    flow.Branch(remark + "_3").Say(remark + "_3");
    flow.As(std::string("DELAY_INTRUCCIONES") + gift.Number)
        .Start("DELAY_CUARTO_PREVIO_JASON_INTRUCCIONES");
    flow.Branch(remark + "_1").Say(remark + "_1");
    flow.Say(remark + "_2", WINNER);
}

void Lines(Room& room) {
    // The third argument names the line that follows, so Talk needs only the first:
    // INSTRUCCIONES_1 runs through to 5, with the two speakers taking turns. A click does not
    // close the first three.
    room.Line("INSTRUCCIONES_1", "CURCHAR", "INSTRUCCIONES_2")->ClickCloses = false;
    room.Line("INSTRUCCIONES_2", WINNER, "INSTRUCCIONES_3")->ClickCloses = false;
    room.Line("INSTRUCCIONES_3", "CURCHAR", "INSTRUCCIONES_4")->ClickCloses = false;
    room.Line("INSTRUCCIONES_4", WINNER, "INSTRUCCIONES_5");
    room.Line("INSTRUCCIONES_5", "CURCHAR", "", "Alegre", "Alegre");
    room.Line("AGRADECE_1", "CURCHAR", "AGRADECE_2", "Alegre", "Alegre");
    room.Line("AGRADECE_2", WINNER, "AGRADECE_3", "Alegre", "Alegre");
    room.Line("AGRADECE_3", "CURCHAR", "AGRADECE_4", "Alegre", "Alegre");
    room.Line("AGRADECE_4", WINNER, "", "Alegre");
}

}  // namespace

// Next door to the sleeper. The contest winner waits here for the picture that ends him.
void SF_CuartoPrevioJasonTasks(Room& room) {
    room.Scene->UseSortRules = true;
    Flow newGame = TryOut(room, {"PERRITO_INV", "LAPICERO_LIBRO_INV", "LIBRO_RYUK_INV",
                                 "CONTROL_DRON_INV", "DRON_INV", "CELULAR_INV", "GANADOR1_INV"});
    newGame.Remember("AGARRO_CONTROL_DRON");

    // This intro passes straight on to the sleeper's room. After his defeat the player comes in at
    // the left arrow; before it, Quorrin is placed at a starting guide instead.
    Flow intro = room.Named("DELAY_CUARTO_PREVIO_JASON_INTRO");
    intro.Decide("DECIDE_DERROTO_JASON")
        .When("HAVE@DERROTO_JASON", "A_CUARTO_JASON_2")
        .Else("A_CUARTO_JASON");
    intro.Branch("A_CUARTO_JASON_2").GoTo("CUARTO_JASON", RIGHT, "mcFlechaIzquierda.mcTarget");
    intro.Branch("A_CUARTO_JASON").GoTo("CUARTO_JASON", RIGHT);
    intro.Place("QUORRIN_CUARTO_JASON", "mcGuiaInicioWenx");

    Farewell(room);
    Flow plan = room.Named("DELAY_CUARTO_PREVIO_JASON_INTRUCCIONES");
    plan.Talk("INSTRUCCIONES_1");
    // Once the plan has been told, the winner takes no more gifts.
    plan.Then().Add("DESTROY_EVENTS_GANADOR1", "DESTROY_EVENTS", "", WINNER);
    Caught(room);
    // The last argument is the name under which Caught registers its flow; the two must stay the
    // same.
    Countdown(room, "JASON", 10, "DELAY_ATRAPA_JASON");
    Errand(room);

    NoClick(room.Character("QUORRIN_CUARTO_PREVIO_JASON", "mcQuorrin"));
    Thing winner = NoClick(room.Item(WINNER, "mcGanador1"));
    for (const Gift& gift : kGifts) HandOver(winner, gift);
    NoClick(room.Character(DOG, "mcPerritoGanador"));
    SetWinnerDown(room.Item("AUX_GANADOR_PERRO", "mcAuxGanadorPerro").IgnoresPointer());
    PickUp(room.Item("LAPICERO_LIBRO_INV", "mcLapiceroLibroInv"), RIGHT, "AgachaPerfil");

    LinkButton(room, "BOTON_QUORRIN_PREVIO_JASON", "mcBotonQuorrinPrevioJason", "QUORRIN");
    ExitArrow(room, "DERECHA", "CUARTO_JASON", RIGHT, "");
    ExitArrow(room, "ARRIBA", "CUARTO_PREVIO_HARLEY", BACK, "mcFlechaAbajo.mcTarget");
    ExitArrow(room, "IZQUIERDA", "CUARTO_PREVIO_HARLEY", FRONT, "mcFlechaArriba.mcTarget");

    room.SortRule({"FLECHA_DERECHA_CUARTO_PREVIO_JASON", "FLECHA_IZQUIERDA_CUARTO_PREVIO_JASON"});
    Lines(room);
}

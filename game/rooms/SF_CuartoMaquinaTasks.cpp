/*
 * Runs the room of the ink machine, from the meeting with the lady to the farewell. Entry picks
 * the kind of meeting by two flags. After that the companions go on the floor buttons and the
 * machine is mended, and flags such as DEJO_LOBO, ABRIO_CAJAMAQUINA and DEJO_PERNO carry the
 * progress from one handler to the next. PlugIn then starts a race: the monster's flow runs while
 * WayOut stays open, and ESCAPO_BANDY settles the outcome. AddPiece completes the costume and Wear
 * puts it on, which Entry reads in its turn.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char DUSTO[] = "DUSTO_CUARTO_MAQUINA";
constexpr char DISGUISED[] = "BANDY_DISFRAZ_CUARTO_MAQUINA";
constexpr char LADY[] = "ALICE_CUARTO_MAQUINA";
constexpr char WOLF[] = "LOBO_CUARTO_MAQUINA";
constexpr char MONSTER[] = "BANDY_MONSTRUO_CUARTO_MAQUINA";

constexpr char MACHINE[] = "MAQUINA";
constexpr char PLUG[] = "ENCHUFE_AUX";
constexpr char ATTACK[] = "ATAQUE_MAQUINA";
constexpr char PICTURES[] = "IMAGENES_MAQUINA";
constexpr char WAY_OUT[] = "FLECHA_IZQUIERDA_CUARTO_MAQUINA";

constexpr char HATCH_OPENS[] = "DELAY_CUARTO_MAQUINA_PANEL";
constexpr char MONSTER_COMES_OUT[] = "DELAY_CUARTO_MAQUINA_FREE_SALE_MONSTRUO";

void NewGame(Room& room) {
    Flow start = room.OnNewGame();
    start.Junction();
    start.Then();
    for (std::string thing : {"ESPADA", "DINAMITA_INV", "TUERCA", "LLAVE_INGLESA", "ENGRANAJE",
                              "POLO", "PANTALONES", "GUANTES", "DISFRAZ", "ALICE_INV", "BORIS_INV"})
        start.Gain(thing);
    start.Remember("TIENE_CUERNOS");
    // Sends Entry to DeceiveLady as long as DERROTO_ALICE is not remembered.
    start.Remember("PUSO_TRAJE");
    start.Show("FLECHA_DERECHA_CUARTO_BENDY");
}

// She takes him for the guard, and goes to see after her prisoner.
void DeceiveLady(Flow& entry) {
    // The disguised figure is a character of its own, so Dusto is hidden and control passes to the
    // other clip before the room is entered.
    entry.Branch("DUMMY").Junction();
    entry.Hide(DUSTO);
    entry.Control("mcBandyDisfraz");
    entry.Show(DISGUISED);
    entry.Turn(RIGHT, DISGUISED);
    entry.Turn(LEFT, LADY);
    entry.Place(DISGUISED, "mcGuiaStart");
    entry.Relocate("mcAlice", "CUARTO_MAQUINA");
    entry.GoTo("CUARTO_MAQUINA", RIGHT);
    // Named by hand because DUMMY is already taken. Entry, DeceiveLady and AttackedByLady write
    // into one flow and must not use a step name twice.
    entry.Junction("DUMMY_2").Holds(8);
    entry.Then().Say("COMENTA_PASA", LADY);
    entry.Then().Say("COMENTA_ESCAPO").Offset(0, -30).Wider(60);
    entry.Then().Say("COMENTA_VER", LADY).Holds(5);
    entry.Then().Start("DELAY_CUARTO_BENDY_ENTRA_ALICE_CUARTO", "DELAY_CUARTO_BENDY");
}

void AttackedByLady(Flow& entry) {
    entry.Branch("DUMMY_3").Junction();
    entry.As("ORIENTA_ALICE").Turn(LEFT, LADY);
    entry.Relocate("mcAlice", "CUARTO_MAQUINA");
    // Closed for the length of the attack; the last step of this branch shows the arrow again.
    entry.Hide(WAY_OUT);
    entry.Control("mcDusto");
    entry.GoTo("CUARTO_MAQUINA", RIGHT, "mcGuiaStart").Holds(8);
    entry.Then();
    entry.Face("Asustado", DUSTO);
    entry.Sound("cartoon_sorprende");
    CalmDown(entry, LADY);
    entry.Say("COMENTA_ATACAR", LADY).Stays();
    entry.Then();
    entry.Hide(CURRENT);
    entry.Play(LADY, "Ataca").Waits().Holds(25);

    // From here on everything is put back for another try: she returns to her starting place, and
    // he stands in CUARTO_BENDY with the input released.
    LoseWith(entry, "Alice");
    entry.Turn(RIGHT, LADY);
    entry.Place(LADY, "mcGuiaAliceStart");
    CalmDown(entry, LADY);
    entry.GoTo("CUARTO_BENDY", FRONT, "mcGuiaDejaTabla");
    entry.ReleaseInput();
    CalmDown(entry, DUSTO);
    entry.Show(WAY_OUT);
}

void Entry(Room& room) {
    Flow entry = room.Named("DELAY_CUARTO_MAQUINA_INTRO");
    // Once she is beaten the costume no longer matters and he simply walks in. Before that,
    // PUSO_TRAJE separates the deception from the attack.
    entry.Decide("DECIDE_DERROTO_ALICE")
        .When("HAVE@DERROTO_ALICE", "A_CUARTO_MAQUINA")
        .When("HAVE@PUSO_TRAJE", "DUMMY")
        .Else("DUMMY_3");
    entry.Branch("A_CUARTO_MAQUINA").GoTo("CUARTO_MAQUINA", RIGHT, "mcFlechaIzquierda.mcTarget");
    DeceiveLady(entry);
    AttackedByLady(entry);
}

void HatchOpens(Room& room) {
    // Started by SetOnOwnButton when the second companion takes the right place.
    Flow opens = room.Named(HATCH_OPENS);
    // The panel is addressed by its clip, since it is not registered as an item of the room.
    Step hatch = opens.Add("PANEL_GPLAY_SUBE", "MOVIE", "GOTOANDPLAY").Waits();
    hatch->MovieName = "mcPanelMaquina";
    hatch->Label = "Sube";
    opens.Then();
    opens.Show("AUX_CAJA_MAQUINA");
    // From now on TakeBack leaves the companions where they are, and PlugIn no longer answers that
    // the socket is blocked.
    opens.Remember("ABRIO_CAJAMAQUINA");
    opens.Turn(RIGHT);
    opens.Say("COMENTA_COMPUERTA").Offset(0, -30).Wider(60);
}

void CaughtByMonster(Flow& escape) {
    escape.Branch("DUMMY").Junction();
    Scare(escape);
    escape.As("ORIENTA_MONSTRUO").Turn(RIGHT, MONSTER);
    escape.Say("COMENTA_LIBRE", MONSTER).Offset(-200, 20);
    escape.Then();
    escape.ShowBar(false);
    escape.Play(ATTACK, "Ataque").Waits().Holds(20);

    LoseWith(escape, "Bendy2");
    CalmDown(escape, CURRENT);
    // Back to the state just before the plug was pulled. DEJO_PERNO and ABRIO_CAJAMAQUINA stay
    // remembered, so the next press on the plug starts the race again without repeating the repair
    // or the buttons.
    escape.Stop(MACHINE, "Tuerca");
    escape.Show(PLUG);
    escape.Hide(MONSTER);
    escape.Stop(ATTACK, "Normal");
    escape.Show(CURRENT);
    escape.Forget("ESCAPO_BANDY");
    escape.Forget("ESCAPAR_BENDY");
    escape.GoTo("CUARTO_MAQUINA", RIGHT, "mcFlechaIzquierda.mcTarget");
    escape.ReleaseInput();
    escape.After("SCREEN_PERDISTE").ShowBar();
}

// As long as the machine shakes he may run for the way out. Then the monster is there.
void Escape(Room& room) {
    Flow escape = room.Named(MONSTER_COMES_OUT);
    // The length of this animation is the time he has. PlugIn has left only the arrow open, and
    // pressing it sets ESCAPO_BANDY, which is read further down.
    escape.Play(MACHINE, "SaleMonstruo").Waits();
    escape.Then();
    escape.Stop(MACHINE, "SoloMaquina");
    escape.Show(MONSTER);
    escape.Relocate("mcBandyMonstruo", "CUARTO_MAQUINA");
    escape.Turn(LEFT, MONSTER);
    escape.Place(MONSTER, "mcGuiaStartMonstruo");
    escape.BlockInput();
    // The race is over whichever way it went, so the arrow goes back to its ordinary behaviour.
    escape.Forget("ESCAPAR_BENDY");
    escape.Decide("DECIDE_ESCAPO_BANDY")
        .When("HAVE@ESCAPO_BANDY", "DELAY_ENTRA_MONSTRUO")
        .Else("DUMMY");
    escape.Branch("DELAY_ENTRA_MONSTRUO")
        .Start("DELAY_CUARTO_BENDY_ENTRA_MONSTRUO", "DELAY_CUARTO_BENDY");
    CaughtByMonster(escape);
}

void Explosion(Room& room) {
    Flow explosion = room.Named("DELAY_CUARTO_MAQUINA_EXPLOTA_MAQUINA");
    explosion.Junction();
    explosion.Then();
    explosion.GoTo("CUARTO_MAQUINA", FRONT)->Fade = true;
    explosion.Stop(MACHINE, "SoloMaquina");
    // He is hidden before the machine's drawing plays, and the next flow begins after the
    // explosion has been held.
    explosion.Hide(CURRENT);
    explosion.After("A_CUARTO_MAQUINA").Junction("DUMMY_2").Holds(8);
    explosion.Then().Play(MACHINE, "Explota").Waits().Holds(15);
    explosion.Then().Start("DELAY_CUARTO_BENDY_DERROTA_BENDY_MONSTRUO", "DELAY_CUARTO_BENDY");
}

void Farewell(Room& room) {
    Flow farewell = room.Named("DELAY_CUARTO_MAQUINA_DESPEDIDA");
    farewell.Junction();
    farewell.Then();
    farewell.GoTo("CUARTO_MAQUINA", LEFT, "mcGuiaConversa")->Fade = true;
    farewell.Forget("ESCAPAR_BENDY");
    farewell.Show(WOLF);
    farewell.Show(LADY);
    farewell.Relocate("mcLobo", "CUARTO_MAQUINA");
    farewell.Relocate("mcAlice", "CUARTO_MAQUINA");
    farewell.Turn(RIGHT, WOLF);
    farewell.Turn(RIGHT, LADY);
    farewell.Place(LADY, "mcGuiaBotonAlice");
    farewell.Place(WOLF, "mcGuiaBotonBoris");
    farewell.Forward(WOLF);

    // Picks up at the room change by name, because the companions are still being placed in the
    // steps listed after it. The talk begins after a short hold.
    farewell.After("A_CUARTO_MAQUINA").Junction("DUMMY_2").Holds(7);
    farewell.Then().Say("COMENTA_LIBRES").Offset(140, -20);
    farewell.Then().Say("COMENTA_GRACIAS_1", LADY);
    farewell.Then().Say("COMENTA_GRACIAS_2", WOLF);
    farewell.Then().Say("COMENTA_AHORA").Offset(100, -20);
    farewell.Then().Say("COMENTA_IMAGINARIOS", LADY).Wider(240);
    farewell.Then().Say("COMENTA_EXISTIMOS", WOLF).Offset(70, -10).Wider(60);
    farewell.Then().Say("COMENTA_RECORDARE").Offset(100, -20);
    farewell.Then().Say("COMENTA_ADIOS", LADY);
    farewell.Then().Say("COMENTA_CUIDATE", WOLF);

    farewell.Then();
    farewell.Sound("laser_desvanece2");
    farewell.As("APAGA_ALICE").FadeOut(LADY, 30);
    farewell.As("APAGA_LOBO").FadeOut(WOLF, 30);
    // A meeting point for two fades: the chain already follows the wolf's, and AndAfter adds the
    // lady's. The pictures must not appear while either is still fading.
    farewell.Then().Junction("DUMMY_3").AndAfter("APAGA_ALICE");
    farewell.Then();
    farewell.Show(PICTURES);
    farewell.FadeIn(PICTURES, 30);
    farewell.Then();
    // Faded out is not hidden; both are taken off the stage once the pictures have come up.
    farewell.Hide(LADY);
    farewell.Hide(WOLF);
    farewell.Turn(BACK);
    farewell.Say("COMENTA_OLVIDARE").Offset(-80, -20).Holds(30);
    farewell.Then().Start("DELAY_CUARTO_INICIO_FIN", "DELAY_CUARTO_INICIO");
}

// One of the two floor buttons, and who is to stand on it.
struct Button {
    // Where the companion stands, where Dusto stops to serve the button, and the flag that says it
    // is taken. That flag is set by either companion, right or wrong.
    const char* Place;
    const char* ServedFrom;
    const char* Occupied;
};

constexpr Button kWolfsButton = {"mcGuiaBotonBoris", "mcGuiaDejaBoris", "ESTA_OCUPADO_BOTON1"};
constexpr Button kLadysButton = {"mcGuiaBotonAlice", "mcGuiaDejaAlice", "ESTA_OCUPADO_BOTON2"};

struct Companion {
    // The same companion twice: as an inventory item and as the figure in the room. SetDown and
    // TakeBack exchange one for the other, so both must not be had together.
    const char* Carried;
    const char* Standing;
    const char* Clip;
    const Button& Own;
    const Button& Other;
    // Set only on the companion's own button. Standing on the other one marks that button as
    // occupied but leaves this flag alone.
    const char* OnOwnButton;
};

constexpr Companion kWolf = {"BORIS_INV", WOLF, "mcLobo", kWolfsButton, kLadysButton, "DEJO_LOBO"};
constexpr Companion kLady = {"ALICE_INV",  LADY,         "mcAlice",
                             kLadysButton, kWolfsButton, "DEJO_ALICE"};

// Common to right and wrong placements. The flow is returned with its last step open, so that
// SetOnOwnButton can add what only a right placement brings.
Flow SetDown(Thing button, const Button& at, const Companion& who) {
    Flow put = button.OnUse(who.Carried);
    // A button holds one companion. If it is taken, nothing is lost from the inventory.
    put.Decide("DECIDE_OCUPADO").When(std::string("HAVE@") + at.Occupied, "NADA").Else("CAMINAR");
    put.Branch("CAMINAR").WalkTo(at.ServedFrom, LEFT);
    put.Then().Stop(DUSTO, "EstiraPerfil").Holds(10);
    put.Then();
    put.Turn(LEFT);
    put.Lose(who.Carried);
    put.Show(who.Standing);
    put.Relocate(who.Clip, "CUARTO_MAQUINA");
    put.Turn(RIGHT, who.Standing);
    put.Place(who.Standing, at.Place);
    put.Remember(at.Occupied);
    return put;
}

// With both on their own buttons the hatch in front of the socket opens.
void SetOnOwnButton(Thing button, const Companion& who, const Companion& other) {
    Flow put = SetDown(button, who.Own, who);
    put.Remember(who.OnOwnButton);
    // Whoever comes second opens the hatch. If the wolf is set down first, DEJO_ALICE is missing
    // and nothing starts; when the lady follows, DEJO_LOBO is found and HATCH_OPENS runs.
    put.Then()
        .Decide("DECIDE_DEJO_OTRO")
        .When(std::string("HAVE@") + other.OnOwnButton, HATCH_OPENS)
        .Else();
    put.Branch(HATCH_OPENS).Start(HATCH_OPENS);
}

void TakeBack(Thing standing, const Companion& who) {
    Flow take = standing.OnClick();
    // With the hatch open they can no longer be lifted, so it cannot lose the weight that opened
    // it.
    take.Decide("DECIDE_ABRIO_CAJAMAQUINA")
        .When("HAVE@ABRIO_CAJAMAQUINA", "NADA")
        .Else("DECIDE_BOTON");
    // The own flag tells which button to walk to and to free. For the lady on the first button
    // DEJO_ALICE is absent, so he goes to mcGuiaDejaBoris and ESTA_OCUPADO_BOTON1 is forgotten.
    take.Branch("DECIDE_BOTON")
        .Decide()
        .When(std::string("HAVE@") + who.OnOwnButton, "CAMINAR")
        .Else("CAMINAR_2");
    take.Branch("CAMINAR").WalkTo(who.Own.ServedFrom, LEFT);
    take.Then().As("DROP_OCUPADO").Forget(who.Own.Occupied);
    take.Branch("CAMINAR_2").WalkTo(who.Other.ServedFrom, LEFT);
    take.Then().As("DROP_OCUPADO_2").Forget(who.Other.Occupied);

    // Only one of the two walks takes place, so either must be enough; waiting for both would
    // never end.
    take.Branch("DUMMY").Junction().OrAfter("DROP_OCUPADO").OrAfter("DROP_OCUPADO_2");
    // Forgotten after DECIDE_BOTON has read it. From the wrong button there is nothing to forget.
    take.Forget(who.OnOwnButton);
    take.Stop(DUSTO, "EstiraPerfil").Holds(10);
    take.Then();
    take.Gain(who.Carried);
    take.Turn(LEFT);
    take.Hide(who.Standing);
}

// A part goes into the porthole.
void FitGear(Thing machine) {
    Flow gear = machine.OnUse("ENGRANAJE");
    gear.WalkTo("mcGuiaEngranaje", BACK);
    gear.Then();
    gear.Lose("ENGRANAJE");
    gear.Stop(DUSTO, "EmpinaEspalda").Holds(10);
    gear.Then();
    // FitNut and Tighten both ask for this flag, which keeps the order gear, nut, wrench.
    gear.Remember("DEJO_ENGRANAJE");
    gear.Stop(MACHINE, "ColocaEngranaje");
    gear.Turn(BACK);
}

void FitNut(Thing machine) {
    Flow nut = machine.OnUse("TUERCA");
    nut.Decide("DECIDE_DEJO_ENGRANAJE")
        .When("HAVE@DEJO_ENGRANAJE", "CAMINAR")
        .Else("COMENTA_ANTES");
    nut.Branch("COMENTA_ANTES").Say("COMENTA_ANTES").Offset(0, -20);
    nut.Branch("CAMINAR").WalkTo("mcGuiaEngranaje", BACK);
    nut.Lose("TUERCA");
    nut.Stop(DUSTO, "EmpinaEspalda").Holds(10);
    nut.Then().Stop(MACHINE, "Tuerca");
    nut.Then();
    nut.Remember("DEJO_TUERCA");
    nut.Turn(BACK);
}

// The machine's own drawing shows him at work.
void Tighten(Thing machine) {
    Flow wrench = machine.OnUse("LLAVE_INGLESA");
    // Already tightened, it does nothing. Otherwise gear and nut must both be in; with the gear
    // alone he only makes a remark.
    wrench.Decide("DECIDE_DEJO_PERNO")
        .When("HAVE@DEJO_PERNO", "NADA")
        .When("HAVE@DEJO_TUERCA;HAVE@DEJO_ENGRANAJE", "CAMINAR")
        .Else("COMENTA_AJUSTAR");
    wrench.Branch("COMENTA_AJUSTAR").Say("COMENTA_AJUSTAR").Offset(0, -20);
    wrench.Branch("CAMINAR").WalkTo("mcGuiaPerno", RIGHT);
    // The wrench leaves the inventory while the drawing shows him using it, and comes back
    // afterwards.
    wrench.Lose("LLAVE_INGLESA");
    wrench.Hide(CURRENT);
    wrench.Play(MACHINE, "ColocaTuerca").Waits();
    wrench.Then();
    wrench.Gain("LLAVE_INGLESA");
    wrench.Stop(MACHINE, "Tuerca");
    wrench.Remember("DEJO_PERNO");
    wrench.Show(CURRENT);
}

void LayDynamite(Thing machine) {
    Flow dynamite = machine.OnUse("DINAMITA_INV");
    dynamite.WalkToTarget(BACK);
    dynamite.Then().Stop(DUSTO, "AgachaEspalda").Holds(10);
    dynamite.Then();
    dynamite.Lose("DINAMITA_INV");
    // This flag also governs the dynamite in the machine's drawing, through the Costume call in
    // the room's setup.
    dynamite.Remember("DEJO_DINAMITA");
    dynamite.Turn(BACK);
}

// From now on only the way out takes a press.
void PlugIn(Thing plug) {
    Flow press = plug.OnClick();
    // Two things are needed: the open hatch and the tightened bolt. A closed hatch gets the answer
    // about the blocked socket, whether or not the bolt is done.
    press.Decide("DECIDE_CONECTA")
        .When("HAVE@ABRIO_CAJAMAQUINA;HAVE@DEJO_PERNO", "CAMINAR")
        .When("HAVE@ABRIO_CAJAMAQUINA;DONTHAVE@DEJO_PERNO", "COMENTA_FALTA")
        .Else("COMENTA_BLOQUEADO");
    press.Branch("COMENTA_FALTA").Say("COMENTA_FALTA").Offset(0, -30);
    press.Branch("COMENTA_BLOQUEADO").Say("COMENTA_BLOQUEADO").Offset(0, -30).Wider(60);

    press.Branch("CAMINAR").WalkTo("mcGuiaEnchufe", RIGHT);
    press.Hide(PLUG);
    press.Hide(CURRENT);
    press.Play(MACHINE, "Conecta").Waits();
    press.Then();
    press.Show(CURRENT);
    press.Turn(LEFT);
    // Must be set before the arrow can be pressed, since WayOut chooses between running and plain
    // leaving by it.
    press.Remember("ESCAPAR_BENDY");
    press.BlockInput()->Locks.EnabledMenuItems = WAY_OUT;
    // Started free, so that the arrow's own flow can run beside it while the animation counts
    // down.
    press.StartFree(MONSTER_COMES_OUT);
}

// While the monster comes out he has to run all the way.
void WayOut(Thing arrow) {
    Flow leave = arrow.OnClick();
    leave.Decide("DECIDE_ESCAPAR_BENDY").When("HAVE@ESCAPAR_BENDY", "DUMMY").Else("CAMINAR");

    leave.Branch("DUMMY").Junction();
    // Noted at the press, ahead of the walk. This branch changes no room itself: the monster's
    // flow finds the flag at its end and carries on in CUARTO_BENDY.
    leave.Remember("ESCAPO_BANDY");
    leave.As("CAMINAR_ESCAPA").WalkToTarget(LEFT)->DirectWalk = false;
    leave.Then().Hide(CURRENT);

    leave.Branch("CAMINAR").WalkToTarget(LEFT);
    leave.GoTo("CUARTO_BENDY", LEFT, "mcFlechaDerecha.mcTarget");
}

// A piece of the costume, and what shows that it is on.
struct Piece {
    // Two separate names, because one does not follow from the other: PANTALONES goes with
    // COLOCO_PANTALON.
    const char* Item;
    const char* IsOn;
};

constexpr Piece kShirt = {"POLO", "COLOCO_POLO"};
constexpr Piece kGloves = {"GUANTES", "COLOCO_GUANTES"};
constexpr Piece kTrousers = {"PANTALONES", "COLOCO_PANTALON"};

void AddPiece(Thing costume, const Piece& piece, const Piece& first, const Piece& second) {
    // The prefix is left off so that HAVE and DONTHAVE can both be put in front.
    std::string firstOn = std::string("@") + first.IsOn;
    std::string secondOn = std::string("@") + second.IsOn;
    Flow add = costume.OnUse(piece.Item).After(START_INV);
    add.Junction();
    add.Then();
    add.Lose(piece.Item);
    add.Remember(piece.IsOn);
    // The caption depends on which of the other two pieces are on: both, only the first, only the
    // second, or neither. Shirt, gloves, trousers in that order give CAMBIA_INFO_4, CAMBIA_INFO_2
    // and CAMBIA_INFO. Swapping first and second in a call would exchange captions 2 and 3.
    add.Then()
        .Decide("DECIDE_INFO")
        .When("HAVE" + firstOn + ";HAVE" + secondOn, "CAMBIA_INFO")
        .When("HAVE" + firstOn + ";DONTHAVE" + secondOn, "CAMBIA_INFO_2")
        .When("HAVE" + secondOn + ";DONTHAVE" + firstOn, "CAMBIA_INFO_3")
        .Else("CAMBIA_INFO_4");
    add.Branch("CAMBIA_INFO").Rename();
    // Reached only with the third piece, whichever that is. Wear offers no menu without it.
    add.Remember("TRAJE_COMPLETO");
    for (std::string caption : {"CAMBIA_INFO_2", "CAMBIA_INFO_3", "CAMBIA_INFO_4"})
        add.Branch(caption).Rename();
}

// One takes the other's place in the guard's room, where both are drawn facing left.
void ChangePlaces(Flow& flow, const std::string& from, const std::string& fromClip,
                  const std::string& to, const std::string& toClip) {
    flow.Relocate(toClip, "CUARTO_BENDY");
    // The guide lies inside the clip of the one who leaves, so the newcomer appears on the same
    // spot.
    flow.Place(to, fromClip + ".mcGuiaDusto");
    flow.Hide(from);
    flow.Show(to);
    flow.Control(toClip);
    // Built from the newcomer's name because Wear calls this twice on one flow. Fixed names would
    // make the two changes share their branches.
    std::string left = "ORIENTA_" + to + "_LEFT";
    std::string right = "ORIENTA_" + to + "_RIGHT";
    // Being turned as drawn means facing left, so the newcomer is turned left too; otherwise he is
    // turned right.
    flow.Decide("DECIDE_" + from).When("ORIENTATION_DESIGN@" + from, left).Else(right);
    flow.Branch(left).Turn(LEFT, to);
    flow.Branch(right).Turn(RIGHT, to);
}

// Complete, it can be worn next door, until the lady is free. Nobody changes on top of the cage.
void Wear(Thing costume) {
    constexpr char undressed[] = "DUSTO_CUARTO_BENDY";
    constexpr char dressed[] = "BANDY_DISFRAZ_CUARTO_BENDY";
    Flow box = costume.OnBox();
    // Three questions in a row: the right room, a complete costume, and whether changing is still
    // allowed. Any failure ends in DELIVER, which just takes the costume in hand. After that
    // PUSO_TRAJE chooses between putting it on and taking it off.
    box.Decide("DECIDE_CUARTO")
        .When("IN_SCENE@CUARTO_BENDY", "DECIDE_TRAJE_COMPLETO")
        .Else("DELIVER");
    box.Branch("DECIDE_TRAJE_COMPLETO")
        .Decide()
        .When("HAVE@TRAJE_COMPLETO", "DECIDE_MENU")
        .Else("DELIVER");
    box.Branch("DECIDE_MENU")
        .Decide()
        .When("HAVE@DERROTO_ALICE", "DELIVER")
        .When("HAVE@ESTA_ARRIBA_JAULA", "DELIVER")
        .When("HAVE@PUSO_TRAJE", "MENU2")
        .Else("MENU1");
    box.Branch("DELIVER").TakeInHand();

    box.Branch("MENU1").Menu({"DUMMY", "GRAB_ITEM"});
    box.Branch("DUMMY").Junction();
    box.Remember("PUSO_TRAJE");
    ChangePlaces(box, undressed, "mcDusto", dressed, "mcBandyDisfraz");

    box.Branch("MENU2").Menu({"DUMMY_2"});
    box.Branch("DUMMY_2").Junction();
    // The flag changes together with the figure, since Entry judges by the flag alone whether he
    // comes in disguised.
    box.Forget("PUSO_TRAJE");
    ChangePlaces(box, dressed, "mcBandyDisfraz", undressed, "mcDusto");
}

}  // namespace

// The machine that makes the ink come alive. What stands in front of it must be deceived, what lies
// behind its door must not find anybody here.
void SF_CuartoMaquinaTasks(Room& room) {
    room.Scene->UseSortRules = true;
    NewGame(room);
    Entry(room);
    HatchOpens(room);
    Escape(room);
    Explosion(room);
    Farewell(room);

    NoClick(room.Character(DUSTO, "mcDusto"));
    TakeBack(room.Item(WOLF, "mcLobo"), kWolf);
    TakeBack(room.Item(LADY, "mcAlice"), kLady);
    NoClick(room.Character(MONSTER, "mcBandyMonstruo"));
    NoClick(room.Character(DISGUISED, "mcBandyDisfraz"));

    room.Item(ATTACK, "mcAtaqueMaquina").IgnoresPointer();
    Thing machine = room.Item(MACHINE, "mcMaquina").IgnoresPointer();
    machine.Costume("mcGraph.mcDinamita", "DEJO_DINAMITA");
    FitGear(machine);
    FitNut(machine);
    Tighten(machine);
    LayDynamite(machine);
    Thing wolfsButton = room.Item("BOTON_MAQUINA01", "mcBotonMaquina01").IgnoresPointer();
    // Each button accepts both companions. The wrong one is only set down; the right one also
    // counts towards the hatch.
    SetDown(wolfsButton, kWolfsButton, kLady);
    SetOnOwnButton(wolfsButton, kWolf, kLady);
    Thing ladysButton = room.Item("BOTON_MAQUINA02", "mcBotonMaquina02").IgnoresPointer();
    SetOnOwnButton(ladysButton, kLady, kWolf);
    SetDown(ladysButton, kLadysButton, kWolf);
    PickUp(room.Item("VASO", "mcVaso"), BACK, "AgachaEspalda");

    Thing costume = NoClick(room.Item("DISFRAZ", "mcDisfraz"));
    costume.Costume("mcGraph.mcGuantes", "COLOCO_GUANTES");
    costume.Costume("mcGraph.mcPolo", "COLOCO_POLO");
    costume.Costume("mcGraph.mcPantalon", "COLOCO_PANTALON");
    AddPiece(costume, kShirt, kGloves, kTrousers);
    AddPiece(costume, kGloves, kShirt, kTrousers);
    AddPiece(costume, kTrousers, kShirt, kGloves);
    Wear(costume);

    room.Item(PICTURES, "mcImagenesMaquina").IgnoresPointer();
    room.Item("AUX_CAJA_MAQUINA", "mcAuxCajaMaquina").IgnoresPointer();
    PlugIn(room.Item(PLUG, "mcEnchufeAux"));
    NoClick(room.Item("ENGRANAJE", "mcEngranaje"));
    NoClick(room.Item("PANTALONES", "mcPantalones"));
    NoClick(room.Item("GUANTES", "mcGuantes"));

    LinkButton(room, "BOTON_DUSTO_MAQUINA", "mcBotonDustoMaquina", "DUSTO");
    WayOut(room.Item(WAY_OUT, "mcFlechaIzquierda"));

    // Out of sight until their flows show them: the monster in Escape, the pictures in Farewell
    // and the box in HatchOpens.
    room.Hide({"mcBandyMonstruo", "mcImagenesMaquina", "mcAuxCajaMaquina"});
    room.SortRule(
        {ATTACK, "BOTON_MAQUINA01", WAY_OUT, PLUG, MACHINE, "BOTON_MAQUINA02", "VASO", PICTURES});
}

/*
 * Builds the contest with a boar. The player sets up a board to hide behind, a rack with a doll
 * and a mechanical hand, and has to come out and use the scissors while the countdown runs, which
 * wins through CutCape. Grabbing the bomb leads to CatchHim, and running out of time to TimeIsUp;
 * either way the loss ends in the flow of Lost, which makes the room ready for another try.
 * ESCONDIO_MADERA_JABALI and SALIO_MADERA_JABALI record on which side of the board he is, and
 * several flows choose their path by them.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char BOAR[] = "JABALI_CUARTO_JABALI";
constexpr char BOARD[] = "MADERA_PARED_JABALI";
constexpr char RACK[] = "PERCHERO_JABALI";
constexpr char DOLL[] = "MONIGOTE_JABALI";
constexpr char HAND[] = "MANO_MECANICA_JABALI";
constexpr char CAPE[] = "CAPA_JABALI";
constexpr char BOMB[] = "BOMBA_SLENDER";
// The arrow beside the board, for who sits behind it.
constexpr char WAY_OUT[] = "DIRECCIONAL_MADERA";

constexpr char LOST[] = "DELAY_CUARTO_JABALI_PIERDE";
constexpr char KICKS_BOARD[] = "DELAY_CUARTO_JABALI_PATEA_MADERA";
constexpr char CATCHES_HIM[] = "DELAY_CUARTO_JABALI_NO_ESCONDIO";

// Until he is beaten, the boar waits under the roof for every visitor.
void Entry(Room& room) {
    Flow intro = room.Named("DELAY_CUARTO_JABALI_INTRO");
    // Both branches lead to the same spot in the room; only the one without DERROTO_JABALI, which
    // CutCape sets, prepares the boar.
    intro.Decide("DECIDE_DERROTO_JABALI")
        .When("HAVE@DERROTO_JABALI", "A_CUARTO_JABALI_2")
        .Else("DUMMY");
    intro.Branch("A_CUARTO_JABALI_2").GoTo("CUARTO_JABALI", RIGHT, "mcFlechaIzquierda.mcTarget");

    intro.Branch("DUMMY").Junction();
    intro.GoTo("CUARTO_JABALI", RIGHT, "mcFlechaIzquierda.mcTarget");
    // He is put in position while out of sight, so that CatchHim can simply show him and let him
    // come down. Lost repeats these three steps, and the two places have to agree.
    intro.Place(BOAR, "mcGuiaInicioJabali");
    intro.Turn(LEFT, BOAR);
    intro.Hide(BOAR);
    intro.Show(CURRENT);
}

// While the countdown runs, the scissors stay the only thing that he can use.
void ComeOut(Room& room) {
    Flow out = room.Named("DELAY_CUARTO_JABALI_SALE");
    out.Junction();
    out.Then();
    // The flags change before the animation. If the time runs out while he is still climbing out,
    // TimeIsUp already finds SALIO_MADERA_JABALI and has him seized, instead of sending the boar
    // to kick an empty board.
    out.Forget("ESCONDIO_MADERA_JABALI");
    out.Remember("SALIO_MADERA_JABALI");
    out.Play(BOARD, "Sale").Waits();
    out.Then();
    out.Stop(BOARD, "Normal");
    out.Place(CURRENT, "mcGuiaSaleMadera");
    out.Show(CURRENT);
    out.Hide(WAY_OUT);
    out.Decide("DECIDE_TIMER_RUNNING").When("TIMER_RUNNING", "NADA").Else("MOUSE_ENABLED");
    out.Branch("MOUSE_ENABLED").ReleaseInput();
}

void KickBoard(Room& room) {
    Flow kick = room.Named(KICKS_BOARD);
    kick.WalkTo("mcGuiaPateaMadera", RIGHT).By("mcJabali");
    kick.Then();
    kick.Hide(WAY_OUT);
    Scare(kick);
    kick.Play(BOARD, "Patea").Waits();
    kick.Stop(BOAR, "Patea").Holds(10);
    kick.Then().Stop(BOAR, "Atrapa");
    // Two strands leave the kick: the boar goes on to Atrapa, while the board falls flat once its
    // own animation is over. The loss hangs on the second, so it waits for the board.
    kick.After("MADERA_PARED_JABALI_GPLAY_PATEA").Stop(BOARD, "EnPiso").Holds(10);
    kick.Then().As("DELAY_PIERDE").Start(LOST);
}

// He walks up to him and has him in his hands.
void Seize(Flow& flow, int pause) {
    // The pause is the hold between the boar's arrival and the grab: 0 from CatchHim, 20 from
    // TimeIsUp.
    flow.WalkUpTo("mcJabali", "mcTamblo", "mcGuiaAtrapadoJabali").Holds(pause)->FaceToFace = true;
    flow.Then();
    flow.Hide(CURRENT);
    flow.Stop(BOAR, "Atrapa");
    flow.Then().As("DELAY_PIERDE").Start(LOST);
}

void CatchHim(Room& room) {
    Flow caught = room.Named(CATCHES_HIM);
    caught.Junction();
    caught.Then();
    caught.Show(BOAR);
    caught.Play(BOAR, "Baja").Waits();
    caught.Turn(RIGHT);
    Scare(caught);
    // Turn and fright start along with the boar's descent, but the chase has to wait for its end.
    // The id is made from the item and the label "Baja", so another label would need another id
    // here.
    caught.After("JABALI_CUARTO_JABALI_GPLAY_BAJA");
    Seize(caught, 0);
}

// The boar has noticed that he holds a doll.
void TimeIsUp(Room& room) {
    Flow late = room.Named("DELAY_ATRAPA_JABALI");
    late.Junction();
    late.Then();
    late.Remember("DESACTIVA_TIMER_JABALI");
    late.BlockInput();
    // Tells Lost that the doll was torn from the rack and has to go back.
    late.Remember("PIERDE_JABALI_2");
    late.Play(BOAR, "TiraPisoMonigote").Waits();
    late.Stop(RACK, "Normal");
    // The fallen doll is an item of its own, so it is shown only when the animation in which the
    // boar throws it has ended.
    late.After("JABALI_CUARTO_JABALI_GPLAY_TIRA_PISO_MONIGOTE");
    late.Show(DOLL);
    late.Stop(DOLL, "Cae2");
    late.Turn(LEFT, BOAR).Holds(10);
    late.Then()
        .Decide("DECIDE_SALIO_MADERA_JABALI")
        .When("HAVE@SALIO_MADERA_JABALI", "DUMMY_2")
        .Else("DELAY_PATEA_MADERA");
    late.Branch("DELAY_PATEA_MADERA").Start(KICKS_BOARD);

    // He may be on his way out just then.
    late.Branch("DUMMY_2").Junction();
    late.Stop(BOARD, "Normal");
    late.Show(CURRENT);
    Scare(late);
    Seize(late, 20);
}

void Lost(Room& room) {
    Flow lose = LoseFlow(room, "JABALI", 4, "jabali", 40);
    CalmDown(lose);
    lose.ReleaseInput();
    lose.Show(CURRENT);
    lose.Turn(RIGHT);
    lose.Place(CURRENT, "mcGuiaInicioTamblo");
    lose.Place(BOAR, "mcGuiaInicioJabali");
    lose.Turn(LEFT, BOAR);
    lose.Hide(BOAR);
    // The bomb goes from the inventory back to its place in the room.
    lose.Lose(BOMB);
    lose.Show(BOMB);
    lose.Stop(BOARD, "Normal");
    lose.Hide(WAY_OUT);
    // After a loss through TakeBomb the boar has not thrown the doll, so rack and doll stay as
    // they are.
    lose.Decide("DECIDE_PIERDE_JABALI_2").When("HAVE@PIERDE_JABALI_2", "DUMMY").Else();

    // The doll hangs on the rack again.
    lose.Branch("DUMMY").Junction();
    lose.Hide(DOLL);
    lose.Stop(RACK, "ConMonigote");

    // Leaves the DUMMY branch. Without this the resets below would hang on it and be skipped
    // whenever PIERDE_JABALI_2 is not set.
    lose.After("REINICIA_JUEGO");
    lose.Stop(HAND, "Normal");
    // The flags of this one try are cleared, while those that begin with PUSO_ are kept: board,
    // rack, hand and doll need not be set up again.
    lose.Forget("ESCONDIO_MADERA_JABALI");
    lose.Forget("SALIO_MADERA_JABALI");
    lose.Forget("ACTIVO_TIEMPO_JABALI");
    lose.Forget("AGARRO_BOMBA_SLENDER");
    EndLoseFlow(lose, "JABALI", 4);
}

void FadeAway(Flow& flow, const std::string& item) {
    // Hide follows in a step of its own, or the item would be gone before the fade is seen. The
    // flow is then left after the fade, so a caller who wants a second one alongside must go back
    // with After, as CutCape does.
    flow.FadeOut(item, 10);
    flow.Then().Hide(item);
}

// Without his cape he is a piglet. It takes the scissors, in the moment in which he holds the doll.
void CutCape(Thing boar) {
    Flow cut = boar.OnUse("TIJERA_INV");
    // Both flags are needed: the time is running and he has left the board. Otherwise the scissors
    // bring only PANEL_FALTA.
    cut.Decide("DECIDE_ACTIVO_TIEMPO_JABALI")
        .When("HAVE@ACTIVO_TIEMPO_JABALI;HAVE@SALIO_MADERA_JABALI", "ADD_DESACTIVA_TIMER_JABALI")
        .Else("PANEL_FALTA");
    cut.Branch("PANEL_FALTA").Say("PANEL_FALTA");

    // The countdown has to stop before the animations, or TimeIsUp could break into them.
    cut.Branch("ADD_DESACTIVA_TIMER_JABALI").Remember("DESACTIVA_TIMER_JABALI");
    cut.Hide(CURRENT);
    cut.Play(BOAR, "LeCortanCapa").Waits().Holds(20);
    cut.Then().Play(BOAR, "SueltaMonigote").Waits().Holds(20);
    cut.Then().Play(BOAR, "SeConvierte").Waits().Holds(30);
    cut.Then();
    // From here on boar, doll and cape are three separate items, so that the last two can fade
    // while he stays.
    cut.Stop(BOAR, "TransformadoSolo");
    cut.Show(DOLL);
    cut.Stop(DOLL, "Normal");
    cut.Show(CAPE);
    cut.Show(CURRENT);
    cut.Turn(LEFT);
    cut.Place(CURRENT, "mcGuiaSaleMadera").Holds(15);
    cut.Then();
    FadeAway(cut, CAPE);
    // Back to the step that placed the character, so that cape and doll fade side by side. Each
    // takes 10 frames, so the flow can go on from the doll alone.
    cut.After("MUEVE_CURRENT_CHARACTER_GUIA_SALE_MADERA");
    FadeAway(cut, DOLL);

    cut.Then().Junction().Holds(25);
    cut.Then();
    cut.Stop(BOAR, "Corre");
    cut.Glide(BOAR, "mcGuiaSaleJabali", 50);
    cut.Then();
    cut.Hide(BOAR);
    // Entry reads this flag and no longer sets up the boar.
    cut.Remember("DERROTO_JABALI");
    cut.Show("AUX_MANO_OBJETO");
    cut.Say("PANEL_DERROTAMOS");

    // What he has guarded lay behind the board.
    cut.Then().ReleaseInput();
    cut.Then();
    cut.Lose("CONTROL_JABALI_INV");
    FadeAway(cut, RACK);
    // Rack and board fade together as well, both from the step that released the input.
    cut.After("MOUSE_ENABLED");
    FadeAway(cut, BOARD);
    cut.Then();
    for (const char* prize : {"SKATE", "POLO"}) {
        cut.Show(prize);
        cut.FadeIn(prize, 10);
    }
    cut.Then().Add("REQUEST_AD", "REQUEST_AD");
    // The ad is shown only if ADS_RETURNED is held; if not, the flow simply ends. The input has
    // been released by then, so play does not depend on it.
    cut.Then().Decide("DECIDE_ADS_RETURNED").When("HAVE@ADS_RETURNED", "MUESTRA_ANUNCIO").Else();
    cut.Branch("MUESTRA_ANUNCIO").Add("", "SHOW_AD");
}

// Who sits behind the board reaches nothing in the room.
void WhenNotHidden(Flow& flow) {
    // Leaves the flow on the DUMMY branch, so what the caller adds next runs only if he is not
    // hidden. It has to be called before any other step is added, since earlier steps would run
    // from behind the board too.
    flow.Decide("DECIDE_ESCONDIO_MADERA_JABALI")
        .When("HAVE@ESCONDIO_MADERA_JABALI", "NADA")
        .Else("DUMMY");
    flow.Branch("DUMMY").Junction();
}

void Hide(Thing board) {
    Flow hide = board.OnClick();
    WhenNotHidden(hide);
    hide.WalkTo("mcGuiaEntraMadera", LEFT);
    hide.Then();
    hide.Hide(CURRENT);
    // Behind the board the arrow is the one item left enabled. ComeOut lifts the block, unless the
    // countdown is running.
    hide.BlockInput(false)->Locks.EnabledMenuItems = WAY_OUT;
    hide.Play(BOARD, "Entra").Waits();
    hide.Then();
    hide.Remember("ESCONDIO_MADERA_JABALI");
    hide.Forget("SALIO_MADERA_JABALI");
    hide.Show(WAY_OUT);
}

void LeanBoard(Thing place) {
    Flow lean = place.OnUse("MADERA_INV");
    ReachAt(lean, "mcGuiaPateaMadera", RIGHT, "AgachaPerfil");
    lean.Turn(RIGHT);
    lean.Show(BOARD);
    lean.Remember("PUSO_MADERA_JABALI");
    lean.Lose("MADERA_INV");
    lean.Hide(place->ID);
}

// Rack and hand share a place, which is full when both stand there.
struct Placing {
    const char* Carried;
    const char* Placed;
    const char* Guide;
    const char* Side;
    const char* Pose;
    const char* Action;
    // The flag that the other of the two things sets when it is placed. Each entry has as its
    // OtherAction what is the Action of the other.
    const char* OtherAction;
};

// Puts one of the two things into the shared place, in whichever order they come. With the rack
// first, PUSO_MANO_JABALI is not held and the spot stays usable; the hand then finds
// PUSO_PERCHERO_JABALI, and the spot is hidden because both stand there.
void SetUp(Thing place, const Placing& thing) {
    Flow set = place.OnUse(thing.Carried);
    WhenNotHidden(set);
    set.WalkTo(thing.Guide, thing.Side);
    set.Then().Stop(CURRENT, thing.Pose).Holds(10);
    set.Then();
    set.Turn(thing.Side);
    set.Show(thing.Placed);
    set.Lose(thing.Carried);
    set.Remember(thing.Action);
    set.Decide("DECIDE_PUSO_OTRO")
        .When(std::string("HAVE@") + thing.OtherAction, "OCULTA_AUX_PERCHERO_MANO")
        .Else();
    set.Branch("OCULTA_AUX_PERCHERO_MANO").Hide(place->ID);
}

void HangDoll(Thing rack) {
    Flow hang = rack.OnUse("MONIGOTE_INV");
    WhenNotHidden(hang);
    ReachAt(hang, "mcGuiaPone2", LEFT, "EstiraManoPerfil");
    hang.Turn(LEFT);
    hang.Lose("MONIGOTE_INV");
    // On the rack the doll is only a pose of the rack. The item DOLL comes into view when the boar
    // throws or drops it.
    hang.Stop(RACK, "ConMonigote");
    hang.Remember("PUSO_MONIGOTE_JABALI");
}

// The mechanical hand has kept it.
void TakeBombFromHand(Thing hand) {
    Flow take = hand.OnClick();
    ReachAt(take, "mcGuiaPone2", LEFT, "EstiraManoPerfil");
    take.Turn(LEFT);
    // This spot is hidden at first and shown by CutCape, so the bomb can be had this way only
    // after the boar is beaten, and no loss follows.
    take.Remember("AGARRO_OBJETO_MANO_JABALI");
    take.Gain(BOMB);
    take.As("CAMBIA_INFO_BOMBA_SLENDER").Rename(BOMB);
    take.Stop(HAND, "Normal");
    take.Hide(hand->ID);
}

// It belongs to the boar, and he sees everything.
void TakeBomb(Thing bomb) {
    Flow take = bomb.OnClick();
    WhenNotHidden(take);
    take.Remember("PIERDE_JABALI_1");
    ReachAt(take, "mcGuiaAgarraObjeto", LEFT, "AgachaPerfil");
    take.Turn(LEFT);
    take.Hide(BOMB);
    take.Gain(BOMB);
    take.Remember("AGARRO_BOMBA_SLENDER");
    // Nothing is tested before this start: whoever picks the bomb up in the room gets caught, and
    // Lost then takes it from him again.
    take.As("DELAY_NO_ESCONDIO").Start(CATCHES_HIM);
}

void LightBomb(Thing bomb) {
    Flow light = bomb.OnUse("FOSFORO").After(START_INV);
    // The match has to be burning already. Item and flag are both given up below, so
    // PRENDIO_FOSFORO does not outlast the match.
    light.Decide("DECIDE_PRENDIO_FOSFORO")
        .When("HAVE@PRENDIO_FOSFORO", "DUMMY_PRENDE_BOMBA")
        .Else("COMENTA_CERILLO");
    light.Branch("COMENTA_CERILLO").Say("COMENTA_CERILLO");
    light.Branch("DUMMY_PRENDE_BOMBA").Junction();
    light.Lose("FOSFORO");
    light.Forget("PRENDIO_FOSFORO");
    light.As("BOMBA_SLENDER_PRENDIDA").Look(BOMB, "Prendida");
    light.As("CAMBIA_INFO_BOMBA_SLENDER").Rename(BOMB);
    light.Remember("PRENDIO_BOMBA");
}

}  // namespace

// A boar in a cape guards a bomb. Hidden behind a board, one can show him a doll in one's place.
void SF_CuartoJabaliTasks(Room& room) {
    room.Scene->UseSortRules = true;
    TryOut(room, {"MADERA_INV", "PERCHERO_INV", "MONIGOTE_INV", "CONTROL_JABALI_INV",
                  "MANO_MECANICA_INV", "TIJERA_INV", "MAPA"});

    Entry(room);
    ComeOut(room);
    KickBoard(room);
    CatchHim(room);
    TimeIsUp(room);
    // JABALI is the ending of DESACTIVA_TIMER_JABALI, with which CutCape stops the five seconds.
    // The last name is that of the flow in TimeIsUp.
    Countdown(room, "JABALI", 5, "DELAY_ATRAPA_JABALI");
    Lost(room);

    NoClick(room.Character("TAMBLO_CUARTO_JABALI", "mcTamblo"));
    CutCape(NoClick(room.Character(BOAR, "mcJabali")));
    room.Item(HAND, "mcManoMecanicaJabali").IgnoresPointer();
    room.Item(CAPE, "mcCapaJabali").IgnoresPointer();
    Hide(room.Item(BOARD, "mcMaderaParedJabali"));
    HangDoll(room.Item(RACK, "mcPercheroJabali").IgnoresPointer());
    NoClick(room.Item("MADERA_INV", "mcMaderaInv"));
    NoClick(room.Item(DOLL, "mcMonigoteJabali"));
    LeanBoard(room.Item("AUX_MADERA", "mcAuxMadera").IgnoresPointer());
    Thing place = room.Item("AUX_PERCHERO_MANO", "mcAuxPercheroMano").IgnoresPointer();
    SetUp(place, {"PERCHERO_INV", RACK, "mcGuiaPone", LEFT, "EstiraManoPerfil",
                  "PUSO_PERCHERO_JABALI", "PUSO_MANO_JABALI"});
    SetUp(place, {"MANO_MECANICA_INV", HAND, "mcGuiaPone3", RIGHT, "AgachaPerfil",
                  "PUSO_MANO_JABALI", "PUSO_PERCHERO_JABALI"});
    room.Item(WAY_OUT, "mcDireccionalMadera")
        .OnClick()
        .As("DELAY_SALE")
        .Start("DELAY_CUARTO_JABALI_SALE");
    TakeBombFromHand(room.Item("AUX_MANO_OBJETO", "mcAuxManoObjeto"));
    Thing bomb = room.Item(BOMB, "mcBombaSlender");
    TakeBomb(bomb);
    LightBomb(bomb);
    PickUp(room.Item("SKATE", "mcSkate"), RIGHT, "AgachaPerfil");
    PickUp(room.Item("POLO", "mcPolo"), RIGHT, "AgachaPerfil");

    LinkButton(room, "BOTON_TAMBLO_JABALI", "mcBotonTambloJabali", "TAMBLO");
    ExitArrow(room, "IZQUIERDA", "CUARTO_PREVIO_JABALI", LEFT, "mcFlechaDerecha.mcTarget");

    // Out of sight until a flow brings them out: LeanBoard the board, SetUp rack and hand, Hide
    // the arrow, and CutCape the cape, the spot at the hand and the two prizes.
    room.Hide({"mcMaderaParedJabali", "mcPercheroJabali", "mcManoMecanicaJabali", "mcJabali",
               "mcMonigoteJabali", "mcCapaJabali", "mcDireccionalMadera", "mcAuxManoObjeto",
               "mcSkate", "mcPolo"});
    room.SortRule({CAPE, DOLL, RACK, BOMB, HAND, "FLECHA_IZQUIERDA_CUARTO_JABALI", BOARD, WAY_OUT});
}

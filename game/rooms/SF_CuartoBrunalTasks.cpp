/*
 * Builds the flows of a room where a singer in a tomb is won over by a dance. They hand state on
 * through remembered flags: PUSO_DISCO lets the eel work, the eel sets MUSICA_TANGO, and that flag
 * decides whether the touched singer asks for the dress or pulls her in. PUSO_TABLA_BRUNAL then
 * decides how the dance ends. The three ways to lose set their own PIERDE_BRUNAL flag and start
 * the same losing flow, which puts the room back for another try. DERROTO_BRUNAL marks the win and
 * changes what the basket does.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char SINGER[] = "BRUNAL";
constexpr char BASKET[] = "OBJETO_YSELDE";
constexpr char PHONOGRAPH[] = "FONOGRAFO";
constexpr char BOARD[] = "TABLA_BRUNAL";

// AskForDress registers a flow under this name, TouchBasket starts it and Dance ends it, so the
// three have to share one string.
constexpr char ASKS_FOR_DRESS[] = "DELAY_CUARTO_BRUNAL_FREE_PIDE_VESTIDO";

// Adds the failing branch to the flow that Dance opened. Its name has to stay the same as the Else
// target there, which is reached when the board was not put down.
void StopsDancing(Flow& dance) {
    dance.Branch("BRUNAL_GPLAY_BAILA_MAL").Play(SINGER, "BailaMal").Waits().Holds(10);
    dance.Then().Say("PANEL_BAILA_MAL", SINGER).Offset(-200, -20).Wider(200);
    dance.Then().Play(SINGER, "MeteTumbaBaile").Waits().Holds(10);
    dance.Then().Play(SINGER, "CierraLapida").Waits().Holds(10);
    dance.Then();
    // The number tells the losses apart: 1 is waking him without music, 2 is being late with the
    // dress, 3 is dancing without the board.
    dance.Remember("PIERDE_BRUNAL_3");
    dance.As("DELAY_PIERDE").Start("DELAY_CUARTO_BRUNAL_PIERDE");
}

// One last tango is all that his soul was waiting for.
void DancesWell(Flow& dance) {
    dance.Branch("BRUNAL_GPLAY_BAILA_BIEN").Play(SINGER, "BailaBien").Waits().Holds(10);
    dance.Lose("VESTIDO_GALA");
    dance.Say("PANEL_BAILA_BIEN", SINGER).Offset(-220, -20).Wider(120).Stays();
    dance.Then().Play(SINGER, "Cae").Waits().Holds(20);
    dance.Then().Play(SINGER, "Aparece").Waits();
    dance.Then().Say("PANEL_GRACIAS", SINGER).Offset(-200, -80).Wider(60);
    dance.Then().Say("PANEL_PREGUNTA");
    dance.Then().Say("PANEL_EXPLICA", SINGER).Offset(-200, -80).Wider(100);
    dance.Then().Say("PANEL_ENTIENDE");
    dance.Then().Say("PANEL_PARTIR", SINGER).Offset(-200, -80).Wider(120);
    dance.Then().Play(SINGER, "Flota").Waits();
    dance.Then().Say("PANEL_DESCANSA").Holds(30);

    dance.Then();
    // Dance hid her before the dance began. Here he goes back to his resting pose and she
    // reappears at the guide, and only then does the player get the input back.
    dance.Stop(SINGER, "Normal");
    dance.Show(CURRENT);
    dance.Place(CURRENT, "mcGuiaTerminaBaile");
    dance.Turn(LEFT);
    dance.Then();
    dance.Add("START_FONDO_CELDA", "SCENE", "CHANGE_MUSIC")->Sound = "fondo_celda";
    // The fade and the Hide stand in separate steps, so that the phonograph is not gone before it
    // has faded.
    dance.FadeOut(PHONOGRAPH, 10);
    dance.Then();
    dance.Hide(PHONOGRAPH);
    dance.ReleaseInput();
    // TakeBoardBack makes the board ignore the pointer, so its click flow has to be opened up
    // here.
    dance.Add("ACTIVA_TABLA_BRUNAL", "ENABLE_EVENTS").Of(BOARD);
    // From now on a click on the basket takes the DUMMY_2 branch in TouchBasket and yields the two
    // items instead of waking him.
    dance.Remember("DERROTO_BRUNAL");
    dance.Then().Add("REQUEST_AD", "REQUEST_AD");
    dance.Then().Decide("DECIDE_ANUNCIO").When("HAVE@ADS_RETURNED", "MUESTRA_ANUNCIO").Else();
    dance.Branch("MUESTRA_ANUNCIO").Add("", "SHOW_AD");
}

// She puts the gala dress on in time.
void Dance(Room& room) {
    Flow dance = room.Named("DELAY_CUARTO_BRUNAL_CLICK_VESTIDO");
    dance.Add("LUNCHER", "LUNCHER");
    dance.Then();
    dance.EndFree(ASKS_FOR_DRESS);
    dance.Remember("DESACTIVA_TIMER_VESTIDO");
    dance.Stop(CURRENT, "Vestido");
    dance.ReleaseFace().Holds(10);
    dance.Then().Say("PANEL_BAILEMOS", SINGER);
    dance.Then().Play(SINGER, "Sube").Waits();
    dance.Then();
    dance.Play(SINGER, "EmpiezaBaile").Waits().Holds(20);
    // She stays hidden through the dance, which plays on the singer's clip. DancesWell shows her
    // again itself, while StopsDancing leaves that to Lost.
    dance.Hide(CURRENT);
    // Tasks without a name of their own are addressed by character and clip: Play(SINGER,
    // "EmpiezaBaile") becomes BRUNAL_GPLAY_EMPIEZA_BAILE. Whoever renames the clip must change
    // this string too.
    dance.After("BRUNAL_GPLAY_EMPIEZA_BAILE")
        .Decide("DECIDE_PUSO_TABLA_BRUNAL")
        .When("HAVE@PUSO_TABLA_BRUNAL", "BRUNAL_GPLAY_BAILA_BIEN")
        .Else("BRUNAL_GPLAY_BAILA_MAL");
    StopsDancing(dance);
    DancesWell(dance);
}

// He pulls her into his tomb and shuts the lid.
void PullIn(Flow& flow, int pause) {
    // Appends to the caller's flow and closes with an empty step, so that whatever the caller adds
    // next comes after the lid has shut. She is left hidden, and both callers go on to the losing
    // flow, where Lost shows her again.
    flow.Then().Stop(SINGER, "EstiraBrazos");
    flow.Then();
    flow.Hide(CURRENT);
    flow.Play(SINGER, "MeteNormal").Waits().Holds(10);
    flow.Then().Play(SINGER, "CierraLapida").Waits().Holds(pause);
    flow.Then();
}

// Countdown gets this flow's name in the room setup, as the one to run when the dress takes too
// long.
void TooSlow(Room& room) {
    Flow late = room.Named("DELAY_ATRAPA_VESTIDO");
    late.Junction();
    late.Then().Say("PANEL_SIN_VESTIDO", SINGER);
    PullIn(late, 0);
    late.Remember("PIERDE_BRUNAL_2");
    late.As("DELAY_PIERDE").Start("DELAY_CUARTO_BRUNAL_PIERDE");
}

// Puts back what a failed try changed: his pose, her place, the basket, her face and the input.
// PIDIO_VESTIDO is forgotten because he has to ask anew. The flags for record, music and board are
// not in this list, so that work need not be repeated.
void Lost(Room& room) {
    Flow lose = LoseFlow(room, "BRUNAL", 3, "Brunal", 0);
    lose.Stop(SINGER, "Normal");
    lose.Turn(RIGHT);
    lose.Place(CURRENT, "mcGuiaStart");
    lose.Show(BASKET);
    lose.Lose("TERMITA_RYUK_INV");
    lose.Lose("MANZANA_RYUK_INV");
    lose.Show(CURRENT);
    lose.ReleaseFace();
    lose.ReleaseInput();
    lose.Forget("PIDIO_VESTIDO");
    EndLoseFlow(lose, "BRUNAL", 3);
}

// The record first, then the eel as its power.
void PlayTango(Thing phonograph) {
    Flow eel = phonograph.OnUse("ANGUILA_INV");
    // Without the record she only makes a remark, and the eel stays in the inventory because Lose
    // stands in the other branch.
    eel.Decide("DECIDE_PUSO_DISCO")
        .When("HAVE@PUSO_DISCO", "CAMINAR_ANGUILA")
        .Else("COMENTA_DISCO");
    eel.Branch("COMENTA_DISCO").Say("COMENTA_DISCO");
    eel.Branch("CAMINAR_ANGUILA");
    ReachAt(eel, "mcGuiaAnguila", RIGHT, "AgachaPerfil");
    eel.Lose("ANGUILA_INV");
    eel.Stop(PHONOGRAPH, "Anguila");
    eel.Turn(RIGHT);
    // TouchBasket looks for this flag once he has come out of the tomb.
    eel.Remember("MUSICA_TANGO");
    eel.Add("START_MUSICA_TANGO", "SCENE", "CHANGE_MUSIC")->Sound = "musica_tango_low";

    Flow record = phonograph.OnUse("DISCO");
    record.WalkToItem(PHONOGRAPH, LEFT);
    record.Then().Stop(CURRENT, "EstiraManoPerfil").Holds(10);
    record.Then();
    record.Stop(PHONOGRAPH, "Disco");
    record.Lose("DISCO");
    record.Remember("PUSO_DISCO");
    record.Turn(LEFT);
}

// Who knows what he wants may change while he still asks. The five seconds begin after that.
void AskForDress(Room& room) {
    Flow ask = room.Named(ASKS_FOR_DRESS);
    ask.Say("PANEL_VESTIDO", SINGER).Stays();
    ask.Then().Remember("ACTIVA_TIMER_VESTIDO");
}

// Whoever touches the basket on his tomb wakes him, until he rests in peace.
void TouchBasket(Thing basket) {
    Flow touch = basket.OnClick();
    touch.WalkTo("mcGuiaRecogeObjeto", RIGHT);
    touch.Then().Stop(CURRENT, "AgachaPerfil").Holds(10);
    touch.Then()
        .Decide("DECIDE_DERROTO_BRUNAL")
        .When("HAVE@DERROTO_BRUNAL", "DUMMY_2")
        .Else("DUMMY");

    touch.Branch("DUMMY_2").Junction();
    touch.Hide(BASKET);
    touch.Gain("MANZANA_RYUK_INV");
    touch.Gain("TERMITA_RYUK_INV");
    touch.Turn(RIGHT);

    touch.Branch("DUMMY").Junction();
    // The face locked here is released in Dance if she puts on the dress, and in Lost if she
    // fails.
    touch.LockFace("Asustado").Holds(10);
    touch.Sound("cartoon_sorprende");
    touch.Play(SINGER, "Sale").Waits();
    touch.After("EXPRESION_ASUSTADO").Turn(RIGHT);
    // The choice hangs on his clip and not on her turning round, which follows the frightened face
    // separately. So he is fully out before he speaks.
    touch.After("BRUNAL_GPLAY_SALE")
        .Decide("DECIDE_MUSICA_TANGO")
        .When("HAVE@MUSICA_TANGO", "DUMMY_PIDE_VESTIDO")
        .Else("DUMMY_METE");

    touch.Branch("DUMMY_PIDE_VESTIDO").Junction();
    touch.Say("PANEL_TANGO", SINGER);
    touch.Then();
    touch.Remember("PIDIO_VESTIDO");
    // The block lasts beyond this flow. DancesWell lifts it after a good dance, Lost after a
    // failure.
    touch.BlockInput(false);
    touch.StartFree(ASKS_FOR_DRESS);

    touch.Branch("DUMMY_METE").Junction();
    touch.Say("PANEL_TUMBA", SINGER);
    PullIn(touch, 30);
    touch.Remember("PIERDE_BRUNAL_1");
    touch.As("DELAY_PIERDE").Start("DELAY_CUARTO_BRUNAL_PIERDE");
}

// A dance floor over the broken boards. Only after the dance she may take it again.
void TakeBoardBack(Thing board) {
    board->AlwaysBackward = true;
    board->AlwaysWalkable = true;
    board.IgnoresPointer();
    Flow take = board.OnClick();
    take.WalkToTarget(LEFT);
    take.Then().Stop(CURRENT, "AgachaPerfil").Holds(10);
    take.Then();
    take.Hide(BOARD);
    take.Gain("TABLA_BRUNAL_INV");
    take.Turn(LEFT);
}

// One placeholder takes both the board and the phonograph. The real items are hidden at setup, so
// putting one down means losing the inventory piece and showing the item that was there all along.
void PutDown(Thing place) {
    Flow board = place.OnUse("TABLA_BRUNAL_INV");
    board.WalkToItem(BOARD, LEFT);
    board.Then().Stop(CURRENT, "AgachaPerfil").Holds(10);
    board.Then();
    board.Lose("TABLA_BRUNAL_INV");
    board.Show(BOARD);
    board.Remember("PUSO_TABLA_BRUNAL");
    board.Turn(LEFT);

    Flow phonograph = place.OnUse("FONOGRAFO_INV");
    phonograph.WalkToItem(PHONOGRAPH, LEFT);
    phonograph.Then().Stop(CURRENT, "EstiraManoPerfil").Holds(10);
    phonograph.Then();
    phonograph.Lose("FONOGRAFO_INV");
    phonograph.Show(PHONOGRAPH);
    phonograph.Turn(LEFT);
}

void TakeBricks(Thing bricks) {
    Flow take = TakeOver(bricks, LEFT, "EstiraManoPerfil", "FICHA_LEGO");
    // Six bricks come with one pick-up, as many as the pile in the rabbit's room needs. The task
    // is looked up by name and used at once, so the name must be the one TakeOver gives it.
    take.Record->FindTask("GANA_FICHA_LEGO")->InvMultipleCount = 6;
}

}  // namespace

// The tomb of a tango singer, who cannot rest. Better not to touch it without music.
void SF_CuartoBrunalTasks(Room& room) {
    room.Scene->ProximityScale = 65;
    TryOut(room, {"ANGUILA_INV", "TABLA_BRUNAL_INV", "FONOGRAFO_INV", "DISCO", "VESTIDO_GALA",
                  "ZAPATOS_INV"});

    Dance(room);
    TooSlow(room);
    // The flow name has to match the one in TooSlow, and VESTIDO is the ending of the two timer
    // flags that AskForDress and Dance set.
    Countdown(room, "VESTIDO", 5, "DELAY_ATRAPA_VESTIDO");
    AskForDress(room);
    room.Named("DELAY_CUARTO_BRUNAL_INTRO").Junction();
    Lost(room);

    NoClick(room.Character("YSELDE_CUARTO_BRUNAL", "mcYselde"));
    PlayTango(room.Item(PHONOGRAPH, "mcFonografo").IgnoresPointer());
    room.Item(SINGER, "mcBrunal").IgnoresPointer();
    TouchBasket(room.Item(BASKET, "mcObjetoYselde"));
    TakeBoardBack(room.Item(BOARD, "mcTablaBrunal"));
    room.Item("ANGUILA_INV", "mcAnguilaInv").IgnoresPointer();
    room.Item("TABLA_BRUNAL_INV", "mcTablaBrunalInv").IgnoresPointer();
    PutDown(room.Item("AUX", "mcAux").IgnoresPointer());
    TakeBricks(room.Item("FICHAS_SCENE", "mcFichasScene"));
    LinkButton(room, "BOTON_YSELDE_BRUNAL", "mcBotonYseldeBrunal", "YSELDE");
    TakeMatch(room.Item("FOSFORO", "mcFosforo"), LEFT, "AgachaEspalda");
    IntroArrow(room, "DERECHA", "CONEJO");

    // PutDown shows these two when she places them.
    room.Hide({"mcFonografo", "mcTablaBrunal"});
    room.SortRule({"FLECHA_DERECHA_CUARTO_BRUNAL", BASKET, SINGER, PHONOGRAPH});
}

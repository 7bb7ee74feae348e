/*
 * Sets up a room with a locked door, a keypad and several things to take, some of which can be
 * combined. Each helper attaches the flows of one item: a click, the use of another item on it, or
 * a click in the inventory box. They work together through remembered flags, which a later Decide
 * reads to choose a named Branch. The right arrow is hidden at setup and comes back when the
 * keypad accepts the code.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

// The store room in Kettaro's wing shows the digits. They count only once he has been there.
void Keypad(Thing keypad) {
    Flow code = keypad.OnClick();
    code.WalkToTarget(BACK);
    code.Then().As("ESTIRA_ESPALDA").Stop(CURRENT, "EstiraManoEspalda").Holds(10);
    code.Then().Screen("mcIngresoCodigo", "Teclado")->CodeLength = 4;
    // Both conditions must hold. The right four digits without OBTUVO_CLAVE_BENDY still go to
    // START_CODIGO_MAL, with the same sound and message as wrong digits.
    code.Then()
        .Decide("DECIDE_CLAVE_INGRESADA")
        .When(
            "DYNVAR@CLAVE_INGRESADA=Main.Root.mcCuartoClaveBendy.mcSolucionBendy2;"
            "HAVE@OBTUVO_CLAVE_BENDY",
            "DUMMY")
        .Else("START_CODIGO_MAL");

    code.Branch("DUMMY").Junction();
    code.Turn(FRONT);
    code.Sound("codigo_bien");
    code.Play("PUERTA_PERRO", "Abrir").Waits();
    // The door opens once: from here on the keypad takes no more clicks, so the code cannot be
    // entered again.
    code.Add("DISABLE_EVENTS", "DISABLE_EVENTS").Of(keypad->ID);
    code.Show("FLECHA_DERECHA_CUARTO_PREVIO_BENDY");

    code.Branch("START_CODIGO_MAL").Sound("codigo_mal");
    code.Say("MSJ_FALLO").Offset(0, -10);
}

// An empty matchbox still lights every match.
void Matchbox(Thing box) {
    PickUp(box, LEFT, "AgachaPerfil");
    Flow match = box.OnUse("FOSFORO").After(START_INV);
    // Once the flag is set, using the match on the box again leads to NADA, and the steps below
    // are not repeated.
    match.Decide("DECIDE_PRENDIO_FOSFORO").When("HAVE@PRENDIO_FOSFORO", "NADA").Else("DUMMY");
    match.Branch("DUMMY").Junction();
    match.Look("FOSFORO", "Prendido");
    match.Remember("PRENDIO_FOSFORO");
    // The flow belongs to the box, so the match has to be named. Net and Dress rename the item
    // that owns their flow and pass no id.
    match.As("CAMBIA_INFO_FOSFORO").Rename("FOSFORO");
}

void Net(Thing net) {
    PickUp(net, LEFT, "AgachaPerfil");
    Flow gloves = net.OnUse("GUANTES_HARLEY_INV").After(START_INV);
    gloves.Junction();
    gloves.Then();
    gloves.Remember("COMBINO_GUANTES_RED");
    gloves.Lose("GUANTES_HARLEY_INV");
    gloves.Look("RED_METALICA_INV", "ConGuantes");
    gloves.Rename();
}

// The singer in Yselde's wing dances only with somebody who is dressed for it.
void Dress(Thing dress) {
    PickUp(dress, LEFT, "AgachaPerfil");
    Flow shoes = dress.OnUse("ZAPATOS_INV").After(START_INV);
    shoes.Junction();
    shoes.Then();
    shoes.Lose("ZAPATOS_INV");
    shoes.Look("VESTIDO_GALA", "Completo");
    shoes.Rename();
    shoes.Remember("VESTIDO_COMPLETO");

    Flow box = dress.OnBox();
    // Before PIDIO_VESTIDO is set, the dress is simply taken in hand, complete or not. After that,
    // VESTIDO_COMPLETO decides between starting the scene in the other room and a remark that
    // something is lacking.
    box.Decide("DECIDE_MENU")
        .When("HAVE@PIDIO_VESTIDO;HAVE@VESTIDO_COMPLETO", "DELAY_CLICK_VESTIDO")
        .When("HAVE@PIDIO_VESTIDO;DONTHAVE@VESTIDO_COMPLETO", "COMENTA_COMPLETO")
        .Else("DELIVER");
    box.Branch("DELAY_CLICK_VESTIDO")
        .Start("DELAY_CUARTO_BRUNAL_CLICK_VESTIDO", "DELAY_CUARTO_BRUNAL");
    box.Branch("COMENTA_COMPLETO").Say("COMENTA_COMPLETO");
    box.Branch("DELIVER").TakeInHand();
}

}  // namespace

// Dusto's first room: a watchdog of iron is the door, and a bone on a chain its lock.
void SF_CuartoPrevioBendyTasks(Room& room) {
    room.OnNewGame().Junction();
    room.Named("DELAY_CUARTO_PREVIO_BENDY_INTRO").Junction();

    NoClick(room.Character("DUSTO_CUARTO_PREVIO_BENDY", "mcDusto"));
    NoClick(room.Character("BANDY_DISFRAZ_CUARTO_PREVIO_BENDY", "mcBandyDisfraz"));
    Keypad(room.Item("TECLADO_PERRO", "mcTecladoPerro"));
    room.Item("PUERTA_PERRO", "mcPuertaPerro").IgnoresPointer();

    PickUp(room.Item("RATON_INV", "mcRatonInv"), LEFT, "AgachaPerfil");
    Matchbox(room.Item("CAJA_FOSFORO", "mcCajaFosforo"));
    Net(room.Item("RED_METALICA_INV", "mcRedMetalicaInv"));
    Dress(room.Item("VESTIDO_GALA", "mcVestidoGala"));
    PickUp(room.Item("ANTENA_INV", "mcAntenaInv"), BACK, "AgachaEspalda");

    LinkButton(room, "BOTON_DUSTO_PREVIO", "mcBotonDustoPrevio", "DUSTO");
    IntroArrow(room, "DERECHA", "BENDY");

    room.Hide({"mcFlechaDerecha"});
}

#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

// A store room above the parlour: three things to take, and four digits on the wall.
void SF_CuartoClaveBendyTasks(Room& room) {
    room.OnNewGame().Junction();
    room.Named("DELAY_CUARTO_CLAVE_BENDY_INTRO").Junction();

    NoClick(room.Character("KETTARO_CUARTO_CLAVE_BENDY", "mcKettaro"));
    PickUp(room.Item("ESPADA", "mcEspada"), RIGHT, "EstiraManoPerfil");
    PickUp(room.Item("DINAMITA_INV", "mcDinamitaInv"), LEFT, "AgachaPerfil");

    // Pressed in the inventory, it blows up the machine: once the dynamite lies there, and the
    // monster has come out.
    Thing remote = room.Item("CONTROL", "mcControl");
    PickUp(remote, LEFT, "AgachaPerfil");
    Flow box = remote.OnBox();
    box.Decide("DECIDE_MENU")
        .When("HAVE@DERROTO_MONSTRUO", "DELIVER")
        .When("HAVE@DEJO_DINAMITA;HAVE@ENTRO_MONSTRUO", "DUMMY")
        .When("HAVE@DEJO_DINAMITA;DONTHAVE@ENTRO_MONSTRUO", "MSJ_PANEL")
        .Else("DELIVER");
    box.Branch("DELIVER").TakeInHand();
    box.Branch("MSJ_PANEL").Say("MSJ_PANEL").Offset(0, -20);
    box.Branch("DUMMY").Junction();
    CalmDown(box);
    box.EndFree("DELAY_CUARTO_BENDY_FREE_ENTRA_BENDY", "DELAY_CUARTO_BENDY");
    box.Start("DELAY_CUARTO_MAQUINA_EXPLOTA_MAQUINA", "DELAY_CUARTO_MAQUINA");

    LinkButton(room, "BOTON_KETTARO_CLAVE_BENDY", "mcBotonKettaroClaveBendy", "KETTARO");
    ExitArrow(room, "ABAJO", "CUARTO_SLENDER", FRONT, "mcFlechaArriba.mcTarget");
}

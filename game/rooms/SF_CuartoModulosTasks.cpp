/*
 * Stages the opening of a new game as one chain of tasks: seven characters walk in, sit down, fall
 * asleep under gas and are dropped, then the henchman leaves and the next room's intro starts. The
 * function records steps in Flow objects. Calls with no Then between them share a step, Then opens
 * the next one, and After hangs what follows on a task by its name. Many of those names are built
 * from item and pose, so renaming either also means changing the After that waits for it.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char HENCHMAN[] = "CHANCHO_CUARTO_MODULOS";

// Turns "Hollis" into "HOLLIS_CUARTO_MODULOS", the same id that the Character calls at the end of
// this file write out in full.
std::string ItemOf(const std::string& name) { return ToUpper(name) + "_CUARTO_MODULOS"; }

// To the booth, down, glasses on.
void TakeSeat(Flow& intro, const std::string& name) {
    std::string item = ItemOf(name);
    std::string capitals = ToUpper(name);
    // Every call hangs on PANEL_3 and not on the seat before it, so the seven sit down side by
    // side and the order of the calls gives nobody a turn.
    intro.After("PANEL_3")
        .As("CAMINAR_" + capitals + "_SIENTA")
        .WalkTo("mcGuiaSienta" + name, LEFT)
        .By("mc" + name);
    // Turned before the pose begins: standing a character ends whatever its clip plays.
    intro.Then();
    intro.Turn(RIGHT, item);
    intro.Play(item, "Sienta").Waits();
    intro.Then();
    // The glasses clip goes as Sienta2 begins; the Lentes face is locked on when that pose has
    // played out.
    intro.As("OCULTA_LENTES_" + capitals).HideClip("mcLentes" + name);
    intro.Play(item, "Sienta2").Waits();
    intro.Then();
    intro.As("EXPRESION_LENTES_" + capitals).LockFace("Lentes", item);
    intro.Stop(item, "Sienta3");
}

}  // namespace

// The henchman seats the seven in his booths, and they are gone.
void SF_CuartoModulosTasks(Room& room) {
    const std::vector<std::string> seven = {"Hollis", "Tamblo",  "Dusto", "Kettaro",
                                            "Yselde", "Quorrin", "Quenna"};
    Flow newGame = room.OnNewGame();
    newGame.Junction();
    newGame.Then().As("DELAY_INTRO").Start("DELAY_CUARTO_MODULOS_INTRO");

    Flow intro = room.Named("DELAY_CUARTO_MODULOS_INTRO");
    intro.Junction();
    intro.Then();
    intro.GoTo("CUARTO_MODULOS", BACK);
    intro.Stop(HENCHMAN, "Parado");
    for (const std::string& name : seven)
        intro.As("EXPRESION_ALEGRE_" + ToUpper(name)).LockFace("Alegre", ItemOf(name));
    for (const std::string& name : seven)
        intro.As("CAMINAR_" + ToUpper(name) + "_ENTRA")
            .WalkTo("mcGuiaEntra" + name, LEFT)
            .By("mc" + name);
    // The talk waits for Yselde's walk alone, though all seven set out in the same step.
    intro.After("CAMINAR_YSELDE_ENTRA").Say("PANEL_1", HENCHMAN).Wider(200).Offset(0, -30);
    intro.Then().Say("PANEL_2", HENCHMAN).Wider(200).Offset(0, -30);
    intro.Then().Say("PANEL_3", HENCHMAN).Wider(100).Offset(80, -30);

    for (const char* name : {"Quenna", "Tamblo", "Hollis", "Quorrin", "Yselde", "Dusto", "Kettaro"})
        TakeSeat(intro, name);
    // This is the last task of TakeSeat for Dusto: his item, then GSTOP, then Sienta3 in capitals.
    // The other six are not waited for, so a longer walk or pose for one of them can run into
    // PANEL_5.
    intro.After("DUSTO_CUARTO_MODULOS_GSTOP_SIENTA3").Junction("DUMMY_2").Holds(20);
    intro.Then().Say("PANEL_5");
    intro.Then().Say("PANEL_6");

    intro.Then();
    intro.Play("MODULO_CHANCHO", "Aprieta");
    intro.Play(HENCHMAN, "AprietaBoton").Waits();
    intro.Then();
    intro.Show("GAS");
    intro.Forward("GAS");
    // The depth sort minds only the controlled character; the gas covers the others too.
    intro.Add("GAS_BRING_FORWARD", "ITEM", "BRING_FORWARD").Of("GAS");
    intro.Play("GAS", "Sale").Waits();
    intro.Then().Stop("GAS", "Sale2").Holds(25);
    intro.Then();
    intro.FadeOut("GAS", 12);
    intro.As("GAS_ALWAYS_FORWARD_2").Forward("GAS", false);
    for (const std::string& name : seven) intro.Stop(ItemOf(name), "Dormido");
    intro.After("QUENNA_CUARTO_MODULOS_GSTOP_DORMIDO").Junction("DUMMY_3").Holds(30);

    intro.Then();
    intro.Play("MODULO_CHANCHO", "Aprieta");
    intro.As("CHANCHO_CUARTO_MODULOS_GPLAY_APRIETA_BOTON_2").Play(HENCHMAN, "AprietaBoton").Waits();
    intro.Then();
    // The sleepers vanish in the step that starts Caen, so none of their characters is left
    // standing while the booths play it.
    for (const std::string& name : seven) intro.Hide(ItemOf(name));
    intro.Play("MODULO", "Caen").Waits();
    intro.Then();
    intro.Stop(HENCHMAN, "Parado");
    intro.Stop("MODULO_CHANCHO", "Normal");
    intro.Play("MODULO", "CierraCompuerta").Waits().Holds(20);
    intro.Then().Say("PANEL_7");
    intro.Then().WalkTo("mcGuiaSaleChancho", LEFT).By("mcChancho");
    intro.Then().As("DELAY_INTRO").Start("DELAY_CUARTO_LEYENDA_INTRO", "DELAY_CUARTO_LEYENDA");

    NoClick(room.Character("YSELDE_CUARTO_MODULOS", "mcYselde"));
    NoClick(room.Character(HENCHMAN, "mcChancho"));
    NoClick(room.Character("KETTARO_CUARTO_MODULOS", "mcKettaro"));
    NoClick(room.Character("TAMBLO_CUARTO_MODULOS", "mcTamblo"));
    NoClick(room.Character("QUENNA_CUARTO_MODULOS", "mcQuenna"));
    NoClick(room.Character("QUORRIN_CUARTO_MODULOS", "mcQuorrin"));
    NoClick(room.Character("DUSTO_CUARTO_MODULOS", "mcDusto"));
    NoClick(room.Character("HOLLIS_CUARTO_MODULOS", "mcHollis"));
    room.Item("MODULO", "mcModulo").IgnoresPointer();
    room.Item("MODULO_CHANCHO", "mcModuloChancho").IgnoresPointer();
    room.Item("GAS", "mcGas").IgnoresPointer();
    room.Hide({"mcGas"});
}

/*
 * Runs the graveyard puzzle, in which taking the mechanical hand wakes the zombies. Beforehand he
 * can grow a tree and fell it over two graves, and dig the wall clear; these deeds are remembered
 * as flags. Taking the hand starts the rising, which reads the flags and leads to a bite, or to a
 * short time in which he may shoot the wall down. Each defeat ends in the same reset, which clears
 * the flags of the attempt but keeps the preparations.
 */
#include <vector>

#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char HAND[] = "MANO_MECANICA_INV";
constexpr char TREE[] = "ARBOL_ZOMBIE";
constexpr char WALL[] = "PUERTA_ZOMBIE";

// What he may use while the zombies come.
constexpr char TOOLS[] = "RESORTERA;BALLESTA;CHUPON;SOGA02";

// One grave and the label it is to play. The pointers are only borrowed, which is fine for the
// string literals used here.
struct Act {
    const char* Grave;
    const char* Label;
};

// All at the same time. What follows waits for the slowest.
void Together(Flow& flow, const std::vector<Act>& acts) {
    std::vector<std::string> tasks;
    for (const Act& act : acts) tasks.push_back(flow.Play(act.Grave, act.Label).Waits()->ID);
    Step done = flow.After(tasks[0]).Junction("TODOS");
    for (size_t i = 1; i < tasks.size(); i++) done.AndAfter(tasks[i]);
    flow.Then();
}

// The drawing of the grave shows him in its zombie's hands.
void Bite(Flow& flow, const std::string& grave, const std::string& place = "") {
    flow.Hide(CURRENT);
    flow.Stop(grave, "Asusta" + place).Holds(10);
    flow.Then().Stop(grave, "Muerde" + place).Holds(30);
    flow.Then();
}

// Everybody back under the ground and the hand where it lay. What he has prepared stays.
void TryAgain(Flow& flow, const std::string& cause, bool treeFell) {
    std::string screen = flow.Screen("mcPerdiste", cause)->ID;
    CalmDown(flow);
    flow.Show(CURRENT);
    flow.Turn(FRONT);
    flow.ReleaseInput();
    // With the tree down, this grave must go back to its drawing with the tree, since CAE_ARBOL is
    // not forgotten here.
    flow.Stop("TUMBA01", treeFell ? "Arbol" : "Normal");
    flow.Stop("TUMBA02", "Normal");
    flow.Stop("TUMBA03", "Normal");
    flow.Stop("TUMBA04", "Normal");
    flow.Show(HAND);
    // The hand leaves the inventory as it reappears on the ground, so that he can take it again
    // and start a new attempt.
    flow.Lose(HAND);
    // These three belong to one attempt. If they stayed, the next one would begin as if he had
    // already jumped or could already shoot.
    flow.Forget("USAR_RESORTERA");
    flow.Forget("USAR_BALLESTA");
    flow.Forget("USO_RESORTERA");
    flow.After("").ResumeMusic().OrAfter(screen);
}

// Only the attacks that come after he has used it need this. In the two endings where he just
// stands there, it was never put down.
void PogoStickReturns(Flow& flow) {
    flow.Gain("RESORTERA");
    flow.Hide("RESORTERA_ZOMBIE");
}

// All four are up, and one of them comes round the wall behind which he hides.
void FourAttack(Room& room) {
    Flow attack = room.Named("DELAY_CUARTO_TUMBA_ZOMBIES_ATAQUE_2");
    attack.Junction();
    attack.Then();
    Scare(attack);
    // In front only for the walk and the bite; the matching call with false below puts it back.
    attack.Forward("TUMBA02");
    Together(attack, {{"TUMBA01", "Camina"},
                      {"TUMBA02", "Camina02"},
                      {"TUMBA03", "Camina02"},
                      {"TUMBA04", "Camina02"}});
    Bite(attack, "TUMBA02");
    attack.Forward("TUMBA02", false);
    PogoStickReturns(attack);
    TryAgain(attack, "ZombieTumba02", false);
}

// Time is up, or the wall did not fall.
void TwoAttack(Room& room) {
    Flow attack = room.Named("DELAY_CUARTO_TUMBA_ZOMBIES_ATAQUE_3");
    attack.Junction();
    attack.Then();
    // The countdown can get here while the tools are still free to use, so the input is blocked
    // now. The attack of the four needs no such line, as Rise blocks the input before starting it.
    attack.BlockInput();
    Scare(attack);
    attack.Forward("TUMBA04");
    Together(attack, {{"TUMBA03", "Camina02"}, {"TUMBA04", "Camina03"}});
    Bite(attack, "TUMBA04", "02");
    attack.Forward("TUMBA04", false);
    PogoStickReturns(attack);
    // The tree has surely fallen: the countdown and the crossbow are both enabled only in the
    // branch of Rise that requires it.
    TryAgain(attack, "TumaDe02", true);
}

// He stands there and sees them come.
void WaitForThem(Flow& flow, const std::vector<Act>& zombies) {
    flow.Turn(LEFT);
    Scare(flow);
    Together(flow, zombies);
    Bite(flow, "TUMBA04");
}

// While the graves open he may still jump behind the wall. A felled tree keeps two of them shut,
// and the others give him time to shoot.
void Rise(Room& room) {
    Flow rise = room.Named("DELAY_CUARTO_TUMBA_ZOMBIES_FREE_MOVE");
    rise.Junction();
    rise.Then();
    // He may drag nothing but the tools while the graves open, which is his chance to jump.
    rise.BlockInput()->Locks.DraggableItems = TOOLS;
    rise.Decide("DECIDE_CAE_ARBOL").When("HAVE@CAE_ARBOL", "DUMMY_3").Else("DUMMY_2");

    rise.Branch("DUMMY_3").Junction();
    Together(rise, {{"TUMBA03", "MoveTumba"}, {"TUMBA04", "MoveTapa"}});
    Together(rise, {{"TUMBA03", "Sale"}, {"TUMBA04", "Sale"}});
    // USO_RESORTERA tells whether he has made the jump. Without it the two zombies reach him at
    // once and the countdown never begins.
    rise.Decide("DECIDE_USO_RESORTERA_02").When("HAVE@USO_RESORTERA", "DUMMY_12").Else("DUMMY_10");

    rise.Branch("DUMMY_12").Junction();
    rise.BlockInput()->Locks.DraggableItems = TOOLS;
    // Starts the time he has for the shot. USAR_BALLESTA, set with it, is what makes the crossbow
    // work on the wall, so shooting earlier does nothing.
    rise.Remember("ACTIVA_TIMER_ZOMBIES");
    rise.Remember("USAR_BALLESTA");

    rise.Branch("DUMMY_10").Junction();
    rise.BlockInput();
    WaitForThem(rise, {{"TUMBA03", "Camina"}, {"TUMBA04", "Camina"}});
    TryAgain(rise, "TumbaZombie04", true);

    rise.Branch("DUMMY_2").Junction();
    Together(rise, {{"TUMBA01", "MoveTumba"},
                    {"TUMBA02", "MoveTumba"},
                    {"TUMBA03", "MoveTumba"},
                    {"TUMBA04", "MoveTapa"}});
    Together(rise,
             {{"TUMBA01", "Sale"}, {"TUMBA02", "Sale"}, {"TUMBA03", "Sale"}, {"TUMBA04", "Sale"}});
    // A last moment for the jump. The input is then blocked before the flag is read, so a late
    // move cannot change the outcome once it is being decided.
    rise.Junction("PAUSA").Holds(7);
    rise.Then().BlockInput();
    rise.Then()
        .Decide("DECIDE_USO_RESORTERA")
        .When("HAVE@USO_RESORTERA", "DELAY_ATAQUE_2")
        .Else("DUMMY_6");
    rise.Branch("DELAY_ATAQUE_2").Start("DELAY_CUARTO_TUMBA_ZOMBIES_ATAQUE_2");

    rise.Branch("DUMMY_6").Junction();
    WaitForThem(rise, {{"TUMBA01", "Camina"},
                       {"TUMBA02", "Camina"},
                       {"TUMBA03", "Camina"},
                       {"TUMBA04", "Camina"}});
    TryAgain(rise, "ZombiesTumba", false);
}

// The seed, water and time make a tree of it. He throws and pours in the tree's own drawing.
void Plant(Thing earth) {
    Flow seed = earth.OnUse("SEMILLA");
    seed.WalkTo("mcGuiaSemilla", LEFT);
    seed.Then();
    seed.Lose("SEMILLA");
    seed.Hide(CURRENT);
    seed.Show(TREE);
    seed.Play(TREE, "TiraSemilla").Waits();
    seed.Then();
    seed.Stop(TREE, "Semilla");
    seed.Show(CURRENT);
    // This is the item that takes the bucket, so there is nothing to water before the seed is in.
    seed.Show("AUX_SEMILLA");
}

void Water(Thing sprout) {
    Flow water = sprout.OnUse("BALDE");
    // Once the tree has grown the bucket goes to NADA, which has no steps here, so it is neither
    // lost nor poured again.
    water.Decide("DECIDE_CRECIO_ARBOL").When("HAVE@CRECIO_ARBOL", "NADA").Else("CAMINAR_SEMILLA");
    water.Branch("CAMINAR_SEMILLA").WalkTo("mcGuiaSemilla", LEFT);
    water.Lose("BALDE");
    water.Hide(CURRENT);
    water.Play(TREE, "TiraAgua").Waits();
    water.Then();
    water.Show(CURRENT);
    water.Play(TREE, "Crece").Waits();
    water.Remember("CRECIO_ARBOL");
}

// The beaver brings it down, across two of the graves.
void Fell(Thing tree) {
    Flow beaver = tree.OnUse("ARDILLA");
    // On a mere sprout the empty Else is taken, and the beaver is kept for later.
    beaver.Decide("DECIDE_CRECIO_ARBOL").When("HAVE@CRECIO_ARBOL", "CAMINAR_ARDILLA").Else();
    beaver.Branch("CAMINAR_ARDILLA").WalkTo("mcGuiaArdilla", LEFT);
    beaver.Lose("ARDILLA");
    beaver.Stop(CURRENT, "AgachaPerfil").Holds(10);
    beaver.Then();
    beaver.Turn(LEFT);
    beaver.Play(TREE, "Cae").Waits();
    beaver.Then();
    // The tree's own clip goes back to "Normal" because the trunk is from now on drawn by the
    // graves and by ARBOL_CAIDO.
    beaver.Stop(TREE, "Normal");
    beaver.Play("TUMBA01", "Cae2").Waits();
    beaver.Then();
    // Rise reads this to keep the first two graves shut, and the second grave's costume depends on
    // it too.
    beaver.Remember("CAE_ARBOL");
    beaver.Stop("TUMBA01", "Arbol");
    beaver.Show("ARBOL_CAIDO");
    beaver.Stop("TUMBA02", "Arbol");
}

void DigOut(Thing ground) {
    Flow dig = ground.OnUse("LAMPA");
    dig.Decide("DECIDE_CABO_PORTON").When("HAVE@LIMPIO_PORTON", "NADA").Else("CAMINAR_CABAR");
    dig.Branch("CAMINAR_CABAR").WalkTo("mcGuiaCabar", RIGHT);
    dig.Hide(CURRENT);
    dig.Play(WALL, "Limpia").Waits();
    dig.Then();
    dig.Turn(FRONT);
    dig.Stop(WALL, "SoloPorton");
    // Decides later whether the shot can bring the wall down; it also stops him from digging
    // twice.
    dig.Remember("LIMPIO_PORTON");
    dig.Show(CURRENT);
    dig.Place(CURRENT, "mcGuiaEndCabar");
    dig.Lose("LAMPA");
}

// A plunger on a rope, shot from behind. The wall falls on the last two zombies, if it can.
void Shoot(Thing wall) {
    // Two flags are asked for: Rise grants USAR_BALLESTA, and BALLESTA_CHUPON stands for the
    // crossbow with its plunger.
    Flow shot = wall.OnUse("BALLESTA");
    shot.Decide("DECIDE_USAR_BALLESTA")
        .When("HAVE@USAR_BALLESTA;HAVE@BALLESTA_CHUPON", "DUMMY")
        .Else();
    shot.Branch("DUMMY").Junction();
    // The countdown has to stop first, or its attack could break into the scene of the shot.
    // Forgetting USAR_BALLESTA then makes this the only shot of the attempt.
    shot.Remember("DESACTIVA_TIMER_ZOMBIES");
    shot.Forget("USAR_BALLESTA");
    shot.Decide("DECIDE_LIMPIO_PORTON").When("HAVE@LIMPIO_PORTON", "DUMMY_3").Else("DUMMY_2");

    shot.Branch("DUMMY_3").Junction();
    shot.Hide(CURRENT);
    shot.Play(WALL, "Chupon").Waits().Holds(5);
    shot.Then();
    shot.Stop("TUMBA03", "TumbaSola");
    shot.Stop("TUMBA04", "TumbaSola");
    shot.Forward(WALL);
    shot.Play(WALL, "Cae").Waits();
    shot.Then();
    shot.Stop(WALL, "Caido");
    shot.Add("LIBERA_BASE", "ITEM", "FREE_BASE").Of(WALL);
    shot.Forward(WALL, false);
    // Lost only when the wall falls. After a failed shot he keeps the crossbow for the next
    // attempt.
    shot.Lose("BALLESTA");
    shot.Show(CURRENT);
    shot.FadeOut("RESORTERA_ZOMBIE", 10);
    shot.Then();
    // Ends the lock that Rise put on the input; the player has won and may move freely again.
    shot.ReleaseInput();
    shot.Rename(HAND);

    shot.Branch("DUMMY_2").Junction();
    shot.Hide(CURRENT);
    shot.Play(WALL, "Chupon02").Waits().Holds(5);
    shot.Then();
    shot.Stop(WALL, "Normal");
    shot.Show(CURRENT);
    shot.Say("COMENTA_ENTERRADA");
    // With the countdown switched off above, the failed shot must start the attack itself.
    shot.As("DELAY_ATAQUE_3").Start("DELAY_CUARTO_TUMBA_ZOMBIES_ATAQUE_3");
}

// It is what they have been waiting for.
void TakeHand(Thing hand) {
    Flow take = hand.OnClick();
    ReachAt(take, "mcGuiaObjeto", RIGHT, "AgachaPerfil");
    take.Gain(HAND);
    take.Turn(RIGHT);
    // Allows the jump for this attempt only; TryAgain takes it back.
    take.Remember("USAR_RESORTERA");
    take.StartFree("DELAY_CUARTO_TUMBA_ZOMBIES_FREE_MOVE");
}

}  // namespace

// Four graves, a mechanical hand between them, and a wall to hide behind.
void SF_CuartoTumbaZombiesTasks(Room& room) {
    TryOut(room,
           {"SEMILLA", "BALDE", "BALLESTA", "CHUPON", "SOGA02", "LAMPA", "ARDILLA", "RESORTERA"});

    FourAttack(room);
    TwoAttack(room);
    Rise(room);
    // They do not wait for him to come back.
    Countdown(room, "ZOMBIES", 5, "DELAY_CUARTO_TUMBA_ZOMBIES_ATAQUE_3")->OnlyInOwnScene = false;

    NoClick(room.Character("HOLLIS_CUARTO_TUMBA_ZOMBIES", "mcHollis"));
    TakeHand(room.Item(HAND, "mcManoMecanicaInv"));
    room.Item("TUMBA01", "mcTumba01").IgnoresPointer();
    room.Item("TUMBA03", "mcTumba03").IgnoresPointer();
    room.Item("TUMBA04", "mcTumba04").IgnoresPointer();
    room.Item("TUMBA02", "mcTumba02")
        .IgnoresPointer()
        .Costume("mcGraph.mcTroncoTumba", "CAE_ARBOL");
    // The wall, the tree and the ground spots ignore the pointer because they answer to items used
    // on them, not to clicks.
    Shoot(room.Item(WALL, "mcPuertaZombie").IgnoresPointer());
    Fell(room.Item(TREE, "mcArbolZombie").IgnoresPointer());
    room.Item("RESORTERA_ZOMBIE", "mcResorteraZombie").IgnoresPointer();
    Plant(room.Item("AUX_SUELP_TUMBAS", "mcAuxSuelpTumbas").IgnoresPointer());
    Water(room.Item("AUX_SEMILLA", "mcAuxSemilla").IgnoresPointer());
    DigOut(room.Item("AUX_SUEL_PARED", "mcAuxSuelPared").IgnoresPointer());
    room.Item("ARBOL_CAIDO", "mcArbolCaido").IgnoresPointer();

    LinkButton(room, "BOTON_HOLLIS_ZOMBIES", "mcBotonHollisZombies", "HOLLIS");
    ExitArrow(room, "IZQUIERDA", "CUARTO_PREVIO_FANTASMA", BACK, "mcFlechaAbajo.mcTarget");

    // The tree and the sprout's spot appear on planting, the fallen trunk when the beaver is done.
    room.Hide({"mcArbolZombie", "mcResorteraZombie", "mcAuxSemilla", "mcArbolCaido"});
    room.SortRule({"RESORTERA_ZOMBIE", WALL, "TUMBA01", "TUMBA03", "ARBOL_CAIDO", HAND, "TUMBA04",
                   "TUMBA02", TREE});
}

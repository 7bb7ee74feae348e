/*
 * Scripts the ink studio and its three opponents, the guard, the lady and the monster, as named
 * flows that start each other and share remembered facts. A ball thrown from the top of the cage
 * sends the guard out and starts a countdown; when he returns, skateboard and board together beat
 * him, and otherwise Dusto is caught and gets the parts of the trap back. His defeat opens the way
 * to the costume, the wolf and the door. The lady and the monster speak in flows that leave the
 * player some action meanwhile. ESTA_ARRIBA_JAULA tells many of the scripts that Dusto is on the
 * cage, where the cage's pictures stand in for his own figure.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

// DUSTO and DISGUISED are two figures for one person. LadyComes() gives control to the second,
// SwordOnLady() back to the first.
constexpr char DUSTO[] = "DUSTO_CUARTO_BENDY";
constexpr char DISGUISED[] = "BANDY_DISFRAZ_CUARTO_BENDY";
// The guard has several figures as well: this one stands and walks, the next lies beaten, and the
// skateboard has pictures of him riding it. Whoever shows one has to hide the other.
constexpr char GUARD[] = "BANDY_CUARTO_BENDY";
constexpr char GUARD_ON_FLOOR[] = "MUNECO_BANDY_D";
constexpr char SKATEBOARD[] = "MUNECO_BENDY_PATIN";
constexpr char BOARD[] = "TABLERO_BANDY";
constexpr char MONSTER[] = "BANDY_MONSTRUO_CUARTO_BENDY";
constexpr char PUDDLE[] = "MOSNTRUO_BENDY";
constexpr char ATTACK[] = "ATAQUE_MAQUINA02";
constexpr char LADY[] = "ALICE_CUARTO_BENDY";
// A separate figure in the machine's room. SwordOnLady() has to change and hide both ladies to
// keep them in step.
constexpr char LADY_NEXT_DOOR[] = "ALICE_CUARTO_MAQUINA";
constexpr char WOLF[] = "SILUETA_LOBO";
// Shows the wolf in it, and Dusto as long as he is on top of it or busy with its lock.
constexpr char CAGE[] = "JAULA_VIDRIO";

constexpr char WAY_BACK[] = "FLECHA_IZQUIERDA_CUARTO_BENDY";
constexpr char WAY_ON[] = "FLECHA_DERECHA_CUARTO_BENDY";
constexpr char WAY_UP[] = "FLECHA_SUBIR_CUARTO_BENDY";
constexpr char WAY_DOWN[] = "FLECHA_BAJAR_CUARTO_BENDY";

// These names tie a flow's definition to the place that starts it; SwordOnLady() also ends the
// lady's speech by its name.
constexpr char LADY_SPEAKS[] = "DELAY_CUARTO_BENDY_FREE_ALICE_COMENTA";
constexpr char MONSTER_SPEAKS[] = "DELAY_CUARTO_BENDY_FREE_ENTRA_BENDY";

// Whoever cannot be seen, or is drawn elsewhere, speaks from a guide.
Step SayFrom(Flow& flow, const std::string& guide, const std::string& name,
             const std::string& speaker = "") {
    // The step is returned so that callers can add Offset(), Wider() or Stays(). The style below
    // is set only where no speaker is named, which is how Dusto's own lines are written.
    Step text = flow.Say(name, speaker);
    text->MovieName = guide;
    if (speaker.empty()) text->PopUpStyle = "A";
    return text;
}

// The guard at his post, Dusto at the door.
void StartAgain(Flow& flow) {
    flow.Place(GUARD, "mcGuiaBendyStart");
    flow.Turn(RIGHT, GUARD);
    flow.Show(CURRENT);
    flow.GoTo("CUARTO_BENDY", RIGHT, "mcFlechaIzquierda.mcTarget");
    CalmDown(flow);
    // He may have been on his way up.
    flow.Show(WAY_UP);
    // ThrowBall() switched the zone off when the guard left. With him back at his post it has to
    // be live again.
    flow.Remember("ACTIVA_CHECKZONE_BENDY");
}

void Entry(Room& room) {
    Flow intro = room.Named("DELAY_CUARTO_BENDY_INTRO");
    intro.Junction();
    intro.Then();
    intro.GoTo("CUARTO_BENDY", RIGHT, "mcFlechaIzquierda.mcTarget");
    // The danger zone is created with AutoStart off, so it depends on this choice: live while the
    // guard is unbeaten, off once DERROTO_BENDY is held.
    intro.Decide("DECIDE_DERROTO_BENDY")
        .When("HAVE@DERROTO_BENDY", "ADD_DESACTIVA_CHECKZONE_BENDY")
        .Else("ADD_ACTIVA_CHECKZONE_BENDY");
    intro.Branch("ADD_DESACTIVA_CHECKZONE_BENDY").Remember("DESACTIVA_CHECKZONE_BENDY");
    intro.Branch("ADD_ACTIVA_CHECKZONE_BENDY").Remember("ACTIVA_CHECKZONE_BENDY");
}

// Two minutes later the guard lies there.
void GuardBeaten(Room& room) {
    Flow beaten = room.Named("DELAY_CUARTO_BENDY_BENDY_DESNUDO");
    beaten.Junction();
    beaten.Then();
    beaten.Hide(SKATEBOARD);
    beaten.Show(WAY_BACK);
    beaten.Show(GUARD_ON_FLOOR);
    // The trap also works while Dusto sits on the cage. Its picture, the arrows and
    // ESTA_ARRIBA_JAULA are therefore all put back to the state on the floor, where he appears
    // next.
    beaten.Stop(CAGE, "Normal");
    beaten.Hide(WAY_DOWN);
    beaten.ReleaseInput();
    beaten.HideClip("Main.Root.mcCuartoBendy.mcLineaBendy");
    beaten.Show("LLAVE_INGLESA");
    // Changes several scripts at once: the sword no longer draws a remark from the guard, the
    // wolf's third verb leads to the cage, and taking the board opens the door.
    beaten.Remember("DERROTO_BENDY");
    beaten.Forget("ESTA_ARRIBA_JAULA");
    beaten.Show(WAY_UP);
    beaten.GoTo("CUARTO_BENDY", RIGHT, "mcGuiaDejaBendy")->Fade = true;
    beaten.ShowBar();
    beaten.Junction("DUMMY_2").Holds(7);
    beaten.Then().Say("COMENTA_PASO").Offset(0, -30);
}

// The machine has blown up next door.
void MonsterBeaten(Room& room) {
    Flow beaten = room.Named("DELAY_CUARTO_BENDY_DERROTA_BENDY_MONSTRUO");
    beaten.Junction();
    beaten.Then();
    beaten.Remember("DERROTO_MONSTRUO");
    beaten.GoTo("CUARTO_BENDY")->Fade = true;
    beaten.Then().Junction("DUMMY_2").Holds(7);
    beaten.Then();
    Step scream = beaten.Say("COMENTA_NO", MONSTER).Offset(-20, 0);
    scream->PanelSide = LEFT;
    scream->FontSize = 20;
    // Played, faded and hidden one after the other; hiding it sooner would cut the scene short.
    beaten.Play(MONSTER, "Desvanece").Waits().Holds(8);
    beaten.Then().FadeOut(MONSTER, 10);
    beaten.Then().Hide(MONSTER);
    beaten.Then().Say("COMENTA_DERROTAMOS").Offset(0, -20);
    beaten.Then();
    beaten.ReleaseInput();
    beaten.As("DELAY_DESPEDIDA").Start("DELAY_CUARTO_MAQUINA_DESPEDIDA", "DELAY_CUARTO_MAQUINA");
}

// Dusto has fled from the machine; the monster flows in under the door.
void MonsterComes(Room& room) {
    Flow comes = room.Named("DELAY_CUARTO_BENDY_ENTRA_MONSTRUO");
    comes.Junction();
    comes.Then();
    Scare(comes);
    comes.GoTo("CUARTO_BENDY", RIGHT, "mcGuiaConversaBendy").Holds(5)->Fade = true;
    comes.Then();
    // The puddle only plays the entrance. When that is over it is hidden, and the monster's own
    // figure is moved into the room to walk on.
    comes.Stop(PUDDLE, "Normal");
    comes.Show(PUDDLE);
    comes.Play(PUDDLE, "Entra").Waits();
    comes.Then();
    comes.Hide(PUDDLE);
    // Relocate() and By() take the name of the clip, Place() and Turn() that of the thing.
    // mcBandyMonstruo and MONSTER are the same figure, bound together in SF_CuartoBendyTasks().
    comes.Relocate("mcBandyMonstruo", "CUARTO_BENDY");
    comes.Place(MONSTER, "mcGuiaMonstruo");
    comes.Turn(LEFT, MONSTER);
    comes.WalkTo("mcGuiaSimbolo", LEFT).By("mcBandyMonstruo");
    comes.Then();
    // Set just before the speech begins, and forgotten by MonsterSpeaks() after a loss.
    comes.Remember("ENTRO_MONSTRUO");
    comes.StartFree(MONSTER_SPEAKS);
}

// While it speaks, the remote can blow up the machine that feeds it.
void MonsterSpeaks(Room& room) {
    Flow speech = room.Named(MONSTER_SPEAKS);
    speech.Junction();
    speech.Then();
    speech.BlockInput(false);
    // This line is the player's time to act. When it is over, input is blocked again and the
    // attack plays.
    speech.Say("COMENTA_LIBRE", MONSTER).Offset(150, 0).Stays();
    speech.Then();
    speech.BlockInput();
    speech.ShowBar(false);
    speech.Play(ATTACK, "Ataque").Waits().Holds(15);

    LoseWith(speech, "Bendy");
    // The steps after the loss also reset things that belong to the machine, and forget both facts
    // about the escape, so the next attempt does not start with traces of the last one.
    speech.Forget("ENTRO_MONSTRUO");
    CalmDown(speech);
    speech.Place(MONSTER, "mcGuiaBendyInicia");
    speech.ReleaseInput();
    speech.Stop(ATTACK, "Normal");
    speech.Stop("MAQUINA", "Tuerca");
    speech.Show("ENCHUFE_AUX");
    speech.Hide("BANDY_MONSTRUO_CUARTO_MAQUINA");
    speech.Stop("ATAQUE_MAQUINA", "Normal");
    speech.Show(CURRENT);
    speech.Forget("ESCAPO_BANDY");
    speech.Forget("ESCAPAR_BENDY");
    speech.After("SCREEN_PERDISTE").ShowBar();
}

// The lady of ink looks after the wolf, together with what she takes for the guard.
void LadyComes(Room& room) {
    Flow comes = room.Named("DELAY_CUARTO_BENDY_ENTRA_ALICE_CUARTO");
    comes.Junction();
    comes.Then();
    comes.GoTo("CUARTO_BENDY")->Fade = true;
    comes.Hide(GUARD);
    comes.Place(LADY, "mcGuiaAliceInicia");
    comes.Place(DISGUISED, "mcGuiaDustoInicia");
    CalmDown(comes, LADY);
    comes.Hide(DUSTO);
    // From here on a step that names nobody means the disguised figure: the walk to
    // mcGuiaBendyStart below is his, while the lady's needs By().
    comes.Control("mcBandyDisfraz");
    // The default name of the GoTo() above. Masks and moves wait for the change of room.
    comes.After("A_CUARTO_BENDY");
    comes.Mask("mcAlice", "mcMask");
    comes.Mask("mcBandyDisfraz", "mcMask2");
    comes.Relocate("mcBandyDisfraz", "CUARTO_BENDY");
    comes.Show(LADY);
    comes.Relocate("mcAlice", "CUARTO_BENDY");
    comes.Junction("DUMMY_2");
    comes.Then();
    comes.WalkTo("mcGuiaAlice", LEFT).By("mcAlice");
    comes.WalkTo("mcGuiaBendyStart", LEFT);
    comes.After("CAMINAR_GUIA_ALICE").Stop(LADY, "Espalda");
    // Joins both walks: the chain brings the lady's, AndAfter() the other one. Her speech cannot
    // begin while either is still walking.
    comes.Then().Junction("DUMMY_3").AndAfter("CAMINAR_GUIA_BENDY_START");
    comes.Then().StartFree(LADY_SPEAKS);
}

// She turns her back only for her first words: the one moment for the sword.
void LadySpeaks(Room& room) {
    Flow speech = room.Named(LADY_SPEAKS);
    speech.Junction();
    speech.Then();
    // Input is blocked except for dragging the sword. Lock and fact have to be in place before the
    // line starts, because SwordOnLady() does nothing without USAR_ESPADA.
    speech.BlockInput()->Locks.DraggableItems = "ESPADA";
    speech.Remember("USAR_ESPADA");
    speech.Say("COMENTA_JAULA", LADY).Offset(0, -10).Stays();
    speech.Then();
    // Closes the moment before she turns round. A sword used later falls into the empty Else() of
    // SwordOnLady().
    speech.Forget("USAR_ESPADA");
    speech.Turn(RIGHT, LADY);
    speech.LockFace("Amargo", LADY);
    speech.Say("COMENTA_EXTRANO", LADY).Offset(0, -10);
    speech.Then().Say("COMENTA_IMPOSTOR", LADY).Offset(0, -10);
    speech.Then().WalkTo("mcBandyDisfraz.mcGuiaAlice", RIGHT).By("mcAlice");
    speech.Then();
    speech.Hide(DISGUISED);
    speech.Play(LADY, "Ataca2").Waits().Holds(25);

    LoseWith(speech, "Alice2");
    CalmDown(speech, LADY);
    speech.Turn(LEFT, LADY);
    speech.Place(LADY, "mcGuiaAliceInicia");
    speech.Hide(LADY);
    speech.Show(DISGUISED);
    speech.GoTo("CUARTO_BENDY", RIGHT, "mcGuiaBendyStart");
    speech.ReleaseInput();
}

void Caught(Room& room) {
    // Reached through the danger zone, while the guard is at his post. StartAgain() is enough
    // here, because skateboard and board can be laid only after he has left.
    Flow caught = room.Named("DELAY_ATRAPA_BENDY");
    caught.Junction();
    caught.Then();
    Scare(caught);
    caught.Then().WalkUpTo("mcBandy", "mcDusto", "mcGuiaBendy").Holds(5);
    caught.Then();
    caught.Hide(CURRENT);
    caught.Play(GUARD, "Golpea").Waits().Holds(5);
    caught.Then().Say("COMENTA_RITUAL", GUARD).Offset(0, -20).Wider(60).Stays();
    LoseWith(caught, "Bendy02");
    StartAgain(caught);
}

// Dusto gets out of the guard's way, to one of two places. What comes `next` waits for either walk.
void StepAside(Flow& flow, const std::string& decision, const std::string& next) {
    // With "DECIDE_ZONE" and "DUMMY_4" the two walks are called DECIDE_ZONE_A and DECIDE_ZONE_B.
    // Inside mcZonaA the first one runs, elsewhere the second, and DUMMY_4 follows whichever it
    // was. A flow that calls this twice must pass different names, as GuardReturns() does with
    // DECIDE_ZONE03.
    std::string left = decision + "_A", right = decision + "_B";
    flow.Branch(decision).Decide().When("HIT_CHAR@mcZonaA", left).Else(right);
    flow.Branch(left).WalkTo("mcGuiaCaminaZonaA", RIGHT);
    flow.Branch(right).WalkTo("mcGuiaCaminaZonaB", LEFT);
    flow.Branch(next).Junction().OrAfter(left).OrAfter(right);
}

// The guard gets off the skateboard beside the door.
void GetOff(Flow& flow) {
    // The rider is part of the skateboard's picture, so that has to vanish as the walking figure
    // appears where the ride ended.
    flow.Hide(SKATEBOARD);
    flow.Place(GUARD, "mcGuiaDejaTabla");
    flow.Show(GUARD);
    flow.Turn(LEFT, GUARD);
}

// Everything that was used for the trap is in the player's hands again.
void TakeTrapBack(Flow& flow, const std::string& suffix) {
    // LaySkateboard() and LeanBoard() refuse again until the guard has been lured out once more.
    // The suffix keeps the branches of two calls in one flow apart: GANA_SKATE for the cage,
    // GANA_SKATE_2 for the floor.
    flow.Forget("SALIO_BANDY");
    flow.Show(GUARD);
    StartAgain(flow);
    flow.Stop(CAGE, "Normal");
    flow.Hide(WAY_DOWN);
    flow.ReleaseInput();
    flow.Forget("ESTA_ARRIBA_JAULA");
    flow.Show(WAY_BACK);
    flow.Add("DESTROY_EVENTS", "DESTROY_EVENTS").Of(CAGE);

    struct Part {
        std::string Fact, Item, Laid;
    };
    // For each part the fact that it was used, the item to hand back and the thing left lying in
    // the room. The ball leaves nothing behind, so there is nothing to hide for it.
    const Part kTrap[] = {{"DEJO_TABLA", "TABLA_BRUNAL_INV", BOARD},
                          {"DEJO_SKATE", "SKATE", SKATEBOARD},
                          {"LANZO_PELOTA", "PELOTA", ""}};
    // All three questions are put before the first Branch(), since that moves the flow on and a
    // later question would hang on the branch of the part before.
    for (const Part& part : kTrap)
        flow.Decide("DECIDE_" + part.Fact)
            .When("HAVE@" + part.Fact, "GANA_" + part.Item + suffix)
            .Else();
    for (const Part& part : kTrap) {
        flow.Branch("GANA_" + part.Item + suffix).Gain(part.Item);
        // If the fact stayed, the guard's next return would count a part that is back in the
        // inventory.
        flow.Forget(part.Fact);
        if (!part.Laid.empty()) flow.Hide(part.Laid);
    }
}

void CaughtOnCage(Flow& back) {
    // Two ways in. DUMMY_10 comes after a ride that no board stopped, and has to get him off the
    // skateboard first; DUMMY_11 is entered directly when there was no skateboard.
    back.Branch("DUMMY_10").Junction();
    GetOff(back);
    back.Junction("DUMMY_11");
    back.Then();
    back.Stop(CAGE, "Asustado");
    back.WalkTo("mcGuiaLanzaAbajo", LEFT).By("mcBandy").Holds(3);
    back.Then();
    // The cage's picture shows the blow, so the walking guard must be gone before it plays.
    back.Hide(GUARD);
    back.Play(CAGE, "Golpea").Waits().Holds(5);
    back.Then();
    SayFrom(back, "mcGuiaPanel", "COMENTA_RITUAL", GUARD).Offset(190, 130).Wider(60).Stays();
    LoseWith(back, "Bendy03");
    TakeTrapBack(back, "");
}

void CaughtOnFloor(Flow& back) {
    StepAside(back, "DECIDE_ZONE", "DUMMY_4");
    back.LockFace("Asustado");
    back.Decide("DECIDE_DEJO_SKATE_2").When("HAVE@DEJO_SKATE", "DUMMY_6").Else();
    // He gets off the skateboard before he walks.
    back.Sound("cartoon_sorprende").Holds(5);
    back.Then().WalkUpTo("mcBandy", "mcDusto", "mcGuiaBendy");
    back.Then();
    back.Unmask("mcBandy");
    back.Hide(CURRENT);
    back.Play(GUARD, "Golpea").Waits().Holds(5);
    back.Then().Say("COMENTA_RITUAL_2", GUARD).Offset(0, -20).Wider(60).Stays();
    LoseWith(back, "Bendy04");
    TakeTrapBack(back, "_2");

    // Nothing waits for this branch. It is the Holds(5) on the sound above that leaves it time.
    back.Branch("DUMMY_6").Junction();
    GetOff(back);
}

// The ball has kept the guard busy for a while. The skateboard sends him across the room, and the
// board at its end stops him.
void GuardReturns(Room& room) {
    // Where the countdown begun by ThrowBall() leads. What was laid in the meantime, and whether
    // Dusto is on the cage, decides how it ends.
    Flow back = room.Named("DELAY_ATRAPA_BENDY_02");
    back.Junction();
    back.Then();
    back.Decide("DECIDE_BAJA").When("DONTHAVE@ESTA_ARRIBA_JAULA", "BAJA").Else();
    // The skateboard is asked about first. If Dusto is on the cage and DEJO_SKATE is held, the
    // guard rides; with the order reversed he would go straight for the cage and the trap would
    // never be tried.
    back.Decide("DECIDE_ESTA_ARRIBA_JAULA")
        .When("HAVE@DEJO_SKATE", "DECIDE_ZONE03")
        .When("HAVE@ESTA_ARRIBA_JAULA", "DUMMY_11")
        .Else("DECIDE_ZONE");
    // He may have been on his way down from the cage.
    back.Branch("BAJA").Show(CURRENT);
    back.Stop(CAGE, "Normal");

    StepAside(back, "DECIDE_ZONE03", "DUMMY_3");
    back.WalkTo("mcGuiaEntraBendy", RIGHT).By("mcBandy");
    back.Then();
    back.Hide(GUARD);
    back.Play(SKATEBOARD, "Patina").Waits();
    // With the board in place the ride ends in a fall and the scene in the other room starts.
    // Without it he comes for Dusto, on the cage or on the floor as ESTA_ARRIBA_JAULA says.
    back.Then().Decide("DECIDE_DEJO_TABLA_2").When("HAVE@DEJO_TABLA", "CAE_BENDY").Else("DUMMY_9");

    back.Branch("CAE_BENDY").Play(SKATEBOARD, "CaeBendy").Waits().Holds(15);
    back.As("DELAY_LEYENDA").Start("DELAY_CUARTO_LEYENDA_BENDY_INTRO", "DELAY_CUARTO_LEYENDA");

    back.Branch("DUMMY_9").Junction();
    back.Mask("mcMunecoBendyPatin", "mcMask");
    back.Play(SKATEBOARD, "Sostiene").Waits().Holds(5);
    back.Then()
        .Decide("DECIDE_ESTA_ARRIBA_JAULA_2")
        .When("HAVE@ESTA_ARRIBA_JAULA", "DUMMY_10")
        .Else("DECIDE_ZONE");

    CaughtOnCage(back);
    CaughtOnFloor(back);
}

void SwordOnGuard(Thing guard) {
    Flow sword = guard.OnUse("ESPADA");
    sword.Decide("DECIDE_DERROTO_BENDY").When("HAVE@DERROTO_BENDY", "NADA").Else("COMENTA_CRUEL");
    sword.Branch("COMENTA_CRUEL").Say("COMENTA_CRUEL").Offset(0, -50).Wider(100);
}

// It takes off her horns, and with them the spell.
void SwordOnLady(Thing lady) {
    Flow sword = lady.OnUse("ESPADA");
    sword.Decide("DECIDE_USAR_ESPADA").When("HAVE@USAR_ESPADA", "DUMMY").Else();
    sword.Branch("DUMMY").Junction();
    // Her speech runs beside this flow. Left alone, it would go on to her attack and the loss.
    sword.EndFree(LADY_SPEAKS);
    sword.WalkTo("mcGuiaEspada", BACK);
    sword.Then();
    sword.Hide(CURRENT);
    sword.Play(LADY, "Corte").Waits().Holds(5);
    sword.Then();
    sword.Stop(LADY, "Angel");
    sword.Show(CURRENT);
    sword.WalkTo("mcGuiaConversa", RIGHT);

    sword.Then();
    CalmDown(sword, LADY);
    sword.LockFace("Alegre", LADY);
    sword.LockFace("Alegre", LADY_NEXT_DOOR);
    sword.Forget("TIENE_CUERNOS");
    sword.Remember("CORTO_CUERNOS");
    sword.Turn(LEFT, LADY);
    sword.Hide(DISGUISED);
    // Control goes back from the disguised figure to Dusto's own, so the lines and steps below
    // that name nobody mean him.
    sword.Control("mcDusto");
    sword.Show(DUSTO);
    sword.Relocate("mcDusto", "CUARTO_BENDY");
    sword.Place(DUSTO, "mcGuiaConversa");
    sword.Turn(RIGHT, DUSTO);
    sword.Junction("DUMMY_2").Holds(8);

    sword.Then().Say("COMENTA_HECHIZO").Offset(-90, -40);
    sword.Then().Say("COMENTA_GRACIAS", LADY).Offset(80, -10);
    sword.Then().Say("COMENTA_ACOMPANA").Offset(-90, -40);
    sword.Then().Say("COMENTA_VAMOS", LADY).Offset(80, 0);
    sword.Then();
    sword.Hide(LADY);
    sword.Gain("ALICE_INV");
    sword.Remember("DERROTO_ALICE");
    sword.ReleaseInput();
    sword.Hide(LADY_NEXT_DOOR);
    // Ends the refusals of RefuseInCostume(), so he can climb and leave again.
    sword.Forget("PUSO_TRAJE");
}

void Undress(Thing guard) {
    Flow undress = guard.OnClick();
    undress.WalkTo("mcGuiaDejaBendy", RIGHT);
    undress.Then().Stop(DUSTO, "AgachaPerfil").Holds(10);
    undress.Then();
    undress.Remember("COLOCO_PANTALON");
    undress.Gain("DISFRAZ");
    undress.As("CAMBIA_INFO_DISFRAZ").Rename("DISFRAZ");
    undress.Stop(GUARD_ON_FLOOR, "Calato");
    undress.Add("DESTROY_EVENTS", "DESTROY_EVENTS").Of(GUARD_ON_FLOOR);
    undress.Turn(RIGHT);
    undress.After("ADD_COLOCO_PANTALON").Remember("COLOCO_GUANTES");
}

// On top of the cage Dusto's words stand beside it.
void TalkToWolf(Thing wolf) {
    Flow verbs = wolf.OnClick();
    // The same three verbs twice. On the cage his figure is hidden, so the second set speaks from
    // mcGuiaPanel and has no walk to mcGuiaSubir; the suffix _2 keeps the names apart.
    verbs.Decide("DECIDE_ESTA_ARRIBA_JAULA").When("HAVE@ESTA_ARRIBA_JAULA", "MENU_2").Else("MENU");

    verbs.Branch("MENU").Verbs("MIRAR", "AGARRAR", "DECIDE_DERROTO_BENDY");
    verbs.Branch("MIRAR").Say("MIRAR").Facing(RIGHT).Offset(0, -20);
    verbs.Branch("AGARRAR").Say("AGARRAR").Facing(RIGHT).Offset(0, -50).Wider(30);
    verbs.Branch("DECIDE_DERROTO_BENDY")
        .Decide()
        .When("HAVE@DERROTO_BENDY", "CAMINAR_SUBIR")
        .Else("COMENTA_GRITAR");
    verbs.Branch("CAMINAR_SUBIR").WalkTo("mcGuiaSubir", RIGHT);
    verbs.Say("COMENTA_DESPIERTA").Offset(0, -30);
    verbs.Then().Say("COMENTA_OREJERAS").Offset(0, -50).Wider(60);
    verbs.Branch("COMENTA_GRITAR").Say("COMENTA_GRITAR").Offset(0, -30);

    const char* top = "mcGuiaPanel";
    verbs.Branch("MENU_2").Verbs("MIRAR_2", "AGARRAR_2", "DECIDE_DERROTO_BENDY_2");
    SayFrom(verbs.Branch("MIRAR_2"), top, "MIRAR_2").Offset(90, 0);
    SayFrom(verbs.Branch("AGARRAR_2"), top, "AGARRAR_2").Offset(180, 0).Wider(80);
    verbs.Branch("DECIDE_DERROTO_BENDY_2")
        .Decide()
        .When("HAVE@DERROTO_BENDY", "COMENTA_DESPIERTA_2")
        .Else("COMENTA_GRITAR_2");
    SayFrom(verbs.Branch("COMENTA_DESPIERTA_2"), top, "COMENTA_DESPIERTA_2").Offset(90, 0);
    SayFrom(verbs, top, "COMENTA_OREJERAS_2").Offset(180, 0).Wider(80);
    SayFrom(verbs.Branch("COMENTA_GRITAR_2"), top, "COMENTA_GRITAR_2").Offset(100, 0);
}

// Cold water wakes even somebody with earmuffs.
void WakeWolf(Thing wolf) {
    Flow water = wolf.OnUse("VASO");
    // Right after the wolf wakes, DESPERTO_LOBO and ESTA_ARRIBA_JAULA are both held. The first has
    // to win, or the water could be thrown twice.
    water.Decide("DECIDE_ESTA_ARRIBA_JAULA")
        .When("HAVE@DESPERTO_LOBO", "NADA")
        .When("HAVE@ESTA_ARRIBA_JAULA", "TIRA_AGUA")
        .Else("COMENTA_FALTA");
    water.Branch("COMENTA_FALTA").Say("COMENTA_FALTA").Offset(0, -40);

    water.Branch("TIRA_AGUA").Play(CAGE, "TiraAgua").Waits().Holds(12);
    // The glass stays in the inventory, but with another look and name.
    water.Look("VASO", "Vacio");
    water.As("CAMBIA_INFO_VASO").Rename("VASO");
    water.Play(CAGE, "DespiertaLobo").Waits().Holds(5);
    water.Then();
    SayFrom(water, "mcGuiaPanel", "COMENTA_DESPERTARME", CAGE).Offset(190, 80).Wider(60);
    water.Then();
    SayFrom(water, "mcGuiaPanel", "COMENTA_ESPERA").Offset(120, 0).Wider(30);
    water.Then();
    // Read by ClimbDown(), which then goes on to FreeWolf() instead of the ordinary way down.
    water.Remember("DESPERTO_LOBO");
    water.Hide(WAY_UP);
    water.Hide(WOLF);
}

void LaySkateboard(Thing floor) {
    Flow skateboard = floor.OnUse("SKATE");
    // The guard has to be out and Dusto on the floor. With the guard still in the room the answer
    // is COMENTA_FALTA, wherever Dusto is.
    skateboard.Decide("DECIDE_ESTA_ARRIBA_JAULA")
        .When("HAVE@SALIO_BANDY;DONTHAVE@ESTA_ARRIBA_JAULA", "CAMINAR_DEJA_PATIN")
        .When("HAVE@SALIO_BANDY;HAVE@ESTA_ARRIBA_JAULA", "COMENTA_BAJAR")
        .Else("COMENTA_FALTA");
    SayFrom(skateboard.Branch("COMENTA_BAJAR"), "mcGuiaPanel", "COMENTA_BAJAR")
        .Offset(100, 0)
        .Wider(30);
    skateboard.Branch("COMENTA_FALTA").Say("COMENTA_FALTA").Offset(0, -30).Wider(30);

    skateboard.Branch("CAMINAR_DEJA_PATIN");
    ReachAt(skateboard, "mcGuiaDejaPatin", LEFT, "AgachaPerfil");
    skateboard.Stop(SKATEBOARD, "Normal");
    skateboard.Lose("SKATE");
    skateboard.Remember("DEJO_SKATE");
    skateboard.Turn(LEFT);
    skateboard.Show(SKATEBOARD);
}

// It bounces out of the room, and the guard goes to see what it was.
void ThrowBall(Thing floor) {
    Flow ball = floor.OnUse("PELOTA");
    // The ball works only from the top of the cage; on the floor a remark is all that follows, and
    // the ball is kept.
    ball.Decide("DECIDE_ESTA_ARRIBA_JAULA")
        .When("HAVE@ESTA_ARRIBA_JAULA", "DUMMY")
        .Else("COMENTA_ESCONDITE");
    ball.Branch("COMENTA_ESCONDITE").Say("COMENTA_ESCONDITE").Offset(0, -30);

    ball.Branch("DUMMY").Junction();
    ball.Lose("PELOTA");
    ball.Remember("LANZO_PELOTA");
    ball.Mask("mcJaulaVidrio", "mcMask");
    ball.Play(CAGE, "LanzaPelota").Waits();
    ball.Then();
    ball.Mask("mcBandy", "mcMask");
    ball.Say("COMENTA_RUIDO", GUARD).Offset(0, -20).Wider(30);
    ball.Then().WalkTo("mcGuiaSaleBandy", LEFT).By("mcBandy").Holds(3);
    ball.Then();
    // These wait until he has walked out. SALIO_BANDY permits laying skateboard and board, the
    // zone goes off because his post is empty, and the countdown starts for GuardReturns().
    ball.Remember("SALIO_BANDY");
    ball.Remember("DESACTIVA_CHECKZONE_BENDY");
    ball.Remember("ACTIVA_TIMER_BENDY");
}

// At the iron door, for the board.
void Reach(Flow& flow) {
    flow.WalkTo("mcGuiaDejaTabla", RIGHT);
    flow.Then().Stop(DUSTO, "EstiraPerfil").Holds(10);
    flow.Then();
}

void LeanBoard(Thing wall) {
    Flow board = wall.OnUse("TABLA_BRUNAL_INV");
    // GuardBeaten() does not forget SALIO_BANDY, so his defeat is asked about first; otherwise the
    // board could be leaned there again afterwards.
    board.Decide("DECIDE_ESTA_ARRIBA_JAULA")
        .When("HAVE@DERROTO_BENDY", "NADA")
        .When("DONTHAVE@SALIO_BANDY", "COMENTA_AYUDA")
        .When("HAVE@ESTA_ARRIBA_JAULA", "COMENTA_BAJAR")
        .Else("CAMINAR_DEJA_TABLA");
    board.Branch("COMENTA_AYUDA").Say("COMENTA_AYUDA");
    SayFrom(board.Branch("COMENTA_BAJAR"), "mcGuiaPanel", "COMENTA_BAJAR").Offset(100, 0).Wider(30);

    Reach(board.Branch("CAMINAR_DEJA_TABLA"));
    board.Turn(RIGHT);
    board.Lose("TABLA_BRUNAL_INV");
    board.Show(BOARD);
    board.Remember("DEJO_TABLA");
}

void OpenDoor(Flow& flow) { flow.ShowClip("Main.Root.mcCuartoBendy.mcPuertaAbierta"); }

// Behind it lies the way to the machine.
void TakeBoard(Thing board) {
    // Serves two moments. While the guard is unbeaten it merely takes the board out of the trap
    // again; with DERROTO_BENDY held it also opens the door and shows the way on.
    Flow take = board.OnClick();
    Reach(take);
    take.Forget("DEJO_TABLA");
    take.Turn(RIGHT);
    take.Hide(BOARD);
    take.Gain("TABLA_BRUNAL_INV");
    take.Decide("DECIDE_DERROTO_BENDY").When("HAVE@DERROTO_BENDY", "ADD_QUITO_TABLA").Else();
    take.Branch("ADD_QUITO_TABLA").Remember("QUITO_TABLA");
    OpenDoor(take);
    take.Show(WAY_ON);
}

// He neither climbs nor leaves in somebody else's clothes.
void RefuseInCostume(Flow& flow, const std::string& otherwise) {
    // The caller has to define the branch named by `otherwise` itself: DUMMY in ClimbUp(), CAMINAR
    // in GoBack().
    flow.Decide("DECIDE_PUSO_TRAJE").When("HAVE@PUSO_TRAJE", "COMENTA_DISFRAZ").Else(otherwise);
    flow.Branch("COMENTA_DISFRAZ").Say("COMENTA_DISFRAZ").Offset(0, -30);
}

void ClimbUp(Thing arrow) {
    Flow up = arrow.OnClick();
    RefuseInCostume(up, "DUMMY");
    up.Branch("DUMMY").Junction();
    up.Hide(WAY_UP);
    up.WalkTo("mcGuiaSubir", RIGHT)->DirectWalk = false;
    up.Then();
    // From here the cage's pictures show him. Scripts that can run meanwhile must use CAGE for his
    // actions and a guide for his words.
    up.Hide(CURRENT);
    up.Remember("ESTA_ARRIBA_JAULA");
    up.Play(CAGE, "Sube").Waits();
    up.Then();
    // There is no walking away from up there. ClimbDown() decides which of the two arrows come
    // back.
    up.Hide(WAY_BACK);
    up.Hide(WAY_ON);
    up.Show(WAY_DOWN);
    Step hands = up.BlockInput(false);
    // Names what stays usable on top: the way down, the wolf, the ball and the glass. The lock
    // lasts until ClimbDown(), TakeTrapBack() or GuardBeaten() releases input.
    hands->Locks.EnabledMenuItems = std::string(WAY_DOWN) + ";" + WOLF;
    hands->Locks.DraggableItems = "PELOTA;VASO";
}

// The wolf hands out the key of his cage, and comes along.
void FreeWolf(Flow& down) {
    // Continues the flow of ClimbDown() as one of its branches, taken when the wolf is awake.
    down.Branch("BAJA_2").Play(CAGE, "Baja2").Waits();
    down.Turn(RIGHT);
    down.Show(CURRENT);
    down.Stop(CAGE, "BorisParado");
    down.Hide(WAY_UP);
    down.Show(WAY_ON);
    OpenDoor(down);
    down.Show(WAY_BACK);
    down.Junction("DUMMY_2").Holds(8);

    down.Then().WalkTo("mcGuiaLLave", RIGHT)->DirectWalk = false;
    down.Then();
    // During the talk the cage shows both of them, so both speak from guides until Dusto's figure
    // returns at mcGuiaLLave02.
    down.Hide(CURRENT);
    down.Stop(CAGE, "Conversa2");
    down.Then();
    SayFrom(down, "mcGuiaPanel02", "COMENTA_LLAVE");
    down.Then();
    SayFrom(down, "mcGuiaPanel", "COMENTA_CLARO", CAGE).Offset(30, 50);
    down.Then().Play(CAGE, "EntregaLlave01").Waits().Holds(8);
    down.Then().Play(CAGE, "EntregaLlave02").Waits().Holds(8);
    down.Then().Stop(CAGE, "RecogeLlave").Holds(10);
    down.Then().Play(CAGE, "AbrePuerta").Waits().Holds(5);
    down.Then().Stop(CAGE, "Conversa");
    down.Then();
    SayFrom(down, "mcGuiaPanel02", "COMENTA_LIBERARME", CAGE).Offset(-70, 0);
    down.Then();
    SayFrom(down, "mcGuiaPanel02", "COMENTA_AYUDA").Offset(140, -10);
    down.Then();
    SayFrom(down, "mcGuiaPanel02", "COMENTA_CLARO_2", CAGE).Offset(-70, 0);

    down.Then();
    down.Gain("BORIS_INV");
    // The cage is now drawn empty, and its door becomes a thing of its own that was hidden since
    // setup.
    down.Stop(CAGE, "Vacio");
    down.Show("PUERTA_JAULA");
    down.Place(CURRENT, "mcGuiaLLave02");
    down.Show(CURRENT);
    down.Turn(LEFT);
}

void ClimbDown(Thing arrow) {
    Flow down = arrow.OnClick();
    down.Junction();
    down.Then();
    // Arrow, lock and fact are undone before the climb is shown, so they no longer hold if the
    // guard returns during it; GuardReturns() covers that case with its BAJA branch.
    down.Hide(WAY_DOWN);
    down.ReleaseInput();
    down.Forget("ESTA_ARRIBA_JAULA");
    down.Decide("DECIDE_DESPERTO_LOBO").When("HAVE@DESPERTO_LOBO", "BAJA_2").Else("BAJA");

    down.Branch("BAJA").Play(CAGE, "Baja").Waits();
    down.Turn(RIGHT);
    down.Stop(CAGE, "Normal");
    down.Show(CURRENT);
    down.Show(WAY_UP);
    // The way on comes back only if the door is already open, which takes both the guard's defeat
    // and the removal of the board.
    down.Decide("DECIDE_DERROTO_BENDY")
        .When("HAVE@DERROTO_BENDY;HAVE@QUITO_TABLA", "MUESTRA_DERECHA")
        .Else();
    // Whoever threw the ball waits for the guard.
    down.Decide("DECIDE_LANZO_PELOTA")
        .When("HAVE@DERROTO_BENDY", "MUESTRA_IZQUIERDA")
        .When("HAVE@LANZO_PELOTA", "NADA")
        .Else("MUESTRA_IZQUIERDA");
    down.Branch("MUESTRA_DERECHA").Show(WAY_ON);
    down.Branch("MUESTRA_IZQUIERDA").Show(WAY_BACK);
    FreeWolf(down);
}

void GoBack(Thing arrow) {
    Flow back = arrow.OnClick();
    RefuseInCostume(back, "CAMINAR");
    back.Branch("CAMINAR").WalkToTarget(LEFT);
    back.GoTo("CUARTO_PREVIO_BENDY", LEFT, "mcFlechaDerecha.mcTarget");
}

}  // namespace

// A studio full of ink. Its guard keeps a wolf in a cage of glass and the way to the machine; later
// the lady and the monster of ink come to see what goes on here.
void SF_CuartoBendyTasks(Room& room) {
    room.Scene->UseSortRules = true;
    Flow newGame = TryOut(room, {"PELOTA", "SKATE", "TABLA_BRUNAL_INV", "CONTROL", "DINAMITA_INV",
                                 "ESPADA", "TUERCA", "ENGRANAJE", "POLO", "MAPA"});
    newGame.Remember("TIENE_CUERNOS");
    newGame.Remember("DEJO_DINAMITA");
    newGame.As("DELAY_INTRO").Start("DELAY_CUARTO_BENDY_INTRO");

    Entry(room);
    GuardBeaten(room);
    MonsterBeaten(room);
    MonsterComes(room);
    MonsterSpeaks(room);
    LadyComes(room);
    LadySpeaks(room);
    Caught(room);
    // Leads to Caught(). Entry() and StartAgain() switch it on by ACTIVA_CHECKZONE_BENDY.
    DangerZone(room, "BENDY", "mcDangerZone", "DELAY_ATRAPA_BENDY")->AutoStart = false;
    GuardReturns(room);
    // Leads to GuardReturns(), and is set going by ACTIVA_TIMER_BENDY at the end of ThrowBall().
    Countdown(room, "BENDY", 14, "DELAY_ATRAPA_BENDY_02")->OnlyInOwnScene = false;

    NoClick(room.Character(DUSTO, "mcDusto"));
    NoClick(room.Character(DISGUISED, "mcBandyDisfraz"));
    SwordOnGuard(NoClick(room.Character(GUARD, "mcBandy")));
    NoClick(room.Character(MONSTER, "mcBandyMonstruo"));
    SwordOnLady(NoClick(room.Character(LADY, "mcAlice")));
    for (std::string number : {"01", "02", "03", "04", "05"})
        room.Item("VELA" + number, "mcVela" + number).IgnoresPointer();
    room.Item(SKATEBOARD, "mcMunecoBendyPatin").IgnoresPointer();
    Undress(room.Item(GUARD_ON_FLOOR, "mcMunecoBandyD"));
    room.Item(PUDDLE, "mcMosntruoBendy").IgnoresPointer();
    Thing wolf = room.Item(WOLF, "mcSiluetaLobo");
    TalkToWolf(wolf);
    WakeWolf(wolf);
    // One target for two items, skateboard and ball. It ignores the pointer and serves only for
    // things used on it.
    Thing floor = room.Item("AUX_SUELO_BENDY", "mcAuxSueloBendy").IgnoresPointer();
    LaySkateboard(floor);
    ThrowBall(floor);
    LeanBoard(room.Item("AUX_PARED_BENDY", "mcAuxParedBendy").IgnoresPointer());
    TakeBoard(room.Item(BOARD, "mcTableroBandy"));
    NoClick(room.Item("ALICE_INV", "mcAliceInv"));
    NoClick(room.Item("BORIS_INV", "mcBorisInv"));
    room.Item("PUERTA_JAULA", "mcPuertaJaula").IgnoresPointer();
    room.Item(ATTACK, "mcAtaqueMaquina02").IgnoresPointer();
    room.Item(CAGE, "mcJaulaVidrio").IgnoresPointer();
    PickUp(room.Item("LLAVE_INGLESA", "mcLlaveInglesa"), LEFT, "AgachaPerfil");

    LinkButton(room, "BOTON_DUSTO_SAMMY", "mcBotonDustoSammy", "DUSTO");
    IntroArrow(room, "DERECHA", "MAQUINA");
    ClimbUp(room.Item(WAY_UP, "mcFlechaSubir"));
    ClimbDown(room.Item(WAY_DOWN, "mcFlechaBajar"));
    GoBack(room.Item(WAY_BACK, "mcFlechaIzquierda"));

    // Most of these wait for a flow to show them. mcDangerZone and mcZonaA are areas that
    // positions are tested against, so they do their work unseen.
    room.Hide({"mcMunecoBandyD", "mcTableroBandy", "mcMunecoBendyPatin", "mcMosntruoBendy",
               "mcFlechaBajar", "mcDangerZone", "mcMask", "mcMask2", "mcZonaA", "mcFlechaDerecha",
               "mcPuertaJaula", "mcLlaveInglesa"});
    room.SortRule({ATTACK, "VELA02", "VELA03", "VELA01", "LLAVE_INGLESA", GUARD_ON_FLOOR,
                   SKATEBOARD, "VELA05", "VELA04", PUDDLE, WAY_BACK, WOLF, CAGE, WAY_ON, BOARD,
                   "PUERTA_JAULA", WAY_UP, WAY_DOWN});
}

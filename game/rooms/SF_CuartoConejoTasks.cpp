/*
 * Builds the flows of a room split by a sleeping rabbit who catches whoever comes too near. She
 * can stack six bricks, climb them and jump, or lure Roger in with a carrot, after which the
 * rabbit is gone. Flags hold the state between flows: SUBIO_FICHAS while she is on the pile,
 * CRUZO_CONEJO for the side she is on, and DERROTO_PELUCHE once the way is free. The
 * PIERDE_PELUCHE flags tell the catching flow which losing screen to show. The number of bricks
 * placed is a counter, FICHAS_COLOCADAS, that must start at 0.
 */
#include "game/rooms/RoomScripts.h"
#include "game/world/Patterns.h"

namespace {

constexpr char RABBIT[] = "PELUCHE";
constexpr char PILE[] = "FICHAS_CONEJO";
constexpr char ROGER[] = "ROGER_CUARTO_CONEJO";
constexpr char CARROT[] = "ZANAHORIA_PISO";
constexpr char WALL[] = "PUERTA_ZOMBIE";
constexpr char LEFT_ARROW[] = "FLECHA_IZQUIERDA_CUARTO_CONEJO";
constexpr char RIGHT_ARROW[] = "FLECHA_DERECHA_CUARTO_CONEJO";
constexpr char DOWN_ARROW[] = "FLECHA_BAJA_FICHAS";
constexpr char JUMP_ARROW[] = "FLECHA_SALTA_FICHAS";

void Entry(Room& room) {
    Flow intro = room.Named("DELAY_CUARTO_CONEJO_INTRO");
    intro.Junction();
    // Once the rabbit is beaten, the choice jumps straight to A_CUARTO_CONEJO, the task that GoTo
    // adds below. Otherwise the zone around him is armed first and the same GoTo follows.
    intro.Then()
        .Decide("DECIDE_DERROTO_PELUCHE")
        .When("HAVE@DERROTO_PELUCHE", "A_CUARTO_CONEJO")
        .Else("ADD_ACTIVA_CHECKZONE_PELUCHE");
    intro.Branch("ADD_ACTIVA_CHECKZONE_PELUCHE").Remember("ACTIVA_CHECKZONE_PELUCHE");
    intro.GoTo("CUARTO_CONEJO", RIGHT, "mcFlechaIzquierda.mcTarget");
}

// The rabbit wakes up, takes whoever came too near under his arm and goes for a walk. Then she
// stands on her side of the room again.
void Caught(Room& room) {
    Flow caught = room.Named("DELAY_ATRAPA_PELUCHE");
    caught.Junction();
    caught.Then();
    caught.Play(RABBIT, "Despierta").Waits();
    caught.Sound("psicosis");
    // She turns towards him before the fright: standing in the hit area on the right she faces
    // left, anywhere else she faces right.
    caught.Decide("DECIDE_CONEJO_HIT_DERECHA")
        .When("HIT_CHAR@mcConejoHitDerecha", "ORIENTA_LEFT")
        .Else("ORIENTA_RIGHT");
    caught.As("CHAR_GSTOP_ASUSTA_CONEJO").Stop(CURRENT, "AsustaConejo").Holds(10);
    caught.Then().As("CHAR_GSTOP_ASUSTA_CONEJO2").Stop(CURRENT, "AsustaConejo2").Holds(30);
    caught.Then().Stop(RABBIT, "BajaBrazos").Holds(2);
    caught.Then().Junction();
    caught.Then();
    caught.Stop(RABBIT, "AtrapaYselde");
    caught.Hide(CURRENT).Holds(15);
    caught.Then().Play(RABBIT, "LlevaYselde").Waits().Holds(20);
    // Gives the end of the scene a name, so that the reset below can hang on it instead of on the
    // last turn.
    caught.Then().Junction("REINICIA_JUEGO");
    caught.Branch("ORIENTA_LEFT").Turn(LEFT);
    caught.Branch("ORIENTA_RIGHT").Turn(RIGHT);

    caught.After("REINICIA_JUEGO");
    // The screen tells her why she was caught. After a jump from the pile, PIERDE_PELUCHE_SALTO
    // leads to PelucheSalto; with none of the three flags set she gets the plain Peluche screen.
    caught.Decide("DECIDE_PIERDE_PELUCHE_GLOBO")
        .When("HAVE@PIERDE_PELUCHE_GLOBO", "SCREEN_PERDISTE_GLOBO")
        .When("HAVE@PIERDE_PELUCHE_SALTO", "SCREEN_PERDISTE_SALTO")
        .When("HAVE@CRUZO_CONEJO", "SCREEN_PERDISTE_CRUZO")
        .Else("SCREEN_PERDISTE");
    // Where she stands again depends only on CRUZO_CONEJO and not on the screen. A failed jump
    // before crossing puts her back at mcGuiaPoneFichas3, the spot where she sets the sixth brick.
    caught.Decide("DECIDE_CRUZO_CONEJO")
        .When("HAVE@CRUZO_CONEJO", "MUEVE_CURRENT_CHARACTER_START2")
        .Else("MUEVE_CURRENT_CHARACTER_PONE_FICHAS3");
    caught.Show(CURRENT);
    // A jump ends here without passing through ClimbDown, so this flow has to undo what ClimbUp
    // did: her depth, the two exit arrows, SUBIO_FICHAS and the input block.
    caught.Forward(CURRENT, false);
    caught.Show(LEFT_ARROW);
    caught.Show(RIGHT_ARROW);
    caught.Forget("SUBIO_FICHAS");
    caught.Turn(RIGHT);
    caught.Stop(RABBIT, "Normal");
    caught.ReleaseInput();
    caught.Remember("ACTIVA_CHECKZONE_PELUCHE");
    // Both reasons are dropped, or the next plain catch would show the same screen again.
    caught.Forget("PIERDE_PELUCHE_GLOBO");
    caught.Forget("PIERDE_PELUCHE_SALTO");

    caught.Branch("MUEVE_CURRENT_CHARACTER_PONE_FICHAS3").Place(CURRENT, "mcGuiaPoneFichas3");
    caught.Branch("MUEVE_CURRENT_CHARACTER_START2").Place(CURRENT, "mcGuiaStart2");
    caught.Branch("SCREEN_PERDISTE").Screen("mcPerdiste", "Peluche");
    caught.Branch("SCREEN_PERDISTE_GLOBO").Screen("mcPerdiste", "PelucheGlobo");
    caught.Branch("SCREEN_PERDISTE_SALTO").Screen("mcPerdiste", "PelucheSalto");
    caught.Branch("SCREEN_PERDISTE_CRUZO").Screen("mcPerdiste", "PelucheCruzo");
    // Only one screen branch runs, so the music waits for whichever of the four it was.
    caught.After("")
        .ResumeMusic()
        .OrAfter("SCREEN_PERDISTE")
        .OrAfter("SCREEN_PERDISTE_GLOBO")
        .OrAfter("SCREEN_PERDISTE_SALTO")
        .OrAfter("SCREEN_PERDISTE_CRUZO");
}

// Roger comes for the giant carrot, and the rabbit has somebody to cuddle for good.
void RogerComes(Room& room) {
    Flow comes = room.Named("DELAY_CUARTO_CONEJO_ENTRA_ROGER");
    comes.Junction();
    comes.Then();
    // Roger walks right up to the rabbit. The zone is switched off because this flow plays its own
    // catch and must not set off DELAY_ATRAPA_PELUCHE as well.
    comes.Remember("DESACTIVA_CHECKZONE_PELUCHE");
    comes.Place(ROGER, "mcGuiaInicioRoger");
    comes.Place("YSELDE_CUARTO_CONEJO", "mcGuiaInicioRoger");
    comes.GoTo("CUARTO_CONEJO", LEFT);
    comes.Mask("mcRoger", "mcMaskConejo");
    comes.As("CAMINAR_ROGER_START2").WalkTo("mcGuiaStart2", LEFT).By("mcRoger");
    comes.Then().Say("COMENTA_PINTA")->PopUpStyle = "B";
    comes.Then().As("CAMINAR_ROGER_ATRAPA").WalkTo("mcGuiaRogerAtrapa", LEFT);
    comes.Then();
    comes.Play(RABBIT, "Despierta").Waits();
    comes.Sound("psicosis");
    comes.Stop(ROGER, "Asusta");

    // The arms come down only when both are ready: Roger has taken fright and the rabbit has
    // finished waking up.
    comes.After("ROGER_CUARTO_CONEJO_GSTOP_ASUSTA")
        .Stop(RABBIT, "BajaBrazos")
        .Holds(2)
        .AndAfter("PELUCHE_GPLAY_DESPIERTA");
    comes.Then().Junction();
    comes.Then();
    comes.Stop(RABBIT, "AtrapaRoger").Holds(15);
    comes.Hide(CURRENT).Holds(20);
    comes.Then().Play(RABBIT, "LlevaRoger").Waits().Holds(20);

    comes.Then();
    comes.Hide(RABBIT);
    comes.HideClip("mcLineasPeluche");
    // Roger is gone with the rabbit, so control goes to her before she walks in. The mask is
    // needed only for that walk and comes off right after it.
    comes.Control("mcYselde");
    comes.Then();
    comes.Mask("mcYselde", "mcMaskConejo");
    comes.As("CAMINAR_START2").WalkTo("mcGuiaStart2", LEFT);
    comes.Then();
    comes.Unmask("mcYselde");
    comes.Say("COMENTA_ENGANO");
    comes.Then();
    comes.FadeOut(CARROT, 10);
    comes.Remember("DERROTO_PELUCHE");
    // Hangs on the task that FadeOut created, so the carrot is hidden once it has faded and not at
    // the same moment.
    comes.After("APAGA_ZANAHORIA_PISO").Hide(CARROT);
}

// Using the carrot on the rabbit, beside the pile or on the wrong side starts this one flow, which
// sorts out the cases itself.
void ThrowCarrot(Room& room) {
    Flow carrot = room.Named("DELAY_CUARTO_CONEJO_LANZA_ZANAHORIA");
    carrot.Junction();
    // Whatever its name says, this choice tests VIO_ROGER: before she has seen him she keeps the
    // carrot and only makes a remark.
    carrot.Then()
        .Decide("DECIDE_CRUZO_CONEJO")
        .When("DONTHAVE@VIO_ROGER", "COMENTA_VIO")
        .Else("DECIDE_TARGET_ITEM");
    carrot.Branch("COMENTA_VIO").Say("COMENTA_VIO");
    // The throw works only from beside the pile. With AUX_FICHAS as the target she walks and
    // throws; with the rabbit or AUX2 she says COMENTA_LADO and keeps the carrot.
    carrot.Branch("DECIDE_TARGET_ITEM")
        .Decide()
        .When("TARGET_ITEM@AUX_FICHAS", "CAMINAR_LANZA_ZANAHORIA")
        .Else("COMENTA_LADO");
    carrot.Branch("COMENTA_LADO").Say("COMENTA_LADO");

    carrot.Branch("CAMINAR_LANZA_ZANAHORIA").WalkTo("mcGuiaLanzaZanahoria", LEFT);
    carrot.HideClip("mcEquisZanahoria");
    carrot.Junction();
    carrot.Then();
    carrot.Turn(RIGHT);
    carrot.As("CHAR_GPLAY_LANZA_ZANAHORIA").Play(CURRENT, "LanzaZanahoria").Waits();
    carrot.Lose("ZANAHORIA");
    carrot.After("CHAR_GPLAY_LANZA_ZANAHORIA").Junction();
    carrot.Then();
    // The carrot on the floor appears after the throwing clip has ended, so that it is not seen
    // twice.
    carrot.Show(CARROT);
    carrot.Turn(LEFT);
    carrot.Remember("PUSO_ZANAHORIA");
}

void ThrowPotion(Thing carrot) {
    Flow potion = carrot.OnUse("POCIMA");
    // Without CONTO_SABOR she only comments and the potion is not used up.
    potion.Decide("DECIDE_CONTO_SABOR")
        .When("HAVE@CONTO_SABOR", "CAMINAR_LANZA_ZANAHORIA")
        .Else("COMENTA_GRANDE_2");
    potion.Branch("COMENTA_GRANDE_2").Say("COMENTA_GRANDE_2");

    potion.Branch("CAMINAR_LANZA_ZANAHORIA").WalkTo("mcGuiaLanzaZanahoria", LEFT);
    potion.Junction();
    potion.Then();
    potion.Turn(RIGHT);
    potion.As("CHAR_GPLAY_LANZA_SUSTANCIA").Play(CURRENT, "LanzaSustancia").Waits();
    potion.Lose("POCIMA");
    // Growing starts when the throw is over, and LANZO_POCIMA is set only after the carrot has
    // grown.
    potion.After("CHAR_GPLAY_LANZA_SUSTANCIA");
    potion.Turn(LEFT);
    potion.Play(CARROT, "Crece").Waits();
    potion.Then();
    potion.Say("COMENTA_GRANDE");
    potion.Remember("LANZO_POCIMA");
}

// Piece by piece, from where she reaches the top.
void PlaceBrick(Thing place) {
    Flow brick = place.OnUse("FICHA_LEGO");
    // The count before placing picks the spot: 0 to 2 the first, 3 and 4 the second, 5 the third.
    // With 6 bricks in place no case fits, and the empty Else names no branch to walk to.
    brick.Decide("DECIDE_ZONE")
        .When("DYNVAR@FICHAS_COLOCADAS=0", "CAMINAR_PONE_FICHAS1")
        .When("DYNVAR@FICHAS_COLOCADAS=1", "CAMINAR_PONE_FICHAS1")
        .When("DYNVAR@FICHAS_COLOCADAS=2", "CAMINAR_PONE_FICHAS1")
        .When("DYNVAR@FICHAS_COLOCADAS=3", "CAMINAR_PONE_FICHAS2")
        .When("DYNVAR@FICHAS_COLOCADAS=4", "CAMINAR_PONE_FICHAS2")
        .When("DYNVAR@FICHAS_COLOCADAS=5", "CAMINAR_PONE_FICHAS3")
        .Else();
    brick.Branch("CAMINAR_PONE_FICHAS1").WalkTo("mcGuiaPoneFichas1", RIGHT);
    brick.Branch("CAMINAR_PONE_FICHAS2").WalkTo("mcGuiaPoneFichas2", RIGHT);
    brick.Branch("CAMINAR_PONE_FICHAS3").WalkTo("mcGuiaPoneFichas3", RIGHT);
    // The three walks meet here, so that reaching out and placing are written once for whichever
    // spot was chosen.
    brick.Branch("ESTIRA_MANO_PERFIL")
        .Stop(CURRENT, "EstiraManoPerfil")
        .Holds(10)
        .OrAfter("CAMINAR_PONE_FICHAS1")
        .OrAfter("CAMINAR_PONE_FICHAS2")
        .OrAfter("CAMINAR_PONE_FICHAS3");
    brick.Lose("FICHA_LEGO");
    // The count goes up before the pile changes its picture, because the label is built from it.
    // With 4 bricks placed she walks to the second spot, the counter becomes 5 and the pile shows
    // F5.
    brick.Add("INC_FICHAS_COLOCADAS", "VAR", "INC", "FICHAS_COLOCADAS");
    brick.Show(PILE);
    brick.As("FICHAS_CONEJO_GSTOP_2").Stop(PILE, "F<FICHAS_COLOCADAS>");
    brick.Turn(RIGHT);
}

// Up there she can only climb down, jump, or take off with the balloon.
void ClimbUp(Thing pile) {
    Flow climb = pile.OnClick();
    // Only the full pile of 6 can be climbed; with fewer she just makes a remark.
    climb.Decide("DECIDE_FICHAS_COLOCADAS")
        .When("DYNVAR@FICHAS_COLOCADAS=6", "DUMMY_SUBE")
        .Else("COMENTA_FICHAS");
    climb.Branch("COMENTA_FICHAS").Say("COMENTA_FICHAS");

    climb.Branch("DUMMY_SUBE").Junction();
    climb.Forward(CURRENT);
    climb.Hide(LEFT_ARROW);
    climb.Hide(RIGHT_ARROW);
    // While the input is blocked, these two arrows must still answer, or she could not get down.
    // The names are written out here and have to match DOWN_ARROW and JUMP_ARROW.
    climb.BlockInput(false)->Locks.EnabledMenuItems = "FLECHA_BAJA_FICHAS;FLECHA_SALTA_FICHAS";
    climb.WalkTo("mcGuiaSubeFichas", RIGHT);
    climb.Then().As("CHAR_GPLAY_SUBE_FICHAS").Play(CURRENT, "SubeFichas").Waits();
    climb.Then();
    climb.Show(DOWN_ARROW);
    climb.Show(JUMP_ARROW);
    // Holds as long as she is up there. ClimbDown forgets it, and so does Caught after a jump.
    climb.Remember("SUBIO_FICHAS");
}

// The counterpart of ClimbUp: whatever that changes for the time on the pile has to be taken back
// here. The exit arrows return only after she has reached the floor.
void ClimbDown(Thing arrow) {
    Flow climb = arrow.OnClick();
    climb.Junction();
    climb.Then();
    climb.ReleaseInput();
    climb.Hide(DOWN_ARROW);
    climb.Hide(JUMP_ARROW);
    climb.As("CHAR_GPLAY_BAJA_FICHAS").Play(CURRENT, "BajaFichas").Waits();
    climb.Then();
    climb.Show(LEFT_ARROW);
    climb.Show(RIGHT_ARROW);
    climb.Turn(RIGHT);
    climb.Forget("SUBIO_FICHAS");
    climb.Forward(CURRENT, false);
}

// Into the rabbit's arms.
void JumpOff(Thing arrow) {
    Flow jump = arrow.OnClick();
    jump.Junction();
    jump.Then();
    // The target is the jump arrow she has just clicked, so with the line below both arrows are
    // gone before she leaps.
    jump.As("OCULTA_TARGET").Hide(TARGET);
    jump.Hide(DOWN_ARROW);
    // Set before the clip plays, so that Caught finds it when it chooses the screen. This flow
    // does not start the catch itself.
    jump.Remember("PIERDE_PELUCHE_SALTO");
    jump.As("CHAR_GPLAY_SALTA_FICHAS").Play(CURRENT, "SaltaFichas").Waits();
    jump.Then().Junction();
    jump.Then();
    jump.Snap(CURRENT);
    jump.Turn(RIGHT);
}

// Shared by both jumps. The wall's clip plays the whole leap while she is hidden; then the wall is
// left in the pose given by the last argument and she is shown at mcGuiaRebota.
void Bounce(Flow& flow, const std::string& wayOver, const std::string& after) {
    flow.Hide(CURRENT);
    flow.Play(WALL, wayOver).Waits();
    flow.Then();
    flow.Show("RESORTERA_ZOMBIE");
    flow.Stop(WALL, after);
    flow.Show(CURRENT);
    flow.Place(CURRENT, "mcGuiaRebota");
    flow.Turn(RIGHT);
}

// Over the wall of the graveyard, once there is a reason to jump.
void HopOnPogoStick(Thing pogoStick) {
    Flow hop = pogoStick.OnBox();
    hop.Decide("DECIDE_USAR_RESORTERA").When("HAVE@USAR_RESORTERA", "DUMMY").Else("MSJ_PANEL");
    hop.Branch("MSJ_PANEL").Say("MSJ_PANEL");
    hop.Branch("DUMMY").Junction();
    // The reason to jump is used up together with the stick, and USO_RESORTERA remains as the
    // record of it.
    hop.Forget("USAR_RESORTERA");
    hop.Remember("USO_RESORTERA");
    hop.Lose("RESORTERA");
    // With LIMPIO_PORTON the wall plays Rebote02 and ends as SoloPorton; without it, Rebote and
    // then Normal.
    hop.Decide("DECIDE_LIMPIO_PORTON").When("HAVE@LIMPIO_PORTON", "DUMMY_3").Else("DUMMY_2");
    hop.Branch("DUMMY_2").Junction();
    Bounce(hop, "Rebote", "Normal");
    hop.Branch("DUMMY_3").Junction();
    Bounce(hop, "Rebote02", "SoloPorton");
}

void TieRope(Thing plunger) {
    Flow rope = plunger.OnUse("SOGA02").After(START_INV);
    rope.Junction();
    rope.Then();
    rope.Lose("SOGA02");
    // The plunger remains the same item, CHUPON, and only gets a new look and name. Other flows
    // can tell that the rope is on it from CHUPON_SOGA.
    rope.Look("CHUPON", "Soga");
    rope.As("CAMBIA_INFO_CHUPON").Rename("CHUPON");
    rope.Remember("CHUPON_SOGA");
}

// Arrows put her at the exit at once; as long as the rabbit sits in between, she walks into his
// arms instead.
void LeaveLeft(Thing arrow) {
    Flow leave = arrow.OnClick();
    // Only the exit beyond the rabbit is barred. After she has crossed, going left would lead past
    // him, so CAMINAR2 turns off the direct walk; before that the left exit is on her own side.
    leave.Decide("DECIDE_DERROTO_PELUCHE")
        .When("HAVE@DERROTO_PELUCHE", "CAMINAR")
        .When("HAVE@CRUZO_CONEJO", "CAMINAR2")
        .Else("CAMINAR");
    leave.Branch("CAMINAR2").WalkToTarget(LEFT)->DirectWalk = false;
    leave.Branch("CAMINAR").WalkToTarget(LEFT);
    leave.After("").GoTo("CUARTO_BRUNAL", LEFT).OrAfter("CAMINAR").OrAfter("CAMINAR2");
}

void LeaveRight(Thing arrow) {
    Flow leave = arrow.OnClick();
    // The mirror image of LeaveLeft: here the way is barred until she has crossed or the rabbit is
    // beaten.
    leave.Decide("DECIDE_DERROTO_PELUCHE")
        .When("HAVE@DERROTO_PELUCHE", "CAMINAR")
        .When("HAVE@CRUZO_CONEJO", "CAMINAR")
        .Else("CAMINAR2");
    leave.Branch("CAMINAR2").WalkToTarget(RIGHT)->DirectWalk = false;
    leave.Branch("CAMINAR").WalkToTarget(RIGHT);
    leave.As("DELAY_INTRO").Start("DELAY_CUARTO_ROGER_INTRO", "DELAY_CUARTO_ROGER");
}

void NewGame(Room& room) {
    Flow newGame = TryOut(room, {"HELIO", "GLOBO"});
    // Six bricks and a count of 0 belong together, since PlaceBrick spends one brick for each step
    // of the counter and ClimbUp opens at 6.
    newGame.Gain("FICHA_LEGO")->InvMultipleCount = 6;
    newGame.Gain("ZANAHORIA");
    newGame.Gain("POCIMA");
    newGame.Add("SET_FICHAS_COLOCADAS", "VAR", "SET", "FICHAS_COLOCADAS")->Value = "0";
    newGame.As("DELAY_INTRO").Start("DELAY_CUARTO_CONEJO_INTRO");
}

}  // namespace

// A giant plush rabbit sleeps in the middle of the room. Nobody gets past him on foot.
void SF_CuartoConejoTasks(Room& room) {
    room.Scene->UseSortRules = true;
    NewGame(room);
    RogerComes(room);
    ThrowCarrot(room);
    Entry(room);
    Caught(room);
    // The zone runs the flow that Caught registers, so the two names must agree.
    DangerZone(room, "PELUCHE", "mcDangerZone", "DELAY_ATRAPA_PELUCHE");

    NoClick(room.Character("YSELDE_CUARTO_CONEJO", "mcYselde"));
    NoClick(room.Character(ROGER, "mcRoger"));
    Thing rabbit = room.Item(RABBIT, "mcPeluche");
    rabbit.OnClick().Say("COMENTA_CONFIANZA");
    rabbit.OnUse("PERFUME_INV").Say("COMENTA_MANERA");
    rabbit.OnUse("ZANAHORIA").Start("DELAY_CUARTO_CONEJO_LANZA_ZANAHORIA");

    ClimbUp(room.Item(PILE, "mcFichasConejo"));
    room.Item("FICHA_LEGO", "mcFichaLego").IgnoresPointer()->IsMultiple = true;
    // One invisible spot serves the bricks and the carrot. Its name is what ThrowCarrot compares
    // the target with.
    Thing besidePile = room.Item("AUX_FICHAS", "mcAuxFichas").IgnoresPointer();
    besidePile.OnUse("ZANAHORIA")
        .As("DELAY_LANZA_FICHA")
        .Start("DELAY_CUARTO_CONEJO_LANZA_ZANAHORIA");
    PlaceBrick(besidePile);
    ClimbDown(room.Item(DOWN_ARROW, "mcFlechaBajaFichas"));
    JumpOff(room.Item(JUMP_ARROW, "mcFlechaSaltaFichas"));
    room.Item("GLOBO_VUELA", "mcGloboVuela").IgnoresPointer();
    Thing wrongSide = room.Item("AUX2", "mcAux2").IgnoresPointer();
    wrongSide.OnUse("ZANAHORIA")
        .As("DELAY_LANZA_FICHA")
        .Start("DELAY_CUARTO_CONEJO_LANZA_ZANAHORIA");
    ThrowPotion(room.Item(CARROT, "mcZanahoriaPiso").IgnoresPointer());

    Thing pogoStick = room.Item("RESORTERA", "mcResortera");
    PickUp(pogoStick, RIGHT, "AgachaPerfil");
    HopOnPogoStick(pogoStick);
    Thing plunger = room.Item("CHUPON", "mcChupon");
    PickUp(plunger, BACK, "AgachaEspalda");
    TieRope(plunger);
    PickUp(room.Item("PIEDRA", "mcPiedra"), RIGHT, "AgachaPerfil");
    PickUp(room.Item("LAMPA", "mcLampa"), RIGHT, "AgachaPerfil");

    LinkButton(room, "BOTON_YSELDE_CONEJO", "mcBotonYseldeConejo", "YSELDE");
    LeaveLeft(room.Item(LEFT_ARROW, "mcFlechaIzquierda"));
    LeaveRight(room.Item(RIGHT_ARROW, "mcFlechaDerecha"));

    // Most of these are shown later by the flows above, such as the pile with its first brick.
    // mcConejoHitDerecha stays out of sight and serves Caught as an area to test her position
    // against.
    room.Hide({"mcFichasConejo", "mcConejoHitDerecha", "mcFlechaBajaFichas", "mcFlechaSaltaFichas",
               "mcGloboVuela", "mcZanahoriaPiso", "mcMaskConejo", "mcDangerZone",
               "mcEquisZanahoria"});
    room.SortRule({"GLOBO_VUELA", PILE, DOWN_ARROW, JUMP_ARROW, LEFT_ARROW, RIGHT_ARROW, RABBIT,
                   "RESORTERA"});
}

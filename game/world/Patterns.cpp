/*
 * Builds the recurring flows of the room scripts from the words of Room.h. The functions declare
 * tasks while the game loads; the engine plays them later. A Flow remembers which step the next
 * tasks wait for, so tasks added without a Then between them wait for the same step. That is why
 * helpers that extend a flow take it by reference, and why several end with Then or After: the
 * caller's next task goes on from there. Task and item names are joined from strings, and other
 * steps refer to them by exactly these names.
 */
#include "game/world/Patterns.h"

#include <map>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "game/world/Channels.h"
#include "stage/Clip.h"

namespace {

// What the task that shows a pose is called.
std::string PoseTask(const std::string& pose) {
    // Two poses share ESTIRA_PERFIL. A pose that is not listed is just put in capitals, so
    // "Asustado" gives "ASUSTADO".
    static const std::map<std::string, std::string> kNames = {
        {"AgachaPerfil", "AGACHA_PERFIL"},       {"AgachaEspalda", "AGACHA_ESPALDA"},
        {"EstiraManoPerfil", "ESTIRA_PERFIL"},   {"EstiraPerfil", "ESTIRA_PERFIL"},
        {"EstiraManoEspalda", "ESTIRA_ESPALDA"}, {"EmpinaEspalda", "EMPINA_ESPALDA"},
    };
    auto found = kNames.find(pose);
    return found == kNames.end() ? ToUpper(pose) : found->second;
}

// Up to the moment in which the thing changes hands.
void Reach(Flow& flow, const std::string& side, const std::string& pose) {
    flow.WalkToTarget(side);
    flow.Then().As(PoseTask(pose)).Stop(CURRENT, pose).Holds(10);
    // Leaves the flow waiting for the pose. Without this, a Gain that the caller adds would wait
    // for the walk only and come together with the pose.
    flow.Then();
}

struct Exit {
    std::string Side;
    std::string Clip;
};

Exit ExitOf(const std::string& direction) {
    static const std::map<std::string, Exit> kExits = {
        {"IZQUIERDA", {LEFT, "mcFlechaIzquierda"}},
        {"DERECHA", {RIGHT, "mcFlechaDerecha"}},
        {"ARRIBA", {BACK, "mcFlechaArriba"}},
        {"ABAJO", {FRONT, "mcFlechaAbajo"}},
    };
    auto found = kExits.find(direction);
    // No room has an arrow of another name, which the content check tells.
    return found == kExits.end() ? Exit{FRONT, "mcFlecha" + direction} : found->second;
}

Flow ArrowFlow(Room& room, const std::string& direction) {
    Exit exit = ExitOf(direction);
    // In the room "PREVIO_RYUK", "ABAJO" gives the item FLECHA_ABAJO_CUARTO_PREVIO_RYUK on the
    // clip mcFlechaAbajo, and the character walks to its FRONT side.
    Flow flow = room.Item("FLECHA_" + direction + "_CUARTO_" + room.Name, exit.Clip).OnClick();
    flow.WalkToTarget(exit.Side);
    flow.Then();
    return flow;
}

Step Watcher(Room& room, const std::string& name, const std::string& task,
             const std::string& subKind, const std::string& flow) {
    // After("") takes away the usual wait for START, so the watcher does not hang on a step of its
    // flow. The actions below switch it: a countdown "RYUK" listens to ACTIVA_TIMER_RYUK and
    // DESACTIVA_TIMER_RYUK.
    Step watcher = room.Named(name).After("").Add(task, "EVENT", subKind);
    watcher->OnlyInOwnScene = true;
    watcher->EnableAction = "ACTIVA_" + name;
    watcher->DisableAction = "DESACTIVA_" + name;
    watcher->FriendToLunch = flow;
    return watcher;
}

}  // namespace

Flow TryOut(Room& room, std::initializer_list<const char*> carried) {
    Flow newGame = room.OnNewGame();
    newGame.Junction();
    newGame.Then();
    // Each thing waits for the junction, not for the thing before it. With an empty list the
    // caller still gets a flow that goes on from the junction.
    for (const char* item : carried) newGame.Gain(item);
    return newGame;
}

Flow PickUp(Thing thing, const std::string& side, const std::string& pose) {
    Flow flow = thing.OnClick();
    Reach(flow, side, pose);
    // The thing itself goes to the inventory under its own ID, so nothing has to be hidden here,
    // unlike in TakeOver.
    flow.Gain(thing->ID);
    flow.Rename();
    flow.As("CHAR_" + side).Turn(side);
    return flow;
}

Flow TakeOver(Thing thing, const std::string& side, const std::string& pose,
              const std::string& gained) {
    Flow flow = thing.OnClick();
    Reach(flow, side, pose);
    // What is carried afterwards is another item, so the clicked one has to vanish from the room
    // separately.
    flow.As("OCULTA_TARGET").Hide(TARGET);
    flow.Gain(gained);
    flow.As("CHAR_" + side).Turn(side);
    return flow;
}

void ReachAt(Flow& flow, const std::string& guide, const std::string& side,
             const std::string& pose) {
    flow.WalkTo(guide, side);
    flow.Then().Stop(CURRENT, pose).Holds(10);
    flow.Then();
}

Flow TakeMatch(Thing match, const std::string& side, const std::string& pose) {
    Flow flow = match.OnClick();
    // The check comes before the walk: whoever has a match already makes a remark and stays where
    // they are.
    flow.Decide("DECIDE_YA_CERILLO")
        .When("CURCHAR_HAS_ITEM@FOSFORO", "COMENTA_YA_CERILLO")
        .Else("CAMINAR");
    flow.Branch("COMENTA_YA_CERILLO").Say("COMENTA_YA_CERILLO");
    flow.Branch("CAMINAR");
    Reach(flow, side, pose);
    if (match->ID != "FOSFORO") flow.As("OCULTA_TARGET").Hide(TARGET);
    flow.Gain("FOSFORO");
    // The same item serves for every match, so its look, its caption and PRENDIO_FOSFORO are set
    // back; otherwise a new match could keep the state of the last one.
    flow.As("FOSFORO_NORMAL").Look("FOSFORO", "Normal");
    flow.As("CAMBIA_INFO_FOSFORO").Rename("FOSFORO");
    flow.Forget("PRENDIO_FOSFORO");
    flow.As("CHAR_" + side).Turn(side);
    return flow;
}

Thing NoClick(Thing thing) {
    thing.OnClick();
    return thing;
}

Flow ExitArrow(Room& room, const std::string& direction, const std::string& scene,
               const std::string& side, const std::string& guide) {
    Flow flow = ArrowFlow(room, direction);
    flow.GoTo(scene, side, guide);
    return flow;
}

Flow IntroArrow(Room& room, const std::string& direction, const std::string& targetRoom) {
    Flow flow = ArrowFlow(room, direction);
    std::string holder = "DELAY_CUARTO_" + targetRoom;
    // The flow that is queued belongs to the other room, so its holder is named too. That room's
    // script has to declare it with Named, as DELAY_CUARTO_, the room and _INTRO.
    flow.As("DELAY_INTRO").Start(holder + "_INTRO", holder);
    return flow;
}

void LinkButton(Room& room, const std::string& name, const std::string& clip,
                const std::string& vexling) {
    room.Item(name, clip)
        .OnClick()
        .Add("LINK_KETTARO", "LINK_YOUTUBE", "0", ChannelOf(vexling).Name);
    // Looked up once, while the room is declared, so the address has to be set by then. The item
    // and its flow exist in either case.
    if (engine->Game->VideoChannelsUrl.empty()) room.Hide({clip.c_str()});
}

void Scare(Flow& flow) {
    flow.LockFace("Asustado");
    flow.Sound("cartoon_sorprende");
}

void CalmDown(Flow& flow, const std::string& character) {
    // Undoes the lock that Scare sets; the face is released as well as changed.
    flow.ReleaseFace(character);
    flow.Face("Normal", character);
}

Step Countdown(Room& room, const std::string& name, int seconds, const std::string& flow) {
    Step watcher = Watcher(room, "TIMER_" + name, "TIMER_TASK", "TIMER", flow);
    watcher->PauseAction = "PAUSA_TIMER_" + name;
    watcher->TimerSeconds = seconds;
    // All countdowns share this one clip of the root.
    watcher->mcTimer = engine->Root->Child("mcTimer");
    return watcher;
}

Step DangerZone(Room& room, const std::string& name, const std::string& zoneClip,
                const std::string& flow) {
    Step watcher = Watcher(room, "CHECKZONE_" + name, "CHECK_TASK", "HIT_CHAR", flow);
    watcher->HitMovie = zoneClip;
    // Needs no ACTIVA_ action to begin; DESACTIVA_CHECKZONE_ and the name still switch it off.
    watcher->AutoStart = true;
    return watcher;
}

Flow LoseFlow(Room& room, const std::string& name, int causes, const std::string& label,
              int pause) {
    Flow flow = room.Named("DELAY_CUARTO_" + room.Name + "_PIERDE");
    flow.Junction("REINICIA_JUEGO").Holds(pause);
    // Kept as a Step, so that the loop can go on adding conditions to it while the flow moves on
    // to the branches.
    Step decide = flow.Then().Decide("DECIDE_PIERDE_" + name);
    for (int cause = 1; cause <= causes; cause++) {
        std::string number = std::to_string(cause);
        std::string screen = "SCREEN_PERDISTE_" + number;
        // With the name "RYUK" and the label "ryuk", cause 2 tests HAVE@PIERDE_RYUK_2 and leads to
        // SCREEN_PERDISTE_2, which shows "ryuk2". The conditions stand in order, so the lower
        // number comes first if two causes hold.
        decide.When("HAVE@PIERDE_" + name + "_" + number, screen);
        flow.Branch(screen).Screen("mcPerdiste", label + number);
    }
    decide.Else();
    // Back to the junction: what the script adds waits for the pause, not for one of the screens.
    flow.After("REINICIA_JUEGO");
    return flow;
}

void EndLoseFlow(Flow& flow, const std::string& name, int causes) {
    flow.After("REINICIA_JUEGO");
    for (int cause = 1; cause <= causes; cause++)
        flow.Forget("PIERDE_" + name + "_" + std::to_string(cause));
    // The decision picks one screen, so the music must not wait for a fixed one. After("") leaves
    // the parent out, and each OrAfter names a screen that suffices alone. `causes` has to be the
    // number given to LoseFlow.
    Step music = flow.After("").ResumeMusic();
    for (int cause = 1; cause <= causes; cause++)
        music.OrAfter("SCREEN_PERDISTE_" + std::to_string(cause));
}

void TakeErrandBack(Flow& flow) {
    // There is no Then in here, so all these steps wait for the step at which the caller left the
    // flow.
    flow.As("CELULAR_INV_NORMAL").Look("CELULAR_INV", "Normal");
    flow.Turn(RIGHT, "GANADOR1_CUARTO_PREVIO_JASON");
    flow.Add("DISPLAY_ALL", "INVENTORY", "DISPLAY_OWNER", false);
    flow.Lose("CELULAR_INV");
    flow.Lose("LAPICERO_LIBRO_INV");
    flow.Lose("LIBRO_RYUK_INV");
}

void LoseWith(Flow& flow, const std::string& cause) {
    // The ID is kept because a flow that already has a REINICIA_JUEGO gives the next one a number;
    // the last line must return to this very junction.
    std::string restart = flow.Then().Junction("REINICIA_JUEGO")->ID;
    Step screen = flow.Then().Add("SCREEN_PERDISTE", "SCREEN");
    screen->MovieName = "mcPerdiste";
    screen->Label = cause;
    flow.Then().ResumeMusic();
    flow.After(restart);
}

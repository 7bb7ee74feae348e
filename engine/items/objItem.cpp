/*
 * Builds an item around its clip, remembers how the clip began and can put it back to that state.
 * The constructor finds out whether the clip is a character, links the clip and its graph back to
 * the item, hides the parts that players should not see and lets the floor listen for presses. Its
 * steps build on each other: the frame comes before the lookups and measures, and IsCharacter
 * before the helpers that read it. The other methods work on the clip that was set up there.
 */
#include "engine/items/objItem.h"

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/core/Stop.h"
#include "engine/core/TesterTools.h"
#include "engine/text/objVoice.h"
#include "engine/world/Registry.h"

namespace {

constexpr const char* kIgnoredByPointer[] = {"mcDrag",  "mcFront",  "mcBase",  "mcTarget",
                                             "mcPanel", "mcSincro", "mcSombra"};

// Exit arrows stand for a way out of the room, so one can always walk over them. An arrow with a
// second frame is a thing that can be taken along.
bool IsExitArrow(const objItem& item) {
    // A clip named "mcFlechaA" with one frame is an exit; with two frames it is logged and treated
    // as a common thing. An ID that starts with FLECHA counts too, again only with one frame.
    bool hasOneFrame = item.mc->Frames() == 1;
    if (item.mc->Name.starts_with("mcFlecha") && !hasOneFrame)
        WriteLog("La flecha: " + item.ID +
                 " tiene base bloqueable porque es item que va a inventario");
    return hasOneFrame && (item.ID.starts_with("FLECHA") || item.mc->Name.starts_with("mcFlecha"));
}

void RememberStart(objItem& item) {
    const stage::Clip& clip = *item.mc;
    item.StartX = clip.X;
    item.StartY = clip.Y;
    item.StartWidth = clip.Width();
    item.StartHeight = clip.Height();
    item.StartXScale = clip.ScaleX;
    item.StartYScale = clip.ScaleY;
    item.StartAlpha = clip.Alpha;
    // The scale is kept in the clip's record as well, for code that holds the clip and not the
    // item.
    clip.Data->OriginalScaleX = clip.ScaleX;
    clip.Data->OriginalScaleY = clip.ScaleY;
}

// Some parts are there to be measured or pressed, not to be seen.
void HideFromPlayers(const objItem& item) {
    // An auxiliary thing marks a place of its room. Developers see it faintly.
    bool isAux = item.mc->Name.starts_with("mcAux");
    if (stage::Clip* graph = item.mc->Child("mcGraph"); graph && (isAux || item.IsCharacter))
        graph->Alpha = isAux && engine->Game->IsLocal ? 0.2 : 0;
    if (stage::Clip* touch = item.mc->Child("mcGraphTouch"); touch && !item.IsCharacter) {
        // PointedPart picks this part in the same mode, so it is there exactly when it should hear
        // the pointer. It stays transparent even then.
        touch->Visible = engine->Input->TouchMode;
        touch->Alpha = 0;
    }
}

}  // namespace

objItem::objItem(stage::Clip* clip, std::string name, char kind)
    : ID(std::move(name)), Tipo(kind), mc(clip) {
    // Items without a clip end here with the defaults from their declaration; everything below
    // uses mc.
    if (!mc) return;
    if (mc->Class()) ExportMovieName = mc->Class()->Name;
    // Done before the lookups and RememberStart, so that parts and start size are taken on this
    // frame. The floor keeps the frame it has.
    if (Tipo != 'T') mc->GotoAndStop("Escenary");
    stage::Clip* graph = mc->Child("mcGraph");
    IsCharacter = mc->Child("mcBlock") != nullptr;
    // The item is only half made at this call: ID, Tipo, mc and ExportMovieName are set, but the
    // start values and the room are not.
    if (IsCharacter) EnsureMovieCharacter(this);
    if (IsCharacter && !graph) {
        WriteLog("FATAL ERROR: El caracter: " + ID + " no tiene mcGraph");
        // Construction goes on after this, so the steps below must still allow for a null graph.
        engine->AbortLoad = true;
    }
    AlwaysWalkable = IsExitArrow(*this);
    RememberStart(*this);

    for (stage::Clip* part : {mc, graph}) {
        if (!part) continue;
        part->Data->ParentObject = this;
        // NullTask stands for "no task drives this clip"; the clip markers test for it.
        part->Data->Task = engine->NullTask;
    }
    HideFromPlayers(*this);
    if (graph && Tipo != 'T') {
        ShowFrame(graph, curGraphFrame);
        HideAuxMovies();
    }
    for (const char* part : kIgnoredByPointer)
        if (stage::Clip* child = mc->Child(part))
            child->TakesInput = child->ChildrenTakeInput = false;

    if (Tipo == 'T') {
        mc->TakesInput = true;
        // The floor listens from the start, apart from AddMouseEvents. The listener keeps this
        // pointer, so the item must stay at its address while the clip can be pressed.
        mc->Listen(stage::EventKind::Down, "item", [this](stage::Event&) { OnTerrainPress(); });
    }
}

std::optional<std::string> objItem::Caption() const {
    return Messages.Pick(engine->LanguageNumber);
}

// Not the same list as kIgnoredByPointer: mcSombra is deaf to the pointer but stays visible.
void HideHelperParts(stage::Clip& clip) {
    for (const char* part :
         {"mcYBase", "mcFront", "mcBase", "mcDrag", "mcTarget", "mcPanel", "mcSincro", "mcRoll"})
        clip.ShowChild(part, false);
}

void objItem::HideAuxMovies() {
    if (!engine->Tester->DebugMode) HideHelperParts(*mc);
}

void objItem::RestoreStartState() {
    bool isAtStart = mc->X == StartX && mc->Y == StartY && mc->Width() == StartWidth &&
                     mc->Height() == StartHeight && mc->ScaleX == StartXScale;
    // An item still at its place and size is left alone, and its animation with it.
    if (isAtStart) return;
    mc->X = StartX;
    mc->Y = StartY;
    mc->ScaleX = StartXScale;
    mc->ScaleY = StartYScale;
    mc->Alpha = StartAlpha;
    // A character is animated in its own clip, an object in its graph. InitialFrame belongs to
    // that same clip.
    stage::Clip* animated = IsCharacter ? mc : mc->Child("mcGraph");
    if (!animated) return;
    animated->GotoAndStop(InitialFrame);
    animated->Data->IsPlaying = false;
}

// The "::" is needed: without it the method would call itself.
objVoice* objItem::AddVoice() { return Voice = ::AddVoice(); }

void objItem::SetProximityMovies(const std::string& names) {
    for (const std::string& name : Split(names, ';')) {
        stage::Clip* mirror = mc->Parent()->Child(name);
        std::string fault;
        if (!mirror)
            fault = "FATAL ERROR!!!!!!!.....El Movie Proximity:" + name + " del item: " + ID +
                    " no existe";
        else if (!name.starts_with("mcProximity"))
            fault = "FATAL ERROR: ITEM: " + ID + "...SCENE: " + mc->Parent()->Name +
                    "... Espejo:" + name +
                    "...  Los movies espejos para proximidad deben empezar con 'mcProximity'";
        // The first bad name ends the work; mirrors listed before it have already been added.
        if (!fault.empty()) return Fatal(fault);
        mirror->GotoAndStop(1);
        mirror->Visible = false;
        if (stage::Clip* head = mirror->Child("mcCabeza")) head->GotoAndStop(1);
        ProximityMovies.push_back(mirror);
    }
}

bool ShowFrame(stage::Clip* clip, const Value& frame) {
    // A number is cut to a whole frame, so 2.7 shows frame 2; other values are taken as a label.
    return frame.IsNumber() ? clip->GotoAndStop(int(frame.ToNumber()))
                            : clip->GotoAndStop(frame.ToText());
}

/*
 * Sets up one room from its clip and looks after it while it is shown or put aside. The
 * constructor notes the clip's first place and finds the floor and the perspective lines among its
 * children. Suspend and Resume work as a pair: the first notes where the clip stands and stops its
 * input, the second puts both back. The other methods walk through Items, which the room points
 * to, or through the clip's direct children.
 */
#include "engine/world/objScene.h"

#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/text/objVoice.h"
#include "stage/Clip.h"

namespace {

void TakeInput(stage::Clip* clip, bool takes) {
    clip->TakesInput = takes;
    clip->ChildrenTakeInput = takes;
}

}  // namespace

objScene::objScene(std::string name, stage::Clip* clip, std::string ambientalSound)
    : Name(std::move(name)), Movie(clip), AmbientalSound(std::move(ambientalSound)) {
    DisableUnmarkedClips();
    MovieStartX = CurrentX = clip->X;
    MovieStartY = CurrentY = clip->Y;
    MovieStartXScale = CurrentXScale = clip->ScaleX;
    MovieStartYScale = CurrentYScale = clip->ScaleY;
    MovieStartWidth = clip->Width();
    MovieStartHeight = clip->Height();

    if (const stage::Clip* floor = clip->Child("mcWalkRange"))
        Grid.BoundsTerreno = floor->Bounds(clip, false);

    ProximityLineBottom = clip->Child("mcProximityLineBottom");
    HasProximityLines = ProximityLineBottom != nullptr;
    // The bottom line alone decides about perspective. Without it the front line is not looked up
    // and stays null; with it the front line may still be missing.
    if (!HasProximityLines) return;
    ProximityLineFront = clip->Child("mcProximityLineFront");
    ProximityLineBottom->Visible = false;
    if (ProximityLineFront) ProximityLineFront->Visible = false;
}

bool objScene::ItemAlreadyAdded(const stage::Clip* clip, const std::string& id) const {
    for (const objItem* item : Items) {
        // Either the clip's name or the ID is enough for a match, but an item without a clip is
        // passed over before its ID is compared.
        if (!item->mc || (item->mc->Name != clip->Name && item->ID != id)) continue;
        WriteLog("!!! WARNING !!!!  El item : (" + clip->Name + "," + id +
                 ") ya se agregó a la escena");
        return true;
    }
    return false;
}

objItem* objScene::GetItemByMovieName(const std::string& name) const {
    for (objItem* item : Items)
        if (item->mc && item->mc->Name == name) return item;
    return nullptr;
}

objItem* objScene::FindItem(const std::string& id) const {
    for (objItem* item : Items)
        if (item->ID == id) return item;
    WriteLog("FATAL ERROR ... NO SE ENCONTRO EL ITEM: " + id + " EN LA ESCENA: " + Name);
    return nullptr;
}

stage::Clip* objScene::GetSceneClip(const std::string& path) const {
    stage::Clip* clip = eval(Movie, path).ToClip();
    // A clip without a name counts as not found, so callers get null for it as well.
    if (clip && !clip->Name.empty()) return clip;
    WriteLog("WARNING!!: El nombre: " + path + " no es un clip de la escena " + Movie->Name);
    return nullptr;
}

void objScene::Start(bool playAmbient) {
    stage::Clip* parent = Movie->Parent();
    // The last child is drawn on top: with five rooms under the parent, this one goes to index 4.
    if (MaxDepth && parent) parent->Move(Movie, int(parent->Children().size()) - 1);
    Movie->Visible = true;
    if (playAmbient) ChangeAmbientalSound();
}

void objScene::Suspend() {
    // One that has not been shown since still waits outside of the stage, which is not its place.
    if (!Movie->TakesInput) return;
    // TakesInput doubles as the mark of a shown room. A second Suspend before Resume has returned
    // above, so the place noted first is kept.
    TakeInput(Movie, false);
    CurrentX = Movie->X;
    CurrentY = Movie->Y;
    CurrentXScale = Movie->ScaleX;
    CurrentYScale = Movie->ScaleY;
    NewVersionSube = engine->NewVersion;
}

void objScene::Resume() {
    Movie->X = CurrentX;
    Movie->Y = CurrentY;
    Movie->ScaleX = CurrentXScale;
    Movie->ScaleY = CurrentYScale;
    NewVersionSube = engine->NewVersion;
    TakeInput(Movie, true);
}

// Drawings and texts have no data.
void objScene::DisableUnmarkedClips() {
    for (stage::Clip* child : Movie->Children())
        if (child->Data && !child->Data->Interactive) TakeInput(child, false);
}

void objScene::EnableInteractiveClips() {
    for (stage::Clip* child : Movie->Children())
        if (child->Data && child->Data->Interactive) TakeInput(child, true);
}

void objScene::CollectGraphItems() {
    // Appends without clearing GraphItems, so a second call on a filled list would enter each
    // thing twice.
    for (objItem* item : Items)
        if (item->mc && item->Tipo != 'T' && item->mc->Child("mcGraph")) GraphItems.push_back(item);
}

bool objScene::UpdateGraphRects() {
    // all_of stops at the first false, so the things after the failing one are not updated in this
    // call.
    return std::all_of(GraphItems.begin(), GraphItems.end(),
                       [](objItem* item) { return item->UpdateGraphRect(); });
}

void objScene::ProcessVoices() {
    for (objItem* item : Items)
        if (item->Voice) item->Voice->Process();
}

/*
 * Puts characters in their place in a scene, gives them a standing pose and hands control from one
 * to another. CurCharacter, CurCharacterItem and Personaje all describe the controlled character
 * and are set or cleared together here. Placing goes through StandCharacter, which also asks for a
 * new depth order. A change of control takes mouse events, floor cells and input locks with it.
 */
#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/text/Heads.h"
#include "engine/world/DepthSort.h"
#include "engine/world/ItemBases.h"
#include "engine/world/MoveCharacter.h"
#include "engine/world/Proximity.h"
#include "engine/world/Registry.h"
#include "engine/world/StandPose.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "stage/Clip.h"

namespace {

bool StandsIn(const objItem* item, const objScene* scene) {
    return item->MovieCharacter && item->MovieCharacter->CurrentScene == scene;
}

}  // namespace

// Without an item the controlled character is meant. A frozen one keeps its pose unless forced,
// and a clip whose name belongs to no movie character is left alone.
void objScene::StandCharacter(const std::string& mode, objItem* item, bool force) {
    if (!item) item = CurCharacterItem;
    if (!item || !item->mc || (item->Frozen && !force)) return;
    stage::Clip* clip = item->mc;
    objMovieCharacter* who = FindMovieCharacter(clip->Name);
    if (!who) return;

    StandPose pose = FindStandPose(*who, mode, clip->ScaleX < 0);
    if (mode.empty()) who->LastWalkMode = "LATERAL";
    // The pose may leave the mirroring or the facing open; then the clip keeps what it has.
    if (pose.Mirrored) clip->Mirror(*pose.Mirrored);
    if (pose.Facing) clip->Data->Facing = pose.Facing;
    if (!clip->GotoAndStop(pose.Label)) {
        WriteLog("FATAL ERROR STANDCHARACTER: No se encontró el label : " + pose.Label +
                 " en el caracter: " + clip->Name + " !!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!");
        // A missing label falls back to the first frame, so the character does not stay in the
        // middle of a step.
        clip->GotoAndStop(1);
    }
    clip->Data->IsPlaying = false;
    clip->ShowChild("mcPanel", false);
    // During a dialog task the head is left as it is.
    if (!engine->DialogTask) RefreshHead(item);

    if (!who->Disfraces.empty())
        who->RefreshDisfraces();
    else if (!item->Disfraces.empty())
        WriteLog(
            "FATAL ERROR!!!!! Los disfraces de los caracteres deben añadirse en "
            "InitCharacters!!!!!! " +
            item->ID);
    // The new pose can have another outline, so the rectangle is measured again before proximity
    // and depth are looked at. The sort itself is only requested here and runs at the end of the
    // frame.
    item->UpdateGraphRect();
    if (who->CurMovie) ProcessProximity(who->CurMovie);
    engine->DepthSort->CheckVisibilityEnterFrame = true;
}

void objScene::PlaceCharacter(objItem* item, const std::string& expression, const std::string& mode,
                              const stage::Clip* marker, const std::string& scaleSign) {
    stage::Clip* clip = item->mc;
    // Only an item with StartScene gets a position and a pose; the others are just hidden. Without
    // a marker it stays where its clip was drawn.
    if (item->StartScene) {
        if (marker) {
            clip->X = marker->X;
            clip->Y = marker->Y;
        }
        clip->Data->Expresion = expression;
        stage::Clip* head = clip->Child("mcCabeza");
        // A head with a single frame has no expressions to choose from, so a missing label is
        // logged only when there are more.
        if (head && !head->GotoAndStop(expression) && head->Frames() > 1)
            WriteLog("FATAL ERROR!!!!! .... El caracter: " + clip->Name +
                     ".mcCabeza no tiene el label: " + expression);
        StandCharacter(mode.empty() ? "FRONT" : mode, item);
        // Comes after StandCharacter so that a given sign wins over the mirroring of the pose. Any
        // text but "POSITIVE" mirrors; an empty one changes nothing.
        if (!scaleSign.empty()) clip->Mirror(scaleSign != "POSITIVE");
    } else {
        clip->Visible = false;
    }
    if (item->StartCharacter) item->BlockBaseAtStart = false;

    if (stage::Clip* graph = clip->Child("mcGraph")) {
        // A finger needs something to press.
        if (engine->Input->TouchMode)
            graph->Alpha = 0;
        else
            graph->Visible = false;
    }
    clip->ShowChild("mcBlock", false);
    item->HideAuxMovies();
}

void objScene::ChangeCharacter(const std::string& itemName, bool keepScene, bool freeBase,
                               bool skipLocks) {
    bool takesLocks = !skipLocks && this == engine->curScene;
    // Whoever is in control already needs no exchange, only the scene and the locks brought up to
    // date.
    if (CurCharacterItem && itemName == CurCharacter) {
        if (!keepScene) SetCharacterScene(Personaje->Name, this);
        if (takesLocks) ApplyCharacterLocks();
        return;
    }
    objItem* item = FindItem(itemName);
    // Checked before anything is changed, so an unknown name leaves the old character in control.
    if (!item || !item->mc) {
        WriteLog("CHANGECHARACTER .... NO EXISTE EL ITEM : " + itemName);
        return;
    }
    if (freeBase) BlockItemBase(this, item, false, true);
    item->RemoveMouseEvents();

    if (objItem* old = CurCharacterItem) {
        // Whoever is controlled lets presses through; now it is pressed again.
        old->mc->ShowChild("mcGraph", true);
        old->AddMouseEvents();
        const objItem* onScreen = engine->curScene ? engine->curScene->CurCharacterItem : nullptr;
        // Two items can share one movie character. The old clip stays visible if it stands in this
        // scene or is the same character as the one controlled on screen.
        bool controlled = onScreen && onScreen->MovieCharacter == old->MovieCharacter;
        if (!StandsIn(old, this) && !controlled) old->mc->Visible = false;
        // Must follow the choice of visibility: a clip that stays blocks its floor cells, a hidden
        // one frees them.
        BlockItemBase(this, old, old->mc->Visible, true);
        old->ActiveCharacter = false;
    }
    CurCharacter = itemName;
    CurCharacterItem = item;
    Personaje = item->mc;
    item->ActiveCharacter = true;
    if (takesLocks) ApplyCharacterLocks();
}

void objScene::DeactivateCharacter() {
    if (CurCharacterItem) {
        CurCharacterItem->ActiveCharacter = false;
        // Personaje is still needed here, so the three fields are cleared only afterwards.
        if (!StandsIn(CurCharacterItem, this)) Personaje->Visible = false;
    }
    CurCharacter.clear();
    CurCharacterItem = nullptr;
    Personaje = nullptr;
}

void objScene::ApplyCharacterLocks() {
    // Locks follow the character only in this mouse mode; otherwise those in force stay.
    if (!engine->Input->MouseStateCharacterMode || !CurCharacterItem) return;
    engine->Input->Locks = CurCharacterItem->MovieCharacter->Locks;
    if (engine->Input->Locks.InventoryBlocked) engine->Inventory->CheckDraggable();
}

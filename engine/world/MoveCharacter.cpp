#include "engine/world/MoveCharacter.h"

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Loader.h"
#include "engine/core/Registry.h"
#include "engine/items/objItem.h"
#include "engine/world/ItemBases.h"
#include "engine/world/objScene.h"
#include "stage/Clip.h"

namespace {

// Shows or hides a room's copy of the character. The controlled one never takes up floor.
void ShowCopy(objScene* scene, const std::string& movieName, bool shown) {
    stage::Clip* copy = scene->Movie->Child(movieName);
    if (!copy) return;
    const stage::Clip* controlled = engine->curScene->Personaje;
    bool isControlled = controlled && controlled->Name == movieName;
    copy->Visible = shown;
    if (objItem* item = copy->Data->ParentObject; item && !isControlled)
        BlockItemBase(scene, item, shown, true);
}

}  // namespace

void MoveCharacterToScene(const std::string& movieName, objScene* target, bool hideInOldScene) {
    objScene* before = GetCharacterScene(movieName);
    if (before != target) {
        SetCharacterScene(movieName, target);
        if (before && hideInOldScene) ShowCopy(before, movieName, false);
    }
    ShowCopy(target, movieName, true);
}

/*
 * Moves a character between rooms that each hold their own copy of its clip. One shared record
 * says which room, clip and item stand for the character now; SetCharacterScene redirects it, and
 * ShowCopy then shows or hides the copies and closes or frees the floor under them.
 */
#include "engine/world/MoveCharacter.h"

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/items/objItem.h"
#include "engine/world/ItemBases.h"
#include "engine/world/Registry.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "engine/world/objSceneGroup.h"
#include "stage/Clip.h"

namespace {

// Shows or hides a room's copy of the character. The controlled one never takes up floor.
void ShowCopy(objScene* scene, const std::string& movieName, bool shown) {
    stage::Clip* copy = scene->Movie->Child(movieName);
    if (!copy) return;
    const stage::Clip* controlled = engine->curScene->Personaje;
    bool isControlled = controlled && controlled->Name == movieName;
    copy->Visible = shown;
    // Visible is set before this call because the search for touching bases passes over hidden
    // clips.
    if (objItem* item = copy->Data->ParentObject; item && !isControlled)
        BlockItemBase(scene, item, shown, true);
}

}  // namespace

void SetCharacterScene(const std::string& movieName, objScene* scene) {
    objMovieCharacter* who = FindMovieCharacter(movieName);
    if (!who) return;
    stage::Clip* clip = scene->GetSceneClip(movieName);
    // Without a copy in the room the record and the counts stay as they were.
    if (!clip) {
        WriteLog("WARNING!!:  EL CARACTER : " + movieName + " arranca en la escena : " +
                 scene->Name + " pero no existe el movie en dicha escena");
        return;
    }

    // Leaving is counted before entering, so setting the same room again changes nothing in the
    // sum.
    if (who->CurrentScene) who->CurrentScene->nVisibleChars--;
    scene->nVisibleChars++;
    who->CurrentScene = scene;
    who->CurMovie = clip;
    who->CurItem = clip->Data->ParentObject;
    if (who->CurItem) who->CurItem->MovieCharacter = who;
    if (objSceneGroup* group = FindCharacterGroup(movieName, scene->Name))
        group->SetCurrentScene(scene->Name);
    else if (objSceneGroup* other = FindGroupOfCharacter(movieName))
        WriteLog("WARNING!!!!! El grupo:" + other->ID + " asociado al caracter: " + movieName +
                 " no tiene la escena : " + scene->Name);
}

void MoveCharacterToScene(const std::string& movieName, objScene* target, bool hideInOldScene) {
    // Read first, since SetCharacterScene overwrites the record's room. If the room stays the
    // same, the copy is still shown.
    objScene* before = GetCharacterScene(movieName);
    if (before != target) {
        SetCharacterScene(movieName, target);
        if (before && hideInOldScene) ShowCopy(before, movieName, false);
    }
    ShowCopy(target, movieName, true);
}

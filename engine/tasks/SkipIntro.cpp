#include "engine/tasks/SkipIntro.h"

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/items/objItem.h"
#include "engine/tasks/EndOfGame.h"
#include "engine/tasks/Scheduler.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/world/DepthSort.h"
#include "engine/world/objScene.h"

namespace {

// The time in which it shows does not count for the score.
void ShowButton(bool shown) {
    engine->Root->ShowChild("mcSkipIntroText", shown);
    engine->SkipIntro->SkipIntroVisible = shown;
    engine->Score->ProcessScoreTimer = !shown;
}

void CalmFace(const objScene& scene) {
    if (!scene.Personaje || !scene.CurCharacterItem) return;
    const std::string& face = scene.CurCharacterItem->NormalExpresion;
    scene.Personaje->Data->Expresion = face;
    if (stage::Clip* head = scene.Personaje->Child("mcCabeza")) head->GotoAndStop(face);
}

}  // namespace

void ShowSkipIntro() { ShowButton(true); }

void HideSkipIntro() { ShowButton(false); }

void OnSkipIntroClick() {
    HideSkipIntro();
    engine->DepthSort->CharacterAlwaysForward = false;
    CalmFace(*engine->curScene);
    if (engine->DialogTask) engine->DialogManager->QuitDialog();
    engine->Root->ShowChild("mcXFiles", false);
    // The end of the main flow would start a queued one, and the flow below be refused.
    engine->Flows->FriendToLunch = nullptr;
    StopAllTasks();
    InitTasks(engine->SkipIntro->SkipIntroFriend);
}

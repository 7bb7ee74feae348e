/*
 * Wires the two buttons of the share panel: both end the task that shows it, and sharing first
 * opens the share address.
 */
#include "game/shell/SharePanel.h"

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/PauseRequest.h"
#include "engine/core/Web.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/objTask.h"
#include "engine/text/Screens.h"
#include "game/shell/Buttons.h"
#include "stage/Clip.h"

namespace {

void Close() {
    if (engine->Screens->FacebookShareTask) engine->Screens->FacebookShareTask->Finish();
}

void Share() {
    const Document& game = *engine->Game;
    // The page's own address travels as part of another one, so its special characters have to be
    // escaped.
    getURL(game.ShareUrl + EscapeUrlChars(LanguagePageUrl(game.Language, true)));
    Close();
    AddAction("PLAYER_SHARED_GAME");
    HandleBackPressed();
}

}  // namespace

void SetUpSharePanel() {
    engine->Screens->FacebookShareReady = !engine->Game->ShareUrl.empty();
    stage::Clip* panel = engine->Root->Child("mcFacebookShare");
    MakeButton(panel, "btnShare", Share);
    MakeButton(panel, "mcCloseShare", Close);
}

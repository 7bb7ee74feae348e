/*
 * Fills the final screen: it stops all sounds for the closing music, puts the score after the
 * label that the clip brings, and sets up the two buttons.
 */
#include "game/shell/EndScreen.h"

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Sounds.h"
#include "engine/core/Web.h"
#include "engine/tasks/EndOfGame.h"
#include "game/shell/Buttons.h"
#include "stage/Stage.h"

namespace {

// "128 450"
std::string InThousands(int number) {
    std::string digits = std::to_string(number);
    // Goes from the right, so the positions still to come stay valid: 1234567 becomes "1234 567"
    // at 4, then "1 234 567" at 1. 128 gets no space.
    for (int at = int(digits.size()) - 3; at > 0; at -= 3) digits.insert(at, " ");
    return digits;
}

}  // namespace

void ShowEndScreen() {
    StopAllSounds();
    PlaySound("gana2", 99999, false, 0, true);

    stage::Clip* screen = engine->Root->Child("mcGanaste");
    const std::string& score = screen->Child("txtPuntaje")->Text->Text;
    Write(screen, "txtPuntaje", score + " " + InThousands(engine->Score->Puntaje));

    const std::string& site = engine->Game->MakerSiteUrl;
    Show(screen, "mcBotonMoreGames", !site.empty());
    MakeButton(screen, "mcBotonMoreGames", [site] { getURL("https://" + site); });
    MakeButton(screen, "btnMainNuevoJuego", [] { engine->Game->Restart(); });
    // Without a site its neighbour is hidden, so it takes the middle of the stage.
    if (site.empty()) screen->Child("btnMainNuevoJuego")->X = stage::kWidth / 2;
}

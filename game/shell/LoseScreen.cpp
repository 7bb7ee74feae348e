#include "game/shell/LoseScreen.h"

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Sounds.h"
#include "engine/core/Value.h"
#include "game/shell/Buttons.h"
#include "game/shell/CloseUp.h"
#include "game/world/Texts.h"

namespace {

// The paper on the villain's board.
constexpr double kPaperTop = 398;
constexpr double kPaperHeight = 84;

// As large as the paper allows, in its middle.
void WriteHint(stage::Clip* hint, const std::string& text) {
    hint->Text->Text = text;
    for (double size : {20, 18, 17, 16, 15, 14}) {
        hint->Text->Size = size;
        hint->Text->LineHeight = 1.3 * size;
        if (hint->TextSize().Height <= kPaperHeight) break;
    }
    hint->Y = kPaperTop + (kPaperHeight - hint->TextSize().Height) / 2;
}

}  // namespace

void LoseScreen::SetUp() {
    _clip = engine->Root->Child("mcPerdiste");
    _clip->Data->Init = [this](const std::string& label) { Init(label); };
}

void LoseScreen::Init(const std::string& label) {
    // Nobody stands on the board for a way that has no picture.
    if (stage::Clip* head = _clip->Find("mcCatcher.mcHead")) head->GotoAndStop(label);
    WriteHint(_clip->Child("txtHint"), _texts.Named("GAME_OVER_" + ToUpper(label)));
    MakeButton(_clip, "mcVolverJuegoGameOver", [this] { BackToGame(); });
    // One that comes back with a stored game is silent.
    if (engine->GameState != Engine::StatePlaying) return;
    StopAllSounds();
    _sound = PlaySound("Pierde", 1, false, 0, true);
}

void LoseScreen::BackToGame() {
    CloseScreen(_clip);
    if (_sound) _sound->Stop();
}

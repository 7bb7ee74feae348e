/*
 * Shows the pause menu and serves its buttons. SetUpPauseMenu wires it once: Operations holds what
 * can be asked of it by name, and the buttons change the settings or ask for a save. ShowItems
 * lays the parts out anew at each opening, by whether a game runs and whether it can be stored.
 * The switches and the reading times both end in KeepSettings, so that the marks on screen and the
 * saved values follow each change.
 */
#include "game/shell/PauseMenu.h"

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/LocalStorage.h"
#include "engine/core/Music.h"
#include "engine/core/PauseRequest.h"
#include "engine/core/Settings.h"
#include "game/shell/Buttons.h"
#include "game/shell/SoundButton.h"
#include "stage/Stage.h"

namespace {

// Where the buttons stand: as they were laid out, and when there are fewer.
constexpr double kContinueY = 186;
constexpr double kBeforePlayY = 160;
constexpr double kWithoutSavingY = 180;
constexpr double kSaveY = 264;
constexpr double kHowToPlayY = 338;

// A pointer to member ties each switch to its bool, so that one loop can show them all and another
// can make them flip; a further switch needs only a line here.
constexpr struct {
    const char* Clip;
    bool PlayerSettings::*Setting;
} kSwitches[] = {
    {"mcOptions.mcEfectoSonido", &PlayerSettings::SoundEffectsOn},
    {"mcOptions.mcSonidoAmbiental", &PlayerSettings::AmbientSoundOn},
    {"mcOptions.mcAutoSaveOption.mcAutoSave", &PlayerSettings::AutoSave},
};

// By `TextDurationMode`.
constexpr const char* kReadingTimes[] = {
    "mcOptions.mcShortTimeCheck", "mcOptions.mcNormalTimeCheck", "mcOptions.mcLongTimeCheck"};

stage::Clip* Menu() { return engine->Root->Child("mcExit"); }

// False before a game has begun, when the menu can be opened as well.
bool IsPlaying() { return engine->GameState != Engine::StateNotStarted; }

void ShowSettings() {
    for (const auto& [clip, setting] : kSwitches)
        Menu()->Find(clip)->GotoAndStop((*engine->Settings).*setting ? "On" : "Off");
    // Only the box whose index equals the mode is On, so a mode outside 0 to 2 would leave all
    // three Off.
    for (int mode = 0; mode < 3; mode++)
        Menu()
            ->Find(kReadingTimes[mode])
            ->GotoAndStop(mode == engine->Settings->TextDurationMode ? "On" : "Off");
}

void KeepSettings() {
    ShowSettings();
    SaveSettings();
}

void ShowItems(bool shown) {
    bool canStore = engine->Storage->LocalStorageEnabled && engine->Pause->AutoSaveAvailable;
    for (const char* part : {"mcMenu", "mcContinue", "btnMainComoJugar", "mcOptions", "btnAudio"})
        Show(Menu(), part, shown);
    Show(Menu(), "mcMenu.mcTextoJuegoPausa", IsPlaying());
    // In a game that can be stored, mcSave shows, mcContinue stands at 186 and btnMainComoJugar at
    // 338. Without local storage mcSave is hidden, btnMainComoJugar takes its place at 264 and
    // mcContinue stands at 180. Before play the two stand at 264 and 160.
    bool canSave = IsPlaying() && canStore;
    Show(Menu(), "mcSave", shown && canSave);
    Menu()->Child("btnMainComoJugar")->Y = canSave ? kHowToPlayY : kSaveY;
    Show(Menu(), "mcOptions.mcAutoSaveOption", canStore);
    Show(Menu(), "mcInstrucciones2", false);
    ShowSettings();
    ShowSoundButtons();

    double y = engine->Storage->LocalStorageEnabled ? kContinueY : kWithoutSavingY;
    Menu()->Child("mcContinue")->Y = IsPlaying() ? y : kBeforePlayY;
}

// The main loop saves in its next passes, and then goes on with the game.
void Save() {
    // A second press must not set the count of frames back while a save is pending.
    if (engine->Pause->SavePending) return;
    engine->Stage->SetFrameRate(engine->Game->InitialFrameRate);
    ShowItems(false);
    Show(Menu(), "mcSaving");
    engine->Pause->SaveWaitFrames = 0;
    engine->Pause->SavePending = true;
}

// Stays a moment and fades by itself, whether the game goes on or not.
void TellResult(const std::string& label) {
    // A child of the root and not of the menu, so it can be seen after the menu has closed.
    stage::Clip* note = engine->Root->Child("mcSaveResult");
    note->Visible = true;
    note->GotoAndPlay(label);
}

}  // namespace

void SetUpPauseMenu() {
    stage::Clip* menu = Menu();
    // Nothing below the menu can be pressed.
    menu->Listen(stage::EventKind::Down, "menu", [](stage::Event& press) { press.Stopped = true; });

    auto& operations = menu->Data->Operations;
    operations["ShowGameMenu"] = [menu](const std::string&) {
        ShowItems(true);
        menu->Visible = true;
    };
    // Any word other than "true" hides them.
    operations["ShowGameMenuItems"] = [](const std::string& shown) { ShowItems(shown == "true"); };
    operations["Saved"] = [](const std::string&) { TellResult("Saved"); };
    operations["SaveFailed"] = [](const std::string&) { TellResult("Failed"); };

    MakeButton(menu, "mcContinue", HandleBackPressed);
    MakeButton(menu, "mcSave", Save);
    MakeButton(menu, "btnMainComoJugar", [menu] { Show(menu, "mcInstrucciones2"); });
    MakeButton(menu, "mcInstrucciones2.mcBotonCerrar",
               [menu] { Show(menu, "mcInstrucciones2", false); });
    MakeSoundButton(menu, "btnAudio");
    for (const auto& each : kSwitches)
        MakeButton(menu, each.Clip, [setting = each.Setting] {
            bool& isOn = (*engine->Settings).*setting;
            isOn = !isOn;
            // Follows SoundEffectsOn whichever of the three switches was pressed; before play the
            // volume is left alone.
            if (IsPlaying()) SetMasterVolume(engine->Settings->SoundEffectsOn ? 1 : 0);
            KeepSettings();
        });
    for (int mode = 0; mode < 3; mode++)
        MakeButton(menu, kReadingTimes[mode], [mode] {
            engine->Settings->TextDurationMode = mode;
            KeepSettings();
        });
}

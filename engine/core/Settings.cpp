#include "engine/core/Settings.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Languages.h"
#include "engine/core/LocalStorage.h"
#include "engine/core/PauseRequest.h"
#include "engine/core/Sounds.h"
#include "engine/core/Value.h"
#include "stage/Stage.h"

namespace {

constexpr char kFile[] = "settings.txt";

// The choices of the last run, unless the page around the game has made them.
void ApplyLastRun(const std::string& language, double volume) {
    Document& game = *engine->Game;
    if (!game.LanguageFromHost && FindLanguage(language)) {
        game.Language = language;
        game.FirstLanguageCheck = false;
    }
    if (volume >= 0 && volume <= 1) engine->Stage->Sounds.SetVolume(volume);
}

// Only "false" switches anything off. A number that makes no sense leaves the setting as it is.
void Take(const std::string& text, bool& setting) { setting = text != "false"; }
void Take(const std::string& text, double& setting) {
    double number = TextToNumber(text);
    if (!std::isnan(number)) setting = number;
}
void Take(const std::string& text, int& setting) {
    double number = setting;
    Take(text, number);
    setting = int(std::clamp(number, -1e6, 1e6));
}

}  // namespace

// "Spanish;1;true;true;true;1": the language, the volume, and the fields of the record.
bool SaveSettings() {
    // A pause mutes everything; that is not what the player has chosen.
    bool isPaused = engine->GameState == Engine::StatePaused;
    double volume = isPaused ? engine->Sound->PrevVolume : engine->Stage->Sounds.Volume();
    std::string text = engine->Game->Language;
    auto write = [&](auto&... setting) { ((text += ";" + Value(setting).ToText()), ...); };
    write(volume);
    engine->Settings->SavedFields(write);
    return WriteStorage(kFile, text);
}

void LoadSettings() {
    std::string text = ReadStorage(kFile);
    if (text.empty()) return;
    std::vector<std::string> texts = Split(text, ';');
    size_t next = 1;
    auto take = [&](auto&... setting) {
        ((next < texts.size() ? Take(texts[next++], setting) : void()), ...);
    };
    double volume = -1;
    take(volume);
    ApplyLastRun(texts[0], volume);

    PlayerSettings settings;
    settings.SavedFields(take);
    settings.AutoSave = settings.AutoSave && engine->Pause->AutoSaveAvailable;
    settings.TextDurationMode = std::clamp(settings.TextDurationMode, 0, 2);
    *engine->Settings = settings;
}

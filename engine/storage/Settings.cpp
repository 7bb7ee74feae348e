/*
 * Keeps the player's choices and the engine's log in storage. SaveSettings joins six values with
 * ";" and LoadSettings takes them back by their place, so both must keep one order. For the log,
 * SetOldLogAside has to run before the first SaveLog, which would otherwise replace the log of the
 * run before.
 */
#include "engine/storage/Settings.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Languages.h"
#include "engine/core/LocalStorage.h"
#include "engine/core/Log.h"
#include "stage/Stage.h"

namespace {

constexpr char kFile[] = "settings.txt";
constexpr char kLog[] = "log.txt";

// The choices of the last run, unless the page around the game has made them.
void ApplyLastRun(const std::string& language, double volume) {
    Document& game = *engine->Game;
    if (!game.LanguageFromHost && FindLanguage(language)) {
        game.Language = language;
        game.FirstLanguageCheck = false;
    }
    // A field that is no number gives NaN, which fails both tests and leaves the volume alone.
    if (volume >= 0 && volume <= 1) engine->Stage->Sounds.SetVolume(volume);
}

}  // namespace

bool SaveSettings() {
    // A pause mutes everything; that is not what the player has chosen.
    bool isPaused = engine->GameState == Engine::StatePaused;
    double volume = isPaused ? engine->PrevVolume : engine->Stage->Sounds.Volume();
    std::string record = engine->Game->Language;
    for (const Value& setting :
         {Value(volume), Value(engine->AmbientSoundOn), Value(engine->SoundEffectsOn),
          Value(engine->AutoSave), Value(engine->TextDurationMode)})
        record += ";" + setting.ToText();
    return WriteStorage(kFile, record);
}

void LoadSettings() {
    std::string record = ReadStorage(kFile);
    if (record.empty()) return;
    std::vector<std::string> fields = Split(record, ';');
    // A shorter record is filled up with empty fields, and an empty flag counts as on, since it is
    // not "false".
    fields.resize(6);
    ApplyLastRun(fields[0], TextToNumber(fields[1]));
    engine->AmbientSoundOn = fields[2] != "false";
    engine->SoundEffectsOn = fields[3] != "false";
    engine->AutoSave = engine->AutoSaveAvailable && fields[4] != "false";
    double duration = TextToNumber(fields[5]);
    // NaN has to be caught first: clamp lets it through, and turning it into an int is undefined.
    // Of the numbers, 5 becomes 2 and 1.7 becomes 1.
    engine->TextDurationMode = std::isnan(duration) ? 1 : int(std::clamp(duration, 0.0, 2.0));
}

void SetOldLogAside() {
    std::string log = engine->Game->SaveLog ? ReadStorage(kLog) : "";
    // The log is emptied only when its copy has been written.
    if (!log.empty() && WriteStorage("log_before.txt", log)) WriteStorage(kLog, "");
}

void SaveLog() {
    if (!engine->Game->SaveLog) return;
    const EngineLog& log = engine->Log;
    WriteStorage(kLog, log.StartupLog + "\r\n" + log.GameLog);
}

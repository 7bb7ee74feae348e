/*
 * Keeps the one stored game in local storage, where an empty text means that there is none.
 * Start-up turns this into a count and a release number, then loads the settings.
 */
#include "engine/core/SavedSlot.h"

#include "engine/core/Engine.h"
#include "engine/core/LocalStorage.h"
#include "engine/core/Log.h"
#include "engine/core/Settings.h"
#include "engine/core/Value.h"

namespace {

constexpr char kKeptAside[] = "slot1_refused.txt";

}  // namespace

void InitSavePath() {
    engine->Storage->nSavedGames = ReadStorage(kSavedGameFile).empty() ? 0 : 1;
    WriteLog(engine->Storage->nSavedGames ? "Hay un juego grabado" : "No hay juegos grabados");
    // A missing or unreadable release number becomes -1.
    engine->Storage->SavedVersion = WholeNumber(ReadStorage(kSavedReleaseFile)).value_or(-1);
    LoadSettings();
    SetOldLogAside();
}

void DeleteSavedGame() {
    WriteStorage(kSavedGameFile, "");
    engine->Storage->nSavedGames = 0;
}

void SetSavedGameAside() {
    // The place is emptied only once the copy is written; if that fails, the game stays where it
    // was.
    if (WriteStorage(kKeptAside, ReadStorage(kSavedGameFile))) DeleteSavedGame();
}

void GlobalSaveFinishGame() {
    if (engine->Storage->LocalStorageEnabled) WriteStorage(kSavedGameFile, "");
}

#include "engine/tasks/EndOfGame.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/RootFrames.h"
#include "engine/core/SavedSlot.h"
#include "engine/core/Sounds.h"
#include "engine/core/Stop.h"
#include "engine/core/Value.h"
#include "engine/items/Inventario.h"
#include "stage/Clip.h"

namespace {

int SumOfDigits(int number) {
    int sum = 0;
    for (; number > 0; number /= 10) sum += number % 10;
    return sum;
}

int ComputeScore(int frames) {
    // A game without counted frames would be endlessly good.
    double score = Round(100 * (2000.0 * 25 * 60 / std::max(frames, 1) + 1000)) + 20000;
    return int(score);
}

}  // namespace

void FinishGame(bool stopSounds) {
    if (IsShown("mcSkipIntroText")) {
        WriteLog("NO SE HA OCULTADO EL BOTON DE SALTAR INTRO!!!!!!!!!!!!!!!!!");
        engine->Root->Alpha = 0;
        return;
    }
    GlobalSaveFinishGame();
    WriteLog("Despues de GlobalSaveFinishGame");
    if (engine->Score->NewVersion2 <= 1) engine->Score->NewVersion2 = engine->NewVersion;
    engine->Score->Puntaje = ComputeScore(engine->Score->NewVersion2);
    engine->Score->pais = SumOfDigits(engine->Score->Puntaje);

    WriteLog("Eliminamos todos los listeners");
    RemoveAllListeners(true);
    engine->Inventory->ShowInventory(false);
    if (stopSounds) StopAllSounds();
    WriteLog("Mandamos a :" + engine->Score->FinishLabel);
    if (!ShowRootFrame(engine->Score->FinishLabel))
        WriteLog("No se encontró el label: " + engine->Score->FinishLabel);
}

#include "game/world/SecretCodes.h"

#include <array>
#include <random>
#include <string>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/world/Registry.h"
#include "stage/Clip.h"
#include "stage/Stage.h"

namespace {

struct SecretCode {
    // In saved games.
    const char* Record;
    // The room clip that knows the code, and what conditions call it there.
    const char* Room;
    const char* Name;
    // The clip that shows it: one frame for each code, in their order.
    const char* Picture;
    // What the log says before the code of a game that goes on.
    std::string Restored;
    std::array<std::string, 4> Codes;
    size_t Drawn = 0;

    const std::string& Digits() const { return Codes[Drawn]; }
};

SecretCode codes[] = {
    {"CLAVE_BENDY",
     "mcCuartoClaveBendy",
     "mcSolucionBendy2",
     "mcCuartoClaveBendy.mcClaveBendy",
     "Se recupero la clave de Bendy=",
     {"4172", "6935", "2804", "7519"}},
    {"CLAVE_SOS",
     "mcCuartoAlien",
     "mcCodigoSos2",
     "mcCuartoArana.mcPizarraArana.mcGraph.mcClavePizarra",
     "Se recupero el codigo SOS:",
     {"1324", "2413", "3142", "4231"}},
};

}  // namespace

void DrawSecretCodes() {
    for (SecretCode& code : codes) {
        code.Drawn = std::uniform_int_distribution<size_t>(0, 3)(engine->Stage->Random);
        if (stage::Clip* room = engine->Root->Child(code.Room))
            room->Data->Values[code.Name] = [&code] { return Value(code.Digits()); };
        objCustomData* saved = AddCustomData(code.Record);
        saved->Save = [&code] { return std::to_string(code.Drawn + 1) + "#@&" + code.Digits(); };
        saved->Load = [&code](const std::string& text) {
            size_t number = text.empty() ? 0 : size_t(text[0] - '0');
            if (number >= 1 && number <= code.Codes.size()) code.Drawn = number - 1;
            WriteLog(code.Restored + code.Digits());
        };
    }
}

void ShowSecretCodes() {
    for (const SecretCode& code : codes)
        if (stage::Clip* picture = engine->Root->Find(code.Picture))
            picture->GotoAndStop(int(code.Drawn) + 1);
}

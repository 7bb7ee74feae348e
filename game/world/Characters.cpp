/*
 * Turns one table of starting states into fields of the registered characters. InitCharacters
 * looks up the clip of each row and copies side, room, pose and costumes into the character it
 * finds. The rows describe the beginning only; what a costume shows later depends on its
 * condition.
 */
#include "game/world/Characters.h"

#include <string>
#include <vector>

#include "engine/world/Registry.h"
#include "engine/world/objMovieCharacter.h"

namespace {

// Shows a part of the clip while the condition holds.
struct Costume {
    // A dotted path leads to a clip inside another one, as in "mcCabeza.mcMascaraTamblo".
    const char* Path;
    // The same name, once plain and once after "DONTHAVE@", makes two parts take turns, as with
    // mcJeffLibre and mcJeffCuchillo.
    const char* Condition;
};

// Rows are filled by position, so one with costumes must spell out side and pose even where they
// equal the defaults. {"mcRoger", "ROGER"} gives a character in CUARTO_ROGER with LEFT, Front and
// no costumes.
struct Start {
    const char* Clip;
    // Without "CUARTO_".
    const char* Room;
    // The side that the drawing from the side looks to.
    const char* DrawnSide = "LEFT";
    // A facing or a pose.
    const char* Pose = "Front";
    std::vector<Costume> Costumes;
};

constexpr char kFirstControlled[] = "mcChancho";

const std::vector<Start> kStarts = {
    {"mcKettaro", "ISLA", "RIGHT"},
    {"mcHollis", "PREVIO_FANTASMA"},
    {"mcQuenna", "RYUK", "RIGHT"},
    {"mcQuorrin", "FACHADA", "RIGHT", "Front", {{"mcGuantesQuorrin", "COMBINO_GUANTES_RED"}}},
    {"mcDusto", "BENDY", "RIGHT"},
    {"mcTamblo", "JABALI", "RIGHT", "Front", {{"mcCabeza.mcMascaraTamblo", "PUSO_MASCARA_ALIEN"}}},
    {"mcYselde", "CONEJO", "RIGHT"},
    {kFirstControlled, "FACHADA", "RIGHT", "Parado"},
    {"mcGrunthaxSala", "SALA", "LEFT", "Sentado"},
    {"mcRoger", "ROGER"},
    {"mcJeff",
     "SLENDER",
     "RIGHT",
     "Front",
     {{"mcJeffLibre", "CUCHILLO_ABAJO"}, {"mcJeffCuchillo", "DONTHAVE@CUCHILLO_ABAJO"}}},
    {"mcSlender", "SLENDER", "LEFT", "Front", {{"mcBomba", "PUSO_BOMBA_SLENDER"}}},
    {"mcBandy", "BENDY", "LEFT", "RIGHT"},
    {"mcBandyDisfraz", "BENDY", "RIGHT", "RIGHT"},
    {"mcLobo", "MAQUINA", "LEFT", "RIGHT"},
    {"mcAlice",
     "MAQUINA",
     "LEFT",
     "RIGHT",
     {{"mcPelo.mcCorona", "CORTO_CUERNOS"}, {"mcPelo.mcCuernos", "DONTHAVE@CORTO_CUERNOS"}}},
    {"mcBandyMonstruo", "MAQUINA"},
    {"mcRyuk", "RYUK", "LEFT", "Front", {{"mcBrazoLibroRyuk", "TIENE_LIBRO_RYUK"}}},
    {"mcRatonHarley", "PREVIO_HARLEY", "RIGHT"},
    {"mcHarley", "HARLEY"},
    {"mcRatonHarley2", "HARLEY", "RIGHT"},
    {"mcPoliciaAlien", "ALIEN"},
    {"mcAlien", "ALIEN"},
    {"mcFantasma",
     "FANTASMA",
     "LEFT",
     "Front",
     {{"mcMunecaFantasmaAsusta", "DONTHAVE@PUSO_MUNECA_FANTASMA"}}},
    {"mcPerritoGanador", "GANADOR"},
    {"mcGanador1",
     "GANADOR",
     "LEFT",
     "Front",
     {{"mcBrazoSinLibroGanador", "DONTHAVE@ENTREGO_LIBRO_GANADOR"},
      {"mcBrazoConLibroGanador", "ENTREGO_LIBRO_GANADOR"},
      {"mcLapiceroCamisa", "ENTREGO_LAPICERO_GANADOR"},
      {"mcCelularCamisa", "ENTREGO_CELULAR_GANADOR"}}},
    {"mcJason", "JASON", "LEFT", "Durmiendo"},
    {"mcArana",
     "ARANA",
     "LEFT",
     "Front",
     {{"mcAranaRoja", "ECHO_PERFUME_ARANA"},
      {"mcIntentaSalirNuevo.mcAranaRoja", "ECHO_PERFUME_ARANA"}}},
    {"mcJabali", "JABALI"},
};

}  // namespace

void InitCharacters() {
    for (const Start& start : kStarts) {
        objMovieCharacter* who = FindMovieCharacter(start.Clip);
        // A row whose clip is not registered is skipped; the others still get their start.
        if (!who) continue;
        for (const Costume& costume : start.Costumes)
            who->AddDisfraz(costume.Path, costume.Condition);
        who->LateralSide = start.DrawnSide;
        // Written for each row, so that just one of them starts under control. The comparison is
        // made on text, since two char pointers would only compare addresses.
        who->StartCharacter = start.Clip == std::string(kFirstControlled);
        who->StartScene = std::string("CUARTO_") + start.Room;
        who->Position = start.Pose;
    }
}

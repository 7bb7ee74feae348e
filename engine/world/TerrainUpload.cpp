/*
 * Writes each room's walk grid and item bases as lines of text and sends them to a service, one
 * request at a time. The next request leaves only from the answer to the one before, so the chain
 * of callbacks carries the room number and `whenDone` along. All grids go first, then all bases.
 */
#include "engine/world/TerrainUpload.h"

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/items/objItem.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

namespace {

// Percent-encodes each byte except letters, digits, "_", "-" and ".": a space becomes "%20". Text
// beyond ASCII is encoded byte by byte.
std::string Escape(const std::string& text) {
    constexpr const char* kDigits = "0123456789ABCDEF";
    std::string escaped;
    // Unsigned, since a negative char would give a negative index into kDigits.
    for (unsigned char c : text) {
        bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
                     c == '_' || c == '-' || c == '.';
        if (plain)
            escaped += char(c);
        else
            escaped += {'%', kDigits[c / 16], kDigits[c % 16]};
    }
    return escaped;
}

// The answer is empty when nobody gave one.
void Ask(const std::string& page, const std::string& query,
         std::function<void(std::string)> answer) {
    // Without a way out or an address, the answer comes at once, before Ask returns. SendFrom
    // takes it like a service that cannot be reached.
    if (!engine->Stage->Outside.GetText || engine->Game->TerrainToolAddress.empty()) {
        WriteLog("A SecurityError has occurred.");
        answer("");
        return;
    }
    std::string time = NumberToText(Round(engine->Stage->Clock()));
    engine->Stage->Outside.GetText(
        engine->Game->TerrainToolAddress + page + "?" + query + "&time=" + time, answer);
}

// A kind of file that each room has.
struct RoomFile {
    // Follows the room's name: a room "Hall" is stored as "Hall_terrain.txt".
    const char* NameEnd;
    std::string (*Content)(const objScene& scene);
    const char* Failure;
};

constexpr RoomFile kGridFile{"_terrain.txt", TerrainMapLine,
                             "No se pudo grabar el terreno via PHP"};
constexpr RoomFile kBaseFile{"_item_base.txt", ItemBaseCacheLines,
                             "No se pudo grabar el cache de las bases de items  via PHP"};

void SendFrom(int number, const RoomFile& file, std::function<void()> whenDone) {
    const objScene* scene = engine->Scenes.At(number);
    // Rooms are numbered from 1, and the first number without a room ends the chain.
    if (!scene) return whenDone();
    std::string query = "game=" + Escape(engine->Game->TerrainToolGameName) +
                        "&file=" + Escape(scene->Name + file.NameEnd) +
                        "&data=" + Escape(file.Content(*scene));
    // `file` is captured by reference and used when the answer comes, perhaps long after this
    // call. That holds for the two constants above; a local RoomFile would be gone by then.
    Ask("save_terrain_data.php", query, [=, &file](const std::string& answer) {
        if (answer == "SUCCESS") return SendFrom(number + 1, file, whenDone);
        // Gives up the remaining rooms for this kind of file only. `whenDone` still runs, so after
        // the grids the bases are tried as well.
        if (answer.empty()) {
            WriteLog(file.Failure);
            return whenDone();
        }
        // `whenDone` is not called here, which is what halts the upload.
        WriteLog(
            "FATAL ERROR: NO SE ENCONTRO EL ARCHIVO save_terrain_data.php o no ha iniciado el "
            "Servidor!!!" +
            answer);
    });
}

}  // namespace

std::string TerrainMapLine(const objScene& scene) {
    return "AddTerrainMap('" + scene.Name + "',[" +
           TogglesToText(EncodeToggles(scene.Grid.TerrenoMap)) + "],[" +
           TogglesToText(EncodeToggles(scene.Grid.TerrenoMapExtra)) + "]);";
}

std::string ItemBaseCacheLines(const objScene& scene) {
    std::string lines;
    for (const objItem* item : scene.Items)
        if (item->Tipo != 'T' && item->PerformBaseCache && item->BaseCached)
            lines += "AddItemBaseCache('" + item->ID + "','" + item->ZipBaseCache() + "');\r\n";
    // A room without cached bases sends a lone semicolon, so its file is still written and never
    // has empty data.
    return lines.empty() ? ";\r\n" : lines;
}

void UploadTerrain(std::function<void()> whenDone) {
    SendFrom(1, kGridFile, [whenDone] {
        SendFrom(1, kBaseFile, [whenDone] {
            WriteLog("TERMINO DE GRABAR ITEM BASE CACHE!!!!");
            whenDone();
        });
    });
}

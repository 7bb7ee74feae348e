/*
 * Keeps named texts in the stage's store, each under the game's prefix, an underscore and the file
 * name.
 */
#include "engine/core/LocalStorage.h"

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "stage/Stage.h"

namespace {

constexpr size_t kTestLength = 1280000;

std::string FullName(const std::string& file) { return engine->Game->SaveFilePrefix + "_" + file; }

}  // namespace

bool WriteStorage(const std::string& file, const std::string& text) {
    if (engine->Stage->Store.Write(FullName(file), text)) return true;
    WriteLog("ERROR!!!: no se pudo escribir " + FullName(file));
    return false;
}

std::string ReadStorage(const std::string& file) {
    std::string text = engine->Stage->Store.Read(FullName(file));
    // Any text that is found shows that storage works; an empty result leaves the flag as it was.
    if (!text.empty()) engine->Storage->LocalStorageEnabled = true;
    return text;
}

bool TestLocalStorage() { return engine->Stage->Store.HasRoomFor(kTestLength); }

/*
 * Writes the running game into one stored text and puts it back. SaveRecords lists the parts, each
 * a name with a function that goes over its fields, and the same function serves both ways.
 * SaveGame writes the record of the world first and then the list. LoadGame checks the text and
 * the world, reads the same list and, only when all of it was read, lets the engine show what it
 * draws by itself.
 */
#include "engine/storage/SavedGame.h"

#include <functional>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/LocalStorage.h"
#include "engine/core/Log.h"
#include "engine/core/PauseRequest.h"
#include "engine/core/RootFrames.h"
#include "engine/core/SavedSlot.h"
#include "engine/core/Stop.h"
#include "engine/items/Inventario.h"
#include "engine/storage/Fields.h"
#include "engine/storage/Records.h"
#include "engine/storage/SaveBuffer.h"
#include "engine/storage/WorldSum.h"
#include "engine/text/Bubble.h"
#include "engine/text/DialogWindow.h"
#include "engine/text/PopUp.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/world/Registry.h"
#include "engine/world/Walking.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

namespace {

// A named part of the stored game, written and read by the same list of fields.
struct SaveRecord {
    std::string Name;
    std::function<void(Fields&)> List;
};

// When writing, the sum goes out as it is and the test holds by itself. When reading, stored
// becomes the sum in the text, and one from another world fails the record.
void WorldFields(Fields& fields) {
    const std::string world = std::to_string(SumOfWorld());
    std::string stored = world;
    fields(stored);
    fields.Require(stored == world);
}

// Save is asked only when writing and Load only when reading. Without Save an empty text is
// stored, so the record exists all the same and ReadRecord does not fail for want of it.
void CustomDataFields(Fields& fields, const objCustomData& data) {
    std::string text = data.Save && !fields.Reads() ? data.Save() : "";
    fields(text);
    if (fields.Reads() && data.Load) data.Load(text);
}

const SaveRecord kWorld = {"World.txt", WorldFields};

// What play changes in the world.
std::vector<SaveRecord> SaveRecords() {
    // The order counts when reading. The clips of the rooms come first, because later records may
    // look clips up by their path on the stage as it then stands. Names must differ, since the
    // buffer keeps just the first record of a name.
    std::vector<SaveRecord> records;
    for (const objScene* scene : engine->Scenes)
        records.push_back({"scene_" + std::to_string(scene->Index) + ".txt",
                           [scene](Fields& fields) { SceneClipFields(fields, *scene); }});
    records.insert(records.end(), {{"playing.txt", PlayingMovieFields},
                                   {"mask.txt", MaskFields},
                                   {"terrain.txt", TerrainFields},
                                   {"Engine.txt", EngineFields},
                                   {"Inventario.txt", InventoryFields},
                                   {"SceneGroups.txt", SceneGroupFields},
                                   {"Items.txt", ItemFields},
                                   {"MovieCharacters.txt", MovieCharacterFields},
                                   {"Scenes.txt", SceneFields},
                                   {"Friends.txt", FriendFields},
                                   {"Voices.txt", VoiceFields},
                                   {"SortRules.txt", SortRuleFields},
                                   {"Tasks.txt", TaskFields},
                                   {"BlockAdmin.txt", BlockAdminFields},
                                   {"Overlays.txt", OverlayFields},
                                   {"Screen.txt", ScreenFields},
                                   {"Blocks.txt", BlockFields},
                                   {"Minigames.txt", MinigameFields}});
    // These come last, so that each Load runs when the engine's own records are back.
    for (const objCustomData* data : engine->Registry->CustomData)
        records.push_back(
            {data->Name + "_cd.txt", [data](Fields& fields) { CustomDataFields(fields, *data); }});
    return records;
}

void WriteRecord(SaveBuffer& buffer, const SaveRecord& record) {
    Fields fields;
    record.List(fields);
    buffer.WriteSaveRecord(record.Name, fields.Text);
}

// The list runs even when the record is absent, then over an empty text; the answer is false all
// the same.
bool ReadRecord(const SaveBuffer& buffer, const SaveRecord& record) {
    auto content = buffer.ReadSaveRecord(record.Name);
    Fields fields(content.value_or(""));
    record.List(fields);
    if (content && fields.IsRight()) return true;
    WriteLog("ERROR!!!: no se pudo leer " + record.Name);
    return false;
}

// isOpen is taken before the window is emptied, so that the choice rests on the restored state
// alone. LockDialogs gets the value that the dialog already holds, to put it into force again.
void RestoreDialogOptions() {
    const objBlockAdmin& manager = *engine->DialogManager;
    bool isOpen = manager.DialogWindowVisible && manager.curBlock;
    EmptyDialogWindow();
    if (isOpen) manager.curBlock->ShowBlockOptions();
    if (engine->DialogTask) LockDialogs(engine->Dialog->DialogsLocked);
}

// What the engine shows by itself as soon as it knows the state of the game.
void ShowRestored() {
    ResumeWalkers();
    engine->Inventory->ShowInventory(engine->Inventory->Visible);
    RestorePopUp(engine->Bubbles->PopUp);
    RestorePopUp(engine->Bubbles->PopUp2);
    RestoreDialogOptions();
}

}  // namespace

// The whole text is built before storage is written. If writing it fails, the release is not
// written either and the answer is false.
bool SaveGame() {
    SaveBuffer buffer;
    WriteRecord(buffer, kWorld);
    for (const SaveRecord& record : SaveRecords()) WriteRecord(buffer, record);
    // The release goes last: it must never vouch for an older text.
    bool isSaved = WriteStorage(kSavedGameFile, buffer.Finish()) &&
                   WriteStorage(kSavedReleaseFile, std::to_string(engine->Game->Release));
    // At this moment the stored and the running game agree; LoadGame sets the same mark when it
    // succeeds.
    if (isSaved) engine->Pause->NewVersionSaved = engine->NewVersion;
    WriteLog("Termina SaveGame", true);
    return isSaved;
}

bool LoadGame() {
    WriteLog("Entra a LoadGame!!!!!!!!!");
    // The whole text must be sound and meant for this world before anything is touched.
    std::optional<SaveBuffer> buffer = SaveBuffer::Parse(ReadStorage(kSavedGameFile));
    if (!buffer || !ReadRecord(*buffer, kWorld)) return false;

    // No clip acts by itself while it is put back to its frame.
    engine->Stage->MarkersOff = true;
    // Has to come before the list is read, so that it cannot undo what "Minigames.txt" brings
    // back.
    ResetMinigames();
    bool isRead = true;
    // After the first failure no further record is read. Those already read stay applied, so after
    // a false from here play must not go on in this world.
    for (const SaveRecord& record : SaveRecords()) isRead = isRead && ReadRecord(*buffer, record);
    // Switched back before the failure is looked at, so that both ways out have the markers on
    // again.
    engine->Stage->MarkersOff = false;
    if (!isRead) return false;
    ShowRestored();
    engine->Pause->NewVersionSaved = engine->NewVersion;
    return true;
}

// The flag is set before the title's frame is shown, so that the frame can find it.
void AbortLoadAndExit() {
    WriteLog("Entra a : AbortLoadAndExit!!!!!!");
    SetSavedGameAside();
    RemoveAllListeners();
    engine->Game->SaveIncompatible = true;
    ShowRootFrame("BeginGame2");
}

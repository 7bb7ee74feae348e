#pragma once

class Fields;
struct InputLocks;
struct objScene;

// What the stored game consists of. Only what play changes is stored: the rest is built anew
// whenever the program starts. The order is that of the stored game; references to clips need the
// clips as they were, so these come first.

// Clips (ClipRecords.cpp)
// Everything in one room.
void SceneClipFields(Fields& fields, const objScene& scene);
// What plays by itself once the pause ends.
void PlayingMovieFields(Fields& fields);
void MaskFields(Fields& fields);
void OverlayFields(Fields& fields);
// The screen over the room, if one is up. Its task must be known already.
void ScreenFields(Fields& fields);

// The world (WorldRecords.cpp)
void TerrainFields(Fields& fields);
void SceneGroupFields(Fields& fields);
void ItemFields(Fields& fields);
void MovieCharacterFields(Fields& fields);
void SceneFields(Fields& fields);
void SortRuleFields(Fields& fields);
void LockFields(Fields& fields, InputLocks& locks);

// What goes on in it (PlayRecords.cpp)
void EngineFields(Fields& fields);
void InventoryFields(Fields& fields);
void FriendFields(Fields& fields);
void TaskFields(Fields& fields);
void MinigameFields(Fields& fields);

// Conversations (DialogRecords.cpp)
void VoiceFields(Fields& fields);
void BlockAdminFields(Fields& fields);
void BlockFields(Fields& fields);

#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/world/WalkGrid.h"
#include "stage/Geometry.h"

namespace stage {
class Clip;
}

struct objFriend;
struct objItem;
struct objSortRule;
struct objTask;

// One room: its clip, the things and characters in it, its floor and its music.
struct objScene {
    std::string Name;
    int Index = 0;
    // The wing that the room belongs to.
    std::string SceneFamily;

    // The clip and its place
    stage::Clip* Movie = nullptr;
    double MovieStartX = 0;
    double MovieStartY = 0;
    double MovieStartXScale = 1;
    double MovieStartYScale = 1;
    double MovieStartWidth = 0;
    double MovieStartHeight = 0;
    // As Suspend noted it and Resume puts it back.
    double CurrentX = 0;
    double CurrentY = 0;
    double CurrentXScale = 1;
    double CurrentYScale = 1;
    // The frame of the last Suspend or Resume.
    int NewVersionSube = 0;
    bool InZoom = false;
    // Start raises the clip above all other rooms.
    bool MaxDepth = false;

    // Things
    std::vector<objItem*> Items;
    objItem* MouseItem = nullptr;
    objItem* InventoryItem = nullptr;
    // Those with a drawing, but the floor: what the depth sort orders.
    std::vector<objItem*> GraphItems;
    bool HasStartFriend = false;
    objFriend* StartFriend = nullptr;
    std::vector<objTask*> EventTasks;

    // Characters
    // The controlled one: item name, item and clip.
    std::string CurCharacter;
    objItem* CurCharacterItem = nullptr;
    stage::Clip* Personaje = nullptr;
    int nVisibleChars = 0;

    // Floor
    WalkGrid Grid;
    // Cells of 4 by 3 instead of 7 by 5.
    bool FineGrid = false;
    // What the grid is made from when the game starts.
    Toggles TerrenoToggles;
    Toggles TerrenoExtraToggles;
    bool MappingPrepared = false;
    bool SkipMappingPreparation = false;
    // What walk tasks of this room do unless they say otherwise.
    bool ReleaseNearBases = true;
    bool FreeTargetPointIfBlocked = true;

    // Perspective: how many percent a character changes between the lines.
    double ProximityScale = 15;
    bool HasProximityLines = false;
    stage::Clip* ProximityLineFront = nullptr;
    stage::Clip* ProximityLineBottom = nullptr;

    // Depth
    std::vector<objSortRule*> SortRules;
    objSortRule* DefaultSortRule = nullptr;
    bool UseSortRules = false;
    bool SortByDefaultRule = true;
    bool SortOnStart = true;
    std::vector<objItem*> SortCharacters;
    std::vector<objItem*> VisibleSortCharacters;

    // The library sound that loops while the room is shown; empty for none.
    std::string AmbientalSound;

    objScene(std::string name, stage::Clip* clip, std::string ambientalSound);

    void AddItem(objItem* item) { Items.push_back(item); }
    // True, and logged, when a thing with this clip or this name is there already.
    bool ItemAlreadyAdded(const stage::Clip* clip, const std::string& id) const;
    // Both null when there is none; the second logs it.
    objItem* GetItemByMovieName(const std::string& name) const;
    objItem* FindItem(const std::string& id) const;
    // A clip of the room by path; null, and logged, when there is none.
    stage::Clip* GetSceneClip(const std::string& path) const;

    void Start(bool playAmbient);
    void Suspend();
    void Resume();
    void DisableUnmarkedClips();
    void EnableInteractiveClips();
    void CollectGraphItems();
    // False when a thing lacks its drawing; the engine has stopped then.
    bool UpdateGraphRects();
    void ProcessVoices();

    // Music (AmbientalSound.cpp). No sound given means the room's own. A sound that already plays
    // runs on, unless forced to begin again.
    void ChangeAmbientalSound(const std::string& sound = "", bool remember = false,
                              bool force = false);
    void AssignAmbientalSound(const std::string& sound) { AmbientalSound = sound; }
    void StopAmbientalSound();

    // Floor (SceneFloor.cpp)
    // Sizes the grid; every cell is blocked.
    void InitMap();
    void DecodeTerrenoExtra();
    void HideBlockWalks();
    // For a point on the stage. `useBlockWalk`: the zones count in which a press does not walk.
    bool PointIsWalkable(stage::Point onStage, bool useBlockWalk, bool warn = true) const;
    // True when the cell under the point of the room is NOT walkable.
    bool PointCellWalkable(stage::Point point) const;
    bool OpenPathToPoint(stage::Point point);
    void ClosePath() { Grid.ClosePath(); }
    // A picture of the grid for the log, with the character's cell and the target's.
    std::string MapToText(std::optional<stage::Point> target = {}) const;

    // Characters (CharacterPlacement.cpp)
    // `mode` is a facing or the label of a pose. The controlled character unless one is given.
    void StandCharacter(const std::string& mode, objItem* item = nullptr, bool force = false);
    void PlaceCharacter(objItem* item, const std::string& expression, const std::string& mode,
                        const stage::Clip* marker, const std::string& scaleSign);
    void ChangeCharacter(const std::string& itemName, bool keepScene, bool freeBase = true,
                         bool skipLocks = false);
    void DeactivateCharacter();
    void ApplyCharacterLocks();

    // Depth (objSortRule.cpp, CharacterSort.cpp)
    objSortRule* AddSortRule(const std::string& name);
    objSortRule* GetSortRule(const std::string& name) const;
    void CollectSortCharacters();
    // Sorts the characters among themselves and into the things of the first rule.
    void OrderCharacters();
};

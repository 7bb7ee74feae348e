#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/LangText.h"
#include "engine/core/Value.h"
#include "engine/items/objDisfraz.h"
#include "stage/Clip.h"

struct objFriend;
struct objItem;
struct objMovieCharacter;
struct objScene;
struct objSortRule;
struct objVoice;

// Kept by an item for each flow of another item that is named after it: what it can be used on.
struct objBackFriend {
    objItem* TargetItem = nullptr;
    objItem* DragItem = nullptr;
    objFriend* Friend = nullptr;
};

// Everything that a player can point at, and the roles that each room needs besides.
//
// Tipo tells the kind: W a thing or a character of a room, T the floor. The others have no clip:
// S holds the room's start flow, D its named flows, M stands for the bare mouse and I for a press
// in the inventory; A is the one item that stands for any.
struct objItem {
    std::string ID;
    int Index = 0;
    char Tipo = 'W';
    objScene* Scene = nullptr;
    stage::Clip* mc = nullptr;
    // The class that the clip was made from; its copies in the inventory are made from it too.
    std::string ExportMovieName;
    bool IsCharacter = false;
    // Shared by all copies of the character.
    objMovieCharacter* MovieCharacter = nullptr;
    bool StartCharacter = false;
    bool StartScene = false;
    // The item is the one that the player controls in its room.
    bool ActiveCharacter = false;
    // Frame of the character's clip, or of an object's graph, when the game began.
    int InitialFrame = 0;

    // Texts and speech. The first text is there from the start, but unset.
    LangText Messages{{std::nullopt}};
    std::string PanelAligment;
    std::optional<bool> AdjustPanelPosition;
    bool AdjustPanelWidth = true;
    // The caption follows what lies under the pointer without a move of it.
    bool RefreshPanel = false;
    objVoice* Voice = nullptr;
    std::string NormalExpresion = "Normal";
    std::string LockedExpresion;
    // The side from which the last walk reached the item, as the name of a game action.
    std::string FaceToFaceAction;
    // The character keeps its pose.
    bool Frozen = false;

    // Flows
    std::vector<objFriend*> Friends;
    std::vector<objBackFriend> BackFriends;
    objFriend* MouseFriend = nullptr;
    objFriend* InventoryFriend = nullptr;
    // The item takes everything that is used on it.
    bool HasAnyFriend = false;
    std::string CounterGroup;

    // Pointer: what the item should have, and what its clip has now.
    bool HasMouseEvents = false;
    bool MouseEventsAttached = false;
    bool MouseEventsRemoved = false;
    bool MouseBlocked = false;

    // Inventory
    bool InInventory = false;
    bool Used = false;
    // Made when a box first shows the item, then kept: one to look at, one to drag.
    stage::Clip* InventoryMovie = nullptr;
    stage::Clip* InventoryDragMovie = nullptr;
    bool IsMultiple = false;
    int InvMultipleCount = 0;
    // The clip name of the character that carries the item.
    std::string Owner;
    bool ForceOwner = false;
    bool AlwaysFirstInInventory = false;
    bool AlwaysSecondInInventory = false;
    bool AlwaysThirdInInventory = false;
    // A frame's label or number.
    Value curGraphFrame = "Normal";

    // The clip as it was made.
    double StartX = 0;
    double StartY = 0;
    double StartWidth = 0;
    double StartHeight = 0;
    double StartXScale = 1;
    double StartYScale = 1;
    double StartAlpha = 1;
    // A character that comes into this copy keeps the size that it had in the room before, unless
    // the filter lists that room.
    bool SincroSize = false;
    std::string SincroSizeFilter;

    // The footprint on the walk grid
    bool BaseBlocked = false;
    bool BlockBaseAtStart = true;
    bool BlockWalkOnBase = true;
    bool AlwaysWalkable = false;
    bool ReScanBase = false;
    bool PerformBaseCache = true;
    // BaseRows and BaseCols hold the cells, in the order in which they were scanned.
    bool BaseCached = false;
    std::vector<int> BaseRows;
    std::vector<int> BaseCols;
    // Items whose footprints were freed because they touch this one.
    std::vector<objItem*> WalkItemBases;
    bool CheckingWalkItemBases = false;

    // Depth. Places are in the space of the room's clip.
    stage::Rect RectMovieRef;
    bool HitGraph = false;
    std::string SortType = "AUTO";
    bool SortValidated = false;
    bool HaveRule = false;
    std::string RuleName;
    objSortRule* SortRule = nullptr;
    bool AlwaysForward = false;
    bool AlwaysBackward = false;
    bool SortAsCharacter = false;
    // The item that this one stands on: its front decides for both.
    std::string ItemTable;
    objItem* ItemTableObject = nullptr;
    bool HitFrontVisibility = false;
    bool HitCharacterSortRule = false;
    bool HitCharacterSortRuleDirect = false;
    bool HitCharacterSortRuleIndirect = false;
    std::vector<stage::Clip*> FrontBlocks;
    // The top of the highest block.
    double Front_yMin = 0;
    // The front line y = m x + b.
    double Front_m = 0;
    double Front_b = 0;
    bool UseComplexFrontLine = true;

    std::vector<objDisfraz> Disfraces;
    // Clips that take the character's size and place, such as its image in a mirror.
    std::vector<stage::Clip*> ProximityMovies;

    // Made by the engine's AddItem, which looks the clip up and gives the item its room.
    objItem(stage::Clip* clip, std::string name, char kind);

    // The name in the player's language. Absent when the item has none.
    std::optional<std::string> Caption() const;
    void AddMessage(const std::string& text) { Messages.Add(text); }
    void HideAuxMovies();
    // Puts the clip back to where it was made.
    void RestoreStartState();
    objVoice* AddVoice();
    // Names joined by ";" of clips beside the item's own.
    void SetProximityMovies(const std::string& names);

    // Flows (ItemFlows.cpp). A flow is named after the item that is used on this one; MOUSE and
    // INVENTORY stand for a click and for a press on this item's box, "ANY" for every item.
    objFriend* AddFriend(const std::string& name);
    objFriend* FindFriend(const std::string& name) const;
    void InitFriends();
    void LinkFriends();
    // False when a flow cannot work; the game must not start then.
    bool CheckFriends();

    // Pointer (ItemPointer.cpp)
    void AddMouseEvents(bool force = false);
    void RemoveMouseEvents(bool force = false);
    void OnMouseOver();
    void OnMouseOut();
    void onRelease();
    void OnTerrainPress();

    // Costumes (objDisfraz.cpp)
    void AddDisfraz(const std::string& path, const std::string& rule);
    void RefreshDisfraces();

    // Geometry (ItemGeometry.cpp)
    // False when the clip lacks the part to measure; the engine has stopped then.
    bool UpdateGraphRect();
    void CollectFrontBlocks();
    void ComputeFrontLine();
    // Whether a character stands in front of this item: its block, and the block's box.
    bool IsInFront(const stage::Clip* block, const stage::Rect& rect, bool strict = false) const;
    bool HitsFrontBlocks(const stage::Clip* clip) const;
    // The footprint as text: runs "row;first column;count" joined by "|".
    std::string ZipBaseCache() const;
    void UnzipBaseCache(const std::string& text);
};

// Shows a frame by its label or its number; false when the clip has no such frame.
bool ShowFrame(stage::Clip* clip, const Value& frame);
// Parts of a thing that only measure: its base, its front line, its target.
void HideHelperParts(stage::Clip& clip);

#pragma once

#include <string>

struct objItem;

// What the player may not do, and the exceptions, as names joined by ";". The engine holds the
// locks in force; each character keeps its own set and brings it along when it is controlled.
struct InputLocks {
    bool WalkBlocked = false;

    // Clicks on things of the scene.
    bool MenuSceneBlocked = false;
    std::string EnabledMenuItems;
    std::string DisabledMenuItems;

    // Taking a carried thing in hand.
    bool InventoryBlocked = false;
    std::string DraggableItems;
    std::string NotDraggableItems;

    // Using the thing in hand on a thing of the scene.
    bool SceneDragBlocked = false;
    std::string EnabledSceneDragItems;
    std::string DisabledSceneDragItems;

    // Using it on another carried thing.
    bool InventoryDragBlocked = false;
    std::string EnabledInventoryDragItems;
    std::string DisabledInventoryDragItems;
};

struct InputState {
    // What the player may do at present.
    InputLocks Locks;
    // Each character has input locks of its own.
    bool MouseStateCharacterMode = false;
    // Presses start nothing, because a main flow runs.
    bool MouseBlocked = false;
    // Neither captions nor presses on boxes.
    bool MouseDisabled = false;
    // Finger or pen: choosing a thing and using it are two presses.
    bool TouchMode = true;
    // Where the root's pointer was at the last click or press in the room.
    double ReleaseXMouse = 0;
    double ReleaseYMouse = 0;
    // The character that the pointer is over.
    objItem* OverCharacterItem = nullptr;
};

// All five locks on or off, without exceptions.
InputLocks AllBlocked(bool blocked);

#pragma once

#include <string>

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

// All five locks on or off, without exceptions.
InputLocks AllBlocked(bool blocked);

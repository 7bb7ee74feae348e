#pragma once

#include <string>
#include <vector>

#include "stage/Clip.h"

struct objFriend;
struct objItem;

// One place in the bar of carried things.
struct InventoryBox {
    stage::Clip* mc = nullptr;
    // Holds the copy that is looked at; its own drawing gives the place for it.
    stage::Clip* ShowBox = nullptr;
    stage::Rect Area;
    // Holds the copy that follows the pointer.
    stage::Clip* DragBox = nullptr;
    // Takes the presses; hidden while the box is empty.
    stage::Clip* Fondo = nullptr;
    // Marks the selected thing.
    stage::Clip* Borde = nullptr;
    // The row of the bar, "UP" or "DOWN": captions rise higher above the upper one.
    std::string Position;

    objItem* Item = nullptr;
};

// What the characters carry, the boxes that show it, and the thing that is selected for use.
// A press on a box selects its item; the next press uses it on what lies there.
struct Inventario {
    // All that was ever carried, the latest first. Used up items stay in the list.
    std::vector<objItem*> Items;
    std::vector<InventoryBox> Boxes;
    int nBoxesVisible = 0;
    // How many things are shown on the pages before this one.
    int FirstIndex = 0;
    // Only the things of the controlled character are shown.
    bool DisplayOwner = false;
    bool Visible = true;

    // The selected thing. No box shows it while another page does: BoxDragged is -1 then.
    bool Dragging = false;
    objItem* ItemDragged = nullptr;
    int BoxDragged = -1;
    // The last pair that a click or a use brought together.
    objItem* LastItemDragged = nullptr;
    objItem* LastItemTargeted = nullptr;
    // The press that has just used the selection still has its click to come, which must not count.
    bool AuxRelease = false;

    // Runs when the selected item is used on something that does not take it.
    objFriend* NoFriendHandle = nullptr;

    // The item whose caption shows.
    objItem* ItemRolled = nullptr;
    // It shows because the selected item can be used there.
    bool LabelFromDragHit = false;

    // The list (Inventario.cpp)
    void AddItem(objItem* item, bool moveToFront = true, const std::string& owner = "");
    // Takes one away; of a multiple item one piece.
    void DropItem(objItem* item);
    // Puts the item where the carried one of that name is.
    void InsertItemBefore(objItem* item, const std::string& carried);
    // Forgets an item that was used up, so that it can be found in its room again.
    void RemoveUsedItem(objItem* item);
    void MoveToFront(objItem* item);
    bool IsOwnedBy(const std::string& character, const objItem* item) const;

    // The bar (InventarioBoxes.cpp)
    void AddBox(stage::Clip* box, const std::string& position);
    // To the pages of things that do not fit into the boxes, and how the arrows look when there is
    // none. Each may be missing.
    void SetScrollArrows(stage::Clip* prev, stage::Clip* next, stage::Clip* prevOff,
                         stage::Clip* nextOff);
    void RefreshBoxes();
    void ShowInventory(bool shown);
    // -1 when no box shows the item.
    int FindBoxOfItem(const objItem* item) const;
    // Once a frame, after the walkers.
    void ProcessInventory();

    // Selecting and using (InventarioUse.cpp)
    void BoxOnPress(int box, stage::Event& press);
    // Selects the item of the box with that drag box. Unless a task asks for it, an item with an
    // inventory flow runs that instead.
    void DragBoxOnPress(const stage::Clip* dragBox, bool fromTask);
    // Every press that reaches the root: uses the selection on what lies there, or drops it.
    void ProcessDrop();
    // The gate of all clicks and uses: starts the flow.
    void ProcessRelease(objItem* dragItem, objItem* target, objFriend* flow, bool isClick);
    // A press interrupts a walk to a clicked point. False when it must not go on, because something
    // else is going on.
    bool CancelCurrentMouseWalkIfPossible(bool checkWalkable);
    bool CanDrag(const objItem* item) const;
    bool CanDropOn(const objItem* target) const;
    void CancelDrag();
    // Drops the selection when the locks no longer allow it.
    void CheckDraggable();
    void SelectLastDragged();

private:
    // Where the selected item would be used now.
    struct Use {
        objItem* DragItem = nullptr;
        objItem* Target = nullptr;
        objFriend* Friend = nullptr;
        // The box under the pointer, -1 for none.
        int Box = -1;
    };

    std::vector<objItem*> ShownItems() const;
    void MarkSelection();

    void Select(objItem* item);
    void PickUp(const InventoryBox& box, bool fromTask);
    void FollowPointer();

    // What lies under the pointer (InventarioTargets.cpp)
    bool IsOverBar() const;
    Use FindUse() const;
    objItem* FindWrongTarget() const;

    stage::Clip* _prevArrow = nullptr;
    stage::Clip* _nextArrow = nullptr;
    stage::Clip* _prevArrowOff = nullptr;
    stage::Clip* _nextArrowOff = nullptr;
};

#pragma once

struct InventoryBox;
struct objFriend;
struct objItem;

// The name of what lies under the pointer, or what a click or the selected item would do there.
void RollOverItem(objItem* item, objFriend* flow, bool fromSearch = false);
void RollOutItem();

// The name of the carried thing under the pointer, or under the selected one.
void ShowBoxLabel();
void BoxOnRollOver(const InventoryBox& box);
void BoxOnRollOut();

// Finds out afresh what lies under the pointer.
void RefreshMouseOver();
// Takes captions away after a press.
void HideDragLabels();

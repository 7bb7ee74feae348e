#pragma once

struct objBlock;
struct objOption;

// The window with up to three options of a conversation.

// Gives its three places their buttons, once.
void SetupDialogOptions();
// Lists the options of a menu whose conditions hold.
void FillDialogWindow(objBlock& menu);
void EmptyDialogWindow();
void ShowDialogWindow(bool visible);
// While locked the player cannot leave a conversation.
void LockDialogs(bool lock);

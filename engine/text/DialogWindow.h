#pragma once

namespace stage {
class Clip;
}

struct objBlock;
struct objOption;

// The window with up to three options of a conversation.

struct DialogState {
    stage::Clip* DialogWindow = nullptr;
    // The player cannot leave the conversation.
    bool DialogsLocked = false;
};

void SetDialogWindow(stage::Clip* window);
// Leaves the conversation, if the player may.
void QuitDialog();
// Gives its three places their buttons, once.
void SetupDialogOptions();
// Lists the options of a menu whose conditions hold.
void FillDialogWindow(objBlock& menu);
void EmptyDialogWindow();
void ShowDialogWindow(bool visible);
// While locked the player cannot leave a conversation.
void LockDialogs(bool lock);

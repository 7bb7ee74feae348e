#pragma once

// What tasks show over the room, taken away again.

void HideMenuScene();
void HideMenuInv();
void HideCurrentScreen();
void HideDialogOptions();

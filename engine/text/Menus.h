#pragma once

#include "stage/Geometry.h"

struct objTask;

struct MenuState {
    objTask* MenuSceneTask = nullptr;
    objTask* MenuInvTask = nullptr;
};

// What to do with a carried thing, as a list of texts.
void ShowMenuInv(objTask* task);
// What to do with a thing of the room: look, take, talk.
void ShowMenuScene(objTask* task);

// Where the menus may lie. Both let a menu opened near the edge come a little nearer to it.
stage::Rect MenuInvOnStage(stage::Rect box);
stage::Rect MenuSceneOnStage(stage::Rect box);

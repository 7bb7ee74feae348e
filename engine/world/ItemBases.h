#pragma once

#include "engine/world/WalkGrid.h"

struct objItem;
struct objScene;

// True everywhere when the game runs without floors.
bool IsWalkableCell(const CellMap& map, Cell cell);

// Blocks or frees the cells under a thing. Freeing also frees what touches it; those things block
// again at once with `blockNearBases`, else when RestoreCheckedBases is called.
void BlockItemBase(objScene* scene, objItem* item, bool block, bool blockNearBases,
                   bool noRecheck = false);
// Of the current room unless one is given.
void RestoreCheckedBases(objScene* scene = nullptr);

// Finds the floor and all footprints of a room from its clips, instead of from the stored tables.
void ScanSceneGrid(objScene* scene);
// Marks the things whose footprints are in the stored tables already.
void MarkStartBases(objScene* scene);

#pragma once

#include <functional>
#include <string>

struct objScene;

// For development: what was measured goes to a service on the developer's machine
// (Document::TerrainToolAddress), which stores it file by file.

// One room's walk grid and footprints as the service gets them.
std::string TerrainMapLine(const objScene& scene);
std::string ItemBaseCacheLines(const objScene& scene);

// Sends all rooms, one after the other, then calls `whenDone`. A service that refuses a file stops
// everything, so that the developer notices; one that cannot be reached does not.
void UploadTerrain(std::function<void()> whenDone);

#pragma once

#include "stage/clips/SvgFile.h"

namespace stage {

// Finds elements and attributes that clip files do not know, so that no misspelt word is ignored.
void CheckWords(SvgFiles& files);

}  // namespace stage

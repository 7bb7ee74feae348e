#pragma once

// Shows what lies over the rooms as the stored game describes it.
void RestoreStage();

#pragma once

#include <functional>

namespace stage {
class Clip;
}

// Boards hang above the stage: they drop into sight, swing once, and leave the way they came. A
// pause holds them.
void DropBoard(stage::Clip* board);
// The frame on which it hangs still.
inline constexpr int kBoardLands = 21;
// `gone` follows once the board is out of sight. One that already leaves is left alone.
void PullBoardUp(stage::Clip* board, std::function<void()> gone);

/*
 * Moves a clip along a list of keys, one step per EnterFrame, in a listener that counts its own
 * frames and removes itself at the last key. Dropping and leaving are two such listeners under
 * different names, and starting either first removes the other, so the two do not pull at the same
 * board.
 */
#include "game/shell/Boards.h"

#include <cmath>
#include <numbers>

#include "engine/core/Engine.h"
#include "stage/Stage.h"

using stage::EventKind;
using stage::Key;
using stage::Pose;

namespace {

constexpr char kDrop[] = "drop";
constexpr char kLeave[] = "leave";

const Pose kAbove = {.Y = -stage::kHeight};

// Around the middle of the stage's upper edge.
Pose Turned(double degrees) {
    // The rotation turns about the clip's own origin, so the shift brings the middle of the upper
    // edge back: (middle, 0) turns to (middle * cos, middle * sin), and adding X and Y gives
    // (middle, 0) again.
    double angle = degrees * std::numbers::pi / 180;
    double middle = stage::kWidth / 2;
    return {.X = middle - middle * std::cos(angle),
            .Y = -middle * std::sin(angle),
            .Rotation = degrees};
}

const std::vector<Key> kDropping = {{1, kAbove, Key::Way::Eased},
                                    {8, {}, Key::Way::Eased},
                                    {12, Turned(2), Key::Way::Eased},
                                    {17, Turned(-1), Key::Way::Eased},
                                    {kBoardLands, {}}};
const std::vector<Key> kLeaving = {{0, {}, Key::Way::Eased}, {5, kAbove}};

void Place(stage::Clip* board, const Pose& pose) {
    board->X = pose.X;
    board->Y = pose.Y;
    board->Rotation = pose.Rotation;
}

void Move(stage::Clip* board, const char* name, const std::vector<Key>& way,
          std::function<void()> end) {
    // `way` is held by reference, so it must outlive the movement, as the two constants above do.
    auto step = [=, &way, frame = 0](stage::Event&) mutable {
        if (engine->GameState == Engine::StatePaused) return;
        Place(board, PoseAt(way, ++frame));
        if (frame < way.back().Frame) return;
        // Removed before end(), which may start something new under the same name.
        board->Unlisten(EventKind::EnterFrame, name);
        end();
    };
    board->Listen(EventKind::EnterFrame, name, step);
}

}  // namespace

void DropBoard(stage::Clip* board) {
    board->Unlisten(EventKind::EnterFrame, kLeave);
    Place(board, kAbove);
    Move(board, kDrop, kDropping, [] {});
}

void PullBoardUp(stage::Clip* board, std::function<void()> gone) {
    board->Unlisten(EventKind::EnterFrame, kDrop);
    Move(board, kLeave, kLeaving, [board, gone = std::move(gone)] {
        // The next one to show it finds it in its place.
        Place(board, {});
        gone();
    });
}

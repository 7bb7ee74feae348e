/*
 * Works out what a layer shows at a frame from its keys, spans and cels, and keeps the classes by
 * name. Classes lie behind their own pointers, so layers can point to them while the library
 * grows.
 */
#include "stage/ClipClass.h"

#include <algorithm>

namespace stage {
namespace {

double Between(double from, double to, double share) { return from + (to - from) * share; }

}  // namespace

// Keys must be in order of frame. Before the first key its pose holds, after the last key that
// one's.
Pose PoseAt(const std::vector<Key>& keys, int frame) {
    if (keys.empty()) return {};
    size_t next = 0;
    while (next < keys.size() && keys[next].Frame <= frame) next++;
    if (next == 0) return keys.front().Pose;
    const Key& key = keys[next - 1];
    if (next == keys.size() || key.ToNext == Key::Way::Hold) return key.Pose;

    const Key& goal = keys[next];
    // The goal lies after the frame and the key does not, so the divisor is above 0. With keys at
    // 1 and 5, frame 2 gives 0.25, which easing turns into 0.15625.
    double share = double(frame - key.Frame) / (goal.Frame - key.Frame);
    if (key.ToNext == Key::Way::Eased) share = share * share * (3 - 2 * share);
    const Pose& from = key.Pose;
    const Pose& to = goal.Pose;
    return {Between(from.X, to.X, share),
            Between(from.Y, to.Y, share),
            Between(from.ScaleX, to.ScaleX, share),
            Between(from.ScaleY, to.ScaleY, share),
            Between(from.Rotation, to.Rotation, share),
            Between(from.Alpha, to.Alpha, share)};
}

bool IsWithin(const std::vector<Span>& spans, int frame) {
    if (spans.empty()) return true;
    return std::any_of(spans.begin(), spans.end(), [frame](const Span& span) {
        return span.First <= frame && frame <= span.Last;
    });
}

const Drawing* Layer::ArtAt(int frame) const {
    const Drawing* art = nullptr;
    for (const Cel& cel : Cels) {
        // Cels must be in order too. Before the first there is no art.
        if (cel.First > frame) break;
        art = cel.Art.get();
    }
    return art;
}

const ClipClass* Library::Find(const std::string& name) const {
    auto found = _classes.find(name);
    return found == _classes.end() ? nullptr : found->second.get();
}

ClipClass& Library::Make(const std::string& name) {
    // A new name gets an empty pointer here, filled below.
    std::unique_ptr<ClipClass>& made = _classes[name];
    if (!made) {
        made = std::make_unique<ClipClass>();
        made->Name = name;
    }
    return *made;
}

}  // namespace stage

#include "stage/ClipClass.h"

#include <algorithm>

namespace stage {
namespace {

double Between(double from, double to, double share) { return from + (to - from) * share; }

}  // namespace

bool Layer::IsOn(int frame) const {
    if (Spans.empty()) return true;
    return std::any_of(Spans.begin(), Spans.end(), [frame](const Span& span) {
        return span.First <= frame && frame <= span.Last;
    });
}

Pose Layer::PoseAt(int frame) const {
    if (Keys.empty()) return {};
    size_t next = 0;
    while (next < Keys.size() && Keys[next].Frame <= frame) next++;
    if (next == 0) return Keys.front().Pose;
    const Key& key = Keys[next - 1];
    if (next == Keys.size() || key.ToNext == Key::Way::Hold) return key.Pose;

    const Key& goal = Keys[next];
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

const Drawing* Layer::ArtAt(int frame) const {
    const Drawing* art = nullptr;
    for (const Cel& cel : Cels) {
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
    std::unique_ptr<ClipClass>& made = _classes[name];
    if (!made) {
        made = std::make_unique<ClipClass>();
        made->Name = name;
    }
    return *made;
}

}  // namespace stage

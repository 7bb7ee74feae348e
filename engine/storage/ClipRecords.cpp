#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/storage/Fields.h"
#include "engine/storage/Records.h"
#include "engine/tasks/objTask.h"
#include "engine/world/objScene.h"

using stage::Clip;

namespace {

// The names of the children, from back to front. Drawings have none, and never change places among
// themselves.
std::vector<std::string> OrderOf(const Clip& clip) {
    std::vector<std::string> names;
    for (const Clip* child : clip.Children()) names.push_back(child->Name);
    return names;
}

// False when the clip has other children than these.
bool Arrange(Clip& clip, const std::vector<std::string>& names) {
    if (clip.Children().size() != names.size()) return false;
    for (size_t i = 0; i < names.size(); i++) {
        const std::vector<Clip*>& children = clip.Children();
        auto next = std::find_if(children.begin() + i, children.end(),
                                 [&](const Clip* child) { return child->Name == names[i]; });
        if (next == children.end()) return false;
        if (next != children.begin() + i) clip.Move(*next, int(i));
    }
    return true;
}

void ClipFields(Fields& fields, Clip& clip) {
    int frame = clip.Frame();
    fields(frame);
    // With the frame come the children that are listed below.
    if (fields.Reads() && clip.Class()) fields.Require(clip.GotoAndStop(frame));
    fields(clip.Visible, clip.Alpha, clip.X, clip.Y, clip.ScaleX, clip.ScaleY, clip.Rotation,
           clip.TakesInput, clip.ChildrenTakeInput);
    if (ClipData* data = clip.Data.get())
        fields(data->Task, data->IsPlaying, data->IsMoving, data->Facing, data->Expresion);

    std::vector<std::string> order = OrderOf(clip);
    fields(order);
    if (fields.Reads()) fields.Require(Arrange(clip, order));
    for (Clip* child : clip.Children())
        if (!child->Name.empty()) ClipFields(fields, *child);
}

}  // namespace

void SceneClipFields(Fields& fields, const objScene& scene) { ClipFields(fields, *scene.Movie); }

void PlayingMovieFields(Fields& fields) {
    fields.Each(engine->PlayingMovies,
                [](Fields& fields, PausedMovie& paused) { fields(paused.Movie, paused.Frame); });
}

void MaskFields(Fields& fields) {
    fields.Each(engine->MaskedMovies, [](Fields& fields, Clip*& masked) {
        fields(masked);
        if (masked) fields(masked->Mask);
    });
}

/*
 * Stores and restores the state of clips: whole rooms, overlays, the screen on top, paused movies
 * and masks. The same functions serve both directions, and fields.Reads() marks the steps that act
 * on the stage. A clip is first brought to its stored frame, then its children are put in order,
 * and then the named ones follow recursively.
 */
#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/PauseRequest.h"
#include "engine/storage/Fields.h"
#include "engine/storage/Records.h"
#include "engine/tasks/objTask.h"
#include "engine/text/Screens.h"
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

// False when the clip has other children than these. One that was drawn anew since, in more or
// fewer drawings, keeps its own order.
bool Arrange(Clip& clip, const std::vector<std::string>& names) {
    if (clip.Children().size() != names.size()) return true;
    // Places up to i are settled, so the search starts at i. With children A, B, C and stored
    // names C, A, B, the first round finds C at index 2 and moves it to 0; the next looks from
    // index 1.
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
    bool plays = clip.Playing();
    fields(frame, plays);
    // With the frame come the children that are listed below.
    if (fields.Reads() && clip.Class())
        fields.Require(plays ? clip.GotoAndPlay(frame) : clip.GotoAndStop(frame));
    fields(clip.Visible, clip.Alpha, clip.X, clip.Y, clip.ScaleX, clip.ScaleY, clip.Rotation,
           clip.TakesInput, clip.ChildrenTakeInput);
    // Nothing marks a missing Data in the record, so a clip must have it on reading exactly if it
    // had it on writing.
    if (ClipData* data = clip.Data.get())
        fields(data->Task, data->IsPlaying, data->IsMoving, data->Facing, data->Expresion);

    std::vector<std::string> order = OrderOf(clip);
    fields(order);
    if (fields.Reads()) fields.Require(Arrange(clip, order));
    // Children are visited in their present order, so Arrange has to come first: the lines carry
    // no names to match them by.
    for (Clip* child : clip.Children())
        if (!child->Name.empty()) ClipFields(fields, *child);
}

}  // namespace

void OverlayFields(Fields& fields) {
    for (const char* name : {"mcTimer", "mcTimer2", "mcXFiles", "mcSkipIntroText"}) {
        Clip* clip = engine->Root->Child(name);
        // An absent clip takes no lines at all, so the same overlays must exist when the record is
        // read.
        if (!clip) continue;
        int frame = clip->Frame();
        fields(clip->Visible, clip->Alpha, frame);
        if (fields.Reads()) clip->GotoAndStop(frame);
        for (const char* part : {"txtTimer", "txtTexto1"})
            if (Clip* text = clip->Child(part)) fields(text->Text->Text);
    }
}

void SceneClipFields(Fields& fields, const objScene& scene) { ClipFields(fields, *scene.Movie); }

void ScreenFields(Fields& fields) {
    if (!engine->Screens->ScreenTask) return;
    // Brings the screen up before its fields are read, since the typed text goes into one of its
    // clips.
    if (fields.Reads()) ShowScreen(engine->Screens->ScreenTask);
    fields.Require(engine->Screens->curMovieScreen);
    if (!engine->Screens->curMovieScreen) return;
    // What the player has typed into the keypad.
    if (Clip* typed = engine->Screens->curMovieScreen->Child("txtCodigo"))
        fields(typed->Text->Text);
}

void PlayingMovieFields(Fields& fields) {
    fields.Each(engine->Pause->PlayingMovies, [](Fields& fields, PausedMovie& paused) {
        fields(paused.Movie, paused.Frame);
        fields.Require(paused.Movie);
    });
}

void MaskFields(Fields& fields) {
    fields.Each(engine->Screens->MaskedMovies, [](Fields& fields, Clip*& masked) {
        // An empty entry is allowed and takes one line; its mask is then left out.
        fields(masked);
        if (masked) fields(masked->Mask);
    });
}

/*
 * Turns pointer and key input into events that clips hear. The public methods only post a task, so
 * the work is done in order of arrival when the stage serves its events. MeetPointer searches the
 * tree from the root, has ChangeOver tell the clips that were left or newly met, then lets Bubble
 * carry the event up to the root. `_pointer`, `_over` and `_pressed` hold what one event leaves
 * for the next. Keys need no search and go to the root alone.
 */
#include <algorithm>
#include <utility>

#include "stage/Stage.h"

// Finds what the pointer meets and tells the clips on the way from there to the root.
namespace stage {
namespace {

Clip* FindTarget(Clip& clip, Point outer);

// Whoever presses the zone means the middle of another clip, as long as that one is there.
Clip* FindMeant(const Clip& zone, Point onStage) {
    // The name is looked up beside the zone, among its parent's children. The root has no class,
    // so a zone met by the search has a parent.
    Clip* meant = zone.Parent()->Child(zone.Class()->PressedFor);
    if (!meant || !meant->Visible || !zone.ShapeHolds(onStage)) return nullptr;
    // X and Y are in the parent's space already, which is what FindTarget expects.
    return FindTarget(*meant, {meant->X, meant->Y});
}

// The topmost clip that takes input at a point of the space that `clip` stands in, or null.
Clip* FindTarget(Clip& clip, Point outer) {
    Matrix at = clip.ToParent();
    // A flat matrix has no inverse, so no point of the clip's own could be found.
    if (at.IsFlat()) return nullptr;
    Point own = at.Inverse().Map(outer);
    if (clip.Mask && !clip.Mask->ShapeHolds(clip.StagePoint(own))) return nullptr;
    if (clip.Class() && !clip.Class()->PressedFor.empty())
        return FindMeant(clip, clip.StagePoint(own));

    bool drawingsCount = clip.TakesInput && (!clip.Class() || clip.Class()->DrawingsTakeInput);
    const std::vector<Clip*>& children = clip.Children();
    // Goes from front to back. A hit child that may not answer itself is answered for by `clip`;
    // if that takes no input either, the search goes on with the children behind.
    for (auto each = children.rbegin(); each != children.rend(); ++each) {
        Clip& child = **each;
        if (!child.Visible || (child.Art() && !drawingsCount)) continue;
        Clip* target = FindTarget(child, own);
        if (!target) continue;
        if (clip.ChildrenTakeInput && !child.Art()) return target;
        if (clip.TakesInput) return &clip;
    }
    if (!clip.TakesInput) return nullptr;
    bool hit = (clip.Art() && clip.Art()->Covers(own)) ||
               (clip.OwnDrawing() && clip.OwnDrawing()->Covers(own)) ||
               (clip.Text && clip.Bounds(&clip).Contains(own));
    return hit ? &clip : nullptr;
}

std::vector<Clip*> WayToRoot(Clip* from) {
    std::vector<Clip*> way;
    for (Clip* clip = from; clip; clip = clip->Parent()) way.push_back(clip);
    return way;
}

bool Contains(const std::vector<Clip*>& clips, const Clip* clip) {
    return std::find(clips.begin(), clips.end(), clip) != clips.end();
}

}  // namespace

void Stage::PointerDown(Point at) {
    Post([this, at] { MeetPointer(at, EventKind::Down); });
}

void Stage::PointerMove(Point at) {
    Post([this, at] { MeetPointer(at, EventKind::Move); });
}

void Stage::PointerUp(Point at) {
    Post([this, at] { MeetPointer(at, EventKind::Up); });
}

void Stage::PointerGone() {
    Post([this] { ChangeOver(nullptr); });
}

void Stage::PointerRests() {
    Post([this] {
        if (UnderPointer()) MeetPointer(_pointer, EventKind::Move);
    });
}

void Stage::MeetPointer(Point at, EventKind kind) {
    _pointer = at;
    Clip* target = FindTarget(*_root, at);
    if (!target) target = _root;
    ChangeOver(target);
    if (kind == EventKind::Down) _pressed = target;
    Bubble(kind, target);
    if (kind != EventKind::Up || !_pressed) return;

    // A click belongs to whatever both ends of it have in common.
    std::vector<Clip*> pressed = WayToRoot(_pressed);
    // Forgotten before the click is heard, so that one press gives one click at most. Pressed on A
    // and let go on B, both inside P, it goes to P.
    _pressed = nullptr;
    for (Clip* clip : WayToRoot(target))
        if (Contains(pressed, clip)) return Bubble(EventKind::Click, clip);
}

// `_over` is replaced before a listener runs, so UnderPointer gives the new clip by then. On the
// way from root, A, B to root, A, C, only B hears Out and only C hears Over. Null leaves all of
// them.
void Stage::ChangeOver(Clip* target) {
    std::vector<Clip*> met = WayToRoot(target);
    std::vector<Clip*> left = std::exchange(_over, met);
    for (Clip* clip : left) {
        if (Contains(met, clip)) continue;
        Event event{.Kind = EventKind::Out, .Target = clip, .Current = clip, .At = _pointer};
        clip->Heard().Call(event);
    }
    for (Clip* clip : met) {
        if (Contains(left, clip)) continue;
        Event event{.Kind = EventKind::Over, .Target = clip, .Current = clip, .At = _pointer};
        clip->Heard().Call(event);
    }
}

void Stage::Bubble(EventKind kind, Clip* target) {
    Event event{.Kind = kind, .Target = target, .At = _pointer};
    // The way is gathered before the first call, so a listener that moves clips about does not
    // change who hears this event.
    for (Clip* clip : WayToRoot(target)) {
        event.Current = clip;
        clip->Heard().Call(event);
        if (event.Stopped) return;
    }
}

void Stage::KeyDown(int code) {
    Post([this, code] { PressKey(EventKind::KeyDown, code); });
}

void Stage::KeyUp(int code) {
    Post([this, code] { PressKey(EventKind::KeyUp, code); });
}

void Stage::ReleaseKeys() {
    Post([this] {
        _keysDown.clear();
        _keysHit.clear();
    });
}

void Stage::PressKey(EventKind kind, int code) {
    if (kind == EventKind::KeyDown) {
        _keysDown.insert(code);
        _keysHit.insert(code);
    } else {
        // Only `_keysDown` forgets the key here; `_keysHit` holds it until Tick clears it.
        _keysDown.erase(code);
    }
    Event event{.Kind = kind, .Target = _root, .Current = _root, .At = _pointer, .Key = code};
    _root->Heard().Call(event);
}

}  // namespace stage

/*
 * Keeps a tree of clips in step with the timelines of their classes. Entering a frame goes through
 * the layers: what is off leaves the tree, what comes on starts afresh, and what stays follows its
 * new pose unless code has moved it. A layer's clip is made once and used again whenever the layer
 * returns. The stage owns the clips, so the pointers between them own nothing, and its tick drives
 * mouths and drawings that move by the clock.
 */
#include "stage/Clip.h"

#include <algorithm>
#include <cmath>

#include "stage/Stage.h"

namespace stage {
namespace {

// Alpha is left out, since FollowTimeline judges fading apart from place.
bool SamePlace(const Pose& one, const Pose& other) {
    return one.X == other.X && one.Y == other.Y && one.ScaleX == other.ScaleX &&
           one.ScaleY == other.ScaleY && one.Rotation == other.Rotation;
}

}  // namespace

Clip::Clip(stage::Stage& stage, const ClipClass* made, std::string name)
    : Name(std::move(name)), _stage(&stage), _class(made) {
    if (_class) _instances.resize(_class->Layers.size());
}

Clip* Clip::Child(const std::string& name) const {
    for (Clip* child : _children)
        if (child->Name == name) return child;
    return nullptr;
}

Clip* Clip::Find(const std::string& path) const {
    size_t dot = path.find('.');
    // Without a dot the first part is the whole path, and the child found is the answer.
    Clip* child = Child(path.substr(0, dot));
    if (!child || dot == std::string::npos) return child;
    return child->Find(path.substr(dot + 1));
}

int Clip::IndexOf(const Clip* child) const {
    auto found = std::find(_children.begin(), _children.end(), child);
    return found == _children.end() ? -1 : int(found - _children.begin());
}

void Clip::Add(Clip* child) {
    // This holds for the same parent too: adding a child again brings it to the front.
    if (child->_parent) child->_parent->Remove(child);
    child->_parent = this;
    _children.push_back(child);
}

// The clip lives on with its state and may be added again.
void Clip::Remove(Clip* child) {
    if (child->_parent != this) return;
    _children.erase(std::find(_children.begin(), _children.end(), child));
    child->_parent = nullptr;
}

void Clip::Move(Clip* child, int index) {
    int now = IndexOf(child);
    if (now < 0) return;
    // The index counts after the child is taken out: in A, B, C, moving A to 1 gives B, A, C.
    index = std::clamp(index, 0, int(_children.size()) - 1);
    _children.erase(_children.begin() + now);
    _children.insert(_children.begin() + index, child);
}

void Clip::Swap(Clip* one, Clip* other) {
    int first = IndexOf(one);
    int second = IndexOf(other);
    if (first >= 0 && second >= 0) std::swap(_children[first], _children[second]);
}

void Clip::ShowChild(const std::string& name, bool shown) {
    if (Clip* child = Child(name)) child->Visible = shown;
}

// Sets the sign and keeps the size, so mirroring twice does not turn the clip back.
void Clip::Mirror(bool mirrored) { ScaleX = std::copysign(ScaleX, mirrored ? -1 : 1); }

int Clip::LabelFrame(const std::string& label) const {
    // Frames count from 1, so Goto refuses the 0 that stands for an unknown label.
    if (!_class) return 0;
    auto found = _class->Labels.find(label);
    return found == _class->Labels.end() ? 0 : found->second;
}

void Clip::Play() {
    _playing = true;
    // A clip of one frame has nowhere to go. The flag keeps a clip from being listed twice, as
    // Stop leaves it in the list.
    if (_running || Frames() < 2) return;
    _running = true;
    _stage->_running.push_back(this);
}

void Clip::Stop() { _playing = false; }

bool Clip::GotoAndPlay(int frame) {
    if (!Goto(frame)) return false;
    Play();
    return true;
}

bool Clip::GotoAndStop(int frame) {
    if (!Goto(frame)) return false;
    Stop();
    return true;
}

bool Clip::Goto(int frame) {
    if (frame < 1 || frame > Frames()) return false;
    // Going to the present frame does not enter it again, so its layers are not placed anew and
    // the stage is not told.
    if (frame != _frame) Enter(frame);
    return true;
}

void Clip::Enter(int frame) {
    _frame = frame;
    _entries++;
    _enteredIn = _stage->_tick;
    PlaceLayers();
    // Comes last, so that the children of the new frame are in place when the stage hears of it.
    _stage->Entered(*this);
}

void Clip::PlaceLayers() {
    if (!_class) return;
    for (size_t i = 0; i < _class->Layers.size(); i++) PlaceLayer(int(i));
    // A second round, because a mask may be on a later layer than the clip it covers and is looked
    // up among the children. A mask that is off this frame gives null.
    for (size_t i = 0; i < _class->Layers.size(); i++)
        if (!_class->Layers[i].Mask.empty() && _instances[i])
            _instances[i]->FollowMask(Child(_class->Layers[i].Mask));
}

void Clip::PlaceLayer(int index) {
    const Layer& layer = _class->Layers[index];
    Clip* child = _instances[index];
    if (!layer.IsOn(_frame)) {
        if (child) Remove(child);
        return;
    }
    Pose pose = layer.PoseAt(_frame);
    if (!child) child = Instance(index);
    // Drawings that follow the clock are chosen in Art instead.
    if (!child->_moving) child->_art = layer.ArtAt(_frame);
    // Also true when code removed the child while its layer is on: the next frame entered brings
    // it back from its start.
    if (child->_parent != this) {
        child->ShowText(layer.Text);
        child->StartAfresh(pose, layer.Visible);
        InsertByLayer(child);
    } else {
        child->FollowTimeline(pose);
    }
}

Clip* Clip::Instance(int index) {
    const Layer& layer = _class->Layers[index];
    Clip* child = _stage->Own(std::unique_ptr<Clip>(new Clip(*_stage, layer.Child, layer.Name)));
    child->_layer = index;
    if (layer.Round > 0) child->_moving = &layer;
    // Letters never stand in the way of the button that they name.
    if (layer.Text) child->TakesInput = false;
    // Kept before OnMade is called. At that call the clip has no parent, pose or frame yet.
    _instances[index] = child;
    if (layer.Child && _stage->OnMade) _stage->OnMade(*child);
    return child;
}

void Clip::ShowText(const std::optional<TextBox>& text) {
    Text = text;
    if (Text && _stage->Translate) Text->Text = _stage->Translate(Text->Text);
}

void Clip::RenewTexts() {
    for (Clip* child : _children) {
        // Starts from the layer's text, not from the one shown, which may be translated already.
        // Clips that are off the tree get theirs when they return.
        if (child->_layer >= 0 && child->Text) child->ShowText(_class->Layers[child->_layer].Text);
        child->RenewTexts();
    }
}

void Clip::StartAfresh(const Pose& pose, bool visible) {
    X = pose.X;
    Y = pose.Y;
    ScaleX = pose.ScaleX;
    ScaleY = pose.ScaleY;
    Rotation = pose.Rotation;
    Alpha = pose.Alpha;
    Visible = visible;
    _placed = pose;
    if (!_class) return;
    // With its parts off the tree, Enter finds them absent and starts them afresh too, down to the
    // innermost. Children added by code stay.
    for (Clip* part : _instances)
        if (part) Remove(part);
    // Not through Goto, which would do nothing if the clip already rested on frame 1.
    Enter(1);
    Play();
}

void Clip::FollowTimeline(const Pose& pose) {
    if (pose == _placed) return;
    // If the timeline put X at 10 and code moved it to 50, a new pose with 12 leaves it at 50.
    // Alpha is compared alone, so a fade goes on for a clip that code has moved.
    if (SamePlace(_placed, {X, Y, ScaleX, ScaleY, Rotation, Alpha})) {
        X = pose.X;
        Y = pose.Y;
        ScaleX = pose.ScaleX;
        ScaleY = pose.ScaleY;
        Rotation = pose.Rotation;
    }
    if (Alpha == _placed.Alpha) Alpha = pose.Alpha;
    _placed = pose;
}

void Clip::FollowMask(Clip* mask) {
    if (mask == _placedMask) return;
    // A mask set by code stays, as a place set by code does.
    if (Mask == _placedMask) Mask = mask;
    _placedMask = mask;
}

// Above the last child that an earlier layer shows; children may have changed their order since.
void Clip::InsertByLayer(Clip* child) {
    auto place = _children.begin();
    // Children added by code have layer -1 and are passed over. With layers 0, -1, 3 present, a
    // clip of layer 2 goes right after 0; with no earlier layer it goes to the back.
    for (auto each = _children.begin(); each != _children.end(); ++each)
        if ((*each)->_layer >= 0 && (*each)->_layer < child->_layer) place = each + 1;
    child->_parent = this;
    _children.insert(place, child);
}

bool Clip::IsOnStage() const {
    const Clip* top = this;
    while (top->_parent) top = top->_parent;
    return top == &_stage->Root();
}

const Drawing* Clip::Art() const {
    if (!_moving) return _art;
    // Speaking in tick 5 shows the mouth in ticks 5 and 6.
    if (_moving->IsMouth && _parent->_spokeIn < _stage->_tick - 1) return nullptr;
    // In a round of 4, tick 6 shows frame 3.
    return _moving->ArtAt(int(_stage->_tick % _moving->Round) + 1);
}

void Clip::Speak() { _spokeIn = _stage->_tick; }

void Clip::ClearDrawing() { _drawn = nullptr; }

void Clip::Draw(Shape shape) {
    // A new drawing takes over the old parts, so whoever still holds the former one from
    // OwnDrawing sees no change.
    auto drawing = std::make_shared<Drawing>();
    if (_drawn) drawing->Parts = _drawn->Parts;
    drawing->Add(std::move(shape));
    _drawn = drawing;
}

void Clip::Listen(EventKind kind, const std::string& name, Listener listener) {
    _listeners.Add(kind, name, std::move(listener));
    bool isFrameEvent = kind == EventKind::EnterFrame || kind == EventKind::ExitFrame;
    std::vector<Clip*>& heard = _stage->_frameListeners;
    // Listed once, however many frame listeners the clip has.
    if (isFrameEvent && std::find(heard.begin(), heard.end(), this) == heard.end())
        heard.push_back(this);
}

}  // namespace stage

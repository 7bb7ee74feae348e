#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "stage/ClipClass.h"
#include "stage/Event.h"

// The game's own record about a clip. The stage only carries it.
struct ClipData;

namespace stage {

class Stage;

// One thing in the display tree: a clip with its own timeline, a drawing or a text.
// Clips are made by the stage and live as long as it does.
class Clip {
public:
    std::string Name;
    // Where the clip's own origin lies on its parent. A negative ScaleX mirrors the clip.
    double X = 0;
    double Y = 0;
    double ScaleX = 1;
    double ScaleY = 1;
    double Rotation = 0;
    double Alpha = 1;
    // A hidden clip is neither drawn nor met by the pointer; it is measured and tested all the
    // same.
    bool Visible = true;

    // Both off: presses fall through to what lies below. Only the children's off: one piece.
    bool TakesInput = true;
    bool ChildrenTakeInput = true;
    bool HandCursor = false;

    // Drawn only inside the shape of that clip, hidden or not.
    Clip* Mask = nullptr;
    // Set for text clips.
    std::optional<TextBox> Text;
    std::shared_ptr<ClipData> Data;

    // The tree. Children are the ones on the present frame, from back to front.
    Clip* Parent() const { return _parent; }
    const std::vector<Clip*>& Children() const { return _children; }
    Clip* Child(const std::string& name) const;
    // Children of children: "mcGraph.mcCabeza".
    Clip* Find(const std::string& path) const;
    int IndexOf(const Clip* child) const;
    void Add(Clip* child);
    void Remove(Clip* child);
    void Move(Clip* child, int index);
    void Swap(Clip* one, Clip* other);
    // Nothing happens when there is no child of that name.
    void ShowChild(const std::string& name, bool shown);

    // The timeline. Frames count from 1. A label or frame that is not there changes nothing and
    // answers false.
    const ClipClass* Class() const { return _class; }
    int Frame() const { return _frame; }
    int Frames() const { return _class ? _class->Frames : 1; }
    bool Playing() const { return _playing; }
    int LabelFrame(const std::string& label) const;
    bool HasLabel(const std::string& label) const { return LabelFrame(label) != 0; }
    void Play();
    void Stop();
    bool GotoAndPlay(int frame);
    bool GotoAndStop(int frame);
    bool GotoAndPlay(const std::string& label) { return GotoAndPlay(LabelFrame(label)); }
    bool GotoAndStop(const std::string& label) { return GotoAndStop(LabelFrame(label)); }

    // Shows the clip mirrored, or as it is drawn.
    void Mirror(bool mirrored);

    // Places, sizes and hits (ClipBounds.cpp).
    Matrix ToParent() const;
    Matrix ToStage() const;
    // Both in stage units.
    Point StagePoint(Point own = {}) const { return ToStage().Map(own); }
    Point OwnPoint(Point onStage) const { return ToStage().Inverse().Map(onStage); }
    // The box around all that the clip holds, hidden parts too, in the space of another clip.
    Rect Bounds(const Clip* space, bool withLines = true) const;
    Rect StageBounds() const { return Bounds(nullptr); }
    double Width() const;
    double Height() const;
    void SetWidth(double width);
    void SetHeight(double height);
    // Points are on the stage. The first tests what is drawn, the second the box around it.
    bool ShapeHolds(Point onStage) const;
    bool BoxHolds(Point onStage) const;
    bool BoxMeets(const Clip& other) const;

    // All texts below this clip as their clip files have them, once they are translated otherwise.
    void RenewTexts();
    // The size of the text as it stands now.
    stage::TextSize TextSize() const;

    // Drawing by code, below the children.
    void ClearDrawing();
    void Draw(Shape shape);
    // What this clip itself shows: the drawing of its layer, and the one made by code.
    const Drawing* Art() const;
    const std::shared_ptr<const Drawing>& OwnDrawing() const { return _drawn; }
    // Moves the mouth of a head for one frame.
    void Speak();

    void Listen(EventKind kind, const std::string& name, Listener listener);
    void Unlisten(EventKind kind, const std::string& name) { _listeners.Remove(kind, name); }
    const stage::Listeners& Heard() const { return _listeners; }

    stage::Stage& Stage() const { return *_stage; }

private:
    friend class Stage;

    Clip(stage::Stage& stage, const ClipClass* made, std::string name);

    bool Goto(int frame);
    void Enter(int frame);
    void PlaceLayers();
    void PlaceLayer(int layer);
    Clip* Instance(int layer);
    void ShowText(const std::optional<TextBox>& text);
    void StartAfresh(const Pose& pose, bool visible);
    void FollowTimeline(const Pose& pose);
    void FollowMask(Clip* mask);
    void InsertByLayer(Clip* child);
    bool IsOnStage() const;

    Rect BoxAt(const Matrix& at, bool withLines) const;
    bool Covers(const Matrix& at, Point point) const;

    stage::Stage* _stage;
    const ClipClass* _class;
    Clip* _parent = nullptr;
    std::vector<Clip*> _children;
    // The clip of each layer, made when its first frame comes.
    std::vector<Clip*> _instances;
    // The layer that this clip stands for on its parent, -1 when code added it.
    int _layer = -1;
    int _frame = 0;
    bool _playing = true;
    // True while the stage's list of running clips holds this one.
    bool _running = false;
    // How many frames were entered so far, and the tick of the last time.
    long _entries = 0;
    long _enteredIn = -1;
    // The last pose and mask that the parent's timeline gave; what code changed since is left
    // alone.
    Pose _placed;
    Clip* _placedMask = nullptr;
    const Drawing* _art = nullptr;
    // The layer, when its drawings follow the stage's clock.
    const Layer* _moving = nullptr;
    long _spokeIn = -2;
    std::shared_ptr<const Drawing> _drawn;
    stage::Listeners _listeners;
    mutable std::optional<TextBox> _measuredText;
    mutable stage::TextSize _textSize;
};

}  // namespace stage

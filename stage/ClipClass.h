#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "stage/Drawing.h"
#include "stage/Text.h"

// What clips are made from: a class is drawn once in a clip file and shown by any number of clips.
namespace stage {

struct ClipClass;

// How a part of a clip stands at one frame.
struct Pose {
    double X = 0;
    double Y = 0;
    double ScaleX = 1;
    double ScaleY = 1;
    double Rotation = 0;
    double Alpha = 1;

    bool operator==(const Pose&) const = default;
};

struct Key {
    int Frame = 1;
    stage::Pose Pose;
    // Between this key and the next: hold, move evenly, or slowly at both ends.
    enum class Way { Hold, Even, Eased } ToNext = Way::Hold;
};

// Where something that moves by these keys stands.
Pose PoseAt(const std::vector<Key>& keys, int frame);

// Frames First to Last, both included.
struct Span {
    int First = 1;
    int Last = 1;
};

// No spans mean all frames.
bool IsWithin(const std::vector<Span>& spans, int frame);

// A drawing that a layer shows from this frame on, until the next one. Empty art shows nothing.
struct Cel {
    int First = 1;
    std::shared_ptr<const Drawing> Art;
};

// One part of a clip class, from back to front: a child clip, a drawing or a text.
struct Layer {
    // The instance name; empty for drawings.
    std::string Name;
    const ClipClass* Child = nullptr;
    std::vector<Cel> Cels;
    std::optional<TextBox> Text;

    // The frames on which it is there; none given means all.
    std::vector<Span> Spans;
    std::vector<Key> Keys;
    bool Visible = true;
    // Clips are shown only inside the shape of the sibling of this name.
    std::string Mask;
    // Above 0: its drawings follow the stage's clock in rounds of so many frames, also while the
    // clip rests.
    int Round = 0;
    // They are there only while the clip speaks.
    bool IsMouth = false;

    bool IsOn(int frame) const { return IsWithin(Spans, frame); }
    Pose PoseAt(int frame) const { return stage::PoseAt(Keys, frame); }
    const Drawing* ArtAt(int frame) const;
};

// Something that happens when the playhead enters a frame. "stop" is the stage's own; every other
// word goes to whoever runs the clips.
struct Marker {
    int Frame = 1;
    std::string Word;
    std::string Argument;
};

struct ClipClass {
    std::string Name;
    // The figure that it draws: "dusto". Other classes may draw the same one.
    std::string Body;
    int Frames = 1;
    std::map<std::string, int> Labels;
    std::vector<Marker> Markers;
    std::vector<Layer> Layers;
    // False where the drawings are only scenery: presses fall through to whatever lies below.
    bool DrawingsTakeInput = true;
    // A press on it is meant for the sibling of this name.
    std::string PressedFor;
    // Where the class was read from, for messages.
    std::string Source;
};

// All classes of a program, by name. Their addresses stay the same.
class Library {
public:
    const ClipClass* Find(const std::string& name) const;
    // The class of that name, made empty when it is new.
    ClipClass& Make(const std::string& name);
    const std::map<std::string, std::unique_ptr<ClipClass>>& Classes() const { return _classes; }

private:
    std::map<std::string, std::unique_ptr<ClipClass>> _classes;
};

}  // namespace stage

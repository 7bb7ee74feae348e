/*
 * Measures what a clip shows and makes its unseen layers: zones with a shape and points with a
 * place. Such a layer holds a child class drawn around its own origin, and its key puts that
 * origin in place. AddThingParts measures first and then passes its new layers to AddPart, which
 * limits or drops a part that the class already has.
 */
#include "stage/clips/StandardParts.h"

#include <algorithm>

#include "stage/clips/SvgValues.h"

namespace stage {
namespace {

constexpr double kLineHeight = 4;
constexpr double kPointRadius = 2;

// Parts that are there on every frame stand with alpha 0: unseen, but measured and tested.
Layer Unseen(const std::string& name, const ClipClass& shape, Point at) {
    Layer layer;
    layer.Name = name;
    layer.Child = &shape;
    Pose pose;
    pose.X = at.X;
    pose.Y = at.Y;
    pose.Alpha = 0;
    layer.Keys.push_back({1, pose});
    return layer;
}

Drawing Filled(Path outline) {
    Shape shape;
    shape.Outline = std::move(outline);
    shape.Fill = Paint::Solid(Color::FromRgb(0xffd166));
    Drawing drawing;
    drawing.Add(std::move(shape));
    return drawing;
}

Layer Drawn(Drawing drawing) {
    Layer layer;
    layer.Cels.push_back({1, std::make_shared<const Drawing>(std::move(drawing))});
    return layer;
}

Rect BoxOf(const ClipClass& made, int frame, const Matrix& at, bool withUnseen) {
    Rect box;
    for (const Layer& layer : made.Layers) {
        Pose pose = layer.PoseAt(frame);
        // The shadow counts as unseen whatever its alpha; withUnseen lets it and the layers with
        // alpha 0 into the box.
        bool isSeen = layer.Visible && pose.Alpha > 0 && layer.Name != "mcSombra";
        if (!layer.IsOn(frame) || (!isSeen && !withUnseen)) continue;
        Matrix inner = ToMatrix(pose).Then(at);
        if (const Drawing* art = layer.ArtAt(frame)) box = box.Joined(art->Bounds(inner, true));
        // A child is measured on its first frame, whatever the frame of the outer class.
        if (layer.Child) box = box.Joined(BoxOf(*layer.Child, 1, inner, withUnseen));
    }
    return box;
}

std::vector<Span> FramesWithout(const ClipClass& made, const std::string& part) {
    std::vector<Span> free;
    for (int frame = 1; frame <= made.Frames; frame++) {
        bool isThere = std::any_of(made.Layers.begin(), made.Layers.end(), [&](const Layer& layer) {
            return layer.Name == part && layer.IsOn(frame);
        });
        if (isThere) continue;
        // A new span starts when the last one does not end on the frame before. With 10 frames and
        // the part on 3 to 5, the answer is 1 to 2 and 6 to 10.
        if (free.empty() || free.back().Last < frame - 1) free.push_back({frame, frame});
        free.back().Last = frame;
    }
    return free;
}

}  // namespace

Rect PictureBox(const ClipClass& made, int frame) { return BoxOf(made, frame, {}, false); }

ClipClass& NewClass(Library& library, const std::string& name, const std::string& source) {
    // Tries "lamp", then "lamp-2", "lamp-3" and so on until the library finds none.
    std::string unused = name;
    for (int number = 2; library.Find(unused); number++)
        unused = name + "-" + std::to_string(number);
    ClipClass& made = library.Make(unused);
    made.Source = source;
    return made;
}

const Layer* FindLayer(const ClipClass& made, const std::string& name) {
    auto found = std::find_if(made.Layers.begin(), made.Layers.end(),
                              [&](const Layer& layer) { return layer.Name == name; });
    return found == made.Layers.end() ? nullptr : &*found;
}

Layer MakeZone(Library& library, const ClipClass& owner, const std::string& name,
               const Drawing& shape, bool takesInput) {
    ClipClass& zone = NewClass(library, owner.Name + "." + name, owner.Source);
    zone.DrawingsTakeInput = takesInput;
    Point middle = shape.Bounds(false).Centre();
    Drawing centred;
    for (DrawingPart part : shape.Parts) {
        // The shape moves back by its middle and the layer forward by it, so the zone stays where
        // the shape was while the origin becomes the middle.
        part.At = part.At.Then({1, 0, 0, 1, -middle.X, -middle.Y});
        centred.Parts.push_back(part);
    }
    zone.Layers = {Drawn(std::move(centred))};
    return Unseen(name, zone, middle);
}

Layer MakeZone(Library& library, const ClipClass& owner, const std::string& name, const Rect& box,
               bool takesInput) {
    return MakeZone(library, owner, name, Filled(RectPath(box)), takesInput);
}

Layer MakePoint(Library& library, const std::string& name, Point at) {
    ClipClass& point = library.Make("point");
    // The class is filled while it has no layers, so later points reuse the first one's drawing.
    if (point.Layers.empty()) {
        point.DrawingsTakeInput = false;
        point.Layers = {Drawn(Filled(EllipsePath({}, kPointRadius, kPointRadius)))};
    }
    return Unseen(name, point, at);
}

void AddPart(ClipClass& made, Layer part) {
    if (FindLayer(made, part.Name)) {
        // A part that is there on some frames is added for the others; with no frame left nothing
        // is added.
        part.Spans = FramesWithout(made, part.Name);
        if (part.Spans.empty()) return;
    }
    made.Layers.insert(made.Layers.begin(), std::move(part));
}

void AddThingParts(Library& library, ClipClass& thing, const Rect& picture) {
    double foot = picture.Bottom();
    // The foot is that of mcBase when there is one, measured with unseen layers because the base
    // may itself be hidden.
    if (const Layer* base = FindLayer(thing, "mcBase"))
        foot = BoxOf(*base->Child, 1, ToMatrix(base->PoseAt(1)), true).Bottom();
    // With the foot at 100, the line runs from 96 to 100 and the target lies at 104.
    Rect line = {picture.X, foot - kLineHeight, picture.Width, kLineHeight};
    AddPart(thing, MakePoint(library, "mcTarget", {picture.Centre().X, foot + kLineHeight}));
    AddPart(thing, MakeZone(library, thing, "mcFront", line));
    AddPart(thing, MakeZone(library, thing, "mcDrag", picture));
}

}  // namespace stage

/*
 * Sorts the elements of a clip file into the layers of the class being made. Add picks the kind:
 * text, named or reused clip, moving drawing, still drawing, or a group whose children are added
 * in turn. Still drawings that follow each other gather in one shared drawing, which EndDrawing
 * turns into a layer before any other kind is added, so layers keep the order of the file. Group
 * hands the look, place and frames of the surroundings down to the children.
 */
#include <algorithm>

#include "stage/clips/ClassReader.h"
#include "stage/clips/Names.h"

namespace stage {
namespace {

// A layer without spans is there on all frames and so meets any other. Both ends count: 1 to 5
// meets 5 to 8, but 1 to 4 does not.
bool Meet(const Layer& one, const Layer& other) {
    if (one.Spans.empty() || other.Spans.empty()) return true;
    for (const Span& span : one.Spans)
        for (const Span& each : other.Spans)
            if (span.First <= each.Last && each.First <= span.Last) return true;
    return false;
}

}  // namespace

// An element needs a layer of its own when it can be named, timed, moved, reused or closed to
// presses, or is a text; the rest can be merged into a still drawing.
bool ClassReader::IsLayer(const SvgNode& element) {
    return IsClipName(element.Value("data-name")) || element.Tag() == "text" ||
           element.Has("data-keys") || element.Has("data-on") || element.Has("pointer-events") ||
           _reader.Used(element);
}

// Looks at all depths below the element, but not at the element itself.
bool ClassReader::HoldsLayers(const SvgNode& element) {
    std::vector<SvgNode> children = element.Children();
    return std::any_of(children.begin(), children.end(), [this](const SvgNode& child) {
        return IsLayer(child) || HoldsLayers(child);
    });
}

void ClassReader::Add(const SvgNode& element, const Group& group) {
    if (element.Tag() == "text") return AddText(element, group);
    if (IsClipName(element.Value("data-name")) || _reader.Used(element))
        return AddClip(element, group);
    if (!HoldsLayers(element))
        return IsLayer(element) ? AddMoving(element, group) : AddDrawing(element, group);

    // The group only holds things together.
    if (_reader.Drawings.OpacityOf(element) != 1 || IsLayer(element))
        _reader.Files.Fault(element, "a group that holds clips cannot move or fade: name it");
    // The group gets no layer, so its look and place have to be passed on to the children.
    Group inner = {_reader.Drawings.LookOf(element, group.Around),
                   _reader.Drawings.PlaceOf(element).Matrix().Then(group.At), group.Frames};
    for (const SvgNode& child : element.Children()) Add(child, inner);
}

// The keys already contain the place of the surrounding group, so the layer lies directly in the
// class being made.
Layer ClassReader::Placed(const SvgNode& element, const Group& group) {
    Layer layer;
    layer.Name = element.Value("data-name");
    if (!IsClipName(layer.Name)) layer.Name.clear();
    layer.Spans = ReadSpans(_reader.Files, element, group.Frames);
    layer.Keys =
        ReadKeys(_reader.Files, element, _reader.Drawings.PlaceOf(element), group.At, group.Frames);
    layer.Mask = element.Value("data-mask");
    return layer;
}

void ClassReader::AddLayer(const SvgNode& element, Layer layer) {
    // Two layers may share a name as long as no frame shows both. One that breaks this is reported
    // and added all the same.
    if (!layer.Name.empty())
        for (const Layer& other : _made.Layers)
            if (other.Name == layer.Name && Meet(other, layer))
                _reader.Files.Fault(element, "a second \"" + layer.Name + "\" on the same frame");
    _made.Layers.push_back(std::move(layer));
}

void ClassReader::AddClip(const SvgNode& element, const Group& group) {
    EndDrawing();
    Layer layer = Placed(element, group);
    // ReadKeys has to give at least one key, as the first one places the child's parts.
    layer.Child = ClassOf(element, group, layer.Name, ToMatrix(layer.Keys.front().Pose));
    double opacity = _reader.Drawings.OpacityOf(element);
    // A clip with opacity 0 is hidden but keeps the alpha of its keys, so it is not transparent
    // once it is made visible. Otherwise 0.5 on a key with alpha 0.8 gives 0.4.
    layer.Visible = opacity > 0;
    if (layer.Visible)
        for (Key& key : layer.Keys) key.Pose.Alpha *= opacity;
    AddLayer(element, std::move(layer));
}

// A reused class without extra parts is shared as it is. With parts it is copied first, so that
// other places that use it stay unchanged. Anything else is read from the element into a new
// class.
const ClipClass* ClassReader::ClassOf(const SvgNode& element, const Group& group,
                                      const std::string& name, const Matrix& at) {
    const ClipClass* used = _reader.Used(element);
    std::vector<PlanPart> parts;
    if (auto found = _parts.find(name); found != _parts.end()) parts = found->second;
    if (used && parts.empty()) return used;

    // Parts are placed in the outer clip and have to be moved into this one: with the clip shifted
    // to 100, a part at 130 lies at 30 inside.
    for (PlanPart& part : parts) part.At = part.At.Then(at.Inverse());
    ClipClass& own = _reader.NewPart(_made, name, element);
    if (used) {
        // The same clip, but for the parts that only this place has.
        std::string ownName = own.Name;
        // The copy overwrites the new class's name too, so it is saved and put back.
        own = *used;
        own.Name = ownName;
        for (const PlanPart& part : parts) AddPlanPart(_reader, own, part);
        return &own;
    }
    std::string kind = element.Value("data-kind");
    if (kind.empty()) kind = ThingsInside ? "thing" : "plain";
    _reader.Read(own, element, group.Around, kind, parts);
    return &own;
}

void ClassReader::AddMoving(const SvgNode& element, const Group& group) {
    EndDrawing();
    Layer layer = Placed(element, group);
    double opacity = _reader.Drawings.OpacityOf(element);
    for (Key& key : layer.Keys) key.Pose.Alpha *= opacity;
    auto art = std::make_shared<Drawing>();
    _reader.Drawings.AddContent(*art, element, group.Around);
    layer.Cels.push_back({1, art});
    if (element.Value("pointer-events") == "none") {
        // A clip that lets presses through holds the drawing.
        ClipClass& light = _reader.NewPart(_made, "light", element);
        light.DrawingsTakeInput = false;
        Layer drawn;
        drawn.Cels = std::move(layer.Cels);
        light.Layers.push_back(std::move(drawn));
        // The drawing has moved into the child, and the outer layer only places it.
        layer.Cels.clear();
        layer.Child = &light;
    }
    AddLayer(element, std::move(layer));
}

void ClassReader::AddText(const SvgNode& element, const Group& group) {
    EndDrawing();
    SvgDrawings& drawings = _reader.Drawings;
    Layer layer = Placed(element, group);
    Look look = drawings.LookOf(element, group.Around);
    TextBox text;
    text.Text = element.Node.text().get();
    text.Size = drawings.Number(element, "font-size", text.Size);
    text.Color = ReadColor(look.Fill).value_or(Color{});
    text.Bold = Styled(element, "font-weight") == "bold";
    // Without data-width a text stays on one line, whatever data-wrap says.
    text.Wraps = element.Has("data-width") && element.Value("data-wrap") != "no";
    text.Width = drawings.Number(element, "data-width", text.Width);
    text.Lines = int(drawings.Number(element, "data-lines"));
    text.LineHeight = drawings.Number(element, "data-line-height");
    text.Halo = drawings.Number(element, "data-halo");
    text.HaloColor = ReadColor(look.Line).value_or(Color{});
    std::string anchor = Styled(element, "text-anchor");
    if (anchor == "middle") text.Align = TextAlign::Centre;
    if (anchor == "end") text.Align = TextAlign::Right;

    // SVG counts from the letters' foot, and from the middle or the end of the line.
    TextBox letters = text;
    // An empty text is measured with a letter in it, so that it has the baseline of a text filled
    // in later.
    if (letters.Text.empty()) letters.Text = "A";
    double share = text.Align == TextAlign::Centre ? 0.5 : text.Align == TextAlign::Right ? 1 : 0;
    // A centred text at x 200 with Width 100 starts at 150; with y 40 and a baseline of 12 its top
    // lies at 28.
    Point corner = {drawings.Number(element, "x") - share * text.Width,
                    drawings.Number(element, "y") - MeasureText(letters).Baseline};
    for (Key& key : layer.Keys) {
        // The corner goes through the whole pose, so a turned or scaled text still has its anchor
        // in the right place.
        Point at = ToMatrix(key.Pose).Map(corner);
        key.Pose.X = at.X;
        key.Pose.Y = at.Y;
    }
    layer.Visible = drawings.OpacityOf(element) > 0;
    layer.Text = text;
    AddLayer(element, std::move(layer));
}

// Takes the frames of the latest element for the whole drawing, so EndDrawing has to come before
// the frames change.
void ClassReader::AddDrawing(const SvgNode& element, const Group& group) {
    if (!_drawing) _drawing = std::make_shared<Drawing>();
    _drawingFrames = group.Frames;
    _reader.Drawings.Add(*_drawing, element, group.Around, group.At);
}

// Does nothing without a drawing, so it can be called before every other kind of layer. It is also
// needed after the last element, or a drawing still being gathered is not added.
void ClassReader::EndDrawing() {
    if (!_drawing) return;
    Layer layer;
    if (!_drawingFrames.Always) layer.Spans = {{_drawingFrames.First, _drawingFrames.Last}};
    layer.Cels.push_back({1, std::move(_drawing)});
    _drawing = nullptr;
    _made.Layers.push_back(std::move(layer));
}

}  // namespace stage

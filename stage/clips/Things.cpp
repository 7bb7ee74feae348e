/*
 * Builds clips from SVG elements and gives them the named parts that things, figures and plans
 * need. ReadThing sorts the content of a group, makes an mcGraph from the picture unless there is
 * one already, and adds a second frame for what can be carried. ReadPlan turns named shapes into
 * parts of a clip and collects those that belong to other clips for its caller. Both plans and
 * things go through AddPlanPart, where a later part replaces an earlier one of the same name.
 * Mistakes in the drawings are reported as faults, and the work goes on.
 */
#include <algorithm>
#include <set>

#include "stage/clips/ClassReader.h"
#include "stage/clips/ClipReader.h"
#include "stage/clips/Names.h"
#include "stage/clips/StandardParts.h"

// Clips with standard parts: things, figures, and what stands in a plan.
namespace stage {
namespace {

// An inventory box, and the room that a picture has in it.
constexpr double kBox = 40;
// Leaves a margin of 2 on each side of the box.
constexpr double kInBox = 36;

// Things up to this size, and all that can be taken, are pressed as a whole: also between their
// parts.
constexpr double kSmall = 100;

// Added to the width of a figure's body, half of it on each side.
constexpr double kShoulderRoom = 8;
constexpr double kFeet = 32;
// How far mcTarget lies from the figure's origin along x.
constexpr double kMeetingDistance = 56;

// Parts beside a thing's picture that nobody sees.
bool IsUnseenPart(const std::string& name) {
    static constexpr const char* kParts[] = {"mcBase",  "mcFront",     "mcDrag", "mcTarget",
                                             "mcPanel", "mcYBase",     "mcRoll", "mcSincro",
                                             "mcFondo", "mcGraphTouch"};
    return std::find(std::begin(kParts), std::end(kParts), name) != std::end(kParts);
}

// What stands in a thing's group.
struct ThingContent {
    // What fits none of the other lists; it is drawn into a new mcGraph.
    std::vector<SvgNode> Picture;
    // Drawn beside the picture: light and shadow on the ground, and clips that are written out.
    std::vector<SvgNode> Clips;
    // Become parts of the thing by way of AddPlanPart and are never drawn as its picture.
    std::vector<SvgNode> Unseen;
    // Its own picture for the inventory.
    SvgNode Carried;
};

ThingContent SortContent(const SvgNode& element) {
    ThingContent content;
    // A single shape has no content to sort; ReadThing then reads the element itself.
    if (element.Tag() != "g") return content;
    for (const SvgNode& child : element.Children()) {
        std::string name = child.Value("data-name");
        if (IsUnseenPart(name))
            content.Unseen.push_back(child);
        else if (name == "mcGraph" || name == "mcSombra" || name == "ground")
            content.Clips.push_back(child);
        else if (child.Value("data-label") == "Inventory")
            content.Carried = child;
        else
            content.Picture.push_back(child);
    }
    return content;
}

// The layer only points at the picture, so the class must outlive it.
Layer ShownFrom(const ClipClass& picture, const std::string& name, int frame) {
    Layer layer;
    layer.Name = name;
    layer.Child = &picture;
    layer.Spans = {{frame, frame}};
    return layer;
}

// The second frame of what can be carried: its picture in a box of the inventory.
void AddCarried(ClipReader& reader, ClipClass& thing, const ClipClass& picture) {
    thing.Frames = 2;
    thing.Labels["Inventory"] = 2;
    // Must come before the new layers are added: what the thing has so far stays on frame 1.
    for (Layer& layer : thing.Layers) layer.Spans = {{1, 1}};

    Rect box = PictureBox(picture, 1);
    // Pictures are shrunk but never enlarged: 72 by 30 gets a scale of 0.5, 20 by 10 keeps 1. The
    // 1.0 in the max also prevents a division by 0 when the box is empty.
    double scale = std::min(1.0, kInBox / std::max({box.Width, box.Height, 1.0}));
    Layer carried = ShownFrom(picture, "mcGraph", 2);
    Point middle = box.Centre();
    // Brings the middle of the scaled picture to the origin, around which the box lies: a middle
    // of (50, 20) at scale 0.5 needs the position (-25, -10).
    carried.Keys.push_back({2, {-scale * middle.X, -scale * middle.Y, scale, scale}});
    Rect whole = {-kBox / 2, -kBox / 2, kBox, kBox};
    for (const char* name : {"mcFondo", "mcDrag"}) {
        Layer part = MakeZone(reader.Classes, picture, name, whole);
        part.Spans = {{2, 2}};
        thing.Layers.push_back(std::move(part));
    }
    thing.Layers.push_back(std::move(carried));
}

Drawing ShapeOf(ClipReader& reader, const PlanPart& part) {
    Drawing shape;
    // AddContent leaves out the element's own transform, so it is put in front of the part's
    // mapping here.
    Matrix at = reader.Drawings.PlaceOf(part.Element).Matrix().Then(part.At);
    reader.Drawings.AddContent(shape, part.Element, {}, at);
    return shape;
}

// Something that is pressed or used upon, but not seen: characters stand in front of it.
Layer MakeSpot(ClipReader& reader, const ClipClass& owner, const PlanPart& part,
               const std::vector<PlanPart>& parts) {
    // The shape is made twice: first to find its middle, then moved so that the middle is the
    // origin of the spot. The pose of the layer puts it back, so a shape around (300, 120) gets a
    // layer at (300, 120).
    Drawing shape = ShapeOf(reader, part);
    Point middle = shape.Bounds(false).Centre();
    Matrix toSpot = {1, 0, 0, 1, -middle.X, -middle.Y};
    PlanPart own = {"", part.Element, part.At.Then(toSpot)};
    shape = ShapeOf(reader, own);

    ClipClass& spot = reader.NewPart(owner, part.Name, part.Element);
    spot.Labels["Escenary"] = 1;
    spot.DrawingsTakeInput = false;
    for (PlanPart each : parts) {
        // Parts of the spot are given in plan coordinates; the same shift keeps them in place
        // relative to it.
        each.At = each.At.Then(toSpot);
        AddPlanPart(reader, spot, each);
    }
    for (const char* name : {"mcFront", "mcDrag"})
        AddPart(spot, MakeZone(reader.Classes, spot, name, shape));
    AddThingParts(reader.Classes, spot, shape.Bounds(false));
    spot.Layers.push_back(MakeZone(reader.Classes, spot, "mcGraph", shape, true));

    Layer layer;
    layer.Name = part.Name;
    layer.Child = &spot;
    Pose pose;
    pose.X = middle.X;
    pose.Y = middle.Y;
    layer.Keys.push_back({1, pose});
    return layer;
}

// Fills the gaps in the picture of a small thing, on the frames on which it rests: the first and
// the last of each state.
void AddTouch(ClipReader& reader, ClipClass& graph, bool isCarried) {
    std::set<int> rests;
    for (const auto& [label, first] : graph.Labels) {
        rests.insert(first);
        // The frame before a label is the last of the state before it. Labels at 1 and 11 in a
        // clip of 20 frames give the rests 1, 10, 11 and 20.
        if (first > 1) rests.insert(first - 1);
    }
    // A clip of several frames without labels has no states, so it gets no touch zones.
    if (graph.Frames == 1 || !rests.empty()) rests.insert(graph.Frames);
    for (int frame : rests) {
        Rect box = PictureBox(graph, frame);
        // The size limit applies to the longer side and not to what can be carried.
        if (box.IsEmpty() || (!isCarried && std::max(box.Width, box.Height) > kSmall)) continue;
        Layer touch = MakeZone(reader.Classes, graph, "mcTouch", box, true);
        if (graph.Frames > 1) touch.Spans = {{frame, frame}};
        graph.Layers.insert(graph.Layers.begin(), std::move(touch));
    }
}

}  // namespace

void ReadThing(ClipReader& reader, ClipClass& thing, const SvgNode& element, const Look& around,
               const std::string& kind, const std::vector<PlanPart>& parts) {
    thing.Labels["Escenary"] = 1;
    thing.DrawingsTakeInput = false;
    ThingContent content = SortContent(element);
    for (const SvgNode& part : content.Unseen)
        AddPlanPart(reader, thing, {part.Value("data-name"), part, {}});
    // Comes after the unseen parts of the thing itself, so a part from the plan wins over one of
    // the same name.
    for (const PlanPart& part : parts) AddPlanPart(reader, thing, part);
    ClassReader(reader, thing, around).Read(element, content.Clips);

    const Layer* written = FindLayer(thing, "mcGraph");
    // Only the class is remembered, since adding layers further down may move the layer itself.
    const ClipClass* picture = written ? written->Child : nullptr;
    if (!written) {
        ClipClass& graph = reader.NewPart(thing, "mcGraph", element);
        ClassReader drawing(reader, graph, around);
        if (element.Tag() == "g")
            drawing.Read(element, content.Picture);
        else
            drawing.Read(element);
        AddTouch(reader, graph, kind == "carried");
        thing.Layers.push_back(ShownFrom(graph, "mcGraph", 1));
        picture = &graph;
    } else if (!content.Picture.empty()) {
        // With an mcGraph already there, shapes beside it are not drawn; the fault names the first
        // of them.
        reader.Files.Fault(content.Picture.front(), "draw this inside mcGraph");
    }

    // Has to come before AddCarried, which confines the layers made so far to frame 1.
    if (kind != "button") AddThingParts(reader.Classes, thing, PictureBox(*picture, 1));
    if (kind != "carried") return;
    if (content.Carried) {
        ClipClass& graph = reader.NewPart(thing, "mcGraph", content.Carried);
        // The inventory picture is a child of the element, so it inherits the element's look.
        // Without such a picture, frame 2 shows the same one as frame 1.
        ClassReader(reader, graph, reader.Drawings.LookOf(element, around)).Read(content.Carried);
        picture = &graph;
    }
    AddCarried(reader, thing, *picture);
}

// The tag decides: a circle becomes a point at its centre, whatever its radius, a group becomes a
// clip with its children as parts, and any other shape becomes a zone.
Layer MakePlanPart(ClipReader& reader, const ClipClass& owner, const PlanPart& part) {
    if (part.Element.Tag() == "circle") {
        Matrix at = reader.Drawings.PlaceOf(part.Element).Matrix().Then(part.At);
        Point centre = {reader.Drawings.Number(part.Element, "cx"),
                        reader.Drawings.Number(part.Element, "cy")};
        return MakePoint(reader.Classes, part.Name, at.Map(centre));
    }
    if (part.Element.Tag() == "g") {
        ClipClass& group = reader.NewPart(owner, part.Name, part.Element);
        group.DrawingsTakeInput = false;
        // Handed down to the children, so transforms of nested groups add up. The group's own
        // layer therefore needs no pose.
        Matrix at = reader.Drawings.PlaceOf(part.Element).Matrix().Then(part.At);
        for (const SvgNode& shape : part.Element.Children())
            group.Layers.push_back(
                MakePlanPart(reader, group, {shape.Value("data-name"), shape, at}));
        Layer layer;
        layer.Name = part.Name;
        layer.Child = &group;
        return layer;
    }
    bool takesInput = part.Name == "mcWalkRange" || part.Name == "mcGraph" ||
                      part.Name == "mcGraphTouch" || part.Name == "mcRoll";
    Layer zone = MakeZone(reader.Classes, owner, part.Name, ShapeOf(reader, part), takesInput);
    // A layer gives only const access to its class, so the class is fetched by name to be changed.
    reader.Classes.Make(zone.Child->Name).PressedFor = part.Element.Value("data-press");
    return zone;
}

void AddPlanPart(ClipReader& reader, ClipClass& made, const PlanPart& part) {
    std::erase_if(made.Layers, [&](const Layer& layer) { return layer.Name == part.Name; });
    AddPart(made, MakePlanPart(reader, made, part));
}

void ReadPlan(ClipReader& reader, ClipClass& made, const SvgNode& plan, const Matrix& at,
              std::map<std::string, std::vector<PlanPart>>& partsOfClips) {
    std::vector<PlanPart> own;
    for (const SvgNode& shape : plan.Children()) {
        std::string name = shape.Value("data-name");
        // "mcDoor.mcTarget" is kept as the part mcTarget of the clip mcDoor. All shapes are sorted
        // before any part is made, so a part may stand before its clip in the plan.
        size_t dot = name.find('.');
        if (!IsClipName(name))
            reader.Files.Fault(shape, "shapes of a plan need a name that begins with mc");
        else if (dot == name.npos)
            own.push_back({name, shape, at});
        else
            partsOfClips[name.substr(0, dot)].push_back({name.substr(dot + 1), shape, at});
    }
    // Each part goes below the ones before it, and the floor lies under everything.
    std::stable_partition(own.begin(), own.end(),
                          [](const PlanPart& part) { return part.Name != "mcWalkRange"; });
    for (const PlanPart& part : own) {
        // Has to be asked before AddPlanPart, which would remove the earlier layer without a word.
        if (FindLayer(made, part.Name))
            reader.Files.Fault(part.Element, "a second \"" + part.Name + "\" on the same frame");
        if (!part.Name.starts_with("mcAux")) {
            AddPlanPart(reader, made, part);
            continue;
        }
        AddPart(made, MakeSpot(reader, made, part, partsOfClips[part.Name]));
        // These parts are used up, and the lookup above adds an empty entry when there were none.
        // What remains is for the caller.
        partsOfClips.erase(part.Name);
    }
}

void AddFigureParts(ClipReader& reader, ClipClass& figure) {
    figure.DrawingsTakeInput = false;
    Library& library = reader.Classes;
    // Frame 1 shows the figure standing, the shadow lies around the ground.
    Rect body = PictureBox(figure, 1);
    // The nearer side sets the width, so the body is even around the origin. A box from -20 to 50
    // gives a half of 20 and a body from -24 to 24; its height runs from the top of the picture
    // down to the ground at 0.
    double half = std::min(-body.X, body.Right());
    body = {-half - kShoulderRoom / 2, body.Y, 2 * half + kShoulderRoom, -body.Y};
    AddPart(figure, MakePoint(library, "mcTarget", {kMeetingDistance, 0}));
    // mcFront and mcBase are flat strips across the ground line, one as wide as the body and one
    // as wide as the feet.
    AddPart(figure, MakeZone(library, figure, "mcFront", {body.X, -2, body.Width, 4}));
    AddPart(figure, MakeZone(library, figure, "mcBase", {-kFeet / 2, -4, kFeet, 8}));
    AddPart(figure, MakeZone(library, figure, "mcDrag", body));
    AddPart(figure, MakeZone(library, figure, "mcBlock", body));
    Shape silhouette;
    silhouette.Outline = RectPath(body, half);
    silhouette.Fill = Paint::Solid({});
    Drawing shape;
    shape.Add(silhouette);
    // Of the zones made here, only this one is told to take input; it has the outline of the body
    // instead of a plain box.
    AddPart(figure, MakeZone(library, figure, "mcGraph", shape, true));
}

}  // namespace stage

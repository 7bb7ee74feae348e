/*
 * Turns one SVG element into the frames, layers, labels and marks of a clip class. A lone shape
 * becomes a single layer; a group is read in passes: plans first, then the frame ranges of its
 * states, then its children in order. The figure of a posed state is not added as an ordinary
 * layer: it goes to _body frame by frame, and the layers of _body are slipped in among the others
 * near the end. Later passes use _parts, _made.Frames and _made.Layers as the earlier ones left
 * them, so the order matters and one object serves one clip.
 */
#include "stage/clips/ClassReader.h"

#include <algorithm>

#include "stage/clips/PoseRun.h"
#include "stage/clips/StandardParts.h"

namespace stage {
namespace {

bool IsPosed(const SvgNode& element) { return element.Has("data-poses"); }

// Poses need frames of their own, so a posed group is a state even without a label.
bool IsState(const SvgNode& element) { return element.Has("data-label") || IsPosed(element); }

std::vector<std::string> Words(const std::string& text) {
    std::vector<std::string> words;
    // TakeWord has to shorten rest, or this loop would not end.
    for (std::string_view rest = text; !rest.empty();) {
        std::string_view word = TakeWord(rest);
        if (!word.empty()) words.emplace_back(word);
    }
    return words;
}

}  // namespace

ClassReader::ClassReader(ClipReader& reader, ClipClass& made, const Look& around)
    : _reader(reader), _made(made), _around(around) {}

void ClassReader::Read(const SvgNode& element) {
    if (element.Tag() == "g") return Read(element, element.Children());
    // A single shape, or a drawing that is used.
    auto art = std::make_shared<Drawing>();
    _reader.Drawings.AddContent(*art, element, _around);
    Layer layer;
    layer.Cels.push_back({1, art});
    _made.Layers.push_back(layer);
}

void ClassReader::Read(const SvgNode& element, const std::vector<SvgNode>& children) {
    _made.Body = element.Value("data-body");
    // Keeps what follows the '#'. Without one, find gives npos, npos + 1 wraps to 0 and nothing is
    // erased.
    _made.Body.erase(0, _made.Body.find('#') + 1);
    Look look = _reader.Drawings.LookOf(element, _around);
    // Plans are read first wherever they stand, so that _parts is filled before the other children
    // are added.
    for (const SvgNode& child : children)
        if (child.Value("data-kind") == "plan")
            ReadPlan(_reader, _made, child, _reader.Drawings.PlaceOf(child).Matrix(), _parts);

    // This also sets _made.Frames, which the group below and, through StartBody, Figure::Clothes
    // read.
    std::vector<Frames> states = StatesOf(element, children);
    if (std::any_of(children.begin(), children.end(), IsPosed)) StartBody(element, look);
    Group whole = {look, {}, {1, _made.Frames, true}};
    auto state = states.begin();
    for (const SvgNode& child : children) {
        std::string kind = child.Value("data-kind");
        if (kind == "plan" || kind == "poses" || child.Has("data-joint")) continue;
        if (IsState(child))
            AddState(child, whole, *state++);
        else
            Add(child, whole);
    }
    // A row of drawings at the end has nothing after it that would close its layer.
    EndDrawing();
    if (states.empty()) _made.Markers = ReadMarks(_reader.Files, element, whole.Frames);
    std::vector<Layer> body = _body.Take();
    // _belowBody is the number of layers there were before the first posed state. With 2 of them
    // the body goes in at index 2, in front of those and behind the later ones.
    _made.Layers.insert(_made.Layers.begin() + _belowBody.value_or(0),
                        std::make_move_iterator(body.begin()), std::make_move_iterator(body.end()));

    // Names can only be checked now that all layers are in place.
    for (const auto& [name, parts] : _parts)
        if (!FindLayer(_made, name))
            _reader.Files.Fault(parts.front().Element, "there is no clip \"" + name + "\"");
    for (const SvgNode& child : children)
        for (const SvgNode& shape : child.Children())
            if (std::string name = shape.Value("data-press");
                !name.empty() && !FindLayer(_made, name))
                _reader.Files.Fault(shape, "there is no clip \"" + name + "\"");
}

// The frames of each state; without states, the clip is as long as what moves in it.
std::vector<Frames> ClassReader::StatesOf(const SvgNode& element,
                                          const std::vector<SvgNode>& children) {
    std::vector<Frames> states;
    int last = 0;
    // States follow each other without gaps: lengths of 1, 10 and 5 frames give 1 to 1, 2 to 11
    // and 12 to 16.
    for (const SvgNode& child : children) {
        if (!IsState(child)) continue;
        states.push_back(StateFrames(child, last + 1));
        last = states.back().Last;
    }
    if (states.empty()) {
        for (const SvgNode& child : children) last = std::max(last, MovingFrames(child));
        // StateFrames never answers less than the movement of the children needs, so data-hold can
        // lengthen the clip but not cut it.
        if (element.Has("data-hold")) last = StateFrames(element, 1).Last;
    }
    _made.Frames = std::max(last, 1);
    return states;
}

Frames ClassReader::StateFrames(const SvgNode& state, int first) {
    int count = 1;
    for (const SvgNode& child : state.Children()) count = std::max(count, MovingFrames(child));
    PoseRun run;
    // A run that cannot be read counts for nothing here; AddPoses reads it again and reports it.
    if (state.Has("data-poses") && run.Read(state.Value("data-poses"), _reader.Poses.Runs))
        count = std::max(count, run.Frames());

    for (const char* attribute : {"data-hold", "data-until"}) {
        if (!state.Has(attribute)) continue;
        std::string text = state.Value(attribute);
        // Text without a number counts as 0, which is below count and so is reported as too short.
        int asked = int(ReadNumber(text).value_or(0));
        // data-hold is a length, data-until a frame of the clip. For a state that begins on frame
        // 11, data-until="30" asks for 30 - 10 = 20 frames, which are 11 to 30.
        if (attribute == std::string("data-until")) asked -= first - 1;
        if (asked < count)
            _reader.Files.Fault(state, std::string(attribute) + "=\"" + text +
                                           "\" is too short: the state begins on frame " +
                                           std::to_string(first) + " and moves for " +
                                           std::to_string(count));
        count = std::max(count, asked);
    }
    return {first, first + count - 1, false};
}

void ClassReader::AddState(const SvgNode& state, const Group& whole, const Frames& frames) {
    // Closes the layer of the drawings before this state, so that they neither join its own nor
    // are missed when AddPoses counts the layers below the body.
    EndDrawing();
    Group group = {_reader.Drawings.LookOf(state, whole.Around),
                   _reader.Drawings.PlaceOf(state).Matrix(), frames};
    AddLabels(state, frames);
    AddMarks(state, frames);
    if (IsPosed(state)) AddPoses(state, group);
    for (const SvgNode& child : state.Children()) {
        if (child.Value("data-kind") == "plan")
            AddPlan(child, group);
        else if (!child.Has("data-joint"))
            Add(child, group);
    }
    EndDrawing();
}

void ClassReader::AddLabels(const SvgNode& state, const Frames& frames) {
    std::vector<std::string> labels = Words(state.Value("data-label"));
    if (labels.empty() && state.Has("data-label"))
        _reader.Files.Fault(state, "data-label is empty");
    // All labels of a state lead to its first frame. When a label is repeated, the earlier frame
    // stays.
    for (const std::string& label : labels)
        if (!_made.Labels.try_emplace(label, frames.First).second)
            _reader.Files.Fault(state, "a second label \"" + label + "\"");
}

void ClassReader::AddMarks(const SvgNode& state, const Frames& frames) {
    std::vector<Marker> marks = ReadMarks(_reader.Files, state, frames);
    // Without a label it never stands still.
    bool isFirst = frames.First == 1 && state.Has("data-label");
    if (isFirst) marks.insert(marks.begin(), {1, IsFigure ? "stop" : "rest", ""});
    // Adding isFirst skips the mark just inserted. all_of is true for an empty range, so a state
    // without marks of its own gets an end as well: on frames 5 to 9, both finish and stop on 9.
    bool onlySounds = std::all_of(marks.begin() + isFirst, marks.end(),
                                  [](const Marker& mark) { return mark.Word == "sound"; });
    if (!IsFigure && onlySounds) {
        marks.push_back({frames.Last, "finish", ""});
        if (frames.Last > 1) marks.push_back({frames.Last, "stop", ""});
    }
    _made.Markers.insert(_made.Markers.end(), marks.begin(), marks.end());
}

// The lambda keeps this and looks at _figure when it is called, so the reader must stay where it
// is while _body is in use. AddPoses relies on _figure being set here.
void ClassReader::StartBody(const SvgNode& element, const Look& look) {
    _figure.emplace(_reader, _made, element, look);
    _body.FindHead = [this](const Posture& posture) { return _figure->Head(posture); };
    _body.ShadowClass = _figure->Shadow();
    _body.Clothes = _figure->Clothes();
}

void ClassReader::AddPoses(const SvgNode& state, const Group& group) {
    if (!_belowBody) _belowBody = _made.Layers.size();
    PoseRun run;
    if (!run.Read(state.Value("data-poses"), _reader.Poses.Runs))
        return _reader.Files.Fault(state,
                                   "data-poses is no run of poses with numbers between them");
    std::vector<Posture> postures;
    for (const PoseRun::Step& step : run.Steps) {
        std::optional<Posture> posture = _figure->Find(step.Pose, state);
        // Find has reported the missing pose already; the state then adds no body at all.
        if (!posture) return;
        postures.push_back(*posture);
    }
    std::vector<HeldThing> things = ThingsHeld(state, group);
    std::vector<Key> way =
        ReadKeys(_reader.Files, state, _reader.Drawings.PlaceOf(state), {}, group.Frames);
    for (int frame = group.Frames.First; frame <= group.Frames.Last; frame++) {
        std::vector<Held> held;
        for (const HeldThing& thing : things)
            if (IsWithin(thing.When, frame)) held.push_back(thing.What);
        // Counted from 1 within the state: in frames 11 to 20, frame 13 gives 3.
        int passed = frame - group.Frames.First + 1;
        _body.Add(frame, run.At(passed, group.Frames.Count(), postures), held,
                  ToMatrix(PoseAt(way, frame)));
    }
}

// Points and zones that are there in one state only.
void ClassReader::AddPlan(const SvgNode& plan, const Group& group) {
    // The plan's own place applies first, then the way from the state to the clip.
    Matrix at = _reader.Drawings.PlaceOf(plan).Matrix().Then(group.At);
    for (const SvgNode& shape : plan.Children()) {
        Layer layer = MakePlanPart(_reader, _made, {shape.Value("data-name"), shape, at});
        layer.Spans = {{group.Frames.First, group.Frames.Last}};
        AddLayer(shape, std::move(layer));
    }
}

std::vector<ClassReader::HeldThing> ClassReader::ThingsHeld(const SvgNode& state,
                                                            const Group& group) {
    std::vector<HeldThing> things;
    for (const SvgNode& child : state.Children()) {
        if (!child.Has("data-joint")) continue;
        auto art = std::make_shared<Drawing>();
        _reader.Drawings.Add(*art, child, group.Around);
        HeldThing thing;
        thing.What.Art.Group = art;
        thing.When = ReadSpans(_reader.Files, child, group.Frames);
        // A thing with two joints becomes two entries that share one drawing and the same spans.
        for (const std::string& joint : Words(child.Value("data-joint"))) {
            thing.What.Joint = joint;
            things.push_back(thing);
        }
    }
    return things;
}

}  // namespace stage

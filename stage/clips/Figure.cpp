/*
 * Supplies what a posed clip shows: postures by name, heads with their faces, a shadow and
 * clothes. Find prefers a pose drawn in the element's own file and otherwise builds one from the
 * pose table, the lengths in data-joints and the drawings of the body. Head takes such a posture
 * and makes one class for each mix of view or drawn head and face, with a frame per face and lids
 * and mouth that come and go over them. Postures, heads and the shadow are kept once made. Clothes
 * reads the owner's frame count, which must be set by then.
 */
#include "stage/clips/Figure.h"

#include <algorithm>
#include <sstream>

#include "stage/clips/Names.h"
#include "stage/clips/Timeline.h"

namespace stage {
namespace {

// A pose that somebody drew: a group of that name in a sheet of poses of the same file.
SvgNode FindDrawn(const SvgNode& within, const std::string& pose) {
    // Searches depth first. A name counts only directly inside a sheet of poses, so a joint of the
    // same name deeper in a pose is passed over.
    for (const SvgNode& child : within.Children()) {
        if (within.Value("data-kind") == "poses" && child.Value("data-name") == pose) return child;
        if (SvgNode found = FindDrawn(child, pose)) return found;
    }
    return {};
}

// Every few seconds, each figure in its own time.
std::vector<int> BlinkTimes(const std::string& name) {
    // own is 0 to 79, so the first wait is 40 to 119 frames and the whole round 270 to 349. The
    // three 3s at the end are a double blink: there, away, there.
    int own = int(std::hash<std::string>()(name) % 80);
    return {40 + own, 3, 95, 3, 120, 3, 3, 3};
}

}  // namespace

Figure::Figure(ClipReader& reader, const ClipClass& owner, const SvgNode& element, const Look& look)
    : _reader(reader),
      _owner(owner),
      _element(element),
      _look(look),
      _body(element.Value("data-body")),
      _drawnIn(element.File) {
    if (size_t hash = _body.find('#'); hash != _body.npos) {
        // The search needs the text before the '#', so it comes before the erase. With
        // "figures.svg#imp" it looks for "figures.svg#imp-torso-front", and _body ends as "imp".
        // Without such a torso, parts are sought in the element's own file.
        if (SvgNode torso = reader.Files.Find(*element.File, _body + "-torso-front"))
            _drawnIn = torso.File;
        _body.erase(0, hash + 1);
    }
    _lengths.FacesLeft = element.Value("data-facing") == "left";
    if (!_body.empty()) ReadLengths();
}

void Figure::ReadLengths() {
    std::string text = _element.Value("data-joints");
    std::istringstream words(text);
    // Each length that is read leaves the map. What remains was not told, and a word given twice
    // is no longer found and counts as unreadable. "neck 10 shoulder 8 20 boots" leaves ankle,
    // elbow, knee, leg and wrist to be reported.
    std::map<std::string, double*> lengths = {
        {"neck", &_lengths.Neck},         {"elbow", &_lengths.Elbow}, {"wrist", &_lengths.Wrist},
        {"leg", &_lengths.Leg},           {"knee", &_lengths.Knee},   {"ankle", &_lengths.Ankle},
        {"shoulder", &_lengths.ShoulderX}};
    for (std::string word; words >> word;) {
        if (word == "boots") {
            _lengths.TallBoots = true;
            continue;
        }
        auto length = lengths.find(word);
        bool good = length != lengths.end() && words >> *length->second;
        // shoulder alone takes two numbers, x and then y.
        if (good && word == "shoulder") good = bool(words >> _lengths.ShoulderY);
        if (!good)
            return _reader.Files.Fault(_element, "data-joints: \"" + word + "\" cannot be read");
        lengths.erase(length);
    }
    for (const auto& [name, length] : lengths)
        _reader.Files.Fault(_element, "data-joints does not tell \"" + name + "\"");
}

SvgNode Figure::PartNode(const std::string& name) const {
    return _reader.Files.Find(*_drawnIn, "#" + _body + "-" + name);
}

std::shared_ptr<const Drawing> Figure::Part(const std::string& name) {
    if (SvgNode part = PartNode(name)) return _reader.Drawings.Shared(part, _look);
    // Hair may be missing without a fault. For any missing part the caller gets null.
    if (!name.starts_with("hair"))
        _reader.Files.Fault(_element, "nothing is called \"" + _body + "-" + name + "\"");
    return nullptr;
}

std::optional<Posture> Figure::Find(const std::string& pose, const SvgNode& asker) {
    if (auto known = _found.find(pose); known != _found.end()) return known->second;
    // A drawn pose wins over a row of the table with the same name. Failures are not kept in
    // _found, so each asker gets a fault of its own.
    std::optional<Posture> posture = Drawn(pose);
    auto row = _reader.Poses.Rows.find(pose);
    if (!posture && !_body.empty() && row != _reader.Poses.Rows.end())
        posture = MakePosture(row->second, _lengths,
                              [this](const std::string& part) { return Part(part); });
    if (posture)
        _found[pose] = *posture;
    else
        _reader.Files.Fault(asker, "there is no pose \"" + pose + "\"");
    return posture;
}

std::optional<Posture> Figure::Drawn(const std::string& pose) {
    SvgNode group = FindDrawn({_element.File, _element.File->Tree.document_element()}, pose);
    if (!group) return {};
    Posture posture;
    posture.View = ViewOf(pose);
    // Only the joints inside the group have their places read, not the group itself, so a pose may
    // stand anywhere on its sheet.
    std::shared_ptr<Joint> body = ReadJoint(group, _look, posture);
    // With data-facing="left", every view but front and back is mirrored.
    if (_lengths.FacesLeft && posture.View != "front" && posture.View != "back")
        body->Turn.Steps.push_back({TransformStep::Kind::Scale, {-1, 1}});
    posture.Body = body;
    return posture;
}

// Named groups are joints, everything else is their drawing.
std::shared_ptr<Joint> Figure::ReadJoint(const SvgNode& group, const Look& around,
                                         Posture& posture) {
    auto joint = std::make_shared<Joint>();
    // TakeHead also fills Heads and Face of the posture. The same posture is handed down to the
    // limbs, so a head deeper in the group is noted as well.
    joint->Name = TakeHead(group, posture) ? "head" : group.Value("data-name");
    Look look = _reader.Drawings.LookOf(group, around);
    for (const SvgNode& child : group.Children()) {
        if (child.Tag() == "g" && child.Has("data-name")) {
            std::shared_ptr<Joint> limb = ReadJoint(child, look, posture);
            limb->Turn = _reader.Drawings.PlaceOf(child);
            joint->Pieces.push_back({{}, limb});
            continue;
        }
        auto art = std::make_shared<Drawing>();
        _reader.Drawings.Add(*art, child, look);
        joint->Pieces.push_back({{{}, 1, nullptr, art}, nullptr});
    }
    return joint;
}

// A joint that only shows "imp-head-side-Normal" can show the other faces of that head as well.
bool Figure::TakeHead(const SvgNode& group, Posture& posture) {
    std::vector<SvgNode> drawn = group.Children();
    if (!group.Value("data-name").starts_with("head") || drawn.size() != 1) return false;
    std::string link = drawn.front().Value("href");
    // "#imp-head-side-Normal" gives Heads "imp-head-side" and Face "Normal", which HeadArt later
    // joins again with other faces. After a dash at the very end comes the string's null, which is
    // no capital letter.
    size_t dash = link.rfind('-');
    if (dash == link.npos || !std::isupper(static_cast<unsigned char>(link[dash + 1])))
        return false;
    posture.Heads = link.substr(1, dash - 1);
    posture.Face = link.substr(dash + 1);
    return true;
}

const ClipClass* Figure::Shadow() {
    if (_shadow || _body.empty()) return _shadow;
    ClipClass& shadow = _reader.NewPart(_owner, "mcSombra", _element);
    shadow.DrawingsTakeInput = false;
    Layer layer;
    layer.Cels.push_back({1, Part("shadow")});
    shadow.Layers.push_back(layer);
    return _shadow = &shadow;
}

std::vector<std::string> Figure::Faces(const std::vector<std::string>& starts) const {
    // Normal stands first even if no id has it, because Head gives the first face frame 1, where
    // the head stops.
    std::vector<std::string> faces = {"Normal"};
    for (const std::string& start : starts) {
        for (const auto& [id, node] : _drawnIn->Ids) {
            if (!id.starts_with(start + "-")) continue;
            std::string face = id.substr(start.size() + 1);
            // The capital letter keeps out drawings such as "imp-head-side-lids", and the search
            // for a further dash keeps out longer names.
            bool isFace =
                std::isupper(static_cast<unsigned char>(face[0])) && face.find('-') == face.npos;
            if (isFace && std::find(faces.begin(), faces.end(), face) == faces.end())
                faces.push_back(face);
        }
    }
    return faces;
}

void Figure::Add(Drawing& art, const SvgNode& part) {
    // A node that was not found adds nothing, so callers can pass the result of a search
    // unchecked.
    if (part) art.Parts.push_back({{}, 1, nullptr, _reader.Drawings.Shared(part, _look)});
}

std::shared_ptr<const Drawing> Figure::HeadArt(const Posture& posture, const std::string& face) {
    auto art = std::make_shared<Drawing>();
    if (!posture.Heads.empty()) {
        Add(*art, _reader.Files.Find(*_drawnIn, "#" + posture.Heads + "-" + face));
        return art;
    }
    // From the front long hair falls behind the body.
    for (const char* part : {"hair-behind", "head", "face", "hair", "top"}) {
        if (part == std::string("hair-behind") && posture.View == "front") continue;
        std::string name = part + ("-" + posture.View);
        // For the face Triste seen from the side this tries "face-side-Triste", "face-side-Normal"
        // and "face-side" in turn. top skips the middle step.
        SvgNode node = PartNode(name + "-" + face);
        if (!node && part != std::string("top")) node = PartNode(name + "-Normal");
        Add(*art, node ? node : PartNode(name));
    }
    return art;
}

const ClipClass* Figure::Head(const Posture& posture) {
    bool isDrawn = !posture.Heads.empty();
    if (!isDrawn && (_body.empty() || posture.View.empty())) return nullptr;
    std::string kind = isDrawn ? posture.Heads : posture.View;
    // The face belongs in the key because it is drawn on the frame of Normal: two poses that
    // differ only in their face need two classes.
    auto [known, isNew] = _heads.try_emplace(kind + "-" + posture.Face);
    if (!isNew) return known->second;

    // The face of a pose takes the place of the normal one; any other that the game asks for wins.
    ClipClass& head = _reader.NewPart(_owner, "mcCabeza", _element);
    // Characters are pressed on their silhouette, figures in the drawing of a thing as they are
    // drawn.
    head.DrawingsTakeInput = _element.Value("data-kind") != "figure";
    // Each face adds one frame, so Normal is on 1, the next face on 2 and so on.
    head.Frames = 0;
    Layer layer;
    std::string body = _body + "-";
    std::vector<std::string> starts = {body + "face-" + kind, body + "head-" + kind,
                                       body + "top-" + kind};
    if (isDrawn) starts = {kind};
    for (const std::string& face : Faces(starts)) {
        head.Labels[face] = ++head.Frames;
        bool isNormal = face == "Normal";
        layer.Cels.push_back({head.Frames, HeadArt(posture, isNormal ? posture.Face : face)});
    }
    head.Markers.push_back({1, "stop", ""});
    head.Layers.push_back(layer);
    // Wide eyes stare.
    AddMoving(head, posture, "lids", {"Normal", "Alegre", "Triste"}, BlinkTimes(head.Name));
    // AddMoving picks its frames from head.Labels, so it must follow the loop that fills them.
    AddMoving(head, posture, "mouth",
              {"Normal", "Alegre", "Triste", "Amargo", "Asustado", "Malevolo", "Lentes"},
              {3, 4, 3, 3, 4, 5, 4, 3, 3, 4, 3, 5, 5, 3});
    AddHeadClips(head, posture.View);
    return known->second = &head;
}

// A drawing that comes and goes over some of the faces while the head rests. The times tell for how
// many frames it is away, there, away ...
void Figure::AddMoving(ClipClass& head, const Posture& posture, const std::string& part,
                       const std::vector<std::string>& faces, const std::vector<int>& times) {
    std::string name = posture.Heads.empty() ? _body + "-head-" + posture.View : posture.Heads;
    SvgNode drawn = _reader.Files.Find(*_drawnIn, "#" + name + "-" + part);
    Layer layer;
    for (const auto& [label, frame] : head.Labels) {
        // The frame labelled Normal shows the face of the pose, so that face decides. With Face
        // "Asustado" the mouth moves on frame 1, but the lids stay away.
        const std::string& face = label == "Normal" ? posture.Face : label;
        if (std::ranges::find(faces, face) != faces.end()) layer.Spans.push_back({frame, frame});
    }
    if (!drawn || layer.Spans.empty()) return;
    auto art = std::make_shared<Drawing>();
    Add(*art, drawn);
    // Hair that hangs into the eyes hangs over their lids as well.
    if (part == "lids" && posture.Heads.empty()) Add(*art, PartNode("hair-" + posture.View));
    for (size_t i = 0; i < times.size(); i++) {
        // Each cel begins right after the time before it. Times of 3, 4 and 3 put an empty cel on
        // frame 1, the drawing on 4 and an empty cel on 8, and Round ends at 10.
        layer.Cels.push_back({layer.Round + 1, i % 2 ? art : nullptr});
        layer.Round += times[i];
    }
    layer.IsMouth = part == "mouth";
    head.Layers.push_back(layer);
}

void Figure::AddHeadClips(ClipClass& head, const std::string& view) {
    for (const SvgNode& child : _element.Children()) {
        std::string name = child.Value("data-name");
        if (child.Value("data-joint") != "head" || !IsClipName(name)) continue;
        // Written for the front; other views have a drawing of their own, or none.
        std::string link = child.Value("href");
        // Only the last five letters change: "#hat-front" becomes "#hat-side" for the view side.
        if (view != "front" && link.ends_with("-front")) link.replace(link.size() - 5, 5, view);
        SvgNode drawn = _reader.Files.Find(*child.File, link);
        // A missing drawing is no fault; the head simply has no such clip in this view.
        if (!drawn) continue;
        ClipClass& worn = _reader.NewPart(head, name, child);
        worn.DrawingsTakeInput = false;
        Layer art;
        art.Cels.push_back({1, _reader.Drawings.Shared(drawn, _look)});
        worn.Layers.push_back(art);
        Layer layer;
        layer.Name = name;
        layer.Child = &worn;
        // With an opacity of 0 the clip is still made, but it begins hidden.
        layer.Visible = _reader.Drawings.OpacityOf(child) > 0;
        head.Layers.push_back(layer);
    }
}

std::vector<Worn> Figure::Clothes() {
    std::vector<Worn> clothes;
    for (const SvgNode& child : _element.Children()) {
        std::string name = child.Value("data-name");
        std::string joint = child.Value("data-joint");
        // What sits on the head is left to AddHeadClips, which makes it anew for each head class.
        if (joint.empty() || joint == "head" || !IsClipName(name)) continue;
        auto art = std::make_shared<Drawing>();
        _reader.Drawings.AddContent(*art, child, _look, _reader.Drawings.PlaceOf(child).Matrix());
        Frames frames = {1, _owner.Frames, true};
        Worn worn = {joint, {{}, 1, nullptr, art}, {}, ReadSpans(_reader.Files, child, frames)};
        worn.Layer.Name = name;
        // This class gets no layers here; the drawing travels beside it in the Worn.
        worn.Layer.Child = &_reader.NewPart(_owner, name, child);
        worn.Layer.Visible = _reader.Drawings.OpacityOf(child) > 0;
        clothes.push_back(worn);
    }
    return clothes;
}

}  // namespace stage

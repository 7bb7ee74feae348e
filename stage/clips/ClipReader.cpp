/*
 * Finds the elements whose ids are clip names and turns each into a class when it is first needed,
 * whether ReadNext reaches it or another class uses it. Named guards this with the state of the
 * entry, so a class is filled once and one that holds itself is caught. The kind decides whether
 * ReadThing or ClassReader does the reading; after ClassReader, parts from a plan and those of
 * figures are added.
 */
#include "stage/clips/ClipReader.h"

#include "stage/clips/ClassReader.h"
#include "stage/clips/Names.h"
#include "stage/clips/StandardParts.h"

namespace stage {
namespace {

// What the groups around an element say about lines and colours.
Look LookAround(SvgDrawings& drawings, const SvgNode& element) {
    // Climbs to the outermost group first, so that inner groups build on what outer ones say. The
    // document above the root is no element and ends the climb.
    SvgNode parent = {element.File, element.Node.parent()};
    if (parent.Node.type() != pugi::node_element) return {};
    return drawings.LookOf(parent, LookAround(drawings, parent));
}

}  // namespace

ClipReader::ClipReader(SvgFiles& files, const PoseTable& poses, Library& library)
    : Files(files), Drawings(files), Poses(poses), Classes(library) {
    for (const auto& file : files.All()) {
        for (const auto& [id, node] : file->Ids) {
            if (!IsClipName(id)) continue;
            Entry entry = {{file.get(), node}};
            // The first element with a name keeps it; later ones are only reported.
            if (!_named.try_emplace(id, entry).second)
                files.Fault(entry.Element, "a second class \"" + id + "\"");
        }
    }
    for (const auto& [name, entry] : _named) _order.push_back(name);
}

void ClipReader::Read(const std::string& name) {
    auto entry = _named.find(name);
    if (entry != _named.end()) Named(name, entry->second.Element);
}

bool ClipReader::ReadNext() {
    if (_next == _order.size()) return false;
    Read(_order[_next++]);
    return true;
}

const ClipClass* ClipReader::Named(const std::string& name, const SvgNode& user) {
    // The name must be known, or at throws. Read(name) looks it up first for that reason.
    Entry& entry = _named.at(name);
    ClipClass& made = Classes.Make(name);
    if (entry.State == Entry::Done) return &made;
    // Asked for again while still being read: A holding B holding A would never end. The place
    // gets the class "nothing" instead.
    if (entry.State == Entry::Reading) {
        Files.Fault(user, "\"" + name + "\" holds itself");
        return &Classes.Make("nothing");
    }
    entry.State = Entry::Reading;
    made.Source = entry.Element.Place();
    Look around = LookAround(Drawings, entry.Element);
    std::string kind = entry.Element.Value("data-kind");
    Read(made, entry.Element, around, kind.empty() ? "plain" : kind, {});
    entry.State = Entry::Done;
    return &made;
}

const ClipClass* ClipReader::Used(const SvgNode& element) {
    if (element.Tag() != "use") return nullptr;
    SvgNode linked = Drawings.Linked(element);
    std::string id = linked ? linked.Value("id") : "";
    return IsClipName(id) ? Named(id, element) : nullptr;
}

ClipClass& ClipReader::NewPart(const ClipClass& owner, const std::string& name,
                               const SvgNode& element) {
    // A clip may come in several states of its owner, each time drawn in another way.
    return NewClass(Classes, owner.Name + "." + name, element.Place());
}

void ClipReader::Read(ClipClass& made, const SvgNode& element, const Look& around,
                      const std::string& kind, const std::vector<PlanPart>& parts) {
    if (kind == "thing" || kind == "carried" || kind == "button")
        return ReadThing(*this, made, element, around, kind, parts);
    // An unknown kind is reported and then read like a plain one.
    if (kind != "plain" && kind != "room" && kind != "figure")
        Files.Fault(element, "there is no kind \"" + kind + "\"");

    ClassReader content(*this, made, around);
    content.ThingsInside = kind == "room";
    content.IsFigure = kind == "figure";
    content.Read(element);
    // Parts come after the content so that they can replace its layers, and before AddFigureParts,
    // which adds only what is still missing.
    for (const PlanPart& part : parts) AddPlanPart(*this, made, part);
    if (kind == "figure") AddFigureParts(*this, made);
    if (kind != "room") return;

    made.DrawingsTakeInput = false;
    if (made.Frames > 1) Files.Fault(element, "a room has only one frame");
    if (!FindLayer(made, "mcWalkRange")) Files.Fault(element, "this room has no mcWalkRange");
}

}  // namespace stage

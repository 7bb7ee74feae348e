/*
 * Walks the tree of each clip file and reports words that the tables here do not list. Check looks
 * up the element, tests its attributes against its own list and the common one, and then descends.
 * Faults are collected in SvgFiles and do not stop the walk, except below an unknown element. A
 * new element or attribute has to be entered here, or files that use it are faulted.
 */
#include "stage/clips/CheckWords.h"

#include <algorithm>
#include <string_view>

namespace stage {
namespace {

struct ElementWords {
    std::string_view Element;
    // Its own attributes, between spaces.
    std::string_view Attributes;
};

constexpr ElementWords kElements[] = {
    {"svg", " viewBox width height version "},
    {"defs", ""},
    {"g",
     " data-kind data-label data-hold data-until data-marks data-poses data-body data-joints "
     "data-facing "},
    {"use", " href x y width height data-kind data-hold "},
    {"path", " d "},
    {"rect", " x y width height rx ry "},
    {"circle", " cx cy r "},
    {"ellipse", " cx cy rx ry "},
    {"line", " x1 y1 x2 y2 "},
    {"polygon", " points "},
    {"polyline", " points "},
    {"text",
     " x y font-size font-weight font-family text-anchor data-width data-wrap data-lines "
     "data-line-height data-halo "},
    {"linearGradient", " x1 y1 x2 y2 "},
    {"radialGradient", " cx cy r "},
    {"stop", " offset stop-color stop-opacity "},
};

// Attributes that every element may have.
constexpr std::string_view kEverywhere =
    " id style transform opacity fill fill-opacity stroke stroke-opacity stroke-width "
    "stroke-linecap stroke-linejoin pointer-events data-name data-keys data-on data-mask "
    "data-joint data-press ";

// The spaces make it match whole words: "x" is not found in " rx ry ". Each list therefore has to
// begin and end with a space.
bool Knows(std::string_view words, const std::string& word) {
    return words.find(" " + word + " ") != words.npos;
}

void Check(SvgFiles& files, const SvgNode& element) {
    std::string tag = element.Tag();
    auto known = std::find_if(std::begin(kElements), std::end(kElements),
                              [&](const ElementWords& each) { return each.Element == tag; });
    if (known == std::end(kElements))
        return files.Fault(element, "<" + tag + "> is not used in clip files");
    for (pugi::xml_attribute attribute : element.Node.attributes()) {
        std::string name = attribute.name();
        // What editors add has a prefix.
        bool isForeign = name.find(':') != name.npos || name == "xmlns";
        if (!isForeign && !Knows(kEverywhere, name) && !Knows(known->Attributes, name))
            files.Fault(element, "<" + tag + "> has no \"" + name + "\"");
        // Looking up a name gives its first attribute, so a later one of the same name differs
        // from it.
        if (element.Node.attribute(attribute.name()) != attribute)
            files.Fault(element, "<" + tag + "> has a second \"" + name + "\"");
    }
    for (pugi::xml_node child : element.Node.children())
        if (child.type() == pugi::node_element && child.name() == std::string("defs"))
            Check(files, {element.File, child});
    // Elements inside a text, defs apart, are not checked.
    if (tag == "text") return;
    for (const SvgNode& child : element.Children()) Check(files, child);
}

}  // namespace

void CheckWords(SvgFiles& files) {
    // A file without a top element is passed over.
    for (const auto& file : files.All())
        if (pugi::xml_node top = file->Tree.document_element()) Check(files, {file.get(), top});
}

}  // namespace stage

/*
 * Turns SVG elements into drawings. A group hands its look and matrix down to its children, a
 * "use" refers to a drawing that is kept for sharing, and other elements become shapes with an
 * outline and paints. Values that cannot be read are reported as faults and replaced by defaults,
 * so the rest is still drawn.
 */
#include "stage/clips/SvgDrawing.h"

#include <algorithm>

namespace stage {
namespace {

std::string Trimmed(const std::string& text) {
    size_t first = text.find_first_not_of(" \n\t\r");
    if (first == text.npos) return "";
    return text.substr(first, text.find_last_not_of(" \n\t\r") - first + 1);
}

// "url(#lamp)" with its file, so that it can be found from wherever the shape is used.
std::string Ink(const SvgNode& element, const std::string& value) {
    if (!value.starts_with("url(")) return value;
    std::string link = value.substr(4, value.find(')') - 4);
    // In a file named "room.svg", "url(#lamp)" becomes "room.svg#lamp", and IsGradient knows it by
    // the ".svg#".
    return link.starts_with('#') ? element.File->Name + link : link;
}

bool IsGradient(const std::string& ink) { return ink.find(".svg#") != ink.npos; }

}  // namespace

std::string Styled(const SvgNode& element, const char* name) {
    std::string style = element.Value("style");
    for (size_t at = 0; at < style.size();) {
        // In "fill:red; stroke:none" the first entry ends at 8 and the next starts at 9. The last
        // needs no semicolon, because the end is held to the length of the text. An entry found
        // here wins over the attribute.
        size_t end = std::min(style.find(';', at), style.size());
        size_t colon = style.find(':', at);
        if (colon < end && Trimmed(style.substr(at, colon - at)) == name)
            return Trimmed(style.substr(colon + 1, end - colon - 1));
        at = end + 1;
    }
    return element.Value(name);
}

double SvgDrawings::Number(const SvgNode& element, const char* attribute, double otherwise) {
    std::string text = Styled(element, attribute);
    // A missing value gives the default in silence, an unreadable one gives it with a fault.
    if (text.empty()) return otherwise;
    std::optional<double> number = ReadNumber(text);
    if (!number) _files.Fault(element, std::string(attribute) + "=\"" + text + "\" is no number");
    return number.value_or(otherwise);
}

Look SvgDrawings::LookOf(const SvgNode& element, Look look) {
    // The look arrives as a copy of the one around, so what the element does not name stays
    // inherited. Plain "opacity" is no part of it, because Add fades the element as a whole.
    if (std::string fill = Styled(element, "fill"); !fill.empty()) look.Fill = Ink(element, fill);
    if (std::string line = Styled(element, "stroke"); !line.empty()) look.Line = Ink(element, line);
    look.FillOpacity = Number(element, "fill-opacity", look.FillOpacity);
    look.LineOpacity = Number(element, "stroke-opacity", look.LineOpacity);
    look.LineWidth = Number(element, "stroke-width", look.LineWidth);
    std::string join = Styled(element, "stroke-linejoin");
    if (!join.empty()) look.RoundLine = join == "round";
    return look;
}

SvgTransform SvgDrawings::PlaceOf(const SvgNode& element) {
    std::string text = element.Value("transform");
    std::optional<SvgTransform> transform = ReadTransform(text);
    if (!transform) _files.Fault(element, "transform=\"" + text + "\" cannot be read");
    SvgTransform place = transform.value_or(SvgTransform{});
    // The x and y of a "use" go last in the list, so they move the drawing before the transform
    // acts on it.
    if (element.Tag() == "use" && (element.Has("x") || element.Has("y")))
        place.Steps.push_back(
            {TransformStep::Kind::Translate, {Number(element, "x"), Number(element, "y")}});
    return place;
}

double SvgDrawings::OpacityOf(const SvgNode& element) { return Number(element, "opacity", 1); }

SvgNode SvgDrawings::Linked(const SvgNode& use) {
    // "href" goes before "xlink:href". The node may come back empty, so callers test it.
    std::string link = use.Has("href") ? use.Value("href") : use.Value("xlink:href");
    SvgNode found = _files.Find(*use.File, link);
    if (!found) _files.Fault(use, "nothing is called \"" + link + "\"");
    return found;
}

void SvgDrawings::Add(Drawing& to, const SvgNode& element, const Look& around, const Matrix& at) {
    Matrix place = PlaceOf(element).Matrix().Then(at);
    double opacity = OpacityOf(element);
    if (opacity == 1) return AddContent(to, element, around, place);
    // A faded element gets a drawing of its own, so that overlapping shapes fade as one and do not
    // shine through each other. The place goes on that one part, which is why the content is added
    // without it.
    auto faded = std::make_shared<Drawing>();
    AddContent(*faded, element, around);
    to.Parts.push_back({place, opacity, nullptr, faded});
}

void SvgDrawings::AddContent(Drawing& to, const SvgNode& element, const Look& around,
                             const Matrix& at) {
    Look look = LookOf(element, around);
    std::string tag = element.Tag();
    if (tag == "g") {
        for (const SvgNode& child : element.Children()) Add(to, child, look, at);
    } else if (tag == "use") {
        SvgNode drawn = Linked(element);
        if (drawn) to.Parts.push_back({at, 1, nullptr, Shared(drawn, look)});
    } else {
        auto shape = std::make_shared<const Shape>(MakeShape(element, look));
        to.Parts.push_back({at, 1, shape, nullptr});
    }
}

std::shared_ptr<const Drawing> SvgDrawings::Shared(const SvgNode& drawn, const Look& look) {
    // The look is part of the key because the drawing inherits its colours from the "use". The
    // entry goes in empty before the drawing starts, so meeting it still empty means that the
    // drawing contains itself; an empty drawing then ends the recursion.
    auto [kept, isNew] = _shared.try_emplace({drawn.Node.internal_object(), look});
    if (!isNew) {
        if (!kept->second) _files.Fault(drawn, "this drawing holds itself");
        return kept->second ? kept->second : std::make_shared<Drawing>();
    }
    auto drawing = std::make_shared<Drawing>();
    Add(*drawing, drawn, look);
    return kept->second = drawing;
}

Path SvgDrawings::Outline(const SvgNode& element) {
    std::string tag = element.Tag();
    auto number = [&](const char* name) { return Number(element, name); };
    // One radius serves both directions: "rx", or "ry" when there is no "rx".
    if (tag == "rect")
        return RectPath({number("x"), number("y"), number("width"), number("height")},
                        element.Has("rx") ? number("rx") : number("ry"));
    if (tag == "circle") return EllipsePath({number("cx"), number("cy")}, number("r"), number("r"));
    if (tag == "ellipse")
        return EllipsePath({number("cx"), number("cy")}, number("rx"), number("ry"));
    if (tag == "line") {
        Path path;
        MoveTo(path, {number("x1"), number("y1")});
        LineTo(path, {number("x2"), number("y2")});
        return path;
    }

    if (tag != "path" && tag != "polygon" && tag != "polyline") return {};
    const char* attribute = tag == "path" ? "d" : "points";
    std::string data = element.Value(attribute);
    // Points become path data: "0,0 9,0 9,9" of a polygon turns into "M0,0 9,0 9,9Z", where the
    // pairs after the first are lines.
    if (tag != "path") data = "M" + data + (tag == "polygon" ? "Z" : "");
    std::optional<Path> path = ReadPath(data);
    if (!path) _files.Fault(element, std::string(attribute) + " cannot be read");
    return path.value_or(Path{});
}

Shape SvgDrawings::MakeShape(const SvgNode& element, const Look& look) {
    Shape shape;
    shape.Outline = Outline(element);
    shape.LineWidth = look.LineWidth;
    shape.RoundLine = look.RoundLine;
    bool hasGradient = IsGradient(look.Fill) || IsGradient(look.Line);
    // Gradients alone need the box, and it can be measured only once the outline is set.
    Rect box = hasGradient ? shape.Bounds({}, false) : Rect{};
    shape.Fill = MakePaint(element, look.Fill, look.FillOpacity, box);
    shape.Line = MakePaint(element, look.Line, look.LineOpacity, box);
    return shape;
}

Paint SvgDrawings::MakePaint(const SvgNode& element, const std::string& ink, double opacity,
                             const Rect& box) {
    if (ink == "none") return {};
    if (std::optional<Color> color = ReadColor(ink)) {
        // The opacity replaces the alpha of the colour and is not multiplied with it.
        color->Alpha = opacity;
        return Paint::Solid(*color);
    }
    SvgNode gradient = _files.Find(*element.File, ink);
    std::string tag = gradient ? gradient.Tag() : "";
    if (tag != "linearGradient" && tag != "radialGradient") {
        _files.Fault(element, "\"" + ink + "\" is no colour");
        return {};
    }

    // Points and radius stay in parts of the box, and Stretch brings them to the shape: with a box
    // of 40 x 80 at 10, 20 the centre 0.5, 0.5 falls on 30, 60.
    Paint paint;
    auto number = [&](const char* name, double otherwise) {
        return Number(gradient, name, otherwise);
    };
    if (tag == "linearGradient") {
        paint.Type = Paint::Kind::Linear;
        paint.From = {number("x1", 0), number("y1", 0)};
        paint.To = {number("x2", 1), number("y2", 0)};
    } else {
        paint.Type = Paint::Kind::Radial;
        paint.From = {number("cx", 0.5), number("cy", 0.5)};
        paint.Radius = number("r", 0.5);
    }
    // Gradients are written for a box of 1 x 1 around the shape.
    paint.Stretch = {box.Width, 0, 0, box.Height, box.X, box.Y};
    for (const SvgNode& stop : gradient.Children()) {
        std::string text = Styled(stop, "stop-color");
        std::optional<Color> color = ReadColor(text);
        // A stop with an unreadable colour keeps its offset and takes the default colour.
        if (!color) _files.Fault(stop, "\"" + text + "\" is no colour");
        Color at = color.value_or(Color{});
        // Both opacities count: 0.5 on the stop and 0.5 on the fill give 0.25.
        at.Alpha = Number(stop, "stop-opacity", 1) * opacity;
        paint.Stops.push_back({Number(stop, "offset"), at});
    }
    return paint;
}

}  // namespace stage

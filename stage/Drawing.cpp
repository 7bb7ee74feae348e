/*
 * Turns outlines into polygons and uses them both for boxes and for testing points, so that the
 * two agree. Polygons are made on first use and kept with the shape; boxes are kept with the
 * drawing until a shape is added. Groups are measured and tested by going down through their
 * parts. The functions at the end build the paths that such shapes are made of.
 */
#include "stage/Drawing.h"

#include <algorithm>
#include <cmath>

namespace stage {
namespace {

// More pieces follow a curve more closely but make each test and box slower.
constexpr int kCurvePieces = 10;

// A cubic Bézier curve: t 0 gives the start, 1 the end, and at 0.5 the four points weigh 1/8, 3/8,
// 3/8 and 1/8.
Point OnCurve(Point start, const PathStep& step, double t) {
    double s = 1 - t;
    double a = s * s * s, b = 3 * s * s * t, c = 3 * s * t * t, d = t * t * t;
    return {a * start.X + b * step.Control1.X + c * step.Control2.X + d * step.End.X,
            a * start.Y + b * step.Control1.Y + c * step.Control2.Y + d * step.End.Y};
}

// Counts how often the polygon runs around the point, as Cairo's default fill rule does. The last
// corner is joined to the first, so an open outline is filled as if closed.
int Winding(const std::vector<Point>& polygon, Point point) {
    int winding = 0;
    for (size_t i = 0; i < polygon.size(); i++) {
        Point from = polygon[i];
        Point to = polygon[(i + 1) % polygon.size()];
        double side = (to.X - from.X) * (point.Y - from.Y) - (point.X - from.X) * (to.Y - from.Y);
        // One end of an edge counts and the other does not, so a corner level with the point is
        // not counted twice.
        if (from.Y <= point.Y && to.Y > point.Y && side > 0) winding++;
        if (from.Y > point.Y && to.Y <= point.Y && side < 0) winding--;
    }
    return winding;
}

double DistanceSquared(Point from, Point to, Point point) {
    double dx = to.X - from.X, dy = to.Y - from.Y;
    double length = dx * dx + dy * dy;
    // A piece without length is a point; t 0 avoids dividing by zero.
    double t = length == 0 ? 0 : ((point.X - from.X) * dx + (point.Y - from.Y) * dy) / length;
    t = std::clamp(t, 0.0, 1.0);
    double ex = from.X + t * dx - point.X, ey = from.Y + t * dy - point.Y;
    return ex * ex + ey * ey;
}

bool OnLine(const Shape& shape, Point point) {
    double reach = shape.LineWidth * shape.LineWidth / 4;
    for (const auto& polygon : shape.Polygons())
        for (size_t i = 1; i < polygon.size(); i++)
            if (DistanceSquared(polygon[i - 1], polygon[i], point) <= reach) return true;
    return false;
}

bool ShapeCovers(const Shape& shape, Point point) {
    if (shape.Fill.Type != Paint::Kind::None) {
        int winding = 0;
        // Summed over the polygons, so that one running the other way inside cuts a hole: 1 and -1
        // give 0.
        for (const auto& polygon : shape.Polygons()) winding += Winding(polygon, point);
        if (winding != 0) return true;
    }
    return shape.Line.Type != Paint::Kind::None && OnLine(shape, point);
}

}  // namespace

Color Color::FromRgb(unsigned rgb, double alpha) {
    // 0xFF8000 gives red 1, green about 0.502 and blue 0.
    return {((rgb >> 16) & 255) / 255.0, ((rgb >> 8) & 255) / 255.0, (rgb & 255) / 255.0, alpha};
}

// The outline must be complete before the first call, since later steps would not reach the kept
// polygons.
const std::vector<std::vector<Point>>& Shape::Polygons() const {
    if (!_polygons.empty()) return _polygons;
    for (const PathStep& step : Outline) {
        // An outline that does not begin with a Move starts where its first step ends.
        if (step.Type == PathStep::Kind::Move || _polygons.empty()) {
            _polygons.push_back({step.End});
            continue;
        }
        std::vector<Point>& polygon = _polygons.back();
        // A copy, because adding points may move the polygon's storage.
        Point start = polygon.back();
        if (step.Type == PathStep::Kind::Line) {
            polygon.push_back(step.End);
        } else if (step.Type == PathStep::Kind::Curve) {
            for (int i = 1; i <= kCurvePieces; i++)
                polygon.push_back(OnCurve(start, step, double(i) / kCurvePieces));
        } else {
            polygon.push_back(polygon.front());
        }
    }
    return _polygons;
}

Rect Shape::Bounds(const Matrix& at, bool withLines) const {
    bool first = true;
    double left = 0, right = 0, top = 0, bottom = 0;
    for (const auto& polygon : Polygons()) {
        for (Point corner : polygon) {
            Point point = at.Map(corner);
            if (first) left = right = point.X, top = bottom = point.Y, first = false;
            left = std::min(left, point.X);
            right = std::max(right, point.X);
            top = std::min(top, point.Y);
            bottom = std::max(bottom, point.Y);
        }
    }
    if (first) return {};
    Point edge;
    // Half of the line lies outside the outline. If that reaches 2 along X, 10 to 20 becomes 8 to
    // 22, a width of 14.
    if (withLines && Line.Type != Paint::Kind::None) edge = at.Reach(LineWidth / 2);
    return {left - edge.X, top - edge.Y, right - left + 2 * edge.X, bottom - top + 2 * edge.Y};
}

void Drawing::Add(stage::Shape shape) {
    Parts.push_back({{}, 1, std::make_shared<const stage::Shape>(std::move(shape)), nullptr});
    // Both boxes, without and with lines, are out of date now.
    _bounds[0].reset();
    _bounds[1].reset();
}

const Rect& Drawing::Bounds(bool withLines) const {
    std::optional<Rect>& known = _bounds[withLines];
    if (!known) known = Bounds(Matrix{}, withLines);
    return *known;
}

Rect Drawing::Bounds(const Matrix& at, bool withLines) const {
    Rect box;
    for (const DrawingPart& part : Parts) {
        Matrix inner = part.At.Then(at);
        if (part.Shape)
            box = box.Joined(part.Shape->Bounds(inner, withLines));
        else if (inner.KeepsBoxes())
            box = box.Joined(inner.MapBox(part.Group->Bounds(withLines)));
        else
            box = box.Joined(part.Group->Bounds(inner, withLines));
    }
    return box;
}

bool Drawing::Covers(Point point) const {
    // A cheap test first. The box includes lines, so a point on the outer half of a line still
    // gets through.
    if (!Bounds(true).Contains(point)) return false;
    // From front to back, ending at the first part that holds the point.
    for (auto part = Parts.rbegin(); part != Parts.rend(); ++part) {
        Point inner = part->At.Inverse().Map(point);
        if (part->Shape ? ShapeCovers(*part->Shape, inner) : part->Group->Covers(inner))
            return true;
    }
    return false;
}

void MoveTo(Path& path, Point to) { path.push_back({PathStep::Kind::Move, {}, {}, to}); }

void LineTo(Path& path, Point to) { path.push_back({PathStep::Kind::Line, {}, {}, to}); }

void CurveTo(Path& path, Point control1, Point control2, Point to) {
    path.push_back({PathStep::Kind::Curve, control1, control2, to});
}

void ClosePath(Path& path) { path.push_back({PathStep::Kind::Close, {}, {}, {}}); }

Path RectPath(const Rect& box, double cornerRadius) {
    Path path;
    // Two corners must fit on a side: in a box 10 wide and 40 high, a radius of 8 becomes 5. At 0
    // or below, the corners are sharp.
    double r = std::min({cornerRadius, box.Width / 2, box.Height / 2});
    if (r <= 0) {
        MoveTo(path, {box.X, box.Y});
        LineTo(path, {box.Right(), box.Y});
        LineTo(path, {box.Right(), box.Bottom()});
        LineTo(path, {box.X, box.Bottom()});
        ClosePath(path);
        return path;
    }
    // How far a control point lies from the corner when a curve stands for a quarter circle.
    double k = r * 0.44772;
    double left = box.X, top = box.Y, right = box.Right(), bottom = box.Bottom();
    // Begins past the top left corner and goes round by the right side, so that corner is drawn
    // last.
    MoveTo(path, {left + r, top});
    LineTo(path, {right - r, top});
    CurveTo(path, {right - k, top}, {right, top + k}, {right, top + r});
    LineTo(path, {right, bottom - r});
    CurveTo(path, {right, bottom - k}, {right - k, bottom}, {right - r, bottom});
    LineTo(path, {left + r, bottom});
    CurveTo(path, {left + k, bottom}, {left, bottom - k}, {left, bottom - r});
    LineTo(path, {left, top + r});
    CurveTo(path, {left, top + k}, {left + k, top}, {left + r, top});
    ClosePath(path);
    return path;
}

Path EllipsePath(Point centre, double radiusX, double radiusY) {
    Path path;
    // Measured from the middle of a side, where RectPath measures from the corner: 1 - 0.44772 is
    // 0.55228.
    double kx = radiusX * 0.55228, ky = radiusY * 0.55228;
    double x = centre.X, y = centre.Y;
    // Four quarter curves from the rightmost point, ending where they began.
    MoveTo(path, {x + radiusX, y});
    CurveTo(path, {x + radiusX, y + ky}, {x + kx, y + radiusY}, {x, y + radiusY});
    CurveTo(path, {x - kx, y + radiusY}, {x - radiusX, y + ky}, {x - radiusX, y});
    CurveTo(path, {x - radiusX, y - ky}, {x - kx, y - radiusY}, {x, y - radiusY});
    CurveTo(path, {x + kx, y - radiusY}, {x + radiusX, y - ky}, {x + radiusX, y});
    ClosePath(path);
    return path;
}

}  // namespace stage

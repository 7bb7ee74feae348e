#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "stage/Geometry.h"

// Vector drawings: what a clip shows, independent of how it is painted.
namespace stage {

struct Color {
    double Red = 0;
    double Green = 0;
    double Blue = 0;
    double Alpha = 1;

    // 0xRRGGBB
    static Color FromRgb(unsigned rgb, double alpha = 1);
    bool operator==(const Color&) const = default;
};

struct GradientStop {
    double At = 0;
    stage::Color Color;
};

struct Paint {
    enum class Kind { None, Solid, Linear, Radial };

    Kind Type = Kind::None;
    stage::Color Color;
    // Gradients are given in the shape's own units. Linear: From to To. Radial: around From.
    std::vector<GradientStop> Stops;
    Point From;
    Point To;
    double Radius = 0;
    // Stretches the gradient, for radial ones that are not round.
    Matrix Stretch;

    static Paint Solid(stage::Color color) { return {Kind::Solid, color, {}, {}, {}, 0, {}}; }
};

struct PathStep {
    enum class Kind { Move, Line, Curve, Close };

    Kind Type = Kind::Move;
    // Curve uses all three (two control points and the end), Move and Line only End.
    Point Control1;
    Point Control2;
    Point End;
};

using Path = std::vector<PathStep>;

struct Shape {
    Path Outline;
    Paint Fill;
    Paint Line;
    double LineWidth = 1;
    bool RoundLine = true;
    double Opacity = 1;

    // The outline as straight pieces, made once when first needed.
    const std::vector<std::vector<Point>>& Polygons() const;
    // The box around it after the mapping.
    Rect Bounds(const Matrix& at, bool withLines) const;

private:
    mutable std::vector<std::vector<Point>> _polygons;
};

struct Drawing;

// One entry of a drawing: a shape or a nested drawing, never both.
struct DrawingPart {
    Matrix At;
    double Opacity = 1;
    std::shared_ptr<const stage::Shape> Shape;
    std::shared_ptr<const Drawing> Group;
};

struct Drawing {
    std::vector<DrawingPart> Parts;

    void Add(stage::Shape shape);

    // The box around everything, in the drawing's own units.
    const Rect& Bounds(bool withLines) const;
    Rect Bounds(const Matrix& at, bool withLines) const;
    // True when the point lies on a fill or on a line.
    bool Covers(Point point) const;

private:
    mutable std::optional<Rect> _bounds[2];
};

// Helpers for outlines drawn by code.
void MoveTo(Path& path, Point to);
void LineTo(Path& path, Point to);
void CurveTo(Path& path, Point control1, Point control2, Point to);
void ClosePath(Path& path);
Path RectPath(const Rect& box, double cornerRadius = 0);
Path EllipsePath(Point centre, double radiusX, double radiusY);

}  // namespace stage

/*
 * Turns SVG path data into a Path of moves, lines and cubic curves. PathReader takes one step
 * after another off the front of the text and carries the current point, the start of the subpath
 * and the last control point along, because relative and short commands refer to them. Quadratic
 * curves are rewritten as cubic ones, and ArcTo splits arcs into cubic pieces. If a step cannot be
 * read, the result is nothing at all, not the part before it.
 */
#include <algorithm>
#include <cctype>
#include <cmath>
#include <numbers>

#include "stage/clips/SvgValues.h"

// Path data: every command of SVG, as moves, lines and curves.
namespace stage {
namespace {

// The flags of an arc may stand without a gap between them.
bool TakeFlag(std::string_view& text, bool& flag) {
    // TakeNumber would swallow both flags and what follows: in "0150 50" the flags are 0 and 1,
    // and the end point is 50 50.
    SkipGap(text);
    if (text.empty() || (text.front() != '0' && text.front() != '1')) return false;
    flag = text.front() == '1';
    text.remove_prefix(1);
    return true;
}

struct Arc {
    double RadiusX = 0;
    double RadiusY = 0;
    double Turned = 0;
    bool Large = false;
    bool Clockwise = false;
};

// An arc becomes curves of at most a quarter turn each.
void ArcTo(Path& path, Point from, const Arc& arc, Point to) {
    double radiusX = std::abs(arc.RadiusX);
    double radiusY = std::abs(arc.RadiusY);
    // As SVG asks, an arc without a radius is a straight line; the mapping below could not be
    // inverted either.
    if (radiusX == 0 || radiusY == 0) return LineTo(path, to);

    // In a space where the ellipse is a circle of radius 1.
    Matrix round = Matrix::Placed({}, radiusX, radiusY, arc.Turned);
    Point start = round.Inverse().Map(from);
    Point end = round.Inverse().Map(to);
    double dx = end.X - start.X, dy = end.Y - start.Y;
    double distance = std::hypot(dx, dy);
    if (distance == 0) return;
    // Two points on a circle of radius 1 are at most 2 apart. With radii of 10 and 40 between the
    // ends the distance is 4, so the radii grow to 20 and the distance becomes 2.
    if (distance > 2) {
        // Too small to reach: grown until it does.
        round = Matrix::Placed({}, radiusX * distance / 2, radiusY * distance / 2, arc.Turned);
        start = round.Inverse().Map(from);
        end = round.Inverse().Map(to);
        dx = end.X - start.X, dy = end.Y - start.Y;
        distance = 2;
    }
    // The centre lies beside the middle of the chord, by the root of 1 - (distance / 2)². At a
    // distance of 1.2 that is 0.8; it is divided by the distance because (-dy, dx) is that long.
    // The max guards the root against rounding.
    double aside = std::sqrt(std::max(0.0, 1 - distance * distance / 4)) / distance;
    // Two circles go through both points; the flags together choose on which side of the chord the
    // centre lies.
    if (arc.Large == arc.Clockwise) aside = -aside;
    Point centre = {(start.X + end.X) / 2 - dy * aside, (start.Y + end.Y) / 2 + dx * aside};

    double angle = std::atan2(start.Y - centre.Y, start.X - centre.X);
    double sweep = std::atan2(end.Y - centre.Y, end.X - centre.X) - angle;
    constexpr double kTurn = 2 * std::numbers::pi;
    // The difference of two atan2 angles may go the wrong way round. Y points down, so growing
    // angles run clockwise.
    if (arc.Clockwise && sweep < 0) sweep += kTurn;
    if (!arc.Clockwise && sweep > 0) sweep -= kTurn;
    // The small allowance keeps rounding from adding a piece: a sweep a hair over a quarter turn
    // is still one curve.
    int pieces = std::max(1, int(std::ceil(std::abs(sweep) / (kTurn / 4) - 0.001)));
    double step = sweep / pieces;
    // Length of the control handles on the unit circle, about 0.552 for a quarter turn. It is
    // negative for a counterclockwise step, so the same formulas serve both directions.
    double reach = 4.0 / 3 * std::tan(step / 4);
    for (int i = 0; i < pieces; i++, angle += step) {
        double next = angle + step;
        Point first = {centre.X + std::cos(angle) - reach * std::sin(angle),
                       centre.Y + std::sin(angle) + reach * std::cos(angle)};
        Point second = {centre.X + std::cos(next) + reach * std::sin(next),
                        centre.Y + std::sin(next) - reach * std::cos(next)};
        Point last = {centre.X + std::cos(next), centre.Y + std::sin(next)};
        // The last piece ends on the given point itself, so that rounding leaves no gap before the
        // next step.
        CurveTo(path, round.Map(first), round.Map(second), i + 1 == pieces ? to : round.Map(last));
    }
}

// Follows path data and keeps what the short forms refer to.
class PathReader {
public:
    explicit PathReader(std::string_view text) : _text(text) {}

    std::optional<Path> Read() {
        char command = 0;
        for (SkipGap(_text); !_text.empty(); SkipGap(_text)) {
            if (std::isalpha(static_cast<unsigned char>(_text.front()))) {
                command = _text.front();
                _text.remove_prefix(1);
            }
            // Without a new letter the last command goes on: "L 1 1 2 2" makes two lines. Data
            // that begins with a number has no command yet and fails here.
            if (!Step(command)) return std::nullopt;
            // More numbers after a move are lines.
            if (command == 'M') command = 'L';
            if (command == 'm') command = 'l';
        }
        return _path;
    }

private:
    bool Take(Point& point) {
        if (!TakeNumber(_text, point.X) || !TakeNumber(_text, point.Y)) return false;
        // _at moves only when the step is complete, so all points of a relative curve count from
        // where the curve began.
        if (_relative) point = {point.X + _at.X, point.Y + _at.Y};
        return true;
    }

    Point Mirrored(char curve) const {
        // Only a curve of the same family hands on its control point. At (10, 0) with the control
        // at (8, 3) the mirrored one is (12, -3).
        if (_last != curve) return _at;
        return {2 * _at.X - _control.X, 2 * _at.Y - _control.Y};
    }

    void Curve(Point first, Point second, Point to) {
        CurveTo(_path, first, second, to);
        _control = second;
        _at = to;
    }

    void Quadratic(Point control, Point to) {
        // The helper starts from the end of the last step, which a closed path does not have.
        Point first = {_at.X + 2 * (control.X - _at.X) / 3, _at.Y + 2 * (control.Y - _at.Y) / 3};
        Point second = {to.X + 2 * (control.X - to.X) / 3, to.Y + 2 * (control.Y - to.Y) / 3};
        CurveTo(_path, first, second, to);
        // Keeps the quadratic control, not the two cubic ones, because a following T mirrors it.
        _control = control;
        _at = to;
    }

    bool Line(Point to) {
        LineTo(_path, to);
        _at = to;
        return true;
    }

    bool Step(char command) {
        _relative = std::islower(static_cast<unsigned char>(command));
        char kind = char(std::toupper(static_cast<unsigned char>(command)));
        bool good = Step(kind, _at);
        // Set after the step, since Mirrored needs the command before. S counts as C and T as Q,
        // so that chains of short forms go on mirroring.
        _last = kind == 'S' ? 'C' : kind == 'T' ? 'Q' : kind;
        return good;
    }

    // `to` comes in as the current point, so H and V replace one coordinate and keep the other.
    bool Step(char kind, Point to) {
        Point first, second;
        switch (kind) {
            case 'M':
                if (!Take(to)) return false;
                MoveTo(_path, to);
                _at = _start = to;
                return true;
            case 'L':
                return Take(to) && Line(to);
            case 'H':
                if (!TakeNumber(_text, to.X)) return false;
                if (_relative) to.X += _at.X;
                return Line(to);
            case 'V':
                if (!TakeNumber(_text, to.Y)) return false;
                if (_relative) to.Y += _at.Y;
                return Line(to);
            case 'C':
                if (!Take(first) || !Take(second) || !Take(to)) return false;
                Curve(first, second, to);
                return true;
            case 'S':
                first = Mirrored('C');
                if (!Take(second) || !Take(to)) return false;
                Curve(first, second, to);
                return true;
            case 'Q':
                if (!Take(first) || !Take(to)) return false;
                Quadratic(first, to);
                return true;
            case 'T':
                first = Mirrored('Q');
                if (!Take(to)) return false;
                Quadratic(first, to);
                return true;
            case 'A': {
                Arc arc;
                bool good = TakeNumber(_text, arc.RadiusX) && TakeNumber(_text, arc.RadiusY) &&
                            TakeNumber(_text, arc.Turned) && TakeFlag(_text, arc.Large) &&
                            TakeFlag(_text, arc.Clockwise) && Take(to);
                if (!good) return false;
                ArcTo(_path, _at, arc, to);
                _at = to;
                return true;
            }
            case 'Z':
                ClosePath(_path);
                // The next step starts where the closed subpath began, also when it is relative.
                _at = _start;
                return true;
        }
        return false;
    }

    std::string_view _text;
    Path _path;
    Point _at;
    Point _start;
    Point _control;
    char _last = 0;
    bool _relative = false;
};

}  // namespace

std::optional<Path> ReadPath(std::string_view text) { return PathReader(text).Read(); }

}  // namespace stage

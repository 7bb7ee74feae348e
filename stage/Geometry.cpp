/*
 * Holds the arithmetic of boxes and of the mappings between spaces. Placed builds a mapping, Then
 * chains it outwards and Inverse leads back, while MapBox and Reach tell how much room a box or a
 * circle takes after it. Nothing here keeps state.
 */
#include "stage/Geometry.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace stage {

bool Rect::Contains(Point point) const {
    return point.X >= X && point.X < Right() && point.Y >= Y && point.Y < Bottom();
}

bool Rect::Overlaps(const Rect& other) const {
    return X < other.Right() && other.X < Right() && Y < other.Bottom() && other.Y < Bottom();
}

Rect Rect::Joined(const Rect& other) const {
    // A box with just one side of zero is not empty, so a level line still widens the result.
    if (other.IsEmpty()) return *this;
    if (IsEmpty()) return other;
    double left = std::min(X, other.X);
    double top = std::min(Y, other.Y);
    return {left, top, std::max(Right(), other.Right()) - left,
            std::max(Bottom(), other.Bottom()) - top};
}

// Scales first, then turns, then moves: with scale 2 and 90 degrees, (1, 0) lands 2 below `at`.
Matrix Matrix::Placed(Point at, double scaleX, double scaleY, double degrees) {
    if (degrees == 0) return {scaleX, 0, 0, scaleY, at.X, at.Y};
    double angle = degrees * std::numbers::pi / 180;
    double cosine = std::cos(angle);
    double sine = std::sin(angle);
    return {cosine * scaleX, sine * scaleX, -sine * scaleY, cosine * scaleY, at.X, at.Y};
}

// The order matters: a move by 5 and then a scale of 2 takes x = 3 to 16, the other way round to
// 11.
Matrix Matrix::Then(const Matrix& outer) const {
    return {outer.A * A + outer.C * B,
            outer.B * A + outer.D * B,
            outer.A * C + outer.C * D,
            outer.B * C + outer.D * D,
            outer.A * Tx + outer.C * Ty + outer.Tx,
            outer.B * Tx + outer.D * Ty + outer.Ty};
}

Matrix Matrix::Inverse() const {
    if (IsFlat()) return {0, 0, 0, 0, 0, 0};
    double determinant = A * D - B * C;
    return {D / determinant,
            -B / determinant,
            -C / determinant,
            A / determinant,
            (C * Ty - D * Tx) / determinant,
            (B * Tx - A * Ty) / determinant};
}

Point Matrix::Map(Point point) const {
    return {A * point.X + C * point.Y + Tx, B * point.X + D * point.Y + Ty};
}

Rect Matrix::MapBox(const Rect& box) const {
    if (box.IsEmpty()) return {};
    // Once turned, any corner may be the outermost.
    Point corners[] = {Map({box.X, box.Y}), Map({box.Right(), box.Y}), Map({box.X, box.Bottom()}),
                       Map({box.Right(), box.Bottom()})};
    double left = corners[0].X, right = left, top = corners[0].Y, bottom = top;
    for (Point corner : corners) {
        left = std::min(left, corner.X);
        right = std::max(right, corner.X);
        top = std::min(top, corner.Y);
        bottom = std::max(bottom, corner.Y);
    }
    return {left, top, right - left, bottom - top};
}

// The largest value of A cos t + C sin t is the length of (A, C): with A = 3, C = 4 and radius 2
// the reach is 10.
Point Matrix::Reach(double radius) const {
    return {radius * std::hypot(A, C), radius * std::hypot(B, D)};
}

}  // namespace stage

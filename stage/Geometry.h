#pragma once

namespace stage {

struct Point {
    double X = 0;
    double Y = 0;
};

struct Rect {
    double X = 0;
    double Y = 0;
    double Width = 0;
    double Height = 0;

    double Right() const { return X + Width; }
    double Bottom() const { return Y + Height; }
    Point Centre() const { return {X + Width / 2, Y + Height / 2}; }
    bool IsEmpty() const { return Width <= 0 && Height <= 0; }
    bool Contains(Point point) const;
    // Boxes that only share an edge do not overlap.
    bool Overlaps(const Rect& other) const;
    // The smallest box around both; an empty box adds nothing.
    Rect Joined(const Rect& other) const;
};

// Maps (x, y) to (A x + C y + Tx, B x + D y + Ty).
struct Matrix {
    double A = 1;
    double B = 0;
    double C = 0;
    double D = 1;
    double Tx = 0;
    double Ty = 0;

    static Matrix Placed(Point at, double scaleX, double scaleY, double degrees);

    // This mapping first, then `outer`.
    Matrix Then(const Matrix& outer) const;
    Matrix Inverse() const;
    // Scaled to nothing: there is no way back from it, and no point lies in it.
    bool IsFlat() const { return A * D - B * C == 0; }
    Point Map(Point point) const;
    Rect MapBox(const Rect& box) const;
    bool KeepsBoxes() const { return B == 0 && C == 0; }
    bool operator==(const Matrix&) const = default;
    // How far a circle of this radius reaches to the side and up or down.
    Point Reach(double radius) const;
};

}  // namespace stage

/*
 * Measures clips and tests points against them by walking down the tree. For boxes, a matrix grows
 * on the way down and the parts are joined in the space asked for. For points it goes the other
 * way: the point is brought into the space of each clip it reaches.
 */
#include <algorithm>
#include <cmath>

#include "stage/Clip.h"

namespace stage {

Matrix Clip::ToParent() const { return Matrix::Placed({X, Y}, ScaleX, ScaleY, Rotation); }

Matrix Clip::ToStage() const {
    Matrix at = ToParent();
    // The clip's own matrix comes first and the outermost last.
    for (const Clip* above = _parent; above; above = above->_parent)
        at = at.Then(above->ToParent());
    return at;
}

Rect Clip::BoxAt(const Matrix& at, bool withLines) const {
    Rect box;
    for (const Drawing* drawing : {_art, _drawn.get()}) {
        if (!drawing) continue;
        // A remembered box can be mapped where boxes stay boxes. Otherwise the outlines are mapped
        // point by point, as the box around a turned box would be too large.
        box = box.Joined(at.KeepsBoxes() ? at.MapBox(drawing->Bounds(withLines))
                                         : drawing->Bounds(at, withLines));
    }
    if (Text) box = box.Joined(at.MapBox(TextBounds(*Text, TextSize())));
    for (const Clip* child : _children)
        box = box.Joined(child->BoxAt(child->ToParent().Then(at), withLines));
    return box;
}

Rect Clip::Bounds(const Clip* space, bool withLines) const {
    // Saves the way up to the top. For a clip without parent it also answers null, the stage.
    if (space == _parent) return BoxAt(ToParent(), withLines);
    if (space == this) return BoxAt({}, withLines);
    Matrix at = ToStage();
    if (space) at = at.Then(space->ToStage().Inverse());
    return BoxAt(at, withLines);
}

double Clip::Width() const { return BoxAt(ToParent(), true).Width; }

double Clip::Height() const { return BoxAt(ToParent(), true).Height; }

void Clip::SetWidth(double width) {
    // Measured without scale: a plain width of 100 set to 50 gives ScaleX 0.5, or -0.5 if
    // mirrored. An empty clip keeps its scale.
    double plain = BoxAt({}, true).Width;
    if (plain > 0) ScaleX = std::copysign(width / plain, ScaleX);
}

void Clip::SetHeight(double height) {
    double plain = BoxAt({}, true).Height;
    if (plain > 0) ScaleY = std::copysign(height / plain, ScaleY);
}

// `at` leads from the clip's own space to the one of the point.
bool Clip::Covers(const Matrix& at, Point point) const {
    // A flat matrix has no inverse to bring the point back with.
    if (at.IsFlat()) return false;
    Point own = at.Inverse().Map(point);
    if (_art && _art->Covers(own)) return true;
    if (_drawn && _drawn->Covers(own)) return true;
    if (Text && TextBounds(*Text, TextSize()).Contains(own)) return true;
    return std::any_of(_children.begin(), _children.end(),
                       [own](const Clip* child) { return child->Covers(child->ToParent(), own); });
}

bool Clip::ShapeHolds(Point onStage) const { return Covers(ToStage(), onStage); }

bool Clip::BoxHolds(Point onStage) const { return StageBounds().Contains(onStage); }

bool Clip::BoxMeets(const Clip& other) const { return StageBounds().Overlaps(other.StageBounds()); }

stage::TextSize Clip::TextSize() const {
    if (!Text) return {};
    // Text is open to change by anyone, so the whole of it is compared before the old size is
    // used.
    if (_measuredText != Text) {
        _measuredText = Text;
        _textSize = MeasureText(*Text);
    }
    return _textSize;
}

}  // namespace stage

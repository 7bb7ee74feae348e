/*
 * Walks the tree of parts in a drawing and turns its shapes into Cairo paths, fills and strokes. A
 * part's matrix is laid over the context's present one while the part is drawn, and the former
 * matrix is set back afterwards. Opacity is multiplied on the way down and ends in the paints, or,
 * where fill, line or inner parts could overlap, in one painting of a finished group. The
 * silhouette takes the same walk with a black source and no opacity.
 */
#include "stage/CairoDrawing.h"

namespace stage {
namespace {

cairo_matrix_t ToCairo(const Matrix& at) { return {at.A, at.B, at.C, at.D, at.Tx, at.Ty}; }

void Outline(cairo_t* to, const Path& path) {
    cairo_new_path(to);
    for (const PathStep& step : path) {
        if (step.Type == PathStep::Kind::Move)
            cairo_move_to(to, step.End.X, step.End.Y);
        else if (step.Type == PathStep::Kind::Line)
            cairo_line_to(to, step.End.X, step.End.Y);
        else if (step.Type == PathStep::Kind::Curve)
            cairo_curve_to(to, step.Control1.X, step.Control1.Y, step.Control2.X, step.Control2.Y,
                           step.End.X, step.End.Y);
        else
            cairo_close_path(to);
    }
}

void SetPaint(cairo_t* to, const Paint& paint, double opacity) {
    if (paint.Type == Paint::Kind::Solid) {
        const Color& color = paint.Color;
        cairo_set_source_rgba(to, color.Red, color.Green, color.Blue, color.Alpha * opacity);
        return;
    }
    cairo_pattern_t* gradient =
        paint.Type == Paint::Kind::Linear
            ? cairo_pattern_create_linear(paint.From.X, paint.From.Y, paint.To.X, paint.To.Y)
            : cairo_pattern_create_radial(paint.From.X, paint.From.Y, 0, paint.From.X, paint.From.Y,
                                          paint.Radius);
    for (const GradientStop& stop : paint.Stops)
        cairo_pattern_add_color_stop_rgba(gradient, stop.At, stop.Color.Red, stop.Color.Green,
                                          stop.Color.Blue, stop.Color.Alpha * opacity);
    // A Cairo pattern matrix leads from the shape's space to the pattern's, the opposite way to
    // Stretch, hence the inverse.
    cairo_matrix_t back = ToCairo(paint.Stretch.Inverse());
    cairo_pattern_set_matrix(gradient, &back);
    cairo_set_source(to, gradient);
    // The context holds its own reference to the gradient by now; this gives up the one from its
    // creation.
    cairo_pattern_destroy(gradient);
}

void DrawLine(cairo_t* to, const Shape& shape) {
    cairo_set_line_width(to, shape.LineWidth);
    cairo_set_line_cap(to, shape.RoundLine ? CAIRO_LINE_CAP_ROUND : CAIRO_LINE_CAP_BUTT);
    cairo_set_line_join(to, shape.RoundLine ? CAIRO_LINE_JOIN_ROUND : CAIRO_LINE_JOIN_MITER);
    cairo_stroke_preserve(to);
}

// The path is kept through the fill so that the line can follow the same outline, and goes over
// it. The last step drops the path.
void DrawShape(cairo_t* to, const Shape& shape, double opacity) {
    Outline(to, shape.Outline);
    if (shape.Fill.Type != Paint::Kind::None) {
        SetPaint(to, shape.Fill, opacity);
        cairo_fill_preserve(to);
    }
    if (shape.Line.Type != Paint::Kind::None) {
        SetPaint(to, shape.Line, opacity);
        DrawLine(to, shape);
    }
    cairo_new_path(to);
}

// True when nothing in it can lie over another part, so that each may be made paler by itself.
bool IsOnePiece(const DrawingPart& part) {
    // A line lies half on the fill, so a shape with both would show the fill through its line when
    // each is made paler by itself.
    if (part.Shape)
        return part.Shape->Fill.Type == Paint::Kind::None ||
               part.Shape->Line.Type == Paint::Kind::None;
    const std::vector<DrawingPart>& inner = part.Group->Parts;
    return inner.empty() || (inner.size() == 1 && IsOnePiece(inner.front()));
}

void DrawPart(cairo_t* to, const DrawingPart& part, double opacity) {
    opacity *= part.Opacity * (part.Shape ? part.Shape->Opacity : 1);
    // At opacity 0.5, two overlapping paints drawn one by one would cover 0.75 where they meet.
    // Drawn in full into a group that is then painted at 0.5, they cover 0.5 everywhere.
    bool together = opacity < 1 && !IsOnePiece(part);
    cairo_matrix_t before;
    cairo_get_matrix(to, &before);
    Transform(to, part.At);
    if (together) {
        // Measured in the part's own units, because its matrix is already set. The clip keeps the
        // group's surface down to this box.
        Rect box = part.Shape ? part.Shape->Bounds({}, true) : part.Group->Bounds(true);
        cairo_save(to);
        cairo_rectangle(to, box.X, box.Y, box.Width, box.Height);
        cairo_clip(to);
        cairo_push_group(to);
    }
    // Inside a group the parts start again at 1; otherwise the opacity would count twice.
    double inner = together ? 1 : opacity;
    if (part.Shape)
        DrawShape(to, *part.Shape, inner);
    else
        for (const DrawingPart& each : part.Group->Parts) DrawPart(to, each, inner);
    if (together) {
        cairo_pop_group_to_source(to);
        cairo_paint_with_alpha(to, opacity);
        // Takes the clip off again, so that later parts are not cut to this box.
        cairo_restore(to);
    }
    cairo_set_matrix(to, &before);
}

}  // namespace

void Transform(cairo_t* to, const Matrix& at) {
    cairo_matrix_t matrix = ToCairo(at);
    cairo_transform(to, &matrix);
}

void DrawShapes(cairo_t* to, const Drawing& drawing) {
    for (const DrawingPart& part : drawing.Parts) DrawPart(to, part, 1);
}

void DrawSilhouette(cairo_t* to, const Drawing& drawing) {
    // Outline and DrawLine leave the source alone, so black holds for the whole walk.
    cairo_set_source_rgb(to, 0, 0, 0);
    for (const DrawingPart& part : drawing.Parts) {
        cairo_matrix_t before;
        cairo_get_matrix(to, &before);
        Transform(to, part.At);
        if (part.Group) {
            DrawSilhouette(to, *part.Group);
        } else {
            Outline(to, part.Shape->Outline);
            if (part.Shape->Fill.Type != Paint::Kind::None) cairo_fill_preserve(to);
            if (part.Shape->Line.Type != Paint::Kind::None) DrawLine(to, *part.Shape);
            cairo_new_path(to);
        }
        cairo_set_matrix(to, &before);
    }
}

}  // namespace stage

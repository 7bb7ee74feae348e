/*
 * Paints a clip tree into a picture that lives on between calls. Paint has FindPieces list what is
 * to be seen, Compare match it with the list of the last painting, and PaintArea clear and redraw
 * the areas that differ. PaintPieces goes through the list from back to front, opening a layer for
 * groups and copying kept pixels for still pieces where the budget allows. Picture and Pieces must
 * stay in step: the list tells what the pixels show, and Resize drops both together.
 */
#include "stage/Painter.h"

#include <algorithm>
#include <cmath>

#include "stage/CairoDrawing.h"
#include "stage/Pieces.h"

namespace stage {
namespace {

// Kept pixels may fill so many times the picture's size; what is beyond is drawn whenever needed.
constexpr long kKeptPictures = 4;

using Surface = std::shared_ptr<cairo_surface_t>;
using Context = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;

Surface MakeSurface(int width, int height) {
    return {cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy};
}

// On the pixels of the picture itself: whoever writes it to a file only reads them, and whoever
// paints may change them.
Surface SurfaceOf(const Picture& picture) {
    // Cairo borrows this memory, so the surface has to go before Pixels is reallocated. Its ARGB32
    // is the same premultiplied layout, here in rows of Width * 4 bytes.
    auto* pixels = reinterpret_cast<unsigned char*>(const_cast<uint32_t*>(picture.Pixels.data()));
    return {cairo_image_surface_create_for_data(pixels, CAIRO_FORMAT_ARGB32, picture.Width,
                                                picture.Height, picture.Width * 4),
            cairo_surface_destroy};
}

Context Open(const Surface& surface) { return {cairo_create(surface.get()), cairo_destroy}; }

void ClipTo(cairo_t* to, const PixelBox& box) {
    cairo_rectangle(to, box.Left, box.Top, box.Width(), box.Height());
    cairo_clip(to);
}

void DrawAfresh(cairo_t* to, const Piece& piece) {
    cairo_save(to);
    Transform(to, piece.At);
    if (piece.Drawing) DrawShapes(to, *piece.Drawing);
    if (piece.Text) DrawLetters(to, *piece.Text);
    cairo_restore(to);
}

void DrawMask(cairo_t* to, const std::vector<Piece>& mask) {
    // The silhouettes are gathered in a layer of their own first; applied one by one, DEST_IN
    // would leave just what lies under all of them. It cuts into the current target, so this has
    // to run inside the group's layer.
    cairo_push_group_with_content(to, CAIRO_CONTENT_ALPHA);
    for (const Piece& piece : mask) {
        cairo_save(to);
        Transform(to, piece.At);
        DrawSilhouette(to, *piece.Drawing);
        cairo_restore(to);
    }
    cairo_pop_group_to_source(to);
    cairo_set_operator(to, CAIRO_OPERATOR_DEST_IN);
    cairo_paint(to);
    cairo_set_operator(to, CAIRO_OPERATOR_OVER);
}

long KeptPixelsIn(const std::vector<Piece>& pieces) {
    long sum = 0;
    for (const Piece& piece : pieces) {
        if (piece.Kept) sum += piece.Box.Size();
        sum += KeptPixelsIn(piece.Parts);
    }
    return sum;
}

}  // namespace

bool PixelBox::Overlaps(const PixelBox& other) const {
    return Left < other.Right && other.Left < Right && Top < other.Bottom && other.Top < Bottom;
}

PixelBox PixelBox::Joined(const PixelBox& other) const {
    if (IsEmpty()) return other;
    if (other.IsEmpty()) return *this;
    return {std::min(Left, other.Left), std::min(Top, other.Top), std::max(Right, other.Right),
            std::max(Bottom, other.Bottom)};
}

PixelBox PixelBox::Within(const PixelBox& other) const {
    // Boxes that lie apart give Right below Left or Bottom below Top, which IsEmpty reports.
    return {std::max(Left, other.Left), std::max(Top, other.Top), std::min(Right, other.Right),
            std::min(Bottom, other.Bottom)};
}

bool WritePng(const Picture& picture, const std::filesystem::path& file) {
    return cairo_surface_write_to_png(SurfaceOf(picture).get(), file.c_str()) ==
           CAIRO_STATUS_SUCCESS;
}

struct Painter::Canvas {
    stage::Picture Picture;
    std::vector<Piece> Pieces;
    long KeptPixels = 0;

    PixelBox Whole() const { return {0, 0, Picture.Width, Picture.Height}; }
    void Resize(int width, int height);
    void PaintArea(cairo_t* to, const PixelBox& area);
    void PaintPieces(cairo_t* to, std::vector<Piece>& pieces, const PixelBox& area);
    void PaintGroup(cairo_t* to, Piece& group, const PixelBox& area);
    bool Keep(Piece& piece);
};

void Painter::Canvas::Resize(int width, int height) {
    if (width == Picture.Width && height == Picture.Height) return;
    Picture.Width = width;
    Picture.Height = height;
    Picture.Pixels.assign(size_t(width) * height, 0);
    // Makes all pieces new to the next Compare, so that they are painted onto the blank pixels.
    Pieces.clear();
}

void Painter::Canvas::PaintArea(cairo_t* to, const PixelBox& area) {
    cairo_save(to);
    ClipTo(to, area);
    // Half-transparent pieces and smoothed edges would add up over the old pixels, hence the
    // clearing.
    cairo_set_operator(to, CAIRO_OPERATOR_CLEAR);
    cairo_paint(to);
    cairo_set_operator(to, CAIRO_OPERATOR_OVER);
    PaintPieces(to, Pieces, area);
    cairo_restore(to);
}

void Painter::Canvas::PaintPieces(cairo_t* to, std::vector<Piece>& pieces, const PixelBox& area) {
    for (Piece& piece : pieces) {
        if (!piece.Box.Overlaps(area)) continue;
        if (piece.IsGroup) {
            PaintGroup(to, piece, area);
        } else if (Keep(piece)) {
            cairo_set_source_surface(to, piece.Kept.get(), piece.Box.Left, piece.Box.Top);
            cairo_paint(to);
        } else {
            DrawAfresh(to, piece);
        }
    }
}

void Painter::Canvas::PaintGroup(cairo_t* to, Piece& group, const PixelBox& area) {
    cairo_save(to);
    ClipTo(to, group.Box);
    // Parts are painted into a layer that is blended once: at Alpha 0.5, a part does not shine
    // through a solid one that covers it.
    cairo_push_group(to);
    PaintPieces(to, group.Parts, area);
    if (group.MaskedBy) DrawMask(to, group.Mask);
    cairo_pop_group_to_source(to);
    cairo_paint_with_alpha(to, group.Alpha);
    cairo_restore(to);
}

// False for what moves.
bool Painter::Canvas::Keep(Piece& piece) {
    if (piece.Kept) return true;
    // For a picture of 800 by 600 the budget is 1,920,000 pixels; a piece that would exceed it is
    // drawn afresh.
    if (!piece.IsStill || KeptPixels + piece.Box.Size() > kKeptPictures * Whole().Size())
        return false;
    KeptPixels += piece.Box.Size();
    piece.Kept = MakeSurface(piece.Box.Width(), piece.Box.Height());
    Context to = Open(piece.Kept);
    // Shifts the upper left of the box to pixel (0, 0), as At maps to the whole picture.
    cairo_translate(to.get(), -piece.Box.Left, -piece.Box.Top);
    DrawAfresh(to.get(), piece);
    return true;
}

Painter::Painter() : _canvas(std::make_unique<Canvas>()) {}

Painter::~Painter() = default;

const Picture& Painter::Paint(const Clip& clip, const Rect& view, double scale) {
    Canvas& canvas = *_canvas;
    int width = std::max(1, int(std::lround(view.Width * scale)));
    int height = std::max(1, int(std::lround(view.Height * scale)));
    canvas.Resize(width, height);

    // Takes the corner of the view to (0, 0): with scale 2 and view.X 10, x = 15 lands on 30 - 20
    // = 10.
    Matrix at = {scale, 0, 0, scale, -view.X * scale, -view.Y * scale};
    std::vector<Piece> pieces = FindPieces(clip, at, canvas.Whole());
    Areas changed;
    // Hands kept pixels from the old pieces to the new, so it comes before the old list is
    // replaced. The count follows, since pieces that went or moved lost theirs.
    Compare(canvas.Pieces, pieces, changed);
    canvas.Pieces = std::move(pieces);
    canvas.KeptPixels = KeptPixelsIn(canvas.Pieces);

    Surface surface = SurfaceOf(canvas.Picture);
    Context to = Open(surface);
    for (const PixelBox& area : changed.Boxes) canvas.PaintArea(to.get(), area);
    canvas.Picture.Changed = std::move(changed.Boxes);
    return canvas.Picture;
}

}  // namespace stage

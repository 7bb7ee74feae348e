/*
 * Turns a clip tree into a list of pieces in painting order and finds the pixel areas where two
 * such lists differ. FindPieces sets up a Finder, which walks down the tree, joins the mappings on
 * the way and leaves out what lies beyond the picture. Compare pairs pieces by the address in
 * Source and gives each pair to ComparePiece, which calls Compare again for the insides of groups.
 * It also changes the new list, passing on kept pixels and marking what stands still. Areas
 * gathers the results so that no two of its boxes overlap.
 */
#include "stage/Pieces.h"

#include <algorithm>
#include <cmath>

namespace stage {
namespace {

struct Finder {
    // From the stage to pixels, for masks: they may stand anywhere in the tree.
    Matrix FromStage;
    PixelBox Picture;

    void Add(std::vector<Piece>& pieces, const Clip& clip, const Matrix& outer) const;
    void AddContent(std::vector<Piece>& pieces, const Clip& clip, const Matrix& at) const;
    void AddGroup(std::vector<Piece>& pieces, const Clip& clip, const Matrix& at) const;
    void AddMask(std::vector<Piece>& pieces, const Clip& clip, const Matrix& at) const;
    void AddDrawing(std::vector<Piece>& pieces, const void* source,
                    const std::shared_ptr<const Drawing>& drawing, const Matrix& at) const;
    void AddText(std::vector<Piece>& pieces, const Clip& clip, const Matrix& at) const;
    PixelBox BoxOf(const Rect& box, const Matrix& at) const;
};

// The drawings of clip classes live as long as the program.
std::shared_ptr<const Drawing> Unowned(const Drawing* drawing) {
    // Shares no ownership: the pointer has no count and deletes nothing, yet fits where an owned
    // Drawing does.
    return {std::shared_ptr<void>(), drawing};
}

PixelBox BoxAround(const std::vector<Piece>& pieces) {
    PixelBox box;
    for (const Piece& piece : pieces) box = box.Joined(piece.Box);
    return box;
}

void Finder::Add(std::vector<Piece>& pieces, const Clip& clip, const Matrix& outer) const {
    if (!clip.Visible || clip.Alpha <= 0) return;
    Matrix at = clip.ToParent().Then(outer);
    // Only these need a layer; other clips put their parts straight into the list around them.
    if (clip.Alpha < 1 || clip.Mask)
        AddGroup(pieces, clip, at);
    else
        AddContent(pieces, clip, at);
}

void Finder::AddContent(std::vector<Piece>& pieces, const Clip& clip, const Matrix& at) const {
    // The order here is the painting order, children on top. The three sources are different
    // addresses, so that Compare can tell the pieces of one clip apart.
    if (clip.Art()) AddDrawing(pieces, &clip, Unowned(clip.Art()), at);
    if (clip.OwnDrawing()) AddDrawing(pieces, &clip.OwnDrawing(), clip.OwnDrawing(), at);
    if (clip.Text) AddText(pieces, clip, at);
    for (const Clip* child : clip.Children()) Add(pieces, *child, at);
}

void Finder::AddGroup(std::vector<Piece>& pieces, const Clip& clip, const Matrix& at) const {
    Piece group;
    group.Source = &clip.Children();
    group.IsGroup = true;
    group.Alpha = std::min(clip.Alpha, 1.0);
    AddContent(group.Parts, clip, at);
    group.Box = BoxAround(group.Parts);
    if (clip.Mask) {
        group.MaskedBy = clip.Mask;
        AddMask(group.Mask, *clip.Mask, clip.Mask->ToStage().Then(FromStage));
        // A mask that shows nothing in the picture leaves an empty box, and the group is dropped.
        group.Box = group.Box.Within(BoxAround(group.Mask));
    }
    if (!group.Box.IsEmpty()) pieces.push_back(std::move(group));
}

// Hidden parts count: a mask is a shape, not a sight.
void Finder::AddMask(std::vector<Piece>& pieces, const Clip& clip, const Matrix& at) const {
    // Text is left out: DrawMask relies on a Drawing in each piece.
    if (clip.Art()) AddDrawing(pieces, &clip, Unowned(clip.Art()), at);
    if (clip.OwnDrawing()) AddDrawing(pieces, &clip.OwnDrawing(), clip.OwnDrawing(), at);
    for (const Clip* child : clip.Children()) AddMask(pieces, *child, child->ToParent().Then(at));
}

void Finder::AddDrawing(std::vector<Piece>& pieces, const void* source,
                        const std::shared_ptr<const Drawing>& drawing, const Matrix& at) const {
    PixelBox box = BoxOf(drawing->Bounds(true), at);
    if (box.IsEmpty()) return;
    Piece& piece = pieces.emplace_back();
    piece.Source = source;
    piece.At = at;
    piece.Box = box;
    piece.Drawing = drawing;
}

void Finder::AddText(std::vector<Piece>& pieces, const Clip& clip, const Matrix& at) const {
    if (clip.Text->Text.empty()) return;
    // Letters may hang out of their line, and the halo lies around them.
    double margin = clip.Text->Halo + clip.Text->Size / 2;
    Rect box = TextBounds(*clip.Text, clip.TextSize());
    // Size 20 with a halo of 3 gives a margin of 13 on each side, so 26 more in width and height.
    box = {box.X - margin, box.Y - margin, box.Width + 2 * margin, box.Height + 2 * margin};
    PixelBox pixels = BoxOf(box, at);
    if (pixels.IsEmpty()) return;
    Piece& piece = pieces.emplace_back();
    piece.Source = &clip.Text;
    piece.At = at;
    piece.Box = pixels;
    piece.Text = clip.Text;
}

// Edges are smoothed, so that they touch the pixels beside them.
PixelBox Finder::BoxOf(const Rect& box, const Matrix& at) const {
    Rect mapped = at.MapBox(box);
    if (mapped.IsEmpty() || mapped.X > Picture.Right || mapped.Y > Picture.Bottom ||
        mapped.Right() < Picture.Left || mapped.Bottom() < Picture.Top)
        return {};
    // Cut to the picture before the conversion, since an int cannot hold every double. Edges at
    // 10.4 and 20.2 become 9 and 22.
    double left = std::max(mapped.X - 1, double(Picture.Left));
    double top = std::max(mapped.Y - 1, double(Picture.Top));
    double right = std::min(mapped.Right() + 1, double(Picture.Right));
    double bottom = std::min(mapped.Bottom() + 1, double(Picture.Bottom));
    return {int(std::floor(left)), int(std::floor(top)), int(std::ceil(right)),
            int(std::ceil(bottom))};
}

// Where the piece stood in the list, looking from `from` on first. The length when it is new.
size_t FindBefore(const std::vector<Piece>& before, const void* source, size_t from) {
    // In an unchanged order the first look hits, which keeps long lists quick to compare.
    for (size_t i = from; i < before.size(); i++)
        if (before[i].Source == source) return i;
    for (size_t i = 0; i < from; i++)
        if (before[i].Source == source) return i;
    return before.size();
}

// Nobody sees a move by less than half a pixel; it waits until more has come together.
bool HasMoved(const Piece& before, const Piece& now) {
    if (before.At == now.At) return false;
    constexpr double kSeen = 0.5;
    // Leads from an old pixel to its new place. If no corner goes as far as half a pixel, no point
    // between them does, as the mapping is affine.
    Matrix way = before.At.Inverse().Then(now.At);
    for (double x : {before.Box.Left, before.Box.Right})
        for (double y : {before.Box.Top, before.Box.Bottom}) {
            Point to = way.Map({x, y});
            if (std::hypot(to.X - x, to.Y - y) >= kSeen) return true;
        }
    return false;
}

void ComparePiece(Piece& before, Piece& now, Areas& changed) {
    bool isSame = now.IsGroup ? before.Alpha == now.Alpha && before.MaskedBy == now.MaskedBy
                              : before.Drawing == now.Drawing && before.Text == now.Text &&
                                    !HasMoved(before, now);
    Areas inner;
    if (now.IsGroup) {
        Compare(before.Mask, now.Mask, inner);
        isSame = isSame && inner.Boxes.empty();
        // Runs even when the group itself differs, because it hands the parts their kept pixels.
        // The mask's result is read before, as both fill `inner`.
        Compare(before.Parts, now.Parts, inner);
    } else {
        now.IsStill = isSame;
        if (isSame) {
            now.Kept = std::move(before.Kept);
            // Keeps the old place, so that small moves add up: steps of 0.2 pixels reach 0.6 at
            // the third and are painted, while measuring from the step before would give 0.2 each
            // time.
            now.At = before.At;
            now.Box = before.Box;
        }
    }
    if (isSame) {
        for (const PixelBox& box : inner.Boxes) changed.Add(box);
    } else {
        changed.Add(before.Box);
        changed.Add(now.Box);
    }
}

}  // namespace

void Areas::Add(PixelBox box) {
    if (box.IsEmpty()) return;
    for (size_t i = 0; i < Boxes.size();) {
        if (!Boxes[i].Overlaps(box)) {
            i++;
            continue;
        }
        // Joining 8 to 22 with 0 to 10 gives 0 to 22, which still meets 20 to 30. Each join takes
        // one box out, so the loop ends.
        box = box.Joined(Boxes[i]);
        Boxes[i] = Boxes.back();
        Boxes.pop_back();
        // The larger box may overlap those that were looked at before.
        i = 0;
    }
    Boxes.push_back(box);
}

std::vector<Piece> FindPieces(const Clip& clip, const Matrix& at, const PixelBox& picture) {
    // `at` starts from the space the clip stands in, so a clip with a parent first needs the way
    // from the stage into that space.
    Matrix fromStage = clip.Parent() ? clip.Parent()->ToStage().Inverse().Then(at) : at;
    std::vector<Piece> pieces;
    Finder{fromStage, picture}.Add(pieces, clip, at);
    return pieces;
}

void Compare(std::vector<Piece>& before, std::vector<Piece>& now, Areas& changed) {
    std::vector<bool> isThere(before.size());
    // Pieces that stood below one of those met so far have changed their order with it.
    size_t next = 0;
    for (Piece& piece : now) {
        size_t found = FindBefore(before, piece.Source, next);
        if (found == before.size()) {
            changed.Add(piece.Box);
            continue;
        }
        isThere[found] = true;
        // From A, B, C to C, A, B: C is found at 2 and sets `next` to 3; A and B, at 0 and 1, are
        // then painted anew.
        if (found < next) changed.Add(piece.Box);
        next = std::max(next, found + 1);
        ComparePiece(before[found], piece, changed);
    }
    // What is gone leaves its old place to be repainted.
    for (size_t i = 0; i < before.size(); i++)
        if (!isThere[i]) changed.Add(before[i].Box);
}

}  // namespace stage

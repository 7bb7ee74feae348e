/*
 * Turns a row of postures into layers with spans, keys and cels. Add draws the body for one frame
 * and spreads it over the shadow, the parts below and above the head, the heads and the clothes; a
 * frame that repeats the one before only lengthens spans. Take then names the layers and moves
 * them out, so it comes once, after the last Add.
 */
#include "stage/clips/BodyLayers.h"

#include <algorithm>
#include <utility>

namespace stage {
namespace {

// Frames 1, 2, 3 and 5 give the spans 1 to 3 and 5 to 5. A falling frame number would shorten the
// last span.
void Cover(Layer& layer, int frame) {
    if (layer.Spans.empty() || layer.Spans.back().Last < frame - 1)
        layer.Spans.push_back({frame, frame});
    else
        layer.Spans.back().Last = frame;
}

void Show(Layer& layer, int frame, const Matrix& at) {
    Cover(layer, frame);
    Pose pose = ToPose(at).value_or(Pose{});
    if (layer.Keys.empty() || layer.Keys.back().Pose != pose) layer.Keys.push_back({frame, pose});
}

// An empty drawing covers no frame, so the layer is hidden there.
void Show(Layer& layer, int frame, std::shared_ptr<const Drawing> art) {
    if (art->Parts.empty()) return;
    Cover(layer, frame);
    layer.Cels.push_back({frame, std::move(art)});
}

bool IsSame(const Held& one, const Held& other) {
    return one.Joint == other.Joint && one.Art.Group == other.Art.Group &&
           one.Art.Shape == other.Art.Shape;
}

}  // namespace

void BodyLayers::Add(int frame, const Posture& posture, const std::vector<Held>& held,
                     const Matrix& at) {
    // Bodies are compared by pointer, so an equal body in another object is drawn again.
    bool stands = frame == _frame + 1 && posture.Body == _body && at == _at &&
                  std::equal(held.begin(), held.end(), _held.begin(), _held.end(), IsSame);
    _frame = frame;
    if (stands) {
        // Only layers that were visible on the frame before are extended; the others stay hidden.
        for (Layer* layer : All())
            if (!layer->Spans.empty() && layer->Spans.back().Last == frame - 1)
                layer->Spans.back().Last = frame;
        return;
    }
    _body = posture.Body;
    _held = held;
    _at = at;

    const ClipClass* head = FindHead(posture);
    BodyArt art = Draw(*posture.Body, at, held, !head, !ShadowClass);
    if (art.Shadow) Show(_shadow, frame, *art.Shadow);
    Show(_belowHead, frame, art.BelowHead);
    Show(_aboveHead, frame, art.AboveHead);
    if (art.Head) {
        // Each head class has its own layer. Draw has to leave Head empty when there is no head
        // clip, as head is null then.
        _heads[head->Name].Child = head;
        Show(_heads[head->Name], frame, *art.Head);
    }

    for (Worn& worn : Clothes) {
        auto drawing = std::make_shared<Drawing>();
        for (const Matrix& joint : FindJoints(*posture.Body, at, worn.Joint)) {
            DrawingPart part = worn.Art;
            part.At = part.At.Then(joint);
            drawing->Parts.push_back(part);
        }
        Show(worn.Layer, frame, drawing);
    }
}

std::vector<Layer*> BodyLayers::All() {
    std::vector<Layer*> layers = {&_shadow, &_belowHead};
    for (auto& [name, layer] : _heads) layers.push_back(&layer);
    layers.push_back(&_aboveHead);
    for (Worn& worn : Clothes) layers.push_back(&worn.Layer);
    return layers;
}

std::vector<Layer> BodyLayers::Take() {
    _shadow.Name = "mcSombra";
    _shadow.Child = ShadowClass;
    for (auto& [name, layer] : _heads) layer.Name = "mcCabeza";
    // Frames given in When replace those on which the joint was found.
    for (Worn& worn : Clothes)
        if (!worn.When.empty()) worn.Layer.Spans = worn.When;
    std::vector<Layer> layers;
    for (Layer* layer : All())
        if (!layer->Spans.empty()) layers.push_back(std::move(*layer));
    return layers;
}

}  // namespace stage

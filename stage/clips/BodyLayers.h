#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "stage/ClipClass.h"
#include "stage/clips/Joints.h"

namespace stage {

// Something on joints that is a clip, so that the game can show and hide it.
struct Worn {
    std::string Joint;
    DrawingPart Art;
    // Shows it; its drawings follow the joints.
    stage::Layer Layer;
    // Only on these frames; none means on all.
    std::vector<Span> When;
};

// The layers in which a clip shows a jointed body, filled frame by frame in rising order.
struct BodyLayers {
    // The clip for the head of a posture; none when the head is only drawn.
    std::function<const ClipClass*(const Posture&)> FindHead;
    const ClipClass* ShadowClass = nullptr;
    std::vector<Worn> Clothes;

    // `at` is where the body stands in the clip.
    void Add(int frame, const Posture& posture, const std::vector<Held>& held, const Matrix& at);
    // From back to front.
    std::vector<Layer> Take();

private:
    Layer _shadow;
    Layer _belowHead;
    Layer _aboveHead;
    std::map<std::string, Layer> _heads;
    // What the last frame showed.
    std::shared_ptr<const Joint> _body;
    std::vector<Held> _held;
    Matrix _at;
    int _frame = 0;

    std::vector<Layer*> All();
};

}  // namespace stage

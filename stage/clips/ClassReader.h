#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "stage/clips/ClipReader.h"
#include "stage/clips/Figure.h"
#include "stage/clips/Timeline.h"

namespace stage {

// Reads what one clip holds: its states, drawings, child clips and what moves among them.
class ClassReader {
public:
    ClassReader(ClipReader& reader, ClipClass& made, const Look& around);

    // Child clips are things unless they say otherwise.
    bool ThingsInside = false;
    // Marks are all written out, and heads are clips.
    bool IsFigure = false;

    void Read(const SvgNode& element);
    // Only some of an element's children.
    void Read(const SvgNode& element, const std::vector<SvgNode>& children);

private:
    // Where a group stands: what it inherits, and the way from its space to the clip's.
    struct Group {
        Look Around;
        Matrix At;
        stage::Frames Frames;
    };

    struct HeldThing {
        Held What;
        std::vector<Span> When;
    };

    std::vector<Frames> StatesOf(const SvgNode& element, const std::vector<SvgNode>& children);
    Frames StateFrames(const SvgNode& state, int first);
    void AddState(const SvgNode& state, const Group& whole, const Frames& frames);
    void AddLabels(const SvgNode& state, const Frames& frames);
    void AddMarks(const SvgNode& state, const Frames& frames);
    void StartBody(const SvgNode& element, const Look& look);
    void AddPoses(const SvgNode& state, const Group& group);
    std::vector<HeldThing> ThingsHeld(const SvgNode& state, const Group& group);
    void AddPlan(const SvgNode& plan, const Group& group);

    // What stands in the clip, from back to front (ClassLayers.cpp).
    void Add(const SvgNode& element, const Group& group);
    bool HoldsLayers(const SvgNode& element);
    bool IsLayer(const SvgNode& element);
    void AddClip(const SvgNode& element, const Group& group);
    const ClipClass* ClassOf(const SvgNode& element, const Group& group, const std::string& name,
                             const Matrix& at);
    void AddMoving(const SvgNode& element, const Group& group);
    void AddText(const SvgNode& element, const Group& group);
    // Several drawings in a row are one layer.
    void AddDrawing(const SvgNode& element, const Group& group);
    void EndDrawing();
    Layer Placed(const SvgNode& element, const Group& group);
    void AddLayer(const SvgNode& element, Layer layer);

    ClipReader& _reader;
    ClipClass& _made;
    Look _around;
    std::map<std::string, std::vector<PlanPart>> _parts;
    std::shared_ptr<Drawing> _drawing;
    Frames _drawingFrames;
    // For clips that show poses.
    std::optional<Figure> _figure;
    BodyLayers _body;
    // How many layers lie below the body.
    std::optional<size_t> _belowBody;
};

}  // namespace stage

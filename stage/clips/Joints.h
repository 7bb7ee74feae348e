#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "stage/Drawing.h"
#include "stage/clips/SvgValues.h"

// Bodies that move at their joints.
namespace stage {

struct Joint;

// From back to front: a drawing, or a limb that turns at a joint of its own.
struct JointPiece {
    DrawingPart Art;
    std::shared_ptr<const Joint> Limb;
};

struct Joint {
    std::string Name;
    SvgTransform Turn;
    std::vector<JointPiece> Pieces;
};

// A whole body in one pose.
struct Posture {
    // "front", "lateral", "back" or unknown. Between two views nothing turns: the picture changes.
    std::string View;
    // The face that stands for "Normal" in this pose.
    std::string Face = "Normal";
    // When the pose is drawn with one of several heads: their names without the face.
    std::string Heads;
    std::shared_ptr<const Joint> Body;
};

Joint Blend(const Joint& from, const Joint& to, double share);
Posture Blend(const Posture& from, const Posture& to, double share);

// Something that hangs on a joint, below what the joint itself shows; on a head it lies above.
struct Held {
    std::string Joint;
    DrawingPart Art;
};

// A posture as it is drawn. Head and shadow may be left out, to be clips of their own there.
struct BodyArt {
    std::shared_ptr<Drawing> BelowHead = std::make_shared<Drawing>();
    std::shared_ptr<Drawing> AboveHead = std::make_shared<Drawing>();
    std::optional<Matrix> Head;
    std::optional<Matrix> Shadow;
};

BodyArt Draw(const Joint& body, const Matrix& at, const std::vector<Held>& held, bool withHead,
             bool withShadow);

// Where a joint lies in a body. "hand-right" is also the joint "hand" of "arm-right".
std::vector<Matrix> FindJoints(const Joint& body, const Matrix& at, const std::string& name);

}  // namespace stage

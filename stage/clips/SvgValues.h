#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "stage/ClipClass.h"
#include "stage/Drawing.h"

// The values of SVG attributes. What cannot be read gives nothing.
namespace stage {

// Spaces and commas at the beginning of the text.
void SkipGap(std::string_view& text);
// Takes the next number off the text, with the gaps around it.
bool TakeNumber(std::string_view& text, double& number);
std::string_view TakeWord(std::string_view& text);
std::optional<double> ReadNumber(std::string_view text);
std::optional<Color> ReadColor(std::string_view text);
std::optional<Path> ReadPath(std::string_view text);

// One function of a transform attribute, and opacity(), which our keys know besides.
struct TransformStep {
    enum class Kind { Translate, Rotate, Scale, Matrix, Opacity };

    Kind Type = Kind::Translate;
    double Values[6] = {};
};

struct SvgTransform {
    std::vector<TransformStep> Steps;

    stage::Matrix Matrix() const;
    double Opacity() const;
};

std::optional<SvgTransform> ReadTransform(std::string_view text);

// Between two placements, function by function; one that a side lacks changes nothing there.
SvgTransform Blend(const SvgTransform& from, const SvgTransform& to, double share);

// As position, scales and rotation; nothing when the mapping is skewed.
std::optional<Pose> ToPose(const Matrix& at);
// Keeps whole turns, which a matrix forgets.
std::optional<Pose> ToPose(const SvgTransform& transform);
Matrix ToMatrix(const Pose& pose);

}  // namespace stage

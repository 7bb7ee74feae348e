/*
 * Reads numbers, colours and transforms from SVG attributes and turns transforms into matrices and
 * poses. The Take functions cut what they read off the front of the caller's text, while the Read
 * functions want the whole text to fit and otherwise give nothing. A transform is kept as a list
 * of steps, which lets Blend go from one to another function by function and ToPose keep whole
 * turns. SvgTransform::Matrix multiplies the steps together where only the mapping counts.
 */
#include "stage/clips/SvgValues.h"

#include <charconv>
#include <cmath>
#include <numbers>

namespace stage {
namespace {

using Kind = TransformStep::Kind;

bool IsGap(char letter) {
    return letter == ' ' || letter == ',' || letter == '\n' || letter == '\t' || letter == '\r';
}

// The values with which a step does nothing; Blend sets them against a step that the other side
// lacks. Values not listed are 0.
TransformStep Unchanged(Kind kind) {
    if (kind == Kind::Scale) return {kind, {1, 1}};
    if (kind == Kind::Matrix) return {kind, {1, 0, 0, 1}};
    if (kind == Kind::Opacity) return {kind, {1}};
    return {kind, {}};
}

Matrix StepMatrix(const TransformStep& step) {
    const double* value = step.Values;
    switch (step.Type) {
        case Kind::Translate:
            return {1, 0, 0, 1, value[0], value[1]};
        case Kind::Scale:
            return {value[0], 0, 0, value[1], 0, 0};
        case Kind::Matrix:
            return {value[0], value[1], value[2], value[3], value[4], value[5]};
        case Kind::Opacity:
            return {};
        case Kind::Rotate:
            break;
    }
    // Moves the pivot to the origin, turns, and moves it back. Without a pivot both values are 0
    // and only the turn is left.
    Matrix around = {1, 0, 0, 1, -value[1], -value[2]};
    return around.Then(Matrix::Placed({value[1], value[2]}, 1, 1, value[0]));
}

bool Has(const std::vector<TransformStep>& steps, size_t from, Kind kind) {
    for (size_t i = from; i < steps.size(); i++)
        if (steps[i].Type == kind) return true;
    return false;
}

}  // namespace

void SkipGap(std::string_view& text) {
    while (!text.empty() && IsGap(text.front())) text.remove_prefix(1);
}

bool TakeNumber(std::string_view& text, double& number) {
    SkipGap(text);
    // from_chars does not accept a leading plus, which SVG allows.
    if (!text.empty() && text.front() == '+') text.remove_prefix(1);
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // from_chars also reads "inf" and "nan", which must not get into coordinates.
    if (error != std::errc() || !std::isfinite(number)) return false;
    text.remove_prefix(end - text.data());
    SkipGap(text);
    return true;
}

std::string_view TakeWord(std::string_view& text) {
    SkipGap(text);
    size_t length = 0;
    while (length < text.size() && !IsGap(text[length])) length++;
    std::string_view word = text.substr(0, length);
    text.remove_prefix(length);
    SkipGap(text);
    return word;
}

std::optional<double> ReadNumber(std::string_view text) {
    double number = 0;
    if (!TakeNumber(text, number)) return std::nullopt;
    // "12" and "12px" both give 12; with another unit, as in "50%", text is left over and the
    // result is nothing.
    if (text == "px") text = {};
    return text.empty() ? std::optional(number) : std::nullopt;
}

std::optional<Color> ReadColor(std::string_view text) {
    if (text.empty() || text.front() != '#') return std::nullopt;
    text.remove_prefix(1);
    unsigned rgb = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), rgb, 16);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    if (text.size() == 6) return Color::FromRgb(rgb);
    if (text.size() != 3) return std::nullopt;
    // Each digit of the short form is doubled, which is multiplying by 17: "#fa0" becomes ffaa00.
    return Color::FromRgb((rgb >> 8 & 15) * 0x110000 + (rgb >> 4 & 15) * 0x1100 + (rgb & 15) * 17);
}

Matrix SvgTransform::Matrix() const {
    stage::Matrix all;
    // The function written last is applied first, as in SVG: "translate(10) scale(2)" takes x = 3
    // to 6 and then to 16.
    for (const TransformStep& step : Steps) all = StepMatrix(step).Then(all);
    return all;
}

double SvgTransform::Opacity() const {
    double opacity = 1;
    for (const TransformStep& step : Steps)
        if (step.Type == Kind::Opacity) opacity *= step.Values[0];
    return opacity;
}

// Empty text gives a transform without steps, which changes nothing. An unknown function, a wrong
// count of values or a missing bracket rejects the whole text.
std::optional<SvgTransform> ReadTransform(std::string_view text) {
    static constexpr struct {
        std::string_view Name;
        Kind Type;
        int Least;
        int Most;
    } kFunctions[] = {{"translate", Kind::Translate, 1, 2},
                      {"rotate", Kind::Rotate, 1, 3},
                      {"scale", Kind::Scale, 1, 2},
                      {"matrix", Kind::Matrix, 6, 6},
                      {"opacity", Kind::Opacity, 1, 1}};

    SvgTransform all;
    for (SkipGap(text); !text.empty(); SkipGap(text)) {
        size_t open = text.find('(');
        size_t close = text.find(')');
        if (open == text.npos || close == text.npos || close < open) return std::nullopt;
        std::string_view name = text.substr(0, open);
        while (!name.empty() && IsGap(name.back())) name.remove_suffix(1);
        std::string_view values = text.substr(open + 1, close - open - 1);
        text.remove_prefix(close + 1);

        const auto* function = std::begin(kFunctions);
        while (function != std::end(kFunctions) && function->Name != name) ++function;
        if (function == std::end(kFunctions)) return std::nullopt;
        TransformStep step = {function->Type, {}};
        int count = 0;
        SkipGap(values);
        while (!values.empty() && count < function->Most)
            if (!TakeNumber(values, step.Values[count++])) return std::nullopt;
        if (!values.empty() || count < function->Least) return std::nullopt;
        // scale(2) scales both axes, while a missing second value of translate stays 0.
        if (step.Type == Kind::Scale && count == 1) step.Values[1] = step.Values[0];
        all.Steps.push_back(step);
    }
    return all;
}

SvgTransform Blend(const SvgTransform& from, const SvgTransform& to, double share) {
    SvgTransform blended;
    size_t i = 0, j = 0;
    while (i < from.Steps.size() || j < to.Steps.size()) {
        bool left = i < from.Steps.size();
        bool right = j < to.Steps.size();
        if (left && right && from.Steps[i].Type != to.Steps[j].Type) {
            // When the types differ, one side has to wait. If the left type still comes later on
            // the right, the right step is blended alone first. From "rotate(90)" to
            // "translate(10) rotate(0)", halfway gives translate(5) and then rotate(45).
            if (Has(to.Steps, j, from.Steps[i].Type))
                left = false;
            else
                right = false;
        }
        Kind kind = left ? from.Steps[i].Type : to.Steps[j].Type;
        TransformStep one = left ? from.Steps[i++] : Unchanged(kind);
        TransformStep other = right ? to.Steps[j++] : Unchanged(kind);
        // All six values can be blended, since those a function does not use are 0 on both sides.
        for (int k = 0; k < 6; k++) one.Values[k] += (other.Values[k] - one.Values[k]) * share;
        blended.Steps.push_back(one);
    }
    return blended;
}

std::optional<Pose> ToPose(const Matrix& at) {
    constexpr double kSkew = 0.001;
    double scaleX = std::hypot(at.A, at.B);
    double scaleY = std::hypot(at.C, at.D);
    // The two axes of the mapping must stand at right angles, so their dot product has to be near
    // 0. The tolerance grows with the scales.
    if (std::abs(at.A * at.C + at.B * at.D) > kSkew * std::max(1.0, scaleX * scaleY)) return {};

    Pose pose = {at.Tx, at.Ty, scaleX, scaleY, 0, 1};
    // A mirrored clip is mirrored sideways.
    double side = 1;
    // A negative determinant means mirrored. The sign goes to ScaleX and is taken out of the angle
    // again, so {-1, 0, 0, 1} becomes ScaleX -1 with no rotation instead of a half turn.
    if (at.A * at.D - at.B * at.C < 0) side = -1;
    pose.ScaleX *= side;
    // With a horizontal scale of 0 the first axis has no direction, so the angle comes from the
    // second.
    double angle = scaleX > 0 ? std::atan2(side * at.B, side * at.A) : std::atan2(-at.C, at.D);
    pose.Rotation = angle * 180 / std::numbers::pi;
    if (std::abs(pose.Rotation) < 1e-9) pose.Rotation = 0;
    return pose;
}

std::optional<Pose> ToPose(const SvgTransform& transform) {
    Pose pose;
    int last = -1;
    bool plain = true;
    for (const TransformStep& step : transform.Steps) {
        if (step.Type == Kind::Opacity) continue;
        int order = step.Type == Kind::Translate ? 0 : step.Type == Kind::Rotate ? 1 : 2;
        bool aroundPoint =
            step.Type == Kind::Rotate && (step.Values[1] != 0 || step.Values[2] != 0);
        // Values can be taken over directly only as translate, rotate, scale in this order, each
        // at most once. "rotate(720) scale(2)" keeps its 720 degrees; "scale(2) translate(5)" goes
        // through the matrix and gets X = 10.
        if (order <= last || aroundPoint || step.Type == Kind::Matrix) plain = false;
        last = order;
        if (order == 0) pose.X = step.Values[0], pose.Y = step.Values[1];
        if (order == 1) pose.Rotation = step.Values[0];
        if (order == 2) pose.ScaleX = step.Values[0], pose.ScaleY = step.Values[1];
    }
    if (!plain) {
        std::optional<Pose> found = ToPose(transform.Matrix());
        if (!found) return {};
        pose = *found;
    }
    // Set on both ways, because the matrix knows nothing of opacity.
    pose.Alpha = transform.Opacity();
    return pose;
}

// Alpha is lost here, as a matrix has no place for it.
Matrix ToMatrix(const Pose& pose) {
    return Matrix::Placed({pose.X, pose.Y}, pose.ScaleX, pose.ScaleY, pose.Rotation);
}

}  // namespace stage

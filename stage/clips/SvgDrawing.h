#pragma once

#include <compare>
#include <map>
#include <memory>
#include <string>

#include "stage/Drawing.h"
#include "stage/clips/SvgFile.h"
#include "stage/clips/SvgValues.h"

namespace stage {

// What shapes inherit from the groups around them.
struct Look {
    // As in SVG; gradients with their file: "hall.svg#lamp".
    std::string Fill = "#000000";
    std::string Line = "none";
    double FillOpacity = 1;
    double LineOpacity = 1;
    double LineWidth = 1;
    bool RoundLine = false;

    auto operator<=>(const Look&) const = default;
};

// Makes drawings from the elements of clip files.
class SvgDrawings {
public:
    explicit SvgDrawings(SvgFiles& files) : _files(files) {}

    Look LookOf(const SvgNode& element, Look around);
    SvgTransform PlaceOf(const SvgNode& element);
    double OpacityOf(const SvgNode& element);
    double Number(const SvgNode& element, const char* attribute, double otherwise = 0);
    SvgNode Linked(const SvgNode& use);

    // Adds what the element shows, mapped by `at` and by its own transform.
    void Add(Drawing& to, const SvgNode& element, const Look& around, const Matrix& at = {});
    // Only what it holds: its own transform and opacity are left to the caller.
    void AddContent(Drawing& to, const SvgNode& element, const Look& around, const Matrix& at = {});

    // A drawing that is used in many places.
    std::shared_ptr<const Drawing> Shared(const SvgNode& drawn, const Look& look);

private:
    Path Outline(const SvgNode& element);
    Shape MakeShape(const SvgNode& element, const Look& look);
    stage::Paint MakePaint(const SvgNode& element, const std::string& ink, double opacity,
                           const Rect& box);
    SvgFiles& _files;
    std::map<std::pair<const void*, Look>, std::shared_ptr<const Drawing>> _shared;
};

// A presentation attribute, also when an editor wrote it as a style.
std::string Styled(const SvgNode& element, const char* name);

}  // namespace stage

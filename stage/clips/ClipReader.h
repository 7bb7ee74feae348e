#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "stage/ClipClass.h"
#include "stage/clips/PoseTable.h"
#include "stage/clips/SvgDrawing.h"
#include "stage/clips/SvgFile.h"

namespace stage {

// A part that a plan gives to one of its clips: "mcDisco.mcTarget".
struct PlanPart {
    std::string Name;
    SvgNode Element;
    // From the plan to the clip's own space.
    Matrix At;
};

// Makes clip classes from the groups of all files. Classes may hold each other in any order: each
// is read when it is first asked for.
class ClipReader {
public:
    ClipReader(SvgFiles& files, const PoseTable& poses, Library& library);

    // The next class that is waiting. False once all are read.
    bool ReadNext();
    // Of all classes that have a name, from 0 to 1.
    double ShareRead() const { return double(_next) / std::max<double>(_order.size(), 1); }
    void Read(const std::string& name);
    // The class of that name, for an element that places it.
    const ClipClass* Named(const std::string& name, const SvgNode& user);
    // The class that a <use> points at; none when it is only a drawing.
    const ClipClass* Used(const SvgNode& element);
    // A new class for a part of another one.
    ClipClass& NewPart(const ClipClass& owner, const std::string& name, const SvgNode& element);

    // Fills a class from the element that draws it.
    void Read(ClipClass& made, const SvgNode& element, const Look& around, const std::string& kind,
              const std::vector<PlanPart>& parts);

    SvgFiles& Files;
    SvgDrawings Drawings;
    const PoseTable& Poses;
    Library& Classes;

private:
    struct Entry {
        SvgNode Element;
        enum { Waiting, Reading, Done } State = Waiting;
    };

    std::map<std::string, Entry> _named;
    std::vector<std::string> _order;
    size_t _next = 0;
};

// Fills a class with the shapes of a plan: unseen points and zones. Parts for its clips are
// gathered under the clips' names.
void ReadPlan(ClipReader& reader, ClipClass& made, const SvgNode& plan, const Matrix& at,
              std::map<std::string, std::vector<PlanPart>>& partsOfClips);
Layer MakePlanPart(ClipReader& reader, const ClipClass& owner, const PlanPart& part);
// Takes the place of any other part of that name.
void AddPlanPart(ClipReader& reader, ClipClass& made, const PlanPart& part);

// A thing, a thing that can be carried, or a button.
void ReadThing(ClipReader& reader, ClipClass& thing, const SvgNode& element, const Look& around,
               const std::string& kind, const std::vector<PlanPart>& parts);

// The parts that every character has, as far as they are missing.
void AddFigureParts(ClipReader& reader, ClipClass& figure);

}  // namespace stage

#pragma once

#include <vector>

#include "stage/ClipClass.h"
#include "stage/clips/SvgFile.h"
#include "stage/clips/SvgValues.h"

// What the attributes of clip files say about frames.
namespace stage {

// The frames that a group stands for: a whole clip, or one of its states.
struct Frames {
    int First = 1;
    int Last = 1;
    // Outside of all states: there on every frame.
    bool Always = true;

    int Count() const { return Last - First + 1; }
};

// data-on: "3-9 12", counted from the first of the frames around it.
std::vector<Span> ReadSpans(SvgFiles& files, const SvgNode& element, const Frames& around);

// The element's place and its data-keys, as it stands in a clip whose space `outer` leads to.
std::vector<Key> ReadKeys(SvgFiles& files, const SvgNode& element, const SvgTransform& place,
                          const Matrix& outer, const Frames& around);

// data-marks: "4 sound bang; finish".
std::vector<Marker> ReadMarks(SvgFiles& files, const SvgNode& element, const Frames& around);

// How many frames the movements of an element and of what it holds take, clips inside left out.
int MovingFrames(const SvgNode& element);

}  // namespace stage

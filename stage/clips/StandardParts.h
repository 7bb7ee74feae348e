#pragma once

#include <string>

#include "stage/ClipClass.h"

// The parts that clips have besides their picture: nobody sees them, the game tests them.
namespace stage {

// The box around all that a class shows on a frame, without its shadow.
Rect PictureBox(const ClipClass& made, int frame);

// A new class with this name, or with a number behind it when there is one already.
ClipClass& NewClass(Library& library, const std::string& name, const std::string& source);

const Layer* FindLayer(const ClipClass& made, const std::string& name);

// A layer for an unseen shape. Its origin is the middle of the shape.
Layer MakeZone(Library& library, const ClipClass& owner, const std::string& name,
               const Drawing& shape, bool takesInput = false);
Layer MakeZone(Library& library, const ClipClass& owner, const std::string& name, const Rect& box,
               bool takesInput = false);
// A layer for a place: its origin and the middle of its bounds.
Layer MakePoint(Library& library, const std::string& name, Point at);

// Adds a part below all others, for the frames on which the class has none of that name.
void AddPart(ClipClass& made, Layer part);

// mcDrag, mcFront and mcTarget for a thing with this picture, as far as they are missing.
void AddThingParts(Library& library, ClipClass& thing, const Rect& picture);

}  // namespace stage

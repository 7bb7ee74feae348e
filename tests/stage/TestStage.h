#pragma once

#include <string>
#include <vector>

#include "stage/Stage.h"

namespace stage {

// A stage with classes made by the test, without window and sound device.
struct TestStage {
    Library Classes;
    SoundPlayer Sounds{ASSETS "/sounds"};
    TextStore Store{"/nowhere"};
    stage::Stage Stage{Classes, Sounds, Store};
    // "clip:word argument" for every marker that ran.
    std::vector<std::string> Heard;

    TestStage() {
        Stage.OnMarker = [this](Clip& clip, const Marker& marker) {
            Heard.push_back(clip.Name + ":" + marker.Word);
        };
    }

    // A clip of that class on the stage.
    Clip& Show(const std::string& className, double x = 0, double y = 0) {
        Clip* clip = Stage.Make(className, className);
        clip->X = x;
        clip->Y = y;
        Stage.Root().Add(clip);
        return *clip;
    }

    // Moves on by some frames.
    void Tick(int frames = 1) {
        while (frames-- > 0) Stage.Tick();
    }
};

inline Shape Filled(const Path& outline, unsigned rgb = 0xffffff) {
    Shape shape;
    shape.Outline = outline;
    shape.Fill = Paint::Solid(Color::FromRgb(rgb));
    return shape;
}

inline Layer DrawingLayer(const Shape& shape) {
    auto drawing = std::make_shared<Drawing>();
    drawing->Add(shape);
    return {.Cels = {{1, drawing}}};
}

}  // namespace stage

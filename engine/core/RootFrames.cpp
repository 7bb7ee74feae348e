/*
 * Moves the root clip between its labelled frames and tells what it shows now. The frame rate of
 * play is remembered in the engine and given to the stage in the same call.
 */
#include "engine/core/RootFrames.h"

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Value.h"
#include "stage/Stage.h"

bool ShowRootFrame(const std::string& label) {
    if (!engine->Root->GotoAndStop(label)) return false;
    const auto& frames = engine->Game->RootFrames;
    // The root has already moved when the frame's own action runs. A label without an action still
    // counts as shown.
    if (auto frame = frames.find(label); frame != frames.end()) frame->second();
    return true;
}

bool IsOnGameFrame() {
    return engine->Root && engine->Root->HasLabel("BeginGame") &&
           engine->Root->LabelFrame("BeginGame") == engine->Root->Frame();
}

bool IsShown(const char* part) {
    const stage::Clip* clip = engine->Root->Child(part);
    return clip && clip->Visible;
}

void SetGameFrameRate(double rate) {
    engine->GameFrameRate = rate;
    WriteLog("2.Cambiamos frameRate a " + NumberToText(rate));
    engine->Stage->SetFrameRate(rate);
}

/*
 * Makes the clips of a run and moves them on frame by frame. Tick serves the posted tasks, calls
 * listeners, advances the timelines and runs markers in a fixed order. Entering a frame with
 * markers only leaves a note in `_entered`; RunMarkers works these notes off later, so markers do
 * not run in the middle of another step. `_clips` owns the clips, and the other lists hold plain
 * pointers into it.
 */
#include "stage/Stage.h"

namespace stage {

Stage::Stage(const Library& library, SoundPlayer& sounds, TextStore& store)
    : Classes(library), Sounds(sounds), Store(store) {
    _root = Own(std::unique_ptr<Clip>(new Clip(*this, nullptr, "root")));
}

Clip* Stage::Own(std::unique_ptr<Clip> clip) { return _clips.emplace_back(std::move(clip)).get(); }

Clip* Stage::Make(const std::string& className, const std::string& name) {
    const ClipClass* made = Classes.Find(className);
    if (!made) return nullptr;
    Clip* clip = Own(std::unique_ptr<Clip>(new Clip(*this, made, name)));
    if (OnMade) OnMade(*clip);
    clip->StartAfresh({}, true);
    return clip;
}

Clip* Stage::MakeEmpty(const std::string& name) {
    Clip* clip = Own(std::unique_ptr<Clip>(new Clip(*this, nullptr, name)));
    if (OnMade) OnMade(*clip);
    return clip;
}

Clip* Stage::MakeText(const std::string& name, const TextBox& text) {
    // OnMade hears of the clip here, before its text is set.
    Clip* clip = MakeEmpty(name);
    clip->Text = text;
    clip->TakesInput = false;
    return clip;
}

void Stage::SetFrameRate(double rate) {
    if (rate > 0) _frameRate = rate;
}

void Stage::Tick() {
    ServeEvents();
    CallFrameListeners(EventKind::EnterFrame);
    MoveTimelines();
    RunMarkers();
    CallFrameListeners(EventKind::ExitFrame);
    // Exit-frame listeners may have sent clips to frames with markers.
    RunMarkers();
    _keysHit.clear();
    _tick++;
}

void Stage::Post(std::function<void()> task) { _waiting.push_back(std::move(task)); }

void Stage::ServeEvents() {
    std::vector<std::function<void()>> tasks;
    // Tasks posted by these tasks wait for the next call, so a task that posts itself again cannot
    // keep this loop going.
    tasks.swap(_waiting);
    for (const auto& task : tasks) {
        task();
        RunMarkers();
    }
}

// Moves each playing clip on the stage by one frame; after the last comes 1, so with 3 frames 3
// leads to 1. What joins `_running` meanwhile waits for the next tick.
void Stage::MoveTimelines() {
    std::vector<Clip*> clips;
    clips.swap(_running);
    for (Clip* clip : clips) {
        clip->_running = false;
        if (!clip->_playing) continue;
        clip->Play();
        // A frame entered since the last tick is shown before the clip moves on.
        if (clip->_enteredIn != _tick && clip->IsOnStage())
            clip->Enter(clip->_frame == clip->Frames() ? 1 : clip->_frame + 1);
    }
}

void Stage::Entered(Clip& clip) {
    if (MarkersOff || !clip._class) return;
    for (const Marker& marker : clip._class->Markers)
        if (marker.Frame == clip._frame) {
            // One note is enough for all markers of the frame. `_entries` tells this entry from
            // later ones.
            _entered.push_back({&clip, clip._entries});
            return;
        }
}

void Stage::RunMarkers() {
    // A marker may send other clips to frames with markers of their own.
    for (size_t i = 0; i < _entered.size(); i++) {
        // Copied, and reached by index, because a marker may lengthen the list and move its
        // storage.
        auto [clip, number] = _entered[i];
        int frame = clip->_frame;
        for (const Marker& marker : clip->_class->Markers) {
            if (marker.Frame != frame) continue;
            // A marker has sent the clip elsewhere, so the rest of this frame's markers are void.
            if (clip->_entries != number) break;
            if (marker.Word == "stop")
                clip->Stop();
            else if (OnMarker && clip->IsOnStage())
                OnMarker(*clip, marker);
        }
    }
    _entered.clear();
}

void Stage::CallFrameListeners(EventKind kind) {
    // Walks a copy, so that listeners may change the list.
    std::vector<Clip*> clips = _frameListeners;
    for (Clip* clip : clips) {
        Event event{.Kind = kind, .Target = clip, .Current = clip};
        clip->_listeners.Call(event);
    }
}

void Stage::OpenLink(const std::string& address) {
    bool isPage = address.starts_with("http://") || address.starts_with("https://");
    if (isPage && Outside.OpenLink) Outside.OpenLink(address);
}

}  // namespace stage

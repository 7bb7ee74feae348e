#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "stage/Clip.h"
#include "stage/Sound.h"
#include "stage/Storage.h"

namespace stage {

constexpr double kWidth = 800;
constexpr double kHeight = 600;

// Letters and digits have the codes of their capitals: 'A', '7'.
namespace key {
constexpr int kBackspace = 8;
constexpr int kTab = 9;
constexpr int kEnter = 13;
constexpr int kShift = 16;
constexpr int kControl = 17;
constexpr int kEscape = 27;
constexpr int kSpace = 32;
constexpr int kLeft = 37;
constexpr int kUp = 38;
constexpr int kRight = 39;
constexpr int kDown = 40;
constexpr int kDelete = 46;
// The twelve function keys follow one another.
constexpr int kF1 = 112;
}  // namespace key

// What lies outside the program. A test answers in its place; unset ones do nothing.
struct Outside {
    // Milliseconds since some fixed moment.
    std::function<double()> Clock;
    // Shows a web page. Only http and https addresses get here.
    std::function<void(const std::string& address)> OpenLink;
    // Calls a function of the page that the game is embedded in; empty when there is none.
    std::function<std::string(const std::string& function)> AskHost;
    // Fetches a text; `answer` runs between frames, with an empty text when it failed.
    std::function<void(const std::string& address, std::function<void(std::string)> answer)>
        GetText;
};

// Owns all clips of one run and moves them on, frame by frame.
class Stage {
public:
    Stage(const Library& library, SoundPlayer& sounds, TextStore& store);

    const Library& Classes;
    SoundPlayer& Sounds;
    TextStore& Store;
    stage::Outside Outside;
    std::mt19937 Random;

    Clip& Root() { return *_root; }

    // A new clip outside the tree; null when no class has that name.
    Clip* Make(const std::string& className, const std::string& name = "");
    Clip* MakeEmpty(const std::string& name);
    Clip* MakeText(const std::string& name, const TextBox& text);
    // Called for each clip right after it was made, before its first frame is shown.
    std::function<void(Clip&)> OnMade;
    // Called for every marker but "stop".
    std::function<void(Clip&, const Marker&)> OnMarker;
    // While set, entered frames run no markers.
    bool MarkersOff = false;
    // What to show for a text that stands in a clip file. Unset: the text itself.
    std::function<std::string(const std::string& text)> Translate;

    // Frames a second. Values not above 0 are refused.
    double FrameRate() const { return _frameRate; }
    void SetFrameRate(double rate);
    // One frame: waiting events, enter-frame, timelines, markers, exit-frame, markers.
    void Tick();
    // Runs `task` between frames, in the order of arrival with the pointer's and the keys' events.
    void Post(std::function<void()> task);
    // Serves what waits, each to its end, without moving any timeline.
    void ServeEvents();

    // Input, in stage units, served by the next tick.
    void PointerDown(Point at);
    void PointerMove(Point at);
    void PointerUp(Point at);
    // A finger that leaves points at nothing.
    void PointerGone();
    // The pointer rests, but something else may have come to light under it, and has to hear when
    // it leaves.
    void PointerRests();
    void KeyDown(int code);
    void KeyUp(int code);
    void ReleaseKeys();

    Point Pointer() const { return _pointer; }
    Clip* UnderPointer() const { return _over.empty() ? nullptr : _over.front(); }
    // A key that was let go at once still counts as down during the next frame.
    bool IsKeyDown(int code) const { return _keysDown.contains(code) || _keysHit.contains(code); }
    bool PointerVisible = true;

    double Clock() const { return Outside.Clock ? Outside.Clock() : 0; }
    // Hands http and https addresses on; everything else is ignored.
    void OpenLink(const std::string& address);

private:
    friend class Clip;

    // A clip that entered a frame with markers. They are void once it has entered another.
    struct Entry {
        Clip* Entered;
        long Number;
    };

    Clip* Own(std::unique_ptr<Clip> clip);
    void Entered(Clip& clip);
    void RunMarkers();
    void MoveTimelines();
    void CallFrameListeners(EventKind kind);
    void MeetPointer(Point at, EventKind kind);
    void ChangeOver(Clip* target);
    void Bubble(EventKind kind, Clip* target);
    void PressKey(EventKind kind, int code);

    std::deque<std::unique_ptr<Clip>> _clips;
    Clip* _root;
    std::vector<Clip*> _running;
    std::vector<Clip*> _frameListeners;
    std::vector<Entry> _entered;
    std::vector<std::function<void()>> _waiting;
    long _tick = 0;
    double _frameRate = 25;
    Point _pointer;
    // The clip under the pointer and those around it, up to the root, as they heard of it.
    std::vector<Clip*> _over;
    Clip* _pressed = nullptr;
    std::set<int> _keysDown;
    // Pressed since the last frame.
    std::set<int> _keysHit;
};

}  // namespace stage

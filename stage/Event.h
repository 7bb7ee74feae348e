#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "stage/Geometry.h"

namespace stage {

class Clip;

enum class EventKind { Down, Up, Move, Over, Out, Click, EnterFrame, ExitFrame, KeyDown, KeyUp };

struct Event {
    EventKind Kind = EventKind::Down;
    // The clip that the pointer met, and the one whose listeners run now.
    Clip* Target = nullptr;
    Clip* Current = nullptr;
    // On the stage.
    Point At;
    int Key = 0;
    // Set by a listener: clips further up do not hear of it.
    bool Stopped = false;
};

using Listener = std::function<void(Event&)>;

// The listeners of one clip. Each has a name of its own kind of event, so that adding the same one
// twice counts once. The list may change while it is called.
class Listeners {
public:
    void Add(EventKind kind, const std::string& name, Listener listener);
    void Remove(EventKind kind, const std::string& name);
    bool Has(EventKind kind) const;
    bool Has(EventKind kind, const std::string& name) const;
    void Call(Event& event) const;

private:
    struct Entry {
        EventKind Kind;
        std::string Name;
        Listener Run;
        bool Removed = false;
    };

    std::vector<std::shared_ptr<Entry>> _entries;
};

}  // namespace stage

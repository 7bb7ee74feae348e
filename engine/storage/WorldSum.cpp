/*
 * Boils the build of the world down to one number. Summer feeds names and numbers into a running
 * sum, and SumOfWorld hands it rooms, items, friends, tasks and dialog blocks in the order of
 * their tables. Each step starts from the sum so far, so the order counts as well, as it must when
 * stored games go by numbers.
 */
#include "engine/storage/WorldSum.h"

#include <set>
#include <string>

#include "engine/core/Engine.h"
#include "engine/items/objItem.h"
#include "engine/storage/SaveBuffer.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/world/objScene.h"

namespace {

class Summer {
public:
    // The line break ends each name, so "ab" and "c" do not make the same text as "a" and "bc".
    void Add(const std::string& name) { Sum = SumOf(name + "\n", Sum); }
    void Add(int number) { Add(std::to_string(number)); }

    // With all classes that its clips are made from.
    void Add(const stage::ClipClass* made) {
        // A class counts once however many clips use it, and null adds nothing.
        if (!made || !_added.insert(made).second) return;
        Add(made->Frames);
        for (const auto& [label, frame] : made->Labels) {
            Add(label);
            Add(frame);
        }
        for (const stage::Layer& layer : made->Layers) {
            // No stored path can name such a layer, so its frames and its class are left out too.
            if (layer.Name.empty()) continue;
            Add(layer.Name);
            for (const stage::Span& span : layer.Spans) {
                Add(span.First);
                Add(span.Last);
            }
            Add(layer.Child);
        }
    }

    std::uint64_t Sum = SumOf("");

private:
    std::set<const stage::ClipClass*> _added;
};

}  // namespace

std::uint64_t SumOfWorld() {
    Summer world;
    for (const objScene* scene : engine->Scenes) {
        world.Add(scene->Name);
        world.Add(scene->Movie->Class());
    }
    for (const objItem* item : engine->Items) world.Add(item->ID);
    for (const objFriend* flow : engine->Friends) world.Add(flow->Name);
    for (const objTask* task : engine->Tasks) world.Add(task->ID);
    for (const objBlock* block : engine->DialogManager->Blocks) {
        world.Add(block->Name);
        world.Add(int(block->Options.size()));
    }
    return world.Sum;
}

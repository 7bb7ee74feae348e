/*
 * Keeps one clip's listeners in the order they were added and runs those that match an event's
 * kind; the list and a call under way share the entries, so both see a removal.
 */
#include "stage/Event.h"

#include <algorithm>

namespace stage {

void Listeners::Add(EventKind kind, const std::string& name, Listener listener) {
    if (!Has(kind, name))
        _entries.push_back(std::make_shared<Entry>(Entry{kind, name, std::move(listener)}));
}

void Listeners::Remove(EventKind kind, const std::string& name) {
    auto matches = [&](const std::shared_ptr<Entry>& entry) {
        if (entry->Kind != kind || entry->Name != name) return false;
        // Reaches the copy that a running Call holds, so a listener removed by an earlier one no
        // longer runs.
        entry->Removed = true;
        return true;
    };
    _entries.erase(std::remove_if(_entries.begin(), _entries.end(), matches), _entries.end());
}

bool Listeners::Has(EventKind kind) const {
    return std::any_of(_entries.begin(), _entries.end(),
                       [kind](const auto& entry) { return entry->Kind == kind; });
}

bool Listeners::Has(EventKind kind, const std::string& name) const {
    return std::any_of(_entries.begin(), _entries.end(), [&](const auto& entry) {
        return entry->Kind == kind && entry->Name == name;
    });
}

void Listeners::Call(Event& event) const {
    if (!Has(event.Kind)) return;
    // A copy, since listeners may change the list during the loop; those added meanwhile wait for
    // the next event.
    std::vector<std::shared_ptr<Entry>> entries = _entries;
    for (const auto& entry : entries)
        if (entry->Kind == event.Kind && !entry->Removed) entry->Run(event);
}

}  // namespace stage

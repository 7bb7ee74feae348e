/*
 * Gathers the lists of task kinds into one table on the first lookup, and finds a kind by its code
 * there.
 */
#include "engine/tasks/TaskKinds.h"

#include <map>

namespace {

// A code listed twice keeps the kind from the later list.
std::map<std::string_view, TaskKind> AllKinds() {
    std::map<std::string_view, TaskKind> kinds;
    for (auto list :
         {FlowKinds, AdKinds, DecideKinds, ItemMovieKinds, WalkKinds, SceneCharacterKinds,
          EventKinds, SpeechKinds, ScreenSoundKinds, InputKinds, MoveKinds, WorldKinds})
        for (const TaskKind& kind : list()) kinds[kind.Code] = kind;
    return kinds;
}

}  // namespace

const TaskKind* FindTaskKind(std::string_view code) {
    static const std::map<std::string_view, TaskKind> kinds = AllKinds();
    auto found = kinds.find(code);
    return found == kinds.end() ? nullptr : &found->second;
}

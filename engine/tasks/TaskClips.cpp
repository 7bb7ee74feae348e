#include "engine/tasks/TaskClips.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/world/objScene.h"

stage::Clip* FindMovie(const Value& path) {
    stage::Clip* found = eval(engine->Root, path).ToClip();
    if (!found && engine->curScene) found = eval(engine->curScene->Movie, path).ToClip();
    return found;
}

stage::Clip* FindMovieFor(const objTask& task, const std::string& path) {
    return path.empty() ? nullptr : FindMovie(ResolveVars(path, &task));
}

std::string GetDirectionTo(const stage::Clip* character, const stage::Clip* target) {
    stage::Rect there = target->StageBounds();
    stage::Point feet = character->StagePoint();
    bool isLeft = feet.X < there.X;
    bool isAbove = feet.Y < there.Y;
    // How far the character stands beside, above or below the target.
    double dx = std::max({there.X - feet.X, feet.X - there.Right(), 0.0});
    double dy = std::max({there.Y - feet.Y, feet.Y - there.Bottom(), 0.0});

    if (dx == 0 && dy == 0) return there.Centre().Y > feet.Y ? "FRONT" : "BACK";
    if (dx > dy) return isLeft ? "RIGHT" : "LEFT";
    return isAbove ? "FRONT" : "BACK";
}

std::string GetDirectionTo(const stage::Clip* character, const objItem* target) {
    stage::Clip* base = target->mc->Child("mcBase");
    stage::Clip* graph = target->mc->Child("mcGraph");
    return GetDirectionTo(character, base ? base : graph ? graph : target->mc);
}

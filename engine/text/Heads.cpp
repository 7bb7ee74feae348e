#include "engine/text/Heads.h"

#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/items/objItem.h"
#include "engine/tasks/RoomChange.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"

namespace {

std::string KeyOf(const std::string& parent, const std::string& clip, const std::string& label) {
    return parent + "|" + clip + "|" + label;
}

}  // namespace

void RefreshHead(const objItem* character) {
    stage::Clip* head = character && character->mc ? character->mc->Child("mcCabeza") : nullptr;
    if (!head) return;
    const std::string& locked = character->LockedExpresion;
    head->GotoAndStop(locked.empty() ? character->mc->Data->Expresion.value_or("") : locked);
}

void RefreshHeads() {
    const objScene* left = engine->RoomChange->PrevScene;
    bool leftIsSeen =
        left && left != engine->curScene && left->Movie->Visible && left->Movie->Alpha > 0;
    for (const objMovieCharacter* character : engine->MovieCharacters) {
        // Whoever talks has the face that the line asks for.
        if (character->CurrentScene == engine->curScene && !engine->DialogTask)
            RefreshHead(character->CurItem);
        if (leftIsSeen) RefreshHead(left->GetItemByMovieName(character->MovieName));
    }
}

std::optional<stage::Point> HeadPlace(const stage::Clip* graph) {
    if (!graph) return std::nullopt;
    for (const stage::Clip* clip = graph->Parent(); clip; clip = clip->Parent())
        if (!clip->Visible || clip->Alpha <= 0) return std::nullopt;
    const stage::Clip* head = graph->Parent()->Child("mcCabeza");
    if (!head) head = graph->Child("mcCabeza");
    if (head) return head->Bounds(engine->Root).Centre();
    stage::Rect body = graph->Bounds(engine->Root);
    return stage::Point{body.Centre().X, body.Y + std::min(body.Width, body.Height) / 4};
}

void AddAnimationEndFrame(const std::string& parent, const std::string& clip,
                          const std::string& label, int frame) {
    engine->Heads->AnimationEndFrames.emplace(KeyOf(parent, clip, label), frame);
}

int GetAnimationEndFrame(const std::string& parent, const std::string& clip,
                         const std::string& label) {
    auto found = engine->Heads->AnimationEndFrames.find(KeyOf(parent, clip, label));
    return found == engine->Heads->AnimationEndFrames.end() ? -1 : found->second;
}

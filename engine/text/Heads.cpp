/*
 * Finds the heads inside character clips, sets their faces, moves their mouths and tells where
 * they are. The search goes down the clip tree and skips hidden branches; if a speaker shows no
 * head, the room is searched for another clip with the same body. A separate table keeps the end
 * frames of animations.
 */
#include "engine/text/Heads.h"

#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/items/objItem.h"
#include "engine/tasks/RoomChange.h"
#include "engine/text/Bubble.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"

namespace {

// The separator keeps "ab" with "c" apart from "a" with "bc".
std::string KeyOf(const std::string& parent, const std::string& clip, const std::string& label) {
    return parent + "|" + clip + "|" + label;
}

bool IsHidden(const stage::Clip* clip) { return !clip->Visible || clip->Alpha <= 0; }

// A clip counts as seen only if no clip above it is hidden either; the walk then runs past the
// topmost parent and ends at null.
bool IsSeen(const stage::Clip* clip) {
    while (clip && !IsHidden(clip)) clip = clip->Parent();
    return !clip;
}

// The first one that is seen within; with a body's name, the first one of that body.
stage::Clip* FindHead(const stage::Clip* clip, const std::string& body) {
    // A hidden clip ends the search for its whole branch.
    if (IsHidden(clip)) return nullptr;
    bool fits = body.empty() || (clip->Class() && clip->Class()->Body == body);
    stage::Clip* head = fits ? clip->Child("mcCabeza") : nullptr;
    for (size_t i = 0; !head && i < clip->Children().size(); i++)
        head = FindHead(clip->Children()[i], body);
    return head;
}

// Whoever is hidden may be drawn by another clip of the room.
stage::Clip* HeadOf(const stage::Clip* speaker) {
    std::string body = speaker->Class() ? speaker->Class()->Body : "";
    stage::Clip* head = IsSeen(speaker) ? FindHead(speaker, body) : nullptr;
    // Without a body name the room is not searched, since an empty name would match the first head
    // of anyone.
    return head || body.empty() ? head : FindHead(engine->curScene->Movie, body);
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
    // During a room change the room just left may still be visible. Its heads are refreshed even
    // in a conversation, unlike those of the current room.
    bool leftIsSeen = left && left != engine->curScene && !IsHidden(left->Movie);
    for (const objMovieCharacter* character : engine->MovieCharacters) {
        // Whoever talks has the face that the line asks for.
        if (character->CurrentScene == engine->curScene && !engine->DialogTask)
            RefreshHead(character->CurItem);
        if (leftIsSeen) RefreshHead(left->GetItemByMovieName(character->MovieName));
    }
}

// Counts one frame per call, even when no head is found, so the speech ends on time. While frames
// are left the bubble must have a speaker.
void MoveMouth(Bubble& bubble) {
    if (bubble.FramesToSay == 0) return;
    bubble.FramesToSay--;
    if (stage::Clip* head = HeadOf(bubble.Speaker)) head->Speak();
}

std::optional<stage::Point> HeadPlace(const stage::Clip* speaker) {
    if (!speaker) return std::nullopt;
    if (const stage::Clip* head = HeadOf(speaker)) return head->Bounds(engine->Root).Centre();
    if (!IsSeen(speaker)) return std::nullopt;
    const stage::Clip* graph = speaker->Child("mcGraph");
    stage::Rect body = (graph ? graph : speaker)->Bounds(engine->Root);
    // Without a head, its place is estimated from the body: a body 40 wide and 120 high gives a
    // point 10 below its top, in the middle.
    return stage::Point{body.Centre().X, body.Y + std::min(body.Width, body.Height) / 4};
}

void AddAnimationEndFrame(const std::string& parent, const std::string& clip,
                          const std::string& label, int frame) {
    // An entry that already exists is kept; a second frame for the same key is ignored.
    engine->Heads->AnimationEndFrames.emplace(KeyOf(parent, clip, label), frame);
}

int GetAnimationEndFrame(const std::string& parent, const std::string& clip,
                         const std::string& label) {
    auto found = engine->Heads->AnimationEndFrames.find(KeyOf(parent, clip, label));
    return found == engine->Heads->AnimationEndFrames.end() ? -1 : found->second;
}

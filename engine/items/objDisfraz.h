#pragma once

#include <initializer_list>
#include <string>
#include <vector>

struct objItem;
struct objMovieCharacter;

namespace stage {
class Clip;
}

// A costume rule: a part of a clip that shows only while its conditions hold. Items and characters
// have rules; their RefreshDisfraces decides them afresh.
struct objDisfraz {
    struct Condition {
        std::string Operator;
        std::string Argument;
    };

    // From the item's or the character's clip, with "/" between clip names.
    std::string MoviePath;
    std::vector<Condition> Conditions;

    // The rule joins terms like "HAVE@ACTION" by ";". A term without "@" means HAVE.
    objDisfraz(const std::string& path, const std::string& rule);

    // FLIP terms ask how the clip is mirrored; without a clip they never hold.
    bool CheckCondition(const stage::Clip* clip) const;
    // Shows or hides the parts; null ones are skipped.
    void Show(bool shown, std::initializer_list<stage::Clip*> parts) const;
};

// Who has costume rules.
struct DisfrazState {
    std::vector<objItem*> DisfrazItems;
    std::vector<objMovieCharacter*> DisfrazCharacters;
};

// Everybody who has rules.
void UpdateAllDisfraces();
// Only those whose clips play just now: an animation may bring back a hidden part.
void UpdatePlayingDisfraces();
// The items of the current room and the characters seen in it.
void UpdateSceneDisfraces();

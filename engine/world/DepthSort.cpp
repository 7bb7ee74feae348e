#include "engine/world/DepthSort.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/items/objItem.h"
#include "engine/world/Walking.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "engine/world/objSortRule.h"
#include "stage/Clip.h"

namespace {

// The character that a sort looks at.
struct Body {
    const stage::Clip* Block = nullptr;
    // In the room.
    stage::Rect Box;
};

bool TouchesGraph(const objItem* item, const Body& body) {
    const stage::Rect& graph = item->RectMovieRef;
    // The cheap test spares most things the measuring of their drawings.
    if (body.Box.X > graph.Right() || body.Box.Right() < graph.X || body.Box.Bottom() < graph.Y)
        return false;
    const stage::Clip* drawing = item->mc->Child("mcGraph");
    return drawing && drawing->BoxMeets(*body.Block);
}

// "FRONT" when the character stands in front of the thing, "BACK" when behind, "AUTO" when the two
// have nothing to do with each other.
std::string SortTypeOf(objItem* item, const Body& body, bool force) {
    if (engine->DepthSort->CharacterAlwaysForward) return "FRONT";
    if (engine->DepthSort->CharacterAlwaysBackward) return "BACK";
    if (item->AlwaysForward) return "BACK";
    if (item->AlwaysBackward) return "FRONT";
    if (item->RectMovieRef.IsEmpty()) {
        WriteLog("El item: " + item->ID + " tiene RectMovieRef=undefined .... GETSORTTYPE");
        return "AUTO";
    }
    item->HitGraph = TouchesGraph(item, body);
    if (!item->HitGraph && !force) return "AUTO";
    bool inFront =
        item->HaveRule ? item->IsInFront(body.Block, body.Box) : item->HitsFrontBlocks(body.Block);
    return inFront ? "FRONT" : "BACK";
}

void Validate(objItem* item, const Body& body, bool force) {
    item->SortType = SortTypeOf(item, body, force);
    item->SortValidated = true;
}

// Tells for every thing on which side of the character it belongs. Returns the rules that have a
// say; nothing at all when no thing is near.
std::optional<std::vector<objSortRule*>> FindSides(objScene* scene, const stage::Clip* walker,
                                                   const Body& body) {
    for (objItem* item : scene->GraphItems) {
        item->SortType = "AUTO";
        item->SortValidated = !item->mc->Visible || item->mc == walker;
    }
    bool related = false;
    std::vector<objSortRule*> rules;
    for (objItem* item : scene->GraphItems) {
        if (item->SortValidated) continue;
        Validate(item, body, false);
        if (item->SortType == "AUTO") continue;
        related = true;
        objSortRule* rule = item->HaveRule ? item->SortRule : nullptr;
        if (!rule) continue;
        if (std::find(rules.begin(), rules.end(), rule) == rules.end()) rules.push_back(rule);
        if (!rule->Strict) continue;
        for (objItem* other : rule->Items)
            if (other->SortType == "AUTO") Validate(other, body, true);
    }
    if (!related) return std::nullopt;
    return rules;
}

void SortAround(objScene* scene, stage::Clip* walker) {
    Body body{walker->Child("mcBlock")};
    if (!body.Block) return;
    body.Box = body.Block->Bounds(scene->Movie);
    std::optional<std::vector<objSortRule*>> rules = FindSides(scene, walker, body);
    if (!rules) return;

    stage::Clip* room = scene->Movie;
    // Who changes places with a thing behind them may land on top of one in front of them, so these
    // come last.
    for (const char* side : {"FRONT", "BACK"}) {
        for (size_t i = 0; i < scene->GraphItems.size(); i++) {
            const objItem* item = scene->GraphItems[i];
            if (item->SortType != side) continue;
            std::string named = "El item " + std::to_string(i + 1) + " " + item->ID;
            bool above = room->IndexOf(item->mc) >= room->IndexOf(walker);
            if (item->SortType == "FRONT" && above) {
                TraceSort(named + " se manda detras del personaje");
                room->Swap(item->mc, walker);
            } else if (item->SortType == "BACK" && !above) {
                TraceSort(named + " se cambia delante del personaje");
                room->Move(item->mc, int(room->Children().size()) - 1);
            }
        }
    }
    TraceDepths("DESPUES DE SWAPDEPTHS POR SORTYPE", walker);
    for (objSortRule* rule : *rules)
        if (rule->Enabled) rule->Process();
    TraceDepths("DESPUES SORT RULE Depths de los items y del personaje", walker);
}

}  // namespace

void CheckVisibility() {
    if (engine->DepthSort->VisibilityDisabled) return;
    objScene* scene = engine->curScene;
    engine->DepthSort->MultiCharacterMode = scene->nVisibleChars > 1 && scene->UseSortRules;
    if (scene->UseSortRules && scene->SortByDefaultRule) {
        scene->OrderCharacters();
    } else if (scene->UseSortRules) {
        SortCharactersIntoSlots(scene);
    } else if (engine->Walking->WalkingMovieCharacters.empty()) {
        if (scene->Personaje) SortAround(scene, scene->Personaje);
    } else {
        for (const objMovieCharacter* who : engine->Walking->WalkingMovieCharacters)
            SortAround(scene, who->CurMovie);
    }
}

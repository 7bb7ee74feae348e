/*
 * Sizes a character by its height in the room, to give the impression of depth. ProcessProximity
 * picks the clip and its item, ScalesAt chooses between the item's own marker clips and the room's
 * two lines, and the result is written to the clip. No result means that the clip keeps its
 * present size.
 */
#include "engine/world/Proximity.h"

#include <cmath>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/items/objItem.h"
#include "engine/world/Walking.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "stage/Clip.h"

namespace {

struct Scales {
    double X = 1;
    double Y = 1;
};

// Between the item's own points, of which the nearest comes first.
Scales ScalesBetween(const std::vector<stage::Clip*>& points, double y) {
    // Heights before the first point or beyond the last take that point's scales. Between two
    // points the scales are blended: with scale 1 at Y 400 and 0.5 at Y 200, Y 300 gives 0.75. Two
    // points of equal Y are skipped, as they would divide by zero.
    if (y >= points.front()->Y) return {points.front()->ScaleX, points.front()->ScaleY};
    for (size_t i = 0; i + 1 < points.size(); i++) {
        const stage::Clip& near = *points[i];
        const stage::Clip& far = *points[i + 1];
        if (y > near.Y || y < far.Y || near.Y == far.Y) continue;
        double way = (near.Y - y) / (near.Y - far.Y);
        return {near.ScaleX - (near.ScaleX - far.ScaleX) * way,
                near.ScaleY - (near.ScaleY - far.ScaleY) * way};
    }
    return {points.back()->ScaleX, points.back()->ScaleY};
}

std::optional<Scales> ScalesAt(const objItem& item, const objScene& scene, bool forced) {
    const stage::Clip& clip = *item.mc;
    if (!item.ProximityMovies.empty()) return ScalesBetween(item.ProximityMovies, clip.Y);
    if (!scene.HasProximityLines || !scene.ProximityLineFront) return std::nullopt;
    ProximityRange range{scene.ProximityLineFront->Y, scene.ProximityLineBottom->Y,
                         scene.ProximityScale};
    std::optional<double> factor = ProximityFactor(range, item.StartY, clip.Y, forced);
    if (!factor) return std::nullopt;
    return Scales{clip.Data->OriginalScaleX.value_or(1) * *factor,
                  clip.Data->OriginalScaleY.value_or(1) * *factor};
}

}  // namespace

std::optional<double> ProximityFactor(const ProximityRange& range, double startY, double y,
                                      bool forced) {
    if (range.Front == range.Bottom) return std::nullopt;
    bool startedInFront = startY > range.Front;
    double change = range.Percent / 100;
    // This is 0 at Bottom and 1 at Front. With Front 400, Bottom 200 and 15 percent, Y 300 gives
    // 0.5: a character that started in front gets 1 - 0.15 * 0.5 = 0.925, any other 1.075.
    double way = (y - range.Bottom) / (range.Front - range.Bottom);
    if (startedInFront) {
        if (way >= 1) return 1;
        if (way >= 0) return 1 - change * (1 - way);
        // Beyond the far end the size stays as it is, unless `forced` asks for the full change, as
        // for a character that is put there without walking through the range.
        return forced ? std::optional(1 - change) : std::nullopt;
    }
    if (way <= 0) return 1;
    if (way <= 1) return 1 + change * way;
    return forced ? std::optional(1 + change) : std::nullopt;
}

void ProcessProximity(stage::Clip* clip, bool forced) {
    if (!clip) clip = engine->curScene->Personaje;
    if (!engine->Walking->CheckProximity || !clip) return;
    const objItem* item = clip->Data->OwnerItem;
    if (!item || !item->Scene || !item->MovieCharacter || !item->MovieCharacter->ProcessProximity)
        return;
    std::optional<Scales> scales = ScalesAt(*item, *item->Scene, forced);
    if (!scales) return;
    // The facing is the clip's own, however the room drew it.
    clip->ScaleX = std::copysign(scales->X, clip->ScaleX);
    clip->ScaleY = scales->Y;
}

/*
 * Checks how a character grows or shrinks with its height between two lines of a room. The first
 * test feeds numbers to ProximityFactor; the second has ProcessProximity scale a clip, mirrored or
 * not, in a scene that holds the two lines as clips.
 */
#include "engine/world/Proximity.h"

#include <gtest/gtest.h>

#include "tests/World.h"

namespace {

TEST(Proximity, CharactersChangeBetweenTheLines) {
    constexpr double kFront = 500;
    constexpr double kBottom = 300;
    constexpr std::optional<double> kKeep = std::nullopt;
    struct Case {
        double StartY;
        double Y;
        bool Forced;
        std::optional<double> Factor;
    };
    // The change is linear, 20 percent over the 200 between the lines. Started at 550 and now at
    // 400: 1 - 0.2 * (500 - 400) / 200 = 0.9. Started at 400 and still there: 1 + 0.2 * (400 -
    // 300) / 200 = 1.1. A start on the front line itself counts as behind it.
    for (const Case& c : {
             // Started in front: smaller towards the back.
             Case{550, 520, false, 1},
             Case{550, 500, false, 1},
             Case{550, 400, false, 0.9},
             Case{550, 300, false, 0.8},
             Case{550, 250, false, kKeep},
             Case{550, 250, true, 0.8},
             // Started between or behind them: larger towards the front.
             Case{500, 250, false, 1},
             Case{400, 300, false, 1},
             Case{400, 400, false, 1.1},
             Case{400, 500, false, 1.2},
             Case{400, 520, false, kKeep},
             Case{400, 520, true, 1.2},
         }) {
        std::optional<double> factor =
            ProximityFactor({kFront, kBottom, 20}, c.StartY, c.Y, c.Forced);
        ASSERT_EQ(factor.has_value(), c.Factor.has_value()) << c.StartY << " " << c.Y;
        EXPECT_NEAR(factor.value_or(0), c.Factor.value_or(0), 1e-9) << c.StartY << " " << c.Y;
    }
    EXPECT_EQ(ProximityFactor({400, 400, 20}, 300, 400, true), kKeep) << "lines of one height";
}

TEST(Proximity, KeepsTheFacingOfEveryCopy) {
    World w;
    objScene* scene = w.Scene("CUARTO_A");
    objItem* person = w.Person("mcAna", 400, 350, true);
    scene->HasProximityLines = true;
    scene->ProximityLineFront = w.Mark(scene->Movie, "mcProximityLineFront", {0, 500, 1, 1});
    scene->ProximityLineBottom = w.Mark(scene->Movie, "mcProximityLineBottom", {0, 300, 1, 1});
    w.Start();

    stage::Clip* clip = person->mc;
    clip->Y = 400;
    for (double drawn : {1.0, -1.0}) {
        clip->Data->OriginalScaleX = drawn;
        for (double facing : {1.0, -1.0}) {
            clip->ScaleX = facing;
            // Run twice, as a factor put on top of the last one would show: 1.075 * 1.075 is about
            // 1.156.
            for (int i = 0; i < 2; i++) ProcessProximity(clip);
            EXPECT_NEAR(clip->ScaleX, facing * 1.075, 1e-9);
        }
    }
    person->MovieCharacter->ProcessProximity = false;
    // Forced at the front line the clip would grow further, so the old 1.075 shows that nothing
    // was done.
    clip->Y = 500;
    ProcessProximity(clip, true);
    EXPECT_NEAR(clip->ScaleY, 1.075, 1e-9) << "switched off for this character";
}

}  // namespace

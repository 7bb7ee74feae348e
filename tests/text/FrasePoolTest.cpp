/*
 * Feeds wrong uses to the monitor and reads the phrase that the pool gives in answer. While the
 * counter is off, the phrases simply take turns; once it is on, the pool is silent for a few uses,
 * then comments, and goes over to the alternate pool when the same thing is tried again and again.
 */
#include "engine/text/objFrasePool.h"

#include <gtest/gtest.h>

#include "engine/text/RepeatMonitor.h"
#include "tests/World.h"

namespace {

TEST(FrasePool, CommentsWrongUsesNowAndThen) {
    World w;
    w.Scene("CUARTO_A");
    objItem* torch = w.Thing("mcLinterna", 100, 400);
    objItem* door = w.Thing("mcPuerta", 200, 400);
    objFrasePool* wrong = GetFrasePool("ERRORES");
    wrong->CountsWrongUses = true;
    wrong->AlternatePool = "HARTO";
    wrong->AddFrase("Así no.");
    wrong->AddFrase("Eso no va ahí.");
    GetFrasePool("HARTO")->AddFrase("¡Otra vez!");
    EXPECT_EQ(GetFrasePool("ERRORES"), wrong);

    RepeatMonitor& monitor = w.Playing.WrongUses->WrongUseTracker;
    // The use has to be reported before the phrase is asked for, because the answer depends on it.
    // Silence comes as a phrase with empty text, so the result can be read directly.
    auto say = [&](objItem* dragged) {
        monitor.Process(dragged, door, true);
        return wrong->NextFrase()->Message;
    };
    // Nobody counts yet: each phrase by turns.
    EXPECT_EQ(say(torch), "Así no.");
    EXPECT_EQ(say(torch), "Eso no va ahí.");

    w.Playing.WrongUses->WrongUseCounterOn = true;
    monitor.Reset();
    std::vector<std::string> said;
    // The dragged thing changes each time, so these are four wrong uses without a repeat: three
    // pass in silence and the fourth is commented.
    for (int i = 0; i < 4; i++) said.push_back(say(i % 2 ? torch : door));
    EXPECT_EQ(said, (std::vector<std::string>{"", "", "", "Así no."}));
    // With the last use of the loop above, the torch has now been tried four times running. The
    // fifth brings the phrase from HARTO.
    for (int i = 0; i < 3; i++) say(torch);
    EXPECT_EQ(say(torch), "¡Otra vez!");
}

}  // namespace

/*
 * Builds the hint button and its parts, adds two hints and follows them through the game: a press
 * on the offer starts the hint flow, hints drop out once their actions are set, and after one is
 * shown the offer stays away until the waiting time is over.
 */
#include <gtest/gtest.h>

#include "engine/tasks/Actions.h"
#include "engine/text/objHintManager.h"
#include "tests/World.h"

namespace {

TEST(Hints, OfferTheNextOneStillOfUse) {
    World w;
    w.Scene("CUARTO_A");
    w.Person("mcHeroe", 100, 450, true);
    w.Mark(w.Playing.Root, "mcTips", {0, 0, 400, 300});
    stage::Clip* button = w.Mark(w.Playing.Root, "mcTipButton", {0, 0, 60, 20});
    button->Visible = true;
    stage::Clip* bar = w.Mark(button, "mcProgressTip", {0, 0, 60, 10});
    stage::Clip* offer = w.Mark(button, "btnShowTipSpanish", {0, 0, 60, 20});
    AddHint("LLAVE", "Busca una llave.", "Find a key.", "TIENE_LLAVE");
    // Either of the two actions makes this hint useless. The test sets only SALIO, the second of
    // them.
    AddHint("PUERTA", "Abre la puerta.", "Open the door.", "PUERTA_ABIERTA", "SALIO");
    w.Game.HintFlow = w.RoomFlow("PISTA");
    w.Game.HintFlow->AddTask("PIDE", "ACTION", "ADD", "PIDIO_PISTA", "START");
    w.Run();
    objHintManager& hints = *w.Playing.HintManager;

    EXPECT_TRUE(offer->Visible);
    w.Press(5, 5);
    EXPECT_TRUE(HasAction("PIDIO_PISTA"));
    EXPECT_EQ(hints.GetNextHintText(), "Busca una llave.");
    AddAction("TIENE_LLAVE");
    // The key has been found, so its hint is passed over for the next in order.
    EXPECT_EQ(hints.GetNextHintText(), "Abre la puerta.");
    hints.Init();
    EXPECT_TRUE(hints.TipsMovie->Visible);
    hints.ShowTip();
    hints.TipsMovie->Visible = false;
    w.Run(hints.TipWaitFrames / 2);
    EXPECT_FALSE(offer->Visible);
    // Half of the waiting time fills half of the bar, 30 of its 60 units.
    EXPECT_NEAR(bar->Width(), 30, 1);
    w.Run(hints.TipWaitFrames / 2);
    EXPECT_TRUE(offer->Visible);
    AddAction("SALIO");
    // A fixed word stands for an empty list, so callers do not get an empty text.
    EXPECT_EQ(hints.GetNextHintText(), "NO_MORE_TIPS");
}

}  // namespace

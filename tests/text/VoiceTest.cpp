/*
 * Drives a voice by hand, without any sound, to check that the mouth clip follows the marks of a
 * line and that a line which cannot be heard still ends.
 */
#include "engine/text/objVoice.h"

#include <gtest/gtest.h>

#include "tests/World.h"

namespace {

TEST(Voice, LipsFollowTheMarks) {
    World w;
    w.Scene("CUARTO_A");
    objItem* radio = w.Thing("mcRadio", 100, 400);
    stage::Clip* mouth = w.Mark(w.Playing.Root, "mcBoca", {0, 0, 10, 10});
    w.Animate(mouth, "Habla", 8, "");
    w.Start();

    objVoice* voice = radio->AddVoice();
    voice->SetMovies("", "mcBoca", "", "", "");
    objDialog* line = voice->AddDialog("SALUDO", {100, 200, 300});
    EXPECT_FALSE(mouth->Playing());
    line->Start();
    voice->CurDialog = line;
    voice->objSound_Ready = true;
    struct Case {
        double Ms;
        bool Moves;
    };
    // Marks at 100, 200 and 300 switch the mouth in turn: moving before 100, still until 200,
    // moving until 300, still afterwards.
    for (Case its : {Case{50, true}, {150, false}, {250, true}, {900, false}}) {
        voice->CurSoundPosition = its.Ms;
        voice->Process();
        EXPECT_EQ(mouth->Playing(), its.Moves) << its.Ms;
    }
    // Without its sound a line is over at once, and whoever waits for it goes on.
    voice->PlayDialog("SALUDO");
    w.Run(3);
    EXPECT_TRUE(voice->DialogFinished("SALUDO"));
}

}  // namespace

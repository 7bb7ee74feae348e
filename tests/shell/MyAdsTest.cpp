/*
 * Plays the part of an ad service towards MyAds and checks how the ad tasks wait for it. The
 * callbacks given to SetUp answer the game's questions, while the tests call OnAdReceived and
 * OnScreenDismissed by hand to report back.
 */
#include "game/shell/MyAds.h"

#include "engine/tasks/kinds/Ads.h"
#include "tests/tasks/TaskTest.h"

namespace {

struct Ads : TaskTest {
    MyAds Glue;
    bool Starts = true;
    bool IsReady = true;
    int Dropped = 0;

    Ads() {
        w.Game.IsMobileApp = w.Game.ShowAds = true;
        Glue.SetUp(w.Game,
                   {[this](const std::string&) { return Starts; }, [](const std::string&) {},
                    [this] { return IsReady; }, [] {}, [this] { Dropped++; }});
    }
};

TEST_F(Ads, AnAdIsAskedForAndShown) {
    objTask* asks = Task("REQUEST_AD", "");
    Perform(asks);
    EXPECT_NE(asks->State, kTaskFinished);
    Glue.OnAdReceived();
    EXPECT_EQ(asks->State, kTaskFinished);
    EXPECT_TRUE(HasAction("ADS_RETURNED"));

    objTask* shows = Task("SHOW_AD", "");
    Perform(shows);
    EXPECT_TRUE(w.Playing.Ads->ShowingAd);
    Glue.OnScreenDismissed();
    EXPECT_EQ(shows->State, kTaskFinished);
    EXPECT_FALSE(w.Playing.Ads->ShowingAd);
}

TEST_F(Ads, TheGameGoesOnWithoutThem) {
    objTask* tooLate = Task("REQUEST_AD", "");
    Perform(tooLate);
    // Nothing arrives within these 400 passes, so the task ends by itself. An ad that comes
    // afterwards is dropped and adds no ADS_RETURNED.
    w.Run(16 * 25);
    EXPECT_EQ(tooLate->State, kTaskFinished);
    Glue.OnAdReceived();
    EXPECT_FALSE(HasAction("ADS_RETURNED"));
    EXPECT_EQ(Dropped, 1);

    IsReady = false;
    objTask* notReady = Task("SHOW_AD", "");
    EXPECT_EQ(PassesUntilFinished(notReady), 0);

    // With no callbacks at all both kinds of task finish at once, in 0 passes.
    MyAds without;
    without.SetUp(w.Game, {});
    for (const char* kind : {"REQUEST_AD", "SHOW_AD"})
        EXPECT_EQ(PassesUntilFinished(Task(kind, "")), 0) << kind;
}

}  // namespace

/*
 * Plays the game's sound files without a device by moving the time on by hand, and once through
 * SDL's dummy device, where real time passes. The fixture counts how often a sound came to its own
 * end, which is what tells a finished sound from a stopped one.
 */
#include "stage/Sound.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <thread>

namespace stage {
namespace {

// "tecla" lasts 100 milliseconds, "paso" 160.
struct Silence {
    SoundPlayer Sounds{ASSETS "/sounds"};
    int Ended = 0;

    // The name must be that of an existing sound, because the channel is used without a check.
    std::shared_ptr<SoundChannel> Play(const char* name, int times = 1, double startMs = 0) {
        auto channel = Sounds.Play(name, times, startMs);
        channel->OnComplete = [this] { Ended++; };
        return channel;
    }
};

TEST(Sound, EveryFileCanBePlayed) {
    SoundPlayer sounds(ASSETS "/sounds");
    for (const auto& file : std::filesystem::directory_iterator(ASSETS "/sounds")) {
        if (file.path().extension() != ".ogg") continue;
        EXPECT_TRUE(sounds.Play(file.path().stem())) << file.path() << ": 44100 samples a second?";
    }
}

TEST(Sound, EndsInTimeWithoutADevice) {
    Silence test;
    auto channel = test.Play("tecla", 3, 40);
    test.Sounds.Advance(50);
    // It began at 40, and 50 milliseconds have passed.
    EXPECT_NEAR(channel->Position(), 90, 0.1);
    test.Sounds.Advance(200);
    // The first round lasts 60, the others 100 each. After 250 in all, 90 of the third round have
    // been played.
    EXPECT_NEAR(channel->Position(), 90, 0.1) << "the start is left out only once";
    EXPECT_EQ(test.Ended, 0);
    // The end is at 260. Two steps allow the report to come one step late, and it must still come
    // just once.
    test.Sounds.Advance(11);
    test.Sounds.Advance(11);
    EXPECT_EQ(test.Ended, 1);
    channel->Stop();
}

TEST(Sound, RepeatsUntilStoppedAndIsSilentAfterwards) {
    Silence test;
    auto endless = test.Play("tecla", 9999);
    // 9999 rounds would last about 1000 seconds, yet an hour later the sound goes on, so this
    // number means endless.
    test.Sounds.Advance(3600 * 1000);
    EXPECT_FALSE(endless->Ended);
    endless->Stop();
    test.Sounds.Advance(1000);

    // The first to end stops the other, which ends in the very same moment.
    auto first = test.Play("tecla");
    auto second = test.Play("paso");
    // Replaces the counting callback of the first. Only the second could still be counted, and it
    // was stopped before its end was reported.
    first->OnComplete = [&] { test.Sounds.StopAll(), second->Stop(); };
    test.Sounds.Advance(1000);
    EXPECT_EQ(test.Ended, 0);
}

TEST(Sound, EndsAfterADeviceHasPlayedIt) {
    // Has to be set before the device is opened. The dummy driver takes sound at normal speed
    // without any hardware.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Silence test;
    ASSERT_TRUE(test.Sounds.OpenDevice());
    auto start = std::chrono::steady_clock::now();
    auto channel = test.Play("tecla", 2);
    for (int i = 0; i < 500 && test.Ended == 0; i++) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        // Adds no time itself, as the device moves the sound on; it only lets the end be reported
        // here.
        test.Sounds.Advance(0);
    }
    EXPECT_EQ(test.Ended, 1);
    // Two rounds last 200 milliseconds. An end well before that would mean that the device was not
    // waited for.
    EXPECT_GT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(150));
}

TEST(Sound, KnowsOnlyItsOwnFiles) {
    Silence test;
    EXPECT_TRUE(test.Sounds.Has("tecla"));
    EXPECT_EQ(test.Sounds.Play("no such sound"), nullptr);
    EXPECT_EQ(test.Sounds.Play("../sounds/tecla"), nullptr);
    EXPECT_EQ(SoundPlayer("/nowhere").Play("tecla"), nullptr);
}

}  // namespace
}  // namespace stage

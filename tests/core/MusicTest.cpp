/*
 * Checks which sounds may be heard, at what volume, and how music survives a pause, together with
 * the score counted at the end of a game. The tests set AudioDetected and the switches in
 * Settings, call the function and then look at the channels kept in Playing.Sound. Where time
 * matters, they move the clock of w.Sounds forward themselves.
 */
#include "engine/core/Music.h"

#include <gtest/gtest.h>

#include "engine/core/Settings.h"
#include "engine/core/Sounds.h"
#include "engine/run/ClipScripts.h"
#include "engine/run/DetectAudio.h"
#include "engine/tasks/EndOfGame.h"
#include "engine/text/Screens.h"
#include "tests/World.h"

TEST(Music, StopsAndStartsWhatIsMeantToPlay) {
    struct Case {
        bool InGame;
        bool MusicOn;
    };
    for (const Case& c : std::vector<Case>{{true, true}, {true, false}, {false, true}}) {
        World w;
        w.Scene("CUARTO_A");
        w.Game.TitleMusicName = "grunthax_music";
        w.Playing.Sound->AudioDetected = true;
        w.Playing.Settings->AmbientSoundOn = c.MusicOn;
        if (c.InGame) {
            w.Start();
            w.Playing.curScene->ChangeAmbientalSound("fondo_celda");
        } else {
            PlayMenuMusic();
        }
        // A reference, so the checks below see what StopMusic and StartMusic put into the same
        // field.
        auto& channel =
            c.InGame ? w.Playing.Sound->AmbSoundChannel : w.Playing.Sound->MenuMusicChannel;
        EXPECT_EQ(channel != nullptr, c.MusicOn);
        // Keeps the channel at hand after the field is cleared, to see that it really ended.
        auto before = channel;
        w.Sounds.Advance(5000);
        StopMusic();
        EXPECT_EQ(channel, nullptr);
        if (before) {
            EXPECT_TRUE(before->Ended);
        }
        StartMusic();
        EXPECT_EQ(channel != nullptr, c.MusicOn);
        if (channel) {
            EXPECT_NEAR(channel->Position(), 5000, 1) << "it goes on where it was held";
        }
        // Nothing comes back after everything was silenced.
        StopMusic();
        // StopAllSounds also forgets what was held, so the StartMusic after it has nothing to take
        // up.
        StopAllSounds();
        StartMusic();
        EXPECT_EQ(channel, nullptr);
    }
}

TEST(Music, ARoomThatWasTooEarlyIsHeardOnceSoundWorks) {
    World w;
    w.Scene("CUARTO_A")->AmbientalSound = "fondo_celda";
    w.Sounds.StopAll();
    w.Playing.Sound->AudioDetected = false;
    w.Start();
    EXPECT_EQ(w.Playing.Sound->AmbSoundChannel, nullptr);
    DetectAudio();
    // A pause, or a game that goes on, silences the sound that finds out.
    w.Run(1);
    w.Sounds.StopAll();
    w.Run(100);
    EXPECT_TRUE(w.Playing.Sound->AudioDetected);
    EXPECT_NE(w.Playing.Sound->AmbSoundChannel, nullptr);
}

TEST(Music, PlaySound) {
    World w;
    struct Case {
        const char* Name;
        bool Detected, Forced, Effect, EffectsOn;
        bool Plays;
        double Volume;
    };
    // Before detection a sound plays if it is forced or is detect_audio itself. An effect with
    // effects switched off still gets a channel, at volume 0, while the same sound not marked as
    // an effect keeps volume 1. A name without a sound gives null.
    for (const Case& c : std::vector<Case>{{"golpe", true, false, false, true, true, 1},
                                           {"golpe", false, false, false, true, false, 0},
                                           {"golpe", false, true, false, true, true, 1},
                                           {"detect_audio", false, false, false, true, true, 1},
                                           {"golpe", true, false, true, false, true, 0},
                                           {"golpe", true, false, false, false, true, 1},
                                           {"nada", true, false, false, true, false, 0}}) {
        w.Playing.Sound->AudioDetected = c.Detected;
        w.Playing.Settings->SoundEffectsOn = c.EffectsOn;
        auto channel = PlaySound(c.Name, 1, c.Forced, 0, c.Effect);
        ASSERT_EQ(channel != nullptr, c.Plays) << c.Name;
        if (channel) {
            EXPECT_EQ(channel->Volume, c.Volume) << c.Name;
        }
    }
}

TEST(EndOfGame, CountsTheScore) {
    struct Case {
        int Played, Counted;
        int Score, Digits;
    };
    // The scores fit 300000000 / count + 120000, rounded: a count of 7 gives 42857143 + 120000 =
    // 42977143, and pais is the sum of its digits, 37. A count of 0 or 1 gives way to Played, and
    // a play of 0 divides as 1.
    for (const Case& c : std::vector<Case>{{90000, 30000, 130000, 4},
                                           {90000, 7, 42977143, 37},
                                           // Without a count of its own the whole play counts.
                                           {30000, 1, 130000, 4},
                                           {30000, 0, 130000, 4},
                                           {0, 0, 300120000, 6}}) {
        World w;
        w.Scene("CUARTO_A");
        w.Start();
        w.Playing.NewVersion = c.Played;
        w.Playing.Score->NewVersion2 = c.Counted;
        w.Playing.Score->FinishLabel = "Ganaste";
        FinishGame();
        EXPECT_EQ(w.Playing.Score->Puntaje, c.Score);
        EXPECT_EQ(w.Playing.Score->pais, c.Digits);
        EXPECT_EQ(w.Playing.Root->Frame(), 13);
        EXPECT_TRUE(w.Playing.GameOver);
    }
}

TEST(Music, PlayEffectMakesOneSoundOfWhatHappensAtOnce) {
    World w;
    auto channel = [&w] { return w.Playing.Sound->Effects["paso"].lock(); };
    PlayEffect("paso");
    // Holding the channel keeps the weak pointer from expiring, so a difference further down means
    // a new sound.
    auto first = channel();
    ASSERT_NE(first, nullptr);
    w.Sounds.Advance(40);
    PlayEffect("paso");
    EXPECT_EQ(channel(), first);
    // Now 120 have passed since the first one: 40 still counted as the same moment, this no longer
    // does.
    w.Sounds.Advance(80);
    PlayEffect("paso");
    EXPECT_NE(channel(), first);
}

TEST(Music, ClipsAreHeardWhileTheyAreSeen) {
    World w;
    w.Scene("CUARTO_A");
    stage::Clip* clip = w.Thing("mcPerro", 100, 400)->mc;
    w.Start();
    auto isHeard = [&] {
        // Emptied first, so that what is found afterwards comes from this call.
        w.Playing.Sound->Effects.clear();
        MarkerActions().at("sound")(*clip, "ladrido");
        return !w.Playing.Sound->Effects.empty();
    };
    EXPECT_TRUE(isHeard());
    w.Playing.Screens->curMovieScreen = w.Root("mcScreen");
    w.Playing.Screens->curMovieScreen->Visible = true;
    EXPECT_FALSE(isHeard());
    // The screen is hidden again, which leaves the clip's own Visible as the reason for silence.
    w.Playing.Screens->curMovieScreen->Visible = false;
    clip->Visible = false;
    EXPECT_FALSE(isHeard());
}

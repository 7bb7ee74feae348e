/*
 * Checks a room's music and what becomes of its clip when the room is left and entered again. The
 * music belongs to the one engine->Sound and not to a room, so the tests compare its channel
 * before and after a call to see whether the music went on or began anew. The steps of the music
 * test build on each other and can't be reordered.
 */
#include <gtest/gtest.h>

#include "engine/core/Settings.h"
#include "engine/core/Sounds.h"
#include "tests/World.h"

namespace {

TEST(SceneMusic, PlaysOnFromRoomToRoom) {
    World w;
    objScene* first = w.Scene("CUARTO_A");
    objScene* second = w.Scene("CUARTO_B");
    w.Start();
    engine->Sound->AudioDetected = true;
    first->AmbientalSound = second->AmbientalSound = "fondo_celda";

    first->Start(true);
    auto playing = engine->Sound->AmbSoundChannel;
    ASSERT_NE(playing, nullptr);
    second->Start(true);
    EXPECT_EQ(engine->Sound->AmbSoundChannel, playing) << "the same music";
    // An empty name keeps the room's own music; the force starts it on a new channel although it
    // is playing already.
    second->ChangeAmbientalSound("", false, true);
    EXPECT_NE(engine->Sound->AmbSoundChannel, playing) << "forced";
    EXPECT_TRUE(playing->Ended);

    second->AmbientalSound = "";
    playing = engine->Sound->AmbSoundChannel;
    second->Start(true);
    EXPECT_EQ(engine->Sound->AmbSoundChannel, playing) << "a room without music changes nothing";

    engine->Settings->AmbientSoundOn = false;
    // With the music switched off no channel is left, yet the name is remembered in the room and
    // in PrevAmbSound.
    second->ChangeAmbientalSound("musica_tango_low", true);
    EXPECT_EQ(engine->Sound->AmbSoundChannel, nullptr);
    EXPECT_EQ(engine->Sound->PrevAmbSound, "musica_tango_low") << "it is the one to go on with";
    EXPECT_EQ(second->AmbientalSound, "musica_tango_low");

    engine->Settings->AmbientSoundOn = true;
    second->ChangeAmbientalSound("", false, true);
    second->StopAmbientalSound();
    EXPECT_NE(engine->Sound->AmbSoundChannel, nullptr) << "not the room on screen";
    // Set by hand, as Start has not made this room the current one, and a room that isn't current
    // can't stop the music.
    engine->curScene = second;
    second->StopAmbientalSound();
    EXPECT_FALSE(engine->Sound->PlayingSceneMusic);
    second->Start(true);
    EXPECT_EQ(engine->Sound->AmbSoundChannel, nullptr) << "stopped music waits for a forced start";
}

// It waits outside of the stage until somebody comes.
TEST(Scene, IsAtItsPlaceAlsoWhenItWasLeftBeforeItWasShown) {
    World w;
    w.Scene("CUARTO_A");
    objScene* other = w.Scene("CUARTO_B");
    w.Start();
    ASSERT_LT(other->Movie->Y, -600);
    // Suspend must not take the parking place above the stage for the room's own: Resume would
    // then leave the room out of sight.
    other->Suspend();
    other->Resume();
    EXPECT_EQ(other->Movie->Y, 0);
}

TEST(Scene, ComesBackWhereItWasSuspended) {
    World w;
    objScene* scene = w.Scene("CUARTO_A");
    w.Start();
    scene->Movie->X = 30;
    scene->Suspend();
    EXPECT_FALSE(scene->Movie->TakesInput);
    // Changes made while the room is suspended are dropped: X goes back to the 30 it had at
    // Suspend, and the scale to 1.
    scene->Movie->X = -900;
    scene->Movie->ScaleX = 2;
    scene->Resume();
    EXPECT_EQ(scene->Movie->X, 30);
    EXPECT_EQ(scene->Movie->ScaleX, 1);
    EXPECT_TRUE(scene->Movie->TakesInput);
}

TEST(Scene, FindsWhatItHolds) {
    World w;
    objScene* scene = w.Scene("CUARTO_A");
    objItem* box = w.Thing("mcCaja", 100, 400);
    // The clip alone is enough to count as added, though the name OTRA is new.
    EXPECT_TRUE(scene->ItemAlreadyAdded(box->mc, "OTRA"));
    EXPECT_EQ(scene->GetItemByMovieName("mcCaja"), box);
    EXPECT_EQ(scene->GetSceneClip("mcCaja.mcGraph"), box->mc->Child("mcGraph"));
    EXPECT_EQ(scene->GetSceneClip("mcNada"), nullptr);
    EXPECT_TRUE(w.HasLogged("El nombre: mcNada no es un clip de la escena mcCuartoA"));
}

}  // namespace

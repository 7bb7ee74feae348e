/*
 * Checks tasks that show a screen, play a sound, put a mask on an item or type a text. Most tests
 * set the fields of one task, run it with the helpers of the base fixture and count passes or look
 * at the clips it touches. Several of them make sure that a task with nothing to show or play ends
 * at once, since it would otherwise hold up its flow.
 */
#include "tests/tasks/TaskTest.h"

#include "engine/core/Sounds.h"
#include "engine/items/Inventario.h"
#include "engine/text/Screens.h"
namespace {

struct ScreenSoundKinds : TaskTest {};

}  // namespace

TEST_F(ScreenSoundKinds, AScreenCoversTheRoomUntilItEnds) {
    stage::Clip* screen = w.Root("mcScreen");
    objTask* shows = Task("SCREEN", "");
    shows->MovieName = "mcScreen";
    Perform(shows);
    EXPECT_TRUE(screen->Visible);
    EXPECT_FALSE(w.Playing.Inventory->Visible);
    EXPECT_FALSE(Room->Movie->TakesInput);
    // Without a number of frames the screen stays until its task is finished from outside; the
    // clip's data leads to that task.
    screen->Data->Task->Finish();
    EXPECT_EQ(shows->State, kTaskFinished);
    EXPECT_FALSE(screen->Visible);
    EXPECT_TRUE(w.Playing.Inventory->Visible);
    EXPECT_TRUE(Room->Movie->TakesInput);

    shows->ScreenFrames = 3;
    // The same task runs again, now with a length: three frames take four passes.
    EXPECT_EQ(PassesUntilFinished(shows), 4);

    objTask* missing = Task("SCREEN", "");
    missing->MovieName = "mcNada";
    EXPECT_EQ(PassesUntilFinished(missing), 0);
    // A screen that is not found must not leave the room without input.
    EXPECT_TRUE(Room->Movie->TakesInput);
    w.Errors.clear();
}

TEST_F(ScreenSoundKinds, ASoundThatCannotPlayHoldsNothingUp) {
    w.Start();
    for (bool heard : {false, true}) {
        w.Playing.Sound->AudioDetected = heard;
        // WAIT_END is the risky one: a sound that does not play has no end to wait for.
        for (const char* kind : {"NOWAIT", "WAIT_END", "STOP", "OTRO"}) {
            objTask* sound = Task("SOUND", kind);
            sound->Sound = "no_existe";
            EXPECT_EQ(PassesUntilFinished(sound), 0) << kind;
            EXPECT_FALSE(w.Playing.GameOver);
        }
    }
    w.Errors.clear();
}

TEST_F(ScreenSoundKinds, SilenceTakesItsTime) {
    w.Start();
    w.Playing.Sound->AudioDetected = false;
    objTask* sound = Task("SOUND", "NOWAIT");
    sound->NoSoundFrames = 20;
    EXPECT_EQ(PassesUntilFinished(sound), 21);
}

TEST_F(ScreenSoundKinds, AMaskStaysUntilItIsTakenOff) {
    objItem* box = w.Thing("mcCaja", 100, 450);
    stage::Clip* hole = w.Mark(Room->Movie, "mcMask", {0, 0, 10, 10});
    // Each step comes twice, because a second START must not add a second entry and a second END
    // must find nothing left to undo.
    for (const char* step : {"START", "START", "END", "END"}) {
        objTask* mask = Task("MASK", step, "mcCaja");
        mask->MovieName = "mcMask";
        Perform(mask);
        // Compared as a std::string, since == on two char pointers would compare addresses.
        bool masked = step == std::string("START");
        EXPECT_EQ(box->mc->Mask, masked ? hole : nullptr);
        EXPECT_EQ(w.Playing.Screens->MaskedMovies.size(), masked ? 1 : 0);
    }
}

TEST_F(ScreenSoundKinds, ATypedTextIsHeldAndFades) {
    stage::Clip* field = w.Root("mcXFiles.txtTexto1");
    objTask* types = Task("XFILESTEXT", "", "Año 1");
    types->XFilesHoldFrames = 4;
    Perform(types);
    // The ñ counts as one letter, though it takes two bytes in UTF-8.
    w.Run(4);
    EXPECT_EQ(field->Text->Text, "Año");
    // Two more letters, the hold, and ten steps of fading.
    w.Run(2 + 4 + 9);
    EXPECT_EQ(field->Text->Text, "Año 1");
    EXPECT_EQ(types->State, kTaskStepped);
    w.Run(1);
    EXPECT_EQ(types->State, kTaskFinished);
    EXPECT_FALSE(w.Root("mcXFiles")->Visible);
}

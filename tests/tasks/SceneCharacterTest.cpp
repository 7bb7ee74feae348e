/*
 * Checks tasks that change the room, its music or the controlled character. The fixture builds
 * three rooms with copies of the characters, joins the rooms in one group and starts the world, so
 * each test begins in the first room with Ana under control. Tests then run SCENE and CHARACTER
 * tasks and look at what is shared between rooms: the current scene, the scene each character is
 * in, and the item that stands for the controlled character in each room.
 */
#include "engine/core/Sounds.h"
#include "engine/tasks/RoomChange.h"
#include "engine/world/objSceneGroup.h"
#include "tests/tasks/TaskTest.h"

namespace {

// Ana and Beto are in the first room, and have copies in the two others.
struct SceneKinds : TaskTest {
    // The order of these members matters: a person goes into the scene that was made last, so Beto
    // has to come before the hall.
    objItem* Beto = w.Person("mcBeto", 200, 450);
    objScene* Hall = w.Scene("CUARTO_B");
    objItem* AnaInHall = w.Person("mcAna", 100, 400);
    objItem* BetoInHall = w.Person("mcBeto", 700, 400);
    objScene* Attic = w.Scene("CUARTO_C");
    objItem* AnaInAttic = w.Person("mcAna", 100, 400);

    SceneKinds() {
        // The odd width puts the middle at 305.5, so the test of the position also covers the
        // rounding; the height gives 410 + 10 = 420.
        w.Mark(Hall->Movie, "mcPuerta", {300, 410, 11, 20});
        AddSceneToGroup("ANA", "CUARTO_A", "mcAna");
        AddSceneToGroup("ANA", "CUARTO_B", "mcAna");
        AddSceneToGroup("ANA", "CUARTO_C", "mcAna");
        w.Start();
    }

    // Runs one room change to its end and fails the test if it takes more than 200 passes. A
    // change by family gets its destination from SceneFamily, so its steps give no scene.
    void Go(const std::string& subKind, const std::string& scene = "") {
        objTask* change = Task("SCENE", subKind, scene);
        if (subKind == "CHANGE_FAMILY") change->SceneFamily = "ANA";
        EXPECT_GE(PassesUntilFinished(change), 0);
    }
};

}  // namespace

TEST_F(SceneKinds, TheControlledCharacterComesAlong) {
    ASSERT_EQ(w.Playing.curScene, Room);
    objTask* change = Task("SCENE", "", "CUARTO_B");
    change->MovieName = "mcPuerta";
    change->Position = "LEFT";
    EXPECT_EQ(PassesUntilFinished(change), 1);

    EXPECT_EQ(w.Playing.curScene, Hall);
    EXPECT_EQ(Hall->CurCharacterItem, AnaInHall);
    // Read through the item in the first room, the character is still found in the hall: the scene
    // belongs to the character, not to one of the items that show it.
    EXPECT_EQ(Ana->MovieCharacter->CurrentScene, Hall);
    EXPECT_TRUE(AnaInHall->mc->Visible);
    // Beto himself is still in the first room, so his copy here has to be hidden.
    EXPECT_FALSE(BetoInHall->mc->Visible);
    // The middle of the door; halves go up.
    EXPECT_EQ(AnaInHall->mc->X, 306);
    EXPECT_EQ(AnaInHall->mc->Y, 420);
    EXPECT_EQ(AnaInHall->mc->Data->Facing, "LEFT");
    EXPECT_TRUE(Hall->Movie->Visible);
    EXPECT_EQ(Hall->Movie->Y, 0);
    EXPECT_FALSE(Room->Movie->Visible);
}

TEST_F(SceneKinds, WhoStaysBehindComesAlongLater) {
    // Nobody is controlled in the attic, as on a map.
    Perform(Task("CHARACTER", "ACTIVATE", "mcBeto"));
    Attic->DeactivateCharacter();
    objTask* leaves = Task("SCENE", "", "CUARTO_C");
    leaves->CarryCharacter = false;
    PassesUntilFinished(leaves);
    EXPECT_EQ(Beto->MovieCharacter->CurrentScene, Room);
    // The change starts from the attic, yet it fetches Beto from the first room, where he was
    // left.
    Go("CHANGE", "CUARTO_B");
    EXPECT_EQ(Hall->CurCharacterItem, BetoInHall);
    EXPECT_EQ(Beto->MovieCharacter->CurrentScene, Hall);
}

TEST_F(SceneKinds, RoomsAreFoundAgain) {
    // Changing to the current scene must not count as a move: the step back after it still leads
    // to the first room, not to the hall. A change by family goes to the room of the group that
    // was visited last, which is the attic at first and the first room after the next step back.
    struct {
        const char* SubKind;
        const char* Scene;
        objScene* Expected;
    } steps[] = {
        {"CHANGE", "CUARTO_B", Hall},  {"CHANGE", "CURRENT_SCENE", Hall},
        {"CHANGE_PREVIOUS", "", Room}, {"CHANGE", "CUARTO_C", Attic},
        {"CHANGE_FAMILY", "", Attic},  {"CHANGE_PREVIOUS", "", Room},
        {"CHANGE_FAMILY", "", Room},
    };
    for (const auto& step : steps) {
        Go(step.SubKind, step.Scene);
        EXPECT_EQ(w.Playing.curScene, step.Expected) << step.SubKind << " " << step.Scene;
    }
    EXPECT_EQ(FindSceneGroup("ANA")->CurrentScene, "CUARTO_A");
}

TEST_F(SceneKinds, AVariableNamesTheRoomEachTimeAnew) {
    // One task is run twice with another value in the variable. If the first run wrote the room's
    // name into the task, the second would end in the hall again.
    objTask* change = Task("SCENE", "CHANGE", "<DESTINO>");
    for (objScene* expected : {Hall, Attic}) {
        SetVar("DESTINO", expected->Name);
        PassesUntilFinished(change);
        EXPECT_EQ(w.Playing.curScene, expected);
    }
}

TEST_F(SceneKinds, MusicFollowsTheRoom) {
    Room->AmbientalSound = "viento";
    // Playing is the sound expected right after the task, and the last two columns are what each
    // room keeps as its own. Only the first case changes both the sound of now and that of the
    // first room.
    struct {
        const char* What;
        const char* SubKind;
        const char* Scene;
        bool Keeps;
        const char* Playing;
        const char* OfRoom;
        const char* OfHall;
    } cases[] = {
        {"now and for later", "CHANGE_MUSIC", "", true, "lluvia", "lluvia", ""},
        {"now only", "CHANGE_MUSIC", "CURRENT_SCENE", false, "lluvia", "viento", ""},
        {"for another room", "CHANGE_MUSIC", "CUARTO_B", true, "nada", "viento", "lluvia"},
        {"the room's own again", "RESUME_MUSIC", "", true, "viento", "viento", ""},
    };
    for (const auto& test : cases) {
        // The cases write to the rooms, so their sounds are set back each time. No task asks for
        // "nada", so finding it afterwards shows that the current sound was left alone.
        Room->AmbientalSound = "viento";
        Hall->AmbientalSound = "";
        w.Playing.Sound->PrevAmbSound = "nada";
        objTask* music = Task("SCENE", test.SubKind, test.Scene);
        music->Sound = "lluvia";
        music->SetAsSceneMusic = test.Keeps;
        Perform(music);
        EXPECT_EQ(w.Playing.Sound->PrevAmbSound, test.Playing) << test.What;
        EXPECT_EQ(Room->AmbientalSound, test.OfRoom) << test.What;
        EXPECT_EQ(Hall->AmbientalSound, test.OfHall) << test.What;
    }
}

TEST_F(SceneKinds, ThePlayerTakesOverAnotherCharacter) {
    Perform(Task("CHARACTER", "ACTIVATE", "mcBeto"));
    EXPECT_EQ(Room->CurCharacterItem, Beto);
    // Taking over a character reaches rooms that are not on show, so the hall already has Beto's
    // copy as the controlled one.
    EXPECT_EQ(Hall->CurCharacterItem, BetoInHall);
    EXPECT_EQ(w.Playing.RoomChange->ActivatedScene, Room);

    objTask* moves = Task("CHARACTER", "CHANGE_SCENE");
    moves->CharacterMovieName = "mcAna";
    moves->SceneName = "CUARTO_B";
    Perform(moves);
    EXPECT_FALSE(Ana->mc->Visible);
    EXPECT_TRUE(AnaInHall->mc->Visible);
    EXPECT_EQ(Ana->MovieCharacter->CurrentScene, Hall);
    // Moving Ana to another room changes who is seen there, but not whom the player controls.
    EXPECT_EQ(Room->CurCharacterItem, Beto);
}

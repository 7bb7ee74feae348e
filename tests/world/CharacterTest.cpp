/*
 * Checks how characters stand, how control passes from one to another and how scene groups follow
 * the character in play. Poses are worked out without a World. The other tests fill one with
 * scenes and people, call Start, and then act through the scene or the engine before they read
 * back clips, locks, footprints and groups.
 */
#include <gtest/gtest.h>

#include "engine/core/Input.h"
#include "engine/world/StandPose.h"
#include "engine/world/objSceneGroup.h"
#include "tests/World.h"

namespace {

TEST(StandPose, FollowsModeDrawingsAndSide) {
    // An empty value means that the pose leaves the mirroring of the clip as it is, unlike false,
    // which takes it off.
    constexpr std::optional<bool> kKeep = std::nullopt;
    struct Case {
        std::string Mode;
        std::string Side;
        bool SingleDrawing;
        bool IsMirrored;
        std::string Label;
        std::optional<bool> Mirrored;
        std::string Facing;
    };
    // LateralSide tells which way the side drawing looks. With a single drawing the other way
    // needs mirroring, as RIGHT does for a LEFT drawing; with two, _D serves the right and _I the
    // left, unmirrored. Lateral keeps the present side, so a LEFT drawing that is mirrored faces
    // RIGHT. A mode such as Sentado is used as the label itself and gives no facing.
    for (const Case& c : {
             Case{"Front", "LEFT", true, true, "Stand_Front", false, "FRONT"},
             Case{"BACK", "LEFT", true, true, "Stand_Back", false, "BACK"},
             Case{"LEFT", "LEFT", true, true, "Stand_Lateral", false, "LEFT"},
             Case{"RIGHT", "LEFT", true, false, "Stand_Lateral", true, "RIGHT"},
             Case{"LEFT", "RIGHT", true, false, "Stand_Lateral", true, "LEFT"},
             Case{"RIGHT", "RIGHT", false, true, "Stand_Lateral_D", false, "RIGHT"},
             Case{"LEFT", "LEFT", false, true, "Stand_Lateral_I", false, "LEFT"},
             Case{"Lateral", "LEFT", true, false, "Stand_Lateral", kKeep, "LEFT"},
             Case{"Lateral", "LEFT", true, true, "Stand_Lateral", kKeep, "RIGHT"},
             Case{"Lateral", "LEFT", false, false, "Stand_Lateral_I", kKeep, "LEFT"},
             Case{"Lateral", "LEFT", false, true, "Stand_Lateral_D", kKeep, "RIGHT"},
             Case{"Lateral", "RIGHT", false, false, "Stand_Lateral_D", kKeep, "RIGHT"},
             Case{"Sentado", "LEFT", true, true, "Sentado", kKeep, ""},
             Case{"", "LEFT", false, true, "Stand_Lateral", kKeep, ""},
         }) {
        objMovieCharacter who("mcAna", nullptr);
        who.LateralSide = c.Side;
        who.SingleLateralWalk = c.SingleDrawing;
        StandPose pose = FindStandPose(who, c.Mode, c.IsMirrored);
        std::string what = c.Mode + " " + c.Side + (c.IsMirrored ? " mirrored" : "");
        EXPECT_EQ(pose.Label, c.Label) << what;
        EXPECT_EQ(pose.Mirrored, c.Mirrored) << what;
        EXPECT_EQ(pose.Facing.value_or(""), c.Facing) << what;

        who.WalkAlias = "Carga";
        who.NoFrontWalk = true;
        pose = FindStandPose(who, c.Mode, c.IsMirrored);
        EXPECT_EQ(pose.Label, c.Label + "@Carga") << what;
        // Under NoFrontWalk a FRONT pose must have no value in Mirrored: the ! asks whether the
        // optional is empty, not whether it holds false.
        EXPECT_TRUE(pose.Facing != "FRONT" || !pose.Mirrored) << what;
    }
}

TEST(StandCharacter, AMissingPoseIsReported) {
    World w;
    objScene* scene = w.Scene("CUARTO_A");
    objItem* person = w.Person("mcAna", 400, 400, true);
    w.Start();
    scene->StandCharacter("BACK");
    // A frozen person keeps BACK until the third argument forces the change.
    person->Frozen = true;
    scene->StandCharacter("FRONT");
    EXPECT_EQ(person->mc->Data->Facing, "BACK") << "frozen";
    scene->StandCharacter("FRONT", person, true);
    EXPECT_EQ(person->mc->Data->Facing, "FRONT") << "forced";

    scene->StandCharacter("Volando", person, true);
    EXPECT_EQ(person->mc->Frame(), 1);
    ASSERT_EQ(w.Errors.size(), 1u);
    EXPECT_NE(w.Errors[0].find("No se encontró el label : Volando en el caracter: mcAna"),
              std::string::npos);
    w.Errors.clear();
}

TEST(ChangeCharacter, MovesControlPointerAndFootprint) {
    World w;
    objScene* scene = w.Scene("CUARTO_A");
    objItem* ana = w.Person("mcAna", 200, 398, true);
    objItem* eva = w.Person("mcEva", 400, 398);
    w.Start();
    EXPECT_EQ(scene->CurCharacterItem, ana);
    auto blocked = [scene](const objItem* item) {
        // PointCellWalkable gives true where a footprint blocks the cell, so it is read without
        // negation.
        return scene->PointCellWalkable({item->mc->X, item->mc->Y});
    };
    EXPECT_TRUE(!blocked(ana) && blocked(eva));

    // She moves before the change, so her footprint must be laid at 300 and not at 200, where she
    // started.
    ana->mc->X = 300;
    scene->ChangeCharacter(eva->ID, true);
    EXPECT_EQ(scene->Personaje, eva->mc);
    EXPECT_TRUE(blocked(ana) && !blocked(eva));
    EXPECT_FALSE(scene->PointCellWalkable({200, 398})) << "she has left that place";
    EXPECT_TRUE(ana->HasMouseEvents && !eva->HasMouseEvents);
    EXPECT_TRUE(eva->ActiveCharacter && !ana->ActiveCharacter);

    scene->DeactivateCharacter();
    EXPECT_TRUE(eva->mc->Visible) << "she stands here";
    EXPECT_EQ(scene->CurCharacterItem, nullptr);
}

TEST(ChangeCharacter, BringsTheLocksOfTheCharacter) {
    World w;
    objScene* scene = w.Scene("CUARTO_A");
    w.Person("mcAna", 200, 400, true);
    objItem* eva = w.Person("mcEva", 400, 400);
    w.Start();
    eva->MovieCharacter->ResetLocks(true);
    eva->MovieCharacter->Locks.EnabledMenuItems = "PUERTA";
    scene->ChangeCharacter(eva->ID, true);
    EXPECT_FALSE(engine->Input->Locks.WalkBlocked) << "no character has locks of its own";
    // The locks of a character are brought in while this mode is on; choosing eva again is enough
    // to load them.
    engine->Input->MouseStateCharacterMode = true;
    scene->ChangeCharacter(eva->ID, true);
    EXPECT_TRUE(engine->Input->Locks.WalkBlocked);
    EXPECT_EQ(engine->Input->Locks.EnabledMenuItems, "PUERTA");
}

TEST(SceneGroups, FollowTheirCharacter) {
    World w;
    AddSceneToGroup("ALA_ANA", "CUARTO_A", "mcAna");
    AddSceneToGroup("ALA_ANA", "CUARTO_B", "mcAna");
    // CUARTO_B lies in both groups, so the character in play, or else the group used last, decides
    // between them.
    AddSceneToGroup("ALA_EVA", "CUARTO_B", "mcEva");
    w.Scene("CUARTO_A");
    w.Person("mcAna", 200, 400, true);
    objScene* second = w.Scene("CUARTO_B");
    w.Person("mcAna", 200, 400);
    w.Start();
    EXPECT_EQ(GetGroupScene("ALA_ANA"), "CUARTO_A");
    EXPECT_EQ(FindGroupOfScene("CUARTO_B")->ID, "ALA_ANA");
    EXPECT_EQ(FindCharacterGroup("mcEva", "CUARTO_A"), nullptr);
    EXPECT_EQ(FindGroupWithScene("CUARTO_B")->ID, "ALA_ANA");

    FindSceneGroup("ALA_EVA")->SetCurrentScene("CUARTO_B");
    engine->curScene->DeactivateCharacter();
    EXPECT_EQ(FindGroupOfScene("CUARTO_B")->ID, "ALA_EVA") << "the wing used last";
    // ALA_EVA does not hold CUARTO_A, and ALA_ANA is not taken in its place.
    EXPECT_EQ(FindGroupOfScene("CUARTO_A"), nullptr);

    TagScenesWithGroups();
    EXPECT_EQ(second->SceneFamily, "ALA_EVA");
    EXPECT_EQ(GetGroupScene("ALA_OTRA"), "");
    EXPECT_TRUE(w.HasLogged("No existe la familia:ALA_OTRA"));
}

}  // namespace

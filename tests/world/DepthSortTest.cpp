/*
 * Checks the order in which the clips of a room lie over one another. Items are placed, Start is
 * called, and CheckVisibility then rearranges the children of the scene's clip, which the fixture
 * reads back as one line of names. The order left by one check is where the next begins.
 */
#include "engine/world/DepthSort.h"

#include <gtest/gtest.h>

#include "engine/world/objSortRule.h"
#include "tests/World.h"

namespace {

struct Depth : testing::Test {
    World w;
    objScene* scene = w.Scene("CUARTO_A");

    // The names of the clips of items from back to front.
    std::string Order() const {
        // A name loses its first two letters, mc, and gains a space, so expected orders end in one
        // too. Hidden clips and mcWalkRange are left out.
        std::string order;
        for (const stage::Clip* clip : scene->Movie->Children())
            if (clip->Data && clip->Data->OwnerItem && clip->Name != "mcWalkRange" && clip->Visible)
                order += clip->Name.substr(2) + " ";
        return order;
    }
    void Expect(const std::string& order, const char* what) {
        CheckVisibility();
        EXPECT_EQ(Order(), order) << what;
    }
};

// A thing at 400 has its front at 410 to 412.
TEST_F(Depth, TheCharacterPassesInFrontAndBehind) {
    objItem* table = w.Thing("mcMesa", 400, 400);
    w.Thing("mcLejos", 600, 400);
    objItem* ana = w.Person("mcAna", 400, 430, true);
    w.Start();
    Expect("Mesa Lejos Ana ", "in front of it");
    // 405 is greater than the table's 400 but falls short of its front at 410, so she goes behind.
    ana->mc->Y = 405;
    Expect("Lejos Ana Mesa ", "behind it");
    ana->mc->X = 500;
    Expect("Lejos Ana Mesa ", "apart: nothing changes");
    ana->mc->X = 400;
    ana->mc->Y = 430;
    Expect("Lejos Mesa Ana ", "in front again");
    table->AlwaysForward = true;
    Expect("Lejos Ana Mesa ", "it is always in front");
    table->AlwaysForward = false;
    // At 430 she would come in front again; with sorting off the last order stays.
    engine->DepthSort->VisibilityDisabled = true;
    Expect("Lejos Ana Mesa ", "switched off");
}

TEST_F(Depth, NobodyComesInFrontOfABushByPassingAStoneBehind) {
    w.Person("mcAna", 400, 405, true);
    w.Thing("mcArbusto", 400, 400);
    w.Thing("mcPiedra", 400, 380);
    w.Start();
    Expect("Piedra Ana Arbusto ", "between the two");
}

TEST_F(Depth, AStrictRuleOrdersAllItsThingsOnceOneIsTouched) {
    objItem* wall = w.Thing("mcMuro", 300, 400);
    objItem* gate = w.Thing("mcReja", 400, 380);
    // At 385 she is behind the front of the gate, at about 390. The rule also puts the wall, which
    // she does not touch, in front of the gate.
    w.Person("mcAna", 400, 385, true);
    objSortRule* rule = scene->AddSortRule("RULE_MURO");
    rule->AddItem(wall->ID);
    rule->AddItem(gate->ID);
    w.Start();
    Expect("Ana Reja Muro ", "she touches the gate only");
}

TEST_F(Depth, ARuleSortsSeveralCharactersIntoItsThings) {
    objItem* near = w.Thing("mcCerca", 400, 480);
    objItem* far = w.Thing("mcLejos", 400, 380);
    w.Person("mcAna", 400, 430, true);
    objItem* eva = w.Person("mcEva", 500, 520);
    w.Person("mcIsa", 600, 430);
    objItem* leo = w.Person("mcLeo", 500, 350);
    scene->UseSortRules = true;
    objSortRule* rule = scene->AddSortRule("RULE_CERCA");
    rule->AddItem(near->ID);
    rule->AddItem(far->ID);
    w.Start();
    Expect("Leo Lejos Isa Ana Cerca Eva ", "by place; of two at one height the first is in front");
    leo->AlwaysForward = true;
    eva->AlwaysBackward = true;
    Expect("Eva Lejos Isa Ana Cerca Leo ", "flagged characters");
    // This outranks Eva's own flag: the near thing goes behind her too.
    near->AlwaysBackward = true;
    Expect("Lejos Cerca Eva Isa Ana Leo ", "a thing behind everybody");
    near->mc->Visible = far->mc->Visible = false;
    Expect("Eva Isa Ana Leo ", "only characters are left");
}

TEST_F(Depth, WithoutItsFirstRuleARoomSortsIntoSlots) {
    objItem* near = w.Thing("mcCerca", 400, 480);
    objItem* far = w.Thing("mcLejos", 400, 380);
    w.Person("mcAna", 400, 430, true);
    w.Person("mcEva", 400, 520);
    scene->UseSortRules = true;
    scene->SortByDefaultRule = false;
    objSortRule* rule = scene->AddSortRule("RULE_CERCA");
    rule->AddItem(near->ID);
    rule->AddItem(far->ID);
    w.Start();
    Expect("Lejos Ana Cerca Eva ", "between and in front");
    // Ana at 430 stands between the fronts at about 390 and 490 and Eva at 520 beyond both, so the
    // first two slots get one each.
    EXPECT_EQ(rule->Slots[0].Characters.size(), 1u);
    EXPECT_EQ(rule->Slots[1].Characters.size(), 1u);
}

}  // namespace

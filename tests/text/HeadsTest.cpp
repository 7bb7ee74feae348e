/*
 * Sets an expression on the hero, lets a frame pass and compares the frame of his head with the
 * label of that name.
 */
#include <gtest/gtest.h>

#include "tests/World.h"

namespace {

TEST(Heads, ShowTheFaceThatIsMeant) {
    World w;
    w.Scene("CUARTO_A");
    objItem* hero = w.Person("mcHeroe", 100, 450, true);
    w.Run();
    const stage::Clip* head = hero->mc->Child("mcCabeza");
    hero->mc->Data->Expresion = "Alegre";
    w.Run();
    EXPECT_EQ(head->Frame(), head->LabelFrame("Alegre"));
    // The locked expression wins over the one in the clip's data, which is still Alegre.
    hero->LockedExpresion = "Asustado";
    w.Run();
    EXPECT_EQ(head->Frame(), head->LabelFrame("Asustado"));
}

}  // namespace

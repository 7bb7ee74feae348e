/*
 * Reads the clip files from the assets, makes a clip of each listed class and looks up the parts
 * and frame labels that belong to it. A part that is renamed or lost in a drawing thus shows up
 * here, with its class and name in the message.
 */
#include <gtest/gtest.h>

#include "stage/clips/ClipFiles.h"
#include "tests/World.h"

namespace {

// The controls as they are drawn, with all parts that the engine looks for.
TEST(ControlClips, HaveTheirParts) {
    World w;
    stage::ReadClipFiles(ASSETS "/clips", w.Classes);
    struct Case {
        const char* Class;
        // A dot leads down into a child: mcOption1.txtOpcion is the text inside the first option.
        std::vector<const char*> Parts;
        std::vector<const char*> Labels;
    };
    const Case cases[] = {
        {"mcPopUp", {"txtPopUp"}, {}},
        {"mcDialogWindow",
         {"mcOption1.txtOpcion", "mcOption2.txtOpcion", "mcOption3.txtOpcion", "mcOption1Button",
          "mcOption2Button", "mcOption3Button"},
         {}},
        {"mcDialogOption", {}, {"Normal", "Over", "Used"}},
        {"mcMenuScene",
         {"mcEye", "mcHand", "mcMouth", "mcTouchEye", "mcTouchHand", "mcTouchMouth", "mcTarget"},
         {}},
        {"mcMenuInv",
         {"mcFondo", "mcTarget", "mcOpcion1.txtOpcion", "mcOpcion4.txtOpcion", "mcOpcion4.mcFondo"},
         {}},
        {"mcTimer", {"txtTimer"}, {"Normal", "LastSeconds"}},
        {"mcSkipIntroText", {"txtText"}, {"Normal", "Over"}},
    };
    for (const Case& its : cases) {
        stage::Clip* clip = w.Stage.Make(its.Class);
        // Ends the whole test when a class cannot be made, since the lookups below would go
        // through a null pointer.
        ASSERT_TRUE(clip) << its.Class;
        for (const char* part : its.Parts)
            EXPECT_TRUE(clip->Find(part)) << its.Class << " " << part;
        for (const char* label : its.Labels)
            EXPECT_TRUE(clip->HasLabel(label)) << its.Class << " " << label;
    }
}

}  // namespace

#include <gtest/gtest.h>

#include <random>

#include "engine/core/PauseRequest.h"
#include "engine/items/objItem.h"
#include "engine/storage/SavedGame.h"
#include "engine/world/objScene.h"
#include "tests/shell/Program.h"
#include "tests/storage/Compare.h"

namespace {

// Somebody who presses here and there in the real game.
struct Wanderer : Program {
    void StartPlaying() {
        Start();
        Press("mcPresentation.btnMainJugar");
        Press("mcPresentation.btnMainContinuar");
        Load();
    }

    // Mostly on things, and never on the options button.
    stage::Point SomePlace(std::mt19937& luck) {
        const std::vector<objItem*>& items = engine->curScene->Items;
        const objItem* item = items[luck() % items.size()];
        stage::Point place{double(luck() % 740), double(luck() % 600)};
        if (item->mc && item->mc->Visible) place = item->mc->StageBounds().Centre();
        return place.X < 740 ? place : stage::Point{400, 400};
    }

    // With the same luck they always do the same. Answers what there was to see, frame by frame.
    std::vector<std::string> Wander(int frames, std::mt19937& luck) {
        std::vector<std::string> seen;
        for (int i = 0; i < frames && !engine->GameOver; i++) {
            stage::Point place = SomePlace(luck);
            int deed = luck() % 40;
            if (deed < 2) Run->Stage.PointerMove(place);
            if (deed == 0) Run->Stage.PointerDown(place);
            if (deed == 0) Run->Stage.PointerUp(place);
            Tick();
            seen.push_back(Look(*engine->Root));
        }
        return seen;
    }

    void Save() {
        // Captions go with the pointer, and who returns points at nothing yet.
        Run->Stage.PointerMove({0, 0});
        Tick();
        HandleBackPressed();
        Tick(5);
        EXPECT_TRUE(SaveGame());
        HandleBackPressed();
        Tick();
    }
};

}  // namespace

// Whoever leaves the game anywhere and comes back sees and does the same as if they had stayed.
TEST(WholeGame, GoesOnFromAnywhere) {
    for (int seed = 1; seed <= 8; seed++) {
        Wanderer player;
        player.StartPlaying();
        std::mt19937 luck(seed);
        player.Wander(seed * 250, luck);
        if (engine->GameOver) continue;
        player.Save();
        std::string where = engine->curScene->Name + " with seed " + std::to_string(seed);
        std::mt19937 sameLuck = luck;
        std::vector<std::string> seen = player.Wander(250, luck);

        player.StartPlaying();
        ASSERT_EQ(player.Page(), "BeginGame") << where;
        std::vector<std::string> seenAgain = player.Wander(250, sameLuck);
        ASSERT_EQ(seen.size(), seenAgain.size()) << where;
        for (size_t frame = 0; frame < seen.size(); frame++)
            ASSERT_EQ(Differences(seen[frame], seenAgain[frame]), "") << where << ", " << frame;
    }
}

#pragma once

#include <string>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "game/shell/LoseScreen.h"
#include "game/shell/MyAds.h"
#include "game/world/Texts.h"
#include "stage/Stage.h"

// One run of the program, from the title to the end, with all that belongs to it. To begin anew,
// build another one.
class Main {
public:
    Main(const stage::Library& classes, stage::SoundPlayer& sounds, stage::TextStore& store,
         const stage::Outside& outside = {});
    ~Main();

    // Goes on to the title once everything is there. A language ("fr") counts as the one that the
    // player chose last.
    void Start(const std::string& language = "");

    Document Game;
    GameTexts Texts;
    Engine Playing;
    stage::Stage Stage;
    LoseScreen Lose;
    MyAds Ads;

private:
    void ShowTitle();
    void ShowGame();
};

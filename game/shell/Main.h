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
    // `language` is the one that the player asked for at the start, if any.
    Main(const stage::Library& classes, stage::SoundPlayer& sounds, stage::TextStore& store,
         const stage::Outside& outside = {}, const std::string& language = "");
    ~Main();

    // Goes on to the title once everything is there.
    void Start();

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

#pragma once

#include <memory>
#include <string>

#include "stage/Sound.h"

struct GameTexts;

namespace stage {
class Clip;
}

// The villain laughs at whoever was caught ("mcPerdiste") and tells how to do better.
class LoseScreen {
public:
    explicit LoseScreen(GameTexts& texts) : _texts(texts) {}

    void SetUp();
    // The label names the way in which it happened.
    void Init(const std::string& label);
    void BackToGame();

private:
    GameTexts& _texts;
    stage::Clip* _clip = nullptr;
    std::shared_ptr<stage::SoundChannel> _sound;
};

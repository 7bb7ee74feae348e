#pragma once

struct objMovieCharacter;
struct objScene;

// What SCENE and CHARACTER tasks leave behind them.
struct RoomChangeState {
    // Where the player was before.
    objScene* PrevScene = nullptr;
    // The room in which the character of the last CHARACTER task stood.
    objScene* ActivatedScene = nullptr;
    // Who was carried into a room last.
    objMovieCharacter* LastActiveMovieChar = nullptr;
    bool SceneFadeEnabled = true;
};

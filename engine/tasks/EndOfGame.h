#pragma once

#include <string>

struct ScoreState {
    // The passes that count for the score.
    int NewVersion2 = 0;
    bool ProcessScoreTimer = true;
    int Puntaje = 0;
    // The sum of the digits of the score.
    int pais = 0;
    std::string FinishLabel;
};

// Empties the stored game, counts the score, stops the engine and shows the end.
void FinishGame(bool stopSounds = true);

#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/LangText.h"

// Something that a character may say, with face and facing.
struct objFrase {
    // In the language of the game.
    std::string Message;
    LangText Messages;
    std::string Expresion = "Normal";
    std::string Position = "Front";

    void AddMessage(const std::string& text);
};

// Phrases that are said by turns.
struct objFrasePool {
    std::string Name;
    std::deque<objFrase> Frases;
    // The next phrase, from 0.
    int Ordinal = 0;
    // Stays silent at the first wrong uses, and lets another pool speak when they repeat.
    bool CountsWrongUses = false;
    std::string AlternatePool;

    objFrase& AddFrase(const std::string& message, const std::string& expression = "Normal",
                       const std::string& position = "Front");
    void RandomStart();
    // Null for a pool without phrases.
    const objFrase* NextFrase();
};

struct FraseState {
    std::vector<std::unique_ptr<objFrasePool>> FrasePools;
};

// The pool of that name, made when it is new.
objFrasePool* GetFrasePool(const std::string& name);
objFrasePool* FindFrasePool(const std::string& name);

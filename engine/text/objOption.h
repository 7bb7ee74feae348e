#pragma once

#include <string>
#include <vector>

#include "engine/core/LangText.h"

// One choice in a conversation.
struct objOption {
    // In the language of the game.
    std::string OptionText;
    LangText Messages;
    // The block to go on with. Empty: the menu stays, and a reply is given if there is one.
    std::string NextBlock;
    std::string NextCondition;
    std::string NextConditionBlock;
    // Listed only while this holds.
    std::string ShowCondition;
    bool OnlyOnce = false;
    // Chosen before, for options that may be chosen only once.
    bool Used = false;
    // Set by the choice.
    std::string Action;
    bool FinishDialog = false;
    std::vector<std::string> MessageList;
    // The reply given last, from 1.
    int curReply = 0;

    objOption(const std::string& text, std::string nextBlock, bool onlyOnce);

    // The next translation, in the order of the language table.
    void AddMessage(const std::string& text);
    void SayNextReply();
};

// Carries out the choice of an option of the current block.
void ChooseOption(int number);

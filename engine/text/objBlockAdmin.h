#pragma once

#include <array>
#include <string>

#include "engine/core/Table.h"
#include "engine/text/objBlock.h"

namespace stage {
class Clip;
}

// Runs conversations: one at a time, block by block.
struct objBlockAdmin {
    // What the current block waits for.
    enum Phase { kBeforeLine, kTalking, kAfterLine };

    Table<objBlock> Blocks;
    // The block to play; empty while nobody talks.
    std::string BlockName;
    int curBlockIndex = 0;
    objBlock* curBlock = nullptr;
    int prevBlock = 0;
    // The menu that "LAST_OPTION" leads back to.
    objBlock* LastOptionBlock = nullptr;
    // The controlled character's clip.
    stage::Clip* MainMovie = nullptr;
    bool Started = false;
    // The last step chose a new block.
    bool swNextBlock = false;
    int DialogTimerCurrentType = kBeforeLine;
    // The options that the places of the dialogue window show, by number.
    std::array<int, 3> PlaceOptions{};
    bool DialogWindowVisible = false;
    // Lines stand beside their speaker unless somebody says otherwise.
    bool AdjustPanelPosition = false;

    // A line unless the type says "O" for a menu or "A" for a jump. The two faces are the
    // controlled character's, while the line is said and afterwards.
    objBlock* AddBlock(std::string name, std::string speaker, std::string nextBlock,
                       std::string blockType = "B", std::string startExpresion = "",
                       std::string endExpresion = "", std::string startPose = "",
                       std::string endPose = "");
    // The first of that name.
    objBlock* FindBlock(const std::string& name) const;

    // One frame of the current block's time; and later in the same frame, one step.
    void TimerTick();
    void Perform();
    // From a menu, `target` is the block that the chosen option leads to.
    void GoToNextBlock(const std::string& target = "");
    // The conversation has come to its end.
    void Finish();
    // The player leaves it, or its flow was stopped.
    void QuitDialog();

private:
    void EnterBlock(objBlock& block);
    void StartLine(objBlock& line);
    void EndLine(objBlock& line);
    void LeaveLine(objBlock& line);
    void Speak(objBlock& line);
};

void ProcessDialog();

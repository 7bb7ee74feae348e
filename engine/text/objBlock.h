#pragma once

#include <deque>
#include <optional>
#include <string>

#include "engine/text/objOption.h"

struct objVoice;

// One step of a conversation: a line ("B"), a menu of options ("O") or a jump ("A").
struct objBlock {
    int Index = 0;
    std::string Name;
    // "CURCHAR" for the controlled character, an item's name or the path of a clip.
    std::string Speaker;
    std::string BlockType = "B";
    // Absent: back to the last menu of options.
    std::optional<std::string> NextBlock;
    std::string NextCondition;
    std::string NextConditionBlock;
    // Where to go instead when this holds as the block is reached.
    std::string EntryCondition;
    std::string EntryBlock;

    // The line, in the language of the game.
    std::string Message;
    int nMessages = 1;
    // Without a text of its own a line says the option that led to it.
    bool EmptyMessage = false;
    std::string MessageSelected;

    // In frames, each with its count: before the line, while it is shown, after it.
    int InitialDelay = 0;
    int TalkDelay = 0;
    int AditionalDelay = 5;
    int curInitialDelay = 0;
    int curTalkDelay = 0;
    int curAditionalDelay = 0;

    // Of the controlled character, while the line is said and after it.
    std::string StartExpresion;
    std::string EndExpresion;
    std::string StartPose;
    std::string EndPose;
    // Of the speaker.
    std::string SpeakerStartPose;
    std::string SpeakerEndPose;
    std::string SpeakerStartExpresion;
    std::string SpeakerEndExpresion;

    // Set when the line is over.
    std::string Action;
    bool FinishDialog = false;
    bool EndDialog = false;
    // A conversation that is quit here ends its flow too.
    bool EndFlowOnClose = false;
    // Tasks of the conversation's flow; the second of each pair goes before the first.
    std::string TaskAtStart;
    std::string TaskAtStartOverride;
    std::string TaskAtEnd;
    std::string TaskAtEndOverride;
    bool LockQuitAtStart = false;
    bool UnlockQuitAtEnd = false;

    // The bubble.
    bool ClickCloses = true;
    bool NoClickClose = false;
    std::string PanelAligment;
    bool UsePanelMovie = true;
    std::optional<bool> AdjustPanelPosition;
    bool AdjustPanelWidth = true;
    std::optional<double> PanelExtraWidth;
    double DeltaX = 0;
    double DeltaY = 0;
    std::optional<double> FontSize;
    // "AUTO", "LEFT" or "RIGHT" of the speaker.
    std::string PanelSide = "AUTO";

    // The choices of a menu.
    std::deque<objOption> Options;
    bool OptionsShowed = false;
    bool Used = false;

    // The name of the recorded line; the block's own name when empty.
    std::string VoiceLine;
    objVoice* Voice = nullptr;
    double StuckSoundPosition = -1;
    int StuckSoundFrames = 0;

    // A next block "LAST_OPTION" leads back to the last menu.
    objBlock(std::string name, std::string speaker, std::string nextBlock, std::string blockType,
             std::string startExpresion = "", std::string endExpresion = "",
             std::string startPose = "", std::string endPose = "");

    // The next translation, in the order of the language table.
    void AddMessage(const std::string& text);
    void ComputeTalkDelay();
    void ResetDelays();

    // Numbered from 1.
    objOption* Option(int number);
    objOption& AddOption(const std::string& text, const std::string& nextBlock,
                         bool onlyOnce = false);
    // A reply of the option added last.
    void AddOptionText(const std::string& text);
    void ShowBlockOptions();
    void HideOptions();
};

// The block to go to when the condition holds, else the empty text. Without a block the condition
// reads "ACTION@BLOCK".
std::string CheckRedirect(const std::string& condition, const std::string& block);

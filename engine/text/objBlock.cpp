/*
 * Handles the parts of a conversation step that don't depend on how far the talk has run: choosing
 * the text for the game's language, timing it, resetting its frame counts and looking up options.
 * Showing a menu also makes it the one that later "LAST_OPTION" jumps return to. CheckRedirect
 * serves both objBlockAdmin, on entering and leaving blocks, and ChooseOption.
 */
#include "engine/text/objBlock.h"

#include "engine/core/Engine.h"
#include "engine/tasks/Actions.h"
#include "engine/text/DialogWindow.h"
#include "engine/text/Panels.h"
#include "engine/text/objBlockAdmin.h"

objBlock::objBlock(std::string name, std::string speaker, std::string nextBlock,
                   std::string blockType, std::string startExpresion, std::string endExpresion,
                   std::string startPose, std::string endPose)
    : Name(std::move(name)),
      Speaker(std::move(speaker)),
      BlockType(std::move(blockType)),
      StartExpresion(std::move(startExpresion)),
      EndExpresion(std::move(endExpresion)),
      StartPose(std::move(startPose)),
      EndPose(std::move(endPose)) {
    // "LAST_OPTION" stays absent and is resolved on leaving the block; an empty name is stored and
    // ends the conversation.
    if (nextBlock != "LAST_OPTION") NextBlock = std::move(nextBlock);
}

void objBlock::AddMessage(const std::string& text) {
    // The count starts at 1, so the first call is language 2; with LanguageNumber 3 only the
    // second call sets Message.
    if (++nMessages == engine->LanguageNumber) Message = text;
}

void objBlock::ComputeTalkDelay() {
    if (!Message.empty()) TalkDelay = GetReadingFrames(Message);
}

void objBlock::ResetDelays() {
    curInitialDelay = 0;
    curTalkDelay = 0;
    curAditionalDelay = 0;
}

objOption* objBlock::Option(int number) {
    return number >= 1 && number <= int(Options.size()) ? &Options[number - 1] : nullptr;
}

objOption& objBlock::AddOption(const std::string& text, const std::string& nextBlock,
                               bool onlyOnce) {
    return Options.emplace_back(text, nextBlock, onlyOnce);
}

void objBlock::AddOptionText(const std::string& text) {
    Options.back().MessageList.push_back(text);
}

void objBlock::ShowBlockOptions() {
    engine->DialogManager->LastOptionBlock = this;
    FillDialogWindow(*this);
    OptionsShowed = true;
}

void objBlock::HideOptions() {
    EmptyDialogWindow();
    OptionsShowed = false;
}

std::string CheckRedirect(const std::string& condition, const std::string& block) {
    if (condition.empty()) return "";
    if (!block.empty()) return CheckCondition(condition) ? block : "";
    // "DOOR@B7" gives "B7" when HasAction("DOOR") holds; without an '@' nothing is redirected.
    size_t at = condition.find('@');
    bool holds = at != condition.npos && HasAction(condition.substr(0, at));
    return holds ? condition.substr(at + 1) : "";
}

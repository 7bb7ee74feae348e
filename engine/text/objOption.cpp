/*
 * Carries out the player's choice from a menu. ChooseOption records it, then ends the
 * conversation, leads on to another block, or, when the option leads nowhere, gives a reply and
 * leaves the menu open.
 */
#include "engine/text/objOption.h"

#include "engine/core/Engine.h"
#include "engine/tasks/Actions.h"
#include "engine/text/PopUp.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/world/objScene.h"

objOption::objOption(const std::string& text, std::string nextBlock, bool onlyOnce)
    : OptionText(text), Messages{{text}}, NextBlock(std::move(nextBlock)), OnlyOnce(onlyOnce) {}

void objOption::AddMessage(const std::string& text) {
    Messages.Add(text);
    OptionText = *Messages.Pick(engine->LanguageNumber);
}

void objOption::SayNextReply() {
    if (MessageList.empty()) return;
    // Replies are numbered from 1 and go round: of three, the third is followed by the first.
    curReply = curReply % int(MessageList.size()) + 1;
    // As a line of the conversation it goes with whatever is said or closed next.
    stage::Clip* player = SpeakingPart(engine->curScene->CurCharacterItem);
    ShowPopUp({MessageList[curReply - 1], player, "TALK", "A"});
}

void ChooseOption(int number) {
    objBlockAdmin& manager = *engine->DialogManager;
    objBlock* block = manager.curBlock;
    objOption* option = block ? block->Option(number) : nullptr;
    // A choice counts only while the current block's menu is on show.
    if (!option || !block->OptionsShowed) return;

    // Set before moving on, because GoToNextBlock gives this text to a target block that has none.
    block->MessageSelected = option->OptionText;
    // Only options meant for one use are marked as used.
    option->Used = option->OnlyOnce;
    if (!option->Action.empty()) AddAction(option->Action);
    if (option->FinishDialog || block->FinishDialog) {
        block->HideOptions();
        HidePopUp("TALK");
        manager.Finish();
        return;
    }
    std::string next = CheckRedirect(option->NextCondition, option->NextConditionBlock);
    if (next.empty()) next = option->NextBlock;
    if (next.empty()) {
        option->SayNextReply();
        return;
    }
    block->HideOptions();
    manager.GoToNextBlock(next);
}

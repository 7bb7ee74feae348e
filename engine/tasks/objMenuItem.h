#pragma once

#include <string>

#include "engine/core/LangText.h"

// One option of an inventory item's menu.
struct objMenuItem {
    LangText Messages;
    // The task of the same flow that the option starts, or "GRAB_ITEM".
    std::string TargetTask;

    void AddMessage(const std::string& text) { Messages.Add(text); }
    std::string Text() const;
};

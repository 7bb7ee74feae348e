/*
 * Gathers how a text is to look and which clip it hangs on. Captions leave early with an anchor, a
 * single line and the defaults. For conversations and panel texts, the task, the line and the item
 * that owns the drawing are asked in a fixed order that differs from setting to setting.
 * SettingsOf only reads the engine's state and returns a new value.
 */
#include "engine/text/PopUpSettings.h"

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/items/objItem.h"
#include "engine/tasks/objTask.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/world/objMovieCharacter.h"

using stage::Clip;

namespace {

bool IsCaption(const PopUpText& shown) { return shown.Source != "TALK" && shown.Source != "PANEL"; }

// The line being said, for texts of a conversation.
const objBlock* LineOf(const PopUpText& shown) {
    return shown.Source == "TALK" ? engine->DialogManager->curBlock : nullptr;
}

Clip* Sibling(const Clip* clip, const std::string& name) {
    return clip->Parent() ? clip->Parent()->Child(name) : nullptr;
}

// The anchor may be a part beside the drawing or the drawing itself; for anything else there is no
// drawing.
Clip* GraphOf(Clip* anchor) {
    if (Clip* graph = Sibling(anchor, "mcGraph")) return graph;
    return anchor->Name == "mcGraph" ? anchor : nullptr;
}

// The owner is found through the parent of the drawing, so a text without a drawing has no owner
// and skips all settings of items.
const objItem* OwnerOf(const Clip* graph) {
    return graph && graph->Parent() ? graph->Parent()->Data->OwnerItem : nullptr;
}

// Characters are named over their heads, not over all that they wear.
Clip* CaptionAnchor(Clip* anchor, const objItem* owner) {
    // Only characters look for these parts, mcRoll first; with neither of them the anchor stays.
    if (!owner || !owner->IsCharacter) return anchor;
    for (const char* part : {"mcRoll", "mcCabeza"})
        if (Clip* found = Sibling(anchor, part)) return found;
    return anchor;
}

// The zone of a character where its bubbles belong, or the anchor itself.
Clip* PanelOf(Clip* anchor) {
    // A neighbour goes before a child, and the anchor itself is the last resort, so the result is
    // not null.
    if (Clip* panel = Sibling(anchor, "mcPanel")) return panel;
    Clip* panel = anchor->Child("mcPanel");
    return panel ? panel : anchor;
}

// The line is asked first, then the task, then the item. A value of false is an answer too and
// ends the search; the general setting counts only for conversations.
bool IsAdjusted(const PopUpText& shown, const objItem* owner) {
    const objBlock* line = LineOf(shown);
    const objTask* task = line ? engine->DialogTask : shown.Task;
    if (line && line->AdjustPanelPosition) return *line->AdjustPanelPosition;
    if (task && task->AdjustPanelPosition) return *task->AdjustPanelPosition;
    if (owner && owner->AdjustPanelPosition) return *owner->AdjustPanelPosition;
    return shown.Source == "TALK" && engine->DialogManager->AdjustPanelPosition;
}

bool IsWidened(const PopUpText& shown, const objTask* task, const objItem* owner) {
    if (owner && !owner->AdjustPanelWidth) return true;
    if (shown.Source == "PANEL") return !task || task->AdjustPanelWidth;
    const objBlock* line = LineOf(shown);
    return !owner || !line || line->AdjustPanelWidth;
}

// The text's own words go first, then the item's, then those of its MovieCharacter. The result may
// be empty.
std::string AlignmentOf(const PopUpText& shown, const objItem* owner) {
    if (!shown.Alignment.empty() || !owner) return shown.Alignment;
    if (!owner->PanelAligment.empty() || !owner->MovieCharacter) return owner->PanelAligment;
    return owner->MovieCharacter->PanelAligment;
}

// Missing values leave the earlier ones alone, so calls can be layered: after a task with size 18,
// a line that gives only an extra width keeps 18.
void TakeLetters(PopUpSettings& its, const std::optional<double>& fontSize,
                 const std::optional<double>& extraWidth) {
    if (fontSize) its.FontSize = *fontSize;
    if (extraWidth) its.ExtraWidth = *extraWidth;
}

}  // namespace

PopUpSettings SettingsOf(const PopUpText& shown) {
    PopUpSettings its;
    its.Graph = GraphOf(shown.Anchor);
    const objItem* owner = OwnerOf(its.Graph);
    if (IsCaption(shown)) {
        its.Anchor = CaptionAnchor(shown.Anchor, owner);
        its.SingleLine = true;
        return its;
    }

    // The second bubble takes the task stored in it, which ShowPanel sets before it shows the
    // text.
    const objTask* task = shown.Second ? BubbleOf(true).PanelTask : shown.Task;
    const objTask* talk = engine->DialogTask;
    const objBlock* line = engine->DialogManager->curBlock;
    its.Task = task;
    its.Adjusted = IsAdjusted(shown, owner);
    its.Widened = IsWidened(shown, task, owner);
    its.Alignment = AlignmentOf(shown, owner);
    // A request in the text itself wins; without one, a text without a task is rounded.
    its.Rounded = shown.Rounded.value_or(!task || task->PanelPointer);

    // The task decides, else the line; with neither, the panel is used.
    bool usesPanel = task ? task->UsePanelMovie : !line || line->UsePanelMovie;
    its.Anchor = usesPanel ? PanelOf(shown.Anchor) : shown.Anchor;
    // Tested by name, because PanelOf returns the anchor itself when there is no panel.
    // CenterPanel centres the bubble in either case.
    its.Centred = (usesPanel && its.Anchor->Name == "mcPanel") || (task && task->CenterPanel);

    // Here the text's own task goes before the conversation, the opposite of the order for the
    // letters below.
    if (task || talk) its.SingleLine = (task ? task : talk)->SingleLinePanel;
    if (task) its.Offset = {task->DeltaX, task->DeltaY};
    // While a conversation runs, its settings hold for all texts.
    const objTask* letters = talk ? talk : task;
    if (letters) TakeLetters(its, letters->FontSize, letters->PanelExtraWidth);
    // The line comes last and so wins. Its offset replaces the task's completely: a line with 0
    // cancels a task's 10.
    if (talk && line) {
        TakeLetters(its, line->FontSize, line->PanelExtraWidth);
        its.Offset = {line->DeltaX, line->DeltaY};
    }
    return its;
}

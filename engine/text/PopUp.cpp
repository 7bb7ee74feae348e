/*
 * Puts texts into two bubbles and takes them away again. ShowPopUp resolves the text, gathers its
 * settings, measures it, has PlaceBubble find the box and passes the finished look to DrawBubble.
 * The look stays in the bubble, from where RestorePopUp can draw it again. LastSource tells what
 * kind of text holds a bubble, and showing and hiding both depend on it. SetupPopUps has to run
 * first, since the rest uses the clips that it stores.
 */
#include "engine/text/PopUp.h"

#include <cmath>

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/core/Stop.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/objTask.h"
#include "engine/text/Bubble.h"
#include "engine/text/BubbleClip.h"
#include "engine/text/DrawnBounds.h"
#include "engine/text/Heads.h"
#include "engine/text/PopUpPlacement.h"
#include "engine/text/PopUpSettings.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/world/objScene.h"

using stage::Clip;
using stage::Rect;

namespace {

// As fast as people speak.
constexpr double kFramesPerLetter = 1.6;

// Fills the size of the text field.
void MeasureLook(BubbleLook& look, const Bubble& bubble, const PopUpSettings& settings) {
    // A copy, so that trying out widths leaves the real field as it is.
    stage::TextBox text = *bubble.Clip->Child("txtPopUp")->Text;
    text.Text = look.Text;
    text.Size = look.FontSize;
    text.Wraps = !look.SingleLine;
    text.Bold = look.SingleLine;
    text.Width = look.SingleLine ? 0 : bubble.TextWidth;
    if (settings.Widened && !look.SingleLine) {
        bool isWide = engine->Game->PanelPopUpAlignment.value_or(false);
        text.Width = FittingWidth(text, isWide ? 2.5 : 2);
    }
    text.Width += settings.ExtraWidth;
    // Comes last, so that it works with the widened field and the extra width.
    if (!look.SingleLine) text.Width = EvenWidth(text);
    stage::TextSize size = stage::MeasureText(text);
    // No wider than its longest line, and never so narrow that this line would break.
    look.Width = std::ceil(size.Width) + 1;
    look.Height = size.Height;
}

// Turns the state of the engine into plain boxes and words, so that PlaceBubble needs no access to
// either clips or the engine.
void FillPlacement(PopUpPlacement& place, const PopUpText& shown, const PopUpSettings& settings) {
    place.Source = shown.Source;
    place.Style = shown.Style;
    place.Anchor = GetVisibleBounds(settings.Anchor);
    // Stays empty without a drawing, and then a centred bubble has nothing to keep clear of.
    if (settings.Graph) place.Speaker = GetVisibleBounds(settings.Graph);
    place.Centred = settings.Centred;
    place.Adjusted = settings.Adjusted;
    place.Offset = settings.Offset;

    // The side comes from the line for a conversation and from the task for a panel text; other
    // sources keep "AUTO".
    const objBlock* line = engine->DialogManager->curBlock;
    if (shown.Source == "TALK" && line) place.Side = line->PanelSide;
    if (shown.Source == "PANEL" && settings.Task) place.Side = settings.Task->PanelSide;
    if (const Clip* player = engine->curScene->Personaje)
        place.Facing = player->Data->Facing.value_or("");
    if (engine->DialogTask) place.FrontPlacement = engine->DialogTask->PanelPlacement;
    place.SpeaksForItself = !settings.Task || settings.Task->MovieName.empty();
    // Found only when the text hangs on the background of an inventory box; otherwise the row
    // stays empty and changes nothing.
    for (const InventoryBox& carried : engine->Inventory->Boxes)
        if (carried.Fondo == settings.Anchor) place.BoxRow = carried.Position;
}

// False, with the engine stopped, when the alignment is not made of two words.
bool SplitAlignment(const std::string& alignment, PopUpPlacement& place) {
    // If the game leaves this setting out, the words of the alignment are ignored and the bubble
    // is centred on the anchor's height.
    if (!engine->Game->PanelPopUpAlignment) {
        place.Vertical = "MID";
        return true;
    }
    if (alignment.empty()) return true;
    size_t between = alignment.find(';');
    // The first and the last semicolon must be the same one: "TOP;LEFT" is split at 3, while "TOP"
    // and "A;B;C" are refused.
    if (between == alignment.npos || between != alignment.rfind(';')) {
        Fatal(
            "FATAL ERROR la propiedad: PanelAligment debe tener dos parametros separados por ;   "
            "EJEMPLO: 'BOTTOM;CENTER'");
        return false;
    }
    place.Vertical = alignment.substr(0, between);
    place.Horizontal = alignment.substr(between + 1);
    return true;
}

}  // namespace

void SetupPopUps() {
    engine->Bubbles->PopUp.Clip = engine->Root->Child("mcPopUp");
    engine->Bubbles->PopUp2.Clip = engine->Root->Child("mcPopUp2");
    for (Bubble* bubble : {&engine->Bubbles->PopUp, &engine->Bubbles->PopUp2}) {
        // Kept as the starting width for every wrapped text.
        bubble->TextWidth = bubble->Clip->Child("txtPopUp")->Text->Width;
        // A counter past the delay means that no text is running.
        bubble->curDelayTexto = bubble->curDelay + 1;
        bubble->Clip->Visible = false;
        bubble->Clip->TakesInput = false;
        bubble->Clip->ChildrenTakeInput = false;
    }
}

Bubble& BubbleOf(bool second) { return second ? engine->Bubbles->PopUp2 : engine->Bubbles->PopUp; }

void ShowPopUp(const PopUpText& shown) {
    std::string text = ResolveVars(shown.Text).ToText();
    // An empty text closes nothing: the bubble keeps what it shows.
    if (text.empty()) return;
    if (!shown.Anchor) {
        WriteLog("ShowPopUp .. el movie debe existir");
        return;
    }
    Bubble& bubble = BubbleOf(shown.Second);
    if (bubble.LastSource == "PANEL" && shown.Source != "PANEL") return;
    if (shown.Source == "DRAG" && IsPointerLocked()) return;
    // Clears the first bubble even if the text is meant for the second. As the code is not
    // "PANEL", a panel text there stays.
    if (shown.Source == "PANEL") HidePopUp("SHOWPOPUP");

    PopUpSettings settings = SettingsOf(shown);
    BubbleLook& look = bubble.Look;
    look.Text = text;
    look.Style = shown.Style;
    look.Rounded = settings.Rounded;
    look.SingleLine = settings.SingleLine;
    look.FontSize = settings.FontSize;
    MeasureLook(look, bubble, settings);

    PopUpPlacement place;
    if (!SplitAlignment(settings.Alignment, place)) return;
    FillPlacement(place, shown, settings);
    // This box is relative to the look's position, so that position is added before placing and
    // the box's own offset taken off afterwards: a box beginning at -12 and placed at 100 gives X
    // 112.
    Rect box = BubbleBox(look);
    place.Bubble = {look.X + box.X, look.Y + box.Y, box.Width, box.Height};
    Rect placed = PlaceBubble(place);
    look.X = placed.X - box.X;
    look.Y = placed.Y - box.Y;
    look.Visible = true;
    bubble.Speaker = shown.Speaker;
    // Without a separate speaker, the parent of the drawing is searched for a head.
    if (!bubble.Speaker && settings.Graph) bubble.Speaker = settings.Graph->Parent();
    auto head = HeadPlace(bubble.Speaker);
    // A tail needs a head to point at, and single lines have none.
    look.HasTail = head && !look.SingleLine;
    look.Head = head.value_or(stage::Point());
    // Twelve letters give 19 frames, as 19.2 is cut off; a bubble without a tail gives 0.
    bubble.FramesToSay = look.HasTail ? int(TextLength(text) * kFramesPerLetter) : 0;

    bubble.LastSource = shown.Source;
    DrawBubble(bubble.Clip, look);
    if (!shown.Second) engine->Inventory->LabelFromDragHit = false;
}

void HidePopUp(const std::string& code, bool second) {
    Bubble& bubble = BubbleOf(second);
    if (code != "PANEL" && bubble.LastSource == "PANEL") return;
    // Marks the time as over, so that the timer does not close this text a second time if it is
    // hidden early.
    if (code == "PANEL") bubble.curDelayTexto = bubble.curDelay + 1;
    ClosePopUp(second);
}

// Closes any text, panel texts included, but leaves PanelTask and the timer alone. The look is
// hidden together with the clip, so that the stored state agrees with the stage.
void ClosePopUp(bool second) {
    Bubble& bubble = BubbleOf(second);
    bubble.LastSource = "";
    bubble.FramesToSay = 0;
    bubble.Look.Visible = false;
    bubble.Clip->Visible = false;
}

void RestorePopUp(Bubble& bubble) { DrawBubble(bubble.Clip, bubble.Look); }

Rect GetVisibleBounds(const Clip* clip) {
    if (!engine->Game->UsePixelBounds) return clip->Bounds(engine->Root);
    Rect drawn = DrawnBounds(clip);
    if (drawn.IsEmpty())
        WriteLog("FATAL ERROR!!!!!!!!!!!!!!!     El movie: " + clip->Name +
                 " hijo de : " + clip->Parent()->Name + " no tiene dimensiones, es un movie vacio");
    // The drawn box is in the coordinates of the clip's parent, so it goes up to the stage and
    // from there down into the root. The clip must therefore have a parent.
    stage::Matrix onStage = clip->Parent()->ToStage();
    return onStage.Then(engine->Root->ToStage().Inverse()).MapBox(drawn);
}

// The button comes back only when neither bubble is visible. While one is visible but does not
// touch it, the button stays as it was.
void RefreshSetupButton() {
    Clip* button = engine->Root->Child("mcSetupGame");
    if (!button) return;
    const Clip* shown = nullptr;
    // The first bubble comes last in the list, so it is the one compared when both are visible.
    for (const Bubble* bubble : {&engine->Bubbles->PopUp2, &engine->Bubbles->PopUp})
        if (bubble->Clip->Visible) shown = bubble->Clip;
    if (!shown) button->Visible = true;
    if (shown && shown->BoxMeets(*button)) button->Visible = false;
}

// Prefers the child mcGraph to the whole clip, so that other parts of the item do not count.
Clip* SpeakingPart(const objItem* item) {
    if (!item || !item->mc) return nullptr;
    Clip* graph = item->mc->Child("mcGraph");
    return graph ? graph : item->mc;
}

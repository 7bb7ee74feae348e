/*
 * Fills, measures and opens two menus that are clips on the root: a list of texts for a carried
 * thing and three verbs for a thing of the room. Both take the same path: the rows or verbs are
 * prepared, the box is measured in the root's coordinates, a limiting function corrects it, and
 * the menu is shifted there and made visible. The task is stored in the clip's Data at the end.
 */
#include "engine/text/Menus.h"

#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/tasks/objTask.h"
#include "engine/text/Bubble.h"
#include "engine/text/PopUp.h"
#include "stage/Stage.h"

using stage::Clip;
using stage::Color;
using stage::Paint;
using stage::Rect;

namespace {

constexpr int kOptions = 4;
constexpr double kBelowOptions = 3;

// Moves the menu so that this part of it lies there.
void Open(Clip* menu, const Rect& part, const Rect& place) {
    // Shifts by a difference instead of setting the position, because the measured part need not
    // begin at the menu's origin: a part at X 90 that belongs at 100 moves the menu by 10.
    menu->X += place.X - part.X;
    menu->Y += place.Y - part.Y;
    menu->Visible = true;
}

// Lays the child mcTarget, scaled with the menu, under the pointer, or the menu's origin if there
// is no such child. The box is measured only afterwards, as it depends on that position.
void OpenAtPointer(Clip* menu) {
    stage::Point pointer = engine->Stage->Pointer();
    const Clip* anchor = menu->Child("mcTarget");
    menu->X = pointer.X - (anchor ? anchor->X * menu->ScaleX : 0);
    menu->Y = pointer.Y - (anchor ? anchor->Y * menu->ScaleY : 0);
    Rect box = menu->Bounds(engine->Root);
    Open(menu, box, MenuSceneOnStage(box));
}

// Above the bar, so that it covers nothing that is carried.
void OpenAbovePointer(Clip* menu) {
    // Only the background counts as the menu's box, so it must have its final size before this
    // runs.
    Rect box = menu->Child("mcFondo")->Bounds(engine->Root);
    stage::Point pointer = engine->Stage->Pointer();
    double bottom = pointer.Y;
    if (const Clip* bar = engine->Root->Child("mcFondoInventario"))
        bottom = std::min(bottom, bar->Bounds(engine->Root).Y);
    // The lower edge lies at the pointer or at the top of the bar, whichever is higher up: pointer
    // 500 and bar 450 give 450.
    Open(menu, box, MenuInvOnStage({pointer.X, bottom - box.Height, box.Width, box.Height}));
}

// The row under the pointer is marked by its background.
void MarkUnderPointer(Clip* option) {
    Clip* mark = option->Child("mcFondo");
    mark->Alpha = 0;
    option->Listen(stage::EventKind::Over, "mark", [mark](stage::Event&) { mark->Alpha = 1; });
    option->Listen(stage::EventKind::Out, "mark", [mark](stage::Event&) { mark->Alpha = 0; });
}

// The pointer is watched on a clip of its own, so the area that reacts does not change with the
// frame that the verb shows.
void LightUpUnderPointer(Clip* verb, Clip* touched) {
    auto look = [verb](const char* label) {
        // The label is kept as a bare pointer, which holds because string literals are passed.
        return [verb, label](stage::Event&) { verb->GotoAndStop(label); };
    };
    verb->GotoAndStop("Normal");
    touched->Listen(stage::EventKind::Over, "look", look("Over"));
    touched->Listen(stage::EventKind::Out, "look", look("Normal"));
}

void DrawMenuBox(Clip* background, double width, double height, const std::vector<double>& rules) {
    background->ClearDrawing();
    stage::Shape box;
    box.Outline = stage::RectPath({0, 0, width, height}, 10);
    box.Fill = Paint::Solid(Color::FromRgb(0xFFF3DC));
    box.Line = Paint::Solid(Color::FromRgb(0x2B1A3A));
    box.LineWidth = 3;
    background->Draw(box);

    stage::Shape between;
    for (double y : rules) {
        stage::MoveTo(between.Outline, {8, y});
        stage::LineTo(between.Outline, {width - 8, y});
    }
    between.Line = Paint::Solid(Color::FromRgb(0xD9B98A));
    between.LineWidth = 2;
    background->Draw(between);
}

}  // namespace

// Takes two passes, since no row can get its width before the widest text is known.
void ShowMenuInv(objTask* task) {
    Clip* menu = engine->Root->Child("mcMenuInv");
    std::vector<Clip*> shown;
    double width = 0;
    for (int number = 1; number <= kOptions; number++) {
        Clip* option = menu->Child("mcOpcion" + std::to_string(number));
        option->Visible = number <= int(task->MenuItems.size());
        if (!option->Visible) continue;
        Clip* text = option->Child("txtOpcion");
        text->Text->Text = task->MenuItems[number - 1].Text();
        // Wrapping must be off before measuring, or the width would be that of a broken text.
        text->Text->Wraps = false;
        // The left margin is repeated on the right: a text 100 wide at X 12 asks for 124.
        width = std::max(width, text->TextSize().Width + 2 * text->X);
        shown.push_back(option);
    }
    std::vector<double> rules;
    double height = kBelowOptions;
    for (Clip* option : shown) {
        MarkUnderPointer(option);
        Clip* mark = option->Child("mcFondo");
        mark->SetWidth(width - 2 * mark->X);
        // A rule lies at the top of each row but the first, so three rows get two.
        if (option != shown.front()) rules.push_back(option->Y);
        // Overwritten by each row, so the last one shown decides: Y 60 and height 25 give 88.
        height = option->Y + option->Height() + kBelowOptions;
    }
    DrawMenuBox(menu->Child("mcFondo"), width, height, rules);

    if (engine->Bubbles->PopUp.LastSource == "INV") HidePopUp("");
    OpenAbovePointer(menu);
    menu->Data->Task = task;
}

void ShowMenuScene(objTask* task) {
    HidePopUp("");
    Clip* menu = engine->Root->Child("mcMenuScene");
    for (std::string verb : {"Eye", "Hand", "Mouth"})
        LightUpUnderPointer(menu->Child("mc" + verb), menu->Child("mcTouch" + verb));
    OpenAtPointer(menu);
    menu->Data->Task = task;
}

// The right edge is checked before the left, so a box too wide for the stage begins at 5.
Rect MenuInvOnStage(Rect box) {
    if (box.Right() > stage::kWidth) box.X = stage::kWidth - box.Width - 5;
    box.X = std::max(box.X, 5.0);
    if (box.Bottom() > stage::kHeight) box.Y = stage::kHeight - box.Height - 5;
    return box;
}

// A corrected box hangs 5 over the edge sideways but keeps 10 free above or below: X -30 becomes
// -5.
Rect MenuSceneOnStage(Rect box) {
    if (box.X < 0) box.X = -5;
    if (box.Right() > stage::kWidth) box.X = stage::kWidth - box.Width + 5;
    if (box.Y < 0) box.Y = 10;
    if (box.Bottom() > stage::kHeight) box.Y = stage::kHeight - box.Height - 10;
    return box;
}

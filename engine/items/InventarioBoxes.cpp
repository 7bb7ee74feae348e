/*
 * Lays the carried things out over a fixed row of boxes, one page at a time. RefreshBoxes does the
 * real work: it takes the filtered and sorted list from ShownItems, brings FirstIndex into range,
 * empties the boxes, fills those it needs and sets the arrows. The arrows and ShowInventory just
 * change FirstIndex or Visible and then call it. The page size is the number of boxes, so nothing
 * is laid out until AddBox has run.
 */
#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Stop.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/text/HoverCaptions.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

using stage::Clip;
using stage::EventKind;

namespace {

void IgnorePointer(Clip* clip) { clip->TakesInput = clip->ChildrenTakeInput = false; }

void Show(Clip* clip, bool shown) {
    if (clip) clip->Visible = shown;
}

// Things of the same group keep the order of the list.
int GroupOf(const objItem* item) {
    if (item->AlwaysFirstInInventory) return 0;
    if (item->AlwaysSecondInInventory) return 1;
    return item->AlwaysThirdInInventory ? 2 : 3;
}

// The size is set first because the place is corrected from the bounds that result. Moving by the
// difference works wherever the clip has its origin: if the area starts at 0 and the clip's bounds
// start at -12, X grows by 12.
void FitInto(Clip* copy, const stage::Rect& area) {
    copy->SetWidth(area.Width);
    copy->SetHeight(area.Height);
    stage::Rect taken = copy->Bounds(copy->Parent());
    copy->X += area.X - taken.X;
    copy->Y += area.Y - taken.Y;
}

// Puts a copy of the item's clip into a box. Clips last as long as the game, so each item keeps
// the copies that were once made for it.
void PutCopy(objItem* item, Clip*& copy, const char* suffix, Clip* holder,
             const stage::Rect& area) {
    bool isNew = !copy;
    if (isNew) {
        copy = engine->Stage->Make(item->ExportMovieName, item->mc->Name + suffix);
        copy->GotoAndStop("Inventory");
        Show(copy->Child("mcDrag"), false);
        if (Clip* ground = copy->Child("mcFondo")) ground->Alpha = 0;
    }
    holder->Add(copy);
    // Fitting measures against the parent, so it has to wait until the copy is in its holder. A
    // copy used again keeps its size and place.
    if (isNew) FitInto(copy, area);

    Clip* graph = copy->Child("mcGraph");
    if (!graph)
        return Fatal("No se encontró el movie Graph en el item: " + item->ID +
                     " revisar los frames del item y verificar que los movies se llamen : "
                     "mcGraph!!!!!!!!!!");
    if (graph->Frames() > 1 && !ShowFrame(graph, item->curGraphFrame))
        WriteLog("No se ha definido el label: " + item->curGraphFrame.ToText() +
                 " para el item: " + item->ID);
    graph->Stop();
}

// The copies leave the box but stay with the item, which is why Item is cleared last: it is the
// way to reach them.
void EmptyBox(InventoryBox& box) {
    if (!box.Item) return;
    box.ShowBox->Remove(box.Item->InventoryMovie);
    box.DragBox->Remove(box.Item->InventoryDragMovie);
    box.Item = nullptr;
}

void FillBox(InventoryBox& box, objItem* item) {
    box.Item = item;
    PutCopy(item, item->InventoryDragMovie, "_y", box.DragBox, box.Area);
    PutCopy(item, item->InventoryMovie, "_x", box.ShowBox, box.Area);
    item->RefreshDisfraces();
}

void ShowCounter(const InventoryBox& box) {
    Clip* counter = box.mc->Child("txtCounter");
    if (!counter) return;
    // A single thing shows no number: a count of 1 hides the counter, a count of 3 shows "3". An
    // empty box hides it too.
    counter->Visible = box.Item && box.Item->IsMultiple && box.Item->InvMultipleCount > 1;
    if (counter->Visible && counter->Text)
        counter->Text->Text = std::to_string(box.Item->InvMultipleCount);
}

}  // namespace

void Inventario::AddBox(Clip* clip, const std::string& position) {
    // The listeners keep this index and not a reference, because Boxes may move its elements when
    // it grows.
    int number = int(Boxes.size());
    InventoryBox box{.mc = clip,
                     .ShowBox = clip->Child("mcShowBox"),
                     .DragBox = clip->Child("mcDragBox"),
                     .Fondo = clip->Child("mcFondo"),
                     .Borde = clip->Child("mcBorde"),
                     .Position = position};
    // Measured while the holder has no copy in it yet; every later copy is fitted into this area.
    box.Area = box.ShowBox->Bounds(box.ShowBox);
    IgnorePointer(box.ShowBox);
    IgnorePointer(box.DragBox);
    IgnorePointer(box.Borde);
    box.DragBox->Visible = box.Fondo->Visible = box.Borde->Visible = false;
    Show(box.DragBox->Child("mcBorder"), false);
    ShowCounter(box);

    box.Fondo->ChildrenTakeInput = false;
    box.Fondo->HandCursor = true;
    box.Fondo->Listen(EventKind::Down, "box",
                      [this, number](stage::Event& press) { BoxOnPress(number, press); });
    box.Fondo->Listen(EventKind::Over, "box",
                      [this, number](stage::Event&) { BoxOnRollOver(Boxes[number]); });
    box.Fondo->Listen(EventKind::Out, "box", [](stage::Event&) { BoxOnRollOut(); });
    Boxes.push_back(box);
}

void Inventario::SetScrollArrows(Clip* prev, Clip* next, Clip* prevOff, Clip* nextOff) {
    _prevArrow = prev;
    _nextArrow = next;
    _prevArrowOff = prevOff;
    _nextArrowOff = nextOff;
    auto listen = [this](Clip* arrow, int pages) {
        if (!arrow) return;
        arrow->HandCursor = true;
        arrow->Listen(EventKind::Down, "box", [this, pages](stage::Event& press) {
            if (engine->curFlowFriend) return;
            // The selected thing stays selected, so that it can be used on one of another page.
            press.Stopped = true;
            // With 8 boxes a press moves FirstIndex by 8. It may go below zero or past the end
            // here, since RefreshBoxes clamps it.
            FirstIndex += pages * int(Boxes.size());
            RefreshBoxes();
        });
    };
    listen(prev, -1);
    listen(next, 1);
    RefreshBoxes();
}

// Without a scene or a character nothing counts as foreign. Another owner's things are left out
// only if DisplayOwner or the thing's ForceOwner asks for it.
std::vector<objItem*> Inventario::ShownItems() const {
    const Clip* character = engine->curScene ? engine->curScene->Personaje : nullptr;
    std::vector<objItem*> shown;
    for (objItem* item : Items) {
        bool isForeign = character && item->Owner != character->Name;
        if (!item->Used && !(isForeign && (DisplayOwner || item->ForceOwner)))
            shown.push_back(item);
    }
    std::ranges::stable_sort(shown, {}, GroupOf);
    return shown;
}

void Inventario::RefreshBoxes() {
    if (Boxes.empty()) return;
    std::vector<objItem*> shown = ShownItems();
    int count = int(shown.size());
    int perPage = int(Boxes.size());
    // The index of the first thing on the last page. With 8 boxes, 17 things give 16 / 8 * 8 = 16,
    // but 16 things give 15 / 8 * 8 = 8, so a full page is not followed by an empty one. No things
    // give 0.
    int lastPage = std::max(count - 1, 0) / perPage * perPage;
    FirstIndex = std::clamp(FirstIndex, 0, lastPage);
    nBoxesVisible = std::min(count - FirstIndex, perPage);

    // An item has just one pair of copies, so all boxes let go before any is filled. Otherwise an
    // item moving from one box to another would belong to both for a while.
    for (InventoryBox& box : Boxes) EmptyBox(box);
    for (int i = 0; i < nBoxesVisible; i++) FillBox(Boxes[i], shown[FirstIndex + i]);
    for (InventoryBox& box : Boxes) {
        box.mc->Visible = Visible;
        box.Fondo->Visible = box.Item;
        ShowCounter(box);
    }

    bool hasPrev = FirstIndex > 0;
    bool hasNext = FirstIndex < lastPage;
    Show(_prevArrow, Visible && hasPrev);
    Show(_nextArrow, Visible && hasNext);
    Show(_prevArrowOff, Visible && !hasPrev);
    Show(_nextArrowOff, Visible && !hasNext);
    // A selected thing that is merely on another page stays selected. The marking below is needed
    // in any case, because the boxes may now hold other things.
    if (Dragging && (ItemDragged->Used || !ItemDragged->InInventory)) CancelDrag();
    MarkSelection();
}

void Inventario::ShowInventory(bool shown) {
    Visible = shown;
    Show(engine->Root->Child("mcFondoInventario"), shown);
    if (!shown) CancelDrag();
    RefreshBoxes();
}

// A null item needs its own test: empty boxes hold null too and would be found.
int Inventario::FindBoxOfItem(const objItem* item) const {
    auto found = std::ranges::find(Boxes, item, &InventoryBox::Item);
    return item && found != Boxes.end() ? int(found - Boxes.begin()) : -1;
}

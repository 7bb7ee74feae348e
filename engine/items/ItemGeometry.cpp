/*
 * Decides whether a character stands before or behind a thing, and packs the thing's base cells
 * into text. CollectFrontBlocks gathers the blocks and ComputeFrontLine draws a line through them.
 * IsInFront compares a character with both and with RectMovieRef, which UpdateGraphRect has to set
 * first.
 */
#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Log.h"
#include "engine/core/Stop.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Scheduler.h"

namespace {

// No floor has more rows or columns. A damaged text must not fill the memory.
constexpr int kMaxCells = 1000;

struct Run {
    int Row = 0;
    int Col = 0;
    int Count = 0;
};

std::optional<Run> ParseRun(const std::string& text) {
    std::vector<int> numbers;
    for (const std::string& part : Split(text, ';')) {
        double number = TextToNumber(part);
        // Written as a negated range so that a value that is not a number is refused too. "3;5;4"
        // becomes row 3, column 5, count 4.
        if (!(number >= 0 && number < kMaxCells) || number != std::floor(number)) return {};
        numbers.push_back(int(number));
    }
    if (numbers.size() != 3) return {};
    return Run{numbers[0], numbers[1], numbers[2]};
}

}  // namespace

bool objItem::UpdateGraphRect() {
    stage::Clip* measured = mc->Child(IsCharacter ? "mcBlock" : "mcGraph");
    if (measured) {
        RectMovieRef = measured->Bounds(mc->Parent());
        return true;
    }
    if (IsCharacter) {
        WriteLog("FATAL ERROR!!! No se pudo actualizar el graph rect para : " + ID +
                 " porque no se encontró el mcBlock");
        StopAllTasks();
        // A character without its block keeps the old rectangle and still reports success; only a
        // missing mcGraph gives false.
        return true;
    }
    Fatal("FATAL ERROR!!! No existe el graph para el movie:" + mc->Name + " !!!!!!!!!!!!!");
    return false;
}

void objItem::CollectFrontBlocks() {
    FrontBlocks.clear();
    stage::Clip* front = mc->Child("mcFront");
    if (!front) return;
    for (stage::Clip* part : front->Children())
        if (part->Class()) FrontBlocks.push_back(part);
    // Fewer than two parts with a class make no line, so the whole front counts as one block.
    if (FrontBlocks.size() < 2) FrontBlocks = {front};
    ComputeFrontLine();
}

void objItem::ComputeFrontLine() {
    if (FrontBlocks.empty()) return;
    std::vector<stage::Point> corners;
    stage::Point mean;
    Front_yMin = std::numeric_limits<double>::infinity();
    for (const stage::Clip* block : FrontBlocks) {
        stage::Rect box = block->Bounds(mc->Parent());
        Front_yMin = std::min(Front_yMin, box.Y);
        corners.push_back({box.Right(), box.Bottom()});
        mean.X += box.Right() / double(FrontBlocks.size());
        mean.Y += box.Bottom() / double(FrontBlocks.size());
    }
    if (FrontBlocks.size() < 2) return;

    // Least squares through the lower right corners. Corners above each other have no such line:
    // the slope is not a number, and no character stands below it.
    double slope = 0;
    double spread = 0;
    for (stage::Point corner : corners) {
        slope += (corner.X - mean.X) * (corner.Y - mean.Y);
        spread += (corner.X - mean.X) * (corner.X - mean.X);
    }
    // Corners (0, 10) and (10, 20) have the mean (5, 15); slope and spread are both 50, so Front_m
    // is 1 and Front_b is 10.
    Front_m = slope / spread;
    Front_b = mean.Y - Front_m * mean.X;
}

bool objItem::IsInFront(const stage::Clip* block, const stage::Rect& rect, bool strict) const {
    if (ItemTableObject) return ItemTableObject->IsInFront(block, rect);
    if (FrontBlocks.empty()) return false;
    if (FrontBlocks.size() == 1) return rect.Bottom() >= Front_yMin;
    if (rect.Bottom() > RectMovieRef.Bottom() || HitsFrontBlocks(block)) return true;
    if (strict || !UseComplexFrontLine) return false;
    const stage::Clip* character = block->Parent();
    // Y grows downwards, so a greater Y is nearer. With slope 1 and offset 10, a character at X 4
    // is in front from just below Y 14.
    return character->Y > Front_m * character->X + Front_b;
}

bool objItem::HitsFrontBlocks(const stage::Clip* clip) const {
    return std::any_of(FrontBlocks.begin(), FrontBlocks.end(),
                       [clip](const stage::Clip* block) { return block->BoxMeets(*clip); });
}

// Neighbouring cells of a row become one run of row, first column and count. Rows 2, 2, 2, 3 with
// columns 4, 5, 6, 4 give "2;4;3|3;4;1".
std::string objItem::ZipBaseCache() const {
    std::string text;
    if (!BaseCached) return text;
    size_t first = 0;
    for (size_t i = 0; i < BaseRows.size(); i++) {
        bool goesOn = i + 1 < BaseRows.size() && BaseRows[i + 1] == BaseRows[i] &&
                      BaseCols[i + 1] == BaseCols[i] + 1;
        if (goesOn) continue;
        if (!text.empty()) text += '|';
        text += std::to_string(BaseRows[first]) + ';' + std::to_string(BaseCols[first]) + ';' +
                std::to_string(i - first + 1);
        first = i + 1;
    }
    return text;
}

// Empty text leaves the present cells alone. A damaged run is skipped and the others are kept.
void objItem::UnzipBaseCache(const std::string& text) {
    if (text.empty()) return;
    BaseRows.clear();
    BaseCols.clear();
    for (const std::string& part : Split(text, '|')) {
        std::optional<Run> run = ParseRun(part);
        if (!run || BaseRows.size() > kMaxCells * kMaxCells) continue;
        // A count of 0 still stands for one cell.
        for (int i = 0; i < std::max(run->Count, 1); i++) {
            BaseRows.push_back(run->Row);
            BaseCols.push_back(run->Col + i);
        }
    }
}

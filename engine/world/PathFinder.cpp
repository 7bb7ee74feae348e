/*
 * Searches a way over the open cells with A*, where each cell has up to eight neighbours. Nodes
 * lie in one array by cell index, the queue holds packed numbers instead of nodes, and Parent
 * links lead from the target back to the start.
 */
#include "engine/world/PathFinder.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <queue>

namespace {

constexpr int kStraight = 10;
constexpr int kDiagonal = 14;

struct Node {
    int Cost = 0;
    int Estimate = 0;
    // When it was first reached, from 1; of equally good cells the earliest is taken.
    uint32_t Order = 0;
    int Parent = -1;
    bool Closed = false;
};

}  // namespace

std::vector<Cell> FindPath(const CellMap& map, Cell start, Cell end) {
    if (!map.At(end) || !map.Holds(start)) return {};
    auto index = [&map](Cell cell) { return cell.Row * map.nCols + cell.Col; };
    auto cellAt = [&map](int index) { return Cell{index / map.nCols, index % map.nCols}; };

    std::vector<Node> nodes(map.Cells.size());
    // The cell of each order.
    std::vector<int> reached{-1};
    // Least sum of cost and estimate first, then least order. A cell that got cheaper stands in the
    // queue twice; the dearer entry finds it closed.
    std::priority_queue<uint64_t, std::vector<uint64_t>, std::greater<>> open;
    // The sum fills the upper 32 bits and the order the lower ones, so comparing plain numbers
    // sorts by both. Casting an entry to 32 bits gives the order back, and `reached` turns that
    // into a cell.
    auto enqueue = [&](const Node& node) {
        open.push(uint64_t(node.Cost + node.Estimate) << 32 | node.Order);
    };

    nodes[index(start)].Order = 1;
    reached.push_back(index(start));
    enqueue(nodes[index(start)]);

    // The search ends when the target is closed, not when it is first reached, so a cheaper entry
    // for it can still win.
    while (!open.empty() && !nodes[index(end)].Closed) {
        int current = reached[uint32_t(open.top())];
        open.pop();
        if (nodes[current].Closed) continue;
        nodes[current].Closed = true;

        Cell at = cellAt(current);
        for (int row = at.Row - 1; row <= at.Row + 1; row++) {
            for (int col = at.Col - 1; col <= at.Col + 1; col++) {
                // Only the cell stepped on is tested, so a diagonal step may pass between two
                // blocked cells.
                if (!map.At({row, col})) continue;
                Node& node = nodes[index({row, col})];
                if (node.Closed) continue;
                bool straight = row == at.Row || col == at.Col;
                int cost = nodes[current].Cost + (straight ? kStraight : kDiagonal);
                if (node.Order != 0 && cost >= node.Cost) continue;
                if (node.Order == 0) {
                    node.Order = uint32_t(reached.size());
                    reached.push_back(index({row, col}));
                    // Rows and columns are added up: 2 rows and 3 columns give 50, though two
                    // diagonal steps and a straight one cost 38. The search thus leans towards the
                    // target and does not promise the cheapest way.
                    node.Estimate = (std::abs(row - end.Row) + std::abs(col - end.Col)) * kStraight;
                }
                node.Parent = current;
                node.Cost = cost;
                enqueue(node);
            }
        }
    }

    std::vector<Cell> path;
    if (!nodes[index(end)].Closed) return path;
    // The start keeps Parent -1, which ends the loop. With start and end the same, the path is
    // that one cell.
    for (int at = index(end); at >= 0; at = nodes[at].Parent) path.push_back(cellAt(at));
    return path;
}

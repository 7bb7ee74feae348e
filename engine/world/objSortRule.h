#pragma once

#include <string>
#include <vector>

struct objItem;
struct objScene;

// The characters that stand between two neighbouring things of a rule.
struct objSlot {
    std::vector<objItem*> Characters;

    // Brings them to the top of the room, the nearest last.
    void Process() const;
};

// The depth order of some things of a room, the foremost first.
struct objSortRule {
    int Index = 0;
    std::string Name;
    objScene* Scene = nullptr;
    std::vector<objItem*> Items;
    // Slot k stands behind the first k things.
    std::vector<objSlot> Slots;

    bool Enabled = true;
    // A character that touches one thing is compared with all of them.
    bool Strict = true;
    bool ProcessAllItems = false;
    bool LookAheadCorrection = false;
    bool Activated = false;

    objSortRule(std::string name, objScene* scene);

    void AddItem(const std::string& itemName);
    // Puts the visible things into the order of the rule, on the places that they have.
    void Process();
    void Reset();
    void MarkRuleItems();
    void UnmarkRuleItems();

private:
    void Mark(objItem* item);
};

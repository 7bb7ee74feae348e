#pragma once

#include <memory>
#include <vector>

// The records of one kind, numbered from 1 in the order in which they were added. Saved games refer
// to them by these numbers. None is ever removed, so a record never moves.
template <typename Record>
class Table {
public:
    // Stores the record and gives it its number.
    Record* Add(std::unique_ptr<Record> record) {
        record->Index = Count() + 1;
        _owned.push_back(std::move(record));
        _all.push_back(_owned.back().get());
        return _all.back();
    }

    int Count() const { return int(_all.size()); }
    // Null for a number that is not in the table.
    Record* At(int number) const {
        return number >= 1 && number <= Count() ? _all[number - 1] : nullptr;
    }

    auto begin() const { return _all.begin(); }
    auto end() const { return _all.end(); }

private:
    std::vector<std::unique_ptr<Record>> _owned;
    std::vector<Record*> _all;
};

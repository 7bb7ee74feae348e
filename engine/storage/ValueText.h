/*
 * Writes values as tagged texts and reads them back, with the pair of EncodeValue and DecodeValue
 * picked by the type of the argument. Plain kinds are only declared here; the templates build on
 * them for records, optional values and lists. A list passes its own separator down to its
 * entries, so the same functions write "N%1" alone and "N&1" inside a list. The decoding templates
 * fill a local and hand it over only on success.
 */
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/LangText.h"
#include "engine/core/Table.h"
#include "engine/core/Value.h"

namespace stage {
class Clip;
}

struct objBlock;
struct objDialog;
struct objFriend;
struct objItem;
struct objMovieCharacter;
struct objScene;
struct objSortRule;
struct objTask;
struct objVoice;

// Values as stored games hold them: a letter for the kind, a separator and the value itself. "N%12"
// is a number, "I%12" the twelfth item, "M%mcCuartoIsla.mcCaja" a clip, "U%" nothing at all, and
// "A%N&1#N&2" a list.

constexpr char kValueSeparator = '%';
constexpr char kArrayValueSeparator = '&';
// Split cuts a list at this character, so no payload in a list may hold it bare; in texts it is
// written as "%1".
constexpr char kArrayItemSeparator = '#';

std::string EncodeValue(bool value, char separator = kValueSeparator);
std::string EncodeValue(int value, char separator = kValueSeparator);
std::string EncodeValue(double value, char separator = kValueSeparator);
std::string EncodeValue(const std::string& value, char separator = kValueSeparator);
std::string EncodeValue(const Value& value, char separator = kValueSeparator);
std::string EncodeValue(stage::Clip* clip, char separator = kValueSeparator);

// False when the text holds no such value; it stays as it is then.
bool DecodeValue(std::string_view text, bool& value, char separator = kValueSeparator);
bool DecodeValue(std::string_view text, int& value, char separator = kValueSeparator);
bool DecodeValue(std::string_view text, double& value, char separator = kValueSeparator);
bool DecodeValue(std::string_view text, std::string& value, char separator = kValueSeparator);
bool DecodeValue(std::string_view text, Value& value, char separator = kValueSeparator);
bool DecodeValue(std::string_view text, stage::Clip*& clip, char separator = kValueSeparator);

std::string EncodeNothing(char separator);
// What stands behind the letter and the separator. Absent when the text begins otherwise.
std::optional<std::string_view> PayloadOf(std::string_view text, char letter, char separator);

// Records go by their number in the engine's tables.
template <typename Record>
struct RecordTable {
    char Letter;
    const Table<Record>& All;
};

// A record type without an overload here cannot be stored, since both templates below ask TableOf
// for its letter and its table.
RecordTable<objItem> TableOf(const objItem*);
RecordTable<objScene> TableOf(const objScene*);
RecordTable<objTask> TableOf(const objTask*);
RecordTable<objFriend> TableOf(const objFriend*);
RecordTable<objVoice> TableOf(const objVoice*);
RecordTable<objSortRule> TableOf(const objSortRule*);
RecordTable<objDialog> TableOf(const objDialog*);
RecordTable<objMovieCharacter> TableOf(const objMovieCharacter*);
RecordTable<objBlock> TableOf(const objBlock*);

// Index has to be the number under which the table's At finds the same record again. A null
// pointer becomes "U%".
template <typename Record>
std::string EncodeValue(Record* record, char separator = kValueSeparator) {
    if (!record) return EncodeNothing(separator);
    return TableOf(record).Letter + (separator + std::to_string(record->Index));
}

template <typename Record>
bool DecodeValue(std::string_view text, Record*& record, char separator = kValueSeparator) {
    // Only the type of record matters here, not where it points.
    RecordTable<Record> table = TableOf(record);
    Record* found = nullptr;
    if (auto number = PayloadOf(text, table.Letter, separator)) {
        // A payload that is no whole number turns into 0, which is taken for a number without a
        // record. Such a number fails instead of giving null, so null comes back from "U%" alone.
        found = table.All.At(WholeNumber(*number).value_or(0));
        if (!found) return false;
    } else if (text != EncodeNothing(separator)) {
        return false;
    }
    record = found;
    return true;
}

// An optional that holds a null pointer is written as "U%" too, and so comes back empty.
template <typename Held>
std::string EncodeValue(const std::optional<Held>& value, char separator = kValueSeparator) {
    return value ? EncodeValue(*value, separator) : EncodeNothing(separator);
}

template <typename Held>
bool DecodeValue(std::string_view text, std::optional<Held>& value,
                 char separator = kValueSeparator) {
    std::optional<Held> found;
    // emplace runs only when the text is not "U%"; for "U%" found stays empty, and value is
    // emptied with success.
    if (text != EncodeNothing(separator) && !DecodeValue(text, found.emplace(), separator))
        return false;
    value = std::move(found);
    return true;
}

// Lists do not hold lists.
template <typename Entry>
std::string EncodeValue(const std::vector<Entry>& list) {
    std::string text = {'A', kValueSeparator};
    for (const Entry& entry : list) {
        // The first entry is known by its address and gets no separator before it. The texts "a#b"
        // and "c" give "A%S&a%1b#S&c", and an empty list gives "A%". A vector of bool does not
        // fit, as it has no data().
        if (&entry != list.data()) text += kArrayItemSeparator;
        text += EncodeValue(entry, kArrayValueSeparator);
    }
    return text;
}

template <typename Entry>
bool DecodeValue(std::string_view text, std::vector<Entry>& list) {
    auto entries = PayloadOf(text, 'A', kValueSeparator);
    if (!entries) return false;
    std::vector<Entry> found;
    // An empty payload is an empty list. It must not reach the loop, where an empty entry would
    // fail the whole list.
    if (!entries->empty())
        for (const std::string& entry : Split(*entries, kArrayItemSeparator))
            if (!DecodeValue(entry, found.emplace_back(), kArrayValueSeparator)) return false;
    list = std::move(found);
    return true;
}

// Stored as the plain list of its Slots. Like any list it takes no separator, so it cannot be an
// entry of another list.
inline std::string EncodeValue(const LangText& text) { return EncodeValue(text.Slots); }
inline bool DecodeValue(std::string_view text, LangText& value) {
    return DecodeValue(text, value.Slots);
}

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/storage/ValueText.h"

// A record of the stored game: values in a fixed order, one a line. A function lists the fields of
// each kind of record, and the same list writes and reads them:
//
//     void SceneGroupFields(Fields& fields, objSceneGroup& group) {
//         fields(group.CurrentScene, group.PreviousScene);
//     }
class Fields {
public:
    // Writes the fields to Text.
    Fields() = default;
    // Reads them from a text that must outlive this.
    explicit Fields(std::string_view text) : _rest(text), _reads(true) {}

    template <typename... Field>
    void operator()(Field&... fields) {
        (Line(fields), ...);
    }

    // A list of any length, each entry with fields of its own.
    template <typename Entry, typename List>
    void Each(std::vector<Entry>& entries, List list) {
        int count = int(entries.size());
        Line(count);
        // An entry is one line at least.
        Require(count >= 0 && (!_reads || size_t(count) <= _rest.size()));
        if (!_isRight) return;
        entries.resize(count);
        for (Entry& entry : entries) list(*this, entry);
    }

    bool Reads() const { return _reads; }
    // What was read must make sense.
    void Require(bool condition) { _isRight = _isRight && condition; }
    // Every field was there, nothing else was, and all of it made sense.
    bool IsRight() const { return _isRight && _rest.empty(); }

    std::string Text;

private:
    template <typename Field>
    void Line(Field& field) {
        if (_reads)
            Require(_isRight && DecodeValue(NextLine(), field) && !HadGaps(field));
        else
            Text += EncodeValue(field) + "\r\n";
    }
    // Nothing stands in a list of records or clips.
    template <typename Record>
    static bool HadGaps(std::vector<Record*>& list) {
        return std::erase(list, nullptr) > 0;
    }
    template <typename Field>
    static bool HadGaps(const Field&) {
        return false;
    }
    std::string_view NextLine();

    std::string_view _rest;
    bool _reads = false;
    bool _isRight = true;
};

#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

// The stored game as one text: named records, and a sum over all of them that tells whether the
// text is still the one that was written.
class SaveBuffer {
public:
    void WriteSaveRecord(std::string_view name, std::string_view content);
    std::string Finish() const;

    // Absent when the text is cut short or damaged.
    static std::optional<SaveBuffer> Parse(std::string text);
    // Absent when there is none of that name.
    std::optional<std::string_view> ReadSaveRecord(const std::string& name) const;

private:
    std::string _text;
    // Where each content begins and how long it is.
    std::map<std::string, std::pair<size_t, size_t>> _records;
};

// The change of a single byte always changes the sum. A text in pieces: hand on the sum so far.
std::uint64_t SumOf(std::string_view text, std::uint64_t sum = 0xcbf29ce484222325);

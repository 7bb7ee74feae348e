/*
 * Packs named records into one text and takes them out again. Finish closes the text with a record
 * that holds the sum of all before it, and Parse accepts a text only if that record matches, then
 * notes where each content lies. ReadSaveRecord goes by these notes alone, so it finds nothing in
 * a buffer that was filled by writing.
 */
#include "engine/storage/SaveBuffer.h"

#include <algorithm>

namespace {

constexpr std::string_view kRecordSeparator = "_$#|_";
constexpr std::string_view kNameSeparator = "_$|#_";
constexpr std::string_view kSumRecord = "_$#|_Sum.txt_$|#_";

// The end of every stored game.
std::string SumRecord(std::string_view text) {
    std::string record(kSumRecord);
    return record.append(std::to_string(SumOf(text))).append(kRecordSeparator);
}

}  // namespace

void SaveBuffer::WriteSaveRecord(std::string_view name, std::string_view content) {
    _text.append(kRecordSeparator).append(name).append(kNameSeparator).append(content);
}

std::string SaveBuffer::Finish() const { return _text + SumRecord(_text); }

std::optional<SaveBuffer> SaveBuffer::Parse(std::string text) {
    size_t end = text.rfind(kSumRecord);
    if (end == text.npos) return std::nullopt;
    std::string sum = text.substr(end);
    text.resize(end);
    if (sum != SumRecord(text)) return std::nullopt;

    SaveBuffer buffer;
    // Each round starts on a record separator and ends on the next one or on the end of the text,
    // so a content must not hold that separator itself. If a name comes twice, try_emplace keeps
    // the first.
    for (size_t at = 0; at < end;) {
        size_t name = at + kRecordSeparator.size();
        size_t nameEnd = text.find(kNameSeparator, name);
        if (nameEnd == text.npos) return std::nullopt;
        size_t content = nameEnd + kNameSeparator.size();
        at = std::min(text.find(kRecordSeparator, content), end);
        buffer._records.try_emplace(text.substr(name, nameEnd - name), content, at - content);
    }
    buffer._text = std::move(text);
    return buffer;
}

std::optional<std::string_view> SaveBuffer::ReadSaveRecord(const std::string& name) const {
    auto found = _records.find(name);
    if (found == _records.end()) return std::nullopt;
    auto [start, length] = found->second;
    return std::string_view(_text).substr(start, length);
}

std::uint64_t SumOf(std::string_view text, std::uint64_t sum) {
    for (unsigned char byte : text) sum = (sum ^ byte) * 0x100000001b3;
    return sum;
}

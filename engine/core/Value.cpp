/*
 * Turns the engine's variant values into text, numbers, flags and clips, with the text helpers
 * that this needs. A conversion that has no answer gives a neutral result: the empty text, NaN,
 * false or null. Numbers are read and written by the charconv functions, which ignore the locale,
 * so the decimal sign is a point everywhere.
 */
#include "engine/core/Value.h"

#include <charconv>
#include <cmath>
#include <limits>

#include "stage/Clip.h"

std::string Value::ToText() const {
    if (const bool* flag = std::get_if<bool>(&_held)) return *flag ? "true" : "false";
    if (const double* number = std::get_if<double>(&_held)) return NumberToText(*number);
    if (const std::string* text = std::get_if<std::string>(&_held)) return *text;
    if (stage::Clip* clip = ToClip()) return clip->Name;
    return "";
}

double Value::ToNumber() const {
    if (const bool* flag = std::get_if<bool>(&_held)) return *flag;
    if (const double* number = std::get_if<double>(&_held)) return *number;
    if (const std::string* text = std::get_if<std::string>(&_held)) return TextToNumber(*text);
    return std::numeric_limits<double>::quiet_NaN();
}

// All but numbers are judged by their text. So the number 0 is false but the text "0" is true, a
// clip counts by its name, and nothing is false.
bool Value::ToFlag() const {
    if (const double* number = std::get_if<double>(&_held)) return *number != 0;
    std::string text = ToText();
    return !text.empty() && text != "false";
}

stage::Clip* Value::ToClip() const {
    stage::Clip* const* clip = std::get_if<stage::Clip*>(&_held);
    return clip ? *clip : nullptr;
}

std::string NumberToText(double number) {
    if (std::isnan(number)) return "NaN";
    // Negative zero equals 0 too and loses its sign here.
    if (number == 0) return "0";
    // Large enough for fixed notation of the tiniest doubles, which have more than 300 zeros
    // behind the point.
    char text[400];
    auto way = std::abs(number) < 1e21 ? std::chars_format::fixed : std::chars_format::scientific;
    return {text, std::to_chars(text, text + sizeof text, number, way).ptr};
}

double TextToNumber(std::string_view text) {
    constexpr std::string_view kBlanks = " \t\r\n";
    constexpr double kNone = std::numeric_limits<double>::quiet_NaN();
    size_t first = text.find_first_not_of(kBlanks);
    if (first == text.npos) return kNone;
    text = text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
    // from_chars takes a minus but refuses a plus.
    if (text.starts_with('+')) text.remove_prefix(1);
    double number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be used up: " 12 " gives 12, "12px" gives NaN. from_chars also reads
    // "inf", which the check for finite numbers turns away.
    bool isWhole = error == std::errc() && end == text.data() + text.size();
    return isWhole && std::isfinite(number) ? number : kNone;
}

// Stricter than TextToNumber: blanks, a plus or a fraction give no result, nor does a number too
// large for an int.
std::optional<int> WholeNumber(std::string_view text) {
    int number = 0;
    const char* end = text.data() + text.size();
    auto [rest, error] = std::from_chars(text.data(), end, number);
    bool isWhole = error == std::errc() && rest == end;
    return isWhole ? std::optional(number) : std::nullopt;
}

// 2.5 becomes 3 and -2.5 becomes -2, whereas std::round would give -3.
double Round(double number) { return std::floor(number + 0.5); }

std::string ToUpper(std::string_view text) {
    std::string upper(text);
    for (char& letter : upper)
        if (letter >= 'a' && letter <= 'z') letter += 'A' - 'a';
    return upper;
}

std::string ToLower(std::string_view text) {
    std::string lower(text);
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    return lower;
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    size_t start = 0;
    while (true) {
        size_t end = text.find(separator, start);
        // For the last part end is npos, and substr cuts the excessive length down to what is
        // left. "a;;b" gives three parts, and the empty text gives one empty part.
        parts.emplace_back(text.substr(start, end - start));
        if (end == text.npos) return parts;
        start = end + 1;
    }
}

size_t TextLength(std::string_view utf8) {
    size_t length = 0;
    // Counts the bytes that begin a character; in UTF-8 the following ones have the top bits 10.
    // An "é" of two bytes counts once.
    for (unsigned char byte : utf8) length += (byte & 0xC0) != 0x80;
    return length;
}

bool ListContains(std::string_view list, std::string_view name) {
    // Split makes one empty entry of an empty list, which an empty name would match.
    if (list.empty()) return false;
    for (const std::string& entry : Split(list, ';'))
        if (entry == name) return true;
    return false;
}

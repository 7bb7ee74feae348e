/*
 * Turns single values into short texts and back. An encoder puts a letter and a separator before
 * the payload; its decoder asks PayloadOf for what follows the same letter and refuses the text if
 * letter or payload does not fit. Clips go by their path below the root, records by their number
 * in the table that TableOf picks for their type. Decoding clips and records searches the engine's
 * stage and tables, so the world must stand by then.
 */
#include "engine/storage/ValueText.h"

#include <cmath>

#include "engine/core/Engine.h"
#include "engine/text/objBlockAdmin.h"
#include "stage/Stage.h"

namespace {

// Whatever separates values, records and lines must not stand in a text.
constexpr char kEscape = '%';
// The place of a character here is the digit written after the "%": "%" becomes "%0", "#" becomes
// "%1" and a carriage return "%2". Stored games hold these digits, so a new character belongs at
// the end.
constexpr std::string_view kEscaped = "%#\r";

std::string Escape(const std::string& text) {
    std::string safe;
    for (char letter : text) {
        size_t place = kEscaped.find(letter);
        if (place != kEscaped.npos)
            safe += {kEscape, char('0' + place)};
        else
            safe += letter;
    }
    return safe;
}

// Turns "a%1b" into "a#b". A "%" at the very end stays as it is; before an unknown digit it is
// dropped and the digit kept, so "%7" gives "7".
std::string Unescape(std::string_view safe) {
    std::string text;
    for (size_t i = 0; i < safe.size(); i++) {
        bool isEscape = safe[i] == kEscape && i + 1 < safe.size();
        // For a character below "0" the difference is negative and the cast makes it huge, so it
        // counts as unknown too.
        size_t place = isEscape ? size_t(safe[++i] - '0') : kEscaped.npos;
        text += place < kEscaped.size() ? kEscaped[place] : safe[i];
    }
    return text;
}

// The inner sum must come first: two chars added to each other would make a number, not a text.
std::string Encoded(char letter, char separator, const std::string& payload) {
    return letter + (separator + payload);
}

// The names from the root's child down to the clip, joined by ".". Empty for a clip that is not on
// the stage.
std::string GetFullPath(const stage::Clip* clip) {
    std::string path = clip->Name;
    // The walk ends on the root or, above the topmost clip, on null, and the last line tells the
    // two apart. The root itself gets an empty path, because the walk starts at its parent.
    for (clip = clip->Parent(); clip && clip != engine->Root; clip = clip->Parent())
        path = clip->Name + "." + path;
    return clip ? path : "";
}

}  // namespace

std::string EncodeNothing(char separator) { return Encoded('U', separator, ""); }

std::string EncodeValue(bool value, char separator) {
    return Encoded('B', separator, value ? "t" : "f");
}

std::string EncodeValue(int value, char separator) {
    return Encoded('N', separator, std::to_string(value));
}

std::string EncodeValue(double value, char separator) {
    // What is no number could not be read again, and the whole game with it.
    return Encoded('N', separator, NumberToText(std::isfinite(value) ? value : 0));
}

std::string EncodeValue(const std::string& value, char separator) {
    return Encoded('S', separator, Escape(value));
}

// The kind is kept along with the value, so a number comes back as a number and not as its text.
// Whatever is none of these four kinds is stored as nothing.
std::string EncodeValue(const Value& value, char separator) {
    if (value.IsFlag()) return EncodeValue(value.ToFlag(), separator);
    if (value.IsNumber()) return EncodeValue(value.ToNumber(), separator);
    if (value.IsText()) return EncodeValue(value.ToText(), separator);
    if (stage::Clip* clip = value.ToClip()) return EncodeValue(clip, separator);
    return EncodeNothing(separator);
}

std::string EncodeValue(stage::Clip* clip, char separator) {
    return clip ? Encoded('M', separator, GetFullPath(clip)) : EncodeNothing(separator);
}

// With 'N' and '%', "N%12" gives "12". "S%" gives an empty payload, which is present and not
// absent. The result is a view and must not outlive the text.
std::optional<std::string_view> PayloadOf(std::string_view text, char letter, char separator) {
    if (text.size() < 2 || text[0] != letter || text[1] != separator) return std::nullopt;
    return text.substr(2);
}

bool DecodeValue(std::string_view text, bool& value, char separator) {
    auto payload = PayloadOf(text, 'B', separator);
    // An absent payload differs from both texts, so it fails here too.
    if (payload != "t" && payload != "f") return false;
    value = payload == "t";
    return true;
}

bool DecodeValue(std::string_view text, int& value, char separator) {
    auto payload = PayloadOf(text, 'N', separator);
    auto number = payload ? WholeNumber(*payload) : std::nullopt;
    if (number) value = *number;
    return number.has_value();
}

bool DecodeValue(std::string_view text, double& value, char separator) {
    auto payload = PayloadOf(text, 'N', separator);
    double number = payload ? TextToNumber(*payload) : std::nan("");
    if (std::isnan(number)) return false;
    value = number;
    return true;
}

bool DecodeValue(std::string_view text, std::string& value, char separator) {
    auto payload = PayloadOf(text, 'S', separator);
    if (!payload) return false;
    value = Unescape(*payload);
    return true;
}

// Each kind has its own letter, so no text fits two of the tries. The clip also takes "U%", which
// leaves the pointer null and gives an empty Value. Records and lists, such as "I%12", are
// refused.
bool DecodeValue(std::string_view text, Value& value, char separator) {
    bool flag = false;
    double number = 0;
    std::string words;
    stage::Clip* clip = nullptr;
    if (DecodeValue(text, flag, separator))
        value = flag;
    else if (DecodeValue(text, number, separator))
        value = number;
    else if (DecodeValue(text, words, separator))
        value = words;
    else if (DecodeValue(text, clip, separator))
        value = clip ? Value(clip) : Value();
    else
        return false;
    return true;
}

bool DecodeValue(std::string_view text, stage::Clip*& clip, char separator) {
    auto path = PayloadOf(text, 'M', separator);
    if (!path && text != EncodeNothing(separator)) return false;
    clip = path ? engine->Root->Find(std::string(*path)) : nullptr;
    // A task may go on with a clip that its parent shows no longer: nobody sees what it does.
    if (path && !clip) clip = engine->Stage->MakeEmpty("");
    return true;
}

// The argument only picks the overload and is not read, so null will do. The letters must differ
// from each other and from A, B, M, N, S and U, so that a field of one kind cannot take a value of
// another. Stored games hold them, so a changed letter makes those games unreadable.
RecordTable<objItem> TableOf(const objItem*) { return {'I', engine->Items}; }
RecordTable<objScene> TableOf(const objScene*) { return {'E', engine->Scenes}; }
RecordTable<objTask> TableOf(const objTask*) { return {'T', engine->Tasks}; }
RecordTable<objFriend> TableOf(const objFriend*) { return {'F', engine->Friends}; }
RecordTable<objVoice> TableOf(const objVoice*) { return {'V', engine->Voices}; }
RecordTable<objSortRule> TableOf(const objSortRule*) { return {'L', engine->SortRules}; }
RecordTable<objDialog> TableOf(const objDialog*) { return {'D', engine->Dialogs}; }
RecordTable<objMovieCharacter> TableOf(const objMovieCharacter*) {
    return {'O', engine->MovieCharacters};
}
RecordTable<objBlock> TableOf(const objBlock*) { return {'K', engine->DialogManager->Blocks}; }

#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace stage {
class Clip;
}

// What a task's parameter or a variable holds. "Nothing" differs from the empty text.
class Value {
public:
    Value() = default;
    Value(bool flag) : _held(flag) {}
    Value(int number) : _held(double(number)) {}
    Value(double number) : _held(number) {}
    Value(const char* text) : _held(std::string(text)) {}
    Value(std::string text) : _held(std::move(text)) {}
    Value(stage::Clip* clip) : _held(clip) {}
    // No other pointer is a flag.
    Value(const void*) = delete;

    bool IsNothing() const { return std::holds_alternative<std::monostate>(_held); }
    bool IsText() const { return std::holds_alternative<std::string>(_held); }
    bool IsNumber() const { return std::holds_alternative<double>(_held); }
    bool IsFlag() const { return std::holds_alternative<bool>(_held); }

    // Numbers without a tail ("8"), flags as "true" and "false", a clip as its instance name,
    // nothing as the empty text.
    std::string ToText() const;
    // Not a number when the text is none.
    double ToNumber() const;
    // True for true, for numbers but 0 and for texts but "" and "false".
    bool ToFlag() const;
    stage::Clip* ToClip() const;

    bool operator==(const Value&) const = default;

private:
    std::variant<std::monostate, bool, double, std::string, stage::Clip*> _held;
};

// The shortest decimal that reads back as the same number.
std::string NumberToText(double number);
// Blanks around the number are ignored; the empty text is not a number.
double TextToNumber(std::string_view text);
// Nothing but digits, and a minus in front of them.
std::optional<int> WholeNumber(std::string_view text);
// Halves go up, also below zero.
double Round(double number);

// ASCII letters only: all names are written in them.
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);
std::vector<std::string> Split(std::string_view text, char separator);
// Characters, not bytes.
size_t TextLength(std::string_view utf8);
// Whole entries of a list joined by ";". An empty list holds nothing.
bool ListContains(std::string_view list, std::string_view name);

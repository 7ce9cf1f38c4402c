// Numbers.h
// Numbers as text and back. None of it depends on the device's language.
#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Numbers
{
// Rounded to 7 significant digits, then to the given decimals, halves away from zero: 0.00005 -> "0.0001".
std::string Fixed(float value, int decimals);
std::string General(float value);                       // at most 7 digits, "1E-05" for very small and very large ones
std::optional<int64_t> ReadInt(std::string_view text);  // blanks around it are allowed, nothing else
std::optional<float> ReadFloat(std::string_view text);
std::string Guid();                                     // "3f2504e0-4f89-41d3-9a0c-0305e82c3301"
}

// One argument of Format.
class FormatValue
{
public:
    FormatValue(const char* text) : mText(text ? text : "") {}
    FormatValue(const std::string& text) : mText(text) {}
    FormatValue(std::string_view text) : mText(text) {}
    FormatValue(char character) : mText(1, character) {}
    FormatValue(bool value) : mText(value ? "True" : "False") {}
    FormatValue(float value);                               // as Numbers::General
    FormatValue(double value);                              // the same with 15 digits
    template <std::integral Whole> FormatValue(Whole value) : mText(std::to_string(value)), mIsNumber(true) {}

    std::string Text(std::string_view pattern = {}) const;  // pattern: "00", "0.00", or empty. Texts ignore it

private:
    std::string mText;
    bool mIsNumber = false;
};

// Replaces {0}, {1:0.00}, {2:000} at run time. A placeholder without an argument, and any other brace, stays as it is.
std::string FormatList(std::string_view text, const std::vector<FormatValue>& values);
template <class... Args> std::string Format(std::string_view text, const Args&... args)
{
    return FormatList(text, std::vector<FormatValue>{ FormatValue(args)... });
}

namespace Text
{
std::vector<std::string> Split(std::string_view text, std::string_view separator, bool dropEmpty = true);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string Replace(std::string_view text, std::string_view from, std::string_view to);
std::string Trim(std::string_view text);
std::string Lower(std::string_view text);               // A to Z only
std::string Upper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);
bool Contains(std::string_view text, std::string_view part);
std::u32string FromUtf8(std::string_view text);         // broken bytes become U+FFFD
std::string ToUtf8(std::u32string_view text);
}

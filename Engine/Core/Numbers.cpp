/*
 * Writes and reads numbers, fills placeholders in texts, and splits, changes and converts strings.
 * Floating-point values go through Decimal: Of spells the value out and rounds it to its
 * significant digits, then Fixed or General lays the digits out. A FormatValue becomes text when
 * it is made, and a pattern later reads that text back into a Decimal. Changes of case beyond A to
 * Z go from UTF-8 to whole characters and back.
 */
#include "Engine/Core/Numbers.h"

#include <algorithm>
#include <charconv>
#include <clocale>
#include <cmath>
#include <cstdlib>
#include <random>

namespace
{
constexpr std::string_view kBlanks = " \t\r\n\v\f";
constexpr int kFloatDigits = 7;
constexpr int kDoubleDigits = 15;

// The decimal digits of a number: 0.digits x 10^point. Rounding works on these, because halves
// go away from zero here, while the standard library gives them to the even neighbour.
struct Decimal
{
    std::string digits;
    int point = 0;
    bool negative = false;

    static Decimal Of(double value, int significant);
    static Decimal Read(std::string_view text);

    void Round(int count);
    bool isZero() const { return digits.find_first_not_of('0') == std::string::npos; }
    std::string Digits(int from, int to) const;                     // counted from the decimal point of 0.digits
    std::string Fixed(int wholeDigits, int decimals) const;
    std::string General(int significant) const;
};

Decimal Decimal::Of(double value, int significant)
{
    // With the digit before the point that makes 112, enough to spell out any float exactly, so
    // Round sees the true value and not one that was rounded before. The 16 more hold sign, point,
    // first digit and exponent.
    static constexpr int kAllDigitsOfAFloat = 111;
    char buffer[kAllDigitsOfAFloat + 16];
    const auto end = std::to_chars(buffer, buffer + sizeof(buffer), value, std::chars_format::scientific, kAllDigitsOfAFloat).ptr;
    Decimal result = Read({ buffer, end });
    result.Round(significant);
    return result;
}

// Of a text that this file wrote: -12, 0.25 or 1.5E-05.
Decimal Decimal::Read(std::string_view text)
{
    Decimal result;
    result.negative = text.starts_with('-');
    text.remove_prefix(result.negative);
    const size_t end = std::min(text.find_first_of("eE"), text.size());
    const size_t point = std::min(text.find('.'), end);
    if (end < text.size())
        result.point = std::atoi(std::string(text.substr(end + 1)).c_str());
    // The exponent counts from behind the first digit, point from before it: 1.5E-05 gives the
    // digits 15 and -5 + 1 = -4, which is 0.15 x 10^-4.
    result.point += static_cast<int>(point);
    result.digits = text.substr(0, point);
    if (point < end)
        result.digits += text.substr(point + 1, end - point - 1);

    // Round counts from the first digit that isn't zero, so zeros in front must go: 0.25 is read
    // as 025 with point 1 and becomes 25 with point 0. A zero ends up without digits.
    const size_t first = std::min(result.digits.find_first_not_of('0'), result.digits.size());
    result.digits.erase(0, first);
    result.point -= static_cast<int>(first);
    return result;
}

void Decimal::Round(int count)
{
    if (count >= static_cast<int>(digits.size()))
        return;
    // Here even the first digit lies more than one place below the last one kept, so nothing can
    // round up. With a count of 0 it still can: 0.5 becomes 1.
    if (count < 0)
        return digits.clear();
    const bool up = digits[static_cast<size_t>(count)] >= '5';
    digits.resize(static_cast<size_t>(count));
    if (!up)
        return;
    // Nines that would turn to zero are dropped, as Digits reads missing places as zero. If none
    // is left, the number gains a place: 996 to two digits is 1 with point 4, thus 1000.
    while (!digits.empty() && digits.back() == '9')
        digits.pop_back();
    if (!digits.empty())
    {
        ++digits.back();
        return;
    }
    digits = "1";
    ++point;
}

std::string Decimal::Digits(int from, int to) const
{
    std::string result;
    // Places before the first digit and behind the last one read as zero; Fixed gets its padding
    // on both sides from this.
    for (int i = from; i < to; ++i)
        result += i >= 0 && i < static_cast<int>(digits.size()) ? digits[static_cast<size_t>(i)] : '0';
    return result;
}

std::string Decimal::Fixed(int wholeDigits, int decimals) const
{
    Decimal rounded = *this;
    // As many digits as stand before the decimal point, plus the decimals: 12.345 with two has
    // point 2, keeps 4 digits and gives 12.35.
    rounded.Round(point + decimals);
    // Drops the sign as well, so that -0.001 with two decimals is 0.00 and not -0.00.
    if (rounded.isZero())
        rounded = Decimal();
    std::string text = rounded.negative ? "-" : "";
    // Starts left of the first digit when the whole part is too short: 5 with three whole digits
    // has point 1, reads places -2 to 0 and gives 005.
    text += rounded.Digits(rounded.point - std::max(rounded.point, wholeDigits), rounded.point);
    if (decimals > 0)
        text += '.' + rounded.Digits(rounded.point, rounded.point + decimals);
    return text;
}

std::string Decimal::General(int significant) const
{
    if (isZero())
        return "0";
    Decimal shortest = *this;
    shortest.digits.erase(shortest.digits.find_last_not_of('0') + 1);
    const int size = static_cast<int>(shortest.digits.size());
    const int exponent = point - 1;
    // Plain from 0.0001 up to the number of significant digits. With 7 of them 1234567 stays as it
    // is, while 10000000 has exponent 7 and becomes 1E+07. Fixed gets just the decimals that are
    // there, so it rounds nothing more.
    if (exponent > -5 && exponent < significant)
        return shortest.Fixed(1, std::max(0, size - point));

    const std::string power = std::to_string(std::abs(exponent));
    std::string text = negative ? "-" : "";
    text += shortest.digits[0];
    if (size > 1)
        text += '.' + shortest.digits.substr(1);
    return text + (exponent < 0 ? "E-" : "E+") + (power.size() < 2 ? "0" : "") + power;
}

std::string NameOfInfinite(double value)
{
    return std::isnan(value) ? "NaN" : value < 0 ? "-Infinity" : "Infinity";
}

std::string GeneralText(double value, int significant)
{
    return std::isfinite(value) ? Decimal::Of(value, significant).General(significant) : NameOfInfinite(value);
}
}

std::string Numbers::Fixed(float value, int decimals)
{
    return std::isfinite(value) ? Decimal::Of(value, kFloatDigits).Fixed(1, decimals) : NameOfInfinite(value);
}

std::string Numbers::General(float value)
{
    return GeneralText(value, kFloatDigits);
}

std::optional<int64_t> Numbers::ReadInt(std::string_view text)
{
    const std::string trimmed = Text::Trim(text);
    const char* begin = trimmed.data();
    const char* end = begin + trimmed.size();
    // from_chars takes a minus but no plus. The second check keeps +-5 from passing as -5.
    if (trimmed.size() > 1 && begin[0] == '+' && begin[1] != '-')
        ++begin;
    int64_t value = 0;
    const auto [stop, error] = std::from_chars(begin, end, value);
    // Fails on anything left over, such as 12a, and on what doesn't fit 64 bits.
    return error == std::errc() && stop == end ? std::optional(value) : std::nullopt;
}

std::optional<float> Numbers::ReadFloat(std::string_view text)
{
    // strtof would follow the program's locale, where the decimal point may be a comma. Made once
    // and kept until the program ends.
    static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);
    const std::string trimmed = Text::Trim(text);
    if (trimmed == "Infinity" || trimmed == "-Infinity")
        return trimmed[0] == '-' ? -HUGE_VALF : HUGE_VALF;
    // The library would also take hexadecimal numbers and names.
    if (trimmed.empty() || trimmed.find_first_not_of("0123456789+-.eE") != std::string::npos)
        return std::nullopt;
    char* stop = nullptr;
    const float value = strtof_l(trimmed.c_str(), &stop, plain);
    // Something like 1-2 leaves a rest, and 1e99 overflows to infinity; both give nothing.
    return *stop == '\0' && std::isfinite(value) ? std::optional(value) : std::nullopt;
}

std::string Numbers::Guid()
{
    // Not from the game's generator: two runs with the same seed still need different names.
    static std::random_device device;
    std::string text = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    // The 4 stays and y becomes 8, 9, a or b: the marks of a random (version 4) UUID.
    for (char& c : text)
        if (c == 'x' || c == 'y')
            c = "0123456789abcdef"[c == 'x' ? device() % 16 : 8 + device() % 4];
    return text;
}

FormatValue::FormatValue(float value) : mText(Numbers::General(value)), mIsNumber(std::isfinite(value)) {}

FormatValue::FormatValue(double value) : mText(GeneralText(value, kDoubleDigits)), mIsNumber(std::isfinite(value)) {}

std::string FormatValue::Text(std::string_view pattern) const
{
    const size_t point = std::min(pattern.find('.'), pattern.size());
    if (!mIsNumber || pattern.empty())
        return mText;
    // The zeros before the point are the least whole digits, those behind it the exact decimals:
    // 00.0 means 2 and 1, and 000 without a point 3 and 0.
    const size_t decimals = point < pattern.size() ? pattern.size() - point - 1 : 0;
    // Rounds the digits as written, not the exact value: the float 2.675 lies a little below that,
    // yet 0.00 makes it 2.68.
    return Decimal::Read(mText).Fixed(static_cast<int>(point), static_cast<int>(decimals));
}

// Reads "{1:0.00}" at the start of the text: its length, or 0 when there is no such placeholder.
static size_t ReadPlaceholder(std::string_view text, size_t& index, std::string_view& pattern)
{
    const size_t end = text.find('}');
    if (end == std::string_view::npos)
        return 0;
    const char* stop = text.data() + end;
    // Expects the opening brace at the front and skips it. The index is unsigned, so a minus
    // fails, as do empty braces.
    const auto [next, error] = std::from_chars(text.data() + 1, stop, index);
    if (error != std::errc() || (next != stop && *next != ':'))
        return 0;
    pattern = next == stop ? std::string_view() : std::string_view(next + 1, stop);
    const bool known = pattern.find_first_not_of("0.") == std::string_view::npos && std::count(pattern.begin(), pattern.end(), '.') <= 1;
    return known ? end + 1 : 0;
}

std::string FormatList(std::string_view text, const std::vector<FormatValue>& values)
{
    std::string result;
    while (!text.empty())
    {
        const size_t brace = std::min(text.find('{'), text.size());
        result += text.substr(0, brace);
        text.remove_prefix(brace);
        if (text.empty())
            break;
        size_t index = 0;
        std::string_view pattern;
        const size_t length = ReadPlaceholder(text, index, pattern);
        const bool filled = length > 0 && index < values.size();
        // If nothing fits, only the brace is taken and the search goes on right behind it: {{0}
        // gives a brace and then the value. Inserted values aren't searched for placeholders.
        result += filled ? values[index].Text(pattern) : "{";
        text.remove_prefix(filled ? length : 1);
    }
    return result;
}

std::vector<std::string> Text::Split(std::string_view text, std::string_view separator, bool dropEmpty)
{
    std::vector<std::string> parts;
    for (;;)
    {
        // An empty separator would be found at the front without end; the whole text is one part
        // instead.
        const size_t end = separator.empty() ? std::string_view::npos : text.find(separator);
        const std::string_view part = text.substr(0, end);
        if (!part.empty() || !dropEmpty)
            parts.emplace_back(part);
        if (end == std::string_view::npos)
            return parts;
        text.remove_prefix(end + separator.size());
    }
}

std::string Text::Join(const std::vector<std::string>& parts, std::string_view separator)
{
    std::string result;
    for (size_t i = 0; i < parts.size(); ++i)
    {
        if (i > 0)
            result += separator;
        result += parts[i];
    }
    return result;
}

std::string Text::Replace(std::string_view text, std::string_view from, std::string_view to)
{
    // Empty parts are kept, or neighbours would count once: aXXb with - for X is a--b. An empty
    // from leaves the text as it is.
    return Join(Split(text, from, false), to);
}

std::string Text::Trim(std::string_view text)
{
    const size_t first = text.find_first_not_of(kBlanks);
    return first == std::string_view::npos ? "" : std::string(text.substr(first, text.find_last_not_of(kBlanks) - first + 1));
}

static char LowerLetter(char c)
{
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
}

std::string Text::Lower(std::string_view text)
{
    std::string result(text);
    std::transform(result.begin(), result.end(), result.begin(), LowerLetter);
    return result;
}

// Of all Latin and Cyrillic letters; ß has no capital.
static char32_t UpperLetter(char32_t c)
{
    const auto isWithin = [c](char32_t first, char32_t last) { return c >= first && c <= last; };
    // 0xf7 is the division sign, in the midst of the letters.
    if (isWithin('a', 'z') || (isWithin(0xe0, 0xfe) && c != 0xf7) || isWithin(0x430, 0x44f))
        return c - 0x20;
    if (isWithin(0x450, 0x45f))
        return c - 0x50;
    if (c == 0xff)
        return 0x178;
    // Must come before the pairs below, which would make it 0x130, the capital with a dot.
    if (c == 0x131)
        return 'I';
    // Capital and small letter alternate here.
    const bool isOdd = c % 2 == 1;
    // Small letters are odd here, 0x101 to 0x100, and even in the ranges after it, 0x13a to 0x139.
    if (isWithin(0x100, 0x137) || isWithin(0x14a, 0x177))
        return isOdd ? c - 1 : c;
    if (isWithin(0x139, 0x148) || isWithin(0x179, 0x17e))
        return isOdd ? c : c - 1;
    return c;
}

std::string Text::Upper(std::string_view text)
{
    std::u32string result = FromUtf8(text);
    std::transform(result.begin(), result.end(), result.begin(), UpperLetter);
    return ToUtf8(result);
}

bool Text::EqualsIgnoringCase(std::string_view a, std::string_view b)
{
    // With both ends given, texts of different length are never equal.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](char x, char y) { return LowerLetter(x) == LowerLetter(y); });
}

bool Text::Contains(std::string_view text, std::string_view part)
{
    return text.find(part) != std::string_view::npos;
}

static constexpr char32_t kBrokenCharacter = 0xfffd;

static bool IsCharacter(char32_t c)
{
    // The range left out holds the surrogates, halves of UTF-16 pairs and no characters by
    // themselves.
    return c <= 0x10ffff && (c < 0xd800 || c > 0xdfff);
}

// Takes one character off the front.
static char32_t TakeCharacter(std::string_view& text)
{
    static constexpr char32_t kSmallest[] = { 0, 0x80, 0x800, 0x10000 };        // with that many following bytes
    const auto lead = static_cast<uint8_t>(text[0]);
    // The text must not be empty. 0x80 to 0xc1 can't begin a character in its shortest form, and
    // from 0xf5 on it would lie beyond 0x10ffff.
    const int following = lead < 0x80 ? 0 : lead >= 0xc2 && lead < 0xe0 ? 1 : lead >= 0xe0 && lead < 0xf0 ? 2 : lead >= 0xf0 && lead < 0xf5 ? 3 : -1;
    text.remove_prefix(1);
    if (following < 0)
        return kBrokenCharacter;
    char32_t character = following == 0 ? lead : lead & (0x3fu >> following);
    for (int i = 0; i < following; ++i)
    {
        // The byte that doesn't belong stays in the text and begins the next character: 0xc3 0x41
        // gives U+FFFD and then A.
        if (text.empty() || (static_cast<uint8_t>(text[0]) & 0xc0) != 0x80)
            return kBrokenCharacter;
        character = character << 6 | (static_cast<uint8_t>(text[0]) & 0x3f);
        text.remove_prefix(1);
    }
    // Refuses characters written with more bytes than they need, such as 0xe0 0x80 0x80 for 0.
    return character >= kSmallest[following] && IsCharacter(character) ? character : kBrokenCharacter;
}

std::u32string Text::FromUtf8(std::string_view text)
{
    std::u32string result;
    while (!text.empty())
        result += TakeCharacter(text);
    return result;
}

std::string Text::ToUtf8(std::u32string_view text)
{
    std::string result;
    for (char32_t c : text)
    {
        if (!IsCharacter(c))
            c = kBrokenCharacter;
        const int following = c < 0x80 ? 0 : c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
        static constexpr uint8_t kLead[] = { 0, 0xc0, 0xe0, 0xf0 };
        // The lead takes the top bits, each following byte six more: 0xe9 becomes 0xc3 0xa9.
        result += static_cast<char>(kLead[following] | c >> (6 * following));
        for (int i = following - 1; i >= 0; --i)
            result += static_cast<char>(0x80 | (c >> (6 * i) & 0x3f));
    }
    return result;
}

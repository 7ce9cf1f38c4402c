/*
 * Puts one number in place of a Thai letter with the marks behind it, and gives the letters back
 * for that number. Numbers count up from just behind the last code point of Unicode, 0x10ffff, and
 * are places in gStacks.
 */
#include "Engine/Text/LetterStacks.h"

#include <map>
#include <vector>

static constexpr char32_t kFirstNumber = 0x110000;

static bool IsCarrier(char32_t c) { return c >= 0x0e01 && c <= 0x0e2e; }
static bool IsMark(char32_t c) { return c == 0x0e31 || (c >= 0x0e33 && c <= 0x0e3a) || (c >= 0x0e47 && c <= 0x0e4e); }

// A text has some hundred different ones at most, so they're kept for good.
static std::map<std::u32string, char32_t, std::less<>> gNumbers;
// Views of the keys in gNumbers: they hold because a map doesn't move its entries, and none may be
// erased.
static std::vector<std::u32string_view> gStacks;

static char32_t NumberOf(std::u32string_view stack)
{
    if (const auto found = gNumbers.find(stack); found != gNumbers.end())
        return found->second;
    const auto number = kFirstNumber + static_cast<char32_t>(gStacks.size());
    gStacks.push_back(gNumbers.emplace(stack, number).first->first);
    return number;
}

std::u32string LetterStacks::Join(const std::u32string& text)
{
    std::u32string joined;
    for (size_t i = 0, end; i < text.size(); i = end)
    {
        end = i + 1;
        // A mark with no letter before it stays by itself.
        while (IsCarrier(text[i]) && end < text.size() && IsMark(text[end]))
            ++end;
        joined += end - i > 1 ? NumberOf(std::u32string_view(text).substr(i, end - i)) : text[i];
    }
    return joined;
}

std::u32string_view LetterStacks::Parts(char32_t letter)
{
    return letter < kFirstNumber ? std::u32string_view() : gStacks[letter - kFirstNumber];
}

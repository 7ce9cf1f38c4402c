// LineBreaks.h
// Where a text may be broken into lines, and the lines it gives at a width.
#pragma once

#include <string>
#include <vector>

struct TextLine
{
    size_t first = 0;
    size_t end = 0;                 // without the blanks at which it was broken
    float width = 0;
    bool endsParagraph = false;
};

namespace LineBreaks
{
// ZERO WIDTH SPACE: nothing is seen of it, but a line may be broken there. Texts have it between words in languages that
// write no blanks.
inline constexpr char32_t kWordEnd = 0x200b;

bool IsBlank(char32_t letter);
// Chinese and Japanese break between their characters, but a line doesn't begin with a full stop.
bool MayBreakBetween(char32_t before, char32_t after);
// Allowed there, too, but it looks better at a kWordEnd.
bool TearsWord(char32_t before, char32_t after);
// 'advances' has the way from each letter to the next. Always at least one line.
std::vector<TextLine> Break(const std::u32string& letters, const std::vector<float>& advances, float limit);
}

#include "Engine/Text/LineBreaks.h"

#include "Engine/Maths/Maths.h"

#include <algorithm>

namespace
{
// With their punctuation and wide Latin letters. Korean has blanks between its words, and breaks there.
bool IsIdeograph(char32_t c)
{
    return (c >= 0x2e80 && c <= 0x9fff) || (c >= 0xf900 && c <= 0xfaff) || (c >= 0xff00 && c <= 0xffef) || (c >= 0x20000 && c <= 0x3ffff);
}

bool IsOneOf(char32_t c, std::u32string_view set) { return set.find(c) != set.npos; }
bool NeverBegins(char32_t c)
{
    return IsOneOf(c, U"、。，．・·：；？！ー～〜—…‥％）］｝」』】〉》〕’”!?.,:;)]}%°々ゝゞヽヾぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ");
}
bool NeverEnds(char32_t c) { return IsOneOf(c, U"（［｛「『【〈《〔‘“([{"); }

bool IsInWord(char32_t c)
{
    const bool isLatin = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
    return isLatin || (c >= 0x3040 && c <= 0x30ff) || (c >= 0x3400 && c <= 0x9fff) || c >= 0x20000;
}

// Letters are taken one by one; the last place for a break is remembered, and gone back to when the line has become
// too long.
class Breaker
{
public:
    Breaker(const std::u32string& letters, const std::vector<float>& advances, float limit) : mLetters(letters), mAdvances(advances), mLimit(limit) {}

    std::vector<TextLine> Run()
    {
        while (mAt < mLetters.size())
            Take(mLetters[mAt]);
        Close(mInkEnd, mFilled, mAt, true);
        return std::move(mLines);
    }

private:
    void Take(char32_t letter)
    {
        if (letter == '\n')
            return Close(mInkEnd, mFilled, mAt + 1, true);
        if (LineBreaks::IsBlank(letter) || letter == LineBreaks::kWordEnd)
        {
            mLast = { mInkEnd, mAt + 1, mFilled };
            mPen += mAdvances[mAt++];
            return;
        }
        if (mAt > mFirst && LineBreaks::MayBreakBetween(mLetters[mAt - 1], letter))
            mLast = { mAt, mAt, mFilled };
        if (mPen + mAdvances[mAt] > mLimit && mLast.end > mFirst)
            return Close(mLast.end, mLast.width, mLast.next, false);
        mPen += mAdvances[mAt++];
        mFilled = mPen;
        mInkEnd = mAt;
    }

    void Close(size_t end, float width, size_t next, bool endsParagraph)
    {
        mLines.push_back({ mFirst, end, width, endsParagraph });
        mAt = mFirst = mInkEnd = mLast.end = next;
        mPen = mFilled = 0;
    }

    const std::u32string& mLetters;
    const std::vector<float>& mAdvances;
    float mLimit;
    std::vector<TextLine> mLines;
    size_t mAt = 0;
    size_t mFirst = 0;
    size_t mInkEnd = 0;             // behind the last letter that isn't a blank
    float mPen = 0;
    float mFilled = 0;              // up to there
    struct Break
    {
        size_t end = 0;
        size_t next = 0;            // where the next line begins
        float width = 0;
    };
    Break mLast;
};

// Weighs all ways to break a paragraph into as few lines as it takes: best behind a blank or a mark like 、。！？，, else
// at a word's end, and within a word only where nothing else is left. Lines of about the same length look better, too.
class Weigher
{
public:
    Weigher(const std::u32string& letters, const std::vector<float>& advances, float limit) : mLetters(letters), mAdvances(advances), mLimit(limit) {}

    void Add(size_t first, size_t end, std::vector<TextLine>& lines)
    {
        Collect(first, end);
        for (size_t at = 1; at < mPlaces.size(); ++at)
            Weigh(mPlaces[at], at);
        const size_t before = lines.size();
        for (size_t at = mPlaces.size() - 1; at > 0; at = mPlaces[at].from)
        {
            const Place& start = mPlaces[mPlaces[at].from];
            lines.push_back({ start.next, mPlaces[at].end, mPlaces[at].toEnd - start.toNext, at == mPlaces.size() - 1 });
        }
        std::reverse(lines.begin() + static_cast<std::ptrdiff_t>(before), lines.end());
    }

private:
    struct Place
    {
        size_t end = 0;             // of the line before it
        size_t next = 0;            // where the one behind it begins
        float toEnd = 0;            // from the paragraph's beginning
        float toNext = 0;
        float harm = 0;             // that a break does here
        float total = 0;            // of the best way up to here, which comes
        size_t from = 0;            // from that place
    };

    void Collect(size_t first, size_t end)
    {
        mPlaces = { { first, first } };
        float pen = 0;
        float filled = 0;
        size_t inkEnd = first;
        for (size_t at = first; at < end; ++at)
        {
            const char32_t letter = mLetters[at];
            const bool isBlank = LineBreaks::IsBlank(letter) || letter == LineBreaks::kWordEnd;
            const float harm = letter == LineBreaks::kWordEnd ? kWord : 0;
            if (isBlank && mPlaces.back().end == inkEnd)
                mPlaces.back() = { inkEnd, at + 1, filled, pen + mAdvances[at], harm };
            else if (isBlank)
                mPlaces.push_back({ inkEnd, at + 1, filled, pen + mAdvances[at], harm });
            else if (at > first && LineBreaks::MayBreakBetween(mLetters[at - 1], letter))
                mPlaces.push_back({ at, at, pen, pen, LineBreaks::TearsWord(mLetters[at - 1], letter) ? kTorn : 0 });
            pen += mAdvances[at];
            if (!isBlank)
            {
                filled = pen;
                inkEnd = at + 1;
            }
        }
        if (mPlaces.back().end == inkEnd && mPlaces.size() > 1)
            mPlaces.pop_back();                         // only blanks behind it
        mPlaces.push_back({ inkEnd, end, filled, pen });
    }

    void Weigh(Place& place, size_t at) const
    {
        place.total = Maths::kInfinity;
        for (size_t from = at; from-- > 0;)
        {
            const float width = place.toEnd - mPlaces[from].toNext;
            if (width > mLimit && from + 1 < at)
                return;
            const float empty = std::max(1 - width / mLimit, 0.f);
            const float total = mPlaces[from].total + kLine + place.harm + empty * empty;
            if (total < place.total)
            {
                place.total = total;
                place.from = from;
            }
        }
    }

    static constexpr float kLine = 1000;
    static constexpr float kTorn = 2;
    static constexpr float kWord = 0.2f;

    const std::u32string& mLetters;
    const std::vector<float>& mAdvances;
    float mLimit;
    std::vector<Place> mPlaces;
};
}

bool LineBreaks::IsBlank(char32_t letter) { return letter == ' ' || letter == '\t' || letter == 0x3000; }

bool LineBreaks::MayBreakBetween(char32_t before, char32_t after)
{
    return (IsIdeograph(before) || IsIdeograph(after)) && !IsBlank(before) && before != kWordEnd && !NeverBegins(after) && !NeverEnds(before);
}

bool LineBreaks::TearsWord(char32_t before, char32_t after) { return IsInWord(before) && IsInWord(after); }

std::vector<TextLine> LineBreaks::Break(const std::u32string& letters, const std::vector<float>& advances, float limit)
{
    std::vector<TextLine> lines = Breaker(letters, advances, limit).Run();
    const bool tears = std::ranges::any_of(lines, [&](const TextLine& line) {
        return line.first > 0 && line.first < line.end && TearsWord(letters[line.first - 1], letters[line.first]);
    });
    if (!tears)
        return lines;
    lines.clear();
    Weigher weigher(letters, advances, limit);
    for (size_t first = 0, end = 0; end <= letters.size(); first = end + 1)
    {
        end = std::min(letters.find('\n', first), letters.size());
        weigher.Add(first, end, lines);
        if (end == letters.size())
            break;
    }
    return lines;
}

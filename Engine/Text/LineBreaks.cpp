#include "Engine/Text/LineBreaks.h"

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

bool IsHiragana(char32_t c) { return c >= 0x3041 && c <= 0x309f; }
bool IsInWord(char32_t c) { return (c >= 0x3040 && c <= 0x30ff) || (c >= 0x3400 && c <= 0x9fff) || c >= 0x20000; }

// Letters are taken one by one; the last place for a break is remembered, and gone back to when the
// line has become too long. So is the last one that doesn't tear a phrase apart: it is taken when the
// line isn't much shorter then.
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
            mLast = mGood = { mInkEnd, mAt + 1, mFilled };
            mPen += mAdvances[mAt++];
            return;
        }
        if (mAt > mFirst && LineBreaks::MayBreakBetween(mLetters[mAt - 1], letter))
        {
            mLast = { mAt, mAt, mFilled };
            if (IsHiragana(mLetters[mAt - 1]) && !IsHiragana(letter))
                mGood = mLast;
        }
        if (mPen + mAdvances[mAt] > mLimit && mLast.end > mFirst)
        {
            const Break& best = mGood.end > mFirst && mGood.width > 0.6f * mLimit ? mGood : mLast;
            return Close(best.end, best.width, best.next, false);
        }
        mPen += mAdvances[mAt++];
        mFilled = mPen;
        mInkEnd = mAt;
    }

    void Close(size_t end, float width, size_t next, bool endsParagraph)
    {
        mLines.push_back({ mFirst, end, width, endsParagraph });
        mAt = mFirst = mInkEnd = mLast.end = mGood.end = next;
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
    Break mGood;
};
}

bool LineBreaks::IsBlank(char32_t letter) { return letter == ' ' || letter == '\t' || letter == 0x3000; }

bool LineBreaks::MayBreakBetween(char32_t before, char32_t after)
{
    if (IsBlank(before) || NeverBegins(after) || NeverEnds(before))
        return false;
    return IsIdeograph(before) || IsIdeograph(after);
}

// Japanese writes the ends of words in hiragana: behind them a phrase is over, mostly.
bool LineBreaks::TearsWord(char32_t before, char32_t after)
{
    return IsInWord(before) && IsInWord(after) && !(IsHiragana(before) && !IsHiragana(after));
}

std::vector<TextLine> LineBreaks::Break(const std::u32string& letters, const std::vector<float>& advances, float limit)
{
    return Breaker(letters, advances, limit).Run();
}

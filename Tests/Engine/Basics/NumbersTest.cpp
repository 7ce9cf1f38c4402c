/*
 * Checks how numbers become text and text becomes numbers, how placeholders are filled in, and how
 * strings are split, joined, trimmed and taken to and from UTF-8. The larger tests walk a table of
 * inputs with the exact result wanted, so a changed rule shows up as one failing row. An empty
 * optional in a table stands for text that must be refused.
 */
#include "Engine/Core/Numbers.h"

#include <gtest/gtest.h>

#include <cfloat>
#include <clocale>
#include <cmath>

TEST(NumberTexts, SavedFloatsHaveFourDecimals)
{
    // Seven significant digits are settled first: 1048576.5 fits a float exactly, yet comes out as
    // 1048577. Halves go away from zero, and 0.00005f, which is stored slightly below that value,
    // still gives 0.0001. A result that rounds to zero loses its minus sign.
    struct { float value; const char* text; } cases[] = {
        { 0.5f, "0.5000" },     { -12.25f, "-12.2500" },    { 3, "3.0000" },           { 0.00005f, "0.0001" },     { 0.00004f, "0.0000" },
        { 0.12345f, "0.1235" }, { -0.00001f, "0.0000" },    { 0.99996f, "1.0000" },    { 1234567.5f, "1234568.0000" },
        { 1048576.5f, "1048577.0000" },                     { -0.0f, "0.0000" },       { 9999.9999f, "10000.0000" },
        { FLT_MAX, "340282300000000000000000000000000000000.0000" },
    };
    for (auto& c : cases)
        EXPECT_EQ(Numbers::Fixed(c.value, 4), c.text) << c.value;
    // printf would give 2 here, as it takes an exact half to the even digit.
    EXPECT_EQ(Numbers::Fixed(2.5f, 0), "3");
}

TEST(NumberTexts, GeneralFormHasSevenDigits)
{
    // Exponents take over below 0.0001 and from eight digits before the point: 1234567 stays
    // plain, while 12345678 is rounded to 1.234568E+07.
    struct { float value; const char* text; } cases[] = {
        { 0, "0" },           { 1, "1" },        { -2.5f, "-2.5" },          { 0.1f, "0.1" },          { 100, "100" },
        { 0.0001f, "0.0001" }, { 0.00001f, "1E-05" }, { -1.5e-7f, "-1.5E-07" }, { 1234567, "1234567" }, { 12345678, "1.234568E+07" },
        { FLT_MAX, "3.402823E+38" }, { 1.f / 3, "0.3333333" }, { INFINITY, "Infinity" }, { NAN, "NaN" },
    };
    for (auto& c : cases)
        EXPECT_EQ(Numbers::General(c.value), c.text);
}

TEST(NumberTexts, AreReadStrictly)
{
    // Spaces around the number are allowed, other leftovers are not. Too large a value is refused,
    // but one too small for a float, such as 1e-60, reads as 0.
    struct { const char* text; std::optional<float> value; } floats[] = {
        { " 1.5 ", 1.5f }, { "+2", 2.f },    { "-.5", -.5f },          { "1E-05", 1e-5f },        { "3.402823E+38", 3.402823e38f }, { "1e-60", 0.f },
        { "1e60", {} },    { "", {} },       { "1,5", {} },            { "0x10", {} },            { "NaN", {} },                    { "1.5 2", {} },
        { "1e", {} },      { "--1", {} },    { "-Infinity", -INFINITY },
    };
    for (auto& c : floats)
        EXPECT_EQ(Numbers::ReadFloat(c.text), c.value) << c.text;

    // The smallest value still fits; one above the largest is refused instead of being wrapped or
    // clamped.
    struct { const char* text; std::optional<int64_t> value; } ints[] = {
        { "\t42\r\n", 42 }, { "+7", 7 }, { "-9223372036854775808", INT64_MIN }, { "9223372036854775808", {} }, { "", {} }, { "1.0", {} }, { "+-3", {} }, { "1 2", {} },
    };
    for (auto& c : ints)
        EXPECT_EQ(Numbers::ReadInt(c.text), c.value) << c.text;
}

TEST(NumberTexts, FillPlaceholders)
{
    EXPECT_EQ(Format("Clock: {0:00}:{1:00}", 7, 5), "Clock: 07:05");
    EXPECT_EQ(Format("{1} of {0}", std::string("ten"), 'x'), "x of ten");
    EXPECT_EQ(Format("{0:0.00}|{0:0}|{0:000}|{0}", 2.345f), "2.35|2|002|2.345");
    // The zeros count digits, not the sign, so -5 under 00 becomes -05.
    EXPECT_EQ(Format("{0:00} {1:0.0}", -5, uint64_t(12)), "-05 12.0");
    EXPECT_EQ(Format("{0}", 1e-6), "1E-06");
    EXPECT_EQ(Format("{0:0.0000}", 1e-6 + 1e-4), "0.0001");
    // A double can't hold these nineteen digits exactly, so whole numbers must not pass through
    // one.
    EXPECT_EQ(Format("{0:00}", INT64_MAX), "9223372036854775807");
    // A placeholder without an argument, an unknown name and an unclosed brace stay as they were
    // written.
    EXPECT_EQ(Format("{0} {1} {x} {", true), "True {1} {x} {");
    EXPECT_EQ(Format("{0}", "{0}"), "{0}");         // what was filled in is not read again
}

TEST(NumberTexts, GuidsDiffer)
{
    const std::string guid = Numbers::Guid();
    EXPECT_EQ(guid.size(), 36u);
    EXPECT_EQ(guid[8], '-');
    // In a random GUID this digit is the version, 4.
    EXPECT_EQ(guid[14], '4');
    EXPECT_NE(guid, Numbers::Guid());
}

TEST(Texts, AreSplitAndJoined)
{
    using List = std::vector<std::string>;
    EXPECT_EQ(Text::Split("2,,5,", ","), (List{ "2", "5" }));
    // With false the empty parts are kept, even the one after the last comma.
    EXPECT_EQ(Text::Split("2,,5,", ",", false), (List{ "2", "", "5", "" }));
    EXPECT_EQ(Text::Split("a|||b", "|||"), (List{ "a", "b" }));
    EXPECT_EQ(Text::Split("", ","), List());
    EXPECT_EQ(Text::Join({ "a", "b", "c" }, ", "), "a, b, c");
    EXPECT_EQ(Text::Replace("Cloud(Clone)(Clone)", "(Clone)", ""), "Cloud");
    // An empty search text would match everywhere, so it changes nothing.
    EXPECT_EQ(Text::Replace("aaa", "", "b"), "aaa");
    EXPECT_EQ(Text::Trim(" \t a b\n"), "a b");
    EXPECT_TRUE(Text::EqualsIgnoringCase("Default", "dEFAULT"));
    EXPECT_FALSE(Text::EqualsIgnoringCase("Default", "Defaul"));
}

TEST(Texts, SurviveBrokenUtf8)
{
    // One character each of one, two, three and four bytes.
    const std::string good = "a\u00e4\u20ac\U0001f411";
    EXPECT_EQ(Text::FromUtf8(good), U"a\u00e4\u20ac\U0001f411");
    EXPECT_EQ(Text::ToUtf8(Text::FromUtf8(good)), good);

    // An overlong slash, half a surrogate pair, a lone following byte, a cut-off character.
    struct { const char* bytes; std::u32string text; } cases[] = {
        { "\xc0\xaf!", U"\ufffd\ufffd!" }, { "\xed\xa0\x80!", U"\ufffd!" }, { "\x80!", U"\ufffd!" }, { "\xe2\x82", U"\ufffd" }, { "\xe2!", U"\ufffd!" },
    };
    // The two bytes of the overlong slash count as two errors, the three of the surrogate as one.
    // The ! after a broken character must not be swallowed with it.
    for (auto& c : cases)
        EXPECT_EQ(Text::FromUtf8(c.bytes), c.text);
    // One beyond the last code point, 0x10FFFF.
    EXPECT_EQ(Text::ToUtf8(U"\x110000"), "\ufffd");
}

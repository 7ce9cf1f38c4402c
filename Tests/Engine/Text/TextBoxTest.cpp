/*
 * Checks how text is measured, wrapped, anchored and drawn, from text boxes down to the line
 * breaker and the fonts beneath them. The box tests call a setter and read the measures back at
 * once, with no frame in between, so nothing may depend on a later update. The script tests go
 * past the box and give LineBreaks made-up advances, so their expected lines don't depend on a
 * font. The font tests look at advances, glyph boxes and the pixels from which a letter is drawn.
 */
#include "Engine/Assets/Assets.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Text/Font.h"
#include "Engine/Text/LetterStacks.h"
#include "Engine/Text/LineBreaks.h"
#include "Engine/Text/TextBox.h"
#include "Tests/Engine/Core/TestScene.h"

class TextBoxes : public EngineTest
{
protected:
    // At the default width of 100 the short texts here break only at their line feeds; tests of
    // wrapping give a width of their own.
    static TextBox& Make(const std::string& text, float width = 100)
    {
        auto* box = SceneObject::Create("Text")->Add<TextBox>();
        box->setText(text);
        box->setWidth(width);
        return *box;
    }
};

TEST_F(TextBoxes, AreMeasuredInTheCallThatChangesThem)
{
    TextBox& box = Make("Sheep");
    const float width = box.renderedWidth();
    EXPECT_GT(width, 1);
    EXPECT_FLOAT_EQ(box.renderedHeight(), 1);

    box.setText("Sheep Sheep");
    // Two words and the blank between them, so more than twice one word.
    EXPECT_GT(box.renderedWidth(), 2 * width);
    // Now exactly one word wide: each word fits, both together don't. The widest line is still one
    // word, so the rendered width is the same as at first.
    box.setWidth(width);
    EXPECT_EQ(box.lineCount(), 2);
    EXPECT_FLOAT_EQ(box.renderedWidth(), width);

    box.setLineHeight(1.5f);
    // Two lines of 1.5 make 3 in the box's own units. The rendered height has the scale in it: 3 *
    // 0.1 = 0.3.
    EXPECT_FLOAT_EQ(box.meshBounds().size().y, 3);
    box.transform()->setLocalScale(Vector3::one() * 0.1f);
    EXPECT_NEAR(box.renderedHeight(), 0.3f, 1e-5f);
    box.transform()->setLocalScale({});
    EXPECT_EQ(box.renderedWidth(), 0);
}

TEST_F(TextBoxes, HoldTheirTextWhenTheyTakeItsWidth)
{
    for (const float scale : { 1.f, 0.17f, 0.0312f })
    {
        TextBox& box = Make("Vierundzwanzig übermütige Schäfchen");
        box.transform()->setLocalScale(Vector3::one() * scale);
        // The rendered width is scaled, the box's width isn't, hence the division. Its result may
        // be off by a rounding error, and the last word must not fall to a second line for that.
        box.setWidth(box.renderedWidth() / scale);
        EXPECT_EQ(box.lineCount(), 1) << scale;
    }
}

TEST_F(TextBoxes, StandAroundTheirAnchor)
{
    // Left and top are shares of the text's size, counted from the offset with y upwards. The
    // middle anchor puts the top of three lines at 3 + 0.5 * 3 = 4.5.
    const struct { TextBox::AnchorX x; TextBox::AnchorY y; float left; float top; } cases[] = {
        { TextBox::AnchorX::kLeft, TextBox::AnchorY::kTop, 0, 0 },
        { TextBox::AnchorX::kCenter, TextBox::AnchorY::kMiddle, -0.5f, 0.5f },
        { TextBox::AnchorX::kRight, TextBox::AnchorY::kBottom, -1, 1 },
    };
    TextBox& box = Make("Three\nlines of\ntext");
    box.setOffset({ 2, 3, 0 });
    for (const auto& c : cases)
    {
        box.setAnchorX(c.x);
        box.setAnchorY(c.y);
        const Bounds bounds = box.meshBounds();
        EXPECT_NEAR(bounds.min().x, 2 + c.left * bounds.size().x, 1e-5f);
        EXPECT_NEAR(bounds.max().y, 3 + c.top * 3, 1e-5f);
    }
}

TEST_F(TextBoxes, BreakLinesWhereTheScriptAllowsIt)
{
    // There is at least one line, even without text, and an empty line between two line feeds
    // counts. A word that is too long sticks out of its line and pushes the next one down; a blank
    // at the end opens no new line.
    const struct { const char* text; float width; int lines; } cases[] = {
        { "", 5, 1 },
        { "one two", 0, 1 },                            // no width: no breaks
        { "one   two", 1.8f, 2 },
        { "one\n\ntwo", 100, 3 },
        { "Donaudampfschifffahrt", 1, 1 },              // a word stays whole
        { "Donaudampfschifffahrt ab", 1, 2 },
        { "one two ", 100, 1 },
    };
    for (const auto& c : cases)
        EXPECT_EQ(Make(c.text, c.width).lineCount(), c.lines) << c.text;

    TextBox& unwrapped = Make("one two three", 1);
    // Switched off after text and width are set, so lines that were broken already have to join
    // again.
    unwrapped.setWordWrap(false);
    EXPECT_EQ(unwrapped.lineCount(), 1);
}

TEST_F(TextBoxes, BreakEachScriptByItsRules)
{
    // All letters are one wide, and ZERO WIDTH SPACE is written as '_'.
    const struct { const char* text; float width; const char* lines; } cases[] = {
        { "羊が_草を_食べます。", 4, "羊が草を|食べま|す。" },                 // no line begins with a full stop
        { "羊が_お宝まで_歩くよ", 7, "羊がお宝まで|歩くよ" },                   // words stay whole where there's room
        { "羊を_3匹_集めよう", 6, "羊を3匹|集めよう" },
        { "ゲームー", 3, "ゲー|ムー" },
        { "羊は「メー」と", 3, "羊は|「メー」|と" },
        { "点击OK继续", 3, "点击|OK|继续" },
        { "こんにちは！モコだよ。", 7, "こんにちは！|モコだよ。" },            // names stay whole, and sentences
        { "看段短片，經驗值會漲得更快！", 9, "看段短片，|經驗值會漲得更快！" },
        { "양 떼가 왔어요", 5, "양 떼가|왔어요" },                          // Korean words stay whole
        { "양떼가왔어요", 4, "양떼가왔어요" },
        { "ฝูง_แกะ_มา", 6, "ฝูงแกะ|มา" },
        { "ฝูงแกะมา", 4, "ฝูงแกะมา" },
        { "si bon\u00a0!", 4, "si|bon\u00a0!" },                      // a blank that keeps its words together
    };
    for (const auto& c : cases)
    {
        // Joined before measuring, so that a letter and the marks stacked on it take one advance.
        std::u32string letters = LetterStacks::Join(Text::FromUtf8(c.text));
        std::vector<float> advances;
        for (char32_t& letter : letters)
        {
            letter = letter == '_' ? LineBreaks::kWordEnd : letter;
            // One advance for each letter, in the same order. The end of a word allows a break but
            // takes no room.
            advances.push_back(letter == LineBreaks::kWordEnd ? 0 : 1);
        }
        std::string lines;
        for (const TextLine& line : LineBreaks::Break(letters, advances, c.width))
        {
            lines += lines.empty() ? "" : "|";
            // A line's end is exclusive, and the blank at a break belongs to neither line. Stacked
            // letters are taken apart again, as the expected lines are written in plain ones.
            for (const char32_t letter : letters.substr(line.first, line.end - line.first))
                if (letter != LineBreaks::kWordEnd)
                    lines += Text::ToUtf8(LetterStacks::Parts(letter).empty() ? std::u32string(1, letter) : std::u32string(LetterStacks::Parts(letter)));
        }
        EXPECT_EQ(lines, c.lines);
    }
}

TEST_F(TextBoxes, AreCopiedWithTheirTextAndGoTheirOwnWay)
{
    TextBox& box = Make("Wool");
    TextBox* copy = CopyOf(&box);
    EXPECT_FLOAT_EQ(copy->renderedWidth(), box.renderedWidth());
    // Changed only after copying: a text or measure shared by both would show in the copy.
    box.setText("Wool and more");
    EXPECT_EQ(copy->text(), "Wool");
    EXPECT_LT(copy->renderedWidth(), box.renderedWidth());
}

TEST_F(TextBoxes, KeepTheirMeasuresWhenTheirFontIsGone)
{
    Font* font = Font::FromFile("Fonts/CherryBomb-Regular.otf", 0.8f);
    TextBox& box = Make("1234");
    const float usual = box.renderedWidth();
    box.setFont(font);
    EXPECT_GT(box.renderedWidth(), usual);
    // The box still uses the font here. It has to measure with its usual one again, without being
    // told.
    DestroyNow(font);
    EXPECT_FLOAT_EQ(box.renderedWidth(), usual);
}

using Fonts = TextBoxes;

TEST_F(Fonts, TakeMissingLettersFromElsewhere)
{
    const Font* font = Font::Default();
    // A loop over a literal also visits its closing zero, which is let through as 1.
    for (const char32_t letter : U"äöüÄÖÜßéñ€1☃")
        EXPECT_GT(letter ? font->Advance(letter) : 1, 0) << static_cast<int>(letter);
    // A code point for private use that has no letter is as wide as the question mark.
    EXPECT_EQ(font->Advance(0x10fffd), font->Advance('?'));
}

// A tone steps up when there is a vowel below it, and both are drawn over their letter.
TEST_F(Fonts, StackTheMarksOfThai)
{
    Font* font = Font::FromFile("Fonts/Thai-Small.ttf");
    const auto draw = [font](const char32_t* text) {
        const std::u32string joined = LetterStacks::Join(text);
        // An ASSERT can't stand in a lambda that returns a value.
        EXPECT_EQ(joined.size(), 1u);
        return std::pair(font->Draw(joined[0]).box, font->Advance(joined[0]));
    };
    const auto [plain, plainWidth] = draw(U"ท");
    const auto [vowel, vowelWidth] = draw(U"ที");
    const auto [tone, toneWidth] = draw(U"ที่");
    // Each mark has to rise clearly above the one below, while the advance stays that of the bare
    // letter.
    EXPECT_GT(vowel.yMax(), plain.yMax() + 0.05f);
    EXPECT_GT(tone.yMax(), vowel.yMax() + 0.05f);
    EXPECT_FLOAT_EQ(toneWidth, plainWidth);
    EXPECT_FLOAT_EQ(vowelWidth, plainWidth);
    EXPECT_EQ(font->Advance(LineBreaks::kWordEnd), 0);
}

TEST_F(Fonts, ThatCannotBeReadLeaveTextsReadable)
{
    const std::string folder = testing::TempDir();
    Files::WriteText(folder + "broken.ttf", "this is no font");
    // The folder is shared by the whole process. Unless it is put back, later tests look for their
    // fonts in the temporary one.
    const std::string assets = Files::AssetsFolder();
    Files::SetAssetsFolder(folder);
    for (const char* file : { "broken.ttf", "missing.ttf" })
        EXPECT_GT(Font::FromFile(file)->Advance('a'), 0) << file;
    Files::SetAssetsFolder(assets);
}

TEST_F(Fonts, AreResourcesWithTheirMaps)
{
    for (const std::string name : { "latin_small", "latin_big", "numbers_small", "numbers_big" })
    {
        auto* font = Assets::Resource<Font>("Localization/CCFonts/" + name);
        ASSERT_TRUE(font) << name;
        // The same object, not just an equal picture.
        EXPECT_EQ(Assets::Resource<Texture>("Localization/DistanceMaps/" + name), font->picture()) << name;
    }
}

TEST_F(Fonts, DrawDistancesAroundEachLetter)
{
    const Font::Letter letter = Font::Default()->Draw('I');
    ASSERT_TRUE(letter.map);
    EXPECT_EQ(letter.map, Font::Default()->picture());
    const Image map = letter.map->Read();
    // Takes shares of the letter's rectangle, from 0 to 1, and reads the red channel of the pixel
    // there.
    const auto at = [&](float x, float y) {
        const Vector2 uv(letter.uv.x + letter.uv.width * x, letter.uv.y + letter.uv.height * y);
        return map.GetPixel(FloorToInt(uv.x * static_cast<float>(map.width())), FloorToInt(uv.y * static_cast<float>(map.height()))).r;
    };
    EXPECT_GT(at(0.5f, 0.5f), 0.6f);
    EXPECT_LT(at(0, 0.5f), 0.1f);
    EXPECT_FALSE(Font::Default()->Draw(' ').map);
}

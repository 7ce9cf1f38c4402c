// The texts of all languages that the game speaks, and the letters to write them with.

#include "Engine/Core/Numbers.h"
#include "Engine/Files/Files.h"
#include "Engine/Text/LetterStacks.h"
#include "Engine/Text/LineBreaks.h"
#include "Engine/Text/Typeface.h"
#include "Scripts/Localization/LanguageTable.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <regex>
#include <set>

namespace
{
// The first of each pair names the text file and the locale, the second begins the names of the
// font files. So "zh_TW" reads zh_TW.txt and needs chinese_trad_big.font and
// chinese_trad_small.font.
const std::pair<const char*, const char*> kLanguages[] = {                  // and their fonts
    { "en", "latin" }, { "de", "latin" }, { "es", "latin" }, { "it", "latin" }, { "nl", "latin" }, { "pt", "latin" }, { "fr", "french" }, { "tr", "turkish" },
    { "ru", "cyrillic" }, { "th", "thai" }, { "ja", "japanese" }, { "ko", "korean" }, { "zh", "chinese_simpl" }, { "zh_TW", "chinese_trad" },
};
const std::string kFolder = "Resources/Localization/";

// The path starts at the assets folder, so "../" leads out of it. A file that can't be read fails
// the test by its name, but the caller goes on with the text as it is.
std::string Read(const std::string& file)
{
    std::string text;
    EXPECT_TRUE(Files::ReadText(Files::AssetsFolder() + file, text)) << file;
    return text;
}

// Keeps the order of the file and keys that come twice, as the search for doubles needs them. In a
// line that begins with "T_LOADING" in quotes, the closing quote is at 10, so 9 letters from
// position 1 are the key.
std::vector<std::string> KeysOf(const std::string& language)
{
    std::vector<std::string> keys;
    for (const std::string& line : Text::Split(Read(kFolder + language + ".txt"), "\n"))
        if (line.starts_with('"'))
            keys.push_back(line.substr(1, line.find('"', 1) - 1));
    return keys;
}

std::set<std::string> Placeholders(const std::string& text)
{
    // The pattern also takes an opening brace that isn't closed and a closing one that stands
    // alone, so a damaged placeholder differs from the English one. As a set, the result ignores
    // order and repetition: a translation may move "{0}" behind "{1}".
    static const std::regex placeholder("\\{[^}]*\\}?|\\}");
    return { std::sregex_token_iterator(text.begin(), text.end(), placeholder), std::sregex_token_iterator() };
}

// "zh_TW" is cut into "zh" and "TW", and "de" into "de" and an empty country.
LanguageTable TextsOf(const std::string& language)
{
    LanguageTable table;
    table.Load("Localization", kzutil::Locale(language.substr(0, 2), language.size() > 2 ? language.substr(3) : ""));
    return table;
}

std::string FontFile(const std::string& font)
{
    // Takes the first "file" entry of the font description, or gives an empty name when there is
    // none.
    static const std::regex file("\"file\": \"([^\"]*)\"");
    const std::string text = Read(kFolder + "CCFonts/" + font + ".font");
    std::smatch match;
    return std::regex_search(text, match, file) ? match[1].str() : "";
}
}

TEST(ShippedTexts, AreAllThereInEveryLanguage)
{
    const std::vector<std::string> keys = KeysOf("en");
    // With hardly any English keys, the loops below would have next to nothing to compare and
    // would pass.
    EXPECT_GT(keys.size(), 900u);
    const LanguageTable english = TextsOf("en");
    for (const auto& [language, fonts] : kLanguages)
    {
        // Sorting brings equal keys next to each other for adjacent_find, and binary_search below
        // needs the order too.
        std::vector<std::string> own = KeysOf(language);
        std::ranges::sort(own);
        EXPECT_EQ(std::ranges::adjacent_find(own), own.end()) << language << " has a key twice";
        const LanguageTable table = TextsOf(language);
        for (const std::string& key : keys)
        {
            EXPECT_TRUE(std::ranges::binary_search(own, key)) << language << " lacks " << key;
            EXPECT_EQ(Placeholders(table.Get(key)), Placeholders(english.Get(key))) << language << ' ' << key;
        }
        // The other direction. The English keys are still in the order of their file, hence the
        // plain search.
        for (const std::string& key : own)
            EXPECT_TRUE(std::ranges::find(keys, key) != keys.end()) << language << " has " << key << ", which English lacks";
    }
}

TEST(ShippedTexts, HaveTheirKeysInStrings)
{
    // Looks for the exact spelling of the declaration, such as [] = "T_LOADING"; so different
    // spacing counts as lacking.
    const std::string declared = Read("../Scripts/Localization/Strings.h");
    for (const std::string& key : KeysOf("en"))
        EXPECT_NE(declared.find("[] = \"" + key + "\";"), std::string::npos) << "Strings.h lacks " << key;
}

// When this fails, run Tools/CutFonts.py.
TEST(ShippedTexts, HaveAPictureForEveryLetter)
{
    for (const auto& [language, fonts] : kLanguages)
    {
        const LanguageTable table = TextsOf(language);
        // Upper case can call for letters that the text itself doesn't have, so both forms are
        // collected. Stacks are joined first, because a joined stack is looked up in the typeface
        // as one letter.
        std::set<char32_t> letters;
        for (const std::string& key : KeysOf(language))
            for (const std::string& text : { table.Get(key), table.Upper(table.Get(key)) })
                for (const char32_t letter : LetterStacks::Join(Text::FromUtf8(text)))
                    if (letter > ' ' && letter != LineBreaks::kWordEnd)
                        letters.insert(letter);
        for (const char* size : { "_big", "_small" })
        {
            Typeface* typeface = Typeface::Load(Files::AssetsFolder() + FontFile(fonts + std::string(size)));
            ASSERT_TRUE(typeface) << fonts << size;
            for (const char32_t letter : letters)
            {
                // Needed for the message: a joined stack is written as its parts, an ordinary
                // letter, which has none, as itself.
                const std::u32string_view stack = LetterStacks::Parts(letter);
                EXPECT_TRUE(typeface->Find(letter)) << fonts << size << " lacks " << Text::ToUtf8(stack.empty() ? std::u32string(1, letter) : std::u32string(stack));
            }
        }
    }
}

// Texts by their keys, and which file and fonts a device's language gets.

#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"
#include "Tests/Engine/Assets/TestAssets.h"

#include <cstdlib>

using kzutil::Language;
using kzutil::Locale;

// Writes small text files into an assets folder, loads them for a locale and compares what comes
// back. Loaded texts are shared by the static methods of Language, and a new load replaces them,
// so a test loads before it asks. A key without a text comes back as it is, which is how the tests
// recognize a missing entry. The last test is about fonts and takes the locale from the
// environment instead.
class LanguageTest : public AssetsTest
{
protected:
    static void LoadText(const std::string& text)
    {
        Write("Resources/Texts/en.txt", text);
        Language::Load("Texts", Locale::ENGLISH);
    }
};

TEST_F(LanguageTest, TakesTheNearestFile)
{
    for (const char* name : { "en", "de", "pt_BR", "zh", "zh_TW" })
        Write("Resources/Texts/" + std::string(name) + ".txt", "\"FILE\" = \"" + std::string(name) + "\";");
    // A file for language and country wins, then one for the language, then English. pt_PT gets
    // English, because a file for Brazil doesn't count for Portugal, while zh_HK shares the one
    // for zh_TW.
    const std::pair<const char*, const char*> cases[] = { { "de_AT", "de" }, { "pt_BR", "pt_BR" }, { "pt_PT", "en" }, { "", "en" }, { "de", "de" },
        { "zh_CN", "zh" }, { "zh_TW", "zh_TW" }, { "zh_HK", "zh_TW" } };
    for (const auto& [locale, file] : cases)
    {
        Language::Load("Texts", Locale(locale));
        EXPECT_EQ(Language::Get("FILE"), file) << locale;
    }
    // A folder without files empties the texts: the zh_TW entry from the last case must be gone.
    Language::Load("Nowhere", Locale::US);
    EXPECT_EQ(Language::Get("FILE"), "FILE");
}

TEST_F(LanguageTest, ReadsEntries)
{
    // Line ends may be of both kinds, and a text reaches to the last quote of its line, so quotes
    // inside need no escape.
    LoadText("// \"COMMENT\" \"not an entry\"\r\n"
             "\"PLAIN\" = \"A text\";\r\n"
             "\n"
             "\"QUOTES\" = \"Say \"baa\", please\";\n"
             "\"ESCAPES\" = \"a\\\\b\\nc\\td\\\"e\\xf\";\n"
             "\"LETTERS\" = \"caf\\u00e9 \\ud83d\\ude00 \\u12\";\n"
             "\"LAST\" = \"back\\\";\n"
             "\"HALF = 1\n"
             "\"ODD\" = \"a\\äb\"\n");
    const std::pair<const char*, const char*> cases[] = {
        { "COMMENT", "COMMENT" },
        { "PLAIN", "A text" },
        { "QUOTES", "Say \"baa\", please" },
        { "ESCAPES", "a\\b\nc\tdef" },
        { "LETTERS", "café 😀 12" },
        { "LAST", "back\\" },
        { "HALF = 1", "HALF = 1" },
        { "ODD", "ab" },
    };
    for (const auto& [key, text] : cases)
        EXPECT_EQ(Language::Get(key), text) << key;
}

TEST_F(LanguageTest, PutsValuesIn)
{
    LoadText(R"("AWAY" = "{distance} m, {distance} more, {other}";)");
    // The first string is the key, and names and values follow in pairs; a name without a value is
    // ignored. Values go in one after the other, so the {other} put in for distance is itself
    // replaced by 3.
    const std::pair<std::vector<std::string>, const char*> cases[] = {
        { { "AWAY", "distance", "12" }, "12 m, 12 more, {other}" },
        { { "AWAY", "distance" }, "{distance} m, {distance} more, {other}" },
        { { "AWAY", "distance", "{other}", "other", "3", "left" }, "3 m, 3 more, 3" },
        { { "{n} sheep", "n", "5" }, "5 sheep" },
        { {}, "" },
    };
    for (const auto& [values, text] : cases)
        EXPECT_EQ(Language::GetStringWithParams(values), text);
    EXPECT_EQ(Language::GetStringWithParams("AWAY", { { "distance", "1" }, { "other", "2" } }), "1 m, 1 more, 2");
}

TEST_F(LanguageTest, WritesCapitalsAsTheLanguageDoes)
{
    struct
    {
        const char* language;
        const char* text;
        const char* capitals;
        const char* title;
    } cases[] = {
        { "de", "öliges Schäfchen ß", "ÖLIGES SCHÄFCHEN ß", "Öliges Schäfchen ß" },
        { "fr", "œillet ÿ", "ŒILLET Ÿ", "Œillet ÿ" },
        { "ru", "ёжик Щука ђ", "ЁЖИК ЩУКА Ђ", "Ёжик Щука ђ" },
        { "tr", "iyi ışık şğ", "İYİ IŞIK ŞĞ", "İyi ışık şğ" },
        { "pl", "łąka žŽ", "ŁĄKA ŽŽ", "Łąka žŽ" },
        { "ja", "ひつじ", "ひつじ", "ひつじ" },
        { "en", "", "", "" },
    };
    // With a file of its own, even an empty one, a language is found by Load and doesn't fall back
    // to English.
    for (const auto& c : cases)
        Write("Resources/Texts/" + std::string(c.language) + ".txt", "");
    for (const auto& c : cases)
    {
        Language::Load("Texts", Locale(c.language, ""));
        EXPECT_EQ(Language::Upper(c.text), c.capitals);
        EXPECT_EQ(Language::Capitalized(c.text), c.title);
    }
}

TEST_F(LanguageTest, CountriesWinOverLanguagesInTheChoiceOfFonts)
{
    const char* const chinese = "zh=chinese_simpl\r\nzh_TW=chinese_trad\r\n";
    const char* const turned = "zh_TW=chinese_trad\nzh=chinese_simpl\n";
    struct
    {
        const char* locale;
        const char* mapping;
        // Without a matching line the fonts are latin. Another country's line doesn't match, nor
        // do lines with spaces around the sign or with two signs, and the locale C counts as
        // English.
        const char* fonts;
    } cases[] = {
        { "zh_TW", chinese, "chinese_trad" },
        { "zh_TW", turned, "chinese_trad" },
        { "zh_CN", turned, "chinese_simpl" },
        { "pt_BR", "pt_PT=french", "latin" },
        { "ru_RU", "ru = cyrillic\nru=a=b", "latin" },
        { "C", "en=english", "english" },
    };
    const char* old = std::getenv("LC_ALL");
    // The text is copied, as the pointer may no longer be good once the variable is set. At the
    // end the pointer is just tested for null, to tell an unset variable from an empty one.
    const std::string kept = old ? old : "";
    for (const auto& c : cases)
    {
        // Each file is read once: the next case has its own folder.
        const std::string assets = Files::AssetsFolder();
        Files::SetAssetsFolder(assets + "case" + std::to_string(&c - cases));
        Write("Resources/Localization/Config/languagemapping.txt", c.mapping);
        setenv("LC_ALL", c.locale, 1);
        EXPECT_EQ(BitmapManager::GetCMap(), c.fonts) << c.locale;
        // Set back in each round, or the next folder's name would be built on this one's.
        Files::SetAssetsFolder(assets);
    }
    old ? setenv("LC_ALL", kept.c_str(), 1) : unsetenv("LC_ALL");
}

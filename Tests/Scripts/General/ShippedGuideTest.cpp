// What ARCHITECTURE.md and HOWTO.md name is there, and every folder and setting is named there or in README.md.

#include "Engine/Core/Numbers.h"
#include "Engine/Files/Files.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <unordered_set>

namespace
{
std::string Root() { return Files::AssetsFolder() + "../"; }

std::string Read(const std::string& path)
{
    std::string text;
    EXPECT_TRUE(Files::ReadText(path, text)) << path;
    return text;
}

// Digits and the underscore count too. The cast is needed because isalnum is undefined for a
// negative char, such as a byte of a UTF-8 character can be.
bool IsLetter(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

// Cuts at everything that is no letter: "Scripts/Shop.h" gives Scripts, Shop and h.
template <class Call> void ForEachWord(const std::string& text, const Call& call)
{
    for (auto start = std::ranges::find_if(text, IsLetter); start != text.end();)
    {
        const auto end = std::find_if_not(start, text.end(), IsLetter);
        call(std::string(start, end));
        start = std::find_if(end, text.end(), IsLetter);
    }
}

// Visits what lies in the folders of the root, subfolders themselves included, but not files
// directly in the root. Hidden folders and those whose names start with "build" are left out.
template <class Call> void ForEachFile(const Call& call)
{
    for (const auto& top : std::filesystem::directory_iterator(Root()))
        if (const std::string name = top.path().filename(); top.is_directory() && !name.starts_with('.') && !name.starts_with("build"))
            for (const auto& entry : std::filesystem::recursive_directory_iterator(top))
                call(entry.path());
}

// What stands between two backquotes.
std::vector<std::string> QuotedIn(const std::string& page)
{
    std::vector<std::string> quoted;
    for (const std::string& line : Text::Split(Read(Root() + page), "\n"))
    {
        const std::vector<std::string> parts = Text::Split(line, "`", false);
        // In a line with two quoted names the parts are text, name, text, name, text, so the names
        // have odd indices. The last part is never taken, so a backquote that isn't closed adds
        // nothing.
        for (size_t i = 1; i + 1 < parts.size(); i += 2)
            quoted.push_back(parts[i]);
    }
    return quoted;
}
}

TEST(ShippedGuide, NamesWhatIsThere)
{
    std::unordered_set<std::string> known;
    ForEachFile([&](const std::filesystem::path& path) {
        // Names of files and folders count as known, and so does every word inside files with the
        // endings below, wherever it stands.
        ForEachWord(path.filename(), [&](const std::string& word) { known.insert(word); });
        const std::string ending = path.extension();
        if (ending == ".cpp" || ending == ".h" || ending == ".json" || ending == ".txt" || ending == ".py")
            ForEachWord(Read(path), [&](const std::string& word) { known.insert(word); });
    });
    for (const char* page : { "ARCHITECTURE.md", "HOWTO.md" })
        for (const std::string& quoted : QuotedIn(page))
        {
            // Examples of commands and of names aren't names.
            static const std::string examples[] = { " ", "--", "...", "NAME" };
            // An example is replaced by an empty text, so none of its words are looked up.
            const bool isExample = std::ranges::any_of(examples, [&](const std::string& part) { return Text::Contains(quoted, part); });
            ForEachWord(isExample ? "" : quoted, [&](const std::string& word) {
                EXPECT_TRUE(known.contains(word)) << page << " names '" << quoted << "', but there's no '" << word << "'";
            });
        }
}

TEST(ShippedGuide, KnowsEveryFolderAndSetting)
{
    const std::string guide = Read(Root() + "ARCHITECTURE.md");
    const std::string pages = guide + Read(Root() + "README.md");
    // Folders need a row in ARCHITECTURE.md itself, while a setting may be in either page.
    for (const auto& folder : std::filesystem::directory_iterator(Root() + "Scripts"))
        EXPECT_NE(guide.find("`" + folder.path().filename().string() + "/`"), guide.npos) << "ARCHITECTURE.md has no row for " << folder.path();
    ForEachFile([&](const std::filesystem::path& path) {
        const std::string source = path.extension() == ".cpp" && path.string().find("/Tests/") == std::string::npos ? Read(path) : "";
        for (const char* question : { "Settings::Flag(\"", "Settings::Text(\"", "Settings::Int(\"" })
            for (size_t at = source.find(question); at != source.npos; at = source.find(question, at + 1))
            {
                // The search text ends in a quote, so the first quote from here opens the name and
                // the next one closes it.
                const size_t start = source.find('"', at) + 1;
                const std::string name = source.substr(start, source.find('"', start) - start);
                // Only the opening backquote is asked for, so the page may go on after the name,
                // for instance with a value.
                EXPECT_NE(pages.find("`" + name), pages.npos) << path.filename() << " asks for the setting '" << name << "', which README.md doesn't have";
            }
    });
}

// The folders of the program lie in layers: what each may use is in the table of ARCHITECTURE.md.

#include "Engine/Core/Numbers.h"
#include "Engine/Files/Files.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

namespace
{
using Places = std::vector<std::string>;

// Compares beginnings only. The slash at the end of a place matters: "Host/" doesn't match a
// folder called "HostTools/".
bool IsIn(const std::string& file, const Places& places)
{
    return std::ranges::any_of(places, [&](const std::string& place) { return file.starts_with(place); });
}

// Goes through the sources in these folders and reports includes in quotes that lead neither into
// the same folder nor to an allowed place. Includes in angle brackets aren't looked at.
void ExpectToUseOnly(const Places& folders, const Places& allowed)
{
    const std::string root = Files::AssetsFolder() + "../";
    for (const std::string& folder : folders)
        for (const auto& entry : std::filesystem::recursive_directory_iterator(root + folder))
        {
            std::string text;
            if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp")
                continue;
            ASSERT_TRUE(Files::ReadText(entry.path(), text)) << entry.path();
            for (const std::string& line : Text::Split(text, "\n"))
                if (const std::string start = "#include \""; line.starts_with(start))
                {
                    // The closing quote is still at the end, which doesn't matter when only the
                    // beginning is compared.
                    const std::string used = line.substr(start.size());
                    EXPECT_TRUE(used.starts_with(folder) || IsIn(used, allowed)) << entry.path() << ": " << line;
                }
        }
}
}

TEST(Layers, UseOnlyThoseBelow)
{
    const Places services = { "CoreFramework/", "KZ.CoreFramework/", "KZ.ContentManagement/", "Configuration/", "AdManager/", "AnalyticsManager/",
        "CloudStorageManager/", "DialogManager/", "ExpansionFileManager/", "InterstitialManager/", "MoreGamesManager/", "SocialGamingManager/" };
    Places below = { "Engine/" };
    ExpectToUseOnly({ "Engine/" }, {});
    ExpectToUseOnly({ "Host/" }, below);
    // The list grows from layer to layer, so the order of the checks counts: Host is tested before
    // its own name and the services are added.
    below.push_back("Host/");
    below.insert(below.end(), services.begin(), services.end());
    Places ofTheGame = below;
    // The two places in Scripts are added to a copy, because only the services get this exception.
    ofTheGame.insert(ofTheGame.end(), { "Scripts/Localization/", "Scripts/General/Config.h" });
    ExpectToUseOnly(services, ofTheGame);
    ExpectToUseOnly({ "Scripts/" }, below);
}

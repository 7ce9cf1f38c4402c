// An achievement stands in four places: those who see it happen name it, the game counts it, so does the service, and the
// player reads what it is for.
#include "Configuration/GeneratedPluginConfigurations.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Files.h"
#include "KZ.CoreFramework/UserManager.h"
#include "Scripts/Localization/LanguageTable.h"
#include "Scripts/Player/AchievementManager.h"
#include "Tests/Engine/Core/TestScene.h"

#include <set>

class ShippedAchievements : public EngineTest
{
protected:
    // Without what they all begin with.
    static std::set<std::string> Named()
    {
        std::string source;
        EXPECT_TRUE(Files::ReadText(Files::AssetsFolder() + "../Scripts/Player/Achievements.h", source));
        std::set<std::string> names;
        for (const std::string& text : Text::Split(source, "\""))
            if (text.starts_with(kGame))
                names.insert(text.substr(kGame.size()));
        return names;
    }

    inline static const std::string kGame = "grp.com.kz.pellmoor2.";
    const std::map<std::string, KZ::AchievementConfiguration> atTheService = kzinternal::GeneratedPluginConfigurations::Achievements();
};

// Or the service would call one reached while the game still counts.
TEST_F(ShippedAchievements, TakeAsManyStepsAtTheService)
{
    const auto& manager = *SceneObject::Create("Manager")->Add<AchievementManager>();
    std::set<std::string> names = Named();
    EXPECT_GT(names.size(), 20u);
    for (const auto& [name, there] : atTheService)
        names.insert(name);
    for (const std::string& name : names)
    {
        const auto* here = manager.GetAchievementByIdentifier(kGame + name);
        const auto there = atTheService.find(name);
        EXPECT_TRUE(here) << "AchievementManager.cpp has no row for '" << name << "'";
        EXPECT_TRUE(there != atTheService.end()) << "GeneratedPluginConfigurations.cpp has no row for '" << name << "'";
        if (here && there != atTheService.end())
            EXPECT_EQ(here->steps, static_cast<int>(there->second.TotalSteps)) << name;
    }
}

TEST_F(ShippedAchievements, HaveATextForThePlayer)
{
    LanguageTable texts;
    texts.Load("Localization", kzutil::Locale::ENGLISH);
    for (const std::string& name : Named())
    {
        const std::string key = "T_ACHIEVEMENT_" + Text::Upper(name);
        EXPECT_NE(texts.Get(key), key) << "players would read this key";
    }
}

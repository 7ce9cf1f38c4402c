// Quests that the social-gaming service sets. Switched on by "services.quests".
#include "Engine/Core/Date.h"
#include "Engine/Core/Scenes.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/SocialQuestBalloon.h"
#include "Scripts/MessageSystem/ImportantMessageTypes/NewQuestImportantMessage.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "SocialGamingManager/SocialGamingManager.h"
#include "Tests/Play/Player.h"

#include <gtest/gtest.h>

// Two tests play the real game with the quest service on and automatic sign-in, and compare the
// number of quest balloons and of gems before and after. Both solve a quest by the same steps:
// empty the wool store, add wool, then wait for 3 more gems. The helpers look everything up in the
// running game at each call, so they need a player that has got as far as the pasture. One test
// follows a solved quest through a restart, the other moves the date on by a week.
static size_t Balloons() { return Scenes::All<SocialQuestBalloon>().size(); }
static int Gems() { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Gem); }
// Polls for up to 20 seconds of game time. No banner, or one with another title, counts as not
// yet.
static bool WaitForBanner(Player& player, const std::string& heading)
{
    return player.WaitUntil([&] {
        const auto* message = Scenes::First<NewQuestImportantMessage>();
        return message && message->title == heading;
    }, 20);
}

TEST(PlatformQuests, ABalloonPaysWhatWasCollected)
{
    Config::SetCloudStoragePopupShown(true);                    // who has signed in is asked about the cloud first
    Player player({ .settings = { { "services.quests", "true" }, { "host.signIn", "auto" } } });
    ASSERT_TRUE(player.StartPlaying());
    EXPECT_TRUE(WaitForBanner(player, "A new quest"));
    const size_t quests = Balloons();
    EXPECT_GT(quests, 0u);
    // Just one hanging may match the quest: an identifier that starts with "wool" needs Warm
    // active, and Happy and Green inactive.
    for (const SocialQuestBalloon* balloon : Scenes::All<SocialQuestBalloon>())
        for (const auto& [name, quest] : { std::pair("Warm", "wool"), std::pair("Happy", "stars"), std::pair("Green", "seeds") })
            EXPECT_EQ(balloon->object()->Find(std::string("Anchor/Hanging/") + name)->activeInTree(), balloon->quest()->QuestIdentifier.starts_with(quest)) << name;
    const int before = Gems();
    ResourceManager& purse = *GlobalGameObjects::ResourceManager();
    // Two rounds add 20 wool altogether, while the store, emptied before each, needs room for only
    // 10.
    for (int i = 0; i < 2; ++i)
    {
        purse.UseResource(Resource::Wool, purse.ResourceAmounts().at(Resource::Wool), false);
        purse.AddResource(Resource::Wool, 10, true);
    }
    EXPECT_TRUE(WaitForBanner(player, "Quest complete!"));
    EXPECT_TRUE(player.WaitUntil([&] { return Gems() == before + 3; }, 20));
    EXPECT_EQ(Balloons(), quests - 1);
    // The engine stops here, so purse isn't used from now on; Gems() looks the manager up anew.
    player.Restart();
    ASSERT_TRUE(player.StartPlaying());
    player.Wait(5);
    EXPECT_EQ(Balloons(), quests - 1) << "it stays solved";

    const int gems = Gems();
    SocialQuestBalloon::Pay(ResourcePackage({ 0, 1, 1, 200 }), { 0, 1, 0 });
    EXPECT_TRUE(player.WaitUntil([&] { return Gems() == gems + 200; }, 20)) << "more than can fly at once";
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}

TEST(PlatformQuests, AnotherWeekBringsOthersInTheirPlace)
{
    Config::SetCloudStoragePopupShown(true);
    Player player({ .settings = { { "services.quests", "true" }, { "host.signIn", "auto" } } });
    ASSERT_TRUE(player.StartPlaying());
    EXPECT_TRUE(WaitForBanner(player, "A new quest"));
    player.Wait(5);
    const size_t quests = Balloons();
    // Later frames count on from this date, because each one adds its length to Date::Now().
    Date::SetNow(Date::Now().AddDays(7));
    player.Wait(20);
    // New balloons that came without the old ones leaving would raise this number.
    EXPECT_EQ(Balloons(), quests);
    kzutil::SocialGamingManager::Instance()->Login();
    player.Wait(20);
    EXPECT_EQ(Balloons(), quests) << "signed in again";
    ResourceManager& purse = *GlobalGameObjects::ResourceManager();
    const int before = Gems();
    for (int i = 0; i < 2; ++i)
    {
        purse.UseResource(Resource::Wool, purse.ResourceAmounts().at(Resource::Wool), false);
        purse.AddResource(Resource::Wool, 10, true);
    }
    EXPECT_TRUE(player.WaitUntil([&] { return Gems() == before + 3; }, 30)) << "they can be solved";
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}

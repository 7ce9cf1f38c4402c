// What the player achieves is counted here and at the service; neither side loses it.
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Player/AchievementManager.h"
#include "Tests/Play/LivingPasture.h"

using AchievementsTest = LivingPastureTest;
using Achievement = kzutil::SocialGaming::Achievement;

static constexpr const char* kThunder = Achievements::GOD_OF_THUNDER;
static constexpr const char* kFlock = Achievements::SHEEP_COUNTER;
static constexpr const char* kClouds = Achievements::CLOUD_BURST;

TEST_F(AchievementsTest, AreCountedUntilTheyAreReached)
{
    AchievementManager& manager = *GlobalGameObjects::AchievementManager();
    // From here on the game counts by its own rows, as the service has delivered no list.
    manager.OnFailedToReceiveAchievements();
    const auto progress = [&](const char* name) { return manager.GetAchievementByIdentifier(name)->progress; };
    // The 26 steps of 1 end at 25: the count stops at the goal, and the last step adds nothing.
    for (int i = 0; i < 26; ++i)
        AchievementManager::AddProgress(kThunder, 1);
    EXPECT_EQ(progress(kThunder), 25);
    AchievementManager::SetProgress(kFlock, 3);
    // Progress is not lowered by SetProgress: after 3, the values 2, 0 and -1 leave it at 3.
    for (const int lower : { 2, 0, -1 })
        AchievementManager::SetProgress(kFlock, lower);
    EXPECT_EQ(progress(kFlock), 3);
    // A name without a row must neither crash nor pass in silence, so it leaves one problem to be
    // taken.
    AchievementManager::AddProgress("grp.com.kz.pellmoor2.unheardof", 1);
    EXPECT_EQ(player.TakeProblems().size(), 1u);
}

TEST_F(AchievementsTest, AreMergedWithTheServicesList)
{
    AchievementManager& manager = *GlobalGameObjects::AchievementManager();
    const auto progress = [&] { return manager.GetAchievementByIdentifier(kClouds)->progress; };
    manager.OnFailedToReceiveAchievements();
    AchievementManager::SetProgress(kClouds, 50);
    manager.RequestAchievementInformation();
    AchievementManager::AddProgress(kClouds, 1);                // while the answer is awaited
    manager.OnAchievementsReceived({ Achievement{ .AchievementIdentifier = kClouds, .Progress = 30 } });
    // The higher count wins: 50 and the 1 added while waiting make 51, which beats the service's
    // 30. The two sides are not summed, which would give 81.
    EXPECT_EQ(progress(), 51);
    // An entry the game doesn't know is passed over and leaves the known counts alone.
    manager.OnAchievementsReceived({ Achievement{ .AchievementIdentifier = "unheard of", .Progress = 30 } });
    EXPECT_EQ(progress(), 51);
}

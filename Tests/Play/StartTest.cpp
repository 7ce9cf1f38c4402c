/*
 * Plays the opening of the game through a simulated player and checks that it gets from the logos
 * to a playable state, again after a restart and again after a reload. IsPlayable is the condition
 * polled between these phases, and the list of problems must be empty after each one. A separate
 * test starts a seeded game with lessons on and checks where the first sheep appears on screen.
 */
#include "Tests/Play/Player.h"

#include "Engine/Files/Files.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"

#include <gtest/gtest.h>
#include <map>

namespace
{
bool IsPlayable()
{
    const SaveGameManager* manager = GlobalGameObjects::SaveGameManager();
    // Without a manager the answer is simply no, so WaitUntil can keep polling.
    return manager && manager->FinishedLoading();
}

std::map<std::string, std::string> Saves()
{
    std::map<std::string, std::string> saves;
    // saves[path] creates the entry before the read, so an unreadable file fails here but still
    // counts towards the size.
    for (const std::string& path : Files::List(Files::InternalFolder(), ".xml", false))
        EXPECT_TRUE(Files::ReadText(path, saves[path]));
    return saves;
}

// A start tells which saves it reads and which there aren't yet, and warns of nothing else.
std::vector<std::string> SurprisingWarnings(const Player& player)
{
    std::vector<std::string> warnings;
    for (const LogLine& line : player.log())
        if (line.level == LogLevel::kWarning && !line.text.starts_with("Loading ") && !line.text.starts_with("Savegame file "))
            warnings.push_back(line.text);
    return warnings;
}
}

TEST(Start, LeadsThroughLogosAndLoadingToAGameThatComesBack)
{
    Player player;
    player.Wait(1);
    player.Tap({ 640, 360 });                                   // skips the rest of the logos
    ASSERT_TRUE(player.WaitUntil(IsPlayable, 60));
    player.Wait(2);
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());

    player.Restart();
    const std::map<std::string, std::string> first = Saves();
    EXPECT_GE(first.size(), 3u);
    ASSERT_TRUE(player.WaitUntil(IsPlayable, 60));
    EXPECT_TRUE(SaveGameManager::loadedFromSavegame());
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());

    GlobalGameObjects::SaveGameManager()->ReloadGame();
    // IsPlayable may still hold just after the call, so polling at once could succeed before the
    // reload has begun.
    player.Wait(3);
    ASSERT_TRUE(player.WaitUntil(IsPlayable, 60));
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
    EXPECT_EQ(SurprisingWarnings(player), std::vector<std::string>());
}

// With this seed it stands at the end of the pasture.
TEST(Start, ANewcomerSeesTheFirstSheep)
{
    Player player({ .seed = 7, .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    const float place = player.PlaceOf(GlobalGameObjects::FlockManager()->mSheeps.front()->object()).x;
    // The bounds lie 440 to either side of x = 640.
    EXPECT_GT(place, 200);
    EXPECT_LT(place, 1080);
}

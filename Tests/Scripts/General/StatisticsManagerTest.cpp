/*
 * Feeds game events into the statistics and reads them back as text, the form in which the tokens
 * are kept. It covers values that may rise but not fall, the two records for the age of sheep, and
 * the way through a save: tokens to text, text to tokens, and a second manager filled from them.
 */
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/SaveGame/SaveGameValueSerializer.h"
#include "Tests/Engine/Core/TestScene.h"

using enum StatisticsManager::StatisticsTokenIdentifier;
using SaveGameValueSerializer::FromSaveGameValue;
using SaveGameValueSerializer::ToSaveGameValue;
using Tokens = std::vector<StatisticsManager::StatisticsToken>;

class StatisticsManagerTest : public EngineTest
{
protected:
    // The initializer runs for each test anew, so no test sees the numbers of another.
    StatisticsManager& statistics = *SceneObject::Create("StatisticsManager")->Add<StatisticsManager>();

    std::string Value(StatisticsManager::StatisticsTokenIdentifier identifier) const { return statistics.GetStatisticsTokenValue(identifier); }
};

TEST_F(StatisticsManagerTest, NumbersGrowAndNeverFall)
{
    statistics.UpdateStatisticsToken(LongestChainLightning, 5, false);
    statistics.UpdateStatisticsToken(LongestChainLightning, 3, false);
    EXPECT_EQ(Value(LongestChainLightning), "5");

    statistics.UpdateCollectedResources(Resource::Wool, 12000000);
    statistics.UpdateCollectedResources(Resource::Wool, 7);
    // A negative amount is ignored, so the sum stays at 12000000 + 7.
    statistics.UpdateCollectedResources(Resource::Wool, -4);
    EXPECT_EQ(Value(CollectedWool), "12000007");
    EXPECT_EQ(Value(CollectedStars), "0");

    // The total is 20 + 27 + 36 = 83 for the earlier levels plus 17, which makes 100. Level 1 with
    // 5 is below that and is ignored.
    statistics.UpdateExperience(4, 17);             // 20 + 27 + 36 for the levels before
    EXPECT_EQ(Value(Experience), "100");
    statistics.UpdateExperience(1, 5);
    EXPECT_EQ(Value(Experience), "100");
}

TEST_F(StatisticsManagerTest, TheOldestEverAndTheOldestAlive)
{
    // Negative ages count for the record by their size: 300 replaces 250.5, and 200 does not
    // replace 300.
    statistics.UpdateSheepAge("Dolly", -250.5f);
    statistics.UpdateSheepAge("Molly", -300);
    statistics.UpdateSheepAge("Polly", -200);
    EXPECT_EQ(Value(OldestSheep) + Value(OldestSheepAge), "Molly300");
    statistics.UpdateSheepAge("Polly", 200);
    // Unlike the record, the living pair follows the newer report, although 100 is less than 200.
    statistics.UpdateSheepAge("Lolly", 100);        // Polly is gone
    EXPECT_EQ(Value(OldestLivingSheep) + Value(OldestLivingSheepAge), "Lolly100");
}

TEST_F(StatisticsManagerTest, ComeBackFromASaveAndSurviveADamagedOne)
{
    statistics.UpdateSheepAge("Molly", -300.123f);
    const std::string saved = ToSaveGameValue(statistics.savedStatistics());
    // One line per token, name and value parted by a comma. The two lines compared here have 11
    // and 13 characters.
    EXPECT_EQ(saved.substr(0, 24), "GameDays,0\nExperience,0\n");

    auto& other = *SceneObject::Create("Other")->Add<StatisticsManager>();
    other.setSavedStatistics(FromSaveGameValue<Tokens>(saved));
    EXPECT_EQ(ToSaveGameValue(other.savedStatistics()), saved);
    // Lines with an unknown name, an age of 1E38, a word for a number or no value are skipped, and
    // reading goes on to SheepDeaths. Skipped or absent tokens keep what the first load set, so
    // Molly and her age remain.
    other.setSavedStatistics(FromSaveGameValue<Tokens>("GameDays,12\nNonsense,3\nOldestSheepAge,1E38\nExperience,many\nSolvedQuests\n,\nSheepDeaths,2"));
    EXPECT_EQ(other.GetStatisticsTokenValue(GameDays), "12");
    EXPECT_EQ(other.GetStatisticsTokenValue(Experience), "0");
    EXPECT_EQ(other.GetStatisticsTokenValue(SolvedQuests), "0");
    EXPECT_EQ(other.GetStatisticsTokenValue(SheepDeaths), "2");
    EXPECT_EQ(other.GetStatisticsTokenValue(OldestSheep), "Molly");
    EXPECT_EQ(other.GetStatisticsTokenValue(OldestSheepAge), statistics.GetStatisticsTokenValue(OldestSheepAge));
}

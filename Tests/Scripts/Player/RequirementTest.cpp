// What must be reached before an item can be bought.
#include "Engine/Core/EnumNames.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Player/EnvironmentRequirement.h"
#include "Scripts/Player/LevelRequirement.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/Pasture/PastureLimitter.h"
#include "Tests/Engine/Core/TestScene.h"

using enum ItemEnum;

namespace
{
// Holds the three objects whose state the cases below change: the player's level, the environments
// and the limit of the pasture. Requirements are asked for by item and look at the state at the
// time of the call.
class RequirementTest : public EngineTest
{
protected:
    RequirementTest()
    {
        // Must come before the three are created, or objects of an earlier test could still be
        // registered as the global ones.
        GlobalGameObjects::ResetAllGameObjects();
        player = SceneObject::Create("Player")->Add<PlayerStats>();
        environments = SceneObject::Create("Environments")->Add<EnvironmentsManager>();
        pasture = SceneObject::Create("Pasture")->Add<PastureLimitter>();
    }

    // One letter for each: fulfilled or not.
    static std::string Of(ItemEnum item)
    {
        // The letters follow the order of GetRequirements, so "ny" for ItemBarrow at level 2 means
        // that the first is unmet and the second met. An item without requirements gives an empty
        // text.
        std::string text;
        for (const auto& requirement : Requirement::GetRequirements(item))
        {
            EXPECT_EQ(requirement->mItemIdentifier, item);
            text += requirement->IsFulfilled() ? 'y' : 'n';
        }
        return text;
    }

    PlayerStats* player;
    EnvironmentsManager* environments;
    PastureLimitter* pasture;
};
}

TEST_F(RequirementTest, AllMustBeReached)
{
    using Place = Environments;
    using enum EnvironmentData::State;
    // Rows for the same item stand on both sides of a border: ItemWell in kPirate fails with 4
    // steps and passes with 5, and ItemTreeSeedling on the farm fails with -1 and passes with 0.
    // In kWinter even 9 steps don't help the seedling.
    const struct
    {
        ItemEnum item;
        int level;
        Place place;
        int steps;                              // of the pasture
        const char* reached;
    } cases[] = {
        { ItemCake, 1, Place::kFarm, -1, "" },
        { ItemBuySheep, 1, Place::kFarm, -1, "n" }, { ItemFountainOfYouth, 99, Place::kFarm, 9, "n" },
        { ItemWater, 3, Place::kFarm, -1, "y" }, { ItemSexChange, 3, Place::kFarm, -1, "n" }, { ItemColorDarkBlue, 30, Place::kFarm, -1, "y" },
        { ItemBarrow, 2, Place::kFarm, -1, "ny" }, { ItemBarrow, 3, Place::kFarm, -1, "yy" }, { ItemSaddle, 24, Place::kFarm, -1, "yn" },
        { ItemTreeSeedling, 1, Place::kFarm, -1, "n" }, { ItemTreeSeedling, 1, Place::kFarm, 0, "y" }, { ItemTreeSeedling, 1, Place::kWinter, 9, "n" },
        { ItemWell, 1, Place::kPirate, 4, "n" }, { ItemWell, 1, Place::kPirate, 5, "y" },
        { ItemSaber, 1, Place::kPirate, 1, "yy" }, { ItemSaber, 1, Place::kFarm, 1, "nn" },
    };
    for (const auto& c : cases)
    {
        player->SetLevel(c.level);
        environments->SetCurrentEnvironment(c.place);
        // Exactly one of the four is active, the rest are only buyable. All are set again for each
        // case, because the objects live on from one case to the next.
        for (const Place place : { Place::kFarm, Place::kPirate, Place::kWildWest, Place::kWinter })
            environments->GetEnvironmentData(place).SetState(place == c.place ? kStateActive : kStateBuyable);
        pasture->mCurrentLimitRight = c.steps;
        EXPECT_EQ(Of(c.item), c.reached) << NameOf(c.item) << " at level " << c.level;
    }
}

TEST_F(RequirementTest, EnvironmentsOpenWithLevels)
{
    // The farm has no level to reach, so there is no requirement object at all, and callers have
    // to check before they ask for its level.
    EXPECT_FALSE(LevelRequirement::GetLevelRequirement(Environments::kFarm));
    EXPECT_EQ(LevelRequirement::GetLevelRequirement(Environments::kWinter)->GetLevel(), 4);
    EXPECT_EQ(LevelRequirement::GetRequirement(ItemInjection)->GetLevel(), 2);
    EXPECT_EQ(EnvironmentRequirement::GetRequirement(ItemHatCowboy)->GetEnvironment(), Environments::kWildWest);
}

// The player's purse.

#include "Engine/Core/ClassData.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Engine/Core/TestScene.h"

using Prices = ResourceManager::Prices;

// Checks the purse by itself, without counters or pickups: amounts and their limits, room kept for
// what is on its way, prices in gems, and what becomes of bad saved values. Each test starts with
// a fresh purse that holds 5 of everything and 50 gems, and most of the expected numbers follow
// from that. Limits start at 15 and rise in fixed steps to 100, while gems have practically none.
class ResourceManagerTest : public EngineTest
{
protected:
    ResourceManagerTest()
    {
        // The static price methods are given no purse, so nothing found in an earlier test may
        // linger when the new one is created.
        GlobalGameObjects::ResetAllGameObjects();
        purse = SceneObject::Create("Purse")->Add<ResourceManager>();
        Steps(1);
    }
    int Held(Resource resource) const { return purse->ResourceAmounts().at(resource); }
    // Writes the text straight into the saved field, past the checks that AddResource() makes.
    void Load(const char* property, const char* text) const { purse->classInfo().FindSaved(property)->read(*purse, text); }

    Ref<ResourceManager> purse;
};

TEST_F(ResourceManagerTest, ANewPlayerHasALittle)
{
    EXPECT_EQ(purse->ResourceAmounts(),
        (ResourceManager::Amounts{ { Resource::HappyStars, 5 }, { Resource::Wool, 5 }, { Resource::Wood, 5 }, { Resource::Petal, 5 }, { Resource::Gem, 50 } }));
}

TEST_F(ResourceManagerTest, WhatDoesNotFitIsLostAndNobodySpendsWhatHeLacks)
{
    std::vector<Resource> changed;
    purse->OnResourceChanged.Add([&](Resource resource) { changed.push_back(resource); });
    // 5 and 30 would be 35; the purse is filled to 15 and the rest is gone.
    purse->AddResource(Resource::Wool, 30, true);
    EXPECT_EQ(Held(Resource::Wool), 15);
    EXPECT_FALSE(purse->UseResource(Resource::Wool, 16, true));
    EXPECT_TRUE(purse->UseResource(Resource::Wool, 15, true));
    EXPECT_EQ(Held(Resource::Wool), 0);
    // Two reports, for the adding and for the use that worked; the refused one changes nothing and
    // says nothing.
    EXPECT_EQ(changed, (std::vector{ Resource::Wool, Resource::Wool }));

    // Added to the 50 gems, this would overflow an int; the amount stops at the largest one.
    purse->AddResource(Resource::Gem, 2147483647, false);
    EXPECT_EQ(Held(Resource::Gem), 2147483647);
}

TEST_F(ResourceManagerTest, PickupsOnTheirWayTakeUpRoom)
{
    purse->AddResource(Resource::Wool, 9, false);
    purse->AddTemporary(Resource::Wool, 1);
    // 14 held and 1 on its way fill the 15 places, but what is on its way can't be spent yet.
    EXPECT_TRUE(purse->IsAtResourceLimit(Resource::Wool));
    EXPECT_FALSE(purse->HasResource(Resource::Wool, 15));
    purse->RemoveTemporary(Resource::Wool, 1);
    // If this went down to -1, the 15 held below would count as 14 and the limit would not be
    // reached.
    purse->RemoveTemporary(Resource::Wool, 1);                      // there is none any more
    EXPECT_FALSE(purse->IsAtResourceLimit(Resource::Wool));
    purse->AddResource(Resource::Wool, 1, false);
    EXPECT_TRUE(purse->IsAtResourceLimit(Resource::Wool));
}

TEST_F(ResourceManagerTest, StorageGrowsStepByStepForGems)
{
    std::vector<int> prices;
    while (!purse->IsResourceStorageMaxed(Resource::Wood))
    {
        prices.push_back(purse->GetPriceForStorageUpgrade(Resource::Wood));
        purse->IncreaseLimit(Resource::Wood);
    }
    EXPECT_EQ(prices, (std::vector{ 12, 16, 24, 32, 40, 48, 56, 64, 72 }));
    // At 100 a further increase changes nothing, and the price is 0.
    purse->IncreaseLimit(Resource::Wood);
    EXPECT_EQ(purse->ResourceMax().at(Resource::Wood), 100);
    EXPECT_EQ(purse->GetPriceForStorageUpgrade(Resource::Wood), 0);
}

TEST_F(ResourceManagerTest, GemsReplaceWhatIsMissing)
{
    const Prices price = { { Resource::Wool, 8 }, { Resource::Wood, 3 }, { Resource::Petal, 6 } };
    // Wool lacks 8 - 5 = 3 and petals 6 - 5 = 1; wood is covered and doesn't appear. At one gem
    // for each missing piece that makes 4.
    EXPECT_EQ(ResourceManager::GetMissingResources(price), (Prices{ { Resource::Wool, 3 }, { Resource::Petal, 1 } }));
    EXPECT_EQ(ResourceManager::GetGemCostForMissingResources(price), 4);
    EXPECT_EQ(ResourceManager::GetMissingResourcesAsGemCosts(price), 4);
    EXPECT_EQ(ResourceManager::GetGemCostForMissingResource(Resource::Wool, 4), 0);
}

TEST_F(ResourceManagerTest, ALargerStorageIsOfferedOnceAMinute)
{
    EXPECT_TRUE(purse->ShouldRequestUpgrade(Resource::Wool));
    EXPECT_FALSE(purse->ShouldRequestUpgrade(Resource::Gem));
    purse->RequestStorageIncrease(Resource::Wool, false);
    // A request with false doesn't start the minute of waiting; one with true does.
    EXPECT_TRUE(purse->ShouldRequestUpgrade(Resource::Wool));
    purse->RequestStorageIncrease(Resource::Wool, true);
    EXPECT_FALSE(purse->ShouldRequestUpgrade(Resource::Wool));
    Steps(601);
    EXPECT_TRUE(purse->ShouldRequestUpgrade(Resource::Wool));
}

// Amounts are read before the limits.
TEST_F(ResourceManagerTest, DamagedSavesGiveUsableAmounts)
{
    Load("ResourceAmounts", "HappyStars 28,Wool -4,Wood 500,");
    Load("ResourceMax", "HappyStars 30,Wool 3,Wood 45,Petal 2147483647,Gem 15,");
    // The limits must be known before amounts can be cut: 28 stars are valid only because of the
    // 30 read after them.
    purse->OnLoad({});
    EXPECT_EQ(purse->ResourceAmounts(),
        (ResourceManager::Amounts{ { Resource::HappyStars, 28 }, { Resource::Wool, 0 }, { Resource::Wood, 40 }, { Resource::Petal, 5 }, { Resource::Gem, 50 } }));
    // Limits move to a valid step: 3 becomes 15, 45 becomes 40 and the petals' huge one 100, while
    // gems get their unlimited one back. The amounts follow: 500 wood are cut to 40, -4 wool
    // become 0, and petals and gems, absent from the text, keep what they had.
    EXPECT_EQ(purse->ResourceMax(), (ResourceManager::Amounts{ { Resource::HappyStars, 30 }, { Resource::Wool, 15 }, { Resource::Wood, 40 },
                                        { Resource::Petal, 100 }, { Resource::Gem, 2147483647 } }));
}

// Seedlings that become plants, and fruit that ripens.

#include "Engine/Core/EnumNames.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/Items/FruitTree.h"
#include "Scripts/Items/GrowingObject.h"
#include "Scripts/Items/PlantRainTarget.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Tests/Scripts/Items/ThingsTest.h"

// Plants seedlings and an apple tree through the pool, lets game time pass in steps of a tenth of
// a second, and checks what came of them. Seedlings are judged by counting pooled objects before
// and after the change, and by comparing the progress of a dry plant with a wet one. Waits add up
// within a test, so changing one shifts the checks after it.
class GrowingTest : public ThingsTest
{
protected:
    static void Wait(float seconds) { Steps(static_cast<int>(seconds * 10), 0.1); }
};

TEST_F(GrowingTest, SeedlingsBecomeWhatWasPlanted)
{
    const std::pair<ObjectPool::ObjectType, ObjectPool::ObjectType> kinds[] = { { kConsumableGrassSeedling, kConsumableGrass },
        { kConsumableFlowerSeedling, kConsumableFlower }, { kConsumableHerbSeedling, kConsumableHerb }, { kPropTreeSeedling, kPropTree },
        { kPropAppleTreeSeedling, kPropAppleTree }, { kPropBananaTreeSeedling, kPropBananaTree }, { kPropBlackberryBushSeedling, kPropBlackberryBush },
        { kPropConiferSeedling, kPropConifer } };
    // The x is raised before use, so the eight seedlings stand at -6, -4 and so on up to 8.
    // Starting over at -8 further down visits the same places again.
    float x = -8;
    for (const auto& [seedling, grown] : kinds)
        New(seedling, { x += 2, 0, 5 });
    Wait(20);
    for (const auto& [seedling, grown] : kinds)
        EXPECT_EQ(std::pair(Pool().GetObjectCount(seedling), Pool().GetObjectCount(grown)), std::pair(1, 0)) << NameOf(seedling);
    Wait(25);
    // About 45 seconds have passed by now. The final check comes at about 130, when the slowest
    // must be done too.
    EXPECT_EQ(Pool().GetObjectCount(kConsumableFlower), 1) << "who planted the first ones waits for them";
    Wait(85);
    x = -8;
    for (const auto& [seedling, grown] : kinds)
    {
        EXPECT_EQ(Pool().GetObjectCount(seedling), 0) << NameOf(seedling);
        ASSERT_EQ(Pool().GetObjectCount(grown), 1) << NameOf(grown);
        EXPECT_EQ(Pool().GetObjectsInPasture(grown)[0]->transform()->position().x, x += 2) << NameOf(grown);
    }
}

TEST_F(GrowingTest, InTheRainPlantsGrowThreeTimesAsFast)
{
    SceneObject* dry = New(kPropTreeSeedling);
    SceneObject* wet = New(kPropTreeSeedling, { 2, 0, 0 });
    for (SceneObject* plant : { dry, wet })
        ClassInfo::Of<GrowingObject>().FindSaved("Duration")->read(*plant->Get<GrowingObject>(), "100");
    Wait(1);                                                // they come up
    // Both were planted with the same duration, so the dry plant's progress serves as the starting
    // point for both.
    const float before = dry->Get<GrowingObject>()->Progress();
    // A hundred steps of 0.1 seconds are 10 of the 100 seconds set above: 0.1 of progress when
    // dry, 0.3 when rained on before each step.
    for (int i = 0; i < 100; ++i)
    {
        wet->InChildren<PlantRainTarget>()->HitByRain(3);
        Wait(0.1f);
    }
    EXPECT_NEAR(dry->Get<GrowingObject>()->Progress() - before, 0.1f, 0.002f);
    EXPECT_NEAR(wet->Get<GrowingObject>()->Progress() - before, 0.3f, 0.01f);
}

TEST_F(GrowingTest, FruitsRipenOneByOneAndAreThrownDown)
{
    SceneObject* object = New(kPropAppleTree);
    auto* tree = object->Get<FruitTree>();
    const auto ripe = [&] { return tree->GetFruitsWithState(Fruit::FruitState::kGrown).size(); };
    const auto tap = [&](bool justCleanUp = false) { tree->OnTapSuccess({}, justCleanUp, ActivatedByInputMethod::kTouch); };
    tap();
    EXPECT_EQ(Pool().GetObjectCount(kFruitApple), 0);       // nothing is ripe
    // The count is checked before the wait, so a fourth wait follows the third ripe fruit and must
    // add nothing.
    for (size_t count = 0; count <= 3; ++count)
    {
        EXPECT_EQ(ripe(), count);
        Wait(30.3f);
    }
    EXPECT_EQ(ripe(), 3u);
    EXPECT_TRUE(object->Get<ItemSpawner>()->paused);        // fruit in place of wood
    tap(true);
    EXPECT_EQ(ripe(), 3u);
    tap();
    EXPECT_EQ(ripe(), 2u);
    ASSERT_EQ(Pool().GetObjectCount(kFruitApple), 1);
    const SceneObject* apple = Pool().GetObjectsInPasture(kFruitApple)[0];
    EXPECT_EQ(apple->Get<Consumable>()->consumeValue(), 5);
    Wait(5);
    EXPECT_LT(apple->transform()->position().z, -0.25f);    // before the trunk

    // No step runs between this and the check, so reading the saved list must change the fruits at
    // once, from two ripe ones to one.
    ClassInfo::Of<FruitTree>().FindSaved("fruitHarvests")->read(*tree, "0,");
    EXPECT_EQ(ripe(), 1u);                                  // the rest is unripe
    // One fruit is still ripe, yet a worn-out tree drops nothing: the apple counted below is the
    // first one.
    object->Get<DecayHandler>()->setDecayValue(0);
    tap();
    EXPECT_EQ(Pool().GetObjectCount(kFruitApple), 1);
}

// Puddles: as large as there is water in them, with the first grass in the small ones.
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/World/ThunderTargets/ThunderTarget.h"
#include "Tests/Scripts/Items/ThingsTest.h"

#include "Engine/Core/ClassData.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/Consumable/PuddleWaterController.h"
#include "Scripts/Items/WaterConsumable.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/PuddleMeshGenerator.h"

namespace
{
// Takes puddles through their whole life: they grow to the size of their water, sprout grass, are
// filled or drained and go back to the pool. Most tests get their puddle from SmallPuddle(),
// change its size or water, let time pass with Steps() and then read the outcome from the collider
// or from the enabled sprites below it. Size and sprouts follow a change over several steps, so a
// check straight after it would still see the old state.
class PuddleTest : public ThingsTest
{
protected:
    // One that the pool had before, with a little water. The sun doesn't shine.
    PuddleMeshGenerator& SmallPuddle()
    {
        SceneObject* puddle = New(kPuddlePuddle);
        // With both ends of the range at 15, the start amount is the same in every run.
        for (const char* amount : { "minStartWater", "maxStartWater" })
            SetField(puddle->Get<PuddleWaterController>(), amount, 15.f);
        // The amounts are set before the puddle goes back, so the next New() hands out an object
        // that already carries them.
        Pool().TryToPoolObject(puddle, true);
        Steps(2);
        puddle = New(kPuddlePuddle, { 1, GlobalGameObjects::WorldGenerator()->GetGroundHeight(1, 5), 5 });
        // Without its routines the controller doesn't change the water by itself while a test
        // measures sizes.
        puddle->Get<PuddleWaterController>()->StopAllRoutines();
        return *puddle->Get<PuddleMeshGenerator>();
    }
    // The collider's x and z are the extent on the ground; its y is the height and is left out.
    static Vector2 RimOf(const PuddleMeshGenerator& puddle)
    {
        const Vector3 size = puddle.Get<BoxCollider>()->size();
        return { size.x, size.z };
    }
    // Sprouts that are hidden remain children of the puddle, so they are told apart by whether
    // their sprite is enabled.
    static std::vector<Vector3> SproutsOf(const PuddleMeshGenerator& puddle)
    {
        std::vector<Vector3> places;
        for (const SpriteRenderer* sprout : puddle.object()->AllInChildren<SpriteRenderer>())
            if (sprout->enabled())
                places.push_back(sprout->transform()->position());
        return places;
    }
};

TEST_F(PuddleTest, GrowsAndShrinksWithItsWater)
{
    PuddleMeshGenerator& puddle = SmallPuddle();
    const Vector2 full = puddle.GetDefaultSize();
    Steps(5, 0.1);
    EXPECT_TRUE(puddle.shadowSize.x > 0 && puddle.shadowSize.x < full.x * 0.08f);
    // The new size has to replace the growth that is still running, not wait for it or be
    // overwritten by it.
    puddle.SetSize(0.3f);                                       // while it comes up
    Steps(6, 0.1);
    EXPECT_EQ(puddle.shadowSize, full * 0.3f);

    // A small puddle has a rim of sin(water * pi) * 0.65: 0.3 gives 0.809 * 0.65 = 0.526 of the
    // full size. At 0.75 the rim is full and doesn't follow the sine down again. The order
    // matters: 0.4 comes after 0.75, when the puddle is already big, and so is measured without
    // the 0.65, at 0.951.
    struct { float water; float rim; } cases[] = { { 0.3f, std::sin(0.3f * Maths::kPi) * 0.65f }, { 0.1f, std::sin(0.1f * Maths::kPi) * 0.65f }, { 0.75f, 1 }, { 0.4f, std::sin(0.4f * Maths::kPi) } };
    for (const auto& c : cases)
    {
        puddle.SetSize(c.water);
        Steps(5, 0.1);
        EXPECT_LT(Distance(RimOf(puddle), full * c.rim), 0.01f) << c.water;
        EXPECT_EQ(puddle.isBigPuddle(), c.water >= 0.4f) << "once big, it counts as big";
    }

    // The bounce overshoots the full size within 0.12 seconds, then settles at the 0.951 that
    // belongs to the last case, 0.4.
    puddle.Bounce();
    Steps(3, 0.04);
    EXPECT_GT(RimOf(puddle).x, full.x);
    Steps(5, 0.1);
    EXPECT_LT(RimOf(puddle).x, full.x);
}

TEST_F(PuddleTest, GrassComesUpInSmallOnes)
{
    PuddleMeshGenerator& puddle = SmallPuddle();
    Steps(12, 0.1);
    const std::vector<Vector3> sprouts = SproutsOf(puddle);
    EXPECT_EQ(sprouts.size(), 3u);
    for (size_t i = 0; i < sprouts.size(); ++i)
    {
        // The sprout's own height is put into the target, so that the distance is measured along
        // the ground alone.
        EXPECT_LT(Distance(sprouts[i], { 1, sprouts[i].y, 5 }), 0.3f);
        EXPECT_NEAR(sprouts[i].y, GlobalGameObjects::WorldGenerator()->GetGroundHeight(sprouts[i]), 0.12f);
        // Each pair is compared once; being 0.1 apart on one of the two axes is enough.
        for (size_t other = 0; other < i; ++other)
            EXPECT_TRUE(std::abs(sprouts[i].x - sprouts[other].x) >= 0.1f || std::abs(sprouts[i].z - sprouts[other].z) >= 0.1f);
    }
    puddle.SetSize(0.6f);
    Steps(10, 0.1);
    EXPECT_TRUE(SproutsOf(puddle).empty());
}

TEST_F(PuddleTest, ASpringFillsUpUntilASheepLeavesItNearlyEmpty)
{
    const SceneObject* spring = New(kPuddlePuddle, { 1, 0, 5 });
    auto* water = spring->Get<WaterConsumable>();
    // A negative loss is a gain: 12 a minute are 0.2 a second, so the two seconds below turn 10
    // into 10.4.
    ClassInfo::Of<PuddleWaterController>().FindSaved("consumeValueLossPerMinute")->read(*spring->Get<PuddleWaterController>(), "-12");
    Steps(2);
    water->setConsumeValue(10);
    Steps(20, 0.1);
    EXPECT_NEAR(water->consumeValue(), 10.4f, 0.1f);
    water->setConsumeValue(7);
    // At 7 the spring is below its minimum and goes, although it would go on filling up.
    water->DeleteIfBelowMinimumValue();
    Steps(20, 0.1);
    EXPECT_EQ(Pool().GetObjectCount(kPuddlePuddle), 0);
}

TEST_F(PuddleTest, EndsInThePoolWhenItIsEmpty)
{
    PuddleMeshGenerator& puddle = SmallPuddle();
    Steps(12, 0.1);
    puddle.Get<WaterConsumable>()->setConsumeValue(0);
    Steps(5, 0.1);
    // Half a second after the water is gone the puddle is still there; it is back in the pool 0.8
    // seconds later.
    EXPECT_TRUE(puddle.object()->activeInTree());
    Steps(8, 0.1);
    EXPECT_EQ(Pool().GetObjectCount(kPuddlePuddle), 0);
    // The pool hands out the same object, so the rim checked below shows that it grows again after
    // having shrunk to nothing.
    EXPECT_EQ(New<PuddleMeshGenerator>(kPuddlePuddle, { -2, 0, 5 }), &puddle);
    Steps(12, 0.1);
    EXPECT_GT(RimOf(puddle).x, 0.1f);
}

TEST_F(PuddleTest, GrassComesUpWhereALargeOneWasLoadedBefore)
{
    PuddleMeshGenerator& puddle = SmallPuddle();
    puddle.setSaveSize(puddle.GetDefaultSize() * 0.8f);
    Steps(12, 0.1);
    ASSERT_TRUE(SproutsOf(puddle).empty());
    Pool().TryToPoolObject(puddle.object(), true);
    Steps(2);
    ASSERT_EQ(New<PuddleMeshGenerator>(kPuddlePuddle, { -2, 0, 5 }), &puddle);
    Steps(12, 0.1);
    // Having been big lasts until the puddle goes through the pool; if it stayed, no grass would
    // come up here.
    EXPECT_EQ(SproutsOf(puddle).size(), 3u);
}
}

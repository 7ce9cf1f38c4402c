// Props that give something, wear out and break; fires.

#include "Scripts/Interact/InputHandlers/InputModules/Dragable.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/Items/FireController.h"
#include "Scripts/Items/FireRainTarget.h"
#include "Scripts/Items/RandomizableObject.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/World/ColorZones/LightZone.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Scripts/World/ThunderTargets/FireThunderTarget.h"
#include "Tests/Scripts/Items/ThingsTest.h"

// Wears props down by use, time, lightning or rain, and checks what they give before and what is
// left of them after. Wear runs from 1 for new to 0 for broken. Some tests put an object back into
// the pool and expect to get the same one again, which shows whether anything of its last life
// sticks to it. Waits are counted in game time, in steps of a tenth of a second.
class WearTest : public ThingsTest
{
protected:
    static void Wait(float seconds) { Steps(static_cast<int>(seconds * 10), 0.1); }
    static bool IsInPasture(ObjectPool::ObjectType type) { return Pool().GetObjectCount(type) > 0; }
};

TEST_F(WearTest, APropBreaksWithUseAndWaitsForThePlayer)
{
    SceneObject* well = New(kPropWell);
    auto* wear = well->Get<DecayHandler>();
    int breaks = 0;
    wear->ObjectDecayed.Add([&] { ++breaks; });
    for (int use = 1; use <= 22; ++use)
    {
        // This looks before the use is counted: the twentieth use breaks the well, which shows in
        // round 21. The uses after that must not report it as broken again.
        EXPECT_EQ(wear->isDecayed(), use > 20) << use;
        wear->OnObjectUse();
    }
    EXPECT_EQ(breaks, 1);
    Wait(0.5f);
    EXPECT_FALSE(well->Find("Complete")->active());
    EXPECT_TRUE(well->Find("Broken")->active());
    Wait(900);
    EXPECT_TRUE(IsInPasture(kPropWell));
}

TEST_F(WearTest, AStumpIsGoneAfterAWhileAndComesBackAsANewTree)
{
    SceneObject* tree = New(kPropTree);
    auto* wear = tree->Get<DecayHandler>();
    wear->setDecayValue(0);
    Wait(590);
    EXPECT_TRUE(IsInPasture(kPropTree));
    // The stump lasts about ten minutes: it is still there after 590 seconds and gone after 605.
    Wait(15);
    EXPECT_FALSE(IsInPasture(kPropTree));

    // The pool hands out the same object again, so the pointer to its wear is still good and shows
    // whether it was reset.
    EXPECT_EQ(New(kPropTree), tree);
    EXPECT_EQ(wear->decayValue(), 1);
    EXPECT_TRUE(tree->Find("Complete")->active());
    EXPECT_EQ(tree->transform()->localScale(), Vector3::one());
}

TEST_F(WearTest, AFenceStandsForHoursAndFallsDownPieceByPiece)
{
    std::vector<double> fell;
    double minutes = 0;
    for (int i = 0; i < 8; ++i)
        New(kPropFence, Vector3(static_cast<float>(i), 0, 0))->Get<DecayHandler>()->ObjectDecayed.Add([&] { fell.push_back(minutes); });
    Time::SetScale(15);
    // The minutes grow by the game's own DeltaTime after a step, so a fence that falls is noted
    // with the time before that step. The limit ends the loop if a fence never falls.
    for (; minutes < 1500 && fell.size() < 8; minutes += Time::DeltaTime() / 60)
        Steps(1, 0.3);
    // Set back before the check below, which would leave the test at once if a fence were still
    // standing.
    Time::SetScale(1);
    ASSERT_EQ(fell.size(), 8u);
    EXPECT_GT(fell.front(), 30);
    EXPECT_GT(fell.back() - fell.front(), 10);
}

TEST_F(WearTest, EachLookBreaksAsWhatItIs)
{
    SceneObject* fence = New(kPropFence);
    fence->Get<RandomizableObject>()->ActivateObjectByIndex(1);
    fence->Get<DecayHandler>()->setDecayValue(0);
    Wait(0.5f);
    EXPECT_FALSE(fence->Find("Complete")->active());
    // Index 1 is the second look, as names count from 1. The broken part has to show the look that
    // the whole fence had.
    EXPECT_TRUE(fence->Find("Broken/Look_2")->active());
    EXPECT_FALSE(fence->Find("Broken/Look_1")->active());
}

TEST_F(WearTest, ATreeGivesWoodUntilItNeedsTimeAndEachTimeCostsIt)
{
    SceneObject* tree = New(kPropTree);
    auto* wood = tree->Get<ItemSpawner>();
    EXPECT_FALSE(wood->canBeHarvested());
    // A recharge takes 60 to 120 seconds, so after 121 the wood has to be there.
    Wait(121);
    for (int charge = 1; charge <= 3; ++charge)
    {
        EXPECT_TRUE(wood->canBeHarvested()) << charge;
        wood->EmitItem({ 0, 1, 0 }, 100);
        EXPECT_EQ(Pool().GetObjectCount(kDefaultResourceWood), 2 * charge);
    }
    EXPECT_FALSE(wood->canBeHarvested());
    EXPECT_GE(wood->timeUntilAvailable(), 60);
    EXPECT_LE(wood->timeUntilAvailable(), 120);
    // Three charges took 0.01 each from a wear of 1. Three flashes, each with its own number, take
    // the rest.
    EXPECT_FLOAT_EQ(tree->Get<DecayHandler>()->decayValue(), 0.97f);
    for (int flash = 1; flash <= 3; ++flash)
        tree->Get<ThunderTarget>()->OnHitByThunder(flash);
    EXPECT_TRUE(tree->Get<DecayHandler>()->isDecayed());
}

TEST_F(WearTest, LightningFindsATreeAgainAfterItWasThrownAway)
{
    SceneObject* tree = New(kPropTree);
    auto* move = tree->Get<Dragable>();
    // The test calls the callbacks itself in place of a player's hand. Being carried shields the
    // tree, and that must end when it is thrown away and reused.
    move->startedDraggingCallback();
    tree->Get<ThunderTarget>()->OnHitByThunder(1);
    EXPECT_EQ(Pool().GetObjectCount(kDefaultResourceWood), 0);      // it's in the player's hand
    move->objectRemovedCallback();
    Pool().TryToPoolObject(tree, true);
    ASSERT_EQ(New(kPropTree), tree);
    tree->Get<ThunderTarget>()->OnHitByThunder(2);
    EXPECT_GT(Pool().GetObjectCount(kDefaultResourceWood), 0);
}

TEST_F(WearTest, AFireWarmsUntilRainPutsItOutAndLightningLightsItAgain)
{
    SceneObject* campfire = New(kPropCampfire);
    const auto* fire = campfire->Get<FireController>();
    const auto* zone = campfire->InChildren<LightZone>();
    auto* rain = campfire->InChildren<FireRainTarget>();
    EXPECT_EQ(zone->heat, FireController::FIRE_HEAT);
    // Rain adds up: 49 isn't enough, 51 is. The second round shows that lighting the fire again
    // clears the count, since otherwise its first 49 would put the fire out.
    for (int flash = 1; flash <= 2; ++flash)
    {
        rain->HitByRain(49);
        EXPECT_TRUE(fire->fireIsActive());
        rain->HitByRain(2);
        EXPECT_FALSE(fire->fireIsActive());
        EXPECT_EQ(zone->heat, 0);
        campfire->Get<FireThunderTarget>()->OnHitByThunder(flash);
        EXPECT_TRUE(fire->fireIsActive());
        EXPECT_EQ(zone->heat, FireController::FIRE_HEAT);
    }
    // Being put out and lit again took no game time, so the fire still has its full burning time
    // of about 900 seconds.
    Wait(895);
    EXPECT_TRUE(fire->fireIsActive());
    Wait(10);                                               // it has burnt down
    EXPECT_FALSE(fire->fireIsActive());
    // Lightning lights a fire that rain put out, but not one that has burnt down.
    campfire->Get<FireThunderTarget>()->OnHitByThunder(3);
    EXPECT_FALSE(fire->fireIsActive());
}

// Props that react to taps and to sheep that roll into them.

#include "Engine/Animation/Animator.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/Items/InteractiveProp.h"
#include "Scripts/Items/InteractivePropLight.h"
#include "Scripts/Items/InteractivePropWind.h"
#include "Scripts/Items/RandomizableObject.h"
#include "Scripts/Items/RollTarget.h"
#include "Scripts/Items/Toys/SwingController.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Tests/Scripts/Items/ThingsTest.h"

// Taps, hits or disables props and reads the result from their animator state, their transforms or
// the objects they switch on and off. Most of it needs time to show, so a test acts, waits in
// steps of 0.05 seconds and then looks. The props come from the pool, except the lamp, which is
// copied from its prefab and set up by hand.
class InteractivePropsTest : public ThingsTest
{
protected:
    static std::string StateOf(const SceneObject* prop) { return prop->InChildren<Animator>()->Current().name; }
    static void Wait(float seconds) { Steps(static_cast<int>(seconds * 20), 0.05); }
};

TEST_F(InteractivePropsTest, ABirdhouseShowsItsBirdOnceForEachTap)
{
    SceneObject* house = New(kPropBirdhouse);
    auto* prop = house->Get<InteractiveProp>();
    Wait(0.2f);
    prop->OnTapped();
    Wait(0.2f);
    const auto isResting = [&] { return house->InChildren<Animator>()->Current().tag == "Default"; };
    EXPECT_FALSE(isResting());
    // The second tap comes 0.2 seconds after the first was seen to work. Had it been kept for
    // later, the bird would come out again and one of the two checks for rest would fail.
    prop->OnTapped();                                       // it's busy
    Wait(2.6f);
    EXPECT_TRUE(isResting());
    Wait(0.2f);
    EXPECT_TRUE(isResting());
}

TEST_F(InteractivePropsTest, AScarecrowSwingsAwayFromWhatHitsIt)
{
    SceneObject* scarecrow = New(kPropScarecrow);
    // The second hit comes half a second after the first, while that swing still plays, so a new
    // hit has to replace the running one.
    for (const bool fromRight : { true, false })
    {
        scarecrow->InChildren<RollTarget>()->Bounce(fromRight);
        Wait(0.5f);
        EXPECT_EQ(StateOf(scarecrow), fromRight ? "hitRight" : "hitLeft");
    }
    Wait(1);
    EXPECT_EQ(scarecrow->InChildren<Animator>()->Current().tag, "Default");
}

TEST_F(InteractivePropsTest, APinwheelTurnsOnceForATap)
{
    SceneObject* pinwheel = New(kPropPinwheel);
    const Transform* wheel = pinwheel->Find("Complete/Wheel")->transform();
    Wait(0.2f);
    const Quaternion before = wheel->localRotation();
    pinwheel->Get<InteractivePropWind>()->OnTapped();
    Wait(0.5f);
    EXPECT_NE(wheel->localRotation(), before);
    Wait(2);
    // Two equal samples half a second apart show that the wheel has stopped. They aren't compared
    // with the first rotation, so it may come to rest at another angle.
    const Quaternion after = wheel->localRotation();
    Wait(0.5f);
    EXPECT_EQ(wheel->localRotation(), after);
}

TEST_F(InteractivePropsTest, ALampIsSwitchedByTapsAndSavedAsItIs)
{
    SceneObject* lamp = Copy(AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", "pref_lamp"));
    // Without the pool, the test makes these calls itself. The parts are all created before the
    // first is activated, so that one part can rely on another.
    for (IPoolable* part : lamp->AllInChildren<IPoolable>())
        part->OnCreated();
    for (IPoolable* part : lamp->AllInChildren<IPoolable>())
        part->OnActivated();
    auto* light = lamp->Get<InteractivePropLight>();
    const SceneObject* flame = lamp->Find("Complete/Flame");
    // The flame is read half a second after the change, which gives the lamp time to follow.
    const auto isLit = [&] {
        Wait(0.5f);
        return flame->active();
    };
    EXPECT_TRUE(isLit());
    light->OnTapped();
    EXPECT_FALSE(isLit());
    light->OnTapped();
    EXPECT_TRUE(isLit());
    // Reading the saved index 1 puts out a lamp that was lit, and no tap is involved.
    ClassInfo::Of<InteractivePropLight>().FindSaved("variationIndex")->read(*light, "1");
    EXPECT_FALSE(isLit());
    // The lamp was off when it broke. Once repaired it burns again, and the next tap puts it out
    // as usual.
    lamp->Get<DecayHandler>()->setDecayValue(0);
    Wait(1);
    lamp->Get<DecayHandler>()->setDecayValue(1);
    EXPECT_TRUE(isLit());
    light->OnTapped();
    EXPECT_FALSE(isLit());
}

TEST_F(InteractivePropsTest, ThreeStonesShowThreeLooks)
{
    std::set<int> looks;
    for (int i = 0; i < 3; ++i)
    {
        const SceneObject* stone = New(kPropStone, Vector3(static_cast<float>(i), 0, 0));
        const auto* look = stone->Get<RandomizableObject>();
        looks.insert(look->GetIndex());
        // The index counts from 0 and the names from 1: index 0 goes with Look_1. The other two
        // looks must be off.
        for (int other = 0; other < 3; ++other)
            EXPECT_EQ(stone->Find("Complete/Look_" + std::to_string(other + 1))->active(), other == look->GetIndex());
    }
    EXPECT_EQ(looks.size(), 3u);
}

TEST_F(InteractivePropsTest, ToysAreFreeAndStillWheneverTheyAreSetUp)
{
    for (int use = 0; use < 2; ++use)                       // the second time from the pool
    {
        SceneObject* seesaw = New(kPropSeesaw);
        EXPECT_FALSE(seesaw->Find("Complete/Root/Center/SeatLeft")->Get<Collider>()->enabled()) << use;
        // Back in the pool, the seesaw can be handed out again in the second round, where a
        // collider left on would be noticed.
        Pool().TryToPoolObject(seesaw, true);
    }
    auto* swing = New<SwingController>(kPropSwing);
    const Transform* seat = swing->object()->FindNamed("SwingRoot")->transform();
    swing->OnTapped(true);
    Wait(0.5f);
    EXPECT_NE(seat->localEulerAngles().z, 0);
    // The angle is read without a step in between, so disabling the swing has to straighten the
    // seat itself.
    swing->setEnabled(false);                               // the player carries it
    EXPECT_EQ(seat->localEulerAngles().z, 0);
}

// What makes the scenery feel alive: tufts, sails, tumbleweed, conifers, shooting stars.
#include "Tests/Scripts/Items/ThingsTest.h"

#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Engine/Physics/SphereCollider.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Items/RollTarget.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/World/ActivateParticlesByValue.h"
#include "Scripts/World/DekoGrass.h"
#include "Scripts/World/HandleDekoGrass.h"
#include "Scripts/World/PhysicObject.h"
#include "Scripts/World/RotateByWind.h"
#include "Scripts/World/ShootingStar.h"
#include "Scripts/World/Tumbleweed.h"
#include "Scripts/World/TumbleweedController.h"

#include <set>

namespace
{
class DecorationsTest : public ThingsTest
{
protected:
    // The first call creates the cloud master, later ones just change its force. It's disabled so
    // that it doesn't alter the wind by itself.
    Cloud::CloudMaster& Wind(float force)
    {
        if (!master)
            master = Put<Cloud::CloudMaster>("CloudMaster", {});
        master->setEnabled(false);                          // it stays as it is
        master->windForce = force;
        return *master;
    }
    // The place is set before the pool reloads, because the pool is filled for the current one.
    // Loading goes on over several frames, so steps are needed until it's done.
    static TumbleweedController* GoWest()
    {
        EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
        environments->SetCurrentEnvironment(Environments::kWildWest);
        const auto loading = Pool().ReloadObjectPool();
        while (!loading->isDone())
            Steps(1);
        auto* controller = environments->object()->Add<TumbleweedController>();
        controller->Initialze(false);
        return controller;
    }
    Ref<Cloud::CloudMaster> master;
};

TEST_F(DecorationsTest, TuftsDuckBelowWhatStandsOnThem)
{
    std::vector<DekoGrass*> tufts;
    // The prop at 0.2 is near the first two tufts and 2.8 away from the third, so each place it
    // takes gives a different picture.
    for (const float x : { 0.f, 0.8f, 3.f })
    {
        tufts.push_back(Put<DekoGrass>("Tuft", { x, 0, 5 }));
        tufts.back()->object()->Add<SphereCollider>()->setRadius(0.1f);
        tufts.back()->object()->Add<SpriteRenderer>();
    }
    Steps(2);
    const auto heights = [&] {
        std::string text;
        for (const DekoGrass* tuft : tufts)
        {
            const bool isSeen = tuft->Get<SpriteRenderer>()->enabled();
            // A 'v' is sunk and hidden, a '^' is up and seen. Anything between, such as sunk but
            // still drawn, becomes '-' and fails every comparison.
            text += tuft->transform()->position().y < -0.29f && !isSeen ? 'v' : tuft->transform()->position().y > -0.01f && isSeen ? '^' : '-';
        }
        return text;
    };
    auto* prop = Put<HandleDekoGrass>("Prop", { 0.2f, 0, 5 });
    // 0.3 seconds, time enough for a tuft to go all the way down or up.
    Steps(15, 0.02);
    EXPECT_EQ(heights(), "vv^");
    prop->object()->setActive(false);                       // back to the pool
    Steps(15, 0.02);
    EXPECT_EQ(heights(), "^^^");
    // Moved while inactive, it covers its new place as soon as it's active again. Moved while
    // active, as further down, it needs a call of Follow.
    prop->transform()->setPosition({ 3, 0, 5 });
    prop->object()->setActive(true);
    Steps(15, 0.02);
    EXPECT_EQ(heights(), "^^v");
    prop->transform()->setPosition({ 0.2f, 0, 5 });
    prop->Follow();
    Steps(15, 0.02);
    EXPECT_EQ(heights(), "vv^");
    // The tuft at 0.8 is 0.6 from the prop and 0.7 from the neighbour. When one of them leaves,
    // the other must keep it down.
    auto* neighbour = Put<HandleDekoGrass>("Neighbour", { 1.5f, 0, 5 });
    Steps(15, 0.02);
    neighbour->object()->setActive(false);                  // the tuft between them is still covered
    Steps(15, 0.02);
    EXPECT_EQ(heights(), "vv^");
    // Destroying it frees the tufts just as deactivating does.
    DestroyNow(prop->object());
    Steps(15, 0.02);
    EXPECT_EQ(heights(), "^^^");
}

TEST_F(DecorationsTest, SailsFollowTheWindSlowly)
{
    auto* sails = Put<RotateByWind>("Sails", {});
    SetField(sails, "maxSpeedFactor", 10.f);
    // Turning over one second, as a signed angle by the shorter way, so passing from 0 to 360 does
    // no harm.
    const auto turn = [&](float wind) {
        Wind(wind);
        const float before = sails->transform()->localEulerAngles().z;
        Steps(10, 0.1);
        return DeltaAngle(before, sails->transform()->localEulerAngles().z);
    };
    // 5.5 is 0.1 + 0.2 and so on up to 1.0: each step adds one degree per second. Full speed is
    // wind times factor, 2 * 10, reached after twenty steps.
    EXPECT_NEAR(turn(2), -5.5f, 0.1f);                      // it is still taking up speed
    turn(2);
    EXPECT_NEAR(turn(2), -20, 0.1f);
    EXPECT_NEAR(turn(1), -10, 0.1f);                        // a weaker wind is followed at once
    // Against the old direction it has to slow down first. From 10 one way to 20 the other takes
    // thirty steps, which are the three calls before the last check.
    EXPECT_GT(turn(-2), -10);
    turn(-2);
    turn(-2);
    EXPECT_NEAR(turn(-2), 20, 0.1f);
}

TEST_F(DecorationsTest, TumbleweedCrossesThePastureAndComesAgain)
{
    Wind(3);
    TumbleweedController* controller = GoWest();
    EXPECT_EQ(Pool().GetObjectCount(kPropTumbleweed), 8);
    // The pool lists resting tumbleweeds too, so the active ones are picked out.
    const auto rolling = [] {
        std::vector<SceneObject*> all = Pool().GetObjectsInPasture(kPropTumbleweed);
        std::erase_if(all, [](const SceneObject* weed) { return !weed->active(); });
        return all;
    };
    EXPECT_TRUE(rolling().empty());
    // The first one is on its way after at most 5.2 seconds. With a wind above zero it starts well
    // outside the left edge, so it isn't seen to appear.
    Steps(52, 0.1);
    ASSERT_EQ(rolling().size(), 1u);
    const Ref<SceneObject> weed = rolling().front();
    EXPECT_LT(weed->transform()->position().x, bounds->worldMin.x - 5);
    float highest = 0;
    for (int i = 0; i < 600 && weed->active(); ++i)
    {
        Steps(1, 0.1);
        highest = std::max(highest, weed->transform()->position().y);
    }
    EXPECT_FALSE(weed->active());
    // It's put away beyond the right edge, where it can't be seen to vanish either.
    EXPECT_GT(weed->transform()->position().x, bounds->worldMax.x + 7);
    EXPECT_LT(highest, 2);

    // The wind turns and is weaker: it comes back from where it went.
    Wind(-0.5f);
    // Waits up to 80 seconds for the same object, not for just any of the eight.
    for (int i = 0; i < 800 && !weed->active(); ++i)
        Steps(1, 0.1);
    Steps(20, 0.1);
    EXPECT_TRUE(weed->active());
    EXPECT_LT(weed->transform()->position().x, bounds->worldMax.x + 7);

    // When the place changes, the pool has to give up its tumbleweeds as well.
    controller->OnChanged();
    EXPECT_EQ(Pool().GetObjectCount(kPropTumbleweed), 0);
}

TEST_F(DecorationsTest, TumbleweedRollsOverBothEndsOfARamp)
{
    Wind(0);
    GoWest();
    New(kPropRamp, { 0, ground->GetGroundHeight(0, 3), 3 });
    SceneObject* weed = Pool().GetObjectsInPasture(kPropTumbleweed).front();
    for (const float wind : { 3.f, -3.f, 0.25f, -0.25f })
    {
        Wind(wind);
        // Multiplying x by the side lets one condition serve both directions: each run goes from
        // -3 to 3.
        const float side = wind > 0 ? 1.f : -1.f;
        weed->transform()->setPosition({ -3 * side, ground->GetGroundHeight(-3 * side, 3), 3 });
        // The same weed is used for all four winds and must not bring the motion of the last run
        // along.
        weed->Get<PhysicObject>()->Reset();
        weed->setActive(true);
        float steepest = 0;
        for (int i = 0; i < 600 && weed->transform()->position().x * side < 3; ++i)
        {
            const float before = weed->transform()->position().y;
            Steps(1, 0.02);
            // The greatest change of height in one step of 0.02 seconds; a jump onto the ramp
            // would show as 0.2 or more.
            steepest = std::max(steepest, std::abs(weed->transform()->position().y - before));
        }
        EXPECT_GE(weed->transform()->position().x * side, 3) << wind;
        EXPECT_LT(steepest, 0.2f) << wind;                  // it doesn't leap onto the edge
    }
}

// They throw it from one to the other.
TEST_F(DecorationsTest, AGustLiftsTumbleweedOverTwoTreesSideBySide)
{
    Wind(3);
    GoWest();
    for (const float depth : { 2.4f, 3.6f })
        New(kPropTree, { 0, ground->GetGroundHeight(0, depth), depth });
    SceneObject* weed = Pool().GetObjectsInPasture(kPropTumbleweed).front();
    // It rolls between the trees at 2.4 and 3.6, a little nearer to the first. It has twenty
    // seconds to get past them.
    weed->transform()->setPosition({ -2, ground->GetGroundHeight(-2, 2.9f), 2.9f });
    weed->setActive(true);
    for (int i = 0; i < 1000 && weed->transform()->position().x < 3; ++i)
        Steps(1, 0.02);
    EXPECT_GE(weed->transform()->position().x, 3);
}

TEST_F(DecorationsTest, ConifersSwayAlsoAfterAHitAndInTheirNextPlace)
{
    // A tree at rest gives the same angle five times; more than two different ones mean that it
    // moves.
    const auto sways = [](const SceneObject* tree) {
        std::set<float> angles;
        for (int i = 0; i < 5; ++i)
        {
            Steps(1, 0.1);
            angles.insert(tree->Find("Complete")->transform()->localEulerAngles().z);
        }
        return angles.size() > 2;
    };
    SceneObject* tree = New(kPropConifer);
    EXPECT_TRUE(sways(tree));
    tree->InChildren<RollTarget>()->Bounce(true);
    // Ten seconds for the hit to die away, so that what is seen afterwards is the swaying again.
    Steps(100, 0.1);
    EXPECT_TRUE(sways(tree));
    Pool().TryToPoolObject(tree, true);
    SceneObject* next = nullptr;
    // The pool may hand out other conifers first, so new ones are taken until the pooled tree
    // itself comes back.
    while (next != tree)
        next = New(kPropConifer);
    EXPECT_TRUE(sways(tree));
}

TEST_F(DecorationsTest, AShootingStarFliesOnce)
{
    auto* star = Put<ShootingStar>("Star", { 0, 3, 50 });
    Steps(5, 0.1);
    const Vector3 place = star->transform()->position();
    // It may fly to either side, hence the absolute value: about 4 in half a second, falling a
    // little. Four tenths later the object is gone, so the pointer must not be used then.
    EXPECT_NEAR(std::abs(place.x), 4, 0.3f);
    EXPECT_LT(place.y, 3);
    EXPECT_GT(place.y, 2.6f);
    Steps(4, 0.1);
    EXPECT_FALSE(Scenes::Named("Star"));
}
TEST_F(DecorationsTest, TheFasterSomethingRollsTheMoreSnowFlies)
{
    auto* snow = Put<ActivateParticlesByValue>("Snow", {});
    std::vector<ActivateParticlesByValue::ParticleSystemValue> tiers;
    for (const float value : { 1.f, 3.f, 5.f })
    {
        auto* system = SceneObject::Create("Tier", snow->object())->Add<ParticleSystem>();
        // Particles live for two seconds, which decides how long the object has to stay after it
        // was stopped.
        system->setStartLifetime(2);
        tiers.push_back({ value, system });
    }
    SetField(snow, "particleSystemValue", tiers);
    snow->OnActivated();
    const auto playing = [&] { return std::ranges::count_if(tiers, [](const auto& tier) { return tier.particleSystem->isPlaying(); }); };
    EXPECT_EQ(playing(), 0);
    // Tiers play up to the size of the value: 4 reaches those of 1 and 3. Exactly at its limit a
    // tier goes on but doesn't start, so 1 gives one system after -2 and none after 0.5.
    struct { float value; int systems; } cases[] = { { 4, 2 }, { 6, 3 }, { -2, 1 }, { 1, 1 }, { 0.5f, 0 }, { 1, 0 }, { -9, 3 }, { 0, 0 }, { 9, 3 } };
    for (const auto& c : cases)
    {
        snow->SetValue(c.value);
        EXPECT_EQ(playing(), c.systems) << c.value;
        // The sign turns the snow to the other side; zero has no side to check.
        if (c.value != 0)
            EXPECT_NEAR(snow->transform()->Direction({ -1, 0, 0 }).x, c.value > 0 ? -1 : 1, 0.001f) << c.value;
    }

    const Ref<SceneObject> object = snow->object();
    Steps(5, 0.1);
    snow->StopAndDestroy();
    // Once it's stopped, no value may start it again. One second later the object is still there,
    // three seconds later it's gone.
    snow->SetValue(9);
    EXPECT_EQ(playing(), 0);
    Steps(10, 0.1);
    EXPECT_TRUE(object);                                    // the last of it is still seen
    Steps(20, 0.1);
    EXPECT_FALSE(object);
}
}

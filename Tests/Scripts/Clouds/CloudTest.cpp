// The sky: how many clouds there are, what a size makes of a cloud, how the wind carries it, and what is saved.
#include "Engine/Animation/AnimatorData.h"
#include "Engine/Core/ClassData.h"
#include "Engine/Core/Random.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Physics/CapsuleCollider.h"
#include "Scripts/Clouds/AddedCloudController.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudDensityController.h"
#include "Scripts/Clouds/CloudDrifting.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Clouds/CloudSizeController.h"
#include "Scripts/Clouds/SaveLoadCloud.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/AsyncLoadOperation.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/World/ColorZones/ShadowZone.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/CloudShadowMeshGenerator.h"
#include "Scripts/World/WorldConstraints.h"
#include "Tests/Engine/Assets/TestAssets.h"

using namespace Cloud;
using enum SizeCategory;

namespace
{
// With the clouds that the game ships, and small clouds out of which lambs jump.
class SkyTest : public AssetsTest
{
protected:
    // The sizes and widths below are those of the shipped cloud data, so the tests follow the real
    // pictures. Materials and the lamb's prefab need only their names and components and are
    // written here. All of it has to be in place before the bundle manager starts.
    SkyTest()
    {
        for (const char* path : { "Linux", "prefabs/cloud.json", "data/CloudSpriteProvider.json", "data/CloudRig.json", "spritesheets/clouds", "spritesheets/shadows" })
            CopyShipped(std::string("AssetBundles/Linux/") + path);
        WriteBundle("materials/all.json", R"({"materials": {"matCloud": {}, "matShadowAtlas": {}}})");
        WriteBundle("prefabs/birth.json", R"({"templates": {"prefab_sheep_baby_birth": {"components": {"SheepBirth": {}, "BoxCollider": {}}}}})");
        GlobalGameObjects::ResetAllGameObjects();
        AssetBundleManager::instance()->Initialze();
        Steps(1);
        // Loading goes on from frame to frame, so the test has to step until it's done.
        const auto loading = AssetBundleManager::instance()->LoadBundle("prefabs");
        while (!loading->isDone())
            Steps(1);

        SceneObject* eye = SceneObject::Create("Camera");
        eye->setTag("MainCamera");
        eye->transform()->setPosition({ 0, 5.25f, -12.5f });
        eye->transform()->setEulerAngles({ 12, 0, 0 });
        eye->Add<Camera>()->setFieldOfView(25);
        SceneObject* managers = SceneObject::Create("Managers");
        bounds = managers->Add<WorldConstraints>();
        state = managers->Add<StateHandler>();
        managers->Add<Config>();
        ObjectPool::GetInstance().Initialize(true);
    }
    // The pool is shared by the whole program, and the next test must not find the clouds of this
    // one.
    ~SkyTest() override { ObjectPool::Reset(); }

    void OpenSky(int target = 0)
    {
        SceneObject* sky = SceneObject::Create("Sky");
        // While the object is off its components don't start. So the target is already set when
        // they do, and the sky fills up to it at once, as a game does when it opens.
        sky->setActive(false);
        master = sky->Add<CloudMaster>();
        density = sky->Add<CloudDensityController>();
        density->setCloudTargetAmount(target);
        sky->setActive(true);
    }
    // These are objects, whereas amountOfClouds() adds up their sizes: a single cloud of size 31
    // is 1 here and 31 there.
    static std::vector<SceneObject*> Clouds() { return ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kCloudCloud); }

    Ref<WorldConstraints> bounds;
    Ref<StateHandler> state;
    Ref<CloudMaster> master;
    Ref<CloudDensityController> density;
};

TEST_F(SkyTest, SizesMakeClouds)
{
    OpenSky();
    // One cloud goes through all the sizes, so each must replace what the one before left. Width
    // doesn't follow size alone: thunder at 40 is narrower than rain at 31. Shade on the ground
    // begins between 7 and 8, where big turns into large.
    struct { int size; SizeCategory category; float width; float shadow; float strength; bool shades; } cases[] = {
        { 1, kSmall, 0.65f, 0.637f, 0.43f, false },
        { 3, kMedium, 1.15f, 0.911f, 0.488f, false },
        { 7, kBig, 1.62f, 1.443f, 0.602f, false },
        { 8, kLarge, 2, 1.572f, 0.63f, true },
        { 31, kRain, 2.95f, 3.297f, 0.999f, true },
        { 40, kThunder, 2.68f, 3.3f, 1, true },
    };
    SceneObject* cloud = master->CreateCloud({ 0, 4, 5 }, 1);
    for (const auto& c : cases)
    {
        cloud->Get<CloudSizeController>()->SetSize(c.size);
        Steps(2);
        auto* shadow = cloud->Get<CloudShadowMeshGenerator>();
        EXPECT_EQ(cloud->Get<CloudData>()->category, c.category) << c.size;
        EXPECT_NEAR(cloud->Get<CapsuleCollider>()->height(), c.width, 0.001f) << c.size;
        EXPECT_NEAR(shadow->shadowSize.x, c.shadow, 0.002f) << c.size;
        // There's just this one cloud in the sky, so the first zone found is its own.
        EXPECT_EQ(Scenes::First<ShadowZone>()->enabled(), c.shades) << c.size;
        EXPECT_EQ(density->amountOfClouds(), c.size);
    }
    // A size of 0 takes the cloud away within the call, so no step is needed before looking.
    cloud->Get<CloudSizeController>()->SetSize(0);
    EXPECT_TRUE(Clouds().empty());
    EXPECT_EQ(density->amountOfClouds(), 0);
}

TEST_F(SkyTest, IsAsFullAsTheWeatherWants)
{
    OpenSky(50);
    // This first filling happens without a step, and in view, because nobody has seen the sky
    // empty.
    EXPECT_EQ(density->amountOfClouds(), 50);
    for (const SceneObject* cloud : Clouds())
        EXPECT_TRUE(bounds->IsInWorldBounds(cloud->transform()->position()));

    // Later ones come singly, from outside the view, and only while somebody plays.
    density->setCloudTargetAmount(1000);
    // The target is far off, but the state isn't Game yet, so nothing may be added.
    Steps(50);
    EXPECT_EQ(density->amountOfClouds(), 50);
    state->SetState(StateHandler::State::Game);
    const std::vector<SceneObject*> before = Clouds();
    Steps(10);
    const std::vector<SceneObject*> after = Clouds();
    // The rest needs exactly one more, for only then is the last in the list the new one.
    ASSERT_EQ(after.size(), before.size() + 1);
    const Vector3 place = after.back()->transform()->position();
    // The edges depend on the depth. Half a unit within them is still allowed.
    EXPECT_TRUE(place.x < master->GetLeftBoundForDepth(place.z) + 0.5f || place.x > master->GetRightBoundForDepth(place.z) - 0.5f);
    Steps(20);
    EXPECT_EQ(Clouds().size(), before.size() + 2);
}

TEST_F(SkyTest, StaysEmptyWithoutClouds)
{
    // Without the pool there's nothing to make clouds from. Opening the sky has to end with 0 of
    // 50 instead of trying on and on.
    ObjectPool::Reset();
    OpenSky(50);
    EXPECT_EQ(density->amountOfClouds(), 0);
}

TEST_F(SkyTest, TheWindNeverDiesDownNorBecomesAStorm)
{
    OpenSky();
    Steps(1);
    master->windForce = 0.1f;
    float strongest = 0;
    for (int i = 0; i < 3000; ++i)
    {
        Steps(1, 0.3);
        // The wind starts at 0.1, below the least that's allowed, and gets some steps to rise
        // above it.
        if (i > 10)
            EXPECT_GE(std::abs(master->windForce), 0.2f);
        strongest = std::max(strongest, std::abs(master->windForce));
    }
    EXPECT_LE(strongest, 5);
    // The sign doesn't matter, and the speed fits 0.12 of the wind's strength but at least 0.3:
    // 2.5 still gives 0.3, 3.75 gives 0.45 and 5 gives 0.6.
    struct { float wind; float speed; } cases[] = { { 0.3f, 0.3f }, { -2.5f, 0.3f }, { 3.75f, 0.45f }, { -5, 0.6f } };
    for (const auto& c : cases)
    {
        master->windForce = c.wind;
        EXPECT_NEAR(master->GetCloudMaxSpeed(), c.speed, 0.001f) << c.wind;
    }
}

// A little more of them one way would add up to a storm from there.
TEST_F(SkyTest, TheWindChangesAsOftenEitherWay)
{
    OpenSky();
    Steps(1);
    SetField(master, "windChangeInterval", 0.f);                // with each frame
    int toTheRight = 0;
    for (int change = 0; change < 8000; ++change)
    {
        // The wind is put back before each change, so that changes don't add up. It blows from
        // either side in turn, so that a pull towards calm, which pushes one way at 1 and the
        // other at -1, cancels out.
        const float wind = master->windForce = change % 2 ? 1.f : -1.f;
        Steps(1);
        toTheRight += master->windForce > wind;
    }
    // With 8000 even chances the usual deviation is about 45, so 200 leaves more than four times
    // that for bad luck.
    EXPECT_NEAR(toTheRight, 4000, 200);
}

TEST_F(SkyTest, AStormThatAddedUpIsOverAtTheNextStart)
{
    OpenSky();
    Steps(1);
    // A saved wind beyond 2 is brought back to 2 and keeps its direction. A weaker one stays as it
    // was.
    for (const auto& [saved, wind] : { std::pair("-4.8", -2.f), std::pair("1.5", 1.5f) })
    {
        ClassInfo::Of<CloudMaster>().FindSaved("saveWindForce")->read(*master, saved);
        EXPECT_EQ(master->windForce, wind);
    }
}

TEST_F(SkyTest, CloudsDriftAwayWithTheWind)
{
    OpenSky();
    Steps(1);
    master->windForce = 3;
    SceneObject* cloud = master->CreateCloud({ 9, 1, 5 }, 4);
    cloud->Get<CloudDrifting>()->SetVelocity(0.05f);
    Steps(1);
    EXPECT_EQ(cloud->transform()->position().x, 9);             // too slow to be seen
    // The cloud's own speed was almost nothing, so the wind must have pushed it. It was also made
    // at a height of 1, and has to find the layer's height for its depth on the way.
    Steps(100);
    EXPECT_GT(cloud->transform()->position().x, 10);
    EXPECT_NEAR(cloud->transform()->position().y, bounds->GetCloudLayerHeight(5), 0.01f);

    const float held = cloud->transform()->position().x;
    // The wind keeps blowing, but a cloud in the player's hand must stay where it's held.
    cloud->Get<CloudData>()->userControlled = true;
    Steps(10);
    EXPECT_EQ(cloud->transform()->position().x, held);
    cloud->Get<CloudData>()->userControlled = false;

    // Past the edge of the world the cloud is taken back and its size no longer counts. The limit
    // ends the loop should it never get there.
    for (int i = 0; i < 2000 && !Clouds().empty(); ++i)
        Steps(1);
    EXPECT_TRUE(Clouds().empty());
    EXPECT_EQ(density->amountOfClouds(), 0);
}

TEST_F(SkyTest, PuffsShowTheRestOfTheSize)
{
    OpenSky();
    // Puffs show how far a size has got within its category, so the number falls back to 0 where
    // the next one begins: 7 has two or three, 8 has none. Where least and most differ, chance
    // decides.
    struct { int size; int least; int most; } cases[] = { { 1, 0, 0 }, { 3, 1, 1 }, { 6, 1, 2 }, { 7, 2, 3 }, { 8, 0, 0 }, { 15, 4, 4 }, { 20, 1, 2 }, { 31, 4, 4 }, { 32, 0, 0 } };
    SceneObject* cloud = master->CreateCloud({ 0, 4, 5 }, 2);
    // Looked up afresh for each use, as a new size can replace the children.
    const auto puffs = [&] {
        std::vector<SceneObject*> found;
        for (int i = 0; i < cloud->childCount(); ++i)
            if (cloud->Child(i)->name() == "AdditionalCloud")
                found.push_back(cloud->Child(i));
        return found;
    };
    // The sizes come in random order, up as well as down, so puffs left over from a bigger size
    // would be noticed.
    for (int round = 0; round < 20; ++round)
    {
        const auto& c = Random::Pick(cases);
        cloud->Get<CloudSizeController>()->SetSize(c.size);
        Steps(1);
        const int count = static_cast<int>(puffs().size());
        EXPECT_TRUE(count >= c.least && count <= c.most) << count << " for " << c.size;
        for (const SceneObject* puff : puffs())
            EXPECT_EQ(puff->Get<SpriteRenderer>()->sprite()->name().starts_with("cloud_add_rain"), c.size >= 16);
    }

    // They trail behind. No wind takes the cloud along.
    master->setEnabled(false);
    master->windForce = 0;
    cloud->Get<CloudDrifting>()->SetVelocity(0);
    cloud->Get<CloudSizeController>()->SetSize(3);
    Steps(20);
    SceneObject* puff = puffs().front();
    // After 20 quiet steps the puff is at rest, so this is the place that it has to return to.
    const Vector3 anchor = puff->transform()->localPosition();
    cloud->transform()->Translate({ 3, 0, 0 });
    Steps(1, 0.01);
    // Seen from the cloud, a puff that hasn't moved at all is now 3 to the left. More than 2 means
    // that it has made up less than a third of the way.
    EXPECT_LT(puff->transform()->localPosition().x, anchor.x - 2);
    Steps(60, 0.02);
    EXPECT_NEAR(puff->transform()->localPosition().x, anchor.x, 0.01f);
}

TEST_F(SkyTest, SavedCloudsComeBack)
{
    OpenSky();
    SceneObject* cloud = master->CreateCloud({ 3, 4, 5 }, 20);
    SceneObject* other = master->CreateCloud({ 0, 4, 5 }, 1);
    cloud->Get<CloudDrifting>()->SetVelocity(0.25f);
    cloud->Get<CloudData>()->tapAchievementTriggered = true;
    // Goes through the saved properties as saving and loading do. The other cloud differs in each
    // value that's checked, so what it has afterwards can only come from the text.
    for (const SavedProperty* property : ClassInfo::Of<SaveLoadCloud>().Saved())
        property->read(*other->Get<SaveLoadCloud>(), property->write(*cloud->Get<SaveLoadCloud>()));
    EXPECT_EQ(other->transform()->position(), Vector3(3, 4, 5));
    EXPECT_TRUE(other->Get<CloudSizeController>()->IsRainCloud());
    EXPECT_EQ(other->Get<CloudDrifting>()->GetVelocity(), 0.25f);
    EXPECT_TRUE(other->Get<CloudData>()->tapAchievementTriggered);

    // A damaged save doesn't fill the sky.
    ClassInfo::Of<SaveLoadCloud>().FindSaved("Size")->read(*other->Get<SaveLoadCloud>(), "2000000000");
    // The limits are wide. What counts is that neither number comes anywhere near the one in the
    // save.
    ClassInfo::Of<CloudDensityController>().FindSaved("cloudTargetAmount")->read(*density, "2000000000");
    EXPECT_LE(density->amountOfClouds(), 10100);
    EXPECT_LE(density->cloudTargetAmount(), 650);
}

TEST_F(SkyTest, ACloudBecomesALamb)
{
    OpenSky();
    SceneObject* cloud = master->CreateCloud({ 0, 4, 5 }, 40);
    cloud->Get<CloudSizeController>()->OnBirth(0.4f);
    // The lamb is there within the call, while the cloud still has to play its part.
    EXPECT_EQ(ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kSheepBabyBirth), 1);
    Steps(2, 0.05);
    // The cloud is stretched upwards after 0.1 and gone after 0.7. It goes back to the pool with
    // that scale, which must not show when it's used again.
    EXPECT_GT(cloud->transform()->localScale().y, 1);
    Steps(12, 0.05);
    EXPECT_TRUE(Clouds().empty());
    // The next one in that object is as large as others.
    EXPECT_EQ(master->CreateCloud({ 0, 4, 5 }, 2)->transform()->localScale(), Vector3::one());
}
}

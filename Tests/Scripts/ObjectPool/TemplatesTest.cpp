// The templates that ship, taken through the pool in all environments.

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Time.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Layers.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/AsyncLoadOperation.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/ParticleSystemHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/ObjectPool/TypeToPrefab.h"
#include "Scripts/SaveGame/SaveGameObjectPoolSpecific.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/PlaceableObjectData.h"
#include "Tests/Engine/Core/TestScene.h"

#include <malloc.h>
#include <set>
#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif

// Works with the real bundles instead of made-up ones. The bundles are loaded before the pool is
// initialized, because it takes its templates from them. Log output is quiet for as long as the
// fixture lives, and problems with assets are collected for the tests to read.
class TemplatesTest : public EngineTest
{
protected:
    TemplatesTest()
    {
        // Drops the problems of earlier tests, so that those read later come from this one.
        Assets::TakeProblems();
        Logging::SetQuiet(true);
        environments = SceneObject::Create("Managers")->Add<EnvironmentsManager>();
        SceneObject::Create("Config")->Add<Config>();
        Bundles().Initialze();
        Steps(2);
        LoadBundles();
        Pool().Initialize(true);
    }
    ~TemplatesTest() override { Logging::SetQuiet(false); }

    static ObjectPool& Pool() { return ObjectPool::GetInstance(); }
    static AssetBundleManager& Bundles() { return *AssetBundleManager::instance(); }

    // Runs frames until the operation is done, at most 1000. A failed ASSERT leaves just this
    // function, so the test itself goes on after it.
    static void WaitFor(const std::shared_ptr<AsyncLoadOperation>& operation)
    {
        for (int frame = 0; !operation->isDone() && frame < 1000; ++frame)
            Steps(1);
        ASSERT_TRUE(operation->isDone());
    }
    // The routine runs on the environments manager, and its handle turns false when it has come to
    // its end.
    void WaitFor(Routine routine)
    {
        const RoutineHandle handle = environments->StartRoutine(std::move(routine));
        for (int frame = 0; handle && frame < 1000; ++frame)
            Steps(1);
        ASSERT_FALSE(handle);
    }
    static void LoadBundles()
    {
        for (const char* name : { "prefabs", "particles", "particles_variants" })
            WaitFor(Bundles().LoadBundle(name));
    }

    // As when the player travels.
    void ChangeTo(Environments environment)
    {
        // Each step builds on the one before. Objects are parked first, because the removal takes
        // parked ones. It goes by the current environment, so that changes before it runs. Bundles
        // are reloaded before the pool, which looks for its templates in them.
        Pool().PoolAllObjects<SaveGameObjectPoolSpecific>();
        environments->SetCurrentEnvironment(environment);
        Bundles().SetBundleType(EnvironmentsManager::GetAssetBundleTypeForEnvironment(environment));
        WaitFor(ObjectPool::RemovedUnusedObjects());
        WaitFor(Bundles().ReloadBundles());
        WaitFor(Pool().ReloadObjectPool());
    }

#if __has_feature(address_sanitizer)
    // The sanitizer counts the bytes that are allocated at the moment, so a small allowance is
    // enough.
    static constexpr size_t kNothing = 1000;
    static size_t BytesInUse() { return __sanitizer_get_current_allocated_bytes(); }
#else
    static constexpr size_t kNothing = 100'000;         // the allocator also counts what it keeps at hand
    static size_t BytesInUse() { return mallinfo2().uordblks; }
#endif

    EnvironmentsManager* environments = nullptr;
};

using ShippedTemplates = TemplatesTest;

TEST_F(ShippedTemplates, CanBeHandedOutWhereTheyBelong)
{
    // Starts with the names of all types and loses those that some environment loads. What is left
    // at the end can be had nowhere.
    std::set<std::string> missing;
    for (const ObjectPool::TypeToPrefab& type : ObjectPool::TypeToPrefab::All())
        missing.insert(NameOf(type.type()));
    EXPECT_GT(missing.size(), 100u);

    for (const Environments environment : { Environments::kFarm, Environments::kPirate, Environments::kWildWest, Environments::kWinter })
    {
        ChangeTo(environment);
        for (const ObjectPool::TypeToPrefab& type : ObjectPool::TypeToPrefab::All())
        {
            // The answer depends on the current environment, so it has to be asked again after
            // each change.
            if (!type.ShouldBeLoaded())
                continue;
            missing.erase(NameOf(type.type()));
            for (int variation = 0; variation < type.GetVariationCount(); ++variation)
            {
                SceneObject* object = ObjectPool::Spawn(type.type(), Vector3::zero(), variation);
                // Stops the whole test, as the object is used below. The message takes the
                // problems reported so far, which usually name the cause.
                ASSERT_TRUE(object) << "ObjectPoolTable.cpp, " << NameOf(type.type()) << ": " << Text::Join(Assets::TakeProblems(), "; ");
                EXPECT_TRUE(object->activeInTree()) << object->name();
                // An effect stores its own type and variant. Both have to agree with the entry it
                // was spawned from.
                if (const auto* effect = object->Get<ParticleSystemHandler>())
                    EXPECT_EQ(std::pair(effect->type, effect->variant), std::pair(type.type(), variation)) << object->name();
            }
        }
        // Lets the objects run for two frames, so that problems from their first updates are in
        // the list that is read at the end.
        Steps(2);
    }
    // Compared with an empty set, so that a failure prints the names that are left over.
    EXPECT_EQ(missing, std::set<std::string>());
    std::string problems;
    for (const std::string& problem : Assets::TakeProblems())
        problems += problem + "\n";
    EXPECT_EQ(problems, "");
}

// Else the player sets it down into its neighbours.
TEST_F(ShippedTemplates, HaveAFootprintAsLargeAsTheirBody)
{
    // One bit for each layer that counts as a body; colliders on other layers may be larger than
    // the footprint.
    static const uint32_t bodies = Layers::Mask({ "CollideWithSheep", "Items", "CollisionObject3D" });
    int seen = 0;
    for (const Environments environment : { Environments::kFarm, Environments::kPirate, Environments::kWildWest, Environments::kWinter })
    {
        ChangeTo(environment);
        for (const ObjectPool::TypeToPrefab& type : ObjectPool::TypeToPrefab::All())
            for (int variation = 0; type.ShouldBeLoaded() && variation < type.GetVariationCount(); ++variation)
            {
                const SceneObject* thing = ObjectPool::Spawn(type.type(), Vector3::zero(), variation);
                // Without an object or a footprint the list of colliders below is empty, and there
                // is nothing to measure.
                const auto* footprint = thing ? thing->Get<PlaceableObjectData>() : nullptr;
                for (const Collider* body : footprint ? thing->AllInChildren<Collider>() : std::vector<Collider*>())
                {
                    // The shift comes before the "and": for layer 3 it tests the bit with the
                    // value 8.
                    if ((1u << body->object()->layer() & bodies) == 0)
                        continue;
                    ++seen;
                    const Bounds bounds = body->bounds();
                    // The centre of the body as seen from the centre of the footprint, whichever
                    // way the two are shifted.
                    const Vector3 middle = bounds.center - thing->transform()->position() - footprint->offset;
                    // The size counts from the centre to the edge. A body with its middle at -0.2
                    // and half a width of 0.5 reaches 0.7 far, so size.x must be 0.7 or more.
                    EXPECT_LE(std::abs(middle.x) + bounds.extents.x, footprint->size.x) << thing->name() << ", " << body->name();
                    // The footprint lies flat on the ground, so its y is the z of the world.
                    EXPECT_LE(std::abs(middle.z) + bounds.extents.z, footprint->size.y) << thing->name() << ", " << body->name();
                }
            }
    }
    // Makes sure that bodies were measured at all. Those that several environments load are
    // counted each time.
    EXPECT_GT(seen, 100);
}

TEST_F(TemplatesTest, TravellingAndReloadingLeaveNothingBehind)
{
    // One journey to winter and back, then all bundles are unloaded and loaded again. The sledge
    // gives the journey an object that has to be cleared away on the farm.
    const auto goRound = [&] {
        ChangeTo(Environments::kWinter);
        ObjectPool::Spawn(ObjectPool::ObjectType::kPropSledge);
        ChangeTo(Environments::kFarm);
        Bundles().UnloadBundles();
        Steps(10);
        LoadBundles();
        WaitFor(Pool().ReloadObjectPool());
    };
    // The first rounds may fill caches and lists that stay for good, so the counting starts after
    // them.
    goRound();
    goRound();
    const int objects = Scenes::ObjectCount();
    const size_t bytes = BytesInUse();
    for (int i = 0; i < 10; ++i)
        goRound();
    // Objects must match exactly; bytes have some leeway. Ten rounds that each lose 100 bytes
    // reach the sanitizer's limit of 1000 and fail.
    EXPECT_EQ(Scenes::ObjectCount(), objects);
    EXPECT_LT(BytesInUse(), bytes + kNothing);
}

TEST_F(TemplatesTest, PassingEffectsGoBackByThemselves)
{
    ChangeTo(Environments::kWinter);
    using enum ObjectPool::ObjectType;
    // Type and variation. Each has to be a type that winter loads, as Spawn gives null for the
    // others.
    const std::pair<ObjectPool::ObjectType, int> effects[] = { { kParticleHitFeedback, 0 }, { kParticleHitFeedbackNegative, 0 }, { kSheepDustParticle, 0 },
        { kSheepDustParticle, 1 }, { kSheepGobletParticle, 0 }, { kEggBreakParticle, 0 }, { kSheepSnowballPopoutParticle, 0 } };
    // The second visit can get the effect that the first one parked, which must then play and go
    // back once more.
    for (const auto& [type, variation] : effects)
        for (int visit = 0; visit < 2; ++visit)
        {
            SceneObject* effect = ObjectPool::Spawn(type, Vector3::zero(), variation);
            // Still playing after 2 frames, parked after 20 more, without anybody giving it back.
            Steps(2);
            EXPECT_FALSE(effect->isParked()) << effect->name();
            Steps(20);
            EXPECT_TRUE(effect->isParked()) << effect->name();
            // It has to leave the count of its type too, not just be parked.
            EXPECT_EQ(Pool().GetObjectCount(type), 0);
            EXPECT_EQ(effect->Get<ParticleSystemHandler>()->variant, variation);
        }
}

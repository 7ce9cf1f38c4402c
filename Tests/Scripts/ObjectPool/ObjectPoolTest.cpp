// What the pool makes, hands out and takes back.

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Event.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/AsyncLoadOperation.h"
#include "Scripts/General/Config.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/ObjectPool/IResetable.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPoolGlobal.h"
#include "Scripts/SaveGame/SaveGameObjectPoolSpecific.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Tests/Engine/Assets/TestAssets.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using enum ObjectPool::ObjectType;

namespace
{
// Writes down what the pool tells it.
class Witness : public Behaviour, public IPoolable, public IResetable
{
public:
    // Filled from the template through the registered field. A witness added in code keeps 0.
    int priority = 0;
    // Shared by all witnesses, so the order of calls across several components can be read from
    // one string.
    static std::string heard;

    void OnCreated() override { Hear("created"); }
    void OnActivated() override { Hear("activated"); }
    void OnDeactivated() override { Hear("deactivated"); }
    int GetPoolPriority() const override { return priority; }
    void Reset() override { Hear("reset"); }
    void Disabled() override { Hear("off"); }

private:
    // Adds the call and the priority, as in "activated5 ".
    void Hear(const char* what) const { heard += what + std::to_string(priority) + " "; }
};
std::string Witness::heard;
// Registered by name, so that the JSON of a template can ask for the component and set its
// priority.
const ComponentClass<Witness> witness = ComponentClass<Witness>("Witness").Field("priority", &Witness::priority);

// Effects of the moment aren't saved.
class Passing : public Behaviour, public IPoolable
{
    // The pool has to put its mark on the object before it activates it, as the mark is used here
    // without a check.
    void OnActivated() override { Get<SaveGameObjectPool>()->save = false; }
};
const ComponentClass<Passing> passing = ComponentClass<Passing>("Passing");

// Empties the record too, so each check sees just what happened since the one before.
std::string Heard() { return std::exchange(Witness::heard, {}); }
}

// Each test starts with a filled pool, made from a small bundle in place of the shipped one. The
// bundle is loaded before the pool is initialized, since the pool takes its templates from there,
// and the managers for environment and config exist by then as well.
class ObjectPoolTest : public AssetsTest
{
protected:
    ObjectPoolTest()
    {
        // Two witnesses with priorities 1 and 5 on one object show the order of calls.
        // prefGrass_03 is left out on purpose, for the test of a missing template.
        WriteBundle("prefabs/all.json", R"({"templates": {
            "prefGrass_01": {"rotation": [12, 0, 0], "components": {"Witness": {"priority": 1}, "Witness 2": {"priority": 5}, "BoxCollider": {}}},
            "prefGrass_02": {"components": {"Passing": {}}}, "prefGrass_04": {}, "prefab_sheep_man": {}, "pref_parrot": {}, "pref_sledge": {}}})");
        const auto loading = AssetBundleManager::instance()->LoadBundle("prefabs");
        Steps(4);
        environments = SceneObject::Create("Managers")->Add<EnvironmentsManager>();
        config = SceneObject::Create("Config")->Add<Config>();
        Pool().Initialize(true);
        // Throws away what the witnesses heard while the pool was being filled.
        Heard();
    }

    static ObjectPool& Pool() { return ObjectPool::GetInstance(); }
    // Runs frames until the pool is ready again, 100 at most, and fails if it isn't by then.
    static void Reload()
    {
        const auto operation = Pool().ReloadObjectPool();
        for (int frame = 0; !operation->isDone() && frame < 100; ++frame)
            Steps(1);
        EXPECT_TRUE(operation->isDone());
    }
    static SaveGameObjectPool* MarkOf(SceneObject* object) { return object->Get<SaveGameObjectPool>(); }

    // References that turn empty when their object is destroyed.
    Ref<EnvironmentsManager> environments;
    Ref<Config> config;
};

TEST_F(ObjectPoolTest, HandsOutAndTakesBack)
{
    SceneObject* grass = ObjectPool::Spawn(kConsumableGrass, Vector3(1, 2, 3));
    ASSERT_TRUE(grass);
    // The highest priority is activated first. Deactivating, switching off and resetting go the
    // other way, from 1 to 5, as the checks below show.
    EXPECT_EQ(Heard(), "activated5 activated1 ");
    EXPECT_EQ(grass->transform()->position(), Vector3(1, 2, 3));
    EXPECT_NEAR(grass->transform()->eulerAngles().x, 12, 0.01f);
    EXPECT_EQ(grass->parent()->name(), "consumable");
    EXPECT_EQ(MarkOf(grass)->GetObjectIdentifier(), "kConsumableGrass;0");
    EXPECT_TRUE(MarkOf(grass)->SafeObject());
    // Variation 1 has the Passing component, which cleared the save flag when it was activated.
    EXPECT_FALSE(MarkOf(Pool().GetObject(kConsumableGrass, 1))->SafeObject());
    // A value from this use of the object, which must be gone when it is handed out the next time.
    MarkOf(grass)->uniqueId = 17;

    Pool().TryToPoolObject(grass, true);
    // Giving back what is already parked must do nothing, so each call is heard once.
    Pool().TryToPoolObject(grass, true);
    EXPECT_EQ(Heard(), "deactivated1 deactivated5 off1 off5 ");
    EXPECT_EQ(Pool().GetObjectCount(kConsumableGrass), 0);
    // Parking isn't the same as making inactive: the object stays active in the tree while its
    // components are off.
    EXPECT_TRUE(grass->activeInTree());
    EXPECT_TRUE(grass->isParked());
    EXPECT_FALSE(MarkOf(grass)->SafeObject());

    // The parked object comes back instead of a new one. It is reset before it is activated, its
    // component is enabled again and the id 17 is gone.
    EXPECT_EQ(Pool().GetObject(kConsumableGrass, 0), grass);
    EXPECT_EQ(Heard(), "reset1 reset5 activated5 activated1 ");
    EXPECT_TRUE(grass->Get<Witness>()->enabled());
    EXPECT_FALSE(MarkOf(grass)->hasUniqueId());

    // None is left: it makes another one.
    SceneObject* other = Pool().GetObject(kConsumableGrass, 0);
    EXPECT_NE(other, grass);
    // A new object is created and switched off like one in stock, then activated. There is no
    // reset, since it has not been used yet.
    EXPECT_EQ(Heard(), "created1 created5 off1 off5 activated5 activated1 ");
}

TEST_F(ObjectPoolTest, AMissingTemplateLeavesOnlyItsVariationOut)
{
    // The variation without a template still counts and keeps its number, so variation 3 remains
    // prefGrass_04 and doesn't move up to 2.
    EXPECT_EQ(Pool().GetVariationCount(kConsumableGrass), 4);
    EXPECT_EQ(Pool().GetObject(kConsumableGrass, 2), nullptr);
    EXPECT_EQ(MarkOf(Pool().GetObject(kConsumableGrass, 3))->variation, 3);
    // The numbers go from 0 to 3; one beyond them, like 7, falls back to 0.
    EXPECT_EQ(MarkOf(Pool().GetObject(kConsumableGrass, 7))->variation, 0);

    // With true the pool picks the variation itself. A hundred draws make it as good as certain
    // that each of the three turns up, and 2 must not be among them.
    std::set<int> variations;
    for (int i = 0; i < 100; ++i)
        if (SceneObject* grass = Pool().GetObject(kConsumableGrass, 0, true))
            variations.insert(MarkOf(grass)->variation);
    EXPECT_THAT(variations, ElementsAre(0, 1, 3));
}

TEST_F(ObjectPoolTest, ThePastureForgetsWhatIsGone)
{
    SceneObject* first = ObjectPool::Spawn(kSheepAdult);
    SceneObject* second = ObjectPool::Spawn(kSheepAdult);
    SceneObject* third = Pool().GetObject(kSheepAdult);
    // Spawn enters the object in the list of the pasture, GetObject alone doesn't, so the third is
    // missing here.
    EXPECT_THAT(Pool().GetObjectsInPasture(kSheepAdult), ElementsAre(first, second));
    Pool().AddObjectToObjectsInPasture(third, kSheepAdult);
    // Adding it twice must not list it twice.
    Pool().AddObjectToObjectsInPasture(third, kSheepAdult);
    // Destroyed without telling the pool, which has to drop it from both the list and the count.
    DestroyNow(second);
    EXPECT_THAT(Pool().GetObjectsInPasture(kSheepAdult), ElementsAre(first, third));
    EXPECT_EQ(Pool().GetObjectCount(kSheepAdult), 2);
    EXPECT_THAT(Pool().GetObjectsInPasture(kNone), ElementsAre());

    // What never came from the pool ends.
    const Ref<SceneObject> stranger = SceneObject::Create("stranger");
    // It has no mark of the pool, so it is destroyed and not parked, at the latest by the end of
    // the next frame.
    Pool().TryToPoolObject(stranger, true);
    Steps(1);
    EXPECT_FALSE(stranger);
}

TEST_F(ObjectPoolTest, TakesInWhatDesignersPutIntoTheScene)
{
    SceneObject* grass = SceneObject::Create("grass");
    grass->Add<Witness>();
    // This mark with its type is what makes the object known to the pool, though no template made
    // it.
    grass->Add<SaveGameObjectPoolSpecific>()->type = kConsumableGrass;
    Pool().ProcessStartObjects();
    // The second call must find nothing new, or the witness would hear "created0 activated0 "
    // again.
    Pool().ProcessStartObjects();
    EXPECT_EQ(Heard(), "created0 activated0 ");
    EXPECT_THAT(Pool().GetObjectsInPasture(kConsumableGrass), ElementsAre(grass));
    // From here on it is treated like an object that the pool made itself.
    Pool().TryToPoolObject(grass, true);
    EXPECT_TRUE(grass->isParked());
}

TEST_F(ObjectPoolTest, EachEnvironmentHasItsOwnTypes)
{
    // Held as references, to see later whether the objects were destroyed or just parked.
    const Ref<SceneObject> sheep = ObjectPool::Spawn(kSheepAdult);
    const Ref<SceneObject> grass = ObjectPool::Spawn(kConsumableGrass);
    EXPECT_EQ(Pool().GetObject(kPropSledge), nullptr);
    EXPECT_EQ(Pool().GetObject(kPropParrot), nullptr);

    // Parks the objects with the specific mark, like the grass. The sheep carries another mark and
    // stays in the pasture.
    Pool().PoolAllObjects<SaveGameObjectPoolSpecific>();
    EXPECT_FALSE(sheep->isParked());
    EXPECT_TRUE(grass->isParked());
    // The routine goes by the current environment, so that is set first. The parked grass has no
    // place in winter and is destroyed.
    environments->SetCurrentEnvironment(Environments::kWinter);
    environments->StartRoutine(ObjectPool::RemovedUnusedObjects());
    Steps(10);
    EXPECT_FALSE(grass);
    // Its type isn't there right now.
    Pool().TryToPoolObject(Pool().GetObjectsInPasture(kSheepAdult).front(), true);
    Steps(1);
    EXPECT_FALSE(sheep);

    // Not until the reload does the pool know the types of winter: the sledge appears, sheep can
    // be had again, and the parrot is still absent.
    Reload();
    EXPECT_TRUE(Pool().GetObject(kPropSledge));
    EXPECT_TRUE(Pool().GetObject(kSheepAdult));
    EXPECT_EQ(Pool().GetObject(kPropParrot), nullptr);
}

TEST_F(ObjectPoolTest, NothingIsLoadedWithoutAGameScene)
{
    // Without a Config in the scene the pool runs through its steps but takes in no templates,
    // though their bundle is loaded.
    DestroyNow(config);
    ObjectPool::Reset();
    std::vector<int> percent;
    // With false each call does one step and returns the share that is done, so 0.95 is written
    // down as 95. The loop ends at 100.
    while (percent.empty() || percent.back() < 100)
        percent.push_back(static_cast<int>(std::lround(Pool().Initialize(false) * 100)));
    EXPECT_THAT(percent, ElementsAre(0, 10, 20, 40, 95, 100));
    EXPECT_EQ(Pool().GetObject(kConsumableGrass), nullptr);
}

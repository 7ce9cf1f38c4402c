// The newer framework's bundles, with the content that ships.
#include "Engine/Assets/AssetProblems.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Data.h"
#include "Engine/Files/Formats.h"
#include "KZ.ContentManagement/AssetReference.h"
#include "KZ.ContentManagement/BundleContent.h"
#include "KZ.ContentManagement/SerializationUtil.h"
#include "KZ.CoreFramework/Framework.h"
#include "Tests/Engine/Core/TestScene.h"

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <set>

using namespace KZ::ContentManagement::AssetBundles;
using KZ::ContentManagement::SerializationUtil;
using Mode = AssetBundleLifecycleMode;

namespace
{
// Has nothing of its own; it only gives a scene object a component on which StartRoutine can be
// called.
class Waiter : public Behaviour
{
};

// Reads fields without a template behind them. A reported problem fails the running test, and
// references to other objects come back null, so it suits only fields that don't need such
// references.
class SilentReader : public FieldReader
{
    void Fail(const std::string& problem) override { ADD_FAILURE() << problem; }
    void Enter(const std::string&) override {}
    void Leave() override {}
    EngineObject* Resolve(const std::string&, const Wanted&) override { return nullptr; }
};

class BundleRuntimeTest : public EngineTest
{
protected:
    BundleRuntimeTest()
    {
        KZ::Framework::Init();
        host = SceneObject::Create("Host")->Add<Waiter>();
        Steps(1);
    }
    // Counts the frames a routine needs and gives up after 100, so one that never ends makes the
    // caller's EXPECT_LT fail instead of hanging the run.
    int FramesUntilDone(Routine routine)
    {
        const RoutineHandle running = host->StartRoutine(std::move(routine));
        int frames = 0;
        for (; frames < 100 && running.IsRunning(); ++frames)
            Steps(1);
        return frames;
    }
    Behaviour* host;
};

// Builds the catalogue entry of one bundle from the names the bundle itself reports. Each path and
// its guid are appended together, so the same index in Assets and Guids belongs to the same asset.
Data ManifestOf(const std::string& name, std::initializer_list<const char*> dependencies)
{
    Data manifest = Data::Record();
    Data assets = Data::List();
    Data guids = Data::List();
    Bundle* bundle = Assets::LoadBundle(Assets::BundleFolder() + "BaseGame/" + name);
    const bool isResources = name.ends_with("_assets_resources");
    const auto add = [&](ClassInfo kind, const char* ending) {
        for (const std::string& asset : bundle->Names(kind))
        {
            // "basegame_data" loses everything up to its first underscore, which gives
            // "Assets/data/ChestRig.asset". The resources bundle uses the folder "Resource"
            // instead, as in "Assets/Resource/prefTreeBag.prefab".
            const std::string path = "Assets/" + (isResources ? "Resource" : name.substr(name.find('_') + 1)) + "/" + asset + ending;
            assets.items().push_back(path);
            // The guid comes from the path alone, so it survives a rewrite but changes when the
            // asset is renamed. ResourcesAreFoundByTheirPaths repeats this calculation and has to
            // follow any change here.
            guids.items().push_back(Formats::Sha256(ToBytes(path)).substr(0, 32));
        }
    };
    add(ClassInfo::Of<SceneObject>(), ".prefab");
    add(ClassInfo::Of<Material>(), ".mat");
    add(ClassInfo::Of<DataAsset>(), ".asset");
    Data needed = Data::List();
    for (const char* dependency : dependencies)
        needed.items().push_back(dependency);
    manifest.Set("BundleName", name);
    manifest.Set("CRC", 0);
    manifest.Set("Assets", assets);
    manifest.Set("Guids", guids);
    manifest.Set("Dependencies", needed);
    return manifest;
}
}

using ShippedCatalogue = BundleRuntimeTest;

// After templates, materials or data came, went or changed their names: WRITE_CATALOGUE=1 build/play/tests --gtest_filter='ShippedCatalogue*'
TEST_F(ShippedCatalogue, ListsWhatThereIs)
{
    // Only the presence of the variable counts, so an empty value switches the writing on too. The
    // comparison further down runs in both cases.
    if (std::getenv("WRITE_CATALOGUE"))
    {
        Data manifests = Data::List();
        // The dependencies are written by hand. A new link between bundles has to be entered here;
        // the comparison below looks only at asset names and would not notice its absence.
        manifests.items().push_back(ManifestOf("basegame_spritesheets", {}));
        manifests.items().push_back(ManifestOf("basegame_materials", { "basegame_spritesheets" }));
        manifests.items().push_back(ManifestOf("basegame_data", { "basegame_materials" }));
        manifests.items().push_back(ManifestOf("basegame_assets_resources", { "basegame_materials", "basegame_data" }));
        Data bundles = Data::List();
        for (const Data& manifest : manifests.items())
            bundles.items().push_back(manifest["BundleName"]);
        Data baseGame = Data::Record();
        baseGame.Set("dlc", 0);
        baseGame.Set("bundles", bundles);
        Data mapping = Data::List();
        mapping.items().push_back(baseGame);
        Data catalogue = Data::Record();
        catalogue.Set("dlcToBundleMapping", mapping);
        catalogue.Set("manifests", manifests);
        ASSERT_TRUE(std::ofstream(BundleContent::Path()) << catalogue.ToJson(true) << "\n");
    }
    const BundleContent& content = BundleContent::Instance();
    for (const std::string& name : content.GetAllBundles())
    {
        ASSERT_TRUE(AssetBundleManager::AssetBundleExists(name)) << name;
        Bundle* bundle = Assets::LoadBundle(*AssetBundleManager::GetBundlePath(name, true));
        ASSERT_TRUE(bundle) << name;
        // Sets drop repeats, so a prefab and a material with one name count as one, and they are
        // sorted, which set_symmetric_difference needs.
        std::set<std::string> there, listed;
        for (const ClassInfo kind : { ClassInfo::Of<SceneObject>(), ClassInfo::Of<Material>(), ClassInfo::Of<DataAsset>() })
            for (const std::string& asset : bundle->Names(kind))
                there.insert(asset);
        // Cuts off the folder and the ending: in "Assets/data/ChestRig.asset" the last slash is at
        // 11 and the last dot at 20, so 8 characters from 12 on give "ChestRig".
        for (const std::string& path : content.GetManifest(name)->Assets)
            listed.insert(path.substr(path.rfind('/') + 1, path.rfind('.') - path.rfind('/') - 1));
        std::vector<std::string> changed;
        std::ranges::set_symmetric_difference(there, listed, std::back_inserter(changed));
        for (const std::string& asset : changed)
            ADD_FAILURE() << "BundleContent.json " << (there.contains(asset) ? "lacks" : "still has") << " '" << asset
                          << "': WRITE_CATALOGUE=1 build/play/tests --gtest_filter='ShippedCatalogue*' writes it anew";
    }
}

TEST_F(BundleRuntimeTest, ACatalogueWithSomethingTwiceIsRefused)
{
    const char* cases[] = {
        R"({"dlcToBundleMapping":[{"dlc":0,"bundles":["a","a"]}]})",
        R"({"manifests":[{"BundleName":"a"},{"BundleName":"a"}]})",
        R"({"manifests":[{"BundleName":"a","Assets":["x"],"Guids":["1"]},{"BundleName":"b","Assets":["y"],"Guids":["1"]}]})",
        R"({"manifests":[{"BundleName":"a","Assets":["x"],"Guids":[]}]})",
    };
    for (const char* text : cases)
        EXPECT_ANY_THROW(BundleContent::CreateFromSerializedData(Data::Parse(text, "catalogue"))) << text;
    const BundleContent empty = BundleContent::CreateFromSerializedData(Data::Parse("{}", "catalogue"));
    // An unknown bundle gets 0, the same number the base game has in the catalogue, so only the
    // null manifest tells that it is unknown.
    EXPECT_EQ(empty.GetDLCForBundle("a"), 0);
    EXPECT_FALSE(empty.GetManifest("a"));
}

TEST_F(BundleRuntimeTest, DataComesBackFromYaml)
{
    // The name holds a colon and quotes, which mean something in YAML; the rest covers nested
    // lists, records within lists and empty ones of both kinds.
    const char* text = R"({"class":"Cloud","name":"a: \"b\"","sizes":[1,2.5,[true]],"parts":[{"class":"Rain","drops":{"few":3}},{}],"none":[]})";
    const Data data = Data::Parse(text, "data");
    EXPECT_EQ(SerializationUtil::Deserialize(SerializationUtil::Serialize(data)).ToJson(), data.ToJson());
    const std::string typed = SerializationUtil::SerializeWithInheritance(data);
    // The class moves into a YAML tag ahead of the record and is no key any more; reading turns
    // the tag back into the field "class".
    EXPECT_TRUE(typed.starts_with("--- !Cloud\n\"name\":")) << typed;
    EXPECT_EQ(SerializationUtil::Deserialize(typed).ToJson(), data.ToJson());

    // As people write it.
    const char* byHand = "# sheep\nflock:\n    - name: Ada   # the first\n      age: 3\n    - {name: '12', tired: false, wool: ~}\nland: &land The farm\nhome: *land\n";
    // The plain 3 becomes a number while '12' stays text, ~ becomes null, and the alias *land is
    // replaced by the text its anchor marked.
    EXPECT_EQ(SerializationUtil::Deserialize(byHand).ToJson(),
        Data::Parse(R"({"flock":[{"name":"Ada","age":3},{"name":"12","tired":false,"wool":null}],"land":"The farm","home":"The farm"})", "data").ToJson());
    for (const char* broken : { "a: [1", "a: 1\n b: 2", "&a [*a]", "a: *nobody" })
        EXPECT_THROW(SerializationUtil::Deserialize(broken), DataError) << broken;
}

TEST_F(BundleRuntimeTest, BundlesStayWhileTheyAreUsed)
{
    AssetBundleManager::LoadAssetBundle("data", Mode::MANUAL);
    EXPECT_TRUE(AssetBundleManager::IsLoaded("basegame_materials")) << "needed by it";
    // The Ref doesn't keep the asset alive: it turns false once the bundle is unloaded with its
    // assets, and the checks below rely on that.
    const Ref<DataAsset> rig = AssetBundleManager::LoadAsset<DataAsset>("data", "Assets/data/ChestRig.asset");
    EXPECT_TRUE(rig);
    AssetBundleManager::AddReference("data");
    AssetBundleManager::UnloadAssetBundle("data", true);
    EXPECT_TRUE(rig) << "somebody uses it";
    AssetBundleManager::ReleaseReference("data");
    // With the last reference gone the bundle counts as unused, and the materials it had pulled in
    // go with it.
    AssetBundleManager::UnloadUnusedBundles(true);
    EXPECT_FALSE(rig);
    EXPECT_FALSE(AssetBundleManager::IsLoaded("basegame_materials"));
    EXPECT_ANY_THROW(AssetBundleManager::LoadAssetBundle("nothing", Mode::MANUAL));
    // A half-made entry left by the first try could let the second one pass.
    EXPECT_ANY_THROW(AssetBundleManager::LoadAssetBundle("nothing", Mode::MANUAL)) << "the first failure left no trace";
}

TEST_F(BundleRuntimeTest, LoadsThatOverlapWaitForWhatBothNeed)
{
    const char* names[] = { "data", "assets_resources" };
    for (const char* name : names)
        host->StartRoutine(AssetBundleManager::LoadAssetBundleAsync(name, Mode::MANUAL));
    const auto isLoaded = [](const char* name) { return AssetBundleManager::IsLoaded(name); };
    for (int i = 0; i < 20 && !std::all_of(std::begin(names), std::end(names), isLoaded); ++i)
    {
        // Each frame tries to clear away whatever looks unused, which could hit a dependency that
        // is loaded while the bundles needing it are still on their way.
        AssetBundleManager::UnloadUnusedBundles(true);
        Steps(1);
        for (const char* name : names)
            if (isLoaded(name))
                EXPECT_TRUE(isLoaded("basegame_materials")) << name;
    }
    EXPECT_TRUE(std::all_of(std::begin(names), std::end(names), isLoaded));
}

TEST_F(BundleRuntimeTest, WhoeverWaitsGoesOn)
{
    // Unlike LoadAssetBundle, the asynchronous way doesn't throw for an unknown bundle: the
    // operation finishes with an empty result, so whoever waits isn't stuck.
    const auto missing = AssetBundleManager::LoadAssetAsync<DataAsset>("nothing", "Assets/nothing/Rig.asset");
    EXPECT_LT(FramesUntilDone(missing->Wait()), 10);
    EXPECT_TRUE(missing->IsDone);
    EXPECT_FALSE(missing->Result());

    // The first who waited, and did the work, is gone.
    const auto rig = AssetBundleManager::LoadAssetAsync<DataAsset>("data", "Assets/data/ChestRig.asset");
    auto* first = SceneObject::Create("First")->Add<Waiter>();
    first->StartRoutine(rig->Wait());
    const RoutineHandle second = host->StartRoutine(rig->Wait());
    // The first routine goes with its object, so the second has to carry the load to its end.
    DestroyNow(first->object());
    Steps(10);
    EXPECT_FALSE(second.IsRunning());
    EXPECT_TRUE(rig->Result());
}

TEST_F(BundleRuntimeTest, ResourcesAreFoundByTheirPaths)
{
    EXPECT_THROW(ResourceUtil::LoadResourcePrefab("prefTreeBag", 0), std::out_of_range) << "not loaded yet";
    AssetBundleManager::LoadResourceBundles();
    EXPECT_TRUE(ResourceUtil::LoadResourcePrefab("prefTreeBag"));
    EXPECT_TRUE(ResourceUtil::LoadResource<SceneObject>("prefTreeBag"));
    // Once the bundles are loaded an unknown name gives null; the exception above is for asking
    // too early.
    EXPECT_FALSE(ResourceUtil::LoadResourcePrefab("PropNothing"));
    EXPECT_GT(ResourceUtil::LoadAllResources<SceneObject>("prefTree").size(), 1u);

    const std::string guid = Formats::Sha256(ToBytes("Assets/Resource/prefTreeBag.prefab")).substr(0, 32);
    AssetReference<SceneObject> tree(guid);
    EXPECT_FALSE(tree.Value());
    EXPECT_LT(FramesUntilDone(tree.LoadAsync()), 10);
    EXPECT_EQ(tree.Value(), ResourceUtil::LoadResourcePrefab("prefTreeBag"));
    tree.Release();
    tree.setAutoLoad(true);
    EXPECT_TRUE(tree.Value());

    AssetReference<SceneObject> field;
    Data data = Data::Record();
    data.Set("guid", guid);
    data.Set("autoLoad", true);
    SilentReader reader;
    TypeOf<AssetReference<SceneObject>>()->read(&field, data, reader);
    EXPECT_TRUE(field.Value()) << "a field of a template";
    // A bare guid in place of a record also has to reset autoLoad, which the first read had set to
    // true in the same field.
    TypeOf<AssetReference<SceneObject>>()->read(&field, Data(guid), reader);
    EXPECT_FALSE(field.Value()) << "not by itself";
}

TEST_F(BundleRuntimeTest, AQueueTakesOnlyItsPartOfEachFrame)
{
    AssetBundleManager::LoadResourceBundles();
    // Static, so the lambda can use it without a capture. A second run in the same process would
    // find the old time, hence the reset.
    static double clock;
    clock = 0;
    // Time moves 0.4 ms per look and not with the machine's speed, so the number of loads that fit
    // into one frame doesn't depend on the computer: 20 looks are already 8 ms.
    Time::SetSource([] { return clock += 0.0004; });            // every look at the clock takes a while
    std::vector<std::shared_ptr<AsyncOp<SceneObject*>>> loads;
    for (int i = 0; i < 30; ++i)
        loads.push_back(ResourceUtil::LoadResourceAsync<SceneObject>("prefTreeBag", ".prefab"));
    const auto done = [&] { return std::count_if(loads.begin(), loads.end(), [](const auto& load) { return load->IsDone; }); };
    Steps(1);
    const auto inOneFrame = done();
    EXPECT_GE(inOneFrame, 1);
    EXPECT_LT(inOneFrame, 20);
    EXPECT_LT(FramesUntilDone(loads.back()->Wait()), 30);
    EXPECT_EQ(done(), 30);
    EXPECT_TRUE(loads.back()->Result());
}

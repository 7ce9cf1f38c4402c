// Bundles and their variants: which are chosen, loaded, exchanged and found again.

#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Texture.h"
#include "Scripts/General/AssetBundleConfiguration.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/AsyncLoadOperation.h"
#include "Scripts/General/AsyncOperationManager.h"
#include "Scripts/General/Config.h"
#include "Tests/Engine/Assets/TestAssets.h"

// Writes small bundles and definitions into the test's assets, drives the shared
// AssetBundleManager and looks at what it then finds. The templates are called "Name" and carry
// their bundle's full name, so the name read back tells which variant was taken. Files are written
// before the manager is first asked, and loading and reloading need frames to be stepped before
// their results can be checked.
class AssetBundleManagerTest : public AssetsTest
{
protected:
    AssetBundleManagerTest()
    {
        // Static settings outlive a test, and these two steer which definition is chosen.
        Config::SetLastLoadSuccessful(true);
        Config::SetCurrentAssetBundleDefinition("");
    }

    static AssetBundleManager& Manager() { return *AssetBundleManager::instance(); }

    static void WriteDefinitions(const std::string& list)
    {
        Write("Resources/AssetBundles/AssetBundleConfiguration.json",
            R"({"class": "AssetBundleConfiguration", "definitions": [)" + list + "]}");
    }

    // Each bundle with a template "Name" that is called like the bundle.
    static void WriteBundles(std::initializer_list<const char*> names)
    {
        // A std::string for each name, because two plain character pointers could not be joined
        // with +.
        for (const std::string name : names)
            WriteBundle(name + "/Name.json", R"({"name": ")" + name + "\"}");
    }

    static void Load(std::initializer_list<const char*> names)
    {
        // The limit of 50 frames turns a load that never ends into a failure instead of a hanging
        // test. A missing bundle must finish its operation too.
        Manager().Initialze();
        Steps(2);
        for (const char* name : names)
        {
            const auto operation = Manager().LoadBundle(name);
            for (int frame = 0; !operation->isDone() && frame < 50; ++frame)
                Steps(1);
            EXPECT_TRUE(operation->isDone()) << name;
        }
    }

    static std::string NameIn(const std::string& bundle)
    {
        const auto* found = Manager().GetAssetFromBundle<SceneObject>(bundle, "Name");
        return found ? found->name() : "";
    }
};

TEST_F(AssetBundleManagerTest, ADefinitionAsksForItsPlatformAndMemory)
{
    const auto settings = [](RuntimePlatform platform, const char* mebibytes) {
        return AssetBundleSettings{ { platform }, { { .value = mebibytes } } };
    };
    // 2^40 mebibytes, more than a machine has. The LL keeps the shift within its type.
    const std::string tooMuch = std::to_string(1LL << 40);
    // No settings means no demands, a value that is not a number asks for nothing, and Android's
    // settings do not count on Linux. In the last case one failed setting is enough, although the
    // other is met.
    struct
    {
        std::vector<AssetBundleSettings> settings;
        bool supported;
    } cases[] = {
        { {}, true },
        { { settings(RuntimePlatform::kLinux, "1") }, true },
        { { settings(RuntimePlatform::kLinux, "plenty") }, true },
        { { settings(RuntimePlatform::kLinux, tooMuch.c_str()) }, false },
        { { settings(RuntimePlatform::kAndroid, tooMuch.c_str()) }, true },
        { { settings(RuntimePlatform::kLinux, tooMuch.c_str()), settings(RuntimePlatform::kLinux, "1") }, false },
    };
    for (const auto& c : cases)
        EXPECT_EQ((AssetBundleDefinition{ .settings = c.settings }).IsSupportOnPlatform(RuntimePlatform::kLinux), c.supported) << &c - cases;
}

TEST_F(AssetBundleManagerTest, ChoosesTheBestDefinitionUnlessTheLastOneServedWell)
{
    WriteDefinitions(R"({"name": "sd"}, {"name": "hd", "order": 2}, {"name": "xd", "order": 2},
        {"name": "ultra", "order": 3, "settings": [{"platforms": ["kLinux"], "requirements": [{"value": "1099511627776"}]}]})");
    EXPECT_EQ(Manager().GetDefinition(), "sd");

    Manager().AutoDetectDefinition("xd");
    EXPECT_EQ(Manager().GetDefinition(), "xd");
    Manager().SetDefinition("sd");
    // After a failed load the suggested "xd" no longer counts and the highest supported order
    // wins. "ultra" has order 3 but asks for 2^40 mebibytes, so "hd" and "xd" remain with order 2,
    // and the one listed first is taken.
    Config::SetLastLoadSuccessful(false);
    Manager().AutoDetectDefinition("xd");
    EXPECT_EQ(Manager().GetDefinition(), "hd");
    EXPECT_EQ(Config::CurrentAssetBundleDefinition(), "hd");

    Manager().SetDefinition("ultra");
    EXPECT_EQ(Manager().GetDefinition(), "hd");
}

TEST_F(AssetBundleManagerTest, ExchangesOnlyTheVariantsThatDiffer)
{
    WriteDefinitions(R"({"name": "sd"})");
    WriteBundles({ "fruits.sd", "fruits_variants.sd_default", "fruits_variants.sd_winter", "pictures" });
    // The dependencies use names without a variant, so loading "fruits_variants" alone must bring
    // "pictures" and the fitting "fruits.sd" along.
    WriteBundle("Linux", R"({"variants": ["fruits.sd", "fruits_variants.sd_default", "fruits_variants.sd_winter"],
        "dependencies": {"fruits": ["pictures"], "fruits_variants": ["pictures", "fruits"]}})");
    Load({ "fruits_variants" });
    for (const char* key : { "fruits.sd", "fruits_variants.sd_default", "pictures" })
        EXPECT_TRUE(Manager().IsBundleLoaded(key)) << key;
    EXPECT_FALSE(Manager().BundleChanged("fruits_variants", ""));
    EXPECT_TRUE(Manager().BundleChanged("fruits_variants", "sd_winter"));

    // A Ref turns false when its object is destroyed. That shows which bundles were really
    // exchanged, where a plain pointer would dangle.
    const Ref<SceneObject> before = Manager().GetAssetFromBundle<SceneObject>("fruits_variants", "Name");
    const Ref<SceneObject> kept = Manager().GetAssetFromBundle<SceneObject>("fruits", "Name");
    Manager().SetBundleType("winter");
    AsyncOperationManager::instance()->StartRoutine(Manager().ReloadBundles());
    Steps(20);
    EXPECT_FALSE(before);
    EXPECT_TRUE(kept);
    // The beginning of a name finds a bundle too, but "fruits" means "fruits".
    EXPECT_EQ(NameIn("fruits"), "fruits.sd");
    EXPECT_EQ(NameIn("fruits_variants"), "fruits_variants.sd_winter");
    EXPECT_EQ(NameIn("pict"), "pictures");

    Manager().UnloadBundles();
    Steps(10);
    EXPECT_FALSE(kept);
    EXPECT_EQ(NameIn("fruits"), "");
}

TEST_F(AssetBundleManagerTest, LoadingGoesOnWithoutWhatIsMissing)
{
    WriteBundles({ "fruits" });
    Load({ "fruits", "vegetables" });
    EXPECT_EQ(Manager().GetDefinition(), "");
    EXPECT_EQ(NameIn("fruits"), "fruits");
    EXPECT_EQ(NameIn("vegetables"), "");
    // Empties the list of what loading has already reported, so that the count below covers just
    // the two requests for a Material.
    Assets::TakeProblems();
    EXPECT_EQ(Manager().GetAssetFromBundle<Material>("fruits", "Name"), nullptr);
    EXPECT_EQ(Manager().GetAssetFromBundle<Material>("vegetables", "Name"), nullptr);
    EXPECT_EQ(Assets::TakeProblems().size(), 1u) << "a slip in a name is told, a missing bundle has been told before";
}

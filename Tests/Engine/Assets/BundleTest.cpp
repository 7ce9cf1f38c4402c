// Bundles, resources and scenes as the game asks for them.

#include "Engine/Core/ComponentClass.h"
#include "Tests/Engine/Assets/TestAssets.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

class BundleTest : public AssetsTest
{
};

// A request is open until a frame has passed, then done whether it worked or not: a failed one has
// no result but an error that names the path.
TEST_F(BundleTest, LoadsInAFrameAndFailsWithAReason)
{
    WriteBundle("prefabs/Cloud.json", "{}");
    const Operation operation = Assets::RequestBundle(Assets::BundleFolder() + "/Linux/prefabs");
    EXPECT_FALSE(operation.isDone());
    Steps(1);
    EXPECT_TRUE(operation.isDone());
    EXPECT_TRUE(As<Bundle>(operation.result())->Load<SceneObject>("Cloud"));
    // A name that isn't in the bundle gives null.
    EXPECT_FALSE(As<Bundle>(operation.result())->Load<SceneObject>("Clod"));

    const Operation missing = Request("toys");
    EXPECT_TRUE(missing.isDone());
    EXPECT_FALSE(missing.result());
    EXPECT_THAT(missing.error(), HasSubstr("Linux/toys"));
}

TEST_F(BundleTest, TheManifestKnowsVariantsAndDependencies)
{
    WriteBundle("Linux", R"({"variants": ["particles.sd_default", "particles.sd_winter"], "dependencies": {"particles": ["materials", "spritesheets"]}})");
    const auto* manifest = As<BundleManifest>(Request("Linux").result());
    ASSERT_TRUE(manifest);
    EXPECT_THAT(manifest->Variants(), ElementsAre("particles.sd_default", "particles.sd_winter"));
    EXPECT_THAT(manifest->Dependencies("particles"), ElementsAre("materials", "spritesheets"));
    // Dependencies are listed under the name without its variant, so a variant gets those of its
    // family.
    EXPECT_THAT(manifest->Dependencies("particles.sd_winter"), ElementsAre("materials", "spritesheets"));
    // A bundle that the manifest doesn't mention has none.
    EXPECT_THAT(manifest->Dependencies("data"), ElementsAre());

    // A broken manifest is no result at all; the error says in which file and line reading
    // stopped.
    WriteBundle("Linux", "{");
    EXPECT_THAT(Request("Linux").error(), HasSubstr("Linux:1"));
}

// Unload(true) takes the loaded assets with it, Unload(false) leaves them alive. Copies made from
// an asset live on even in the first case.
TEST_F(BundleTest, UnloadingWithObjectsEndsThem)
{
    WriteBundle("particles.sd_winter/Snow.json", "{}");
    WriteBundle("particles.sd_default/Snow.json", R"({"tag": "rain"})");
    WriteBundle("prefabs/Cloud.json", R"({"from": "particles:Snow"})");

    Bundle* winter = Open("particles.sd_winter");
    const Ref<SceneObject> snow = winter->Load<SceneObject>("Snow");
    const Ref<SceneObject> copy = Copy(snow);
    // The references are empty right away, before the next frame.
    winter->Unload(true);
    EXPECT_FALSE(snow);
    EXPECT_TRUE(copy);
    Steps(1);

    // References name the bundle without its variant: they get the one that is loaded.
    Bundle* summer = Open("particles.sd_default");
    // Cloud asks for "particles:Snow", and the tag shows that it got the default variant, as
    // winter is gone.
    EXPECT_EQ(Open("prefabs")->Load<SceneObject>("Cloud")->tag(), "rain");
    const Ref<SceneObject> rain = summer->Load<SceneObject>("Snow");
    summer->Unload(false);
    // A frame passes first, so that an end put off until then would be noticed.
    Steps(1);
    EXPECT_TRUE(rain);
}

TEST_F(BundleTest, ResourcesAreFoundByTheirPath)
{
    Write("Resources/Localization/en.txt", "\"KEY\" = \"value\";");
    Write("Resources/Localization/de.txt", "");
    Write("Resources/Prefabs/Loading/Farm.json", R"({"children": [{"name": "Background"}]})");
    // A template is a resource of its own, found under the folder and its name. The file that
    // holds it isn't one, which is why the folder has two scene objects, Farm and Winter.
    Write("Resources/Prefabs/Loading/more.json", R"({"templates": {"Winter": {"from": "resources:Prefabs/Loading/Farm"}}})");

    EXPECT_EQ(Assets::Resource<TextAsset>("Localization/en")->text(), "\"KEY\" = \"value\";");
    EXPECT_EQ(Assets::Resource<TextAsset>("Localization/en")->name(), "en");
    EXPECT_FALSE(Assets::Resource<TextAsset>("Localization/fr"));
    // The path is right but the type isn't: null, as for a path that doesn't exist.
    EXPECT_FALSE(Assets::Resource<SceneObject>("Localization/en"));
    // The empty file counts too.
    EXPECT_EQ(Assets::ResourcesIn<TextAsset>("Localization").size(), 2u);

    const SceneObject* winter = Assets::Resource<SceneObject>("Prefabs/Loading/Winter");
    ASSERT_TRUE(winter);
    EXPECT_EQ(winter->name(), "Winter");
    EXPECT_TRUE(winter->Find("Background"));
    EXPECT_EQ(Assets::ResourcesIn<SceneObject>("Prefabs/Loading").size(), 2u);
    // Asking in vain, as above, isn't recorded as a problem.
    EXPECT_THAT(Assets::TakeProblems(), ElementsAre());
}

namespace
{
// Notes in Created how many children its flock has at that moment, or -1 if the reference is still
// empty, so a test can tell how far the scene was built.
class Shepherd : public Behaviour
{
public:
    Ref<SceneObject> flock;
    int sheepAtCreation = 0;

protected:
    void Created() override { sheepAtCreation = flock ? flock->childCount() : -1; }
};
const ComponentClass<Shepherd> shepherd = ComponentClass<Shepherd>("Shepherd").Field("flock", &Shepherd::flock);
}

// The shepherd stands ahead of the flock it refers to. Its count of 2 shows that references are
// set and children made for the whole scene before the first Created runs.
TEST_F(BundleTest, AScenesObjectsAreWholeBeforeTheyLive)
{
    Write("Resources/Sheep.json", R"({"tag": "Sheep"})");
    Write("Scenes/Pasture.json", R"({"objects": [
        {"name": "Shepherd", "components": {"Shepherd": {"flock": "/Flock"}}},
        {"name": "Flock", "children": [{"from": "resources:Sheep"}, {"from": "resources:Sheep", "name": "Dolly"}]},
        {"from": "resources:Sheep", "active": false}]})");
    const Operation loading = Scenes::LoadAsync("Pasture");
    Steps(1);
    EXPECT_TRUE(loading.isDone());
    EXPECT_EQ(loading.error(), "");
    ASSERT_TRUE(Scenes::First<Shepherd>());
    EXPECT_EQ(Scenes::First<Shepherd>()->sheepAtCreation, 2);
    // An inactive object belongs to the roots as well, and without a name in the scene it takes
    // that of its resource.
    EXPECT_EQ(Scenes::Roots()[2]->name(), "Sheep");
    EXPECT_THAT(Assets::TakeProblems(), ElementsAre());

    Write("Scenes/Broken.json", "{\"objects\": [}");
    // Broken text and a missing file end alike: with an error that names the scene, and with the
    // present scene left as it is.
    for (const char* name : { "Broken", "Nowhere" })
    {
        const Operation failing = Scenes::LoadAsync(name);
        Steps(1);
        EXPECT_THAT(failing.error(), HasSubstr(name));
        EXPECT_TRUE(Scenes::First<Shepherd>());
    }
}

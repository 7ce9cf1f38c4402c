// Everything that ships loads without a problem.

#include "Engine/Assets/Assets.h"
#include "Engine/Assets/SceneReader.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Tests/Engine/Core/TestScene.h"

#include <filesystem>

class ShippedAssetsTest : public EngineTest
{
};

TEST_F(ShippedAssetsTest, LoadWithoutAProblem)
{
    Assets::TakeProblems();
    const std::string folder = Assets::BundleFolder() + "Linux/";
    std::vector<Operation> requests;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        requests.push_back(Assets::RequestBundle(entry.path()));
    Steps(1);

    size_t sprites = 0;
    for (const Operation& request : requests)
    {
        EXPECT_EQ(request.error(), "");
        auto* bundle = As<Bundle>(request.result());
        if (!bundle)
            continue;
        sprites += bundle->LoadAll<Sprite>().size();
        bundle->LoadAll<SceneObject>();
        bundle->LoadAll<Material>();
        bundle->LoadAll<DataAsset>();
    }
    EXPECT_GT(sprites, 0u);
    Assets::ResourcesIn<Sprite>("");
    Assets::ResourcesIn<SceneObject>("");
    Assets::ResourcesIn<Material>("");
    Assets::ResourcesIn<DataAsset>("");

    for (const auto& entry : std::filesystem::directory_iterator(Files::AssetsFolder() + "Scenes"))
    {
        if (entry.path().extension() != ".json")
            continue;
        std::vector<SceneObject*> roots;
        std::string error;
        EXPECT_TRUE(SceneReader::Read(entry.path().stem(), roots, error)) << error;
        for (SceneObject* root : roots)
            DestroyNow(root);
    }

    std::string problems;
    for (const std::string& problem : Assets::TakeProblems())
        problems += problem + "\n";
    EXPECT_EQ(problems, "");
}

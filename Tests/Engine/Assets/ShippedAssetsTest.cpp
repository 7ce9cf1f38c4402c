// Everything that ships loads without a problem.

#include "Engine/Animation/AnimatorData.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Assets/SceneReader.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Sound/Sound.h"
#include "Engine/Sound/SoundGroups.h"
#include "Tests/Engine/Core/TestScene.h"

#include <cmath>
#include <filesystem>

class ShippedAssetsTest : public EngineTest
{
protected:
    static bool ShowsSomething(const Image& picture)
    {
        for (size_t alpha = 3; alpha < picture.pixels().size(); alpha += 4)
            if (picture.pixels()[alpha] != 0)
                return true;
        return false;
    }
};

// A length that was meant as an angle throws things across the screen.
static void ExpectSoundMoves(const AnimatorData& data)
{
    using enum AnimatorData::Move;
    for (const AnimatorData::Clip& clip : data.clips)
        for (const AnimatorData::Motion& motion : clip.motions)
        {
            const bool turns = motion.move == kSwing || motion.move == kNod || motion.move == kSpin || motion.move == kLean;
            EXPECT_LE(std::abs(motion.amount), motion.move == kShake ? 0.1f : turns ? 360.f : 1.f) << data.name() << ": " << clip.name;
        }
}

TEST_F(ShippedAssetsTest, LoadWithoutAProblem)
{
    Assets::TakeProblems();
    const std::string folder = Assets::BundleFolder() + "Linux/";
    std::vector<Operation> requests;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        requests.push_back(Assets::RequestBundle(entry.path()));
    Steps(1);

    std::vector<Sprite*> sprites = Assets::ResourcesIn<Sprite>("");
    for (const Operation& request : requests)
    {
        EXPECT_EQ(request.error(), "");
        auto* bundle = As<Bundle>(request.result());
        if (!bundle)
            continue;
        const std::vector<Sprite*> more = bundle->LoadAll<Sprite>();
        sprites.insert(sprites.end(), more.begin(), more.end());
        bundle->LoadAll<SceneObject>();
        bundle->LoadAll<Material>();
        for (DataAsset* data : bundle->LoadAll<DataAsset>())
            if (auto* rig = As<AnimatorData>(data))
            {
                rig->rig();
                ExpectSoundMoves(*rig);
            }
    }
    EXPECT_FALSE(sprites.empty());
    for (const Sprite* sprite : sprites)
        EXPECT_TRUE(ShowsSomething(sprite->Pixels())) << sprite->name();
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

    for (const auto& [name, group] : SoundGroups::Read(Files::AssetsFolder() + "Sounds/").groups)
        for (const SoundVariation& variation : group.variations)
            EXPECT_GT(Sound::Length(name, variation.name), 0) << variation.file;

    std::string problems;
    for (const std::string& problem : Assets::TakeProblems())
        problems += problem + "\n";
    EXPECT_EQ(problems, "");
}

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

#include <algorithm>
#include <cmath>
#include <filesystem>

// Built on EngineTest and not on AssetsTest, which would swap the shipped folder for an empty one.
class ShippedAssetsTest : public EngineTest
{
protected:
    static bool ShowsSomething(const Image& picture)
    {
        // Pixels are four bytes each with alpha last, so alpha stands at 3, 7, 11 and so on. One
        // byte above 0 is enough, and a picture without pixels shows nothing.
        for (size_t alpha = 3; alpha < picture.pixels().size(); alpha += 4)
            if (picture.pixels()[alpha] != 0)
                return true;
        return false;
    }
};

// How far a clip may move a part, in units.
static float FarthestMove(const std::string& rig)
{
    static constexpr struct { const char* rig; float farthest; } meant[] = {
        { "ChestRig", 3.3f },                           // its band comes in from the side
        { "TutorialRig", 4 },                           // plays across the help board
        { "TutorialRainRig", 1.3f },
        { "TrainRig", 48 },                             // drives from one end of the land to the other
    };
    const auto found = std::ranges::find_if(meant, [&](const auto& row) { return rig == row.rig; });
    // A rig without a row of its own may move a part by 1.2 at most. A new rig that is meant to
    // reach further needs a row above.
    return found == std::end(meant) ? 1.2f : found->farthest;
}

// A length that was meant as an angle throws things across the screen, and an angle that was meant as a length or as
// a number of turns can't be seen.
static void ExpectSoundMoves(const AnimatorData& data)
{
    using enum AnimatorData::Move;
    for (const AnimatorData::Clip& clip : data.clips)
    {
        SCOPED_TRACE(data.name() + ": " + clip.name);
        for (const AnimatorData::Motion& motion : clip.motions)
        {
            // The sign is only the direction, so the limits apply to the size.
            const float amount = std::abs(motion.amount);
            // A spin must be whole turns, or the part jumps when the clip starts over: 360 and 720
            // pass, 90 and 0 don't. Swing, nod and lean are angles from 1.5 to 90 degrees. The
            // remaining moves are held to 1, and a shake to 0.1.
            if (motion.move == kSpin)
                EXPECT_TRUE(amount > 0 && std::fmod(amount, 360.f) == 0) << "it jumps back: " << amount;
            else if (motion.move == kSwing || motion.move == kNod || motion.move == kLean)
                EXPECT_TRUE(amount >= 1.5f && amount <= 90) << amount;
            else
                EXPECT_LE(amount, motion.move == kShake ? 0.1f : 1.f);
        }
        // Only x and y of position curves are checked, key by key.
        for (const AnimatorData::Curve& curve : clip.curves)
            if (curve.property.starts_with("position"))
                for (const AnimatorData::Key& key : curve.keys.list)
                    for (const float way : { key.value.x, key.value.y })
                        EXPECT_LE(std::abs(way), FarthestMove(data.name()));
    }
}

TEST_F(ShippedAssetsTest, LoadWithoutAProblem)
{
    // Drops what earlier tests left behind, so that the list at the end belongs to this one.
    Assets::TakeProblems();
    const std::string folder = Assets::BundleFolder() + "Linux/";
    std::vector<Operation> requests;
    // All bundles are requested before anything is loaded from them, because their assets may
    // refer to each other and a bundle that isn't loaded yet would be reported.
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        requests.push_back(Assets::RequestBundle(entry.path()));
    Steps(1);

    std::vector<Sprite*> sprites = Assets::ResourcesIn<Sprite>("");
    std::vector<DataAsset*> settings = Assets::ResourcesIn<DataAsset>("");
    for (const Operation& request : requests)
    {
        EXPECT_EQ(request.error(), "");
        auto* bundle = As<Bundle>(request.result());
        // The failed request has been noted above. Going on lets the other bundles be checked in
        // the same run.
        if (!bundle)
            continue;
        const std::vector<Sprite*> more = bundle->LoadAll<Sprite>();
        sprites.insert(sprites.end(), more.begin(), more.end());
        // The results aren't needed: loading is what brings problems to light, and they are
        // gathered until the end.
        bundle->LoadAll<SceneObject>();
        bundle->LoadAll<Material>();
        const std::vector<DataAsset*> data = bundle->LoadAll<DataAsset>();
        settings.insert(settings.end(), data.begin(), data.end());
    }
    for (DataAsset* data : settings)
        if (auto* rig = As<AnimatorData>(data))
        {
            rig->rig();
            ExpectSoundMoves(*rig);
        }
    // Without this an empty list would pass the loop below unnoticed.
    EXPECT_FALSE(sprites.empty());
    // Pixels() also draws the picture, which is when damage further down in its file is found.
    for (const Sprite* sprite : sprites)
        EXPECT_TRUE(ShowsSomething(sprite->Pixels())) << sprite->name();
    Assets::ResourcesIn<SceneObject>("");
    Assets::ResourcesIn<Material>("");

    for (const auto& entry : std::filesystem::directory_iterator(Files::AssetsFolder() + "Scenes"))
    {
        if (entry.path().extension() != ".json")
            continue;
        // Each scene starts with an empty list, and its objects are destroyed at once so that they
        // don't pile up beside those of the next scene.
        std::vector<SceneObject*> roots;
        std::string error;
        EXPECT_TRUE(SceneReader::Read(entry.path().stem(), roots, error)) << error;
        for (SceneObject* root : roots)
            DestroyNow(root);
    }

    // A variation is looked up by the names of its group and itself. A length above 0 shows that
    // there is something to play.
    for (const auto& [name, group] : SoundGroups::Read(Files::AssetsFolder() + "Sounds/").groups)
        for (const SoundVariation& variation : group.variations)
            EXPECT_GT(Sound::Length(name, variation.name), 0) << variation.file;

    // Joined into one text, so that a failure prints all problems at once. This has to stay last,
    // after everything that can report one.
    std::string problems;
    for (const std::string& problem : Assets::TakeProblems())
        problems += problem + "\n";
    EXPECT_EQ(problems, "");
}

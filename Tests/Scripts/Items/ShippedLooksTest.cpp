// What is drawn is shown, and what can be tapped has more than one answer.

#include "Engine/Animation/Animator.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Items/InteractiveProp.h"
#include "Scripts/Items/RandomizableObject.h"
#include "Tests/Scripts/Items/ThingsTest.h"

#include <filesystem>
#include <set>

// Goes through the shipped assets rather than single props, to catch art that nothing uses and
// props that lack it. The first test compares picture files with the text of the data files and
// needs no pasture. The other two copy prefabs from the loaded bundle and try out their reactions
// and looks. Minimum counts at the end keep a test from passing because it found nothing to check.
TEST(ShippedLooks, EveryPictureHasItsPlace)
{
    const std::filesystem::path assets = Files::AssetsFolder();
    const std::filesystem::path sheets = assets / "AssetBundles/Linux/spritesheets";
    std::string data;
    std::vector<std::filesystem::path> pictures;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(assets))
    {
        // Data files inside the sheets folder are left out, so a picture that is named there alone
        // still counts as unused.
        const bool isSheet = entry.path().string().starts_with(sheets.string());
        std::string text;
        if (isSheet && entry.path().extension() == ".svg")
            pictures.push_back(entry.path());
        else if (!isSheet && entry.path().extension() == ".json" && Files::ReadText(entry.path().string(), text))
            data += text;
    }
    EXPECT_GT(pictures.size(), 500u);
    for (const std::filesystem::path& picture : pictures)
    {
        // A picture goes by its folder and its name without the extension: trees/oak.svg would be
        // looked up as "trees/oak". The quotes around it keep a longer name such as "trees/oak2"
        // from matching.
        const std::string name = picture.parent_path().filename().string() + "/" + picture.stem().string();
        EXPECT_NE(data.find('"' + name + '"'), std::string::npos) << name << " is shown nowhere";
    }
}

class ShippedReactions : public ThingsTest {};

TEST_F(ShippedReactions, PropsAnswerTapsInSeveralWays)
{
    int tapped = 0;
    for (SceneObject* shape : AssetBundleManager::instance()->GetAllAssetsFromBundle<SceneObject>("prefabs"))
    {
        if (!shape->Get<InteractiveProp>())
            continue;
        ++tapped;
        SceneObject* thing = Copy(shape);
        auto* body = thing->InChildren<Animator>();
        ASSERT_TRUE(body) << shape->name();
        std::set<std::string> answers;
        // Answers may repeat, so it taps until two different ones were seen. With two equally
        // likely answers, 25 taps would all agree about once in 17 million runs.
        for (int i = 0; i < 25 && answers.size() < 2; ++i)
        {
            // Back to rest first, or the tag could still belong to the previous answer.
            body->Play("rest");
            Steps(2);
            thing->Get<InteractiveProp>()->OnTapped();
            Steps(2);
            EXPECT_NE(body->Current().tag, "Default") << shape->name() << " doesn't know what it is told";
            answers.insert(body->Current().name);
        }
        EXPECT_GE(answers.size(), 2u) << shape->name();
        // The copy goes before the next one is made, so the props don't pile up in the pasture.
        DestroyNow(thing);
    }
    EXPECT_GT(tapped, 30);
}

// One without a picture would be chosen all the same, and nobody could see the thing.
TEST_F(ShippedReactions, EveryLookIsAPicture)
{
    int seen = 0;
    for (SceneObject* shape : AssetBundleManager::instance()->GetAllAssetsFromBundle<SceneObject>("prefabs"))
    {
        if (!shape->Get<RandomizableObject>())
            continue;
        SceneObject* thing = Copy(shape);
        auto* looks = thing->Get<RandomizableObject>();
        // Index 0 ends the loop after its look was checked. From index 0 of three looks it goes
        // through 1, 2 and 0, and a single look still gets its one round.
        do
        {
            looks->ActivateNextObject();
            // One index can switch on a look in several parts of a prop, some of them inactive, so
            // the search includes those and counts pictures rather than props.
            for (const SpriteRenderer* look : thing->AllInChildren<SpriteRenderer>(Inactive::Include))
                if (look->name().starts_with("Look_") && look->object()->active())
                {
                    ++seen;
                    EXPECT_TRUE(look->sprite()) << shape->name() << ": " << look->transform()->parent()->name() << "/" << look->name();
                }
        } while (looks->GetIndex() != 0);
        DestroyNow(thing);
    }
    EXPECT_GT(seen, 100);
}

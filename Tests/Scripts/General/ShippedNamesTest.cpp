// What data and code name in plain words: sounds, texts, lessons, what animators do. Neither the reader of templates nor
// the compiler can know whether there is such a thing.

#include "Engine/Animation/Animator.h"
#include "Engine/Animation/AnimatorData.h"
#include "Engine/Animation/Rig.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Data.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Physics/Layers.h"
#include "Engine/Sound/SoundGroups.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Localization/LanguageTable.h"
#include "Scripts/Player/EnvironmentRequirement.h"
#include "Scripts/Sheep/Hats.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"
#include "Scripts/Tutorial/Tutorial.h"
#include "Scripts/World/Environments/EnvironmentSpecificObject.h"
#include "Tests/Engine/Core/TestScene.h"

#include <filesystem>
#include <map>
#include <set>

// The test framework builds this anew for each test, so each one requests the bundles itself and
// starts with full lists.
class ShippedNamesTest : public EngineTest
{
protected:
    using Names = std::set<std::string>;
    using IsKnown = std::function<bool(const std::string&)>;

    ShippedNamesTest()
    {
        for (const auto& entry : std::filesystem::directory_iterator(Assets::BundleFolder() + "Linux/"))
            requests.push_back(Assets::RequestBundle(entry.path()));
        // Gives the requests a step to finish, since Collect reads their results at once and skips
        // a request whose result is no Bundle.
        Steps(1);
        Collect<SceneObject>(templates);
        Collect<AnimatorData>(rigs);
        Collect<Sprite>(sprites);
        Collect<Material>(materials);
    }
    template <class T> void Collect(std::vector<T*>& all) const
    {
        // Starts the list anew with the assets in the resources and then appends those of each
        // bundle, so one name can be there more than once.
        all = Assets::ResourcesIn<T>("");
        for (const Operation& request : requests)
            if (auto* bundle = As<Bundle>(request.result()))
                for (T* asset : bundle->LoadAll<T>())
                    all.push_back(asset);
    }
    template <class T> static IsKnown OneOf(const std::vector<T*>& all)
    {
        Names names;
        for (const T* asset : all)
            names.insert(asset->name());
        // The names go into the lambda by value, because it outlives this function.
        return [names](const std::string& name) { return names.contains(name); };
    }

    // A state, a trigger or a number that some animator has.
    IsKnown InAnyRig() const
    {
        // Rigs are asked by hash, so the name is hashed once and compared in that form with each
        // rig. A state may be in any layer.
        return [this](const std::string& name) {
            return std::ranges::any_of(rigs, [hash = Animator::Hash(name)](AnimatorData* data) {
                const std::shared_ptr<const Rig> rig = data->rig();
                return rig->HasParameter(hash) || std::ranges::any_of(rig->layers(), [&](const Rig::Layer& layer) { return layer.byHash.contains(hash); });
            });
        };
    }

    // Calls back with the name and the value of every text, those of tables too.
    template <class Call> static void ForEachText(const Data& data, const std::string& name, const Call& call)
    {
        if (data.isText())
            call(name, data.text());
        // An item of a list has no key of its own and keeps the name of the list, so each entry of
        // "animations" arrives as "animations".
        for (const Data& item : data.items())
            ForEachText(item, name, call);
        // A table keeps its field names apart from its cells: under a first column called
        // "look.spriteName", the first cell of each row is passed on as spriteName. A row must not
        // have more cells than there are columns, because one index is used for both.
        for (const auto& [key, member] : data.members())
            if (key == "rows" && data["columns"].isList())
                for (const auto& [row, cells] : member.members())
                    for (size_t i = 0; i < cells.items().size(); ++i)
                        ForEachText(cells.items()[i], AfterDot(data["columns"].items()[i].text()), call);
            else
                ForEachText(member, key, call);
    }
    // Without a dot rfind gives npos, and npos + 1 is 0, so the whole text comes back.
    static std::string AfterDot(const std::string& path) { return path.substr(path.rfind('.') + 1); }
    template <class Call> static void ForEachText(const Call& call)
    {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(Files::AssetsFolder()))
            if (std::string text; entry.path().extension() == ".json" && Files::ReadText(entry.path(), text))
                ForEachText(Data::Parse(text, entry.path()), "", [&](const std::string& name, const std::string& value) { call(entry.path(), name, value); });
    }

    // With the name and the text of every source file of the game.
    template <class Call> static void ForEachSource(const Call& call)
    {
        for (const char* folder : { "../Scripts", "../Host" })
            for (const auto& entry : std::filesystem::recursive_directory_iterator(Files::AssetsFolder() + folder))
                if (std::string text; entry.path().extension() == ".cpp" && Files::ReadText(entry.path(), text))
                    call(entry.path().filename().string(), text);
    }
    // With what stands between the two, wherever it does.
    template <class Call> static void ForEachBetween(const std::string& text, const std::string& start, const std::string& end, const Call& call)
    {
        for (size_t at = text.find(start); at != text.npos; at = text.find(start, at))
        {
            // Goes past the start mark only and not past the end, so an end mark that also begins
            // the next start is still found. Without an end mark the rest of the text is passed
            // on, because substr cuts an oversized count.
            at += start.size();
            call(text.substr(at, text.find(end, at) - at));
        }
    }

    // Kept after the constructor, because a test may Collect another type from the same bundles
    // later.
    std::vector<Operation> requests;
    std::vector<SceneObject*> templates;
    std::vector<AnimatorData*> rigs;
    std::vector<Sprite*> sprites;
    std::vector<Material*> materials;
};

TEST_F(ShippedNamesTest, AreThoseOfThingsThatExist)
{
    const SoundGroups sounds = SoundGroups::Read(Files::AssetsFolder() + "Sounds/");
    LanguageTable texts;
    // The check for texts below relies on Get giving back the key itself when there is no text for
    // it. Then "Add coins" still passes as plain words, but "T_COINS" and "COINS" don't.
    texts.Load("Localization", kzutil::Locale::ENGLISH);
    const IsKnown isSound = [&](const std::string& name) { return sounds.groups.contains(name); };
    // Hat sounds are entries in the group "Hats" and not groups themselves. A missing group would
    // make at() throw.
    const IsKnown isHatSound = [&](const std::string& name) { return sounds.groups.at("Hats").Find(name) != nullptr; };
    // What only developers see is written in plain words.
    const IsKnown isText = [&](const std::string& key) { return texts.Get(key) != key || (!key.starts_with("T_") && Text::Upper(key) != key); };
    const IsKnown isMoved = InAnyRig();
    const IsKnown isLayer = [](const std::string& name) { return Layers::Number(name) >= 0; };
    const IsKnown isTemplate = [inBundle = OneOf(templates)](const std::string& name) { return inBundle(name) || Assets::Resource<SceneObject>(name); };
    // The name of a field decides what its values must name. A field that isn't listed is not
    // checked unless its value begins with T_.
    const struct { std::initializer_list<const char*> fields; IsKnown isKnown; } kinds[] = {
        { { "soundGroup", "menuMusicGroup", "musicDay", "musicNight", "ambientDay", "ambientNight", "ambientHighlightDay", "ambientHighlightNight" }, isSound },
        { { "soundName" }, isHatSound },
        { { "displayName", "description", "descriptionHeadline", "descriptionContent", "buttonText", "customTitle", "popupTitle", "storageTitle" }, isText },
        { { "trigger", "mStageExitTrigger", "randomValueName", "defaultAnimatorState", "defaultAnimation", "bounceFromLeftAnimation", "bounceFromRightAnimation",
              "animationName", "animations", "fxAnimationAdult", "fxAnimationBaby", "idleAnimationName", "walkingAnimationName", "eatingAnimationName",
              "turning01AnimationName", "turning02AnimationName" }, isMoved },
        { { "typeName" }, [](const std::string& name) { return static_cast<bool>(ClassInfo::Find<Challenge>(name)); } },
        { { "tutorial" }, [](const std::string& name) { return static_cast<bool>(ClassInfo::Find<Tutorial>(name)); } },
        { { "grassNames", "stoneNames", "spriteName" }, OneOf(sprites) },
        { { "materialName" }, OneOf(materials) },
        { { "resourceName" }, isTemplate },
        { { "environmentSpecificObjects" }, [](const std::string& name) { return static_cast<bool>(ClassInfo::Find<EnvironmentSpecificObject>(name)); } },
        { { "layers", "hiddenLayers" }, isLayer },
    };
    std::map<std::string, IsKnown> byField;
    for (const auto& [fields, isKnown] : kinds)
        for (const char* field : fields)
            byField[field] = isKnown;

    int checked = 0;
    ForEachText([&](const std::string& file, const std::string& field, const std::string& value) {
        // A value that begins with T_ is checked as a text under whatever field it stands, except
        // "size". The name displayName merely selects that check.
        const bool isTextKey = value.starts_with("T_") && field != "size";
        const auto known = byField.find(isTextKey ? "displayName" : field);
        if (value.empty() || known == byField.end())
            return;
        ++checked;
        EXPECT_TRUE(known->second(value)) << file << ": " << field << " names '" << value << "'";
    });
    // Without this the test would also pass if the walk found no files or the fields had other
    // names.
    EXPECT_GT(checked, 600);
}

TEST_F(ShippedNamesTest, OfGoodsAreThoseOfItems)
{
    std::map<ItemEnum, std::string> goods;
    for (const SceneObject* ware : templates)
        if (ware->Get<ShopItem>())
        {
            const std::optional<ItemEnum> item = FromName<ItemEnum>(ware->name());
            ASSERT_TRUE(item) << "'" << ware->name() << "' in the bundle 'shopitems' is no member of ItemEnum";
            // The insertion fails if the item is there already, which reveals two goods of the
            // same name among the templates.
            EXPECT_TRUE(goods.emplace(*item, ware->name()).second) << ware->name() << " is there twice";
        }
    EXPECT_GT(goods.size(), 90u);
}

using ShippedGoods = ShippedNamesTest;

// The alias gives the tests of goods a suite name of their own on the same fixture.
TEST_F(ShippedGoods, HaveAPrice)
{
    using Category = ShopItem::ShopItemCategory;
    static const Names free = { "ItemGoblet", "ItemHatNone" };
    for (const SceneObject* ware : templates)
    {
        const ShopItem* item = ware->Get<ShopItem>();
        if (!item || free.contains(ware->name()) || item->category == Category::kNone || item->category == Category::kCheat)
            continue;
        // Categories below kCheat are for developers as well, so the parent is asked here and not
        // only the category itself.
        const bool isForDevelopers = ShopItemCategoryRelations::GetParentCategoryFor(item->category) == Category::kCheat;
        EXPECT_TRUE(isForDevelopers || !item->itemPrice.empty()) << ware->name() << " has no itemPrice: players would get it for nothing";
    }
}

// The game asks for the item of a thing, too: for its icon, when it is moved.
TEST_F(ShippedGoods, PutUpAThingOfTheirOwn)
{
    std::map<std::pair<ObjectPool::ObjectType, int>, std::string> goods;
    for (const SceneObject* ware : templates)
    {
        const ShopItem* item = ware->Get<ShopItem>();
        if (!item || item->itemType != ShopItem::ShopItemType::kTypePlaceableItem || !FromName<ItemEnum>(ware->name()))
            continue;
        // If the pair is taken, emplace returns the entry that holds it, so the message can name
        // both goods.
        const auto [other, isNew] = goods.emplace(std::pair(item->poolType, item->poolVariation), ware->name());
        EXPECT_TRUE(isNew) << ware->name() << " and " << other->second << " have the same poolType and poolVariation: " << NameOf(item->poolType) << ", " << item->poolVariation;
    }
    EXPECT_GT(goods.size(), 50u);
}

// The task "put up decoration" takes the land's name from there, and the shop what it waits for.
TEST_F(ShippedNamesTest, OfALandsOwnGoodsStandInTheRowOfThatLand)
{
    int checked = 0;
    for (const SceneObject* ware : templates)
    {
        const ShopItem* item = ware->Get<ShopItem>();
        const std::optional<ItemEnum> name = FromName<ItemEnum>(ware->name());
        if (!item || !name || ShopItemCategoryRelations::GetParentCategoryFor(item->category) != ShopItem::ShopItemCategory::kDecoObjects)
            continue;
        ++checked;
        const auto land = EnvironmentRequirement::GetRequirement(*name);
        // Goes there and back: the item's requirement gives an environment, whose category has to
        // be the one the ware itself has. An item without a requirement fails as well.
        EXPECT_TRUE(land && ShopItemCategoryRelations::GetCategoryOf(land->GetEnvironment()) == item->category)
            << "EnvironmentRequirement.cpp doesn't have " << ware->name() << " in the row of its land";
    }
    EXPECT_GT(checked, 30);
}

TEST_F(ShippedNamesTest, OfMovedPartsAreFoundWhereTheyMove)
{
    // Begins with every path that a rig moves and strikes out those found under an animator with
    // that rig. One template that has the part is enough, and what is left at the end has no
    // target in any of them.
    std::map<const AnimatorData*, Names> missing;
    for (AnimatorData* rig : rigs)
        for (const Rig::Part& part : rig->rig()->parts())
            missing[rig].insert(part.path);
    for (const SceneObject* whole : templates)
        for (const Animator* animator : whole->AllInChildren<Animator>(Inactive::Include))
            std::erase_if(missing[animator->rig()], [&](const std::string& path) {
                const SceneObject& root = *animator->object();
                // An empty path needs no search below the animator's object. A path without a
                // slash may also be found by its name alone.
                return path.empty() || root.Find(path) || (path.find('/') == path.npos && root.FindNamed(path));
            });
    // Looking up a rig that wasn't collected has added an empty set, for which the inner loop does
    // nothing, so such a rig is never dereferenced here.
    for (const auto& [rig, parts] : missing)
        for (const std::string& part : parts)
            ADD_FAILURE() << rig->name() << " moves '" << part << "', which nothing has";
}

TEST_F(ShippedNamesTest, InTheCodeAreThoseOfThingsThatExist)
{
    const SoundGroups sounds = SoundGroups::Read(Files::AssetsFolder() + "Sounds/");
    std::string texts;
    ASSERT_TRUE(Files::ReadText(Files::AssetsFolder() + "Resources/Localization/en.txt", texts));
    const IsKnown isMoved = InAnyRig();
    ForEachSource([&](const std::string& file, const std::string& source) {
        // A key may be the beginning of several.
        ForEachBetween(source, "\"T_", "\"", [&](const std::string& key) {
            // The file is searched as raw text, so a key that the code completes later, such as
            // "T_ITEM_", matches if a line begins with it. One with a brace isn't looked up.
            EXPECT_TRUE(key.find('{') != key.npos || texts.find("\n\"T_" + key) != texts.npos) << file << ": no language has the text T_" << key;
        });
        ForEachBetween(source, "Sound::Play(\"", "\"", [&](const std::string& group) {
            EXPECT_TRUE(sounds.groups.contains(group)) << file << ": there's no sound '" << group << "'";
        });
        ForEachBetween(source, "PlayItemEffect(\"", "\"", [&](const std::string& clip) {
            EXPECT_TRUE(isMoved(clip)) << file << ": ItemEffectRig.json has no '" << clip << "'";
        });
        // The blank in front keeps out names that merely end in Board.
        ForEachBetween(source, " Board(\"", ";", [&](const std::string& arguments) {
            const std::vector<std::string> quoted = Text::Split(arguments, "\"");
            // Splitting T_A", "Wave") at the quotes gives T_A, a comma, Wave and a bracket, so
            // index 2 is the second text. With fewer than three parts there is no clip to check,
            // and the message, which reads quoted[2], is built only on failure.
            EXPECT_TRUE(quoted.size() < 3 || isMoved(quoted[2])) << file << ": TutorialRig.json has no '" << quoted[2] << "' for the board";
        });
        // In this source alone, any text after a comma and a blank is taken for the name of a
        // clip.
        if (file == "Animations.cpp")
            ForEachBetween(source, ", \"", "\"", [&](const std::string& clip) {
                EXPECT_TRUE(isMoved(clip)) << "SheepClips.xml has no length for '" << clip << "', which sheep are to do";
            });
    });
}

// Sources that know a class by its declaration alone find it by its name.
TEST_F(ShippedNamesTest, OfDeclaredClassesAreSignedIn)
{
    for (const std::string& name : ClassInfo::Unregistered())
        if (name != "NeverWritten")                             // by a test
            ADD_FAILURE() << "'" << name << "' is asked for, but no source signs in a class of that name";
}

TEST_F(ShippedNamesTest, OfLessonsAreCalledBySomebody)
{
    // Joined into one text because a lesson may be called from another source than its own.
    std::string code;
    ForEachSource([&](const std::string&, const std::string& source) { code += source; });
    ForEachBetween(code, "\nTUTORIAL(", ")", [&](const std::string& lesson) {
        // The lesson must stand directly between the angle brackets, and one of the six forms is
        // enough.
        const auto isCalledBy = [&](const std::string& call) { return code.find(call + "<" + lesson + ">") != code.npos; };
        static const std::string calls[] = { "ShowTutorial", "EnqueueTutorial", "UnlockTutorial", "ContinueWith", "OfDeclared", "Class" };
        EXPECT_TRUE(std::ranges::any_of(calls, isCalledBy)) << "nobody calls ShowTutorial<" << lesson << ">: the player will never see it";
    });
}

TEST_F(ShippedNamesTest, OfHatsAndChallengesHaveTheirPictures)
{
    std::vector<HatSpriteProvider*> hats;
    Collect<HatSpriteProvider>(hats);
    // ASSERT ends the test here, because hats[0] below needs an entry. With two providers it would
    // be open which one counts.
    ASSERT_EQ(hats.size(), 1u);
    for (const HatSpriteProvider::Hat hat : MembersOf<HatSpriteProvider::Hat>())
        EXPECT_TRUE(hat == HatSpriteProvider::Hat::kHatNone || !hats[0]->GetHatSprites(hat).front.empty()) << "HatSpriteProvider.json has no row for " << NameOf(hat);

    const auto table = std::ranges::find(templates, "ChallengeController", [](const SceneObject* one) { return one->name(); });
    // Needed before the iterator is used, as find returns the end when no template has that name.
    ASSERT_NE(table, templates.end());
    for (const ClassInfo challenge : ClassInfo::List<Challenge>())
        EXPECT_TRUE((*table)->Get<ChallengeController>()->GetIcon(challenge).Icon) << "prefabs/challenges.json has no icon for " << challenge.name();
}

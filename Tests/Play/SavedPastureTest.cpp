// The real pasture on its way through the save files, whole and damaged.

#include "Engine/Core/ClassData.h"
#include "Engine/Core/Destruction.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Clouds/CloudSizeController.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/ResourceInputHandler.h"
#include "Scripts/Items/SnowballController.h"
#include "Scripts/Items/Tombstone.h"
#include "Scripts/Items/WateringCan.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/ObjectPool/TypeToPrefab.h"
#include "Scripts/Player/Experience/ExpBubbles.h"
#include "Scripts/SaveGame/SaveGameDeserializer.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/LoveHeartController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateRevive.h"
#include "Scripts/World/EasterEgg.h"
#include "Scripts/World/EasterEggSpawner.h"
#include "Scripts/World/Environments/Environments.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Scripts/World/WeatherController.h"
#include "Scripts/World/WorldConstraints.h"
#include "Tests/Play/LivingPasture.h"
#include "Tests/TestSeed.h"

#include <random>
#include <regex>
#include <set>
#include <sys/wait.h>
#include <unistd.h>

namespace
{
// Writes a living pasture to its save files, reads it back and checks what came through, then does
// the same with damaged files and expects the game to live on. Save returns one text for each
// group, and PathOf gives the file for the same index, so a test can change a text by its index
// and hand the whole set on. Load puts the texts into the running game, Reload takes the way of a
// fresh start, and LivesOnWith tries either in a child process. DamageEachValue builds on these:
// it finds the values in the texts, replaces them in batches and lets a child live with each
// batch.
constexpr const char* kGroups[] = { "Local", "Manager", "GlobalObjects", "SpecificObjects_kFarm" };
}

class SavedPastureTest : public LivingPastureTest
{
protected:
    // Five sheep and a lamb make a flock of six, and the tests below count on that number.
    SavedPastureTest()
    {
        for (int i = 0; i < 5; ++i)
            NewSheep({ static_cast<float>(i), 0, 3 });
        NewLamb();
        player.Wait(2);
    }

    // The last group is that of the land where the flock is.
    static std::string PathOf(size_t group)
    {
        // After a journey the fourth file is that of the new land, though kGroups[3] still names
        // the farm. Tests that use kGroups[3] for a path must therefore be on the farm.
        const Environments here = GlobalGameObjects::EnvironmentsManager()->CurrentEnvironment();
        return SaveGameFiles::GetFilePath(group < 3 ? kGroups[group] : SaveGameFiles::GetFileNameForSpecificObject(here), true);
    }
    static std::vector<std::string> Save()
    {
        // The files are read right after this call, so the texts are what lies on the disk and not
        // what the game holds in memory.
        GlobalGameObjects::SaveGameManager()->Save(SaveGameManager::SaveEventType::kTriggeredByUser, false);
        std::vector<std::string> texts(std::size(kGroups));
        for (size_t i = 0; i < texts.size(); ++i)
            Files::ReadText(PathOf(i), texts[i]);
        return texts;
    }
    // A thing on the pasture as other writers of such files may describe it: a place and one part.
    static std::string Thing(ObjectPool::ObjectType type, const std::string& part, const std::string& values)
    {
        // The values must already carry their own tags. The place is x 3, z 3, which lets a test
        // tell it from a position that the part itself brings along.
        return "<Thing_GameObject><ObjectType>kPoolObject</ObjectType><ObjectIdentifier>" + NameOf(type) + ";0</ObjectIdentifier><ObjectUniqueId>-1</ObjectUniqueId>"
            "<PlaceableObject_Component><Position>Vector3(3.0000|0.0000|3.0000)</Position></PlaceableObject_Component><" + part + "_Component>" + values + "</" + part + "_Component></Thing_GameObject>";
    }
    static SceneObject* LoadThing(ObjectPool::ObjectType type, const std::string& part, const std::string& values)
    {
        // The thing is found by counting its type before and after, and the new one is taken from
        // the end of the list. If the load adds none, the result is null, so callers have to check
        // it.
        const auto things = [&] { return ObjectPool::GetInstance().GetObjectsInPasture(type); };
        const size_t before = things().size();
        SaveGameDeserializer().LoadText("<pellmoor2>" + Thing(type, part, values) + "</pellmoor2>");
        return things().size() > before ? things().back() : nullptr;
    }
    static void Load(const std::vector<std::string>& texts)
    {
        // The old things have to go first, or the loaded ones would stand beside them and each
        // count would be wrong.
        ObjectPool::GetInstance().PoolAllObjects();
        SaveGameDeserializer deserializer;
        for (size_t i = 0; i < texts.size(); ++i)
        {
            // The path is asked for in each turn, so the land of the last group is looked up after
            // the first three files have been loaded.
            const std::string path = PathOf(i);
            Files::WriteText(path, texts[i]);
            deserializer.LoadGame(path);
        }
    }
    // The whole way, as at a start.
    bool Reload(const std::vector<std::string>& texts)
    {
        // The texts are written after this call and before the first frame of the wait. The start
        // that follows has to find them there, so the order matters.
        GlobalGameObjects::SaveGameManager()->ReloadGame();
        for (size_t i = 0; i < texts.size(); ++i)
            Files::WriteText(PathOf(i), texts[i]);
        player.Wait(3);
        return player.StartPlaying();
    }
    // In a process of its own, which may crash or hang.
    bool LivesOnWith(const std::vector<std::string>& texts)
    {
        // The child gets a copy of the game's memory, so a crash or a strange value stays with it.
        // The save files on the disk are shared, however: the child overwrites them, and a caller
        // must go on from its own texts.
        const pid_t child = fork();
        if (child == 0)
        {
            // The alarm ends a child that hangs after 60 seconds, and the parent sees that as a
            // failure like a crash.
            alarm(60);
            // Load has no result of its own, so the comma makes it count as opened.
            const bool opens = getenv("RELOAD") ? Reload(texts) : (Load(texts), true);
            player.Frames(3);
            // Saving is part of the test: a value that was read without complaint may still do
            // harm when it's written again.
            Save();
            const std::vector<std::string> problems = player.TakeProblems();
            for (const std::string& problem : problems)
                std::fprintf(stderr, "%s\n", problem.c_str());
            // Leaves at once, without the destructors of static objects and the exit handlers that
            // the child has inherited from the test program. The problems are already out, as
            // stderr isn't buffered.
            _exit(opens && problems.empty() ? 0 : 1);
        }
        // If fork or waitpid fails, the -1 stays and the result is false. Status 0 means a normal
        // end with exit code 0; a signal gives something else.
        int status = -1;
        waitpid(child, &status, 0);
        return status == 0;
    }
    void DamageEachValue(std::vector<std::string> whole, size_t firstFile);
};

// Each save uses up a number for new things, each load counts as a start, the weather thinks again, and the stove burns on.
static std::string WithoutCounters(const std::string& text)
{
    std::string rest;
    // A line goes if it starts with one of these tags, which works because a saved value begins on
    // a line of its own. A new value that changes by itself between two saves has to be added
    // here.
    for (const std::string& line : Text::Split(text, "\r\n"))
        if (!line.starts_with("<uniqueId>") && !line.starts_with("<NumberOfGameStarts>") && !line.starts_with("<_timeToWeatherChange>")
            && !line.starts_with("<isLoadedFromSavegame>") && !line.starts_with("<mCurrentStageTimeLeft>"))
            rest += line + "\n";
    return rest;
}

// All that can stand there, one of each.
static void FillWithThings()
{
    int number = 0;
    for (const ObjectPool::TypeToPrefab& type : ObjectPool::TypeToPrefab::All())
    {
        // Menu props and tombstones are left out by the start of their names, so a new type that
        // begins with kProp is taken in without a change here.
        const std::string name = NameOf(type.type());
        if (!type.ShouldBeLoaded() || !name.starts_with("kProp") || name.starts_with("kPropMenu") || name.starts_with("kPropTombstone"))
            continue;
        // Eight stand in a row, 1.7 apart: number 9 gets x 1 * 1.7 - 6 = -4.3 and z 2. The number
        // grows with the spawned ones alone, so skipped types leave no gaps.
        ObjectPool::Spawn(type.type(), Vector3(static_cast<float>(number % 8) * 1.7f - 6, 0, static_cast<float>(1 + number / 8)));
        ++number;
    }
}

TEST_F(SavedPastureTest, IsTheSameWhenItIsLoadedAndSavedAgain)
{
    FillWithThings();
    player.Wait(5);
    const std::vector<std::string> first = Save();
    // No frame runs between this load and the second save, so the pasture has no time to move on
    // by itself.
    Load(first);
    const std::vector<std::string> second = Save();
    for (size_t i = 0; i < first.size(); ++i)
        EXPECT_EQ(WithoutCounters(first[i]), WithoutCounters(second[i])) << kGroups[i];
}

TEST_F(SavedPastureTest, AResourceOnItsWayToTheCounterGetsThere)
{
    ResourceManager& purse = *GlobalGameObjects::ResourceManager();
    const auto wool = [&] { return purse.ResourceAmounts().at(Resource::Wool); };
    // Fills the purse to one below its limit: with room for 50 and 10 in it, 39 are added and 49
    // are there. The one pickup then makes it full.
    purse.AddResource(Resource::Wool, purse.ResourceMax().at(Resource::Wool) - wool() - 1, false);
    const int before = wool();
    SceneObject* pickup = ObjectPool::Spawn(ObjectPool::ObjectType::kDefaultResourceWool, Vector3(1, 0, 4));
    player.Wait(1);
    pickup->Get<ResourceInputHandler>()->UseObject(true);
    // Long enough for the wool to be on its way and too short for it to arrive. After the load the
    // amount must still be the old one, while the limit already counts the wool in flight.
    player.Wait(0.6f);
    Load(Save());
    EXPECT_EQ(wool(), before);
    EXPECT_TRUE(purse.IsAtResourceLimit(Resource::Wool)) << "there's no room for another one";
    player.Wait(1);
    EXPECT_EQ(wool(), before + 1);
}

TEST_F(SavedPastureTest, ATombstoneStillKnowsItsSheep)
{
    // Both kinds of tombstone are gathered, since the test doesn't settle which of them a dead
    // sheep gets.
    const auto stones = [] {
        std::vector<SceneObject*> all = ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kPropTombstone);
        for (SceneObject* special : ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kPropTombstoneSpecial))
            all.push_back(special);
        return all;
    };
    FlockSheep& sheep = *Flock().front();
    // A copy, because the sheep itself is gone by the time the name is compared.
    const std::string name = sheep.Name();
    sheep.reviveCount = 1;
    sheep.health.setValue(-100);
    ASSERT_TRUE(player.WaitUntil([&] { return stones().size() == 1; }, 8));
    const Vector3 place = stones().front()->transform()->position();
    Load(Save());                                               // while it rises
    player.Frames(2);

    ASSERT_EQ(stones().size(), 1u);
    const auto* stone = stones().front()->Get<Tombstone>();
    EXPECT_EQ(stone->sheepName, name);
    EXPECT_EQ(stone->GetReviveCosts(), 15);
    EXPECT_LT(Distance(stone->transform()->position(), place), 0.01f);
    // It was saved while still growing, but has to stand there in full size after the load.
    EXPECT_EQ(stone->transform()->localScale(), Vector3::one());
    EXPECT_NE(stone->object()->FindNamed("sheep.png")->Get<SpriteRenderer>()->sprite(), nullptr);
    // Six were there at the start and one has died; the load must not bring it back.
    EXPECT_EQ(Flock().size(), 5u);
}

// Classes part and merge again: the values stay those of the same thing.
TEST_F(SavedPastureTest, APartIsFoundByTheNameOfItsKin)
{
    using Type = ObjectPool::ObjectType;
    const std::pair<Type, std::string> pickups[] = { { Type::kDefaultResourceWool, "WoolInputHandler" }, { Type::kDefaultResourceWood, "WoodInputHandler" },
        { Type::kDefaultResourcePetal, "PetalInputHandler" }, { Type::kDefaultResourceGem, "ResourceInputHandler" } };
    for (const auto& [type, name] : pickups)
        for (const std::string& written : { name, std::string("ResourceInputHandler") })
        {
            // The part says x 2 while the thing around it stands at x 3, so finding it at 2 shows
            // that the part's own values were read.
            SceneObject* pickup = LoadThing(type, written, "<position>Vector3(2.0000|0.0000|4.0000)</position><isCollected>False</isCollected>");
            ASSERT_TRUE(pickup) << name << " as " << written;
            EXPECT_EQ(pickup->transform()->position().x, 2) << name << " as " << written;
            // Whichever name it was read under, it's written under its own.
            EXPECT_NE(Save()[3].find("<" + name + "_Component>"), std::string::npos) << name;
            // Must go before the next turn, or its text in the save would pass for that of the
            // next pickup.
            ObjectPool::GetInstance().TryToPoolObject(pickup, true);
        }
    SaveGameDeserializer().LoadText("<pellmoor2><Purse_GameObject><ObjectType>kManagerObject</ObjectType><ObjectIdentifier>Purse</ObjectIdentifier>"
        "<ResourceManager_Component><ResourceAmounts>Wool 3,</ResourceAmounts></ResourceManager_Component></Purse_GameObject></pellmoor2>");
    EXPECT_EQ(GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Wool), 3) << "on an object of another name";
    const SceneObject* stone = LoadThing(Type::kPropStone, "ToyDecayHandler", "<decayValue>0.2500</decayValue>");
    ASSERT_TRUE(stone);
    EXPECT_NE(Save()[3].find("<decayValue>0.2500<"), std::string::npos);
}

TEST_F(SavedPastureTest, ATombstoneSavesNumbersAndReadsNamesToo)
{
    // Both rows describe the same look, once in numbers and once in names, and both have to be
    // saved as the numbers 1, 10 and 0.
    const char* looks[][3] = { { "1", "10", "0" }, { "Female", "kHatPirate", "kBlack" } };
    for (const auto& [gender, hat, color] : looks)
    {
        SceneObject* stone = LoadThing(ObjectPool::ObjectType::kPropTombstone, "Tombstone",
            Format("<_saveSheepGender>{0}</_saveSheepGender><_saveSheepHat>{1}</_saveSheepHat><_saveSheepColor>{2}</_saveSheepColor>", gender, hat, color));
        ASSERT_TRUE(stone);
        const std::string saved = Save()[3];
        for (const char* value : { "<_saveSheepGender>1<", "<_saveSheepHat>10<", "<_saveSheepColor>0<" })
            EXPECT_NE(saved.find(value), std::string::npos) << gender << ": " << value;
        ObjectPool::GetInstance().TryToPoolObject(stone, true);
    }
}

TEST_F(SavedPastureTest, ASheepOnItsWayBackFromTheSkyArrives)
{
    // The sheep is put straight into this state, and after one frame it's saved on its way. Later
    // the flock must still be six, with each sheep less than 1 above its ground.
    StateOf(*Flock().front()).Force<StateRevive>([](StateRevive& state) { state.groundPosition = { 0, 0, 3 }; });
    player.Frames(1);
    Load(Save());
    player.Wait(5);
    EXPECT_EQ(Flock().size(), 6u);
    for (const FlockSheep* sheep : Flock())
        EXPECT_LT(sheep->Get<SheepMover>()->groundDistance(), 1);
}

TEST_F(SavedPastureTest, FoundEggsStayAndHiddenOnesDont)
{
    using Type = ObjectPool::ObjectType;
    ObjectPool& pool = ObjectPool::GetInstance();
    // There are two eggs: one that the stone shows from its hiding place and one that stands on
    // the pasture by itself. After the load the second must be the one that is left.
    auto* stone = ObjectPool::Spawn(Type::kPropStone, Vector3(6, 0, 3))->Get<EasterEggSpawner>();
    SceneObject* egg = ObjectPool::Spawn(Type::kPropEasterEgg, Vector3(7, 0, 2));
    ASSERT_TRUE(stone->ShowEasterEgg());
    player.Wait(1);
    egg->Get<EasterEgg>()->Crack(2);
    const Color color = egg->FindNamed("Shell")->Get<SpriteRenderer>()->color();
    Load(Save());
    player.Frames(2);
    ASSERT_EQ(pool.GetObjectCount(Type::kPropEasterEgg), 1);
    // The old pointer belongs to a thing that Load has put back into the pool, so the egg is
    // looked up again.
    egg = pool.GetObjectsInPasture(Type::kPropEasterEgg).front();
    EXPECT_EQ(egg->Get<EasterEgg>()->crackProgress(), 2);
    // Alpha is set to 1 on both sides, so the colours are compared and the transparency isn't.
    EXPECT_EQ(egg->FindNamed("Shell")->Get<SpriteRenderer>()->color().WithAlpha(1), color.WithAlpha(1));
}

TEST_F(SavedPastureTest, AStormGoesOnAtTheNextStart)
{
    using Weather = WeatherController::WeatherCondition;
    GlobalGameObjects::Weathercontroller()->SetWeather(Weather::kStorm);
    const Cloud::CloudMaster* master = GlobalGameObjects::CloudMaster();
    const std::pair<float, float> wind(master->minWindForce, master->maxWindForce);
    Save();
    player.Restart();
    WaitForPasture();
    EXPECT_EQ(GlobalGameObjects::Weathercontroller()->currentWeatherCondition(), Weather::kStorm);
    // The master is fetched again, since the pointer from before belongs to the game that was
    // ended by the restart.
    master = GlobalGameObjects::CloudMaster();
    EXPECT_EQ(std::pair(master->minWindForce, master->maxWindForce), wind);
}

TEST_F(SavedPastureTest, AHeartAndALambThatIsBeingBornComeThrough)
{
    using Type = ObjectPool::ObjectType;
    const ObjectPool& pool = ObjectPool::GetInstance();
    auto* heart = ObjectPool::Spawn(Type::kSheepHeart, Vector3(0, 1, 5))->Get<LoveHeartController>();
    // A heart that stays is not the usual case here, so the flag shows whether it was really read
    // back.
    heart->autoRemove = false;
    GlobalGameObjects::CloudMaster()->CreateCloud({ 3, 4, 5 }, 40)->Get<Cloud::CloudSizeController>()->OnBirth(0.4f);
    // Long enough for the heart to rise and the birth to begin, so both are saved in the middle of
    // what they do.
    player.Wait(0.6f);
    const float height = heart->transform()->position().y;
    Load(Save());

    ASSERT_EQ(pool.GetObjectCount(Type::kSheepHeart), 1);
    heart = pool.GetObjectsInPasture(Type::kSheepHeart).front()->Get<LoveHeartController>();
    EXPECT_NEAR(heart->transform()->position().y, height, 0.1f);
    EXPECT_FALSE(heart->autoRemove);
    player.Wait(5);
    // The height was right directly after the load; now the heart must also have gone on rising
    // and stopped at the layer of the clouds at its depth of 5.
    EXPECT_NEAR(heart->transform()->position().y, GlobalGameObjects::WorldConstraints()->GetCloudLayerHeight(5), 0.011f);

    EXPECT_EQ(pool.GetObjectCount(Type::kSheepBabyBirth), 0);
    // One lamb comes from the fixture and one from the cloud; the newborn is taken from the end of
    // the list.
    ASSERT_EQ(pool.GetObjectCount(Type::kSheepBaby), 2);
    const SceneObject* lamb = pool.GetObjectsInPasture(Type::kSheepBaby).back();
    EXPECT_EQ(lamb->Get<BaseAnimationController>()->GetWoolColorType(), SheepColor::kBlack);
    EXPECT_TRUE(lamb->Get<SheepMover>()->isGrounded());
    for (const SceneObject* each : pool.GetObjectsInPasture(Type::kSheepBaby))
        EXPECT_TRUE(each->FindNamed("wool")->Get<SpriteRenderer>()->enabled());
}

TEST_F(SavedPastureTest, IsThereAgainAtTheNextStart)
{
    const auto look = [] {
        // A multiset, because two sheep may share a name, and a set wouldn't notice if one of them
        // were lost.
        std::multiset<std::string> seen;
        for (const FlockSheep* sheep : Flock())
            seen.insert(sheep->Name());
        for (const auto& [resource, amount] : GlobalGameObjects::ResourceManager()->ResourceAmounts())
            seen.insert(NameOf(resource) + " " + std::to_string(amount));
        for (const ObjectPool::ObjectType type : { ObjectPool::ObjectType::kPropTree, ObjectPool::ObjectType::kPropWell, ObjectPool::ObjectType::kPropStone })
            seen.insert(NameOf(type) + " " + std::to_string(ObjectPool::GetInstance().GetObjectCount(type)));
        return seen;
    };
    GlobalGameObjects::ResourceManager()->AddResource(Resource::Wool, 4, true);
    ObjectPool::Spawn(ObjectPool::ObjectType::kPropStone, Vector3(2, 0, 5));
    const std::multiset<std::string> before = look();
    // Save isn't called in this test, so what is there afterwards has come through the restart
    // alone.
    player.Restart();
    WaitForPasture();
    EXPECT_EQ(look(), before);
}

// A manager that stands elsewhere than below GlobalManager, or a part that sits on a child, would be forgotten.
TEST_F(SavedPastureTest, EverythingWithSavedValuesIsMarked)
{
    std::set<std::string> names;
    // Things from the pool share the name of their type, so they are left out. For the rest the
    // identifier is what tells one from another in the file, and two with the same one couldn't be
    // kept apart.
    for (const SaveGameObject* mark : Scenes::All<SaveGameObject>())
        if (mark->GetObjectType() != SaveGameObject::SaveType::kPoolObject)
            EXPECT_TRUE(names.insert(mark->GetObjectIdentifier()).second) << mark->GetObjectIdentifier() << " is there twice";
    for (const ISavegameSerializeable* saved : Scenes::All<ISavegameSerializeable>())
    {
        const auto* component = dynamic_cast<const Component*>(saved);
        const auto isKept = [](const SavedProperty* property) { return property->kind == SaveKind::kSaveGameValue || property->kind == SaveKind::kLocalSaveGameValue; };
        // The mark must be on the same object as the component; one on a parent doesn't count.
        if (std::ranges::any_of(component->classInfo().Saved(), isKept))
            EXPECT_TRUE(component->Get<SaveGameObject>()) << component->classInfo().name() << " on " << component->name();
    }
}

// Each saved value, read from the text that was just written of it.
static std::string RefusedValues()
{
    // Each value is written to text and read back into the same component. The try stands inside
    // the loop, so one refused value doesn't hide the next, and an empty result means that none
    // was refused.
    std::string refused;
    for (const Ref<ISavegameSerializeable> each : Scenes::All<ISavegameSerializeable>())
    {
        auto& component = dynamic_cast<Component&>(*each);
        for (const SavedProperty* property : component.classInfo().Saved())
            try
            {
                // Some properties may have no reader, and those are passed over.
                if (property->read)
                    property->read(component, property->write(component));
            }
            catch (const SavedTextError& problem)
            {
                refused += component.classInfo().name() + "." + property->name + ": " + problem.what() + "\n";
            }
    }
    return refused;
}

// What a damaged file may say in place of a value: numbers that make no sense, too much, a part, or only what stands between
// names and numbers.
static std::vector<std::string> DamagedForms(const std::string& value)
{
    // The word boundary keeps digits inside a name: in Vector3(3.0000|0.0000|3.0000) the three
    // numbers change, but the 3 of Vector3 stays.
    static const std::regex numbers("-?\\b[0-9]+(\\.[0-9]+)?\\b");
    static const std::regex words("[-.\\w]+");
    // A set, so that forms which come out alike are tried once. From "Wool 3," come " ,", the
    // doubled "Wool 3,Wool 3," and the first half "Woo", and the loop below adds such as "Wool
    // -1,".
    std::set<std::string> texts = { "", "||", ",", std::regex_replace(value, words, ""), value + value, value.substr(0, value.size() / 2) };
    for (const char* number : { "", "0", "-1", "2147483647", "-2147483648", "9223372036854775807", "1E38", "-1E38", "1E-40", "Infinity" })
        texts.insert(std::regex_replace(value, numbers, number));
    // The undamaged value isn't a damage. At least two forms remain, since "", "||" and "," are
    // different and at most one of them is erased, so callers may divide by the size.
    texts.erase(value);
    return { texts.begin(), texts.end() };
}

namespace
{
// A place in one of the texts. It holds for the text it was measured in, and a replacement of
// another length before it would make it wrong.
struct SavedValue
{
    size_t file;
    size_t begin;
    size_t length;
};
}

static std::vector<SavedValue> ValuesOf(const std::vector<std::string>& texts)
{
    std::vector<SavedValue> values;
    for (size_t file = 0; file < texts.size(); ++file)
        for (size_t end = texts[file].find("</"); end != std::string::npos; end = texts[file].find("</", end + 1))
            if (!std::string_view(texts[file]).substr(0, end).ends_with("\r\n"))       // not the end of an object or a part
            {
                // A value lies between the last '>' before the closing tag and that tag: in
                // <isCollected>False</isCollected> its length is 5. An empty value counts too,
                // with length 0.
                const size_t begin = texts[file].rfind('>', end) + 1;
                values.push_back({ file, begin, end - begin });
            }
    return values;
}

// What only a long game has.
static void AddWhatComesLater(std::string& manager)
{
    const auto saved = [](const char* challenge) {
        // The challenge is made just to write its text in the game's own format and is gone again
        // at the end of the lambda.
        const std::unique_ptr<Challenge> made(ClassInfo::Find<Challenge>(challenge).Make<Challenge>());
        made->targetAmount = 7;
        return made->SaveToString({ 1, 3, 4 });
    };
    const std::pair<const char*, std::string> values[] = {
        { "saveCurrentChallenges", saved("ChallengeSheepEat") + "||" + saved("ChallengeCollectWool") + "||" },
        { "saveCurrentGemQuest", saved("GemChallengeCollectWool") },
        { "saveCurrentItemQuest", saved("ItemChallengeCollectWool") },
        { "lastDiscountItems", "ItemCoffee\n" },
        { "lastCollectedEasterEggs", "2026,6,14,12,0,0,\n" },
        { "earlierRewards", "2026,6,14,12,0,0,\n" },
    };
    for (const auto& [name, value] : values)
    {
        const std::string begin = "<" + std::string(name) + ">";
        // The value must be there and be empty, as the tag is directly followed by the next '<'.
        // If it's renamed or already filled, this fails here instead of leaving the text unchanged
        // without a word.
        ASSERT_TRUE(Text::Contains(manager, begin + "<")) << name;
        manager = Text::Replace(manager, begin + "<", begin + value + "<");
    }
}

// What comes and goes on the pasture.
static void FillWithPassingThings()
{
    using enum ObjectPool::ObjectType;
    // Grows before each spawn, so the twelve things stand in a row from x -5 to 6.
    float x = -6;
    for (const ObjectPool::ObjectType type : { kConsumableGrass, kConsumableFlower, kConsumableFlowerSeedling, kPuddlePuddle, kFruitApple, kSheepHeart,
             kDefaultResourceGem, kDefaultResourceStar, kDefaultResourcePetal, kDefaultResourceWood, kDefaultResourceWool, kPropTombstone })
        ObjectPool::Spawn(type, Vector3(x += 1, 0, 2));
    // The can is already pouring, so the save also holds the values of an animation under way.
    ObjectPool::Spawn(kConsumableWateringCan, Vector3(0, 1, 3))->Get<WateringCan>()->PlayAnimation(5, { 0, 0, 3 }, 2);
    ExpBubbles::Spawn(1, { 0, 1, 3 });
    GlobalGameObjects::CloudMaster()->CreateCloud({ 2, 4, 5 }, 20);
    GlobalGameObjects::ChallengeController()->CreateTutorialBalloon("TutorialWool", { 1, 2, 3 }, "T_TUTORIAL_WOOL_01", "", 5, false);
}

TEST_F(SavedPastureTest, ReadsEveryValueThatItWrites)
{
    FillWithThings();
    FillWithPassingThings();
    player.Frames(2);
    EXPECT_EQ(RefusedValues(), "");
}

TEST(SavedBeginningTest, TasksThatDontComeYetDontComeAfterALoadEither)
{
    Player player({ .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    EXPECT_EQ(RefusedValues(), "");
    ChallengeController& tasks = *GlobalGameObjects::ChallengeController();
    const SavedProperty& time = *tasks.classInfo().FindSaved("timeToNextChallenge");
    // The text for "doesn't come yet" is taken from the game itself. Reading 7 in between makes
    // sure that reading it back really sets the value and doesn't just leave it as it was.
    const std::string never = time.write(tasks);
    time.read(tasks, "7.0000");
    time.read(tasks, never);
    EXPECT_EQ(time.write(tasks), never);
}

// Each value in its turn, forty at a time: a load takes seconds in a checked build. Another SEED damages them in other ways;
// with PASSES=16 in the environment each of them goes through all, and with RELOAD=1 the whole game is loaded.
void SavedPastureTest::DamageEachValue(std::vector<std::string> whole, size_t firstFile)
{
    constexpr size_t kTogether = 40;
    const char* passes = getenv("PASSES");
    std::mt19937 random(static_cast<unsigned>(TestSeed()));
    std::vector<SavedValue> values = ValuesOf(whole);
    // Files before firstFile are still written and loaded with the others, but stay whole.
    std::erase_if(values, [&](const SavedValue& value) { return value.file < firstFile; });
    RecordProperty("values", static_cast<int>(values.size()));
    Logging::SetQuiet(true);
    for (size_t pass = 0; pass < (passes ? std::stoul(passes) : 1); ++pass)
    {
        std::ranges::shuffle(values, random);
        // With 95 values there are batches of 40, 40 and 15.
        for (size_t first = 0; first < values.size(); first += kTogether)
        {
            std::vector<SavedValue> some(values.begin() + static_cast<long>(first), values.begin() + static_cast<long>(std::min(first + kTogether, values.size())));
            // Working from the back to the front, a replacement moves just the text behind it.
            // Places in different files get mixed by this order, which does no harm, as each
            // refers to its own text.
            std::ranges::sort(some, std::greater(), &SavedValue::begin);        // so that the places of the others stay
            // Each batch starts from the whole texts, so damage doesn't pile up and the list of
            // changes explains a failure completely.
            std::vector<std::string> texts = whole;
            std::string changes;
            for (const auto& [file, begin, length] : some)
            {
                const std::string value = texts[file].substr(begin, length);
                const std::vector<std::string> forms = DamagedForms(value);
                // The place and the seed choose the first form, and each pass takes the next.
                // DamagedForms puts at most 6 + 10 texts into its set, so after 16 passes a value
                // has gone through them all.
                const std::string& form = forms[(begin + TestSeed() + pass) % forms.size()];
                // Finds the name in the opening tag, so that a change reads like
                // "isCollected>False -> 0".
                const size_t name = texts[file].rfind('<', begin - 1) + 1;
                changes += "\n" + texts[file].substr(name, begin - name) + value + " -> " + form;
                texts[file].replace(begin, length, form);
            }
            // A failure here doesn't stop the run; the remaining batches are still tried.
            EXPECT_TRUE(LivesOnWith(texts)) << changes;
        }
    }
    Logging::SetQuiet(false);
}

TEST_F(SavedPastureTest, LivesOnWithAnyValueInIt)
{
    FillWithThings();
    FillWithPassingThings();
    player.Frames(2);
    std::vector<std::string> whole = Save();
    // Index 1 is the text of the managers, where the tasks and rewards are kept.
    AddWhatComesLater(whole[1]);
    Load(whole);
    // Saved once more after the load, so the values to be damaged are in the form in which the
    // game writes them.
    DamageEachValue(Save(), 0);
}

TEST_F(SavedPastureTest, LivesOnWithAnyValueOfASnowmanInIt)
{
    ASSERT_TRUE(player.TravelTo(Environments::kWinter));
    for (int i = 0; i < 2; ++i)
        ObjectPool::Spawn(ObjectPool::ObjectType::kSheepSnowball, Vector3(0, 0, 3))->Get<SnowballController>()->InitWithSheep(Flock().front()->object());
    // After the journey index 3 is the file of the winter land, and the values in the other three
    // stay as they are.
    DamageEachValue(Save(), 3);
}

TEST_F(SavedPastureTest, AWateringCanWithoutRoomForItsPuddlesGivesUp)
{
    FillWithPassingThings();
    // The stone stands where the can is told to make its puddles.
    ObjectPool::Spawn(ObjectPool::ObjectType::kPropStone, Vector3(0, 0, 7));
    player.Frames(2);
    std::vector<std::string> texts = Save();
    const size_t can = texts[3].find("<WateringCan_Component>");
    ASSERT_NE(can, std::string::npos);
    const size_t end = texts[3].find("</WateringCan_Component>", can);
    // The closing tag isn't part of the replaced text and stays. A can that tried for each of so
    // many puddles wouldn't come to an end before the alarm in LivesOnWith.
    texts[3].replace(can, end - can, "<WateringCan_Component><mAmountOfPuddles>2147483647</mAmountOfPuddles><mPosition>Vector3(0|0|7)</mPosition>");
    EXPECT_TRUE(LivesOnWith(texts));
}

// Else the player would wait for months for the next task, a free use of an item or the end of a fire.
TEST_F(SavedPastureTest, NoDamagedCountKeepsThePlayerWaiting)
{
    GlobalGameObjects::ChallengeController()->setEnabled(true);
    // Without a stove there would be no component with the last of the values below, and the check
    // for found would fail.
    ObjectPool::Spawn(ObjectPool::ObjectType::kPropStove, Vector3(0, 0, 4));
    player.Wait(1);
    const struct
    {
        // The first text names the saved value and the second is what a damaged file says; least
        // and most are the limits, both included, within which it must lie two frames later.
        const char* property;
        const char* saved;
        float least;
        float most;
    } cases[] = {
        { "timeToNextChallenge", "9000000", 0, 60 },
        { "chargeReloadProgress", "-9000000", 0, 1 },
        { "mCurrentStageTimeLeft", "9000000", 0, 3600 },
    };
    for (const auto& [name, saved, least, most] : cases)
    {
        int found = 0;
        for (const Ref<ISavegameSerializeable> each : Scenes::All<ISavegameSerializeable>())
        {
            auto& component = dynamic_cast<Component&>(*each);
            const SavedProperty* property = component.classInfo().FindSaved(name);
            // The first component with this value is tested and the others are just counted. A
            // component without it isn't counted, because the left side is decided first.
            if (!property || found++)
                continue;
            property->read(component, saved);
            // Reading alone doesn't finish a load, so the component gets its call afterwards as
            // well before its value is judged.
            each->OnLoad({});
            player.Frames(2);
            const float value = SavedText<float>::Read(property->write(component));
            // Both comparisons must hold, so a value that isn't a number fails too.
            EXPECT_TRUE(value >= least && value <= most) << name << " " << value;
        }
        EXPECT_GT(found, 0) << name;
    }
}

TEST_F(SavedPastureTest, FilesThatHoldNothingAnyMoreStartAnew)
{
    const auto props = [] {
        size_t count = 0;
        for (const ObjectPool::ObjectType type : MembersOf<ObjectPool::ObjectType>())
            count += NameOf(type).starts_with("kProp") ? ObjectPool::GetInstance().GetObjectsInPasture(type).size() : 0;
        return count;
    };
    const size_t usual = props();
    // With no props at all the comparison below would say nothing.
    ASSERT_GT(usual, 0u);
    const std::vector<std::string> whole = Save();
    // Empty must stay the first case: it expects no .damaged file, and nothing in this loop
    // removes the one that the later cases leave.
    struct { const char* name; std::function<std::string(const std::string&)> damage; } cases[] = {
        { "empty", [](const std::string&) { return std::string(); } },
        { "zeros", [](const std::string& text) { return std::string(text.size(), '\0'); } },
        { "cut off in its first thing", [](const std::string& text) { return text.substr(0, 400); } },
    };
    for (const auto& [name, damage] : cases)
    {
        SCOPED_TRACE(name);
        GlobalGameObjects::SaveGameManager()->ReloadGame();
        // Just the things and the land are damaged; the first two files aren't written here.
        for (const size_t group : { 2, 3 })
            Files::WriteText(SaveGameFiles::GetFilePath(kGroups[group], true), damage(whole[group]));
        player.Wait(3);
        WaitForPasture();
        EXPECT_EQ(Flock().size(), 1u) << "as in a new game";
        EXPECT_EQ(props(), usual);
        // A copy is expected if there was something in the file to keep, so an empty one leaves
        // none.
        EXPECT_EQ(Files::Exists(SaveGameFiles::GetFilePath("GlobalObjects", true) + ".damaged"), !damage(whole[2]).empty());
        player.TakeProblems();                                  // it complains
    }
}

TEST_F(SavedPastureTest, AFlockWhoseSheepAreAllDamagedBeginsAnewBesideWhatIsLeft)
{
    const std::string things = Save()[2];
    GlobalGameObjects::SaveGameManager()->ReloadGame();
    // The file and its .last copy get the same text, so that neither of them offers a whole flock.
    // The first 400 characters break off inside a thing, and the map piece behind them is whole.
    for (const char* copy : { "", ".last" })
        Files::WriteText(SaveGameFiles::GetFilePath("GlobalObjects", true) + copy, things.substr(0, 400) + Thing(ObjectPool::ObjectType::kPropMapPiece, "MapPieceInputHandler", ""));
    player.Wait(3);
    WaitForPasture();
    EXPECT_EQ(Flock().size(), 1u);
    player.TakeProblems();                                      // it complains
}

TEST_F(SavedPastureTest, TravellingAndReloadingLeaveNothingBehind)
{
    const std::vector<std::string> whole = Save();
    // The assertions in here leave the lambda and not the test, so a failed round is recorded and
    // the next one still begins.
    const auto goRound = [&] {
        ASSERT_TRUE(player.TravelTo(Environments::kWinter));
        ASSERT_TRUE(player.TravelTo(Environments::kFarm));
        GlobalGameObjects::SaveGameManager()->ReloadGame();
        for (size_t i = 0; i < whole.size(); ++i)               // the same pasture each time
            Files::WriteText(SaveGameFiles::GetFilePath(kGroups[i], true), whole[i]);
        player.Wait(3);
        WaitForPasture();
    };
    // One round goes before the counting, so what is made once and then kept isn't taken for
    // something left behind.
    goRound();
    const int objects = Scenes::ObjectCount();
    const int assets = Destruction::AssetCount();
    for (int i = 0; i < 10; ++i)
        goRound();
    // Clouds and lawns are never quite the same; what stays behind each time would show ten times.
    EXPECT_NEAR(Scenes::ObjectCount(), objects, 30);
    // One asset left behind in each round would make 10 and break the limit of 5; for the objects
    // above, four in each round would make 40 against 30.
    EXPECT_NEAR(Destruction::AssetCount(), assets, 5);
}

/*
 * Takes game state out of the scene and brings it back: the serializer turns saved objects into
 * text, the text goes to a file, encrypted or plain, and the deserializer sets the values in the
 * scene again. The fixture's constructor builds what the tests work on, managers with a purse and
 * a pool that hands out sheep. ManagerText and FlockText write one group each, and Load puts a
 * text on disk and reads it. Several tests damage the text in between and check how much survives.
 */
#include "Tests/Scripts/SaveGame/SaveGameTest.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/AsyncLoadOperation.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalManager.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameDeserializer.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Scripts/SaveGame/SaveGameObjectManager.h"
#include "Scripts/SaveGame/SaveGameObjectPoolGlobal.h"
#include "Scripts/SaveGame/SaveGameSerializer.h"
#include "Scripts/SaveGame/SaveGameValueSerializer.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <random>

// A field without a kind is an ordinary saved value: EachFileHoldsItsKindOfValues finds coins
// under kShared but not under the local kind.
const ComponentClass<TestPurse> TestPurse::registered = ComponentClass<TestPurse>("TestPurse")
    .SavedField("coins", &TestPurse::coins)
    .SavedField("notes", &TestPurse::notes)
    .SavedField("volume", &TestPurse::volume, SaveKind::kLocalSaveGameValue)
    .SavedField("startingGift", &TestPurse::startingGift, SaveKind::kDefaultSaveGameValue);

// The order here is the order in the file, which AFileIsWrittenLineByLine compares literally. The
// position goes through a getter and a setter because it lives in the transform, not in a field.
const ComponentClass<TestFleece> TestFleece::registered = ComponentClass<TestFleece>("TestFleece")
    .Saved("position", &TestFleece::position, &TestFleece::setPosition)
    .SavedField("sheepName", &TestFleece::sheepName)
    .SavedField("age", &TestFleece::age)
    .SavedField("friends", &TestFleece::friends);

Vector3 TestFleece::position() const { return transform()->position(); }
void TestFleece::setPosition(Vector3 position) { transform()->setPosition(position); }

SaveGameTest::SaveGameTest()
{
    // Born uses the TestFleece of a pooled sheep without a null check, so the template has to
    // bring that component. The bundle must be on disk before LoadBundle asks for it, and loaded
    // before the pool is initialized.
    WriteBundle("prefabs/all.json", R"({"templates": {"prefab_sheep_man": {"components": {"TestFleece": {}}}, "prefTreeDecay_001": {"from": "prefabs:prefab_sheep_man"}}})");
    const auto loading = AssetBundleManager::instance()->LoadBundle("prefabs");
    Steps(4);
    SceneObject* managers = SceneObject::Create("Managers");
    for (const char* name : { "Purse", "Environments" })
        SceneObject::Create(name, managers);
    // The child numbers rely on the order of the names above; a name put in front would shift the
    // components to other objects.
    managers->Child(0)->Add<TestPurse>();
    managers->Child(1)->Add<EnvironmentsManager>();
    managers->Add<GlobalManager>();
    SceneObject::Create("Config")->Add<Config>();               // not saved: it counts every save
    ObjectPool::GetInstance().Initialize(true);
}

// The pool is a singleton and would carry this test's sheep into the next one.
SaveGameTest::~SaveGameTest() { ObjectPool::Reset(); }

TestPurse& SaveGameTest::Purse() { return *Scenes::First<TestPurse>(); }

TestFleece& SaveGameTest::Born(const std::string& name, Vector3 position)
{
    TestFleece& sheep = *ObjectPool::GetInstance().GetObject(ObjectPool::ObjectType::kSheepAdult)->Get<TestFleece>();
    sheep.sheepName = name;
    sheep.setPosition(position);
    return sheep;
}

// The scene search also returns sheep parked in the pool. The save flag of their
// SaveGameObjectPool tells them apart, the same flag that keeps an object out of FlockText.
std::vector<TestFleece*> SaveGameTest::Flock()
{
    std::vector<TestFleece*> flock = Scenes::All<TestFleece>();
    std::erase_if(flock, [](const TestFleece* sheep) { return !sheep->Get<SaveGameObjectPool>()->save; });
    return flock;
}

void SaveGameTest::EmptyThePasture() { ObjectPool::GetInstance().PoolAllObjects(); }

namespace
{
const AttributeKinds kShared = { SaveKind::kSaveGameValue };

std::string ManagerText(const AttributeKinds& kinds) { return SaveGameSerializer().SaveGame({ ClassInfo::Of<SaveGameObjectManager>() }, kinds); }
std::string FlockText() { return SaveGameSerializer().SaveGame({ ClassInfo::Of<SaveGameObjectPoolGlobal>() }, kShared); }

// Writes the file and reads it into the scene.
bool Load(const std::string& text, bool encrypted = true)
{
    const std::string path = SaveGameFiles::GetFilePath("Test", true);
    Files::Write(path, encrypted ? SaveGameFiles::GetEncryptionKey()(ToBytes(text)) : ToBytes(text));
    return SaveGameDeserializer().LoadGame(path);
}
}

// The odd names show what the writer changes: markup characters become entities and the control
// character is dropped. In the element name the leading digit gives way to an underscore, and the
// spaces and the (Clone) suffix go. Floats get four decimals, so 0.35 becomes 0.3500, and a list
// has a comma after its last entry too.
TEST_F(SaveGameTest, AFileIsWrittenLineByLine)
{
    TestFleece& sheep = Born("Tom & <Jerry>\x01", { 12.5f, 0, -3 });
    sheep.age = 0.35f;
    sheep.friends = { 4, 17 };
    sheep.object()->setName("1 old sheep(Clone)");
    sheep.Get<SaveGameObjectPool>()->uniqueId = 17;
    EXPECT_EQ(FlockText(), "<pellmoor2>\r\n<kPoolObject>\r\n<_oldsheep_GameObject>\r\n<ObjectType>kPoolObject</ObjectType>\r\n"
                           "<ObjectIdentifier>kSheepAdult;0</ObjectIdentifier>\r\n<ObjectUniqueId>17</ObjectUniqueId>\r\n<TestFleece_Component>\r\n"
                           "<position>Vector3(12.5000|0.0000|-3.0000)</position>\r\n<sheepName>Tom &amp; &lt;Jerry&gt;</sheepName>\r\n"
                           "<age>0.3500</age>\r\n<friends>4,17,</friends>\r\n</TestFleece_Component>\r\n</_oldsheep_GameObject>\r\n"
                           "</kPoolObject>\r\n</pellmoor2>\r\n");
    sheep.Get<SaveGameObjectPool>()->save = false;
    EXPECT_EQ(FlockText(), "<pellmoor2>\r\n</pellmoor2>\r\n");
}

TEST_F(SaveGameTest, EachFileHoldsItsKindOfValues)
{
    Purse().startingGift = "hat";
    const struct { AttributeKinds kinds; bool coins, volume, gift; } cases[] = {
        { kShared, true, false, false },
        { { SaveKind::kLocalSaveGameValue }, false, true, false },
        { AttributeKinds::All(), true, true, true },
    };
    for (const auto& c : cases)
    {
        const std::string text = ManagerText(c.kinds);
        EXPECT_EQ(text.find("<coins>") != std::string::npos, c.coins);
        EXPECT_EQ(text.find("<volume>") != std::string::npos, c.volume);
        EXPECT_EQ(text.find("<startingGift>") != std::string::npos, c.gift);
    }
    // No manager here has a debug value, and an object without values of the wanted kind gets no
    // element at all.
    EXPECT_EQ(ManagerText({ SaveKind::kDebugSaveGameValue }).find("_GameObject"), std::string::npos);
}

TEST_F(SaveGameTest, SavedLoadedAndSavedAgainNothingChanges)
{
    Purse().coins = 12;
    Purse().notes = " two\r\nlines & a <tag> \n";
    Born("Ann", { 1, 0, 2 }).friends = { 1 };
    Born("", { 3, 0, 4 });
    Born("  ", { 5, 0, 6 }).object()->Get<SaveGameObjectPool>()->uniqueId = 5;
    const std::string manager = ManagerText(AttributeKinds::All());
    const std::string flock = FlockText();
    // The scene is cleared first, as otherwise the comparisons below would hold even if nothing
    // was read.
    Purse().coins = 0;
    Purse().notes = "";
    EmptyThePasture();
    EXPECT_TRUE(Load(manager));
    EXPECT_TRUE(Load(flock, false)) << "plain files are read too";
    EXPECT_EQ(ManagerText(AttributeKinds::All()), manager);
    EXPECT_EQ(FlockText(), flock);
    EXPECT_EQ(Flock().size(), 3);
    EXPECT_EQ(ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kSheepAdult), 3);
    EXPECT_EQ(SaveGameObjectPool::GetGameObjectByUniqueId(5)->Get<TestFleece>()->sheepName, "  ");
}

TEST_F(SaveGameTest, AComponentHearsWhatWasReadForIt)
{
    // Puts coins where it must not count as well: 99 directly in the object and 98 in a component
    // the object doesn't have. The element name X is arbitrary, since the object is found by its
    // identifier.
    const auto manager = [](const std::string& properties) {
        return "<pellmoor2><kManagerObject><X_GameObject><ObjectType>kManagerObject</ObjectType><ObjectIdentifier>Purse</ObjectIdentifier>"
               "<ObjectUniqueId>-1</ObjectUniqueId><coins>99</coins><Absent_Component><coins>98</coins></Absent_Component><TestPurse_Component>"
            + properties + "</TestPurse_Component></X_GameObject></kManagerObject></pellmoor2>";
    };
    // The cases share one purse and depend on their order: the first sets coins to 3, and the next
    // two show that an unreadable or empty value leaves it there. The kind of such a value still
    // reaches OnLoad, while an unregistered name like loads adds none. Of two volume elements the
    // last one wins, so 0.25 remains.
    const struct { const char* properties; AttributeKinds kinds; int coins; } cases[] = {
        { "<volume>0.5</volume><coins>3</coins><volume>0.25</volume>", { SaveKind::kLocalSaveGameValue, SaveKind::kSaveGameValue }, 3 },
        { "<coins>many</coins>", kShared, 3 },
        { "<coins/>", kShared, 3 },
        { "<loads>7</loads>", {}, 3 },
    };
    for (const auto& c : cases)
    {
        Purse().loads.clear();
        EXPECT_TRUE(Load(manager(c.properties)));
        EXPECT_EQ(Purse().loads, std::vector{ c.kinds }) << c.properties;
        EXPECT_EQ(Purse().coins, c.coins) << c.properties;
    }
    EXPECT_EQ(Purse().volume, 0.25f);
}

TEST_F(SaveGameTest, WhatIsUnknownCostsOneObject)
{
    for (const char* name : { "Ann", "Bea", "Cleo" })
        Born(name, {});
    const std::string flock = FlockText();
    const struct { const char* from; const char* to; } cases[] = {
        { "kSheepAdult;0", "kSheepGolden;0" }, { "kSheepAdult;0", "kSheepAdult" }, { "kSheepAdult;0", "kSheepAdult;first" },
        { "<ObjectType>kPoolObject", "<ObjectType>kBoat" }, { "<ObjectUniqueId>-1", "<ObjectUniqueId>none" }, { "</age>", "</agf>" },
    };
    for (const auto& c : cases)
    {
        std::string text = flock;
        // The first match is replaced, so one sheep of three is hit and two must remain. If the
        // text to replace is missing, replace throws out_of_range, and a stale case can't pass
        // unnoticed.
        text.replace(text.find(c.from), strlen(c.from), c.to);
        EmptyThePasture();
        Load(text);
        EXPECT_EQ(Flock().size(), 2) << c.to;
    }
}

TEST_F(SaveGameTest, ADamagedManagerKeepsWhatIsLeft)
{
    Purse().coins = 12;
    Purse().notes = "long";
    std::string text = ManagerText(kShared);
    // coins is registered before notes and so stands ahead of the damage: it is still read, while
    // notes keeps what the scene had. LoadGame returns false although a part was applied.
    text.replace(text.find("</notes>"), 8, "</noses>");
    Purse().coins = 0;
    Purse().notes = "as it was";
    SaveGameDeserializer deserializer;
    const std::string path = SaveGameFiles::GetFilePath("Manager", true);
    Files::Write(path, SaveGameFiles::GetEncryptionKey()(ToBytes(text)));
    EXPECT_FALSE(deserializer.LoadGame(path));
    EXPECT_EQ(Purse().coins, 12);
    EXPECT_EQ(Purse().notes, "as it was");
    Bytes damaged, copy;
    EXPECT_TRUE(Files::Read(path, damaged) && Files::Read(path + ".damaged", copy) && damaged == copy) << "the next save replaces the file";

    // A file without anything readable: the game starts as a new one.
    Purse().loads.clear();
    Files::WriteText(path, "nothing");
    EXPECT_FALSE(deserializer.LoadGame(path));
    deserializer.LoadDefaults();
    EXPECT_EQ(Purse().loads, std::vector{ AttributeKinds::All() });
}

// TryGetValue falls back to the caller's default when there is no file, when the enum doesn't have
// the saved name, and when the element is missing.
TEST_F(SaveGameTest, SingleValuesAreFoundBeforeTheSceneIsThere)
{
    const std::string path = SaveGameFiles::GetFilePath("Manager", true);
    using Reader = SaveGameDeserializer;
    EXPECT_EQ(Reader::TryGetValue(path, "CurrentEnvironment", Environments::kUndefined), Environments::kUndefined);
    Scenes::First<EnvironmentsManager>()->SetCurrentEnvironment(Environments::kWinter);
    const std::string text = ManagerText(kShared);
    Files::WriteText(path, text);
    EXPECT_EQ(Reader::TryGetValue(path, "CurrentEnvironment", Environments::kUndefined), Environments::kWinter);
    Files::WriteText(path, Text::Replace(text, "kWinter", "kMoon"));
    EXPECT_EQ(Reader::TryGetValue(path, "CurrentEnvironment", Environments::kUndefined), Environments::kUndefined);
    EXPECT_EQ(Reader::TryGetValue<std::string>(path, "Absent", "none"), "none");
}

// Any bytes may change, vanish or appear, in the plain text and in the encrypted one. The sheep that
// weren't touched come back as they were.
TEST_F(SaveGameTest, MutatedFilesLoseOnlyWhatIsDamaged)
{
    // A fixed seed gives the same damage in every run, so the round number in a failure is enough
    // to find it again.
    std::mt19937 random(20);
    const auto below = [&](size_t limit) { return random() % limit; };
    for (int i = 0; i < 12; ++i)
        Born("Sheep " + std::to_string(i), { static_cast<float>(i), 0, 0 });
    // A sheep carries its index twice, in its name and as its x. The one at x 7 counts only while
    // it is called Sheep 7, so damage to either shows.
    const auto countUntouched = [] {
        size_t count = 0;
        for (const TestFleece* sheep : Flock())
            count += sheep->sheepName == "Sheep " + std::to_string(static_cast<int>(sheep->position().x));
        return count;
    };
    const Bytes plain = ToBytes(FlockText());
    const Bytes cipher = SaveGameFiles::GetEncryptionKey()(plain);
    const std::string path = SaveGameFiles::GetFilePath("Test", true);
    for (int round = 0; round < 2000; ++round)
    {
        Bytes bytes = round % 2 ? plain : cipher;
        const size_t at = below(bytes.size());
        const auto place = bytes.begin() + static_cast<std::ptrdiff_t>(at);
        // Odd rounds damage the plain text and even ones the encrypted bytes, and two neighbours
        // share a case: rounds 0 and 1 overwrite a byte, 2 and 3 shorten, 4 and 5 insert a
        // character or flip a bit, and 6 starts over.
        switch (round / 2 % 3)
        {
        case 0: *place = static_cast<uint8_t>(below(256)); break;
        case 1: round % 2 ? void(bytes.erase(place)) : bytes.resize(at); break;
        case 2: round % 2 ? void(bytes.insert(place, "<>&/\0x"[below(6)])) : void(*place ^= 1); break;
        }
        EmptyThePasture();
        Files::Write(path, bytes);
        SaveGameDeserializer().LoadGame(path);
        // The size equals the position after a cut, and also when the last plain byte was erased.
        // A cut in the middle leaves 12 / 2 = 6 whole sheep, of which the next check demands 4,
        // since two may be lost to the damage.
        const size_t whole = bytes.size() == at ? 12 * at / plain.size() : 12;              // cut off there
        ASSERT_GE(countUntouched() + 2, whole) << "round " << round << ", byte " << at;
        ASSERT_LE(Flock().size(), 12);
    }
}

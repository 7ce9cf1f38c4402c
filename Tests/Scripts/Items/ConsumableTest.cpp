// What sheep eat and drink, from the first bite to the pool.

#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Items/Die.h"
#include "Scripts/Items/Grow.h"
#include "Scripts/Items/SpriteConsumable.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Tests/Scripts/Items/ThingsTest.h"

class ConsumableTest : public ThingsTest
{
protected:
    static Consumable* Plant(ObjectPool::ObjectType type, Vector3 position = {}) { return New<Consumable>(type, position); }
    // The sprite sits on a child that is found by its tag; its name tells which look is shown.
    static const std::string& Picture(const Consumable* plant) { return plant->object()->FindTagged("SpriteConsumableMain")->Get<SpriteRenderer>()->sprite()->name(); }
};

TEST_F(ConsumableTest, ASheepGainsOnlyWhatIsThere)
{
    SceneObject* object = SceneObject::Create("Sheep");
    auto* sheep = object->Add<FlockSheep>();
    Consumable* mushroom = Plant(kConsumableMushroom);
    // Half a unit is left, and -1 takes all of it. Food rises and poison falls by 0.5 times their
    // factors, and a quarter of the food gained becomes wool.
    mushroom->setConsumeValue(0.5f);
    sheep->food.setValue(10);
    sheep->poison.setValue(50);
    mushroom->Consume(sheep, -1);
    EXPECT_FLOAT_EQ(sheep->food.value(), 10 + 0.5f * mushroom->foodFactor);
    EXPECT_FLOAT_EQ(sheep->poison.value(), 50 - 0.5f * mushroom->poisonFactor);
    EXPECT_FLOAT_EQ(sheep->wool, 0.5f * mushroom->foodFactor * 0.25f);
    EXPECT_TRUE(Die::IsLeaving(*mushroom->object()));
}

TEST_F(ConsumableTest, SmallLeftoversVanishAndComeBackWhole)
{
    Consumable* rest = Plant(kConsumableGrass);
    // Exactly the minimum still counts as enough; 3 percent less, below, makes the plant leave.
    rest->setConsumeValue(rest->maxConsumeValue * Consumable::MIN_PERCENTAGE_WHEN_CONSUMED);
    rest->DeleteIfBelowMinimumValue();
    EXPECT_FALSE(Die::IsLeaving(*rest->object()));
    rest->setConsumeValue(rest->consumeValue() * 0.97f);
    rest->DeleteIfBelowMinimumValue();
    // A plant on its way out must not be saved, or it would be back after loading.
    EXPECT_FALSE(rest->Get<SaveGameObjectPool>()->save);
    rest->Remove();                                             // by lightning, say
    Steps(2);
    // Being removed a second time must not blow it up or start its leaving over.
    EXPECT_LT(rest->transform()->localScale().x, 1.1f);
    Steps(3);
    ASSERT_TRUE(rest->object()->isParked());
    EXPECT_EQ(Pool().GetObjectCount(kConsumableGrass), 0);

    const Consumable* again = Plant(kConsumableGrass);
    // The pool hands out the very same object, so the checks below show that scale, amount and
    // leaving were reset.
    ASSERT_EQ(again, rest);
    Steps(5);
    EXPECT_EQ(again->transform()->localScale(), Vector3::one());
    EXPECT_EQ(again->consumeValue(), again->maxConsumeValue);
    EXPECT_FALSE(Die::IsLeaving(*again->object()));
}

TEST_F(ConsumableTest, WhatIsTakenAwayWhileItGrowsOrShrinksComesBackWhole)
{
    const Consumable* grass = Plant(kConsumableGrass);
    // First growing alone is cut short, then growing with dying on top. Both rounds use the same
    // object, back from the pool.
    for (const bool dies : { false, true })
    {
        grass->object()->Add<Grow>();
        Steps(1);
        // Makes sure that the scale was really disturbed; otherwise the last check would prove
        // nothing.
        EXPECT_NE(grass->transform()->localScale(), Vector3::one());
        if (dies)
            grass->object()->Add<Die>();
        Steps(1);
        Pool().TryToPoolObject(grass->object(), true);
        ASSERT_EQ(Plant(kConsumableGrass), grass);
        // Checked without a frame in between: the scale has to be right as soon as the plant is
        // handed out.
        EXPECT_EQ(grass->transform()->localScale(), Vector3::one()) << dies;
    }
}

TEST_F(ConsumableTest, NothingShrinksInThePlayersHand)
{
    const Consumable* grass = Plant(kConsumableGrass);
    auto* handler = grass->Get<ModularInputHandler>();
    // While the mouse holds the plant, Die has to wait: 0.4 seconds pass at full size. Half a
    // second after the release it is in the pool.
    handler->ClaimMouseInput(0);
    grass->object()->Add<Die>();
    Steps(20, 0.02);
    EXPECT_EQ(grass->transform()->localScale(), Vector3::one());
    handler->ReleaseMouseInput(0);
    Steps(10, 0.05);
    EXPECT_TRUE(grass->object()->isParked());
}

TEST_F(ConsumableTest, APlantLooksLikeWhatIsLeftOfIt)
{
    Consumable* grass = Plant(kConsumableGrass);
    // 0.7 still looks full and 0.6 half, so the change lies between them; another lies between 0.6
    // and 0.2.
    const std::pair<float, const char*> looks[] = { { 1, "grass_1_full" }, { 0.7f, "grass_1_full" }, { 0.6f, "grass_1_half" }, { 0.2f, "grass_1_low" } };
    for (const auto& [part, picture] : looks)
    {
        grass->setConsumeValue(part * grass->maxConsumeValue);
        EXPECT_EQ(Picture(grass), picture) << part;
    }
    // And the picture is what a finger meets.
    grass->setConsumeValue(10);
    // Gives the collider time to follow the new picture.
    Steps(5);
    Hit hit;
    const uint32_t touch = Layers::Mask({ "RaycastOnly" });
    // Both rays go through the plant's place. At a height of 0.2 they meet what is left, at 0.8
    // they pass over it.
    EXPECT_TRUE(Physics::Ray({ { 0, 0.2f, -5 }, Vector3::forward() }, 10, touch, hit));
    EXPECT_FALSE(Physics::Ray({ { 0, 0.8f, -5 }, Vector3::forward() }, 10, touch, hit));
}

TEST_F(ConsumableTest, EveryPlantHasALookForEveryAmount)
{
    std::vector<std::string> complaints;
    // A missing look shows itself as an error in the log, so the errors are collected while each
    // amount is tried.
    const EventToken listener = Logging::OnLine().Add([&](const LogLine& line) {
        if (line.level == LogLevel::kError)
            complaints.push_back(line.text);
    });
    for (const ObjectPool::ObjectType type : { kConsumableGrass, kConsumableFlower, kConsumableMushroom, kConsumableHerb, kConsumableClover, kPuddlePuddle })
        for (int variation = 0; variation < Pool().GetVariationCount(type); ++variation)
        {
            auto* plant = New<Consumable>(type, {}, variation);
            ASSERT_TRUE(plant) << NameOf(type);
            EXPECT_EQ(plant->poolType, type);
            // From 100 down to 1 percent; an empty plant isn't asked for a look.
            for (int percent = 100; percent > 0; --percent)
                plant->setConsumeValue(plant->maxConsumeValue * static_cast<float>(percent) / 100);
        }
    Logging::OnLine().Remove(listener);
    // Compared with an empty list rather than by size, so a failure prints the complaints
    // themselves.
    EXPECT_EQ(complaints, std::vector<std::string>());
}

TEST_F(ConsumableTest, HungrySheepFindTheNearestFood)
{
    struct : IItemUser
    {
        Vector3 GetPosition() const override { return {}; }
        // Half a unit to the side changes the distances but not their order: the clover stays
        // nearer than the grass at 3.
        Vector3 GetOffset(const Item&) const override { return { 0.5f, 0, 0 }; }
        Vector3 GetSize() const override { return {}; }
    } sheep;
    const Consumable* far = Plant(kConsumableGrass, { 3, 0, 0 });
    const Consumable* near = Plant(kConsumableClover, { -1, 0, 0 });
    const Consumable* water = Plant(kPuddlePuddle, { 0, 0, 1 });
    // Out of reach with a radius of 5, so it must be missing from the result.
    Plant(kConsumableGrass, { 9, 0, 0 });

    const auto food = Consumable::FindFood(5, {}, &sheep);
    // Two, because the puddle is no food; the nearer one comes first. The assertion also guards
    // the two accesses below.
    ASSERT_EQ(food.size(), 2u);
    EXPECT_EQ(food[0].targetObject.get(), near);
    EXPECT_EQ(food[1].targetObject.get(), far);
    const auto drinks = Consumable::FindWater(5, {}, &sheep);
    ASSERT_EQ(drinks.size(), 1u);
    EXPECT_EQ(drinks[0].targetObject.get(), water);
}

TEST(Consumable, NamesTellKindAndVariation)
{
    struct
    {
        const char* name;
        ObjectPool::ObjectType type;
        // Numbers in names count from 1 and variations from 0, so "Flower3" gives 2. The 7 stands
        // for "left as it was": no number, no known kind, or a number too large for an int.
        // "puddle on grass" names two kinds and counts as a puddle.
        int variation;
    } cases[] = { { "Flower3", kConsumableFlower, 2 }, { "puddle on grass", kPuddlePuddle, 7 }, { "Herb_02", kConsumableHerb, 1 },
        { "stone 4", kNone, 7 }, { "grass99999999999", kConsumableGrass, 7 } };
    for (const auto& one : cases)
    {
        ObjectPool::ObjectType type = kNone;
        // Set to a value that none of the names yields, so an untouched variation can be told from
        // a parsed one.
        int variation = 7;
        Consumable::GetObjectTypeAndVariationFromConsumableType(one.name, type, variation);
        EXPECT_EQ(type, one.type) << one.name;
        EXPECT_EQ(variation, one.variation) << one.name;
    }
}

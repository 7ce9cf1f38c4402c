// Where sheep stand to use things, and how they find them.

#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/Items/ItemCollider.h"
#include "Scripts/Items/WellController.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Tests/Scripts/Items/ThingsTest.h"

namespace
{
struct User : IItemUser
{
    Vector3 position;
    Vector3 GetPosition() const override { return position; }
    Vector3 GetOffset(const Item&) const override { return { 1, 0, 0 }; }
    Vector3 GetSize() const override { return { 1, 1, 1 }; }
};

class ItemsTest : public PastureTest
{
protected:
    static void AddCollider(SceneObject* object, const char* layer)
    {
        object->setLayer(Layers::Number(layer));
        object->Add<BoxCollider>();
    }
    static Prop* PutProp(Vector3 position)
    {
        Prop* prop = Put<Prop>("Prop", position);
        AddCollider(prop->object(), "Items");
        return prop;
    }
    // Higher than the hills: nobody stands there.
    static void PutWall(float x)
    {
        BoxCollider* wall = Put<BoxCollider>("Wall", { x, 0, 0 });
        wall->setSize({ 0.2f, 10, 1 });
        wall->object()->setLayer(Layers::Number("CollisionObject3D"));
    }
    User user;
};
}

TEST_F(ItemsTest, AUserStandsOnItsOwnSideUnlessThatIsBlocked)
{
    const Prop* prop = PutProp({});
    Vector3 place(7, 7, 7);
    EXPECT_FALSE(prop->GetTargetPosition(nullptr, place));
    for (const float side : { -1.f, 1.f })
    {
        // The user's offset is 1 along x and is mirrored to the side it comes from: at x -3 it is
        // sent to -1, at 3 to 1.
        user.position = { 3 * side, 0, 0 };
        EXPECT_TRUE(prop->GetTargetPosition(&user, place));
        EXPECT_EQ(place, Vector3(side, 0, 0));
    }
    // The wall covers x 1.3 to 1.5, while a user one unit wide standing at 1 would reach 1.5. It
    // is still on the right from the loop above, so it has to take the left side.
    PutWall(1.4f);
    EXPECT_TRUE(prop->GetTargetPosition(&user, place));
    EXPECT_EQ(place, Vector3(-1, 0, 0));
    PutWall(-1.4f);
    EXPECT_FALSE(prop->GetTargetPosition(&user, place));
    EXPECT_EQ(place, Vector3(-1, 0, 0));
    // With both sides blocked, the prop can't be used and a search leaves it out.
    EXPECT_TRUE(Item::Find<Prop>(5, {}, &user).empty());
}

TEST_F(ItemsTest, NobodyLeavesThePastureForWhatLiesJustBeyondIt)
{
    user.position = { 3, 0, 5 };
    // Standing places end at z 0 and 10, so a prop at -0.8 is used from 0 and one at 10.2 from 10.
    // The x stays 1, on the user's side.
    for (const auto& [lies, stands] : { std::pair(-0.8f, 0.f), std::pair(10.2f, 10.f) })
    {
        Vector3 place;
        EXPECT_TRUE(PutProp({ 0, 0, lies })->GetTargetPosition(&user, place));
        EXPECT_EQ(place, Vector3(1, 0, stands));
    }
}

TEST_F(ItemsTest, OnlyWhatIsSwitchedOnIsFoundAlsoBehindOtherColliders)
{
    Prop* near = PutProp({ 1, 0, 5 });
    Prop* far = PutProp({ -2, 0, 5 });
    Prop* elsewhere = Put<Prop>("Far away", { 0, 0, 9 });
    // This collider lies in the middle of the search and stands for a prop 4 units away that has
    // no collider of its own.
    auto* link = Put<ItemCollider>("Touch", { 0, 0, 5 });
    AddCollider(link->object(), "CollisionObject3D");
    link->item = elsewhere;

    const auto found = [&] {
        std::vector<Item*> items;
        for (const TargetedItem<Item>& item : Item::Find<Item>(3, { 0, 0, 5 }, &user))
            items.push_back(item.targetObject);
        return items;
    };
    // The order matters here: the linked prop comes last, although its collider is nearest to the
    // centre.
    EXPECT_EQ(found(), (std::vector<Item*>{ near, far, elsewhere }));
    EXPECT_EQ(Item::FindClosest<Prop>(3, { 0, 0, 5 }, &user)->targetObject.get(), near);
    // The colliders stay in place, so it is the switched-off prop itself that has to be left out.
    near->setEnabled(false);
    elsewhere->setEnabled(false);
    EXPECT_EQ(found(), std::vector<Item*>{ far });
    EXPECT_FALSE(Item::FindRandom<Prop>(3, { 0, 0, -20 }, &user));
}

TEST_F(ThingsTest, TheWellIsRound)
{
    const auto* well = New<WellController>(kPropWell, { 0, 0, 5 });
    ASSERT_TRUE(well);
    // The ray runs to the right from x -5, and the well stands at x 0, so the negated x of the hit
    // is half its width at that depth. A miss counts as 0.
    const auto halfWidth = [](float z) {
        Hit hit;
        return Physics::Ray({ { -5, 0.5f, z }, Vector3::right() }, 10, Layers::Mask({ "CollisionObject3D" }), hit) ? -hit.point.x : 0;
    };
    EXPECT_NEAR(halfWidth(5), 0.6f, 0.01f);
    // A box would be just as wide 0.3 in front of its centre; a round well is narrower.
    EXPECT_LT(halfWidth(4.7f), 0.5f);
    EXPECT_GT(well->GetOffset(false).x, well->GetOffset(true).x);
}

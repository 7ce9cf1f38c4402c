// What moves a sheep besides its legs, and what it notices around it.

#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/Layers.h"
#include "Scripts/Sheep/CollisionController.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateWaiting.h"
#include "Tests/Scripts/Sheep/SheepPasture.h"

using WoolSize = WoolSizeController::WoolSize;
using CollisionState = CollisionInformation::CollisionState;

namespace
{
// Thing stores the object it makes in mThing, and the destructor destroys it when the test ends.
// Only the last one is remembered, so a test may call Thing once. In tests that never call it the
// reference is still empty.
class MoverTest : public SheepPasture
{
protected:
    ~MoverTest() override { DestroyNow(mThing); }

    // Two boxes of half a unit side by side.
    SceneObject& Thing(const char* layer, float x)
    {
        mThing = SceneObject::Create("Thing");
        mThing->setLayer(Layers::Number(layer));
        Put(*mThing->transform(), x, 3);
        // With a height of 0.5 and the centre at 0.25 the boxes stand on the object's own height
        // and end 0.5 above it. Together they cover one unit in x, from -0.5 to 0.5.
        for (const float center : { -0.25f, 0.25f })
        {
            auto* box = mThing->Add<BoxCollider>();
            box->setSize({ 0.5f, 0.5f, 1 });
            box->setCenter({ center, 0.25f, 0 });
        }
        return *mThing;
    }

private:
    Ref<SceneObject> mThing;
};
}

TEST_F(MoverTest, WoolMakesItHeavy)
{
    SheepStateMachine& sheep = Sheep();
    auto* wool = sheep.Get<WoolSizeController>();
    auto* mover = sheep.Get<SheepMover>();
    for (const auto& [size, part] : { std::pair(WoolSize::kSizeNone, 0.7f), std::pair(WoolSize::kSizeMedium, 1.f), std::pair(WoolSize::kSizeMaximum, 1.2f) })
    {
        wool->SetWoolSize(size, false);
        Put(sheep, 0, 3);
        sheep.transform()->Translate({ 0, 3, 0 });
        // One step passes with the sheep in the air before its velocity is cleared, so the half
        // second that is measured starts from rest.
        Steps(1, 0.02);
        mover->ResetVelocity();
        Steps(25, 0.02);
        // 25 steps of 0.02 are 0.5 seconds, which gives about -0.86, -1.23 and -1.47 for the three
        // parts. They lie at least 0.24 apart, so a tolerance of 0.08 can't take one wool size for
        // another.
        EXPECT_NEAR(mover->direction().y, -9.81f * part * 0.5f * 0.5f / 2, 0.08f) << part;
        mover->SetDirection(Vector3(1, 0, 0));                  // it goes on falling
        EXPECT_LT(mover->direction().y, -0.5f);
    }
}

TEST_F(MoverTest, StandsOnWhatItClimbs)
{
    SheepStateMachine& sheep = Sheep();
    sheep.Force<StateWaiting>();
    Thing("CollisionObject3D", 0);
    Steps(2);
    // The boxes end at 0.5 and the sheep settles slightly lower. It has to be there after two
    // steps already, and twenty more mustn't lift it any further.
    EXPECT_NEAR(HeightOf(sheep), 0.475f, 0.01f);
    Steps(20);
    EXPECT_NEAR(HeightOf(sheep), 0.475f, 0.01f);
    EXPECT_EQ(sheep.Get<SheepMover>()->groundHeight(), PlaceOf(sheep).y);

    // The boxes end at x 0.5, so two units to the side nothing is left to carry it.
    sheep.transform()->Translate({ 2, 0, 0 });
    Steps(20);
    EXPECT_NEAR(HeightOf(sheep), 0, 0.01f);
}

TEST_F(MoverTest, HoversBesideNothing)
{
    SheepStateMachine& sheep = Sheep();
    sheep.Force<StateWaiting>();
    Thing("CollisionObject3D", 0.45f);                          // only one of its feet is above it
    Steps(20);
    EXPECT_NEAR(HeightOf(sheep), 0, 0.01f);
}

TEST_F(MoverTest, DoesntWalkUpATree)
{
    SheepStateMachine& sheep = Sheep();
    sheep.Force<StateWaiting>();
    // Four times the height makes the boxes two units tall. The same object carried the sheep at
    // 0.5, so only its height can keep the sheep on the ground here.
    Thing("CollisionObject3D", 0).transform()->setLocalScale({ 1, 4, 1 });
    Steps(5);
    EXPECT_NEAR(HeightOf(sheep), 0, 0.01f);
}

TEST_F(MoverTest, TheHindLegReachesDownTheSlope)
{
    SheepStateMachine& sheep = Sheep(0, 1);
    const Transform* legs = sheep.object()->Only<SheepPartLegRightBack>()->transform()->parent();
    sheep.Force<StateWaiting>();
    Steps(3);
    // The local position leaves out how high the sheep itself stands, so the two places can be
    // compared although the ground differs.
    const float level = legs->localPosition().y;
    Put(sheep, 0, 8);                                           // the ground falls to the back
    Steps(3);
    const float reaching = legs->localPosition().y;
    EXPECT_TRUE(reaching < level - 0.005f && reaching > level - 0.04f) << level - reaching;
    // If each step added its reach to the last one, the legs would sink on during these fifty
    // steps.
    Steps(50);
    EXPECT_NEAR(legs->localPosition().y, reaching, 0.005f);     // not farther in every frame
}

TEST_F(MoverTest, IsDrawnAmongTheCloudsUpThere)
{
    SheepStateMachine& sheep = Sheep();
    const SpriteRenderer* picture = sheep.object()->FindNamed("wool_main")->Get<SpriteRenderer>();
    sheep.transform()->Translate({ 0, 6, 0 });
    Steps(2);
    EXPECT_EQ(picture->sortingLayer(), "Clouds");
    // Layer and order are read only after the sheep has come down again, and both must be back at
    // what they are on the ground.
    sheep.Get<SheepMover>()->Reset();                           // comes out of the pool again
    Until([&] { return HeightOf(sheep) < 0.01f; });
    EXPECT_EQ(picture->sortingLayer(), "Default");
    EXPECT_EQ(picture->sortingOrder(), 0);
}

TEST_F(MoverTest, KnowsWhatTouchesIt)
{
    SheepStateMachine& sheep = Sheep();
    sheep.Force<StateWaiting>();
    std::vector<CollisionState> seen;
    size_t colliders = 0;
    // Added before the thing exists, otherwise kBegin would be missed. The two boxes must arrive
    // as one contact with two colliders. A failing ASSERT_EQ leaves only this lambda, not the
    // test.
    sheep.Get<SheepEventController>()->OnCollisionUpdate.Add([&](const std::vector<CollisionInformation>& contacts) {
        ASSERT_EQ(contacts.size(), 1u);
        seen.push_back(contacts.front().collisionState);
        colliders = contacts.front().collider.size();
    });

    SceneObject& thing = Thing("CollideWithSheep", 0.5f);
    Steps(3);
    EXPECT_EQ(seen, (std::vector{ CollisionState::kBegin, CollisionState::kUpdate, CollisionState::kUpdate }));
    EXPECT_EQ(colliders, 2u);
    const CollisionInformation* contact = sheep.Get<CollisionController>()->GetCollision(thing);
    ASSERT_TRUE(contact);
    // The contact spans both boxes: they reach from x 0 to 1, hence the centre at 0.5 and the size
    // of 1.
    EXPECT_NEAR(contact->center.x, 0.5f, 0.001f);
    EXPECT_NEAR(contact->size.x, 1, 0.001f);

    thing.setActive(false);
    Steps(1);
    // Whatever was reported up to the step in which the thing vanished is dropped; from here on
    // the callback has to stay silent.
    seen.clear();
    Steps(3);
    EXPECT_TRUE(seen.empty());
    EXPECT_TRUE(sheep.Get<CollisionController>()->GetCollisions().empty());
    // The thing returns with the same boxes at the same place, so only its layer can keep it from
    // being noticed.
    thing.setLayer(Layers::Number("Items"));                    // not in its way
    thing.setActive(true);
    Steps(3);
    EXPECT_TRUE(seen.empty());
}

// How loose things fall, bounce, roll and come to rest.

#include "Engine/Physics/Body.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/Layers.h"
#include "Scripts/World/PhysicObject.h"
#include "Tests/Scripts/World/PastureTest.h"

// Drops and pushes balls on hilly ground and checks where they are and how fast after a fixed
// time. A test places a ball, usually lets it settle for a moment, pushes it with AddForce and
// moves on in steps of 0.02 seconds. Heights are compared with the ground below the ball, since
// that differs from place to place. Obstacles and ramps are the same kind of block and differ by
// their tag.
class PhysicObjectTest : public PastureTest
{
protected:
    // A ball of 0.4, well in front of the slope at the pasture's back.
    PhysicObject* Ball(Vector3 position)
    {
        auto* ball = Put<PhysicObject>("Ball", position);
        auto* collider = ball->object()->Add<BoxCollider>();
        collider->setSize(Vector3::one() * 0.4f);
        collider->setTrigger(true);
        ball->object()->Add<Body>();
        // Nothing slows a ball down on its way, so a change of speed comes from a bounce or an
        // obstacle and can be given exactly.
        ball->drag = ball->friction = 0;
        return ball;
    }
    static BoxCollider* Block(Vector3 position, Vector3 size, const char* tag = "Untagged")
    {
        auto* block = Put<BoxCollider>("Block", position);
        block->setSize(size);
        block->object()->setTag(tag);
        block->object()->setLayer(Layers::Number("CollisionObject3D"));
        return block;
    }
    float Ground(const PhysicObject* ball) const { return ground->GetGroundHeight(ball->transform()->position()); }
    // 50 steps make a second; a remainder shorter than a step is dropped.
    static void Seconds(float seconds) { Steps(static_cast<int>(seconds * 50), 0.02); }
};

TEST_F(PhysicObjectTest, FallsEvenlyAndBouncesOnlyWhenFast)
{
    // Falling speed is limited to 9.81 times the scale, so a push of -9 is cut to about -2.45 at a
    // scale of 0.25. A third of that, 0.81, is left after the bounce. The last ball drops from low
    // down without a push and is too slow to bounce.
    struct
    {
        float gravityScale;
        float start;
        float after;                            // the landing
    } cases[] = { { 0.25f, -9, 9.81f * 0.25f * 0.33f }, { 0.5f, -9, 9.81f * 0.5f * 0.33f }, { 0.25f, 0, 0 } };
    for (const auto& one : cases)
    {
        PhysicObject* ball = Ball({ 0, one.start < 0 ? 3.f : 0.3f, 1 });
        ball->gravityScale = one.gravityScale;
        ball->AddForce({ 0, one.start, 0 });
        Vector3 impact;
        ball->OnImpact.Add([&](Vector3 velocity) { impact = velocity; });
        // Stops in the step of the landing, so the speed is read before gravity changes it again.
        // 200 steps are the limit if it never lands.
        for (int i = 0; i < 200 && impact == Vector3(); ++i)
            Steps(1, 0.02);
        EXPECT_GE(impact.y, -9.81f * one.gravityScale - 0.001f);
        EXPECT_NEAR(ball->GetVelocity().y, one.after, 0.01f);
    }
}

TEST_F(PhysicObjectTest, LiesStillOnTheGroundAlsoWhereThatIsLow)
{
    for (const float depth : { 1.f, 8.f })
    {
        PhysicObject* ball = Ball({ 0, 2, depth });
        Seconds(8);
        EXPECT_FLOAT_EQ(ball->transform()->position().y, Ground(ball)) << depth;
        EXPECT_TRUE(ball->isSleeping());
        // A push has to wake a sleeping ball. Half a second at speed 1 makes about 0.5.
        ball->AddForce({ 1, 0, 0 });
        Seconds(0.5f);
        EXPECT_GT(ball->transform()->position().x, 0.4f);
    }
}

TEST_F(PhysicObjectTest, BouncesOffWhatStandsInItsWay)
{
    Block({ 2, 0, 2 }, { 0.4f, 6, 1 });
    // The block reaches from 1.5 to 2.5 in depth. A ball at 1.4 reaches up to 1.6, so just 0.1 of
    // it hits.
    for (const float depth : { 2.f, 1.4f, 2.6f })                   // straight at it; it's only grazed
    {
        PhysicObject* ball = Ball({ 0, 0, depth });
        Seconds(0.1f);
        ball->AddForce({ 5, 0, 0 });
        Seconds(0.5f);
        // The block's face is at 1.8 and the ball's half width is 0.2, so it turns back at about
        // 1.6.
        EXPECT_LT(ball->transform()->position().x, 1.7f) << depth;
        EXPECT_LT(ball->transform()->position().y, 1) << depth;
        // 0.66 of the speed of 5 is left, in the opposite direction.
        EXPECT_NEAR(ball->GetVelocity().x, -3.3f, 0.01f) << depth;
        Destroy(ball->object());
        Steps(1, 0.02);
    }
}

TEST_F(PhysicObjectTest, RampsThrowFastThingsAndStopSlowOnes)
{
    // Stands on the ground and reaches from 0.2 to 1.8 along the ball's way.
    Block({ 1, ground->GetGroundHeight(1, 1), 1 }, { 1.6f, 0.6f, 1 }, "Ramp");
    for (const float speed : { 4.f, 1.f })
    {
        const bool isFast = speed > 2.5f;
        PhysicObject* ball = Ball({ -0.4f, 0, 1 });
        Seconds(0.1f);
        ball->AddForce({ speed, 0, 0 });
        int jumps = 0;
        ball->OnLeftRamp.Add([&] { ++jumps; });
        Seconds(0.6f);
        EXPECT_EQ(ball->transform()->position().y - Ground(ball) > 0.5f, isFast);
        EXPECT_EQ(ball->transform()->position().x > 1, isFast);
        // The slow ball is turned back, yet it too leaves the ramp once.
        EXPECT_EQ(jumps, 1);
    }
    // The ramp ends at a depth of 1.5 and the ball begins at 1.55, so they miss each other
    // narrowly.
    PhysicObject* beside = Ball({ -0.4f, 0, 1.75f });
    beside->OnLeftRamp.Add([] { ADD_FAILURE() << "it only went past"; });
    Seconds(0.1f);
    beside->AddForce({ 4, 0, 0 });
    Seconds(1);
    EXPECT_FLOAT_EQ(beside->GetVelocity().x, 4);
}

TEST_F(PhysicObjectTest, TellsOnceThatItRollsAndStaysInThePasture)
{
    PhysicObject* ball = Ball({ 8, 0, 1 });
    ball->clampInsidePastureBounds = true;
    ball->rollThreshold = 1;
    Seconds(0.1f);
    int rolls = 0;
    ball->OnRoll.Add([&] { ++rolls; });
    ball->AddForce({ 3, 0, 0 });
    Seconds(3);
    EXPECT_EQ(rolls, 1);
    // Three seconds at speed 3 would take it to 17; the pasture's edge stops it near 10.
    EXPECT_NEAR(ball->transform()->position().x, 10, 0.1f);
    EXPECT_TRUE(ball->isSleeping());

    ball->PerformUpdate(false);                 // somebody carries it
    ball->transform()->setPosition({ 0, 5, 1 });
    Seconds(1);
    EXPECT_EQ(ball->transform()->position().y, 5);
    // The ball was both asleep and switched off; after this it falls again.
    ball->Reset();
    Seconds(5);
    EXPECT_FLOAT_EQ(ball->transform()->position().y, Ground(ball));
}

/*
 * Checks the geometry of an input handler: the value its depth earns it, how a dragged object is
 * held inside the screen, and how its collider box follows scale and mirroring. No finger is
 * pressed here.
 */
#include "Scripts/World/WorldConstraints.h"
#include "Tests/Scripts/Interact/TouchTest.h"

namespace
{
class HandlerPlaceTest : public TouchTest
{
};
}

TEST_F(HandlerPlaceTest, NearerThingsAreWorthMore)
{
    auto* world = SceneObject::Create("World")->Add<WorldConstraints>();
    world->worldMin = { -10, 0 };
    world->worldMax = { 10, 20 };
    // The world is 20 deep, so depth 2 gives 1 - 2/20 = 0.9. Nearer than 0 stays at 1, and from 20
    // on the value stays at 0.001, not 0.
    struct { float depth, value; } cases[] = { { -3, 1 }, { 0, 1 }, { 2, 0.9f }, { 20, 0.001f }, { 50, 0.001f } };
    for (auto& c : cases)
        EXPECT_NEAR(Box({ 0, 0, c.depth })->GetInputValue({}), c.value, 0.0001f) << c.depth;
}

TEST_F(HandlerPlaceTest, DraggedThingsStayOnTheScreen)
{
    ModularInputHandler* box = Box({ 0, 0, 2 });
    const Camera* game = Camera::Game();
    struct
    {
        Vector2 place;
        bool horizontal, vertical;
        Vector2 expected;
    } cases[] = {
        { { 300, 300 }, true, true, { 300, 300 } },
        { { -50, 300 }, true, true, { 0, 300 } },
        { { 1400, 900 }, true, true, { 1280, 720 } },
        { { 1400, -20 }, false, true, { 1400, 0 } },
        { { 1400, -20 }, true, false, { 1280, -20 } },
    };
    for (auto& c : cases)
    {
        // The depth of 12 has to survive the clamp, and an axis whose flag is false keeps its
        // place even off the screen.
        const Vector3 moved = box->ClampInScreenBounds(game->ScreenToWorld({ c.place, 12 }), c.horizontal, c.vertical);
        const Vector3 seen = game->WorldToScreen(moved);
        EXPECT_NEAR(Distance(Vector2(seen), c.expected), 0, 0.01f) << c.place.x << " " << c.place.y;
        EXPECT_NEAR(seen.z, 12, 0.001f);
    }
}

TEST_F(HandlerPlaceTest, TheBoxFollowsScaleAndMirroring)
{
    ModularInputHandler* sheep = Box({ 1, 2, 3 });
    sheep->Get<BoxCollider>()->setCenter({ 0.25f, 0.5f, 0 });
    sheep->RecalculateColliderSize();
    EXPECT_EQ(sheep->averageColliderCenter(), Vector3(0.25f, 0.5f, 0));
    // The centre is mirrored, 0.25 * -2 = -0.5, but the size stays positive. The minimum in x is
    // still 0.5 - 1 = -0.5, not -0.5 - 1.
    sheep->transform()->setLocalScale({ -2, 2, 1 });
    EXPECT_EQ(sheep->colliderSize(), Vector3(2, 2, 1));
    EXPECT_EQ(sheep->averageColliderCenter(), Vector3(-0.5f, 1, 0));
    EXPECT_EQ(sheep->minColliderDimensions(), Vector3(-0.5f, 0, -0.5f)) << "as if it looked the other way";
}

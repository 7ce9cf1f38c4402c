/*
 * Checks the way from world to screen and back, for both projections, partial viewports and a
 * changed window size, and then which camera counts as the game's. Screen points hold pixels in x
 * and y and the distance ahead of the camera in z, so ScreenToWorld can undo WorldToScreen. No
 * window is opened; only the arithmetic is tested.
 */
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Tests/Engine/Core/TestScene.h"

using Cameras = EngineTest;

static Camera* MakeCamera(bool orthographic, Vector3 position, Vector3 angles)
{
    auto* camera = SceneObject::Create("Camera")->Add<Camera>();
    camera->transform()->setPosition(position);
    camera->transform()->setEulerAngles(angles);
    camera->setOrthographic(orthographic);
    return camera;
}

TEST_F(Cameras, FindTheSamePointAgain)
{
    for (const bool orthographic : { true, false })
        for (const Rect viewport : { Rect{ 0, 0, 1, 1 }, Rect{ 0, 0.1f, 1, 0.9f } })
        {
            Camera* camera = MakeCamera(orthographic, { 1, 4, -8 }, { 12, 20, 0 });
            camera->setViewport(viewport);
            const Vector3 point(2, 1, 5);
            const Vector3 screen = camera->WorldToScreen(point);
            EXPECT_LT(Distance(camera->ScreenToWorld(screen), point), 1e-4f);

            const Ray ray = camera->ScreenRay(screen);
            // The length along the ray comes from a projection onto its direction, so the point
            // found again matches only if the ray really passes through it.
            const float along = Dot(point - ray.origin, ray.direction);
            EXPECT_LT(Distance(ray.GetPoint(along), point), 1e-4f) << orthographic;
            EXPECT_GT(along, 0);
        }
}

TEST_F(Cameras, CountPixelsFromTheLowerLeftOfTheWholeWindow)
{
    Camera* camera = MakeCamera(true, { 0, 200, 0 }, {});
    camera->setSize(1);
    camera->setNearPlane(-20);
    // Size 1 is half the height of the view, so 720 pixels show 2 units and one unit is 360
    // pixels.
    EXPECT_EQ(camera->WorldToScreen({ 0, 200, -5 }), Vector3(640, 360, -5));
    EXPECT_EQ(camera->ScreenToWorld({ 0, 0, -9 }), Vector3(-16.f / 9, 199, -9));
    // A ray starts on the near plane, here 20 behind the camera.
    EXPECT_EQ(camera->ScreenRay({ 640, 720 }).origin, Vector3(0, 201, -20));

    // A band at the bottom is left to somebody else.
    camera->setViewport({ 0, 0.25f, 1, 0.75f });
    // The view now has 540 pixels from 180 upwards with its middle at 450; one unit is 270 pixels,
    // and 450 - 270 = 180.
    EXPECT_EQ(camera->WorldToScreen({ 0, 199, 0 }), Vector3(640, 180, 0));
    EXPECT_EQ(camera->pixelHeight(), 540);

    Screen::SetSize(800, 800);
    // The viewport follows the new size: 600 pixels from 200 up to 800.
    EXPECT_EQ(camera->WorldToScreen({ 0, 201, 0 }), Vector3(400, 800, 0));
}

TEST_F(Cameras, OnlyAnActiveOneIsTheGames)
{
    Camera* other = MakeCamera(true, {}, {});
    EXPECT_EQ(Camera::Game(), nullptr);
    Camera* game = MakeCamera(false, {}, {});
    game->object()->setTag("MainCamera");
    game->setDepth(-1);
    EXPECT_EQ(Camera::Game(), game);
    // The second camera comes first because of its depth of -1, not because of its age.
    EXPECT_EQ(Camera::All(), (std::vector<Camera*>{ game, other }));
    game->setEnabled(false);
    EXPECT_EQ(Camera::Game(), nullptr);
}

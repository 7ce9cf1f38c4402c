/*
 * Exercises the static helpers for screen positions, touches, collider bounds, obstacles,
 * ellipses, cursor frames, texts and sounds. The fixture sets up a 1600 by 800 screen and two
 * tagged cameras before a test body runs, because the screen-based helpers aren't handed the game
 * camera. Tests then place boxes with Box and compare the results with values that follow from
 * positions and sizes.
 */
#include "Scripts/General/Helper.h"

#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/SphereCollider.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Tests/Engine/Core/TestScene.h"

namespace
{
class HelperTest : public EngineTest
{
protected:
    HelperTest()
    {
        Screen::SetSize(1600, 800);
        SceneObject* game = SceneObject::Create("Game camera");
        game->setTag("MainCamera");
        game->transform()->setPosition({ 0, 5, -10 });
        gameCamera = game->Add<Camera>();
        SceneObject* interface = SceneObject::Create("Interface camera");
        interface->setTag("UI_Camera");
        uiCamera = interface->Add<Camera>();
        uiCamera->setOrthographic(true);
        uiCamera->setSize(1);
    }

    static BoxCollider* Box(const std::string& name, Vector3 center, Vector3 size, int layer = 0)
    {
        SceneObject* object = SceneObject::Create(name);
        object->transform()->setPosition(center);
        object->setLayer(layer);
        BoxCollider* box = object->Add<BoxCollider>();
        box->setSize(size);
        return box;
    }

    Camera* gameCamera = nullptr;
    Camera* uiCamera = nullptr;
};

bool Near(Vector3 a, Vector3 b, float distance = 0.001f) { return Distance(a, b) < distance; }
}

TEST_F(HelperTest, FindsTheGroundUnderAPointOfTheScreen)
{
    gameCamera->transform()->setEulerAngles({ 30, 0, 0 });
    const Vector3 ground = Helper::GetWorldPositionForScreenPosition({ 800, 400 });
    EXPECT_GT(ground.z, gameCamera->transform()->position().z);
    EXPECT_NEAR(ground.x, 0, 0.001f);
    const Vector3 sky = Helper::GetWorldPositionForScreenPosition({ 800, 790 });
    EXPECT_GT(sky.z, ground.z);                 // above the horizon: far away, never behind the viewer

    for (const Vector2 p : { Vector2(800, 400), Vector2(100, 50) })
    {
        const Vector3 wall = Helper::ProjectScreenToWorldPositionWithFixedZ(p, 3);
        EXPECT_NEAR(wall.z, 3, 0.001f);
        EXPECT_NEAR(gameCamera->WorldToScreen(wall).x, p.x, 0.5f);
        EXPECT_NEAR(Helper::ProjectScreenToWorldPositionWithFixedY(p, 1).y, 1, 0.001f);
    }
}

TEST_F(HelperTest, KnowsWhatAFingerIsOn)
{
    EXPECT_TRUE(Helper::IsPointOnScreen({ 0, 0 }));
    EXPECT_TRUE(Helper::IsPointOnScreen({ 1600, 800 }));
    EXPECT_FALSE(Helper::IsPointOnScreen({ -0.5f, 10 }));

    // At the camera's own height and ten units ahead of it, so the box covers the middle of the
    // screen but not a point 200 pixels to the right.
    const Collider* box = Box("Sheep", { 0, 5, 0 }, { 2, 2, 2 });
    EXPECT_TRUE(Helper::CheckIfScreenpositionIsOnCollider(*box, { 800, 400 }));
    EXPECT_FALSE(Helper::CheckIfScreenpositionIsOnCollider(*box, { 1000, 400 }));
    box->object()->setLayer(LayerID::UI);       // seen by the other camera, it isn't there
    EXPECT_FALSE(Helper::CheckIfScreenpositionIsOnCollider(*box, { 800, 400 }));

    ScriptedInput::PressFinger(4, { 30, 40 });
    Steps(1);
    Touch touch;
    EXPECT_TRUE(Helper::GetTouchByFingerId(4, touch));
    EXPECT_EQ(touch.position, Vector2(30, 40));
    EXPECT_FALSE(Helper::GetTouchByFingerId(5, touch));
    // A failed search also clears the touch, so the position of finger 4 doesn't linger in it.
    EXPECT_EQ(touch.position, Vector2());
    ScriptedInput::Reset();
}

TEST_F(HelperTest, CombinesTheCollidersThatCanBeTouched)
{
    Collider* left = Box("Left", { 9, 0, 0 }, { 2, 2, 2 });
    Collider* right = Box("Right", { 13, 1, 0 }, { 2, 2, 2 });
    Collider* button = Box("Button", { 30, 0, 0 }, { 2, 2, 2 }, LayerID::UI);
    Collider* zone = Box("Zone", { 40, 0, 0 }, { 2, 2, 2 }, LayerID::ColorZone);
    Collider* ground = Box("WorldCollider", { 50, 0, 0 }, { 2, 2, 2 });
    Collider* off = Box("Off", { 60, 0, 0 }, { 2, 2, 2 });
    off->setEnabled(false);

    Vector3 min(7, 7, 7);
    Vector3 max(7, 7, 7);
    Vector3 center(7, 7, 7);
    // An empty list leaves the center as it was, while a list in which nothing counts sets the
    // center to zero and still leaves min alone.
    EXPECT_FALSE(Helper::CalculateCombinedBoundsForColliders({}, {}, min, max, center));
    EXPECT_EQ(center, Vector3(7, 7, 7));
    EXPECT_FALSE(Helper::CalculateCombinedBoundsForColliders({ zone, ground, off, button }, {}, min, max, center));
    EXPECT_EQ(center, Vector3());
    EXPECT_EQ(min, Vector3(7, 7, 7));

    EXPECT_TRUE(Helper::CalculateCombinedBoundsForColliders({ left, right, button, zone, ground, off }, { 10, 0, 0 }, min, max, center));
    // Relative to the origin (10, 0, 0) the boxes span -2 to 0 and 2 to 4 in x, and -1 to 1 and 0
    // to 2 in y. Together that is (-2, -1, -1) to (4, 2, 1), with the middle at (1, 0.5, 0). The
    // button at x = 30 is left out.
    EXPECT_EQ(min, Vector3(-2, -1, -1));
    EXPECT_EQ(max, Vector3(4, 2, 1));
    EXPECT_EQ(center, Vector3(1, 0.5f, 0));
    // A button does count when it is the only entry: its right side is at 31 - 30 = 1.
    EXPECT_TRUE(Helper::CalculateCombinedBoundsForColliders({ button }, { 30, 0, 0 }, min, max, center));
    EXPECT_EQ(max, Vector3(1, 1, 1));

    SceneObject* flat = SceneObject::Create("Flat");
    flat->transform()->setLocalScale({ 0, 0, 0 });
    SphereCollider* ball = flat->Add<SphereCollider>();
    // A scale of zero would make bounds without any extent, so half a unit in x is kept.
    EXPECT_TRUE(Helper::CalculateCombinedBoundsForColliders({ ball }, {}, min, max, center));
    EXPECT_EQ(max, Vector3(0.5f, 0, 0));        // it can still be touched
}

TEST_F(HelperTest, LiftsWhatMovesOntoAnObstacle)
{
    const Collider* box = Box("Chest", { 0, 1, 0 }, { 2, 2, 2 });
    // The chest spans -1 to 1 in x and z and 0 to 2 in y, and the mover's 0.5 are half sizes: from
    // the left its z range is -1.8 to -0.8, which overlaps. Coming from a side it lands a hair
    // below the top, at 1.999, and from above exactly at 2. What is already at 1.999 isn't lifted
    // again.
    const struct { const char* what; Vector3 center; float height; bool lifted; float expected; } cases[] = {
        { "in front of it", { 0, 0, -3 }, 0, false, 0 },
        { "behind it", { 0, 0, 3 }, 0, false, 0 },
        { "from the right", { 1.2f, 0, 0 }, 0, true, 1.999f },
        { "from the left", { -1.2f, 0, -1.3f }, 0, true, 1.999f },
        { "above its middle", { 0, 2.5f, 0 }, 0.5f, true, 2 },
        { "already on top", { 1.2f, 0, 0 }, 1.999f, false, 1.999f },
        { "beside it", { 4, 0, 0 }, 0, false, 0 },
    };
    for (const auto& c : cases)
    {
        Vector3 place(c.center.x, c.height, c.center.z);
        EXPECT_EQ(Helper::GetHighestCollisionPoint(*box, c.center, { 0.5f, 0.5f, 0.5f }, place), c.lifted) << c.what;
        EXPECT_NEAR(place.y, c.expected, 0.0001f) << c.what;
    }
}

TEST_F(HelperTest, MeasuresEllipsesAndScales)
{
    // The radii are 2 in x and 1 in z, y is ignored and the edge counts as inside. The last point
    // gives (1.5 / 2)² + 0.9² = 1.37, which is more than 1 though each coordinate alone is within
    // its radius.
    EXPECT_TRUE(Helper::CheckEllipse({ 1, 0, 1 }, { 2, 1 }, { 3, 99, 1 }));
    EXPECT_TRUE(Helper::CheckEllipse({ 1, 0, 1 }, { 2, 1 }, { 1, 0, 2 }));
    EXPECT_FALSE(Helper::CheckEllipse({ 1, 0, 1 }, { 2, 1 }, { 2.5f, 0, 1.9f }));

    SceneObject* parent = SceneObject::Create("Parent");
    parent->transform()->setLocalScale({ 2, 3, -1 });
    SceneObject* child = SceneObject::Create("Child", parent);
    child->transform()->setLocalScale({ 2, 2, 2 });
    EXPECT_EQ(Helper::GetGlobalScaleForTransform(*child->transform()), Vector3(4, 6, -2));
}

struct Touchable : InputHandler
{
    bool WantsToClaim() override { return true; }
};

TEST_F(HelperTest, FramesWhatThePadPointsAt)
{
    SceneObject* sheep = Box("Sheep", { 0, 5, 0 }, { 2, 1, 1 })->object();
    InputHandler* handler = sheep->Add<Touchable>();
    const std::array<Vector3, 4> frame = Helper::CalculateCursorWorldPositionForInputHandler(*handler, *uiCamera);
    // The corners come in this order. The sheep stands at x = 0, so the left and right edges must
    // mirror each other.
    const auto& [upperRight, upperLeft, lowerRight, lowerLeft] = frame;
    EXPECT_FLOAT_EQ(upperRight.x, lowerRight.x);
    EXPECT_FLOAT_EQ(upperLeft.x, lowerLeft.x);
    EXPECT_LT(lowerLeft.x, lowerRight.x);
    EXPECT_LT(lowerLeft.y, upperLeft.y);
    EXPECT_NEAR(lowerLeft.x, -lowerRight.x, 0.001f);

    sheep->transform()->setLocalScale({ 2, 1, 1 });
    // The frame array was filled before the scaling, so upperRight still holds the old corner.
    EXPECT_GT(Helper::CalculateCursorWorldPositionForInputHandler(*handler, *uiCamera)[0].x, upperRight.x * 1.5f);
}

TEST_F(HelperTest, TextsHaveABackgroundAndAShadow)
{
    SceneObject* parent = SceneObject::Create("Dialog");
    parent->transform()->setLocalScale({ 2, 2, 2 });
    SceneObject* title = SceneObject::Create("Title", parent);
    title->transform()->setPosition({ 1, 2, 3 });
    TextBox* text = Helper::CreateText(*title, nullptr, "Shop");
    TextBox* background = Helper::CreateTextBackground(*text, nullptr, 0);
    // The offset is in world units and isn't doubled by the parent's scale of 2: y goes from 2 to
    // 1.5. Background and shadow lie 0.01 and 0.02 behind the text in z.
    TextBox* shadow = Helper::CreateTextShadow(*text, nullptr, { 0, -0.5f }, 0.25f, Color::black());

    EXPECT_EQ(background->name(), "Title_Background");
    EXPECT_EQ(background->text(), "Shop");
    EXPECT_TRUE(Near(background->transform()->position(), { 1, 2, 3.01f }));
    EXPECT_TRUE(Near(shadow->transform()->position(), { 1, 1.5f, 3.02f }));
    EXPECT_EQ(shadow->object()->parent(), parent);
    EXPECT_FLOAT_EQ(shadow->renderedHeight(), text->renderedHeight());
    EXPECT_FLOAT_EQ(shadow->material()->GetFloat(ShaderID::Offset), 0.25f);
    EXPECT_EQ(shadow->material()->GetColor(ShaderID::MainColor), Color::black());
    // The color went to a material of the shadow's own, not to the one the text shares.
    EXPECT_FALSE(text->sharedMaterial()->Has(ShaderID::MainColor));
}

TEST_F(HelperTest, SoundsHaveOneRootAtATime)
{
    Transform* root = Helper::GetSoundRoot();
    EXPECT_EQ(Helper::GetSoundRoot(), root);
    DestroyNow(root->object());
    EXPECT_EQ(Helper::GetSoundRoot()->name(), "SoundRoot");
}

/*
 * Checks where renderers are, whether rays hit them, when cameras see them, and how shared
 * materials and meshes turn into a renderer's own. These tests run without a window. The last part
 * needs one: small renderers write down their names as they are drawn, and the resulting string is
 * compared with the wanted order.
 */
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/Texture.h"
#include "Tests/Engine/Core/TestScene.h"
#include "Tests/Engine/Graphics/PictureTest.h"

using Renderers = EngineTest;

// With 100 pixels to the unit the sprite is 2 x 1 units, and it extends to the right and upwards
// from its position.
static SpriteRenderer* MakeSprite(Vector3 position)
{
    auto* texture = new Texture(Image(200, 100));
    SceneObject* object = SceneObject::Create("Sprite");
    object->transform()->setPosition(position);
    auto* renderer = object->Add<SpriteRenderer>();
    renderer->setSprite(new Sprite("sprite", texture, { 0, 0, 200, 100 }, { 0, 0 }, 100));
    return renderer;
}

TEST_F(Renderers, HaveBoundsForTheirPoseOfTheMoment)
{
    SpriteRenderer* renderer = MakeSprite({ 10, 0, 0 });
    EXPECT_EQ(renderer->bounds().min(), Vector3(10, 0, 0));
    EXPECT_EQ(renderer->bounds().max(), Vector3(12, 1, 0));

    renderer->transform()->setLocalScale({ -2, 1, 1 });             // mirrored
    // Twice the width to the other side: from 10 back to 6.
    EXPECT_EQ(renderer->bounds().min(), Vector3(6, 0, 0));
    renderer->transform()->setLocalEulerAngles({ 0, 0, 90 });
    // The quarter turn makes the width of 4 the height.
    EXPECT_EQ(renderer->bounds().size(), Vector3(1, 4, 0));
    renderer->transform()->setLocalScale({});
    EXPECT_EQ(renderer->bounds().size(), Vector3());
}

TEST_F(Renderers, AreHitWhereSomethingIsPainted)
{
    SpriteRenderer* renderer = MakeSprite({ 10, 0, 5 });
    Image picture(200, 100);
    // i / 100 gives columns 0 to 99 and i % 100 gives all rows, so the columns from 100 on stay
    // unpainted.
    for (int i = 0; i < 100 * 100; ++i)
        picture.SetPixel(i / 100, i % 100, Color::white());         // its left half
    renderer->sprite()->texture()->Update(picture);
    // A faint tint must not matter for hits; what counts is the picture itself.
    renderer->setColor(Color::white().WithAlpha(0.1f));             // beside a fire
    // At 10.5 the ray meets column 50, which is painted, and at 11.5 column 150, which is not.
    // Mirrored and doubled, 8.5 is 1.5 / 2 = 0.75 units into the picture, column 75. A flat z
    // still allows a hit, but without any width there is nothing to hit.
    const struct { Vector3 scale; float x; bool isHit; } cases[] = {
        { { 1, 1, 1 }, 10.5f, true }, { { 1, 1, 1 }, 11.5f, false }, { { 1, 1, 1 }, 9.5f, false }, { { 1, 1, 1 }, 12.5f, false }, { { -2, 1, 1 }, 8.5f, true },
        { { 1, 1, 0 }, 10.5f, true }, { { 0, 1, 1 }, 10.5f, false }, { { 0, 1, 1 }, 10, false }, { {}, 10, false },
    };
    for (const auto& [scale, x, isHit] : cases)
    {
        renderer->transform()->setLocalScale(scale);
        EXPECT_EQ(renderer->IsHit({ { x, 0.5f, 0 }, Vector3::forward() }), isHit) << scale.x << " " << scale.z << " at " << x;
    }
}

TEST_F(Renderers, KnowWhetherACameraSawThem)
{
    auto* camera = SceneObject::Create("Camera")->Add<Camera>();
    // Leaves out layer 3, which one of the sprites is put on below.
    camera->setMask(1);
    SpriteRenderer* seen = MakeSprite({ 0, 0, 5 });
    SpriteRenderer* behind = MakeSprite({ 0, 0, -5 });
    SpriteRenderer* aside = MakeSprite({ 50, 0, 5 });
    SpriteRenderer* otherLayer = MakeSprite({ 0, 0, 5 });
    otherLayer->object()->setLayer(3);
    SpriteRenderer* parked = MakeSprite({ 0, 0, 5 });
    parked->object()->SetParked(true);
    int told = 0;
    seen->OnWillDraw.Add([&] { ++told; });
    EXPECT_FALSE(seen->visible());

    Steps(2);
    EXPECT_TRUE(seen->visible());
    // Told once in each of the two frames.
    EXPECT_EQ(told, 2);
    for (const SpriteRenderer* renderer : { behind, aside, otherLayer, parked })
        EXPECT_FALSE(renderer->visible());
    seen->object()->setActive(false);
    Steps(2);
    EXPECT_FALSE(seen->visible());
}

TEST_F(Renderers, AreSeenFromTheMomentThatTheyOrTheCameraComeBack)
{
    auto* camera = SceneObject::Create("Camera")->Add<Camera>();
    SpriteRenderer* sprite = MakeSprite({ 0, 0, 5 });
    bool seen = false;
    sprite->OnWillDraw.Add([&] { seen = true; });
    // Sprite and camera move away and return in turn, together or alone, and the mask changes too.
    // With both at 50 the sprite is in view again, so only mask 2 hides it there.
    const struct
    {
        float spriteAt;
        float cameraAt;
        int mask;
        bool seen;
    } steps[] = { { 0, 0, 1, true }, { 50, 0, 1, false }, { 0, 0, 1, true }, { 0, 50, 1, false }, { 50, 50, 2, false }, { 50, 50, 1, true }, { 50, 0, 1, false }, { 0, 0, 1, true } };
    for (const auto& step : steps)
    {
        sprite->transform()->setPosition({ step.spriteAt, 0, 5 });
        camera->transform()->setPosition({ step.cameraAt, 0, 0 });
        camera->setMask(step.mask);
        // The first frame shows that a change counts at once, the second that the answer then
        // stays the same.
        for (int frame = 0; frame < 2; ++frame)
        {
            seen = false;
            Steps(1);
            EXPECT_EQ(seen, step.seen) << &step - steps;
        }
    }
}

TEST_F(Renderers, ChangeOnlyTheirOwnMaterial)
{
    SpriteRenderer* a = MakeSprite({});
    SpriteRenderer* b = MakeSprite({});
    auto* shared = new Material("Custom/Desaturate");
    a->setSharedMaterial(shared);
    b->setSharedMaterial(shared);
    // Asking for material() gives this renderer a copy of its own with the same shader, so the
    // colour does not reach the shared one or the other renderer.
    a->material()->setColor(Color::red());
    EXPECT_EQ(a->material()->shader(), shared->shader());
    EXPECT_EQ(shared->color(), Color::white());
    EXPECT_EQ(b->sharedMaterial(), shared);
    EXPECT_EQ(a->material(), a->sharedMaterial());                  // made once
}

TEST_F(Renderers, SeveralMayShowOneMeshUntilOneTakesItsOwn)
{
    Mesh* shared = Mesh::Quad();
    auto* filter = SceneObject::Create("Mesh")->Add<MeshFilter>();
    filter->setSharedMesh(shared);
    // mesh() makes the filter's own copy, and sharedMesh() returns that copy from then on.
    filter->mesh()->vertices[0] = { 9, 9 };
    EXPECT_EQ(shared->vertices[0], Vector3(-0.5f, -0.5f));
    EXPECT_EQ(filter->sharedMesh(), filter->mesh());
}

// ---------------------------------------------------------------- Order

namespace
{
// Notes when it is drawn. (Its name must be its own: the registry takes equal names for one class.)
class DrawnThing final : public Renderer
{
public:
    Bounds localBounds() const override { return Bounds({}, Vector3::one() * 0.1f); }
    // Shared by all of them and kept between tests, so it must be cleared before the frame that is
    // checked.
    static std::string drawn;

private:
    void Draw(DrawList&, const Camera&) override { drawn += name(); }
};
std::string DrawnThing::drawn;

struct Place
{
    const char* name;
    const char* layer;
    int order;
    int queue;
    Vector3 position;
};
}

using DrawOrder = PictureTest;

TEST_F(DrawOrder, GoesByLayerOrderQueueDistanceAndAge)
{
    // Written in the order in which they are to be drawn, made in another one.
    const Place places[] = {
        { "a", "", -1, 3000, { 0, 0, 0 } },
        { "b", "DEFAULT", 0, 1000, { 0, 0, -5 } },
        { "c", "", 0, 3000, { 0, 0, 5 } },
        { "d", "Default", 0, 3000, { 0, 0, 3.0000002f } },
        { "e", "", 0, 3000, { 0.9f, 0.9f, 3 } },
        { "f", "", 0, 3000, { 0, 0, -2 } },
        { "g", "", 10, 1000, { 0, 0, 7 } },
        { "h", "clouds", 0, 3000, { 0, 0, 9 } },
    };
    // Made in a mixed order, so that age alone cannot give the right result.
    for (const int i : { 4, 7, 0, 3, 6, 1, 5, 2 })
    {
        auto* thing = SceneObject::Create(places[i].name)->Add<DrawnThing>();
        thing->transform()->setPosition(places[i].position);
        thing->setSortingLayer(places[i].layer);
        thing->setSortingOrder(places[i].order);
        // material() gives each thing its own, otherwise they would all share the last queue set.
        thing->material()->setRenderQueue(places[i].queue);
    }
    DrawnThing::drawn.clear();
    Engine::Step(0.1);
    EXPECT_EQ(DrawnThing::drawn, "abcdefgh");
}

TEST_F(DrawOrder, TellsStepsOfATenMillionthApartFarFromTheOrigin)
{
    // Children of one tile, in front of a camera at height 200, made in the wrong order.
    camera->transform()->setPosition({ 0, 200, 0 });
    SceneObject* tile = SceneObject::Create("Tile");
    tile->transform()->setPosition({ 0, 200, -5 });
    // Near 5, neighbouring floats are about 4.8e-7 apart, so -5 - 2e-7 rounds to -5 and all four
    // would have the same world z. The steps survive only in the local numbers. Equal depths, as
    // in c and d, are settled by age, and c is made first.
    for (const auto& [name, depth] : { std::pair("c", -2e-7f), std::pair("a", 0.f), std::pair("b", -1e-7f), std::pair("d", -2e-7f) })
    {
        SceneObject* part = SceneObject::Create(name, tile);
        part->transform()->setLocalPosition({ 0, 0, depth });
        part->Add<DrawnThing>();
    }
    DrawnThing::drawn.clear();
    Engine::Step(0.1);
    EXPECT_EQ(DrawnThing::drawn, "abcd");
}

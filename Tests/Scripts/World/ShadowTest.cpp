// Shadows on the ground: where they lie, how large and how dark they are, and what becomes of them.
#include "Tests/Scripts/World/PastureTest.h"

#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Physics/SphereCollider.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/AbsorbShadow.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/CloudShadowMeshGenerator.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LightMeshGenerator.h"

namespace
{
// Measures shadows by the mesh that is really drawn. A shadow's mesh is an object of its own,
// found by the name of its thing, and the helpers read from it where the picture lies and how
// strong it is. The tests move, scale, fade, switch off or destroy the thing, let the mesh be
// rebuilt and compare it with the ground or with the expected size. Lamps get the same treatment,
// though their mesh has another name ending.
class Shadow : public PastureTest
{
protected:
    // Looked up anew on every call, because the mesh object disappears when the shadow is hidden
    // and comes back later. ShapeOf(), StrengthOf() and PictureOf() need it to exist.
    static SceneObject* MeshOf(const std::string& name) { return Scenes::Named(name + "_shadow"); }
    static const Mesh& ShapeOf(const std::string& name) { return *MeshOf(name)->Get<MeshFilter>()->sharedMesh(); }
    // The strength is the alpha of the vertex colours; the first vertex speaks for the whole mesh.
    static float StrengthOf(const std::string& name) { return ShapeOf(name).colors.front().a; }

    // The part of the ground that the picture covers.
    static Bounds PictureOf(const std::string& name)
    {
        const Mesh& mesh = ShapeOf(name);
        // Two corners of the mesh tell how the picture is laid over it.
        const auto axis = [&](auto place, auto on) {
            // Looks for a vertex that lies elsewhere on this axis, as the division below needs a
            // distance. The search has no other end, so the mesh must have some extent here.
            size_t other = 0;
            while (std::abs(place(mesh.vertices[other]) - place(mesh.vertices[0])) < 0.01f)
                ++other;
            const float step = (on(mesh.uv[other]) - on(mesh.uv[0])) / (place(mesh.vertices[other]) - place(mesh.vertices[0]));
            // Where the texture coordinate is 0; 1 / step further on it is 1. With vertices at -2
            // and 2 and coordinates of -0.5 and 1.5, step is 0.5, start is -2 + 1 = -1 and the
            // picture reaches from -1 to 1, smaller than the mesh.
            const float start = place(mesh.vertices[0]) - on(mesh.uv[0]) / step;
            // A mirrored picture has a negative step, so its ends are put in order.
            return Vector2(std::min(start, start + 1 / step), std::max(start, start + 1 / step));
        };
        const Vector2 x = axis([](Vector3 v) { return v.x; }, [](Vector2 v) { return v.x; });
        // The second texture coordinate runs along z, since the picture lies flat on the ground.
        const Vector2 z = axis([](Vector3 v) { return v.z; }, [](Vector2 v) { return v.y; });
        const Vector3 at = MeshOf(name)->transform()->position();
        return Bounds::MinMax(at + Vector3(x.x, 0, z.x), at + Vector3(x.y, 0, z.y));
    }
};

TEST_F(Shadow, FollowsItsThingOverTheBumpsOfTheGround)
{
    auto* shadow = Put<ShadowMeshGenerator>("Sheep", { 1, 0, 4 });
    for (const float x : { 1.f, 1.1f, 3.7f, -6.2f })
    {
        shadow->transform()->setPosition({ x, 0, 4 });
        shadow->SetDirty();
        Steps(3);
        const Bounds picture = PictureOf("Sheep");
        EXPECT_NEAR(picture.center.x, x, 0.001f);
        EXPECT_NEAR(picture.center.z, 4, 0.001f);
        const Mesh& mesh = ShapeOf("Sheep");
        // Going through the triangles checks the corners that are drawn and passes over vertices
        // that none of them uses.
        for (const int corner : mesh.triangles)
        {
            const Vector3 point = MeshOf("Sheep")->transform()->Point(mesh.vertices[static_cast<size_t>(corner)]);
            // The mesh floats 0.05 above the ground, measured below each corner and not just below
            // the middle.
            EXPECT_NEAR(point.y, ground->GetGroundHeight(point) + 0.05f, 0.01f) << point.x << " " << point.z;
        }
    }
}

TEST_F(Shadow, ShrinksAndFadesWithTheHeight)
{
    auto* shadow = Put<ShadowMeshGenerator>("Sheep", { 0, 0, 5 });
    shadow->shadowSize = { 2, 1 };
    shadow->SetDefaultOpacity(0.8f);
    // Up to 0.25 nothing changes; above that the divisor grows by 0.1 per unit of height: 5.25
    // gives 1 + 5 / 10 = 1.5. Width, depth and strength are all divided by it, so 2 becomes 1.333
    // and 0.8 becomes 0.533.
    struct { float height; float shrink; } cases[] = { { 0, 1 }, { 0.25f, 1 }, { 5.25f, 1.5f }, { 10.25f, 2 } };
    for (const auto& c : cases)
    {
        shadow->transform()->setPosition({ 0, c.height, 5 });
        // Takes effect at once, so no steps are needed before measuring.
        shadow->UpdatePosition();
        const Vector3 size = PictureOf("Sheep").size();
        EXPECT_NEAR(size.x, 2 / c.shrink, 0.001f) << c.height;
        EXPECT_NEAR(size.z, 1 / c.shrink, 0.001f) << c.height;
        EXPECT_NEAR(StrengthOf("Sheep"), 0.8f / c.shrink, 0.001f) << c.height;
    }
}

TEST_F(Shadow, HasTheSizeOfItsThing)
{
    auto* shadow = Put<ShadowMeshGenerator>("Sheep", { 0, 0, 5 });
    Steps(2);
    const auto isSeen = [] { return MeshOf("Sheep")->Get<MeshRenderer>()->enabled(); };
    // The size follows the scale without its sign. The last case comes after the zero one to show
    // that a shadow that had vanished returns.
    struct { Vector3 scale; Vector2 size; bool seen; } cases[] = {
        { { -1, 1, 1 }, { 1, 1 }, true },               // looks to the other side
        { { 0.5f, 2, 1 }, { 0.5f, 2 }, true },
        { { 0, 0, 0 }, { 0, 0 }, false },
        { { 1, 1, 1 }, { 1, 1 }, true },
    };
    for (const auto& c : cases)
    {
        shadow->transform()->setLocalScale(c.scale);
        Steps(2);
        EXPECT_EQ(shadow->shadowSize, c.size) << c.scale.x;
        EXPECT_EQ(isSeen(), c.seen) << c.scale.x;
    }

    // What grows from nothing has its own size from the beginning.
    SceneObject* sprout = SceneObject::Create("Sprout");
    // The size at the start must not be taken for the shadow's own, or it would stay at nothing
    // once the sprout has grown.
    sprout->transform()->setLocalScale({ 0, 0, 0 });
    auto* shadowOfSprout = sprout->Add<ShadowMeshGenerator>();
    Steps(1);
    sprout->transform()->setLocalScale(Vector3::one());
    Steps(2);
    EXPECT_EQ(shadowOfSprout->shadowSize, Vector2(1, 1));
}

TEST_F(Shadow, FadesInAndOut)
{
    auto* shadow = Put<ShadowMeshGenerator>("Heart", { 0, 0, 5 });
    Steps(2);
    shadow->StartRoutine(shadow->FadeShadow({ .fadeIn = false, .duration = 1 }));
    // 0.625 of the one second has passed, so the size is somewhere in the middle; seven more steps
    // take it past the end.
    Steps(5, 0.125);
    EXPECT_GT(shadow->shadowSize.x, 0.25f);
    EXPECT_LT(shadow->shadowSize.x, 0.75f);
    Steps(7, 0.125);
    EXPECT_FALSE(MeshOf("Heart"));                      // hidden

    // A duration of zero goes straight to the final size.
    shadow->StartRoutine(shadow->FadeShadow({ .fadeIn = true, .duration = 0 }));
    Steps(4);
    EXPECT_EQ(shadow->shadowSize, Vector2(1, 1));
    EXPECT_TRUE(MeshOf("Heart"));

    // The pool hands out a thing again whose shadow had faded away.
    shadow->StartRoutine(shadow->FadeShadow({ .fadeIn = false, .duration = 0 }));
    Steps(3);
    shadow->OnDeactivated();
    // Reset() comes between the two calls, while the thing is out of use, and brings back the size
    // that the fade had taken.
    shadow->Reset();
    shadow->OnActivated();
    Steps(3);
    EXPECT_EQ(shadow->shadowSize, Vector2(1, 1));
    EXPECT_TRUE(MeshOf("Heart")->Get<MeshRenderer>()->enabled());
    shadow->OnDeactivated();
    shadow->OnActivated();                              // in the same place
    // The mesh has to be right immediately, although the position hasn't changed and no step has
    // passed.
    EXPECT_NEAR(PictureOf("Heart").center.x, 0, 0.001f);
}

TEST_F(Shadow, EndsWithItsThing)
{
    auto* shadow = Put<ShadowMeshGenerator>("Apple", { 0, 0, 5 });
    shadow->object()->setActive(false);
    EXPECT_FALSE(MeshOf("Apple"));
    shadow->object()->setActive(true);
    EXPECT_TRUE(MeshOf("Apple"));
    Destroy(shadow->object());
    // Destroy() takes effect during the steps, so both objects are still counted here: the apple
    // and its shadow's mesh.
    const int before = Scenes::ObjectCount();
    Steps(2);
    EXPECT_EQ(Scenes::ObjectCount(), before - 2);
}

TEST_F(Shadow, OfACloudIsHalfAsLargeUpInTheSky)
{
    auto* shadow = Put<CloudShadowMeshGenerator>("Cloud", { 0, 0, 5 });
    shadow->SetSize({ 3, 2 });
    const float layer = bounds->GetCloudLayerHeight(5);
    // The divisor is 1 + height / layer and stops at 2: half way up it is 1.5, and twice as high
    // as the layer it is still 2.
    struct { float height; float shrink; } cases[] = { { layer, 2 }, { layer / 2, 1.5f }, { 0, 1 }, { 2 * layer, 2 } };
    for (const auto& c : cases)
    {
        shadow->transform()->setPosition({ 0, c.height, 5 });
        shadow->SetDirty();
        Steps(3);
        EXPECT_NEAR(PictureOf("Cloud").size().x, 3 / c.shrink, 0.001f) << c.height;
        EXPECT_NEAR(PictureOf("Cloud").size().z, 2 / c.shrink, 0.001f) << c.height;
        EXPECT_NEAR(StrengthOf("Cloud"), 1 / c.shrink, 0.001f) << c.height;
    }
}

TEST_F(Shadow, IsSwallowedByDeepWater)
{
    SceneObject* water = SceneObject::Create("Water");
    water->transform()->setPosition({ 0, 0, 5 });
    auto* area = water->Add<SphereCollider>();
    area->setRadius(2);
    area->setTrigger(true);
    water->Add<AbsorbShadow>();
    auto* shadow = Put<ShadowMeshGenerator>("Sheep", { 5, 0, 5 });

    // The water reaches 2 around its middle. At 5 the shadow is outside and whole, at 1 it is half
    // way in and weakened, at 0 almost gone. The last case shows that it recovers outside.
    struct { float x; float low; float high; } cases[] = { { 5, 1, 1 }, { 1, 0.2f, 0.5f }, { 0, 0, 0.2f }, { 5, 1, 1 } };
    for (const auto& c : cases)
    {
        shadow->transform()->setPosition({ c.x, 0, 5 });
        // Several updates in a row let the contact with the water and the strength that follows
        // from it settle.
        for (int i = 0; i < 4; ++i)
        {
            shadow->SetDirty();
            Steps(1);
        }
        EXPECT_GE(StrengthOf("Sheep"), c.low) << c.x;
        EXPECT_LE(StrengthOf("Sheep"), c.high) << c.x;
    }
}

TEST_F(Shadow, LightLiesAroundItsLampAndFlickers)
{
    auto* light = Put<LightMeshGenerator>("Lamp", { 0, 0, 5 });
    SetField(light, "flickering", true);
    SetField(light, "flickerAlpha", Vector2(0.25f, 0.5f));
    SetField(light, "flickerRandomAmount", Vector2(0.5f, 1));
    // The mesh of a light ends in "_light", so MeshOf() would not find it.
    const auto pool = [] { return Scenes::Named("Lamp_light"); };
    float low = 1, high = 0;
    for (int i = 0; i < 40; ++i)
    {
        light->transform()->Translate({ 0.1f, 0, 0 });
        Steps(1, 0.05);
        const float strength = pool()->Get<MeshFilter>()->sharedMesh()->colors.front().a;
        low = std::min(low, strength);
        high = std::max(high, strength);
        // The lamp moves on by 0.1 in every step; its mesh may lag behind, but not by 2.6 or more.
        EXPECT_LT(std::abs(pool()->Get<MeshRenderer>()->bounds().center.x - light->transform()->position().x), 2.6f);
    }
    // Over the 40 steps the strength has to come close to both ends of the range without leaving
    // it.
    EXPECT_TRUE(low >= 0.25f && low < 0.3f && high > 0.45f && high <= 0.5f) << low << " " << high;

    light->SetEnabled(false, 0.5f);
    Steps(10, 0.1);
    EXPECT_FALSE(pool());
    light->SetEnabled(true, 0.5f);
    Steps(10, 0.1);
    EXPECT_EQ(light->shadowSize, light->GetDefaultSize());
    light->SetEnabled(false, 0.5f);
    Steps(2, 0.1);
    // Only 0.2 of the 0.5 seconds have passed; the fade that was broken off must not remove the
    // light later.
    light->SetEnabled(true, 0.5f);                          // before it went out
    Steps(10, 0.1);
    EXPECT_TRUE(pool());
}
}

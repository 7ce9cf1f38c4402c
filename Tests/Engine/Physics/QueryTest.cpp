/*
 * Builds boxes, spheres, capsules and meshes in a test scene and checks what rays and spheres find
 * among them. Questions go either to Physics, which searches the whole scene and can take a layer
 * mask, or straight to one collider's own Ray. Expected answers are worked out by hand from
 * positions and sizes, except in the randomised test, which compares Physics with a plain loop
 * over the colliders. Several tests change an object between two questions without a frame in
 * between, so an answer must reflect the scene as it stands at the call.
 */
#include "Engine/Core/Random.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/CapsuleCollider.h"
#include "Engine/Physics/MeshCollider.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Physics/SphereCollider.h"
#include "Tests/Engine/Core/TestScene.h"

#include <cmath>

class QueryTest : public EngineTest
{
protected:
    // The position is local to the parent, and the size belongs to the collider, not to the
    // object's scale. A box of the default size at z 5 thus has its faces at z 4.5 and 5.5.
    static BoxCollider* Box(Vector3 position, Vector3 size = Vector3::one(), SceneObject* parent = nullptr)
    {
        SceneObject* object = SceneObject::Create("box", parent);
        object->transform()->setLocalPosition(position);
        auto* box = object->Add<BoxCollider>();
        box->setSize(size);
        return box;
    }
    // A miss becomes null, so one comparison covers both outcomes; the hit is read only after the
    // ray has reported one.
    static Collider* Nearest(Vector3 origin, Vector3 direction, float length = 100, uint32_t mask = Layers::kAll)
    {
        Hit hit;
        return Physics::Ray({ origin, direction }, length, mask, hit) ? hit.collider : nullptr;
    }
    // An open square of 2 x 2 that faces up.
    static Mesh* Floor()
    {
        auto* mesh = new Mesh("floor");
        mesh->vertices = { { -1, 0, -1 }, { -1, 0, 1 }, { 1, 0, 1 }, { 1, 0, -1 } };
        // The order of the corners decides which side is the front. The first triangle has the
        // edges (0, 0, 2) and (2, 0, 2), whose cross product is (0, 4, 0): up.
        mesh->triangles = { 0, 1, 2, 0, 2, 3 };
        return mesh;
    }
};

TEST_F(QueryTest, RaysMeetEveryShapeWhereItIsDrawn)
{
    SceneObject* box = Box({ 0, 0, 10 }, { 2, 2, 2 })->object();
    // Without depth this is a single square at z 10, which must be met at distance 10 from either
    // side.
    SceneObject* flat = Box({ 5, 0, 10 }, { 2, 2, 0 })->object();
    SceneObject* ball = SceneObject::Create("ball");
    ball->transform()->setPosition({ 10, 0, 10 });
    ball->transform()->setLocalScale({ 1, 2, 1 });                      // stays round: radius 1
    ball->Add<SphereCollider>();
    SceneObject* capsule = SceneObject::Create("capsule");
    capsule->transform()->setPosition({ 15, 0, 10 });
    auto* line = capsule->Add<CapsuleCollider>();
    line->setHeight(4);
    // The round ends begin at x 13.5 and 16.5. The ray at 16.4 still meets the straight part at
    // 9.5, the next one meets the cap at 45 degrees, and 17.1 is just past the tip.
    line->setAxis(CapsuleCollider::Axis::x);                           // from x 13 to 17, half a unit thick
    SceneObject* cube = SceneObject::Create("hull");
    cube->transform()->setPosition({ 20, 0, 10 });
    auto* hull = cube->Add<MeshCollider>();
    auto* mesh = new Mesh("pyramid");
    mesh->vertices = { { 0, 0, -1 }, { -1, -1, 1 }, { 1, -1, 1 }, { 0, 1, 1 } };
    // The mesh has no triangles, so only the hull around its four points can be hit. At z 10.5 the
    // ray down meets the edge from (0, 0, -1) to (0, 1, 1) at height 0.75, hence 5 - 0.75 = 4.25,
    // with a normal between those of the two faces beside it. The ray at (20.9, 0.9) crosses the
    // bounding box but misses the hull.
    hull->setMesh(mesh);
    hull->setConvex(true);

    // Sine and cosine of 45 degrees. A ray this far off the centre of a ball of radius 1 meets it
    // this much before its middle, and the normal there has equal parts sideways and back.
    const float root = std::sqrt(0.5f);
    struct
    {
        Vector3 origin;
        Vector3 direction;
        SceneObject* object;
        float distance;
        Vector3 normal;
    } cases[] = {
        { { 0.5f, 0.5f, 0 }, { 0, 0, 1 }, box, 9, { 0, 0, -1 } },
        { { 0, 9, 10 }, { 0, -1, 0 }, box, 8, { 0, 1, 0 } },
        { { 0, 0, 0 }, { 0, 0, 5 }, box, 9, { 0, 0, -1 } },             // a long direction measures in units all the same
        { { 5, 0, 0 }, { 0, 0, 1 }, flat, 10, { 0, 0, -1 } },
        { { 5, 0, 20 }, { 0, 0, -1 }, flat, 10, { 0, 0, 1 } },
        { { 10, 0, 0 }, { 0, 0, 1 }, ball, 9, { 0, 0, -1 } },
        { { 10 + root, 0, 0 }, { 0, 0, 1 }, ball, 10 - root, { root, 0, -root } },
        { { 16.4f, 0, 0 }, { 0, 0, 1 }, capsule, 9.5f, { 0, 0, -1 } },
        { { 16.5f + 0.5f * root, 0, 0 }, { 0, 0, 1 }, capsule, 10 - 0.5f * root, { root, 0, -root } },
        { { 17.1f, 0, 0 }, { 0, 0, 1 }, nullptr, 0, {} },
        { { 20, 5, 10.5f }, { 0, -1, 0 }, cube, 4.25f, { 0, 2 / std::sqrt(5.f), -1 / std::sqrt(5.f) } },
        { { 20.9f, 0.9f, 0 }, { 0, 0, 1 }, nullptr, 0, {} },
    };
    for (const auto& c : cases)
    {
        Hit hit;
        const bool found = Physics::Ray({ c.origin, c.direction }, 100, Layers::kAll, hit);
        // Compares objects first and leaves the test on a mismatch, so the checks below deal with
        // the expected object.
        ASSERT_EQ(found ? hit.collider->object() : nullptr, c.object) << c.origin.x << " " << c.origin.z;
        if (!found)
            continue;
        EXPECT_NEAR(hit.distance, c.distance, 1e-4f) << c.object->name();
        EXPECT_LT((hit.normal - c.normal).magnitude(), 1e-3f) << c.object->name();
        // The point must agree with the distance along the normalised direction. For the direction
        // (0, 0, 5) that means 9 units, not 9 / 5.
        EXPECT_LT((hit.point - c.origin - c.direction.normalized() * hit.distance).magnitude(), 1e-4f) << c.object->name();
    }
}

TEST_F(QueryTest, RaysPassOverWhatTheyStartInAndWhatIsOff)
{
    // Reaches from z -1 to 1, so the ray from the origin starts inside it and the one from z 1
    // starts on its face. Neither may report it.
    BoxCollider* near = Box({ 0, 0, 0 }, { 2, 2, 2 });
    BoxCollider* middle = Box({ 0, 0, 5 });
    BoxCollider* far = Box({ 0, 0, 10 });
    far->setTrigger(true);
    EXPECT_EQ(Nearest({}, { 0, 0, 1 }), middle);
    EXPECT_EQ(Nearest({ 0, 0, 1 }, { 0, 0, 1 }), middle) << "the surface belongs to the box";

    middle->setEnabled(false);
    // The far box is a trigger, and rays find it like any other collider.
    EXPECT_EQ(Nearest({}, { 0, 0, 1 }), far);
    Hit hit;
    // Being disabled counts for the collider's own Ray too, not just for the search through the
    // scene.
    EXPECT_FALSE(middle->Ray({ {}, { 0, 0, 1 } }, 100, hit));
    middle->setEnabled(true);
    SceneObject* group = SceneObject::Create("parked");
    group->SetParked(true);
    // The box itself is untouched; it drops out only because its new parent is parked, and comes
    // back when it leaves that parent.
    middle->object()->SetParent(group);
    EXPECT_EQ(Nearest({}, { 0, 0, 1 }), far);
    middle->object()->SetParent(nullptr);
    EXPECT_EQ(Nearest({}, { 0, 0, 1 }), middle);
    // The front face lies at z 4.5, so a ray of 4.4 ends just short of it.
    EXPECT_EQ(Nearest({}, { 0, 0, 1 }, 4.4f), nullptr);

    middle->object()->setActive(false);
    // An inactive object's collider has bounds without extent, but they still sit at its place.
    EXPECT_EQ(middle->bounds().extents, Vector3::zero());
    EXPECT_EQ(middle->bounds().center, Vector3(0, 0, 5));
    // From outside, the box around the origin is found, which shows that the earlier rays passed
    // over it only because of where they began.
    EXPECT_EQ(Nearest({ 0, 0, -5 }, { 0, 0, 1 }), near);
    EXPECT_TRUE(far->Ray({ {}, { 0, 0, 1 } }, 100, hit));
    EXPECT_EQ(hit.collider, far);
}

TEST_F(QueryTest, SeesEveryChangeOfTheSameCall)
{
    SceneObject* parent = SceneObject::Create("parent");
    BoxCollider* box = Box({ 0, 0, 5 }, Vector3::one(), parent);
    ASSERT_EQ(Nearest({}, { 0, 0, 1 }), box);

    // The box itself isn't touched: only its parent moves, and both the search and the bounds must
    // follow.
    parent->transform()->setPosition({ 50, 0, 0 });
    EXPECT_EQ(Nearest({}, { 0, 0, 1 }), nullptr);
    EXPECT_EQ(Nearest({ 50, 0, 0 }, { 0, 0, 1 }), box);
    EXPECT_EQ(box->bounds().center, Vector3(50, 0, 5));

    SceneObject* other = SceneObject::Create("other");
    // Keeps the local position (0, 0, 5), and the new parent stands at the origin, so the box is
    // back in front of the first ray.
    box->object()->SetParent(other, Keep::Local);
    EXPECT_EQ(Nearest({}, { 0, 0, 1 }), box);
    other->transform()->setPosition({ 0, 30, 0 });
    EXPECT_EQ(Nearest({ 0, 30, 0 }, { 0, 0, 1 }), box);

    // The offset adds to the parent's height: 30 + 5 puts the middle of the collider at y 35.
    box->setCenter({ 0, 5, 0 });
    EXPECT_EQ(Nearest({ 0, 35, 0 }, { 0, 0, 1 }), box);
    // Half of 20 reaches to x 10, so a ray at x 9, a miss for the old width of 1, now hits.
    box->setSize({ 20, 1, 1 });
    EXPECT_EQ(Nearest({ 9, 35, 0 }, { 0, 0, 1 }), box);

    BoxCollider* copy = Copy(box->object())->Get<BoxCollider>();
    copy->transform()->setPosition({ -40, 0, 0 });
    // The height of 5 comes from the copied collider's centre, since the object itself was placed
    // at y 0.
    EXPECT_EQ(Nearest({ -40, 5, -10 }, { 0, 0, 1 }), copy);
    DestroyNow(copy);
    EXPECT_EQ(Nearest({ -40, 5, -10 }, { 0, 0, 1 }), nullptr);
}

TEST_F(QueryTest, FollowsMirroredFlattenedAndSkewedObjects)
{
    SceneObject* parent = SceneObject::Create("parent");
    BoxCollider* box = Box({ 2, 0, 0 }, { 4, 0.2f, 0.2f }, parent);
    box->transform()->setLocalEulerAngles({ 0, 0, 45 });                // from (2, 0) up to the right
    // About 1.84 units from the middle along the turned box, just inside its half length of 2. A
    // box that was not turned would be far below this point.
    const Vector3 end = Vector3(2, 0, 0) + Vector3(1.3f, 1.3f, 0);
    EXPECT_EQ(Nearest(end + Vector3(0, 0, -5), { 0, 0, 1 }), box);

    parent->transform()->setLocalScale({ -1, 1, 1 });                   // now up to the left, on the other side
    EXPECT_EQ(Nearest(end + Vector3(0, 0, -5), { 0, 0, 1 }), nullptr);
    EXPECT_EQ(Nearest({ -end.x, end.y, -5 }, { 0, 0, 1 }), box);
    EXPECT_EQ(Physics::Sphere({ -end.x, end.y, 0 }, 0.05f).size(), 1u);

    // Flattened along the ray, the box is a plane at z 0 and must still be hit; with no scale at
    // all, below, nothing remains to hit.
    parent->transform()->setLocalScale({ 1, 1, 0 });
    EXPECT_EQ(Nearest(end + Vector3(0, 0, -5), { 0, 0, 1 }), box);
    parent->transform()->setLocalScale(Vector3::zero());
    EXPECT_EQ(Nearest({ 0, 0, -5 }, { 0, 0, 1 }), nullptr);
    EXPECT_EQ(box->bounds().extents, Vector3::zero());
}

TEST_F(QueryTest, MeshesAreHitFromTheirFrontOnly)
{
    SceneObject* ground = SceneObject::Create("ground");
    auto* collider = ground->Add<MeshCollider>();
    // A collider that has no mesh yet is simply not found.
    EXPECT_EQ(Nearest({ 0.5f, 5, 0 }, { 0, -1, 0 }), nullptr);
    Mesh* mesh = Floor();
    collider->setMesh(mesh);
    for (const Vector3 above : { Vector3(0.5f, 5, 0), Vector3(0, 5, 0), Vector3(1, 5, 1) })      // also on the shared edge and a corner
        EXPECT_EQ(Nearest(above, { 0, -1, 0 }), collider) << above.x;
    EXPECT_EQ(Nearest({ 0.5f, -5, 0 }, { 0, 1, 0 }), nullptr);

    // Mirroring turns the winding of each triangle round. Unless that is made up for, the front
    // would face down and this ray would pass through.
    ground->transform()->setLocalScale({ -1, 1, 1 });
    EXPECT_EQ(Nearest({ 0.5f, 5, 0 }, { 0, -1, 0 }), collider) << "a mirrored ground keeps its front";

    for (Vector3& vertex : mesh->vertices)
        vertex.x += 10;
    // The vertices were changed in place, and this call announces it. They now lie at x 9 to 11,
    // which the mirrored ground turns into -9 to -11.
    mesh->Changed();
    EXPECT_EQ(Nearest({ 0.5f, 5, 0 }, { 0, -1, 0 }), nullptr);
    EXPECT_EQ(Nearest({ -10, 5, 0 }, { 0, -1, 0 }), collider);
    // The ground is at height 0, so a radius of 0.5 reaches it from 0.4 but not from 0.6.
    EXPECT_EQ(Physics::Sphere({ -10, 0.4f, 0 }, 0.5f).size(), 1u);
    EXPECT_EQ(Physics::Sphere({ -10, 0.6f, 0 }, 0.5f).size(), 0u);
}

// The ground of a whole pasture in one mesh: every ray down finds the triangle under it.
TEST_F(QueryTest, LargeMeshesHaveNoHoles)
{
    constexpr int kSide = 40;
    auto* mesh = new Mesh("hills");
    // Vertices are stored row by row, 41 to a row, and their heights step through 0, 0.1 and 0.2
    // so that the ground isn't flat.
    for (int z = 0; z <= kSide; ++z)
        for (int x = 0; x <= kSide; ++x)
            mesh->vertices.push_back({ x * 0.47f, static_cast<float>((x + z) % 3) * 0.1f, z * 0.23f });
    for (int z = 0; z < kSide; ++z)
        for (int x = 0; x < kSide; ++x)
        {
            // For x 2 and z 1 this is 43, and the vertex in the next row is 84. The square becomes
            // the triangles 43, 84, 85 and 43, 85, 44, wound to face up as in Floor().
            const int i = z * (kSide + 1) + x;
            const int above = i + kSide + 1;
            mesh->triangles.insert(mesh->triangles.end(), { i, above, above + 1, i, above + 1, i + 1 });
        }
    auto* collider = SceneObject::Create("ground")->Add<MeshCollider>();
    collider->setMesh(mesh);
    // Aims at the vertices, where triangles meet and rounding could most easily let a ray slip
    // between them. The border is included.
    for (const Vector3& vertex : mesh->vertices)
    {
        Hit hit;
        ASSERT_TRUE(collider->Ray({ vertex + Vector3::up(), Vector3::down() }, 100, hit)) << vertex.x << " " << vertex.z;
        EXPECT_NEAR(hit.distance, 1, 1e-4f);
    }
    // Starts outside the mesh and comes down to the ground after about ten times its direction,
    // near x 9 and z 4.
    Hit slanted;
    EXPECT_TRUE(Physics::Ray({ { -1, 8, -1 }, { 1, -0.8f, 0.5f } }, 100, Layers::kAll, slanted));
}

TEST_F(QueryTest, AnswersInAFixedOrder)
{
    std::vector<Collider*> boxes;
    for (const float z : { 7.f, 3.f, 7.f, 5.f })
        boxes.push_back(Box({ 0, 0, z }));
    boxes[3]->object()->setLayer(Layers::Number("Clouds"));

    const auto order = [](const std::vector<Hit>& hits) {
        std::vector<Collider*> colliders;
        for (const Hit& hit : hits)
            colliders.push_back(hit.collider);
        return colliders;
    };
    // Sorted by distance: z 3, 5, 7, 7. The two at 7 are equally far, so the one created first
    // comes first.
    EXPECT_EQ(order(Physics::RayAll({ {}, { 0, 0, 1 } }, 100)), (std::vector{ boxes[1], boxes[3], boxes[0], boxes[2] }));
    EXPECT_EQ(order(Physics::RayAll({ {}, { 0, 0, 1 } }, 100, Layers::Mask({ "Clouds", "UI" }))), (std::vector{ boxes[3] }));
    EXPECT_EQ(order(Physics::RayAll({ {}, { 0, 0, 1 } }, Maths::kInfinity, ~Layers::Mask({ "Clouds" }))), (std::vector{ boxes[1], boxes[0], boxes[2] }));
    boxes[0]->transform()->setPosition({ 0, 0, 6.9f });                 // moved last, still the oldest
    // A sphere answers in order of creation, not of distance, and moving a box must not change its
    // turn.
    EXPECT_EQ(Physics::Sphere({ 0, 0, 5 }, 3), boxes);
    // The nearest face is at z 2.5, between the two radii tried here.
    EXPECT_FALSE(Physics::AnyInSphere({ 0, 0, 0 }, 2.4f));
    EXPECT_TRUE(Physics::AnyInSphere({ 0, 0, 0 }, 2.6f));
}

// The grid's own borders must not show: large and far colliders, long and steep rays, small spheres everywhere.
TEST_F(QueryTest, FindsTheSameAsAskingEachCollider)
{
    // A fixed seed gives the same scene and the same questions on each run.
    Random::Seed(7);
    std::vector<BoxCollider*> boxes;
    for (int i = 0; i < 150; ++i)
    {
        // Every tenth box may be up to 150 wide, the others up to 4.
        boxes.push_back(Box({ Random::Float(-90, 90), Random::Float(-5, 5), Random::Float(-90, 90) }, Vector3::one() * Random::Float(0.1f, i % 10 ? 4.f : 150.f)));
        boxes.back()->transform()->setEulerAngles({ Random::Float(0, 360), Random::Float(0, 360), 0 });
    }
    for (int i = 0; i < 300; ++i)
    {
        const Vector3 origin = { Random::Float(-100, 100), Random::Float(-10, 10), Random::Float(-100, 100) };
        // The small offset gives a direction even to a sample at the very centre, which could not
        // be normalised.
        const Ray ray = { origin, (Random::InsideSphere(1) + Vector3(0, 0, 0.001f)).normalized() };
        const float length = i % 3 ? Random::Float(1, 50) : Maths::kInfinity;
        const float radius = Random::Float(0.1f, 20);
        size_t hits = 0;
        std::vector<Collider*> near;
        for (BoxCollider* box : boxes)
        {
            Hit hit;
            hits += box->Ray(ray, length, hit);
            // The nearest point of a turned box, in its own frame.
            const Vector3 inside = box->transform()->InversePoint(origin);
            const Vector3 half = box->size() / 2;
            // Clamps each coordinate to the box. With half sizes of 1, (3, 0.5, -2) becomes (1,
            // 0.5, -1), at a distance of about 2.24. A point inside stays as it is, at distance 0.
            const Vector3 nearest = Max(-half, Min(half, inside));
            if (Distance(inside, nearest) <= radius)
                near.push_back(box);
        }
        EXPECT_EQ(Physics::RayAll(ray, length).size(), hits) << i;
        // The loop gathers boxes in order of creation, so this compares the order as well as the
        // content.
        EXPECT_EQ(Physics::Sphere(origin, radius), near) << i;
        // One box moves after each round, each of them twice in all, so the search must keep up
        // with moving colliders.
        boxes[static_cast<size_t>(i % 150)]->transform()->Translate({ Random::Float(-20, 20), 0, 0 });
    }
}

TEST(Layers, NumbersAndMasks)
{
    EXPECT_EQ(Layers::Number("Default"), 0);
    EXPECT_EQ(Layers::Number("Nowhere"), -1);
    EXPECT_STREQ(Layers::Name(Layers::Number("Terrain")), "Terrain");
    // An unknown name has the number -1 and adds no bit to a mask, rather than spoiling the known
    // ones.
    EXPECT_EQ(Layers::Mask({ "UI", "Clouds", "Nowhere" }), 1u << Layers::Number("UI") | 1u << Layers::Number("Clouds"));
    EXPECT_EQ(Layers::MaskOf(-1), 0u);
}

// The meshes that boxes, bars and rings are drawn with.

#include "Engine/Core/Log.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/Texture.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/Shop/CooldownMeshGenerator.h"
#include "Scripts/World/CustomMeshGeneration/AngledLine.h"
#include "Scripts/World/CustomMeshGeneration/Cylinder.h"
#include "Scripts/World/CustomMeshGeneration/Ellipse.h"
#include "Scripts/World/CustomMeshGeneration/Hole.h"
#include "Scripts/World/CustomMeshGeneration/ProgressBar.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/CustomMeshGeneration/WaterMesh.h"
#include "Tests/Engine/Core/TestScene.h"

// Builds boxes, bars, rings, lines, grids and water through their generators and compares corners,
// colours, texture coordinates and winding with numbers worked out by hand. Shapes that live in
// the scene are read through the mesh their filter shares; the others are filled into a CachedMesh
// or come back as a mesh of their own. Expected texture coordinates follow from Picture, which
// cuts from pixel 20, 10 of its sheet. ExpectFacing judges the order of a triangle's corners, so a
// shape with the right corners but the wrong winding still fails.
class InterfaceMeshesTest : public EngineTest
{
protected:
    // On a sheet of 200 x 100 pixels, away from its edges.
    static Sprite* Picture(float width, float height)
    {
        return new Sprite("picture", new Texture(Image(200, 100)), { 20, 10, width, height }, { 0, 0 });
    }
    // A reference, not a copy: a test that keeps it sees what the generator later writes into the
    // same mesh, as the cooldown test does.
    static Mesh& MeshOf(const SceneObject* object) { return *object->Get<MeshFilter>()->sharedMesh(); }

    // All triangles face the viewer, who looks along 'from'.
    static void ExpectFacing(const Mesh& mesh, Vector3 from)
    {
        // An empty list passes without a single check, so the number of triangles has to be tested
        // separately where it matters.
        for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3)
        {
            const auto corner = [&](size_t n) { return mesh.vertices[static_cast<size_t>(mesh.triangles[i + n])]; };
            // The order of the corners decides where this points: (0, 0), (0, 1), (1, 0) give (0,
            // 0, -1), which looks back at a viewer who looks along +z.
            const Vector3 normal = Cross(corner(1) - corner(0), corner(2) - corner(0));
            EXPECT_LE(Dot(normal, from), 0) << "triangle " << i / 3;
            // A triangle squashed to a line has a zero normal, which the check above lets through.
            EXPECT_GT(normal.sqrMagnitude(), 0) << "triangle " << i / 3;
        }
    }
};

TEST_F(InterfaceMeshesTest, CachedMeshesOnlyGrow)
{
    CachedMesh mesh("Ground");
    mesh.UpdateVertexAmount(16);
    // Asking for fewer vertices must not shrink the array, so 16 remain.
    mesh.UpdateVertexAmount(8);
    EXPECT_EQ(mesh.vertices().size(), 16u);
    mesh.vertices()[3] = { 1, 2, 3 };
    // The edit was made in place; handing the same array back must keep it and bring it into the
    // mesh itself.
    mesh.setVertices(mesh.vertices());
    EXPECT_EQ(mesh.mesh()->vertices[3], Vector3(1, 2, 3));

    std::string complaint;
    const EventToken listener = Logging::OnLine().Add([&](const LogLine& line) { complaint = line.text; });
    // One more than the 16 there are. The whole array is refused, so vertex 3 keeps its value
    // below.
    mesh.setVertices(std::vector<Vector3>(17));
    // The listener writes to a local string, so it has to go before that does.
    Logging::OnLine().Remove(listener);
    EXPECT_EQ(complaint, "Ground: Provided vertex array exceeds the internal size. Please use the \"UpdateVertexAmount()\" function, to increase the array size.");
    EXPECT_EQ(mesh.vertices()[3], Vector3(1, 2, 3));

    mesh.setVertices({ { 5, 5, 5 } });              // a smaller shape leaves nothing behind
    EXPECT_EQ(mesh.vertices()[0], Vector3(5, 5, 5));
    // Vertex 3 held (1, 2, 3) until now, so a zero shows that the unused rest was cleared.
    EXPECT_EQ(mesh.vertices()[3], Vector3::zero());
}

TEST_F(InterfaceMeshesTest, BoxesKeepTheirCorners)
{
    // Corners stay 0.1 high, and their width follows the shape of the picture: 60 x 30 is twice as
    // wide as high, so 0.2.
    const std::pair<Vector2, float> cases[] = { { { 30, 30 }, 0.1f }, { { 60, 30 }, 0.2f } };       // picture, width of a corner
    for (const auto& [picture, corner] : cases)
    {
        StretchBox* box = StretchBox::Create(3, 1, 0.3f, Picture(picture.x, picture.y), nullptr);
        // Created 3 wide and then made 2 wide, so the corners are checked after a change of size
        // and not just as first built.
        box->SetSize(2, 1);
        box->SetColor(Color::red());
        const Mesh& mesh = MeshOf(box->object());
        // Four columns by four rows, counted from the lower left. Vertex 6 is column 2 in row 1,
        // so (1.9, 0.1) with the first picture; the stretching happens between the two inner
        // lines.
        const float columns[] = { 0, corner, 2 - corner, 2 };
        const float rows[] = { 0, 0.1f, 0.9f, 1 };
        for (size_t i = 0; i < 16; ++i)
        {
            EXPECT_EQ(mesh.vertices[i], Vector3(columns[i % 4], rows[i / 4])) << i;
            EXPECT_EQ(mesh.colors[i], Color::red()) << i;
        }
        EXPECT_NEAR(mesh.uv[0].x, 20 / 200.f, 0.001f);
        // A picture 30 wide ends at pixel 50 of 200, so at 0.25.
        EXPECT_NEAR(mesh.uv[15].x, (20 + picture.x) / 200, 0.001f);
        EXPECT_NEAR(mesh.uv[15].y, 40 / 100.f, 0.001f);
        ExpectFacing(mesh, Vector3::forward());
    }
}

TEST_F(InterfaceMeshesTest, CornersOfSmallBoxesDontCross)
{
    const StretchBox* box = StretchBox::Create(0.1f, 1, 0.3f, Picture(30, 30), nullptr);
    const Mesh& mesh = MeshOf(box->object());
    // Two corners of 0.1 don't fit into a width of 0.1, so they meet in the middle at 0.05. Their
    // height shrinks along with the width, although there is room for it.
    EXPECT_EQ(mesh.vertices[5], Vector3(0.05f, 0.05f));
    EXPECT_EQ(mesh.vertices[10], Vector3(0.05f, 0.95f));
}

TEST_F(InterfaceMeshesTest, CopiedBoxesStandOnTheirOwn)
{
    StretchBox* box = StretchBox::Create(2, 1, 0.3f, Picture(30, 30), nullptr, true);
    SceneObject* copy = Copy(box->object());
    copy->Get<StretchBox>()->SetSize(5, 5);
    // Had the two shared one mesh, the original would be 5 x 5 by now.
    EXPECT_EQ(MeshOf(box->object()).bounds().size(), Vector3(2, 1));
    // The copy's mesh has to outlive the object it was copied from.
    Destroy(box->object());
    Steps(2);
    EXPECT_EQ(MeshOf(copy).bounds().size(), Vector3(5, 5));
}

TEST_F(InterfaceMeshesTest, BarsUncoverTheirPicture)
{
    // The bar is 2 wide around 0 and runs from 0 to 10, so 2.5 uncovers a quarter: 0.5 of the
    // width and 20 of the picture's 80 pixels. From right to left that is the quarter at the right
    // end, pixels 80 to 100. 99 and -1 are clamped to a full and an empty bar.
    struct
    {
        bool rightToLeft;
        float value, left, right, uvLeft, uvRight;
    } cases[] = {
        { false, 2.5f, -1, -0.5f, 20, 40 },
        { true, 2.5f, 0.5f, 1, 80, 100 },
        { false, 99, -1, 1, 20, 100 },
        { false, -1, -1, -1, 20, 20 },
    };
    for (const auto& c : cases)
    {
        ProgressBar* bar = ProgressBar::Create({}, { 2, 1, 0 }, Picture(80, 20), Picture(80, 10), 0, 10, 0, nullptr, c.rightToLeft, false);
        bar->SetValue(c.value);
        EXPECT_EQ(bar->value(), Clamp(c.value, 0.f, 10.f));
        const Mesh& mesh = MeshOf(bar->object()->Find("Foreground"));
        EXPECT_EQ(mesh.vertices[0], Vector3(c.left, -0.25f)) << c.value;        // half as high as the background
        EXPECT_EQ(mesh.vertices[3], Vector3(c.right, 0.25f)) << c.value;
        EXPECT_NEAR(mesh.uv[0].x * 200, c.uvLeft, 0.01f);
        EXPECT_NEAR(mesh.uv[3].x * 200, c.uvRight, 0.01f);
        // The foreground picture is 10 high and starts at pixel 10 of the sheet.
        EXPECT_NEAR(mesh.uv[3].y * 100, 20, 0.01f);

        // Kept in a Ref, which turns false once the object is gone. Destroying the bar has to take
        // its whole object along.
        const Ref<SceneObject> object = bar->object();
        Destroy(bar);
        Steps(1);
        EXPECT_FALSE(object);
    }
    // With nothing to fill it stays empty.
    const ProgressBar* none = ProgressBar::Create({}, { 2, 1, 0 }, Picture(80, 20), Picture(80, 10), 5, 5, 5, nullptr, false, false);
    // Lowest and highest value are both 5, so the share to fill would be 0 / 0. The right edge
    // must lie on the left one, at -1.
    EXPECT_EQ(MeshOf(none->object()->Find("Foreground")).vertices[3], Vector3(-1, 0.25f));
}

TEST_F(InterfaceMeshesTest, RoundShapes)
{
    for (const float border : { 0.f, 0.2f })
    {
        CachedMesh mesh("Ellipse");
        Ellipse::CreateEllipse(8, 1, 0.5f, border, Color::red(), mesh);
        // The middle and 8 points on the rim make 9 vertices and 8 triangles. A border adds a
        // second ring of 8 and, between the rings, 8 quads of two triangles: 24 + 48 = 72 indices.
        EXPECT_EQ(mesh.vertices().size(), border > 0 ? 17u : 9u);
        EXPECT_EQ(mesh.triangles().size(), border > 0 ? 72u : 24u);
        // The middle and the first ring are opaque; the outer ring is transparent, so the border
        // fades out.
        for (size_t i = 0; i < mesh.colors().size(); ++i)
            EXPECT_EQ(mesh.colors()[i].a, i <= 8 ? 1 : 0) << i;
        EXPECT_EQ(mesh.mesh()->bounds().size(), Vector3(2 + 2 * border, 0, 1 + 2 * border));
        ExpectFacing(*mesh.mesh(), Vector3::down());
    }

    const Ref<Mesh> cylinder = Cylinder::CreateCylinder(8, 1, 0.5f, 1);
    EXPECT_EQ(cylinder->vertices.size(), 18u);
    // 8 triangles for the bottom, 8 for the top and 16 for the sides are 32, with 3 indices each.
    // The top's vertices start at 9, with its middle.
    EXPECT_EQ(cylinder->triangles.size(), 96u);
    EXPECT_EQ(cylinder->vertices[9], Vector3(0, 1, 0));
    EXPECT_EQ(cylinder->normals[9], Vector3::up());
    for (size_t i = 0; i + 2 < cylinder->triangles.size(); i += 3)          // closed, and all sides face outwards
    {
        const auto corner = [&](size_t n) { return cylinder->vertices[static_cast<size_t>(cylinder->triangles[i + n])]; };
        // Measured from the centre of the body, half way up. The shape is convex, so a normal that
        // points outwards has a positive product with this.
        const Vector3 middle = (corner(0) + corner(1) + corner(2)) / 3 - Vector3(0, 0.5f, 0);
        EXPECT_GT(Dot(Cross(corner(1) - corner(0), corner(2) - corner(0)), middle), 0) << i / 3;
    }

    const Hole* hole = Hole::Create(12, 1, 2, 10, Color::black(), nullptr);
    const Mesh& ring = MeshOf(hole->object());
    EXPECT_EQ(ring.vertices[0], Vector3(0, 1));
    // The inner edge is transparent, and the next ring, which starts after 12 points, is opaque.
    EXPECT_EQ(ring.colors[0].a, 0);
    EXPECT_EQ(ring.colors[12].a, 1);
    ExpectFacing(ring, Vector3::forward());
}

TEST_F(InterfaceMeshesTest, LinesBendInTheMiddle)
{
    for (const float height : { 2.f, -2.f })
    {
        const AngledLine* line = AngledLine::Create({ 0, 0, 0 }, { 4, height, 0 }, -3);
        Steps(1);
        const Mesh& mesh = MeshOf(line->object());
        // Vertices 1 and 4 both sit at the bend, half way along the 4 units. Lines going up and
        // down are both tried, since the winding has to hold for either slope.
        EXPECT_NEAR(mesh.vertices[1].x, 2, 0.01f);
        EXPECT_NEAR(mesh.vertices[4].x, 2, 0.01f);
        EXPECT_NEAR(mesh.vertices[7].y, height, 0.01f);
        EXPECT_EQ(line->transform()->position(), Vector3(0, 0, -3));
        ExpectFacing(mesh, Vector3::forward());
    }
}

TEST_F(InterfaceMeshesTest, GridsShowTheWholePicture)
{
    CachedMesh mesh("Cloud");
    Extensions::GenerateMesh(*Picture(40, 20), 2, 1, mesh);
    // 2 x 1 cells have 3 x 2 vertices: 0 to 2 in the lower row, 3 to 5 in the upper. The cells
    // come one after the other, two triangles each.
    EXPECT_EQ(mesh.triangles(), (std::vector<int>{ 4, 1, 0, 3, 4, 0, 5, 2, 1, 4, 5, 1 }));
    // 40 x 20 pixels become 0.4 x 0.2 units, so the first corner lies at minus half of that.
    EXPECT_EQ(mesh.vertices()[0], Vector3(-0.2f, -0.1f));                   // in the middle, whatever the pivot
    EXPECT_EQ(mesh.uv()[5], Vector2(60 / 200.f, 30 / 100.f));
}

TEST_F(InterfaceMeshesTest, CooldownsSweepAwayLikeTheHandOfAClock)
{
    auto* cooldown = SceneObject::Create("Cooldown")->Add<CooldownMeshGenerator>();
    cooldown->sprite = Picture(80, 80);
    cooldown->radius = 1;
    cooldown->Init();
    const Mesh& mesh = MeshOf(cooldown->object());
    const auto area = [&] {
        float sum = 0;
        for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3)
        {
            const auto corner = [&](size_t n) { return mesh.vertices[static_cast<size_t>(mesh.triangles[i + n])]; };
            // Half the length of the cross product is the area of a triangle.
            sum += Cross(corner(1) - corner(0), corner(2) - corner(0)).magnitude() / 2;
        }
        return sum;
    };
    // A radius of 1 gives a square of 2 x 2, so 4 in all; an eighth of the turn takes 0.5 away.
    // Values outside 0 to 1 are clamped. The last case goes back from nothing to 0.25, so the mesh
    // has to grow again.
    struct { float value, area; } cases[] = { { -1, 4 }, { 0, 4 }, { 0.125f, 3.5f }, { 0.5f, 2 }, { 0.75f, 1 }, { 1, 0 }, { 1.2f, 0 }, { 0.25f, 3 } };
    for (auto& c : cases)
    {
        cooldown->UpdateMesh(c.value, 1);
        EXPECT_NEAR(area(), c.area, 0.001f) << c.value;
    }
    cooldown->UpdateMesh(0.5f, 0.4f);
    cooldown->UpdateMesh(0.5f, 1);
    EXPECT_FLOAT_EQ(mesh.colors[0].a, 0.4f) << "whoever made it transparent keeps it so";
}

TEST_F(InterfaceMeshesTest, TheShoreOfAStripOfWaterIsWavy)
{
    // Fewer than two columns can't span a strip, so 1 is raised to 2.
    struct { int asked, columns; } cases[] = { { 1, 2 }, { 2, 2 }, { 40, 40 } };
    for (const auto& c : cases)
    {
        auto* water = SceneObject::Create("Water")->Add<WaterMesh>();
        SetField(water, "width", 8.f);
        SetField(water, "depth", 4.f);
        SetField(water, "verticesX", c.asked);
        Steps(1);
        const Mesh& mesh = MeshOf(water->object());
        ASSERT_EQ(mesh.vertices.size(), static_cast<size_t>(4 * c.columns));
        // Four vertices in a column leave three quads between neighbouring columns: 6 triangles,
        // 18 indices. 40 columns make 18 * 39 = 702.
        EXPECT_EQ(mesh.triangles.size(), static_cast<size_t>(18 * (c.columns - 1)));
        ExpectFacing(mesh, Vector3::down());
        // Both start at the opposite end of the depth, -2 to 2, so that the first column replaces
        // them.
        float nearest = 2, farthest = -2;
        for (size_t i = 0; i < mesh.vertices.size(); i += 4)
        {
            nearest = std::min(nearest, mesh.vertices[i].z);
            farthest = std::max(farthest, mesh.vertices[i].z);
            // The last vertex of a column is on the far side, which stays straight.
            EXPECT_EQ(mesh.vertices[i + 3].z, 2);
        }
        EXPECT_GE(nearest, -2);
        EXPECT_LE(farthest, -1);
        // Two columns are too few for a visible wave; with 40 the shore has to vary by more than
        // 0.4.
        EXPECT_EQ(farthest - nearest > 0.4f, c.columns > 2);
    }
}

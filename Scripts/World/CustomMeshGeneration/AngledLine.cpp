/*
 * Builds a thin line with two right-angled bends as a mesh of three bars: across to the middle, up
 * or down, and across to the end. Create fills in the points and Start builds the mesh from them
 * once, so later changes to the points don't show.
 */
#include "Scripts/World/CustomMeshGeneration/AngledLine.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/LayerID.h"

const ComponentClass<AngledLine> AngledLine::registered = ComponentClass<AngledLine>("AngledLine");

AngledLine* AngledLine::Create(Vector3 startPosition, Vector3 endPosition, float zLayer)
{
    auto* line = SceneObject::Create("AngledLine")->Add<AngledLine>();
    line->StartPosition = startPosition;
    line->EndPosition = endPosition;
    line->ZLayer = zLayer;
    return line;
}

void AngledLine::Start()
{
    static constexpr float kHalfWidth = 0.005f;
    const Vector3 from = StartPosition;
    const Vector3 to = EndPosition;
    const float middle = from.x + (to.x - from.x) / 2;
    const bool rises = from.y < to.y;
    // The sign puts vertex 1 on the outside of the first bend and vertex 3 on the inside. Rising
    // from y = 1, vertex 1 lies at 0.995; falling from there, at 1.005.
    const float side = rises ? kHalfWidth : -kHalfWidth;

    mMesh.UpdateVertexAmount(8);
    mMesh.UpdateTriangleAmount(18);
    mMesh.setVertices({
        { from.x, from.y - side, from.z },
        { middle + kHalfWidth, from.y - side, from.z },
        { from.x, from.y + side, from.z },
        { middle - kHalfWidth, from.y + side, from.z },
        { middle + kHalfWidth, to.y - side, from.z },
        { to.x, to.y - side, to.z },
        { middle - kHalfWidth, to.y + side, from.z },
        { to.x, to.y + side, to.z },
    });
    mMesh.setColors(std::vector<Color>(8));
    // Flipping the side swaps the upper and lower corners, so a falling line needs its own order
    // to keep its triangles facing the same way.
    mMesh.setTriangles(rises ? std::vector<int>{ 0, 2, 3, 0, 3, 1, 3, 6, 4, 3, 4, 1, 4, 6, 7, 4, 7, 5 }
                             : std::vector<int>{ 2, 0, 1, 2, 1, 3, 3, 1, 4, 6, 3, 4, 6, 4, 7, 4, 5, 7 });
    mMesh.Changed();
    mMesh.ShowOn(*object());
    // The vertices already hold the full x and y, so the object itself only adds the depth.
    transform()->setPosition({ 0, 0, ZLayer });
    object()->setLayer(LayerID::UI);
}

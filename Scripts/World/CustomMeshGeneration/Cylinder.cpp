/*
 * Builds a closed cylinder from two rings of vertices, one at y = 0 and one at the height, and
 * joins them with two caps and a side. CreateMesh shows it on the object and keeps ownership of
 * the mesh; CreateCylinder only builds one and leaves it to its caller.
 */
#include "Scripts/World/CustomMeshGeneration/Cylinder.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"

const ComponentClass<Cylinder> Cylinder::registered = ComponentClass<Cylinder>("Cylinder")
    .Field("detail", &Cylinder::detail)
    .Field("radiusX", &Cylinder::radiusX)
    .Field("radiusY", &Cylinder::radiusY)
    .Field("height", &Cylinder::height);

Cylinder::~Cylinder() { Destroy(mMesh); }

void Cylinder::CreateMesh()
{
    // The former mesh ends first, as nothing else would end it once mMesh is replaced.
    Destroy(mMesh);
    mMesh = CreateCylinder(detail, radiusX, radiusY, height);
    object()->GetOrAdd<MeshFilter>()->setSharedMesh(mMesh);
    object()->GetOrAdd<MeshRenderer>();
}

Mesh* Cylinder::CreateCylinder(int detail, float radiusX, float radiusY, float height)
{
    auto* mesh = new Mesh("Cylinder");
    // Each pass adds a centre, then its rim. The height should be above 0, as the top is told from
    // the bottom by y > 0.
    for (const float y : { 0.f, height })
    {
        const Vector3 center(0, y, 0);
        mesh->vertices.push_back(center);
        mesh->normals.push_back(y > 0 ? Vector3::up() : Vector3::down());
        for (int i = 1; i <= detail; ++i)
        {
            const float angle = static_cast<float>(i) * 2 * Maths::kPi / static_cast<float>(detail);
            mesh->vertices.push_back({ std::cos(angle) * radiusX, y, std::sin(angle) * radiusY });
            // Caps and side share the rim vertices, whose normals point outwards from the axis.
            mesh->normals.push_back(Normalize(mesh->vertices.back() - center));
        }
    }
    // Seen from above, x from -radiusX to radiusX maps to 0 to 1, and z likewise; neither radius
    // may be 0, since both are divisors.
    for (const Vector3 vertex : mesh->vertices)
        mesh->uv.push_back({ (vertex.x + radiusX) / (2 * radiusX), (vertex.z + radiusY) / (2 * radiusY) });

    // With a detail of 8, the bottom has centre 0 and rim 1 to 8, the top centre 9 and rim 10 to
    // 17.
    const int top = detail + 1;
    const auto Add = [mesh](std::initializer_list<int> corners) { mesh->triangles.insert(mesh->triangles.end(), corners); };
    // The remainder closes the ring: after 8 comes 8 % 8 + 1 = 1.
    for (int i = 1; i <= detail; ++i)
        Add({ 0, i, i % detail + 1 });
    // The corners run the other way round than below, so that this cap faces up.
    for (int i = 1; i <= detail; ++i)
        Add({ top, top + i % detail + 1, top + i });
    for (int i = 1; i <= detail; ++i)
    {
        const int next = i % detail + 1;
        Add({ next, i, top + i, next, top + i, top + next });
    }
    mesh->RecalculateBounds();
    return mesh;
}
